#pragma once
// The rules without a game around them: for trying them out, for writing scenarios, and for other programs.

#include <iosfwd>
#include <string>
#include <vector>

#include "base/json.h"
#include "core/model/tile_set.h"
#include "core/scenario/scenario.h"

namespace arena {

struct Position {
  core::GameState state;
  core::Notation notation;
  std::vector<core::PlayerActions> plans;
};

std::string ReadFile(const std::string& path);  // throws when it cannot be read
Position Load(const std::string& path);         // a state as JSON, or where a file's first scenario ends

std::string Draw(const core::GameState& state, const core::Notation& notation, const core::TileSet* marked = nullptr);

int Play(Position position, std::istream& from, std::ostream& to);

}  // namespace arena
