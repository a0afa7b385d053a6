#include "match/playback/pawns/revivals.h"

namespace match::playback {

using engine::Seconds;

Sequence Revivals::PlayResurrectEvent(core::ResurrectEvent) { co_await Seconds(_stage.settings.resurrectVFXDuration); }

}  // namespace match::playback
