#pragma once
// Plays in the learner's place: a cursor glides to a tile, a pawn or a button, ripples, and then the click happens.

#include "engine/graphics/sprite_renderer.h"
#include "features/lessons/runner/lesson_narrator.h"

namespace features {

// The cursor of quiet runs. It stands in the world, since a recording sees nothing else.
class LessonWorldCursor {
 public:
  explicit LessonWorldCursor(LessonStage& stage) : _stage(stage) {}

  Sequence MoveTo(Vec2 target, float seconds);
  void Ripple();
  void Hide();

 private:
  void EnsureWorldCursor();  // below the stage, so that it goes with it

  LessonStage& _stage;
  Ref<Object> _cursor;
  Ref<engine::SpriteRenderer> _ripple;
  engine::SequenceHandle _spreading;
};

class LessonHand : public LessonNarrator {
 public:
  using Effect = std::function<void()>;
  static constexpr float usualTravel = 0.55f;  // seconds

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

  LessonWorldCursor _worldCursor{*this};
};

}  // namespace features
