#pragma once
// What comes of one player's plan while everybody else stands still: the rules play it on the board as he sees it.

#include "core/model/game_state.h"
#include "core/rules/action_validator.h"

namespace core {

// A planned cast as it will be carried out, a delayed one together with its impact.
struct ForeseenCast {
  base::Name CasterId, SpellId;
  Position From;  // where its caster stands when it comes
  std::optional<Position> JumpsTo = {};  // where it takes him, perhaps nowhere

  struct Affected {
    Position Tile;                    // where the cast finds the pawn
    std::optional<Position> To = {};  // moved there, perhaps to where it is
    bool IsStruck = false, IsKilled = false;  // else it gets an effect, if it isn't moved
  };
  std::vector<Affected> Pawns;
  Tiles Spared;  // somebody is seen there, and the cast does nothing to him

  const Affected* On(Position tile) const;
  bool Spares(Position tile) const { return std::ranges::find(Spared, tile) != Spared.end(); }
  bool IsWithstoodOn(Position tile) const;  // it strikes there and kills nobody
  bool BringsEffectTo(Position tile) const;
};

class Forecast {
 public:
  Forecast(const GameState& state, base::Name playerId, const Plan& plan);

  const ForeseenCast* CastOf(base::Name pawnId) const;  // none for a cast that never comes
  // Where the pawn casts or revives, and where it is left standing: others may have changed places with it.
  Position ActsFrom(const Pawn& pawn) const;
  Position EndsOn(const Pawn& pawn) const;
  struct Revival {
    base::Name PawnId;
    Position From;  // where the reviver stands by then
    Position To;
  };
  const Revival* RevivalOf(base::Name pawnId) const;  // none when it never comes
  bool HasFallen(const Pawn& pawn) const;             // at the end of the turn
  int CountOn(Position tile, base::Name playerId) const;  // of his pawns, then
  bool LeavesShadowOn(Position tile) const { return std::ranges::find(_shadows, tile) != _shadows.end(); }

 private:
  class Reader;
  std::vector<ForeseenCast> _casts;
  struct Place {
    base::Name pawnId;
    Position tile;
    std::optional<Position> seen;  // where the board shows the pawn while its player plans
    bool hasFallen = false;
  };
  std::vector<Place> _places;
  std::vector<Revival> _revivals;
  Tiles _shadows;
};

}  // namespace core
