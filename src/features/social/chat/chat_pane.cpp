/*
 * Runs the chat of the friends window and draws its messages. Clicks, typing and the server's
 * messages change the Conversation or the friend list, and what is to be seen then goes through
 * Render, which rebuilds the whole transcript. While the window is hidden, Render draws nothing
 * and only notes that it is behind; CatchUp makes up for it. Because a rebuild loses the reader's
 * place, callers that want to keep it measure it beforehand and have it restored afterwards.
 */
#include "features/social/chat/chat_pane.h"

#include <algorithm>

#include "base/culture.h"
#include "base/date.h"
#include "engine/assets/asset.h"
#include "engine/graphics/screen.h"
#include "engine/ui/layout_group.h"
#include "features/parts.h"
#include "features/social/moderation/report_target.h"
#include "menu/shell/scene/game_scene.h"
#include "net/connection/server_clock.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"
#include "ui/widgets/screen_fit.h"

namespace features {

using base::LocalDate, ui::Loc, ui::Sounds;

// The handlers capture this pane but are bound to the life of the view, so the pane must live at
// least as long as the view.
ChatPane::ChatPane(FriendsWindowView& view, FriendLists& lists) : _view(view), _lists(lists) {
  WhenClicked(view.chatCloseButton, view, [this] { Close(); });
  WhenClicked(view.chatSendButton, view, [this] { OnSendMessage(); });
  if (view.chatInput) {
    view.WhileAlive(view.chatInput->submitted, [this](const std::string&) { OnSendMessage(); });
    view.WhileAlive(view.chatInput->changed, [this](const std::string& typed) { _drafts[FriendId()] = typed; });
  }
  if (view.chatScroll) view.WhileAlive(view.chatScroll->moved, [this](Vec2 at) { _conversation.Scrolled(at.y); });
  view.WhileAlive(ui::LocalizationManager::OnLanguageChanged,
                  [this] { Render(ChatScroll::FromBottom(_view.chatScroll)); });
  view.WhileAlive(engine::ScreenChanged(), [this] { _view.Start(FitScreen()); });
}

void ChatPane::Toggle(const std::string& userId) {
  if (_conversation.IsWith(userId)) Close();
  else if (net::FriendInfo* one = _lists.Find(userId)) Open(*one);
}

void ChatPane::Open(net::FriendInfo& one) {
  one.hasUnread = false;
  // The conversation changes before the input is filled, because the input's handler stores drafts
  // under the current FriendId. The other way round, a change event would put this friend's draft
  // under the previous one.
  _conversation.Open(one.userId);
  SetActive(_view.chat, true);
  SetActive(_view.chatSpinner, true);
  SetOrHide(_view.chatFeedbackText, "");
  SetText(_view.chatInput, _drafts[one.userId]);
  ui::AskServer(
      _view, [this] { _conversation.Load(); }, "chat");
  Render();
  onMarksChanged();
  bool coversChat = engine::IsPhone();  // the keyboard
  if (_view.chatInput && !coversChat) _view.chatInput->Focus();
}

void ChatPane::Close() {
  // Asked first, since closing the conversation clears the friend's id.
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
  // The entry in the new list may carry an unread mark, though this chat is open. A friend who is
  // missing from the list ends the chat.
  if (net::FriendInfo* one = Friend()) one->hasUnread = false;
  else Close();
}

// Bubbles are as wide as the laid out list leaves room for.
Sequence ChatPane::FitScreen() {
  co_await ui::ScreenFitted();
  Render(ChatScroll::FromBottom(_view.chatScroll));
}

void ChatPane::CatchUp() {
  if (_isBehind) Render();
}

void ChatPane::Render(float fromBottom) {
  // Set before the test for a friend, so a visible window without an open chat doesn't count as
  // behind.
  _isBehind = !IsActive(_view);
  if (_isBehind || !Friend()) return;
  ChatTranscript::Render(_view, *Friend(), _conversation.Messages());
  ChatScroll::Place(_view.chatScroll, fromBottom);
}

// --- messages ---

void ChatPane::OnChatHistory(const std::string& userId, const std::vector<net::ChatMessageInfo>& page, bool hasMore) {
  // A page that arrives after the reader has moved on to another friend is dropped.
  if (!_conversation.IsWith(userId)) return;
  SetActive(_view.chatSpinner, false);
  bool isOlder = _conversation.TakePage(page, hasMore) == Conversation::Page::Older;
  if (!isOlder) SetOrHide(_view.chatFeedbackText, "");
  // The distance is measured before Render clears the list. Older messages go in above, so a
  // reader 500 from the end is still 500 from the end afterwards. Other pages start at the newest
  // message.
  Render(isOlder ? ChatScroll::FromBottom(_view.chatScroll) : 0);
}

void ChatPane::OnSendMessage() {
  if (_view.chatInput) _view.chatInput->Focus();
  if (!menu::IsOnline())  // what was typed stays
    return Tell(Loc::T("code.friendspanel.tu_n_es_pas_connecte_au_serveur"));
  if (!_conversation.Send(SocialUi::Typed(_view.chatInput))) return;
  SetOrHide(_view.chatFeedbackText, "");
  ui::UiSfx::Replace(&Sounds::chatMessageSent);
  Render();
  // Emptied last, so that the text stays in the input when the player is offline or Send declines
  // it.
  _view.chatInput->Set("");
}

void ChatPane::OnChatMessageSent(const std::string& userId, const net::ChatMessageInfo& message) {
  if (_conversation.IsWith(userId)) _conversation.TakeSent(message);
}

void ChatPane::Tell(const std::string& text, bool isError) {
  // Taken before the feedback line changes the space that the messages have.
  float fromBottom = ChatScroll::FromBottom(_view.chatScroll);
  SetOrHide(_view.chatFeedbackText, text);
  SetColor(_view.chatFeedbackText, isError ? _view.errorColor : _view.onlineColor);
  ChatScroll::Place(_view.chatScroll, fromBottom);  // in what the line leaves of it
}

void ChatPane::OnChatMessageRefused(const std::string& userId, const std::string& content, std::string_view error) {
  if (!_conversation.IsWith(userId)) return;
  // Done ahead of the test for a mute, so the transcript is redrawn in that case too.
  Render();
  if (error == "muted") return;  // the moderation tells him
  Tell(Loc::TOr("social.chat.refused", "Ton message n'est pas parti."));
  // The text goes back only into an empty input, so as not to overwrite what was typed since.
  if (_view.chatInput && SocialUi::Typed(_view.chatInput).empty()) _view.chatInput->Set(content);
}

void ChatPane::OnChatMessageReceived(const net::ChatMessageInfo& message) {
  if (IsActive(_view) && !ChatMsg::From(message).IsMine()) ui::SoundManager::Sfx(&Sounds::chatMessageReceived);
  if (_conversation.IsWith(message.senderId)) {
    constexpr float readsOlder = 300;
    // A reader 450 above the end is left where he is, while one at 120 is taken down to the new
    // message. The content's own position is kept here, not the distance from the end, because the
    // new message adds to that distance. Both are read before the redraw.
    bool staysThere = ChatScroll::FromBottom(_view.chatScroll) > readsOlder;
    Vec2 place = PositionOf(_view.chatContent);
    _conversation.Receive(message);
    Render();
    if (staysThere) SetPosition(_view.chatContent, place);
  } else if (_lists.MarkUnread(message.senderId)) {
    onMarksChanged();
  }
}

void ChatTranscript::Render(FriendsWindowView& view, const net::FriendInfo& other,
                            const std::vector<ChatMsg>& messages) {
  if (!view.chatContent) return;
  view.chatContent->ClearChildren();
  ChatTranscript transcript(view, other);
  for (const ChatMsg& message : messages) transcript.Add(message);
}

std::string ChatTranscript::DayLabel(std::int64_t moment) {
  constexpr std::int64_t dayLength = 86'400'000;
  base::Date day = LocalDate(moment), today = LocalDate(net::ServerClock::NowUtc());
  base::Date yesterday = base::UtcDate(base::MomentOf(today) - dayLength);  // by the calendar: some days have 23 hours
  if (day.IsSameDay(today)) return Loc::TOr("social.chat.today", "AUJOURD'HUI");
  if (day.IsSameDay(yesterday)) return Loc::TOr("social.chat.yesterday", "HIER");
  return base::Upper(ui::CultureInUse().Text(day, "d MMMM"));
}

void ChatTranscript::Add(const ChatMsg& message) {
  bool isNewDay = !_last || !LocalDate(message.when).IsSameDay(LocalDate(_last->when));
  if (isNewDay) SetText(ShowCopy(_view.dayLabelTemplate, _view.chatContent), DayLabel(message.when));
  // A new day, another sender or a long pause starts a group. The pause counts from the previous
  // message, not from the group's start: 12:00, 12:09 and 12:18 stay together, and 12:29 begins a
  // new group. The test for a new day must come first, as it is true for the first message, when
  // _last is still null.
  if (isNewDay || message.senderId != _last->senderId || message.when - _last->when > GroupGap) StartGroup(message);
  _last = &message;
  if (!_group) return;
  AddBubble(message);
  // Overwritten with each message, so a group ends up showing the time of its last one.
  SetText(_group->timeText, message.TimeText());
}

void ChatTranscript::StartGroup(const ChatMsg& message) {
  _group = ShowCopy(message.IsMine() ? _view.myGroupTemplate : _view.theirGroupTemplate, _view.chatContent);
  if (!_group) return;
  std::string myAvatarId = net::NetworkManager::Instance().ownership.EquippedAvatarId();
  SocialUi::Avatar(_group->avatar, message.IsMine() ? myAvatarId : _other.avatarId);
}

void ChatTranscript::AddBubble(const ChatMsg& message) {
  ChatBubbleView* bubble = ShowCopy(_group->bubbleTemplate, _group->column, "Bubble");
  if (!bubble) return;
  SetText(bubble->messageText, message.content);
  bubble->Fit();
  // The player's own messages can't be reported, nor can one without an id for the report to name.
  if (!message.IsMine() && !message.messageId.empty()) OfferReport(*bubble, message);
  if (_group->timeText) _group->timeText->object().MoveLast();
}

void ChatTranscript::OfferReport(ChatBubbleView& bubble, const ChatMsg& message) {
  ReportTarget target = ReportTarget::Chat(message.senderId, _other.username, message.messageId, message.content);
  auto* hover = ReportHoverButton::Attach(bubble, [target] { return target; }, {1, 0.5f}, {0, 0.5f}, {ReportGap, 0});
  if (hover && target.IsReportable()) LeaveRoomForReport(bubble, *hover->ButtonRect());
}

void ChatTranscript::LeaveRoomForReport(ChatBubbleView& bubble, const Object& button) {
  constexpr float margin = 4;
  const auto* list = _view.chatContent->Get<engine::LineGroup>();
  float available = _view.chatContent->transform().Size().x - (list ? list->padding.Width() : 0);
  float room = available - _group->ColumnOffset() - ReportGap - button.transform().Size().x - margin;
  if (room < bubble.minWidth || room >= bubble.maxWidth) return;
  bubble.maxWidth = room;
  bubble.Fit();
}

}  // namespace features
