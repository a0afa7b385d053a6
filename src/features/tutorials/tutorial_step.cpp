/*
 * Works out what an authored step leaves open: which message fits the device, which id its
 * statistics use and what its animation is called. It also finds steps by name across all lists.
 */
#include "features/tutorials/tutorial_step.h"

#include "base/text.h"
#include "content/puzzles/puzzle_so.h"
#include "ui/loc/loc.h"

namespace features {

std::string TutorialStepSO::LocalizedMessage() const {
  if (engine::IsPhone() && !mobileMessage.empty())
    return ui::Loc::TOr(ui::LocKeys::TutorialMobileMessage(name), mobileMessage);
  return ui::Loc::TOr(ui::LocKeys::TutorialMessage(name), message);
}

std::string TutorialStepSO::AnalyticsId() const {
  std::string_view id = base::Trim(analyticsId);
  // An id of nothing but spaces counts as none.
  return id.empty() ? name : std::string(id);
}

std::string_view TutorialStepSO::GetRidozAnimationName() const {
  switch (ridozAnimation) {
    case TutorialRidozAnimation::Decu: return "déçu";
    case TutorialRidozAnimation::Explication: return "explication";
    case TutorialRidozAnimation::Good: return "good";
    default: return "communication";
  }
}

// The first match wins where names repeat. The pointer leads into the loaded list, so it holds
// only as long as that list does.
const TutorialStepSO* TutorialSteps::FindStep(std::string_view name) {
  for (Ref<TutorialSteps> list : engine::LoadAll<TutorialSteps>(Folder))
    for (const TutorialStepSO& step : list->steps)
      if (step.name == name) return &step;
  return nullptr;
}

std::string ResolvePawnRefToRuntimeId(std::string_view pawnRef) {
  return content::PuzzleSO::ResolveSourceRef(pawnRef).value_or("");
}

}  // namespace features
