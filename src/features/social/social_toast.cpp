/*
 * Shows a notice by filling one lasting view and running a timed sequence on it: wait for room,
 * fade in, stay, fade out. Show restarts that sequence for each new notice, and a click on the
 * action button cuts it short. Both ends of a shown notice give back the turn that Run took.
 */
#include "features/social/social_toast.h"

#include "features/social/social_ui.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/notice/free_room.h"
#include "ui/sound/sound_manager.h"

namespace features {

// The template is checked before Instance is touched, because Created builds the view from it.
bool SocialToast::TryShow(const menu::SocialNotice& notice) {
  if (Look()) Instance().Show(notice);
  return static_cast<bool>(Look());
}

void SocialToast::Created() {
  _view = SpawnView<SocialToastView>(Look().ForDevice());
  WhenClicked(_view->actionButton, *this, &SocialToast::OnAction);
}

void SocialToast::Show(const menu::SocialNotice& notice) {
  _action = notice.action;
  if (notice.isAlert) ui::SoundManager::Sfx(&ui::Sounds::uiError);
  SocialUi::Avatar(_view->avatar, notice.avatarId);
  SetText(_view->titleText, notice.title);
  Write(_view->messageText, notice.message, notice.isAlert ? _view->alertMessageColor : _view->normalMessageColor);
  SetActive(_view->actionButton, notice.action && !notice.actionLabel.empty());
  SetText(_view->actionLabel, notice.actionLabel);
  _run.Restart(*this, Run());
}

Sequence SocialToast::Run() {
  Ref<Group> group = _view->group;
  SetAlpha(group, 0);
  // The turn is asked for only once there is room, so a toast that has to wait for room does not
  // take it.
  co_await engine::Until([this] { return ui::FreeRoom::WayOut(_view->titleText->object()) && _turn.Take(); });
  SetActive(_view, true);
  co_await engine::NextFrame();
  co_await ui::RealTween(Fade, [group](float t) { SetAlpha(group, t); });
  co_await engine::RealSeconds(Duration);
  co_await ui::RealTween(Fade, [group](float t) { SetAlpha(group, 1 - t); });
  SetActive(_view, false);
  _turn.Leave();
}

void SocialToast::OnAction() {
  // The action is taken out and the toast fully put away before the action runs. If the action
  // shows another toast, stopping afterwards would end the new one.
  auto action = std::exchange(_action, nullptr);
  SetActive(_view, false);
  _run.Stop();
  _turn.Leave();
  if (action) action();
}

}  // namespace features
