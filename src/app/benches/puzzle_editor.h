#pragma once

#include <vector>

#include "core/model/puzzle_data.h"
#include "engine/assets/template.h"

namespace engine {
class World;
}

namespace app {

// While it lives, the places of these templates are empty.
class MissingTemplates {
 public:
  using Template = engine::Ref<engine::Template>;
  explicit MissingTemplates(const std::vector<Template*>& places);
  MissingTemplates(const MissingTemplates&) = delete;
  ~MissingTemplates();

 private:
  std::vector<std::pair<Template*, Template>> _taken;
};

struct OlderEditorPanels : MissingTemplates {
  OlderEditorPanels();
};
struct OlderPuzzleLists : MissingTemplates {  // and the plain panel of notifications
  OlderPuzzleLists();
};

core::PuzzleData ExampleDraft();
void ShowPuzzleEditor(engine::World& world, const std::string& of);

}  // namespace app
