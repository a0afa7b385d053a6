#pragma once
// Makes any button lead to the quests, with a badge while a reward waits.

#include "features/quests/quest_manager.h"
#include "menu/shell/destinations.h"

namespace features {

struct QuestButtonBadge : Component {
  Ref<Object> badge;
  Ref<Button> button;  // none: the one beside it
  bool refreshOnEnable = true;
  FIELDS(QuestButtonBadge, badge, (button, MayMiss), refreshOnEnable)

  void SetBadge(bool isShown) { SetActive(badge, isShown); }

  void OpenPanel() { menu::Destinations::Open(menu::Destination::Quests); }

  void Enabled() override {
    if (!button) button = object().Get<Button>();
    if (button) WhileEnabled(button->clicked, &QuestButtonBadge::OpenPanel);
    SetBadge(QuestManager::Instance().HasClaimable());
    WhileEnabled(QuestManager::Instance().OnClaimableChanged, &QuestButtonBadge::SetBadge);
    if (refreshOnEnable) QuestManager::Refresh();
  }
};

}  // namespace features
