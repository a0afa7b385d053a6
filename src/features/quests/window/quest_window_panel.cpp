/*
 * Puts a quest table on the view once built; showing the window opens that table, asks the server
 * for fresh quests and, outside the menu page, fades it in.
 */
#include "features/quests/window/quest_window_panel.h"

#include "ui/connection/server_questions.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {

void QuestWindowPanel::Built() {
  _table = _view->object().Add<QuestTable>();
  _table->SetUp(IsPage());
}

void QuestWindowPanel::Show() {
  if (!Open()) return;
  _table->Open(true);
  ui::AskServer(_view, &QuestManager::Refresh);
  if (IsPage()) return;
  Ref<Group> group = GroupOf(_table->object());
  _table->Start(ui::RealTween(0.18f, [group](float alpha) { SetAlpha(group, alpha); }));
}

}  // namespace features
