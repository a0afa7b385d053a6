#pragma once
// What comes from outside (a server, a replay, a puzzle, a file) is checked here once. The rules rely on it: a state
// and plans that pass can be resolved without crash, hang or overflow.

#include <optional>
#include <string>

#include "base/json.h"
#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

// What is out of bounds, with its place: "Pawns[3].Level: 7 is no EvolutionLevel". Nothing when all is well.
std::optional<std::string> CheckBounds(const GameState& state);
std::optional<std::string> CheckBounds(const PlayerActions& plan);
std::optional<std::string> CheckBounds(const DraftState& draft);

// Reads and checks.
template <class Record>
std::optional<std::string> ReadChecked(const base::Json& from, Record& record) {
  if (auto error = base::ReadJson(from, record)) return error;
  return CheckBounds(record);
}

}  // namespace core
