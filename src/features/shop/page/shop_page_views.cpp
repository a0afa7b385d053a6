/*
 * Draws the cards, category tabs and filter switches of the shop's page from values their owner
 * passes in. A card changes only when it is filled again, while tabs and switches keep state that
 * Frame animates: a selected tab follows the real clock, and a knob moves until it reaches its
 * target. Both remember the place their label or knob had before it was first moved and compute
 * later positions from that, so redrawing never makes them drift.
 */
#include "features/shop/page/shop_page_views.h"

#include <numbers>

#include "features/owned/purchase/price.h"
#include "features/parts.h"
#include "ui/identity/rarity_badge.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {
namespace {

float PartOf(float period) {
  // Gives how far the current period has run, from 0 towards 1: at 3 seconds a period of 2.4 gives
  // 0.25. The remainder is taken before narrowing to float, which keeps a long-running clock
  // precise.
  return static_cast<float>(base::Repeat(engine::Time().realTime, double{period})) / period;
}
float Swell(float period) { return 0.5f + 0.5f * std::sin(2 * std::numbers::pi_v<float> * PartOf(period)); }

}  // namespace

void ShopPriceTag::Show(const core::ShopItemInfo* item, std::string_view currency) {
  PriceButtons{object(), plain, onSale, price, priceAfter, priceBefore}.Show(item, currency);
}

void ShopBuyableSlot::Populate(Ref<Sprite> icon, bool owned, const core::ShopItemInfo* price,
                               std::function<void()> onClick) {
  WhenClicked(button, *this, std::move(onClick), "click");
  SetActive(skinMaskExist, static_cast<bool>(icon));
  SetActive(skinNotExisting, !icon);
  SetSprite(skinIcon, icon);

  // Without a price the discount is 0, so the band can't show.
  int discount = price ? price->DiscountPercent : 0;
  SetActive(reductionBand, !owned && discount >= 1);
  SetText(offValue, base::Format("-{0}%", discount));
  SetActive(priceContainer, !owned);
  if (gold) gold->Show(price, Currency::Gold);
  if (diamonds) diamonds->Show(price, Currency::Diamonds);

  SetColor(frame, owned ? ownedBorder : cardBorder);
  SetActive(priceBand, !owned);
  SetActive(ownedTag, owned);
}

void ShopBuyableSlot::SetRarity(std::optional<content::CosmeticRarity> rarity) {
  SetActive(rarityRim, rarity.has_value());
  if (rarityRim && rarity) rarityRim->borderColor = content::CosmeticRarityInfo::Border(*rarity).WithAlpha(0.8f);
  ui::RarityBadge::AttachCorner(object(), rarity, ui::BadgeSize::Small, {8, -8});
}

void ShopCategoryTabSkin::SetSelected(bool on) {
  _selected = on;
  SetColor(background, on ? fillSelected : fill);
  SetColor(border, on ? borderSelected : borderColor);
  SetColor(label, on ? labelSelected : labelColor);
  SetColor(arrow, borderSelected);
  // The arrow needs a label, since Frame places it from the label's left edge.
  SetActive(arrow, on && showArrow && label);
  SetActive(shineClip, on);
  ShiftLabel(on && showArrow && arrow);
}

void ShopCategoryTabSkin::ShiftLabel(bool shifted) {
  if (!label) return;
  engine::Transform& place = label->transform();
  if (!_labelLeft) _labelLeft = place.OffsetMin().x;
  place.SetOffsets({*_labelLeft + (shifted ? labelShift : 0), place.OffsetMin().y}, place.OffsetMax());
}

void ShopCategoryTabSkin::Frame() {
  if (!_selected) return;
  SetAlpha(border, 0.55f + 0.45f * Swell(pulsePeriod));
  // With the label's edge at 50 and a travel of 7, the arrow swings between 48 and 55.
  if (_labelLeft) SetPosition(arrow, {*_labelLeft - 2 + arrowTravel * Swell(arrowPeriod), 0});
  if (!shine || !shineClip) return;
  Vec2 room = shineClip->transform().Size();
  // For a clip 200 wide the shine runs from -80 to 280, then stays there until the period
  // restarts.
  SetPosition(shine, {(room.x + 160) * base::Clamp01(PartOf(shinePeriod) / 0.55f) - 80, 0});
  shine->transform().SetSizeDelta({90, room.y * 0.6f});
}

void ShopOwnedSwitchView::SetOn(bool on, bool instant) {
  _target = on ? 1 : 0;
  // A checkbox has no state in between, so it takes the target at once and Frame finds nothing to
  // do.
  if (instant || IsCheckbox()) _k = _target;
  if (IsCheckbox()) DrawCheckbox();
  else DrawSwitch();
}

void ShopOwnedSwitchView::Frame() {
  if (_k == _target) return;
  _k = base::MoveTowards(_k, _target, 6 * ui::RealDelta());
  DrawSwitch();
}

void ShopOwnedSwitchView::DrawCheckbox() {
  bool on = _k > 0.5f;
  SetColor(box, on ? boxOn : boxOff);
  SetColor(frame, on ? frameOn : frameOff);
  SetColor(check, checkColor);
  SetActive(check, on);
}

void ShopOwnedSwitchView::DrawSwitch() {
  // Taken before the knob is first moved; reading it on later draws would add the travel again.
  if (!_knobBase) _knobBase = PositionOf(knob);
  SetPosition(knob, *_knobBase + Vec2{knobTravel * _k, 0});
  SetColor(track, base::Lerp(offTrack, onTrack, _k));
  SetColor(trackBorder, base::Lerp(offBorder, onBorder, _k));
  SetColor(knob, base::Lerp(offKnob, onKnob, _k));
}

}  // namespace features
