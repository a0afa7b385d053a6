/*
 * Runs the window from which friends, or a player found by name, are invited into the lobby. The
 * typed query filters the friends who are online, a search on the server fills `_found`, and
 * Refresh() rebuilds the window from these and `_invited`. Invite() marks the player and sends
 * through `_invitation`; OnInviteSent() then closes the window a little later or takes the marks
 * back. What concerns a waiting invitation is subscribed in Built() and outlives a close, while
 * lists and search answers are followed only while the view is enabled.
 */
#include "features/social/invitations/lobby_invite_window.h"

#include "engine/graphics/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"
#include "features/parts.h"
#include "features/social/friends/friend_deeds.h"
#include "menu/lobby/pending_lobby_invites.h"
#include "menu/shell/bars/topbar_controller.h"
#include "menu/shell/scene/game_scene.h"
#include "net/connection/connection.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using net::FriendInfo, net::NetworkManager, ui::Loc, ui::SoundManager, ui::Sounds;

void LobbyInviteView::Place(std::optional<Vec2> anchorScreen) {
  constexpr float topBarRoom = 80;
  if (!window) return;
  // Canvas and layouts are brought up to date first, as PlaceBeside() computes with the sizes they
  // give.
  if (engine::Canvas* canvas = engine::CanvasOf(*this)) canvas->Fit();
  engine::RebuildLayouts(world());
  if (Object* button = menu::TopbarController::SocialAnchor(); IsActive(button)) {
    auto corners = button->transform().Corners();
    if (PlaceBeside((corners.front() + corners.back()) / 2, -1, 0)) return;
  }
  if (anchorScreen) PlaceBeside(*anchorScreen, 1, topBarRoom);
  else SetPosition(window, {});
}

bool LobbyInviteView::PlaceBeside(Vec2 pixel, float side, float topMargin) {
  constexpr float margin = 16;
  constexpr Vec2 middle{0.5f, 0.5f};
  Object& room = *window->Parent();
  std::optional<Vec2> at = engine::ScreenToLocal(room, pixel);
  // Nothing has been moved yet at this point, so after a failure at the button Place() can still
  // try the anchor.
  if (!at) return false;
  engine::Transform& place = window->transform();
  Vec2 half = place.Size() / 2, free = room.transform().Size() / 2 - half;
  auto clamp = [](float value, float low, float high) { return value < low ? low : std::min(value, high); };
  place.SetAnchors(middle, middle);
  place.SetPivot(middle);
  // Sideways both edges keep the margin: a parent 800 wide and a window of 300 leave the centre
  // between -234 and 234.
  place.SetAnchoredPosition({clamp(at->x, margin - free.x, free.x - margin),
                             clamp(at->y + side * (anchorGap + half.y), margin - free.y, free.y - topMargin)});
  return true;
}

using Id = const std::string&;

bool LobbyInviteWindow::TryShow(std::optional<Vec2> anchorScreen) {
  if (IsAvailable()) Instance().Show(anchorScreen);
  return IsAvailable();
}

void LobbyInviteWindow::Built() {
  WhenClicked(_view->searchAllButton, *this, &LobbyInviteWindow::OnSearchAll);
  auto onLobbyReady = [this](const net::LobbyState&) { _invitation.SendWaiting(); };
  // The page of a new lobby closes the window before the invitation has left.
  net::LobbyChannel& lobby = NetworkManager::Instance().lobby;
  // Either event may be the first to tell of the lobby; the second finds nothing waiting.
  WhileAlive(lobby.OnLobbyCreated, onLobbyReady);
  WhileAlive(lobby.OnLobbyUpdated, onLobbyReady);
  WhileAlive(lobby.OnLobbyDisbanded, [this](Id) { _invitation.Forget(); });
  WhileAlive(NetworkManager::Instance().connection.OnDisconnected, [this] {
    _invitation.Forget();
    // No answer will come for these, so their buttons are given back.
    _invited.clear();
    if (!IsOpen()) return;
    SetStatus("");  // of a search that nobody answers any more
    Refresh();
  });
  if (!_view->input) return;
  WhileAlive(_view->input->changed, [this](Id) { OnQueryChanged(); });
  WhileAlive(_view->input->submitted, [this](Id) { OnSubmit(); });
}

void LobbyInviteWindow::Show(std::optional<Vec2> anchorScreen) {
  if (!Open()) return;
  // A close still due from the last success would shut the window that was just opened again.
  _closeLater.Stop();
  _invited.clear();
  SetText(_view->input, "");
  _view->Place(anchorScreen);
  // Called outright, as a view without an input field needs its first fill too, before the server
  // has answered.
  OnQueryChanged();
  ui::AskServer(_view, &FriendLists::AskAnew);
  if (_view->input) _view->input->Focus();
}

Sequence LobbyInviteWindow::CloseLater() {
  co_await engine::RealSeconds(CloseAfterSuccessSeconds);
  Close();
}

void LobbyInviteWindow::Opened() {
  // The anchor was a pixel of the old screen, so only the button or the middle is left to go by.
  _view->WhileEnabled(engine::ScreenChanged(), [this] { _view->Place({}); });
  NetworkManager& network = NetworkManager::Instance();
  _view->WhileEnabled(network.friends.OnFriendsListReceived, [this](const auto& friends, const auto&...) {
    _lists.friends = friends;
    Refresh();
  });
  _view->WhileEnabled(network.friends.OnSearchPlayerResult, [this](const auto&... all) { OnSearchResult(all...); });
  _view->WhileEnabled(network.lobby.OnInviteSent, [this](bool success, Id name, Id) { OnInviteSent(success, name); });
}

