#pragma once
// The parts of the shop's page.

#include "content/cosmetics/cosmetic_rarity.h"
#include "core/model/server_records.h"
#include "engine/ui/panel.h"
#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

// The price in one currency, plain or reduced.
struct ShopPriceTag : Component {
  Ref<Object> plain, onSale;
  Ref<Text> price, priceBefore, priceAfter;
  FIELDS(ShopPriceTag, plain, onSale, price, priceBefore, priceAfter)

  void Show(const core::ShopItemInfo* item, std::string_view currency);
};

// One card of the shop. A click anywhere on it does the same.
struct ShopBuyableSlot : Component {
  Ref<Button> button;
  Ref<Object> skinMaskExist, skinNotExisting, priceContainer, reductionBand, ownedTag;
  Ref<Picture> skinIcon;
  Ref<Text> offValue, caption;
  Ref<Graphic> frame, priceBand;
  Ref<engine::Panel> rarityRim;
  Ref<ShopPriceTag> gold, diamonds;
  Color cardBorder{0.31f, 0.37f, 0.66f, 0.8f}, ownedBorder = ui::Rgb(0xF0CF7A);
  FIELDS(ShopBuyableSlot, button, skinMaskExist, skinNotExisting, skinIcon, caption, reductionBand, offValue, frame,
         rarityRim, priceBand, priceContainer, gold, diamonds, ownedTag, cardBorder, ownedBorder)

  void Populate(Ref<Sprite> icon, bool owned, const core::ShopItemInfo* price, std::function<void()> onClick);
  void SetRarity(std::optional<content::CosmeticRarity> rarity);
};

// The looks of a category's tab. While it is selected its border pulses, an arrow nudges the label and a shine passes.
class ShopCategoryTabSkin : public Component {
 public:
  Ref<Graphic> background, border, arrow;
  Ref<Text> label;
  Ref<Object> shineClip, shine;
  Color fill = ui::Rgb(0x0F1640), fillSelected = ui::Rgb(0x1E2A70);
  Color borderColor{0.83f, 0.65f, 0.31f, 0.3f}, borderSelected = ui::Rgb(0xF0CF7A);
  Color labelColor = ui::Rgb(0xC9D0EE), labelSelected = ui::Rgb(0xF0CF7A);
  float pulsePeriod = 2.4f, arrowPeriod = 1.2f, shinePeriod = 3.2f;
  float arrowTravel = 7, labelShift = 28;
  bool showArrow = true;
  FIELDS(ShopCategoryTabSkin, background, border, label, arrow, shineClip, shine, fill, fillSelected, borderColor,
         borderSelected, labelColor, labelSelected, pulsePeriod, arrowPeriod, arrowTravel, shinePeriod, labelShift,
         showArrow)

  bool Selected() const { return _selected; }
  void SetSelected(bool on);

  void Frame() override;

 private:
  void ShiftLabel(bool shifted);

  bool _selected = false;
  std::optional<float> _labelLeft;  // as authored
};

// A filter of the shop: a checkbox where its template has a box, else a knob that slides.
class ShopOwnedSwitchView : public Component {
 public:
  Ref<Button> button;
  Ref<Text> label, count;
  Ref<Graphic> track, trackBorder, knob;
  Ref<Graphic> box, check, frame;
  Color boxOff = ui::Rgb(0x0F1640), boxOn = ui::Rgb(0xF0CF7A), checkColor = ui::Rgb(0x0F1640);
  Color frameOff = ui::Rgb(0x2A3870), frameOn = ui::Rgb(0xB8913F);
  float knobTravel = 44;
  Color onTrack = ui::Rgb(0x3A2F12), offTrack = ui::Rgb(0x0E163A);
  Color onBorder = ui::Rgb(0xB8913F), offBorder = ui::Rgb(0x2A3870);
  Color onKnob = ui::Rgb(0xD4A64F), offKnob = ui::Rgb(0x56608C);
  FIELDS(ShopOwnedSwitchView, button, label, count, (track, MayMiss), (trackBorder, MayMiss), (knob, MayMiss),
         (box, MayMiss), (check, MayMiss), (frame, MayMiss), boxOff, boxOn, checkColor, frameOff, frameOn, knobTravel,
         onTrack, offTrack, onBorder, offBorder, onKnob, offKnob)

  bool IsCheckbox() const { return static_cast<bool>(box); }
  void SetOn(bool on, bool instant = false);

  void Frame() override;

 private:
  void DrawCheckbox();
  void DrawSwitch();

  float _k = 0, _target = 0;  // 0 is off, 1 on
  std::optional<Vec2> _knobBase;
};

}  // namespace features
