/*
 * Plays whole sign-ins from a player's seat, as a guest, with a new account and with an existing
 * one, and then the ways in which they go wrong. The tests drive the pages by mouse or keyboard,
 * and use standIn to make accounts, look up codes and order faults of the pool or the game server.
 * Where a test needs a state that the pages wouldn't produce, it calls Auth directly, beside the
 * open page. Restart plays the next launch on the same device, with what the last one stored.
 */
#include "app/sign_in/front_door.h"
#include "base/storage.h"
#include "match/orchestration/game_manager.h"
#include "menu/sign_in/terms_window.h"
#include "net/account/account_channel.h"
#include "net/account/player_profile.h"
#include "net/match/match_channel.h"

TEST_CASE_FIXTURE(FrontDoor, "a guest clicks from the start to the main menu, and is let in by itself the next time") {
  Restart(firstScene);
  EnterAsGuest();
  std::string name = Auth::Username();
  CHECK(name.starts_with("Guest"));
  CHECK(network().profile.Cached().IsGuest);
  // No player is named for the new launch, but what the guest's sign-in stored is still there, so
  // the menu comes without a click.
  Restart();
  ReachMenu();
  CHECK(Auth::Username() == name);

  Do("click Exit; wait 0.3; click logoutButton");
  Reach(Page::Login);
  Click("loginToGuestLink", Page::GuestPick);
  CHECK(Shows(base::Upper(name)));
  Do("click guestNewButton");
  CHECK(Says("login.guestpick.warning"));
  // The first press runs out together with its warning. Both cases below therefore begin at a
  // first press again: one press and then resuming keeps the guest, two presses make another.
  Run(5.1);
  CHECK(!Says("login.guestpick.warning"));
  SUBCASE("the same guest") {
    Do("click guestNewButton; click guestResumeButton");
    ReachMenu();
    CHECK(Auth::Username() == name);
  }
  SUBCASE("a new one, after two presses") {
    Do("click guestNewButton; wait 0.6; click guestNewButton");
    ReachTerms();
    CHECK(Auth::Username() != name);
  }
}

TEST_CASE_FIXTURE(FrontDoor, "a new account gets to the main menu by the keyboard alone") {
  // Takes the name "Ann", which the new account will ask for in vain.
  standIn.AccountOf("Ann");
  Restart(firstScene);
  Reach(Page::Welcome);
  Do("key Tab; key Enter");
  Reach(Page::Choice);
  Do("key Down; key Space");
  Reach(Page::Register);
  // The repeated password is still empty, so the two differ, although the rule at index 4 is
  // already met by the first field alone.
  Do("type " + email + "; key Tab; type " + password + "; key Enter");
  CHECK(Says("code.authpanel.les_mots_de_passe_ne_correspondent_pas"));
  CHECK(view().registerRules[4]->sprite == view().ruleOn);
  Do("key Tab; type " + password + "; key Enter");
  Reach(Page::Code);

  // One character short of a code: Enter gets a sentence, the button stays off, and the orb at
  // index 5 is the one to fill next.
  Do("type " + Code().substr(0, 5) + "; key Enter");
  CHECK(Says("code.authpanel.entrez_le_code_de_verification"));
  CHECK(!view().codeValidateButton->isInteractable);
  CHECK(view().codeOrbs[5]->sprite == view().orbCurrent);
  // The x is the sixth character, so now the code is sent and turned down. The field is then
  // emptied, as the current orb is the first one again.
  Do("type x; key Enter; wait 0.3");
  CHECK(Says("code.authpanel.code_de_verification_incorrect"));
  CHECK(view().codeOrbs[0]->sprite == view().orbCurrent);
  // The page will send its code for an account that is confirmed by then, and has to lead on to
  // the name all the same.
  Auth::ConfirmSignUpAsync(email, Code());  // as if the answer to an earlier try was lost
  Do("type " + Code() + "; key Enter");

  Reach(Page::Pseudo);
  Do("type Ann; key Enter; wait 0.3");
  CHECK(Shows("Ce pseudo est déjà pris."));
  // The refused "Ann" is still in the field, so "ie" makes it "Annie". This time the answer is
  // held back until the page gives up, within 10.2 seconds, and a bare Enter sends the same name
  // again.
  standIn.Command("fault * usernameResult Swallow");
  Do("type ie; key Enter; wait 10.2");
  CHECK(Says("login.unreachable"));
  Do("key Enter");

  ReachTerms();
  // The terms want an age and a tick before they let anyone on, and here the focus alone has to
  // find both, and then the button.
  Do("key Tab; key Tab; key Tab; key Space");
  Do("key Up; key Up; key Up; key Up; key Up; key Space; key Tab; key Tab; key Enter");
  ReachMenu();
  CHECK(Auth::Username() == "Annie");
  CHECK(Auth::LastEmail() == email);
}

