#pragma once

#include "engine/ui/selectable.h"

namespace engine {

class Selection {
 public:
  explicit Selection(World&) {}
  void Choose(Ref<Selectable> control);
  void NotePress(Object* pressed);  // leaves the selected control unless it was pressed

 private:
  friend Selectable* Selected(World& world);
  Ref<Selectable> _selected;
};

}  // namespace engine
