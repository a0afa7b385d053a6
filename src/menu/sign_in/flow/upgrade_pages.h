#pragma once
// A guest becomes a full player: first with the user pool, then with the game server. Crown and gold follow.

#include "menu/sign_in/flow/login_form.h"
#include "net/wire/absent.h"

namespace menu {

class UpgradePages : public LoginFlowPart {
 public:
  void Open();  // where the upgrade was left
  engine::Task<> DoUpgrade();
  void EmailVerified();  // the form stays busy until the server has answered
  void ShowStarterGold(bool isGuest, int amount);

 private:
  void Wire() override;
  void Enter(Page page);
  engine::Task<> SendUpgrade();
  void OnGuestUpgradeResult(bool success, const net::Text& username, int starterGold, int gold, const net::Text& error);
  void Refused(const std::string& why);
  void ShowCrowned(int gold);

  std::string _upgradePseudo;
  bool _upgradeEmailVerified = false;
};

}  // namespace menu
