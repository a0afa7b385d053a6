/*
 * Turns a puzzle's result into a timed show. Play places the slots and puts the star flights, the
 * text line, the gauge and the finale on the timeline owned by `effects`, then works out when the
 * buttons may come. Frame advances that timeline and moves the slots, the gauge and the shaken
 * content by its Now(). The moments count from the timeline's 0 and Play does not clear it, so
 * Stop or Disabled has to come between two plays.
 */
#include "match/end/kill_the_king/match_end_ktk_view.h"

#include "match/end/screen/outcome_tint.h"
#include "match/end/screen/parts.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using ui::SoundManager, ui::Sounds;

constexpr float Middle = 960;
constexpr std::size_t MostStars = 3;

float Rounded(float value) { return static_cast<float>(base::Round(value)); }

// Finds the first key beyond u and blends linearly from the one before it: u = 0.075 is halfway to
// the key at 0.15 and gives {-6, 3.5}. From 1 on no key matches and the offset is zero, so a
// finished shake rests at home.
Vec2 ShakeAt(float u) {
  constexpr struct {
    float u;
    Vec2 offset;
  } keys[] = {{0, {0, 0}},     {0.15f, {-12, 7}}, {0.3f, {10, -8}}, {0.45f, {-7, 4}},
              {0.6f, {5, -3}}, {0.8f, {-2, 1}},   {1, {0, 0}}};
  for (std::size_t i = 1; i < std::size(keys); ++i)
    if (const auto &from = keys[i - 1], &to = keys[i]; u < to.u)
      return base::Lerp(from.offset, to.offset, (u - from.u) / (to.u - from.u));
  return {};
}

}  // namespace

float MatchEndKtkView::KtkRestY(GameOverResult outcome) const {
  return ResultLook::Of(outcome, crestRestYVictory, crestRestYDefeat, crestRestYDraw);
}

void MatchEndKtkView::Play(const KtkEnd& puzzle, GameOverResult outcome, const ResultTheme& theme, Ref<Object> shaken) {
  if (!effects) effects = &object().Add<EndEffects>();  // it keeps the time, even with nothing to show
  // LayOutSlots knows a left, a middle and a right place; a fourth slot would land beyond the
  // right one.
  if (slots.size() > MostStars) slots.resize(MostStars);
  OutcomeTint::Dress(object(), theme);
  _light = theme.light;
  _content = shaken;
  // Shake adds its offsets to this place, and StopEffects returns the content to it.
  _contentHome = PositionOf(shaken);

  float crestY = KtkRestY(outcome);
  // A victory's crest rests at 258 by default; 292 * 0.78 rounds to 228, so the line lies at 492
  // and the band for the slots begins at 536.
  float lineY = crestY + Rounded(crestBelowOrigin * crestRestScale) + 6;
  if (outcome == GameOverResult::Draw) lineY += lineDropDraw;
  LayOutSlots(lineY + 44);
  ScheduleStars(puzzle, crestY);

  // With a gain of 2 the last star starts at 3.77, all is done at 4.52 and the buttons come at
  // 4.82. Without a gain this moment means nothing, and neither doneAt nor the finale uses it.
  float lastStarAt = NewStarAt(puzzle.Gain() - 1);
  float doneAt = puzzle.Gain() < 1 ? slotsAt + 0.55f : lastStarAt + 0.75f;
  _ktkButtonsAt = std::max(doneAt, slotsAt) + 0.3f;
  ScheduleLine(puzzle.line, lineY, doneAt);
  // A first success has no earlier stars to beat, so it does not sound as a record.
  if (0 < puzzle.bestBefore && puzzle.bestBefore < puzzle.starsNow)
    timeline().At(doneAt, [] { SoundManager::Sfx(&Sounds::puzzleNewRecord); });
  if (campaignRoot) {
    campaignRoot->Show(puzzle, *effects, slotsAt, theme.light);
    if (campaignRoot->IsChestPending()) timeline().At(_ktkButtonsAt + 0.5f, [this] { ShowListBadge(true); });
  }
  // By then the last star has slammed in (0.4 after its start) and sent its spark (0.85).
  if (puzzle.Gain() > 0 && puzzle.starsNow >= 3) timeline().At(lastStarAt + 1.1f, [this] { Finale(); });
  // Asks for Now() when it runs, not for the planned moment, so that the swing begins at its
  // lowest point.
  for (Ref<StarSlot> slot : slots) timeline().At(doneAt + 0.2f, [this, slot] { slot->Idle(timeline().Now()); });
  SoundManager::Sfx(&Sounds::puzzleWings);
}

void MatchEndKtkView::Write(const KtkEnd& puzzle) {
  SetText(lineText, puzzle.line);
  if (campaignRoot) campaignRoot->Write(puzzle);
}

// The middle slot gets the full size and the outer two 0.8 of it, a little lower. A size of 240
// makes them 192 wide, 276 to the side and 19 down.
void MatchEndKtkView::LayOutSlots(float top) {
  float size = std::min(starMaxSize, starsBottom - top);
  _starsY = Rounded((starsBottom + top) / 2);
  float side = -1;
  for (Ref<StarSlot> slot : slots) {
    if (side == 0) slot->Reset({Middle, _starsY}, size);
    else slot->Reset({Middle + side * Rounded(1.15f * size), _starsY + Rounded(0.08f * size)}, Rounded(0.8f * size));
    ++side;
  }
}

