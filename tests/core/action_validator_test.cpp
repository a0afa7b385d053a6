/*
 * Checks how planned actions are refused, priced, replaced and cancelled, on small boards written
 * as scenario text: capitals are p1's pawns, small letters p2's. StateOf turns such text into a
 * GameState, and the tests hand it to ActionValidator directly, without resolving a turn. Refusals
 * are compared with their full French message, so rewording one breaks a test. Where a call edits
 * a plan, the tests look at what it took out or what it left.
 */
#include "core/rules/action_validator.h"

#include <doctest/doctest.h>

#include "core/scenario/scenario.h"

using namespace core;

namespace {

// What stands before the first turn of a scenario.
GameState StateOf(const char* text) { return ScenarioRun(ReadScenarios(std::string("===\n") + text).at(0)).State(); }

}  // namespace

// The other answers are in the scenarios plans_*.txt.
TEST_CASE("answers to actions that no planner makes") {
  GameState state = StateOf("| K A b k |\nC");
  struct Case {
    GameAction action;
    const char* refusal;
  };
  // An action without a Type is a Move, so the first two cases are moves by a pawn that doesn't
  // exist and by one of p2's. The cast to 9 gives a type outside the known ones.
  for (auto& [action, refusal] : std::vector<Case>{
           {{.PawnId = "nobody"}, "Pion nobody introuvable"},
           {{.PawnId = "p2_b"}, "b appartient à un autre joueur"},
           {{.Type = static_cast<ActionType>(9), .PawnId = "p1_a"}, "Type d'action inconnu"},
           {{.Type = ActionType::CastSpell, .PawnId = "p1_a"}, "Aucun sort spécifié"},
           {{.Type = ActionType::Resurrect, .PawnId = "p1_king"}, "Aucun pion cible spécifié pour la résurrection"},
           {{.Type = ActionType::Resurrect, .PawnId = "p1_king", .TargetPawnId = "nobody"}, "Pion cible introuvable"},
           {{.Type = ActionType::Evolve, .PawnId = "p1_king", .TargetPawnId = "nobody"}, "Pion cible introuvable"}})
    CHECK(ActionValidator().ValidateAction(state, "p1", action).ErrorMessage() == refusal);
  // Sending an enemy is no pawn's act: the PawnId isn't looked up, and the same "nobody" that
  // stops a move passes here.
  CHECK(ActionValidator().ValidateAction(state, "p1", {.Type = ActionType::SendEnemy, .PawnId = "nobody"}));

  PlayerActions plan{.PlayerId = "p9", .Actions = {}};
  CHECK(ActionValidator().ValidateActions(state, plan).ErrorMessage() == "Joueur introuvable");
}

TEST_CASE("the reserve counts each kind; sent enemies only with their catalogue") {
  GameState state = StateOf(R"(| K A B k |
A Level=Silver CanResurrect=true
  blast EnergyCost=2 RequiredLevel=Gold
B Level=Gold CanResurrect=true
C RespawnCost=7)");
  // The blast reserves its 2 although A is Silver and the spell asks for Gold: the reserve adds up
  // costs and doesn't judge whether the action is allowed. The two revivals of C come to 7, one
  // RespawnCost and not 14, for b is a Gold champion with CanResurrect. The plain move at the end
  // reserves nothing.
  Plan plan{{.Type = ActionType::CastSpell, .PawnId = "p1_a", .SpellId = "blast"},
            {.Type = ActionType::Resurrect, .PawnId = "p1_king", .TargetPawnId = "p1_c"},
            {.Type = ActionType::Resurrect, .PawnId = "p1_b", .TargetPawnId = "p1_c"},
            {.Type = ActionType::Evolve, .PawnId = "p1_king", .TargetPawnId = "p1_a"},
            {.Type = ActionType::SendEnemy, .SpellId = "orc"},
            {.PawnId = "p1_a"}};
  auto reserved = ActionValidator::ComputeReservedEnergyBreakdown(
      state, plan, std::vector<TDSendableEnemy>{{.EnemyId = "orc", .SendCost = 4}});
  CHECK(reserved.Spell == 2);
  CHECK(reserved.Resurrect == 7);
  CHECK(reserved.Evolve == 10);
  CHECK(reserved.SendEnemy == 4);
  // Without a catalogue the orc has no price, so its 4 is missing: 2 + 7 + 10 = 19.
  CHECK(ActionValidator::ComputeReservedEnergy(state, plan) == 19);
}

