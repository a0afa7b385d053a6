#pragma once
// Authored texts that follow the player's language:
//
//   <text key="shop.title">BOUTIQUE</text>

#include <vector>

#include "engine/objects/component.h"
#include "ui/loc/loc.h"

namespace engine {
struct Text;
}
namespace engine {
class Dropdown;
}

namespace ui {

class LocalizedText : public engine::Component {
 public:
  static constexpr std::string_view attribute = "key";
  std::string key;         // none: the text is left alone
  std::string sourceText;  // in French; none: what the text was authored with
  FIELDS(LocalizedText, key, sourceText)

  template <class... Values>
  void SetKey(std::string_view newKey, const Values&... values) {
    key = newKey;
    SetArgs(values...);
  }
  template <class... Values>
  void SetArgs(const Values&... values) {
    _args = {base::Argument(values)...};
    Apply();
  }
  void Resolve();  // takes what was authored, once
  void Apply();

  void Created() override { Resolve(); }
  void Enabled() override;
  void FieldsChanged() override { Apply(); }

 private:
  engine::Ref<engine::Text> _text;
  std::vector<base::Argument> _args;
  bool _isResolved = false;
};

// The choices of a drop-down that follow the player's language. The drop-down shows them in the same frame.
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
