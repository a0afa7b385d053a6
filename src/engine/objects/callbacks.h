#pragma once
// Who is called in which step of the frame, sorted by the order numbers of the types.

#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "base/ref.h"

namespace engine {

class Component;
class Object;

class Callbacks {
 public:
  void Enlist(Component& component);  // it was switched on
  void NoteResized(Object& object);

  void CallStarted();  // of all that are due, also of those that come meanwhile
  void CallFrame();
  void CallLate();
  bool CallResized();  // whether anybody was called

  void Sweep();        // before components are freed: forgets those that are off

 private:
  struct Entry {
    int order;
    Component* component;
  };
  void CallEach(const std::vector<Entry>& list, void (Component::*callback)(), std::string_view name);

  std::vector<Entry> _frame, _late;
  std::vector<Entry> _calling;  // kept for its memory
  std::vector<base::Ref<Component>> _starting;
  std::vector<base::Ref<Object>> _resized;
};

std::string WhatOf(std::exception_ptr fault);
// One line with the component's path. Being cancelled is no fault.
void LogFault(const Component& component, std::string_view where, std::exception_ptr fault);

// For parts of the engine that call into the game: an exception ends in the log, and the caller goes on.
template <class Call>
void Guarded(const Component& component, std::string_view where, Call call) {
  try {
    call();
  } catch (...) { LogFault(component, where, std::current_exception()); }
}

}  // namespace engine
