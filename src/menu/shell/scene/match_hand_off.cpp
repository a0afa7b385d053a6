#include "menu/shell/scene/match_hand_off.h"

#include "engine/objects/world.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/online_match.h"
#include "menu/shell/scene/draft_intro.h"
#include "menu/shell/scene/game_scene.h"
#include "menu/shell/social_windows.h"
#include "net/lobby/draft_channel.h"
#include "net/match/match_channel.h"
#include "net/match/participants.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/escape/escape_router.h"
#include "ui/loc/loc.h"

namespace menu {
namespace {

using engine::Inactive, match::GameManager, match::HandOffs, net::NetworkManager, ui::Loc;
using State = base::Shared<core::GameState>;

bool IsInDraft(const State& state) { return state && match::IsInDraft(*state); }

HandOffs::PlayerIds IdsOf(const core::GameState& state) {
  HandOffs::PlayerIds ids;
  for (const core::Player& player : state.Players) ids.push_back(player.Id.String());
  return ids;
}

void HandOver(const std::string& gameId, const HandOffs::PlayerIds& playerIds, const State& state) {
  HandOffs::PendingOnlineGameId = gameId;
  HandOffs::PendingOnlinePlayerIds = playerIds;
  HandOffs::PendingOnlineGameState = state;
}

}  // namespace

void MatchHandOff::ListenTo(NetworkManager& network) {
  WhileAlive(network.match.OnGameStart, &MatchHandOff::OnNetworkGameStart);
  WhileAlive(network.match.OnTDMultiGameStart, [](auto& gameId, auto& playerIds, auto& boards, const State& state) {
    if (GameManager::Instance()) return;
    HandOver(gameId, playerIds, state);
    HandOffs::PendingMultiboardState = boards;
    LoadGameAs(match::GameMode::TDMultiplayer);
  });
  WhileAlive(network.draft.OnDraftComplete, &MatchHandOff::OnNetworkDraftComplete);
  WhileAlive(network.draft.OnDraftForfeit, &MatchHandOff::OnNetworkDraftForfeit);
  WhileAlive(network.match.OnGameEnd, &MatchHandOff::OnNetworkGameEnd);
  WhileAlive(network.spectating.OnSpectateStart, &MatchHandOff::OnNetworkSpectateStart);
  WhileAlive(network.spectating.OnSpectateEnded, &MatchHandOff::OnNetworkSpectateEnded);
}

void MatchHandOff::ListenToOrchestrator() {
  if (GameManager* game = GameManager::Instance())
    WhileAlive(game->OnDraftStarting,
               [this](const std::string& gameId, const core::GameState& state) { BeginDraft(gameId, state, false); });
}

bool MatchHandOff::TakeWaitingDraft() {
  std::string gameId;
  State state;
  if (HandOffs::TryConsumePendingDraftHandoff(gameId, state)) {
    BeginDraft(gameId, state, HandOffs::ConsumePendingDraftIsResume());
    return true;
  }
  if (!IsInDraft(HandOffs::PendingSpectateState)) return false;
  WatchDraft({std::exchange(HandOffs::PendingSpectateGameId, {}), std::exchange(HandOffs::PendingSpectatePlayerIds, {}),
              std::exchange(HandOffs::PendingSpectateSlot0PlayerId, {})},
             std::exchange(HandOffs::PendingSpectateState, {}));
  return true;
}

// --- beginnings ---

void MatchHandOff::OnNetworkGameStart(const std::string& gameId, const PlayerIds& playerIds, const State& state) {
  if (GameManager::Instance()) return;
  if (IsInDraft(state)) return BeginDraft(gameId, state, false);
  HandOver(gameId, playerIds, state);
  match::LoadGameScene();
}

void MatchHandOff::OnNetworkSpectateStart(const std::string& gameId, const PlayerIds& playerIds, const State& state,
                                          const net::Text& slot0PlayerId) {
  Watched watched{gameId, playerIds, net::OrEmpty(slot0PlayerId)};
  if (IsInDraft(state)) return WatchDraft(watched, state);
  if (GameManager::Instance()) return;
  if (!state) return base::LogError("[Spectate] Null state received in MainMenu");
  _watched = watched;
  LoadAsSpectator(watched, state);
}

void MatchHandOff::LoadAsSpectator(const Watched& watched, const State& state) {
  HandOffs::PendingSpectateGameId = watched.gameId;
  HandOffs::PendingSpectatePlayerIds = watched.playerIds;
  HandOffs::PendingSpectateState = state;
  HandOffs::PendingSpectateSlot0PlayerId = watched.slot0PlayerId;
  match::LoadGameScene();
}

void MatchHandOff::WatchDraft(Watched watched, const State& state) {
  _delayedLoad.Stop();
  if (watched.playerIds.empty()) watched.playerIds = IdsOf(*state);
  if (watched.slot0PlayerId.empty() && !watched.playerIds.empty()) watched.slot0PlayerId = watched.playerIds.front();
  _watched = watched;
  SocialWindows::Get().HideFriends();
  BeginDraft(watched.gameId, state, false);
}

void MatchHandOff::BeginDraft(const std::string& gameId, const State& state, bool isResume) {
  status->SetState(MenuState::Draft);
  ui::EscapeRouter::CloseWindows();  // its clock runs
  SetActive(draftSceneRoot, true);
  _intro.Restart(*this, DraftIntro::Play({.gameId = gameId,
                                          .state = state,
                                          .isResume = isResume,
                                          .watchedFrom = _watched ? net::Text(_watched->slot0PlayerId) : std::nullopt,
                                          .quitWatching = [this] { OnSpectatorQuitDraft(); },
                                          .versusScreen = world().Find<MatchAnnouncement>(Inactive::Include),
                                          .draftScreen = world().Find<DraftScreen>(Inactive::Include),
                                          .crossFadeDuration = crossFadeDuration}));
}

bool MatchHandOff::TryGetDraftSpectate(const std::string& gameId, std::string& slot0PlayerId) const {
  slot0PlayerId = _watched ? _watched->slot0PlayerId : "";
  return _watched && (gameId.empty() || _watched->gameId.empty() || gameId == _watched->gameId);
}

// --- a draft that is complete ---

void MatchHandOff::OnNetworkDraftComplete(const State& state) {
  if (!state) return;
  const std::string& userId = NetworkManager::Instance().UserId();
  if (std::string seat; _watched) {
    if (!TryGetDraftSpectate(state->GameId.String(), seat)) return;
    auto* screen = world().Find<DraftScreen>(Inactive::Include);
    if (screen && state->Draft) screen->ApplyDraftState(state->Draft);
  } else if (!state->Players.empty() && !userId.empty() && !state->GetPlayer(userId)) {
    return;
  }
  if (!GameManager::Instance()) _delayedLoad.Restart(*this, LoadAfterShowcase(state));
}

// Whatever ends the draft meanwhile stops this, too.
Sequence MatchHandOff::LoadAfterShowcase(State state) {
  co_await engine::RealSeconds(match::OnlineMatch::DraftShowcaseSeconds);
  std::string gameId = state->GameId.String();
  if (_watched) co_return LoadAsSpectator({gameId, _watched->playerIds, _watched->slot0PlayerId}, state);
  HandOver(gameId, IdsOf(*state), state);
  match::LoadGameScene();
}

// The board is on its way and shows how it ended.
void MatchHandOff::OnNetworkGameEnd(const net::Text& winnerId) {
  if (GameManager::Instance() || _watched) return;
  if (_delayedLoad.IsRunning() || HandOffs::PendingOnlineGameState)
    HandOffs::PendingOnlineEnd = {net::OrEmpty(winnerId), NetworkManager::Instance().match.LastForfeitPlayerId()};
}

// --- a draft that comes to nothing ---

void MatchHandOff::EndDraft() {
  _intro.Stop();
  _delayedLoad.Stop();
  _watched.reset();
  SetActive(draftSceneRoot, false);
  if (auto* announcement = world().Find<MatchAnnouncement>(Inactive::Include)) SetActive(announcement->Cover(), false);
  status->SetState(MenuState::Default);
  PlayMenuMusic();
}

void MatchHandOff::OnNetworkDraftForfeit(const net::Text& forfeitPlayerId) {
  if (!ShowsDraft()) return;
  if (_watched) AbortWatchedDraft(net::OrEmpty(forfeitPlayerId));
  else AbortOwnDraft(net::OrEmpty(forfeitPlayerId));
}

void MatchHandOff::AbortWatchedDraft(const std::string& forfeitPlayerId) {
  const net::Participants& sides = NetworkManager::Instance().participants;
  const net::Participant& side = forfeitPlayerId == _watched->slot0PlayerId ? sides.Local : sides.Opponent;
  std::string name = forfeitPlayerId.empty() ? "" : net::OrEmpty(side.Username);
  base::LogInfo("[Draft] Spectated draft aborted — forfeit by " + forfeitPlayerId);
  EndDraft();
  status->Warn(Loc::TOr("toast.title.draft", "Draft annulé"),
               name.empty() ? Loc::TOr("code.mainmenucontroller.spectate_draft_interrupted",
                                       "Le draft a été interrompu. La partie est annulée.")
                            : Loc::TOr("code.mainmenucontroller.spectate_draft_player_left",
                                       "{0} a quitté la partie pendant le draft.", name));
}

void MatchHandOff::AbortOwnDraft(const std::string& forfeitPlayerId) {
  bool opponentLeft = forfeitPlayerId.empty() || forfeitPlayerId != NetworkManager::Instance().UserId();
  base::LogInfo(base::Format("[Draft] Aborting draft page — forfeit by {0} (opponentLeft={1})", forfeitPlayerId,
                             opponentLeft));
  status->lobby.reset();
  EndDraft();
  status->Warn(Loc::TOr("toast.title.draft", "Draft annulé"),
               opponentLeft ? Loc::T("code.mainmenucontroller.l_adversaire_a_quitte_pendant_le_draft")
                            : Loc::T("code.mainmenucontroller.le_draft_a_ete_interrompu"));
}

void MatchHandOff::OnSpectatorQuitDraft() {
  if (!_watched) return;
  base::LogInfo("[Draft] Spectator leaves draft of game " + _watched->gameId);
  NetworkManager::Instance().spectating.LeaveSpectate();
  EndDraft();
}

void MatchHandOff::OnNetworkSpectateEnded(const net::Text& reason, const net::Text&) {
  if (!_watched || !ShowsDraft()) return;
  EndDraft();
  if (reason == "userLeft") return;
  status->Warn(
      Loc::TOr("toast.title.game_over", "Partie terminée"),
      Loc::TOr("code.mainmenucontroller.spectate_draft_game_ended", "La partie s'est terminée pendant le draft."));
}

}  // namespace menu
