/*
 * Sends reports and ban appeals and passes the server's verdicts on as events. A request made
 * while offline is answered here through the same event, so callers have one place to look for the
 * outcome. It isn't kept for later.
 */
#include "net/social/moderation_channel.h"

#include "net/connection/dispatcher.h"
#include "net/wire/social_records.h"

namespace net {

ModerationChannel::ModerationChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  // Listeners get an empty text when the verdict names no error.
  dispatcher.On<ReportResult>(
      [this](const Verdict& answer) { OnReportResult.Raise(answer.success, OrEmpty(answer.error)); });
  dispatcher.On<AppealResult>(
      [this](const Verdict& answer) { OnAppealResult.Raise(answer.success, OrEmpty(answer.error)); });
}

void ModerationChannel::SendReport(const Report& report) {
  // The event is raised before this method returns, so a listener must be ready for it during the
  // call.
  if (!_server.IsConnected()) return OnReportResult.Raise(false, "offline");
  _server.SendMessage("reportContent", {{"kind", report.kind},
                                        {"reason", report.reason},
                                        {"note", report.note},
                                        {"targetUserId", report.targetUserId},
                                        {"puzzleId", report.puzzleId},
                                        {"messageId", report.messageId}});
}

void ModerationChannel::SendBanAppeal(const std::string& text, const std::string& contact) {
  if (!_server.IsConnected()) return OnAppealResult.Raise(false, "offline");
  _server.SendMessage("banAppeal", {{"message", text}, {"contact", contact}});
}

}  // namespace net
