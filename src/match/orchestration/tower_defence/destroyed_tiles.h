#pragma once

#include "base/log.h"
#include "base/text.h"
#include "core/model/turn_events.h"

namespace match {

// The boards that come with the events have their holes already.
inline void LogDestroyedTiles(const core::TurnEvents& events, std::string_view sentence) {
  for (const auto& event : events)
    if (const auto* destroyed = event->As<core::EnergyTileDestroyedEvent>())
      base::LogInfo(base::Format(sentence, destroyed->Position.ToString()));
}

}  // namespace match
