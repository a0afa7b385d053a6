/*
 * Plays the opening of a match in simulated time and compares what is on the stage at chosen
 * seconds with a short text. OnStage writes that text from pawns, boats, mascots, orbs and HUD,
 * and MayPlay tells whether the player has been given control. The scene itself, its clock and the
 * messages to and from the server belong to Opening. Where a case has subcases, its body runs
 * afresh for each of them, so the checks after the last subcase hold for every variant. Changes to
 * the server's state have to come before the call that starts the scene, since that call sends the
 * state.
 */
#include "content/catalogues.h"
#include "engine/graphics/camera.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/parts/orb_controller.h"
#include "match/board/pawns/board_pawns.h"
#include "match/input/player_input_controller.h"
#include "match/intro/game_intro_controller.h"
#include "match/intro/intro_sides.h"
#include "match/intro/opening.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "match/versus/intro_versus.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"

using namespace match;
using doctest::Approx;

namespace {

// Who is to be seen, the local side first: "boat king 5 mascot | boat | orbs hud".
std::string OnStage(Opening& scene) {
  std::string seen;
  for (bool isLocal : {true, false}) {
    const IntroStage& stage = scene.The<GameIntroController>();
    int champions = 0;
    bool hasKing = false;
    for (const BoardPawn& pawn : scene.game->board->pawns().All()) {
      auto* figure = pawn.object->InChildren<engine::SkeletonGraphic>();
      // A pawn counts once its figure is fully opaque, so one that is still fading in is not yet
      // seen. The last comparison drops the pawns of the side that is not being read in this
      // round.
      if (!figure || figure->color.a < 1 || (pawn.data.PlayerId == scene.game->LocalPlayerId()) != isLocal) continue;
      if (pawn.data.IsKing) hasKing = true;
      else ++champions;
    }
    if (engine::IsActive(stage.BoatAnchor(isLocal))) seen += "boat ";
    if (hasKing) seen += "king ";
    if (champions) seen += std::to_string(champions) + " ";
    if (engine::IsActive(stage.RidozZone(isLocal))) seen += "mascot ";
    // The bar is written for an empty side too, so a bare stage reads "| |" once Trim has taken
    // off the last blank.
    seen += "| ";
  }
  if (scene.world.Find<OrbController>()) seen += "orbs ";
  // A HUD that is still fading in is not named: its alpha has to have arrived at 1.
  if (scene.hud->alpha == 1) seen += "hud";
  return std::string(base::Trim(seen));
}

// Returns whether the input controller is enabled, and checks on the way that the camera control
// and both HUD flags agree with it. A lock that is released or set only in part thus fails in
// whichever test asks.
bool MayPlay(Opening& scene) {
  bool isOn = scene.The<PlayerInputController>().IsEnabled();
  CHECK(scene.The<CameraController>().IsEnabled() == isOn);
  CHECK(scene.hud->isInteractable == isOn);
  CHECK(scene.hud->blocksPointer == isOn);
  return isOn;
}

// The duel that Opening makes has a king and one other pawn on each side.
const std::string wholeDuel = "boat king 1 mascot | boat king 1 mascot | orbs hud";
constexpr float duelIsStaged = 18.5f;  // with one champion a side

}  // namespace

