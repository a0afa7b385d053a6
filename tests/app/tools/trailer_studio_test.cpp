/*
 * Runs the trailer studio inside a whole running game and checks what it does to the match. The
 * Studio fixture waits for the Game scene, places four champions and builds a match from them; the
 * tests then plan orders, play turns and rewind them through the director. Input goes through the
 * real devices as clicks and keys, so game time has to run after it before a result can be
 * checked. The last tests need no studio match and look at developer windows, presets and the key
 * that hides canvases.
 */
#include <imgui.h>

#include "../running_game.h"
#include "base/files.h"
#include "base/json.h"
#include "engine/app/inspector/developer_windows.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "features/trailer_studio/trailer_studio_ui.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_manager.h"
#include "match/board/parts/pawn_indicator_view.h"
#include "match/board/pawns/board_pawns.h"
#include "match/hud/end/game_over.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"

using namespace features;
using core::Position, match::GameManager;

namespace {

// A pawn's id is made of the player's number, the champion's name and his index in the team's list
// from 0. The king is placed first and has index 0, so wakz becomes player1_wakz_1 and a third
// champion ends in _2. Changing the order of these placements changes the ids that the tests use.
struct Studio : RunningGame {
  Studio() : RunningGame({.scene = "TrailerStudio", .player = ""}) {
    RunUntil([] { return engine::ActiveScene() == "Game"; });
    Run(0.2);
    director.PlacePawn(0, "king", 4, 0, 1, "");
    director.PlacePawn(0, "wakz", 3, 2, 7, "");
    director.PlacePawn(1, "king", 4, 9, 1, "");
    director.PlacePawn(1, "shark", 6, 7, 0, "");
    director.BuildMatch();
  }
  // The order is given asynchronously, so a short run follows to let it land before the next step
  // relies on it.
  void Plan(const core::GameAction& action) {
    GameManager::Instance().planning().AddActionAsync(action);
    Run(0.1);
  }
  void Move(base::Name pawnId, Position to) { Plan({core::ActionType::Move, pawnId, to}); }
  const core::Pawn& Pawn(base::Name id) { return *GameManager::Instance().CurrentState()->FindPawn(id); }
  void PlayTurn() {
    director.ResolveTurn();
    WaitForTurn();
  }
  // This has to be called when the turn is already submitted. With the flag still unset the
  // condition would hold at once, and the wait would end before the turn had begun.
  void WaitForTurn() {
    RunUntil([] { return !GameManager::Instance().TurnSubmitted; });
  }
  void Click(Position tile) {
    Vec2 place = GameManager::Instance().mapManager->GetTileWorldPosition(tile.X, tile.Y);
    // Move, down and up get time of their own, so the game sees the pointer arrive before it is
    // pressed. The pixel is worked out anew for each event, in case the camera has moved in
    // between.
    for (auto kind : {engine::DeviceEvent::Move, engine::DeviceEvent::Down, engine::DeviceEvent::Up}) {
      engine::Input().Add({.kind = kind, .position = engine::Camera::Main(world())->WorldToScreen(place)});
      Run(0.1);
    }
  }

  // It is set after the base class has started the scene and before the constructor's body runs,
  // so the director must exist by the time RunningGame is constructed.
  TrailerStudioDirector& director = *TrailerStudioDirector::Instance();
};

}  // namespace

TEST_CASE("T, G and S open the studio from the main menu only") {
  RunningGame game({.scene = "Game"});
  game.Do("key T+G+S");
  CHECK(!TrailerStudioDirector::Instance());
  engine::LoadScene("MainMenu");
  game.Do("wait 1; key T+G+S; wait 0.5");
  REQUIRE(TrailerStudioDirector::Instance());
  CHECK(engine::ActiveScene() == "Game");
  // F6 hides the panel, and coming in from the menu a second time has to show it again.
  game.Do("key F6");
  engine::LoadScene("MainMenu");
  game.Do("wait 1; key T+G+S; wait 0.5");
  CHECK(game.world().Find<TrailerStudioUI>()->IsShown());
}

