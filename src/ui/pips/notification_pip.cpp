/*
 * Shows a count as a pip that pops up, bumps when the count grows and then hops or sends out
 * rings. Counts arrive through SetCount, from the published source or by hand; it lays the pip out
 * at once and starts clocks that Frame advances. The pips share one mover, so a single one draws
 * the eye, and one sound per frame. The badge at the end follows the puzzle notifications without
 * motion.
 */
#include "ui/pips/notification_pip.h"

#include <numbers>

#include "engine/assets/template.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"
#include "ui/sound/reveals_rewards.h"
#include "ui/sound/sound_manager.h"

namespace ui {
namespace {

using base::Vec2, engine::Time;
constexpr float pi = std::numbers::pi_v<float>;

struct HopKey {
  float time, lift, tilt;  // parts of the cycle and of the height; degrees
};
constexpr HopKey HopKeys[] = {{0, 0, 0},    {0.1f, 0.23f, -12}, {0.2f, 0, 10}, {0.3f, 0.1f, -6},
                              {0.4f, 0, 3}, {0.55f, 0, 0},      {1, 0, 0}};

std::string Capped(int count, int most) { return count > most ? base::Format("{0}+", most) : std::to_string(count); }

// From 0 to 1, at which the clock stops; 1 for one that stands.
float Advance(float& clock, float delta, float seconds) {
  // A negative clock means not under way and reads as finished, so a resting pip keeps its full
  // size.
  if (clock < 0) return 1;
  float progress = base::Clamp01((clock += delta) / seconds);
  if (progress >= 1) clock = -1;
  return progress;
}

}  // namespace

NotificationPip* NotificationPip::Attach(engine::Part parent, PipSource source, float height, Vec2 offset,
                                         bool animate) {
  auto* pip = parent ? engine::Spawn<NotificationPip>("elements/pip", parent) : nullptr;
  if (!pip) return nullptr;
  // Off while its fields are set, so that switching it on runs Enabled with this source and not
  // the template's.
  SetActive(pip, false);
  pip->source = source;
  pip->height = height;
  pip->animate = animate;
  pip->transform().SetAnchors({1, 1}, {1, 1});
  SetPosition(pip, offset);
  SetActive(pip, true);
  return pip;
}

NotificationPip* NotificationPip::AttachOnce(engine::Part parent, std::string_view name, PipSource source, float height,
                                             Vec2 offset, bool animate) {
  if (engine::Object* old = parent ? parent->Find(name) : nullptr) return old->Get<NotificationPip>();
  NotificationPip* pip = Attach(parent, source, height, offset, animate);
  if (pip) pip->object().Rename(name);
  return pip;
}

void NotificationPip::Enabled() {
  _sfxQuietUntil = Time().realTime + QuietSeconds;
  if (source == PipSource::Manual) return Layout();  // whoever counts it may have done so before it was shown again
  // Starting from 0 makes a count that already waits look like a rise: the pip pops in, while the
  // quiet time set above keeps it silent.
  _count = 0;
  WhileEnabled(PipCounts::Changed(source), &NotificationPip::SetCount);
  SetCount(PipCounts::Of(source));
}

void NotificationPip::SetCount(int count) {
  // From 0 to 1 pops and takes over the motion, from 2 to 3 bumps, from 3 to 2 only changes the
  // label. Negative counts become 0.
  int before = std::exchange(_count, std::max(count, 0));
  Layout();
  if (_count <= before) return;
  PlaySound();
  if (!animate) return;
  if (before > 0) _bumpT = 0;
  else _popT = 0, _mover = *this;
}

void NotificationPip::PlaySound() const {
  static std::int64_t sfxFrame = -1;  // pips that rise together make one sound
  bool hasOwnSound = source == PipSource::PuzzleNotifications || source == PipSource::FriendRequests;
  // For puzzle notifications the sound comes from NotificationBadge.
  if (hasOwnSound || Time().realTime < _sfxQuietUntil || RevealsRewards::IsUnderWay(world())) return;
  // The exchange yields the frame of the last sound, so the first pip in a frame is heard and
  // later ones find their own frame there.
  if (std::exchange(sfxFrame, Time().frame) != Time().frame) SoundManager::Sfx(&Sounds::notificationPip);
}

void NotificationPip::Layout() {
  SetActive(body, _count > 0);
  if (!body || _count < 1) return;
  bool hasLabel = showNumber || Bang();
  float side = hasLabel ? height : dotSize;
  SetActive(label, hasLabel);
  SetActive(shine, hasLabel);
  Vec2 size{hasLabel ? ShowLabel(side) : side, side};
  SetSize(object(), size);
  SetSize(body, size);

  SetColor(fill, FillColor());
  SetColor(rim, RimColor());
  SetColor(outline, outlineColor);
  // Both rings start out transparent; ShowRing gives them their alpha.
  SetColor(pulse, FillColor().WithAlpha(0));
  SetColor(pulse2, FillColor().WithAlpha(0));
  SetColor(glow, FillColor().WithAlpha(glowAlpha));
  SetActive(glow, animate);
  Vec2 reach = Vec2{side, side} * 0.45f;
  if (glow) glow->transform().SetOffsets(-reach, reach);
}

float NotificationPip::ShowLabel(float side) {
  if (!label) return side;
  label->text = Bang() ? "!" : Capped(_count, maxDisplayed);
  label->size = side * (Bang() ? 0.74f : fontRatio);
  label->color = TextColor();
  // At a height of 28 a number 20 wide needs 20 + 2 * 28 * 0.25 = 34; narrower ones keep the width
  // at 28, so the pip stays as wide as it is high.
  return Bang() ? side : std::max(side, label->PreferredSize().x + 2 * side * paddingRatio);
}

void NotificationPip::Frame() {
  if (!body || _count < 1) return;
  SetScale(body, Swell(RealDelta()));
  if (!animate) return;
  // A pip that has to wait stays at 0, so its motion begins from the start once its turn comes.
  _pulseClock = MayMove() ? _pulseClock + RealDelta() : 0;
  if (Bang()) Hop();
  else if (pulseInterval > 0) Pulse();
}

// One at a time hops or sends out rings, the last that appeared: seven at once only flicker.
bool NotificationPip::MayMove() {
  // The turn passes to whichever pip asks first after the mover has gone, been switched off or
  // dropped to 0.
  if (!_mover || !_mover->IsOn() || _mover->_count < 1) _mover = *this;
  return _mover == *this;
}

float NotificationPip::Swell(float delta) {
  float pop = Advance(_popT, delta, popSeconds), bump = Advance(_bumpT, delta, bumpSeconds);
  // The bump is half a sine wave: midway it adds 0.28 * 0.85, a scale of about 1.24, and it ends
  // at 1 again.
  return Ease::OutBack(pop, 2.2f) * (bump < 1 ? 1 + 0.28f * std::sin(pi * bump) * (1 - 0.3f * bump) : 1);
}

void NotificationPip::Pulse() {
  constexpr float firstAfter = 1;
  // The first ring leaves after one second. With the default times each lives 1.3 of every 2.6
  // seconds, so half of the time none is seen.
  float age = _pulseClock < firstAfter ? -1 : std::fmod(_pulseClock - firstAfter, pulseInterval);
  ShowRing(pulse, age / pulseSeconds, 0.75f, 0.85f);
}

void NotificationPip::Hop() {
  float cycle = std::max(hopInterval, 0.3f), at = std::fmod(_pulseClock, cycle) / cycle;
  // The search skips the first key, so there is one before the match, and falls back on the last.
  // With a cycle of 1.8, a clock of 2.07 is at 0.15: halfway from tilt -12 to 10, thus -1.
  const HopKey* to =
      std::ranges::find_if(HopKeys + 1, std::end(HopKeys) - 1, [&](HopKey key) { return at <= key.time; });
  const HopKey* from = to - 1;
  float step = base::Smoothstep((at - from->time) / (to->time - from->time));
  SetAngle(core, base::Lerp(from->tilt, to->tilt, step));
  SetPosition(core, {0, body->transform().Size().y * base::Lerp(from->lift, to->lift, step)});

  float life = std::min(cycle, 1.4f * pulseSeconds);
  ShowRing(pulse, std::fmod(_pulseClock, cycle) / life, 1.3f, 0.95f);
  // Half a cycle behind the first ring. Until then the remainder is negative, which ShowRing takes
  // as not yet born.
  ShowRing(pulse2, std::fmod(_pulseClock - cycle / 2, cycle) / life, 1.3f, 0.95f);
}

// A ring lives from the age 0 to 1.
void NotificationPip::ShowRing(engine::Ref<engine::Graphic> ring, float age, float growth, float alpha) const {
  // Squaring what is left makes growth fast at first: at age 0.5 the ring has 0.75 of its growth
  // but half of its alpha.
  float left = age < 0 ? 0 : 1 - std::min(age, 1.0f);
  SetScale(ring, 1 + growth * (1 - left * left));
  SetAlpha(ring, alpha * left);
}

// --- badge ---

void NotificationBadge::Enabled() {
  // -1 marks that nothing was shown yet, so the first Apply is silent whatever it brings.
  _shown = -1;
  _sfxQuietUntil = Time().realTime + NotificationPip::QuietSeconds;
  WhileEnabled(PipCounts::Changed(PipSource::PuzzleNotifications), &NotificationBadge::Apply);
  Apply(PipCounts::Of(PipSource::PuzzleNotifications));
}

void NotificationBadge::Apply(int unread) {
  if (_shown >= 0 && unread > _shown && Time().realTime >= _sfxQuietUntil) SoundManager::Sfx(&Sounds::notificationPip);
  _shown = unread;
  if (badgeRoot) SetActive(badgeRoot, unread > 0);
  // Runs only without a badge root; then all children are switched instead.
  for (std::size_t i = 0; !badgeRoot && i < object().ChildCount(); ++i) SetActive(object().Child(i), unread > 0);
  SetText(countLabel, Capped(unread, maxDisplayed));
}

}  // namespace ui
