#include "app/player_in_match.h"
#include "content/catalogues.h"
#include "core/model/multiboard_state.h"
#include "match/companions/mascots/versus_mascots.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/hud/tower_defence/td_scoreboard_panel.h"
#include "match/hud/tower_defence/td_shop_panel.h"
#include "match/input/action_arrow_renderer.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/tower_defence/td_bootstrapper.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "net/connection/connection.h"
#include "net/match/match_channel.h"

using namespace match;

namespace {

struct PlayerInVersus : PlayerInMatch {
  using PlayerInMatch::PlayerInMatch;

  const core::MultiboardGameState& Boards() { return *Match().MultiboardState; }
  void ClickInShop(const std::string& path) {
    // A closed shop is an inactive object, so the search has to include those. The button is
    // pressed only when the shop isn't open yet, which lets several purchases follow each other.
    TDShopPanel& shop = *world().Find<TDShopPanel>(engine::Inactive::Include);
    if (!shop.IsOpen()) ClickButton("buttonSendUnits");
    Do("click " + path);
    Run(0.3);
  }
  void ClickPlayer(std::size_t seat) { ClickOn(&world().All<TDScoreboardRow>().at(seat)->object()); }
  // On every board the defender is "player1" and what others have sent belongs to "player2", so
  // this counts the attackers on the given player's board.
  int EnemiesOf(Name playerId) {
    return static_cast<int>(
        std::ranges::count(Boards().Boards.Find(playerId)->Pawns, Name("player2"), &core::Pawn::PlayerId));
  }

  std::string Orbs() { return world().Find<TurnIndicator>()->headerEnergyText->text; }
  std::ptrdiff_t ArrowHeads() {
    return std::ranges::count(Hud().arrowRenderer->object().Children(), "ArrowHead", &Object::Name);
  }

  // The same on the device and on the server; the player has the first seat.
  void BuyMoveAndLookAround() {
    Name own = Match().TDMultiUserId(), other = Boards().Players[1].PlayerId;
    ClickInShop("td_dasher");
    ClickInShop("td_walker/Plus");  // too dear by now
    CHECK(Shows("(1/"));
    ClickInShop("td_dasher/Minus");
    ClickInShop("td_walker/Plus");
    // The walker that was too dear has left nothing behind, and Minus has taken the dasher back,
    // so just the second walker remains.
    REQUIRE(Match().PendingActions().size() == 1);
    CHECK(Match().PendingActions()[0].SpellId == Name("td_walker"));
    ClickButton("CloseShop");

    core::GameAction step = StepOf("shark");
    Enter(step);
    Hud().arrowRenderer->SetShowAllArrows(true);
    CHECK(ArrowHeads() == 1);
    const std::string orbs = Orbs();
    // A number that can't be mistaken: if the header took its orbs from the board in view, its
    // text would change with the click below.
    Match().MultiboardState.Edit().Boards.Find(other)->RequirePlayer("player1").Energy = 99;
    ClickPlayer(1);
    // The planned step belongs to the own board. Its arrow goes while another board is in view and
    // comes back with the own one.
    CHECK(ArrowHeads() == 0);
    CHECK(engine::IsActive(world().Find<TurnIndicator>()->actionRows[0]->portrait));  // the own plan stays in sight
    CHECK(Orbs() == orbs);
    ClickPlayer(0);
    CHECK(ArrowHeads() == 1);
    ClickPlayer(1);
    CHECK(Match().ViewingPlayerId() == other);
    // A board that is only being looked at must not let its pawns be selected.
    Click(State().GetKing("player1")->Position);
    CHECK_FALSE(Controller().SelectedPawn());
    // Sent while the other board is still in view, to see that the resolution brings the player
    // back to his own.
    Submit();
    RunUntil([&] { return Match().IsResolving; });
    CHECK_FALSE(Match().IsSpectating());  // he would miss his own turn
    WaitUntilPlanning(1);
    CHECK(Pawn("shark").Position == step.TargetPosition);
    // The income after a single walker. The test with the broken line expects the same 6, which
    // shows that a purchase isn't counted twice.
    CHECK(Boards().GetPlayerState(own)->IncomePerTurn == 6);
    CHECK(EnemiesOf(other) >= 1);
    CHECK(Match().PendingActions().empty());
  }

  void PassUntilAttacked() {
    while (EnemiesOf(Match().TDMultiUserId()) == 0) Pass();
  }
  void Pass() {
    // Read before submitting, because the number moves on with the turn.
    int turn = State().TurnNumber;
    Submit();
    WaitUntilPlanning(turn + 1);
  }
};

}  // namespace