TEST_CASE("the studio plays the orders of both sides, and rewinds the take as often as it is asked") {
  Studio studio;
  CHECK(studio.director.Status == "Scène construite — La prairie (10x10), 4 pions.");
  // The levels were given as 7 and 0 when the pawns were placed, and come out as Gold and Bronze.
  CHECK(studio.Pawn("player1_wakz_1").Level == core::EvolutionLevel::Gold);
  CHECK(studio.Pawn("player2_shark_1").Level == core::EvolutionLevel::Bronze);
  studio.Move("player1_wakz_1", {3, 3});
  studio.director.SetControlledTeam(1);
  studio.Move("player2_shark_1", {6, 6});

  // The second pass proves that a rewind restores enough to rewind again: the orders of both
  // sides, the pawns' places and the side that was controlled when the turn was played.
  for (int take = 0; take < 2; ++take) {
    CHECK(studio.director.PlannedActionCount(0) == 1);
    CHECK(studio.director.PlannedActionCount(1) == 1);
    studio.PlayTurn();
    CHECK(studio.Pawn("player1_wakz_1").Position == Position{3, 3});
    CHECK(studio.Pawn("player2_shark_1").Position == Position{6, 6});
    // The side is switched away first, so that finding team 1 again afterwards can only come from
    // the replay.
    studio.director.SetControlledTeam(0);
    studio.director.ReplayLastTurn();
    CHECK(studio.director.ControlledTeam == 1);
    CHECK(studio.Pawn("player1_wakz_1").Position == Position{3, 2});
  }
  studio.director.BuildMatch();
  CHECK(!studio.director.HasSnapshot());
}

TEST_CASE("the game's own button makes a take, too, and no side is changed while it plays") {
  Studio studio;
  studio.Move("player1_wakz_1", {3, 3});
  // The wait is long enough for the button to submit the turn and short enough that it is still
  // playing when the change of side is tried.
  studio.Do("key F6; click VALIDER; wait 0.3");
  studio.director.SetControlledTeam(1);
  CHECK(studio.director.ControlledTeam == 0);
  studio.WaitForTurn();
  studio.director.ReplayLastTurn();
  CHECK(studio.director.PlannedActionCount(0) == 1);
  CHECK(studio.Pawn("player1_wakz_1").Position == Position{3, 2});
}

TEST_CASE("a backdrop stays through the turn, and a rewound take has its tiles again") {
  Studio studio;
  match::MapManager& ground = *GameManager::Instance().mapManager;
  Position tile = ground.GetEnergySpawnPositions().front();
  studio.director.PlacePawn(0, "gobgg", tile.X, tile.Y, 3, "");
  // With useMapEnvironment off, the backdrop is taken from the environment set here instead of
  // from the map.
  studio.director.Config.useMapEnvironment = false;
  studio.director.Config.environment = content::MapEnvironment::Desert;
  studio.director.BuildMatch();
  // He is the third champion of his team, hence the 2 in his id, and he casts on the energy tile
  // that he stands on.
  studio.Plan({core::ActionType::CastSpell, "player1_gobgg_2", tile, base::Name("boom")});
  studio.PlayTurn();
  // A replay takes back one turn. That it brings the tile back means the tile was lost in this
  // second turn, not in the first.
  studio.PlayTurn();
  CHECK(ground.GetEnergySpawnPositions().front() != tile);
  studio.director.ReplayLastTurn();
  CHECK(ground.GetEnergySpawnPositions().front() == tile);
  // Drawing the board again must not bring back the map's own backdrop, so each backdrop is
  // compared with Desert afterwards.
  GameManager::Instance().DrawBoard();  // as the history does
  studio.Run(0.1);
  for (const auto& backdrop : ground.environmentBackgrounds)
    CHECK(backdrop->object().IsActive() == (backdrop->environment == content::MapEnvironment::Desert));
}

TEST_CASE("whom one side can't see the other one moves, and he begins each take where he stood") {
  Studio studio;
  // CurrentState is what the controlled side sees. With showEverything off, a hidden enemy has no
  // position in it, which is why the same pawn is looked up from both sides below.
  studio.director.Config.showEverything = false;
  studio.director.PlacePawn(1, "joel", 7, 7, 3, "");
  studio.director.BuildMatch();
  studio.director.SetControlledTeam(1);
  studio.Plan({core::ActionType::CastSpell, "player2_joel_2", {7, 7}, base::Name("joel_plume")});
  studio.director.SetControlledTeam(0);
  studio.PlayTurn();
  CHECK(studio.Pawn("player2_joel_2").Position.IsNone());

  studio.director.SetControlledTeam(1);
  studio.director.ClearPlannedActions();
  // The hidden pawn is moved while his own side is controlled, but the take is played from side 0.
  // After the replay, side 0 still sees no position, and side 1 finds him at 7, 7 rather than at
  // 7, 5.
  studio.Move("player2_joel_2", {7, 5});
  studio.director.SetControlledTeam(0);
  studio.PlayTurn();
  studio.director.ReplayLastTurn();
  CHECK(studio.Pawn("player2_joel_2").Position.IsNone());
  studio.director.SetControlledTeam(1);
  CHECK(studio.Pawn("player2_joel_2").Position == Position{7, 7});
}

