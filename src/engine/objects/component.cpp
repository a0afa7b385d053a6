/*
 * Gives components guarded callbacks, subscriptions that end by themselves, and sequences.
 * Subscriptions lie in `_links`, each with the hash of its key and whether it ends on disabling.
 * Sequences form a list from `_sequences`, which stopping walks from the front.
 */
#include "engine/objects/component.h"

#include <algorithm>

#include "base/log.h"
#include "engine/objects/sequencer.h"
#include "engine/objects/task.h"
#include "engine/objects/world.h"

namespace engine {

Component::~Component() = default;

Transform& Component::transform() const { return _object->transform(); }
World& Component::world() const { return _object->world(); }

void Component::Call(void (Component::*callback)(), std::string_view name) {
  Guarded(*this, name, [&] { (this->*callback)(); });
}

// Throwing it again is the only way to look inside; `fault` must not be null.
std::string WhatOf(std::exception_ptr fault) {
  try {
    std::rethrow_exception(fault);
  } catch (const std::exception& error) { return error.what(); } catch (...) {
    return "unknown exception";
  }
}

void LogFault(const Component& component, std::string_view where, std::exception_ptr fault) {
  if (detail::HowItEnded(fault) == detail::TaskState::Cancelled) return;
  std::string line = component.object().Path();
  line.append(" (").append(component.type().name).append(") ").append(where).append(": ");
  base::LogError(line + WhatOf(fault));
}

// --- subscriptions ---

void Component::Keep(base::Connection connection, bool whileEnabled, std::string_view key) {
  // A doomed component may already have ended its links, so a new one is cut at once.
  if (_isDoomed) return connection.Disconnect();
  // The old one goes first; afterwards the same key would remove the new one too.
  if (!key.empty()) Disconnect(key);
  _links.push_back({std::move(connection), std::hash<std::string_view>{}(key), whileEnabled});
}

void Component::Disconnect(std::string_view key) {
  std::erase_if(_links, [key = std::hash<std::string_view>{}(key)](Link& link) {
    if (link.key == key) link.connection.Disconnect();
    return link.key == key;
  });
}

void Component::EndLinks(bool onlyWhileEnabled) {
  std::erase_if(_links, [&](Link& link) {
    bool ends = link.whileEnabled || !onlyWhileEnabled;
    if (ends) link.connection.Disconnect();
    return ends;
  });
}

// --- sequences ---

SequenceHandle Component::Start(Sequence sequence) {
  SequenceHandle handle;
  handle.Restart(*this, std::move(sequence));
  return handle;
}

// The present count is the limit, so sequences started while others are being stopped are spared.
void Component::StopSequences() { StopSequencesBefore(world().sequencer().Now()); }

void Component::StopSequencesBefore(std::uint64_t start) {
  // Searched anew from the front after each stop, as the list may have changed. With a limit of
  // 10, a run from 4 is stopped and one from 10 stays.
  auto first = [&] {
    SequenceRun* run = _sequences;
    while (run && (run->_start >= start || !run->IsRunning())) run = run->_next;
    return run;
  };
  while (SequenceRun* run = first()) run->Stop();  // guards may stop or start others
}

}  // namespace engine