TEST_CASE("versus on the device: enemies are bought, and boards are switched while a turn is played") {
  PlayerInVersus ann(GameMode::TDMultiplayer);
  ann.WaitUntilPlanning(0);
  ann.BuyMoveAndLookAround();
  ann.PassUntilAttacked();

  int turn = ann.State().TurnNumber;
  auto orbsOnScoreboard = [&] { return ann.world().All<TDScoreboardRow>().at(0)->sendEnergy->text; };
  // Kept from before the turn, so that the look at the other board can be compared with it.
  std::string orbs = orbsOnScoreboard();
  ann.Submit();
  ann.RunUntil([&] { return ann.Match().IsResolving; });
  ann.ClickPlayer(1);
  CHECK(orbsOnScoreboard() == orbs);  // what comes of the turn isn't told yet
  CHECK(ann.logged.Has("Viewing board (mid-resolution) of player2"));
  // The state shown is now the other board's, in which its own defender has the first seat. The
  // turn number hasn't moved, so it is the board from before the resolution.
  CHECK(ann.State().Players[0].Name == "AI 2");
  CHECK(ann.State().TurnNumber == turn);
  ann.ClickPlayer(0);
  CHECK(ann.logged.Has("Returned to own board (mid-resolution)"));
  ann.WaitUntilPlanning(turn + 1);
  CHECK(ann.State().Players[0].Name == "Ann");

  ann.GiveUp();
  ann.WaitForEndScreen();
  CHECK(ann.winners == std::vector<Name>{"player2"});
}

TEST_CASE("a button can begin versus on the device anew") {
  PlayerInVersus ann(GameMode::TDMultiplayer);
  ann.WaitUntilPlanning(0);
  ann.Pass();
  auto& start = *ann.world().Find<TDMultiplayerBootstrapper>();
  // Looks the operation up by name, as a button would, and runs it on the bootstrapper. REQUIRE
  // comes before the use of the iterator because a missing name would give the end.
  auto restart = std::ranges::find(start.type().operations, "Restart", &engine::Operation::name);
  REQUIRE(restart != start.type().operations.end());
  restart->run(start);
  ann.WaitUntilPlanning(0);
  // Reaching turn 0 again isn't enough; the new match must also get through a turn.
  ann.Pass();
}

TEST_CASE("versus on the server is played until a king falls") {
  PlayerInVersus ann;
  app::OtherPlayer& bob = ann.standIn.AddPlayer("Bob");
  // Set before the match begins, so that Bob takes part from the first turn and nobody waits for
  // him.
  bob.playsByItself = true;
  ann.standIn.Command("versus Ann Bob");
  ann.WaitUntilPlanning(0);
  ann.BuyMoveAndLookAround();
  ann.PassUntilAttacked();

  int turn = ann.State().TurnNumber;
  ann.Submit();
  ann.RunUntil([&] { return ann.Match().IsResolving; });
  ann.ClickPlayer(1);
  CHECK(ann.logged.Has("Viewing board (mid-resolution) of " + bob.UserId()));
  ann.WaitUntilPlanning(turn + 1);
  CHECK(ann.State().GetKing(ann.network().UserId()));

  // A larger step gets through the rest of the match in fewer frames.
  ann.step = 0.3;
  while (ann.winners.empty()) ann.Pass();
  ann.WaitForEndScreen();
  // Without a winner in the state this compares with an empty name and fails, instead of reading
  // an empty optional.
  CHECK(ann.winners == std::vector{ann.Boards().WinnerId.value_or(Name())});
  CHECK(ann.Boards().Phase == core::GamePhase::Finished);
  CHECK_FALSE(bob.isPlaying);
}

TEST_CASE("whose king falls in versus has lost, though the others go on") {
  PlayerInVersus ann;
  ann.standIn.Command("versus Ann bot bot");
  ann.WaitUntilPlanning(0);
  Name own = ann.Match().TDMultiUserId();
  // A result made by hand from the current state, in which only the own player is eliminated. Two
  // bots are left, so the match itself isn't over and the defeat has to follow from the
  // elimination alone.
  core::MultiboardTurnResult result{.NewState = ann.Match().MultiboardState};
  result.NewState.Edit().GetPlayerState(own)->IsEliminated = true;
  result.BoardResults[own].NewState = *ann.Boards().Boards.Find(own);
  ann.Match().versus().OnOnlineMultiboardTurnResult(result);
  ann.WaitForEndScreen();
  CHECK(ann.Shows("Défaite"));
}

TEST_CASE("who gives up in versus leaves, even if the server never answers") {
  PlayerInVersus ann;
  ann.standIn.Command("versus Ann bot");
  ann.WaitUntilPlanning(0);
  // The end of the game never arrives, so the client has to return to the menu by itself within 12
  // seconds.
  ann.standIn.Command("fault Ann gameEnd Swallow");
  ann.GiveUp();
  ann.RunUntil([] { return engine::ActiveScene() == "MainMenu"; }, 12);
}

