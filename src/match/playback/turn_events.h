#pragma once
// Picking events out of a turn. They are copied: what is shown of a turn may outlast it.

#include <algorithm>
#include <vector>

#include "core/model/turn_events.h"
#include "match/common.h"

namespace match::playback {

using core::TurnEvents;

template <class Event, class Test>
std::vector<Event> EventsWhere(const TurnEvents& events, Test test) {
  std::vector<Event> found;
  for (const auto& event : events)
    if (const Event* typed = event ? event->As<Event>() : nullptr; typed && test(*typed)) found.push_back(*typed);
  return found;
}
template <class Event>
std::vector<Event> EventsOf(const TurnEvents& events) {
  return EventsWhere<Event>(events, [](const Event&) { return true; });
}
template <class Event, class Test>
bool HasEventWhere(const TurnEvents& events, Test test) {
  return std::ranges::any_of(events, [&](const auto& event) {
    const Event* typed = event ? event->template As<Event>() : nullptr;
    return typed && test(*typed);
  });
}
template <class Event>
bool HasEvent(const TurnEvents& events) {
  return HasEventWhere<Event>(events, [](const Event&) { return true; });
}

template <class Event, class Test>
std::vector<Event> Where(const std::vector<Event>& events, Test test) {
  std::vector<Event> found;
  std::ranges::copy_if(events, std::back_inserter(found), test);
  return found;
}

// What a cast or an impact did: damage and effects name the spell and the pawn they come from.
template <class Event>
std::vector<Event> CausedBy(const TurnEvents& events, Name casterId, Name spellId) {
  return EventsWhere<Event>(
      events, [=](const Event& event) { return event.SourceSpellId == spellId && event.SourcePawnId == casterId; });
}

}  // namespace match::playback
