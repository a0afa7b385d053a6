/*
 * Turns a list of messages into day labels, groups and bubbles. Render empties the content and
 * walks the messages once, in the order given; Add compares each with the one before it to decide
 * on a label or a new group, then puts a bubble into the current group. Each drawing uses a fresh
 * ChatTranscript, so no group carries over. The list must not change meanwhile, because _last
 * points into it.
 */
#include "features/social/chat/chat_transcript.h"

#include "base/clock.h"
#include "base/culture.h"
#include "base/date.h"
#include "engine/assets/asset.h"
#include "engine/ui/layout_group.h"
#include "features/parts.h"
#include "features/social/moderation/report_hover_button.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"

namespace features {

using base::LocalDate, ui::Loc;

void ChatTranscript::Render(FriendsWindowView& view, const net::FriendInfo& other,
                            const std::vector<ChatMsg>& messages) {
  if (!view.chatContent) return;
  view.chatContent->ClearChildren();
  ChatTranscript transcript(view, other);
  for (const ChatMsg& message : messages) transcript.Add(message);
}

std::string ChatTranscript::DayLabel(std::int64_t moment) {
  constexpr std::int64_t dayLength = 86'400'000;
  base::Date day = LocalDate(moment), today = LocalDate(base::UtcMilliseconds());
  // If the clocks went forward on the 29th, 24 hours before local midnight of the 30th would be
  // 23:00 on the 28th. Counting back in UTC, where each day has 24 hours, gives the 29th.
  base::Date yesterday = base::UtcDate(base::MomentOf(today) - dayLength);  // by the calendar: some days have 23 hours
  if (day.IsSameDay(today)) return Loc::TOr("social.chat.today", "AUJOURD'HUI");
  if (day.IsSameDay(yesterday)) return Loc::TOr("social.chat.yesterday", "HIER");
  return base::Upper(ui::CultureInUse().Text(day, "d MMMM"));
}

void ChatTranscript::Add(const ChatMsg& message) {
  bool isNewDay = !_last || !LocalDate(message.when).IsSameDay(LocalDate(_last->when));
  if (isNewDay) SetText(ShowCopy(_view.dayLabelTemplate, _view.chatContent), DayLabel(message.when));
  if (isNewDay || message.senderId != _last->senderId || message.when - _last->when > GroupGap) StartGroup(message);
  _last = &message;
  // Without a group there is nowhere to put a bubble, but _last has already moved on, so the next
  // message is still compared with this one.
  if (!_group) return;
  AddBubble(message);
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
  if (!message.IsMine() && !message.messageId.empty()) OfferReport(*bubble, message);
  // Each new bubble is added at the end, so the time is moved below it again.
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
  // With 360 available, a column offset of 50 and a button 32 wide, 360 - 50 - 8 - 32 - 4 leaves
  // 266, and a bubble limited to 300 is narrowed to that. Room for the full width needs no change,
  // and room below the minimum width leaves the bubble as it is.
  if (room < bubble.minWidth || room >= bubble.maxWidth) return;
  bubble.maxWidth = room;
  bubble.Fit();
}

}  // namespace features
