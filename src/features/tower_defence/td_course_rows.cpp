/*
 * Fills the rows and buttons of the course window from a CourseChoice and the known rewards. Each
 * Bind builds a LevelProgress, derives a few flags from it, and sets visibility, colours and texts
 * from those flags. Reward rows also compare two records of wins in the progress channel, to tell
 * a reward already received from one whose win the server has yet to confirm. The views decide
 * nothing about the choice itself; they show what they are given.
 */
#include "features/tower_defence/td_course_rows.h"

#include "base/text.h"
#include "engine/ui/panel.h"
#include "features/tower_defence/courses.h"
#include "net/account/progress_channel.h"
#include "net/network_manager.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/loc.h"

namespace features {

using base::Format, ui::Loc;

// A Panel has a border colour of its own beside its fill, so tinting it like other graphics would
// colour the wrong part.
static void SetRim(Ref<Graphic> rim, Color color) {
  if (auto* panel = engine::As<engine::Panel>(rim.Get())) panel->borderColor = color;
  else SetColor(rim, color);
}

void TDPipView::Set(bool isFilled, Color color) {
  SetColor(fill, isFilled ? color : emptyFillColor);
  SetActive(shine, isFilled);
  SetColor(edge, isFilled ? edgeFilledColor : edgeEmptyColor);
}

void TDRowView::ShowSelected(bool isSelected) {
  SetColor(background, isSelected ? backgroundSelectedColor : backgroundColor);
  SetRim(border, isSelected ? borderSelectedColor : borderColor);
}

void TDLevelRowView::Bind(const CourseChoice& choice, int index, const CourseRewards& rewards,
                          const TierColors& colors) {
  LevelProgress own(choice.course, index);
  bool isSelected = index == choice.levelIndex, hasPending = rewards.HasPending(own.level.levelId.Text());
  // A level once won stays playable even if the one before it has no win.
  bool isPlayable = own.IsWon() || own.IsUnlocked();
  ShowSelected(isSelected);
  SetActive(selectedGlow, isSelected);
  SetActive(pendingBadge, hasPending);
  // The badge for a waiting reward takes the place of the chevron, so a selected row with a reward
  // to claim shows the badge alone.
  SetActive(selectedChevron, isSelected && !hasPending);
  // Exactly one of the three slots is shown: won, else playable, else locked.
  SetActive(doneSlot, own.IsWon());
  SetActive(playableSlot, isPlayable && !own.IsWon());
  SetActive(lockedSlot, !isPlayable);
  SetText(numberText, std::to_string(index + 1));
  SetText(nameText, Format("{0}. {1}", index + 1, LevelName(own.level)));
  SetColor(nameText, isPlayable ? namePlayableColor : nameLockedColor);
  // One pip for each tier of the level, filled up to the best win: a best of 1 out of 4 tiers
  // fills the first two. Pips are added and none removed here, so a row is meant to be bound once.
  for (int tier = 0; pipTemplate && tier < own.Tiers(); ++tier)
    ShowCopy(pipTemplate, pipsRow)->Set(own.IsWon(tier), colors[tier]);
}

void TDTierButtonView::Bind(const CourseChoice& choice, int tier, Color color) {
  LevelProgress level = choice.Level();
  bool isUnlocked = level.IsTierUnlocked(tier), isChosen = tier == choice.tier;
  // There are buttons for more tiers than some levels have; those beyond the level's own are
  // hidden.
  SetActive(object(), tier < level.Tiers());
  SetInteractable(button, isUnlocked);
  SetColor(background, isUnlocked ? backgroundColor : backgroundLockedColor);
  // Chosen comes before locked here, while the label below tests the lock first. A chosen tier of
  // a locked level thus has a selected border and a locked label.
  SetRim(border, isChosen ? borderSelectedColor : isUnlocked ? borderColor : borderLockedColor);
  SetActive(selectedGlow, isChosen);
  SetActive(pip, isUnlocked);
  // The chosen tier fills its pip even before it is won.
  if (pip) pip->Set(isChosen || level.IsWon(tier), color);
  SetActive(lockIcon, !isUnlocked);
  SetActive(doneCheck, level.IsWon(tier));
  SetText(label, base::Upper(TierName(tier)));
  SetColor(label, !isUnlocked ? labelLockedColor : isChosen ? labelSelectedColor : labelColor);
}

// --- rewards ---

// The player has won it without a connection.
static bool IsStillUnknown(std::string_view levelId, int tier) {
  const net::ProgressChannel& progress = net::NetworkManager::Instance().progress;
  auto bestIn = [level = std::string(levelId)](const net::Progress& won) {
    auto found = won.find(level);
    // A level without an entry gives -1, which is below tier 0 and so counts as not won.
    return found == won.end() ? -1 : found->second;
  };
  // With 0 in the cached record and 2 in the won one, tiers 1 and 2 are unknown still, but tier 0
  // is not.
  return bestIn(progress.CachedCompletedTDLevels()) < tier && bestIn(progress.WonTDLevels()) >= tier;
}

void TDRewardRowView::Bind(const CourseChoice& choice, int tier, Color color, const CourseRewards& rewards) {
  LevelProgress level = choice.Level();
  std::string_view id = level.level.levelId.Text();
  // Where no reward is known this is an empty record, so the amounts below are hidden without a
  // special case.
  const net::TDRewardInfo& reward = rewards.Of(id, tier);
  bool isUnlocked = level.IsTierUnlocked(tier), isWon = level.IsWon(tier), isPending = rewards.IsPending(id, tier);
  SetActive(object(), tier < level.Tiers());
  ShowSelected(tier == choice.tier);
  if (pip) pip->Set(isWon || isUnlocked, color);
  SetText(tierText, base::Upper(TierName(tier)));
  SetColor(tierText, isWon || isUnlocked ? tierColor : tierLockedColor);

  ShowAmounts(reward.gold, reward.xp, reward.chestCount);
  SetRewardObject(reward.items);
  // A win alone is not enough: the reward must neither wait to be claimed nor hang on a win that
  // is still unknown.
  bool isReceived = isWon && !isPending && !IsStillUnknown(id, tier);
  // Full strength is for what can still be gained or claimed; locked and received rewards are
  // dimmed.
  SetAlpha(itemsGroup, isUnlocked && !isReceived ? 1 : dimAlpha);

  bool isClaiming = rewards.IsClaiming(id, tier);
  SetActive(claimButton, isPending);
  SetInteractable(claimButton, !isClaiming);
  SetText(claimLabel, isClaiming ? Loc::TOr("tdcourse.claiming", "...") : Loc::TOr("tdcourse.claim", "RÉCUPÉRER"));
  SetActive(doneCheck, isReceived);
  // The status gives way to the claim button, so the two are not shown together.
  SetActive(statusText, !isPending);
  // Until the server has answered, an empty reward means nothing, so the row does not yet say that
  // there is none.
  ShowStatus(level, tier, !rewards.IsLoaded() || !reward.IsEmpty());
}

void TDRewardRowView::ShowAmounts(int gold, int xp, int chests) {
  Ref<TDCourseScreenSO> screen = TDCourseScreenSO::Load();
  SetActive(goldItem, gold > 0);
  SetText(goldText, std::to_string(gold));
  SetActive(xpItem, xp > 0);
  // The number stands alone beside an icon; without one the text names what it counts.
  SetText(xpText, Format(screen && screen->xpIcon ? "{0}" : "XP {0}", xp));
  SetActive(chestItem, chests > 0);
  SetText(chestText, screen && screen->chestIcon ? Format("×{0}", chests)
                                                 : Loc::TOr("tdcourse.chest_count", "Coffre ×{0}", chests));
}

void TDRewardRowView::SetRewardObject(const std::vector<std::string>& items) {
  if (items.empty() || items[0].empty() || !chestItem) return SetActive(_rewardObject, false);
  // The copy is made at the first need and used again by later binds, which change just its
  // picture and text.
  if (!_rewardObject) {
    _rewardObject = Clone(chestItem, chestItem->Parent(), "RewardObject");
    _rewardObject->MoveAfter(*chestItem);
    // The chest entry is hidden when there are no chests, and its copy starts out the same, so
    // inactive children must be searched as well.
    if (auto* picture = _rewardObject->InChildren<Picture>(engine::Inactive::Include)) {
      engine::LayoutElement& room = picture->object().GetOrAdd<engine::LayoutElement>();
      room.min = room.preferred = {62, 62};  // it is the best of them
    }
  }
  // Needed even right after the copy, which may have been taken from a hidden entry.
  _rewardObject->SetActive(true);
  SetSprite(_rewardObject->InChildren<Picture>(engine::Inactive::Include),
            ui::CosmeticIconResolver::Resolve(items[0]).Icon);
  // The picture is that of the first item, and the number counts them all: three items give ×3, a
  // single one gives no text.
  SetText(_rewardObject->InChildren<Text>(engine::Inactive::Include),
          items.size() > 1 ? Format("×{0}", items.size()) : "");
}

void TDRewardRowView::ShowStatus(const LevelProgress& level, int tier, bool mayBringSomething) {
  auto say = [this](const std::string& status, Color color) {
    SetText(statusText, status);
    SetColor(statusText, color);
  };
  // The order matters. Waiting is tested before won, which would already call the reward received.
  // The level's lock comes before the tier's, since IsTierOpen takes no account of it. A closed
  // tier names the one below it: tier 2 asks for a win in tier 1.
  if (IsStillUnknown(level.level.levelId.Text(), tier))
    say(Loc::TOr("tdcourse.reward_waiting", "En attente"), statusAvailableColor);
  else if (level.IsWon(tier)) say(Loc::TOr("tdcourse.reward_received", "REÇU"), statusDoneColor);
  else if (!level.IsUnlocked()) say(Loc::TOr("tdcourse.reward_locked_level", "Verrouillé"), statusLockedColor);
  else if (!level.IsTierOpen(tier))
    say(Loc::TOr("tdcourse.reward_locked_tier", "Gagne en {0}", TierName(tier - 1)), statusLockedColor);
  else if (mayBringSomething) say(Loc::TOr("tdcourse.reward_first_win", "1re victoire"), statusAvailableColor);
  else say(Loc::TOr("tdcourse.reward_none", "Pas de récompense"), statusAvailableColor);
}

}  // namespace features