TEST_CASE_FIXTURE(FrontDoor, "who finds that he has an account already takes his address along") {
  standIn.AccountOf("Ann");
  std::string address = app::StandIn::EmailOf("Ann");
  Reach(Page::Welcome);
  Click("welcomeNoButton", Page::Choice);
  Click("choiceCreateButton", Page::Register);
  Do("type " + address + "; key Tab; type " + password + "; key Tab; type " + password + "; key Enter; wait 0.3");
  CHECK(Says("code.authpanel.un_compte_existe_deja_avec_cet_email"));
  Click("registerToLoginLink", Page::Login);
  // Just the password is typed: the address has come along from the other page, and the focus is
  // already on the field that is left. The account made by AccountOf has its name and its terms
  // behind it, so the menu follows directly.
  Do("type " + password + "; key Enter");
  ReachMenu();
}

TEST_CASE_FIXTURE(FrontDoor, "an account that never got its code gets another at the sign-in") {
  GoToLogin();
  // Signs up beside the open login page, which leaves an account without a confirmed address. The
  // sign-in must notice that and lead to the code with a sentence of its own.
  Auth::SignUpAsync(email, password);
  SignInAs(email);
  Reach(Page::Code);
  CHECK(Says("code.authpanel.compte_non_verifie_entrez_le_code_recu_par"));
  std::string first = Code();
  // Too early: the click does nothing and the code remains the same. The link is free again when
  // its label says so, which may take up to 31 seconds, hence the larger step. After the second
  // click it is locked once more.
  Do("click codeResendButton");
  CHECK(Code() == first);
  step = 0.5;
  RunUntil([&] { return Says("login.resend"); }, 31);
  Do("click codeResendButton");
  CHECK(Code() != first);
  CHECK(!view().codeResendButton->isInteractable);
  Do("click codeInput; type " + Code() + "; click codeValidateButton");
  Reach(Page::Pseudo);
}

TEST_CASE_FIXTURE(FrontDoor, "a forgotten password is replaced, and the way back retraces the pages") {
  GoToLogin();
  std::string address = app::StandIn::EmailOf("Ann");
  SignInAs(address, "guess");
  Do("wait 0.2; click loginShowPassword");
  CHECK(Says("code.authpanel.email_ou_mot_de_passe_incorrect"));
  CHECK(Shows("guess"));
  Click("loginForgotLink", Page::Forgot);
  // The complaint about the password belongs to the login page and must not follow the player to
  // the next one.
  CHECK(view().statusText->text == "");
  Click("forgotSendButton", Page::Reset);
  // From Reset the way back goes over Forgot and Login to Welcome, by button and by Escape alike.
  // Welcome is the first page and has no way back.
  Click("backButton", Page::Forgot);
  Do("key Escape");
  Reach(Page::Login);
  Click("backButton", Page::Welcome);
  CHECK(!IsActive(view().backButton));
  Run(0.2);
  // Compared exactly, not approximately: the title's movement has to end on its place and not just
  // near it.
  CHECK(world().FindObject("Title")->transform().Position().y == 1.05f);

  Click("welcomeYesButton", Page::Login);
  // No address is typed here. The one from the failed sign-in is still known, even after the way
  // back to Welcome.
  Click("loginForgotLink", Page::Forgot);
  Click("forgotSendButton", Page::Reset);
  Do("type " + Code(address) + "; key Tab; type An0ther!; key Tab; type An0ther!; key Enter");
  ReachMenu();
  CHECK(Auth::Username() == "Ann");
}

TEST_CASE_FIXTURE(FrontDoor, "the language can be chosen before signing in, and keys stay with the window on top") {
  GoToLogin();
  // The Enter is pressed while the settings lie over the login page. Had it reached the empty form
  // below, the form would have complained, so the empty status text shows that it didn't.
  Do("click Options; wait 0.3; key Enter; click tabLanguage; wait 0.2; click Deutsch; click CloseSettings; wait 0.3");
  CHECK(view().statusText->text == "");
  CHECK(Shows("Passwort vergessen?"));
}

