/*
 * Leads from sign-in to the main menu or into a running game, as a chain of events. Signing in
 * connects, the connection brings the version check, and that leads to AskForPlayer. The profile
 * then leads to ResumeGame, to a guest setup or to the choice of a name, and the last two come
 * back to AskForPlayer. AwaitServer starts a timer that ends in ShowTrouble; AwaitPlayer stops it
 * when it is the player's turn. With a _flow the older panels are switched off, and KnockAgain
 * keeps trying to reconnect.
 */
#include "menu/sign_in/connection_controller.h"

#include "account/cognito_auth_service.h"
#include "engine/app/device.h"
#include "engine/text/rich_text.h"
#include "menu/sign_in/first_match_offer.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/login_flow_panel.h"
#include "menu/sign_in/terms_window.h"
#include "net/account/account_channel.h"
#include "net/account/player_profile.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace menu {
namespace {

using net::NetworkManager, ui::Loc;
using Auth = account::CognitoAuthService;

// The store is fixed when the program is built; a value other than these two gets the general
// text.
std::string UpdateRequiredText(const std::string& minVersion) {
  constexpr std::string_view store = QUENVALE_STORE;
  if (store == "steam") return Loc::T("code.connectioncontroller.maj_requise_steam", minVersion);
  if (store == "play") return Loc::T("code.connectioncontroller.maj_requise_play", minVersion);
  return Loc::T("code.connectioncontroller.mise_a_jour_requise_nversion_minimum_0", minVersion);
}

void LoadMainMenu() {
  ui::SoundManager::Instance().PlayMenuMusic();
  ui::SceneTransition::Load("MainMenu");
}

}  // namespace

void ConnectionController::Created() {
  _flow = LoginFlowPanel::CreateInScene(authPanel ? authPanel->object().Parent() : nullptr);
  if (_flow) {
    for (engine::Part older : {engine::Part(authPanel), engine::Part(usernamePanel), engine::Part(statusText)})
      SetActive(older, false);
    WhileAlive(_flow->OnAuthenticated, &ConnectionController::OnAuthenticated);
    WhileAlive(_flow->OnPseudoChosen, [this](const std::string&) { AskForPlayer(); });
    WhileAlive(_flow->OnRetry, [this] { Retry(); });
  } else if (authPanel) {
    WhileAlive(authPanel->OnAuthenticated, [this](const auto&, const auto&) { OnAuthenticated(); });
  }
  if (usernamePanel) WhileAlive(usernamePanel->OnUsernameSet, [this](const std::string&) { AskForPlayer(); });
  WhenClicked(quitButton, *this, &engine::Quit);
  WhenClicked(offlineButton, *this, &ConnectionController::PlayOffline);
}

void ConnectionController::Started() {
  SetActive(usernamePanel, false);
  SetActive(updateRequiredPanel, false);
  NetworkManager& network = NetworkManager::Instance();
  WhileAlive(network.connection.OnConnected,
             [this] { AwaitServer(Loc::T("code.connectioncontroller.verification_de_la_version")); });
  // An error counts only while a step waits for the server. ShowTrouble stops that timer, so
  // failed knocks don't set off ShowTrouble again.
  WhileAlive(network.connection.OnError, [this](const std::string&) {
    if (_waitingForServer.IsRunning()) ShowTrouble();
  });
  WhileAlive(network.account.OnVersionCheckResult, &ConnectionController::OnVersionCheckResult);
  WhileAlive(network.account.OnProfileResult, &ConnectionController::OnProfileResult);
  WhileAlive(network.account.OnGuestSetupResult, &ConnectionController::OnGuestSetupResult);
  WhileAlive(network.match.OnGameResume, &ConnectionController::OnGameResume);
  // Comes after the subscriptions, so that whatever the flow sets off finds its listeners in
  // place.
  if (_flow) _flow->BeginConnectionFlow();
  TellOfKeyring();
}

// --- the steps ---

