// Spells that move other pawns: hooks, sending home, swaps.
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/rules/list_sort.h"
#include "core/rules/spells.h"

namespace core {
namespace {

using Enemies = base::SmallList<Pawn*, 12>;

// Who is moved is seen, and does no more this turn. That holds even when there was nowhere to go.
void MoveTarget(SpellCast& cast, Pawn& pawn, Position to) {
  // Kept before the move: the reveal names the tile that the pawn leaves, and the displacement
  // event needs both ends.
  Position from = pawn.Position;
  if (pawn.RemoveEffects(StatusEffectType::Invisibility))
    cast.Emit([&] { return RevealEvent{.PawnId = pawn.Id, .Position = from, .Reason = "displacement"}; });
  pawn.Position = to;
  cast.Emit(
      [&] {
        return DisplacementEvent{
            .CasterId = cast.caster.Id, .TargetPawnId = pawn.Id, .SpellId = cast.spell.Id, .From = from, .To = to};
      },
      {.displaced = &pawn});
}

// --- hooks ----------------------------------------------------------------------------------------------

void ExecuteHookInDirection(SpellCast& cast, Position direction) {
  auto scan = SpellExecutor::ScanHook(cast.State(), cast.caster, cast.spell, direction);
  if (!scan.hit) return;
  auto landing = SpellExecutor::FindPullLandingPosition(cast.State(), cast.caster, *scan.hit, direction);
  // Without a landing the pawn is "moved" to its own tile, so the event is still emitted, with
  // equal ends.
  MoveTarget(cast, cast.State().RequirePawn(scan.hit->Id), landing.value_or(scan.hit->Position));
}

// Directions are played one after the other, and each scan sees the board as the pull before left
// it. The simultaneous variant scans all of them first.
void ExecutePullDisplacement(SpellCast& cast) {
  for (Position direction : SpellExecutor::HookDirections(cast.caster, cast.spell, cast.target))
    ExecuteHookInDirection(cast, direction);
}

// --- sending home ---------------------------------------------------------------------------------------

std::optional<int> SeatOf(const GameState& state, const Pawn& pawn) {
  // A pawn whose player is unknown or has a negative slot has no seat, and so no spawns of its
  // own.
  const Player* player = state.GetPlayer(pawn.PlayerId);
  return player && player->SlotIndex >= 0 ? std::optional(player->SlotIndex) : std::nullopt;
}

bool IsOnTeamSpawn(const GameState& state, const Pawn& pawn) {
  auto seat = SeatOf(state, pawn);
  if (!state.Map || !seat) return false;
  return std::ranges::any_of(state.Map->SpawnPoints, [&](const SpawnPoint& spawn) {
    return spawn.TeamIndex == *seat && spawn.Position == pawn.Position;
  });
}

// A spawn that an enemy holds will do.
std::optional<Position> FindClosestFreeSpawn(const Turn& turn, const Pawn& displaced) {
  const GameState& state = turn.state;
  auto log = [&](const auto&... parts) { turn.log("[FindClosestFreeSpawn] ", displaced.Id, ": ", parts...); };
  if (!state.Map) return log("state.Map is null!"), std::nullopt;
  auto seat = SeatOf(state, displaced);
  if (!seat) return log("player not found in state.Players!"), std::nullopt;

  std::size_t seatSpawns = 0;
  std::optional<Position> closest;
  for (const SpawnPoint& spawn : state.Map->SpawnPoints) {
    if (spawn.TeamIndex != *seat) continue;
    // Counts the held spawns too; it serves only the log.
    ++seatSpawns;
    const Pawn* holder = state.GetPawnAt(spawn.Position);
    // Pawns sent earlier stand on their spawns by now, so several allies sent by one spell spread
    // over different spawns.
    if (holder && state.AreAllies(holder->PlayerId, displaced.PlayerId)) continue;
    // Strictly nearer, so among equally distant spawns the first in the map's list wins.
    if (!closest || spawn.Position.DistanceTo(displaced.Position) < closest->DistanceTo(displaced.Position))
      closest = spawn.Position;
  }
  log("teamIndex=", *seat, ", teamSpawns=", seatSpawns, ", totalSpawnPoints=", state.Map->SpawnPoints.size());
  return closest;
}

// Nearest to the caster first.
Enemies FindEnemiesToSend(const SpellCast& cast) {
  Enemies enemies;
  for (Position tile : cast.area)
    for (Pawn& pawn : cast.State().GetPawnsAt(tile))
      if (!cast.IsAlly(pawn)) enemies.push_back(&pawn);
  // The order decides who gets which spawn: each pawn sent takes one away from those after it.
  // Distances are those before anybody is sent.
  ListSort(std::span(enemies), [&](const Pawn* pawn) { return pawn->Position.DistanceTo(cast.caster.Position); });
  return enemies;
}

// False when all spawns are taken.
bool SendToSpawn(SpellCast& cast, Pawn& enemy) {
  auto spawn = FindClosestFreeSpawn(cast.turn, enemy);
  if (spawn) MoveTarget(cast, enemy, *spawn);
  return spawn.has_value();
}

void ExecuteSendToSpawnDisplacement(SpellCast& cast) {
  const GameState& state = cast.State();
  auto log = [&](const auto&... parts) { cast.turn.log("[SendToSpawn] ", parts...); };
  log(cast.caster.Id, " casting ", cast.spell.Id, " at (", cast.target.X, ",", cast.target.Y,
      "), Map=", static_cast<bool>(state.Map),
      ", MapSpawnPoints=", state.Map ? std::to_string(state.Map->SpawnPoints.size()) : "");
  log("AoE: ", cast.area.size(), " valid tiles");
  Enemies enemies = FindEnemiesToSend(cast);
  log("Found ", enemies.size(), " enemies in AoE");
  for (Pawn* enemy : enemies) {
    // A pawn already on one of its own spawns is neither revealed nor moved, and no event tells of
    // it.
    if (IsOnTeamSpawn(state, *enemy)) log(enemy->Id, " already on team spawn, skipping");
    else if (!SendToSpawn(cast, *enemy)) log(enemy->Id, " no free spawn found!");
  }
}

// --- several at once ------------------------------------------------------------------------------------

struct Hook {
  // One direction of one hook spell. The scan is filled in when the hook is made; the landing
  // stays empty until clashes are settled, and remains so for hooks that clash or hit nobody.
  SpellCast* cast;
  Position direction;
  SpellExecutor::HookScan scan;
  std::optional<Position> landing;
  bool hasClashed = false;