TEST_CASE_FIXTURE(FrontDoor, "without a pool there is a sentence, and a match against the computer") {
  standIn.Command("pool broken");
  AskToBeGuest();
  // Time for the request to fail. The page must still be Choice afterwards, with the reason in
  // words and the match against the computer on offer.
  Run(1);
  CHECK(flow().pages.IsOn(Page::Choice));
  CHECK(Says("login.unreachable"));
  CHECK(Says("login.no_keyring"));
  Do("click offlineButton; wait 0.3");
  CHECK(Says("first_match.text"));
  Do("click matchButton");
  CHECK(engine::ActiveScene() == "Game");
}

TEST_CASE_FIXTURE(FrontDoor, "who plays against the computer in the middle of his sign-in finishes it afterwards") {
  GoToLogin();
  Auth::SignUpAsync(email, password);
  SignInAs(email);
  Reach(Page::Code);
  Do("type " + Code() + "; key Enter");
  Reach(Page::Pseudo);
  // Leaves the scene altogether, and the return must find the name page again instead of starting
  // over at Welcome.
  Do("click offlineButton; wait 0.3; click matchButton; wait 1");
  match::GameManager::Instance().ReturnToMainMenu();
  Reach(Page::Pseudo);
  // The name is given, but the profile that should follow is held back, so the sign-in halts at
  // Trouble. After another match it goes on to the terms and doesn't ask for the name again.
  standIn.Command("fault * profileResult Swallow");
  Do("type Zoe; key Enter");
  Reach(Page::Trouble);
  Do("click offlineButton; wait 1");
  match::GameManager::Instance().ReturnToMainMenu();
  AcceptTerms();
  ReachMenu();
  CHECK(Auth::Username() == "Zoe");
}

TEST_CASE_FIXTURE(FrontDoor, "a game server that refuses or keeps silent leaves a way on") {
  GoToLogin();
  // One fault turns the connection away, the other lets it open and holds back the profile. Both
  // must end on the same page, whose retry then gets through.
  SUBCASE("refused") { standIn.Command("fault Ann * RefuseOpen"); }
  SUBCASE("silent") { standIn.Command("fault Ann profileResult Swallow"); }
  SignInAs(app::StandIn::EmailOf("Ann"));
  Reach(Page::Trouble);
  Do("click troubleRetryButton");
  ReachMenu();
}

TEST_CASE_FIXTURE(FrontDoor, "who starts while the server is away is let in when it is back, without a click") {
  GoToLogin();
  // Three refusals: the first leads to Trouble, and the further tries are made without a click
  // until one succeeds.
  standIn.Command("fault Ann * RefuseOpen 3");
  SignInAs(app::StandIn::EmailOf("Ann"));
  Reach(Page::Trouble);
  ReachMenu();
  clock.Advance(7200);  // now the session has to be renewed, too
  // With the old session run out, the launch depends on the pool as well. Its failure must count
  // as a server that is away, not as the end of the session, or the player would land on the login
  // page.
  standIn.Command("pool broken 5");
  Restart();
  Reach(Page::Trouble);
  ReachMenu();
}

TEST_CASE_FIXTURE(FrontDoor, "a session that ended while no server could be reached leads to the sign-in") {
  std::string address = app::StandIn::EmailOf("Ann");
  GoToLogin();
  SignInAs(address);
  ReachMenu();
  // A new password ends the session stored on the device, and the game isn't told. The short runs
  // keep the two requests in order, since the second needs the code that the first one sends.
  Auth::ForgotPasswordAsync(address);
  Run(0.2);
  Auth::ConfirmForgotPasswordAsync(address, Code(address), password);
  Run(0.2);
  // Enough refusals to keep the server away until the player is at Trouble or in a match. When it
  // is back, the dead session comes to light and the login page opens by itself.
  standIn.Command("fault Ann * RefuseOpen 9");
  Restart();
  Reach(Page::Trouble);
  SUBCASE("from behind the drawbridge") {}
  SUBCASE("out of the menu") {
    Do("click offlineButton; wait 1");
    match::GameManager::Instance().ReturnToMainMenu();
  }
  Reach(Page::Login);
}

