/*
 * Shows a draft inside the menu from its beginning to its end, whether the player takes part or
 * watches. Drafts come from the game manager, from the spectator channel or from the hand-off that
 * waited for the menu, and all of them go through BeginDraft, which enters the Draft state and
 * plays the intro. What tells the two kinds apart is _watched: it is set before a watched draft
 * begins and empty for his own. Forfeits, the end of watching and quitting go through EndDraft,
 * which puts the menu back. Messages follow after it, because it clears the status line.
 */
#include "menu/shell/scene/match_hand_off.h"

#include "engine/objects/world.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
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

using engine::Inactive, match::GameManager, match::HandOffs, net::NetworkManager, ui::Loc;

void MatchHandOff::ListenTo(NetworkManager& network) {
  WhileAlive(GameManager::Instance().OnDraftStarting, [this](const std::string& gameId, const core::GameState& state) {
    // Must come before BeginDraft, which would otherwise pass the old watched seat on to the
    // intro.
    _watched.reset();  // his own may begin while he watches another one
    BeginDraft(gameId, state, false);
  });
  WhileAlive(network.draft.OnDraftComplete, &MatchHandOff::OnNetworkDraftComplete);
  WhileAlive(network.draft.OnDraftForfeit, &MatchHandOff::OnNetworkDraftForfeit);
  WhileAlive(network.spectating.OnSpectateStart, [this](auto& gameId, auto&, const State& state, auto& slot0PlayerId) {
    OnNetworkSpectateStart(gameId, state, slot0PlayerId);
  });
  WhileAlive(network.spectating.OnSpectateEnded, &MatchHandOff::OnNetworkSpectateEnded);
}

// Tells the caller whether a draft was waiting, so that it can leave out the rest of its arrival.
// The exchange empties the hand-off, so the same draft isn't begun twice.
bool MatchHandOff::TakeWaitingDraft() {
  std::optional<HandOffs::Draft> draft = std::exchange(HandOffs::Get().PendingDraft, {});
  if (!draft) return false;
  // A seat to watch from, even an empty one, marks the draft as watched. WatchDraft then finds a
  // seat for it.
  if (draft->watchedFrom) WatchDraft({draft->gameId, *draft->watchedFrom}, draft->state);
  else BeginDraft(draft->gameId, draft->state, draft->isResume);
  return true;
}

// --- beginnings ---

void MatchHandOff::OnNetworkSpectateStart(const std::string& gameId, const State& state,
                                          const net::Text& slot0PlayerId) {
  // A match without a state or already past its draft isn't shown here.
  if (state && match::IsInDraft(*state)) WatchDraft({gameId, net::OrEmpty(slot0PlayerId)}, state);
}

void MatchHandOff::WatchDraft(Watched watched, const State& state) {
  // Without a given seat he watches from that of the first player in the state. If there are no
  // players either, the seat stays empty.
  if (watched.slot0PlayerId.empty() && !state->Players.empty()) watched.slot0PlayerId = state->Players[0].Id.String();
  // Set before BeginDraft, which reads it to tell the intro where to watch from.
  _watched = watched;
  SocialWindows::Get().HideFriends();
  BeginDraft(watched.gameId, state, false);
}

void MatchHandOff::BeginDraft(const std::string& gameId, const State& state, bool isResume) {
  // Raises the state's event first, on which the menu's front hides its panel.
  status->SetState(MenuState::Draft);
  ui::EscapeRouter::CloseWindows();  // its clock runs
  SetActive(draftSceneRoot, true);
  // Restart replaces an intro that may still be running. Both screens are looked up among inactive
  // objects too, as they may be hidden at this point. The quit action is passed for his own draft
  // as well, where OnSpectatorQuitDraft does nothing.
  _intro.Restart(*this, DraftIntro::Play({.gameId = gameId,
                                          .state = state,
                                          .isResume = isResume,
                                          .watchedFrom = _watched ? net::Text(_watched->slot0PlayerId) : std::nullopt,
                                          .quitWatching = [this] { OnSpectatorQuitDraft(); },
                                          .versusScreen = world().Find<match::GoingToGamePanel>(Inactive::Include),
                                          .draftScreen = world().Find<DraftScreen>(Inactive::Include),
                                          .crossFadeDuration = crossFadeDuration}));
}

bool MatchHandOff::TryGetDraftSpectate(const std::string& gameId, std::string& slot0PlayerId) const {
  // The seat is written whatever the answer, so callers must go by the result. Watching game "a"
  // and asked about "b", it gives the seat but returns false. An empty id on either side matches
  // any game.
  slot0PlayerId = _watched ? _watched->slot0PlayerId : "";
  return _watched && (gameId.empty() || _watched->gameId.empty() || gameId == _watched->gameId);
}

