/*
 * Shows a building's info panel on one of its four sides and decides when that panel goes away.
 * Pointer events and pins set the target, some flags and a hide deadline; `Late` then closes the
 * panel once the deadline has passed, or else measures the room and places the panel anew.
 * Placement asks `PanelRoom` how badly a candidate fits, so the room must be measured and the
 * panel prepared at its anchor before its bounds mean anything. On phones, choices may instead
 * appear centred on one of the same panels, which has to be put back before normal placement
 * resumes.
 */
#include "menu/shell/map/panel_info_zone_dispatcher.h"

#include "menu/shell/phone/mobile_menu_chrome.h"
#include "ui/notice/on_screen.h"

namespace menu {
namespace {

using base::Rect, base::Vec2;

using Dispatcher = PanelInfoZoneDispatcher;
constexpr PanelSide allSides[] = {PanelSide::Top, PanelSide::Bottom, PanelSide::Right, PanelSide::Left};

}  // namespace

void PanelRoom::Reset(std::optional<Rect> screen) {
  _screen = screen;
  _zones.clear();
}

// On a 1000 x 500 screen an 800 x 400 zone covers 0.64, so a limit of 0.6 drops it; kept, it would
// penalise nearly every position. Without a screen the coverage counts as 0.
void PanelRoom::Avoid(Rect zone, float maxCoverage) {
  if (zone.width < 0.001f || zone.height < 0.001f) return;
  float coverage = _screen ? zone.width * zone.height / std::max(_screen->width * _screen->height, 1.0f) : 0;
  if (maxCoverage >= 1 || coverage <= maxCoverage) _zones.push_back(zone);
}

// Adds the pixels beyond each screen edge to a hundredth of each overlap's area: 10 pixels past an
// edge cost 10, and so does a 50 x 20 overlap (1000 * 0.01). Lengths are clamped before they are
// multiplied, because two negative gaps would otherwise make a positive area.
float PanelRoom::Penalty(Rect panel) const {
  constexpr float ofCoveredArea = 0.01f;
  auto positive = [](float length) { return std::max(length, 0.0f); };
  float penalty = 0;
  if (_screen)
    penalty = positive(_screen->x - panel.x) + positive(panel.Right() - _screen->Right()) +
              positive(_screen->y - panel.y) + positive(panel.Top() - _screen->Top());
  for (const Rect& zone : _zones)
    penalty += ofCoveredArea * positive(std::min(panel.Right(), zone.Right()) - std::max(panel.x, zone.x)) *
               positive(std::min(panel.Top(), zone.Top()) - std::max(panel.y, zone.y));
  return penalty;
}

Vec2 PanelRoom::WayInside(Rect panel) const {
  if (!_screen) return {};
  auto way = [](float up, float down) { return up > 0 ? up : std::min(down, 0.0f); };
  return {way(_screen->x - panel.x, _screen->Right() - panel.Right()),
          way(_screen->y - panel.y, _screen->Top() - panel.Top())};
}

// The list is static, so a zone can register before a dispatcher exists. A duplicate would count
// twice in the penalty.
void Dispatcher::RegisterAvoidZone(Ref<Object> zone) {
  if (zone && !std::ranges::count(_runtimeAvoidZones, zone)) _runtimeAvoidZones.push_back(zone);
}
void Dispatcher::UnregisterAvoidZone(Ref<Object> zone) { std::erase(_runtimeAvoidZones, zone); }

bool Dispatcher::UseCenteredChoices(const BuildingHoverGlow& building) {
  return building.HasChoiceMenu() && engine::IsPhone() && MobileMenuChromeSO::Load().centerBuildingChoices;
}

// The array is indexed by the enum's value, so its order must match that of `PanelSide`. The
// result is null for a side without a panel.
Dispatcher::Panel* Dispatcher::GetPanel(PanelSide side) const {
  const Ref<Panel> panels[] = {topPanel, bottomPanel, rightPanel, leftPanel};
  return panels[static_cast<int>(side)].Get();
}

// --- what the pointer does ---

void Dispatcher::Show(Ref<BuildingHoverGlow> building) {
  // Hovering doesn't open centred choices unless `HoldOpen` is set; `Pin` does.
  if (!building || (UseCenteredChoices(*building) && !HoldOpen)) return;
  // Another building starts without the pin and panel hover of the last one, while showing the
  // same building again keeps its pin.
  if (std::exchange(_currentTarget, building) != building) _pinned = _pointerOnPanel = false;
  _hideAt.reset();
  _pointerOnBuilding = true;
  RefreshForTarget(logFallbacks);
}

void Dispatcher::Hide(Ref<BuildingHoverGlow> building, bool isTouch) {
  // A null building stands for whichever is current. An exit that arrives after another building
  // took over is ignored.
  if (building && building != _currentTarget) return;
  _pointerOnBuilding = false;
  PointerLeft(isTouch);
  constexpr double toReadIt = 2;  // a tap only shows it once the finger is gone
  // With the default grace, a tapped panel stays for 0.25 + 2 = 2.25 seconds.
  if (isTouch && _hideAt) *_hideAt += toReadIt;
}

void Dispatcher::Pin(Ref<BuildingHoverGlow> building) {
  if (!building || !building->HasChoiceMenu()) return;
  _currentTarget = building;
  _hideAt.reset();
  _pinned = true;
  RefreshForTarget(false);
}

void Dispatcher::OnPanelPointerEnter(Panel& panel) {
  if (_currentPanel != &panel) return;
  _hideAt.reset();
  _pointerOnPanel = true;
}

void Dispatcher::OnPanelPointerExit(Panel& panel, bool isTouch) {
  if (_currentPanel != &panel) return;
  _pointerOnPanel = false;
  PointerLeft(isTouch);
}

// A finger leaves whenever it is lifted, so that doesn't undo a pin.
void Dispatcher::PointerLeft(bool isTouch) {
  // `_pinned` survives a touch but is cleared below when a mouse leaves, after which the countdown
  // starts only if neither building nor panel is hovered.
  if (HoldOpen || _centered.IsShown() || (_pinned && isTouch)) return;
  _pinned = false;
  if (!_pointerOnBuilding && !_pointerOnPanel) StartHideCountdown();
}

void Dispatcher::StartHideCountdown() { _hideAt = engine::Time().realTime + std::max(hideGraceSeconds, 0.0f); }

void Dispatcher::Late() {
  if (!_currentTarget) return;
  if (!IsActive(_currentTarget)) return HideImmediate();  // the map has gone, and nobody will tell of the pointer
  // Whatever keeps the panel open also cancels a running countdown, so the next departure gets the
  // full grace period.
  if (_pointerOnBuilding || _pointerOnPanel || _pinned || HoldOpen || _centered.IsShown()) _hideAt.reset();
  if (_hideAt && engine::Time().realTime >= *_hideAt) CloseCurrent();
  else RefreshForTarget(false);
}

// --- closing ---

void Dispatcher::Forget() {
  _centered.PutBack();
  _currentTarget = nullptr;
  _currentPanel = nullptr;
  _pinned = _pointerOnBuilding = _pointerOnPanel = false;
  _hideAt.reset();
}

// `Forget` comes first so that a centred panel is put back before it fades.
void Dispatcher::CloseCurrent() {
  Forget();
  HideAllExcept(nullptr);
}

void Dispatcher::HideImmediate() {
  Forget();
  for (PanelSide side : allSides)
    if (Panel* panel = GetPanel(side)) panel->HideImmediate();
}

// The alpha test also catches a panel that no longer counts as showing but is still partly
// visible.
void Dispatcher::HideAllExcept(const Panel* keep) {
  for (PanelSide side : allSides)
    if (Panel* panel = GetPanel(side); panel && panel != keep && (panel->IsShowing() || panel->Alpha() > 0))
      panel->FadeOut();
}

// --- placing ---

void Dispatcher::RefreshForTarget(bool log) {
  MeasureRoom();
  if (UseCenteredChoices(*_currentTarget)) return ShowCentered();
  _centered.PutBack();
  if ((_pointerOnPanel || HoldOpen) && _currentPanel) {  // it doesn't jump away from under the pointer
    _currentPanel->Prepare(*_currentTarget, _currentTarget->GetPanelAnchor(_currentSide));
    // A held panel keeps its side even if it now covers an avoid zone; it is only pushed back
    // within the screen.
    _currentPanel->MoveBy(_room.WayInside(_currentPanel->GetContentWorldBounds()));
    return MakeCurrent(*_currentPanel, _currentSide);
  }
  if (std::optional<PanelSide> side = ChooseSide(log)) MakeCurrent(*GetPanel(*side), *side);
}

void Dispatcher::MeasureRoom() {
  engine::Edges padding{boundsPaddingLeft, boundsPaddingBottom, boundsPaddingRight, boundsPaddingTop};
  _room.Reset(screenBounds ? std::optional(padding.Inside(ui::OnScreen(*screenBounds))) : std::nullopt);
  // Drops registered zones whose reference has become null.
  UnregisterAvoidZone(nullptr);
  for (const auto* zones : {&avoidZones, &_runtimeAvoidZones})
    for (Ref<Object> zone : *zones)
      if (IsActive(zone)) _room.Avoid(ui::OnScreen(*zone), maxAvoidZoneCoverage);
}

// Moves the panel even if its side is not chosen in the end, since the penalty is taken from its
// real bounds. Returns null where the side lacks a panel or an anchor.
Dispatcher::Panel* Dispatcher::PrepareAt(PanelSide side) {
  Panel* panel = GetPanel(side);
  const Object* anchor = _currentTarget->GetPanelAnchor(side);
  if (!panel || !anchor) return nullptr;
  panel->Prepare(*_currentTarget, anchor);
  return panel;
}

// The first side with room, else the one that lacks the least.
std::optional<PanelSide> Dispatcher::ChooseSide(bool log) {
  std::optional<PanelSide> best;
  float least = 0;
  for (PanelSide side : priority) {
    const Panel* panel = PrepareAt(side);
    if (!panel) continue;
    float penalty = _room.Penalty(panel->GetContentWorldBounds());
    if (penalty == 0) return side;
    // The strict comparison lets the side that comes earlier in `priority` win a tie.
    if (!best || penalty < least) best = side, least = penalty;
    if (log)
      base::LogInfo(
          base::Format("[PanelInfoZoneDispatcher] Panel side {0} for '{1}' doesn't fit (off-screen or overlaps "
                       "avoid zone); trying next.",
                       base::NameOf(side), _currentTarget->displayName));
  }
  if (!best) return std::nullopt;
  GetPanel(*best)->MoveBy(_room.WayInside(GetPanel(*best)->GetContentWorldBounds()));
  if (log)
    base::LogInfo(base::Format("[PanelInfoZoneDispatcher] No side fits for '{0}'. Using {1} clamped to screen edge.",
                               _currentTarget->displayName, base::NameOf(*best)));
  return best;
}

void Dispatcher::ShowCentered() {
  // Without a top panel the first side in `priority` lends its own, yet the side is recorded as
  // `Top` below.
  Panel* panel = topPanel || priority.empty() ? topPanel.Get() : GetPanel(priority.front());
  if (!panel) return;
  _centered.Show(*panel, *_currentTarget, _room.Screen(), !HoldOpen);
  MakeCurrent(*panel, PanelSide::Top);
}

void Dispatcher::MakeCurrent(Panel& panel, PanelSide side) {
  _currentSide = side;
  // Runs on every refresh, so the other panels are faded and the hover flag is cleared only when
  // the panel really changes.
  if (std::exchange(_currentPanel, panel) != &panel) {
    HideAllExcept(&panel);
    _pointerOnPanel = false;
  }
  if (!panel.IsShowing()) panel.FadeIn();
}

}  // namespace menu
