/*
 * Keeps what is known about how players are displayed and asks the server for what is missing.
 * `Request` filters the ids and notes when they were asked for; answers go into the cache and are
 * then announced through `Changed`.
 */
#include "net/social/player_displays.h"

#include "base/clock.h"
#include "base/containers.h"
#include "net/connection/dispatcher.h"

namespace net {

PlayerDisplays::PlayerDisplays(Connection& server, Dispatcher& dispatcher) : _server(server) {
  dispatcher.OnGuarded<PlayerDisplayList>([this](const PlayerDisplayList& told) { Receive(told.players); });
}

// The pointer stays good until `Forget` for that player. A newer answer overwrites the entry in
// place.
const PlayerDisplayInfo* PlayerDisplays::Find(const std::string& userId) const {
  auto found = _cache.find(userId);
  return found == _cache.end() ? nullptr : &found->second;
}

void PlayerDisplays::Request(const std::vector<std::string>& userIds, bool refresh) {
  double now = base::Uptime();
  base::OrderedSet<> wanted;
  for (const std::string& id : userIds) {
    auto asked = _requested.find(id);
    // Asked at second 100, an id is not due at 120 but is at 121.
    bool isDue = asked == _requested.end() || now - asked->second > RetryAfterSeconds;
    if (!id.empty() && (refresh || (!Find(id) && isDue))) wanted.Add(id);
  }
  // Noted at sending, so repeated calls don't ask again while the answer is on its way.
  for (const std::string& id : wanted) _requested[id] = now;
  RequestPlayerDisplays({wanted.begin(), wanted.end()});
}

void PlayerDisplays::RequestPlayerDisplays(const std::vector<std::string>& userIds) {
  if (!userIds.empty()) _server.SendMessage("getPlayerDisplays", {{"userIds", userIds}});
}

void PlayerDisplays::Forget(const std::string& userId) {
  _cache.erase(userId);
  // Without this, the next `Request` could hold back for up to 20 seconds.
  _requested.erase(userId);
}

void PlayerDisplays::Receive(const std::vector<PlayerDisplayInfo>& players) {
  for (const PlayerDisplayInfo& player : players) {
    if (player.userId.empty()) continue;
    // Stored first, so that `Find` gives listeners the new entry.
    _cache[player.userId] = player;
    Changed.Raise(player);
  }
}

}  // namespace net
