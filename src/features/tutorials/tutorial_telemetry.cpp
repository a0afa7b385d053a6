/*
 * Keeps a record of the one tutorial in flight and reports its progress to the server. Begin
 * abandons the one before and opens a new record, EnterStep reports the step that ends and moves
 * the record on, and Complete and Abandon report and clear it. Without a record, or with the id of
 * another tutorial, the last three do nothing. While the network is not connected reports are
 * dropped, but the record still moves on.
 */
#include "features/tutorials/tutorial_telemetry.h"

#include <cstdio>
#include <optional>

#include "base/clock.h"
#include "base/maths.h"
#include "base/text.h"
#include "features/tutorials/tutorial_step.h"
#include "net/network_manager.h"
#include "net/social/telemetry.h"

namespace features {
namespace {

struct Flight {
  std::string tutorialId, version, stepId;
  int stepIndex = 0, stepCount = 0;
  // The order matters: startedAt copies stepEnteredAt, so both begin at the same moment.
  double stepEnteredAt = base::Uptime(), startedAt = stepEnteredAt;
};
std::optional<Flight> flight;

bool IsInFlight(std::string_view tutorialId) {
  // The record holds the sanitized id, so the given one is sanitized before they are compared:
  // "a/b" matches "a-b".
  return flight && (tutorialId.empty() || TutorialTelemetry::Sanitize(tutorialId) == flight->tutorialId);
}

std::int64_t ElapsedMs(double since) {
  return std::max<std::int64_t>(0, static_cast<std::int64_t>((base::Uptime() - since) * 1000));
}

// Every report is about the current step.
void Send(net::TutorialStep report) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  if (!network.IsConnected()) return;
  // Needs a flight: the callers set it or check for it first.
  report.tutorialId = flight->tutorialId;
  report.version = flight->version;
  report.stepId = flight->stepId;
  report.stepIndex = flight->stepIndex;
  report.stepCount = flight->stepCount;
  if (report.phase != "start") report.stepMs = ElapsedMs(flight->stepEnteredAt);
  network.telemetry.SendTutorialStep(report);
}

}  // namespace

void TutorialTelemetry::Begin(std::string_view tutorialId, std::span<const TutorialStepSO> steps, int firstStepIndex) {
  std::vector<std::string> ids, sources;
  for (const TutorialStepSO& step : steps) {
    ids.push_back(step.AnalyticsId());
    sources.push_back(step.FingerprintSource());
  }
  // A negative index means that no step is entered yet. The other Begin raises it to 0, so without
  // this the first step would be reported as current. The sources keep its id, so the version
  // stays the same.
  if (firstStepIndex < 0 && !ids.empty()) ids[0].clear();  // that names no step
  Begin(tutorialId, ids, sources, firstStepIndex);
}

void TutorialTelemetry::Begin(std::string_view tutorialId, Texts stepIds, Texts fingerprintSources,
                              int firstStepIndex) {
  std::string id = Sanitize(tutorialId);
  // Stands before Abandon, so a blank id leaves the tutorial in flight alone.
  if (id.empty()) return;
  Abandon({});
  int index = std::max(firstStepIndex, 0), count = static_cast<int>(stepIds.size());
  // An index past the end gives an empty step id: index 3 of 3 steps, for example.
  flight = Flight{id, ComputeVersion(fingerprintSources), index < count ? Sanitize(stepIds[index]) : "", index, count};
  Send({.phase = "start"});
}

void TutorialTelemetry::EnterStep(std::string_view tutorialId, const TutorialStepSO& step, int stepIndex) {
  EnterStep(tutorialId, step.AnalyticsId(), stepIndex);
}

void TutorialTelemetry::EnterStep(std::string_view tutorialId, std::string_view stepId, int stepIndex) {
  if (!IsInFlight(tutorialId)) return;
  // Sent before the record changes, because Send takes the step and its time from there: the
  // report is about the step being left, and names the next one beside it.
  Send({.phase = "step", .nextStepId = Sanitize(stepId), .nextStepIndex = stepIndex});
  flight->stepId = Sanitize(stepId);
  flight->stepIndex = stepIndex;
  flight->stepEnteredAt = base::Uptime();
}

void TutorialTelemetry::Complete(std::string_view tutorialId) {
  if (!IsInFlight(tutorialId)) return;
  // wallMs covers the whole tutorial, while the stepMs that Send adds covers only the last step.
  Send({.phase = "complete", .wallMs = ElapsedMs(flight->startedAt)});
  flight.reset();
}

void TutorialTelemetry::Abandon(std::string_view tutorialId) {
  if (!IsInFlight(tutorialId)) return;
  Send({.phase = "abandon"});
  flight.reset();
}

std::string TutorialTelemetry::ActiveTutorialId() { return flight ? flight->tutorialId : ""; }
std::string TutorialTelemetry::ActiveVersion() { return flight ? flight->version : ""; }

std::string TutorialTelemetry::Sanitize(std::string_view id) {
  std::string kept;
  // The limit counts UTF-16 units, and each gives one char: "é" becomes one dash, an emoji outside
  // the basic plane two. Checking for less than 128 first keeps isalnum within its valid range.
  for (char16_t unit : base::Utf16(base::Trim(id)).substr(0, MaxIdLength)) {
    bool isPlain = unit < 128 && (std::isalnum(unit) || std::u16string_view(u"-.:_ ").find(unit) != std::string::npos);
    kept += isPlain ? static_cast<char>(unit) : '-';
  }
  // Trimmed again, since the cut can leave a space at the end.
  return std::string(base::Trim(kept));
}

std::string TutorialTelemetry::ComputeVersion(Texts fingerprintSources) {
  if (fingerprintSources.empty()) return "empty";
  // Eight hex digits and the closing zero.
  char digits[9];
  std::snprintf(digits, sizeof digits, "%08x", base::Fnv1a(base::Join(fingerprintSources, "\x1f") + "\x1f"));
  return digits;
}

}  // namespace features
