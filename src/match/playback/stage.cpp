/*
 * Answers where pawns and tiles are, and creates, tracks and removes what is shown for a while.
 * Without a board the lookups give null, no position or fixed values. Objects handed to
 * TrackForCleanup can be cut short by DestroyTimedObjects; in replay mode, what ReplayInstantiate
 * makes also hangs under one parent, which CleanupReplayVFX empties.
 */
#include "match/playback/stage.h"

#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_maker.h"

namespace match::playback {

const content::SpellSO* SpellOf(Name spellId) { return content::Get().pawns.GetSpellSOById(spellId); }

BoardRenderer* Stage::board() const { return settings.boardRenderer.Get(); }

const MatchInfo& Stage::match() const { return board() ? board()->match() : MatchInfo::None(); }

GameState* Stage::StateBefore() const { return stateBeforeOverride ? stateBeforeOverride : match().StateBeforeTurn(); }

const GameState* Stage::StateAfter() const {
  return stateAfterOverride ? stateAfterOverride : match().StateAfterTurn();
}

const Pawn* Stage::FindPawn(Name pawnId) const {
  for (const GameState* state : {static_cast<const GameState*>(StateBefore()), StateAfter()})
    if (const Pawn* pawn = state ? state->FindPawn(pawnId) : nullptr) return pawn;
  return nullptr;
}

Object* Stage::PawnObject(Name pawnId) const { return board() ? board()->pawns().GetPawnObject(pawnId) : nullptr; }

std::optional<Position> Stage::TileOf(Name pawnId) const {
  Object* pawn = PawnObject(pawnId);
  if (!pawn) return std::nullopt;
  // If there is an object there is a board too, since PawnObject gives none without one.
  return board()->grid().WorldToGrid(pawn->transform().Position());
}

Vec3 Stage::PlaceOf(Position tile) const { return board() ? board()->grid().GridToWorld(tile) : Vec3(); }

int Stage::OrderAt(Position tile) const { return board() ? board()->grid().GetPawnSortingOrder(tile) : 1000; }

Object* Stage::ReplayInstantiate(Ref<engine::Template> source, Vec3 place) {
  Object* made = source ? engine::Spawn(source) : nullptr;
  if (!made) return nullptr;
  made->transform().SetPosition(place);
  // Keep::World holds the object at the place just set, wherever the parent stands.
  if (isReplay && _replayParent) made->SetParent(_replayParent.Get(), Object::Keep::World);
  return made;
}

void Stage::TrackForCleanup(Object& object) {
  // References to objects that are gone are swept out only when the list would have to grow, which
  // spares a search on most calls.
  if (_timed.size() == _timed.capacity()) std::erase_if(_timed, [](Ref<Object> timed) { return !timed; });
  _timed.push_back(object);
}

Object* Stage::SpawnOneShotAt(Ref<engine::Template> source, Position tile, float lifetime, int sortOffset) {
  Object* made = board() ? ReplayInstantiate(source, PlaceOf(tile)) : nullptr;
  if (!made) return nullptr;
  SetRenderersOrder(made, OrderAt(tile) + sortOffset);
  TrackForCleanup(*made);
  if (lifetime > 0) engine::DestroyAfter(made, lifetime);
  return made;
}

void Stage::SetReplayMode(bool enabled) {
  isReplay = enabled;
  if (!enabled) return;
  if (!_replayParent) _replayParent = world().Create("ReplayVFX");
  _replayParent->SetActive(true);
}

void Stage::DestroyTimedObjects() {
  // The list is emptied before the first object is destroyed, so a later call doesn't meet the
  // same objects again.
  for (Ref<Object> object : std::exchange(_timed, {})) engine::Destroy(object);
}

void Stage::CleanupReplayVFX() {
  if (_replayParent) _replayParent->ClearChildren();
}

Sequence WaitForAll(std::vector<engine::SequenceHandle> running) {
  // Waiting in turn is enough because they all run already: 1, 3 and 2 seconds take 3 together.
  for (engine::SequenceHandle& sequence : running) co_await sequence;
}

}  // namespace match::playback
