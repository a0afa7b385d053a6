/*
 * Watches the example match as a replay. Viewer cuts it to the turns wanted, begins it through
 * ReplayController and waits for the bar; the cases then steer with the bar's buttons and
 * timeline. What the board shows is compared with the states that the session keeps for each turn.
 * The controller and the match are fetched anew at each use, since beginning again or changing
 * sides goes through a change of scenes.
 */
#include "app/benches/resolution.h"
#include "app/running_game.h"
#include "engine/graphics/screen.h"
#include "match/board/board_renderer.h"
#include "match/board/parts/pawn_name_label.h"
#include "match/board/pawns/board_pawns.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/replay_bar_view.h"
#include "match/orchestration/history/replay_controller.h"
#include "match/orchestration/history/replays.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/playback/animation_player.h"
#include "ui/loc/localization_manager.h"

using namespace match;

namespace {

struct Viewer : RunningGame {
  // Of the example's first turns, or of all.
  explicit Viewer(std::size_t turns = 99, std::string profile = "") {
    net::ReplayPayload payload = app::ExampleMatch();
    // The smaller number is taken because resize would otherwise fill the match up with empty
    // turns.
    payload.Turns.resize(std::min(turns, payload.Turns.size()));
    session = std::make_shared<const ReplaySession>(payload);
    // The session is read when the context is called, not here, so it has to be set before Begin.
    auto context = [this] { return ReplayController::Context("Duel", base::UtcMilliseconds(), session->TurnCount()); };
    REQUIRE(ReplayController::Begin(session, "stranger", std::move(profile), context));
    WaitForBar();
  }
  void WaitForBar() {
    RunUntil([this] { return world().Find<ReplayBarView>(); });
    Run(0.6);  // the cover over the change of scenes
  }
  static ReplayController& replay() { return *ReplayController::Instance(); }
  static GameManager& match() { return GameManager::Instance(); }

  // Gives a point on the timeline as the "x,y" of a script, halfway up the bar. Corners count y
  // from the bottom and scripts from the top, so on a screen 720 high a y of 20 becomes 700. The
  // place is worked out when the script is put together, before any of it runs.
  std::string OnTimeline(float fraction) {
    auto corners = world().Find<ReplayBarView>()->timeline->transform().Corners();
    Vec2 pixel{std::lerp(corners[0].x, corners[2].x, fraction), (corners[0].y + corners[2].y) / 2};
    return base::Format("{0},{1}", pixel.x, engine::CurrentScreen().size.y - pixel.y);
  }
  void CheckBoardShows(int turn) {
    CHECK(replay().ShownTurn() == turn);
    // State 0 is the board before the first turn, so a turn's number is also the index of the
    // state it leaves behind.
    for (const Pawn& pawn : session->States.at(static_cast<std::size_t>(turn)).Pawns) {
      const Pawn& shown = match().CurrentState()->RequirePawn(pawn.Id);
      CHECK(shown.IsAlive == pawn.IsAlive);
      // The board may be turned for the player whose side is shown, so the recorded tile is turned
      // likewise before comparing.
      CHECK(shown.Position == match().mirror.Apply(pawn.Position));
    }
  }

  ReplayController::Session session;
};

}  // namespace

TEST_CASE("a recorded match plays to its end, and from the start again") {
  Viewer game;
  REQUIRE(game.session->Final().WinnerId);
  // Without the animations the turns pass quickly, as do the speed and the longer frames set
  // below.
  Remove(game.match().animations);  // other tests watch turns being played
  game.Do("click speedButton; click speedButton");
  CHECK(game.Shows("x5"));
  game.step = 0.25;
  game.RunUntil([&] { return !game.replay().IsPlaying(); });
  game.CheckBoardShows(game.session->TurnCount());
  CHECK(game.world().Find<TurnHistoryManager>()->History().back().TurnNumber == game.session->TurnCount());
  game.Do("click playButton");
  // Played from the end, the match starts over; it may already have reached turn 1 when the script
  // is done.
  CHECK(game.replay().ShownTurn() <= 1);
  CHECK(game.replay().IsPlaying());
}

TEST_CASE("a jump to the end shows the last turn, whichever was played before") {
  Viewer game;
  // A turn must have been played first, so that its result is there and could wrongly stay on show
  // after the jump.
  game.RunUntil([&] { return game.match().LastTurnResult.has_value(); });
  game.Do("click " + game.OnTimeline(0.999f) + "; wait 0.2");
  game.CheckBoardShows(game.session->TurnCount());
  CHECK(game.Shows(base::Format("Tour {0}", game.session->TurnCount())));
}

TEST_CASE("a match that the player has just seen end names its turns when he watches it again") {
  Viewer game;
  // Ends the running match as a real one would end, so that the replay begun next follows a match
  // just played.
  game.match().ending().OnGameOver("player1");
  REQUIRE(ReplayController::Begin(game.session, "player1", ""));
  game.WaitForBar();
  game.Do("click " + game.OnTimeline(0.999f) + "; click " + game.OnTimeline(0.001f) + "; wait 0.2");
  CHECK(game.match().ending().TurnOnShow() == 1);
  // The first click starts a turn and the second finishes it at once, so two clicks lead one turn
  // on.
  game.Do("click nextButton; click nextButton; wait 0.2");
  CHECK(game.match().ending().TurnOnShow() == 2);
}

