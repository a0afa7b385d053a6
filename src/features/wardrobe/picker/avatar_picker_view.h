/*
 * Holds the references and colours that the picker paints with, and the grid that makes the tiles.
 * The panel paints its tabs through PickerButtonView, PickerGrid copies AvatarTileView for each
 * id, and AvatarTileNewHover joins the copies whose item is new. The views leave decisions to
 * those callers. PickerGrid keeps a plain reference to the view, so the view must outlive it.
 */
#pragma once
// The parts of the window in which avatar, border, name style and plate are chosen: assets/wardrobe/picker.xml.

#include <set>

#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "features/common.h"
#include "features/wardrobe/picker/identities.h"
#include "ui/escape/escape_router.h"
#include "ui/pips/notification_pip.h"
#include "ui/style/rgb.h"

namespace features {

// A tab, or the button that equips.
struct PickerButtonView : Component {
  Ref<Button> button;
  Ref<Graphic> background, border;
  Ref<Object> glow;
  Ref<Text> label;
  FIELDS(PickerButtonView, button, background, border, glow, label)

  void Paint(Color fill, Color rim, Color ink, bool glows) {
    // Sets all four parts at once, so nothing of the former state remains when a tab goes from
    // selected to idle.
    SetColor(background, fill);
    SetColor(border, rim);
    SetColor(label, ink);
    SetActive(glow, glows);
  }
};

// Copied from one template for all kinds. ShowItem shows either icon or styledName and hides the
// other: the text for names, the picture for the rest.
struct AvatarTileView : Component {
  Ref<Graphic> background, border;
  Ref<Object> glow, lockIcon, equippedBadge;
  Ref<Picture> icon;
  Ref<Button> button;
  Ref<Text> styledName;
  FIELDS(AvatarTileView, background, border, glow, icon, lockIcon, equippedBadge, button, styledName)
};

struct AvatarHowRowView : Component {
  Ref<Picture> icon;
  Ref<Text> label;
  FIELDS(AvatarHowRowView, icon, label)
};

struct AvatarPickerView : ui::ClosableView {
  Ref<Text> titleText, countText, hintText, emptyText;
  // One for each kind, read through ModeButton. A missing one is allowed: its kind cannot be
  // opened from outside, and the avatars appear instead.
  Ref<PickerButtonView> modeAvatarsButton, modeBordersButton, modeNamesButton, modePlatesButton;
  Ref<PickerButtonView> ownedTabButton, allTabButton, equipButton;
  Ref<engine::ScrollView> gridScroll;
  // The tiles' parent, cleared each time the list is shown. Without it or tileTemplate the grid
  // does nothing.
  Ref<engine::Grid> gridContent;
  Ref<AvatarTileView> tileTemplate;
  // emptyBox and gridScroll take turns: one is active when the list has no ids, the other when it
  // has some.
  Ref<Object> emptyBox, previewArea, previewHolder, previewNameRoot, previewPlateRoot, previewLockIcon, howRows;
  Ref<Picture> previewImage;
  Ref<Text> previewStyledName, previewNameText, previewStatusText, howTitleText;
  Ref<AvatarHowRowView> howRowTemplate;
  Ref<Sprite> chestIcon, trophyIcon, giftIcon;
  FIELDS_AFTER(ui::ClosableView, AvatarPickerView, titleText, countText, hintText, emptyText, modeAvatarsButton,
               modeBordersButton, modeNamesButton, modePlatesButton, ownedTabButton, allTabButton, equipButton,
               gridScroll, gridContent, tileTemplate, emptyBox, previewArea, previewHolder, previewNameRoot,
               previewPlateRoot, previewLockIcon, howRows, previewImage, previewStyledName, previewNameText,
               previewStatusText, howTitleText, howRowTemplate, chestIcon, trophyIcon, giftIcon)

  Color tabSelectedBackground = ui::Rgb(0x17225C), tabIdleBackground = ui::Rgb(0x10173A);
  // The tab colours come in threes of background, border and text; PaintTab picks the selected or
  // the idle set.
  Color tabSelectedBorder = ui::Rgb(0xF0CF7A), tabIdleBorder = ui::Rgb(0x37427A);
  Color tabSelectedText = ui::Rgb(0xF0CF7A), tabIdleText = ui::Rgb(0x8A93C4);
  Color tileBackground = ui::Rgb(0x17234C), tileBorder = ui::Rgb(0x34467E);
  Color tileSelectedBackground = ui::Rgb(0x1F2C5A), tileSelectedBorder = ui::Rgb(0xD9A53A);
  Color tileLockedBackground = ui::Rgb(0x10173A), tileLockedBorder = ui::Rgb(0x29335F);
  // For pictures of items that may not be worn. Locked names are faded through their alpha
  // instead.
  Color lockedIconTint{0.34f, 0.36f, 0.5f, 1};
  Color statusOwnedColor = ui::Rgb(0xF0CF7A), statusLockedColor = ui::Rgb(0x8A93C4);
  Color equipBackgroundColor = ui::Rgb(0x16205C), equipDisabledBackgroundColor = ui::Rgb(0x10173A);
  Color equipBorderColor = ui::Rgb(0xF0CF7A), equipDisabledBorderColor = ui::Rgb(0x37427A);
  Color equipLabelColor = ui::Rgb(0xF0CF7A), equipDisabledLabelColor = ui::Rgb(0x8A93C4);

  // The list must follow the order of PickerMode, since the mode is its index. The result is a
  // copy, so it outlasts the temporary array.
  Ref<PickerButtonView> ModeButton(PickerMode mode) const {
    return ByMode<Ref<PickerButtonView>>{
        {modeAvatarsButton, modeBordersButton, modeNamesButton, modePlatesButton}}[mode];
  }
};

// A new item counts as seen once the pointer has been over its tile.
struct AvatarTileNewHover : Component, engine::HoverHandler {
  std::string avatarId;  // of any kind
  // May be null, so it is checked before each use.
  Ref<ui::NotificationPip> pip;

  static void Show(AvatarTileView& tile, const std::string& id);
  void PointerEnter(engine::PointerEvent&) override;
};

// The picker's tiles: what is new first.
class PickerGrid {
 public:
  using OnClick = std::function<void(const std::string& id)>;

  PickerGrid(AvatarPickerView& view, OnClick onClick) : _view(view), _onClick(std::move(onClick)) {}

  // Belongs to the opening of the window, before the first Show; called in between, it would let
  // tiles already looked at drop from the top.
  void ForgetNews() { _news.clear(); }
  // Takes its own copy of the ids because it sorts them. An empty list brings up emptyBox.
  void Show(PickerMode mode, std::vector<std::string> ids, const std::string& selectedId);
  // Looks among the tiles that Show made last; an id without a tile leaves the scroll position
  // alone.
  void Centre(const std::string& id);  // as far as the list can scroll

 private:
  // Also records what is new in _news, so it does more than order the ids.
  void Sort(PickerMode mode, std::vector<std::string>& ids);
  void SizeCells(PickerMode mode);
  void AddTile(PickerMode mode, const std::string& id, bool isSelected);
  void ShowItem(AvatarTileView& tile, PickerMode mode, const std::string& id, bool isOwned) const;

  AvatarPickerView& _view;
  OnClick _onClick;
  // The avatar cell as the layout gave it, empty until the first SizeCells. The sizes for the
  // other kinds are derived from it.
  std::optional<Vec2> _avatarCell;
  std::set<std::string> _news;  // since the window opened: a tile that has been looked at stays where it is
};

}  // namespace features
