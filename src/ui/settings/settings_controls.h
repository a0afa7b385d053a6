/*
 * Declares the reusable controls and the references and colours they are set up with.
 * SettingsChoice clones toggle items from a template, SettingsStepper walks through labels with
 * two arrows, and SettingsSwitch flips between two states; picks leave through a callback or an
 * event. SettingsVolumeRow shows a slider's state, and SliderRelease sits on the slider's object
 * to tell the end of a press or drag.
 */
#pragma once
// The controls of the settings window. They know nothing of settings: they show labels and tell what was picked.

#include <functional>

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "engine/ui/slider.h"
#include "ui/style/rgb.h"

namespace ui {

// One option of a choice, also used for languages. It only shows whether it is selected; its
// button is wired by whoever clones it.
class SettingsToggleItem : public engine::Component {
 public:
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Graphic> fill, border;
  engine::Ref<engine::Text> label;
  engine::Ref<engine::Picture> icon;
  // When false, the icon keeps its own colours, selected or not.
  bool tintIcon = true;
  // An object shown just while the item is selected.
  engine::Ref<engine::Object> selectedOnly;
  base::Color selectedFill = Rgb(0x26356B), unselectedFill = Rgb(0x000000, 0);
  base::Color selectedText = Rgb(0xFFF0C2), unselectedText = Rgb(0x9AA3C7);
  base::Color selectedIcon = Rgb(0xD4A64F), unselectedIcon = Rgb(0x9AA3C7);
  FIELDS(SettingsToggleItem, button, fill, border, label, (icon, engine::MayMiss), tintIcon,
         (selectedOnly, engine::MayMiss), selectedFill, unselectedFill, selectedText, unselectedText, selectedIcon,
         unselectedIcon)

  bool Selected() const { return _selected; }
  void SetSelected(bool on);

 private:
  bool _selected = false;
};

using OnPick = std::function<void(int index)>;

// A row of options of which one holds.
class SettingsChoice : public engine::Component {
 public:
  engine::Ref<SettingsToggleItem> optionTemplate;
  engine::Ref<engine::Object> container;  // none: its own object
  FIELDS(SettingsChoice, optionTemplate, (container, engine::MayMiss))

  void SetOptions(const std::vector<std::string>& labels, int selected, OnPick onPick);
  // Marks an item without sound or callback, for callers that already know the choice.
  void SetSelected(int index);
  // Acts as the player's click: ignores the item already selected, otherwise marks it and calls
  // the stored callback.
  void Pick(int index);
  int Selected() const { return _selected; }
  std::span<const engine::Ref<SettingsToggleItem>> Items() const { return _items; }

 private:
  void AddItem(engine::Object& parent);

  // An item's index here is the index reported to the callback. The list grows to the longest set
  // of labels so far.
  std::vector<engine::Ref<SettingsToggleItem>> _items;
  OnPick _onPick;
  // -1 means that nothing is selected yet.
  int _selected = -1;
};

// One of many, between two arrows.
class SettingsStepper : public engine::Component {
 public:
  engine::Ref<engine::Button> previous, next;
  engine::Ref<engine::Text> value;
  FIELDS(SettingsStepper, previous, next, value)

  void SetOptions(std::vector<std::string> labels, int selected, OnPick onPick);
  void Show(int index);
  // Moves by delta but stops at both ends; it does not wrap round.
  void Step(int delta);
  int Selected() const { return _selected; }

 private:
  // -1 without labels, which Show and Step must be able to take.
  int Last() const { return static_cast<int>(_labels.size()) - 1; }

  std::vector<std::string> _labels;
  OnPick _onPick;
  int _selected = 0;
};

// Holds its state apart from the place of the knob, which follows frame by frame. So IsOn is right
// at once, even while the knob is still moving.
class SettingsSwitch : public engine::Component {
 public:
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Graphic> track, trackBorder, knobImage;
  engine::Ref<engine::Object> knob;
  engine::Ref<engine::Text> stateLabel;
  // The knob's x when on; off is x 0.
  float knobTravel = 34;
  base::Color onTrack = Rgb(0x3A2F12), offTrack = Rgb(0x0E163A);
  base::Color onBorder = Rgb(0xB8913F), offBorder = Rgb(0x2A3870);
  base::Color onKnob = Rgb(0xD4A64F), offKnob = Rgb(0x56608C);
  FIELDS(SettingsSwitch, button, track, trackBorder, knob, knobImage, stateLabel, knobTravel, onTrack, offTrack,
         onBorder, offBorder, onKnob, offKnob)

  base::Event<bool> Changed;  // by a click
  bool IsOn() const { return _isSwitchedOn; }
  // Sets state and colours without raising Changed. With animate false the knob jumps to its place
  // as well.
  void SetOn(bool on, bool animate);
  void SetStateText(std::string_view text) { SetText(stateLabel, text); }

  void Created() override;
  // Runs on real time and moves the knob toward the side of the present state.
  void Frame() override;

 private:
  void Flip();
  void MoveKnob(float step);
  bool _isSwitchedOn = false;
};

// Shows the slider's place, not the volume.
struct SettingsVolumeRow : engine::Component {
  // Slider places up to this count as silent, so a tiny remainder above 0 still shows the muted
  // icon.
  static constexpr float Silent = 0.001f;
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::Text> valueText;
  engine::Ref<engine::Button> muteButton;
  engine::Ref<engine::Picture> muteIcon;
  engine::Ref<engine::Sprite> soundOn, soundOff;
  base::Color mutedColor = Rgb(0xE07888), normalColor = Rgb(0xEEF0FA);
  // Refresh updates this for audible values outside a drag; the mute button and muted music read
  // it.
  float lastAudible = 0.8f;  // where the slider was let go
  FIELDS(SettingsVolumeRow, slider, valueText, muteButton, muteIcon, soundOn, soundOff, mutedColor, normalColor,
         lastAudible)

  void Refresh();
};

// Tells when the slider beside it is let go. A press that becomes a drag ends only with the drag.
class SliderRelease : public engine::Component, public engine::PressHandler, public engine::DragHandler {
 public:
  // May be empty; then a release passes without a call.
  std::function<void()> OnReleased;
  bool Dragging() const;

  void PointerDown(engine::PointerEvent&) override { _down = true; }
  void PointerUp(engine::PointerEvent& event) override;
  void EndDrag(engine::PointerEvent&) override { Release(); }

 protected:
  void Release();
  // True from PointerDown until a release, or until the component is disabled.
  bool _down = false;
};

// If the slider vanishes while held, the press is forgotten: no sample is played for a window that
// has closed.
struct SliderReleaseSfx : SliderRelease {
  void Disabled() override { _down = false; }
};

// If the slider vanishes while held, this counts as letting go, so the scale picked so far is
// still applied.
struct UiScaleSliderRelease : SliderRelease {
  void Disabled() override { Release(); }
};

}  // namespace ui
