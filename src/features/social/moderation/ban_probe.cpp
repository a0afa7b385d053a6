/*
 * Opens a socket with the device id in the address and turns what arrives into OnMessage events.
 * After Connect the work is done by Update: it notices acceptance, greets once, raises the
 * messages and drops the socket at its end or after the time limit.
 */
#include "features/social/moderation/ban_probe.h"

#include "base/clock.h"
#include "base/encoding.h"
#include "base/log.h"
#include "core/model/game_version.h"
#include "net/servers.h"

namespace features {

using base::Json;

void BanProbe::Connect(const std::string& serverUrl, const std::string& deviceId) {
  _inbox = std::make_shared<web::SocketInbox>();
  _giveUpAt = base::Uptime() + ConnectSeconds;
  _socket = net::Servers::Current().Open(serverUrl + "?probe=1&device=" + base::PercentEncode(deviceId), _inbox);
}

void BanProbe::Update() {
  if (!_socket) return;
  std::optional<web::SocketEnd> end = _inbox->End();  // first, so that no message before it is missed
  std::vector<web::SocketInbox::Message> messages = _inbox->Take();
  if (!_isAccepted && (_socket->IsOpen() || !messages.empty())) Greet();
  // Bytes that do not parse as JSON are skipped.
  for (const auto& message : messages)
    if (auto json = Json::Parse(message.bytes)) OnMessage.Raise(*json);
  if (_isAccepted && end && !end->error.empty()) base::LogWarning("[Moderation] Sonde fermee : " + end->error);
  if (end || (!_isAccepted && base::Uptime() > _giveUpAt)) _socket.reset();
}

void BanProbe::Greet() {
  // Set before Send, which gives up as long as IsOpen is false.
  _isAccepted = true;
  base::LogWarning("[Moderation] Acces bloque (IP ou appareil banni).");
  Send(Json::Object({{"action", "checkVersion"}, {"clientVersion", core::GameVersion::Current}}));
}

void BanProbe::Send(const Json& message) {
  if (!IsOpen()) return;
  _socket->Send(message.Write(), [](const std::string& error) {
    if (!error.empty()) base::LogWarning("[Moderation] Envoi par la sonde impossible : " + error);
  });
}

}  // namespace features
