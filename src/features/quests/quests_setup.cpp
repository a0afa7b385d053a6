#include "features/quests/quests_setup.h"

#include "engine/objects/world.h"
#include "features/quests/mission_entry.h"
#include "features/quests/quest_button_badge.h"
#include "features/quests/quest_toast_notifier.h"
#include "features/quests/window/quest_screen.h"
#include "features/quests/window/quest_window_view.h"
#include "menu/shell/destinations.h"
#include "menu/shell/menu_slots.h"

namespace features {
namespace {

bool OpenQuests() {
  if (QuestWindowPanel::TryShow()) return true;
  QuestPanel* older = engine::World::Current().Find<QuestPanel>(engine::Inactive::Include);
  if (!older) older = engine::Spawn<QuestPanel>(QuestPanel::ResourcePath);
  if (older) older->Show();
  return older;
}

}  // namespace

void RegisterQuests() {
  engine::Register<MissionEntry, QuestButtonBadge, QuestCardView, QuestPanel, QuestSectionView, QuestToastNotifier,
                   QuestWindowView>();
  engine::RegisterRecords<QuestScreenSO>("window of the quests", "");

  menu::MenuSlots::Add(menu::MenuSlot::Popup, "quests/toasts");
  menu::Destinations::Fill(menu::Destination::Quests, {.open = &OpenQuests, .isOpen = &QuestWindowPanel::IsOpenNow});
}

}  // namespace features
