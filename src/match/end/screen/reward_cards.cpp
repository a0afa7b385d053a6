/*
 * Fills the three reward cards, drops them in and animates the level bar. Both Fill overloads turn
 * their data into a Face for SetCard, which writes the texts and, where asked, starts a count up
 * from 0. The drop is separate: the caller hands the elapsed time to Drop each frame and calls
 * Settle at the end. LevelBlock works back from the cached profile to where the bar stood before
 * the match and then fills it forward.
 */
#include "match/end/screen/reward_cards.h"

#include "match/end/ended_match.h"
#include "match/end/screen/parts.h"
#include "match/orchestration/game_manager.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "ui/identity/reward_screen.h"
#include "ui/loc/loc.h"
#include "ui/motion/ease.h"
#include "ui/sound/sound_manager.h"

namespace match {

using ui::Loc, ui::SoundManager, ui::Sounds;

// --- the cards --------------------------------------------------------------------------------------------------

void RewardCards::UseWhiteAmounts() {
  // Has to run before the cards are filled, since SetCard reads amountColor. neutralColor stays,
  // so remarks and an unchanged rating keep their own shade.
  for (Ref<MatchEndCardView> card : Cards())
    if (card) card->amountColor = card->positiveColor = card->negativeColor = Color();
}

void RewardCards::Fill(const MatchRewards& rewards, bool animate) {
  for (Ref<MatchEndCardView> card : Cards()) SetActive(card, true);
  // Without rewards the empty amounts show as dots until the real ones arrive.
  if (rewards.has) FillEarnings(rewards.xp, rewards.gold, animate);
  else FillEarnings({}, {}, false);
  FillRating(rewards, animate);
}

void RewardCards::Fill(const TDEnd& level, bool animate) {
  SetActive(xpCard, level.xp > 0);
  SetActive(goldCard, level.gold > 0);
  SetActive(eloCard, level.chests > 0);
  FillEarnings(level.xp, level.gold, animate && !level.alreadyObtained);
  Ref<ui::RewardScreenSO> art = ui::RewardScreenSO::Load();
  const ui::ChestArt* chest = art ? art->ArtFor("") : nullptr;
  // Chests borrow the rating's card; a single one goes without a number.
  SetCard(eloCard, {.icon = chest ? chest->sprite : nullptr,
                    .caption = Loc::TOr("tdend.chest", "COFFRE"),
                    .amount = level.chests > 1 ? base::Format("×{0}", level.chests) : ""});
  // Has to follow SetCard, which puts the opacity back to 1.
  for (Ref<MatchEndCardView> card : Cards())
    if (card && level.alreadyObtained) SetOpacity(card, card->dimAlpha);
}

void RewardCards::FillEarnings(std::optional<int> xp, std::optional<int> gold, bool animate) {
  auto earned = [&](Ref<engine::Sprite> icon, std::string caption, std::optional<int> amount) {
    // With animate both amounts must be present, as the count dereferences them; the caller that
    // passes empty ones passes false.
    return Face{icon, std::move(caption), amount ? Signed(*amount) : "...", "", false, animate ? *amount : 0};
  };
  const MatchEndScreenSO& config = *MatchEndScreenSO::Load();
  SetCard(xpCard, earned(config.xpIcon, Loc::TOr("matchend.card.xp", "EXPÉRIENCE"), xp));
  SetCard(goldCard, earned(config.goldIcon, Loc::TOr("matchend.card.gold", "OR"), gold));
}

void RewardCards::FillRating(const MatchRewards& rewards, bool animate) {
  Ref<engine::Sprite> icon = MatchEndScreenSO::Load()->eloIcon;
  const GameManager& game = GameManager::Instance();
  if (!rewards.has || !IsRatedMatch(game))
    return SetCard(eloCard,
                   {.icon = icon, .caption = "ELO", .amount = base::Upper(MatchTypeLabel(game)), .isOff = true});
  int change = rewards.eloDelta;
  SetCard(eloCard, {.icon = icon,
                    .caption = "ELO",
                    .amount = Signed(change),
                    .plate = rewards.newElo > 0 ? std::to_string(rewards.newElo) : "",
                    .countTo = animate ? std::abs(change) : 0});
  if (!eloCard) return;
  // SetCard has just painted the amount in amountColor, so the colour for gain or loss has to come
  // after it.
  SetColor(eloCard->amountText, change > 0   ? eloCard->positiveColor
                                : change < 0 ? eloCard->negativeColor
                                             : eloCard->neutralColor);
}

void RewardCards::SetCard(Ref<MatchEndCardView> card, const Face& face) {
  if (!card) return;
  // An earlier count would go on writing over the new amount.
  card->count.Stop();
  ShowSprite(card->icon, face.icon);
  SetText(card->captionText, face.caption);
  SetActive(card->plate, !face.plate.empty());
  SetText(card->plateText, face.plate);
  SetOpacity(card, face.isOff ? card->dimAlpha : 1);
  Ref<engine::Text> amount = card->amountText;
  if (!amount) return;
  amount->color = face.isOff ? card->neutralColor : card->amountColor;
  (amount->autoSize ? amount->maxSize : amount->size) = face.isOff ? card->offAmountSize : card->amountSize;
  amount->text = face.amount;
  if (face.countTo <= 0) return;
  // The amount has to begin with its sign when it counts: "+120" starts as "+0" and halfway
  // through the time shows 0.875 * 120, "+105". A loss of 12 counts to 12 behind its minus.
  std::string sign = face.amount.substr(0, 1);
  amount->text = sign + "0";
  card->count = Start(RealTween(countSeconds, [this, amount, sign, to = static_cast<float>(face.countTo)](float k) {
    ShowCount(amount, sign + std::to_string(base::Round(ui::Ease::OutCubic(k) * to)));
  }));
}

void RewardCards::ShowCount(Ref<engine::Text> label, const std::string& text) {
  constexpr double secondsBetweenTicks = 0.06;
  if (!label || std::exchange(label->text, text) == text) return;
  // The time of the last tick is shared by the cards, so counts that overlap do not tick twice as
  // fast. The text has changed by now, tick or not.
  if (engine::Time().realTime - _lastCountTick < secondsBetweenTicks) return;
  _lastCountTick = engine::Time().realTime;
  ui::SoundManager::Sfx(&ui::Sounds::endCountTick);
}

void RewardCards::Drop(float seconds) {
  for (Ref<MatchEndCardView> card : Cards()) {
    float k = ui::Ease::K(seconds, 0, cardDropSeconds);
    // Each card sees an earlier time than the one before it: 0.5 seconds in, the first stands at
    // 0.83, the second at 0.4 and the third still waits. A missing or hidden card keeps its turn.
    seconds -= cardStagger;
    if (!card) continue;
    // Falls back to false while the card waits, so that the sound plays once per drop and again in
    // a later intro.
    bool hadDropped = std::exchange(card->hasDropped, k > 0 && IsActive(card));
    if (card->hasDropped && !hadDropped) ui::SoundManager::Sfx(&ui::Sounds::endCardDrop);
    Place(*card, k);
  }
}

void RewardCards::Settle() {
  for (Ref<MatchEndCardView> card : Cards())
    if (card) Place(*card, 1);
}

void RewardCards::Place(MatchEndCardView& card, float k) {
  SetScale(card.content, Back(k));
  // The card starts 90 units above its place and reaches it at a k of about 0.71, while Back is
  // still bringing its scale to rest.
  SetPosition(card.content, {0, 90 * (1 - base::Clamp01(1.4f * k))});
}

// --- the level --------------------------------------------------------------------------------------------------

void LevelBlock::AnimateLevel(int earnedXp, float delay) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!xpFill || !IsOn()) return;
  const net::PlayerProfile::Values& profile = network.profile.Cached();
  // The need is at least 1, because Animate divides by it.
  Standing after{std::max(profile.Level, 1), std::max(profile.Xp, 0), std::max(profile.XpForNextLevel, 1)};
  _filling.Restart(*this, Animate(after, std::max(earnedXp, 0), delay));
}

