#include "features/social/chat/chat_pane.h"

#include "features/social/chat/chat_transcript.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Sounds;

ChatPane::ChatPane(FriendsWindowView& view, FriendLists& lists) : _view(view), _lists(lists) {
  WhenClicked(view.chatCloseButton, view, [this] { Close(); });
  WhenClicked(view.chatSendButton, view, [this] { OnSendMessage(); });
  if (view.chatInput) view.WhileAlive(view.chatInput->submitted, [this](const std::string&) { OnSendMessage(); });
  if (view.chatScroll) view.WhileAlive(view.chatScroll->moved, [this](Vec2 at) { _conversation.Scrolled(at.y); });
}

void ChatPane::Toggle(const std::string& userId) {
  if (_conversation.IsWith(userId)) Close();
  else if (net::FriendInfo* one = _lists.Find(userId)) Open(*one);
}

void ChatPane::Open(net::FriendInfo& one) {
  one.hasUnread = false;
  _conversation.Open(one.userId);
  SetActive(_view.chat, true);
  SetActive(_view.chatSpinner, true);
  SetOrHide(_view.chatFeedbackText, "");
  Render();
  onMarksChanged();
  bool coversChat = engine::IsPhone();  // the keyboard
  if (_view.chatInput && !coversChat) _view.chatInput->Focus();
}

void ChatPane::Close() {
  bool wasOpen = !FriendId().empty();
  _conversation.Close();
  SetActive(_view.chat, false);
  if (_view.chatContent) _view.chatContent->ClearChildren();
  if (wasOpen) onMarksChanged();
}

void ChatPane::RefreshHeader() {
  const net::FriendInfo* one = Friend();
  if (!one) return;
  SocialUi::Avatar(_view.chatAvatar, one->avatarId);
  SetText(_view.chatNameText, one->username);
  _view.ShowPresence(_view.chatStatusText, PresenceOf(*one));
  bool isPlaying = PresenceOf(*one) == Presence::InGame;  // and can't be invited
  SetActive(_view.chatSpectateButton, isPlaying);
  SetActive(_view.chatInviteButton, !isPlaying);
}

void ChatPane::FindFriendAgain() {
  if (net::FriendInfo* one = Friend()) one->hasUnread = false;
  else Close();
}

void ChatPane::CatchUp() {
  if (_isBehind) Render();
}

void ChatPane::Render(float fromBottom) {
  _isBehind = !IsActive(_view);
  if (_isBehind || !Friend()) return;
  ChatTranscript::Render(_view, *Friend(), _conversation.Messages());
  ChatScroll::Place(_view.chatScroll, fromBottom);
}

// --- messages ---

void ChatPane::OnChatHistory(const std::string& userId, const std::vector<net::ChatMessageInfo>& page, bool hasMore) {
  if (!_conversation.IsWith(userId)) return;
  SetActive(_view.chatSpinner, false);
  bool isOlder = _conversation.TakePage(page, hasMore) == Conversation::Page::Older;
  Render(isOlder ? ChatScroll::FromBottom(_view.chatScroll) : 0);
}

void ChatPane::OnSendMessage() {
  if (_view.chatInput) _view.chatInput->Focus();
  if (!_conversation.Send(SocialUi::Typed(_view.chatInput))) return;
  ui::UiSfx::Replace(&Sounds::chatMessageSent);
  Render();
  SetText(_view.chatInput, "");
}

void ChatPane::OnChatMessageReceived(const net::ChatMessageInfo& message) {
  if (IsActive(_view) && !ChatMsg::From(message).IsMine()) ui::SoundManager::Sfx(&Sounds::chatMessageReceived);
  if (_conversation.IsWith(message.senderId)) {
    _conversation.Receive(message);
    Render();
  } else if (_lists.MarkUnread(message.senderId)) {
    onMarksChanged();
  }
}

}  // namespace features
