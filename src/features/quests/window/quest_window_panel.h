#pragma once
// Opens and closes the quest window: a page of the main menu, and anywhere else a window over the scene.

#include "features/quests/quest_facts.h"
#include "features/quests/window/quest_table.h"
#include "menu/shell/window.h"

namespace features {

class QuestWindowPanel : public menu::Window<QuestWindowPanel, QuestWindowView> {
 public:
  static constexpr std::string_view ObjectName = "QuestWindowPanel", PageName = "menu.page.quests";
  static content::Layouts Look() {
    return content::Layouts::Of(&QuestScreenSO::panelPrefab, &QuestScreenSO::panelPrefabMobile);
  }
  void Show();

 private:
  void Built() override;
  void CameBack() override { _table->Open(false); }
  void Closed() override { _table->Close(); }

  Ref<QuestTable> _table;  // on the view's object
};

}  // namespace features
