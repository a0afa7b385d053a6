/*
 * Carries out the controls of the settings window: toggle items, choices, steppers, switches and
 * volume rows, and the release of sliders. Callers set options and states without being called
 * back; a player's click goes through Pick, Step or Flip, which play a sound, update the look and
 * then tell the caller. Choices and steppers call a copy of their callback, since it may replace
 * the stored one while it runs.
 */
#include "ui/settings/settings_controls.h"

#include "base/maths.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/ui_sfx.h"

namespace ui {

using engine::Object;

void SettingsToggleItem::SetSelected(bool on) {
  _selected = on;
  SetColor(fill, on ? selectedFill : unselectedFill);
  if (border) border->SetEnabled(on);
  SetColor(label, on ? selectedText : unselectedText);
  if (tintIcon) SetColor(icon, on ? selectedIcon : unselectedIcon);
  SetActive(selectedOnly, on);
}

// --- choice ---

void SettingsChoice::SetOptions(const std::vector<std::string>& labels, int selected, OnPick onPick) {
  _onPick = std::move(onPick);
  if (!optionTemplate) return;
  Object& parent = container ? *container : object();
  // On the first call, items placed by hand directly under the parent are cleared away, except the
  // template.
  if (_items.empty())
    for (SettingsToggleItem* placeholder : parent.AllInChildren<SettingsToggleItem>(engine::Inactive::Include))
      if (optionTemplate != placeholder && placeholder->object().Parent() == &parent) Destroy(placeholder);
  while (_items.size() < labels.size()) AddItem(parent);
  // Items are reused and never removed: after four labels, a call with two hides the last two.
  for (std::size_t i = 0; i < _items.size(); ++i) {
    SetActive(_items[i], i < labels.size());
    if (_items[i] && i < labels.size()) SetText(_items[i]->label, labels[i]);
  }
  SetSelected(selected);
}

void SettingsChoice::AddItem(Object& parent) {
  auto& item = *Clone(optionTemplate, parent)->Get<SettingsToggleItem>();
  // The index is taken before the item is added, so the first item gets 0 and its click reports
  // its own place.
  WhenClicked(item.button, *this, [this, index = static_cast<int>(_items.size())] { Pick(index); });
  _items.emplace_back(item);
}

// Changes the look only; an index that fits no item, such as -1, leaves all of them unselected.
void SettingsChoice::SetSelected(int index) {
  _selected = index;
  for (int i = 0; i < _items.size(); ++i)
    if (_items[i]) _items[i]->SetSelected(i == index);
}

void SettingsChoice::Pick(int index) {
  if (index == _selected) return;
  UiSfx::Replace(&Sounds::settingsChoice);
  SetSelected(index);
  if (OnPick tell = _onPick) tell(index);  // it may set the options anew
}

// --- stepper ---

void SettingsStepper::SetOptions(std::vector<std::string> labels, int selected, OnPick onPick) {
  WhenClicked(
      previous, *this, [this] { Step(-1); }, "previous");
  WhenClicked(
      next, *this, [this] { Step(+1); }, "next");
  _labels = std::move(labels);
  _onPick = std::move(onPick);
  Show(base::Clamp(selected, 0, Last()));
}

// An index outside the labels shows an empty text. Each arrow is shut off at its end of the list,
// and without labels both are.
void SettingsStepper::Show(int index) {
  _selected = index;
  SetText(value, index >= 0 && index <= Last() ? _labels[index] : "");
  SetInteractable(previous, index > 0);
  SetInteractable(next, index < Last());
}

void SettingsStepper::Step(int delta) {
  int target = base::Clamp(_selected + delta, 0, Last());
  // At either end the clamped target equals the present place, so nothing sounds and nobody is
  // told.
  if (_labels.empty() || target == _selected) return;
  UiSfx::Replace(&Sounds::settingsChoice);
  Show(target);
  if (OnPick tell = _onPick) tell(target);
}

// --- switch ---

void SettingsSwitch::Created() { WhenClicked(button, *this, &SettingsSwitch::Flip); }

void SettingsSwitch::Flip() {
  UiSfx::Replace(&Sounds::settingsToggle);
  SetOn(!_isSwitchedOn, true);
  Changed.Raise(_isSwitchedOn);
}

void SettingsSwitch::SetOn(bool on, bool animate) {
  _isSwitchedOn = on;
  SetColor(track, on ? onTrack : offTrack);
  SetColor(trackBorder, on ? onBorder : offBorder);
  SetColor(knobImage, on ? onKnob : offKnob);
  // An endless step puts the knob at its goal at once; otherwise Frame moves it there bit by bit.
  if (!animate) MoveKnob(std::numeric_limits<float>::infinity());
}

void SettingsSwitch::Frame() {
  // At the default travel of 34 units the knob needs about 0.13 seconds.
  constexpr float unitsASecond = 260;
  MoveKnob(unitsASecond * RealDelta());
}

void SettingsSwitch::MoveKnob(float step) {
  if (!knob) return;
  base::Vec2 at = knob->transform().AnchoredPosition();
  SetPosition(knob, {base::MoveTowards(at.x, _isSwitchedOn ? knobTravel : 0, step), at.y});
}

// --- sliders ---

void SettingsVolumeRow::Refresh() {
  if (!slider) return;
  bool isAudible = slider->value > Silent;
  const auto* release = slider->object().Get<SliderRelease>();
  // A drag down to silence passes through ever smaller values. Noting them would leave a last
  // audible place near zero, so the one from before the drag is kept until release.
  if (isAudible && !(release && release->Dragging())) lastAudible = slider->value;
  SetText(valueText, std::to_string(base::Round(slider->value * 100)));
  SetSprite(muteIcon, isAudible ? soundOn : soundOff);
  SetColor(muteIcon, isAudible ? normalColor : mutedColor);
}

// The slider beside it hears of a press first.
bool SliderRelease::Dragging() const {
  const auto* slider = object().Get<engine::Slider>();
  // The slider may already be pressed while _down is still unset, so its own state is asked as
  // well.
  return _down || (slider && slider->CurrentState() == engine::Selectable::State::Pressed);
}

void SliderRelease::PointerUp(engine::PointerEvent& event) {
  // If the pointer still counts as pressed, the release is left to EndDrag.
  if (!event.isPressed) Release();
}

void SliderRelease::Release() {
  // The flag is cleared before the call, so a PointerUp followed by EndDrag tells of one release,
  // not two.
  if (std::exchange(_down, false) && OnReleased) OnReleased();
}

}  // namespace ui
