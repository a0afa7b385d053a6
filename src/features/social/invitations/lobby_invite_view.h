#pragma once

#include "features/social/friends/friend_row_view.h"
#include "features/social/social_ui.h"

namespace features {

struct LobbyInviteView : Component {
  Ref<Object> window, listScroll, listContent, searchBlock, foundLabel;
  Ref<Button> dimButton, closeButton, searchAllButton;
  Ref<InputField> input;
  Ref<Text> groupLabel, noMatchText, statusText;
  Ref<FriendRowView> rowTemplate, foundRow;
  float anchorGap = 24;
  FIELDS(LobbyInviteView, window, dimButton, closeButton, input, groupLabel, listScroll, listContent, rowTemplate,
         searchBlock, noMatchText, searchAllButton, foundLabel, foundRow, statusText, anchorGap)

  // Under the top bar's social button; without that over the anchor, a pixel; without that in the middle.
  void Place(std::optional<Vec2> anchorScreen);

 private:
  bool PlaceBeside(Vec2 pixel, float side, float topMargin);  // 1: over it, -1: under it
};

}  // namespace features
