/*
 * Animates the player's level bar from where it stood before the match to where the profile has it
 * now. AnimateLevel reads the cached profile and restarts the sequence; Animate works the start
 * out backwards from the experience earned, then fills once, or twice around a level gained.
 */
#include "match/end/screen/level_block.h"

#include "match/end/screen/parts.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match {

using ui::Loc, ui::SoundManager, ui::Sounds;

void LevelBlock::AnimateLevel(int earnedXp, float delay) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!xpFill || !IsOn()) return;
  const net::PlayerProfile::Values& profile = network.profile.Cached();
  // A need of at least 1 keeps the division in share from dividing by zero.
  Standing after{std::max(profile.Level, 1), std::max(profile.Xp, 0), std::max(profile.XpForNextLevel, 1)};
  _filling.Restart(*this, Animate(after, std::max(earnedXp, 0), delay));
}

// How much the level before took is not known: it is drawn as if it took as much as this one.
Sequence LevelBlock::Animate(Standing after, int earned, float delay) {
  auto share = [&](int xp) { return static_cast<float>(xp) / static_cast<float>(after.need); };
  // With 30 of 100 XP now and 50 earned, the level was gained: the bar starts at (30 - 50) / 100 +
  // 1 = 0.8, fills to 1, then goes from 0 to 0.3. Earning exactly 30 starts at 0 of the same
  // level.
  bool gainedLevel = earned > after.xp;
  // After more than one level the sum falls below 0 and is clamped; one level is played all the
  // same.
  float from = base::Clamp01(share(after.xp - earned) + (gainedLevel ? 1 : 0));
  SetText(levelCaptionText, Loc::TOr("matchend.next_level", "NIVEAU SUIVANT"));
  SetText(levelNumberText, std::to_string(after.level - (gainedLevel ? 1 : 0)));
  SetText(xpProgressText, "");
  SetScale(levelBadge, 1);
  SetBar(xpFill, from);
  // The old standing is drawn before the wait, so the new one doesn't show early.
  if (delay > 0) co_await engine::RealSeconds(delay);
  if (earned > 0) SoundManager::Sfx(&Sounds::endXpFill);
  if (gainedLevel) {
    co_await Fill(from, 1, 0.8f);
    CelebrateLevel(after.level);
    co_await Fill(0, share(after.xp), 0.6f);
  } else {
    co_await Fill(from, share(after.xp), 1);
  }
  SetText(xpProgressText, Loc::TOr("matchend.xp_progress", "{0} / {1} XP", after.xp, after.need));
}

Sequence LevelBlock::Fill(float from, float to, float seconds) {
  return RealTween(seconds, [=, this](float k) { SetBar(xpFill, base::Lerp(from, to, base::Smoothstep(k))); });
}

void LevelBlock::CelebrateLevel(int level) {
  SoundManager::Sfx(&Sounds::endLevelUp);
  SetText(levelNumberText, std::to_string(level));
  // The pop is started, not awaited, so the bar goes on filling meanwhile.
  Start(RealTween(0.6f, [this](float k) { SetScale(levelBadge, ui::Ease::Pop(k, 1, 1.7f, 0.3f)); }));
}

}  // namespace match
