/*
 * Brings moderation news from two connections together: the game connection, whose events Created
 * subscribes to, and the BanProbe, which Started connects and Frame updates. Bans open
 * AccountBannedScreen, mutes show a toast, and a new name is written to the account service.
 * Appeal results from both connections end in the one AppealResult event, and SendAppeal picks the
 * way out. _hasNewName decides whether a profile may still set the name.
 */
#include "features/social/moderation/moderation_client.h"

#include "account/cognito_auth_service.h"
#include "base/clock.h"
#include "base/encoding.h"
#include "base/log.h"
#include "base/storage.h"
#include "core/model/game_version.h"
#include "engine/text/rich_text.h"
#include "features/social/moderation/account_banned_screen.h"
#include "net/account/account_channel.h"
#include "net/connection/connection.h"
#include "net/connection/device_id.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"
#include "net/servers.h"
#include "net/social/friends_channel.h"
#include "net/social/moderation_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace features {

using base::Json, net::NetworkManager, ui::Loc;

void BanProbe::Connect(const std::string& serverUrl, const std::string& deviceId) {
  // The inbox is made once and kept after the socket is gone, so it marks that a probe has been
  // tried. A client made later calls Connect again without opening a second socket.
  if (_inbox) return;
  _inbox = std::make_shared<web::SocketInbox>();
  _giveUpAt = base::Uptime() + ConnectSeconds;
  _socket = net::Servers::Current().Open(serverUrl + "?probe=1&device=" + base::PercentEncode(deviceId), _inbox);
}

void BanProbe::Update() {
  if (!_socket) return;
  std::optional<web::SocketEnd> end = _inbox->End();  // first, so that no message before it is missed
  std::vector<web::SocketInbox::Message> messages = _inbox->Take();
  // A message counts as acceptance too: the socket may have opened and closed again between two
  // frames.
  if (!_isAccepted && (_socket->IsOpen() || !messages.empty())) Greet();
  for (const auto& message : messages)
    if (auto json = Json::Parse(message.bytes)) OnMessage.Raise(*json);
  if (_isAccepted && end && !end->error.empty()) base::LogWarning("[Moderation] Sonde fermee : " + end->error);
  // The time limit holds up to acceptance: connected at uptime 100, an unanswered probe is dropped
  // after 110, while an accepted one stays until its end.
  if (end || (!_isAccepted && base::Uptime() > _giveUpAt)) _socket.reset();
}

void BanProbe::Greet() {
  // Has to precede the Send below, which does nothing while IsOpen is false.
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

using Words = const std::string&;

std::string ModerationClient::DeviceId() { return net::DeviceId(base::StoredSettings()); }

void ModerationClient::Created() {
  NetworkManager& network = NetworkManager::Instance();
  auto onChatMessageRefused = [](const auto&, Words error) {
    if (error == "muted") ShowMuted();
  };
  auto onPuzzleError = [](const net::PuzzleError& error) {
    if (error.code == "muted") ShowMuted();
  };
  // The window of the new name may be gone by then, and after a break only the profile tells it.
  auto onUsernameResult = [this](bool success, const net::Text& username, const auto&) {
    if (success) TakeNewName(net::OrEmpty(username));
  };
  auto onProfileResult = [this](const net::Text& username, bool) {
    if (!_hasNewName) ApplyOwnUsername(net::OrEmpty(username));
  };
  auto onAppealResult = [](bool success, Words error) { AppealResult.Raise(success, error); };
  WhileAlive(network.account.OnAccountBanned, &AccountBannedScreen::Show, "ban");
  WhileAlive(network.moderation.OnAppealResult, onAppealResult, "appeal");
  WhileAlive(network.account.OnUsernameChangedByAdmin, &ModerationClient::OnUsernameChangedByAdmin, "rename");
  WhileAlive(network.account.OnUsernameResult, onUsernameResult, "name");
  WhileAlive(network.account.OnProfileResult, onProfileResult, "profile");
  // Lets the profile set the name again on a new connection; without the reset, a rename made
  // during a break would be ignored after an earlier one.
  WhileAlive(
      network.connection.OnConnected, [this] { _hasNewName = false; }, "connected");
  WhileAlive(network.friends.OnChatMessageRefused, onChatMessageRefused, "chat");
  WhileAlive(network.puzzles.OnPuzzleError, onPuzzleError, "puzzle");
}

// --- bans ---

void ModerationClient::Started() {
  const std::string& url = net::Servers::Current().gameUrl;
  if (url.empty()) return;
  // The probe outlives the client that subscribed, so a new client subscribes for itself even
  // where Connect then does nothing.
  WhileAlive(Probe().OnMessage, &ModerationClient::OnProbeMessage);
  Probe().Connect(url, DeviceId());
}

void ModerationClient::OnProbeMessage(const base::Json& message) {
  auto text = [&](std::string_view key) { return std::string(message[key].Text()); };
  // The scope is fixed to network, which hides the sign-out button and starts the countdown.
  if (text("type") == "accountBanned") AccountBannedScreen::Show(text("reason"), text("until"), "network");
  if (text("type") == "appealResult") AppealResult.Raise(message["success"].Bool(), text("error"));
}

void ModerationClient::SendAppeal(Words message, Words contact) {
  NetworkManager& network = NetworkManager::Instance();
  // An open probe goes first, as the server accepts one just where it has blocked the device or
  // address. With no way out the failure is raised at once, before the caller gets control back.
  if (HasInstance() && Instance().Probe().IsOpen())
    Instance().Probe().Send(base::Json::Object({{"action", "banAppeal"}, {"message", message}, {"contact", contact}}));
  else if (network.IsConnected()) network.moderation.SendBanAppeal(message, contact);
  else AppealResult.Raise(false, "offline");
}

// --- names and mutes ---

void ModerationClient::ApplyOwnUsername(Words username) {
  using Auth = account::CognitoAuthService;
  if (!username.empty() && username != Auth::Username()) Auth::SetUsername(username);
}

void ModerationClient::TakeNewName(Words username) {
  _hasNewName = true;
  ApplyOwnUsername(username);
}

void ModerationClient::OnUsernameChangedByAdmin(Words username) {
  if (username.empty()) return;
  TakeNewName(username);
  // The name is escaped, since markup characters in it would otherwise be read as formatting.
  ui::ErrorToast::ShowMessage(Loc::TOr("moderation.renamed_by_admin.title", "PSEUDO CHANGÉ"),
                              Loc::TOr("moderation.renamed_by_admin", "La modération a changé ton pseudo en {0}.",
                                       engine::EscapeRich(username)),
                              false);
}

void ModerationClient::ShowMuted() {
  ui::ErrorToast::ShowMessage(
      Loc::TOr("moderation.muted.title", "MESSAGE NON ENVOYÉ"),
      Loc::TOr("moderation.muted",
               "La modération t'a mis en sourdine : tu ne peux ni écrire, ni commenter, ni publier pour le moment."));
}

}  // namespace features