TEST_CASE("an opening brings both sides onto the board, one after the other") {
  Opening scene;
  scene.StartSolo();
  CHECK(scene.The<engine::Camera>().size == Approx(4).epsilon(0.1));
  // Seconds since the opening began, each with what is to be seen by then. The local side is
  // complete before the first figure of the other side shows.
  const std::pair<float, std::string> acts[] = {{4.5f, "| |"},
                                                {8.5f, "boat | |"},
                                                {9.1f, "boat king | |"},
                                                {11.2f, "boat king 1 | |"},
                                                {14.3f, "boat king 4 | |"},
                                                {17.5f, "boat king 5 | boat |"},
                                                {18.5f, "boat king 5 mascot | boat |"},
                                                {24.3f, "boat king 5 mascot | boat king 4 |"},
                                                {25.6f, "boat king 5 mascot | boat king 5 | orbs"},
                                                {28.9f, "boat king 5 mascot | boat king 5 mascot | orbs"}};
  for (const auto& [seconds, seen] : acts) {
    scene.RunTo(seconds);
    CAPTURE(seconds);
    CHECK(OnStage(scene) == seen);
    // The versus band runs during the first act alone: 4.5 lies before 4.67, and the next row is
    // already at 8.5.
    CHECK(IntroVersus::Running() == (seconds < 4.67f));
    CHECK_FALSE(MayPlay(scene));
  }
  scene.RunTo(30.3f);
  CHECK(OnStage(scene).ends_with("orbs hud"));
  CHECK(MayPlay(scene));
  CHECK(scene.The<engine::Camera>().size == Approx(8).epsilon(0.01));
  // A solo match has no other player to wait for, so the server is told nothing.
  CHECK(scene.Sent("introComplete") == 0);
  CHECK_FALSE(scene.server.logged.Has("[GameIntroController]"));
}

TEST_CASE("a king rides in his boat and jumps in an arc onto his tile") {
  Opening scene;
  scene.StartOnline();
  Object& boat = *scene.boats().localBoatAnchor->Child(0);
  scene.RunTo(5.3f);
  CHECK(Opening::Playing(boat) == "north_arrive");
  CHECK(boat.transform().LocalPosition().x < -1);
  Object* seat = boat.FindDeep("kingParentLocal");
  REQUIRE(seat->ChildCount() == 1);
  // Counted before the jump, so that this number is the index of the first root added after it:
  // with 7 roots now, the newcomer is Roots()[7].
  std::size_t roots = scene.world.Roots().size();

  scene.RunTo(8.15f);
  CHECK(boat.transform().LocalPosition() == Vec3());
  CHECK(seat->ChildCount() == 0);
  // Held as a Ref, which turns empty when the object is destroyed; the check after the landing
  // relies on that.
  Ref<Object> jumping = scene.world.Roots()[roots];
  CHECK(Opening::Playing(jumping) == "pawn_north_JUMP");
  // The height is taken from the jumping object down to its own second child, so it does not
  // depend on where the tile lies.
  float height = jumping->transform().Position().y - jumping->Child(1)->transform().Position().y;
  CHECK(height == Approx(2).epsilon(0.05));
  scene.RunTo(8.9f);
  CHECK_FALSE(jumping);
  CHECK(Opening::Playing(scene.game->board->pawns().GetKingObject("me")).ends_with("VICTORY"));
}

TEST_CASE("whoever the staging misses is there with the orbs") {
  Opening scene;
  scene.StartOnline();
  // This takes away the boat in which the king would ride, but leaves its anchor active. So at
  // second 9 the text has "boat 1" without a king, and by 12.4 he has to be there all the same.
  engine::Destroy(scene.boats().localBoatAnchor->Child(0));
  scene.The<GameIntroController>().opponentSpawnFXPrefab = nullptr;
  scene.RunTo(9);
  CHECK(OnStage(scene) == "boat 1 | boat |");
  scene.RunTo(12.4f);
  CHECK(OnStage(scene) == "boat king 1 mascot | boat king 1 | orbs");
}

