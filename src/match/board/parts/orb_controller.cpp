/*
 * Plays the skeleton animations of an orb and keeps its number in step with them. Initialize
 * chooses between the normal and the dead look, and from then on _isDead decides through Value()
 * which of the two texts the other methods work on. An orb that arrives plays its spawn animation
 * while the number waits; Late then fades it in from frame to frame. Collecting ends that fade and
 * starts the opposite one as a sequence.
 */
#include "match/board/parts/orb_controller.h"

#include <algorithm>

#include "base/maths.h"
#include "engine/objects/world.h"

namespace match {
namespace {

// What a normal orb plays, and one that fell from a dead pawn.
struct Moment {
  std::string_view normal, dead;
  std::string_view Of(bool isDead) const { return isDead ? dead : normal; }
};
constexpr Moment spawn{"orb_spawn", "dead_orb_spawn"}, idle{"idle_orb2", "dead_orb_idle"},
    collectUp{"orb_collecte_up", "dead_orb_collecte_up"}, collectDown{"orb_collecte_down", "dead_orb_collecte_down"};

Sequence FadeOut(Ref<engine::Text> value, float seconds) {
  float before = value->color.a;
  co_await engine::Tween(seconds, [=](float t) { engine::SetAlpha(value, before * (1 - t)); });
}

// Lerps in double, which holds an int exactly; a float would lose digits above 16,777,216.
Sequence CountUp(Ref<engine::Text> value, int from, int to, float seconds) {
  co_await engine::Tween(seconds, [=](float t) {
    engine::SetText(value,
                    std::to_string(base::Round(base::Lerp(static_cast<double>(from), static_cast<double>(to), t))));
  });
}

}  // namespace

engine::Text* OrbController::Value() const { return (_isDead ? valueOrbeDead : valueOrbeNormal).Get(); }
Color OrbController::TextColor() const { return Value() ? Value()->color : Color(); }
Ref<engine::Font> OrbController::TextFont() const { return Value() ? Value()->font : nullptr; }

void OrbController::Initialize(bool isDead, int amount, bool playSpawnAnimation) {
  _amount = amount;
  _isDead = isDead;
  _isCollecting = false;
  engine::SetActive(valueOrbeNormal, !isDead);
  engine::SetActive(valueOrbeDead, isDead);
  engine::SetActive(otherVFXOrbe, false);
  AdjustSortingOrders();
  UpdateValueDisplay(amount);
  if (!playSpawnAnimation) {
    engine::Play(orbAnimation, idle.Of(isDead), true);
    return engine::SetAlpha(Value(), 1);
  }
  Ref<engine::TrackEntry> arrival = engine::Play(orbAnimation, spawn.Of(isDead), false);
  engine::Queue(orbAnimation, idle.Of(isDead), true, 0, 0);
  engine::SetAlpha(Value(), 0);
  // Starts as far below 0 as the arrival is long: after a spawn of 0.5 s the count runs from -0.5,
  // and the number stays transparent until it reaches 0.
  _fadeInSeconds = arrival ? -arrival->animation->duration : 0;
}

void OrbController::AdjustSortingOrders() {
  if (!orbAnimation) return;
  engine::SetOrder(valueOrbeNormal, orbAnimation->sortingOrder + 1);
  engine::SetOrder(valueOrbeDead, orbAnimation->sortingOrder + 1);
  engine::SetOrder(otherVFXOrbe, orbAnimation->sortingOrder - 1);
}

void OrbController::ConvertToDeadOrb() {
  if (_isDead) return;
  // Text and alpha are read before _isDead changes, as Value() gives the other text afterwards.
  // The number may be in the middle of counting or fading, so what is shown is taken, not _amount.
  std::string shown = Value() ? Value()->text : std::to_string(_amount);
  float alpha = Value() ? Value()->color.a : 1;
  _isDead = true;
  engine::SetActive(valueOrbeNormal, false);
  engine::SetActive(valueOrbeDead, true);
  engine::SetText(valueOrbeDead, shown);
  engine::SetAlpha(valueOrbeDead, alpha);
  engine::Play(orbAnimation, idle.dead, true, 0);
  AdjustSortingOrders();
}

void OrbController::UpdateValueDisplay(int amount) { engine::SetText(Value(), std::to_string(amount)); }

void OrbController::AnimateValueIncrease(int newTotal, float seconds) {
  // _amount takes the new total at once, so a further increase counts on from there even while
  // this one still runs.
  if (Value()) Start(CountUp(Value(), std::exchange(_amount, newTotal), newTotal, seconds));
}

float OrbController::PlayCollectAnimation() {
  if (std::exchange(_isCollecting, true)) return 0;
  Ref<engine::TrackEntry> leaving = engine::Play(orbAnimation, collectUp.Of(_isDead), false);
  engine::SetActive(otherVFXOrbe, true);
  engine::Play(otherVFXOrbe, collectDown.Of(_isDead), false);
  // Else FadeIn would go on raising the alpha that FadeOut lowers.
  _fadeInSeconds.reset();
  if (Value()) Start(FadeOut(Value(), textFadeOutDuration));
  return leaving ? leaving->animation->duration : 1;
}

void OrbController::Late() {
  FadeIn();
  KeepUpright();
}

// No sequence: it would end when the opening of the match hides the orb. The number may be another one by then.
void OrbController::FadeIn() {
  if (!_fadeInSeconds) return;
  *_fadeInSeconds += engine::Time().delta;
  bool isOver = *_fadeInSeconds >= textFadeInDuration;
  // With 0.4 s to fade, 0.2 gives an alpha of 0.5; below 0 it is held at 0.
  engine::SetAlpha(Value(), isOver ? 1 : std::max(0.0f, *_fadeInSeconds / textFadeInDuration));
  if (isOver) _fadeInSeconds.reset();
}

// However the orb turns.
void OrbController::KeepUpright() {
  engine::Text* value = Value();
  if (!value || !value->object().IsActive()) return;
  const Object* parent = value->object().Parent();
  // Below a parent turned by 30 the text gets -30, which sums up to 0.
  value->transform().SetLocalAngle(parent ? -parent->transform().Angle() : 0);
}

}  // namespace match