void MatchEndKtkView::ScheduleStars(const KtkEnd& puzzle, float crestY) {
  // With 1 star before and 3 now, slot 0 wins its star again while slots 1 and 2 get new ones,
  // numbered 0 and 1 for NewStarAt. With 3 before and 1 now, slots 1 and 2 show ghosts.
  int wonAgain = std::min(puzzle.starsNow, puzzle.bestBefore);
  for (int i = 0; i < std::ssize(slots); ++i) {
    StarSlot& slot = *slots[static_cast<std::size_t>(i)];
    float opensAt = slotsAt + 0.08f * static_cast<float>(i), returnsAt = opensAt + 0.1f;
    slot.Open(timeline(), opensAt);
    if (i < wonAgain) {
      slot.WinAgain(timeline(), returnsAt);
      timeline().At(returnsAt + 0.3f, [this, &slot] { effects->Burst(slot.Place(), effects->goldParticle, 8); });
    } else if (i < puzzle.starsNow) {
      ScheduleNewStar(slot, NewStarAt(i - wonAgain), crestY, puzzle.totalBefore + i - wonAgain + 1);
    } else if (i < puzzle.bestBefore) {
      slot.ShowGhost(timeline(), returnsAt);
    }
  }
}

// `count` is the campaign's total with this star.
void MatchEndKtkView::ScheduleNewStar(StarSlot& slot, float at, float crestY, int count) {
  slot.FlyIn(timeline(), at, {Middle, crestY + 23});
  // The flight covers the first 0.72 of FlyIn's 0.55 seconds, about 0.4, so the slam falls on the
  // landing.
  timeline().At(at + 0.4f, [this, &slot] {
    SoundManager::Sfx(&Sounds::puzzleStar);
    effects->Slam(slot.Place(), slot.Size(), _light);
    // Each new star starts the shake afresh.
    _shakeT = timeline().Now();
  });
  timeline().At(at + 0.85f, [this, &slot, count] {
    slot.Give(timeline().Now());
    if (campaignRoot) effects->Fly(slot.Place(), campaignRoot->PlaceOf(count), [this] { CountStar(); });
  });
}

void MatchEndKtkView::ScheduleLine(const std::string& line, float y, float at) {
  SetText(lineText, line);
  SetAlpha(lineText, 0);
  // The line rises by 16 units as it fades in, since y counts downwards here.
  timeline().Tween(at, 0.45f, [this, y](float k) {
    SetAlpha(lineText, k);
    PlaceAt(lineText, {0, y + 16 * (1 - k)});
  });
}

void MatchEndKtkView::CountStar() {
  // Runs when a spark lands, and sparks are sent only if there is a campaignRoot, hence no check
  // here.
  if (campaignRoot->CountStar()) timeline().At(timeline().Now() + 0.8f, [this] { ShowListBadge(true); });
}

void MatchEndKtkView::Finale() {
  float at = timeline().Now();
  // Each slot gets a moment 0.12 later than the one before, so the wave runs from left to right.
  for (Ref<StarSlot> slot : slots) slot->Wave(std::exchange(at, at + 0.12f));
  effects->Finale(_starsY, _light);
}

void MatchEndKtkView::Frame() {
  if (!effects) return;
  // Comes before the rest, because the actions it runs set the moments which Animate and Shake
  // read. It goes by real time.
  effects->Advance(static_cast<float>(engine::Time().realDelta));
  for (Ref<StarSlot> slot : slots) slot->Animate(timeline().Now());
  if (campaignRoot) campaignRoot->Animate(timeline().Now());
  if (_shakeT >= 0) Shake();
}

void MatchEndKtkView::Shake() {
  // One shake takes 0.42 seconds. The keys count y downwards and the engine upwards, hence the -1.
  SetPosition(_content, _contentHome + ShakeAt((timeline().Now() - _shakeT) / 0.42f) * Vec2{1, -1});
}

void MatchEndKtkView::PinListBadge(engine::Part button) {
  if (!listBadge) return;
  // Without a button the badge returns to this view, so it does not stay a child of the former
  // button.
  listBadge->object().SetParent(button ? button.Get() : &object());
  SetPosition(listBadge, {-6, -2});
  SetActive(listBadge, static_cast<bool>(button));
}

void MatchEndKtkView::ShowListBadge(bool on) {
  if (listBadge) listBadge->SetCount(on ? 1 : 0);
}

void MatchEndKtkView::Stop() {
  StopEffects();
  ShowListBadge(false);
  PinListBadge(nullptr);
}

void MatchEndKtkView::StopEffects() {
  if (effects) effects->Stop();
  // Only a shake that has begun has moved the content; before the first Play there is none to put
  // back.
  if (std::exchange(_shakeT, -1) >= 0) SetPosition(_content, _contentHome);
}

}  // namespace match
