/*
 * Derives how quests are sorted, marked and worded from their records, without keeping any state.
 * Text fields are turned into kinds and states first, and the sorting and card states build on
 * those. Times are in milliseconds, and the renewal times are counted in UTC.
 */
#include "features/quests/quest_facts.h"

#include "base/date.h"
#include "base/text.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

constexpr std::int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;

int StateRank(QuestState state) { return state == QuestState::Finie ? 0 : state == QuestState::EnCours ? 1 : 2; }

}  // namespace

bool IsWeekly(const QuestInfo& quest) { return quest.QuestPeriod == "WEEKLY"; }

bool IsTournamentQuest(const QuestInfo& quest) {
  return base::Upper(quest.GameMode) == "TOURNAMENT" || base::Upper(quest.ConditionType).starts_with("TOURNAMENT_");
}

// Near means unfinished with at least 80% done: 4 of 5 gives 20 >= 20. Whole numbers avoid
// rounding, and 64 bits keep the products from overflowing. A target of 1 has no near stage.
bool IsNear(const QuestInfo& quest) {
  std::int64_t progress = quest.Progress, target = quest.Target;
  return target > 1 && progress < target && 5 * progress >= 4 * target;
}

QuestRewardKind KindOf(const QuestInfo& quest) {
  std::string type = base::Upper(quest.RewardType);
  if (type == "DIAMONDS") return QuestRewardKind::Diamonds;
  if (type == "XP") return QuestRewardKind::Xp;
  // Any type not recognised counts as gold.
  return type == "CHEST" ? QuestRewardKind::Chest : QuestRewardKind::Gold;
}

int KindRank(QuestRewardKind kind) {
  switch (kind) {
    case QuestRewardKind::Xp: return 0;
    case QuestRewardKind::Gold: return 1;
    case QuestRewardKind::Diamonds: return 2;
    default: return 3;
  }
}

QuestCardState CardStateOf(const QuestInfo& quest, bool isPending) {
  // A pending claim hides whatever state the record still has.
  if (isPending) return QuestCardState::Pending;
  switch (QuestManager::StateOf(quest)) {
    case QuestState::Finie: return QuestCardState::Claim;
    case QuestState::Validee: return QuestCardState::Claimed;
    default: return IsNear(quest) ? QuestCardState::Near : QuestCardState::Progress;
  }
}

QuestList Sorted(QuestList quests) {
  // Claimable quests lead, then those under way, then the rest; within a group the kind and the
  // smaller reward decide.
  std::ranges::stable_sort(quests, {}, [](const QuestInfo& quest) {
    return std::tuple(StateRank(QuestManager::StateOf(quest)), KindRank(KindOf(quest)), quest.RewardAmount);
  });
  return quests;
}

QuestList Only(QuestList quests, bool (*test)(const QuestInfo&)) {
  std::erase_if(quests, std::not_fn(test));
  return quests;
}

QuestList Without(QuestList quests, bool (*test)(const QuestInfo&)) {
  std::erase_if(quests, test);
  return quests;
}

std::string QuestNumber(int number) { return base::FormatNumber(number, "N0", {.group = "\u202F"}); }

std::string AmountOf(const QuestInfo& quest) {
  if (KindOf(quest) != QuestRewardKind::Chest) return "+" + QuestNumber(quest.RewardAmount);
  // An amount of 0 or 1 reads as a single chest.
  if (quest.RewardAmount < 2) return Loc::TOr("quests.chest", "Coffre");
  return Loc::TOr("quests.chests", "{0} coffres", quest.RewardAmount);
}

// Exactly at midnight this gives a whole day, not 0.
std::int64_t UntilDailyRenewal(std::int64_t now) { return day - now % day; }

std::int64_t UntilWeeklyRenewal(std::int64_t now) {
  // Sunday counts as 0, so it adds nothing to the next midnight; Wednesday is 3 and adds 4 days,
  // Monday adds 6.
  return UntilDailyRenewal(now) + (7 - base::UtcDate(now).Weekday()) % 7 * day;
}

std::string FormatDuration(std::int64_t milliseconds) {
  std::int64_t left = std::max<std::int64_t>(0, milliseconds);
  if (left >= day) return Loc::TOr("quests.time.days", "{0} j {1:00} h", left / day, left % day / hour);
  if (left >= hour) return Loc::TOr("quests.time.hours", "{0} h {1:00}", left / hour, left % hour / minute);
  // Minutes round up, so 61 seconds read as 2 min, and a time that has run out still reads as 1
  // min.
  return Loc::TOr("quests.time.minutes", "{0} min", std::max<std::int64_t>(1, (left + minute - 1) / minute));
}

}  // namespace features
