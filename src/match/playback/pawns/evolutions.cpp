#include "match/playback/pawns/evolutions.h"

namespace match::playback {

using engine::Seconds;

Sequence Evolutions::PlayEvolveEventsSimultaneous(std::vector<core::EvolveEvent>) {
  co_await Seconds(_stage.settings.evolveSilverDuration);
}

}  // namespace match::playback
