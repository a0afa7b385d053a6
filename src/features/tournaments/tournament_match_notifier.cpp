/*
 * Follows tournament events and the player's waiting match, and answers with sounds, toasts, the
 * reward window or a match alert. Refresh is the centre: it reads the client's state anew and
 * hides the alert or shows it large or small, so it can be called at any moment. Events, scene
 * loads, the alert's buttons and a quarter-second tick in Frame all lead to it. A slower clock
 * asks for the tournament list while one of the player's tournaments is running or near its start.
 */
#include "features/tournaments/tournament_match_notifier.h"

#include "engine/objects/scenes.h"
#include "engine/text/rich_text.h"
#include "features/tournaments/registration.h"
#include "features/tournaments/tournament_panel.h"
#include "features/tournaments/tournament_reward_popup.h"
#include "match/end/match_end_screen.h"
#include "match/hud/game_hud.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "menu/lobby/surroundings.h"
#include "net/economy/economy_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/connection/server_questions.h"
#include "ui/escape/escape_router.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using match::TournamentClient, net::NetworkManager, ui::Loc, ui::SoundManager, ui::Sounds;

constexpr double lookSeconds = 0.25, pollSeconds = 10;

// Each game of a series has its own.
std::string Key(const TournamentClient::Lobby& lobby) {
  // Game 2 of match m3 in cup gives "cup/m3/2", so putting off one game doesn't silence the next.
  // No lobby gives an empty key.
  return lobby ? base::Format("{0}/{1}/{2}", lobby->tournamentId, lobby->match.matchId, lobby->match.gameNumber) : "";
}

bool MayCallSoon(const net::TournamentSummaryInfo& tournament) {
  // 15 minutes. A start that is already past gives a negative difference and still counts as soon,
  // so asking goes on until the status changes.
  constexpr std::int64_t soonMs = 900'000;
  if (!tournament.registered || tournament.eliminated) return false;
  return tournament.status == "running" ||
         (tournament.status == "registration" && tournament.startAt - TournamentClient::ServerNowMs() < soonMs);
}

// The game number is left out: a player who entered the lobby for game 1 is still inside for game
// 2 of the same match.
bool IsInside(const net::TournamentLobbyInfo& lobby) {
  TournamentClient::Lobby entered = TournamentClient::LobbyModeMatch();
  return entered && entered->tournamentId == lobby.tournamentId && entered->match.matchId == lobby.match.matchId;
}

void AnnounceStart(const std::string&, const std::string& name) {
  SoundManager::Sfx(&Sounds::tournamentStart);
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.tournament", "Tournoi"),
                              Loc::TOr("tournament.toast.started", "Le tournoi {0} commence !", name));
}

// Each tournament has a match of the same id.
bool IsOnBoard(const net::TournamentMatchResultInfo& result) {
  const core::GameState* game = match::InMatch() ? match::GameManager::Instance().CurrentState() : nullptr;
  // A game without tournament ids compares as an empty Name instead of failing.
  return game && game->TournamentId.value_or(base::Name()).Text() == result.tournamentId &&
         game->TournamentMatchId.value_or(base::Name()).Text() == result.match.matchId;
}

// Of a game that ended without a board, as when the opponent has left the draft, or the player was in another match
// and didn't come. A lobby shows it itself.
void AnnounceResult(const net::TournamentMatchResultInfo& result) {
  if (IsOnBoard(result) || TournamentClient::LobbyModeActive()) return;
  // The outcome is escaped so that characters in it aren't read as rich text tags.
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.tournament", "Tournoi"),
                              engine::EscapeRich(TournamentClient::OutcomeText(result)), false);
}

void AnnounceEnd(const net::TournamentFinishedInfo& info) {
  ui::ErrorToast::Hide();  // the last result's, which would lie over what was won
  TournamentRewardPopup::Show(info);
  // The prizes can change the balance, so it is asked for again.
  NetworkManager::Instance().economy.GetCurrency();
}

}  // namespace

void TournamentMatchNotifier::Created() {
  WhileAlive(TournamentClient::OnMatchReady, [this](const auto&) {
    SoundManager::Sfx(&Sounds::tournamentMatchReady);
    // A newly ready match overrides an earlier dismissal. This has to come before Refresh, which
    // compares the key to choose the large alert.
    _dismissedMatchKey.clear();
    Refresh();
  });
  WhileAlive(TournamentClient::OnActiveLobbyChanged, &TournamentMatchNotifier::Refresh);
  WhileAlive(TournamentClient::OnTournamentStarted, &AnnounceStart);
  WhileAlive(TournamentClient::OnMatchResult, &AnnounceResult);
  WhileAlive(TournamentClient::OnTournamentFinished, &AnnounceEnd);
  ui::AskServer(*this, &AskForTournaments);
  WhileAlive(world().scenes().loaded, [this](const std::string& scene, auto) { OnSceneLoaded(scene); });
}

void TournamentMatchNotifier::Frame() {
  // Called every frame, ahead of the tick's guard, as it keeps a clock of its own.
  KeepListFresh();
  if (engine::Time().realTime < _nextTick) return;
  _nextTick = engine::Time().realTime + lookSeconds;
  Refresh();
}

