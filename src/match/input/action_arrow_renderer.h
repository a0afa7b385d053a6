#pragma once
// Shows as arrows what pawns are going to do: where they move, and from there, what their spells strike.
//
//   arrows->ShowArrowsForPawn(pawnId);   while a panel's row is pointed at
//   arrows->SetShowAllArrows(true);

#include "match/input/curved_arrow.h"
#include "match/orchestration/planning/tile_marks.h"

namespace match {

class BoardRenderer;
class GameManager;
struct PlanningInput;

class ActionArrowRenderer : public Component, public ArrowLook {
 public:
  static constexpr int stepOrder = 20;  // behind the input

  Ref<PlanningInput> inputController;  // looked for if it isn't set
  static std::span<const base::Field> DescribedFields();

  base::Event<Name /*pawnId*/> OnArrowsShown;
  base::Event<> OnArrowsCleared;

  void ShowArrowsForPawn(Name pawnId);
  void ClearExternalArrows();
  void SetShowAllArrows(bool enabled);
  bool ShowAllArrowsEnabled() const { return _showsAll; }
  void ClearAllArrows();  // and forgets what they were shown for
  void ClearSelectionArrows();
  void ClearHoverArrows();
  void ClearPersistentArrows() { _persistent.Clear(); }

  void Started() override { Listen(); }
  void Enabled() override { Listen(); }
  void Disabled() override { HideArrows(); }
  void Frame() override;

 private:
  struct Arrows {
    std::vector<Ref<Object>> arrows;
    TileMarks areas;
    bool IsEmpty() const { return arrows.empty() && areas.IsEmpty(); }
    bool Clear();  // whether there was something
  };
  void Listen();
  void Select(Name pawnId);
  void ShowHoverArrows(Name pawnId);
  void HideArrows();
  void RefreshPlan();
  void RefreshPersistentArrows();
  void Draw(Name pawnId, Arrows& arrows);
  void DrawAndTell(Name pawnId, Arrows& arrows);
  void Redraw(Name pawnId, Arrows& arrows);  // if there are any

  Arrows _selection, _hover, _external, _persistent;
  Name _selectedPawnId, _hoveredPawnId, _externalPawnId;
  bool _showsAll = false;
};

}  // namespace match
