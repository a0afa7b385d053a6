/*
 * Turns a guest into a full player in two steps. DoUpgrade registers email and password with the
 * user pool and leads to the code page; after that EmailVerified has SendUpgrade ask the game
 * server, whose answer comes to OnGuestUpgradeResult. _upgradeEmailVerified marks the first step
 * as done, so that a retry after a refusal goes straight to the second. On success the crowned
 * page shows the gold.
 */
#include "menu/sign_in/flow/upgrade_pages.h"

#include "account/cognito_auth_service.h"
#include "account/jwt.h"
#include "base/storage.h"
#include "engine/text/rich_text.h"
#include "menu/sign_in/flow/code_page.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/forms/fields.h"
#include "menu/sign_in/motion/login_rise.h"
#include "net/account/account_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace menu {

using engine::Task, net::NetworkManager, ui::Loc, ui::SoundManager, ui::Sounds;
using Auth = account::CognitoAuthService;

constexpr std::string_view upgradePseudoKey = "quenvale.upgrade_name";  // while the code is awaited

void UpgradePages::Wire() {
  pages().SetAction(Page::Upgrade, view().upgradeButton, [this] { DoUpgrade(); });
  pages().Link(view().crownWaitCreateButton, Page::Upgrade);
  WhileAlive(pages().entered, &UpgradePages::Enter);
  // Only the overlay listens for the server's answer to an upgrade.
  if (!flow().isOverlay) return;
  // An earlier attempt may have got past the pool, but not past the server.
  _upgradeEmailVerified = Auth::IsAuthenticated() && !Auth::IsGuestSession();
  WhileAlive(NetworkManager::Instance().account.OnGuestUpgradeResult, &UpgradePages::OnGuestUpgradeResult);
}

void UpgradePages::Open() {
  // A pending email that isn't verified means that a code is still awaited. The player then lands
  // on the code page, and the name comes from the settings, since this object may be newer than
  // the attempt.
  bool isCodeAwaited = !_upgradeEmailVerified && !Auth::PendingUpgradeEmail().empty();
  if (isCodeAwaited) {
    flow().code.Expect(CodeMode::Upgrade, Auth::PendingUpgradeEmail());
    _upgradePseudo = base::StoredSettings().Text(upgradePseudoKey);
    SetText(view().upgradePseudo, _upgradePseudo);
  }
  pages().ShowFirst(isCodeAwaited ? Page::Code : Page::Upgrade);
}

void UpgradePages::Enter(Page page) {
  if (page == Page::Crowned) CrownTheKing(view().crownedPage, view().crownedCrown);
  // Once the email is verified, email and password are settled with the pool, so both are locked
  // and only the name can still be changed.
  if (page != Page::Upgrade || !_upgradeEmailVerified) return;
  SetText(view().upgradeEmail, Auth::Email());
  SetInteractable(view().upgradeEmail, false);
  SetInteractable(view().upgradePassword, false);
}

Task<> UpgradePages::DoUpgrade() {
  if (form().IsBusy()) co_return;
  _upgradePseudo = Trimmed(view().upgradePseudo);
  // The name is optional here: an empty one skips the check and is sent as it is.
  if (!_upgradePseudo.empty() && form().Objects(CheckUsername(_upgradePseudo))) co_return;
  if (_upgradeEmailVerified) co_return co_await SendUpgrade();
  std::string email = Trimmed(view().upgradeEmail), password = Typed(view().upgradePassword);
  // This form has no field for a confirmation, so the password stands in for its own and can't
  // mismatch.
  if (form().Objects(CheckSignUp(email, password, password))) co_return;
  form().Begin(Loc::TOr("login.signing_up", "Inscription..."));
  if (!form().End(co_await Auth::BeginGuestUpgradeAsync(email, password))) co_return;
  // Stored before the code page is shown, so that Open can restore the name if the game ends while
  // the code is awaited.
  base::StoredSettings().SetText(upgradePseudoKey, _upgradePseudo);
  base::StoredSettings().Flush();
  flow().code.Expect(CodeMode::Upgrade, email);
  pages().Show(Page::Code);
}

void UpgradePages::EmailVerified() {
  _upgradeEmailVerified = true;
  SendUpgrade();
}

Task<> UpgradePages::SendUpgrade() {
  form().Begin(Loc::T("common.saving"));
  if (account::IsTokenExpired(Auth::IdToken())) co_await Auth::RefreshSessionAsync();  // it is the proof
  // The code page may still be on at this point, so an outage goes through Refused, which brings
  // back the upgrade page before it shows the message.
  form().AwaitServer([this] { Refused(OutageText()); });
  NetworkManager::Instance().account.UpgradeGuestAccount(_upgradePseudo);
}

void UpgradePages::OnGuestUpgradeResult(bool success, const net::Text&, int starterGold, int, const net::Text& error) {
  form().End();
  if (!success)
    return Refused(error == "email_not_verified"
                       ? Loc::TOr("login.email_not_verified", "Ton email n'est pas encore vérifié.")
                       : ServerErrorText(error));
  // Left over if the answer to the code was lost.
  if (base::EqualAnyCase(Auth::PendingUpgradeEmail(), Auth::Email())) Auth::ForgetGuest();
  SoundManager::Sfx(&Sounds::loginSuccess);
  ShowCrowned(starterGold);
}

void UpgradePages::Refused(const std::string& why) {
  if (!pages().IsOn(Page::Upgrade)) pages().Show(Page::Upgrade, Direction::Backward);
  form().Fail(why);
}

void UpgradePages::ShowStarterGold(bool isGuest, int amount) {
  SoundManager::Sfx(&Sounds::starterGold);
  if (!isGuest) return ShowCrowned(amount);
  SetText(view().crownWaitAmountText, std::to_string(amount));
  pages().ShowFirst(Page::CrownWait);
}

void UpgradePages::ShowCrowned(int gold) {
  // With 50 the label reads "+50"; with 0 it is emptied and its parent hidden, so that no "+0" is
  // seen.
  SetText(view().crownedAmountText, gold < 1 ? "" : "+" + std::to_string(gold));
  if (view().crownedAmountText) SetActive(view().crownedAmountText->object().Parent(), gold >= 1);  // and its coin
  pages().ShowFirst(Page::Crowned);
}

}  // namespace menu
