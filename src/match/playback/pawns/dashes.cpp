#include "match/playback/pawns/dashes.h"

namespace match::playback {

using engine::Seconds;

Sequence Dashes::PlayDashAnimation(Name, Position, Position, float duration, DashShape) { co_await Seconds(duration); }

}  // namespace match::playback
