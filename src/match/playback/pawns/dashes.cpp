/*
 * Moves a pawn's object from one tile to another when its own spell carries it, and brings its
 * shadow along. PlayDashAnimation turns the pawn, starts its jump animation and then works out
 * place, stretch and shadow anew from the progress on each step. BounceAt supplies flight and
 * height for the bounce; the other modes take them from the progress itself. Arrive settles the
 * pawn on its tile only once the motion is over.
 */
#include "match/playback/pawns/dashes.h"

#include "base/maths.h"
#include "match/board/board_renderer.h"
#include "match/board/parts/pawn_view.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/playback/directions.h"
#include "match/playback/motion.h"
#include "match/playback/pawns/moves.h"
#include "ui/motion/ease.h"

namespace match::playback {
namespace {

using content::DashMode;

// The shadow stays on the ground while its pawn rises, and shrinks.
struct Shadow {
  Ref<engine::SpriteRenderer> sprite;
  Vec3 place, scale;

  // Remembers the resting place and scale, from which each later update starts, so that changes
  // never add up. Without a view or a shadow, sprite stays empty and updates do nothing.
  explicit Shadow(const Object& pawn) {
    auto* view = pawn.Get<PawnView>();
    if (view) sprite = view->shadowRenderer;
    if (!sprite) return;
    place = sprite->transform().LocalPosition();
    scale = sprite->transform().LocalScale();
  }
  void UpdateForArc(float arc, float maxArc) const {
    // At the top of the arc the shadow keeps 0.4 of its size. The check of maxArc avoids a
    // division by zero when the leap has no height.
    constexpr float lost = 0.6f;  // of its size, at the top
    if (!sprite) return;
    sprite->transform().SetLocalPosition(place - Vec3{0, arc, 0});
    sprite->transform().SetLocalScale(scale * (maxArc > 0 ? 1 - lost * arc / maxArc : 1));
  }
};

struct Moment {
  float flight = 0;  // from 0 to 1
  float height = 1;  // of the pawn's own
};

// A bounce: the pawn ducks, flies while it stretches, ducks again as it lands, and rises.
Moment BounceAt(float time, float duration, const DashShape& shape) {
  // The flight gets what the other phases leave: of 0.5 seconds with the default shape, the pawn
  // ducks until 0.08, flies until 0.36, ducks until 0.42 and rises until 0.5.
  float takeOff = shape.bounceSquash, landed = duration - shape.bounceRecover, land = landed - shape.bounceLand;
  float flight = ui::Ease::K(time, takeOff, land - takeOff);
  if (time < takeOff) return {0, base::Lerp(1.0f, shape.bounceMinScale, ui::Ease::K(time, 0, takeOff))};
  if (time < land) return {flight, base::Lerp(shape.bounceMinScale, 1.0f, flight)};
  if (time < landed) return {1, base::Lerp(1.0f, shape.bounceMinScale, ui::Ease::K(time, land, shape.bounceLand))};
  return {1, base::Lerp(shape.bounceMinScale, 1.0f, ui::Ease::K(time, landed, shape.bounceRecover))};
}

}  // namespace

Sequence Dashes::PlayDashAnimation(Name pawnId, Position from, Position to, float duration, DashShape shape) {
  if (!_stage.PawnObject(pawnId)) co_return;
  _stage.board()->pawns().UpdatePawnFacing(pawnId, ComputeFacingDirection(from, to));
  // Fetched after the turn, so nothing here relies on UpdatePawnFacing keeping the same object.
  Object* pawn = _stage.PawnObject(pawnId);
  if (!pawn) co_return;
  _stage.board()->animations().PlayPawnStateAnimation(pawnId, PawnStateAnim::Jump);

  Vec3 start = _stage.PlaceOf(from), end = _stage.PlaceOf(to), scale = pawn->transform().LocalScale();
  // Longer leaps go higher: over a distance of 4 with multiplier 1, the top is 0.3 * 4 + 1.5 =
  // 2.7.
  float top = shape.leapHeightMultiplier * (0.3f * static_cast<float>(from.DistanceTo(to)) + 1.5f);
  Shadow shadow(*pawn);
  co_await Animate(pawn, duration, [=](Object& moved, float k) {
    // Squared progress makes a dash speed up: at half the time it has covered a quarter of the
    // way. Scale and shadow stay untouched.
    if (shape.mode == DashMode::Dash) return moved.transform().SetPosition(start + (end - start) * (k * k));
    Moment now = shape.mode == DashMode::Bounce ? BounceAt(k * duration, duration, shape) : Moment{k};
    // A parabola that is 0 at both ends and reaches top at half the flight.
    float arc = 4 * top * now.flight * (1 - now.flight);
    moved.transform().SetPosition(start + (end - start) * base::Smoothstep(now.flight) + Vec3{0, arc, 0});
    moved.transform().SetLocalScale({scale.x, scale.y * now.height, scale.z});
    shadow.UpdateForArc(arc, top);
  });
  // The pawn may have gone during the wait, so it is looked up again before its own scale is put
  // back.
  if (Object* landed = _stage.PawnObject(pawnId)) landed->transform().SetLocalScale(scale);
  shadow.UpdateForArc(0, top);
  Arrive(_stage, pawnId, to);
}

}  // namespace match::playback
