/*
 * Plays the small action prototype with real pointer and key events: finding paths, walking,
 * attacking, meteors, dying and coming back. The fixture loads its scene without a player account
 * and quiets the boss, so that a test decides where both fighters stand and when meteors fall.
 * Positions are given in tiles and turned into world places, then into pixels for the pointer. The
 * last test needs no scene of its own and checks just the text of a cool-down.
 */
#include "../running_game.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "features/action_prototype/small_game_controller.h"
#include "features/action_prototype/small_game_enemies.h"
#include "features/action_prototype/small_game_hud.h"
#include "features/action_prototype/small_game_pathfinder.h"

using namespace features;
using engine::DeviceEvent;

namespace {

// The boss stands still and throws nothing until a test wakes it.
struct Prototype : RunningGame {
  Prototype() : RunningGame({.scene = "SmallGame", .player = ""}) {
    Run(0.2);
    boss->object().Get<SmallGameChaseAI>()->SetEnabled(false);
    boss->Character->Stop();
    meteors().meteorsPerVolley = 0;
    // With the camera standing still, a place keeps its pixel while the champion walks.
    Remove(world().Find<SmallGameCameraFollow>());
  }
  Vec2 Tile(int x, int y) { return paths.mapManager->GetTileWorldPosition(x, y); }
  SmallGameCharacter& player() { return *SmallGameController::Player(); }
  SmallGameMeteorCaster& meteors() { return *boss->object().Get<SmallGameMeteorCaster>(); }
  void Stand(Vec2 playerAt, Vec2 bossAt) {
    PutOnGround(player(), playerAt);
    PutOnGround(boss, bossAt);
  }
  // Moves the pointer and, if asked, holds a button down for one step. The release is added after
  // that step, so a caller has to let the game run on.
  void Point(Vec2 place, std::optional<int> button = {}) {
    Vec2 pixel = engine::Camera::Main(world())->WorldToScreen(place);
    engine::Input().Add({.kind = DeviceEvent::Move, .position = pixel});
    if (button) engine::Input().Add({.kind = DeviceEvent::Down, .pointer = *button, .position = pixel});
    Run(step);
    if (button) engine::Input().Add({.kind = DeviceEvent::Up, .pointer = *button, .position = pixel});
  }

  // Both are looked up once the base has loaded the scene and before the constructor's body, which
  // already needs the boss.
  SmallGamePathfinder& paths = *world().Find<SmallGamePathfinder>();
  Ref<SmallGameEnemy> boss = world().Find<SmallGameEnemy>();
};

}  // namespace

TEST_CASE("the prototype's paths go straight over open ground, around holes, and stop at their edge") {
  Prototype game;
  REQUIRE(!game.paths.IsWalkable({6, 4}));
  // Over open ground the path is the goal alone; the start is not part of it.
  CHECK(game.paths.FindPath(game.Tile(1, 1), game.Tile(4, 8)) == std::vector{game.Tile(4, 8)});

  Vec2 from = game.Tile(5, 4);
  auto around = game.paths.FindPath(from, game.Tile(7, 4)).value();
  CHECK(around.size() > 1);
  // The exchange hands over the last corner and moves on to the next, so each leg is checked in
  // turn and from ends at the final point.
  for (Vec2 next : around) CHECK(game.paths.IsSegmentWalkable(std::exchange(from, next), next));
  CHECK(from == game.Tile(7, 4));

  // Neither place can be walked on. The path must end on good ground but right at the edge: 0.3
  // further towards the wanted place there is none.
  for (Vec2 wanted : {game.Tile(6, 4), game.Tile(14, 3)}) {
    Vec2 end = game.paths.FindPath(game.Tile(4, 4), wanted).value().back();
    CHECK(game.paths.IsWalkableAt(end));
    CHECK(!game.paths.IsWalkableAt(end + HeadingOf(wanted - end) * 0.3f));
  }
}

