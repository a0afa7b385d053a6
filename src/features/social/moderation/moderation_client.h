#pragma once
// What the moderators decide about the player, wherever in the game that is: bans and their appeals, mutes, new names.

#include "base/event.h"
#include "base/json.h"
#include "net/connection/transport.h"
#include "ui/widgets/lasting.h"
#include "web/inbox.h"

namespace features {

// A second connection to the game server, without a sign-in. The server accepts it only from a device or address that
// is blocked, tells why, and takes an appeal over it. A refusal, the usual case, passes in silence. There is one in a
// run, whoever signs in and out.
class BanProbe {
 public:
  static constexpr double ConnectSeconds = 10;

  explicit BanProbe(engine::World&) {}

  base::Event<const base::Json&> OnMessage;

  void Connect(const std::string& serverUrl, const std::string& deviceId);  // only the first time
  bool IsOpen() const { return _isAccepted && _socket && _socket->IsOpen(); }
  void Send(const base::Json& message);
  void Update();  // once a frame

 private:
  void Greet();

  std::shared_ptr<web::SocketInbox> _inbox;
  std::unique_ptr<net::Transport> _socket;
  double _giveUpAt = 0;
  bool _isAccepted = false;
};

class ModerationClient : public ui::Lasting<ModerationClient> {
 public:
  static constexpr std::string_view ObjectName = "ModerationClient";

  static inline base::Event<bool /*success*/, const std::string& /*error*/> AppealResult;

  static void Boot() { Instance(); }  // after the first scene
  static std::string DeviceId();
  static void SendAppeal(const std::string& message, const std::string& contact);
  static void ApplyOwnUsername(const std::string& username);
  static void ShowMuted();

  void Created() override;
  void Started() override;
  void Frame() override { Probe().Update(); }

 private:
  BanProbe& Probe() const { return world().System<BanProbe>(); }
  void OnProbeMessage(const base::Json& message);
  void TakeNewName(const std::string& username);
  void OnUsernameChangedByAdmin(const std::string& username);

  bool _hasNewName = false;  // since the connection began: a profile that comes late may still tell the old one
};

}  // namespace features
