#pragma once
// Reads a window as its player does. A path names parts, each at any depth below the one before.

#include "engine/ui/group.h"
#include "match/hud/seat.h"

struct WindowParts {
  engine::Object* root;

  engine::Object& At(std::string_view path) const {
    engine::Object* found = root;
    for (std::string_view name : base::Split(path, "/")) found = found ? found->FindDeep(name) : nullptr;
    INFO(path);
    REQUIRE(found);
    return *found;
  }
  bool Shows(std::string_view path) const { return At(path).IsActive(); }
  std::string Reads(std::string_view path) const {  // all that is shown there
    return WithPlainSpaces(base::Join(At(path).AllInChildren<engine::Text>(), " | ", &engine::Text::text));
  }
  void Press(std::string_view path) const { At(path).InChildren<engine::Button>()->Invoke(); }
  float Filled(std::string_view bar) const { return At(bar).transform().AnchorMax().x; }
  float Opacity(std::string_view path) const { return engine::GroupOf(At(path)).alpha; }
};
