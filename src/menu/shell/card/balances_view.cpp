/*
 * Shows gold and diamonds from the cached profile first, then follows the network's events for as
 * long as the component lives. Show is the one place that writes the texts and the remembered
 * amounts together, so an event that brings only an increase can be added to what is on screen.
 */
#include "menu/shell/card/balances_view.h"

#include "net/account/player_profile.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"

namespace menu {

void BalancesView::Started() {
  net::NetworkManager* network = net::NetworkManager::Instance();
  if (!network) return Show(0, 0);
  Show(network->profile.Cached().Gold, network->profile.Cached().Diamonds);
  WhileAlive(network->profile.OnCurrencyReceived, &BalancesView::Show);
  // Rewards carry what was earned, not a total: 120 gold on screen and 30 earned give 150, and the
  // diamonds are passed on unchanged.
  WhileAlive(network->economy.OnMatchRewards,
             [this](int goldEarned, int, int, const auto&) { Show(_gold + goldEarned, _diamonds); });
  WhileAlive(network->economy.OnQuestClaimResult, [this](bool success, const auto&, int gold, int diamonds) {
    if (success) Show(gold, diamonds);
  });
  WhileAlive(network->economy.OnPurchaseResult, [this](bool success, auto&, auto&, bool, int gold, int diamonds) {
    if (success) Show(gold, diamonds);
  });
}

void BalancesView::Show(int gold, int diamonds) {
  SetText(goldText, std::to_string(_gold = gold));
  SetText(diamondText, std::to_string(_diamonds = diamonds));
}

}  // namespace menu
