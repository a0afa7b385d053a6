/*
 * Declares the row for a quest, with separate parts for its three looks: under way, finished and
 * checked. Bind chooses among them, so it must run again whenever the quest changes.
 */
#pragma once
// A quest as one row: in a toast, or in the older panel.

#include "engine/assets/template.h"
#include "features/quests/quest_manager.h"

namespace features {

float ShareDone(const QuestInfo& quest);

class MissionEntry : public Component {
 public:
  // Its width shows the progress; the height stays as it was laid out.
  Ref<Object> barMask;
  // Width of a full bar: half the target gives 212.5.
  float barMaxWidth = 425;
  std::vector<Ref<Object>> enCoursObjects, finieObjects, checkedObjects;  // of each state's look
  Ref<Text> rewardText, titleText, advancementText;
  Ref<Text> rewardTextFinie, titleTextFinie, advancementTextFinie;
  // If this is empty, Bind uses the button on the row itself.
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

  // Held so that a new toast restarts the routine instead of running beside the old one.
  engine::SequenceHandle _toastRoutine;
};

}  // namespace features
