/*
 * Shows how a puzzle ended, with stars where it has medals and a plain result where it has none.
 * PuzzleResult takes a snapshot of the flow, and the panels and stars read that.
 * PuzzleEndPanels::Show picks the panel, writes the texts, then leads to ShowMedalEnd or
 * ShowNormalEnd, which share one set of wings that PlaceWings moves between them.
 * PuzzleResultStars shows stars already held at once and animates the newly won ones in turn.
 */
#include "features/puzzles/play/puzzle_end_panels.h"

#include <numbers>

#include "base/maths.h"
#include "match/end/screen/parts.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "ui/loc/loc.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using engine::RealSeconds, match::RealTween, ui::Loc, ui::LocFormat, ui::SoundManager, ui::Sounds;

// They go with their burst, however it ends.
struct BurstParticles {
  std::vector<Ref<Picture>> all;
  ~BurstParticles() {
    for (const Ref<Picture>& particle : all) Destroy(particle);
  }
};

}  // namespace

// Needs a current puzzle, since the pointer is read at once. A failed try counts 0 stars, whatever
// medal the flow still holds.
PuzzleResult PuzzleResult::Of(const match::PuzzleFlow& puzzles, bool success) {
  return {.puzzle = *puzzles.CurrentPuzzle(),
          .success = success,
          .stars = success ? MedalToStars(puzzles.LastPuzzleMedal) : 0,
          .bestBefore = MedalToStars(puzzles.PreviousBestMedal),
          .turns = puzzles.PuzzleTurnCount(),
          .index = puzzles.CurrentPuzzleIndex(),
          .isInList = puzzles.CurrentPuzzleList() != nullptr,
          .hasNext = puzzles.HasNextPuzzle()};
}

// Measures against the limit of the next star: 9 turns with one star and a silver limit of 7 gives
// 2. The result is at least 1, so the hint never asks for nothing.
int PuzzleResult::TurnsToSave() const {
  int limit = stars == 0 ? puzzle.bronzeNbTurns : stars == 1 ? puzzle.silverNbTurns : puzzle.goldNbTurns;
  return std::max(turns - limit, 1);
}

std::string PuzzleResult::StarHint() const {
  if (!puzzle.HasMedals()) return {};
  // The order matters: a try below the record gets this text even when it failed, so the next line
  // deals only with failures that have no earlier stars. Full marks are handled before TurnsToSave
  // is used, as no further star is left then.
  if (stars < bestBefore) return LocFormat::Plural(bestBefore, "hud.puzzle.stars_record_kept");
  if (!success) return LocFormat::Plural(puzzle.bronzeNbTurns, "hud.puzzle.stars_first");
  if (stars == 3 && bestBefore == 3) return Loc::T("hud.puzzle.stars_record_same_all");
  if (stars == 3) return bestBefore == 0 ? Loc::T("hud.puzzle.stars_all") : Loc::T("hud.puzzle.stars_record_new_all");
  if (stars == bestBefore) return LocFormat::Plural(TurnsToSave(), "hud.puzzle.stars_record_same_next");
  if (bestBefore == 0) return LocFormat::Plural(TurnsToSave(), "hud.puzzle.stars_next");
  return LocFormat::Plural(TurnsToSave(), "hud.puzzle.stars_record_new_next");
}

void PuzzleResultStars::Show(const PuzzleResult& result) {
  SetActive(*this, true);
  // The authored colours are stored once, before the first fade. Read again later, they could
  // include the ghost alpha and fade further each time.
  while (_starFillColors.size() < resultStarFills.size())
    _starFillColors.push_back(resultStarFills[_starFillColors.size()]->color);
  int held = std::min(result.stars, result.bestBefore);
  for (int i = 0; i < std::ssize(resultStarFills); ++i) {
    // With 1 star now and 3 before, the first fill is solid and the other two are ghosts. With 2
    // now and 1 before, the first shows at once and the second is left to the animation.
    bool isMissed = i >= result.stars && i < result.bestBefore;
    Color color = _starFillColors[i];
    // An animation cut short may have left the star at another size.
    SetScale(resultStarFills[i], 1);
    SetColor(resultStarFills[i], color.WithAlpha(color.a * (isMissed ? recordGhostAlpha : 1)));
    SetActive(resultStarFills[i], i < held || isMissed);
  }
  Write(result);
  engine::SetAlpha(Ref<Graphic>(resultStarsHint), 0);
  // The first stars ever won on a puzzle don't count as a new record, hence the check on
  // bestBefore.
  _animation.Restart(*this,
                     AnimateStars(held, result.stars, result.bestBefore > 0 && result.bestBefore < result.stars));
}

void PuzzleResultStars::Write(const PuzzleResult& result) {
  match::ShowLine(resultStarsHint, ui::LocFormat::KeepPunctuation(result.StarHint()));
}

Sequence PuzzleResultStars::AnimateStars(int first, int stars, bool isNewRecord) {
  // Starts at the first newly won star; when there is none the loop is skipped and the hint comes
  // after starFirstDelay.
  for (int i = first; i < stars && i < std::ssize(resultStarFills); ++i) {
    co_await RealSeconds(i == first ? starFirstDelay : starInterval);
    co_await Pop(resultStarFills[i]);
  }
  if (isNewRecord) SoundManager::Sfx(&Sounds::puzzleNewRecord);
  if (!IsActive(resultStarsHint)) co_return;
  co_await RealSeconds(first < stars ? 0.12 : starFirstDelay);
  co_await RealTween(hintFadeSeconds, [hint = Ref<Graphic>(resultStarsHint)](float t) { SetAlpha(hint, t); });
}

