/*
 * Shows a result's stars and plays their entrance. Show sets the resting state at once, with held
 * stars lit, missed ones faint and new ones hidden, then restarts one sequence that pops in the
 * new stars in turn and fades in the hint. Each pop may start a burst that runs beside it.
 */
#include "features/puzzles/play/puzzle_result_stars.h"

#include <numbers>

#include "base/maths.h"
#include "match/end/screen/parts.h"
#include "ui/loc/loc.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using engine::RealSeconds, match::RealTween, ui::SoundManager, ui::Sounds;

// They go with their burst, however it ends.
struct BurstParticles {
  std::vector<Ref<Picture>> all;
  ~BurstParticles() {
    for (const Ref<Picture>& particle : all) Destroy(particle);
  }
};

}  // namespace

void PuzzleResultStars::Show(const PuzzleResult& result) {
  SetActive(*this, true);
  // Colours are saved before the first recolouring. Each Show works from them, so the ghosts'
  // fainter alpha doesn't build up.
  while (_starFillColors.size() < resultStarFills.size())
    _starFillColors.push_back(resultStarFills[_starFillColors.size()]->color);
  // With 2 stars now and 1 before, the first is there and the second pops in. With 1 now and 3
  // before, the first is lit and the other two are ghosts.
  int held = std::min(result.stars, result.bestBefore);
  for (int i = 0; i < std::ssize(resultStarFills); ++i) {
    bool isMissed = i >= result.stars && i < result.bestBefore;
    Color color = _starFillColors[i];
    SetScale(resultStarFills[i], 1);
    SetColor(resultStarFills[i], color.WithAlpha(color.a * (isMissed ? recordGhostAlpha : 1)));
    SetActive(resultStarFills[i], i < held || isMissed);
  }
  match::ShowLine(resultStarsHint, ui::LocFormat::KeepPunctuation(result.StarHint()));
  engine::SetAlpha(Ref<Graphic>(resultStarsHint), 0);
  // First stars on a puzzle don't count as a new record, since there was none to beat.
  _animation.Restart(*this,
                     AnimateStars(held, result.stars, result.bestBefore > 0 && result.bestBefore < result.stars));
}

Sequence PuzzleResultStars::AnimateStars(int first, int stars, bool isNewRecord) {
  for (int i = first; i < stars && i < std::ssize(resultStarFills); ++i) {
    co_await RealSeconds(i == first ? starFirstDelay : starInterval);
    // The pop is awaited, so starInterval counts from the end of one pop to the start of the next.
    co_await Pop(resultStarFills[i]);
  }
  if (isNewRecord) SoundManager::Sfx(&Sounds::puzzleNewRecord);
  if (!IsActive(resultStarsHint)) co_return;
  // Without new stars the hint waits as long as a first star would have.
  co_await RealSeconds(first < stars ? 0.12 : starFirstDelay);
  co_await RealTween(hintFadeSeconds, [hint = Ref<Graphic>(resultStarsHint)](float t) { SetAlpha(hint, t); });
}

Sequence PuzzleResultStars::Pop(Ref<Graphic> star) {
  SetActive(star, true);
  SoundManager::Sfx(&Sounds::puzzleStar);
  // Started, not awaited, so that the burst overlaps the pop instead of delaying it.
  if (burstSprite && burstCount > 0) Start(Burst(star));
  co_await RealTween(0.32f, [star](float u) {
    // The star drops from 2.2 to 0.9 in the first 70% of the time, about 0.22 seconds, then
    // settles at 1.
    SetScale(star, u < 0.7f ? base::Lerp(2.2f, 0.9f, u / 0.7f) : base::Lerp(0.9f, 1.0f, (u - 0.7f) / 0.3f));
  });
}

Sequence PuzzleResultStars::Burst(Ref<Graphic> star) {
  co_await RealSeconds(burstDelay);
  // Lives in this sequence's frame, so the tween below can hold it by reference and its destructor
  // clears the particles.
  BurstParticles particles;
  for (int i = 0; i < burstCount; ++i) {
    // Added beside the star, not under it, so the pop's scaling doesn't reach the particles.
    Picture& particle = star->object().Parent()->AddChild("Burst").Add<Picture>();
    particle.sprite = burstSprite;
    particle.isPointerTarget = false;
    SetSize(particle, {burstParticleSize, burstParticleSize});
    particles.all.push_back(&particle);
  }
  co_await RealTween(burstDuration, [this, &particles](float t) {
    for (int i = 0; i < burstCount; ++i) {
      // Spreads the particles evenly round a circle: 8 of them stand 45 degrees apart. They slow
      // down on the way out, shrink to 0.3 and fade to nothing.
      float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(burstCount);
      SetPosition(particles.all[i], Vec2{std::cos(angle), std::sin(angle)} * (ui::Ease::OutQuad(t) * burstDistance));
      SetScale(particles.all[i], 1 - 0.7f * t);
      SetColor(particles.all[i], burstColor.WithAlpha((1 - t) * burstColor.a));
    }
  });
}

}  // namespace features
