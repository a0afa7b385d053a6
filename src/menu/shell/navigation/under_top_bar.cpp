/*
 * Places a window just beneath the top bar and lets it answer the way back while it is open. Enter
 * notes the navigator's page and surface, and HasMenuMovedOn compares with these, so its answer
 * counts only after Enter.
 */
#include "menu/shell/navigation/under_top_bar.h"

#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "menu/shell/navigation/menu_navigator.h"

namespace menu {

Object& UnderTopBar::Spawn(Ref<engine::Template> window) {
  auto* bar = engine::World::Current().Find<TopbarController>(engine::Inactive::Include);
  if (!bar) return engine::SpawnNeeded(window, engine::Spawn("menu/under_top_bar"));
  Object* parent = bar->object().Parent();
  // A parent without a canvas merely wraps the bar, so the window goes beside that wrapper and not
  // into it.
  Object& above = parent && !parent->Get<engine::Canvas>() ? *parent : bar->object();
  Object& made = engine::SpawnNeeded(window, above.Parent());
  made.SetSiblingIndex(above.SiblingIndex());
  return made;
}

void UnderTopBar::Enter(Component& window, std::function<bool()> back) {
  MenuNavigator* navigator = MenuNavigator::Instance();
  _page = navigator ? navigator->CurrentPage() : nullptr;
  _surface = navigator ? navigator->ActiveSurface() : nullptr;
  // Removing first leaves one handler even if the window enters twice.
  MenuNavigator::BackHandlers.Remove(window);
  MenuNavigator::BackHandlers.Add(window, std::move(back));
}

void UnderTopBar::Leave(Component& window) { MenuNavigator::BackHandlers.Remove(window); }

bool UnderTopBar::HasMenuMovedOn() const {
  const MenuNavigator* navigator = MenuNavigator::Instance();
  return navigator && (navigator->CurrentPage() != _page.Get() || navigator->ActiveSurface() != _surface.Get());
}

}  // namespace menu
