/*
 * Plans a turn by chance, with a few preferences. GenerateActions sorts the living pawns into own
 * and enemy ones, shuffles its own and lets the first few act one after another: each picks a
 * destination, then evolves or else tries its spells. Every action is offered to the planner,
 * whose verdict steers the next step, and the planner's pending actions are the answer. Enemies
 * are taken to stand where the given state has them.
 */
#include "core/ai/simple_ai.h"

#include "core/ai/judging.h"
#include "core/model/spell.h"
#include "core/rules/action_validator.h"
#include "core/rules/path_finder.h"

namespace core {
namespace {

constexpr std::size_t actingPawns = 3;

bool IsWorthCasting(const GameState& state, const Pawn& pawn, const Spell& spell) {
  if (spell.IsPassive) return false;
  if (spell.DisplacementMode == DisplacementMode::SendToSpawn && !SimpleAI::HasEnemySpawnPoints(state, pawn.PlayerId))
    return false;
  // A spell that strips an effect from its caster is worth it from a value of 3; at 2 it is held
  // back.
  return !spell.RemovesEffectOnSelf || pawn.GetEffectValue(*spell.RemovesEffectOnSelf) > 2;
}

}  // namespace

PlayerActions SimpleAI::GenerateActions(const GameState& state, base::Name playerId, IActionServer& planner) {
  planner.Reset(playerId);
  planner.SetGameState(&state);
  Turn turn{state, planner, {}, nullptr};
  std::vector<const Pawn*> own;
  for (const Pawn& pawn : state.LivingPawns()) {
    if (pawn.PlayerId == playerId) own.push_back(&pawn);
    if (pawn.PlayerId == playerId && pawn.IsKing && !turn.king) turn.king = &pawn;
    if (state.AreEnemies(pawn.PlayerId, playerId)) turn.enemies.push_back(&pawn);
  }
  // Without a living enemy no pawn acts. The shuffle decides which three of a larger team do.
  if (!turn.enemies.empty()) {
    _random.Shuffle(own);
    for (std::size_t i = 0; i < std::min(own.size(), actingPawns); ++i) PlanPawn(turn, *own[i]);
  }
  return *planner.GetPendingActions();
}

// A refused move leaves the start at the old tile, so spells are aimed from where the plan really
// puts the pawn. A pawn that evolves casts nothing.
void SimpleAI::PlanPawn(const Turn& turn, const Pawn& pawn) {
  Position from = pawn.Position, destination = ChooseDestination(turn, pawn);
  if (destination != from &&
      IsAccepted(turn.planner, {.Type = ActionType::Move, .PawnId = pawn.Id, .TargetPosition = destination}))
    from = destination;
  if (!TryEvolve(turn, pawn)) CastSomething(turn, pawn, from);
}

// The first tile with a pickup wins outright, then a random beatable enemy, then a random tile.
// Beatable means strictly weaker: a score of 5 beats 4 but not 5, though the tile of an equal
// enemy, if it can be moved to, may still come up in the last draw.
Position SimpleAI::ChooseDestination(const Turn& turn, const Pawn& pawn) {
  TileSet reached = PathFinder::GetMoveTiles(turn.state, pawn);
  std::vector<Position> tiles(reached.begin(), reached.end()), beatable;
  for (Position tile : tiles) {
    if (HasPickup(turn.state, tile)) return tile;
    auto enemy = std::ranges::find(turn.enemies, tile, &Pawn::Position);
    if (enemy != turn.enemies.end() && (*enemy)->DuelScore < pawn.DuelScore) beatable.push_back(tile);
  }
  if (!beatable.empty()) return _random.Pick(beatable);
  return tiles.empty() ? pawn.Position : _random.Pick(tiles);
}

// The king is the one who acts and the pawn is only the target, so a living king is needed. Pawns
// that have a spell with EvolvesOnCast are not evolved this way.
bool SimpleAI::TryEvolve(const Turn& turn, const Pawn& pawn) {
  bool canEvolve = !pawn.IsKing && turn.king && pawn.Level < EvolutionLevel::Gold &&
                   std::ranges::none_of(pawn.Spells, &Spell::EvolvesOnCast);
  return canEvolve &&
         IsAccepted(turn.planner, {.Type = ActionType::Evolve, .PawnId = turn.king->Id, .TargetPawnId = pawn.Id});
}

// At most one spell is cast: the first in shuffled order that finds a target and is accepted.
void SimpleAI::CastSomething(const Turn& turn, const Pawn& pawn, Position from) {
  std::vector<const Spell*> spells;
  for (const Spell& spell : pawn.AvailableSpells())
    if (IsWorthCasting(turn.state, pawn, spell)) spells.push_back(&spell);
  _random.Shuffle(spells);
  for (const Spell* spell : spells) {
    std::optional<Position> target = ChooseTarget(turn, *spell, from);
    if (target &&
        IsAccepted(turn.planner,
                   {.Type = ActionType::CastSpell, .PawnId = pawn.Id, .TargetPosition = *target, .SpellId = spell->Id}))
      return;
  }
}

std::optional<Position> SimpleAI::ChooseTarget(const Turn& turn, const Spell& spell, Position from) {
  if (spell.SelfTarget) return from;
  std::vector<Position> tiles;
  for (const Pawn* enemy : turn.enemies)
    if (ActionValidator::IsWithinSpellRange(spell, from, enemy->Position)) tiles.push_back(enemy->Position);
  if (tiles.empty())
    tiles = GetPositionsInRange(from, spell.Range, spell.MinRange, turn.state, spell.CanTargetNonWalkable);
  return tiles.empty() ? std::nullopt : std::optional(_random.Pick(tiles));
}

// Distance is the sum of both axes: range 2 with minRange 1 gives 4 + 8 = 12 tiles on an open
// board, and minRange 0 adds the origin.
std::vector<Position> SimpleAI::GetPositionsInRange(Position origin, int range, int minRange, const GameState& state,
                                                    bool canTargetNonWalkable) {
  std::vector<Position> tiles;
  int reach = std::min(range, maxBoardSide);
  for (int x = -reach; x <= reach; ++x)
    for (int y = -reach; y <= reach; ++y) {
      Position tile = origin + Position{x, y};
      int distance = std::abs(x) + std::abs(y);
      bool isOpen = canTargetNonWalkable ? state.IsInBounds(tile) : state.IsValidPosition(tile);
      if (distance >= minRange && distance <= range && isOpen) tiles.push_back(tile);
    }
  return tiles;
}

bool SimpleAI::HasEnemySpawnPoints(const GameState& state, base::Name playerId) {
  return state.Map && std::ranges::any_of(state.Players, [&](const Player& player) {
           return state.AreEnemies(player.Id, playerId) && !state.Map->GetTeamSpawnPoints(player.SlotIndex).empty();
         });
}

}  // namespace core
