/*
 * Plays the entrance by working out the pose of each part from the elapsed time t; only sounds and
 * number changes remember what has already happened. Play or PlayWithoutCount picks the manner and
 * the number of steps, which Run needs before it can lay out the times. Run then poses everything
 * once a frame, lets Settle set the end state, and goes on turning the rays for as long as they
 * exist.
 */
#include "features/shop/levels/level_up_intro.h"

#include <numbers>

#include "features/parts.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using base::Clamp01, base::Lerp, ui::SoundManager, ui::Sounds;

void Fade(Part part, float alpha) {
  if (part) GroupOf(*part.Get()).alpha = alpha;
}

bool IsUnderWay(float x) { return x > 0 && x < 1; }

}  // namespace

struct LevelUpIntro::Manner {
  float countAfter, cardsAfter;  // the impact, in seconds
  bool hasSparks = false;
  ui::SoundPicker impactSound = nullptr, cardSound = nullptr;
};

LevelUpIntro::LevelUpIntro(LevelUpView& view) : _view(view), _badgeHome(PositionOf(view.badgeRoot)) {
  for (Ref<Object> spark : view.sparks) _sparkHomes.push_back(PositionOf(spark));
}

LevelUpIntro::Times LevelUpIntro::TimesFor(int cardCount) const {
  // Durations that are divided by later get a floor above zero. The stagger is only multiplied, so
  // it may be 0, but a negative one would break the order of the cards.
  Times times{.slam = std::max(_view.slamSeconds, 0.05f),
              .raysIn = std::max(_view.raysInSeconds, 0.05f),
              .shock = std::max(_view.shockSeconds, 0.05f),
              .countStep = std::max(_view.countStepSeconds, 0.02f),
              .cardStagger = std::max(_view.cardStaggerSeconds, 0.0f)};
  // The fall takes the first 0.55 of the slam in SlamBadge too, so the two must change together. A
  // slam of 0.62 s hits at 0.341 s.
  times.impact = 0.55f * times.slam;
  times.countStart = times.impact + _manner->countAfter;
  times.countEnd = times.countStart + times.countStep * _steps;
  // With that impact and one step of 0.19 s, a level counts from 0.491 to 0.681 s; the cards wait
  // for the later of 0.781 and 0.841 s.
  times.cardsStart = std::max(times.countEnd + 0.1f, times.impact + _manner->cardsAfter);
  times.total = std::max(times.raysIn, times.cardsStart + times.cardStagger * std::max(cardCount - 1, 0) + 0.3f);
  return times;
}

Sequence LevelUpIntro::Play(int from, int to, Cards cards) {
  static constexpr Manner level{0.15f, 0.5f, true, &Sounds::levelUpImpact, &Sounds::levelUpCardAppear};
  _manner = &level;
  // A target below the start gives no steps: from 7 to 5, _steps is 0 and the number stands at 5
  // from the beginning.
  _steps = std::max(to - from, 0);
  _from = to - _steps;
  SetText(_view.levelNumberText, std::to_string(_from));
  SoundManager::Sfx(&Sounds::levelUpAppear);
  return Run(std::move(cards));
}

Sequence LevelUpIntro::PlayWithoutCount(Cards cards) {
  static constexpr Manner rank{0.1f, 0.55f};
  _manner = &rank;
  _steps = 0;
  return Run(std::move(cards));
}

Sequence LevelUpIntro::Run(Cards cards) {
  _counted = _dealt = 0;
  _lastTick = -1;
  _times = TimesFor(static_cast<int>(cards.size()));

  float t = 0;
  for (bool hasHit = false; t < _times.total; t += ui::RealDelta()) {
    // The first frame at or past the impact plays the sound; the exchange is not reached before
    // that, so the flag stays unset until then.
    if (t >= _times.impact && !std::exchange(hasHit, true)) SoundManager::Sfx(_manner->impactSound);
    TurnRays(t);
    Fade(_view.badgeHalo, OutSquare((t - 0.6f * _times.impact) * 2));
    SlamBadge(t);
    Radiate(t - _times.impact);
    SetStretch(_view.ribbonRoot, {OutSquare((t - _times.countEnd) / 0.4f), 1});
    Count(t);
    DealCards(t, cards);
    co_await engine::NextFrame();
  }
  // The last frame of the loop can fall short of the end values, so they are set outright.
  Settle(cards);
  for (; _view.badgeRays; t += ui::RealDelta()) {
    TurnRays(t);
    co_await engine::NextFrame();
  }
}

