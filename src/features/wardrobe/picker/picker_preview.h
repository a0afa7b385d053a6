#pragma once
// The picker's side that shows the selected item as the player would wear it, and tells how it is come by.

#include "features/wardrobe/picker/avatar_picker_view.h"

namespace features {

class PickerPreview {
 public:
  static constexpr float PreviewScale = 0.64f, StageSize = 430;

  explicit PickerPreview(AvatarPickerView& view) : _view(view) {}
  void Show(PickerMode mode, const std::string& id);

 private:
  void ShowCosmeticPreviews(PickerMode mode);
  void RenderAvatar(const std::string& avatarId, const std::string& borderId, bool isLocked);
  void RenderNameStylePreview(const std::string& id);
  void RenderPlatePreview(const std::string& id);
  void RenderInfo(PickerMode mode, const std::string& id);
  void RenderHowRows(const std::string& avatarId);
  void RenderHowRows(const content::IdentityItem& item);
  void HowRow(Ref<Sprite> icon, const std::string& text);
  void RenderEquipButton(PickerMode mode, const std::string& id);

  AvatarPickerView& _view;
  std::string _lastPlatePreview;
};

}  // namespace features