TEST_CASE("a new action replaces planned ones, group by group") {
  GameAction move{.PawnId = "p1_a", .TargetPosition = {1, 1}};
  GameAction cast{.Type = ActionType::CastSpell, .PawnId = "p1_a", .SpellId = "shot"};
  GameAction evolve{.Type = ActionType::Evolve, .PawnId = "p1_king", .TargetPawnId = "p1_a"};
  GameAction revive{.Type = ActionType::Resurrect, .PawnId = "p1_king", .TargetPawnId = "p1_a"};
  // Gives the types that ApplyDedup took out, in the order it returned them. The plan is built
  // anew for each call, so one check can't change the next.
  auto replaced = [&](const GameAction& action) {
    Plan plan{revive, move, cast, evolve};
    std::string types;
    for (const GameAction& gone : ActionValidator::ApplyDedup(plan, action))
      types += std::string(base::NameOf(gone.Type)) + " ";
    return types;
  };
  CHECK(replaced(move) == "Move ");
  // The evolution and the revival are the king's actions but have p1_a as their target, so they
  // clash with a spell that p1_a casts. The action's own type comes out first, then the others;
  // the move stays.
  CHECK(replaced(cast) == "CastSpell Resurrect Evolve ");
  CHECK(replaced(revive) == "Resurrect CastSpell Evolve ");
  CHECK(replaced(evolve) == "Evolve CastSpell Resurrect ");
  CHECK(replaced({.Type = ActionType::SendEnemy, .PawnId = "p1_a"}) == "");
}

TEST_CASE("queueing a move takes along what still fits and gives back the rest") {
  GameState state = StateOf(R"(| K . . . . . . k |
| A . . . . . . . |
A Mobility=9
  shot Range=2
  wave SelfTarget=true
B
C)");
  GameAction shot{.Type = ActionType::CastSpell, .PawnId = "p1_a", .TargetPosition = {2, 1}, .SpellId = "shot"};
  GameAction wave{.Type = ActionType::CastSpell, .PawnId = "p1_a", .TargetPosition = {0, 1}, .SpellId = "wave"};
  GameAction near{.Type = ActionType::Resurrect, .PawnId = "p1_a", .TargetPosition = {5, 0}, .TargetPawnId = "p1_b"};
  GameAction far{.Type = ActionType::Resurrect, .PawnId = "p1_a", .TargetPosition = {1, 1}, .TargetPawnId = "p1_c"};
  Plan plan{shot, wave, near, far};
  // From 5,1 the shot at 2,1 would have to go 3 tiles with Range=2, and the fallen pawn at 1,1 is
  // 4 away, so both come back. The one at 5,0 is now next door and stays.
  Plan removed = ActionValidator::QueueAction(state, plan, {.PawnId = "p1_a", .TargetPosition = {5, 1}});
  CHECK(base::Same(removed, Plan{shot, far}));
  // A spell on oneself isn't dropped by a move: its target goes along to the new tile.
  wave.TargetPosition = {5, 1};
  CHECK(base::Same(plan, Plan{wave, near, {.PawnId = "p1_a", .TargetPosition = {5, 1}}}));
}

TEST_CASE("cancelling a pawn drops what is planned for it, and an ally's spell follows it back") {
  GameState state = StateOf(R"(| K A . . B . . k |
A
  help Type=Support Range=3 AllyTargetOnly=true)");
  GameAction moveB{.PawnId = "p1_b", .TargetPosition = {5, 0}};
  GameAction help{.Type = ActionType::CastSpell, .PawnId = "p1_a", .TargetPosition = {5, 0}, .SpellId = "help"};
  GameAction moveA{.PawnId = "p1_a", .TargetPosition = {2, 0}};
  GameAction evolve{.Type = ActionType::Evolve, .PawnId = "p1_king", .TargetPawnId = "p1_b"};
  Plan remaining;
  // Without its move B stands on 4,0 again, so the help aimed at 5,0 is turned there. A will cast
  // from 2,0, which is 2 tiles away and within Range=3. B's evolution goes too, though the king
  // performs it.
  REQUIRE(ActionValidator::BuildCancelledActions(state, {moveB, help, moveA, evolve}, "p1_b", remaining));
  help.TargetPosition = {4, 0};
  CHECK(base::Same(remaining, Plan{help, moveA}));

  state.Pawns[1].Position = {0, 0};  // now too far away to help it there
  // A now casts from 0,0, and B's old tile is 4 away with Range=3. The cancelling is refused
  // rather than the spell silently dropped.
  help.TargetPosition = {5, 0};
  CHECK(ActionValidator::BuildCancelledActions(state, {moveB, help}, "p1_b", remaining).ErrorMessage() ==
        "help vise B et ne l'atteindrait plus : annule d'abord ce sort");
}

TEST_CASE("an edit may not spoil a turn that could be submitted, but may leave a spoilt one spoilt") {
  GameState state = StateOf("| K A B k |");
  Plan fine, collides{{.PawnId = "p1_a", .TargetPosition = {2, 0}}};
  ActionValidator validator;
  state.Pawns[1].Mobility = 1;
  // A's move ends on B's tile. That is refused when the plan before the edit was fine, and let
  // through when the plan before had the same collision.
  CHECK(validator.KeepsTurnSubmittable(state, "p1", fine, collides).ErrorMessage() ==
        "Des alliés se retrouveraient sur la même case après résolution");
  CHECK(validator.KeepsTurnSubmittable(state, "p1", collides, collides));
}
