/*
 * Works out where each card belongs and moves it there. TargetPose derives a card's pose from its
 * place and the stage's present size; Arrive and TurnTo set the centre and start a sequence that
 * blends towards those targets, and Frame applies them directly when no sequence runs. ApplyPose
 * also records each pose in _poses, where the next turn starts, so one turn can interrupt another
 * without a jump.
 */
#include "features/wardrobe/cards/wardrobe_ring.h"

#include "content/device/device_platform.h"
#include "features/parts.h"
#include "features/wardrobe/cards/wardrobe_effects.h"

namespace features {
namespace {

using namespace wardrobe_effects;
using base::Clamp01, base::Lerp;
using Pose = WardrobeRing::Pose;

// What moves overshoots; what fades does not.
Pose Between(const Pose& from, const Pose& to, float t) {
  float e = EaseOutBack(t);
  return {from.pos + (to.pos - from.pos) * e, from.yaw + (to.yaw - from.yaw) * e,
          from.scale + (to.scale - from.scale) * e, Lerp(from.shade, to.shade, t), Lerp(from.alpha, to.alpha, t)};
}

}  // namespace

WardrobeRing::WardrobeRing(WardrobeView& view) : _view(view) {
  // The phases start a sixteenth apart, so mote 4 begins a quarter of the way up and the motes
  // don't rise in one row.
  constexpr int motes = 16;
  if (view.dustTemplate && view.dustLayer)
    for (int i = 0; i < motes; ++i) _dust.push_back({ShowCopy(view.dustTemplate, view.dustLayer), 1.0f * i / motes});
}

// To be called once per card, as each call narrows the card again.
void WardrobeRing::Add(int index, WardrobeCardView& card) {
  _cards[index] = card;
  NarrowCard(card);
}

void WardrobeRing::NarrowCard(WardrobeCardView& card) const {
  float factor = _view.cardWidthFactor;
  if (factor <= 0 || factor >= 0.999f) return;
  Vec2 size = card.transform().Size();
  SetSize(card, {factor * size.x, size.y});
  // The lost width is shared among the columns: a card 700 wide with factor 0.9 and 5 columns
  // loses 70, so a cell of 120 becomes 106. Cells come out square and at least 48.
  if (Ref<engine::Grid> grid = card.gridContent; grid && grid->columns > 0)
    grid->cell = Vec2{1, 1} * std::max(48.0f, grid->cell.x - (1 - factor) * size.x / grid->columns);
}

// --- places -----------------------------------------------------------------------------------------

float WardrobeRing::CardFit() const {
  float card = CardSize().y, room = _view.stage ? _view.stage->transform().Size().y - 2 * _view.cardMargin : 0;
  if (card <= 1 || room <= 1) return 1;
  float least = content::DevicePlatform::IsMobile() ? MobileMinCardScale : 1;
  // A card 800 high in a room of 1000 is scaled by 1.25. Off mobile it doesn't shrink below 1. The
  // upper bound is kept at 1 or more because std::clamp needs it not to lie below the lower one.
  return std::clamp(room / card, least, std::max(1.0f, _view.maxCardScale));
}

float WardrobeRing::ArrowInset() const {
  Ref<Button> arrow = _view.nextButton ? _view.nextButton : _view.prevButton;
  // Reaches past the inner edge of the arrow: one placed 40 from the edge and 48 wide gives 40 +
  // 24 + 16 = 80.
  return arrow ? std::max(24.0f, std::abs(PositionOf(arrow).x) + arrow->transform().Size().x / 2 + 16) : 24;
}

// On a narrow stage the side cards shrink and slide inwards; clearing the front card comes before the arrows.
WardrobeRing::Side WardrobeRing::SideLayout() const {
  float half = _view.stage ? _view.stage->transform().Size().x / 2 : 1000;
  float front = CardFit() * CardSize().x, turned = front * std::cos(_view.sideYaw * pi / 180);
  float minX = front / 2 + std::max(16.0f, _view.sideGap), maxX = half - ArrowInset();
  float x = CardFit() * _view.sideOffsetX, reach = turned * _view.sideScale / 2;
  if (x - reach >= minX && x + reach <= maxX) return {x, _view.sideScale};
  // The turned card is fitted between minX and maxX. With bounds 380 and 740 and a turned width of
  // 480 the scale is 360 / 480 = 0.75, and the card's middle lands at 560.
  float scale = std::max(0.5f, std::min(_view.sideScale, std::max(0.0f, maxX - minX) / std::max(1.0f, turned)));
  reach = turned * scale / 2;
  // When the scale is held at 0.5 and the gap is still too small, the outer max wins: the inner
  // edge stays at minX and the outer one passes maxX.
  return {std::max(minX + reach, std::min(x, maxX - reach)), scale};
}

Pose WardrobeRing::TargetPose(int index) const {
  Place place = PlaceOf(index);
  float fit = CardFit();
  if (place == Place::Front) return {.scale = fit};
  // The yaw follows the last turn, so a card leaving for the back keeps turning the same way: with
  // _dir 1 and a sideYaw of 40 the left card goes from -40 to -75.
  if (place == Place::Back) return {{0, 40}, -75.0f * _dir, _view.backScale * fit, _view.backShade, 0};
  Side side = SideLayout();
  float sign = place == Place::Right ? 1 : -1;
  return {{sign * side.x, -12}, sign * _view.sideYaw, side.scale * fit, _view.sideShade, _view.sideAlpha};
}

void WardrobeRing::ApplyPose(int index, const Pose& pose) {
  _poses[index] = pose;
  Ref<WardrobeCardView> card = _cards[index];
  if (!card) return;
  SetPosition(card, pose.pos);
  SetScale(card, pose.scale);
  if (card->wardrobePerspective) card->wardrobePerspective->SetYaw(pose.yaw);
  SetAlpha(card->shade, pose.shade);
  SetAlpha(card->group, pose.alpha);
}

void WardrobeRing::SortCards() {
  // Each card is moved to the end in turn, so the front one comes last and is drawn on top. With
  // centre 2 the order is 0, 1, 3, 2.
  for (Place place : {Place::Back, Place::Left, Place::Right, Place::Front}) {
    Ref<WardrobeCardView> card = _cards[(_center + static_cast<int>(place)) % Count];
    if (!card) continue;
    card->object().MoveLast();
    SetActive(card->sideButton, place != Place::Front);
    if (card->group)
      card->group->blocksPointer = place == Place::Front || (place != Place::Back && _view.sideAlpha > 0);
    if (card->scroll) card->scroll->SetEnabled(place == Place::Front);
  }
}

// --- movements --------------------------------------------------------------------------------------

void WardrobeRing::Arrive(int center) {
  _center = center;
  _spin.Restart(_view, IntroRoutine());
}

Sequence WardrobeRing::IntroRoutine() {
  constexpr float seconds = 1.2f;
  SortCards();
  // A turn that was cut short leaves the floor between two angles; the arrival puts it straight.
  SetAngle(_view.floorRing, _floorAngle = _floorTarget);
  co_await ui::RealTween(seconds, [this](float p) { FlyIn(p * seconds); });
  if (_cards[_center]) _view.Start(Wave(_cards[_center]->wave));
}

void WardrobeRing::FlyIn(float time) {
  constexpr Pose below{{0, -900}, 0, 0.3f, 0.6f, 0};
  // Indexed by Place: the back card starts first and the front one last. Each flight takes 0.65
  // seconds, so the front card lands at 0.9, within the 1.2 of the intro.
  constexpr std::array delayByPlace{0.25f, 0.1f, 0.0f, 0.1f};
  SetAlpha(_view.canvasGroup, Clamp01(time / 0.2f));
  for (int i = 0; i < Count; ++i) {
    float p = Clamp01((time - delayByPlace[static_cast<int>(PlaceOf(i))]) / 0.65f);
    Pose target = TargetPose(i), pose = Between(below, target, p);
    // Replaces the blended alpha, so that a card is fully faded in halfway through its flight.
    pose.alpha = target.alpha * Clamp01(2 * p);
    ApplyPose(i, pose);
  }
  SetScale(_view.floorRing, 0.2f + 0.8f * Clamp01(EaseOutBack(2 * (time - 0.3f))));
}

void WardrobeRing::TurnTo(int center) {
  // Must be read before _center changes. The left card is place 3 but counts as one step back, not
  // three forward; the card at the back counts as two forward.
  int steps = PlaceOf(center) == Place::Left ? -1 : static_cast<int>(PlaceOf(center));
  _center = center;
  _dir = steps < 1 ? -1 : 1;
  // The target is not wrapped: four steps to the right give -360, so the floor turns on instead of
  // swinging back.
  _floorTarget -= 90.0f * steps;
  SetAlpha(_view.canvasGroup, 1);  // the arrival may be cut short
  SetScale(_view.floorRing, 1);
  _spin.Restart(_view, SpinRoutine());
}

Sequence WardrobeRing::SpinRoutine() {
  // Copied, because ApplyPose overwrites _poses at each step of the tween.
  std::array<Pose, Count> from = _poses;
  float floorFrom = _floorAngle;
  bool isSorted = false;
  co_await ui::RealTween(std::max(_view.spinSeconds, 0.05f), [&](float t) {
    // Runs once, at 35% of the turn; until then the old front card stays on top and keeps the
    // pointer.
    if (t >= 0.35f && !std::exchange(isSorted, true)) SortCards();
    for (int i = 0; i < Count; ++i) ApplyPose(i, Between(from[i], TargetPose(i), t));
    SetAngle(_view.floorRing, _floorAngle = floorFrom + (_floorTarget - floorFrom) * EaseOutBack(t));
  });
  if (_cards[_center]) _view.Start(Sweep(_cards[_center]->sweep));
}

void WardrobeRing::Frame() {
  DriftDust();
  if (_spin.IsRunning()) return;
  for (int i = 0; i < Count; ++i) ApplyPose(i, TargetPose(i));  // the window may get another size
}

void WardrobeRing::DriftDust() {
  constexpr float goldenStep = 0.6180339f;
  for (std::size_t i = 0; i < _dust.size(); ++i) {
    auto& [mote, phase] = _dust[i];
    // Speeds differ by index, from 0.12 to 0.21 of the layer's height per second, and fmod sends a
    // mote back to the bottom once it reaches the top.
    phase = std::fmod(phase + (i % 4 * 0.03f + 0.12f) * static_cast<float>(engine::Time().realDelta), 1.0f);
    Rect area = _view.dustLayer->transform().Rect();
    // Multiples of the golden ratio's fraction spread the motes without a visible pattern: the
    // first four stand at 0, 0.62, 0.24 and 0.85 of the width.
    float x = area.width * std::fmod(i * goldenStep, 1.0f) + 12 * std::sin(6 * phase + i);
    SetPosition(mote, {area.x + x, area.y + area.height * phase});
    // The alpha is 0 at both ends of the path, which hides the jump back to the bottom.
    SetAlpha(mote, 0.8f * std::sin(pi * phase));
  }
}

}  // namespace features
