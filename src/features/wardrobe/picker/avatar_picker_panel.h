#pragma once
// The window in which players choose their avatar, its border, the style of their name and their plate.

#include "features/wardrobe/picker/avatar_picker_view.h"
#include "features/wardrobe/picker/picker_preview.h"
#include "menu/shell/window.h"

namespace features {

class AvatarPickerPanel : public menu::Window<AvatarPickerPanel, AvatarPickerView> {
 public:
  static constexpr std::string_view ObjectName = "AvatarPickerPanel";
  static content::Layouts Look();  // none without avatars
  static bool TryShowBorders() { return TryShowIn(PickerMode::Borders); }
  static bool TryShowNameStyles() { return TryShowIn(PickerMode::Names); }
  static bool TryShowPlates() { return TryShowIn(PickerMode::Plates); }

  void Show();  // on the first kind that has something new
  void Show(PickerMode mode);
  void Refresh();
  void SetMode(PickerMode mode);
  void SetTab(bool all);
  void Select(const std::string& id);  // locked ones too
  void Equip();
  PickerMode Mode() const { return _mode; }
  const std::string& CurrentId() const { return _selected[_mode]; }

  void Created() override;

 private:
  static bool TryShowIn(PickerMode mode);
  void Built() override;
  void Opened() override;
  void RefreshList();
  void RefreshAndScroll();
  Sequence LookAtList();
  void PaintTab(Ref<PickerButtonView> tab, const std::string& label, bool selected) const;
  void UpdateNewPips();

  std::optional<PickerGrid> _grid;
  std::optional<PickerPreview> _preview;
  PickerMode _mode = PickerMode::Avatars;
  ByMode<std::string> _selected;
  bool _showAll = false;
  engine::SequenceHandle _looking;
};

}  // namespace features
