#pragma once
// What features put into the scene "MainMenu" each time it is built, said once in their `Register…`:
//
//   MenuSlots::Add(MenuSlot::Page, "shop/page");     whose root says page="Boutique" active="no"
//   MenuSlots::Add(MenuSlot::Map, "news/widget");
//
// All but those of the draft and the world become children of the menu's canvas, in the order in which they were added.

#include "menu/common.h"

namespace menu {

enum class MenuSlot {
  Page,  // over the map, under the bars
  Map,  // beside the bars, shown only with the map
  Popup,  // over the bars
  Draft,  // inside the draft's root, which covers all of those
  Overlay,  // over everything but the settings
  World,  // behind the canvas, as a root of the scene
};

struct MenuSlots : Component {
  Ref<Object> pageSlot, mapSlot, popupSlot, draftSlot, overlaySlot;  // markers: what is added goes just before them
  FIELDS(MenuSlots, pageSlot, mapSlot, popupSlot, draftSlot, overlaySlot)

  static void Add(MenuSlot slot, std::string templatePath);
  static void Remove(std::string_view templatePath);

  std::vector<Ref<Object>> Fill();  // returns those that belong to the map
};

}  // namespace menu
