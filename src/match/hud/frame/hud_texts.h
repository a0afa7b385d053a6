#pragma once
// Texts over the board that write themselves anew when what they tell has changed.

#include <optional>

#include "match/common.h"
#include "ui/loc/localization_manager.h"
#include "ui/loc/localized_text.h"

namespace match {

// What a text was last written for, so that a frame in which nothing changes writes nothing.
//
//   if (_turn.Take(state.TurnNumber)) SetText(label, Loc::T("code.gamehud.tour_0", state.TurnNumber + 1));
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

// Beside a text: keeps it saying which turn it is.
class TurnLabel : public Component {
 public:
  static constexpr int stepOrder = 20;
  bool withPhase = false;
  FIELDS(TurnLabel, withPhase)

  void Frame() override;

 private:
  InLanguage<std::tuple<int, int, bool>> _shown;
};

// Says what wins, in the first turn of a player's first match with that goal.
struct GoalLine : Component {
  Ref<Object> line;
  Ref<ui::LocalizedText> text;
  bool isOfTowers = false;  // it has another place there
  bool makesWay = false;    // where a sheet opens as soon as a pawn is selected
  FIELDS(GoalLine, line, text, isOfTowers, makesWay)

  void Frame() override;

 private:
  void Take(std::string_view goal);
  std::string _goal, _knownKey;
};

}  // namespace match
