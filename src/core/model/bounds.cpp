/*
 * Checks records field by field against tables of limits and returns the first breach as text, or
 * nothing if there is none. CheckBounds hands a record to Inspector, which walks down its type
 * description and, once something fails, puts the path together while the recursion unwinds.
 * Limits are looked up by field name alone, so a name has the same range in whatever record it
 * appears. For game states, the ids of players and pawns are checked after that.
 */
#include "core/model/bounds.h"

#include <set>

#include "core/model/tile_set.h"

namespace core {
namespace {

struct Limit {
  std::string_view field;
  int low, high;
};

// Lengths of lists and sizes of numbers by field name; what is not here lies between -10,000 and 10,000. Products
// and sums that the rules make of them stay far from the limits of an int.
constexpr Limit numbers[] = {
    {"X", -1'000, 1'000},
    {"Y", -1'000, 1'000},
    {"BoardWidth", 1, maxBoardSide},
    {"BoardHeight", 1, maxBoardSide},
    {"Width", 1, maxBoardSide},
    {"Height", 1, maxBoardSide},
    {"AreaWidth", -1, 100},  // spells that strike to the edge of any board have such sizes
    {"AreaHeight", -1, 100},
    {"GoldAreaHeight", -1, 100},
    {"SummonChargeMobility", -1, 4 * maxBoardSide},
    {"Energy", -100'000'000, 100'000'000},
    {"TotalOrbsCollected", 0, 100'000'000},
    {"TurnNumber", 0, 1'000'000},
    {"TurnDurationSeconds", 0, 1'000'000},
    {"Amount", -1'000, 1'000},
    {"EnergyTileValue", -1'000, 1'000},
    {"Value", -1'000, 1'000},
    {"AppliedEffectValue", -1'000, 1'000},
    {"AppliedEffect2Value", -1'000, 1'000},
    {"AppliedEffect3Value", -1'000, 1'000},
    {"GrantsPassiveEffectValue", -1'000, 1'000},
    {"GrantsPassiveEffect2Value", -1'000, 1'000},
};
// Only the high end is read. Lists not named here may hold maxBoardSide * maxBoardSide entries.
constexpr Limit lengths[] = {
    {"Players", 0, 16},
    {"Pawns", 0, 256},
    {"Spells", 0, 64},
    {"StatusEffects", 0, 1'000},
    {"PlayerStates", 0, 16},
    {"Actions", 0, 100},
    {"Bans", 0, 100},
    {"Picks", 0, 100},
    {"PendingDelayedSpells", 0, 256},
    {"SpawnPoints", 0, 256},
};

template <std::size_t count>
Limit LimitOf(const Limit (&limits)[count], std::string_view field, Limit otherwise) {
  auto found = std::ranges::find(limits, field, &Limit::field);
  return found == std::end(limits) ? otherwise : *found;
}

// Walks all fields of a record. The error grows its path on the way out.
class Inspector {
 public:
  // Lists, optionals and pointers pass their own field name on to what they hold, so a list of
  // numbers is measured by the name of the list. Kinds without a case are accepted unchecked.
  std::optional<std::string> Inspect(const base::Type& type, const void* value, std::string_view name) {
    using base::Kind;
    switch (type.kind) {
      case Kind::Int32: return InspectNumber(*static_cast<const int*>(value), name);
      case Kind::Enum: {  // the rules have an answer to unknown values of all other enumerations
        int number = *static_cast<const int*>(value);
        bool mustBeKnown = &type == &base::typeOf<EvolutionLevel> || &type == &base::typeOf<StatusEffectType>;
        if (!mustBeKnown || !base::NameOf(type, number).empty()) return std::nullopt;
        return ": " + std::to_string(number) + " is no " + std::string(type.name);
      }
      case Kind::Record:
        for (const base::Field& field : type.Fields())
          if (!field.get)
            if (auto error = Inspect(*field.type, field.In(value), field.name))
              return "." + std::string(field.name) + *error;
        return std::nullopt;
      case Kind::List: return InspectList(type, value, name);
      case Kind::Optional:
      case Kind::Pointer:
        // An empty optional or a null pointer has size 0 and nothing to check.
        if (type.container->size(value) == 0) return std::nullopt;
        return Inspect(*type.element, type.container->at(const_cast<void*>(value), 0), name);
      default: return std::nullopt;
    }
  }

 private:
  // Both ends are allowed: an X of 1000 passes, 1001 gives ": 1001 is not between -1000 and 1000".
  static std::optional<std::string> InspectNumber(int number, std::string_view name) {
    auto [field, low, high] = LimitOf(numbers, name, {{}, -10'000, 10'000});
    if (number >= low && number <= high) return std::nullopt;
    return ": " + std::to_string(number) + " is not between " + std::to_string(low) + " and " + std::to_string(high);
  }

  std::optional<std::string> InspectList(const base::Type& type, const void* list, std::string_view name) {
    std::size_t size = type.container->size(list);
    int most = LimitOf(lengths, name, {{}, 0, maxBoardSide * maxBoardSide}).high;
    // Measured before the walk, so an oversized list costs no time: 257 pawns are refused without
    // a look at one of them.
    if (size > static_cast<std::size_t>(most)) return ": has more than " + std::to_string(most) + " entries";
    for (std::size_t i = 0; i < size; ++i)
      if (auto error = Inspect(*type.element, type.container->at(const_cast<void*>(list), i), name))
        return "[" + std::to_string(i) + "]" + *error;
    return std::nullopt;
  }
};

// The path of a record starts with a dot, which is cut off here: ".Actions[2].TargetPosition.X:
// 2000 is ..." becomes "Actions[2].TargetPosition.X: 2000 is ...". Record must therefore be a type
// with fields.
template <class Record>
std::optional<std::string> InspectAll(const Record& record) {
  auto error = Inspector().Inspect(base::typeOf<Record>, &record, {});
  return error ? std::optional(error->substr(1)) : std::nullopt;
}

// Of two entries with the same id the later one is reported; an empty id is refused even if it is
// the only one.
template <class List>
std::optional<std::string> FindRepeatedId(const List& list, const std::string& name) {
  std::set<std::string_view> seen;
  for (std::size_t i = 0; i < list.size(); ++i)
    if (list[i].Id.Empty() || !seen.insert(list[i].Id.Text()).second)
      return name + "[" + std::to_string(i) + "].Id: \"" + list[i].Id.String() + "\" is empty or taken";
  return std::nullopt;
}

}  // namespace

// The limits come first, so the search for repeated ids runs over at most 16 players and 256
// pawns.
std::optional<std::string> CheckBounds(const GameState& state) {
  if (auto error = InspectAll(state)) return error;
  if (auto error = FindRepeatedId(state.Players, "Players")) return error;
  return FindRepeatedId(state.Pawns, "Pawns");
}

std::optional<std::string> CheckBounds(const PlayerActions& plan) { return InspectAll(plan); }
std::optional<std::string> CheckBounds(const DraftState& draft) { return InspectAll(draft); }

}  // namespace core
