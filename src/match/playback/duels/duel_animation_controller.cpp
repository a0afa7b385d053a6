/*
 * Plays the skeleton animation of a duel and times two cards against it. PlayDuel picks the
 * animation by the scores, shows both cards and then starts the sequences that burn the loser's
 * and fade the winner's score. Both cards refer to the one look that Created fills in, so Created
 * must have run before a duel is played. On each Late call the cards' loose parts are set back
 * onto the moving slots.
 */
#include "match/playback/duels/duel_animation_controller.h"

#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "content/device/device_platform.h"
#include "engine/graphics/camera.h"

namespace match {

using engine::Seconds;

// A board that is shown in a picture has a camera of its own.
static engine::Camera* CameraOver(engine::World& world, Vec2 place) {
  for (engine::Camera* camera : world.All<engine::Camera>())
    if (camera->target && camera->IsOn() && camera->Seen().Contains(place)) return camera;
  return engine::Camera::Main(world);
}

void DuelAnimationController::Created() {
  if (content::DevicePlatform::IsMobile() && mobileScale > 0)
    transform().SetLocalScale(transform().LocalScale() * mobileScale);
  if (!skeletonAnimation) skeletonAnimation = object().Get<engine::SkeletonGraphic>();
  _look = {skeletonAnimation, dissolveMaterial, disintegrationParticlesPrefab, dissolveDuration,
           disintegrationDuration};
}

void DuelAnimationController::PlayDuel(const Duellist& blueOne, const Duellist& redOne) {
  // Sequences left from an earlier duel would go on fading the slots and scores that are set up
  // below.
  StopSequences();
  const std::string& animation = blueOne.score > redOne.score   ? animationBlueWins
                                 : blueOne.score < redOne.score ? animationRedWins
                                                                : animationDraw;
  auto entry = engine::Play(skeletonAnimation, animation, false, 0);
  if (skeletonAnimation) skeletonAnimation->isVisible = true;  // not before
  KeepOnScreen();
  // Without the event the time stays 0, and DisintegrationDelay falls back on the field. The time
  // has to be known before the sequences below ask for it.
  const engine::AnimationEvent* moment = entry ? entry->animation->FindEvent("désintégration") : nullptr;
  _playing = entry;
  _duration = entry ? entry->animation->duration : 0;
  _disintegrationTime = moment ? moment->time : 0;
  _blue.Show(WithPicture(blueOne));
  _red.Show(WithPicture(redOne));

  // At 5 against 5 both conditions hold and both cards burn; at 7 against 5 only red does, and
  // blue just loses its score.
  if (blueOne.score <= redOne.score) Start(DisintegrateAfter(DisintegrationDelay(), &_blue));
  if (blueOne.score >= redOne.score) Start(DisintegrateAfter(DisintegrationDelay(), &_red));
  if (blueOne.score != redOne.score) Start(FadeWinnersScore(blueOne.score > redOne.score ? &_blue : &_red));
  base::LogInfo(base::Format("Duel: {0} ({1}) vs {2} ({3}) -> {4}", blueOne.champion, blueOne.score, redOne.champion,
                             redOne.score, animation));
}

// A picture already there or an empty name ends the search. Next comes the first of cardSprites
// whose name contains the champion's, whatever the case, then the loads, until one succeeds; the
// picture may still be empty at the end.
Duellist DuelAnimationController::WithPicture(Duellist duellist) const {
  if (duellist.picture || duellist.champion.empty()) return duellist;
  std::string lower = base::Lower(duellist.champion);
  auto isNamedSo = [&](const auto& card) { return card && base::Lower(card->name).find(lower) != std::string::npos; };
  if (auto card = std::ranges::find_if(cardSprites, isNamedSo); card != cardSprites.end()) duellist.picture = *card;
  // For "Foo" the order is cartes/foo_card, cartes/Foo_card, Cards/foo_card, Cards/Foo_card.
  for (const char* folder : {"cartes/", "Cards/"})
    for (const std::string& name : {lower, duellist.champion})
      if (!duellist.picture) duellist.picture = engine::Load<engine::Sprite>(folder + name + "_card");
  return duellist;
}

void DuelAnimationController::KeepOnScreen() {
  auto* camera = CameraOver(world(), transform().Position().Flat());
  if (!skeletonAnimation || !camera) return;
  base::Rect seen = camera->Seen();
  Vec2 scale = transform().Scale().Flat(), room = reach * scale,
       place = transform().Position().Flat() + Vec2{0, lift * scale.y};
  // With a view from 0 to 20 and 3 of room, a middle at 1 moves to 3. At the top, a height of 10
  // with headroom 0.1 and 2 of room keeps the middle 3 below the edge.
  place.x = base::Clamp(place.x, seen.x + room.x, seen.Right() - room.x);
  place.y = base::Clamp(place.y, seen.y + room.y, seen.Top() - headroom * seen.height - room.y);
  skeletonAnimation->transform().SetPosition(place);
}

Sequence DuelAnimationController::DisintegrateAfter(float delay, DuelCard* card) {
  co_await Seconds(delay);
  co_await card->Disintegrate();
}

Sequence DuelAnimationController::FadeWinnersScore(DuelCard* card) {
  co_await Seconds(winnerScoreFadeDelay);
  co_await card->FadeScore();
}

void DuelAnimationController::HideScores() {
  _blue.HideScore();
  _red.HideScore();
}

void DuelAnimationController::SetSortingOrder(int order) {
  engine::SetOrder(skeletonAnimation, order);
  _blue.SetSortingOrder(order + 1);
  _red.SetSortingOrder(order + 1);
}

void DuelAnimationController::Late() {
  _blue.FollowPose();
  _red.FollowPose();
}

}  // namespace match
