/*
 * Hides marked objects during onboarding by scaling them to zero, and restores their saved scales
 * when it ends.
 */
#include "menu/shell/navigation/menu_onboarding_chrome.h"

#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "menu/shell/bars/topbar_controller.h"

namespace menu {

using engine::Inactive, engine::World;

void MenuOnboardingChrome::Set(bool on) {
  if (std::exchange(_active, on) == on) return;
  if (auto* topbar = World::Current().Find<TopbarController>(Inactive::Include)) topbar->SetOnboardingMode(on);
  // Makes the `Enforce` below search at once instead of waiting out the last interval.
  _nextSearch = 0;
  if (on) return Enforce();
  for (const Saved& saved : std::exchange(_hidden, {}))
    if (saved.object) saved.object->transform().SetLocalScale(saved.scale);
}

void MenuOnboardingChrome::Enforce() {
  constexpr double searchEvery = 0.5;
  if (!_active) return;
  if (double now = engine::Time().realTime; now >= _nextSearch) {
    _nextSearch = now + searchEvery;
    // Looks for new marked objects at most every half second. Each is saved only once, because a
    // second look would record the zero scale set below and lose the real one.
    for (HiddenInOnboarding* marked : World::Current().All<HiddenInOnboarding>(Inactive::Include))
      if (!std::ranges::count(_hidden, Ref<Object>(marked->object()), &Saved::object))
        _hidden.push_back({marked->object(), marked->transform().LocalScale()});
  }
  // Scales are set again on every call, which overrides anything that changed them in between.
  for (const Saved& saved : _hidden)
    if (saved.object) saved.object->transform().SetLocalScale(0);
}

// Gives the window its own canvas order and pointer input, but only while onboarding is active.
void MenuOnboardingChrome::RaiseAbove(Part window) {
  if (!_active || !window) return;
  auto& canvas = window->GetOrAdd<engine::Canvas>();
  canvas.ownOrder = canvas.takesPointer = true;
  canvas.order = PopupOrder;
}

}  // namespace menu
