/*
 * Runs the menu's arrival and its plain buttons. On start it connects the lobby, invitation,
 * notice and draft parts to the network, then takes up what is waiting: a draft first, else the
 * lobby that the player was in, else the page he should return to after a match. Values handed
 * over from the match are taken out as they are read, so each works once. While the menu is shown,
 * every frame updates the online buttons and sends a player with an unfinished sign-in to the
 * connection scene.
 */
#include "menu/shell/scene/main_menu_controller.h"

#include "account/cognito_auth_service.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
#include "match/orchestration/online/online_match.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "menu/shell/destinations.h"
#include "menu/shell/map/building_choices.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/scene/game_scene.h"
#include "menu/sign_in/terms_window.h"
#include "net/account/player_profile.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/escape/escape_router.h"
#include "ui/loc/loc.h"
#include "ui/settings/settings_panel.h"
#include "ui/widgets/scene_transition.h"

namespace menu {

using match::GameManager, match::HandOffs, net::NetworkManager, ui::Loc;

namespace {

// Whoever played against the computer in the middle of it has no name yet, has agreed to no terms, or the server has
// said nothing of him. Others only hear there that their session has ended.
bool IsSignInUnfinished() {
  // Offline, a missing name or missing terms don't count, since the profile comes from the server.
  // A session that has ended is all that matters then.
  const NetworkManager& network = NetworkManager::Instance();
  if (!network.IsConnected()) return account::CognitoAuthService::HasSessionEnded();
  const auto& profile = network.profile.Cached();
  bool isKnown = profile.IsLoaded && !account::CognitoAuthService::Username().empty();
  // The terms are looked at only once the profile is loaded and a name is there, as the version
  // comes from that profile.
  return !isKnown || TermsWindow::IsNeeded(profile.TermsVersion);
}

// Who is at anything else when the server comes back isn't thrown out of it.
bool IsLookingAtMap() {
  const MenuNavigator* pages = MenuNavigator::Instance();
  // A page to go back from or a draft means that he is busy.
  if (!pages || pages->CanGoBack() || MenuStatus::IsDrafting()) return false;
  // The home page must also be the one that gets the keys, so an open window that takes them keeps
  // him here.
  return pages->homePage && ui::EscapeRouter::LeavesKeysTo(*pages->homePage);
}

}  // namespace

void MainMenuController::Created() {
  _instance = this;
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &MainMenuController::Greet);
  WhileAlive(account::CognitoAuthService::UsernameChanged, &MainMenuController::Greet);
  // Runs on each state entered, so the panel comes back by itself when a draft ends.
  WhileAlive(status->entered, [this](MenuState state) {
    SetActive(mainMenuPanel, state != MenuState::Draft);
    // A draft that he merely watches leaves the invitations up.
    bool isOwnDraft = state == MenuState::Draft && !NetworkManager::Instance().spectating.IsWatching();
    if (isOwnDraft && notices) notices->HideInvitations();
  });
}

// --- arriving ---

void MainMenuController::Started() {
  // The order counts. The parts listen before anything waiting is taken up, and a waiting draft
  // ends the arrival, so that no lobby or course page opens over it. RejoinLobby comes before
  // ReturnFromMatch because it may cancel the return.
  PlayMenuMusic();
  Listen();
  Greet();
  if (handOff && handOff->TakeWaitingDraft()) return OnEnteredIntoDraft.Raise();
  RejoinLobby();
  ReturnFromMatch();
}

// Each part may be missing from the scene; the others are connected all the same.
void MainMenuController::Listen() {
  NetworkManager& network = NetworkManager::Instance();
  if (lobbies) lobbies->ListenTo(network.lobby);
  if (invites) invites->ListenTo(network);
  if (notices) notices->ListenTo(network);
  if (handOff) handOff->ListenTo(network);
}

// Called again when the language or the name changes. Without a name the player is greeted by a
// general word.
void MainMenuController::Greet() {
  SetText(welcomeText, Loc::T("menu.welcome", SignedInName(Loc::T("code.mainmenucontroller.joueur"))));
}

