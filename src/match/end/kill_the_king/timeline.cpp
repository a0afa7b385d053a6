/*
 * Moves the clock on, then runs the due events and after them the tweens, and leaves at once when
 * a callback has cleared the lists it walks.
 */
#include "match/end/kill_the_king/timeline.h"

#include "ui/motion/ease.h"

namespace match {

void Timeline::Clear() {
  _events.clear();
  _tweens.clear();
  _now = 0;
  // Run compares this count, which reveals a Clear even if the action has since added new entries.
  ++_timesCleared;
}

bool Timeline::Run(Action action) {
  int before = _timesCleared;
  action();
  return _timesCleared == before;
}

// What runs is taken out of its list, since that one may be gone afterwards.
void Timeline::Advance(float seconds) {
  _now += seconds;
  // Entries added meanwhile go to the list's end, so this same pass still reaches them.
  for (auto event = _events.begin(); event != _events.end();) {
    bool isDue = event->at <= _now;
    if (isDue && !Run(std::move(event->run))) return;
    event = isDue ? _events.erase(event) : std::next(event);
  }
  for (auto tween = _tweens.begin(); tween != _tweens.end();) {
    float k = ui::Ease::K(_now, tween->start, tween->dur);
    if (tween->start <= _now) {
      Step step = std::move(tween->step);
      if (!Run([&] { step(k); })) return;
      tween->step = std::move(step);
    }
    if (k >= 1 && tween->end && !Run(std::move(tween->end))) return;
    tween = k >= 1 ? _tweens.erase(tween) : std::next(tween);
  }
}

}  // namespace match
