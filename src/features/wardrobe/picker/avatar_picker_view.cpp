/*
 * Fills the picker's grid with tiles. Show discards the old tiles, sizes the cells for the kind,
 * sorts the ids and copies the template once for each, so tiles keep nothing between two calls.
 * What has to last, the news of this visit and the original cell size, lives in PickerGrid. Centre
 * finds a tile again by the name that AddTile gave it, and a new item's tile gets a part that
 * marks it as seen on hover.
 */
#include "features/wardrobe/picker/avatar_picker_view.h"

#include "engine/ui/layouts.h"
#include "features/parts.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/identity/rarity_badge.h"
#include "ui/identity/styled_name.h"

namespace features {
namespace {

// Not for names, which ShowItem writes as text: they would fall through to the plates' folder. A
// border whose Kind is gold loads AvatarBorders/gold/thumb. The item can be used unchecked because
// ItemOf returns null for avatars only.
Ref<Sprite> PictureOf(PickerMode mode, const std::string& id) {
  if (mode == PickerMode::Avatars) return ui::AvatarImageUtil::SpriteOf(id);
  std::string folder = mode == PickerMode::Borders ? "AvatarBorders/" : "Plates/";
  return ui::CosmeticIconResolver::LoadThumb(folder + std::string(Identities::ItemOf(mode, id)->Kind) + "/thumb");
}

void MoveToCorner(Part lock) {
  if (!lock) return;
  lock->transform().SetAnchors({1, 0}, {1, 0});
  lock->transform().SetPivot({1, 0});
  SetPosition(lock, {-8, 8});
  SetScale(lock, 0.6f);
}

}  // namespace

void AvatarTileNewHover::Show(AvatarTileView& tile, const std::string& id) {
  auto& hover = tile.object().Add<AvatarTileNewHover>();
  hover.avatarId = id;
  hover.pip = NewAvatarTracker::AttachPip(tile, 26, {-6, -6}, true, true);
  if (hover.pip) hover.pip->SetCount(1);
}

void AvatarTileNewHover::PointerEnter(engine::PointerEvent&) {
  NewAvatarTracker::MarkSeen(avatarId);
  if (pip) pip->SetCount(0);
  // One pass is enough. The tile itself stays where it is, since the grid still holds its id among
  // the news.
  SetEnabled(false);
}

void PickerGrid::Show(PickerMode mode, std::vector<std::string> ids, const std::string& selectedId) {
  if (!_view.gridContent || !_view.tileTemplate) return;
  SizeCells(mode);
  Sort(mode, ids);
  _view.gridContent->object().ClearChildren();
  SetActive(_view.emptyBox, ids.empty());
  SetActive(_view.gridScroll, !ids.empty());
  for (const std::string& id : ids) AddTile(mode, id, id == selectedId);
}

void PickerGrid::Sort(PickerMode mode, std::vector<std::string>& ids) {
  // Only adds to the news, so an item seen since then keeps its rank until ForgetNews.
  std::ranges::copy_if(ids, std::inserter(_news, _news.end()), &NewAvatarTracker::IsNew);
  // Sorts downwards by new, wearable and Rarity: (1, 1, 0) comes before (0, 1, 3), and that before
  // (0, 0, 4). Equal keys keep the catalogue's order. Avatars have no item, so their last two keys
  // are 0 and only news moves them.
  std::ranges::stable_sort(ids, std::greater{}, [this, mode](const std::string& id) {
    const content::IdentityItem* item = Identities::ItemOf(mode, id);
    return std::tuple(_news.contains(id), item && Identities::MayWear(id), item ? static_cast<int>(item->Rarity) : 0);
  });
}

// A name or a plate is as wide as two avatars.
void PickerGrid::SizeCells(PickerMode mode) {
  engine::Grid& grid = *_view.gridContent;
  // The layout's own size is kept from the first call and is the start of each later one;
  // otherwise every visit to names or plates would widen the cells further.
  if (!_avatarCell) _avatarCell = grid.cell;
  grid.cell = *_avatarCell;
  // Two cells and the gap between them, so columns still line up: 100 wide with a spacing of 10
  // gives 210.
  if (mode == PickerMode::Names || mode == PickerMode::Plates) grid.cell.x = 2 * grid.cell.x + grid.spacing.x;
  if (mode == PickerMode::Names) grid.cell.y *= 0.75f;
}

void PickerGrid::AddTile(PickerMode mode, const std::string& id, bool isSelected) {
  AvatarTileView& tile = *ShowCopy(_view.tileTemplate, _view.gridContent, "Tile_" + id);
  bool isOwned = Identities::MayWear(id);
  // Selection wins over the lock, so a selected locked tile has the selected colours and still
  // shows its lock.
  auto pick = [&](Color selected, Color owned, Color locked) {
    return isSelected ? selected : isOwned ? owned : locked;
  };
  SetColor(tile.background, pick(_view.tileSelectedBackground, _view.tileBackground, _view.tileLockedBackground));
  SetColor(tile.border, pick(_view.tileSelectedBorder, _view.tileBorder, _view.tileLockedBorder));
  SetActive(tile.glow, isSelected);
  SetActive(tile.lockIcon, !isOwned);
  SetActive(tile.equippedBadge, Identities::IsEquipped(id));
  ShowItem(tile, mode, id, isOwned);
  if (NewAvatarTracker::IsNew(id)) AvatarTileNewHover::Show(tile, id);
  // The click runs through Select and Refresh back to Show, which clears the tiles, so the
  // callback gets its own copy of the id instead of the captured one.
  WhenClicked(tile.button, tile, [this, id] { _onClick(std::string(id)); });  // the tile does not outlive its click
}

void PickerGrid::ShowItem(AvatarTileView& tile, PickerMode mode, const std::string& id, bool isOwned) const {
  bool isName = mode == PickerMode::Names;
  SetActive(tile.icon, !isName);
  SetActive(tile.styledName, isName);
  if (isName) {
    SetText(tile.styledName, Identities::LocalUsername());
    ui::StyledName::Apply(tile.styledName, id, false);
    SetColor(tile.styledName, {1, 1, 1, isOwned ? 1 : 0.45f});
  } else {
    ShowSprite(tile.icon, PictureOf(mode, id));
    SetColor(tile.icon, isOwned ? Color{} : _view.lockedIconTint);
    SetScale(tile.icon, mode == PickerMode::Borders ? 1.35f : 1);
    if (mode == PickerMode::Avatars) ui::AvatarImageUtil::EnsureCircleMask(tile.icon);
  }
  // Avatars have no item and therefore no badge.
  if (const content::IdentityItem* item = Identities::ItemOf(mode, id))
    ui::RarityBadge::AttachCorner(tile, item->Rarity, ui::BadgeSize::Small, {6, -6});
  if (isName || mode == PickerMode::Plates) MoveToCorner(tile.lockIcon);
}

void PickerGrid::Centre(const std::string& id) {
  Ref<engine::ScrollView> scroll = _view.gridScroll;
  Object* tile = _view.gridContent ? _view.gridContent->object().Find("Tile_" + id) : nullptr;
  if (!tile || !scroll || !scroll->content) return;
  // Tiles that were just added have no final places until the layouts have run, and the sums below
  // need them.
  _view.world().System<engine::Layouts>().Run();
  float seen = (scroll->viewport ? scroll->viewport->transform() : scroll->transform()).Size().y;
  Rect all = scroll->content->transform().Rect();
  float range = all.height - seen;
  if (range <= 0) return;
  float y = LocalToLocal(tile, tile->transform().Rect().Center(), scroll->content).y;
  // With content from -1000 to 0 and 400 of it visible, the range is 600. A tile centred at -500
  // gives 1 - 300 / 600 = 0.5, the middle; one at -50 gives 1.25, clamped to the top.
  scroll->SetPosition({0, base::Clamp01(1 - (all.y + all.height - y - seen / 2) / range)});
}

}  // namespace features
