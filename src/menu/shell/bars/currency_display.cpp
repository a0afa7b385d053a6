/*
 * Keeps two pairs of numbers: the balance last learned and the balance now written in the texts.
 * The server's answers, match rewards, quest claims and purchases end in Take, which also stores
 * the balance in the world's LastBalance. Refresh then brings the texts up to date, at once or,
 * while a reveal of rewards holds it back, later from Frame.
 */
#include "menu/shell/bars/currency_display.h"

#include "account/cognito_auth_service.h"
#include "menu/shell/scene/game_scene.h"
#include "net/account/player_profile.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/connection/server_questions.h"
#include "ui/sound/reveals_rewards.h"
#include "ui/sound/sound_manager.h"

namespace menu {
namespace {

// Outlives the scenes, so that a new menu shows it before the server has answered.
struct LastBalance {
  explicit LastBalance(engine::World&) {}
  // The record counts just for the account that wrote it, so another account doesn't start with
  // its predecessor's numbers.
  bool IsKnown() const { return userId == account::CognitoAuthService::UserId(); }

  std::optional<std::string> userId;  // whose it is
  int gold = 0, diamonds = 0;
};

}  // namespace

void CurrencyDisplay::Enabled() {
  SetText(goldText, Loading);
  SetText(diamondText, Loading);
  if (const LastBalance& last = world().System<LastBalance>(); last.IsKnown()) {
    _gold = last.gold;
    _diamonds = last.diamonds;
    Refresh();
  }

  net::NetworkManager& network = net::NetworkManager::Instance();
  // Listens before it asks, so the answer can't arrive without a listener.
  FollowServer();
  network.CheckConnectionAlive("barre du menu affichée");
  ui::AskServer(*this, [&network] { network.economy.GetCurrency(); });
}

void CurrencyDisplay::Frame() {
  // During a reveal a gain from 100 to 150 leaves 100 standing. If the window has counted up to
  // 150 through Write, nothing is left to do here afterwards.
  bool isBehind = _gold != _shownGold || _diamonds != _shownDiamonds;
  if (HasShown() && isBehind && !IsHeldBack()) Refresh();
  // Trouble with the connection outranks a missing balance, so the three objects exclude one
  // another.
  bool isInTrouble = net::NetworkManager::Instance().IsInTrouble(), isUnknown = !HasShown() && PlaysAlone();
  SetActive(balances, !isUnknown && !isInTrouble);
  SetActive(offlineNote, isUnknown && !isInTrouble);
  SetActive(connectionNotice, isInTrouble);
}

void CurrencyDisplay::FollowServer() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileEnabled(network.profile.OnCurrencyReceived, &CurrencyDisplay::Take);
  WhileEnabled(network.economy.OnMatchRewards, [this](int goldEarned, int, int, const auto&) {
    // The event brings what was earned, not a total: 500 and 40 make 540. Without a known balance,
    // 40 alone would be stored as the whole.
    if (world().System<LastBalance>().IsKnown()) Take(_gold + goldEarned, _diamonds);
  });
  WhileEnabled(network.economy.OnQuestClaimResult, [this](bool success, const auto&, int gold, int diamonds) {
    if (success) Take(gold, diamonds);
  });
  WhileEnabled(network.economy.OnPurchaseResult, [this](bool success, auto&, auto&, bool, int gold, int diamonds) {
    if (success) Take(gold, diamonds);
  });
}

void CurrencyDisplay::Take(int gold, int diamonds) {
  LastBalance& last = world().System<LastBalance>();
  last.userId = account::CognitoAuthService::UserId();
  last.gold = _gold = gold;
  last.diamonds = _diamonds = diamonds;
  if (!IsHeldBack()) Refresh();
}

// Before the first balance there is nothing to hold back, so it replaces the loading sign even
// during a reveal.
bool CurrencyDisplay::IsHeldBack() const { return HasShown() && ui::RevealsRewards::IsUnderWay(world()); }

void CurrencyDisplay::Refresh() {
  // Spending and the first showing are silent; a rise in either currency is enough for the sound.
  if (HasShown() && (_gold > _shownGold || _diamonds > _shownDiamonds))
    ui::SoundManager::Sfx(&ui::Sounds::currencyGain);
  Write(_gold, _diamonds);
}

void CurrencyDisplay::Write(int gold, int diamonds) {
  SetText(goldText, std::to_string(_shownGold = gold));
  SetText(diamondText, std::to_string(_shownDiamonds = diamonds));
}

}  // namespace menu
