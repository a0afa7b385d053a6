#pragma once
// A player at the head of the report.

#include "engine/text/text.h"
#include "engine/ui/panel.h"
#include "match/end/report/report_context.h"
#include "ui/identity/avatar_border_view.h"

namespace match {

struct MatchReportPlayerView : Component {
  Ref<ui::AvatarView> avatar;
  Ref<engine::Panel> avatarRing;  // stands in for the border where there is no avatar
  Ref<engine::Text> nameText, infoText, tagText;
  Ref<engine::Graphic> tagBackground;
  FIELDS(MatchReportPlayerView, avatar, avatarRing, nameText, infoText, tagText, tagBackground)

  void Show(const ReportPlayer& player, const std::string& tag, Color tagColor, Color ringColor);
};

}  // namespace match
