#pragma once
// Tells the server how far players get in a tutorial, and how long each step holds them. One is in flight at a time.
// Calls for another one are ignored; an empty id means whichever is in flight.

#include <span>
#include <string>
#include <string_view>

namespace features {

struct TutorialStepSO;

class TutorialTelemetry {
 public:
  static constexpr std::size_t MaxIdLength = 80;
  using Texts = std::span<const std::string>;

  static void Begin(std::string_view tutorialId, std::span<const TutorialStepSO> steps, int firstStepIndex);
  static void Begin(std::string_view tutorialId, Texts stepIds, Texts fingerprintSources, int firstStepIndex);
  static void EnterStep(std::string_view tutorialId, const TutorialStepSO& step, int stepIndex);
  static void EnterStep(std::string_view tutorialId, std::string_view stepId, int stepIndex);
  static void Complete(std::string_view tutorialId);
  static void Abandon(std::string_view tutorialId);

  static std::string ActiveTutorialId();  // empty while none is in flight
  static std::string ActiveVersion();

  static std::string Sanitize(std::string_view id);
  static std::string ComputeVersion(Texts fingerprintSources);  // changes with the steps' ids, texts and order
};

}  // namespace features
