#pragma once
// The rules without a game around them: for trying them out, for writing scenarios, and for other programs.

#include <iosfwd>
#include <string>
#include <vector>

#include "base/json.h"
#include "core/ai/puzzle_settings.h"
#include "core/model/tile_set.h"
#include "core/scenario/scenario.h"

namespace arena {

struct Position {
  core::GameState state;
  core::Notation notation;
  std::vector<core::PlayerActions> plans;
  core::PuzzleAIConfig puzzle{.actionsPerTurn = 3, .aiMaxEvaluations = 20000, .winConditions = {{}}};
};

std::string ReadFile(const std::string& path);  // throws when it cannot be read
Position Load(const std::string& path);         // a state or a puzzle as JSON, or where a file's first scenario ends

std::string Draw(const core::GameState& state, const core::Notation& notation, const core::TileSet* marked = nullptr);

int Play(Position position, std::istream& from, std::ostream& to);

int PlayLevel(std::string_view levelId, int difficulty);  // of tower defence, the first one without an id
int PlayVersus(int players);

}  // namespace arena
