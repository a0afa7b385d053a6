/*
 * Registers the quest components and records with the engine, adds the toasts to the menu's popup
 * slot, and ties the Quests destination to the quest window with the older panel as its other
 * view.
 */
#include "features/features_setup.h"

#include "engine/objects/world.h"
#include "features/quests/quest_button_badge.h"
#include "features/quests/quest_rows.h"
#include "features/quests/window/quest_window_panel.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {
namespace {

// Spawns a panel only when the first try fails, then tries once more. A spawn that fails gives
// false.
bool ShowOlderQuests() {
  if (menu::ShowOlder<QuestPanel>()) return true;
  return engine::Spawn<QuestPanel>(QuestPanel::ResourcePath) && menu::ShowOlder<QuestPanel>();
}

}  // namespace

void RegisterQuests() {
  engine::Register<MissionEntry, QuestButtonBadge, QuestCardView, QuestPanel, QuestSectionView, QuestToastNotifier,
                   QuestWindowView>();
  engine::RegisterRecords<QuestScreenSO>("window of the quests", "");

  menu::MenuSlots::Add(menu::MenuSlot::Popup, "quests/toasts");
  menu::Destinations::Fill(
      menu::Destination::Quests,
      {.open = &QuestWindowPanel::TryShow, .isOpen = &QuestWindowPanel::IsOpenNow, .older = &ShowOlderQuests});
}

}  // namespace features
