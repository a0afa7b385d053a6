/*
 * Tests the machinery of tutorial steps at several levels: pawn references and plan conditions as
 * pure functions, whole step lists in a loaded puzzle, the authored content against its
 * catalogues, and the telemetry. Rehearsal hands a list written in JSON to the game's own
 * TutorialController, so hiding, locking, waiting and restoring run as they do in play. A step is
 * shown, waits for its condition and gives way to the next, and the end of the list undoes what
 * the steps have changed on the screen.
 */
#include "app/hud/match_at_hand.h"
#include "app/tutorials/newcomer.h"
#include "content/catalogues.h"
#include "engine/assets/template.h"
#include "features/tutorials/steps/step_conditions.h"
#include "features/tutorials/target_linter.h"
#include "features/tutorials/tutorial_telemetry.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/hud/game_hud.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "ui/loc/loc.h"

using namespace features;
using enum TutorialAdvance;

namespace {

TutorialStepSO StepOf(const std::string& json) {
  TutorialStepSO step;
  // ParseJson returns something that is true when it fails. REQUIRE ends the test there, so a
  // mistyped step can't go on with default fields.
  REQUIRE_FALSE(base::ParseJson(json, step));
  return step;
}

// Steps of a test's own, over the puzzle in which the king has a fallen champion.
struct Rehearsal : Newcomer<MatchAtHand> {
  explicit Rehearsal(const std::string& steps) : Newcomer(false) {
    REQUIRE_FALSE(base::ParseJson("{\"steps\": [" + steps + "]}", list));
    auto& controller = *world().Find<TutorialController>();
    // The controller keeps a pointer to the list. List and filter must both be in place before
    // LoadPuzzle, since loading is what sets the steps going.
    controller.steps = &list;
    // Spelled in other capitals than the puzzle's id on purpose: the filter must match regardless
    // of case.
    controller.puzzleIdFilter = "TUTOroi4";
    game->puzzles().LoadPuzzle(*content::Get().FindPuzzle("tutoRoi4"));
    Run(0.1);
  }
  // Members are destroyed before the base class, so the game is stopped here, while the list its
  // controller points to still exists.
  ~Rehearsal() { Kill(); }

  TutorialSteps list;
};

}  // namespace

TEST_CASE("pawn references name a side, a champion and a number") {
  CHECK(ResolvePawnRefToRuntimeId("enemy:tioo:0") == "player2_tioo_0");
  CHECK(ResolvePawnRefToRuntimeId("player:narkuss:1") == "player1_narkuss_1");
  // A reference needs exactly three parts and a side of "player" or "enemy" in lower case.
  // Anything else gives an empty id instead of an error.
  for (const char* other : {"", "player:narkuss", "ally:narkuss:0", "Player:narkuss:0", "player:a:0:1"})
    CHECK(ResolvePawnRefToRuntimeId(other).empty());
}

TEST_CASE("a plan meets the conditions that speak of it") {
  const std::vector<core::GameAction> plan{{core::ActionType::Move, "player1_wakz_0", {1, 2}},
                                           {core::ActionType::CastSpell, "player1_wakz_0", {3, 3}, base::Name("bite")},
                                           {core::ActionType::Evolve, "player1_tioo_0"}};
  // ActionsCount wants the exact number: three actions don't meet a count of 2.
  // SpecificActionQueued looks for a Move unless told otherwise, so the cell (3, 3) fails although
  // a spell is cast there. A reference that can't be resolved doesn't narrow that search, and it
  // makes ActionRemovedForPawn true because no action belongs to it. Spell ids are compared with
  // their case, so "Bite" isn't "bite". Manual is never met by a plan.
  const std::pair<const char*, bool> cases[] = {
      {R"("AnyActionAdded")", true},
      {R"("ActionsCount", "advanceCount": 3)", true},
      {R"("ActionsCount", "advanceCount": 2)", false},
      {R"("ActionAddedForPawn", "advancePawnRef": "player:tioo:0")", true},
      {R"("ActionAddedForPawn")", false},
      {R"("ActionRemovedForPawn", "advancePawnRef": "player:tioo:0")", false},
      {R"("ActionRemovedForPawn", "advancePawnRef": "nonsense")", true},
      {R"("SpecificActionQueued", "advancePawnRef": "nonsense", "advancePosition": {"X": 1, "Y": 2})", true},
      {R"("SpecificActionQueued", "advancePosition": {"X": 3, "Y": 3})", false},
      {R"("SpecificActionQueued", "advanceActionType": "Evolve", "advancePawnRef": "player:tioo:0")", true},
      {R"("SpecificActionQueued", "advanceActionType": "Evolve", "advancePawnRef": "player:wakz:0")", false},
      {R"("SpecificActionQueued", "advanceActionType": "CastSpell", "advancePosition": {"X": 3, "Y": 3})", true},
      {R"("SpecificActionQueued", "advanceActionType": "CastSpell", "advancePosition": {"X": 3, "Y": 3},
          "advanceSpellId": "Bite")",
       false},
      {R"("Manual")", false}};
  for (auto [condition, isMet] : cases) {
    INFO(std::string(condition));
    CHECK(StepCondition{StepOf(std::string("{\"advanceCondition\": ") + condition + "}")}.IsMetByPlan(plan) == isMet);
  }
}

