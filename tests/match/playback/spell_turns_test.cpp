// Spells whose turns have more to them than one cast.

#include "match/board/board_grid.h"
#include "match/board/contents/delayed_spell_visuals.h"
#include "match/board/contents/tile_indicators.h"
#include "match/playback/theatre.h"

using namespace core;

TEST_CASE("a spell that waits leaves a marker, which goes when it strikes") {
  Theatre theatre;
  base::Name caster = theatre.Place("gobgg", {4, 4}).Id;
  theatre.Render();
  // Asks the board anew at each call, so it gives what the board holds for this caster and spell
  // at that moment.
  auto marker = [&] { return theatre.board->delayedSpells().GetDelayedSpellVisual(caster, "boom"); };
  SpellCastEvent cast{
      .CasterId = caster, .SpellId = "boom", .TargetPosition = {4, 4}, .CasterPosition = {4, 4}, .IsDelayed = true};
  theatre.Play({At(1, cast)});
  theatre.RunToEnd();
  // A Ref turns empty when its object is destroyed, so it can show below whether the marker itself
  // still exists.
  engine::Ref<engine::Object> first = marker();
  REQUIRE(first);
  // The same delayed cast again must keep the marker that is there, not put a second one in its
  // place.
  theatre.Play({At(1, cast)});
  theatre.RunToEnd();
  CHECK(marker() == first.Get());

  SpellImpactEvent impact{.CasterId = caster,
                          .SpellId = "boom",
                          .TargetPosition = {4, 4},
                          .AffectedTiles = {{4, 4}},
                          .CasterPosition = {4, 4}};
  theatre.Play({At(1, impact)});
  // Soon after the impact starts, the board has let go of the marker, but the object is still
  // there. It must be gone 1.4 seconds after the start.
  theatre.Run(0.2f);
  CHECK(!marker());
  CHECK(first);
  theatre.Run(1.2f);
  CHECK(!first);
}

TEST_CASE("who is pulled away or changes places takes its aura along") {
  Theatre theatre;
  Pawn& jeel = theatre.Place("jeel", {2, 2});
  jeel.StatusEffects.push_back({StatusEffectType::Cristallisation, 1, -1});
  base::Name shark = theatre.Place("shark", {7, 7}).Id;
  theatre.Render();
  auto check = [&](Position middle) {
    theatre.RunToEnd();
    // Gives the marks another half second after the turn to reach their places.
    theatre.Run(0.5f);
    auto marks = theatre.board->object().AllInChildren<match::TilePulse>();
    // Eight marks, each at Chebyshev distance 1, belong to the ring around the pawn; its own tile
    // would have distance 0.
    CHECK(marks.size() == 8);
    for (match::TilePulse* mark : marks)
      CHECK(theatre.board->grid().WorldToGrid(mark->transform().Position()).ChebyshevDistance(middle) == 1);
  };
  check({2, 2});
  theatre.Play({At(1, DisplacementEvent{.TargetPawnId = jeel.Id, .From = {2, 2}, .To = {2, 5}})});
  check({2, 5});
  // The pawn with the aura is the target of this swap, not its caster, so the marks must follow it
  // from 2,5 to 7,7.
  theatre.Play({At(1, SwapEvent{.CasterId = shark,
                                .TargetPawnId = jeel.Id,
                                .CasterFrom = {7, 7},
                                .CasterTo = {2, 5},
                                .TargetFrom = {2, 5},
                                .TargetTo = {7, 7}})});
  check({7, 7});
}

TEST_CASE("casts of one group move together, wherever they stand in the turn") {
  Theatre theatre;
  base::Name a = theatre.Place("narkuss", {1, 1}).Id, b = theatre.Place("narkuss", {8, 8}, "player2").Id,
             c = theatre.Place("shark", {8, 1}).Id;
  theatre.Render();
  // CasterPosition is already the landing tile; the start of the leap is given by DashFromPosition
  // alone.
  auto leap = [](base::Name caster, Position from, Position to) {
    return SpellCastEvent{.CasterId = caster,
                          .SpellId = "jetpack",
                          .TargetPosition = to,
                          .CasterPosition = to,
                          .DashFromPosition = from,
                          .SimultaneousGroupId = "simul_1",
                          .IsSimultaneousMovementPhase = true};
  };
  SpellCastEvent other{.CasterId = c, .SpellId = "shield", .TargetPosition = {8, 2}, .CasterPosition = {8, 1}};
  // The ungrouped cast stands between the two leaps. Played strictly in order, it would hold the
  // second leap back.
  theatre.Play({At(1, leap(a, {1, 1}, {1, 4})), At(2, other), At(3, leap(b, {8, 8}, {8, 5}))});
  theatre.Run(0.9f);
  auto tileOf = [&](base::Name pawnId) {
    return theatre.board->grid().WorldToGrid(theatre.board->pawns().GetPawnObject(pawnId)->transform().Position());
  };
  // Both leaps must have landed within the same 0.9 seconds, although they are events 1 and 3.
  CHECK(tileOf(a) == Position{1, 4});
  CHECK(tileOf(b) == Position{8, 5});
  // What remains is the cast in the middle. Less than a second would mean that it was left out,
  // more than three that something was played again.
  float rest = theatre.RunToEnd();
  CHECK(rest > 1);  // the other cast, once
  CHECK(rest < 3);
}

TEST_CASE("whom one of several hooks pulls shows that his plan is cancelled") {
  Theatre theatre;
  base::Name hunter = theatre.Place("jiraya", {4, 1}).Id, prey = theatre.Place("wakz", {4, 4}, "player2").Id;
  theatre.Render();
  // The pull and the mark are events of their own, with the same spell and hunter as the grouped
  // cast before them. Both have to be played along with it, or the prey would end without its
  // mark.
  theatre.Play(
      {At(1, SpellCastEvent{.CasterId = hunter,
                            .SpellId = "hook",
                            .TargetPosition = {4, 2},
                            .AffectedTiles = {{4, 2}, {4, 3}, {4, 4}},
                            .CasterPosition = {4, 1},
                            .SimultaneousGroupId = "simul_1",
                            .IsSimultaneousMovementPhase = true}),
       At(2,
          DisplacementEvent{.CasterId = hunter, .TargetPawnId = prey, .SpellId = "hook", .From = {4, 4}, .To = {4, 2}}),
       At(3, StatusEffectAppliedEvent{.TargetPawnId = prey,
                                      .EffectType = StatusEffectType::Cancelled,
                                      .SourceSpellId = "hook",
                                      .SourcePawnId = hunter})});
  theatre.RunToEnd();
  // Reads what the board's pawn shows. The state given to the turn never had this effect, so it
  // can come only from the third event.
  CHECK(theatre.board->pawns().Find(prey)->data.HasEffect(StatusEffectType::Cancelled));
}
