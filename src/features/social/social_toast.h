/*
 * Declares the toast and the view it fills. One lasting object keeps the view, the running
 * sequence, the action and the turn, so successive notices reuse them.
 */
#pragma once
// One short notice about another player. A new one takes the place of the one that is shown.

#include "content/device/layouts.h"
#include "features/common.h"
#include "features/social/social_screen.h"
#include "menu/shell/social_windows.h"
#include "ui/notice/notice_turn.h"
#include "ui/style/rgb.h"
#include "ui/widgets/lasting.h"

namespace features {

struct SocialToastView : Component {
  Ref<Group> group;
  Ref<Picture> avatar;
  Ref<Text> titleText, messageText, actionLabel;
  Ref<Button> actionButton;
  Color normalMessageColor, alertMessageColor = ui::Rgb(0xFF9A9A);
  FIELDS(SocialToastView, group, avatar, titleText, messageText, actionButton, actionLabel, normalMessageColor,
         alertMessageColor)
};

class SocialToast : public ui::Lasting<SocialToast> {
 public:
  static constexpr std::string_view ObjectName = "SocialToast";
  static constexpr float Duration = 5, Fade = 0.25f;  // real seconds

  // Converts to false when there is no usable layout; TryShow reports that to its caller.
  static content::Layouts Look() { return content::Layouts::Of(&SocialScreenSO::toastPrefab); }
  static bool TryShow(const menu::SocialNotice& notice);

  void Created() override;

 private:
  void Show(const menu::SocialNotice& notice);
  Sequence Run();
  void OnAction();

  Ref<SocialToastView> _view;
  // Lets a new notice or a click end the sequence that is still running.
  engine::SequenceHandle _run;
  // Belongs to the notice shown last and is emptied when used, so it runs at most once.
  std::function<void()> _action;
  ui::NoticeTurn _turn;
};

}  // namespace features
