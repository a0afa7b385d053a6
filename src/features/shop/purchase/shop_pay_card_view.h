#pragma once
// One of the currencies that an item may be paid with: its price, and what is left afterwards.

#include "features/common.h"
#include "features/shop/purchase/price.h"
#include "ui/style/rgb.h"

namespace features {

struct ShopPayCardView : Component {
  Ref<Button> button;
  Ref<Graphic> background, border, radioRing, radioDot;
  Ref<Picture> currencyIcon;
  Ref<Text> amount, oldAmount, afterLabel, afterValue;
  Color idleFill = ui::Rgb(0x141830), idleBorder = ui::Rgb(0x3A3F5C);
  Color goldFill = ui::Rgb(0x2E2610), goldBorder = ui::Rgb(0xD4A64F);
  Color diamondFill = ui::Rgb(0x0F3036), diamondBorder = ui::Rgb(0x33AFB2);
  Color poorText = ui::Rgb(0xFF8FA3), mutedText = ui::Rgb(0xB9B3D9);
  FIELDS(ShopPayCardView, button, background, border, radioRing, radioDot, currencyIcon, amount, oldAmount, afterLabel,
         afterValue, idleFill, idleBorder, goldFill, goldBorder, diamondFill, diamondBorder, poorText, mutedText)

  void Show(const core::ShopItemInfo& item, std::string_view currency, bool isChosen);

 private:
  void ShowWhatIsLeft(int left, bool isGold);
};

}  // namespace features
