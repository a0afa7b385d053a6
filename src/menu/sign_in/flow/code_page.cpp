/*
 * Takes the code sent by e-mail, shows its digits in the orbs and has the account service check
 * it. Expect sets the mode and the address before the page is shown; entering the page then
 * empties the field and starts the wait before a resend. Each change of the field runs through
 * TakeCode and PaintOrbs, which also refreshes the validate button. The mode decides which service
 * call is made and whether an accepted code continues in the upgrade pages or in a sign-in.
 */
#include "menu/sign_in/flow/code_page.h"

#include "account/cognito_auth_service.h"
#include "engine/text/rich_text.h"
#include "engine/ui/devices.h"
#include "menu/sign_in/flow/account_pages.h"
#include "menu/sign_in/flow/upgrade_pages.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/forms/fields.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"

namespace menu {

using account::Attempt, account::Failure, engine::Task, ui::Loc;
using Auth = account::CognitoAuthService;

void CodePage::Wire() {
  pages().SetAction(Page::Code, view().codeValidateButton, [this] { DoValidateCode(); });
  WhenClicked(view().codeResendButton, *this, [this] { DoResendCode(); });
  WhenClicked(view().codeChangeEmailLink, *this, [this] {
    pages().Show(_codeMode == CodeMode::Upgrade ? Page::Upgrade : Page::Register, Direction::Backward);
  });
  if (view().codeInput) WhileAlive(view().codeInput->changed, &CodePage::TakeCode);
  WhileAlive(pages().entered, [this](Page page) {
    if (page == Page::Code) Enter();
  });
}

void CodePage::Expect(CodeMode mode, const std::string& email) {
  _codeMode = mode;
  flow().pendingEmail = email;
}

void CodePage::Empty() {
  SetText(view().codeInput, "");
  PaintOrbs("");
}

void CodePage::Enter() {
  Empty();
  ui::KeepTranslated(*this, [this] {
    SetText(view().codeInfoText,
            Loc::TOr("login.code_sent_to", "Code envoyé à <b>{0}</b>", engine::EscapeRich(flow().pendingEmail)));
  });
  // A countdown already running goes on, so leaving the page and coming back neither lengthens nor
  // shortens the wait.
  if (!_resendCountdown.IsRunning()) _resendCountdown = Start(ResendCountdown(ResendSeconds));
}

// The field cannot be seen, so what is typed reaches it whoever has the focus.
void CodePage::Frame() {
  if (!pages().IsOn(Page::Code) || !view().codeInput || view().codeInput->IsFocused()) return;
  auto isDigit = [](const engine::DeviceEvent& event) {
    return event.kind == engine::DeviceEvent::Typed && !event.text.empty() && std::isdigit(event.text[0]);
  };
  if (std::ranges::any_of(engine::Input().Events(), isDigit)) view().codeInput->Focus();  // which writes them
}

// A code that is copied from an e-mail may have blanks around and between its digits.
void CodePage::TakeCode(std::string typed) {
  form().SetStatus("");  // what was wrong with the code before
  std::erase_if(typed, [](unsigned char letter) { return std::isspace(letter); });
  // With six orbs, "12 34 567" has become "1234567" by now and is cut to "123456".
  typed.resize(std::min(typed.size(), view().codeOrbs.size()));
  SetText(view().codeInput, typed);
  PaintOrbs(typed);
}

// For "123" the first three orbs are filled, the fourth is marked as current and the last two are
// empty; with six digits none is current.
void CodePage::PaintOrbs(const std::string& code) {
  std::u32string digits = base::Characters(code);
  for (std::size_t i = 0; i < view().codeOrbs.size(); ++i) {
    bool isTyped = i < digits.size();
    auto waiting = i == digits.size() ? view().orbCurrent : view().orbEmpty;
    SetSprite(view().codeOrbs[i], isTyped ? view().orbFilled : waiting);
    SetText(view().codeDigits[i], isTyped ? base::FromCharacters(digits.substr(i, 1)) : "");
  }
  form().RefreshCodeValidate();
}

Task<> CodePage::DoValidateCode() {
  std::string code = Trimmed(view().codeInput);
  if (form().IsBusy()) co_return;
  if (!IsWholeCode(code)) co_return form().SetError(Loc::T("code.authpanel.entrez_le_code_de_verification"));
  form().Begin(Loc::TOr("login.verifying", "Vérification..."));
  // Read once before the wait, so the branch taken afterwards fits the call that was made, even if
  // Expect has changed the mode.
  bool isUpgrade = _codeMode == CodeMode::Upgrade;
  Attempt check =
      isUpgrade ? Auth::VerifyUpgradedEmailAsync(code) : Auth::ConfirmSignUpAsync(flow().pendingEmail, code);
  // A code is good once: after a lost answer the next try finds the account confirmed.
  if (Failure error = co_await check; error && !IsConfirmedAlready(*error)) {
    form().End(error);
    // After an outage the digits stay, so the same code can be tried again.
    if (!error->isOutage) Empty();  // the next digits are those of another code
  } else if (isUpgrade) {
    flow().upgrade.EmailVerified();
  } else {
    // The form is still busy here; SignInAfterCode ends it whether the sign-in works or not.
    flow().account.SignInAfterCode(flow().pendingPassword, Direction::Forward,
                                   Loc::T("code.authpanel.email_verifie_connectez_vous"));
  }
}

Task<> CodePage::DoResendCode() {
  if (form().IsBusy() || _resendCountdown.IsRunning()) co_return;
  // Not Begin, which would switch off the action buttons and replace the status text.
  form().SetBusy(true);
  Attempt resend = _codeMode == CodeMode::Upgrade ? Auth::ResendUpgradeCodeAsync()
                                                  : Auth::ResendConfirmationCodeAsync(flow().pendingEmail);
  Failure error = co_await resend;
  form().SetBusy(false);
  form().RefreshCodeValidate();  // a digit typed meanwhile found the form busy
  // The countdown is not restarted after a failure, so another try is possible at once.
  if (error) co_return form().SetError(TranslateError(*error));
  form().SetStatus(Loc::T("auth.code_resent"));
  _resendCountdown.Restart(*this, ResendCountdown(ResendSeconds));
}

engine::Sequence CodePage::ResendCountdown(int seconds) {
  SetInteractable(view().codeResendButton, false);
  // Starting at 30 it shows 30 down to 1, a second each, and only then gives the button back.
  for (; seconds >= 1; --seconds) {
    SetText(view().codeResendText, Loc::TOr("login.resend_in", "Renvoyer dans {0} s", seconds));
    co_await engine::RealSeconds(1);
  }
  SetText(view().codeResendText, Loc::TOr("login.resend", "Renvoyer le code"));
  SetInteractable(view().codeResendButton, true);
}

}  // namespace menu
