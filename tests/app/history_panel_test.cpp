/*
 * These tests open the turn history over a running match and check how it folds, how it replays
 * past turns on the board, and when it gives the board back. Reader builds a match with some turns
 * behind it, waits for the rows to exist and then switches the AI off; the tests reach sections by
 * key and rows by index. Pointing at a row starts a replay that hides the current plan, and
 * leaving, closing, clicking elsewhere or submitting a turn ends it in different ways. The last
 * test covers the separate window with the order of the spells.
 */
#include "app/benches/resolution.h"
#include "app/running_game.h"
#include "engine/graphics/counters.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/planned_views.h"
#include "match/board/pawns/board_pawns.h"
#include "match/hud/game_hud.h"
#include "match/hud/resolution/history_entry_ui.h"
#include "match/hud/resolution/history_row.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/hud/resolution/turn_history_panel.h"
#include "match/hud/widgets/hud_icon_button.h"
#include "match/input/action_arrow_renderer.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/planning/shown_plan.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/solo/game_bootstrapper.h"

using namespace match;

namespace {

// The history is open after some turns.
struct Reader : RunningGame {
  explicit Reader(bool isPhone = false, const std::string& turns = "3") : RunningGame({.isPhone = isPhone}) {
    app::ShowHistory(world(), turns);
    RunUntil([this] { return world().Find<HistoryRow>(); });
    Run(0.2);
    match().DisableAI = true;
  }
  static GameManager& match() { return GameManager::Instance(); }
  TurnHistoryPanel& panel() { return *world().Find<TurnHistoryPanel>(); }
  TurnHistoryManager& history() { return *world().Find<TurnHistoryManager>(); }
  Object& Section(const std::string& key) { return *panel().object().FindDeep("Section_" + key); }
  // A header is the sibling directly before its section, so the section must not be the first
  // child.
  Object& HeaderOf(const std::string& key) { return *Section(key).Parent()->Child(Section(key).SiblingIndex() - 1); }
  // A folded section is inactive and counts as 0, whatever size its transform still has.
  float Height(const std::string& key) { return Section(key).IsActive() ? Section(key).transform().Size().y : 0; }
  Object& Row(std::size_t index) { return world().All<HistoryRow>().at(index)->object(); }
  // Commands find their target by name, so the part is called "Aim" for the length of one command.
  // Renaming it afterwards keeps the next "Aim" unique; the original name is not restored, so
  // parts aimed at here must not be looked up by name later.
  void Do(const std::string& verb, Object& part) {
    part.Rename("Aim");
    RunningGame::Do(verb + " Aim");
    part.Rename("Aimed");
  }
  using RunningGame::Do;
};

}  // namespace

TEST_CASE("the history opens with its newest turn, folds, and forgets what was folded") {
  Reader game;
  CHECK_FALSE(IsActive(game.panel().panelPastilleRed));
  CHECK(IsActive(game.panel().panelPastilleBlue));
  CHECK(game.Height("turn_2") == 0);
  // Both heights are measured while everything in turn 3 is open; later checks compare against
  // them.
  float turn = game.Height("turn_3"), moves = game.Height("cat_3_moves");
  REQUIRE(moves > 50);
  game.Do("click", game.HeaderOf("cat_3_moves"));
  // Folding takes time: right after the click the section still has some height, and the turn
  // around it has shrunk by the same amount. If the moves went from 60 to 45, the turn would have
  // to be 15 lower.
  CHECK(game.Height("cat_3_moves") > 0);
  CHECK(turn - game.Height("turn_3") == doctest::Approx(moves - game.Height("cat_3_moves")));
  game.Run(0.3);
  CHECK(game.Height("cat_3_moves") == 0);

  game.Do("click", game.HeaderOf("turn_3"));
  game.Run(0.3);
  game.Do("click", game.HeaderOf("turn_2"));
  game.Run(0.3);
  CHECK(game.Height("turn_2") > 0);
  CHECK(game.Height("cat_2_moves") == 0);
  // Raising the event makes the list anew. Turn 2, opened by hand, stays open, while turn 3 is
  // back at its full first height although both it and its moves had been folded.
  game.history().OnHistoryUpdated.Raise();
  game.Run(0.1);
  CHECK(game.Height("turn_2") > 0);
  CHECK(game.Height("turn_3") == doctest::Approx(turn));

  // Closing and opening drops the folding done by hand, so turn 2 is shut again.
  game.Do("click CloseHistory; click ButtonHistorique");
  CHECK(game.Height("turn_2") == 0);
  // The counters are cleared once the panel stands open, so the check covers only idle time: an
  // open history that nobody touches must not cause layouts.
  engine::Count() = {};
  game.Run(0.2);
  CHECK(engine::Count().layouts == 0);

  INFO("online it hangs on the left, in place of the column there");
  // The panel is closed before the local player changes and opened after it, because the side and
  // the pastille are checked for a panel opened as player2.
  game.panel().Toggle();
  game.match().localPlayerId = "player2";
  game.panel().Toggle();
  CHECK(game.panel().transform().Corners()[0].x == doctest::Approx(0));
  CHECK_FALSE(IsActive(game.panel().panelPastilleBlue));
  CHECK(IsActive(game.panel().panelPastilleRed));

  INFO("the next match has none");
  game.world().Find<GameBootstrapper>()->Restart();
  CHECK_FALSE(game.world().Find<HistoryRow>());
  CHECK(game.panel().toggleButton->object().Get<HudIconButton>()->IsDimmed());
}

