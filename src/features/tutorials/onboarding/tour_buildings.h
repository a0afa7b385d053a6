#pragma once
// The map as the tour sees it: what its keys stand for, and the buildings' panels that it keeps open.

#include <map>
#include <optional>
#include <span>

#include "features/tutorials/steps/step_registry.h"
#include "menu/shell/map/building_hover_glow.h"
#include "menu/shell/map/map_action_button.h"

namespace features {

class TourBuildings {
 public:
  void BuildRegistry(std::span<const UITargetEntry> entries);

  // "choice:ACTION" is that button of whichever panel shows: each of the four has a copy.
  static std::optional<menu::MapAction> ChoiceOf(std::string_view key);
  Object* ResolveUITarget(std::string_view key) const;
  Button* ResolveButton(std::string_view key) const;
  menu::BuildingHoverGlow* BuildingBehind(std::string_view key) const;

  bool PinMenuFor(menu::BuildingHoverGlow* building);  // whether it is new; one without choices releases the pinned one
  void ReleasePinnedMenu();
  void SetHoldHoverMenu(bool hold);
  static void HidePanels();
  static Object* ShownPanel();
  static void SetExclusiveBuilding(Part target);

 private:
  const UITargetEntry* Find(std::string_view key) const;

  std::map<std::string, UITargetEntry> _registry;  // by keys in lower case
  Ref<menu::BuildingHoverGlow> _pinnedBuilding;
  bool _holdingHoverMenu = false;
};

}  // namespace features
