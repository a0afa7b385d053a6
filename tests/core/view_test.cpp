/*
 * Checks what a player gets to see of a finished turn. Told numbers hand-made events through
 * Order, FilterForPlayer makes one player's view of the result, and Orders lists the numbers that
 * are left, so 01456 means that events 2 and 3 were withheld. The second argument is the state
 * before the turn, which tells who was invisible or on a team from the start; it may be null. The
 * filter must not change the result it reads, since cases ask it again for another player.
 */
#include <doctest/doctest.h>

#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/model/turn_result.h"

using namespace core;

namespace {

TurnResult Told(std::initializer_list<std::shared_ptr<TurnEvent>> events) {
  TurnResult result{.Events = events};
  for (std::size_t i = 0; i < result.Events.size(); ++i) result.Events[i]->Order = static_cast<int>(i);
  return result;
}

template <class Event>
std::shared_ptr<TurnEvent> Tell(Event event) {
  return std::make_shared<Event>(std::move(event));
}

std::string Orders(const TurnResult& result) {
  std::string orders;
  for (const auto& event : result.Events) orders += std::to_string(event->Order);
  return orders;
}

const StatusEffect invisible{.Type = StatusEffectType::Invisibility};
// A function, since a shared event would have its Order overwritten by the next Told it was put
// into.
const auto vanishing = [] {
  return Tell(StatusEffectAppliedEvent{.TargetPawnId = "p2_a", .EffectType = StatusEffectType::Invisibility});
};

}  // namespace

TEST_CASE("an enemy's moves and pickups are hidden from the moment it vanishes until it is revealed") {
  TurnResult result = Told({Tell(MoveEvent{.PawnId = "p2_a"}), vanishing(), Tell(MoveEvent{.PawnId = "p2_a"}),
                            Tell(EnergyCollectedEvent{.PawnId = "p2_a"}), Tell(MoveEvent{.PawnId = "p1_a"}),
                            Tell(RevealEvent{.PawnId = "p2_a"}), Tell(MoveEvent{.PawnId = "p2_a"})});
  CHECK(Orders(result.FilterForPlayer("p1", nullptr)) == "01456");
  CHECK(Orders(result.FilterForPlayer("p2", nullptr)) == "0123456");
  // The last move now comes first in the list but still has Order 6; hiding and the view go by
  // Order, not by place in the list.
  std::swap(result.Events.front(), result.Events.back());
  CHECK(Orders(result.FilterForPlayer("p1", nullptr)) == "01456");
}

TEST_CASE("a pawn that was invisible before the turn keeps its moves hidden") {
  GameState before;
  before.Pawns = {{.Id = "p2_a", .PlayerId = "p2", .StatusEffects = {invisible}}};
  TurnResult result = Told({Tell(MoveEvent{.PawnId = "p2_a"}),
                            Tell(EnergyStealEvent{.SourcePawnId = "p2_a", .Amount = 2, .SourcePosition = {4, 4}})});
  result.NewState = before;
  TurnResult view = result.FilterForPlayer("p1", &before);
  // The move is dropped whole, while the steal stays with its amount and loses the place that
  // would give p2_a away.
  REQUIRE(Orders(view) == "1");
  auto* steal = view.Events[0]->As<EnergyStealEvent>();
  CHECK(steal->SourcePosition == Position::None);
  CHECK(steal->Amount == 2);
  CHECK(view.NewState.Pawns[0].Position == Position::None);
  CHECK(result.NewState.Pawns[0].Position == Position{0, 0});
  CHECK(result.FilterForPlayer("p2", &before).NewState.Pawns[0].Position == Position{0, 0});
}

TEST_CASE("a team-mate's invisible pawn shows only to who knows the teams") {
  GameState state{.Mode = GameMode::Teams2v2};
  state.Players = {{.Id = "p1", .TeamId = 0}, {.Id = "p2", .TeamId = 0}};
  state.Pawns = {{.Id = "p2_a", .PlayerId = "p2", .StatusEffects = {invisible}}};
  TurnResult result{.NewState = state};
  CHECK(result.FilterForPlayer("p1", &state).NewState.Pawns[0].Position == Position{0, 0});
  // The new state names the teams too, but without the state before the turn p2 is treated as an
  // enemy.
  CHECK(result.FilterForPlayer("p1", nullptr).NewState.Pawns[0].Position == Position::None);
}

TEST_CASE("an enemy's delayed spell hides where it will strike when it says so") {
  SpellCastEvent cast{.CasterId = "p2_a",
                      .SpellId = "bomb",
                      .TargetPosition = {3, 3},
                      .AffectedTiles = {{3, 3}},
                      .IsDelayed = true,
                      .IsTargetHidden = true,
                      .SpellAreaHeight = 2};
  TurnResult result = Told({Tell(cast)});
  TurnResult seen = result.FilterForPlayer("p1", nullptr);
  auto* view = seen.Events[0]->As<SpellCastEvent>();
  CHECK(view->TargetPosition == Position::None);
  CHECK(view->AffectedTiles.empty());
  CHECK(view->SpellAreaHeight == 2);
  // With nothing to hide, the caster's side gets the very same event, not a copy.
  CHECK(result.FilterForPlayer("p2", nullptr).Events[0] == result.Events[0]);

  GameState state;
  state.Pawns = {
      {.Id = "p2_a", .PlayerId = "p2", .Spells = {{.Id = "bomb", .HideTargetOnCast = true}, {.Id = "rain"}}}};
  state.PendingDelayedSpells = {
      {.CasterId = "p2_a", .SpellId = "bomb", .TargetPosition = {3, 3}, .CasterPosition = {1, 1}},
      {.CasterId = "p2_a", .SpellId = "rain", .TargetPosition = {4, 4}}};
  auto pending = GameStateFilter::FilterForObserver(state, "p1").PendingDelayedSpells;
  // bomb carries HideTargetOnCast and rain does not. Where the caster stood stays visible even for
  // bomb.
  CHECK(pending[0].TargetPosition == Position::None);
  CHECK(pending[0].CasterPosition == Position{1, 1});
  CHECK(pending[1].TargetPosition == Position{4, 4});
  CHECK(GameStateFilter::FilterForObserver(state, "p2").PendingDelayedSpells[0].TargetPosition == Position{3, 3});
}
