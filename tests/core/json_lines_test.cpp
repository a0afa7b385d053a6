/*
 * Asks AnswerLine the way another program would: a verb and one line of JSON in, one line of JSON
 * out. Question turns a scenario into such a line, and the same line serves the verbs resolve,
 * validate and queue. The second test covers input that cannot be used.
 */
#include <doctest/doctest.h>

#include "base/json.h"
#include "core/scenario/json_lines.h"
#include "core/scenario/scenario.h"

namespace {

// One question for all verbs: the plans of the scenario, and the first of them as the plan to check.
std::string Question(const char* scenario) {
  core::ScenarioRun run(core::ReadScenarios(scenario).at(0));
  // Plans is what resolving needs, PlayerId and Plan are for checking; one object can carry them
  // together.
  return R"({"State":)" + base::WriteJson(run.State()) + R"(,"Plans":)" + base::WriteJson(run.Plans()) +
         R"(,"PlayerId":"p1","Plan":)" + base::WriteJson(run.Plans().at(0)) + "}";
}

}  // namespace

TEST_CASE("other programs ask in lines of JSON") {
  // A has exactly the two steps from 1,0 to 3,0. K wants 2,0 and is refused.
  std::string question = Question(R"(=== a walk and a step too far
| K A . . k |
A Mobility=2
A moves 3,0
K moves 2,0)");

  auto result = *base::Json::Parse(core::AnswerLine("resolve", question));
  CHECK(result["NewState"]["TurnNumber"].Int() == 1);
  CHECK(result["NewState"]["Pawns"][1]["Position"]["X"].Int() == 3);
  CHECK(result["Events"][std::size_t{0}]["EventType"].Text() == "MoveEvent");

  std::string refusal =
      R"_({"IsValid":false,"ErrorMessage":"K ne peut pas atteindre cette case (chemin bloqué ou trop loin)"})_";
  CHECK(core::AnswerLine("validate", question) == refusal);
  // Queueing answers per action, so the good move of A gets its own entry, while validating gives
  // a single verdict on the plan.
  CHECK(core::AnswerLine("queue", question) == R"([{"IsValid":true,"ErrorMessage":null},)" + refusal + "]");
}

TEST_CASE("a line that cannot be used gets an error for an answer") {
  CHECK(core::AnswerLine("resolve", "oops") == R"_({"Error":"Invalid value. (line 1)"})_");
  CHECK(core::AnswerLine("resolve", R"({"State":{"BoardWidth":0}})") ==
        R"({"Error":"BoardWidth: 0 is not between 1 and 32"})");
  // A readable question about an unknown player is no error: it gets a refusal like any other
  // invalid plan.
  CHECK(core::AnswerLine("validate", R"({"State":{},"PlayerId":"p1"})") ==
        R"({"IsValid":false,"ErrorMessage":"Joueur introuvable"})");
}