void LevelUpIntro::TurnRays(float t) {
  float e = OutSquare(t / _times.raysIn);
  // The turn-in ends at angle 0 just as the steady spin starts counting, so the two join without a
  // jump.
  SetAngle(_view.badgeRays, -70 + 70 * e - _view.raysSpinSpeed * std::max(t - _times.raysIn, 0.0f));
  SetScale(_view.badgeRays, 1.5f - 0.5f * e);
  Fade(_view.badgeRays, 0.85f * Clamp01(t / (0.4f * _times.raysIn)));
}

void LevelUpIntro::SlamBadge(float t) {
  float f = Clamp01(t / _times.slam), fall = OutSquare(f / 0.55f), bounce = (f - 0.55f) / 0.45f;
  SetPosition(_view.badgeRoot, _badgeHome + Vec2{0, 54 - 54 * fall});
  SetScale(_view.badgeRoot, f < 0.55f        ? 1.75f - 0.85f * fall
                            : bounce < 0.45f ? Lerp(0.9f, 1.05f, bounce / 0.45f)
                                             : Lerp(1.05f, 1.0f, (bounce - 0.45f) / 0.55f));
  Fade(_view.badgeRoot, Clamp01(f / 0.2f));
}

// Shockwaves, the crown and sparks.
void LevelUpIntro::Radiate(float sinceImpact) {
  for (int i = 0; Ref<Object> wave : _view.shockwaves) {
    // Each wave starts 0.14 s after the one before it. Progress of exactly 0 or 1 means waiting or
    // finished, and IsUnderWay hides both.
    float x = Clamp01((sinceImpact - 0.14f * i++) / _times.shock);
    SetScale(wave, 0.45f + 1.85f * OutSquare(x));
    Fade(wave, IsUnderWay(x) ? 0.95f * (1 - x) : 0);
  }
  float f = Clamp01(sinceImpact * 2);
  SetScale(_view.crown, f < 0.7f ? Lerp(0.3f, 1.18f, OutSquare(f / 0.7f)) : Lerp(1.18f, 1.0f, (f - 0.7f) / 0.3f));
  Fade(_view.crown, Clamp01(4 * f));
  float x = Clamp01(sinceImpact / 0.8f);
  for (int i = 0; Ref<Object> spark : _view.sparks) {
    SetPosition(spark, _sparkHomes[i++] * (0.15f + 0.85f * OutSquare(x)));
    SetScale(spark, 1 - 0.8f * x);
    Fade(spark, _manner->hasSparks && IsUnderWay(x) ? 1 - x : 0);
  }
}

void LevelUpIntro::Count(float t) {
  // With three steps this gives 1 at countStart, 2 one step later and 3 after another. Without
  // steps it stays 0, so the text is left alone.
  int counted = base::Clamp(static_cast<int>(std::floor((t - _times.countStart) / _times.countStep)) + 1, 0, _steps);
  if (std::exchange(_counted, counted) != counted) {
    SetText(_view.levelNumberText, std::to_string(_from + counted));
    // Steps may be as short as 0.02 s; ticks less than 0.06 s apart are dropped while the number
    // still changes.
    if (t - _lastTick >= 0.06f) {
      _lastTick = t;
      SoundManager::Sfx(&Sounds::levelUpTick);
    }
  }
  float pop = (t - _times.countStart - _times.countStep * (counted - 1)) / 0.22f;
  SetScale(_view.levelNumberText,
           counted > 0 && IsUnderWay(pop) ? 1 + 0.3f * std::sin(std::numbers::pi_v<float> * pop) : 1);
}

void LevelUpIntro::DealCards(float t, const Cards& cards) {
  for (int i = 0; i < std::ssize(cards); ++i) {
    float alpha = Clamp01((t - _times.cardsStart - _times.cardStagger * i) / 0.3f);
    Fade(cards[i], alpha);
    // Cards begin in index order, so one running count is enough to give each card its sound once.
    if (alpha <= 0 || i < _dealt) continue;
    ++_dealt;
    SoundManager::Sfx(_manner->cardSound);
  }
}

void LevelUpIntro::Settle(const Cards& cards) {
  constexpr float longAfter = 1000;
  SlamBadge(longAfter);
  Radiate(longAfter);
  Fade(_view.badgeHalo, 1);
  SetScale(_view.ribbonRoot, 1);
  if (_steps > 0) SetText(_view.levelNumberText, std::to_string(_from + _steps));
  SetScale(_view.levelNumberText, 1);
  for (Ref<LevelRewardCardView> card : cards) Fade(card, 1);
}

}  // namespace features
