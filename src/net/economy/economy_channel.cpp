#include "net/economy/economy_channel.h"

#include "base/log.h"
#include "core/model/server_records.h"
#include "net/account/player_profile.h"
#include "net/connection/dispatcher.h"
#include "net/hooks.h"
#include "net/wardrobe/ownership.h"
#include "net/wire/answers.h"

namespace net {

EconomyChannel::EconomyChannel(Connection& server, Dispatcher& dispatcher, ScreenHooks& screens, PlayerProfile& profile,
                               Ownership& ownership)
    : _server(server), _screens(screens), _profile(profile), _ownership(ownership) {
  ListenTo(dispatcher);
}

// --- requests -----------------------------------------------------------------------------------------

void EconomyChannel::GetCurrency() {
  _server.SendMessage("getCurrency");
}

void EconomyChannel::PurchaseItem(const Text& itemId, const Text& currency) {
  _server.SendMessage("purchaseItem", {{"itemId", itemId}, {"currency", currency}});
}

void EconomyChannel::GetQuests() {
  _server.SendMessage("getQuests");
}
void EconomyChannel::ClaimQuestReward(const Text& questKey) {
  _server.SendMessage("claimQuestReward", {{"questKey", questKey}});
}

void EconomyChannel::GetChests() {
  _server.SendMessage("getChests");
}
void EconomyChannel::OpenChest(const std::string& chestUid) {
  if (!chestUid.empty()) _server.SendMessage("openChest", {{"chestUid", chestUid}});
}

void EconomyChannel::GetTDRewards() {
  _server.SendMessage("getTDRewards");
}
void EconomyChannel::ClaimTDReward(const std::string& levelId, int tier) {
  if (!levelId.empty()) _server.SendMessage("claimTDReward", {{"levelId", levelId}, {"tier", tier}});
}

// --- messages -----------------------------------------------------------------------------------------

void EconomyChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On("currencyResult",
                [this](const ServerMessage& message) { _profile.ReceiveCurrency(message.gold, message.diamonds); });
  dispatcher.On("purchaseResult", [this](const ServerMessage& message) { PurchaseResult(message); });
  dispatcher.On("questsResult",
                [this](const ServerMessage& message) { OnQuestsReceived.Raise(OrEmpty(message.quests)); });
  dispatcher.On("questClaimResult", [this](const ServerMessage& message) {
    OnQuestClaimResult.Raise(message.success, OrEmpty(message.questKey), message.gold, message.diamonds);
  });
  dispatcher.On("chestList", [this](const ServerMessage& message) { OnChestsReceived.Raise(OrEmpty(message.chests)); });
  dispatcher.On("chestOpened", [this](const ServerMessage& message) { ChestOpened(message); });
  dispatcher.On("xpGained", [this](const ServerMessage& message) {
    _profile.TakeLevel(message);
    _profile.RaiseXpUpdated();
    OnXpGained.Raise(message.xpEarned, OrEmpty(message.source));
  });
  dispatcher.On("levelUp", [this](const ServerMessage& message) { LevelUp(message); });
  dispatcher.On("matchRewards", [this](const ServerMessage& message) {
    if (message.newElo > 0) _profile.Edit().EloRating = message.newElo;
    OnMatchRewards.Raise(message.goldEarned, message.eloDelta, message.newElo, OrEmpty(message.completedQuests));
  });
  dispatcher.On({"tdRewards", "tdRewardPending"},
                [this](const ServerMessage& message) { OnTDRewards.Raise(message.goldEarned, message.xpEarned); });
  dispatcher.On("tdRewardConfig", [this](const ServerMessage& message) { TDRewardConfigReceived(message); });
  dispatcher.OnAnswer<TDRewardClaim>("tdRewardClaimed", [this](const ServerMessage&, const TDRewardClaim& claim) {
    if (claim.claimed) _screens.PlayRewardClaim();
    OnTDRewardClaimed.Raise(claim.levelId, claim.tier, claim.claimed, claim.goldEarned, claim.xpEarned,
                            claim.chestCount);
  });
}

void EconomyChannel::PurchaseResult(const ServerMessage& message) {
  if (message.success) {
    _profile.Edit().Gold = message.gold;
    _profile.Edit().Diamonds = message.diamonds;
  }
  OnPurchaseResult.Raise(message.success, OrEmpty(message.itemId), OrEmpty(message.error), message.shouldRetry,
                         message.gold, message.diamonds);
  if (message.success) _ownership.GetInventory();
}

void EconomyChannel::ChestOpened(const ServerMessage& message) {
  if (!message.success)
    base::LogWarning("[Chest] Open failed (" + OrEmpty(message.chestUid) + "): " + OrEmpty(message.error));
  OnChestOpened.Raise(message.success, message.error, message.chestId, OrEmpty(message.loot));
  if (!message.success) return;
  _profile.ReceiveCurrency(message.gold, message.diamonds);
  _ownership.GetInventory();
}

void EconomyChannel::LevelUp(const ServerMessage& message) {
  if (message.newLevel >= 1) _profile.Edit().Level = message.newLevel;
  OnLevelUp.Raise(message.oldLevel, message.newLevel, OrEmpty(message.rewards), message.gold, message.diamonds);
  _profile.ReceiveCurrency(message.gold, message.diamonds);
  _profile.RaiseXpUpdated();
}

// The course window needs an answer, so what can't be read counts as empty.
void EconomyChannel::TDRewardConfigReceived(const ServerMessage& message) {
  auto json = base::Json::Parse(message.rawJson).value_or(base::Json());
  auto read = [&](std::string_view key, auto& list) {
    if (!json[key].Exists() || json[key].IsNull()) return true;
    auto error = base::ReadJson(json[key], list);
    if (!error) return true;
    base::LogWarning("[NetworkManager] tdRewardConfig illisible : " + *error);
    list.clear();
    return false;
  };
  TDRewardConfig config;
  if (read("tdRewards", config.tdRewards)) read("pendingTDRewards", config.pendingTDRewards);
  OnTDRewardConfig.Raise(config.tdRewards, config.pendingTDRewards);
}

}  // namespace net
