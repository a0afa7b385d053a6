#pragma once
// Things to do at given moments, and over given times. Whatever runs may add more, or clear them all.

#include <functional>
#include <list>

namespace match {

class Timeline {
 public:
  using Action = std::function<void()>;
  using Step = std::function<void(float /*0 to 1*/)>;

  float Now() const { return _now; }
  void At(float at, Action run) { _events.push_back({at, std::move(run)}); }
  void Tween(float start, float dur, Step step, Action end = {}) {
    _tweens.push_back({start, dur, std::move(step), std::move(end)});
  }
  void Advance(float seconds);
  void Clear();  // it begins at 0 again

 private:
  struct Ev {
    float at;
    Action run;
  };
  struct Tw {
    float start, dur;
    Step step;
    Action end;
  };
  bool Run(Action action);  // false when it cleared the timeline
  std::list<Ev> _events;
  std::list<Tw> _tweens;
  float _now = 0;
  int _timesCleared = 0;
};

}  // namespace match
