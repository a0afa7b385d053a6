#include "match/playback/pawns/predator_marks.h"

namespace match::playback {

using engine::Seconds;

Sequence PredatorMarks::PlayPredatorMarkDeaths(std::vector<core::DeathEvent>) { co_await Seconds(1.5); }

Sequence PredatorMarks::PlayPredatorMarkBlocked(std::vector<core::PredatorMarkBlockedEvent>) { co_await Seconds(1.5); }

}  // namespace match::playback
