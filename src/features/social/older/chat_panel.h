#pragma once
// The chat of the older friends panel: a plain row for each message.

#include "features/social/chat/conversation.h"
#include "features/social/friends/friends_window_view.h"
#include "features/social/social_ui.h"

namespace features {

class ChatPanel : public Component {
 public:
  Ref<Object> panelRoot, messageContainer;
  Ref<Object> myMessagePrefab, theirMessagePrefab;  // their first text is the message, their second its time
  Ref<Text> friendNameText, onlineStatusText;
  Ref<Button> backButton, inviteButton, sendButton;
  Ref<engine::ScrollView> scrollRect;
  Ref<InputField> messageInput;
  FIELDS(ChatPanel, panelRoot, friendNameText, onlineStatusText, backButton, inviteButton, scrollRect, messageContainer,
         myMessagePrefab, theirMessagePrefab, messageInput, sendButton)

  base::Event<> OnChatClosed;
  const std::string& CurrentFriendUserId() const { return _conversation.FriendId(); }
  bool IsVisible() const { return IsActive(panelRoot); }
  void Show(const std::string& friendUserId, const std::string& friendUsername);
  void Hide();

  void Created() override;
  void Enabled() override;

 private:
  void Send();
  void Invite();
  void Render(float fromBottom = 0);
  void AddMessage(const ChatMsg& message);

  Conversation _conversation;
};

}  // namespace features
