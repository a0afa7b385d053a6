#pragma once
// The entrance of the level-up window: the badge slams down, the number counts up, the cards come one by one.
// All of it follows from one clock.

#include "features/shop/levels/level_up_view.h"

namespace features {

class LevelUpIntro {
 public:
  using Cards = std::vector<Ref<LevelRewardCardView>>;

  explicit LevelUpIntro(LevelUpView& view);  // while all its parts still stand as authored
  Sequence Play(int from, int to, Cards cards);  // turns the rays until it is stopped
  Sequence PlayWithoutCount(Cards cards);        // for a rank: the number stays, and there are no sparks or sounds

 private:
  struct Manner;  // what the windows of a level and of a rank do differently
  struct Times {
    float slam, impact, raysIn, shock, countStart, countStep, countEnd, cardsStart, cardStagger, total;
  };
  Times TimesFor(int cardCount) const;
  Sequence Run(Cards cards);
  void TurnRays(float t);
  void SlamBadge(float t);
  void Radiate(float sinceImpact);
  void Count(float t);
  void DealCards(float t, const Cards& cards);
  void Settle(const Cards& cards);

  LevelUpView& _view;
  Vec2 _badgeHome;
  std::vector<Vec2> _sparkHomes;
  Times _times{};
  int _from = 0, _steps = 0, _counted = 0, _dealt = 0;
  float _lastTick = -1;
  const Manner* _manner = nullptr;
};

}  // namespace features
