#pragma once
// What a chat is drawn with.

#include "engine/ui/scroll_view.h"
#include "features/common.h"

namespace features {

struct ChatBubbleView : Component {
  Ref<Text> messageText, timeText;
  Ref<engine::LayoutElement> bubbleLayout;
  float maxWidth = 300, horizontalPadding = 30, minWidth = 70;
  FIELDS(ChatBubbleView, messageText, (timeText, MayMiss), bubbleLayout, maxWidth, horizontalPadding, minWidth)

  void Fit();
};

// What one player wrote in one go.
struct ChatGroupView : Component {
  Ref<Picture> avatar;
  Ref<Object> column;
  Ref<ChatBubbleView> bubbleTemplate;
  Ref<Text> timeText;
  FIELDS(ChatGroupView, avatar, column, bubbleTemplate, timeText)

  float ColumnOffset() const;  // from its left edge
};

// The reader's place in a chat, counted from its end: older messages above it leave it where it is.
struct ChatScroll {
  static float FromBottom(Ref<engine::ScrollView> scroll);
  static void Place(Ref<engine::ScrollView> scroll, float fromBottom);  // lays the messages out first
};

}  // namespace features
