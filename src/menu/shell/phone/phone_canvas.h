#pragma once
// The menu's canvas as all parts of its layout for phones see it.

#include "menu/shell/phone/mobile_menu_chrome_so.h"
#include "ui/phone/root_space.h"

namespace menu {

class PhoneCanvas : public ui::RootSpace {
 public:
  explicit PhoneCanvas(Object& root) : RootSpace(root), root(root), cfg(MobileMenuChromeSO::Load()) {}

  Object& root;
  const MobileMenuChromeSO& cfg;

  bool HasSize() const { return Bounds().width > 1 && Bounds().height > 1; }
  Object* Find(std::string_view path) const { return path.empty() ? nullptr : root.Find(path); }
  Object* InLobby(std::string_view name) const { return Find("Lobby") ? Find("Lobby")->FindDeep(name) : nullptr; }
  engine::Edges Unsafe() const;
  engine::Edges Insets() const;                 // what controls keep clear of; nothing at the top
  std::optional<Rect> SeenRect(Part element) const;  // none also for one that is scaled to nothing
};

bool IsZeroScaled(const Object& element);  // which is how other code hides it
void Zoom(Part element, float zoom);
void ZoomBy(Object& element, float factor);

}  // namespace menu
