#pragma once
// What the windows of levels and chests share: neither interrupts a match.

#include "engine/objects/world.h"
#include "match/match_scene.h"
#include "menu/shell/scene/menu_status.h"
#include "ui/widgets/lasting.h"

namespace features {

using match::InMatch;

// A match that is played against somebody begins with its draft, in the menu.
inline bool InMatchOrDraft() { return InMatch() || menu::MenuStatus::IsDrafting(); }

// Calls back whenever the answer to that may have changed.
template <class Window, class Changed>
void FollowMatches(Window& window, Changed changed) {
  window.WhileAlive(window.world().scenes().loaded, [changed](const auto&, auto) { changed(); });
  window.WhileAlive(menu::MenuStatus::entered, [changed](auto) { changed(); });
}

}  // namespace features
