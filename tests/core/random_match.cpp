/*
 * Draws whole game states, and plans for them, from one seeded generator. State builds from the
 * ground up, because later parts pick from earlier ones: map, players, pawns with their spells,
 * then effects, pickups, marks and delayed spells. Plans takes a finished state and picks its
 * pawns, spells and targets from it. All draws share one sequence, so adding, removing or moving a
 * draw changes everything a seed yields after it.
 */
#include "random_match.h"
#include "core/model/spell.h"

#include "core/model/bounds.h"

using namespace core;

// Starts from a plain spell and overwrites 2 to 10 fields picked through the type description, so
// new fields of a handled kind join in by themselves. A field may be picked twice, and kinds not
// handled below stay as they are, so fewer fields may change than were drawn.
Spell RandomMatch::Spell(int index) {
  core::Spell spell{.Id = "s" + std::to_string(index), .Name = "spell", .Range = 3};
  int changes = 2 + Up(8);
  auto fields = base::typeOf<core::Spell>.Fields();
  for (int i = 0; i < changes; ++i) {
    const base::Field& field = Any(fields);
    void* value = field.In(&spell);
    const base::Type& type = field.type->element ? *field.type->element : *field.type;
    // An enum gets one of its declared values. Other numbers run from -1 to 4, or in one case of
    // 30 from 0 to 32.
    int number = type.kind == base::Kind::Enum ? Any(type.values()).value : OneIn(30) ? Up(32) : Up(5) - 1;
    if (field.type->kind == base::Kind::Optional) {
      // An optional has no value to write into until append makes one. Optionals of other kinds
      // are passed over.
      if (type.kind == base::Kind::Enum) *static_cast<int*>(field.type->container->append(value)) = number;
    } else if (type.kind == base::Kind::Bool) {
      *static_cast<bool*>(value) = true;
    } else if (type.kind == base::Kind::Int32 || type.kind == base::Kind::Enum) {
      *static_cast<int*>(value) = number;
    }
  }
  if (OneIn(4)) spell.SummonPawnId = OneIn(2) ? "imp" : "golem";
  // May name s4, which no pawn has: State gives a pawn at most s0 to s3. References that lead
  // nowhere are part of the mix.
  if (OneIn(8)) spell.UpgradedBySpellId = "s" + std::to_string(Up(4));
  // Comes after the loop, so it wins over a cost drawn there.
  if (OneIn(4)) spell.EnergyCost = 0;
  return spell;
}

// Needs a state with at least one pawn, since the source is picked from them. RemainingTurns runs
// from -1 to 3.
StatusEffect RandomMatch::Effect(const GameState& state) {
  return {.Type = static_cast<StatusEffectType>(Up(23)),
          .Value = OneIn(30) ? 1000 : Up(3),
          .RemainingTurns = Up(4) - 1,
          .SourceSpellId = "s" + std::to_string(Up(4)),
          .SourcePawnId = Any(state.Pawns).Id};
}

