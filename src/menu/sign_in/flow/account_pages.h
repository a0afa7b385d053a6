#pragma once
// Signing in by oneself or with a password, signing up, and a forgotten password.

#include "menu/sign_in/flow/login_form.h"

namespace menu {

class AccountPages : public LoginFlowPart {
 public:
  engine::Task<> BeginConnectionFlow();
  engine::Task<> DoLogin();
  engine::Task<> DoRegister();
  engine::Task<> DoForgot();
  engine::Task<> DoReset();

  // After a code was accepted. If that fails the player is sent to the sign-in page, with this explanation.
  engine::Task<> SignInAfterCode(std::string password, Direction toLogin, std::string explanation);

 private:
  void Wire() override;
  engine::Task<> AskForCodeAgain(std::string email, std::string password);
  void SignedIn(const std::string& email);
};

}  // namespace menu
