#pragma once
// Quests as plain rows, and where they show: in toasts, and in the older panel.

#include "engine/assets/template.h"
#include "features/quests/quest_manager.h"
#include "ui/escape/escape_router.h"
#include "ui/notice/notice_turn.h"

namespace features {

float ShareDone(const QuestInfo& quest);

class MissionEntry : public Component {
 public:
  Ref<Object> barMask;
  float barMaxWidth = 425;
  std::vector<Ref<Object>> enCoursObjects, finieObjects, checkedObjects;  // of each state's look
  Ref<Text> rewardText, titleText, advancementText;
  Ref<Text> rewardTextFinie, titleTextFinie, advancementTextFinie;
  Ref<Button> finieButton;
  Ref<Text> titleTextChecked, advancementTextChecked;
  std::vector<Ref<Picture>> rewardIcons;
  Ref<Group> canvasGroup;
  float fadeDuration = 0.3f;
  FIELDS(MissionEntry, barMask, barMaxWidth, enCoursObjects, finieObjects, checkedObjects, rewardText, titleText,
         advancementText, rewardTextFinie, titleTextFinie, advancementTextFinie, finieButton, titleTextChecked,
         advancementTextChecked, rewardIcons, canvasGroup, fadeDuration)

  static MissionEntry* Add(Ref<engine::Template> row, Part container, const QuestInfo& quest);

  void Bind(const QuestInfo& quest, std::function<void(const std::string& questKey)> onClaim);
  void PlayToast(float holdSeconds, bool destroyAfter);

 private:
  Sequence Toast(float holdSeconds, bool destroyAfter);

  engine::SequenceHandle _toastRoutine;
};

// Shows for a moment each quest that has advanced since the player last saw it.
class QuestToastNotifier : public Component {
 public:
  Ref<Object> toastContainer;
  Ref<engine::Template> missionPrefab;
  std::int32_t maxToasts = 4;
  float holdSeconds = 5;
  FIELDS(QuestToastNotifier, toastContainer, missionPrefab, maxToasts, holdSeconds)

  void Enabled() override;

 private:
  void HandleUpdated(const QuestList&);
  Sequence ShowInTurn();

  QuestList _waiting;
  ui::NoticeTurn _turn;
  engine::SequenceHandle _showing;
};

// The older, plainer list of quests, for where the quest window is not available.
class QuestPanel : public ui::ClosableView {
 public:
  static constexpr std::string_view ResourcePath = "quests/older_panel";

  Ref<Object> dailyMissionContainer, weeklyMissionContainer;
  Ref<engine::Template> missionPrefab;
  float fadeDuration = 0.25f;
  FIELDS_AFTER(ui::ClosableView, QuestPanel, dailyMissionContainer, weeklyMissionContainer, missionPrefab, fadeDuration)

  void Show();
  void Hide() { FadeTo(0, false); }
  bool CanCloseOnEscape() const override { return GroupOf(object()).isInteractable; }

  void Created() override;
  void Enabled() override;

 private:
  void RefreshUI(const QuestList& quests);
  void FadeTo(float target, bool isInteractable);

  engine::SequenceHandle _fade;
};

}  // namespace features