TEST_CASE("steps hide, lock and bring in what they name, and the end takes it all back") {
  Rehearsal game(R"(
      {"name": "a", "message": "A", "showContinueButton": true, "hideUIKeys": ["history", "order"], "enemyPastilles": "Hide",
       "spawnPawnRefs": ["player:sakor:1"], "disablePawnSelection": true},
      {"name": "b", "message": "B", "showContinueButton": true, "hideUIKeys": ["order", "end-turn"]},
      {"name": "c", "silentStep": true, "lockSelectionToPawnRef": "player:sakor:1", "advanceCondition": "Delay",
       "advanceDelaySeconds": 1})");
  // In the order history, order, end of turn, which is how the arrays below are to be read.
  auto shown = [&] {
    return std::array{IsActive(game.Part("ButtonHistorique")), IsActive(game.Part("ButtonShowOrder")),
                      IsActive(game.Part("Fin Tour"))};
  };
  CHECK(shown() == std::array{false, false, true});
  CHECK(game.input->SelectionDisabled);
  // He has fallen in this puzzle, so being alive and having an object on the board is the work of
  // spawnPawnRefs.
  CHECK(game.Own("sakor").IsAlive);
  CHECK(game.game->board->pawns().GetPawnObject(game.Own("sakor").Id));
  CHECK_FALSE(game.Shows("PASSER LE TUTO"));

  game.FollowHint();
  CHECK(game.input->InputBlocked);  // between two hints
  // Switched on behind the tutorial's back. Both steps hide this button, so the second has to hide
  // it again and can't rely on the first having done so.
  game.Part("ButtonShowOrder")->SetActive(true);
  game.WaitForHint();
  CHECK(shown() == std::array{true, false, false});
  CHECK_FALSE(game.input->InputBlocked);

  game.FollowHint();
  // The silent step names nothing to hide and leaves the buttons as the step before had them. Its
  // delay of one second starts only after the pause between steps, so it is still running here and
  // over half a second later.
  game.Run(1);
  CHECK(shown() == std::array{true, false, false});
  CHECK(game.input->RestrictSelectionToPawnId == game.Own("sakor").Id);
  game.Run(0.5);
  CHECK_FALSE(game.Step());
  CHECK(shown() == std::array{true, true, true});
  CHECK_FALSE(game.input->RestrictSelectionToPawnId);
  CHECK(IsActive(game.hud->PastillePanelRect(false)));
}

TEST_CASE("a step waits for its own condition, holds, and goes on once") {
  Rehearsal game(R"(
      {"name": "pick", "message": "A", "showContinueButton": true, "blockInputOutsideTarget": false, "messageOffset": {"x": 500, "y": 350},
       "advanceCondition": "PawnSelected", "advancePawnRef": "player:king:0", "advanceHoldSeconds": 2},
      {"name": "close", "silentStep": true, "advanceCondition": "UIClosed", "advanceUIKey": "history"},
      {"name": "submit", "silentStep": true, "advanceCondition": "UIClicked", "advanceUIKey": "END-turn"},
      {"name": "last", "silentStep": true, "advanceCondition": "Custom"})");
  // The continue button is on show, but this step waits for a pawn, so pressing it changes
  // nothing.
  game.Do("click ContinueButton");
  CHECK(game.StepName() == "pick");
  game.Select(game.Own("king"));
  // A second selection during the hold of two seconds must not count as a second advance, or the
  // next step would be passed over.
  game.input->OnPawnSelected.Raise(game.Own("king"));
  CHECK(game.StepName() == "pick");
  game.Run(3);
  CHECK(game.StepName() == "close");
  game.Part("ButtonHistorique")->SetActive(false);
  game.Run(0.1);
  CHECK(game.StepName() == "submit");
  // The step asks for "END-turn" while the key is written "end-turn" elsewhere; case doesn't
  // matter for these keys either.
  game.Do("click submitTurnButton");
  CHECK(game.StepName() == "last");
  // The end of the puzzle ends the tutorial too, even with a step whose condition hasn't been met.
  game.game->puzzles().OnPuzzleComplete.Raise(false);
  CHECK_FALSE(game.Step());
}