void ConnectionController::OnAuthenticated() {
  SetActive(authPanel, false);
  TellOfKeyring();  // it may have refused the tokens
  AwaitServer(Loc::T("connection.connecting"));
  NetworkManager& network = NetworkManager::Instance();
  if (network.IsConnected()) network.Disconnect();  // an open connection would never report its version again
  network.Connect(Auth::IdToken());
}

void ConnectionController::OnVersionCheckResult(bool compatible, const std::string& minVersion) {
  // The chain stops here for an incompatible version: the profile is not asked for.
  if (!compatible) return ShowUpdateRequired(minVersion);
  AskForPlayer();
}

// Anew once he has a name: with that come the profile, what he wears and his first champions.
void ConnectionController::AskForPlayer() {
  AwaitServer(Loc::T("code.connectioncontroller.chargement_du_profil"));
  NetworkManager& network = NetworkManager::Instance();
  network.account.GetProfile();
  network.ownership.RefreshOwnership();
}

// A profile with an empty name counts as having none. A guest is then given an account by
// GuestSetup, and anybody else is asked for a name.
void ConnectionController::OnProfileResult(const net::Text& username, bool hasProfile) {
  NetworkManager& network = NetworkManager::Instance();
  if (hasProfile && !net::IsEmpty(username)) {
    Auth::SetUsername(*username);
    network.ownership.SanitizeUnownedCosmetics();
    GoToGameOrMainMenu();
  } else if (Auth::IsGuestSession()) {
    AwaitServer(Loc::TOr("login.guest_creating", "Création de ton compte invité..."));
    network.account.GuestSetup();
  } else {
    AskForPseudo();
  }
}

void ConnectionController::OnGuestSetupResult(bool success, const net::Text& username) {
  // A guest whose account could not be set up chooses a name like any other player.
  if (!success) return AskForPseudo();
  Auth::SetUsername(net::OrEmpty(username));
  AskForPlayer();
}

void ConnectionController::GoToGameOrMainMenu() {
  // The wait for a running game has a shorter limit of its own, which ends in the main menu and
  // not in ShowTrouble.
  _waitingForServer.Stop();
  NetworkManager& network = NetworkManager::Instance();
  if (!network.IsConnected()) return GoToMainMenu();
  _wasInGame = !network.match.RememberedActiveGameId().empty();
  // Waits 5 seconds if a game is remembered, else 1.5. The timer starts before the request because
  // OnGameResume ignores an answer that comes while it isn't running.
  _waitingForResume.Restart(*this, ResumeTimeout(_wasInGame ? ResumeWaitWithRememberedGameSeconds : ResumeWaitSeconds));
  network.match.ResumeGame();
}

engine::Sequence ConnectionController::ResumeTimeout(double seconds) {
  co_await engine::RealSeconds(seconds);
  GoToMainMenu();
}

// A game that was found is with the orchestrator already, who changes the scene.
void ConnectionController::OnGameResume(bool found) {
  // After the timeout the way to the main menu has been taken already, so a late answer must not
  // take it again.
  if (!_waitingForResume.IsRunning()) return;
  _waitingForResume.Stop();
  if (found) return SetStatus(Loc::TOr("connection.resuming_game", "Retour dans ta partie en cours..."));
  GoToMainMenu();
  if (!_wasInGame) return;
  ui::ErrorToast::ShowMessage(Loc::T("toast.title.game_over"), NetworkManager::Instance().match.HowItEnded());
}

void ConnectionController::GoToMainMenu() {
  NetworkManager& network = NetworkManager::Instance();
  if (!TermsWindow::IsNeeded(network.profile.Cached().TermsVersion)) return LoadMainMenu();
  auto& profile = network.profile.Edit();
  AwaitPlayer();
  // The first flag is true while no age bracket is stored, the second if a terms version above 0
  // is: a profile with neither gives true and false. The menu loads only from the callback.
  TermsWindow::Show(profile.AgeBracket.empty(), profile.TermsVersion > 0, [&profile] {
    profile.TermsVersion = LegalLinks::CurrentTermsVersion;  // even if the server hasn't heard of it
    LoadMainMenu();
  });
}