TEST_CASE("a line that breaks while a turn is played doesn't bring its purchases into the next one") {
  PlayerInVersus ann;
  ann.standIn.Command("versus Ann bot");
  ann.WaitUntilPlanning(0);
  // Bought but not submitted: the purchase goes into the turn when the time is up.
  ann.ClickInShop("td_walker/Plus");
  ann.RunUntil([&] { return ann.Match().IsResolving; });  // the clock has run out
  ann.standIn.Command("fault Ann syncTimer Unread");
  // The fault waits for this kind of message, so sending one is what breaks the line in the middle
  // of the resolution.
  ann.network().match.SendSyncTimer();
  ann.WaitUntilPlanning(1);
  ann.WaitUntilPlanning(2);
  CHECK(ann.Boards().GetPlayerState(ann.Match().TDMultiUserId())->IncomePerTurn == 6);

  ann.standIn.Command("fault Ann tdMultiTurnResult Reset");
  ann.Submit();
  ann.WaitUntilPlanning(3);
  CHECK(ann.world().Find<TurnHistoryManager>()->History().size() == 2);  // of the third only the server knows
}

TEST_CASE("whose line comes back after a turn was played has his clock at once") {
  PlayerInVersus ann;
  ann.standIn.Command("versus Ann bot");
  ann.WaitUntilPlanning(0);
  ann.Submit();
  ann.RunUntil([&] { return ann.Match().IsResolving; });
  // The refusals must be in place before the break. They keep the line down until the turn has
  // been played, which the REQUIRE below confirms.
  ann.standIn.Command("fault Ann * RefuseOpen 4");
  ann.network().connection.Break();
  ann.RunUntil([&] { return !ann.Match().IsResolving; });
  REQUIRE_FALSE(ann.network().IsConnected());
  ann.RunUntil([&] { return ann.network().IsConnected(); });
  // The deadline must come soon after the line is back, not with the next turn.
  ann.RunUntil([&] { return ann.State().TurnDeadlineUtc > 0; }, 2);
}

TEST_CASE("results that come faster than they are played wait for their turn") {
  PlayerInVersus ann;
  ann.standIn.Command("versus Ann bot");
  ann.WaitUntilPlanning(0);
  std::vector<int> begun;
  ann.Match().WhileAlive(ann.Match().OnPreTurnResolution,
                         [&](const GameState& before) { begun.push_back(before.TurnNumber); });
  for (int turn = 0; turn < 3; ++turn) {
    // Reports the client as ready without waiting for the turn to be shown, so that the server
    // sends three results in a row. They must be played one after the other, in order and without
    // a gap.
    ann.network().connection.SendMessage("ready", {{"gameId", ann.network().CurrentGameId()}, {"turnNumber", turn}});
    ann.standIn.Settle();
  }
  ann.WaitUntilPlanning(3);
  CHECK(begun == std::vector{0, 1, 2});
}

TEST_CASE("the shop counts a purchase while the server thinks, and says so when it never takes one") {
  PlayerInVersus ann;
  ann.standIn.Command("versus Ann bot");
  ann.WaitUntilPlanning(0);
  ann.standIn.Command("fault Ann actionResult Swallow");
  ann.ClickInShop("td_walker");
  const TDShopPanel& shop = *ann.world().Find<TDShopPanel>();
  // The walker's price of 3 is taken off at once, 5 - 3 = 2, although no answer comes. After the
  // wait the purchase is given up and the orbs are back at 5.
  CHECK(shop.GetAvailableOrbs() == 2);
  ann.Run(6);
  CHECK(shop.GetAvailableOrbs() == 5);
  CHECK(ann.Shows("Le serveur n'a pas répondu"));
}

TEST_CASE("versus begins for a program that has never been in a match") {
  // A plain RunningGame that goes straight from its start into versus, so nothing can be left over
  // from an earlier match.
  RunningGame game;
  game.standIn.Command("versus Ann bot");
  game.RunUntil([&] { return game.world().All<TDScoreboardRow>().size() == 2; });
  CHECK(GameManager::Instance().TDMultiUserId().String() == game.network().UserId());
  CHECK(GameManager::Instance().GetLocalPawns().size() == 5);
}

TEST_CASE("in versus the turn bar is away, and boat and mascots are those of the players") {
  PlayerInVersus ann(GameMode::TDMultiplayer);
  ann.WaitUntilPlanning(0);
  CHECK_FALSE(engine::IsActive(ann.Hud().turnInfoBar));
  // One button for each opponent; the own board has none.
  CHECK(ann.world().All<ViewBoardButton>(engine::Inactive::Include).size() == ann.Boards().Players.size() - 1);
  std::string boats[] = {ann.Match().LocalBoatId, content::Get().boats.allBoats.back().boatId.String()};
  ann.Match().MultiboardState.Edit().Players[1].BoatId = boats[1];
  // The opponent's board comes first, so that the second click is a real return to the own boat.
  for (std::size_t seat : {1u, 0u}) {
    std::string swap = "Swapped local boat to '" + boats[seat] + "'";
    // Only text logged after this point counts, so an earlier swap to the same boat can't satisfy
    // the check.
    std::size_t before = ann.logged.Text().size();
    ann.ClickPlayer(seat);
    CHECK(ann.logged.Text().find(swap, before) != std::string::npos);
  }
}
