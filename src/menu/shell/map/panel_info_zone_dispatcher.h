#pragma once
// Shows the panel of the building under the pointer, on a side where it has room, and keeps it while the pointer
// travels onto it.

#include <optional>
#include <vector>

#include "base/vector.h"
#include "menu/shell/map/centered_choices.h"

namespace menu {

// Where a building's panel may lie, in pixels.
class PanelRoom {
 public:
  void Reset(std::optional<base::Rect> screen);    // none: everything fits
  void Avoid(base::Rect zone, float maxCoverage);  // unless it is flat, or a larger part of the screen than that

  const std::optional<base::Rect>& Screen() const { return _screen; }
  float Penalty(base::Rect panel) const;  // 0 where it fits and covers nothing
  base::Vec2 WayInside(base::Rect panel) const;

 private:
  std::optional<base::Rect> _screen;
  std::vector<base::Rect> _zones;
};

class PanelInfoZoneDispatcher : public Component {
 public:
  using Panel = PanelInfoZoneController;
  Ref<Panel> topPanel, bottomPanel, rightPanel, leftPanel;
  Ref<Object> screenBounds;
  float boundsPaddingTop = 0, boundsPaddingRight = 0, boundsPaddingBottom = 0, boundsPaddingLeft = 0;  // pixels
  std::vector<Ref<Object>> avoidZones;
  float maxAvoidZoneCoverage = 0.6f;
  std::vector<PanelSide> priority{PanelSide::Top, PanelSide::Bottom, PanelSide::Right, PanelSide::Left};
  float hideGraceSeconds = 0.25f;
  bool logFallbacks = false;
  FIELDS(PanelInfoZoneDispatcher, topPanel, bottomPanel, rightPanel, leftPanel, screenBounds, boundsPaddingTop,
         boundsPaddingRight, boundsPaddingBottom, boundsPaddingLeft, (avoidZones, MayMiss), maxAvoidZoneCoverage,
         priority, hideGraceSeconds, logFallbacks)

  static PanelInfoZoneDispatcher* Instance() { return _instance.Get(); }
  static void RegisterAvoidZone(Ref<Object> zone);
  static void UnregisterAvoidZone(Ref<Object> zone);
  static bool UseCenteredChoices(const BuildingHoverGlow& building);

  bool HoldOpen = false;  // the pointer closes nothing
  Panel* CurrentPanel() const { return _currentPanel.Get(); }
  BuildingHoverGlow* CurrentTarget() const { return _currentTarget.Get(); }
  Panel* GetPanel(PanelSide side) const;

  void Show(Ref<BuildingHoverGlow> building);
  void Hide(Ref<BuildingHoverGlow> building, bool isTouch);
  void Pin(Ref<BuildingHoverGlow> building);  // only one with choices
  void OnPanelPointerEnter(Panel& panel);
  void OnPanelPointerExit(Panel& panel, bool isTouch);
  void StartHideCountdown();
  void CloseCurrent();
  void HideImmediate();

  void Created() override { _instance = this; }
  void Late() override;

 private:
  void RefreshForTarget(bool log);
  void ShowCentered();
  void MeasureRoom();
  std::optional<PanelSide> ChooseSide(bool log);
  Panel* PrepareAt(PanelSide side);
  void MakeCurrent(Panel& panel, PanelSide side);
  void HideAllExcept(const Panel* keep);
  void PointerLeft(bool isTouch);
  void Forget();

  static inline Ref<PanelInfoZoneDispatcher> _instance;
  static inline std::vector<Ref<Object>> _runtimeAvoidZones;
  Ref<BuildingHoverGlow> _currentTarget;
  Ref<Panel> _currentPanel;
  PanelSide _currentSide = PanelSide::Top;
  bool _pointerOnBuilding = false, _pointerOnPanel = false, _pinned = false;
  std::optional<double> _hideAt;  // real time
  PanelRoom _room;
  CenteredChoices _centered{*this, [this] { HoldOpen ? void() : HideImmediate(); }};
};

}  // namespace menu
