/*
 * Sends usage events and two developer requests over the connection, without keeping any state of
 * its own. Calls with nothing to tell are dropped in silence, and all but the plain track events
 * also need a live connection. Nothing is queued here for later.
 */
#include "net/social/telemetry.h"

#include "base/log.h"
#include "net/lobby/current_lobby.h"
#include "net/match/current_game.h"

namespace net {

void Telemetry::SendTrackEvent(const std::string& eventName) {
  if (!eventName.empty()) _server.SendMessage("trackEvent", {{"event", eventName}});
}

void Telemetry::SendTutorialStep(const TutorialStep& step) {
  // Only the tutorial and the phase are required; the other fields go out as they are, empty or
  // zero included.
  if (step.tutorialId.empty() || step.phase.empty() || !_server.IsConnected()) return;
  // Captures nothing, so it can still run after the step and this object are gone.
  auto warnIfLost = [](bool isSent) {
    if (!isSent) base::LogWarning("[TutorialTelemetry] send failed: the connection broke");
  };
  _server.SendMessage("trackTutorialStep",
                      {{"tutorialId", step.tutorialId},
                       {"version", step.version},
                       {"phase", step.phase},
                       {"stepId", step.stepId},
                       {"stepIndex", step.stepIndex},
                       {"stepMs", step.stepMs},
                       {"nextStepId", step.nextStepId},
                       {"nextStepIndex", step.nextStepIndex},
                       {"stepCount", step.stepCount},
                       {"wallMs", step.wallMs}},
                      warnIfLost);
}

void Telemetry::SendDebugForceResult(const std::string& outcome) {
  // The message carries no game id, so without a current game there is nothing to force.
  if (!_server.IsConnected() || _game.Id().empty()) return;
  base::LogWarning("[DEBUG CHEAT] forcing '" + outcome + "'");
  _server.SendMessage("debugForceResult", {{"outcome", outcome}});
}

void Telemetry::SendDebugBotNow() {
  if (!_server.IsConnected() || _lobby.id.empty()) return;
  base::LogWarning("[DEBUG CHEAT] asking for a bot now");
  _server.SendMessage("debugBotNow");
}

}  // namespace net
