/*
 * Declares a component that holds five forms and the state they share. Other code can choose the
 * form with ShowPanel and learns of a sign-in through OnAuthenticated. Each form is described by
 * one Sheet, so that showing, disabling and submitting work from the same table.
 */
#pragma once
// The plain sign-in screen, for when the sign-in panel's layout can't be loaded: no guests, no movement, no sounds.

#include "account/auth_error.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "menu/sign_in/forms/checks.h"

namespace menu {

// The values are indices into Sheets(), from Login = 0 to ResetPassword = 4. A new state needs a
// row at the same place and a larger array.
enum class AuthState { Login, Register, Confirm, ForgotPassword, ResetPassword };

class AuthPanel : public engine::Component {
 public:
  using Button = engine::Ref<engine::Button>;
  using Field = engine::Ref<engine::InputField>;

  engine::Ref<engine::Object> loginPanel, registerPanel, confirmPanel, forgotPasswordPanel, resetPasswordPanel;
  Field loginEmailInput, loginPasswordInput;
  Button loginButton, goToRegisterButton, forgotPasswordButton;
  Field registerEmailInput, registerPasswordInput, registerConfirmPasswordInput;
  Button registerButton, goToLoginButton;
  Field confirmCodeInput, forgotEmailInput;
  Button confirmButton, resendCodeButton, sendResetCodeButton, forgotBackButton;
  Field resetCodeInput, resetNewPasswordInput, resetConfirmPasswordInput;
  Button resetConfirmButton, resetBackButton;
  engine::Ref<engine::Text> confirmInfoText, resetInfoText, statusText;
  FIELDS(AuthPanel, loginPanel, registerPanel, confirmPanel, forgotPasswordPanel, resetPasswordPanel, loginEmailInput,
         loginPasswordInput, loginButton, goToRegisterButton, forgotPasswordButton, registerEmailInput,
         registerPasswordInput, registerConfirmPasswordInput, registerButton, goToLoginButton, confirmInfoText,
         confirmCodeInput, confirmButton, resendCodeButton, forgotEmailInput, sendResetCodeButton, forgotBackButton,
         resetInfoText, resetCodeInput, resetNewPasswordInput, resetConfirmPasswordInput, resetConfirmButton,
         resetBackButton, statusText)

  base::Event<const std::string& /*userId*/, const std::string& /*email*/> OnAuthenticated;

  // Changes the form and fills in the address where the form shows one; the status line is left as
  // it is.
  void ShowPanel(AuthState state);
  // An empty message clears the line.
  void SetStatus(const std::string& message) { SetText(statusText, message); }

  void Started() override;
  void Frame() override;

 private:
  // What one form needs: the object to show, the button to disable during a request, and the
  // action for both the button and the keyboard.
  struct Sheet {
    engine::Ref<engine::Object> panel;
    Button button;
    // A pointer to a member, so it is called on the panel, as in (this->*action)().
    engine::Task<> (AuthPanel::*action)();
  };
  std::array<Sheet, 5> Sheets() const;  // in the order of AuthState

  void Wire();
  engine::Task<> SignInByItself();
  engine::Task<> OnLoginClicked();
  engine::Task<> OnRegisterClicked();
  engine::Task<> OnConfirmClicked();
  engine::Task<> OnResendCodeClicked();
  engine::Task<> OnSendResetCodeClicked();
  engine::Task<> OnResetConfirmClicked();

  bool Refuses(const Objection& objection);  // also while busy
  void SetBusy(bool busy, const std::string& message);
  bool End(const account::Failure& error);   // whether it went well
  // Leaves _pendingEmail alone, so an action has to set it before this call.
  void GoOn(AuthState state, const std::string& status);
  void BackToLogin(const std::string& status);
  void SignedIn();

  // The address that confirming, resending and resetting work on, as none of those forms asks for
  // it. It is kept after the return to the login, whose field is filled from it.
  std::string _pendingEmail;
  // True from the start of a form's request until End; it keeps a second one from starting
  // meanwhile. The automatic sign-in doesn't set it.
  bool _busy = false;
  AuthState _currentState = AuthState::Login;
};

}  // namespace menu
