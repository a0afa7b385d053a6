#pragma once
// Between puzzles that are played and the records that the game server stores. Records come from outside: what a board
// cannot hold is left out, and a record that no match could start from is refused. Both are logged.

#include "content/pawns/pawn_database.h"
#include "content/puzzles/puzzle_so.h"

namespace content {

struct PuzzleDataConverter {
  static std::optional<PuzzleSO> ToPuzzleSO(const core::PuzzleData* data, const PawnDatabase* pawnDb,
                                            const TileTheme* themeOverride = nullptr);
  static MapData BuildMapData(const core::PuzzleData& data, const TileTheme* themeOverride);
  static std::optional<PuzzlePawnEntry> ToEntry(const core::PuzzlePawnData& data, const PawnDatabase& pawnDb);

  static std::optional<core::PuzzleData> FromPuzzleSO(const PuzzleSO* source, std::string_view ownerId);
  static core::PuzzlePawnData FromEntry(const PuzzlePawnEntry& entry);
};

}  // namespace content