// How much the level before took is not known: it is drawn as if it took as much as this one.
Sequence LevelBlock::Animate(Standing after, int earned, float delay) {
  auto share = [&](int xp) { return static_cast<float>(xp) / static_cast<float>(after.need); };
  bool gainedLevel = earned > after.xp;
  // With 30 of 100 now and 50 earned, the bar stood at -0.2 + 1 = 0.8 one level lower: it fills to
  // 1, celebrates, then goes from 0 to 0.3. With 20 earned it goes from 0.1 to 0.3. A gain of
  // several levels is clamped to start at 0 and shown as one.
  float from = base::Clamp01(share(after.xp - earned) + (gainedLevel ? 1 : 0));
  Write();
  SetText(levelNumberText, std::to_string(after.level - (gainedLevel ? 1 : 0)));
  SetText(xpProgressText, "");
  SetScale(levelBadge, 1);
  SetBar(xpFill, from);
  // The old standing is drawn by now, so it is what the player sees during the wait.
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

void LevelBlock::Write() { SetText(levelCaptionText, Loc::TOr("matchend.next_level", "NIVEAU SUIVANT")); }

Sequence LevelBlock::Fill(float from, float to, float seconds) {
  return RealTween(seconds, [=, this](float k) { SetBar(xpFill, base::Lerp(from, to, base::Smoothstep(k))); });
}

void LevelBlock::CelebrateLevel(int level) {
  SoundManager::Sfx(&Sounds::endLevelUp);
  SetText(levelNumberText, std::to_string(level));
  // Runs on its own, so the second fill does not wait for the badge.
  Start(RealTween(0.6f, [this](float k) { SetScale(levelBadge, ui::Ease::Pop(k, 1, 1.7f, 0.3f)); }));
}

}  // namespace match