TEST_CASE("a line under the pointer is played on the board until the match needs it") {
  Reader game;
  const Pawn& king = *game.match().CurrentState()->GetKing("player1");
  // All four neighbours are tried, so the test doesn't depend on where the king stands after three
  // turns.
  for (Position step : {Position{1, 0}, {-1, 0}, {0, 1}, {0, -1}})  // one of them is free
    game.match().planning().AddActionAsync({.PawnId = king.Id, .TargetPosition = king.Position + step});
  ShowPlan(game.match());
  auto showsPlan = [&game] { return !game.match().board->plans().Moves().empty(); };
  REQUIRE(showsPlan());
  // Closing and reopening the panel without pointing at a row must leave the plan on the board.
  game.Do("click ButtonHistorique; click ButtonHistorique");
  CHECK(showsPlan());
  auto& arrows = *game.world().Find<ActionArrowRenderer>();
  arrows.SetShowAllArrows(true);
  CHECK_FALSE(arrows.object().Children().empty());

  game.Do("move", game.Row(0));
  CHECK(game.match().IsReplayingHistory());
  CHECK_FALSE(showsPlan());
  CHECK(arrows.object().Children().empty());

  INFO("the outcome lingers when the pointer leaves");
  // At 2.7 after leaving the row the replay still holds the board; the further 0.5 brings it to
  // 3.2, by which time the plan and its arrows must be back.
  game.Do("move 900,500; wait 2.7");
  CHECK(game.history().IsReplaying());
  game.Run(0.5);
  CHECK(showsPlan());
  CHECK_FALSE(arrows.object().Children().empty());

  INFO("who clicks beside the panel doesn't wait for that");
  game.Do("move", game.Row(0));
  game.Do("click 900,500");
  CHECK_FALSE(game.match().IsReplayingHistory());

  INFO("closing brings the match back at once");
  // This time nothing is waited for: the replay has to be over as soon as Toggle returns.
  game.Do("move", game.Row(1));
  game.panel().Toggle();
  CHECK_FALSE(game.match().IsReplayingHistory());
  game.Do("click ButtonHistorique");
  CHECK(showsPlan());

  INFO("a turn takes the board, closes the panel, and is played to its end");
  game.Do("move", game.Row(0));
  REQUIRE(game.history().IsReplaying());
  REQUIRE(game.match().planning().SubmitTurn());
  game.RunUntil([&] { return game.match().IsResolving; });
  CHECK_FALSE(game.match().IsReplayingHistory());
  CHECK_FALSE(game.panel().IsOpen());
  CHECK(IsActive(game.panel().panelPastilleRed));
  // The panel may be opened while the turn resolves, but pointing at a row must not start a replay
  // then.
  game.Do("click ButtonHistorique");
  game.Do("move", game.Row(1));
  CHECK_FALSE(game.history().IsReplaying());
  game.Do("move 900,500");
  // Reader began with three turns, so a fourth entry means that the submitted one has been
  // recorded. The log then shows whether its playback was cut short.
  game.RunUntil([&] { return game.history().History().size() == 4; });
  CHECK(game.logged.Text().find("stopped externally") == std::string::npos);
  CHECK(game.Section("turn_4").IsActive());

  INFO("the king of who gives up falls on the board as it is now");
  game.Do("move", game.Row(0));
  REQUIRE(game.history().IsReplaying());
  game.match().gameMode = match::GameMode::Online;
  game.match().ending().OnOnlineGameEnd("player1", "player2");
  game.Run(0.1);
  CHECK_FALSE(game.history().IsReplaying());
}

