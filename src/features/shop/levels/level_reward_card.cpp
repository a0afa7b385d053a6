/*
 * Draws a reward card and its answer to the pointer. A Show call picks the sprite, tint and border
 * and passes them through Dress, which also hands the border colours to the hover component if the
 * object has one. That component derives scale, icon lift, tilt, border and glow from one value,
 * _k, which runs between 0 at rest and 1 when fully lit.
 */
#include "features/shop/levels/level_reward_card.h"

#include "features/shop/parts.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/identity/rarity_badge.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {

void LevelRewardCardHover::SetChest(bool isChest, Color restBorder, Color litBorder) {
  _isChest = isChest;
  _restBorder = restBorder;
  _litBorder = litBorder;
  _k = 0;
  Draw();
}

// MoveTowards lands exactly on its target, so the comparison with 0 holds once the card is back at
// rest, and idle cards skip the drawing.
void LevelRewardCardHover::Frame() {
  if (!_hover && _k == 0) return;
  _k = base::MoveTowards(_k, _hover ? 1 : 0, speed * ui::RealDelta());
  _t += ui::RealDelta();
  Draw();
}

void LevelRewardCardHover::Disabled() {
  _hover = false;
  _k = 0;
  Draw();
}

void LevelRewardCardHover::Draw() {
  SetScale(card ? Part(card) : Part(object()), base::Lerp(1.0f, _isChest ? chestHoverScale : hoverScale, _k));
  // The rest place is read once, before the first lift; reading it again later would add each lift
  // to the one before.
  if (!_iconHome) _iconHome = PositionOf(iconRoot);
  SetPosition(iconRoot, *_iconHome + Vec2{0, iconLift * _k});
  SetAngle(iconRoot, _isChest ? chestTiltDegrees * std::sin(_t * chestTiltSpeed) * _k : 0);
  SetColor(border, base::Lerp(_restBorder, _litBorder, _k));
  SetActive(glow, _k > 0.02f || _isChest);
  SetAlpha(glow, _isChest ? 0.3f + 0.45f * _k : 0.35f * _k);
}

void LevelRewardCardView::ShowAmount(Ref<Sprite> currency, int amount) {
  // Dress hides the amount text, so switching it on has to come after.
  Dress(currency, {}, borderColor, false);
  SetActive(amountText, true);
  SetText(amountText, "+" + std::to_string(amount));
}

void LevelRewardCardView::ShowChest(std::string_view chestId) {
  Ref<ui::RewardScreenSO> screen = ui::RewardScreenSO::Load();
  const ui::ChestArt* art = screen ? screen->ArtFor(chestId) : nullptr;
  Dress(art ? art->Closed() : nullptr, art ? art->tint : Color{}, chestBorderColor, true);
}

void LevelRewardCardView::ShowItem(std::string_view itemId) {
  ui::CosmeticInfo item = ui::CosmeticIconResolver::Resolve(itemId);
  Dress(item.Icon, {}, item.Rarity ? content::CosmeticRarityInfo::Border(*item.Rarity) : borderColor, false);
  ui::RarityBadge::AttachCorner(object(), item.Rarity, ui::BadgeSize::Small, {6, -6});
}

void LevelRewardCardView::ShowLevel(int level, bool isShown) {
  SetActive(levelTag, isShown);
  SetText(levelTagText, ui::Loc::TOr("levelup.level_short", "Nv. {0}", level));
}

void LevelRewardCardView::Dress(Ref<Sprite> sprite, Color tint, Color restBorder, bool isChest) {
  ShowSprite(icon, sprite);
  SetColor(icon, tint);
  SetActive(amountText, false);
  SetColor(border, restBorder);
  if (auto* hover = object().Get<LevelRewardCardHover>()) hover->SetChest(isChest, restBorder, GoldLit);
}

}  // namespace features
