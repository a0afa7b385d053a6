#pragma once
// An interface from a template on a phone of 2000 x 1000, with the game's own assets behind it.

#include "engine/ui/desk.h"
#include "ui/loc/loc.h"
#include "ui/ui_setup.h"

struct OnPhone : Desk {
  explicit OnPhone(const std::string& tree) : Desk((ui::RegisterUi(), engine::SetPhone(true), tree), {2000, 1000}) {
    Show({0, 0, 2000, 1000});
  }
  ~OnPhone() { engine::SetPhone(false); }

  void Show(engine::Rect safe, float dotsPerInch = 400) {
    engine::SetScreen({.size = {2000, 1000}, .safeArea = safe, .dotsPerInch = dotsPerInch});
    Run();
  }
  engine::Object& operator[](std::string_view name) { return *root->FindDeep(name); }
  engine::Vec2 MiddleOf(engine::Part part) {
    return part->transform().ToWorld(part->transform().Rect().Center()).Flat();
  }
};
