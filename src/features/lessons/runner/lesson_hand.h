#pragma once
// Plays in the learner's place: a cursor glides to a tile, a pawn or a button, ripples, and then the click happens.

#include "features/lessons/runner/lesson_stage.h"
#include "features/lessons/runner/world_cursor.h"

namespace features {

class LessonHand {
 public:
  using Effect = std::function<void()>;
  static constexpr float usualTravel = 0.55f;  // seconds

  LessonHand(LessonStage& stage, Component& runner) : _stage(stage), _runner(runner), _worldCursor(stage, runner) {}

  Sequence ClickTile(int x, int y, float travel = usualTravel);
  Sequence ClickUnit(base::Name pawnId, float travel = usualTravel);
  Sequence ClickUI(Ref<Object> rect, Effect effect, float travel = usualTravel);  // without one, where the cursor is
  Sequence PressKey(std::string labelKey, std::string labelFr, Effect effect);
  void HideCursor();

  // --- planning ---
  Sequence BlueMove(base::Name pawnId, int x, int y);  // nothing stays selected
  Sequence PickSpell(base::Name spellId, float travel = 0.5f);
  Sequence ClickUpgrade(base::Name pawnId);  // the first one on the selected pawn's sheet
  Sequence ClickSubmit();                    // only the gesture
  // Without the cursor.
  void Select(base::Name pawnId);
  void Deselect();
  void Cancel();  // one step back
  void BlueEvolve(base::Name pawnId);
  void CancelPawnActions(base::Name pawnId);

  // --- panels ---
  void ShowPastilles(std::vector<base::Name> pawnIds);  // holds them out; all others go back
  void ShowPhaseOrder(bool isOpen);                     // the learner cannot close it
  Sequence OpenPhaseOrderWithCursor();
  Sequence ClosePhaseOrderWithCursor();
  Object* PhaseOrderRect() const;
  Object* PhaseOrderButtonRect() const;
  Object* PhaseRowRect(std::string_view phase) const;

 private:
  Sequence ClickBoard(core::Position tile, std::optional<Vec2> world, float travel);
  Object* ButtonOfSpell(base::Name spellId) const;

  LessonStage& _stage;
  Component& _runner;
  LessonWorldCursor _worldCursor;
};

}  // namespace features
