/*
 * Builds the friends and requests pages from row templates, and runs the page on which a player is
 * searched for and asked. The two lists are cleared and built anew from _lists at each refresh, so
 * a change is made in the lists first and then shown. The add page goes from search to result to
 * request to answer: _searchedUserId carries the player found from one step to the next, and
 * _isWaiting tells whether an answer is still due, so that EndWaiting can give up on it.
 */
#include "features/social/friends/friend_pages.h"

#include "features/parts.h"
#include "features/social/friends/profile_entrance.h"
#include "menu/shell/scene/game_scene.h"
#include "ui/connection/outage.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Loc, ui::Sounds;

// --- friends ---

void FriendPages::RefreshFriends(std::string_view chatUserId) {
  // The count and the empty note are brought up to date even where the parts for the rows are
  // missing.
  RefreshOnlineCount();
  SetActive(_view.friendsEmpty, _lists.friends.empty());
  if (!_view.friendsContent || !_view.friendRowTemplate) return;
  _view.friendsContent->ClearChildren();
  // PresenceOf gives one presence per friend, so nobody turns up in two groups.
  AddGroup(Presence::InGame, Loc::TOr("social.group.ingame", "EN PARTIE"), chatUserId);
  AddGroup(Presence::Online, Loc::TOr("social.group.online", "EN LIGNE"), chatUserId);
  AddGroup(Presence::Offline, Loc::TOr("social.group.offline", "HORS LIGNE"), chatUserId);
}

void FriendPages::RefreshOnlineCount() {
  // Friends in a game are online as well: 2 in a game and 3 in the menu make 5.
  auto online = std::ranges::count_if(_lists.friends, &net::FriendInfo::isOnline);
  SetText(_view.onlineText, _lists.friends.empty() ? Loc::TOr("social.none_yet", "Aucun ami pour l'instant")
                                                   : Loc::TOr("social.online_count", "{0} en ligne", online));
}

void FriendPages::AddGroup(Presence presence, const std::string& header, std::string_view chatUserId) {
  std::vector<net::FriendInfo> members = _lists.ByName(presence);
  // A group without members gets no header either.
  if (members.empty()) return;
  SetText(ShowCopy(_view.groupHeaderTemplate, _view.friendsContent), header);
  for (const net::FriendInfo& one : members)
    FillFriendRow(*ShowCopy(_view.friendRowTemplate, _view.friendsContent, "Friend"), one, one.userId == chatUserId);
}

void FriendPages::FillFriendRow(FriendRowView& row, const net::FriendInfo& one, bool isInChat) {
  // The open chat is being read, so its row glows instead of telling of a new message.
  bool hasNews = one.hasUnread && !isInChat;
  row.Show(one.avatarId, one.username);
  row.ShowDot(_view.DotColor(PresenceOf(one)));
  // A new message takes the place of the presence in the text; the dot goes on showing the
  // presence.
  if (!hasNews) _view.ShowPresence(row.statusText, PresenceOf(one));
  else Write(row.statusText, Loc::TOr("social.status.new_message", "Nouveau message"), _view.unreadColor);
  SetActive(row.unreadDot, hasNews);
  SetActive(row.selectedGlow, isInChat);
  SetAlpha(row.group, one.isOnline ? 1 : _view.offlineAlpha);
  // The id is copied into the handler because one belongs to a list that AddGroup drops when it
  // returns.
  WhenClicked(row.button, row, [this, userId = one.userId] { onFriendClicked(userId); });
  MakeAvatarOpenProfile(row, one.userId);
}

void FriendPages::MakeAvatarOpenProfile(FriendRowView& row, const std::string& userId) {
  // Without a profile to open, the avatar is left as it is and takes no clicks.
  if (!row.avatar || userId.empty() || !ProfileEntrance::Available()) return;
  // The picture has to be a pointer target, or the button added to it would get no clicks.
  row.avatar->isPointerTarget = true;
  WhenClicked(row.avatar->object().GetOrAdd<Button>(), row, [this, userId] { onAvatarClicked(userId); });
}

