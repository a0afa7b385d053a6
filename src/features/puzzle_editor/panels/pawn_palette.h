#pragma once
// The pawns that may be placed for the chosen team, and the level that they get.

#include "engine/ui/dropdown.h"
#include "engine/ui/panel.h"
#include "features/puzzle_editor/editor_part.h"

namespace features {

struct PuzzleEditorPawnCard : EditorHandle {
  Ref<engine::Panel> frame;
  Ref<Picture> portrait;
  Ref<Text> nameLabel;
  FIELDS(PuzzleEditorPawnCard, frame, portrait, nameLabel)

  std::string PawnId;

  void SetSelected(bool isSelected) const;
};

class PawnPalette : public EditorPart {
 public:
  Ref<engine::Toggle> teamPlayerToggle, teamEnemyToggle;
  Ref<engine::Dropdown> levelDropdown;
  Ref<Object> pawnGridContainer;
  Ref<PuzzleEditorPawnCard> cardTemplate;
  FIELDS(PawnPalette, teamPlayerToggle, teamEnemyToggle, levelDropdown, pawnGridContainer, cardTemplate)

 private:
  void Wire() override;
  void Refresh() override;
  void AddCard(const std::string& pawnId);
  void OnPaletteCardClicked(const std::string& pawnId);

  std::vector<Ref<PuzzleEditorPawnCard>> _pawnCards;
};

// Its choices are the three levels. A summoned creature has only the first.
void ShowEditorLevel(Ref<engine::Dropdown> dropdown, core::EvolutionLevel level, bool isSummon);
core::EvolutionLevel EditorLevelOf(int option);
Ref<Sprite> EditorPortrait(const SummonRules& pawns, std::string_view pawnId, core::EvolutionLevel level);

}  // namespace features
