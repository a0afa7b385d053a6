#pragma once
// What the actions of the sign-in panel share: one status line, and one thing under way at a time.
//
//   if (form.IsBusy() || form.Objects(CheckNewPassword(password))) co_return;
//   form.Begin(progress);
//   if (form.End(co_await SignUpAsync(email, password))) pages.Show(Page::Code);

#include "account/auth_error.h"
#include "menu/sign_in/flow/login_pages.h"
#include "menu/sign_in/forms/checks.h"

namespace menu {

class LoginForm : public LoginFlowPart {
 public:
  static constexpr double ServerSeconds = 10;

  void SetStatus(const std::string& message);
  void SetError(const std::string& message);
  bool Objects(const Objection& objection);  // says it, without a sound
  void Fail(const std::string& message);     // with one

  bool IsBusy() const { return _busy; }
  void SetBusy(bool busy) { _busy = busy; }  // leaves the buttons as they are
  void Begin(const std::string& progress);
  bool End(const account::Failure& error = {});  // whether it went well; otherwise the player is told
  void AwaitServer(std::function<void()> silent);  // ends by itself, and calls, if the game server never answers

  void SignedIn();
  void RefreshCodeValidate();

 private:
  void Wire() override;
  void SetButtons(bool on);
  void WirePassword(Ref<engine::InputField> field, Ref<engine::Button> eye);
  void WireRules(Ref<engine::InputField> field, const LoginFlowView::Rules& rules, Page page);
  void PaintRules(const LoginFlowView::Rules& rules, std::string_view password) const;
  engine::Sequence GiveUpLater(std::function<void()> silent);

  bool _busy = false;
  engine::SequenceHandle _patience;
};

}  // namespace menu