  // Tiles flown: up to the pawn that is hit, or else as far as length and board edge allow.
  int Reach() const { return scan.hit ? scan.hitDistance : scan.reach; }
};
using Hooks = base::SmallList<Hook, 4>;

// How far apart two hooks that fly at each other start, when both get to the middle.
std::optional<int> GapOfClash(const Hook& a, const Hook& b) {
  const Pawn &first = a.cast->caster, &second = b.cast->caster;
  // Only hooks of two different casts clash, between casters who aren't allies, and only when
  // their directions cancel out.
  if (a.cast == b.cast || a.cast->IsAlly(second) || a.direction + b.direction != Position{}) return std::nullopt;
  Position way = second.Position - first.Position;
  // The way to the other caster measured along the flight of the first hook; it is negative when
  // that caster stands behind. From (2,5) flying (1,0) towards a caster at (7,5) the way is (5,0)
  // and the gap 5.
  int gap = a.direction.X * way.X + a.direction.Y * way.Y;
  bool isOnLine = way == Position{a.direction.X * gap, a.direction.Y * gap};
  // Both must cover half the gap, doubled here to stay in whole numbers. For a gap of 5 a reach of
  // 3 is enough (6 >= 5) and 2 is not (4 < 5). A pawn hit on the way shortens the reach and can so
  // prevent the clash.
  bool meet = gap >= 1 && isOnLine && 2 * a.Reach() >= gap && 2 * b.Reach() >= gap;
  return meet ? std::optional(gap) : std::nullopt;
}

// Called once for each side, so a clash gives two events, each seen from its own caster. A gap of
// 5 gives a meeting distance of 2.5, between two tiles.
void TellClash(Hook& hook, const Hook& other, int gap) {
  hook.hasClashed = true;
  hook.cast->Emit([&] {
    return HookClashEvent{.CasterId = hook.cast->caster.Id,
                          .SpellId = hook.cast->spell.Id,
                          .OtherCasterId = other.cast->caster.Id,
                          .From = hook.cast->caster.Position,
                          .Direction = hook.direction,
                          .MeetDistance = gap / 2.0};
  });
}

void ClashHooks(std::span<Hook> hooks) {
  // Each pair is looked at once. A hook that has clashed is still compared with the rest, so it
  // may tell of more than one clash.
  for (std::size_t a = 0; a < hooks.size(); ++a)
    for (std::size_t b = a + 1; b < hooks.size(); ++b)
      if (auto gap = GapOfClash(hooks[a], hooks[b])) {
        TellClash(hooks[a], hooks[b], *gap);
        TellClash(hooks[b], hooks[a], *gap);
      }
}

// The first hook gets the pawn. It stays where it is when one of its allies was pulled to its landing before.
void PullTargets(GameState& state, std::span<Hook> hooks) {
  PawnSet pulled;
  for (Hook& hook : hooks) {
    // A clashed hook pulls nobody, and it doesn't claim its target: another hook may still get
    // that pawn.
    if (hook.hasClashed || !hook.scan.hit || pulled.Contains(hook.scan.hit->Id)) continue;
    Pawn& target = state.RequirePawn(hook.scan.hit->Id);
    pulled.Add(target.Id);
    // Landings were chosen on the unmoved board, so this looks again at who stands there now. Only
    // allies of the target block; an enemy of it there is accepted.
    if (hook.landing)
      for (const Pawn& pawn : state.GetPawnsAt(*hook.landing))
        if (&pawn != &target && state.AreAllies(pawn.PlayerId, target.PlayerId)) {
          hook.landing.reset();
          break;
        }
    // A pawn whose landing is missing or was withdrawn still goes through MoveTarget, and is
    // revealed and reported like the others.
    MoveTarget(*hook.cast, target, hook.landing.value_or(target.Position));
  }
}

}  // namespace

Position SpellExecutor::GetCardinalDirection(Position from, Position to) {
  // Widened to 64 bits so that the subtraction can't overflow for far apart coordinates.
  std::int64_t dx = to.X - std::int64_t{from.X}, dy = to.Y - std::int64_t{from.Y};
  // The longer axis wins and a tie goes to the vertical one: an offset of (4,-3) gives (1,0), but
  // (3,-3) gives (0,-1). The same tile gives (0,1), so the result is never a zero step.
  if (std::abs(dy) < std::abs(dx)) return {dx > 0 ? 1 : -1, 0};
  return {0, dy >= 0 ? 1 : -1};
}

// A self-targeted cross throws a hook in each of the listed directions and ignores the target.
// Other hooks fly once, towards it.
Tiles SpellExecutor::HookDirections(const Pawn& caster, const Spell& spell, Position target) {
  if (spell.SelfTarget && spell.Shape == SpellShape::Cross) return Tiles(std::begin(directions), std::end(directions));
  return {GetCardinalDirection(caster.Position, target)};
}

// The size of the shape takes precedence over the range, but only when it is above 0.
int SpellExecutor::GetHookScanLength(const Spell& spell) {
  if (spell.Shape == SpellShape::Cross && spell.AreaWidth > 0) return spell.AreaWidth;
  if (spell.Shape == SpellShape::Line && spell.AreaHeight > 0) return spell.AreaHeight;
  return spell.Range;
}

SpellExecutor::HookScan SpellExecutor::ScanHook(const GameState& state, const Pawn& caster, const Spell& spell,
                                                Position direction) {
  HookScan scan;
  int length = GetHookScanLength(spell);
  Position tile = caster.Position;
  for (int step = 1; step <= length; ++step) {
    tile = tile + direction;
    if (!state.IsInBounds(tile)) break;  // holes don't stop a hook
    scan.reach = step;
    // The first enemy ends the flight; allies of the caster are flown over. Distance and reach are
    // then the same step.
    for (const Pawn& pawn : state.GetPawnsAt(tile))
      if (state.AreEnemies(caster.PlayerId, pawn.PlayerId)) return {&pawn, step, step};
  }
  return scan;
}

std::optional<Position> SpellExecutor::FindPullLandingPosition(const GameState& state, const Pawn& caster,
                                                               const Pawn& target, Position direction) {
  int distance = target.Position.DistanceTo(caster.Position);
  Position tile = caster.Position;
  // Tries tiles from the caster outwards, so the pawn lands as close as it can. With the caster at
  // (1,1) and the target at (4,1) these are (2,1), (3,1) and last the target's own tile. Invalid
  // tiles and those held by others than the caster's allies are passed over.
  for (int step = 1; step <= distance; ++step) {
    tile = tile + direction;
    if (!state.IsValidPosition(tile)) continue;
    const Pawn* holder = state.GetPawnAt(tile);
    if (!holder || state.AreAllies(holder->PlayerId, caster.PlayerId)) return tile;  // on an ally they will duel
  }
  return std::nullopt;
}

void ExecuteDisplacementSpell(SpellCast& cast) {
  // Fixed before anybody moves; sending home picks its enemies from this area.
  cast.area = GetValidTiles(cast.State(), cast.spell, cast.caster.Position, cast.target);
  switch (cast.spell.DisplacementMode) {
    case DisplacementMode::Pull: return ExecutePullDisplacement(cast);
    case DisplacementMode::SendToSpawn: return ExecuteSendToSpawnDisplacement(cast);
  }
}

// Everybody aims at the board as it is before anybody moves.
void ExecuteDisplacementsSimultaneous(std::span<SpellCast*> casts) {
  if (casts.empty()) return;
  // The state of the first cast serves for all, so the casts must belong to the same turn.
  GameState& state = casts[0]->State();
  Hooks hooks;
  std::vector<std::pair<SpellCast*, Enemies>> sent;
  for (SpellCast* cast : casts) {
    cast->area = GetValidTiles(state, cast->spell, cast->caster.Position, cast->target);
    switch (cast->spell.DisplacementMode) {
      case DisplacementMode::Pull:
        // Hooks are queued in the order of the casts, which later decides who gets a pawn that
        // several have hit.
        for (Position direction : SpellExecutor::HookDirections(cast->caster, cast->spell, cast->target))
          hooks.push_back({cast, direction, SpellExecutor::ScanHook(state, cast->caster, cast->spell, direction)});
        break;
      case DisplacementMode::SendToSpawn: sent.emplace_back(cast, FindEnemiesToSend(*cast)); break;
    }
  }
  // Clashes come first, because hooks that clash need no landing. All landings are then chosen
  // before the first pull, so no hook aims at a board that another has changed.
  ClashHooks(hooks);
  for (Hook& hook : hooks)
    if (hook.scan.hit && !hook.hasClashed)
      hook.landing = SpellExecutor::FindPullLandingPosition(state, hook.cast->caster, *hook.scan.hit, hook.direction);
  PullTargets(state, hooks);
  // Sending home comes after the pulls, with the enemies found before them but their present
  // positions. A pawn that one cast has sent home stands on its spawn by then, so a second cast
  // leaves it alone.
  for (auto& [cast, enemies] : sent)
    for (Pawn* enemy : enemies)
      if (enemy->IsAlive && !IsOnTeamSpawn(state, *enemy)) SendToSpawn(*cast, *enemy);
}

void ExecuteSwapSpell(SpellCast& cast) {
  GameState& state = cast.State();
  Pawn& caster = cast.caster;
  Pawn* swapped = nullptr;  // allies first
  for (Pawn& pawn : state.GetPawnsAt(cast.target)) {
    if (&pawn == &caster) continue;
    if (cast.IsAlly(pawn)) {
      swapped = &pawn;
      break;
    }
    // The first pawn that is no ally is only kept in reserve: the search goes on, and an ally
    // found later on the tile replaces it.
    if (!swapped && !cast.spell.AllyTargetOnly) swapped = &pawn;
  }
  if (!swapped) return;

  // Nobody may come to stand on an ally.
  auto isHeldByAllyOf = [&](const Pawn& newcomer, Position tile) {
    // The two who swap are left out, as both are leaving their tiles. The check covers both ends
    // before anything is changed, so a refused swap leaves no trace.
    for (const Pawn& pawn : state.GetPawnsAt(tile))
      if (&pawn != &caster && &pawn != swapped && state.AreAllies(pawn.PlayerId, newcomer.PlayerId)) return true;
    return false;
  };
  if (isHeldByAllyOf(caster, swapped->Position) || isHeldByAllyOf(*swapped, caster.Position)) return;

  std::swap(caster.Position, swapped->Position);
  cast.Emit([&] {
    // The positions are already exchanged here, so each pawn's old tile is read from the other
    // one.
    return SwapEvent{.CasterId = caster.Id,
                     .TargetPawnId = swapped->Id,
                     .SpellId = cast.spell.Id,
                     .CasterFrom = swapped->Position,
                     .CasterTo = caster.Position,
                     .TargetFrom = caster.Position,
                     .TargetTo = swapped->Position};
  });
  // Effects meant for the caster itself are not given to the swapped pawn.
  if (!cast.spell.EffectOnSelf)
    for (Spell::Applied applied : cast.spell.AppliedEffects()) AddStatusEffect(cast, *swapped, applied);
}

}  // namespace core
