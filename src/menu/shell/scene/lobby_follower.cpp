/*
 * Turns the lobby channel's events into the menu's state, the lobby's page and the plain player
 * list. A reported lobby goes through Follow, which compares it with the one in MenuStatus, stores
 * it, enters InLobby and opens the page if something worth a look has changed. Entering a state
 * raises an event that redraws the list, so the stored lobby has to be right before the state is
 * set. The buttons just send requests; what they lead to comes back as events.
 */
#include "menu/shell/scene/lobby_follower.h"

#include "engine/text/rich_text.h"
#include "menu/lobby/matchmaking_session.h"
#include "menu/shell/destinations.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"
#include "ui/escape/escape_router.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace menu {
namespace {

using net::NetworkManager, ui::Loc;

// Takes a pointer to a channel method, so that each button handler below is a single line.
void Send(void (net::LobbyChannel::*request)()) { (NetworkManager::Instance().lobby.*request)(); }

// A reason that isn't listed here ends in the general text that the lobby was disbanded.
std::string WhyDisbanded(std::string_view reason) {
  if (reason == "organizerDisconnected") return Loc::T("code.mainmenucontroller.l_organisateur_s_est_deconnecte");
  if (reason == "inviteExpired") return Loc::T("code.mainmenucontroller.l_invitation_a_expire");
  if (reason == net::LobbyChannel::Forgotten)
    return Loc::TOr("lobby.lost", "Connexion coupée : invite tes amis à nouveau.");
  if (reason == "kicked") return Loc::T("code.mainmenucontroller.vous_avez_ete_exclu_du_lobby");
  return Loc::T("code.mainmenucontroller.le_lobby_a_ete_dissous");
}

// What calls the player to the lobby from any page. Of a search that he lost alone a notice tells him.
bool IsNews(const net::LobbyState& before, const net::LobbyState& now) {
  // Compares id and presence alone, in the order of the list, so a player who gets ready is no
  // news.
  auto who = [](const net::LobbyPlayerInfo& player) { return std::pair(player.userId, player.present); };
  if (before.lobbyId != now.lobbyId || !std::ranges::equal(before.players, now.players, {}, who, who)) return true;
  // With the same lobby and players only the search is left to judge. Its start is news; its end
  // is news with two or more players, or if the session may end.
  if (before.isSearching == now.isSearching) return false;
  return now.isSearching || now.players.size() > 1 || MatchmakingSession::Instance().MayEnd();
}

}  // namespace

void LobbyFollower::Created() {
  // Without a status there is nothing to redraw from, so neither event is followed.
  if (!status) return;
  WhileAlive(status->entered, [this](MenuState) { RefreshPanel(); });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &LobbyFollower::RefreshPanel);
}

void LobbyFollower::ListenTo(net::LobbyChannel& lobbies) {
  WhileAlive(lobbies.OnLobbyJoined, [](auto&, auto&, bool isGuest) {
    if (!isGuest) ui::EscapeRouter::CloseWindows();  // the player is taken to a friend's lobby
  });
  WhileAlive(lobbies.OnLobbyUpdated, &LobbyFollower::Follow);
  WhileAlive(lobbies.OnLobbyRestored, [this, &lobbies](const net::LobbyState& lobby) {
    // If the known lobby searched and the restored one doesn't, the flag is lowered here first.
    // Follow then sees no change from true to false and doesn't bring the page up for it. A search
    // that still runs stays as it was.
    if (status->lobby) status->lobby->isSearching &= lobby.isSearching;  // a notice told its end as the line broke
    Follow(lobby);
    // Follows the lobby first, then tells the server that the player is here.
    lobbies.LobbyMarkPresent();
  });
  WhileAlive(lobbies.OnLobbyStartPending, &LobbyFollower::OnLobbyStartPending);
  WhileAlive(lobbies.OnLobbyDisbanded, &LobbyFollower::OnLobbyDisbanded);
  WhileAlive(lobbies.OnLobbyLeft, &LobbyFollower::ForgetLobby);
  WhileAlive(lobbies.OnMatchmaking,
             [this] { status->Say([] { return Loc::T("code.mainmenucontroller.en_attente_d_un_adversaire"); }); });
}

// Takes its own copy, since the presence of the players is changed before it is stored.
void LobbyFollower::Follow(net::LobbyState lobby) {
  // Who is back from a match has come. Whose line breaks hasn't gone.
  for (net::LobbyPlayerInfo& player : lobby.players) {
    // Presence sticks: a friend known as present who is now reported absent stays present, so
    // IsNews sees no change in him. The player himself counts as present in each report.
    auto wasThere = [&](const auto& known) { return known.userId == player.userId && known.present; };
    player.present |= player.userId == NetworkManager::Instance().UserId() ||
                      std::ranges::any_of(net::OrEmpty(status->lobby).players, wasThere);
  }
  // These three compare the old lobby with the new one and must be worked out before the old one
  // is overwritten.
  bool hasStoppedSearching = status->lobby && status->lobby->isSearching && !lobby.isSearching;
  bool isNews = !status->lobby || IsNews(*status->lobby, lobby);
  // From one player to two outside a search, for example, a guest has come. The first report of a
  // lobby doesn't count, as there is nothing to compare it with.
  bool hasGuestCome = status->lobby && !lobby.isSearching && lobby.players.size() > status->lobby->players.size();
  // Stored before the state is entered, because RefreshPanel runs on that event and reads it.
  status->lobby = lobby;
  status->SetState(MenuState::InLobby);
  // RefreshPanel returns early once the search is over and leaves the old rows, so they are
  // removed here.
  if (hasStoppedSearching) ClearReadyIndicators();
  if (hasGuestCome) Destinations::MakeRoom();
  if (isNews) NavigateToLobbyPage();
}

