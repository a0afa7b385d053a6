/*
 * Turns scripted scenes into what the rules work on: BuildState makes the starting GameState, and
 * BuildTurn makes one plan per player for a turn. Both take their pawn ids from UnitIds, so a
 * planned action names the same pawn that was placed on the board. The lookups hand out references
 * and pointers into _scenes, which hold only while this object and its lists stay as they are.
 */
#include "core/preview/spell_preview_scenarios.h"

#include "core/rules/spell_executor.h"
#include "core/rules/turn_resolver.h"

namespace core {
namespace {

base::Name PlayerOf(const SpellPreviewUnit& unit) { return unit.Team == 0 ? "player1" : "player2"; }

// Without a base map the scene gets an empty 15 by 15 board; with one it works on a copy, so the
// holes and spawns of a scene never reach the caller's map.
MapDefinition BuildMap(const SpellPreviewScenario& scene, const MapDefinition* baseMap) {
  MapDefinition map = baseMap ? *baseMap : MapDefinition(15, 15);
  if (!baseMap || !map.MapId) map.MapId = "preview";
  if (!baseMap) map.Name = "Preview";
  // Has to come before the holes, which replace single tiles; a 15 by 15 map without tiles gets
  // 225 of them.
  if (map.Tiles.empty()) map.Tiles.assign(static_cast<std::size_t>(map.Width * map.Height), TileType::Normal);
  if (!scene.Spawns.empty()) map.SpawnPoints = scene.Spawns;
  map.EnergySpawnLocations.clear();
  for (Position hole : scene.Holes) map.SetTile(hole, TileType::Hole);
  return map;
}

}  // namespace

const std::vector<SpellPreviewScenario>& SpellPreviewScenarios::GetAll(base::Name championId,
                                                                       base::Name spellId) const {
  // Static, because a reference is returned and has to outlive the call on a miss too.
  static const std::vector<SpellPreviewScenario> none;
  for (const auto& scenes : _scenes)
    if (scenes[0].PawnId == championId && scenes[0].SpellId == spellId) return scenes;
  return none;
}

const SpellPreviewScenario* SpellPreviewScenarios::Get(base::Name championId, base::Name spellId) const {
  const auto& scenes = GetAll(championId, spellId);
  return scenes.empty() ? nullptr : &scenes[0];
}

std::vector<const SpellPreviewScenario*> SpellPreviewScenarios::All() const {
  std::vector<const SpellPreviewScenario*> all;
  for (const auto& scenes : _scenes)
    for (const SpellPreviewScenario& scene : scenes) all.push_back(&scene);
  return all;
}

// The number counts all units of a team in the order of Units, not those of one champion. With C
// narkuss and A1 wakz in team 0 and E1 wakz in team 1, the ids are player1_narkuss_0,
// player1_wakz_1 and player2_wakz_0. Reordering the units therefore changes their ids.
std::map<std::string, base::Name> SpellPreviewScenarios::UnitIds(const SpellPreviewScenario& scene) {
  std::map<std::string, base::Name> ids;
  int ranks[2] = {};
  for (const SpellPreviewUnit& unit : scene.Units)
    ids[unit.Key] =
        PlayerOf(unit).String() + "_" + unit.PawnId.String() + "_" + std::to_string(ranks[unit.Team != 0]++);
  return ids;
}

GameState SpellPreviewScenarios::BuildState(const SpellPreviewScenario& scene, const MapDefinition* baseMap,
                                            const PawnFactory& makePawn) {
  auto ids = UnitIds(scene);
  GameState state;
  state.GameId = "preview";
  state.Phase = GamePhase::Preparation;
  state.Map = BuildMap(scene, baseMap);
  state.MapId = state.Map->MapId;
  state.BoardWidth = state.Map->Width;
  state.BoardHeight = state.Map->Height;
  state.DisablePassiveIncome = true;
  state.Players = {{.Id = "player1", .Name = "Player1", .Energy = StartEnergy, .TeamId = 0, .SlotIndex = 0},
                   {.Id = "player2", .Name = "Player2", .Energy = StartEnergy, .TeamId = 1, .SlotIndex = 1}};
  for (const SpellPreviewUnit& unit : scene.Units) {
    std::optional<Pawn> pawn = makePawn(unit.PawnId, PlayerOf(unit), unit.Position);
    // A unit that the factory can't make is left out, but its number stays taken, so the ids of
    // the others still agree with BuildTurn.
    if (!pawn) continue;
    pawn->Id = ids[unit.Key];
    pawn->PlayerId = PlayerOf(unit);
    pawn->Position = unit.Position;
    if (unit.Level != EvolutionLevel::Bronze) pawn->SetStartingLevel(unit.Level);
    // A king stays alive even where the scene calls it dead.
    if (unit.Dead && !pawn->IsKing) pawn->IsAlive = false;
    for (const StatusEffect& effect : unit.Effects) pawn->StatusEffects.push_back(effect);
    state.Pawns.push_back(*pawn);
  }
  // Waits for the end of the loop because it takes the whole list of pawns, and a summon may be
  // listed before its owner.
  SpellExecutor::LinkPlacedSummonsToOwners(state.Pawns);
  state.EnergyPickups = scene.Orbs;
  // A mark whose owner is no unit of the scene is dropped.
  for (const SpellPreviewMark& mark : scene.Marks)
    if (auto owner = ids.find(mark.OwnerUnit); owner != ids.end())
      state.BombMarks.push_back({owner->second, mark.Position});
  TurnResolver::EnsurePassiveSpellEffects(state);
  return state;
}

std::pair<PlayerActions, PlayerActions> SpellPreviewScenarios::BuildTurn(const SpellPreviewScenario& scene, int turn) {
  std::pair<PlayerActions, PlayerActions> plans{{"player1", {}}, {"player2", {}}};
  // Checked before the cast to an unsigned index, which would make a huge number of a negative
  // turn.
  if (turn < 0 || turn >= static_cast<int>(scene.Turns.size())) return plans;
  auto ids = UnitIds(scene);
  for (const SpellPreviewAction& action : scene.Turns[static_cast<std::size_t>(turn)]) {
    const SpellPreviewUnit* unit = scene.FindUnit(action.Unit);
    // An action of an unknown unit is skipped; going on would make ids[] add an empty id for it.
    if (!unit) continue;
    GameAction planned{.Type = action.Type, .PawnId = ids[action.Unit], .TargetPosition = action.Target};
    if (action.Type == ActionType::CastSpell) planned.SpellId = action.SpellId ? action.SpellId : scene.SpellId;
    // A target unit that the scene doesn't have, or none at all, leaves just the tile as the
    // target.
    if (auto target = ids.find(action.TargetUnit); target != ids.end()) planned.TargetPawnId = target->second;
    (unit->Team == 0 ? plans.first : plans.second).Actions.push_back(planned);
  }
  return plans;
}

}  // namespace core
