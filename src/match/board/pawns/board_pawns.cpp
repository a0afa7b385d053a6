/*
 * Keeps one entry for each pawn on the board and the object that shows it. Spawning fills an
 * entry; turning, evolving and planned moves go through Replace, which destroys the object, has
 * the maker build another and carries over what the caller's flags name. The entry outlives its
 * objects, so facing, tint and planned tile are kept there. While a turn is played, position and
 * sorting are updated separately, without a new object.
 */
#include "match/board/pawns/board_pawns.h"

#include <algorithm>

#include "match/board/pawns/champion.h"
#include "match/board/pawns/pawn_figure.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {

BoardPawns::BoardPawns(const PawnMaker& maker, const BoardSides& sides) : _maker(maker), _sides(sides) {}

// The pointer leads into the vector, so don't hold it across a call that spawns, removes or clears
// pawns.
BoardPawn* BoardPawns::Find(Name pawnId) {
  auto found = std::ranges::find_if(_pawns, [pawnId](const BoardPawn& pawn) { return pawn.data.Id == pawnId; });
  return found == _pawns.end() ? nullptr : &*found;
}

Object* BoardPawns::GetPawnObject(Name pawnId) {
  BoardPawn* pawn = Find(pawnId);
  return pawn ? pawn->object.Get() : nullptr;
}

// Pawns already shown are made anew. Entries of pawns that the state no longer lists as living
// stay until Remove or Clear takes them.
void BoardPawns::Render(const GameState& state) {
  for (const Pawn& pawn : state.LivingPawns()) {
    if (pawn.Position.IsNone()) continue;
    Object& object = SpawnPawnAtPosition(pawn, pawn.Position);
    // The facing can be looked up here because spawning has just set it.
    if (pawn.HasEffect(StatusEffectType::Invisibility) && _sides.IsViewer(pawn.PlayerId))
      PawnFigure(object).ShowInvisibleIdle(GetPawnFacing(pawn.Id));
  }
}

void BoardPawns::Clear() {
  for (BoardPawn& pawn : _pawns) engine::Destroy(pawn.object);
  _pawns.clear();
}

// --- objects that come and go -----------------------------------------------------------------------------------

Object& BoardPawns::SpawnPawnAtPosition(const Pawn& pawn, Position tile) {
  BoardPawn* entry = Find(pawn.Id);
  // A pawn that is here already keeps its entry, so an id never gets a second one.
  if (!entry) entry = &_pawns.emplace_back();
  engine::Destroy(entry->object);
  entry->data = pawn;
  entry->data.Position = tile;  // its state may know it elsewhere already, or not yet
  // A new spawn ends any plan; otherwise Tile() would go on naming the planned tile.
  entry->plannedTile.reset();
  entry->facing = _sides.GetDefaultFacing(pawn.PlayerId);
  entry->object = _maker.CreatePawnObject(pawn, tile, entry->facing);
  return *entry->object;
}

void BoardPawns::Remove(Name pawnId) {
  // The object is destroyed while its entry is still there to name it.
  std::erase_if(_pawns, [pawnId](const BoardPawn& pawn) {
    if (pawn.data.Id != pawnId) return false;
    engine::Destroy(pawn.object);
    return true;
  });
}

