#pragma once
// The place of a window that lies over the pages of the menu, but under the top bar: the way back in that bar closes
// it, and so does another page.

#include "engine/assets/template.h"
#include "menu/common.h"

namespace menu {

struct ExternalSurface;

class UnderTopBar {
 public:
  static Object& Spawn(Ref<engine::Template> window);  // without a menu on a canvas of its own

  void Enter(Component& window, std::function<bool()> back);  // true: it took the key
  void Leave(Component& window);
  bool HasMenuMovedOn() const;

 private:
  Ref<Object> _page;
  Ref<ExternalSurface> _surface;
};

}  // namespace menu