TEST_CASE_FIXTURE(FrontDoor, "a game that still runs is resumed; no word of one leads on after a moment") {
  GoToLogin();
  // The server's word on a running game is held back. After 1.4 seconds the sign-in still waits
  // for it, and then goes on to the menu without.
  standIn.Command("fault Ann gameResume Swallow");
  SignInAs(app::StandIn::EmailOf("Ann"));
  Run(1.4);
  CHECK(engine::ActiveScene() == "SceneConnection");
  ReachMenu();
  network().match.JoinGame();
  standIn.AddPlayer("Bob").network.match.JoinGame();
  standIn.Settle();
  std::string gameId = network().CurrentGameId();
  // Two empty ids would be equal too, and the comparison at the end would then prove nothing.
  REQUIRE(!gameId.empty());
  Restart();
  RunUntil([] { return engine::ActiveScene() == "Game"; }, 3);
  CHECK(network().CurrentGameId() == gameId);
}

TEST_CASE_FIXTURE(FrontDoor, "a client that is too old can only quit") {
  Reach(Page::Welcome);
  // Raised by hand, as if the server had turned down the version. The sign-in must vanish, and
  // with it the match against the computer.
  network().account.OnVersionCheckResult.Raise(false, "9.1");
  Run(0.2);
  CHECK(Shows("9.1"));
  CHECK(!world().Find<LoginFlowPanel>());
  CHECK(!world().FindObject("offlineButton"));
}

TEST_CASE_FIXTURE(FrontDoor, "the terms want an age, the parents' consent of the young, and a tick") {
  AskToBeGuest();
  ReachTerms();
  // True if the click on continue left the window open with the given sentence. The toggles keep
  // their state from call to call, so the order counts: the tick is set along with the lowest age,
  // still set when the parents are asked for, and taken away by the second click on it. The cases
  // below therefore begin by setting it again.
  auto complains = [&](const std::string& clicks, std::string_view key) {
    Do(clicks + "; click continueButton");
    return Says(key) && TermsWindow::IsOpen();
  };
  CHECK(complains("", "legal.terms.need_age"));
  Do("click 15 ans ou plus");
  CHECK(!Says("legal.terms.need_age"));
  CHECK(complains("click Moins de 13 ans; click acceptToggle", "legal.terms.under_age"));
  CHECK(complains("click 13 ou 14 ans", "legal.terms.need_parents"));
  CHECK(complains("click parentToggle; click acceptToggle", "legal.terms.need_accept"));
  SUBCASE("recorded at the second try") {
    // The first try is turned down and the window stays. The second is recorded, which shows after
    // the restart: no terms in the way, and the age in the profile.
    standIn.Command("fault * termsResult Refuse");
    CHECK(complains("click acceptToggle", "legal.terms.failed"));
    Do("click continueButton");
    ReachMenu();
    Restart();
    ReachMenu();
    CHECK(network().profile.Cached().AgeBracket == "13-14");
  }
  SUBCASE("no answer lets the player through") {
    standIn.Command("fault * termsResult Swallow");
    // After 7.5 seconds the window is still saving. Then it gives up waiting, and the player gets
    // in without an answer.
    Do("click acceptToggle; click continueButton; wait 7.5");
    CHECK(Shows("ENREGISTREMENT..."));
    ReachMenu();
  }
  // To refuse is to sign out: neither the session nor the connection may outlast it.
  SUBCASE("refused") {
    Do("click refuseButton");
    Reach(Page::Login);
    CHECK(!Auth::IsAuthenticated());
    CHECK(!network().IsConnected());
  }
}

TEST_CASE("legal documents are in the player's language, and only an older acceptance asks again") {
  using menu::LegalDoc, menu::LegalLinks;
  RunningGame game({.player = ""});
  base::StoredSettings().SetText("Legal.BaseUrl", "https://x/legal/");
  // French documents have no language in their file name, the others carry it before the ending,
  // as in ".en.html".
  CHECK(LegalLinks::Url(LegalDoc::Terms) == "https://x/legal/cgu.html");
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::English);
  CHECK(LegalLinks::Url(LegalDoc::Notice) == "https://x/legal/mentions-legales.en.html");
  // Of these four versions just 0 asks again. A version above 1 counts as accepted, and so does
  // -1.
  for (int version : {-1, 0, 1, 2}) CHECK(TermsWindow::IsNeeded(version) == (version == 0));
}
