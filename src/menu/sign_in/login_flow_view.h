/*
 * Gathers the references to the parts of the sign-in layout in one component that has data but no
 * behaviour. LoginFlowPanel reads it in two ways: from the layout's prototype, for the skin and
 * font it lends out, and through its flow, for the buttons it connects. The page classes fill and
 * read the fields through the same view.
 */
#pragma once
// The parts of "UI/LoginFlowPanel".

#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/input_field.h"
#include "ui/style/gold_button_style.h"

namespace menu {

using engine::Ref;

// Within this struct the alias Page means a reference to a group and hides the enum menu::Page.
struct LoginFlowView : engine::Component {
  using Button = Ref<engine::Button>;
  using Field = Ref<engine::InputField>;
  using Label = Ref<engine::Text>;
  using Page = Ref<engine::Group>;
  using Rules = std::array<Ref<engine::Picture>, 5>;

  // Both title values are used only in the connection scene, since Init returns before reading
  // them for an overlay.
  float titleSmallScale = 0.6f;
  float titleSmallRise = 0.95f;  // world units
  // Active only for the overlay, which lies over the menus.
  Ref<engine::Graphic> dimBackground;
  Button backButton;
  Label statusText;
  // One group for each of the 14 values of the enum menu::Page.
  Page welcomePage, choicePage, loginPage, registerPage, codePage, forgotPage, resetPage, pseudoPage, loadingPage,
      upgradePage, crownedPage, crownWaitPage, guestPickPage, troublePage;

  Button welcomeYesButton, welcomeNoButton, choiceCreateButton, choiceGuestButton, choiceHaveAccountLink;

  Field loginEmail, loginPassword;
  Button loginShowPassword, loginForgotLink, loginButton, loginToRegisterLink, loginToGuestLink;

  Field registerEmail, registerPassword, registerConfirm;
  // Five pictures, as many as the flags that PasswordRulesMet returns.
  Rules registerRules;
  Button registerShowPassword, registerButton, registerToLoginLink;

  Label codeInfoText, codeResendText, codeTipText;
  Field codeInput;
  // Six orbs and six digits, the same number that IsWholeCode asks for as a minimum.
  std::array<Ref<engine::Picture>, 6> codeOrbs;
  std::array<Label, 6> codeDigits;
  Button codeValidateButton, codeResendButton, codeChangeEmailLink;

  Field forgotEmail;
  Button forgotSendButton;

  Label resetInfoText;
  Field resetCode, resetPassword, resetConfirm;
  Button resetButton;

  Field pseudoInput;
  Button pseudoButton;

  Label loadingText;
  Ref<engine::Object> loadingSpinner;

  // There is no confirmation among these, which is why DoUpgrade checks the password against
  // itself.
  Field upgradePseudo, upgradeEmail, upgradePassword;
  Rules upgradeRules;
  Button upgradeShowPassword, upgradeButton, upgradeLaterButton;
  Label upgradeButtonText;

  // When there is no gold, the parent of crownedAmountText is hidden along with it, so in the
  // layout that parent should hold only what belongs to the amount.
  Label crownedAmountText, crownWaitAmountText;
  Ref<engine::Object> crownedCrown;
  Button crownedShopButton, crownedLaterButton, crownWaitCreateButton, crownWaitLaterButton;

  Label guestNameText, guestResumeText, guestNewText, guestNewWarning;
  Button guestResumeButton, guestNewButton;

  // Retry only raises OnRetry and leaves the page as it is, while the login link disconnects and
  // shows the login page.
  Button troubleRetryButton, troubleLoginLink;

  Ref<engine::Sprite> ruleOff, ruleOn, orbEmpty, orbFilled, orbCurrent, buttonSprite;
  ui::GoldButtonSkin goldButton;  // lent to other screens, like the font
  Ref<engine::Font> displayFont;

  // Names every member above once more, in places in another order: registerShowPassword stands
  // before registerConfirm here. A member that is added or renamed has to be changed in both
  // places.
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

}  // namespace menu