// --- requests ---

void FriendPages::RefreshRequests() {
  // The note needs both lists empty; a request that was merely sent is enough to hide it.
  SetActive(_view.requestsEmptyText, _lists.pending.empty() && _lists.sent.empty());
  if (!_view.requestsContent || !_view.requestRowTemplate) return;
  _view.requestsContent->ClearChildren();
  auto addHeader = [this](const std::string& text) {
    SetText(ShowCopy(_view.groupHeaderTemplate, _view.requestsContent), text);
  };

  if (!_lists.pending.empty()) addHeader(Loc::TOr("social.requests.received", "REÇUES"));
  for (const net::PendingRequestInfo& request : _lists.pending) {
    FriendRowView& row = AddRequestRow(request.fromAvatarId, request.fromUsername, SocialUi::Ago(request.sentAt));
    for (bool accept : {true, false}) {
      Ref<Button> button = accept ? row.acceptButton : row.declineButton;
      // Switched on here and not in AddRequestRow, because sent requests use the same template and
      // have nothing to accept or decline.
      SetActive(button, true);
      // Both values are copied, since the loop variables are gone by the time of the click.
      WhenClicked(button, row, [this, userId = request.fromUserId, accept] { Respond(userId, accept); });
    }
  }

  if (!_lists.sent.empty()) addHeader(Loc::TOr("social.requests.sent", "ENVOYÉES"));
  std::string waiting = Loc::TOr("social.requests.waiting", "en attente de réponse");
  // Faded like offline friends, as the player can do nothing but wait.
  for (const net::SentRequestInfo& request : _lists.sent)
    SetAlpha(AddRequestRow(request.toAvatarId, request.toUsername, waiting).group, _view.offlineAlpha);
}

FriendRowView& FriendPages::AddRequestRow(std::string_view avatarId, std::string_view name, std::string_view status) {
  FriendRowView& row = *ShowCopy(_view.requestRowTemplate, _view.requestsContent, "Request");
  row.Show(avatarId, name);
  Write(row.statusText, status, _view.offlineColor);
  return row;
}

void FriendPages::Respond(const std::string& fromUserId, bool accept) {
  if (accept) ui::UiSfx::Replace(&ui::Sounds::friendAccepted);
  FriendLists::Respond(fromUserId, accept);
  // Taken out at once, without waiting for the server, so the same request can't be answered twice
  // from its row.
  std::erase_if(_lists.pending, [&](const auto& request) { return request.fromUserId == fromUserId; });
  // Has to be last: it clears the rows, among them the one whose click handler holds the string
  // behind fromUserId.
  RefreshRequests();
}

// The handlers hold this, so the page must not go away while the view can still call them.
AddFriendPage::AddFriendPage(FriendsWindowView& view, FriendLists& lists) : _view(view), _lists(lists) {
  WhenClicked(view.addSearchButton, view, [this] { OnSearch(); });
  WhenClicked(view.addSendButton, view, [this] { OnSendRequest(); });
  if (view.addInput) view.WhileAlive(view.addInput->submitted, [this](const std::string&) { OnSearch(); });
}

void AddFriendPage::Reset() {
  // Whatever was asked before no longer counts, so EndWaiting stays silent about it.
  _isWaiting = false;
  _searchedUserId.clear();
  SetAddStatus("", _view.offlineColor);
  SetActive(_view.addResultRow, false);
  SetActive(_view.addSendButton, false);
}

void AddFriendPage::Open() {
  Reset();
  if (_view.addInput) _view.addInput->Focus();
}

void AddFriendPage::OnSearch() {
  if (_view.addInput) _view.addInput->Focus();  // for another name
  std::string name = SocialUi::Typed(_view.addInput);
  if (name.empty()) return;
  Reset();
  // Comes after Reset, which would otherwise wipe both the _isWaiting flag and the error text set
  // here.
  if (!CheckOnline()) return;
  SetAddStatus(Loc::TOr("social.add.searching", "Recherche…"), _view.offlineColor);
  FriendLists::Search(name);
}

