/*
 * Draws the campaign's progress bar with a chest and moves both as new stars come in. Show must
 * come first: it copies the puzzle and stores the effects whose timeline the later steps use.
 * CountStar then adds one star per call, and the star that meets the milestone starts the opening
 * of the chest. Animate poses the chest from the time it is given, which must be that of the same
 * timeline, since the moment of opening is taken from there.
 */
#include "match/end/kill_the_king/campaign_gauge.h"

#include <numbers>

#include "match/end/screen/parts.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using ui::Ease;

constexpr Color OutOfReach{0.55f, 0.55f, 0.6f, 1};
constexpr float HopSeconds = 1.8f;

}  // namespace

// Measures from the previous milestone to the next: with 10 and 15, a count of 12 gives 2 / 5 =
// 0.4. Without a next milestone it is the share of the total, or a full bar if there is no total.
// The lower limit of 1 keeps equal milestones from dividing by zero.
float CampaignGauge::GaugePct(const KtkEnd& puzzle, int count) {
  auto share = [](int part, int whole) { return base::Clamp01(static_cast<float>(part) / static_cast<float>(whole)); };
  if (puzzle.nextMilestone < 1) return puzzle.totalMax < 1 ? 1 : share(count, puzzle.totalMax);
  return share(count - puzzle.prevMilestone, std::max(puzzle.nextMilestone - puzzle.prevMilestone, 1));
}

Vec2 CampaignGauge::PlaceOf(int count) const { return {gaugeLeftX + GaugePct(_puzzle, count) * gaugeWidth, gaugeY}; }

// The resting places are read once, because the animations set positions relative to them; reading
// them again halfway would let the parts drift.
void CampaignGauge::Created() {
  _home = PositionOf(this);
  _chestHome = PositionOf(chest);
}

void CampaignGauge::Show(const KtkEnd& puzzle, EndEffects& effects, float slotsAt, Color light) {
  _puzzle = puzzle;
  _effects = &effects;
  _slotsAt = slotsAt;
  _light = light;
  _count = puzzle.totalBefore;
  _chestHitT = -1;
  // The fade starts later, so the gauge has to be invisible until then.
  SetOpacity(this, 0);
  effects.timeline.Tween(slotsAt + 0.2f, 0.45f, [this](float k) {
    SetOpacity(this, k);
    engine::SetPosition(this, _home - Vec2{0, 16 * (1 - k)});
  });
  ShowCounts();
  ShowChest();
}

void CampaignGauge::ShowCounts() {
  bool hasMilestone = _puzzle.nextMilestone > 0;
  SetText(countText, std::to_string(_count));
  SetScale(countText, 1);
  SetText(totalText, base::Format("/ {0}", _puzzle.totalMax));
  SetText(prevMarkText, hasMilestone ? std::to_string(_puzzle.prevMilestone) : "");
  SetText(nextMarkText, hasMilestone ? std::to_string(_puzzle.nextMilestone) : "");
  SetBar(gaugeFill, GaugePct(_puzzle, _count));
}

void CampaignGauge::ShowChest() {
  bool isPending = IsChestPending();
  SetActive(chest, _puzzle.chestClosed && (_puzzle.nextMilestone > 0 || isPending));
  SetSprite(chestImage, _puzzle.chestClosed);
  SetColor(chestImage, isPending ? Color() : OutOfReach);
  SetAlpha(chestRays, isPending ? 0.8f : 0);
  SetActive(reachedChip, false);
  SetActive(pendingChip, false);
  ShowTexts();
  if (isPending) _effects->timeline.At(_slotsAt + 0.6f, [this] { _effects->Pop(pendingChip); });
}

const std::string& CampaignGauge::Caption() const {
  // The caption is returned by reference, so the empty one must outlive the call.
  static const std::string none;
  if (IsChestPending()) return none;
  // Whether the chip is active doubles as the mark that the chest has opened.
  if (IsActive(reachedChip)) return _puzzle.captionReached;
  return _puzzle.Reaches() ? _puzzle.captionReaching : _puzzle.captionRemaining;
}

