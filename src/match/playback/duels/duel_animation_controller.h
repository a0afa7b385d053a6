#pragma once
// The cut-in over a duel: two cards clash, and the loser's falls to dust; after a draw both do. The viewer's champion is
// on the blue one.

#include "match/playback/duels/duel_card.h"

namespace match {

class DuelAnimationController : public Component {
 public:
  Ref<engine::SkeletonGraphic> skeletonAnimation;
  std::string animationBlueWins = "duel_blue", animationRedWins = "duel_red", animationDraw = "duel_draw";
  DuelCardParts blue, red;
  float disintegrationDelay = 3;      // of an animation without an event for it
  float disintegrationDuration = 1.2f, dissolveDuration = 1.2f;
  float winnerScoreFadeDelay = 3;     // from the beginning
  Ref<engine::Material> dissolveMaterial;
  Ref<engine::Template> disintegrationParticlesPrefab;
  float mobileScale = 1.35f;
  FIELDS(DuelAnimationController, skeletonAnimation, animationBlueWins, animationRedWins, animationDraw, blue, red,
         disintegrationDelay, disintegrationDuration, dissolveDuration, winnerScoreFadeDelay, dissolveMaterial,
         disintegrationParticlesPrefab, mobileScale)

  void PlayDuel(const Duellist& blueOne, const Duellist& redOne);
  // Both as the duel that was begun has them.
  float DisintegrationDelay() const { return _disintegrationTime > 0 ? _disintegrationTime : disintegrationDelay; }
  float CurrentAnimationDuration() const { return _duration; }
  void HideScores();
  void SetSortingOrder(int order);

  void Created() override;
  void Late() override;

 private:
  Sequence DisintegrateAfter(float delay, DuelCard* card);
  Sequence FadeWinnersScore(DuelCard* card);

  DuelCardLook _look;
  DuelCard _blue{*this, blue, _look}, _red{*this, red, _look};
  float _duration = 0, _disintegrationTime = 0;
};

}  // namespace match