TEST_CASE("a right click walks the prototype's champion there, and Tab makes it another") {
  Prototype game;
  Vec2 goal = game.Tile(4, 4);
  game.Point(goal, engine::RightButton);
  game.Run(0.1);
  CHECK(game.world().FindObject("ClickMarker"));
  CHECK(game.player().object().InChildren<engine::SkeletonGraphic>()->Animation().ends_with("WALK"));
  game.RunUntil([&] { return !game.player().IsMoving(); }, 5);
  game.Run(0.6);
  CHECK((game.player().Place() - goal).Length() < 0.01f);
  CHECK(game.player().object().InChildren<engine::SkeletonGraphic>()->Animation().ends_with("IDLE"));
  CHECK(!game.world().FindObject("ClickMarker"));

  game.Do("key Tab");
  CHECK(game.player().PawnSO()->pawnId != base::Name("wakz"));
}

TEST_CASE("the prototype's attacks hit what is in their reach, once for each cool-down") {
  // Each attack is tried inside its reach and beyond it: the left button hits for 40 at 4 tiles
  // and misses at 6.5. E does no damage and comes last, because the checks after the loop look at
  // where it pushed the boss.
  const struct {
    const char* key;  // none: the left button
    float tilesAway, damage;
  } cases[] = {{"", 4, 40}, {"", 6.5f, 0}, {"Q", 7, 75}, {"Q", 9, 0}, {"W", 6, 100}, {"W", 7, 0}, {"E", 1, 0}};
  Prototype game;
  for (auto [key, tilesAway, damage] : cases) {
    CAPTURE(key);
    CAPTURE(tilesAway);
    Vec2 start = game.Tile(1, 7), target = start + Vec2{SmallGameGrid::Tiles(tilesAway), 0};
    game.Stand(start, target);
    game.boss->Health->ResetFull();
    // The second try falls into the cool-down and must add nothing: after Q the boss has 3000 - 75
    // = 2925, not 2850.
    for (int twice = 0; twice < 2; ++twice) {
      // The pointer aims in both cases, but it presses the button only if the row has no key.
      game.Point(target, *key ? std::nullopt : std::optional<int>(engine::LeftButton));
      *key ? game.Do(std::string("key ") + key) : game.Run(game.step);
    }
    game.Run(3.1);
    CHECK(game.boss->Health->CurrentHealth == 3000 - damage);
  }
  Vec2 pushedTo = GroundPlaceOf(game.boss);
  // The boss stood one tile away, so more than two means that E moved it, and it must not have
  // ended in a hole.
  CHECK((pushedTo - game.player().Place()).Length() > SmallGameGrid::Tiles(2));
  CHECK(game.paths.IsWalkableAt(pushedTo));
}

TEST_CASE("meteors hit who stays, the dead come back, and a dead boss leaves nothing behind") {
  Prototype game;
  SmallGameHealth& health = *SmallGameController::Instance()->PlayerHealth;
  Vec2 spawn = game.player().Place();
  auto isWarned = [&] { return game.world().FindObject("Telegraph") != nullptr; };
  game.meteors().meteorsPerVolley = 1;
  game.RunUntil(isWarned);
  // The player steps away after the warning has appeared, so the meteor comes down where he no
  // longer is and his health stays full.
  game.Stand(game.Tile(5, 5), game.Tile(6, 6));
  game.Run(2);
  CHECK(health.CurrentHealth == 100);

  // So little health is left that staying put is deadly within five seconds. He then comes back
  // with 100, at the place where he began.
  health.CurrentHealth = 20;
  game.RunUntil([&] { return health.IsDead(); }, 5);
  CHECK(!IsActive(game.player()));
  game.Run(2.1);
  CHECK(game.Shows("100 / 100"));
  CHECK(game.player().Place() == spawn);

  game.RunUntil(isWarned);
  // 3000 is the boss's full health, so this kills it while a warning is still out. The warning and
  // the boss's name must both go.
  game.boss->Hurt(3000);
  game.Run(2.1);
  CHECK(!isWarned());
  CHECK(!game.Shows("ROI PREDATOR"));
}

TEST_CASE("a cool-down counts whole seconds, then tenths") {
  RunningGame game({.player = "", .language = "en"});
  // From one second up the time is rounded up, 2.1 to "3"; below that it is given in tenths, 0.96
  // as "1.0". At 0.05 nothing is shown any more. The texts expect English, with a point before the
  // tenths.
  for (auto [left, text] : {std::pair{2.1f, "3"}, {1, "1"}, {0.96f, "1.0"}, {0.42f, "0.4"}, {0.05f, ""}})
    CHECK(SmallGameSpellSlot::Countdown(left) == text);
}
