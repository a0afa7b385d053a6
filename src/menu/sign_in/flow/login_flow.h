#pragma once
// The components that drive the sign-in panel, one for each subject. They stand on the panel's object and end with
// it, and so does whatever they are waiting for.

#include "menu/sign_in/login_flow_view.h"

namespace menu {

class AccountPages;
class CodePage;
class GuestPages;
class LoginFlowPanel;
class LoginForm;
class LoginPages;
class PseudoPage;
class UpgradePages;

struct LoginFlow {
  LoginFlow(LoginFlowPanel& owner, bool overlay);

  LoginFlowPanel& panel;
  const bool isOverlay;
  const LoginFlowView& view;
  LoginPages& pages;  // which one is seen
  LoginForm& form;    // the status line, and whether something is under way
  AccountPages& account;
  CodePage& code;
  GuestPages& guest;
  PseudoPage& pseudo;
  UpgradePages& upgrade;

  std::string pendingEmail, pendingPassword;  // on their way from one page to the next
};

class LoginFlowPart : public engine::Component {
 public:
  void Join(LoginFlow& flow) {
    _flow = &flow;
    Wire();
  }

 protected:
  virtual void Wire() = 0;
  LoginFlow& flow() const { return *_flow; }
  const LoginFlowView& view() const { return _flow->view; }
  LoginPages& pages() const { return _flow->pages; }
  LoginForm& form() const { return _flow->form; }

 private:
  LoginFlow* _flow = nullptr;
};

}  // namespace menu
