#pragma once
// Beside a button over the board: its look and its sounds.
//
//   <hud-button name="ButtonHistorique" icon="icons/history"/>

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "match/common.h"
#include "ui/sound/own_sounds.h"
#include "ui/style/rgb.h"

namespace match {

class HudIconButton : public Component,
                      public engine::HoverHandler,
                      public ui::HasOwnHoverSound,
                      public ui::HasOwnClickSound {
 public:
  Ref<engine::Graphic> background;  // none: the graphic beside it
  Ref<engine::Panel> border;
  Ref<engine::Picture> icon;
  Ref<engine::Text> label;
  std::vector<Ref<engine::Graphic>> extraContents;
  Color backgroundNormal = ui::Rgb(0x0C1433, 235);
  Color borderNormal = ui::Rgb(0xD4A64F), contentNormal = ui::Rgb(0xF0CF7A);
  Color backgroundHover = ui::Rgb(0x1A2858, 245);
  Color borderHover = ui::Rgb(0xFFE296), contentHover = ui::Rgb(0xFFF0C2);
  Ref<engine::Sprite> iconNormal, iconHover, iconDimmed;  // none: the icon stays
  Color contentDimmed = ui::Rgb(0x9A9AA2);
  bool playHoverSound = true, playClickSound = true;
  FIELDS(HudIconButton, (background, engine::MayMiss), (border, engine::MayMiss), (icon, engine::MayMiss),
         (label, engine::MayMiss), (extraContents, engine::MayMiss), backgroundNormal, borderNormal, contentNormal,
         backgroundHover, borderHover, contentHover, iconNormal, iconHover, iconDimmed, contentDimmed, playHoverSound,
         playClickSound)

  void SetDimmed(bool dimmed);  // it has nothing to offer; under the pointer it lights up all the same
  bool IsDimmed() const { return _dimmed; }

  void Created() override;
  void Enabled() override;
  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent& event) override;

 private:
  void Apply(bool hovered);
  void OnClickSound();

  Ref<engine::Button> _button;
  bool _hovered = false, _dimmed = false;
};

// For controls whose states something else shows.
void SwitchColorTransitionOff(engine::Selectable& control);

// Beside the button that takes a pawn's actions back: its colours and its sound.
class CancelActionButtonFeedback : public Component,
                                   public engine::HoverHandler,
                                   public engine::PressHandler,
                                   public ui::HasOwnClickSound {
 public:
  Ref<engine::Graphic> icon;
  Color normalColor;
  Color hoverColor{1, 150 / 255.0f, 140 / 255.0f, 1}, pressedColor{232 / 255.0f, 70 / 255.0f, 60 / 255.0f, 1};
  bool playClickSound = true;
  FIELDS(CancelActionButtonFeedback, icon, normalColor, hoverColor, pressedColor, playClickSound)

  void Enabled() override;
  void Disabled() override { Apply(false, false); }
  void PointerEnter(engine::PointerEvent&) override { Apply(true, _pressed); }
  void PointerExit(engine::PointerEvent&) override { Apply(false, false); }
  void PointerDown(engine::PointerEvent&) override { Apply(_hovered, true); }
  void PointerUp(engine::PointerEvent&) override { Apply(_hovered, false); }

 private:
  void Apply(bool hovered, bool pressed);
  bool _hovered = false, _pressed = false;
};

}  // namespace match
