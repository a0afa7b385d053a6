/*
 * Runs the scenario files and checks the scenario language itself. ReadScenarios splits a text
 * into scenarios, ScenarioRun sets up and plays one, and Failures lists each expectation that did
 * not hold, with its line number ahead. The other tests make sure that wrong lines are reported
 * and that WriteScenario and ReadScenarios are inverse.
 */
#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "base/json.h"
#include "core/scenario/scenario.h"

// Every file in tests/core/scenarios. One alone: build/release/arena test tests/core/scenarios/duels.txt
TEST_CASE("scenarios") {
  std::vector<std::filesystem::path> files;
  // The path is relative, so the tests must start in the project's root; a missing directory
  // throws.
  for (const auto& entry : std::filesystem::directory_iterator("tests/core/scenarios"))
    if (entry.path().extension() == ".txt") files.push_back(entry.path());
  // Directories are listed in no particular order; sorting keeps the output the same from run to
  // run.
  std::ranges::sort(files);
  for (const auto& file : files) {
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    for (const core::Scenario& scenario : core::ReadScenarios(text.str())) {
      core::ScenarioRun run(scenario);
      for (const std::string& failure : run.Failures())
        FAIL_CHECK(scenario.title << "\n" << file.string() << ":" << failure);
    }
  }
}

TEST_CASE("a scenario tells what is wrong and where") {
  auto failures = [](const char* text) { return core::ScenarioRun(core::ReadScenarios(text).at(0)).Failures(); };
  // Covers the kinds of expectation that can follow the arrow: board, fields, computed values such
  // as EffectiveMobility, effects present or absent, and events that came or did not.
  CHECK(failures(R"(=== nothing happens
| K . k |
| a # 3 |
a Shield=2 StatusEffects=Freeze:0:-1
  roar  Range=2 AppliedEffect=Taunt
p2 Energy=4
->
| K . k |
| a # 3 |
a StatusEffects=Freeze:0:-1 EffectiveMobility=0
a has Freeze
a has no Stun
p2 Energy=6
state TurnNumber=1
DuelPhaseMarker Phase=1
no Death)")
            .empty());

  auto wrong = failures(R"(=== everything is wrong
| K . |
K Shild=2
->
| . K |
K Health=3
K has Stun
Death PawnId=K
no DuelPhaseMarker Phase=2
gibberish)");
  REQUIRE(wrong.size() == 7);
  CHECK(wrong[0] == "3: \"Shild=2\" sets nothing of a Pawn");
  CHECK(wrong[1] == "5: the board became\n     | K . |");
  CHECK(wrong[2] == "6: Health=1");
  CHECK(wrong[3] == "7: has none");
  // Events are looked for in order, so the message lists what was still to come at that point.
  CHECK(wrong[4].starts_with("8: did not come; what came from here on:\n     DuelPhaseMarker"));
  CHECK(wrong[5] == "9: came: DuelPhaseMarker Phase=2");
  CHECK(wrong[6] == "10: means nothing");
}

TEST_CASE("a written scenario reads back as the same state") {
  core::GameState state = core::ScenarioRun(core::ReadScenarios(R"(=== board
players player1 player2 player3
N is player1_narkuss_0
| K . N~ |
| a # 4 |
| c . ~ |
N Name="Petit Narkuss" Level=Gold Shield=2 StatusEffects=DuelBonus:1:-1:claw:N
  claw  Type=Control Range=2 AppliedEffect=Shield Name="Coup de griffe"
b  RespawnCost=4
c PlayerId=player3
player3 Energy=4
state TurnNumber=7 BombMarks=N:0,2 Mode=FFA3
map EnergySpawnLocations=2,2 SpawnPoints=0,0:0:true)")
                                                .at(0))
                              .State();
  // Cannot be drawn on the board, so the writer has to tell it in some other way.
  state.Pawns[0].Position = core::Position::None;  // hidden, yet alive
  core::PlayerActions plan{"player1",
                           {{.Type = core::ActionType::CastSpell,
                             .PawnId = "player1_narkuss_0",
                             .TargetPosition = {1, 0},
                             .SpellId = "claw"}}};
  std::string text = core::WriteScenario("again", state, {&plan, 1});
  CAPTURE(text);
  core::ScenarioRun again(core::ReadScenarios(text).at(0));
  CHECK(again.Failures().empty());
  // Comparing the JSON covers every field it holds, without naming them here.
  CHECK(base::WriteJson(again.State()) == base::WriteJson(state));
  CHECK(again.Plans().size() == 1);
}