// Does nothing for an entry without an object. The new object stands on Tile(), which is the
// planned tile if there is one, so callers set or reset the plan first.
void BoardPawns::Replace(BoardPawn& pawn, FacingDirection facing, unsigned kept) {
  if (!pawn.object) return;
  // Scale and running animation have to be read before the old object is destroyed.
  Vec3 scale = pawn.object->transform().LocalScale();
  std::optional<RunningStateAnim> running = PawnFigure(pawn.object).Running();
  engine::Destroy(pawn.object);
  pawn.object = _maker.CreatePawnObject(pawn.data, pawn.Tile(), facing);
  pawn.facing = facing;
  PawnFigure figure(pawn.object);
  if (kept & Scale) pawn.object->transform().SetLocalScale(scale);
  // Within this class Tint is the flag, so the function needs its namespace. A tint equal to
  // Color{} means none, and the object stays as it was made.
  if (kept & Tint && pawn.tint != Color{}) match::Tint(*pawn.object, pawn.tint);
  if (pawn.data.HasEffect(StatusEffectType::Invisibility)) figure.ShowInvisibleIdle(facing);
  // Comes after the invisible idle, so that a running animation is taken up last.
  if (kept & Motion && running) figure.Continue(*running);
  // Outline copies nothing itself: it tells listeners of the new object, once all else has been
  // carried over.
  if (kept & Outline) replaced.Raise(pawn);
}

void BoardPawns::RefreshPawnVisual(Name pawnId, EvolutionLevel level) {
  BoardPawn* pawn = Find(pawnId);
  if (!pawn) return;
  pawn->data.Level = level;
  // Scale and motion are left out, so the new level starts with the size and animation that its
  // maker gives it.
  Replace(*pawn, pawn->facing, Tint | Outline);
}

void BoardPawns::UpdatePawnFacing(Name pawnId, FacingDirection facing) {
  BoardPawn* pawn = Find(pawnId);
  // With the facing unchanged the object stays, and so do pointers to it.
  if (pawn && pawn->facing != facing) Replace(*pawn, facing, Scale | Motion | Tint | Outline);
}

void BoardPawns::ResetPawnFacing(Name pawnId) {
  if (BoardPawn* pawn = Find(pawnId)) UpdatePawnFacing(pawnId, _sides.GetDefaultFacing(pawn->data.PlayerId));
}

// --- planned moves ----------------------------------------------------------------------------------------------

void BoardPawns::ShowAt(Name pawnId, Position tile, FacingDirection facing) {
  BoardPawn* pawn = Find(pawnId);
  if (!pawn) return;
  pawn->plannedTile = tile;
  // Tint isn't carried over: the entry remembers it, but the object on the planned tile is made
  // without it. The real position in data stays untouched.
  Replace(*pawn, facing, Scale | Motion | Outline);
}

void BoardPawns::PutBack(Name pawnId) {
  BoardPawn* pawn = Find(pawnId);
  // Without a plan there is nothing to undo, and the object isn't replaced.
  if (!pawn || !pawn->plannedTile) return;
  pawn->plannedTile.reset();
  Replace(*pawn, _sides.GetDefaultFacing(pawn->data.PlayerId), Scale | Outline);
}

void BoardPawns::PutAllBack() {
  for (BoardPawn& pawn : _pawns) {
    pawn.tint = {};  // what is tinted stays so until its object is replaced
    if (!pawn.plannedTile) continue;
    pawn.plannedTile.reset();
    // Without Outline, so replaced isn't raised for these pawns, unlike in PutBack.
    Replace(pawn, _sides.GetDefaultFacing(pawn.data.PlayerId), Scale);
  }
}

// --- while a turn is played -------------------------------------------------------------------------------------

void BoardPawns::UpdatePawnPosition(Name pawnId, Position tile) {
  // Changes the shown data only. A planned tile, if still set, goes on deciding what Tile()
  // returns.
  if (BoardPawn* pawn = Find(pawnId)) pawn->data.Position = tile;
}

void BoardPawns::UpdatePawnSortingOrder(Name pawnId, Position tile) {
  if (Object* object = GetPawnObject(pawnId)) _maker.Sort(*object, tile);
}

// --- looks ------------------------------------------------------------------------------------------------------

void BoardPawns::TintPawn(Name pawnId, Color color) {
  BoardPawn* pawn = Find(pawnId);
  if (!pawn) return;
  // Remembered even without an object, so that a later Replace with Tint can apply it.
  pawn->tint = color;
  if (pawn->object) match::Tint(*pawn->object, color);
}

