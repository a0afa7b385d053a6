#include "match/end/kill_the_king/timeline.h"

#include "ui/motion/ease.h"

namespace match {

void Timeline::Advance(float seconds) {
  _now += seconds;
  for (auto event = _events.begin(); event != _events.end();) {
    bool isDue = event->at <= _now;
    if (isDue) event->run();
    event = isDue ? _events.erase(event) : std::next(event);
  }
  for (auto tween = _tweens.begin(); tween != _tweens.end();) {
    float k = ui::Ease::K(_now, tween->start, tween->dur);
    if (tween->start <= _now) tween->step(k);
    if (k >= 1 && tween->end) tween->end();
    tween = k >= 1 ? _tweens.erase(tween) : std::next(tween);
  }
}

}  // namespace match
