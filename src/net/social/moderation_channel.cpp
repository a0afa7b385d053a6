#include "net/social/moderation_channel.h"

#include "net/connection/dispatcher.h"

namespace net {

ModerationChannel::ModerationChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  dispatcher.On("reportResult", [this](const ServerMessage& message) {
    OnReportResult.Raise(message.success, OrEmpty(message.error));
  });
  dispatcher.On("appealResult", [this](const ServerMessage& message) {
    OnAppealResult.Raise(message.success, OrEmpty(message.error));
  });
}

void ModerationChannel::SendReport(const Report& report) {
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