void BoardPawns::SetAllVisible(bool visible) {
  for (BoardPawn& pawn : _pawns) engine::SetActive(pawn.object, visible);
}

// Ownership is read from the pawn's id here, not from its PlayerId.
void BoardPawns::SetPlayerPawnsVisible(Name playerId, bool visible, bool withoutKings) {
  for (BoardPawn& pawn : _pawns)
    if (core::OwnerOf(pawn.data.Id) == playerId && !(withoutKings && pawn.data.IsKing))
      engine::SetActive(pawn.object, visible);
}

// --- questions --------------------------------------------------------------------------------------------------

FacingDirection BoardPawns::GetPawnFacing(Name pawnId) {
  const BoardPawn* pawn = Find(pawnId);
  return pawn ? pawn->facing : FacingDirection::South;
}

bool BoardPawns::IsPawnKing(Name pawnId) {
  const BoardPawn* pawn = Find(pawnId);
  return pawn && pawn->data.IsKing;
}

// Allies count as enemies here.
bool BoardPawns::ArePawnsEnemies(Name a, Name b) {
  // If either pawn isn't here the answer is no, so callers can't tell that from two pawns of one
  // player.
  const BoardPawn *first = Find(a), *second = Find(b);
  return first && second && first->data.PlayerId != second->data.PlayerId;
}

// Goes by Tile(), so a pawn that plans to move is found where it is shown and not where it came
// from. An empty excludedPlayer leaves nobody out.
std::vector<BoardPawns::PawnOnTile> BoardPawns::GetPawnIdsAtPositions(std::span<const Position> tiles,
                                                                      Name excludedPlayer) {
  std::vector<PawnOnTile> found;
  for (const BoardPawn& pawn : _pawns)
    if (pawn.data.IsAlive && (!excludedPlayer || pawn.data.PlayerId != excludedPlayer) &&
        std::ranges::find(tiles, pawn.Tile()) != tiles.end())
      found.push_back({pawn.data.Id, pawn.Tile(), pawn.object});
  return found;
}

// Gives the position in data, even for a pawn shown on a planned tile.
std::vector<BoardPawns::PawnOnTile> BoardPawns::GetPlayerNonKingPawns(Name playerId) {
  std::vector<PawnOnTile> found;
  for (const BoardPawn& pawn : _pawns)
    if (pawn.object && !pawn.data.IsKing && core::OwnerOf(pawn.data.Id) == playerId)
      found.push_back({pawn.data.Id, pawn.data.Position, pawn.object});
  return found;
}

Object* BoardPawns::GetKingObject(Name playerId) {
  for (const BoardPawn& pawn : _pawns)
    if (pawn.data.IsKing && core::OwnerOf(pawn.data.Id) == playerId) return pawn.object.Get();
  return nullptr;
}

std::optional<Position> BoardPawns::GetKingPosition(Name playerId) {
  for (const BoardPawn& pawn : _pawns)
    if (pawn.data.IsKing && pawn.data.PlayerId == playerId) return pawn.data.Position;
  return std::nullopt;
}

// With a state its alliances decide who is an enemy; without one every other player is. Of two
// kings equally far away the first in the list stays, as only a smaller distance replaces it.
std::optional<Position> BoardPawns::GetNearestEnemyKingPosition(Name playerId, Position from) {
  const GameState* state = _sides.match().CurrentState();
  std::optional<Position> nearest;
  for (const BoardPawn& pawn : _pawns) {
    if (!pawn.data.IsKing || !pawn.data.IsAlive) continue;
    bool isEnemy = state ? state->AreEnemies(pawn.data.PlayerId, playerId) : pawn.data.PlayerId != playerId;
    if (isEnemy && (!nearest || from.DistanceTo(pawn.data.Position) < from.DistanceTo(*nearest)))
      nearest = pawn.data.Position;
  }
  return nearest;
}

}  // namespace match
