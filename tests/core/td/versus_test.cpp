/*
 * Plays versus turns in which players have boards of their own, and checks what passes between the
 * boards. Match builds the start, Sends a plan of purchases, and the resolver returns a new match
 * state with board results and global events, which Energy, Enemies and EventTypes read. On a
 * board the owner is called player1 and the enemies belong to player2, whatever the owner's name
 * in the match. The last case leaves the resolver out and asks the sending planner directly.
 */
#include <doctest/doctest.h>

#include "core/setup.h"
#include "core/td/td_multiplayer_resolver.h"
#include "core/td/td_send_ai.h"

using namespace core;

namespace {

GameState Board(const char* kingFields = "", int energy = 10) {
  // State() refers into the Setup, which dies with this statement; returning by value copies the
  // board before that.
  return Setup("players player1 player2\n| K . . |\n| . . . |\n| . . . |\n| . . . |\nK  " + std::string(kingFields) +
               "\nstate IsTowerDefense=true\nplayer1  Energy=" + std::to_string(energy))
      .State();
}

MultiboardGameState Match(std::initializer_list<const char*> players) {
  MultiboardGameState match;
  for (const char* id : players) {
    match.Players.push_back({.PlayerId = id});
    match.Boards[id] = Board();
  }
  match.EnemyCatalog = {
      {.EnemyId = "walker", .DisplayName = "Walker", .SendCost = 3, .IncomeBonus = 1, .DispatchValue = 2},
      {.EnemyId = "queen", .SendCost = 30}};
  return match;
}

// A purchase borrows the fields of a pawn's action: PawnId carries the sender and SpellId the
// enemy's id.
PlayerActions Sends(const char* sender, std::initializer_list<const char*> enemies) {
  PlayerActions plan{sender, {}};
  for (const char* enemy : enemies)
    plan.Actions.push_back({.Type = ActionType::SendEnemy, .PawnId = sender, .SpellId = enemy});
  return plan;
}

int Energy(const MultiboardTurnResult& result, const char* player) {
  return result.NewState->Boards.Find(player)->RequirePlayer("player1").Energy;
}
int Enemies(const MultiboardTurnResult& result, const char* player) {
  int count = 0;
  for (const Pawn& pawn : result.NewState->Boards.Find(player)->GetPlayerPawns("player2")) count += !pawn.Id.Empty();
  return count;
}
std::string EventTypes(const MultiboardTurnResult& result) {
  int order = 0;
  for (const auto& event : result.GlobalEvents) CHECK(event->Order == order++);
  return base::Join(result.GlobalEvents, " ", [](const auto& event) { return event->EventType(); });
}

}  // namespace

TEST_CASE("versus: income, then purchases, and everybody else gets the enemy") {
  MultiboardGameState match = Match({"ann", "bob", "cid"});
  PlansByPlayer plans;
  plans["ann"] = Sends("ann", {"walker"});
  MultiboardTurnResult result = TDMultiplayerResolver(base::Random(1)).Resolve(match, plans);
  const MultiboardGameState& after = *result.NewState;
  CHECK(EventTypes(result) ==
        "TDIncomeEvent TDIncomeEvent TDIncomeEvent EnemySentEvent EnemyReceivedEvent EnemyReceivedEvent");
  CHECK(after.TurnNumber == 1);
  CHECK(after.Phase == GamePhase::Preparation);
  // 10 energy and 5 income, less 3 for the walker. The walker's bonus raises the income to 6 but
  // does not pay out in this turn.
  CHECK(Energy(result, "ann") == 12);
  CHECK(Energy(result, "bob") == 15);
  CHECK(after.GetPlayerState("ann")->IncomePerTurn == 6);
  CHECK(after.GetPlayerState("bob")->TotalEnemyValueReceived == 2);
  CHECK(Enemies(result, "ann") == 0);
  CHECK(Enemies(result, "bob") == 1);
  // The number runs on across the boards, so bob's walker and cid's have different ids.
  CHECK(after.Boards.Find("bob")->FindLivingPawn("player2_walker_1"));
  CHECK(after.Boards.Find("cid")->FindLivingPawn("player2_walker_2"));
  CHECK(result.BoardResults.Find("bob")->NewState.Pawns.size() == 2);  // the received enemy shows there, too
  // Resolve leaves the match it was given as it was; the next case counts on that to resolve one
  // match twice.
  CHECK(match.TurnNumber == 0);
  CHECK(match.Boards.Find("bob")->Pawns.size() == 1);
}

TEST_CASE("versus: a refused send uses up one of the turn's sends; nobody spends what they lack") {
  MultiboardGameState match = Match({"ann", "bob", "cid"});
  match.Boards["ann"] = Board("", 4);  // and 5 income: three walkers
  auto sent = [&](std::initializer_list<const char*> enemies) {
    PlansByPlayer plans;
    plans["ann"] = Sends("ann", enemies);
    return Enemies(TDMultiplayerResolver().Resolve(match, plans), "bob");
  };
  CHECK(sent({"walker", "walker", "walker", "walker"}) == 3);
  // After the first walker 6 energy are left, enough for another. It still does not come: the
  // unknown dragon and the unaffordable queen have used up two of the three sends.
  CHECK(sent({"dragon", "walker", "queen", "walker"}) == 1);
}

