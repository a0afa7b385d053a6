/*
 * Shows the conversation with one friend and sends what is typed. The messages live in
 * _conversation: a handler or a click changes it first, and Render then rebuilds all the rows from
 * it. The channel's events can concern any friend, so the handlers that change the conversation or
 * the presence text first ask IsWith. Clicks are wired once in Created, while Enabled listens to
 * the server only as long as the component is enabled.
 */
#include "features/social/older/chat_panel.h"

#include "base/log.h"
#include "menu/shell/scene/game_scene.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"

namespace features {

using net::NetworkManager, ui::Loc;
using Id = const std::string&;

void ChatPanel::Created() {
  WhenClicked(backButton, *this, &ChatPanel::Hide);
  WhenClicked(sendButton, *this, &ChatPanel::Send);
  WhenClicked(inviteButton, *this, &ChatPanel::Invite);
  if (messageInput) WhileAlive(messageInput->submitted, [this](Id) { Send(); });
}

void ChatPanel::Enabled() {
  if (scrollRect) WhileEnabled(scrollRect->moved, [this](Vec2 at) { _conversation.Scrolled(at.y); });
  net::FriendsChannel& channel = NetworkManager::Instance().friends;
  WhileEnabled(channel.OnChatHistoryReceived, [this](Id userId, const auto& page, bool hasMore) {
    if (!_conversation.IsWith(userId)) return;
    bool isOlder = _conversation.TakePage(page, hasMore) == Conversation::Page::Older;
    // Older messages are added above those being read. The distance from the bottom is measured
    // before Render clears the rows, so the same messages stay in sight; any other page goes to
    // the bottom.
    Render(isOlder ? ChatScroll::FromBottom(scrollRect) : 0);
  });
  WhileEnabled(channel.OnChatMessageReceived, [this](Id userId, Id, Id messageId, Id content, Id sentAt) {
    if (!_conversation.IsWith(userId)) return;
    _conversation.Receive({messageId, userId, content, sentAt});
    Render();
  });
  WhileEnabled(channel.OnChatMessageSent, [this](Id userId, const net::ChatMessageInfo& message) {
    // No Render here: Send has already redrawn the rows, and this only hands the server's copy of
    // the message to the conversation.
    if (_conversation.IsWith(userId)) _conversation.TakeSent(message);
  });
  WhileEnabled(channel.OnChatMessageRefused, [this](const auto&, Id error) {
    base::LogWarning("Chat message failed: " + error);
    Render();
  });
  WhileEnabled(channel.OnFriendOnline, [this](Id userId, Id) {
    if (_conversation.IsWith(userId)) SetText(onlineStatusText, Loc::T("code.chatpanel.en_ligne"));
  });
  WhileEnabled(channel.OnFriendOffline, [this](Id userId) {
    if (_conversation.IsWith(userId)) SetText(onlineStatusText, Loc::T("code.chatpanel.hors_ligne"));
  });
}

void ChatPanel::Show(Id friendUserId, Id friendUsername) {
  // A second call for the friend already on display would otherwise load the history again and
  // lose the scroll position.
  if (_conversation.IsWith(friendUserId) && IsVisible()) return;
  SetActive(panelRoot, true);
  SetText(friendNameText, friendUsername);
  _conversation.Open(friendUserId);
  ui::AskServer(
      panelRoot, [this] { _conversation.Load(); }, "chat");
  // Draws what the conversation holds at once; the history handler draws again when the answer
  // comes.
  Render();
}

void ChatPanel::Hide() {
  _conversation.Close();
  SetActive(panelRoot, false);
  // Raised last, so that listeners find the panel hidden. It is raised even if the panel was
  // hidden before the call.
  OnChatClosed.Raise();
}

void ChatPanel::Send() {
  // When offline, or when the conversation refuses the text, the field keeps it and nothing is
  // redrawn.
  if (!menu::IsOnline() || !_conversation.Send(SocialUi::Typed(messageInput))) return;
  Render();
  SetText(messageInput, "");
  messageInput->Focus();
}

void ChatPanel::Invite() {
  if (!CurrentFriendUserId().empty()) NetworkManager::Instance().lobby.InviteToLobby(CurrentFriendUserId());
}

void ChatPanel::Render(float fromBottom) {
  if (!messageContainer) return;
  messageContainer->ClearChildren();
  for (const ChatMsg& message : _conversation.Messages()) AddMessage(message);
  ChatScroll::Place(scrollRect, fromBottom);
}

void ChatPanel::AddMessage(const ChatMsg& message) {
  Ref<Object> hidden = message.IsMine() ? myMessagePrefab : theirMessagePrefab;
  if (!hidden) return;
  Object& row = *Clone(hidden, messageContainer);
  // A copy of an inactive template would be inactive too.
  row.SetActive(true);
  std::vector<Text*> labels = row.AllInChildren<Text>(engine::Inactive::Include);
  // Makes both indexes below valid for any template: extra labels are cut off, and missing ones
  // become null. A template with one text gives the message label and a null for the time.
  labels.resize(2);
  SetText(labels[0], message.content);
  // An unknown time is written as empty, so that the template's own text doesn't show through.
  SetText(labels[1], message.isTimeKnown ? message.TimeText() : "");
}

}  // namespace features
