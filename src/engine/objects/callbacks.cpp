/*
 * Keeps the lists of components to be started and called in each step, and of objects whose size
 * changed. `Enlist` sorts a component in, `CallStarted` makes it ready for `CallFrame` and
 * `CallLate`, and `Sweep` removes it. The step lists hold plain pointers, so `Sweep` has to run
 * before components are freed.
 */
#include "engine/objects/callbacks.h"

#include <algorithm>

#include "engine/objects/object.h"

namespace engine {

void Callbacks::Enlist(Component& component) {
  const ComponentType& type = component.type();
  if (!component._isStarted && !component._isStarting) {
    component._isStarting = true;
    _starting.push_back(&component);
  }
  if (component._isListed) return;
  component._isListed = true;
  auto insert = [&](std::vector<Entry>& list) {
    // Behind those of equal order, so they are called as they came: a 0 put into 0, 0, 5 becomes
    // the third.
    auto place = std::ranges::upper_bound(list, type.order, {}, &Entry::order);
    list.insert(place, {type.order, &component});
  };
  if (type.callbacks & ComponentType::Frame) insert(_frame);
  if (type.callbacks & ComponentType::Late) insert(_late);
}

void Callbacks::CallStarted() {
  while (!_starting.empty()) {
    // Taken out whole, since `Started` may enlist others; they land in the new list and get the
    // next round.
    auto due = std::exchange(_starting, {});
    std::ranges::stable_sort(due, {}, [](Ref<Component> component) { return component ? component->type().order : 0; });
    for (Ref<Component> component : due) {
      if (!component) continue;
      component->_isStarting = false;  // one that is off comes again when it is switched on
      if (!component->_isOn || component->_isStarted) continue;
      // Set before the call, so that switching off and on inside `Started` doesn't enlist it for a
      // second start.
      component->_isStarted = true;
      if (component->type().callbacks & ComponentType::Started) component->Call(&Component::Started, "Started");
    }
  }
}

void Callbacks::CallFrame() { CallEach(_frame, &Component::Frame, "Frame"); }
void Callbacks::CallLate() { CallEach(_late, &Component::Late, "Late"); }

// Callbacks switch components on and off: those that come now are called from the next time on.
void Callbacks::CallEach(const std::vector<Entry>& list, void (Component::*callback)(), std::string_view name) {
  // A copy, because `Enlist` may insert into the list during the calls and move its entries.
  _calling.assign(list.begin(), list.end());
  for (std::size_t i = 0; i < _calling.size(); ++i) {
    Component& component = *_calling[i].component;
    if (component._isOn && component._isStarted) component.Call(callback, name);
  }
}

void Callbacks::NoteResized(Object& object) { _resized.push_back(&object); }

bool Callbacks::CallResized() {
  bool anybody = false;
  auto resized = std::exchange(_resized, {});
  for (Ref<Object> object : resized) anybody |= object && object->CallResized();
  // Objects noted during the calls wait for the next time; without any, the old memory is used
  // again.
  if (_resized.empty()) {
    resized.clear();
    _resized = std::move(resized);
  }
  return anybody;
}

void Callbacks::Sweep() {
  for (auto* list : {&_frame, &_late})
    std::erase_if(*list, [](const Entry& entry) {
      // Until here an off component stays listed, so switching it on again doesn't insert it
      // twice.
      if (!entry.component->_isOn) entry.component->_isListed = false;
      return !entry.component->_isOn;
    });
}

}  // namespace engine