TEST_CASE("versus: each owner's plan runs on the own board, enemies by their planner, kills are paid") {
  MultiboardGameState match = Match({"ann", "bob"});
  match.KillBonusEnergy = 2;
  match.Boards["ann"] = Setup(R"(players player1 player2
| K . . |
| . A w |
A  Mobility=1 DuelScore=5
  shot  Range=3
K  Mobility=1)")
                            .State();
  PlansByPlayer plans;
  // Orders name pawns by the match player, as in ann_king, and RemapPawnId turns that prefix into
  // the board's player1.
  plans["ann"] = {"ann",
                  {{.PawnId = "ann_king", .TargetPosition = {1, 0}},
                   {.Type = ActionType::CastSpell, .PawnId = "ann_a", .TargetPosition = {2, 1}, .SpellId = "shot"}}};
  TDMultiplayerResolver resolver;
  // An empty plan for the enemies keeps w on 2,1, where the shot is aimed.
  resolver.GenerateEnemyAI = [](const GameState&, base::Name enemy) { return PlayerActions{enemy, {}}; };
  MultiboardTurnResult result = resolver.Resolve(match, plans);
  CHECK(result.NewState->Boards.Find("ann")->GetKing("player1")->Position == Position{1, 0});
  CHECK_FALSE(result.NewState->Boards.Find("ann")->GetPawnAt({2, 1}));
  CHECK(Energy(result, "ann") >= 5 + 2);
  CHECK(TDMultiplayerResolver::RemapPawnId("ann_a_1", "ann") == "player1_a_1");
  // The prefix must end at the underscore, or anna's pawns would pass for ann's.
  CHECK(TDMultiplayerResolver::RemapPawnId("anna_1", "ann") == "anna_1");
  CHECK(TDMultiplayerResolver::RemapPawnId("", "ann") == "");
}

TEST_CASE("versus: who falls first is last and stays so; the last one standing wins") {
  MultiboardGameState match = Match({"ann", "bob", "cid", "dan"});
  TDMultiplayerResolver resolver;
  auto fall = [&](std::initializer_list<const char*> players) {
    for (const char* player : players) match.Boards[player] = Board("Health=0");
    MultiboardTurnResult result = resolver.Resolve(match, {});
    match = *result.NewState;
    return base::Join(match.Players, " ",
                      [](const TDPlayerState& player) { return std::to_string(player.EliminationOrder); });
  };
  // Places are dealt from the back: of four players ann gets 4 and cid 3, in list order though
  // they fall together. 0 means still standing, and the winner keeps it.
  CHECK(fall({"ann", "cid"}) == "4 0 3 0");
  CHECK(match.Phase == GamePhase::Preparation);
  CHECK(fall({}) == "4 0 3 0");
  CHECK(fall({"dan"}) == "4 0 3 2");
  CHECK(match.Phase == GamePhase::Finished);
  CHECK(match.WinnerId == "bob");

  match = Match({"ann", "bob"});
  CHECK(fall({"ann", "bob"}) == "2 1");
  CHECK(match.Phase == GamePhase::Finished);
  CHECK(match.WinnerId == std::nullopt);
}

TEST_CASE("versus: a player without a board is out; a full board takes no enemies") {
  MultiboardGameState match = Match({"ann", "bob", "cid"});
  match.Boards.Remove("bob");
  PlansByPlayer plans;
  plans["ann"] = Sends("ann", {"walker"});
  TDMultiplayerResolver resolver;
  // With nowhere to put the walker it is dropped, yet its value still counts as received.
  resolver.GetSpawnPositions = [](const GameState&) { return std::vector<Position>(); };
  MultiboardTurnResult result = resolver.Resolve(match, plans);
  CHECK(result.NewState->GetPlayerState("bob")->IsEliminated);
  CHECK(Enemies(result, "cid") == 0);
  CHECK(result.NewState->GetPlayerState("cid")->TotalEnemyValueReceived == 2);
}

TEST_CASE("computer players send what half their energy buys, and come to an end") {
  MultiboardGameState match = Match({"ann"});
  match.Boards["ann"] = Board("", 9);
  auto sends = [&](std::vector<TDSendableEnemy> catalogue) {
    match.EnemyCatalog = std::move(catalogue);
    return TDSendAI(base::Random(2)).GenerateSendActions(match, "ann").Actions.size();
  };
  // Half of 9 leaves 4 to spend: two enemies at 2, one at 4, none at 5.
  CHECK(sends({{.EnemyId = "b", .SendCost = 5}, {.EnemyId = "a", .SendCost = 2}}) == 2);
  CHECK(sends({{.EnemyId = "b", .SendCost = 5}}) == 0);
  CHECK(sends({{.EnemyId = "b", .SendCost = 4}}) == 1);
  // Enemies that cost nothing or less never use up the budget, so the number of sends needs a
  // bound of its own.
  CHECK(sends({{.EnemyId = "free"}, {.EnemyId = "gift", .SendCost = -3}}) < 20);
  CHECK(sends({}) == 0);
  match.Players[0].IsEliminated = true;
  CHECK(sends({{.EnemyId = "a", .SendCost = 2}}) == 0);
}
