#pragma once
// The small parts of the sprint's window.

#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "engine/ui/pointer_event.h"
#include "features/common.h"
#include "features/puzzles/sprint/ascent.h"
#include "ui/style/rgb.h"

namespace features {

// A clock's dial.
struct AscAstrolabeView : Component {
  Ref<Picture> arc;
  Ref<Object> knobPivot, knob;
  Ref<Text> timeText, subText;
  std::vector<Ref<Graphic>> ticks;
  Color activeColor = ui::Rgb(0xF1C84B), pausedColor = ui::Rgb(0x7FE0FF);
  Color tickOnColor = ui::Rgb(0xF3D98B), tickOffColor = ui::Rgb(0x3A4A8A);
  FIELDS(AscAstrolabeView, arc, knobPivot, knob, timeText, subText, ticks, activeColor, pausedColor, tickOnColor,
         tickOffColor)

  void Set(float fraction, std::string_view time, std::string_view sub, bool paused);
};

struct AscClimberView : Component {
  Ref<Picture> avatar;
  Ref<Graphic> ring, labelBackground;
  Ref<Object> avatarRoot, label;
  Ref<Text> nameText;
  Ref<Group> group;
  float labelGap = 8, meScale = 1.3f;
  Color ringColor = ui::Rgb(0x3A4A8A), ringTopColor = ui::Rgb(0xF1C84B), ringMeColor = ui::Rgb(0xF1C84B);
  Color labelColor = ui::Rgb(0x0C1433, 230), labelMeColor = ui::Rgb(0xD6AE5A);
  Color nameColor = ui::Rgb(0xF4ECD6), nameMeColor = ui::Rgb(0x1B1405), nameGhostColor = ui::Rgb(0xF3D98B);
  FIELDS(AscClimberView, avatar, ring, labelBackground, avatarRoot, label, nameText, group, labelGap, meScale,
         ringColor, ringTopColor, ringMeColor, labelColor, labelMeColor, nameColor, nameMeColor, nameGhostColor)

  void Bind(const Climber& climber);
  void SetSide(bool right);  // of the label
};

struct AscTileView : Component, engine::HoverHandler, engine::ClickHandler {
  Ref<Picture> tile;
  Ref<Text> numberText;
  Ref<Graphic> glow, hitArea;
  Color numberColor, lockedTint{0.55f, 0.55f, 0.62f, 1}, lockedNumberColor{0.8f, 0.82f, 0.92f, 0.85f};
  FIELDS(AscTileView, tile, numberText, glow, hitArea, numberColor, lockedTint, lockedNumberColor)

  base::Event<> pointedAt, left;

  void PointerEnter(engine::PointerEvent&) override { pointedAt.Raise(); }
  void PointerClick(engine::PointerEvent&) override { pointedAt.Raise(); }
  void PointerExit(engine::PointerEvent& event) override {
    if (!event.IsTouch()) left.Raise();  // a finger leaves with every tap
  }
};

struct AscChipView : Component {
  Ref<Picture> avatar;
  Ref<Text> nameText;
  FIELDS(AscChipView, avatar, nameText)
};

struct AscStatRowView : Component {
  Ref<Picture> icon;
  Ref<Text> label, value;
  FIELDS(AscStatRowView, (icon, MayMiss), label, value)

  void Show(std::string_view what, std::string_view amount);
};

// The puzzle that a floor was climbed with.
struct AscTooltipView : Component {
  Ref<Text> titleText, objectiveText, triesText;
  Ref<Picture> objectiveIcon;
  FIELDS(AscTooltipView, titleText, objectiveText, triesText, objectiveIcon)

  void Show(int floor, const core::SprintPuzzleAttempt& attempt);
  void PlaceBeside(Part tile, float distance);  // below 0: on its left
};

}  // namespace features
