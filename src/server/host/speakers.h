#pragma once
// What has been asked of the server and isn't answered yet. Whoever costs least is heard next, by what he has lately
// taken of its time and what his requests usually take. So nobody waits for another's long ones, and who leaves and
// comes again is still known. Any thread may call this.

#include <algorithm>
#include <chrono>
#include <cmath>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <utility>

namespace server {

class Speakers {
 public:
  using Request = std::function<void()>;

  // Whether somebody has to call `HearNext` until it hears nobody.
  bool Add(const std::string& name, Request request) {
    std::scoped_lock guard(_lock);
    Speaker& speaker = _speakers[name];
    if (speaker.waiting.empty()) speaker.since = _worked;
    speaker.waiting.push_back(std::move(request));
    return !std::exchange(_isHearing, true);
  }

  bool HearNext() {
    auto next = TakeNext();
    if (!next) return false;
    auto& [name, request] = *next;
    auto start = std::chrono::steady_clock::now();
    request();
    Charge(name, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    return true;
  }

  std::optional<std::pair<std::string, Request>> TakeNext() {
    std::scoped_lock guard(_lock);
    auto next = _speakers.end();
    for (auto one = _speakers.begin(); one != _speakers.end(); ++one)
      if (!one->second.waiting.empty() &&
          (next == _speakers.end() || one->second.Price(_worked) < next->second.Price(_worked)))
        next = one;
    _isHearing = next != _speakers.end();
    if (!_isHearing) return std::nullopt;
    std::pair taken{next->first, std::move(next->second.waiting.front())};
    next->second.waiting.pop_front();
    return taken;
  }

  // Debts fade while the server works for others, and whoever owes nothing any more is forgotten.
  void Charge(const std::string& name, double seconds) {
    constexpr double halfLife = 2, nothing = 1e-4;  // seconds of work
    double left = std::exp2(-seconds / halfLife);
    std::scoped_lock guard(_lock);
    for (auto& [other, speaker] : _speakers) speaker.taken *= left;
    Speaker& heard = _speakers[name];
    heard.Take(seconds);
    heard.since = _worked += seconds;
    std::erase_if(_speakers, [](const auto& one) { return one.second.waiting.empty() && one.second.taken < nothing; });
  }

  std::size_t Count() const {  // of those who wait, or owe something
    std::scoped_lock guard(_lock);
    return _speakers.size();
  }

 private:
  struct Speaker {
    std::deque<Request> waiting;
    double taken = 0;     // seconds, lately
    double usual = 0.05;  // for a request; the worst is expected of who is new
    double since = 0;     // how much the server had worked when he began to wait

    // What is only expected of him counts less and less: many who take little each would keep him out for ever.
    double Price(double worked) const { return taken + std::max(0.0, usual - (worked - since) / 40); }
    void Take(double seconds) {
      taken += seconds;
      usual += (seconds - usual) / 8;
    }
  };
  mutable std::mutex _lock;
  std::map<std::string, Speaker> _speakers;
  double _worked = 0;  // seconds
  bool _isHearing = false;
};

}  // namespace server
