/*
 * Keeps waiting lines sorted by urgency and hands out the first that can still end within its
 * limit. Add sorts on entry, so TakeNext only has to look at the front.
 */
#include "features/voices/voice_queue.h"

#include <algorithm>

namespace features {

bool VoiceQueue::Add(VoicePriority priority, const ChampionVoiceSO& voice, double now, float maxDuration) {
  if (std::ranges::count(_pending, &voice, &Pending::Voice) > 0) return true;
  if (_pending.size() == MaxPending) {
    if (priority >= _pending.back().Prio) return false;
    _pending.pop_back();
  }
  _pending.insert(std::ranges::upper_bound(_pending, priority, {}, &Pending::Prio),
                  {priority, &voice, now, maxDuration});
  return true;
}

void VoiceQueue::DropStale(double now) {
  // A line that has waited exactly MaxWait stays; only a longer wait removes it.
  std::erase_if(_pending, [now](const Pending& one) { return now - one.RequestedAt > MaxWait; });
}

const ChampionVoiceSO* VoiceQueue::TakeNext(double now) {
  while (!_pending.empty()) {
    Pending next = _pending.front();
    _pending.erase(_pending.begin());
    if (next.Voice->Duration() <= next.MaxDuration - (now - next.RequestedAt)) return next.Voice;
  }
  return nullptr;
}

}  // namespace features
