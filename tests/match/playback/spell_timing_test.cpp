// When a cast moves, hurts and marks pawns, and how its projectiles fly.

#include "match/board/pawns/pawn_effects.h"
#include "match/board/table.h"
#include "match/playback/players.h"
#include "match/playback/spells/hit_schedule.h"
#include "ui/sound/sound_manager.h"

using namespace match;
using namespace match::playback;
using namespace content;
using doctest::Approx;

namespace {

// An empty component that gives the players an object in the world to belong to.
struct Host : engine::Component {};

// Seconds per frame, and so the finest difference in time that TimeUntil can measure.
constexpr float step = 0.01f;

SpellVisual Visual(SpellPhase phase, float delay, float duration) {
  return {.phase = phase, .delay = delay, .duration = duration, .prefab = "visuals/laugh_wave"};
}

// "player1_wakz_0" on 3,2 faces "player2_sakor_0" two tiles to the north and "player2_shark_0" three.
struct Duel : Table {
  Name caster = "player1_wakz_0", near = "player2_sakor_0", far = "player2_shark_0";
  // Members are built in the order they stand here: settings goes into players, and the parts of
  // players go into needs, so none of the three can move up.
  PlaybackSettings settings;
  Players players{world.Create("Player").Add<Host>(), settings};
  SpellCasts::Needs needs{players.visuals,       players.projectiles, players.hits,  players.effects,
                          players.displacements, players.dashes,      players.bombs, players.voices};
  SpellSO spell;
  CastScene scene;

  Duel() {
    Place("wakz", {3, 2});
    Place("sakor", {3, 4}, "player2");
    Place("shark", {3, 5}, "player2");
    Render();
    settings.boardRenderer = board;
    spell.Id = "test";
    scene = {.cast = {.CasterId = caster,
                      .SpellId = "test",
                      .TargetPosition = {3, 4},
                      .AffectedTiles = {{3, 4}, {3, 5}},
                      .CasterPosition = {3, 2}},
             .spell = &spell,
             .facing = FacingDirection::North,
             .directions = {FacingDirection::North}};
  }
  // The schedule may be dropped by the caller: what it has started goes on with the world's
  // frames. It is returned for tests that ask for the length of the cast.
  HitSchedule Start() {
    HitSchedule schedule(players.stage, needs, scene);
    schedule.Start();
    return schedule;
  }
  // Seconds until it holds; -1 if it doesn't within three.
  template <class Condition>
  float TimeUntil(Condition holds) {
    // Looks before it runs a frame, so something that holds already gives 0. The world keeps its
    // time between calls, so a second call counts from where the first one stopped.
    for (float time = 0; time < 3; time += step) {
      if (holds()) return time;
      world.RunFrame(step);
    }
    return -1;
  }
  bool IsMarked(Name pawnId) { return board->pawns().Find(pawnId)->data.HasEffect(StatusEffectType::Immobile); }
  Position TileOf(Name pawnId) { return *players.stage.TileOf(pawnId); }
};

// The tolerance is 0.001 * (40 + the larger of the two values), about 0.04 seconds or four frames.
auto Near(float seconds) { return Approx(seconds).epsilon(0.001).scale(40); }  // some frames

}  // namespace

TEST_CASE("a cast lasts until everything that it shows has been seen") {
  struct Case {
    const char* name;
    std::vector<SpellVisual> visuals;
    float gesture, dashed, displacementDelay, expected;
  };
  // The longest part decides, with 0.5 seconds as the least. An impact ends at 0.3 + 1 = 1.3. A
  // dash of 0.5 uses up part of an impact's delay, leaving 0.7 - 0.5 + 1 = 1.2; with a delay of
  // 0.4 the impact came during the dash and adds nothing. A displacement delay of -1 lets pawns
  // move after the visuals: 0.9 + 0.4 = 1.3.
  const Case cases[] = {
      {"nothing to see", {}, 0, 0, 0, 0.5f},
      {"the gesture", {}, 0.8f, 0, 0, 0.8f},
      {"an impact after it", {Visual(SpellPhase::Impact, 0.3f, 1)}, 0.8f, 0, 0, 1.3f},
      {"an impact after a dash", {Visual(SpellPhase::Impact, 0.7f, 1)}, 0, 0.5f, 0, 1.2f},
      {"an impact that the dash has shown", {Visual(SpellPhase::Impact, 0.4f, 1)}, 0, 0.5f, 0, 0.5f},
      {"hits on pawns", {Visual(SpellPhase::HitOnPawn, 0.5f, 0.4f)}, 0, 0, 0, 0.9f},
      {"pawns that move later", {Visual(SpellPhase::Impact, 0, 0.9f)}, 0, 0, -1, 1.3f},
  };
  for (const Case& c : cases) {
    CAPTURE(c.name);
    Duel duel;
    duel.spell.visuals = c.visuals;
    duel.spell.displacementDelay = c.displacementDelay;
    duel.spell.displacementDuration = 0.4f;
    duel.scene.gestureEnd = c.gesture;
    duel.scene.dashed = c.dashed;
    if (c.dashed > 0) duel.scene.cast.DashFromPosition = Position{1, 2};
    if (c.displacementDelay < 0)
      duel.scene.outcome.displacements = {
          {.CasterId = duel.caster, .TargetPawnId = duel.near, .SpellId = "test", .From = {3, 4}, .To = {5, 4}}};
    // The length is known as soon as the schedule has started, without running a frame.
    CHECK(duel.Start().CastWait() == Approx(c.expected));
  }
}

