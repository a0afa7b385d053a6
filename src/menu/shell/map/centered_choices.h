#pragma once
// On phones a building's choices open in the middle of the screen, larger, over a veil.

#include "menu/shell/map/panel_info_zone_controller.h"

namespace menu {

class CenteredChoices {
 public:
  static constexpr std::int32_t PopupSortOrder = 2500;
  static constexpr float CloseSize = 96;

  CenteredChoices(Component& owner, std::function<void()> dismiss) : _owner(owner), _dismiss(std::move(dismiss)) {}

  bool IsShown() const { return static_cast<bool>(_panel); }
  void Show(PanelInfoZoneController& panel, BuildingHoverGlow& building, std::optional<Rect> screen, bool mayClose);
  void PutBack();

 private:
  void MakeLayer(Object& panel);
  void Take(PanelInfoZoneController& panel);
  void Enlarge(Rect bounds);
  void PlaceCloseButton(Rect bounds);

  Component& _owner;
  std::function<void()> _dismiss;
  Ref<Object> _layer, _closeButton;
  Ref<PanelInfoZoneController> _panel;
  Ref<Object> _arrow, _home;
  std::size_t _homeIndex = 0;
  base::Vec3 _baseScale{1, 1, 1};
};

}  // namespace menu
