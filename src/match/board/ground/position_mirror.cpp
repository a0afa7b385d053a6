/*
 * Turns match data by quarter turns between the server's frame and the view. Tiles go through
 * `Turn`, facings through a ring of their own. States and results come in by `Apply`; a plan's
 * targets go out by `ApplyInverse` and can be brought back into the view. The in-place methods
 * overwrite their argument and leave no mark on it, so a second pass over the same object would
 * turn it again.
 */
#include "match/board/ground/position_mirror.h"

#include <algorithm>

#include "core/model/turn_events.h"

namespace match {
namespace {

using core::FacingDirection, core::Position;

// The remainder of a negative number is negative in C++, hence the second step: -1 gives -1, then
// 3, and 5 gives 1.
int QuarterTurns(int steps) { return (steps % 4 + 4) % 4; }

Position Turn(Position position, int steps, int width, int height) {
  return position.IsNone() ? position : Position::Rotate(position, steps, width, height);
}

// Turns every tile that the record names.
template <class Turned>
void TurnTiles(const base::Type& type, void* value, const Turned& turned) {
  // Comes before the record case, so that a tile is turned as a whole and the walk doesn't descend
  // into it.
  if (&type == &base::typeOf<Position>) {
    auto& tile = *static_cast<Position*>(value);
    tile = turned(tile);
  } else if (type.kind == base::Kind::List || type.kind == base::Kind::Optional) {
    for (std::size_t i = 0; i < type.container->size(value); ++i)
      TurnTiles(*type.element, type.container->at(value, i), turned);
  } else if (type.kind == base::Kind::Record) {
    for (const base::Field& field : type.Fields())
      if (!(field.flags & base::Derived)) TurnTiles(*field.type, field.In(value), turned);
  }
}

// `TurnTiles` takes any `Position` in a new event for a tile, without a warning. The count stops
// the build until someone has looked at the event.
static_assert(
    core::AllEvents::size == 37,
    "Does the new event name a direction, or a tile that stays in the server's frame? Then it has its own way to turn");
template <class Turned>
void TurnEvent(core::TurnEvent& event, const Turned& turned) {
  if (event.As<core::EnemyReceivedEvent>()) return;  // its tile stays in the server's frame
  auto* clash = event.As<core::HookClashEvent>();
  // A direction is an offset, not a tile. Turning both of its ends and subtracting cancels the
  // board's size: after a half turn on 10 x 10 tiles, (2, 3) and (3, 3) become (7, 6) and (6, 6),
  // so (1, 0) becomes (-1, 0).
  Position direction = clash ? turned(clash->From + clash->Direction) - turned(clash->From) : Position();
  auto* duel = event.As<core::DuelEvent>();
  bool isOnOneTile = duel && !duel->IsAdjacentDuel;  // then the pawns' own tiles are not set
  Position first = duel ? duel->Pawn1Position : Position(), second = duel ? duel->Pawn2Position : Position();
  // Overwrites the direction and the unset pawn tiles too, so their values are taken before this
  // walk and put back after it.
  TurnTiles(event.DynamicType(), &event, turned);
  if (clash) clash->Direction = direction;
  if (isOnOneTile) duel->Pawn1Position = first, duel->Pawn2Position = second;
}

// Events are shared between the views of a result: each turns its own.
std::shared_ptr<core::TurnEvent> Copy(const core::TurnEvent& event) {
  // Made by its tag, so that the copy has the event's own type and `CopyFields` finds the same
  // fields on both sides.
  auto copy = core::TurnEvent::MakeTagged(event.EventType());
  base::CopyFields(event.DynamicType(), copy.get(), &event);
  return copy;
}

}  // namespace

int PositionMirror::EffectiveRotation() const { return QuarterTurns(RotationSteps + DebugRotationOffset); }

Position PositionMirror::Apply(Position position) const {
  return Turn(position, EffectiveRotation(), BoardWidth, BoardHeight);
}

Position PositionMirror::ApplyInverse(Position position) const {
  // Completes a full turn: 1 is undone by 3. Without rotation this passes 4, so `Position::Rotate`
  // has to accept that as well.
  return Turn(position, 4 - EffectiveRotation(), BoardWidth, BoardHeight);
}

FacingDirection PositionMirror::MirrorFacing(FacingDirection facing) const {
  return RotateFacingBySteps(facing, EffectiveRotation());
}

// For odd steps facings turn the other way round than positions do: boards are made for players who sit opposite.
FacingDirection PositionMirror::RotateFacingBySteps(FacingDirection facing, int steps) {
  using enum FacingDirection;
  // Each step goes one place on: North becomes West after one step and East after three. A facing
  // outside the ring comes back unchanged.
  static constexpr FacingDirection ring[] = {North, West, South, East};
  auto place = std::ranges::find(ring, facing) - std::begin(ring);
  return place < 4 ? ring[(place + QuarterTurns(steps)) % 4] : facing;
}

void PositionMirror::RotateMapDefinitionInPlace(core::MapDefinition& map, int steps) {
  if (QuarterTurns(steps) == 0) return;
  auto turned = [&](Position tile) { return Turn(tile, steps, map.Width, map.Height); };
  if (map.Tiles.size() == static_cast<std::size_t>(map.Width) * static_cast<std::size_t>(map.Height)) {
    // Read from a copy, since a half turn writes (0, 0) over the far corner before the loop has
    // read that corner.
    core::MapDefinition before = map;
    for (int y = 0; y < map.Height; ++y)
      for (int x = 0; x < map.Width; ++x) map.SetTile(turned({x, y}), before.GetTile({x, y}));
  }
  for (core::SpawnPoint& spawn : map.SpawnPoints) spawn.Position = turned(spawn.Position);
  for (Position& tile : map.EnergySpawnLocations) tile = turned(tile);
}

void PositionMirror::MirrorGameStateInPlace(core::GameState& state) const {
  if (!ShouldMirror()) return;
  for (core::Pawn& pawn : state.Pawns) pawn.Position = Apply(pawn.Position);
  for (core::EnergyPickup& pickup : state.EnergyPickups) pickup.Position = Apply(pickup.Position);
  for (core::TileEffect& effect : state.TileEffects) effect.Position = Apply(effect.Position);
  for (core::PendingDelayedSpell& spell : state.PendingDelayedSpells) {
    spell.TargetPosition = Apply(spell.TargetPosition);
    spell.CasterPosition = Apply(spell.CasterPosition);
  }
  for (core::BombMark& mark : state.BombMarks) mark.Position = Apply(mark.Position);
  // The map turns by its own width and height, the tiles above by the mirror's, so the two sizes
  // must agree.
  if (state.Map) RotateMapDefinitionInPlace(state.Map.Edit(), EffectiveRotation());
}

void PositionMirror::MirrorTurnResultInPlace(core::TurnResult& result) const {
  if (!ShouldMirror()) return;
  MirrorGameStateInPlace(result.NewState);
  for (auto& event : result.Events) {
    if (event.use_count() > 1) event = Copy(*event);
    TurnEvent(*event, [this](Position tile) { return Apply(tile); });
  }
}

// --- plans ------------------------------------------------------------------------------------------------------

namespace {

template <class Turned>
void TurnTarget(core::GameAction& action, const Turned& turned) {
  // The target of these two actions passes unchanged in both directions.
  if (action.Type == core::ActionType::Evolve || action.Type == core::ActionType::SendEnemy) return;
  action.TargetPosition = turned(action.TargetPosition);
}

}  // namespace

void PositionMirror::MirrorSingleActionInPlace(core::GameAction& action) const {
  TurnTarget(action, [this](Position tile) { return ApplyInverse(tile); });
}

void PositionMirror::MirrorActionsInPlace(core::PlayerActions& plan) const {
  for (core::GameAction& action : plan.Actions) MirrorSingleActionInPlace(action);
}

void PositionMirror::UnmirrorActionsInPlace(core::PlayerActions& plan) const {
  for (core::GameAction& action : plan.Actions) TurnTarget(action, [this](Position tile) { return Apply(tile); });
}

}  // namespace match
