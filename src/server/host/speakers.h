#pragma once
// What has been asked of the server and isn't answered yet. Whoever has taken least of its time is heard next, so that
// nobody waits for another's long requests. Any thread may call this.

#include <algorithm>
#include <chrono>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>

namespace server {

class Speakers {
 public:
  using Request = std::function<void()>;

  void Add(const std::string& name, Request request) {
    std::scoped_lock guard(_lock);
    Speaker& speaker = _speakers[name];
    // Silence earns nothing: who begins to speak is level with those who are speaking.
    if (speaker.waiting.empty()) speaker.taken = std::max(speaker.taken, _level);
    speaker.waiting.push_back(std::move(request));
  }

  void HearNext() {  // once for each `Add`
    auto [name, request] = TakeNext();
    auto start = std::chrono::steady_clock::now();
    request();
    Charge(name, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
  }

  std::pair<std::string, Request> TakeNext() {
    std::scoped_lock guard(_lock);
    // Who is silent and has taken no more than others would be level with them anyway.
    std::erase_if(_speakers,
                  [this](const auto& one) { return one.second.waiting.empty() && one.second.taken <= _level; });
    auto next = _speakers.end();
    for (auto one = _speakers.begin(); one != _speakers.end(); ++one)
      if (!one->second.waiting.empty() && (next == _speakers.end() || one->second.taken < next->second.taken))
        next = one;
    std::pair<std::string, Request> taken{next->first, std::move(next->second.waiting.front())};
    next->second.waiting.pop_front();
    _level = next->second.taken;
    return taken;
  }

  void Charge(const std::string& name, double seconds) {
    std::scoped_lock guard(_lock);
    if (auto found = _speakers.find(name); found != _speakers.end()) found->second.taken += seconds;
  }

  void Forget(const std::string& name) {  // who won't speak again
    std::scoped_lock guard(_lock);
    _speakers.erase(name);
  }

 private:
  struct Speaker {
    std::deque<Request> waiting;
    double taken = 0;  // seconds
  };
  std::mutex _lock;
  std::map<std::string, Speaker> _speakers;
  double _level = 0;  // what the last one had taken when he was heard
};

}  // namespace server