void MatchHandOff::OnNetworkDraftComplete(const State& state) {
  std::string seat;
  // Only a watched draft gets its final state here; for his own the check fails and nothing is
  // changed.
  if (!state || !TryGetDraftSpectate(state->GameId.String(), seat)) return;
  auto* screen = world().Find<DraftScreen>(Inactive::Include);
  if (screen && state->Draft) screen->ApplyDraftState(state->Draft);
}

// --- a draft that comes to nothing ---

void MatchHandOff::EndDraft() {
  // Stops the intro first, so that none of its steps can show a screen again after it was hidden.
  _intro.Stop();
  _watched.reset();
  SetActive(draftSceneRoot, false);
  // The versus screen is no part of the draft's root and has to be hidden by itself.
  if (auto* found = world().Find<match::GoingToGamePanel>(Inactive::Include)) SetActive(found->CanvasGroup(), false);
  // Entering Default clears the status line, so whoever ends a draft with a message gives it
  // afterwards.
  status->SetState(MenuState::Default);
  PlayMenuMusic();
}

void MatchHandOff::OnNetworkDraftForfeit(const net::Text& forfeitPlayerId) {
  // A forfeit that arrives when no draft is on the screen changes nothing.
  if (!ShowsDraft()) return;
  if (_watched) AbortWatchedDraft(net::OrEmpty(forfeitPlayerId));
  else AbortOwnDraft(net::OrEmpty(forfeitPlayerId));
}

void MatchHandOff::AbortWatchedDraft(const std::string& forfeitPlayerId) {
  const net::Participants& sides = NetworkManager::Instance().participants;
  // The side at slot 0 is stored as Local while watching, so a forfeit by anyone else is looked up
  // as Opponent. Without an id the name stays empty and the general message is used.
  const net::Participant& side = forfeitPlayerId == _watched->slot0PlayerId ? sides.Local : sides.Opponent;
  std::string name = forfeitPlayerId.empty() ? "" : net::OrEmpty(side.Username);
  base::LogInfo("[Draft] Spectated draft aborted — forfeit by " + forfeitPlayerId);
  // The name was read before this, since the end of the draft drops _watched.
  EndDraft();
  status->Warn(Loc::TOr("toast.title.draft", "Draft annulé"),
               name.empty() ? Loc::TOr("code.mainmenucontroller.spectate_draft_interrupted",
                                       "Le draft a été interrompu. La partie est annulée.")
                            : Loc::TOr("code.mainmenucontroller.spectate_draft_player_left",
                                       "{0} a quitté la partie pendant le draft.", name));
}

void MatchHandOff::AbortOwnDraft(const std::string& forfeitPlayerId) {
  // A forfeit without an id counts as the opponent's. Only his own id gives the message that the
  // draft was interrupted.
  bool opponentLeft = forfeitPlayerId.empty() || forfeitPlayerId != NetworkManager::Instance().UserId();
  base::LogInfo(
      base::Format("[Draft] Aborting draft page — forfeit by {0} (opponentLeft={1})", forfeitPlayerId, opponentLeft));
  // Dropped before EndDraft enters Default, so that listeners to the state find no lobby left.
  status->lobby.reset();
  EndDraft();
  status->Warn(Loc::TOr("toast.title.draft", "Draft annulé"),
               opponentLeft ? Loc::T("code.mainmenucontroller.l_adversaire_a_quitte_pendant_le_draft")
                            : Loc::T("code.mainmenucontroller.le_draft_a_ete_interrompu"));
}

void MatchHandOff::OnSpectatorQuitDraft() {
  if (!_watched) return;
  base::LogInfo("[Draft] Spectator leaves draft of game " + _watched->gameId);
  // The server is told before EndDraft drops _watched. If the end of watching is reported later,
  // OnNetworkSpectateEnded finds nothing watched and stays silent.
  NetworkManager::Instance().spectating.LeaveSpectate();
  EndDraft();
}

void MatchHandOff::OnNetworkSpectateEnded(const net::Text& reason, const net::Text&) {
  if (!_watched || !ShowsDraft()) return;
  EndDraft();
  // He left by his own choice, so the menu comes back without a warning.
  if (reason == "userLeft") return;
  status->Warn(
      Loc::TOr("toast.title.game_over", "Partie terminée"),
      Loc::TOr("code.mainmenucontroller.spectate_draft_game_ended", "La partie s'est terminée pendant le draft."));
}

}  // namespace menu
