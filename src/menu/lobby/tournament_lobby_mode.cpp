/*
 * Turns the ordinary lobby page into the waiting room of a tournament match, and back. Enter hides
 * the ordinary controls, connects the named handlers and joins; Frame then keeps the countdown and
 * the messages to the server going until Leave undoes the connections. The match itself is read
 * anew through Current at each use, and nearly everything does nothing without one. A click on
 * ready is shown at once as a wish, which the server's next state for this match replaces.
 */
#include "menu/lobby/tournament_lobby_mode.h"

#include "base/text.h"
#include "engine/text/rich_text.h"
#include "match/tournament/tournament_records.h"
#include "menu/lobby/identities.h"
#include "menu/lobby/surroundings.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "net/lobby/tournament_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace menu {
namespace {

using match::TournamentClient, net::TournamentLobbyInfo, ui::Loc;

constexpr double tickSeconds = 0.25, pingSeconds = 3, infoSeconds = 10;
constexpr std::int64_t overdueMs = 1500;

// Counts on from now and not from the missed moment, so a long frame brings one call and no burst.
// With next at 10, an interval of 0.25 and the time at 10.1, it is due, and next becomes 10.35.
bool IsDue(double& next, double interval) {
  if (engine::Time().realTime < next) return false;
  next = engine::Time().realTime + interval;
  return true;
}

}  // namespace

TournamentLobbyMode::Lobby TournamentLobbyMode::Current() const { return TournamentClient::LobbyModeMatch(); }

// The next drawing of an ordinary lobby brings back what is hidden here.
void TournamentLobbyMode::Enter(LobbyPageView& view) {
  _view = &view;
  _wishedReady.reset();
  for (Part ordinary : {Part(view.gameModeButtonsContainer), Part(view.customGamePanel), Part(view.matchSettings),
                        Part(view.allowBotToggle), Part(view.modeRail)})
    SetActive(ordinary, false);
  // The first slot stays, for the opponent.
  for (std::size_t i = 0; i < view.inviteSlots.size(); ++i) SetActive(view.inviteSlots[i], i == 0);
  view.EndSearch();
  SetActive(view.tournamentHeader, true);
  // The names of these connections must match the list in Leave. One left connected would still
  // call into this mode after _view is gone.
  view.WhileAlive(
      TournamentClient::OnLobbyState, [this](auto& lobby) { OnLobbyState(lobby); }, "tournament lobby");
  view.WhileAlive(
      TournamentClient::OnLobbyError,
      [](const std::string& error) { base::LogWarning("[LobbyPage] Lobby de tournoi : " + error); },
      "tournament error");
  view.WhileAlive(  // each game of a series asks anew who is there
      TournamentClient::OnMatchReady, [this](auto&) { Send("join"); }, "tournament call");
  view.WhileAlive(  // to the server, who was away isn't ready any more
      net::NetworkManager::Instance().connection.OnConnected,
      [this] {
        if (Lobby lobby = Current(); lobby && IsReady(*lobby)) Send("ready");
      },
      "tournament line");
  Send("join");
  // Holds back the first ping for 3 seconds, even if the deadline has already passed.
  _nextPing = engine::Time().realTime + pingSeconds;
  Show();
}

void TournamentLobbyMode::Leave(bool sendLeave) {
  // Emptying _view first turns IsOn off and makes a second call return at once.
  Ref<LobbyPageView> view = std::exchange(_view, nullptr);
  if (!view) return;
  for (const char* key : {"tournament lobby", "tournament error", "tournament call", "tournament line"})
    view->Disconnect(key);
  // Send finds its address through Current, so the match must still be set here.
  if (sendLeave) Send("leave");
  if (view->playButton) view->playButton->SetLabelOverride(std::nullopt);
  SetActive(view->tournamentHeader, false);
}

void TournamentLobbyMode::Send(const char* op) const {
  if (Lobby lobby = Current())
    net::NetworkManager::Instance().tournaments.TournamentLobby(lobby->tournamentId, lobby->match.matchId, op);
}

void TournamentLobbyMode::ToggleReady() {
  Lobby lobby = Current();
  if (!lobby || lobby->match.status != "lobby") return;
  // If the server has him as not ready, the first click wishes true and sends "ready"; a second
  // click before the answer starts from that wish and sends "unready".
  _wishedReady = !IsReady(*lobby);
  Send(*_wishedReady ? "ready" : "unready");
  Show();
}

bool TournamentLobbyMode::IsReady(const TournamentLobbyInfo& lobby) const {
  return _wishedReady.value_or(match::Me(lobby, OwnUserId()).ready);
}

