#pragma once
// The lines that wait while another one is spoken. Times are real seconds.

#include <cfloat>
#include <vector>

#include "match/playback/surroundings.h"

namespace features {

using content::ChampionVoiceSO, match::VoicePriority;

class VoiceQueue {
 public:
  static constexpr float MaxWait = 1.5f, NoLimit = FLT_MAX;
  static constexpr std::size_t MaxPending = 8;

  // A full queue gives up its least urgent line for a more urgent one. A line waits only once.
  bool Add(VoicePriority priority, const ChampionVoiceSO& voice, double now, float maxDuration = NoLimit);
  void DropStale(double now);
  const ChampionVoiceSO* TakeNext(double now);  // the most urgent one that still ends in time
  bool IsEmpty() const { return _pending.empty(); }
  void Clear() { _pending.clear(); }

 private:
  struct Pending {
    VoicePriority Prio;
    const ChampionVoiceSO* Voice;
    double RequestedAt;
    float MaxDuration;
  };
  std::vector<Pending> _pending;  // the most urgent first, equals in the order in which they came
};

}  // namespace features
