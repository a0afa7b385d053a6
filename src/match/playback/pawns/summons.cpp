#include "match/playback/pawns/summons.h"

namespace match::playback {

using engine::Seconds;

Sequence Summons::PlaySummonEvent(core::SummonEvent) { co_await Seconds(1); }

Sequence Summons::PlaySummonMoveEvent(core::SummonMoveEvent) { co_await Seconds(3); }

}  // namespace match::playback