TEST_CASE("effects come with hits, with damage, or at a time of their own") {
  struct Case {
    const char* name;
    float effectDelay, damageDelay;
    std::vector<SpellVisual> visuals;
    float expected;
  };
  const SpellVisual hit = Visual(SpellPhase::HitOnPawn, 0.4f, 0.2f), impact = Visual(SpellPhase::Impact, 0.25f, 1);
  // A delay of 0 or more is the effect's own time, counted from the hit if there is one: 0.4 + 0.2
  // = 0.6. With -1 it comes with the hit, or else with the first impact. With -2 it follows the
  // damage, unless that has no time of its own (-1): then the impact's 0.25 counts, and without
  // any visuals half of the 0.5 second cast, again 0.25.
  const Case cases[] = {
      {"own time", 0.7f, 0.1f, {}, 0.7f},
      {"own time after the hit", 0.2f, 0.1f, {hit}, 0.6f},
      {"with the hit", -1, 0.1f, {hit, impact}, 0.4f},
      {"without a hit: with the first impact", -1, 0.1f, {impact}, 0.25f},
      {"with the damage", -2, 0.6f, {hit, impact}, 0.6f},
      {"damage comes last: with the first impact", -2, -1, {hit, impact}, 0.25f},
      {"nothing to go by: half of the cast", -2, -1, {}, 0.25f},
  };
  for (const Case& c : cases) {
    CAPTURE(c.name);
    Duel duel;
    duel.spell.effectApplyDelay = c.effectDelay;
    duel.spell.damageApplyDelay = c.damageDelay;
    duel.spell.visuals = c.visuals;
    duel.scene.outcome.effects = {{.TargetPawnId = duel.near,
                                   .EffectType = StatusEffectType::Immobile,
                                   .Duration = 1,
                                   .SourcePawnId = duel.caster}};
    duel.Start();
    CHECK(duel.TimeUntil([&] { return duel.IsMarked(duel.near); }) == Near(c.expected));
  }
}

TEST_CASE("a projectile hits each pawn when it gets there, and those move at one speed") {
  Duel duel;
  duel.spell.visuals = {Visual(SpellPhase::Cast, 0.1f, 1), Visual(SpellPhase::HitOnPawn, 0, 0.2f)};
  // Displacements follow the hits here, so the displacementDelay of 2 set below must have no
  // influence on the times.
  duel.spell.isProjectile = duel.spell.DisplacementFollowsHit = true;
  duel.spell.projectileTilesPerSecond = 10;
  duel.spell.AreaHeight = 3;
  duel.spell.Shape = core::SpellShape::Line;
  duel.spell.displacementDelay = 2;
  duel.spell.displacementDuration = 0.3f;
  duel.scene.outcome.displacements = {{.TargetPawnId = duel.near, .SpellId = "test", .From = {3, 4}, .To = {6, 4}},
                                      {.TargetPawnId = duel.far, .SpellId = "test", .From = {3, 5}, .To = {5, 5}}};
  duel.Start();
  // Launched at 0.1 and flying 10 tiles a second, the projectile covers two tiles by 0.3. The pawn
  // then takes 0.45 seconds for three tiles and counts as being on the next one after half a tile,
  // a sixth of that time.
  CHECK(duel.TimeUntil([&] { return duel.TileOf(duel.near) == Position{4, 4}; }) == Near(0.3f + 0.45f / 6));
  // The far pawn is hit at 0.4 and needs 0.3 seconds for two tiles, the same speed as the near
  // one. It enters its last tile after 1.5 of 2 tiles, three quarters of the way. The 0.375
  // already spent in the check above is taken off.
  CHECK(duel.TimeUntil([&] { return duel.TileOf(duel.far) == Position{5, 5}; }) == Near(0.4f + 0.3f * 3 / 4 - 0.375f));
}

