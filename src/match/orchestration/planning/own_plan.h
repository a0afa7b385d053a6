#pragma once
// What the local player's plan leads to: who will stand where, and what else fits into it. Made anew for each question.

#include "core/model/tile_set.h"
#include "core/planning/forecast.h"
#include "match/orchestration/match_session.h"

namespace match {

class OwnPlan {
 public:
  explicit OwnPlan(const MatchSession& match);  // one with a state
  OwnPlan(const GameState& state, Name playerId, core::Plan actions, const PositionMirror& mirror = {})
      : _state(state), _playerId(playerId), _actions(std::move(actions)), _mirror(mirror) {}
  const GameState& state() const { return _state; }
  const core::Plan& actions() const { return _actions; }
  bool IsOwn(const Pawn& pawn) const { return pawn.PlayerId == _playerId; }
  bool IsSelectable(const Pawn* pawn) const { return pawn && pawn->IsAlive && !pawn->IsSummon && IsOwn(*pawn); }

  // --- tiles ---
  Position TileOf(const Pawn& pawn) const { return core::ActionValidator::PlannedPosition(pawn, _actions); }
  const Pawn* MoverTo(Position tile) const;
  bool HasAllyAt(Position tile, const Pawn& caster) const;  // once all have moved
  core::TileSet OccupiedTiles(std::span<const Name> ignored = {}) const;  // by own pawns at the end
  bool IsFreeForRevival(Position tile) const;

  // --- revivals ---
  struct Revival {
    core::GameAction order;
    Position tile;  // where he comes; the order may name none
  };
  std::vector<Revival> Revivals(const Pawn& reviver, Name fallenId) const;
  Position ComesTo(const core::GameAction& revival) const;

  // --- spells ---
  const core::Spell* SpellOf(const core::GameAction& action) const;
  bool Reaches(const Pawn& caster, const core::Spell& spell, Position tile) const;  // by the rules
  bool MayTarget(const Pawn& caster, const core::Spell& spell, Position tile) const;  // and would be cast there
  core::Forecast Foresee() const { return {_state, _playerId, _actions}; }
  core::Forecast ForeseeWith(const core::GameAction& order) const;

  struct Step {
    const Pawn* pawn;
    Position to;
  };
  std::vector<Step> SummonSteps() const;  // those that charge, and those that a new cast calls elsewhere
  const Pawn* RelocatedBy(const core::GameAction& cast) const;  // instead of a new summon

  // --- edits ---
  // The rules accept orders that they then can't carry out. Here they are refused, also when a later order spoils one.
  core::ValidationResult Check(const core::GameAction& order) const;
  bool CollidesWith(const core::GameAction& proposed) const;
  bool CollidesWithout(Name pawnId) const;
  bool IsEnterableWithout(Name pawnId) const;

 private:
  using Charge = core::ActionValidator::ChargeDestination;
  const std::vector<Charge>& Charges() const;  // looked for once, by the first who asks
  // Among equal tiles and ways the rules take the first of the server's board, which this player may see turned.
  std::pair<GameState, core::PlayerActions> OnServer() const;
  bool IsHeldByOwn(Position tile) const;  // before anybody moves
  bool HasCollision(core::Plan actions) const;
  core::Plan With(const core::GameAction& order) const;
  core::ValidationResult CheckAll(const core::Plan& actions) const;
  core::ValidationResult CheckOrder(const core::GameAction& order, const core::Forecast& forecast) const;
  core::ValidationResult CheckRevival(const Pawn& reviver, const core::GameAction& order,
                                      const core::Forecast& forecast) const;
  core::ValidationResult CheckCast(const Pawn& caster, const core::Spell& spell, Position tile,
                                   const core::Forecast& forecast) const;
  const core::Forecast& ForecastWithout(const Pawn& caster) const;
  const GameState& _state;
  Name _playerId;
  core::Plan _actions;
  PositionMirror _mirror;
  mutable std::optional<std::vector<Charge>> _charges;
  struct Others {
    Name casterId;
    core::Forecast forecast;
  };
  mutable std::optional<Others> _others;  // what comes of the plan without the spell that this pawn has planned
};

}  // namespace match