void CampaignGauge::ShowTexts() {
  SetText(captionText, Caption());
  SetText(reachedChipText, _puzzle.reachedChip);
  SetText(pendingChipText, _puzzle.pendingChip);
}

void CampaignGauge::Write(const KtkEnd& puzzle) {
  _puzzle.captionReaching = puzzle.captionReaching;
  _puzzle.captionReached = puzzle.captionReached;
  _puzzle.captionRemaining = puzzle.captionRemaining;
  _puzzle.reachedChip = puzzle.reachedChip;
  _puzzle.pendingChip = puzzle.pendingChip;
  ShowTexts();
}

bool CampaignGauge::CountStar() {
  Timeline& timeline = _effects->timeline;
  // `from` is worked out before the count goes up, so the order of the two matters.
  float from = GaugePct(_puzzle, _count), to = GaugePct(_puzzle, ++_count);
  ui::SoundManager::Sfx(&ui::Sounds::endCountTick);
  SetText(countText, std::to_string(_count));
  timeline.Tween(timeline.Now(), 0.35f, [this](float k) { SetScale(countText, 1 + 0.4f * Ease::Flash(k, 0.4f)); });
  timeline.Tween(timeline.Now(), 0.5f,
                 [=, this](float k) { SetBar(gaugeFill, base::Lerp(from, to, Ease::OutQuad(k))); });
  if (_count == _puzzle.nextMilestone) OpenChest();
  return _count == _puzzle.nextMilestone;
}

void CampaignGauge::OpenChest() {
  Timeline& timeline = _effects->timeline;
  _chestHitT = timeline.Now();
  ui::SoundManager::Sfx(&ui::Sounds::chestOpen);
  auto lighten = [this](float k) { SetColor(chestImage, base::Lerp(OutOfReach, Color(), k)); };
  timeline.Tween(_chestHitT, 0.3f, lighten, [this] {
    if (_puzzle.chestOpened) SetSprite(chestImage, _puzzle.chestOpened);
  });
  timeline.Tween(_chestHitT, 0.4f, [this](float k) { SetAlpha(chestRays, 0.85f * k); });
  timeline.At(_chestHitT + 0.35f, [this] {
    // Positions of parts grow upwards, those of the effects downwards, hence the flipped y.
    Vec2 center = (_home + _chestHome) * Vec2{1, -1};
    _effects->Burst(center, _light, 30);
    _effects->Burst(center, _effects->goldParticle, 20);
    _effects->Pop(reachedChip);
    // Must follow the Pop, which activates the chip and so changes what Caption returns.
    ShowTexts();
  });
}

void CampaignGauge::Animate(float now) {
  SetAngle(chestRays, -360 * now / 7);
  if (_chestHitT >= 0) {
    // The first 0.3 of the hit, about 0.21 seconds, squashes the chest and the rest springs it up.
    // With `squashed` at 1 and `sprung` at 0 it sits 8 lower at scale 0.8; with both at 1 it is 14
    // higher at scale 1.3.
    float hit = Ease::K(now, _chestHitT, 0.7f), squashed = Ease::K(hit, 0, 0.3f), sprung = Back((hit - 0.3f) / 0.7f);
    PoseChest(22 * sprung - 8 * squashed, 1 - 0.2f * squashed + 0.5f * sprung, 6 * sprung);
    return;
  }
  float hop = IsChestPending() ? Ease::Flash(Ease::K(base::Repeat(now / HopSeconds, 1.0f), 0.7f, 0.2f), 0.5f) : 0;
  PoseChest(10 * hop, 1, 5 * hop);
  // The chip's Pop starts at 0.6 and lasts 0.45 seconds, so it is over at 1.05; a pulse before
  // that would fight it over the scale.
  if (!IsChestPending() || now <= _slotsAt + 1.1f) return;
  float beat = std::sin(2 * std::numbers::pi_v<float> * (now - _slotsAt) / HopSeconds);
  SetScale(pendingChip, 1 + 0.04f * std::max(0.0f, beat));
}

void CampaignGauge::PoseChest(float rise, float scale, float degrees) {
  SetPosition(chest, _chestHome + Vec2{0, rise});
  SetScale(chest, scale);
  SetAngle(chest, degrees);
}

}  // namespace match
