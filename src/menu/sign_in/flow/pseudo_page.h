#pragma once
// The name of a player who has none yet.

#include "menu/sign_in/flow/login_form.h"
#include "net/wire/absent.h"

namespace menu {

class PseudoPage : public LoginFlowPart {
 public:
  void Show();
  void DoPseudo();

 private:
  void Wire() override;
  void OnUsernameResult(bool success, const net::Text& username, const net::Text& error);
};

}  // namespace menu
