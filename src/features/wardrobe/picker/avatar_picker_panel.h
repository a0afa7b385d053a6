#pragma once
// The window in which players choose their avatar, its border, the style of their name and their plate.

#include "features/wardrobe/picker/picker_grid.h"
#include "features/wardrobe/picker/picker_preview.h"

namespace features {

class AvatarPickerPanel : public Component {
 public:
  static bool IsAvailable();
  static AvatarPickerPanel& Instance();
  static bool TryShow();  // on the first kind that has something new
  static bool TryShowBorders() { return TryShowIn(PickerMode::Borders); }
  static bool TryShowNameStyles() { return TryShowIn(PickerMode::Names); }
  static bool TryShowPlates() { return TryShowIn(PickerMode::Plates); }

  void Show(PickerMode mode);
  void Hide();
  bool IsOpen() const { return IsActive(_view); }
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
  bool Build();
  void Subscribe();
  void RefreshList();
  void RefreshAndScroll();
  Sequence ScrollToSelected();
  void PaintTab(Ref<PickerButtonView> tab, const std::string& label, bool selected) const;
  void UpdateNewPips();

  static inline Ref<AvatarPickerPanel> _instance;
  Ref<AvatarPickerView> _view;
  std::optional<PickerGrid> _grid;
  std::optional<PickerPreview> _preview;
  PickerMode _mode = PickerMode::Avatars;
  ByMode<std::string> _selected;
  bool _showAll = false;
};

}  // namespace features