GameState RandomMatch::State() {
  GameState state{.TurnNumber = Up(50), .Mode = static_cast<GameMode>(Up(4)), .IsTowerDefense = OneIn(10)};
  // Up to 10 by 10 tiles, and in one case of 20 up to 32 wide.
  MapDefinition map(1 + Up(OneIn(20) ? 31 : 9), 1 + Up(9));
  for (TileType& tile : map.Tiles) tile = OneIn(8) ? TileType::Hole : OneIn(8) ? TileType::Energy : TileType::Normal;
  // Leaves a map with fewer tiles than its width and height promise.
  if (OneIn(20)) map.Tiles.resize(map.Tiles.size() / 2);
  if (!OneIn(10)) state.Map = map;
  int players = 2 + Up(2);
  for (int i = 0; i < players; ++i) {
    // Teams alternate, so four players make two pairs, while the spawn points below carry the
    // player's own index.
    state.Players.push_back({.Id = "p" + std::to_string(i), .Energy = Up(20), .TeamId = i % 2, .SlotIndex = i});
    if (state.Map)
      for (int spawn = 0; spawn < 3; ++spawn)
        state.Map.Edit().SpawnPoints.push_back({.Position = Tile(state), .TeamIndex = i, .IsKingSpawn = spawn == 0});
  }
  int pawns = 1 + Up(OneIn(20) ? 60 : 14);
  for (int i = 0; i < pawns; ++i) {
    const Player& player = Any(state.Players);
    // The running number keeps ids apart, as in p0_imp_3. Dividing weights the small values: Up(8)
    // / 4 gives 0 or 1 four times in nine each, and 2 once.
    Pawn& pawn =
        state.Pawns.emplace_back(Pawn{.Id = player.Id.String() + "_" + (OneIn(6) ? "imp_" : "c_") + std::to_string(i),
                                      .Name = "c",
                                      .PlayerId = player.Id,
                                      .TeamId = player.TeamId,
                                      .IsKing = OneIn(5),
                                      .Position = Tile(state),
                                      .IsAlive = !OneIn(6),
                                      .Mobility = OneIn(30) ? 10'000 : Up(4),
                                      .DuelScore = Up(6),
                                      .Shield = Up(8) / 4,
                                      .ShieldPerTurn = Up(8) / 7,
                                      .CanResurrect = OneIn(5),
                                      .Level = static_cast<EvolutionLevel>(1 + Up(2))});
    // The pawn is already in the list, so it can be drawn as its own owner.
    if (OneIn(5)) pawn.IsSummon = true, pawn.SummonOwnerPawnId = Any(state.Pawns).Id;
    std::vector<core::Spell> spells;
    for (int spell = Up(4); spell-- > 0;) spells.push_back(Spell(spell));
    pawn.Spells = spells;
  }
  // A second pass, so that an effect can come from any pawn, not just from those made earlier.
  for (Pawn& pawn : state.Pawns)
    for (int i = Up(3); i-- > 0;) pawn.StatusEffects.push_back(Effect(state));
  for (int i = Up(3); i-- > 0;) state.EnergyPickups.push_back({.Position = Tile(state), .Amount = Up(9)});
  for (int i = Up(3); i-- > 0;)
    state.BombMarks.push_back({.OwnerPawnId = Any(state.Pawns).Id, .Position = Tile(state)});
  for (int i = Up(2); i-- > 0;)
    state.PendingDelayedSpells.push_back(
        {.CasterId = Any(state.Pawns).Id, .SpellId = "s0", .TargetPosition = Tile(state), .TurnsRemaining = Up(2)});
  return state;
}

std::vector<PlayerActions> RandomMatch::Plans(const GameState& state) {
  std::vector<PlayerActions> plans;
  for (const Player& player : state.Players) {
    PlayerActions& plan = plans.emplace_back(PlayerActions{player.Id, {}});
    for (int i = Up(7); i-- > 0;) {
      // Drawn from all pawns, so a plan may give orders to the other side's pawns or to dead ones.
      const Pawn& pawn = Any(state.Pawns);
      GameAction action{.Type = static_cast<ActionType>(Up(5)), .PawnId = pawn.Id};
      // Either some pawn's tile or one at most two columns and two rows from the acting pawn; one
      // action in five keeps the default target.
      if (!OneIn(5))
        action.TargetPosition = OneIn(2) ? Any(state.Pawns).Position : pawn.Position + Position{Up(4) - 2, Up(4) - 2};
      // Beyond the largest map State draws, 32 by 10.
      if (OneIn(50)) action.TargetPosition = {60, 60};
      if (!pawn.Spells.empty()) action.SpellId = Any(pawn.Spells).Id;
      if (!OneIn(4)) action.TargetPawnId = Any(state.Pawns).Id;
      plan.Actions.push_back(action);
    }
  }
  return plans;
}
