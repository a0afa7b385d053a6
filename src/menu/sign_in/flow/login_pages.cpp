/*
 * Decides which page of the sign-in panel is seen and moves between pages. Show records the page
 * being left, makes the new one current, tells listeners through entered and starts Transition,
 * which slides and fades the two; Back takes pages off the same history. SetAction stores one
 * action for a page, so that submitting from the keyboard and pressing the button do the same.
 * Frame turns the loading spinner and follows the keys once no transition is running.
 */
#include "menu/sign_in/flow/login_pages.h"

#include "engine/assets/asset.h"
#include "menu/sign_in/flow/login_form.h"
#include "menu/sign_in/forms/fields.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/motion/ease.h"

namespace menu {
namespace {

using engine::Group, ui::Ease;
using View = LoginFlowView;

// GroupOf uses the Page value as index into this table, so both must change together.
constexpr View::Page View::*groups[] = {  // in the order of Page
    &View::welcomePage, &View::choicePage,    &View::loginPage,     &View::registerPage, &View::codePage,
    &View::forgotPage,  &View::resetPage,     &View::pseudoPage,    &View::loadingPage,  &View::upgradePage,
    &View::crownedPage, &View::crownWaitPage, &View::guestPickPage, &View::troublePage};

constexpr float transitionSeconds = 0.58f, slide = 90, spinnerDegreesPerSecond = -300;

void Place(Ref<Group> page, float alpha, float x) {
  SetAlpha(page, alpha);
  SetPosition(page, {x, 0});
}

void Hide(Ref<Group> page) {
  Place(page, 0, 0);
  ui::SetInput(page, false);
  SetActive(page, false);
}

}  // namespace

void LoginPages::Wire() {
  for (auto group : groups) Hide(view().*group);
  WhenClicked(view().backButton, *this, &LoginPages::Back);
  SetActive(view().backButton, false);
  KeepFocusOnEnter(*this, object());
}

Ref<Group> LoginPages::GroupOf(Page page) const { return view().*groups[static_cast<int>(page)]; }

void LoginPages::Link(Ref<engine::Button> button, Page to) {
  WhenClicked(button, *this, [this, to] { Show(to); });
}

void LoginPages::SetAction(Page page, Ref<engine::Button> button, std::function<void()> action) {
  WhenClicked(button, *this, action);
  _actions[page] = std::move(action);
}

void LoginPages::Show(Page page, Direction dir, bool remember, bool clearHistory) {
  if (!GroupOf(page)) return;
  bool isLeavingOne = _current && _current != page;
  // With remember set and no clearing, going from Welcome to Login to Forgot leaves Welcome and
  // Login in the history, and Back then returns to Login. The loading page is never put there.
  if (clearHistory) _history.clear();
  else if (remember && isLeavingOne && _current != Page::Loading) _history.push_back(*_current);
  Ref<Group> outgoing = isLeavingOne ? GroupOf(*_current) : nullptr;
  _current = page;
  if (page != Page::Loading) form().SetStatus("");
  // Raised after the page is current and the status line is cleared, so a listener may ask IsOn or
  // fill the page before it slides in.
  entered.Raise(page);
  SetActive(view().backButton, !flow().isOverlay && page != Page::Loading && !_history.empty());
  _transition.Restart(*this, Transition(outgoing, GroupOf(page), static_cast<float>(dir)));
}

void LoginPages::ShowLoading(const std::string& message) {
  SetText(view().loadingText, message);
  if (!IsOn(Page::Loading)) Show(Page::Loading, Direction::Forward, false);
}

void LoginPages::Back() {
  if (form().IsBusy() || _history.empty()) return;
  Page before = _history.back();
  _history.pop_back();
  Show(before, Direction::Backward, false);
}

engine::Sequence LoginPages::Transition(Ref<Group> from, Ref<Group> to, float dir) {
  // A transition that was cut short may have left a third page visible.
  for (auto group : groups)
    if (view().*group != from && view().*group != to) Hide(view().*group);
  SetActive(to, true);
  Place(to, 0, slide * dir);
  ui::SetInput(to, false);
  ui::SetInput(from, false);
  co_await ui::RealTween(transitionSeconds, [=](float k) {
    float leaving = Ease::K(k * transitionSeconds, 0, 0.28f), coming = Ease::K(k * transitionSeconds, 0.08f, 0.5f);
    // With dir 1 the old page drifts from 0 to -63 (90 * 0.7) while the new one comes from 90 to
    // 0; dir -1 mirrors both.
    Place(from, 1 - leaving, -dir * slide * 0.7f * leaving * leaving);
    Place(to, coming, dir * slide * (1 - Ease::OutCubic(coming)));
  });
  Hide(from);
  Place(to, 1, 0);
  ui::SetInput(to, true);
  if (to && !engine::IsPhone()) FocusFirstField(to->object());
}

void LoginPages::FocusFirstField(engine::Object& page) const {
  // An e-mail address already filled in is passed over, so the focus lands on the password; the
  // code field takes it even with digits in it.
  for (engine::InputField* field : page.AllInChildren<engine::InputField>())
    if (field->isInteractable && (field->text.empty() || view().codeInput == field)) return field->Focus();
}

void LoginPages::Frame() {
  if (IsOn(Page::Loading) && view().loadingSpinner) {
    float turn = spinnerDegreesPerSecond * static_cast<float>(engine::Time().realDelta);
    // fmod keeps the angle from growing without end; at 60 frames a second each one adds -5
    // degrees.
    SetAngle(view().loadingSpinner, std::fmod(view().loadingSpinner->transform().LocalRotation().z + turn, 360.0f));
  }
  if (_current && !_transition.IsRunning() && KeyboardCursor::HasKeys(object())) FollowKeys();
}

void LoginPages::FollowKeys() {
  if (IsFormSubmitted()) {
    if (auto action = _actions.find(*_current); action != _actions.end()) action->second();
  } else if (IsNextFieldWanted()) {
    FocusNextField(GroupOf(*_current), view().codeInput);
  }
}

}  // namespace menu
