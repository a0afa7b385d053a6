#pragma once
// What previews, planning and opponents ask about a spell before it is cast. The casting itself is in turn.h.

#include <functional>

#include "core/model/game_state.h"

namespace core {

struct SpellExecutor {
  // The one definition of a spell's area, in the order in which it strikes; tiles off the board included.
  static Tiles GetAffectedTiles(const Spell& spell, Position casterPosition, Position targetPosition);

  // Of a spell that reactivates bomb marks: where the caster's explode.
  static Tiles GetReactivatedTiles(const GameState& state, const Pawn& caster);

  static Position GetCardinalDirection(Position from, Position to);
  static Tiles HookDirections(const Pawn& caster, const Spell& spell, Position target);
  static int GetHookScanLength(const Spell& spell);
  struct HookScan {
    const Pawn* hit = nullptr;
    int hitDistance = 0;
    int reach = 0;  // the last step that was on the board
  };
  static HookScan ScanHook(const GameState& state, const Pawn& caster, const Spell& spell, Position direction);
  static std::optional<Position> FindPullLandingPosition(const GameState& state, const Pawn& caster, const Pawn& target,
                                                         Position direction);

  using PositionOf = std::function<Position(const Pawn&)>;
  // The living summon that a cast at the limit moves instead of making a new one.
  static const Pawn* FindSummonToRelocate(const GameState& state, const Pawn& caster, const Spell& spell,
                                          Position target, const PositionOf& positionOf = nullptr);
  static base::Name NextSummonId(const GameState& state, const Pawn& caster, const Spell& spell);
  static int MaxSummonsOfType(const Pawn* caster);
  static bool IsSameSummonType(std::string_view pawnId, std::string_view baseId);
  // Whether the pawn is of the kind that a spell of this player summons.
  static bool IsSummonOf(const Pawn& pawn, base::Name playerId, const Spell& spell);
  static void LinkPlacedSummonsToOwners(Pawns& pawns);
};

}  // namespace core
