/*
 * Registers one handler for both kinds of client report. It refuses overlong ones, writes sender
 * and server time over whatever the client put there, and saves the rest under a fresh random key.
 */
#include "server/desks.h"

#include "base/date.h"
#include "base/random.h"
#include "server/actions.h"
#include "server/clock.h"
#include "server/store.h"

namespace server {
namespace {

constexpr int kept = 10'000;
// In bytes and inclusive: a word of 100 passes, one of 101 has the whole report refused.
constexpr std::size_t longestWord = 100;

struct Report {
  std::string event;  // or a step of a tutorial
  std::string tutorialId, version, phase, stepId, nextStepId;
  int stepIndex = 0, nextStepIndex = 0, stepCount = 0;
  std::int64_t stepMs = 0, wallMs = 0;
  std::string userId, sentAt;
  FIELDS(Report, event, tutorialId, version, phase, stepId, nextStepId, stepIndex, nextStepIndex, stepCount, stepMs,
         wallMs, userId, sentAt)

  bool IsShort() const {
    auto isShort = [](const std::string* word) { return word->size() <= longestWord; };
    // The user id and the time of sending are not measured, since the handler overwrites both
    // before it saves.
    return std::ranges::all_of(std::array{&event, &tutorialId, &version, &phase, &stepId, &nextStepId}, isShort);
  }
};

}  // namespace

void KeepTelemetry(const DeskParts& parts) {
  for (const char* action : {"trackEvent", "trackTutorialStep"})
    parts.actions.On<Report>(action, [&parts](const UserId& sender, Report report) {
      if (!report.IsShort()) throw Ignored("the report is too long");
      report.userId = sender;
      report.sentAt = base::IsoText(parts.clock.Now());
      parts.store.Save("telemetry", base::NewUuid(), report);
      parts.store.KeepNewest("telemetry", kept);
    });
}

}  // namespace server
