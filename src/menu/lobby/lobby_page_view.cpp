/*
 * Draws the lobby page from a LobbyModel. Show sets slots, play button, settings and mode rail
 * anew at each call, so a change in the model is seen only after the next one. CurrentRailMode and
 * RailLocked work out the mode from flags, guests and open invitations, and the controller judges
 * clicks by the same two. The play button also holds state of its own, which LooksSearching reads
 * back.
 */
#include "menu/lobby/lobby_page_view.h"

#include "menu/lobby/identities.h"
#include "menu/lobby/matchmaking_session.h"
#include "menu/shell/scene/game_scene.h"
#include "ui/loc/loc.h"

namespace menu {

using Rail = LobbyModeRailView;
using ui::Loc;

// The button of the current mode keeps its look under the pointer; Show decides which one that is.
void GameModeButtonUI::Hover(bool isOver) {
  if (isCurrent) return;
  SetActive(buttonUnselected, !isOver);
  SetActive(buttonHoverNotSelected, isOver);
}

// The bot's mode goes first. After it a guest or an open invitation is enough for Friend, even if
// friendMode isn't set.
int LobbyPageView::CurrentRailMode(const LobbyModel& model) {
  if (model.practiceBotMode) return Rail::Bot;
  return model.friendMode || model.HasGuest() || !PendingLobbyInvites::Entries().empty() ? Rail::Friend : Rail::Ranked;
}

bool LobbyPageView::RailLocked(const LobbyModel& model) {
  return model.IsGuest() || !model.IsFree() || model.pendingAutoSearch || model.pendingBotStart ||
         !PendingLobbyInvites::Entries().empty() || MatchmakingSession::Instance().IsSearching();
}

void LobbyPageView::Show(const LobbyModel& model) {
  ShowSlots(model);
  SetActive(gameModeButtonsContainer, false);
  SetActive(customGamePanel, false);
  bool isVersus = model.lobby && model.lobby->gameMode == "TDMultiplayer";
  if (duelButton) duelButton->isCurrent = !isVersus;
  if (tdMultiplayerButton) tdMultiplayerButton->isCurrent = isVersus;
  ShowPlayButton(model);
  ShowSettings(model);
  ShowRail(model);
}

void LobbyPageView::ShowSlots(const LobbyModel& model) {
  const net::LobbyPlayerInfo* host = model.Host();
  if (mainSlot) host ? mainSlot->SetOccupied(*host, false) : mainSlot->SetLocalPlayer();

  // Whom a search for a duel has found is a surprise.
  bool isLooking = model.IsSearching() || model.inAcceptance || model.pendingAutoSearch;
  std::vector<net::LobbyPlayerInfo> guests = model.Guests();
  // Only the local list is emptied, so the slot is drawn as if nobody were there while the model
  // keeps its guests.
  if (isLooking && model.Selected().gameMode == "Duel") guests.clear();
  // Invitations show only to a host who isn't searching; for others the list is empty.
  auto pending = model.MayChange() ? PendingLobbyInvites::Entries() : std::span<const PendingLobbyInvites::Entry>();

  for (std::size_t i = 0; i < inviteSlots.size(); ++i) {
    LobbySlotUI& slot = *inviteSlots[i];
    // The host has the main slot, so one place is taken off: a duel for 2 shows one of these
    // slots, a match for 4 shows three.
    SetActive(slot, static_cast<int>(i) + 1 < model.MaxPlayers());
    if (!slot.object().IsActiveSelf()) continue;
    if (i < guests.size()) {
      // True for those whom OnRemovePlayer would remove. For the host, another's slot gives false
      // != true; for a guest, his own gives true != false and another guest's false != false.
      // During a search it is false for all.
      slot.SetOccupied(guests[i], (guests[i].userId == OwnUserId()) != model.IsHost() && !model.IsSearching());
    } else if (i == 0 && model.practiceBotMode) {
      slot.SetPracticeBot();
    } else if (!pending.empty()) {
      slot.SetPendingInvite(pending.front(), host ? host->kingSkinId : "");
      // Each invitation fills one slot, in order, after the guests; those beyond the last slot
      // aren't shown.
      pending = pending.subspan(1);
    } else {
      slot.SetEmpty(!model.lobby || (model.MayChange() && model.HasRoom()));
    }
  }
}

// --- the button ---

void LobbyPageView::ShowPlayButton(const LobbyModel& model) {
  if (!playButton) return;
  if (IsOnline() && model.IsSearching()) {
    // The start comes from the session, so a redraw passes on the same moment and not the present
    // one.
    ShowSearch(MatchmakingSession::Instance().SearchStartedAt());
    SetInteractable(playButton->button, true);
  } else if (IsOnline() && !model.IsGuest() && model.AllInvitedPresent()) {
    playButton->SetActive();
  } else {
    playButton->SetInactive();
  }
}

bool LobbyPageView::LooksSearching() const {
  return playButton && playButton->CurrentState() == PlayButtonController::State::Selected;
}

void LobbyPageView::ShowSearch(double since) {
  if (playButton) playButton->StartSearchVisual(since);
}

void LobbyPageView::EndSearch() {
  if (playButton) playButton->CancelSearch();
}

// --- around it ---

void LobbyPageView::ShowSettings(const LobbyModel& model) {
  // A player alone sees the settings only against the bot, and nobody sees them during a search.
  bool isShown = !model.IsSearching() && (model.practiceBotMode || model.HasGuest());
  SetActive(matchSettings, isShown);
  // Against the bot they can be edited before a lobby exists, when IsHost is still false.
  if (isShown && matchSettings)
    matchSettings->Paint(model.Selected(), model.practiceBotMode || model.IsHost(), model.practiceBotMode);
}

void LobbyPageView::ShowRail(const LobbyModel& model) {
  SetActive(allowBotToggle, CurrentRailMode(model) == Rail::Ranked);
  if (!modeRail) return;
  SetActive(modeRail, true);
  modeRail->SetTexts(
      {Loc::TOr("lobby.mode.ranked", "DUEL ROYAL"), Loc::TOr("lobby.mode.friend", "DUEL PRIVÉ"),
       Loc::TOr("lobby.mode.bot", "ROI VS IA")},
      {Loc::TOr("lobby.mode.ranked_sub", "1v1 classé"), Loc::TOr("lobby.mode.friend_sub", "Contre un ami"),
       Loc::TOr("lobby.mode.bot_sub", "Contre un bot")});
  modeRail->Set(CurrentRailMode(model), RailLocked(model));
}

}  // namespace menu
