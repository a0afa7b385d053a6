/*
 * Translates the keys of tour steps into objects, buttons and buildings, and controls the panel
 * that a building opens. A key is looked up in the registry or read as a choice, which is found
 * only in the panel now showing. Pinning and holding go through the one panel dispatcher, and
 * without it they show nothing.
 */
#include "features/tutorials/onboarding/tour_buildings.h"

#include "base/text.h"
#include "engine/objects/world.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"

namespace features {

using engine::Inactive, engine::World, menu::BuildingHoverGlow, menu::MapAction;
using Panels = menu::PanelInfoZoneDispatcher;

static menu::PanelInfoZoneController* OpenPanel() {
  menu::PanelInfoZoneController* panel = Panels::Instance() ? Panels::Instance()->CurrentPanel() : nullptr;
  return panel && panel->IsShowing() ? panel : nullptr;
}

Object* TourBuildings::ShownPanel() { return Part(OpenPanel()).Get(); }

static BuildingHoverGlow* BuildingForChoice(MapAction action) {
  for (auto* choice : World::Current().All<menu::BuildingChoiceButton>(Inactive::Include)) {
    // The first button with this action and a group decides, even if its panel is hidden. If no
    // building has that group, the answer is none.
    if (choice->action != action || choice->groupId.empty()) continue;
    for (BuildingHoverGlow* building : World::Current().All<BuildingHoverGlow>())
      if (building->choiceGroupId == choice->groupId) return building;
    break;
  }
  return nullptr;
}

void TourBuildings::BuildRegistry(std::span<const UITargetEntry> entries) {
  for (const UITargetEntry& entry : entries)
    if (!entry.key.empty()) _registry[base::Lower(entry.key)] = entry;
}

const UITargetEntry* TourBuildings::Find(std::string_view key) const {
  auto found = _registry.find(base::Lower(key));
  return found == _registry.end() ? nullptr : &found->second;
}

std::optional<MapAction> TourBuildings::ChoiceOf(std::string_view key) {
  // Case doesn't matter: "choice:loadpuzzletutogeneral" gives LoadPuzzleTutoGeneral.
  for (const base::EnumValue& action : base::typeOf<MapAction>.values())
    if (base::EqualAnyCase(key, "choice:" + std::string(action.name))) return static_cast<MapAction>(action.value);
  return {};
}

Object* TourBuildings::ResolveUITarget(std::string_view key) const {
  if (const UITargetEntry* entry = Find(key)) return FindByNames(entry->target);
  std::optional<MapAction> action = ChoiceOf(key);
  return action && OpenPanel() ? Part(OpenPanel()->FindChoice(*action)).Get() : nullptr;
}

Button* TourBuildings::ResolveButton(std::string_view key) const {
  const UITargetEntry* entry = Find(key);
  return ComponentOn<Button>(entry && !entry->button.empty() ? FindByNames(entry->button) : ResolveUITarget(key));
}

BuildingHoverGlow* TourBuildings::BuildingBehind(std::string_view key) const {
  // Goes by the choice's group and not by its button, since the panel may still be closed and this
  // answer is what opens it.
  if (std::optional<MapAction> action = ChoiceOf(key)) return BuildingForChoice(*action);
  return ComponentOn<BuildingHoverGlow>(ResolveUITarget(key));
}

bool TourBuildings::PinMenuFor(BuildingHoverGlow* building) {
  if (!building || !building->HasChoiceMenu() || !Panels::Instance()) {
    ReleasePinnedMenu();
    return false;
  }
  // Must be read before Pin changes the panel. Two steps in a row on one building give true, then
  // false, if its panel stays open.
  bool isNew = _pinnedBuilding != building || !OpenPanel();
  if (_pinnedBuilding && _pinnedBuilding != building) HidePanels();
  Panels::Instance()->Pin(building);
  _pinnedBuilding = building;
  SetHoldHoverMenu(true);
  return isNew;
}

void TourBuildings::ReleasePinnedMenu() {
  SetHoldHoverMenu(false);
  // Hides only what the tour has pinned; a panel opened by hovering stays.
  if (std::exchange(_pinnedBuilding, nullptr)) HidePanels();
}

void TourBuildings::SetHoldHoverMenu(bool hold) {
  // Letting go without having held leaves HoldOpen untouched, while a hold is written again at
  // each call, even if it was already on.
  if ((std::exchange(_holdingHoverMenu, hold) || hold) && Panels::Instance()) Panels::Instance()->HoldOpen = hold;
}

void TourBuildings::HidePanels() {
  if (Panels::Instance()) Panels::Instance()->HideImmediate();
}

void TourBuildings::SetExclusiveBuilding(Part target) {
  BuildingHoverGlow* building = target ? target->InParents<BuildingHoverGlow>(Inactive::Include) : nullptr;
  if (target && !building) building = target->InChildren<BuildingHoverGlow>(Inactive::Include);
  BuildingHoverGlow::ExclusiveTarget = building;
}

}  // namespace features
