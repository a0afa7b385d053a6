#pragma once
// A turn's events by class.
//
//   for (const DuelEvent& duel : EventsOf<DuelEvent>(result.Events)) ...
//
//   struct Reader {                                 an overload for each class that it cares about
//     void operator()(const DuelEvent& duel);
//     void operator()(const TurnEvent&) {}
//   };
//   Visit(event, reader);

#include "core/model/turn_events.h"

namespace core {

template <class Event>
class EventsOf {
 public:
  explicit EventsOf(const TurnEvents& events) : _events(events) {}

  class Iterator {
   public:
    Iterator(TurnEvents::const_iterator at, TurnEvents::const_iterator end) : _at(at), _end(end) { Skip(); }
    const Event& operator*() const { return *(*_at)->template As<Event>(); }
    Iterator& operator++() {
      ++_at;
      Skip();
      return *this;
    }
    bool operator==(const Iterator& other) const { return _at == other._at; }

   private:
    void Skip() {
      while (_at != _end && !(*_at && (*_at)->template As<Event>())) ++_at;
    }
    TurnEvents::const_iterator _at, _end;
  };
  Iterator begin() const { return {_events.begin(), _events.end()}; }
  Iterator end() const { return {_events.end(), _events.end()}; }

 private:
  const TurnEvents& _events;
};

// Whether each class stands in exactly one of two lists. Where a turn's events are parted, a static_assert of it asks
// for the place of a new one.
constexpr bool ArePartedBetween(EventKinds a, EventKinds b) {
  return (a.bits ^ b.bits) == (1ull << AllEvents::size) - 1 && !(a.bits & b.bits);
}

namespace detail {
template <class Visitor, class... Events>
void Visit(const TurnEvent& event, Visitor& visitor, EventList<Events...>) {
  (void)((event.As<Events>() && (visitor(*event.As<Events>()), true)) || ...);
}
}  // namespace detail

template <class Visitor>
void Visit(const TurnEvent& event, Visitor& visitor) {
  detail::Visit(event, visitor, AllEvents());
}

}  // namespace core
