/*
 * Plans a turn entirely in memory, through the calls a client would make to a server. Planner
 * turns the callbacks into plain return values, "ok" or the error text. The test goes through the
 * order of calls: nothing works until Reset names the player and SetGameState supplies the board,
 * then actions are queued, cancelled and restored.
 */
#include "core/planning/local_action_server.h"

#include <doctest/doctest.h>

#include "core/setup.h"

using namespace core;

namespace {

struct Planner : LocalActionServer {
  std::string Do(const Setup& setup, const char* line) {
    ActionResponse response;
    // The callback writes to a local variable, so this relies on the answer arriving before
    // SubmitAction returns.
    SubmitAction(setup.run.Notation().ReadAction(line, setup.State()).value(),
                 [&](const ActionResponse& answer) { response = answer; });
    return response.Success ? "ok" : response.ErrorMessage().value();
  }
  std::string Cancel(base::Name pawnId) {
    ActionResponse response;
    CancelActionsForPawn(pawnId, [&](const ActionResponse& answer) { response = answer; });
    return response.Success ? "ok" : response.ErrorMessage().value();
  }
};

}  // namespace

TEST_CASE("a turn is planned without a server") {
  Setup setup("| K A B . k |\nA  Mobility=1\nB  Mobility=1");
  Planner planner;
  CHECK(planner.GetPendingActions() == nullptr);
  CHECK(planner.Do(setup, "B moves 3,0") == "Game not initialized");
  CHECK(planner.Cancel("p1_b") == "Game not initialized");

  planner.Reset("p1");
  planner.SetGameState(&setup.State());
  // B still stands on 2,0 with no move planned. A refused action leaves the plan empty.
  CHECK(planner.Do(setup, "A moves 2,0") == "Un allié (B) occupe cette case");
  CHECK(planner.GetPendingActions()->Actions.empty());
  CHECK(planner.Do(setup, "B moves 3,0") == "ok");
  // The same move succeeds once B is set to leave, so an action is judged against those queued
  // before it.
  CHECK(planner.Do(setup, "A moves 2,0") == "ok");
  // Without its move B would be back on 2,0, where A is heading, so the plan stays as it was.
  // Cancelling A first is possible.
  CHECK(planner.Cancel("p1_b") == "Impossible d'annuler : deux de tes pions se retrouveraient sur la même case.");
  CHECK(setup.Write(planner.GetPendingActions()->Actions) == "B moves 3,0; A moves 2,0");
  CHECK(planner.Cancel("p1_a") == "ok");
  CHECK(setup.Write(planner.GetPendingActions()->Actions) == "B moves 3,0");

  // Restoring replaces the current plan instead of adding to it.
  planner.RestorePendingActions({"p1", {}});
  CHECK(planner.GetPendingActions()->Actions.empty());
}
