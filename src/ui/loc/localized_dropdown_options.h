#pragma once
// The choices of a drop-down that follow the player's language. The drop-down shows them in the same frame.

#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Dropdown;
}

namespace ui {

class LocalizedDropdownOptions : public engine::Component {
 public:
  struct Slot {
    std::int32_t index = 0;  // of the choice
    std::string key;
    std::string sourceText;  // in French
    FIELDS(Slot, index, key, sourceText)
  };
  std::vector<Slot> slots;
  FIELDS(LocalizedDropdownOptions, slots)

  void EnsureSlot(int index, std::string_view key, std::string_view sourceText);
  void Apply();

  void Enabled() override;
};

}  // namespace ui