TEST_CASE("an online opening waits for the others to have seen theirs") {
  Opening scene;
  scene.StartOnline();
  // Brackets the message: it has not been sent at 17 seconds and has been sent once at 18.5. The
  // subcases go on from there, and Run counts from that point.
  scene.RunTo(17);
  CHECK(scene.Sent("introComplete") == 0);
  scene.RunTo(duelIsStaged);
  CHECK(scene.Sent("introComplete") == 1);

  SUBCASE("an early answer does not hurry it") {
    scene.Say("gameReady");
    // This reaches second 20 with the answer long heard and the HUD still hidden; two more seconds
    // let the opening end at its usual pace.
    scene.Run(1.5f);
    CHECK(scene.hud->alpha == 0);
    scene.Run(2);
  }
  SUBCASE("a late answer ends it at once") {
    // Ten seconds of silence leave the HUD hidden. After the answer, 0.7 seconds are enough for it
    // to fade in completely.
    scene.Run(10);
    CHECK(scene.hud->alpha == 0);
    scene.Say("gameReady");
    scene.Run(0.7f);
  }
  SUBCASE("so does the end of the match") {
    scene.Run(5);
    // Set directly in the state that the game holds, without any gameReady, so the end of the
    // match alone has to break off the wait.
    scene.game->State()->Phase = core::GamePhase::Finished;
    scene.Run(0.7f);
  }
  SUBCASE("without an answer it asks again after a minute, and goes on") {
    // The message went out between 17 and 18.5, so a minute later is between 77 and 78.5. The two
    // runs stop on either side of that, at 76.5 and 79.5.
    scene.Run(58);
    CHECK_FALSE(MayPlay(scene));
    scene.Run(3);
    CHECK(scene.server.logged.Has("[GameIntro] gameReady not received after 60s — proceeding anyway"));
    // Sent counts from the start of the scene, so 2 means one more message since the first.
    CHECK(scene.Sent("introComplete") == 2);
  }
  CHECK(OnStage(scene) == wholeDuel);
  CHECK(MayPlay(scene));
}

TEST_CASE("a spectator from the start sees the opening, says nothing, and waits ten seconds at most") {
  Opening scene;
  // With a start emote chosen there is something that could be sent, which gives the check for
  // "emoteId" at the end its meaning.
  scene.loadout.SetStartEmote("0");
  scene.Watch(0);
  CHECK(OnStage(scene) == "| |");
  // At 26.5 the spectator is still waiting, and at 29.5 the wait is over, though nobody has said
  // gameReady.
  scene.RunTo(duelIsStaged + 8);
  CHECK(scene.hud->alpha == 0);
  scene.Run(3);
  CHECK(OnStage(scene) == wholeDuel);
  // Neither count can be negative, so a sum of 0 means that neither was sent.
  CHECK(scene.Sent("introComplete") + scene.Sent("emoteId") == 0);
}

TEST_CASE("who begins to watch while the first turn runs waits for nobody") {
  Opening scene;
  SUBCASE("on the clock") { scene.Watch(0, R"("turnDeadlineUtc":1906545640000)"); }
  SUBCASE("without one") {
    // Has to be set before Watch, which writes the state into its message.
    scene.state.NoTurnLimit = true;
    scene.Watch(0);
  }
  // At 22.5 all is shown, whereas the spectator in the case above is still waiting at 26.5.
  scene.RunTo(duelIsStaged + 4);
  CHECK(OnStage(scene) == wholeDuel);
}

TEST_CASE("a match that has begun is shown at once") {
  Opening scene;
  // How many introComplete messages are expected. Only a resume at turn 0 raises it, because there
  // the server has yet to hear that the opening is over.
  int tells = 0;
  SUBCASE("to a late spectator") { scene.Watch(1); }
  SUBCASE("when it is resumed") { scene.Resume(3); }
  SUBCASE("when it is resumed before its first turn, which the server still waits for") {
    scene.Resume(0);
    tells = 1;
  }
  // No RunTo comes before this: everything has to be in place within the few frames that the start
  // itself takes.
  CHECK(OnStage(scene) == wholeDuel);
  CHECK(MayPlay(scene));
  CHECK_FALSE(scene.The<GameIntroController>().IsPlaying());
  CHECK(scene.Sent("introComplete") == tells);
}