// After the deadline a ping makes the server decide.
void TournamentLobbyMode::Frame() {
  Lobby lobby = Current();
  if (!lobby) return;
  if (IsDue(_nextTick, tickSeconds)) ShowPlayButton();
  // The grace of 1500 ms lets the server end the wait by itself. With a deadline of 100000, the
  // time 101500 isn't overdue yet, but 101501 is.
  bool isOverdue =
      lobby->match.status == "lobby" && lobby->match.lobbyDeadline < TournamentClient::ServerNowMs() - overdueMs;
  // IsDue moves its timer, so it is asked only once the match is overdue. Between two pings the
  // info may still go out, but never both in one frame.
  if (isOverdue && IsDue(_nextPing, pingSeconds)) Send("ping");
  else if (IsDue(_nextInfo, infoSeconds)) Send("info");
}

void TournamentLobbyMode::OnLobbyState(const TournamentLobbyInfo& told) {
  Lobby lobby = Current();
  // News of another match or tournament must not touch this page or the wish.
  if (!lobby || told.match.matchId != lobby->match.matchId || told.tournamentId != lobby->tournamentId) return;
  _wishedReady.reset();
  if (told.match.status != "done") return Show();
  TournamentClient::ExitLobbyMode(false);
  // The match is done, so the server needs no "leave"; the handlers go before the page does.
  Leave(false);
  if (MenuNavigator* navigator = MenuNavigator::Instance()) navigator->GoBack();
  if (LobbySurroundings::showTournament) LobbySurroundings::showTournament(lobby->tournamentId);
}

// --- drawing ---

void TournamentLobbyMode::Show() {
  Lobby lobby = Current();
  if (!lobby) return;
  if (Ref<LobbySlotUI> slot = _view->mainSlot) {
    const net::TournamentLobbyPlayerInfo& me = match::Me(*lobby, OwnUserId());
    slot->SetLocalPlayer();
    // Takes the wish into account, so the mark follows the click and not the server's answer.
    SetActive(slot->readyIndicator, IsReady(*lobby));
    slot->SetRecord(me.wins, me.losses);
  }
  if (!_view->inviteSlots.empty()) ShowOpponent(*_view->inviteSlots[0], match::Opponent(*lobby, OwnUserId()));
  ShowHeader(*lobby);
  ShowPlayButton();
}

void TournamentLobbyMode::ShowOpponent(LobbySlotUI& slot, const net::TournamentLobbyPlayerInfo& opponent) {
  slot.SetOccupied({opponent, opponent.userId, opponent.pseudo, opponent.ready, opponent.present, 1}, false);
  // This comes after SetOccupied, to replace the plain name it was given.
  if (!opponent.present)
    SetText(slot.userName, Loc::TOr("tournament.lobby.absent", "{0}\n(pas encore là)", opponent.pseudo));
  slot.SetRecord(opponent.wins, opponent.losses);
}

void TournamentLobbyMode::ShowHeader(const TournamentLobbyInfo& lobby) {
  std::string score;
  // A single game has no score to show. In a series, game 2 at one win to none adds " · Game 2 · 1
  // - 0".
  if (lobby.match.bo >= 2)
    score = " · " + Loc::TOr("tournament.lobby.score", "Game {0} · {1} - {2}", lobby.match.gameNumber,
                             match::MyScore(lobby, OwnUserId()), match::OpponentScore(lobby, OwnUserId()));
  SetText(_view->tournamentHeader,
          base::Format("{0}\n<size=70%><color=#EEF1F6>{1} · BO{2}{3}</color></size>",
                       engine::EscapeRich(match::DisplayName(lobby)), match::StageLabel(lobby), lobby.match.bo, score));
}

void TournamentLobbyMode::ShowPlayButton() {
  Lobby lobby = Current();
  Ref<PlayButtonController> button = _view->playButton;
  if (!lobby || !button) return;
  // The state is changed only when it differs, though this runs four times a second for the
  // countdown.
  bool isInactive = button->CurrentState() == PlayButtonController::State::Inactive;
  if (lobby->match.status == "ingame") {
    button->SetLabelOverride(Loc::TOr("tournament.lobby.starting", "LANCEMENT..."));
    if (!isInactive) button->SetInactive();
    return;
  }
  std::string label =
      IsReady(*lobby) ? Loc::TOr("tournament.lobby.ready_on", "PRÊT ✓") : Loc::TOr("tournament.lobby.ready", "PRÊT");
  button->SetLabelOverride(
      label + "  " + TournamentClient::FormatCountdown(lobby->match.lobbyDeadline - TournamentClient::ServerNowMs()));
  if (isInactive) button->SetActive();
}

}  // namespace menu
