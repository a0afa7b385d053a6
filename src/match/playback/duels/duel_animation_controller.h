#pragma once
// The cut-in over a duel: two cards clash, and the loser's falls to dust; after a draw both do. The viewer's champion
// is on the blue one.

#include "match/playback/duels/duel_card.h"

namespace match {

class DuelAnimationController : public Component {
 public:
  Ref<engine::SkeletonGraphic> skeletonAnimation;
  std::string animationBlueWins = "duel_blue", animationRedWins = "duel_red", animationDraw = "duel_draw";
  DuelCardParts blue{"blue card", "blue card/background card2", "background_bleu", "blue card/13"};
  DuelCardParts red{"red card", "red card/background card", "background_red", "red card/5"};
  float disintegrationDelay = 3;      // of an animation without an event for it
  float disintegrationDuration = 1.2f, dissolveDuration = 1.2f;
  float winnerScoreFadeDelay = 3;     // from the beginning
  Ref<engine::Material> dissolveMaterial;
  Ref<engine::Template> disintegrationParticlesPrefab;
  std::vector<Ref<engine::Sprite>> cardSprites;  // for champions without a card of their own, found by name
  float mobileScale = 1.35f;
  float lift = 0;                     // above the duel, so that both pawns can be seen
  Vec2 reach;                         // to each side of its middle: that much stays on the screen
  float headroom = 0;                 // the share of the screen's height that bars cover at its top
  FIELDS(DuelAnimationController, skeletonAnimation, animationBlueWins, animationRedWins, animationDraw, blue, red,
         disintegrationDelay, disintegrationDuration, dissolveDuration, winnerScoreFadeDelay, dissolveMaterial,
         disintegrationParticlesPrefab, cardSprites, mobileScale, lift, reach, headroom)

  void PlayDuel(const Duellist& blueOne, const Duellist& redOne);
  // Both as the duel that was begun has them.
  float DisintegrationDelay() const { return _disintegrationTime > 0 ? _disintegrationTime : disintegrationDelay; }
  float CurrentAnimationDuration() const { return _duration; }
  bool IsPlaying() const { return _playing && !_playing->IsComplete(); }
  void HideScores();
  void SetSortingOrder(int order);

  void Created() override;
  void Late() override;

 private:
  Duellist WithPicture(Duellist duellist) const;
  void KeepOnScreen();
  Sequence DisintegrateAfter(float delay, DuelCard* card);
  Sequence FadeWinnersScore(DuelCard* card);

  DuelCardLook _look;
  DuelCard _blue{*this, blue, _look}, _red{*this, red, _look};
  Ref<engine::TrackEntry> _playing;
  float _duration = 0, _disintegrationTime = 0;
};

}  // namespace match