// The Reset at the start also ends the waiting, so a later EndWaiting can't write over the result.
void AddFriendPage::OnSearchResult(bool found, const std::string& username, const std::string& userId, bool isOnline) {
  Reset();  // of an earlier search
  if (!found) {
    std::string typed = SocialUi::Typed(_view.addInput);
    return SetAddStatus(Loc::TOr("social.add.not_found", "Aucun joueur ne s'appelle « {0} ».", typed),
                        _view.errorColor);
  }
  if (_lists.Find(userId))
    return SetAddStatus(Loc::TOr("social.add.already", "{0} est déjà dans tes amis.", username), _view.offlineColor);
  // Kept for OnSendRequest. The two returns above leave it empty, so neither an unknown name nor a
  // present friend can be asked.
  _searchedUserId = userId;
  SetAddStatus("", _view.offlineColor);
  if (Ref<FriendRowView> row = _view.addResultRow) {
    Presence presence = isOnline ? Presence::Online : Presence::Offline;
    SetActive(row, true);
    row->Show("", username);
    row->ShowDot(_view.DotColor(presence));
    _view.ShowPresence(row->statusText, presence);
  }
  SetActive(_view.addSendButton, true);
  SetInteractable(_view.addSendButton, true);
}

void AddFriendPage::OnSendRequest() {
  if (_searchedUserId.empty()) return;
  if (!CheckOnline()) return;
  FriendLists::Request(_searchedUserId);
  // Off until OnFriendRequestSent or EndWaiting turns it on again, so that one request is under
  // way at a time.
  SetInteractable(_view.addSendButton, false);
  SetAddStatus(Loc::TOr("social.add.sending", "Envoi de la demande…"), _view.offlineColor);
}

bool AddFriendPage::CheckOnline() {
  // Checks and marks in one: with a connection an answer is now due. Without one the request would
  // be dropped, so there is nothing to wait for and the player is told at once. It therefore
  // belongs right before a request.
  _isWaiting = menu::IsOnline();
  if (!_isWaiting) SetAddStatus(Loc::T("code.friendspanel.tu_n_es_pas_connecte_au_serveur"), _view.errorColor);
  return _isWaiting;
}

void AddFriendPage::EndWaiting() {
  // The exchange makes this work once per request, and not at all where the answer has already
  // come.
  if (!std::exchange(_isWaiting, false)) return;
  // After a request this allows another try with the same player. After a search it shows nothing,
  // because Reset has hidden the button.
  SetInteractable(_view.addSendButton, true);
  SetAddStatus(ui::NoAnswer(), _view.errorColor);
}

void AddFriendPage::OnFriendRequestSent(bool success, const std::string& friendUsername, const std::string& error) {
  // Cleared for a refusal as well, since that is an answer too.
  _isWaiting = false;
  SetInteractable(_view.addSendButton, true);
  ui::SoundManager::Sfx(success ? &Sounds::friendRequestSent : &Sounds::uiError);
  if (!success)
    return SetAddStatus(error.empty() ? Loc::TOr("social.add.error", "Impossible d'envoyer la demande.") : error,
                        _view.errorColor);
  // Hidden on success alone; after a refusal it stays for another try.
  SetActive(_view.addSendButton, false);
  SetAddStatus(Loc::TOr("social.add.sent", "Demande envoyée à {0}.", friendUsername), _view.onlineColor);
  // The request just sent gets into the lists, and so onto the requests page, with the server's
  // next list.
  FriendLists::AskAnew();
}

void AddFriendPage::SetAddStatus(const std::string& text, Color color) {
  SetOrHide(_view.addStatusText, text);
  SetColor(_view.addStatusText, color);
}

}  // namespace features
