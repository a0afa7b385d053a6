#pragma once

#include <array>

#include "core/model/puzzle_data.h"
#include "engine/assets/template.h"

namespace engine {
class World;
}

namespace app {

// While it lives, the editor finds none of its newer panels.
class OlderEditorPanels {
 public:
  OlderEditorPanels() { Swap(); }
  ~OlderEditorPanels() { Swap(); }

 private:
  void Swap();
  std::array<engine::Ref<engine::Template>, 5> _taken;
};

core::PuzzleData ExampleDraft();
void ShowPuzzleEditor(engine::World& world, const std::string& of);

}  // namespace app
