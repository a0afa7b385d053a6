/*
 * Finds parts of the screen by their names and hides some of them for a step, remembering how they
 * were. Build fills the table of keys, Capture then notes which managed parts are active, and the
 * hiding and restoring work from that note. Objects are looked up on first use and kept in their
 * entry, so a part that appears after Build can still be found.
 */
#include "features/tutorials/steps/step_registry.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "engine/objects/world.h"

namespace features {

Object* FindByNames(std::string_view names) {
  if (names.empty()) return nullptr;
  for (Object* root : engine::World::Current().Roots())
    if (Object* found = FindByNames(*root, names)) return found;
  return nullptr;
}

Object* FindByNames(Object& root, std::string_view names) {
  Object* found = &root;
  // Each name is searched for inside the object found before it; once one is missing, the result
  // stays null.
  for (std::string_view name : base::Split(names, "/"))
    if (found) found = found->FindDeep(name);
  return found;
}

void StepRegistry::Build(std::span<const UITargetEntry> entries) {
  _known.clear();
  for (const UITargetEntry& entry : entries)
    if (!entry.key.empty() && !_known.emplace(entry.key, Known{entry}).second)
      base::LogWarning("TutorialController: duplicate UI key '" + entry.key + "' — ignoring extra entry.");
}

StepRegistry::Known* StepRegistry::Find(const std::string& key) {
  auto found = _known.find(key);
  if (found == _known.end()) return nullptr;
  Known& known = found->second;
  // An entry still without its object is searched again at each call.
  if (!known.target) known.target = FindByNames(known.entry.target);
  if (!known.toggled) known.toggled = FindByNames(known.entry.toggleObject);
  return &known;
}

Object* StepRegistry::ResolveUITarget(const std::string& key) {
  Known* known = Find(key);
  return known ? known->target.Get() : nullptr;
}

Object* StepRegistry::ResolveKeyObject(const std::string& key) {
  Known* known = Find(key);
  return known ? (known->toggled ? known->toggled : known->target).Get() : nullptr;
}

// Forgets the hidden keys without showing their parts, so RestoreAll has to come before a new
// capture.
void StepRegistry::Capture(std::span<const std::string> managedKeys) {
  _initialActiveState.clear();
  _hidden.clear();
  for (const std::string& key : managedKeys)
    if (Object* object = ResolveKeyObject(key)) _initialActiveState[key] = object->IsActiveSelf();
}

void StepRegistry::Hide(std::span<const std::string> keys) {
  if (keys.empty()) return;
  // With A and B hidden and B and C wanted, A is restored, B stays, and KeepHidden below hides C.
  for (const std::string& key : std::exchange(_hidden, {keys.begin(), keys.end()})) {
    bool stays = std::ranges::any_of(keys, [&](const std::string& next) { return base::EqualAnyCase(next, key); });
    if (stays) _hidden.insert(key);  // in its old spelling too, which alone may find it again
    else Restore(key);
  }
  KeepHidden();
}

void StepRegistry::KeepHidden() {
  for (const std::string& key : _hidden) SetActive(ResolveKeyObject(key), false);
}

void StepRegistry::RestoreAll() {
  for (const std::string& key : std::exchange(_hidden, {})) Restore(key);
}

void StepRegistry::Restore(const std::string& key) {
  auto initial = _initialActiveState.find(key);
  // A part whose state was not captured comes back active.
  SetActive(ResolveKeyObject(key), initial == _initialActiveState.end() || initial->second);
}

}  // namespace features
