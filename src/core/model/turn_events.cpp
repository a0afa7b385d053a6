/*
 * Finds an event's type description from its kind, and makes an empty event from a class name,
 * through one table built from AllEvents.
 */
#include "core/model/turn_events.h"

#include "base/log.h"

namespace core {
namespace {

struct EventClass {
  const base::Type* type;
  std::shared_ptr<TurnEvent> (*make)();
};

template <class... Events>
std::span<const EventClass> Classes(EventList<Events...>) {
  // The rows follow the order of the list, the same that IndexOf counts, so kind can serve as the
  // row number.
  static const EventClass classes[] = {
      {&base::typeOf<Events>, [] { return std::shared_ptr<TurnEvent>(std::make_shared<Events>()); }}...};
  return classes;
}

}  // namespace

const base::Type& TurnEvent::DynamicType() const { return *Classes(AllEvents{})[static_cast<std::size_t>(kind)].type; }

std::string TurnEvent::EventType() const { return std::string(DynamicType().name); }

std::shared_ptr<TurnEvent> TurnEvent::MakeTagged(std::string_view eventType) {
  for (const EventClass& known : Classes(AllEvents{}))
    if (known.type->name == eventType) return known.make();
  base::LogWarning("[TurnEventConverter] Unknown event type: " + std::string(eventType));
  return nullptr;
}

}  // namespace core
