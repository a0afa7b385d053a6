#pragma once
// What players have said and the server hasn't heard yet. Whoever has taken least of its time is heard next, so that
// nobody waits for another's long requests. Any thread may call this.

#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "server/connections/packet.h"

namespace server {

class Speakers {
 public:
  using Words = std::optional<std::string>;  // none: the speaker has left

  void Add(ConnectionId id, Words words) {
    std::scoped_lock guard(_lock);
    Speaker& speaker = _speakers[id];
    // Silence earns nothing: who begins to speak is level with those who are speaking.
    if (speaker.waiting.empty()) speaker.taken = std::max(speaker.taken, _level);
    speaker.waiting.push_back(std::move(words));
  }

  std::pair<ConnectionId, Words> TakeNext() {  // once for each `Add`
    std::scoped_lock guard(_lock);
    auto next = _speakers.end();
    for (auto one = _speakers.begin(); one != _speakers.end(); ++one)
      if (!one->second.waiting.empty() && (next == _speakers.end() || one->second.taken < next->second.taken))
        next = one;
    std::pair<ConnectionId, Words> taken{next->first, std::move(next->second.waiting.front())};
    next->second.waiting.pop_front();
    _level = next->second.taken;
    if (!taken.second) _speakers.erase(next);
    return taken;
  }

  void Charge(ConnectionId id, double seconds) {
    std::scoped_lock guard(_lock);
    if (auto found = _speakers.find(id); found != _speakers.end()) found->second.taken += seconds;
  }

 private:
  struct Speaker {
    std::deque<Words> waiting;
    double taken = 0;  // seconds
  };
  std::mutex _lock;
  std::map<ConnectionId, Speaker> _speakers;
  double _level = 0;  // what the last one had taken when he was heard
};

}  // namespace server
