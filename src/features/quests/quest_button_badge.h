#pragma once
// Makes any button lead to the quests, with a badge while a reward waits.

#include "features/quests/older/quest_panel.h"
#include "features/quests/window/quest_window_panel.h"

namespace features {

struct QuestButtonBadge : Component {
  Ref<Object> badge;
  Ref<QuestPanel> questPanel;
  Ref<Button> button;  // none: the one beside it
  bool refreshOnEnable = true;
  FIELDS(QuestButtonBadge, badge, (questPanel, MayMiss), (button, MayMiss), refreshOnEnable)

  void SetBadge(bool isShown) { SetActive(badge, isShown); }

  void OpenPanel() {
    if (!QuestWindowPanel::TryShow() && questPanel) questPanel->Show();
  }

  void Enabled() override {
    if (!button) button = object().Get<Button>();
    if (button) WhileEnabled(button->clicked, &QuestButtonBadge::OpenPanel);
    QuestManager* manager = QuestManager::Instance();
    SetBadge(manager && manager->HasClaimable());
    if (!manager) return;
    WhileEnabled(manager->OnClaimableChanged, &QuestButtonBadge::SetBadge);
    if (refreshOnEnable) QuestManager::Refresh();
  }
};

}  // namespace features
