/*
 * Answers requests for the quest list and for rewards. Both first pay what is overdue, then build
 * a new QuestBook from the user as that has left him. Each payment goes through Give, which adds
 * the reward, saves the user and only then sends the results, so the messages hold the new
 * balances.
 */
#include "server/quests/quest_desk.h"

#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/quests/quest_book.h"
#include "server/shop/goods.h"

namespace server {
namespace {

struct ClaimRequest {
  std::string questKey;
  FIELDS(ClaimRequest, questKey)
};

// Gives the levels that it brings.
std::vector<net::LevelRewardInfo> Pay(User& user, const core::QuestInfo& quest, const Economy& economy) {
  // Only XP can bring levels. A type other than XP, CHEST and DIAMONDS is paid in gold.
  if (quest.RewardType == "XP") return GainXp(user, quest.RewardAmount, economy);
  if (quest.RewardType == "CHEST")
    for (int i = 0; i < quest.RewardAmount; ++i) GiveChest(user, quest.RewardChestId, "quest");
  else (quest.RewardType == "DIAMONDS" ? user.diamonds : user.gold) += quest.RewardAmount;
  return {};
}

}  // namespace

QuestDesk::QuestDesk(const DeskParts& parts) : _parts(parts) {
  parts.actions.On("getQuests", [this](const UserId& sender) {
    User user = _parts.users.Get(sender);
    PayOverdue(user);
    // What this book changes in the user isn't saved; the next one works it out again.
    _parts.connections.Send(sender, net::QuestsResult{QuestBook(user, _parts.data.quests, _parts.clock.Now()).List()});
  });
  parts.actions.On<ClaimRequest>("claimQuestReward", [this](const UserId& sender, const ClaimRequest& request) {
    Claim(_parts.users.Get(sender), request.questKey);
  });
}

void QuestDesk::Claim(User user, const std::string& questKey) {
  std::vector<core::QuestInfo> overdue = PayOverdue(user);
  // The day may have ended just before the claim. The quest has then been paid and answered above,
  // and a refusal must not follow.
  if (std::ranges::find(overdue, questKey, &core::QuestInfo::QuestKey) != overdue.end()) return;
  if (auto quest = QuestBook(user, _parts.data.quests, _parts.clock.Now()).Claim(questKey)) return Give(user, *quest);
  _parts.connections.Send(user.id, net::QuestClaimResult{false, user.gold, user.diamonds, questKey});
}

// What a player has earned stays his when the next day or week begins.
std::vector<core::QuestInfo> QuestDesk::PayOverdue(User& user) {
  // ClaimOverdue has already taken them out of the user, so each must be paid here.
  std::vector<core::QuestInfo> overdue = QuestBook(user, _parts.data.quests, _parts.clock.Now()).ClaimOverdue();
  for (const core::QuestInfo& quest : overdue) Give(user, quest);
  return overdue;
}

void QuestDesk::Give(User& user, const core::QuestInfo& quest) {
  const Economy& economy = _parts.data.economy;
  auto levels = Pay(user, quest, economy);
  _parts.users.Save(user);

  _parts.connections.Send(user.id, net::QuestClaimResult{true, user.gold, user.diamonds, quest.QuestKey});
  if (quest.RewardType == "XP") _parts.connections.Send(user.id, XpMessage(user, quest.RewardAmount, "quest", economy));
  if (!levels.empty()) _parts.connections.Send(user.id, LevelUpMessage(user, levels));
  TellBalancesLater(user.id);
}

// Any sooner, and the client would have nothing left to count up.
void QuestDesk::TellBalancesLater(const UserId& userId) {
  // Holds one timer for each player; a newer one takes the place of the last.
  _lateBalances[userId] = _parts.clock.In(_parts.data.rules.waits.balancesAfterQuest, [this, userId] {
    // Read anew when the time comes, so the balances include what has been saved meanwhile.
    User user = _parts.users.Get(userId);
    _parts.connections.Send(userId, net::CurrencyResult{user.gold, user.diamonds});
  });
}

}  // namespace server
