/*
 * Declares a closable panel whose visibility rests on its group's alpha and input flags. Hide only
 * fades it, so the object stays active.
 */
#pragma once
// The older, plainer list of quests, for where the quest window is not available.

#include "engine/assets/template.h"
#include "features/quests/quest_manager.h"
#include "ui/escape/escape_router.h"

namespace features {

class QuestPanel : public ui::ClosableView {
 public:
  static constexpr std::string_view ResourcePath = "quests/older_panel";

  Ref<Object> dailyMissionContainer, weeklyMissionContainer;
  Ref<engine::Template> missionPrefab;
  // Zero or less sets the alpha without a fade.
  float fadeDuration = 0.25f;
  FIELDS_AFTER(ui::ClosableView, QuestPanel, dailyMissionContainer, weeklyMissionContainer, missionPrefab, fadeDuration)

  void Show();
  void Hide() { FadeTo(0, false); }
  // False as soon as Hide begins, even while the panel is still fading.
  bool CanCloseOnEscape() const override { return GroupOf(object()).isInteractable; }

  void Created() override;
  void Enabled() override;

 private:
  void RefreshUI(const QuestList& quests);
  void FadeTo(float target, bool isInteractable);

  engine::SequenceHandle _fade;
};

}  // namespace features