TEST_CASE("rings follow the side that is controlled") {
  Studio studio;
  // Side 0 is controlled at the start, so beginning with 1 makes both rounds a real change.
  for (int team : {1, 0}) {
    studio.director.SetControlledTeam(team);
    for (const core::Pawn& pawn : GameManager::Instance().CurrentState()->Pawns) {
      auto* view =
          GameManager::Instance().board->pawns().GetPawnObject(pawn.Id)->InChildren<match::PawnIndicatorView>();
      // Comparing two truth values checks both directions: the controlled player's pawns have the
      // solid ring, and the others don't.
      CHECK((view->ring->sprite == view->solidRing) == (pawn.PlayerId == studio.director.ControlledPlayerId()));
    }
  }
}

TEST_CASE("a scene goes on after a king has fallen, and can be filmed again") {
  Studio studio;
  // This takes away the king that the fixture put at 4, 0, so the match starts with one side
  // lacking its king.
  studio.director.RemovePawnAt(4, 0);
  studio.director.BuildMatch();
  for (int turn = 1; turn <= 2; ++turn) {
    studio.PlayTurn();
    CHECK(GameManager::Instance().CurrentState()->TurnNumber == turn);
  }
  // The extra time would let a game over screen appear if one were on its way.
  studio.Run(3);
  CHECK_FALSE(studio.world().Find<match::GameOver>()->IsShown());
  studio.director.ReplayLastTurn();
  CHECK(GameManager::Instance().CurrentState()->TurnNumber == 1);
}

TEST_CASE("the computer plays again once the studio's match is left") {
  Studio studio;
  studio.director.BuildMatch();
  CHECK(GameManager::Instance().DisableAI);
  GameManager::Instance().ReturnToMainMenu();
  CHECK(!GameManager::Instance().DisableAI);
  // The director is still there after the match has been left. Without a Game scene, BuildMatch
  // explains itself in Status instead of building.
  studio.director.BuildMatch();
  CHECK(studio.director.Status == "GameManager introuvable : la scène Game n'est pas chargée.");
}

TEST_CASE("a change of map may leave champions beside the board or on a hole; the turn plays, and holes can be hit") {
  Studio studio;
  studio.director.Config.mapName = "MapTD_Official_desert_lvl2";
  const content::MapData& map = *studio.director.SelectedMap()->Data();
  Position hole{0, 0};
  // Goes through the map row by row until it meets a tile that isn't valid. On a map 10 wide, i =
  // 23 gives 3, 2. A map without holes ends the loop just below the last row, where Y equals the
  // height, and the REQUIRE then stops the test.
  for (int i = 0; map.IsValidPosition(hole); ++i) hole = {i % map.width, i / map.width};
  REQUIRE(hole.Y < map.height);
  studio.director.PlacePawn(0, "sakor", 30, 12, 1, "");
  studio.director.PlacePawn(1, "sakor", hole.X, hole.Y, 1, "");
  studio.director.BuildMatch();
  studio.PlayTurn();

  Vec2 place = GameManager::Instance().mapManager->GetTileWorldPosition(hole.X, hole.Y);
  // The tile goes to the world, to the screen and back to the grid, and must survive the trip
  // although it is a hole.
  CHECK(studio.director.TryPointerToGrid(engine::Camera::Main(studio.world())->WorldToScreen(place)) == hole);
}

TEST_CASE("clicks on the board place and erase champions only while the pawns' tab shows") {
  Studio studio;
  TrailerStudioUI& panel = *studio.world().Find<TrailerStudioUI>();
  panel.tab = TrailerStudioUI::Pions;
  panel.brush = {.team = 0, .pawnId = "sakor"};
  // The enemy's shark stands on this tile. Placing a champion here replaces him, so team 2 is left
  // with its king.
  studio.Click({6, 7});
  CHECK(studio.director.Config.team2.pawns.size() == 1);
  CHECK(studio.Pawn("player1_sakor_2").Position == Position{6, 7});

  panel.brush.isEraser = true;
  // The eraser stays chosen while the panel is hidden, so the click that erases nothing and the
  // one that does differ only in F6.
  studio.Do("key F6");
  studio.Click({6, 7});
  CHECK(studio.director.EntryAt(6, 7));
  studio.Do("key F6");
  studio.Click({6, 7});
  CHECK(!studio.director.EntryAt(6, 7));

  panel.brush.isEraser = false;
  studio.Do("key Escape; wait 0.5");  // the settings lie over the board
  studio.Click({6, 7});
  CHECK(!studio.director.EntryAt(6, 7));
}

