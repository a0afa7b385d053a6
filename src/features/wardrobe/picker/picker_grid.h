#pragma once
// The picker's tiles: what is new first.

#include "features/wardrobe/picker/avatar_picker_view.h"

namespace features {

// A new item counts as seen once the pointer has been over its tile.
struct AvatarTileNewHover : Component, engine::HoverHandler {
  std::string avatarId;  // of any kind
  Ref<ui::NotificationPip> pip;

  static void Show(AvatarTileView& tile, const std::string& id);
  void PointerEnter(engine::PointerEvent&) override;
};

class PickerGrid {
 public:
  using OnClick = std::function<void(const std::string& id)>;

  PickerGrid(AvatarPickerView& view, OnClick onClick) : _view(view), _onClick(std::move(onClick)) {}

  void Show(PickerMode mode, std::vector<std::string> ids, const std::string& selectedId);
  void Centre(const std::string& id);  // as far as the list can scroll

 private:
  void SizeCells(PickerMode mode);
  void AddTile(PickerMode mode, const std::string& id, bool isSelected);
  void ShowItem(AvatarTileView& tile, PickerMode mode, const std::string& id, bool isOwned) const;

  AvatarPickerView& _view;
  OnClick _onClick;
  std::optional<Vec2> _avatarCell;
};

}  // namespace features
