#pragma once

#include "features/social/friends/friend_row_view.h"
#include "features/social/social_ui.h"
#include "ui/escape/escape_router.h"

namespace features {

struct LobbyInviteView : ui::ClosableView {
  Ref<Object> window, listScroll, listContent, searchBlock, foundLabel;
  Ref<Button> dimButton, searchAllButton;
  Ref<InputField> input;
  Ref<Text> groupLabel, noMatchText, statusText;
  Ref<FriendRowView> rowTemplate, foundRow;
  float anchorGap = 24;
  FIELDS_AFTER(ui::ClosableView, LobbyInviteView, window, dimButton, input, groupLabel, listScroll, listContent,
               rowTemplate, searchBlock, noMatchText, searchAllButton, foundLabel, foundRow, statusText, anchorGap)

  bool ClosesWhileTyping() const override { return true; }

  // Under the top bar's social button; without that over the anchor, a pixel; without that in the middle.
  void Place(std::optional<Vec2> anchorScreen);

 private:
  bool PlaceBeside(Vec2 pixel, float side, float topMargin);  // 1: over it, -1: under it
};

}  // namespace features