TEST_CASE("the timeline and the buttons lead to any turn, from either side") {
  Viewer game(7);
  CHECK(game.Shows(": ANN"));
  game.Do("click " + game.OnTimeline(0.6f));
  CHECK_FALSE(game.replay().IsPlaying());
  // Of seven turns, 0.6 is 4.2 and gives turn 4. Further down, 0.85 is 5.95 and gives 6, so the
  // nearest turn is taken, not the one below.
  game.CheckBoardShows(4);

  game.Do("click nextButton");
  REQUIRE(game.match().replays().ReplayBusy());
  game.Do("click speedButton; wait 0.1");
  // Game time runs at three times the real time after one click on the speed button.
  CHECK(engine::Time().delta == doctest::Approx(3 * engine::Time().realDelta));
  // A click while turn 5 is being played does not go on to turn 6: it cuts the playing short and
  // shows how turn 5 ended.
  game.Do("click nextButton");
  CHECK_FALSE(game.match().replays().ReplayBusy());
  game.CheckBoardShows(5);

  game.Do("click prevButton; click nextButton; click nextButton");
  // Turn 5 has been played twice by now, but must be listed once; the turns jumped over are not
  // listed.
  CHECK(game.world().Find<TurnHistoryManager>()->History().size() == 1);

  game.Do("drag " + game.OnTimeline(0.1f) + " " + game.OnTimeline(0.85f));
  game.CheckBoardShows(6);
  int rotation = game.match().mirror.RotationSteps;
  game.Do("click sideButton");
  game.WaitForBar();
  CHECK(game.Shows(": BOB"));
  CHECK(game.match().LocalPlayerId() == "player2");
  CHECK(game.match().mirror.RotationSteps == game.session->StartState().Map->GetRotationSteps(1));
  // The two sides see the board turned differently; were they alike, the check above would prove
  // nothing.
  CHECK(game.match().mirror.RotationSteps != rotation);
  // Changing sides keeps both the pause and the turn.
  CHECK_FALSE(game.replay().IsPlaying());
  game.CheckBoardShows(6);
}

TEST_CASE("a replay goes on in the language that is chosen meanwhile, names on the board included") {
  Viewer game;
  engine::Object& king = *game.match().board->pawns().GetPawnObject("player1_king");
  auto kingsName = [&king] { return king.InChildren<PawnNameLabel>()->Renderer()->text; };
  CHECK(kingsName() == "Roi");
  std::string turns = std::to_string(game.session->TurnCount());
  CHECK(game.Shows("Duel · 1er juin · " + turns + " tours"));
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::German);
  CHECK(game.Shows("Duel · 1. Juni · " + turns + " Runden"));
  // The king is the same object as before, so his label must have been rewritten in place.
  CHECK(kingsName() == "König");
}

TEST_CASE("the timeline has ticks to suit its length") {
  RunningGame game;
  // The step between ticks grows with the length: 5 up to 20 turns, 10 from 21, 20 at 61. The last
  // turn gets no tick of its own, so 20 turns end with 15.
  const std::pair<std::size_t, std::string> cases[] = {{1, ""}, {20, "5 10 15"}, {21, "10 20"}, {61, "20 40 60"}};
  net::ReplayPayload payload = app::ExampleMatch();
  for (const auto& [turns, ticks] : cases) {
    payload.Turns.assign(turns, {});
    auto& bar = *engine::Spawn<ReplayBarView>(ReplayController::BarPrefabPath);
    bar.Show(ReplaySession(payload), "player1");
    CHECK(base::Join(bar.tickTemplate->Parent()->AllInChildren<engine::Text>(), " ", &engine::Text::text) == ticks);
  }
  payload.Turns.clear();
  // A match without turns cannot be watched, and Begin says so by returning false.
  CHECK_FALSE(ReplayController::Begin(std::make_shared<const ReplaySession>(payload), "player1", ""));
}

TEST_CASE("leaving a replay leads back to the profile that it came from") {
  Viewer game(2, "bob");
  game.world().scenes().Add("MainMenu", [](engine::World&) {});  // counts only where the program has none
  std::string opened;
  // The hook is static and would outlive this case, while the lambda writes to a local string; the
  // former hook is therefore kept and put back before the checks.
  auto before = std::exchange(ReplayController::openProfile, [&opened](const std::string& userId, int tab) {
    opened = base::Format("{0} {1} {2}", engine::ActiveScene(), userId, tab);
  });
  SUBCASE("by its bar") { game.Do("click quitButton"); }
  SUBCASE("by the settings") { game.Do("key Escape; wait 0.5; click leaveButton"); }
  game.RunUntil([] { return !ReplayController::IsRunning(); }, 10);
  ReplayController::openProfile = before;
  // The profile must be opened when the menu is already the active scene, and for the user that
  // the replay was begun with.
  CHECK(opened == "MainMenu bob 1");
  CHECK_FALSE(game.match().IsReplay);
}
