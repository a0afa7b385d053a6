/*
 * Does the measuring behind the friends window: how wide a chat bubble gets, where a group's
 * column starts, and how a scroll position turns into a distance from the end of the chat and
 * back. FromBottom() and Place() both build on the height that does not fit the viewport.
 */
#include "features/social/friends/friends_window_view.h"

#include "engine/text/rich_text.h"
#include "engine/ui/layout_group.h"
#include "features/social/social_ui.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

// Positive when the content leaves room, negative when it overflows: a viewport of 600 gives 150
// with 450 of content and -400 with 1000, of which HiddenHeight() makes 400.
float FreeHeight(const engine::ScrollView& scroll) {
  const Object& viewport = scroll.viewport ? *scroll.viewport : scroll.object();
  return scroll.content ? viewport.transform().Size().y - scroll.content->transform().Size().y : 0;
}
float HiddenHeight(const engine::ScrollView& scroll) { return std::max(-FreeHeight(scroll), 0.0f); }

}  // namespace

void FriendRowView::Show(std::string_view avatarId, std::string_view name) {
  SocialUi::Avatar(avatar, avatarId);
  SetText(nameText, engine::EscapeRich(name));
}

void FriendRowView::ShowDot(Color color) {
  SetActive(statusDot, true);
  SetColor(statusDot, color);
}

std::string StatusText(Presence presence) {
  if (presence == Presence::InGame) return Loc::TOr("social.status.ingame", "En partie");
  if (presence == Presence::Online) return Loc::TOr("social.status.online", "En ligne");
  return Loc::TOr("social.status.offline", "Hors ligne");
}

void ChatBubbleView::Fit() {
  constexpr float slack = 8;
  if (!bubbleLayout || !messageText) return;
  float widest = 0;
  for (Ref<Text> label : {messageText, timeText}) {
    if (!label) continue;
    label->autoSize = false;
    widest = std::max(widest, label->PreferredSize().x);
  }
  // With the default sizes a text 100 wide gives 138, one of 400 stops at 300, and one of 10 is
  // widened to 70.
  bubbleLayout->preferred.x = std::max(std::min(widest + horizontalPadding + slack, maxWidth), minWidth);
}

float ChatGroupView::ColumnOffset() const {
  const auto* row = object().Get<engine::LineGroup>();
  float offset = row ? row->padding.left : 0;
  for (Object* child : object().Children()) {
    if (!column || column == child) break;
    const auto* element = child->Get<engine::LayoutElement>();
    if (child->IsActiveSelf() && !(element && element->isIgnored))
      offset += WantsOf(*child, engine::Horizontal).preferred + (row ? row->spacing : 0);
  }
  return offset;
}

float ChatScroll::FromBottom(Ref<engine::ScrollView> scroll) {
  return scroll ? scroll->Position().y * HiddenHeight(*scroll) : 0;
}

void ChatScroll::Place(Ref<engine::ScrollView> scroll, float fromBottom) {
  if (!IsActive(scroll)) return;
  // A few messages stand at the bottom, too: on phones the keyboard lifts what lies higher off the screen.
  if (auto* messages = scroll->content->Get<engine::LineGroup>()) {
    // Padding from the last call would count as content height and spoil the measurement, so it
    // goes first.
    messages->padding.top = 0;
    engine::RebuildLayout(scroll->content);
    messages->padding.top = std::max(FreeHeight(*scroll), 0.0f);
  }
  engine::RebuildLayout(scroll->content);
  // The divisor is at least 1, as a chat that fits whole hides a height of 0.
  scroll->SetPosition({0, fromBottom / std::max(HiddenHeight(*scroll), 1.0f)});
}

}  // namespace features