TEST_CASE("a click or a key counts in a developer's window even where it is shorter than a frame") {
  // The counters are declared before the game, because the window's function refers to them for as
  // long as the game runs it.
  int clicks = 0, keys = 0;
  RunningGame game;
  auto count = [&] {
    clicks += ImGui::IsMouseClicked(ImGuiMouseButton_Left);
    keys += ImGui::IsKeyPressed(ImGui::GetKeyIndex(ImGuiKey_Backspace));
  };
  game.world().System<engine::DeveloperWindows>().Add({[] { return true; }, count});
  game.Run(0.1);
  // Down and up are queued with no frame in between. Reading only the state at the end of a frame
  // would miss both, and the exact count also rules out counting one twice.
  for (auto kind : {engine::DeviceEvent::Down, engine::DeviceEvent::Up}) engine::Input().Add({.kind = kind});
  for (auto kind : {engine::DeviceEvent::KeyDown, engine::DeviceEvent::KeyUp})
    engine::Input().Add({.kind = kind, .key = engine::Key::Backspace});
  game.Run(0.2);
  CHECK(clicks == 1);
  CHECK(keys == 1);
}

TEST_CASE("presets come back as they were saved, and stay in their folder") {
  RunningGame game({.player = ""});
  TrailerConfig config{.mapName = "Map1v1", .environment = content::MapEnvironment::Desert};
  config.team2.pawns = {{"wakz", 1, 2, 3, "classic", true}};
  // Spaces around a name are trimmed and slashes become underscores, so the first name can't leave
  // the folder. The blank name is accepted too, but adds no entry to the list.
  for (const char* name : {" ../plan/1 ", "B", "a", "  "}) CHECK(config.Save(name));
  CHECK(!config.Save(std::string(300, 'x')));  // longer than a file's name may be
  // The order ignores case: "a" comes before "B".
  CHECK(TrailerConfig::ListPresets() == std::vector<std::string>{".._plan_1", "a", "B"});
  // Comparing the JSON covers the fields that are saved. Load cleans the name as Save does, so the
  // raw name without its spaces finds the file.
  CHECK(base::WriteJson(TrailerConfig::Load("../plan/1").value()) == base::WriteJson(config));

  // A preset in an older form names its map by an asset path, from which the bare name is taken.
  // Its environment of 9 doesn't keep it from loading, and what it lacks keeps its default.
  base::WriteFile(TrailerConfig::PresetsFolder() + "/old.json",
                  R"({"mapAssetPath": "Maps/MapX.asset", "environment": 9})");
  TrailerConfig old = TrailerConfig::Load("old").value();
  CHECK(old.mapName == "MapX");
  CHECK(old.team2.playerName == "Joueur");

  base::WriteFile(TrailerConfig::PresetsFolder() + "/torn.json", "{");
  CHECK(!TrailerConfig::Load("torn"));
  CHECK(game.logged.Has("Preset illisible"));
}

TEST_CASE("F11 hides rings and badges, but no champion") {
  Studio studio;
  // A part can be hidden by being switched off or by its own visibility, so both are asked.
  auto isDrawn = [](const engine::Graphic* part) { return part->IsOn() && part->isVisible; };
  auto ringsShown = [&] {
    std::ptrdiff_t shown = 0;
    for (auto* ring : studio.world().All<match::PawnIndicatorView>())
      for (auto* part : {ring->glow.Get(), ring->ring.Get(), ring->core.Get()}) shown += isDrawn(part);
    return shown;
  };
  auto championsShown = [&] {
    std::ptrdiff_t shown = 0;
    for (const core::Pawn& pawn : GameManager::Instance().CurrentState()->Pawns)
      shown += std::ranges::count_if(
          GameManager::Instance().board->pawns().GetPawnObject(pawn.Id)->AllInChildren<engine::SkeletonGraphic>(),
          isDrawn);
    return shown;
  };
  auto rings = ringsShown(), champions = championsShown();
  // Without these two, a scene that draws nothing would pass the checks below.
  REQUIRE(rings > 0);
  REQUIRE(champions > 0);
  studio.Do("key F11");
  CHECK(ringsShown() == 0);
  CHECK(championsShown() == champions);
  studio.Do("key F11");
  CHECK(ringsShown() == rings);
  CHECK(championsShown() == champions);
}

TEST_CASE("F9 hides every canvas, also later ones, and brings back only those") {
  RunningGame game({.scene = "Game"});
  auto shown = [&] { return std::ranges::count(game.world().All<engine::Canvas>(), true, &engine::Canvas::IsOn); };
  game.Run(0.5);
  // A canvas that was off beforehand isn't in the count and must stay off when the others return.
  game.world().Create("Off").Add<engine::Canvas>().SetEnabled(false);
  auto before = shown();
  game.Do("key F9; wait 0.1");
  CHECK(shown() == before);
  game.Do("key LeftControl+F9");
  game.world().Create("Later").Add<engine::Canvas>();
  game.Run(0.1);
  CHECK(shown() == 0);
  game.Do("key LeftControl+F9");
  // If 5 canvases were shown before, 6 are now: those 5 and "Later", which was made while they
  // were hidden. "Off" would make it 7.
  CHECK(shown() == before + 1);
}
