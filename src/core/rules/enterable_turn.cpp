// Whether a whole plan could be entered action by action: paid for, a tile for everybody, and moves that follow on one
// another.
#include "core/model/spell.h"
#include "core/rules/planned_turn.h"

namespace core {
namespace {

// Checks in three stages: energy for the whole plan, then a tile for each claimant, then the order
// of the moves. It keeps references, so state and plan must outlive it.
class EnterableTurn {
 public:
  EnterableTurn(const GameState& state, const PlayerActions& plan) : _state(state), _plan(plan) {}

  ValidationResult Check() {
    const Player* player = _state.GetPlayer(_plan.PlayerId);
    // Compared with the sum for the plan, since actions affordable one by one may be too dear
    // together. An unknown player skips this test.
    if (player && player->Energy < ActionValidator::ComputeReservedEnergy(_state, _plan.Actions))
      return Fail(reasons::NoEnergyForAll);
    // Has to be complete before the first claim: a pawn may step onto a tile that a later action
    // of the plan vacates.
    NoteVacatedTiles();
    for (const GameAction& action : _plan.Actions)
      if (auto claimed = ClaimTiles(action); !claimed) return claimed;
    return CheckMovesFollowOn();
  }

 private:
  // One entry per tile, with the id of whoever is to end up there.
  struct Claim {
    Position tile;
    base::Name claimant;
  };

  // --- tiles ---

  static bool SummonsPawn(const Spell& spell) {
    // An absent id counts as no summon, which is what lets SummonIdOf dereference it.
    return spell.Type == SpellType::Summon && spell.SummonPawnId.value_or(base::Name());
  }
  // The player's first summon of the kind stands for whichever the cast makes or moves.
  base::Name SummonIdOf(const Spell& spell) const {
    // Player p1 and summon wolf give p1_wolf.
    return _plan.PlayerId.String() + "_" + spell.SummonPawnId->String();
  }

  void NoteVacatedTiles() {
    for (const GameAction& action : _plan.Actions)
      if (action.Type == ActionType::Move) _vacating.push_back(action.PawnId);
    AnyCast(_state, _plan.Actions, [&](const ActionValidator::AimedSpell& cast) {
      // A summon charge moves the caster's living summons, so their present tiles count as free.
      if (cast.Spell->IsSummonCharge)
        for (const Pawn& pawn : _state.LivingPawns())
          if (pawn.IsSummon && pawn.SummonOwnerPawnId == cast.Caster->Id) _vacating.push_back(pawn.Id);
      // If this summon already stands somewhere, casting again doesn't leave it in its own way.
      if (SummonsPawn(*cast.Spell)) _vacating.push_back(SummonIdOf(*cast.Spell));
      return false;
    });
    for (const auto& charge : ActionValidator::ChargeDestinations(_state, _plan.PlayerId, _plan.Actions))
      _vacating.push_back(charge.SummonId);
  }

  ValidationResult ClaimTiles(const GameAction& action) {
    Position tile = action.TargetPosition;
    if (action.Type == ActionType::Move && !ClaimTile(tile, action.PawnId)) return Fail(reasons::TileHeldByAlly);
    // A revival without a chosen tile claims nothing.
    if (action.Type == ActionType::Resurrect && action.HasTargetPosition() &&
        !ClaimTile(tile, action.TargetPawnId.value_or(base::Name())))
      return Fail(reasons::RevivalTileHeld);
    if (action.Type != ActionType::CastSpell) return ValidationResult::Success();

    const Pawn* caster = _state.FindPawn(action.PawnId);
    const Spell* spell = caster ? caster->FindAvailableSpellById(action.SpellId) : nullptr;
    // A dash claims its target for the caster, like a move. A spell aimed at the caster itself
    // leads to no new tile.
    if (spell && spell->CasterMovesToTarget && !spell->SelfTarget && !ClaimTile(tile, caster->Id))
      return Fail(reasons::DashTileHeld);
    if (spell && SummonsPawn(*spell) && !ClaimTile(tile, SummonIdOf(*spell))) return Fail(reasons::SummonTileHeld);
    return ValidationResult::Success();
  }

  bool ClaimTile(Position tile, base::Name claimant) {
    auto claim = std::ranges::find(_claims, tile, &Claim::tile);
    // The same claimant may claim a tile twice; a different one is refused.
    if (claim == _claims.end()) _claims.push_back({tile, claimant});
    else if (claim->claimant != claimant) return false;
    for (const Pawn& pawn : _state.GetPawnsAt(tile)) {
      // Pawns of the planning player that stay put block the tile. Those of other players, friend
      // or foe, are not considered here.
      bool stays = std::ranges::find(_vacating, pawn.Id) == _vacating.end();
      if (pawn.PlayerId == _plan.PlayerId && pawn.Id != claimant && stays) return false;
    }
    return true;
  }

  // --- moves ---

  ValidationResult CheckMovesFollowOn() const {
    auto isClaimed = [this](Position tile) { return std::ranges::find(_claims, tile, &Claim::tile) != _claims.end(); };
    // Two pawns that swap tiles pass the claims, as both vacate. Whether moves can be made one
    // after another is a separate question, asked once the claims are complete.
    return CanMoveOneByOne(_state, FindMovers(), isClaimed) ? ValidationResult::Success() : Fail(reasons::MovesInRing);
  }

  Movers FindMovers() const {
    Movers movers;
    for (const GameAction& action : _plan.Actions) {
      // If a pawn has several moves in the plan, the first one counts.
      if (action.Type != ActionType::Move || std::ranges::find(movers, action.PawnId, &Mover::id) != movers.end())
        continue;
      const Pawn* pawn = _state.FindLivingPawn(action.PawnId);
      // A mover that isn't alive has no starting tile.
      movers.push_back({action.PawnId, action.TargetPosition, pawn ? pawn->Position : Position::None});
    }
    return movers;
  }

  const GameState& _state;
  const PlayerActions& _plan;
  base::SmallList<base::Name, 12> _vacating;
  base::SmallList<Claim, 8> _claims;
};

}  // namespace

ValidationResult ActionValidator::CheckHumanEnterable(const GameState& state, const PlayerActions& plan) {
  // An empty plan needs no check.
  return plan.Actions.empty() ? ValidationResult::Success() : EnterableTurn(state, plan).Check();
}

}  // namespace core
