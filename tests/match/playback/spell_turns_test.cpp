// Turns full of spells, played to their end or stopped on the way.

#include "core/rules/turn_resolver.h"
#include "match/board/contents/delayed_spell_visuals.h"
#include "match/board/table.h"
#include "match/playback/animation_player.h"

using namespace match;
using namespace core;

namespace {

std::optional<Pawn> MakePawn(base::Name champion, base::Name player, Position tile) {
  const content::PawnSO* pawn = content::Get().FindPawnAsset(champion);
  return pawn ? std::optional(pawn->ToPawnModel(player, tile)) : std::nullopt;
}

struct Stage : Table {
  AnimationPlayer* player = &world.Create("Player").Add<AnimationPlayer>();
  GameState after;
  engine::SequenceHandle playing;

  Stage() { player->boardRenderer = board; }
  void Play(TurnEvents events) {
    player->OverrideStates(&state, &after);
    playing = player->Start(player->PlayEvents(std::move(events)));
  }
  void Play(const SpellPreviewScenario& scene, int turn) {
    auto [first, second] = SpellPreviewScenarios::BuildTurn(scene, turn);
    TurnResult result = TurnResolver().Resolve(state, first, second);
    after = result.NewState;
    Play(result.Events);
  }
  // Seconds until it ended; -1 when it hangs.
  float Finish() {
    for (float time = 0; time < 60; time += 0.05f) {
      if (!playing.IsRunning()) return time;
      world.RunFrame(0.05);
    }
    return -1;
  }
};

template <class Event>
std::shared_ptr<TurnEvent> Tell(Event event, int order) {
  event.Order = order;
  return std::make_shared<Event>(std::move(event));
}

}  // namespace

TEST_CASE("every spell's demonstration plays to its end, or leaves nothing behind when it is stopped") {
  for (const SpellPreviewScenario* scene : content::Get().demonstrations.All()) {
    CAPTURE(scene->SpellId.String());
    CAPTURE(scene->Variant);
    Stage stage;
    stage.state = SpellPreviewScenarios::BuildState(*scene, nullptr, MakePawn);
    stage.Render();
    std::size_t before = stage.world.Roots().size();
    stage.Play(*scene, 0);
    stage.Run(0.9f);
    stage.player->StopAllAnimations();
    stage.Run(0.1f);
    CHECK(!stage.playing.IsRunning());
    CHECK(stage.world.Roots().size() == before);

    for (int turn = 0; turn < static_cast<int>(scene->Turns.size()); ++turn) {
      stage.Render();
      stage.Play(*scene, turn);
      CHECK(stage.Finish() >= 0);
      stage.state = stage.after;
    }
  }
}

TEST_CASE("a spell that waits leaves a marker, which goes when it strikes") {
  Stage stage;
  base::Name caster = stage.Place("gobgg", {4, 4}).Id;
  stage.Render();
  auto marker = [&] { return stage.board->delayedSpells().GetDelayedSpellVisual(caster, "boom"); };
  SpellCastEvent cast{
      .CasterId = caster, .SpellId = "boom", .TargetPosition = {4, 4}, .CasterPosition = {4, 4}, .IsDelayed = true};
  stage.Play({Tell(cast, 1)});
  stage.Finish();
  engine::Ref<engine::Object> first = marker();
  REQUIRE(first);
  stage.Play({Tell(cast, 1)});
  stage.Finish();
  CHECK(marker() == first.Get());

  stage.Play({Tell(SpellImpactEvent{.CasterId = caster,
                                    .SpellId = "boom",
                                    .TargetPosition = {4, 4},
                                    .AffectedTiles = {{4, 4}},
                                    .CasterPosition = {4, 4}},
                   1)});
  stage.Run(0.2f);
  CHECK(!marker());
  CHECK(first);
  stage.Run(1.2f);
  CHECK(!first);
}

TEST_CASE("casts of one group move together, wherever they stand in the turn") {
  Stage stage;
  base::Name a = stage.Place("narkuss", {1, 1}).Id, b = stage.Place("narkuss", {8, 8}, "player2").Id,
             c = stage.Place("shark", {8, 1}).Id;
  stage.Render();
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
  stage.Play({Tell(leap(a, {1, 1}, {1, 4}), 1), Tell(other, 2), Tell(leap(b, {8, 8}, {8, 5}), 3)});
  stage.Run(0.9f);
  auto tileOf = [&](base::Name pawnId) {
    return stage.board->grid().WorldToGrid(stage.board->pawns().GetPawnObject(pawnId)->transform().Position());
  };
  CHECK(tileOf(a) == Position{1, 4});
  CHECK(tileOf(b) == Position{8, 5});
  float rest = stage.Finish();
  CHECK(rest > 1);  // the other cast, once
  CHECK(rest < 3);
}
