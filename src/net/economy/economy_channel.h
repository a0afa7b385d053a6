#pragma once
// Balances, purchases, quests, chests, and the rewards of matches, levels and tower defence.

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wire/economy_records.h"

namespace core {
struct QuestInfo;
}

namespace net {

class Ownership;
class PlayerProfile;
class ScreenHooks;

class EconomyChannel {
 public:
  EconomyChannel(Connection& server, Dispatcher& dispatcher, ScreenHooks& screens, PlayerProfile& profile,
                 Ownership& ownership);

  void GetCurrency();
  void PurchaseItem(const Text& itemId, const Text& currency = {});  // "GOLD" or "DIAMONDS"
  void GetQuests();
  void ClaimQuestReward(const Text& questKey);
  void GetChests();
  void OpenChest(const std::string& chestUid);
  void GetTDRewards();
  void ClaimTDReward(const std::string& levelId, int tier);

  base::Event<bool /*success*/, const std::string& /*itemId*/, const std::string& /*error*/, bool /*shouldRetry*/,
              int /*gold*/, int /*diamonds*/>
      OnPurchaseResult;
  base::Event<const std::vector<core::QuestInfo>&> OnQuestsReceived;
  base::Event<bool /*success*/, const std::string& /*questKey*/, int /*gold*/, int /*diamonds*/> OnQuestClaimResult;
  base::Event<const std::vector<PendingChestInfo>&> OnChestsReceived;
  base::Event<const ChestOpened&> OnChestOpened;
  base::Event<int /*earned*/, const std::string& /*source*/> OnXpGained;
  base::Event<const LevelUp&> OnLevelUp;
  base::Event<int /*goldEarned*/, int /*eloDelta*/, int /*newElo*/, const std::vector<CompletedQuestInfo>&>
      OnMatchRewards;
  base::Event<int /*goldEarned*/, int /*xpEarned*/> OnTDRewards;
  base::Event<const std::vector<TDRewardInfo>&, const std::vector<std::string>& /*pending, as "level#tier"*/>
      OnTDRewardConfig;
  base::Event<const TDRewardClaimed&> OnTDRewardClaimed;

 private:
  void ListenTo(Dispatcher& dispatcher);
  void Take(const PurchaseResult& purchase);
  void Take(const ChestOpened& chest);

  Connection& _server;
  ScreenHooks& _screens;
  PlayerProfile& _profile;
  Ownership& _ownership;
};

}  // namespace net
