/*
 * Holds what the sign-in components share. LoginFlowView gathers the references to the panel's
 * widgets, LoginFlow ties them to the components and carries the pending e-mail address and
 * password between pages, and LoginFlowPart gives each component access to all of this. A part can
 * be used only after Join, which stores the flow and then calls Wire; the LoginFlow constructor
 * does this once its references are bound.
 */
#pragma once
// The components that drive the sign-in panel, one for each subject. They stand on the panel's object and end with
// it, and so does whatever they are waiting for.

#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/input_field.h"
#include "ui/style/gold_button_style.h"

namespace menu {

class AccountPages;
class CodePage;
class GuestPages;
class LoginFlowPanel;
class LoginForm;
class LoginPages;
class PseudoPage;
class UpgradePages;

using engine::Ref;

// The parts of "UI/LoginFlowPanel".
struct LoginFlowView : engine::Component {
  using Button = Ref<engine::Button>;
  using Field = Ref<engine::InputField>;
  using Label = Ref<engine::Text>;
  using Page = Ref<engine::Group>;
  using Rules = std::array<Ref<engine::Picture>, 5>;

  float titleSmallScale = 0.6f;
  float titleSmallRise = 0.95f;  // world units
  Ref<engine::Graphic> dimBackground;
  Button backButton;
  Label statusText;
  // LoginPages finds these through a table in the order of the Page enum, so a new page needs a
  // member here and an entry at the matching place there.
  Page welcomePage, choicePage, loginPage, registerPage, codePage, forgotPage, resetPage, pseudoPage, loadingPage,
      upgradePage, crownedPage, crownWaitPage, guestPickPage, troublePage;

  Button welcomeYesButton, welcomeNoButton, choiceCreateButton, choiceGuestButton, choiceHaveAccountLink;

  Field loginEmail, loginPassword;
  Button loginShowPassword, loginForgotLink, loginButton, loginToRegisterLink, loginToGuestLink;

  // registerConfirm may be unset; DoRegister then takes the password as its own confirmation.
  Field registerEmail, registerPassword, registerConfirm;
  // Picture i stands for entry i of PasswordRulesMet; unset ones are skipped when painting.
  Rules registerRules;
  Button registerShowPassword, registerButton, registerToLoginLink;

  Label codeInfoText, codeResendText, codeTipText;
  Field codeInput;
  // The number of orbs is also the longest code the field keeps, and codeDigits is indexed
  // alongside, so the two arrays must have the same size.
  std::array<Ref<engine::Picture>, 6> codeOrbs;
  std::array<Label, 6> codeDigits;
  Button codeValidateButton, codeResendButton, codeChangeEmailLink;

  Field forgotEmail;
  Button forgotSendButton;

  Label resetInfoText;
  // resetConfirm may be unset, with the same effect in DoReset as a missing registerConfirm has in
  // DoRegister.
  Field resetCode, resetPassword, resetConfirm;
  Button resetButton;

  Field pseudoInput;
  Button pseudoButton;

  Label loadingText;
  Ref<engine::Object> loadingSpinner;

  Field upgradePseudo, upgradeEmail, upgradePassword;
  Rules upgradeRules;
  Button upgradeShowPassword, upgradeButton, upgradeLaterButton;
  Label upgradeButtonText;

  Label crownedAmountText, crownWaitAmountText;
  Ref<engine::Object> crownedCrown;
  Button crownedShopButton, crownedLaterButton, crownWaitCreateButton, crownWaitLaterButton;

  Label guestNameText, guestResumeText, guestNewText, guestNewWarning;
  Button guestResumeButton, guestNewButton;

  Button troubleRetryButton, troubleLoginLink;

  // orbCurrent marks the place of the next digit, orbEmpty those after it.
  Ref<engine::Sprite> ruleOff, ruleOn, orbEmpty, orbFilled, orbCurrent, buttonSprite;
  ui::GoldButtonSkin goldButton;  // lent to other screens, like the font
  Ref<engine::Font> displayFont;

  FIELDS(LoginFlowView, titleSmallScale, titleSmallRise, dimBackground, backButton, statusText, welcomePage, choicePage,
         loginPage, registerPage, codePage, forgotPage, resetPage, pseudoPage, loadingPage, upgradePage, crownedPage,
         crownWaitPage, guestPickPage, troublePage, welcomeYesButton, welcomeNoButton, choiceCreateButton,
         choiceGuestButton, choiceHaveAccountLink, loginEmail, loginPassword, loginShowPassword, loginForgotLink,
         loginButton, loginToRegisterLink, loginToGuestLink, registerEmail, registerPassword, registerShowPassword,
         registerConfirm, registerRules, registerButton, registerToLoginLink, codeInfoText, codeInput, codeOrbs,
         codeDigits, codeValidateButton, codeResendButton, codeResendText, codeChangeEmailLink, codeTipText,
         forgotEmail, forgotSendButton, resetInfoText, resetCode, resetPassword, resetConfirm, resetButton, pseudoInput,
         pseudoButton, loadingText, loadingSpinner, upgradePseudo, upgradeEmail, upgradePassword, upgradeShowPassword,
         upgradeRules, upgradeButton, upgradeButtonText, upgradeLaterButton, crownedAmountText, crownedCrown,
         crownedShopButton, crownedLaterButton, crownWaitAmountText, crownWaitCreateButton, crownWaitLaterButton,
         guestNameText, guestResumeButton, guestResumeText, guestNewButton, guestNewText, guestNewWarning,
         troubleRetryButton, troubleLoginLink, ruleOff, ruleOn, orbEmpty, orbFilled, orbCurrent, buttonSprite,
         goldButton, displayFont)
};

struct LoginFlow {
  LoginFlow(LoginFlowPanel& owner, bool overlay);

  LoginFlowPanel& panel;
  // In an overlay the back button stays hidden, whatever the history holds.
  const bool isOverlay;
  const LoginFlowView& view;
  LoginPages& pages;  // which one is seen
  LoginForm& form;    // the status line, and whether something is under way
  AccountPages& account;
  CodePage& code;
  GuestPages& guest;
  PseudoPage& pseudo;
  UpgradePages& upgrade;

  // After a sign-up both are set: the address for checking the code and the password for signing
  // in once it is accepted. Recovery sets only the address, since the new password is typed on the
  // reset page.
  std::string pendingEmail, pendingPassword;  // on their way from one page to the next
};

class LoginFlowPart : public engine::Component {
 public:
  void Join(LoginFlow& flow) {
    // Set before Wire, whose code goes through the accessors below.
    _flow = &flow;
    Wire();
  }

 protected:
  // Parts are joined one after another, so another part may not be wired yet when this runs.
  virtual void Wire() = 0;
  LoginFlow& flow() const { return *_flow; }
  const LoginFlowView& view() const { return _flow->view; }
  LoginPages& pages() const { return _flow->pages; }
  LoginForm& form() const { return _flow->form; }

 private:
  LoginFlow* _flow = nullptr;
};

}  // namespace menu