// --- what the player sees meanwhile ---

void ConnectionController::SetStatus(const std::string& message) {
  // An empty message clears the older status text but leaves the flow's page as it is.
  if (!_flow) SetText(statusText, message);
  else if (!message.empty()) _flow->ShowLoading(message);
}

void ConnectionController::AwaitServer(const std::string& status) {
  SetStatus(status);
  // Restarted for each step, so a step gets the full 15 seconds however long the one before took.
  _waitingForServer.Restart(*this, LosePatience());
}

void ConnectionController::AwaitPlayer() {
  _waitingForServer.Stop();
  SetStatus("");
}

engine::Sequence ConnectionController::LosePatience() {
  co_await engine::RealSeconds(StepSeconds);
  ShowTrouble();
}

// With a flow, its trouble page stays up while KnockAgain tries to reconnect. Without one, the
// older sign-in panel comes back with the outage text, and nothing knocks.
void ConnectionController::ShowTrouble() {
  AwaitPlayer();
  if (_flow) {
    _flow->ShowTrouble();
    _knocking.Restart(*this, KnockAgain());
    return;
  }
  SetActive(authPanel, true);
  if (authPanel) authPanel->SetStatus(OutageText());
}

// Nobody has to press anything when the server is back. The page stays until then.
engine::Sequence ConnectionController::KnockAgain() {
  while (true) {
    co_await engine::RealSeconds(KnockSeconds);
    // Knock disconnects first, so an attempt that is still opening gets 15 more seconds before it
    // is broken off. Knocks are thus at least 5 seconds apart, or 20 after a slow attempt.
    if (NetworkManager::Instance().connection.IsOpening()) co_await engine::RealSeconds(StepSeconds);
    if (!_flow->IsInTrouble()) co_return;
    Knock();
  }
}

engine::Task<> ConnectionController::Knock() {
  NetworkManager::Instance().Disconnect();
  co_await Auth::RefreshSessionAsync();
  // Asked again because the player may have moved on while the session was being refreshed. If a
  // connection then succeeds, OnConnected takes up the chain at the version check.
  if (!_flow->IsInTrouble()) co_return;
  if (Auth::HasSessionEnded()) _flow->BeginConnectionFlow();  // guests get a new one
  else NetworkManager::Instance().Connect(Auth::IdToken());
}

// Unlike Knock, it shows the loading text at once and goes through OnAuthenticated, which starts
// the timer for the server again.
engine::Task<> ConnectionController::Retry() {
  NetworkManager::Instance().Disconnect();
  SetStatus(Loc::T("connection.connecting"));
  co_await Auth::RefreshSessionAsync();  // the token may have been the trouble; if the pool is away, it may still do
  OnAuthenticated();
}

void ConnectionController::ShowUpdateRequired(const std::string& minVersion) {
  AwaitPlayer();
  SetActive(_flow, false);
  SetActive(offlineButton, false);
  SetActive(updateRequiredPanel, true);
  // Placed last among its siblings, so that they don't cover it.
  if (updateRequiredPanel) updateRequiredPanel->MoveLast();
  // The version comes from the server's answer and is escaped, so that tags in it aren't read.
  SetText(updateRequiredText, UpdateRequiredText(engine::EscapeRich(minVersion)));
}

void ConnectionController::AskForPseudo() {
  AwaitPlayer();
  if (_flow) _flow->ShowPseudo();
  else SetActive(usernamePanel, true);
}

void ConnectionController::PlayOffline() {
  NetworkManager::Instance().Disconnect();
  auto playMatch = [] { ui::SceneTransition::Load("Game"); };
  // The offer takes the match along and starts it from its own button; if no offer is shown, the
  // match starts right away.
  if (!FirstMatchOffer::TryShow(playMatch)) playMatch();
}

engine::Task<> ConnectionController::TellOfKeyring() { SetActive(keyringNote, !co_await Auth::OutlivesRunAsync()); }

}  // namespace menu