void MainMenuController::Frame() {
  // Asked every frame, so the buttons follow the connection without an event of their own.
  for (Ref<Button> button : onlineButtons) SetInteractable(button, IsOnline());
  if (IsSignInUnfinished() && IsLookingAtMap()) ui::SceneTransition::Load(ui::SettingsPanel::ConnectionScene);
}

void MainMenuController::RejoinLobby() {
  NetworkManager& network = NetworkManager::Instance();
  std::optional<net::LobbyState> lobby = network.lobby.CurrentLobbyState();
  std::string cached = lobby ? base::Format("lobbyId={0}, players={1}, host={2}", lobby->lobbyId, lobby->players.size(),
                                            lobby->hostUserId)
                             : "NULL";
  base::LogInfo("[RematchDiag] MainMenu entry: cachedLobby=" + cached + ", localUser=" + network.UserId());
  // A lobby without an id counts as none. The connection is refreshed instead, and the page to
  // return to stays pending for ReturnFromMatch.
  if (!lobby || lobby->lobbyId.empty()) return network.RefreshConnectionForMenu();
  // He is back in a real lobby, so ReturnFromMatch must not open another one.
  HandOffs::Get().PendingReturnLobby.clear();
  if (lobbies) lobbies->Follow(*lobby);
  network.lobby.LobbyMarkPresent();
}

void MainMenuController::ReturnFromMatch() {
  MapNavigationHub* hub = MapNavigationHub::Instance();
  // Taken out before the conditions are checked, so a return that can't happen now doesn't come up
  // at a later visit.
  std::string lobby = std::exchange(HandOffs::Get().PendingReturnLobby, {});
  if (hub && hub->HasLobby() && !lobby.empty() && !IsSignInUnfinished()) {
    bool isOpenToAll = !ComingSoonChoicesSO::IsComingSoon(MapAction::OpenLobbyTDMulti);
    // While the tower-defence lobby is still marked as coming soon, "td_multi" falls through to
    // the duel lobby, as does any other word that isn't known here.
    if (lobby == "duel_bot") hub->OpenLobbyDuelBot();
    else if (lobby == "td_multi" && isOpenToAll) hub->OpenLobbyTDMulti();
    else hub->OpenLobbyDuel();
  }
  // The flag is lowered even if company in the lobby keeps the course page shut, so it can't open
  // it at the next arrival.
  bool isFromCourse = std::exchange(match::TowerDefenseFlow::PendingOpenTDPanel, false);
  if (isFromCourse && !NetworkManager::Instance().lobby.HasCompany()) Destinations::TryOpen(Destination::TDCourses);
}

// --- buttons ---

void MainMenuController::OnSoloClicked() {
  base::LogInfo("[MainMenuController] OnSoloClicked. SoundManager.Instance=OK");
  GameManager::Instance().Begin(match::GameMode::Solo);
}

void MainMenuController::OnPuzzleClicked() {
  // An empty puzzle catalogue gets a notice instead of a match with nothing to play.
  if (Destinations::IsFilled(Destination::Puzzles)) GameManager::Instance().Begin(match::GameMode::Puzzle);
  else Destinations::TellNotThere();
}

void MainMenuController::OnTDSoloClicked() {
  // Without a course page to open, the match begins directly.
  if (Destinations::TryOpen(Destination::TDCourses)) return;
  base::LogWarning("[Menu] TDCourseSelectPanel introuvable dans la scène → fallback scène Game.");
  GameManager::Instance().Begin(match::GameMode::TowerDefense);
}

void MainMenuController::OnMatchmakingClicked() {
  // Offline he is told so, and the state stays as it is, so the menu never shows a search that was
  // not asked for.
  if (!IsOnline()) return TellOffline();
  NetworkManager::Instance().match.JoinGame();
  SetState(MenuState::Matchmaking);
}

void MainMenuController::OnRidozClicked() { Destinations::Open(Destination::RidozSelection); }
void MainMenuController::OnFriendsButtonClicked() { Destinations::Open(Destination::Friends); }
void MainMenuController::ShowRanking() { Destinations::Open(Destination::Ranking); }
void MainMenuController::OnLogoutClicked() { ui::SignOutAndLeave(); }

}  // namespace menu
