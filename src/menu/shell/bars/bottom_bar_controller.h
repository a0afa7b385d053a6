#pragma once
// The row of large buttons along the bottom of the menu.

#include "menu/common.h"

namespace menu {

class BottomBarController : public Component {
 public:
  Ref<Button> buttonChateau, buttonShop, buttonQuests, buttonCollection, buttonLeaderboard, buttonTournaments;
  FIELDS(BottomBarController, buttonChateau, buttonShop, buttonQuests, buttonCollection, buttonLeaderboard,
         buttonTournaments)

  void SetVisible(bool visible);
  static void SetOpen(Ref<Button> button, bool open);

  void Started() override;
  void Frame() override;

 private:
  bool _hiddenForCollection = false;
  double _nextOpenPoll = 0;
};

// A button of the bar. Its icon springs up under the pointer, and it stays lit while its screen is open.
class BottomBarButtonFx : public Component, public engine::HoverHandler, public engine::PressHandler {
 public:
  Ref<Object> icon, line, gem;
  Ref<Group> label;
  Ref<Graphic> glow;
  float liftY = 10, hoverScale = 1.1f, pressScale = 0.92f;
  float lineWidth = 62, activeLineWidth = 80, restLabelAlpha = 0.85f;
  float stiffness = 520, damping = 22;
  FIELDS(BottomBarButtonFx, icon, label, glow, line, gem, liftY, hoverScale, pressScale, lineWidth, activeLineWidth,
         restLabelAlpha, stiffness, damping)

  bool PageOpen = false;

  void Created() override;
  void Frame() override;
  void Disabled() override;
  void PointerEnter(engine::PointerEvent&) override { _hover = true; }
  void PointerExit(engine::PointerEvent&) override { _hover = _press = false; }
  void PointerDown(engine::PointerEvent&) override { _press = true; }
  void PointerUp(engine::PointerEvent&) override { _press = false; }

 private:
  struct Spring {
    float value = 0, velocity = 0;
  };
  void Pull(Spring& spring, float target) const;
  void PlaceIcon();
  void Light();

  Vec2 _iconRest;
  Spring _lift, _scale{1};
  bool _hover = false, _press = false;
};

// One that slides up and shows its label.
class BottomBarButtonHover : public Component, public engine::HoverHandler {
 public:
  Ref<Object> slideTarget;  // none: its own object
  Ref<Group> labelGroup;    // none: its child "LabelBouton"
  float hoverOffsetY = 30, duration = 0.2f;
  FIELDS(BottomBarButtonHover, (slideTarget, MayMiss), (labelGroup, MayMiss), hoverOffsetY, duration)

  void Created() override;
  void Disabled() override;
  void PointerEnter(engine::PointerEvent&) override { AnimateTo(1); }
  void PointerExit(engine::PointerEvent&) override { AnimateTo(0); }

 private:
  void AnimateTo(float target);
  void Apply(float shown);

  float _restY = 0, _shown = 0;
  engine::SequenceHandle _anim;
};

}  // namespace menu
