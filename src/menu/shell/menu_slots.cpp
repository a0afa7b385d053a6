/*
 * Keeps a program-wide list of templates and spawns them into the menu at their slots' markers.
 */
#include "menu/shell/menu_slots.h"

#include "engine/assets/template.h"

namespace menu {
namespace {

struct Entry {
  MenuSlot slot;
  std::string path;
};
std::vector<Entry>& Entries() {
  static std::vector<Entry> entries;
  return entries;
}

}  // namespace

void MenuSlots::Add(MenuSlot slot, std::string templatePath) {
  // Adding a path again moves it to the end; this must run before the path is moved from.
  Remove(templatePath);
  Entries().push_back({slot, std::move(templatePath)});
}

void MenuSlots::Remove(std::string_view templatePath) {
  std::erase_if(Entries(), [&](const Entry& entry) { return entry.path == templatePath; });
}

std::vector<Ref<Object>> MenuSlots::Fill() {
  const Ref<Object> markers[] = {pageSlot, mapSlot, popupSlot, draftSlot, overlaySlot};
  std::vector<Ref<Object>> ofMap;
  for (const Entry& entry : Entries()) {
    // `World` has no marker, so it must not reach the array lookup.
    if (entry.slot == MenuSlot::World) {
      engine::Spawn(entry.path);
      continue;
    }
    Ref<Object> marker = markers[static_cast<int>(entry.slot)];
    Object* made = marker ? engine::Spawn(entry.path, marker->Parent()) : nullptr;
    if (!made) continue;
    // Taking the marker's index pushes the marker on by one: with it at 3, the first object lands
    // at 3 and the next at 4, which keeps the order of adding.
    made->SetSiblingIndex(marker->SiblingIndex());
    if (entry.slot == MenuSlot::Map) ofMap.emplace_back(made);
  }
  return ofMap;
}

}  // namespace menu