void TournamentMatchNotifier::KeepListFresh() {
  NetworkManager& network = NetworkManager::Instance();
  // Without a connection the clock stays where it is, so a check that is due runs on the first
  // frame after reconnecting.
  if (!network.IsConnected()) return;
  if (engine::Time().realTime < _nextPoll) return;
  // Moved on even if nothing is asked below, so the list is searched once in ten seconds and not
  // every frame.
  _nextPoll = engine::Time().realTime + pollSeconds;
  bool matters = TournamentClient::ActiveLobby() || std::ranges::any_of(TournamentClient::Tournaments(), MayCallSoon);
  // No list is asked for while the player has a current game.
  if (matters && network.CurrentGameId().empty()) AskForTournaments();
}

void TournamentMatchNotifier::OnSceneLoaded(const std::string& scene) {
  if (scene == "MainMenu") {
    AskForTournaments();
    if (TournamentClient::LobbyModeActive()) Start(OpenLobbySoon());
  }
  Refresh();
}

Sequence TournamentMatchNotifier::OpenLobbySoon() {
  co_await engine::NextFrame();
  co_await engine::NextFrame();
  // Lobby mode is tested again because it may have ended during the two frames of waiting.
  if (TournamentClient::LobbyModeActive()) TournamentClient::OpenLobbyPage();
}

// --- the alert ---

bool TournamentMatchNotifier::Build() {
  // The flag is set before the attempt, so a failed load isn't tried again at every tick. Later
  // calls only tell whether there is a view.
  if (std::exchange(_built, true)) return static_cast<bool>(_view);
  Ref<engine::Template> popup = engine::Load<engine::Template>(TournamentMatchPopupView::ResourcePath);
  // The template is used if it loads, otherwise the plain alert. Both are handled through
  // MatchAlertView from here on.
  Object* root = popup ? engine::Spawn(popup, object()) : engine::Spawn(PlainMatchAlertView::ResourcePath, object());
  _view = root ? root->Get<MatchAlertView>() : nullptr;
  if (!_view) return false;
  _view->Hide();
  WhileAlive(_view->OnGo, &TournamentMatchNotifier::GoToMatch);
  WhileAlive(_view->OnLater, &TournamentMatchNotifier::Dismiss);
  return true;
}

void TournamentMatchNotifier::Refresh() {
  TournamentClient::Lobby lobby = TournamentClient::ActiveLobby();
  const NetworkManager& network = NetworkManager::Instance();
  const match::GameManager& game = match::GameManager::Instance();
  bool isOnBoard = match::InMatch() && game.IsOnServer() && !game.IsLiveSpectator();  // until its last turn was shown
  // A current game counts as playing even before its board is there, but watching someone else's
  // doesn't.
  bool isPlaying = isOnBoard || (!network.CurrentGameId().empty() && !network.spectating.IsWatching());
  // The alert is hidden when no match waits, when the player is already in its lobby, or when he
  // has a game without a board on screen. On a board it stays, but small.
  if (!lobby || IsInside(*lobby) || (isPlaying && !match::InMatch())) {
    if (_view) _view->Hide();
    return;
  }
  if (!Build()) return;
  std::string key = Key(lobby), opponent = match::Opponent(*lobby, TournamentClient::LocalUserId()).pseudo;
  std::int64_t left = lobby->match.lobbyDeadline - TournamentClient::ServerNowMs();
  // The full length is the longest time left seen for this key. With 60,000 ms left and later
  // 45,000, it stays 60,000 and three quarters remain. A new key starts over from its own time
  // left, with a floor of 1000 ms that keeps the total above zero even when the deadline has
  // passed.
  _totalMs = std::max<std::int64_t>(left, std::exchange(_timedKey, key) == key ? _totalMs : 1000);
  bool isReadingResult = match::MatchEndScreen::IsOpen() || match::GameHUD::EndScreenShown();
  // Large only for a match not put off, and never over a result being read or a game in play.
  bool isLarge = key != _dismissedMatchKey && !isReadingResult && !isPlaying;
  _view->Show({*lobby, isLarge, left, _totalMs, opponent.empty() ? "?" : opponent,
               TournamentClient::FormatCountdown(left), isReadingResult});
}

void TournamentMatchNotifier::GoToMatch() {
  // If the client doesn't go to the match, the page and windows stay as they are.
  if (!TournamentClient::GoToMatch(TournamentClient::ActiveLobby())) return;
  if (TournamentPanel::IsOpenNow()) TournamentPanel::Instance().Hide();
  if (engine::ActiveScene() == "MainMenu") ui::EscapeRouter::CloseWindows();  // they would lie over the lobby
  Refresh();
}

void TournamentMatchNotifier::Dismiss() {
  // Marks this one game as put off. The alert isn't hidden by this: Refresh goes on showing it
  // small.
  _dismissedMatchKey = Key(TournamentClient::ActiveLobby());
  Refresh();
}

}  // namespace features
