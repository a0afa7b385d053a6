/*
 * Refits the page's columns on phones in every Frame, from the positions stored in Created and the
 * current rim and neighbours. The right column is placed first, because the skin column is then
 * measured against it.
 */
#include "features/collection/navigation/phone_columns.h"

#include "features/collection/places.h"
#include "features/parts.h"
#include "menu/shell/phone/mobile_menu_chrome.h"

namespace features {

void CollectionPhoneColumns::Created() {
  // Frame overwrites both values, so it must start from these and not from its own last result.
  _top = transform().OffsetMax().y;
  _skinX = PositionOf(skinColumn).x;
}

void CollectionPhoneColumns::Frame() {
  if (!engine::IsPhone() || !skinColumn || !rightColumn) return;
  engine::Edges rim = UnsafeRim(object());
  transform().SetOffsets(transform().OffsetMin(), {0, _top - menu::MobileMenuChrome::ExtraTop});
  SetPosition(rightColumn, {-std::max(ColumnInset, rim.right), PositionOf(rightColumn).y});
  KeepSkinColumnLeftOfRightColumn(rim.left, std::max(rim.bottom + Gap, SkinBottom));
}

// It shrinks first, and moves where that is not enough. On high screens it begins level with the champion's picture.
void CollectionPhoneColumns::KeepSkinColumnLeftOfRightColumn(float leftRim, float bottom) {
  constexpr float clearance = 16, drawerTab = 70, smallest = 0.7f;
  engine::Transform& column = skinColumn->transform();
  const Object& space = *skinColumn->Parent();
  // Swaps the current offset for the stored one, so that earlier shifts do not add up.
  float width = column.Size().x, middle = column.LocalPosition().x - column.AnchoredPosition().x + _skinX;
  float limit = RectIn(*rightColumn, space).x - clearance;
  float room = limit - (space.transform().Rect().x + leftRim + drawerTab);
  // With middle 500, width 400, limit 640 and room 320, the right edge at 700 is too far, so the
  // scale becomes 0.8. The edge then lies at 660, and the last line moves the column 20 to the
  // left.
  float scale = middle + width / 2 > limit ? base::Clamp(room / width, smallest, 1.0f) : 1;
  column.SetLocalScale(scale);
  if (picture)
    bottom = std::max(bottom, RectIn(*picture, space).Top() - space.transform().Rect().y - column.Size().y * scale);
  column.SetAnchoredPosition({_skinX + std::min(0.0f, limit - (middle + width * scale / 2)), bottom});
}

}  // namespace features
