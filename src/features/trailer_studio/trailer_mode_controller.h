#pragma once
// Clean shots: three keys hide the interface, chosen objects and the board's overlays, while the game goes on. What
// comes back is exactly what was hidden here.

#include "engine/ui/keys.h"
#include "features/common.h"

namespace match {
class PawnEffectDisplay;
}

namespace features {

enum class CustomHideMode { RenderOnly, SetActive };
ENUM(CustomHideMode, RenderOnly, SetActive)

class TrailerModeController : public Component {
 public:
  static constexpr int stepOrder = 30'000;  // after everybody who shows things late
  engine::Key toggleCanvasKey = engine::Key::F9, toggleCustomKey = engine::Key::F10;
  engine::Key toggleBoardOverlaysKey = engine::Key::F11;
  bool requireCtrl = false;
  std::vector<Ref<Object>> customHideTargets;
  CustomHideMode customHideMode = CustomHideMode::RenderOnly;
  bool hidePawnEffectDisplays = true;
  std::int32_t overlayMinSortingOrder = 850, overlayMaxSortingOrder = 1010;
  std::vector<std::string> overlayNamePrefixes{"Indicator", "Highlight", "GhostIndicator", "ActionPreview_"};
  bool logToggles = true;
  FIELDS(TrailerModeController, toggleCanvasKey, toggleCustomKey, toggleBoardOverlaysKey, requireCtrl,
         (customHideTargets, MayMiss), customHideMode, hidePawnEffectDisplays, overlayMinSortingOrder,
         overlayMaxSortingOrder, overlayNamePrefixes, logToggles)

  void Frame() override;
  void Late() override;  // catches what appeared meanwhile
  void Disabled() override;

 private:
  struct Hidden {
    bool isOn = false;
    std::vector<Ref<Component>> disabled;
    std::vector<Ref<Graphic>> undrawn;
    std::vector<Ref<Object>> deactivated;
    std::vector<Ref<match::PawnEffectDisplay>> badges;

    void Disable(Component& component);
    void Undraw(Graphic& graphic);
    void Restore();
  };

  bool Toggles(engine::Key key, Hidden& group);
  void HideCanvases();
  void HideCustom();
  void HideOverlays();
  bool IsBoardOverlay(const Graphic& graphic) const;
  void Log(const std::string& message) const;

  Hidden _canvases, _custom, _overlays;
};

}  // namespace features
