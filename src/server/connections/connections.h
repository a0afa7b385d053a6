#pragma once
// Who is there, and the way to them. A user is reached by one connection, the newest. An older one is closed with the
// reason, so that the client doesn't come back by itself: two devices would throw each other out.

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "net/wire/message.h"
#include "server/clock.h"
#include "server/connections/faults.h"
#include "server/players/user.h"
#include "server/recent.h"

namespace server {

class Connections {
 public:
  explicit Connections(Clock& clock) : _clock(clock) {}

  void Admit(ConnectionId id, const UserId& userId, const std::string& device);
  void AdmitProbe(ConnectionId id, const std::string& device) { _sessions[id] = {.device = device}; }  // nobody's
  void Leave(ConnectionId id);
  bool MaySpeak(ConnectionId id);                // false for who talks too much, and then the connection is closed
  const UserId* SpeakerOf(ConnectionId id) const;  // none for a connection that isn't listened to
  const std::string* DeviceOfProbe(ConnectionId id) const;  // none for any other connection
  std::string DeviceOf(const UserId& userId) const;         // empty for who isn't there
  bool IsOnline(const UserId& userId) const { return _newest.contains(userId); }
  int OnlineCount() const { return static_cast<int>(_newest.size()); }

  void Send(const UserId& to, const net::Letter& letter);  // nothing happens for who isn't there
  void SendIn(std::int64_t milliseconds, const UserId& to, net::Letter letter);
  void SendLateOnes(const UserId& to);  // those that wait still go out now
  void Answer(ConnectionId id, std::string json);  // to any open connection
  void HangUp(const UserId& userId);

  // Packets since the last call. What went into them is undone by `Unsay`.
  std::vector<Packet> Take() { return std::exchange(_outgoing, {}); }
  void Unsay() { _outgoing.clear(); }

  Faults faults;
  std::function<void(const UserId&)> onArrival, onLoss;  // also for a newer connection in place of a lost one

 private:
  struct Session {
    UserId userId;
    std::string device;
    bool isSilent = false;
  };
  struct Late {
    UserId to;
    std::string json;
    Clock::Timer timer;
  };
  void Deliver(ConnectionId to, const std::string& json, const std::optional<Fault>& fault = {});
  void Put(ConnectionId to, Packet packet);
  void SendLate(std::uint64_t number);

  Clock& _clock;
  std::map<ConnectionId, Session> _sessions;
  std::map<UserId, ConnectionId> _newest;
  std::map<std::string, Allowance> _allowances;  // by player: who comes back has no more than before
  std::map<std::uint64_t, Late> _late;  // in the order in which they were said
  std::uint64_t _lastLate = 0;
  std::map<ConnectionId, Clock::Timer> _ending;
  std::vector<Packet> _outgoing;
};

}  // namespace server
