#pragma once
// The titles and showcases of players seen lately.

#include <map>

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wire/achievement_records.h"

namespace net {

class PlayerDisplays {
 public:
  static constexpr double RetryAfterSeconds = 20;

  PlayerDisplays(Connection& server, Dispatcher& dispatcher);

  const PlayerDisplayInfo* Find(const std::string& userId) const;  // none until it has arrived
  // Asks for those that are missing and were not asked for lately; `Changed` tells of the answers.
  void Request(const std::vector<std::string>& userIds, bool refresh = false);
  void RequestPlayerDisplays(const std::vector<std::string>& userIds);  // whatever is known
  void Forget(const std::string& userId);

  base::Event<const PlayerDisplayInfo&> Changed;

 private:
  void Receive(const std::vector<PlayerDisplayInfo>& players);

  Connection& _server;
  std::map<std::string, PlayerDisplayInfo> _cache;
  std::map<std::string, double> _requested;  // when
};

}  // namespace net
