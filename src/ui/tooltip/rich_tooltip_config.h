/*
 * Holds the icons, colours, scale and view template that rich tooltips are drawn with. Instance
 * gives the loaded asset or null, and IsAvailable tells whether rich tooltips can be shown at all.
 */
#pragma once
// The look of rich tooltips: assets/RichTooltipConfig.json.

#include "engine/assets/template.h"
#include "engine/graphics/sprite.h"
#include "ui/style/rgb.h"

namespace ui {

struct RichTooltipConfigSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "RichTooltipConfig";
  using Picture = engine::Ref<engine::Sprite>;

  // Without it IsAvailable says no, and HistoryTooltipTrigger shows its plain texts instead.
  engine::Ref<engine::Template> view;  // a RichTooltipView
  float scale = 1.5f;                  // of the view
  Picture skull, moveArrow, push, swap, paw, clone, cleanse, duelIcon, mobilityIcon;
  base::Color phaseSpellColor = Rgb(0xB491F7), phasePassiveColor = Rgb(0xF5C24C), phaseAuraColor = Rgb(0xFF5A6A);
  // RichTooltipBuilder repeats the defaults of whoColor, bonusColor and malusColor as fractions,
  // for when there is no config: 0xC9CFEE is 0.79, 0.81, 0.93 there. Change both together.
  base::Color whoColor = Rgb(0xC9CFEE), killColor = Rgb(0xFF8A97);
  base::Color bonusColor = Rgb(0x7FE3A6), malusColor = Rgb(0xFF8A97);
  base::Color cleanseColor = Rgb(0x7FE3A6), cloneColor = Rgb(0xB9A6E8), pictoColor = Rgb(0xE6CF94);
  FIELDS(RichTooltipConfigSO, view, scale, skull, moveArrow, push, swap, paw, clone, cleanse, duelIcon, mobilityIcon,
         phaseSpellColor, phasePassiveColor, phaseAuraColor, whoColor, killColor, bonusColor, malusColor, cleanseColor,
         cloneColor, pictoColor)

  static const RichTooltipConfigSO* Instance();  // none without the file
  static bool IsAvailable();                     // and a view with it
};

}  // namespace ui