TEST_CASE("an online match without a state does not wait for ever") {
  Opening scene;
  // This function runs in place of the bootstrapper, so the game is called online although no
  // message has brought a state. The player has control meanwhile, but the intro goes on playing
  // until the minute is over.
  scene.StartSolo([&] { scene.game->gameMode = GameMode::Online; });
  CHECK(MayPlay(scene));
  scene.RunTo(59);
  CHECK(scene.The<GameIntroController>().IsPlaying());
  scene.RunTo(61);
  CHECK_FALSE(scene.The<GameIntroController>().IsPlaying());
}

TEST_CASE("puzzles, lessons and the editor are left as they are, without companions") {
  for (GameMode mode : {GameMode::Puzzle, GameMode::Lesson, GameMode::PuzzleEdit}) {
    CAPTURE(mode);
    Opening scene;
    GameManager::Instance().Choose(mode);
    scene.StartSolo([&] {
      if (mode == GameMode::PuzzleEdit) scene.game->gameMode = mode;
      // The odd alpha and the disabled controller serve as marks. An opening that ran here would
      // change them, and the exact comparison with 0.3 would notice.
      scene.hud->alpha = 0.3f;
      scene.The<PlayerInputController>().SetEnabled(false);
    });
    scene.Run(1);
    CHECK(scene.hud->alpha == 0.3f);
    CHECK_FALSE(scene.The<PlayerInputController>().IsEnabled());
    CHECK(OnStage(scene) == "| |");
    CHECK_FALSE(scene.mascots().MascotOf(true));
  }
}

TEST_CASE("tower defence stages one side, under its name, and then the first wave") {
  Opening scene;
  TowerDefenseFlow& towers = scene.game->towerDefense();
  scene.StartSolo([&] { towers.StartTDLevel(*content::Get().FindCourse("desert"), 0, TDDifficulty::Normal); });
  auto& intro = scene.The<GameIntroController>();
  // Counted before any wave. The same count at second 9 and a higher one at 19 show that the wave
  // waits for the staging.
  std::size_t defenders = scene.game->CurrentState()->Pawns.size();
  scene.RunTo(2.5f);
  CHECK(intro.namePlayerBlueCanvasGroup->alpha == 1);
  CHECK_FALSE(intro.affichageNameRed->IsActive());
  CHECK_FALSE(IntroVersus::Running());
  scene.RunTo(9);
  CHECK_FALSE(intro.affichageNameBlue->IsActive());
  CHECK(scene.game->CurrentState()->Pawns.size() == defenders);
  scene.RunTo(19);
  CHECK(scene.game->CurrentState()->Pawns.size() > defenders);
  CHECK(engine::IsActive(intro.RidozZone(true)));
  CHECK_FALSE(engine::IsActive(intro.RidozZone(false)));
  CHECK_FALSE(engine::IsActive(intro.BoatAnchor(false)));
  CHECK(MayPlay(scene));
}

TEST_CASE("ratings are shown in ranked duels only") {
  Opening scene;
  std::string rating = "ELO 1500";
  SUBCASE("ranked") {}
  SUBCASE("friendly") {
    scene.state.MatchType = core::MatchType::Friendly;
    rating = "";
  }
  SUBCASE("in a tournament") {
    scene.state.TournamentId = "cup";
    rating = "";
  }
  // Gives a rating to the opponent, "you", and to nobody else here; the local side's line is
  // expected to be empty in all three variants.
  const_cast<net::PlayerStats&>(scene.server.network->stats).CachePlayerStats({{.userId = "you", .eloRating = 1500}});
  scene.StartOnline();
  CHECK(intro::VersusInfo(false).name == "You");
  CHECK(intro::VersusInfo(false).sub == rating);
  CHECK(intro::VersusInfo(true).sub == "");
}

TEST_CASE("against the computer the player looks as he does today, not as in his last online match") {
  Opening scene;
  // A leftover from an earlier online match, which must not win over what the player has equipped
  // now.
  const_cast<net::Participants&>(scene.server.network->participants).Local.BorderId = "border_of_that_day";
  scene.StartSolo();
  CHECK(intro::VersusInfo(true).borderId == scene.server.network->ownership.EquippedBorderId());
}