void LobbyFollower::NavigateToLobbyPage() {
  MenuNavigator* navigator = MenuNavigator::Instance();
  // Opens nothing during a draft or while the page is already active, so it can be called again at
  // no cost.
  if (navigator && status->State() != MenuState::Draft && !IsPageOpen()) navigator->OpenPageAsRoot(lobbyPageName);
}

bool LobbyFollower::IsPageOpen() const {
  MenuNavigator* navigator = MenuNavigator::Instance();
  return navigator && navigator->IsPageActive(lobbyPageName);
}

void LobbyFollower::OnLobbyStartPending(const std::vector<std::string>& missing) {
  // Holds its own copy of the names, because the line may be worded again after the event is over,
  // when the language changes.
  status->Say([missing] {
    std::string names = base::Join(missing, ", ");
    // No names give a text about the other player, one name the singular and two or more the
    // plural.
    if (missing.empty()) return Loc::T("code.mainmenucontroller.en_attente_que_l_autre_joueur_revienne_au");
    if (missing.size() == 1) return Loc::T("code.mainmenucontroller.en_attente_que_0_revienne_au_lobby", names);
    return Loc::T("code.mainmenucontroller.en_attente_que_0_reviennent_au_lobby", names);
  });
}

void LobbyFollower::ForgetLobby() {
  // Emptied before the state is set, so that those who hear of the new state find no lobby any
  // more.
  status->lobby.reset();
  status->SetState(MenuState::Default);
}

void LobbyFollower::OnLobbyDisbanded(const std::string& reason) {
  // Has to be read before ForgetLobby empties the lobby. No lobby at all counts as zero players
  // and so as alone.
  bool wasAlone = net::OrEmpty(status->lobby).players.size() < 2;
  ForgetLobby();
  if (reason == net::LobbyChannel::Forgotten && wasAlone) return;  // his next click opens another one
  ui::SoundManager::Sfx(&ui::Sounds::lobbyDisbanded);
  // Comes after ForgetLobby, since entering Default clears the line and would wipe this warning.
  status->Warn(Loc::TOr("toast.title.lobby", "Lobby fermé"), WhyDisbanded(reason));
}

// --- the list of players ---

void LobbyFollower::RefreshPanel() {
  const net::LobbyState& lobby = net::OrEmpty(status->lobby);
  // All three must hold, so the panel goes away as soon as the search ends or another state is
  // entered.
  bool isShown = status->State() == MenuState::InLobby && lobby.gameMode == "TDMultiplayer" && lobby.isSearching;
  SetActive(lobbyPanel, isShown);
  if (!isShown) return;
  SetText(lobbyTitleText, Loc::T("ui.td_multiplayer"));
  SetText(lobbyPlayerCountText, base::Format("{0}/{1}", lobby.players.size(), lobby.maxPlayers));
  // Removes the rows of the last drawing and sets the button back to "ready". The loop changes it
  // to "not ready" if the player himself is ready.
  ClearReadyIndicators();
  for (const net::LobbyPlayerInfo& player : lobby.players) {
    if (player.isReady && player.userId == NetworkManager::Instance().UserId())
      SetText(readyButtonText, Loc::T("code.mainmenucontroller.pas_pret"));
    // Without a container there are no rows, but the loop goes on, as the button's text depends on
    // it too.
    Object* row = playerListContainer ? Clone(playerRow, playerListContainer) : nullptr;
    if (!row) continue;
    row->SetActive(true);
    // The name is escaped because this text reads tags, as the colour of the check mark shows.
    // Otherwise a name with a tag in it could change how the row looks.
    SetText(row->InChildren<Text>(), engine::EscapeRich(player.username) +
                                         (player.userId == lobby.hostUserId ? " ★" : "") +
                                         (player.isReady ? " <color=#66FF66>✓</color>" : ""));
    _playerEntries.emplace_back(row);
  }
}

void LobbyFollower::ClearReadyIndicators() {
  // The list is emptied by the exchange before the rows are destroyed, so no entry is left that
  // points to a destroyed row.
  for (Ref<Object> row : std::exchange(_playerEntries, {})) Destroy(row);
  SetText(readyButtonText, Loc::T("code.mainmenucontroller.pret"));
}

void LobbyFollower::OnReadyClicked() { Send(&net::LobbyChannel::LobbyReady); }
void LobbyFollower::OnSearchPlayersClicked() { Send(&net::LobbyChannel::LobbySearch); }
void LobbyFollower::OnLeaveLobbyClicked() { Send(&net::LobbyChannel::LeaveLobby); }

}  // namespace menu
