#pragma once
// Makes a plain button the golden one that a screen wants to be pressed.

#include "engine/ui/button.h"
#include "engine/ui/picture.h"

namespace ui {

struct GoldButtonSkin {
  engine::Ref<engine::Sprite> fill, border, chevron, shine;  // the last two may be missing
  FIELDS(GoldButtonSkin, fill, border, chevron, shine)
  bool IsValid() const { return fill && border; }
};

struct GoldButtonStyle {
  static constexpr float RefHeight = 84;  // of the button that all lengths are given for
  static const base::Color Navy, GoldLine, GoldText;

  static void Apply(engine::Ref<engine::Button> button, const GoldButtonSkin& skin, bool chevrons = true);
  static bool IsApplied(engine::Ref<engine::Button> button);
  static void FitLabel(engine::Ref<engine::Button> button);  // beside the chevrons

  static engine::Picture& NewImage(std::string_view name, engine::Object& parent, engine::Ref<engine::Sprite> sprite,
                                   base::Color color);
  static void Stretch(engine::Transform& rectangle);
};

}  // namespace ui
