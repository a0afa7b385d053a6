/*
 * Plays one whole turn on a copy of the given state. Resolve resets the result and the resolver's
 * memory, then PlayTurn runs the phases in a fixed order, each changing the working state and
 * adding events that later phases may build on. The memory is kept between calls to be reused, so
 * one resolver can play only one turn at a time.
 */
#include "core/rules/turn_resolver.h"

#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/turn.h"

namespace core {
namespace {

void StartTurn(Turn& turn) {
  GameState& state = turn.state;
  ++state.TurnNumber;
  state.Phase = GamePhase::Combat;
  if (state.IsTowerDefense)
    for (Player& player : state.Players)
      if (player.SlotIndex != 0) player.Energy = 9999;  // the enemy side never lacks energy
  for (const Pawn& pawn : state.LivingPawns()) turn.memory.aliveAtTurnStart.Add(pawn.Id);
  // Keeps the addresses of the planned actions, by which TurnMemory later recognises consumed
  // ones, so the plans must stay in place for the whole turn.
  for (const GameAction& action : turn.Planned(ActionType::CastSpell))
    turn.casts.push_back({&action, state.FindPawn(action.PawnId)});
}

// Only ever raises: with 3 per turn, a shield of 1 becomes 3 and one of 5 stays 5.
void RaiseShieldsToTurnValue(GameState& state) {
  for (Pawn& pawn : state.LivingPawns())
    if (pawn.ShieldPerTurn > 0) pawn.Shield = std::max(pawn.Shield, pawn.ShieldPerTurn);
}

// Sets the exact turn value, so with 3 per turn a shield of 5 drops to 3, and without any it drops
// to 0.
void ResetShieldsToTurnValue(GameState& state) {
  for (Pawn& pawn : state.LivingPawns())
    if (pawn.Shield > 0 || pawn.ShieldPerTurn > 0) pawn.Shield = std::max(0, pawn.ShieldPerTurn);
}

// Evolving may unlock passive spells: their effects are granted at once, and the evolution's event tells them.
void GrantEffectsOfEvolution(Turn& turn) {
  struct Evolved {
    EvolveEvent* event;
    const Pawn* pawn;
    StatusEffects before;
  };
  // The old effects must be copied before the new ones are granted, or there would be nothing to
  // compare. Only types the pawn lacked before are listed. If nobody reads evolve events the list
  // is empty, but the effects are granted all the same.
  std::vector<Evolved> evolved;
  for (const auto& event : turn.result.Events)
    if (auto* evolve = event->As<EvolveEvent>())
      if (const Pawn* pawn = turn.state.FindPawn(evolve->PawnId))
        evolved.push_back({evolve, pawn, pawn->StatusEffects});
  EnsurePassiveSpellEffects(turn.state);
  for (auto& [event, pawn, before] : evolved) {
    std::vector<StatusEffectType> gained;
    for (const StatusEffect& effect : pawn->StatusEffects)
      if (std::ranges::find(before, effect.Type, &StatusEffect::Type) == before.end()) gained.push_back(effect.Type);
    if (!gained.empty()) event->GainedPassiveEffects = std::move(gained);
  }
}

void Duel(Turn& turn, int pass) {
  SyncShadowDuelScores(turn.state);
  turn.Emit([pass] { return DuelPhaseMarkerEvent{.Phase = pass}; });
  ResolveDuels(turn);
  ProcessDeaths(turn);
}

void FinishTurn(Turn& turn) {
  const GameState& state = turn.state;
  bool isDecided = turn.result.WinnerId || state.WinnerTeamId >= 0 || state.IsDraw;
  turn.state.Phase = isDecided ? GamePhase::Finished : GamePhase::Preparation;
}

void PlayTurn(Turn& turn) {
  GameState& state = turn.state;
  StartTurn(turn);
  EnsurePassiveSpellEffects(state);
  RaiseShieldsToTurnValue(state);
  TickStatusEffects(turn);
  ClearOrphanPredatorMarks(turn);
  ClearOrphanBombMarks(turn);

  ProcessSummonCharges(turn);
  ApplyPreMovementEffects(turn);
  ApplyMovements(turn);
  TickCCStatusEffects(turn);
  ExecuteEvolveActions(turn);
  if (!turn.Planned(ActionType::Evolve).empty()) GrantEffectsOfEvolution(turn);

  ExecuteSpells(turn, SpellDuelPhase::PreDuel);
  ProcessDeaths(turn);
  Duel(turn, 1);
  ExecuteSpells(turn, SpellDuelPhase::PostDuel);
  ProcessDeaths(turn);
  ResetShieldsToTurnValue(state);
  // Pawns revived here missed the first duel pass and take part in the second, with shields
  // already reset.
  ExecuteResurrectActions(turn);
  Duel(turn, 2);

  UpdateTileEffects(state);
  ProcessPassiveAuras(turn);
  ApplyStartOfTurnAuras(turn);
  ProcessSummonAuras(turn);
  ProcessPredatorMarks(turn);
  ApplyCleanseAuras(turn);
  ApplyAllyShieldAuras(turn);
  CollectEnergy(turn);
  GainEnergyIncome(turn);
  ProcessEndOfTurnKills(turn);
  ClearOrphanPredatorMarks(turn);
  ClearOrphanBombMarks(turn);
  SyncShadowDuelScores(state);

  CheckWinCondition(turn);
  CleanupExpiredEffects(turn);
  FinishTurn(turn);
}

}  // namespace

void TurnMemory::Clear() {
  for (PawnSet* set : {&aliveAtTurnStart, &duelKilledPawns, &displacedPawns, &deathsAlreadyProcessed, &paidByTileOrb})
    set->Clear();
  // True at the start, so that the first look at deaths in a turn is not taken as needless.
  hasPopulationChanged = true;
  consumedChargeActions.clear();
}

TurnResolver::TurnResolver() : _memory(std::make_unique<TurnMemory>()) {}
TurnResolver::~TurnResolver() = default;
TurnResolver::TurnResolver(TurnResolver&&) noexcept = default;

TurnResult TurnResolver::Resolve(const GameState& state, std::span<const PlayerActions> allPlayerActions) {
  TurnResult result;
  Resolve(state, allPlayerActions, result);
  return result;
}

TurnResult TurnResolver::Resolve(const GameState& state, const PlayerActions& player1Actions,
                                 const PlayerActions& player2Actions) {
  return Resolve(state, std::array{player1Actions, player2Actions});
}

void TurnResolver::Resolve(const GameState& state, std::span<const PlayerActions> allPlayerActions, TurnResult& into) {
  // The caller may pass the same result again, so whatever an earlier turn left in it is replaced
  // or emptied here.
  into.NewState = state;
  into.Events.clear();
  into.WinnerId.reset();
  into.Tiebreak.reset();
  _memory->Clear();
  Turn turn(into, allPlayerActions, *_memory, TurnLog(Log), Wanted, WantsPaths);
  PlayTurn(turn);
}

// The qualifier is needed: without it the name would find this member and call itself forever.
void TurnResolver::EnsurePassiveSpellEffects(GameState& state) { core::EnsurePassiveSpellEffects(state); }

}  // namespace core