// --- the list ---

std::vector<FriendInfo> LobbyInviteWindow::Available() const {
  std::vector<FriendInfo> free = _lists.ByName(Presence::Online);
  std::erase_if(free, [query = Query()](const FriendInfo& one) { return !SocialUi::Matches(one.username, query); });
  // Stable, so both halves keep their order: Ana, Bob with something unread, Cleo becomes Bob,
  // Ana, Cleo.
  std::ranges::stable_partition(free, &FriendInfo::hasUnread);
  return free;
}

void LobbyInviteWindow::Refresh() {
  std::string query = Query();
  std::vector<FriendInfo> listed = Available();
  // A query gets a count even at 0; without one, an empty list gets the hint to search instead.
  if (!query.empty()) SetText(_view->groupLabel, Loc::TOr("social.lobby.matches", "AMIS · {0}", listed.size()));
  else if (!listed.empty())
    SetText(_view->groupLabel, Loc::TOr("social.lobby.available", "AMIS DISPONIBLES · {0}", listed.size()));
  else
    SetText(_view->groupLabel,
            Loc::TOr("social.lobby.none_available", "Aucun ami disponible. Tape un pseudo pour chercher un joueur."));

  if (_view->listContent) _view->listContent->ClearChildren();
  for (const FriendInfo& one : listed)
    if (FriendRowView* row = ShowCopy(_view->rowTemplate, _view->listContent, "Friend")) FillRow(*row, one, query);
  SetActive(_view->listScroll, !listed.empty());
  SetActive(_view->searchBlock, !query.empty());
  SetOrHide(_view->noMatchText,
            listed.empty() ? Loc::TOr("social.lobby.no_match", "Aucun ami ne s'appelle « {0} ».", query) : "");
  SetActive(_view->foundLabel, _found.has_value());
  SetActive(_view->foundRow, _found.has_value());
  if (_found && _view->foundRow) FillRow(*_view->foundRow, *_found, "");
}

void LobbyInviteWindow::FillRow(FriendRowView& row, const FriendInfo& one, std::string_view highlighted) {
  bool isInvited = _invited.contains(one.userId);
  SocialUi::Avatar(row.avatar, one.avatarId);
  SetText(row.nameText, SocialUi::Highlight(one.username, highlighted));
  SetOrHide(row.statusText, one.isOnline ? "" : StatusText(Presence::Offline));
  row.ShowDot(one.isOnline ? row.OnlineColor : row.OfflineDotColor);
  SetAlpha(row.group, one.isOnline ? 1 : row.OfflineAlpha);
  SetActive(row.inviteButton, true);
  SetInteractable(row.inviteButton, one.isOnline && !isInvited);
  SetText(row.inviteLabel,
          isInvited ? Loc::TOr("social.lobby.invited", "INVITÉ") : Loc::TOr("social.chat.invite", "INVITER"));
  // The handler holds a copy of the friend, since the list in Refresh() is gone by the time
  // somebody clicks.
  WhenClicked(
      row.inviteButton, row, [this, one] { Invite(one); }, "invite");
}

// --- searching ---

void LobbyInviteWindow::OnQueryChanged() {
  // A found player belongs to the name typed before.
  _found.reset();
  SetStatus("");
  Refresh();
}

void LobbyInviteWindow::OnSubmit() {
  std::vector<FriendInfo> matching = Available();
  // One match is invited outright and none starts a search; with several nothing happens, as it is
  // open who is meant.
  if (matching.size() == 1) Invite(matching[0]);
  if (matching.empty()) OnSearchAll();
}

void LobbyInviteWindow::OnSearchAll() {
  if (_view->input) _view->input->Focus();  // for another name
  if (Query().empty()) return;
  _found.reset();
  if (!menu::IsOnline()) return SetStatus(Loc::T("code.friendspanel.tu_n_es_pas_connecte_au_serveur"));
  SetStatus(Loc::TOr("social.add.searching", "Recherche…"));
  FriendLists::Search(Query());
}

void LobbyInviteWindow::OnSearchResult(bool found, Id username, Id userId, bool isOnline) {
  _found.reset();
  if (found) _found = FriendInfo{.userId = userId, .username = username, .isOnline = isOnline};
  // WhyNotInvite() gives an empty text when nothing stands in the way, which also clears the note
  // that a search is running.
  SetStatus(found ? FriendDeeds::WhyNotInvite(*_found)
                  : Loc::TOr("social.add.not_found", "Aucun joueur ne s'appelle « {0} ».", Query()));
  Refresh();
}

// --- inviting ---

void LobbyInviteWindow::Invite(const FriendInfo& one) {
  if (one.userId.empty() || _invited.contains(one.userId)) return;
  if (std::string obstacle = FriendDeeds::WhyNotInvite(one); !obstacle.empty()) return SetStatus(obstacle);
  // Marked before the answer comes, so a second click can't send it twice.
  _invited.insert(one.userId);
  menu::PendingLobbyInvites::Add(one.userId, one.username, one.avatarId);
  _invitation.Send(one.userId);
  // Last, because it clears the rows, and `one` may live in the handler of the row just clicked.
  Refresh();
}

void LobbyInviteWindow::OnInviteSent(bool success, Id targetUsername) {
  SoundManager::Sfx(success ? &Sounds::inviteSent : &Sounds::uiError);
  SetStatus(FriendDeeds::InviteResult(success, targetUsername));
  // Another success starts the wait over.
  if (success) return _closeLater.Restart(*this, CloseLater());
  // The refusal brings a name but no id here, so all marks go and those players can be invited
  // again.
  _invited.clear();
  Refresh();
}

}  // namespace features
