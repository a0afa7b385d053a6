/*
 * Fades pages and popups through the alpha of their groups, with one running sequence for each
 * kind. What is on its way out is remembered outside the sequence, so that a new fade can stop the
 * old one and hide at once what it left half visible. Pictures are fetched before something
 * invisible is faded in.
 */
#include "menu/shell/navigation/page_fades.h"

#include "engine/ui/canvases.h"
#include "ui/motion/canvas_group_fader.h"

namespace menu {

void PageFades::SetOpacity(Part page, float opacity) {
  Ref<Group> group = page ? page->Get<Group>() : nullptr;
  SetAlpha(group, opacity);
  ui::SetInput(group, opacity > 0.5f);
}

void PageFades::HideNow(Part page) {
  SetOpacity(page, 0);
  SetActive(page, false);
}

void PageFades::Cross(Ref<Object> outgoing, Ref<Object> incoming, float seconds) {
  _cross.Stop();
  // The exchange already stores the new outgoing page. The one left over from a cut fade is
  // hidden, unless it is the page that comes back now.
  if (Ref<Object> left = std::exchange(_leavingPage, outgoing); left != incoming) HideNow(left);
  _comingPage = incoming;
  SetOpacity(incoming, 0);
  SetActive(incoming, true);
  // That nested call has started its own fade, which the restart below would cut off.
  if (_comingPage != incoming) return;  // on waking it has opened another page
  _cross.Restart(_owner, Crossing(outgoing, incoming, seconds));
}

Sequence PageFades::Crossing(Ref<Object> outgoing, Ref<Object> incoming, float seconds) {
  co_await engine::FetchPictures(incoming);
  co_await ui::RealTween(seconds, [=](float t) {
    SetOpacity(outgoing, 1 - t);
    SetOpacity(incoming, t);
  });
  HideNow(std::exchange(_leavingPage, nullptr));
}

void PageFades::StopPopupFade(Ref<Object> next) {
  _popup.Stop();
  if (Ref<Object> left = std::exchange(_leavingPopup, nullptr); left != next) HideNow(left);
}

void PageFades::FadePopup(Ref<Object> popup, bool isShown, float seconds) {
  StopPopupFade(popup);
  if (!popup) return;
  if (!isShown) _leavingPopup = popup;
  if (!popup->IsActiveSelf()) {
    SetOpacity(popup, 0);
    popup->SetActive(true);
  }
  _popup.Restart(_owner, FadingPopup(popup, isShown ? 1 : 0, seconds));
}

Sequence PageFades::FadingPopup(Ref<Object> popup, float target, float seconds) {
  const Group* group = popup ? popup->Get<Group>() : nullptr;
  // A popup that is turned round halfway goes on from its present alpha, say from 0.4 to 1,
  // without a jump.
  float from = group ? group->alpha : target;
  if (from <= 0) co_await engine::FetchPictures(popup);
  co_await ui::RealTween(seconds, [=](float t) { SetOpacity(popup, base::Lerp(from, target, t)); });
  // Only fading out sets _leavingPopup, so after fading in there is nothing to hide here.
  HideNow(std::exchange(_leavingPopup, nullptr));
}

}  // namespace menu