TEST_CASE("a duel is shown again to its end") {
  Reader game(false, "6");
  // Entries in the event list can be null, hence the test before As.
  auto isDuel = [](const auto& event) { return event && event->template As<core::DuelEvent>(); };
  const auto& turns = game.history().History();
  auto fought = std::ranges::find_if(
      turns, [&](const TurnHistoryEntry& turn) { return std::ranges::any_of(turn.Result.Events, isDuel); });
  REQUIRE(fought != turns.end());
  const TurnHistoryEntry& turn = *fought;
  const core::TurnEvents& events = turn.Result.Events;
  auto found = std::ranges::find_if(events, isDuel);
  const core::DuelEvent& duel = *(*found)->As<core::DuelEvent>();
  // The winner is one of the two fighters, so the loser is the other: if Pawn1Id won, Pawn2Id has
  // to fall.
  Name loser = duel.WinnerId == duel.Pawn1Id ? duel.Pawn2Id : duel.Pawn1Id;
  auto stands = [&] { return IsActive(game.match().board->pawns().GetPawnObject(loser)); };
  // The replay takes positions in the turn's event list, here only that of the duel. The loser
  // must be standing again at its start, although he fell in that turn, and be gone before it
  // ends.
  game.history().StartReplay(turn.TurnNumber, {static_cast<int>(found - events.begin())});
  game.Run(0.2);
  CHECK(stands());
  game.RunUntil([&] { return !stands(); }, 10);
}

TEST_CASE("on a phone the cross of the history lights nobody whose portrait lay below it") {
  Reader game(true);
  SUBCASE("at once") {}
  SUBCASE("while a line is played") { game.Do("click", game.Row(0)); }
  game.Do("click CloseHistory; wait 0.2");
  CHECK_FALSE(GameHUD::Live()->focus.hoveredPastillePawnId);
}

TEST_CASE("on a phone one tapped line is active, until it or the board is tapped, or the list is made anew") {
  Reader game(true);
  // A coarser step than usual, as each of the three endings runs the game for 7 in all.
  game.step = 0.2;
  const std::function<void()> endings[] = {[&] { game.Do("click", game.Row(1)); }, [&] { game.Do("click 600,500"); },
                                           [&] { game.history().OnHistoryUpdated.Raise(); }};
  for (const auto& end : endings) {
    game.Do("click", game.Row(0));
    game.Do("click", game.Row(1));
    // Longer than the 3.2 after which a replay left by the mouse is over, so a tapped line
    // demonstrably keeps going. Afterwards the same span without an active line must let it run
    // out.
    game.Run(3.5);
    CHECK(game.history().IsReplaying());
    end();
    CHECK_FALSE(HistoryEntryUI::HasMobileActive());
    game.Run(3.5);
    CHECK_FALSE(game.history().IsReplaying());
  }
}

TEST_CASE("the order of the spells lights every place of the spell under the pointer; lessons can keep it open") {
  RunningGame game({.scene = "Game"});
  game.Run(0.2);
  auto& window = *game.world().Find<SpellPhaseOrderPanel>();
  window.SetCloseLocked(true);
  game.Do("click ButtonShowOrder; move arrow");
  std::string lit;
  for (SpellOrderRow* row : game.world().All<SpellOrderRow>())
    if (IsActive(row->highlight)) lit += row->spellId.String() + " ";
  // Each lit row adds its spell and a space, so this text means exactly two lit rows, both for
  // arrow.
  CHECK(lit == "arrow arrow ");
  game.Do("click CloseOrder");
  CHECK(window.IsOpen());
  window.SetCloseLocked(false);
  game.Do("click CloseOrder");
  CHECK_FALSE(window.IsOpen());
  for (std::string_view phase : ResolutionPhaseFeed::AllPhases) CHECK(window.TryGetPhaseColor(phase));
  // A name that is no phase gives no row instead of failing.
  CHECK_FALSE(window.PhaseRowRect("tea"));
}
