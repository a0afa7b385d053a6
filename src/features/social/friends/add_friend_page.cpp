/*
 * Leads from a typed name to a friend request: OnSearch asks the server, OnSearchResult shows the
 * player found, OnSendRequest asks again and OnFriendRequestSent shows how that went.
 * _searchedUserId ties the steps together. It is set by a usable result and cleared by Reset, and
 * without it no request goes out.
 */
#include "features/social/friends/add_friend_page.h"

#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

using ui::Loc, ui::Sounds;

// The handlers hold this, so the page has to live as long as the view can call them.
AddFriendPage::AddFriendPage(FriendsWindowView& view, FriendLists& lists) : _view(view), _lists(lists) {
  WhenClicked(view.addSearchButton, view, [this] { OnSearch(); });
  WhenClicked(view.addSendButton, view, [this] { OnSendRequest(); });
  if (view.addInput) view.WhileAlive(view.addInput->submitted, [this](const std::string&) { OnSearch(); });
}

void AddFriendPage::Reset() {
  // Without this the send button's handler could still ask the player of an earlier search.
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
  // Comes before Reset, so an empty field leaves the last result standing.
  if (name.empty()) return;
  Reset();
  SetAddStatus(Loc::TOr("social.add.searching", "Recherche…"), _view.offlineColor);
  FriendLists::Search(name);
}

void AddFriendPage::OnSearchResult(bool found, const std::string& username, const std::string& userId, bool isOnline) {
  if (!found) {
    std::string typed = SocialUi::Typed(_view.addInput);
    return SetAddStatus(Loc::TOr("social.add.not_found", "Aucun joueur ne s'appelle « {0} ».", typed),
                        _view.errorColor);
  }
  // Returns before the id is kept and the button shown, so a friend can't be asked again.
  if (_lists.Find(userId))
    return SetAddStatus(Loc::TOr("social.add.already", "{0} est déjà dans tes amis.", username), _view.offlineColor);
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
  // OnSendRequest may have left the button disabled, and showing it doesn't undo that.
  SetInteractable(_view.addSendButton, true);
}

void AddFriendPage::OnSendRequest() {
  if (_searchedUserId.empty()) return;
  FriendLists::Request(_searchedUserId);
  // Off until the answer comes, so that a second click doesn't send the request twice.
  SetInteractable(_view.addSendButton, false);
  SetAddStatus(Loc::TOr("social.add.sending", "Envoi de la demande…"), _view.offlineColor);
}

void AddFriendPage::OnFriendRequestSent(bool success, const std::string& friendUsername, const std::string& error) {
  // After a refusal the button is still shown and the id still kept, so the player can try again
  // without a new search.
  SetInteractable(_view.addSendButton, true);
  ui::SoundManager::Sfx(success ? &Sounds::friendRequestSent : &Sounds::uiError);
  if (!success)
    return SetAddStatus(error.empty() ? Loc::TOr("social.add.error", "Impossible d'envoyer la demande.") : error,
                        _view.errorColor);
  SetActive(_view.addSendButton, false);
  SetAddStatus(Loc::TOr("social.add.sent", "Demande envoyée à {0}.", friendUsername), _view.onlineColor);
  // Nothing is added to the lists here; the new request gets into them with the server's answer.
  FriendLists::AskAnew();
}

void AddFriendPage::SetAddStatus(const std::string& text, Color color) {
  SetOrHide(_view.addStatusText, text);
  SetColor(_view.addStatusText, color);
}

}  // namespace features
