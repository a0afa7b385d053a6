#pragma once
// What follows from a quest's record: where it is listed, and how its reward and its time are written.

#include "content/device/layouts.h"
#include "features/quests/quest_manager.h"

namespace features {

enum class QuestRewardKind { Gold, Diamonds, Xp, Chest };
enum class QuestCardState { Progress, Near, Claim, Pending, Claimed };

bool IsWeekly(const QuestInfo& quest);
bool IsTournamentQuest(const QuestInfo& quest);
bool IsNear(const QuestInfo& quest);
QuestRewardKind KindOf(const QuestInfo& quest);
int KindRank(QuestRewardKind kind);
QuestCardState CardStateOf(const QuestInfo& quest, bool isPending);
constexpr bool IsLit(QuestCardState state) {
  return state == QuestCardState::Claim || state == QuestCardState::Pending;
}

QuestList Sorted(QuestList quests);  // what can be claimed first, what is claimed last; then by reward
QuestList Only(QuestList quests, bool (*test)(const QuestInfo&));
QuestList Without(QuestList quests, bool (*test)(const QuestInfo&));

inline int ShownProgress(const QuestInfo& quest) { return std::min(quest.Progress, quest.Target); }
inline int Remaining(const QuestInfo& quest) { return std::max(0, quest.Target - quest.Progress); }
std::string QuestNumber(int number);
std::string AmountOf(const QuestInfo& quest);

// Milliseconds until midnight, and until Monday begins, in UTC.
std::int64_t UntilDailyRenewal(std::int64_t now);
std::int64_t UntilWeeklyRenewal(std::int64_t now);
std::string FormatDuration(std::int64_t milliseconds);

// What the quest window is made of: assets/QuestScreen.json.
struct QuestScreenSO : content::ScreenAsset<QuestScreenSO> {
  static constexpr std::string_view ResourcePath = "QuestScreen";

  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  Ref<Sprite> goldIcon, diamondIcon, xpIcon, chestIcon;
  FIELDS(QuestScreenSO, panelPrefab, panelPrefabMobile, goldIcon, diamondIcon, xpIcon, chestIcon)

  static Ref<Sprite> IconOf(QuestRewardKind kind) {
    Ref<QuestScreenSO> screen = Load();
    if (!screen) return nullptr;
    return std::array{screen->goldIcon, screen->diamondIcon, screen->xpIcon, screen->chestIcon}[static_cast<int>(kind)];
  }
};

}  // namespace features
