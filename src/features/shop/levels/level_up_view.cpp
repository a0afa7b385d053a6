/*
 * Gives reward cards their look and lays them out in the grid. A card sends its prize to its face
 * and the border colours to its hover component, which redraws while the pointer is on it or its
 * effect is still fading. ArrangeCards fits the grid to the number of cards.
 */
#include "features/shop/levels/level_up_view.h"

#include "features/parts.h"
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

void LevelRewardCardHover::Frame() {
  if (!_hover && _k == 0) return;
  _k = base::MoveTowards(_k, _hover ? 1 : 0, speed * ui::RealDelta());
  _t += ui::RealDelta();
  Draw();
}

// A card switched off under the pointer starts from rest when it comes back, not enlarged.
void LevelRewardCardHover::Disabled() {
  _hover = false;
  _k = 0;
  Draw();
}

void LevelRewardCardHover::Draw() {
  SetScale(card ? Part(card) : Part(object()), base::Lerp(1.0f, _isChest ? chestHoverScale : hoverScale, _k));
  if (!_iconHome) _iconHome = PositionOf(iconRoot);
  SetPosition(iconRoot, *_iconHome + Vec2{0, iconLift * _k});
  // The swing is scaled by _k, so it grows from upright and dies down to it whatever the phase of
  // _t.
  SetAngle(iconRoot, _isChest ? chestTiltDegrees * std::sin(_t * chestTiltSpeed) * _k : 0);
  SetColor(border, base::Lerp(_restBorder, _litBorder, _k));
  SetActive(glow, _k > 0.02f || _isChest);
  // A chest glows even at rest, from 0.3 up to 0.75; other cards go from 0 to 0.35.
  SetAlpha(glow, _isChest ? 0.3f + 0.45f * _k : 0.35f * _k);
}

void LevelRewardCardView::ShowItem(std::string_view itemId) {
  Prize item = Prize::Item(itemId);
  Show(item, item.rarity ? content::CosmeticRarityInfo::Border(*item.rarity) : borderColor, false);
  ui::RarityBadge::AttachCorner(object(), item.rarity, ui::BadgeSize::Small, {6, -6});
}

void LevelRewardCardView::ShowLevel(int level, bool isShown) {
  SetActive(levelTag, isShown);
  SetText(levelTagText, ui::Loc::TOr("levelup.level_short", "Nv. {0}", level));
}

void LevelRewardCardView::Show(const Prize& prize, Color restBorder, bool isChest) {
  if (face) face->Show(prize);
  // The hover component is optional; without it the border colours passed here have no effect.
  if (auto* hover = object().Get<LevelRewardCardHover>()) hover->SetChest(isChest, restBorder, GoldLit);
}

void LevelUpView::ArrangeCards(std::size_t count) {
  constexpr std::size_t mostColumns = 5;
  SetActive(rewardGrid, count > 0);
  SetActive(emptyBox, count == 0);
  if (!rewardGrid || count == 0) return;
  bool isOneRow = count <= mostColumns;
  // Three cards give three columns of the one-row cell; seven give five columns of the many-rows
  // cell, in two rows, with less padding on top.
  rewardGrid->columns = static_cast<int>(std::min(count, mostColumns));
  rewardGrid->padding.top = isOneRow ? 28 : 6;
  rewardGrid->cell = isOneRow ? oneRowCell : manyRowsCell;
}

}  // namespace features