TEST_CASE("every authored step says what the French catalogue says, under a name of its own") {
  RunningGame game;
  for (auto list : engine::LoadAll<TutorialSteps>(TutorialSteps::Folder))
    for (const TutorialStepSO& step : list->steps) {
      // Comparing addresses also proves that the name is unique: with a duplicate, one of the two
      // steps would get the other's address.
      CHECK(TutorialSteps::FindStep(step.name) == &step);
      for (auto [key, french] : {std::pair{ui::LocKeys::TutorialMessage(step.name), step.message},
                                 std::pair{ui::LocKeys::TutorialMobileMessage(step.name), step.mobileMessage}})
        if (!french.empty()) CHECK(ui::Loc::T(key) == ui::LocFormat::KeepPunctuation(french));
    }
  // Courses refer to steps by name, so a renamed step would otherwise leave a level without its
  // introduction.
  for (const auto& course : content::Get().courses)
    for (const auto& level : course.levels)
      if (level.introStep) CHECK(TutorialSteps::FindStep(level.introStep.Text()));
}

TEST_CASE("the linter names parts of the screen that tutorials no longer find") {
  RunningGame game;
  CHECK(features::LintTutorialTargets().empty());
  engine::Object* slot = engine::Load<engine::Template>("scenes/game")->Prototype()->FindDeep("Spell0");
  REQUIRE(slot);
  // This changes the shared template and not a copy, so the old name must be put back at the end
  // for the tests that follow. CHECK lets the test run on after a failure, which is why that line
  // is still reached.
  slot->Rename("FirstSpell");
  CHECK(
      base::Join(features::LintTutorialTargets(), "\n") ==
      "assets/tutorials/in_match.xml: \"first-spell\" looks for \"InGame/InfoPawn/Spell0\", which scenes/game does not "
      "have");
  slot->Rename("Spell0");
}

TEST_CASE("telemetry tells of the step that was left, and only for the tutorial in flight") {
  // Outer blanks go and inner ones stay. Each other character becomes one dash, also the é with
  // its two bytes.
  CHECK(TutorialTelemetry::Sanitize("  a b/é!  ") == "a b---");
  CHECK(TutorialTelemetry::Sanitize(std::string(120, 'x')).size() == 80);
  CHECK(TutorialTelemetry::ComputeVersion({}) == "empty");
  CHECK(TutorialTelemetry::ComputeVersion(std::array<std::string, 1>{"abc"}) == "7333ea7c");

  Newcomer<RunningGame> game;
  const TutorialStepSO steps[] = {StepOf(R"({"name": "one", "analyticsId": " intro_1 "})"),
                                  StepOf(R"({"name": "two"})")};
  TutorialTelemetry::Begin("first", steps, 0);
  game.clock.Advance(2.0002);
  // A blank id begins nothing, and completing a tutorial that isn't in flight is ignored. The
  // first one therefore keeps its start time, and its step still measures 2000 ms.
  TutorialTelemetry::Begin("  ", steps, 0);
  TutorialTelemetry::Complete("another");
  TutorialTelemetry::EnterStep("first", steps[1], 1);
  game.clock.Advance(1);
  // An empty id means the tutorial in flight. Its last step took 1000 ms and the whole 2000 + 1000
  // = 3000.
  TutorialTelemetry::Complete({});
  TutorialTelemetry::Begin("second", steps, 0);
  // Beginning another tutorial abandons the one still in flight, which is the report checked for
  // "second".
  TutorialTelemetry::Begin("third", steps, 0);
  TutorialTelemetry::Abandon("third");
  game.Run(0.1);
  CHECK(game.logged.Has(
      R"("phase":"step","stepId":"intro_1","stepIndex":0,"stepMs":2000,"nextStepId":"two","nextStepIndex":1)"));
  CHECK(game.logged.Has(R"("stepMs":1000,"nextStepId":"","nextStepIndex":0,"stepCount":2,"wallMs":3000)"));
  CHECK(game.Reports("second", "abandon") == 1);
  CHECK(TutorialTelemetry::ActiveTutorialId().empty());
}