TEST_CASE("a straight projectile flies as far as its spell reaches") {
  struct Case {
    const char* name;
    Position from;
    int projectileTiles, areaHeight;
    float tilesPerSecond;
    std::optional<float> stopAfter;
    float tiles, seconds;
  };
  // Without a speed the whole reach takes one second, be it 2, 3 or 5 tiles. At 10 tiles a second,
  // 3 tiles take 0.3. Being stopped doesn't change the speed: 2.5 tiles of a reach of 4 take 2.5 /
  // 4 = 0.625.
  const Case cases[] = {
      {"the area's height", {3, 2}, 0, 3, 0, {}, 3, 1},
      {"one tile less", {3, 2}, -1, 3, 0, {}, 2, 1},
      {"tiles of its own", {3, 2}, 5, 3, 0, {}, 5, 1},
      {"as far as the first tile off the board", {3, 7}, 0, 50, 10, {}, 3, 0.3f},
      {"until it meets another one", {3, 2}, 4, 1, 0, 2.5f, 2.5f, 0.625f},
  };
  for (const Case& c : cases) {
    CAPTURE(c.name);
    Duel duel;
    duel.spell.isProjectile = true;
    duel.spell.projectileTiles = c.projectileTiles;
    duel.spell.projectileTilesPerSecond = c.tilesPerSecond;
    SpellVisual visual = Visual(SpellPhase::Cast, 0, 3);
    duel.players.stage.Start(duel.players.projectiles.SpawnProjectileVisual(
        &visual, &duel.spell,
        {.from = c.from, .facing = FacingDirection::North, .areaHeight = c.areaHeight, .stopAfterTiles = c.stopAfter}));
    engine::Object* projectile = duel.world.FindObject("Projectile");
    REQUIRE(projectile);
    const auto& grid = duel.board->grid();
    // One tile to the north in world units, by which flown() divides to give the distance in
    // tiles.
    Vec3 start = grid.GridToWorld(c.from), tile = grid.GridToWorld(c.from + Position{0, 1}) - start;
    auto flown = [&] { return (projectile->transform().Position().y - start.y) / tile.y; };
    CHECK(duel.TimeUntil([&] { return flown() > c.tiles - 0.001f; }) == Near(c.seconds));
    // More time must not carry it further: it stays at the end of its reach while its visual
    // lasts.
    duel.Run(0.3f);
    CHECK(flown() == Approx(c.tiles));
  }
}

TEST_CASE("a projectile that hits something is gone and misses nothing") {
  for (bool hits : {false, true}) {
    CAPTURE(hits);
    Duel duel;
    duel.spell.isProjectile = true;
    duel.spell.visuals = {Visual(SpellPhase::Cast, 0, 1), Visual(SpellPhase::ProjectileMiss, 0, 1)};
    duel.spell.visuals[1].prefab = "visuals/hook_miss";
    // The same key goes to the projectile and to the call that removes it, which is how the two
    // find each other.
    CastKey key = duel.scene.Key(FacingDirection::North);
    ui::SoundManager::Instance();  // comes to be with the first sound
    std::size_t things = duel.world.Roots().size();
    duel.players.stage.Start(duel.players.projectiles.SpawnProjectileVisual(
        &duel.spell.visuals[0], &duel.spell,
        {.from = {3, 2}, .facing = FacingDirection::North, .areaHeight = 3, .key = key}));
    if (hits) duel.players.stage.Start(duel.players.projectiles.KillProjectilesAfterDelay(key, 0.5f));
    // By 0.7 seconds the hit at 0.5 has removed the projectile, while one that misses is still in
    // its flight of one second. At 1.2 both are gone.
    duel.Run(0.7f);
    CHECK((duel.world.FindObject("Projectile") == nullptr) == hits);
    duel.Run(0.5f);
    CHECK(duel.world.FindObject("Projectile") == nullptr);
    // The bool counts as 0 or 1: a miss leaves one new object in the world, a hit none.
    CHECK(duel.world.Roots().size() == things + !hits);
  }
}
