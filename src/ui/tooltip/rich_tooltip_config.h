#pragma once
// The look of rich tooltips: assets/RichTooltipConfig.json.

#include "engine/assets/template.h"
#include "engine/graphics/sprite.h"

namespace ui {

constexpr base::Color ColorOf(std::uint32_t rgb) {
  auto part = [rgb](int shift) { return static_cast<float>(rgb >> shift & 255) / 255; };
  return {part(16), part(8), part(0), 1};
}

struct RichTooltipConfigSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "RichTooltipConfig";
  using Picture = engine::Ref<engine::Sprite>;

  engine::Ref<engine::Template> view;  // a RichTooltipView
  float scale = 1.5f;                  // of the view
  Picture skull, moveArrow, push, swap, paw, clone, cleanse, duelIcon, mobilityIcon;
  base::Color phaseSpellColor = ColorOf(0xB491F7), phasePassiveColor = ColorOf(0xF5C24C), phaseAuraColor = ColorOf(0xFF5A6A);
  base::Color whoColor = ColorOf(0xC9CFEE), killColor = ColorOf(0xFF8A97);
  base::Color bonusColor = ColorOf(0x7FE3A6), malusColor = ColorOf(0xFF8A97);
  base::Color cleanseColor = ColorOf(0x7FE3A6), cloneColor = ColorOf(0xB9A6E8), pictoColor = ColorOf(0xE6CF94);
  FIELDS(RichTooltipConfigSO, view, scale, skull, moveArrow, push, swap, paw, clone, cleanse, duelIcon, mobilityIcon,
         phaseSpellColor, phasePassiveColor, phaseAuraColor, whoColor, killColor, bonusColor, malusColor, cleanseColor,
         cloneColor, pictoColor)

  static const RichTooltipConfigSO* Instance();  // none without the file
  static bool IsAvailable();                     // and a view with it
};

}  // namespace ui
