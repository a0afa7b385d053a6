#pragma once
// What a text was last written for, so that a frame in which nothing changes writes nothing.
//
//   if (_turn.Take(state.TurnNumber)) SetText(label, Loc::T("code.gamehud.tour_0", state.TurnNumber + 1));

#include <optional>

#include "ui/loc/localization_manager.h"

namespace match {

template <class Value>
class InLanguage {
 public:
  bool Take(const Value& value) {  // whether it or the player's language is another one
    ui::GameLanguage language = ui::LocalizationManager::Language();
    if (_value == value && _language == language) return false;
    _value = value;
    _language = language;
    return true;
  }

 private:
  std::optional<Value> _value;
  ui::GameLanguage _language{};
};

}  // namespace match
