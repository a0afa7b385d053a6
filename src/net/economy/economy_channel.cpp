/*
 * Sends the player's requests about currency, purchases, quests, chests and rewards, and spreads
 * what the server says about them. Requests return at once without a result; answers arrive
 * through the dispatcher, some of them unasked. Handlers write balances, level and rating into the
 * shared profile and raise events for the listeners. The order of these two differs from message
 * to message and decides what a listener finds in the profile.
 */
#include "net/economy/economy_channel.h"

#include "base/log.h"
#include "core/model/server_records.h"
#include "net/account/player_profile.h"
#include "net/connection/dispatcher.h"
#include "net/hooks.h"
#include "net/wardrobe/ownership.h"

namespace net {

EconomyChannel::EconomyChannel(Connection& server, Dispatcher& dispatcher, ScreenHooks& screens, PlayerProfile& profile,
                               Ownership& ownership)
    : _server(server), _screens(screens), _profile(profile), _ownership(ownership) {
  // The handlers keep a bare pointer to this channel, so it has to outlive the tasks that the
  // dispatcher makes from them.
  ListenTo(dispatcher);
}

// --- requests -----------------------------------------------------------------------------------------

void EconomyChannel::GetCurrency() { _server.SendMessage("getCurrency"); }

void EconomyChannel::PurchaseItem(const Text& itemId, const Text& currency) {
  _server.SendMessage("purchaseItem", {{"itemId", itemId}, {"currency", currency}});
}

void EconomyChannel::GetQuests() { _server.SendMessage("getQuests"); }
void EconomyChannel::ClaimQuestReward(const Text& questKey) {
  _server.SendMessage("claimQuestReward", {{"questKey", questKey}});
}

void EconomyChannel::GetChests() { _server.SendMessage("getChests"); }
void EconomyChannel::OpenChest(const std::string& chestUid) {
  // Without an id there is nothing to open: the call does nothing, and no result event follows
  // from it.
  if (!chestUid.empty()) _server.SendMessage("openChest", {{"chestUid", chestUid}});
}

void EconomyChannel::GetTDRewards() { _server.SendMessage("getTDRewards"); }
void EconomyChannel::ClaimTDReward(const std::string& levelId, int tier) {
  if (!levelId.empty()) _server.SendMessage("claimTDReward", {{"levelId", levelId}, {"tier", tier}});
}

// --- messages -----------------------------------------------------------------------------------------

void EconomyChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.On<CurrencyResult>(
      [this](const auto& balance) { _profile.ReceiveCurrency(balance.gold, balance.diamonds); });
  dispatcher.On<PurchaseResult>([this](const PurchaseResult& purchase) { Take(purchase); });
  dispatcher.On<QuestsResult>([this](const QuestsResult& told) { OnQuestsReceived.Raise(told.quests); });
  dispatcher.On<QuestClaimResult>([this](const QuestClaimResult& claim) {
    OnQuestClaimResult.Raise(claim.success, claim.questKey, claim.gold, claim.diamonds);
  });
  dispatcher.On<ChestList>([this](const ChestList& list) { OnChestsReceived.Raise(list.chests); });
  dispatcher.On<ChestOpened>([this](const ChestOpened& chest) { Take(chest); });
  dispatcher.On<XpGained>([this](const XpGained& gain) {
    // The profile takes the new values before either event, so listeners to both can read them
    // there.
    _profile.TakeLevel(gain.level, gain.xp, gain.xpForNextLevel);
    _profile.RaiseXpUpdated();
    OnXpGained.Raise(gain.xpEarned, gain.source);
  });
  dispatcher.On<LevelUp>([this](const LevelUp& rise) {
    // A level below 1 is taken as not told: with 0, a profile at level 7 stays at 7. The event
    // goes out all the same.
    if (rise.newLevel >= 1) _profile.Edit().Level = rise.newLevel;
    OnLevelUp.Raise(rise);
    // Comes after OnLevelUp, whose listeners therefore see the new level before the profile has
    // been given the new balance.
    _profile.ReceiveCurrency(rise.gold, rise.diamonds);
    _profile.RaiseXpUpdated();
  });
  dispatcher.On<MatchRewards>([this](const MatchRewards& rewards) {
    // A rating of 0 or less leaves the profile's own in place, while the event still passes on the
    // number as it came.
    if (rewards.newElo > 0) _profile.Edit().EloRating = rewards.newElo;
    OnMatchRewards.Raise(rewards.goldEarned, rewards.eloDelta, rewards.newElo, rewards.completedQuests);
  });
  // One handler for two messages, as both can be taken as TDWinRewards. Listeners can't tell which
  // of them came.
  auto tellRewards = [this](const TDWinRewards& rewards) { OnTDRewards.Raise(rewards.goldEarned, rewards.xpEarned); };
  dispatcher.On<TDRewards>(tellRewards);
  dispatcher.On<TDRewardPending>(tellRewards);
  dispatcher.On<TDRewardConfig>([this](const TDRewardConfig& config) {
    // A list that the message leaves out reaches the listeners as an empty one.
    OnTDRewardConfig.Raise(OrEmpty(config.tdRewards), OrEmpty(config.pendingTDRewards));
  });
  // Guarded, because it calls into the screens: an exception there or in a listener is logged and
  // ends with this message. If the screen hook throws, the event isn't raised.
  dispatcher.OnGuarded<TDRewardClaimed>([this](const TDRewardClaimed& claim) {
    if (claim.claimed) _screens.PlayRewardClaim();
    OnTDRewardClaimed.Raise(claim);
  });
}

void EconomyChannel::Take(const PurchaseResult& purchase) {
  // A refused purchase leaves the balance alone. The event below still carries the amounts from
  // the answer, so a listener should look at success before using them.
  if (purchase.success) {
    _profile.Edit().Gold = purchase.gold;
    _profile.Edit().Diamonds = purchase.diamonds;
  }
  OnPurchaseResult.Raise(purchase.success, purchase.itemId, OrEmpty(purchase.error), purchase.shouldRetry,
                         purchase.gold, purchase.diamonds);
  // Asked for last, and only after a success: the answer names the item, but the ownership is
  // refreshed by its own request.
  if (purchase.success) _ownership.GetInventory();
}

void EconomyChannel::Take(const ChestOpened& chest) {
  if (!chest.success) base::LogWarning("[Chest] Open failed (" + chest.chestUid + "): " + OrEmpty(chest.error));
  // Raised for failures too, so that whoever waits for the chest learns of them. On success it
  // precedes the currency, unlike a purchase, where the profile is changed first.
  OnChestOpened.Raise(chest);
  if (!chest.success) return;
  _profile.ReceiveCurrency(chest.gold, chest.diamonds);
  _ownership.GetInventory();
}

}  // namespace net
