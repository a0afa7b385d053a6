/*
 * Moves a pointer through the world and spreads a ripple where it stands. MoveTo and Ripple first
 * spawn both objects if there is no cursor yet, dressed with the stage's sprites when it has a
 * config. Hide stops the spreading before it switches both off, so that no running ripple works on
 * a hidden sprite.
 */
#include "features/lessons/runner/world_cursor.h"

#include "features/lessons/hud/lesson_hud.h"

namespace features {

void LessonWorldCursor::EnsureWorldCursor() {
  if (_cursor) return;
  _cursor = engine::Spawn("lessons/world_cursor", _runner);
  _ripple = engine::Spawn<engine::SpriteRenderer>("lessons/world_ripple", _runner);
  if (!_stage.config) return;
  SetSprite(_ripple, _stage.config->diamondSprite);
  auto* arrow = _cursor ? _cursor->InChildren<engine::SpriteRenderer>(engine::Inactive::Include) : nullptr;
  if (!arrow || !_stage.config->cursorSprite) return;
  SetSprite(arrow, _stage.config->cursorSprite);
  base::Rect bounds = arrow->sprite->WorldRect();
  // Bounds at (-0.5, -0.5) with height 1 give (0.5, -0.5), the upper left corner negated.
  engine::SetPosition(arrow, {-bounds.x, -(bounds.y + bounds.height)});  // its tip is the upper left corner
}

Sequence LessonWorldCursor::MoveTo(Vec2 target, float seconds) {
  constexpr Vec2 entry{2.2f, -1.4f};
  EnsureWorldCursor();
  // A hidden cursor enters from the lower right: for a target of (3, 2) it starts at (5.2, 0.6).
  Vec2 from = IsActive(_cursor) ? _cursor->transform().Position().Flat() : target + entry;
  SetActive(_cursor, true);
  co_await GlideCursor(_cursor, from, target, seconds);
}

void LessonWorldCursor::Ripple() {
  EnsureWorldCursor();
  if (_cursor) SetPosition(_ripple, _cursor->transform().Position().Flat());
  _spreading.Restart(_runner, RippleOut(_ripple, 0.6f, 2.4f));
}

void LessonWorldCursor::Hide() {
  _spreading.Stop();
  SetActive(_cursor, false);
  SetActive(_ripple, false);
}

}  // namespace features