Sequence PuzzleResultStars::Pop(Ref<Graphic> star) {
  SetActive(star, true);
  SoundManager::Sfx(&Sounds::puzzleStar);
  // Started, not awaited, so the burst plays alongside the pop and doesn't delay the next star.
  if (burstSprite && burstCount > 0) Start(Burst(star));
  co_await RealTween(0.32f, [star](float u) {
    // Shrinks from 2.2 to 0.9 in the first 70 percent of the time, then settles at 1.
    SetScale(star, u < 0.7f ? base::Lerp(2.2f, 0.9f, u / 0.7f) : base::Lerp(0.9f, 1.0f, (u - 0.7f) / 0.3f));
  });
}

Sequence PuzzleResultStars::Burst(Ref<Graphic> star) {
  co_await RealSeconds(burstDelay);
  BurstParticles particles;
  for (int i = 0; i < burstCount; ++i) {
    // Added beside the star, not under it, so the star's changing scale doesn't reach the
    // particles.
    Picture& particle = star->object().Parent()->AddChild("Burst").Add<Picture>();
    particle.sprite = burstSprite;
    particle.isPointerTarget = false;
    SetSize(particle, {burstParticleSize, burstParticleSize});
    particles.all.push_back(&particle);
  }
  // particles can be captured by reference because it lives in this coroutine, which waits here
  // until the tween ends.
  co_await RealTween(burstDuration, [this, &particles](float t) {
    for (int i = 0; i < burstCount; ++i) {
      // Spreads the particles evenly around the circle: 8 of them would be 45 degrees apart.
      float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(burstCount);
      SetPosition(particles.all[i], Vec2{std::cos(angle), std::sin(angle)} * (ui::Ease::OutQuad(t) * burstDistance));
      SetScale(particles.all[i], 1 - 0.7f * t);
      SetColor(particles.all[i], burstColor.WithAlpha((1 - t) * burstColor.a));
    }
  });
}

void PuzzleEndPanels::Show(const PuzzleResult& result) {
  bool hasMedals = result.puzzle.HasMedals();
  SetActive(infoPuzzleMedal, hasMedals);
  SetActive(infoPuzzleNormalEnd, !hasMedals);
  Write(result);
  hasMedals ? ShowMedalEnd(result) : ShowNormalEnd(result);
  // The way back to the list appears only after a win on its last puzzle; a failure there leaves
  // these buttons hidden.
  bool isListDone = result.success && result.isInList && !result.hasNext;
  for (const Ref<Button>& button : backToListButtons) SetActive(button, isListDone);
}

// Sets words alone, without sound or animation. The star hint is written only while its root is
// active.
void PuzzleEndPanels::Write(const PuzzleResult& result) {
  SetText(normalResultText, Loc::T(result.success ? "hud.puzzle.result_win" : "hud.puzzle.result_lose"));
  if (IsActive(resultStarsRoot)) resultStarsRoot->Write(result);
}

void PuzzleEndPanels::Hide() {
  SetActive(infoPuzzleMedal, false);
  SetActive(infoPuzzleNormalEnd, false);
}

void PuzzleEndPanels::ShowMedalEnd(const PuzzleResult& result) {
  // The success and fail objects belong to the older panel and stay hidden when a star result is
  // there.
  SetActive(medalSuccessObject, !HasStarResult() && result.success);
  SetActive(medalFailObject, !HasStarResult() && !result.success);
  SetActive(legacyMedalPanel, !HasStarResult());
  SetActive(medalRestartButton, true);
  if (!HasStarResult()) return;
  PlaceWings(true);
  PlayResultWings(result.success);
  resultStarsRoot->Show(result);
}

void PuzzleEndPanels::ShowNormalEnd(const PuzzleResult& result) {
  SetActive(normalSuccessObject, !normalResultSkeleton && result.success);
  SetActive(normalFailObject, !normalResultSkeleton && !result.success);
  // Unlike the medal end, which offers a restart after a win too, this one does so only after a
  // failure.
  SetActive(normalRestartButton, !result.success);
  SetActive(normalNextPuzzleButton, result.success && result.hasNext);
  if (!normalResultSkeleton) return;
  PlaceWings(false);
  PlayResultWings(result.success);
}

void PuzzleEndPanels::PlaceWings(bool inStarEnd) {
  Object& wings = normalResultSkeleton->object();
  // Must be stored before the first move: afterwards the authored parent, position and scale could
  // no longer be read from the wings. Only the x scale is kept, so the same value serves both
  // axes.
  if (!_wingsAuthored) _wingsAuthored = {wings.Parent(), match::PositionOf(wings), wings.transform().LocalScale().x};
  // Without a medal panel the star end uses the authored place as well.
  WingsPlace place =
      inStarEnd && infoPuzzleMedal ? WingsPlace{infoPuzzleMedal, starWingsPosition, starWingsScale} : *_wingsAuthored;
  wings.SetParent(place.parent.Get());
  wings.MoveFirst();
  // Set after the change of parent, because the position is meant for the new one.
  SetPosition(wings, place.position);
  SetScale(wings, place.scale);
}

void PuzzleEndPanels::PlayResultWings(bool success) {
  ui::SoundManager::Sfx(&ui::Sounds::puzzleWings);
  SetActive(normalResultSkeleton, true);
  SetColor(normalResultText, success ? resultVictoryColor : resultDefeatColor);
  match::PlayCrest(normalResultSkeleton, success ? resultVictoryAnimation : resultDefeatAnimation);
}

}  // namespace features
