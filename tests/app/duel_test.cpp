#include "app/player_in_match.h"
#include "base/storage.h"
#include "core/rules/path_finder.h"
#include "match/board/contents/planned_views.h"
#include "match/end/match_end_screen.h"
#include "match/orchestration/history/replay_controller.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/turns/turn_playback.h"
#include "net/connection/connection.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/social/profile_channel.h"
#include "net/wire/replay_payload.h"

using namespace match;
using app::OtherPlayer;

TEST_CASE("a match against the computer is played to its end") {
  PlayerInMatch ann(GameMode::Solo);
  ann.Match().DisableAI = true;  // it thinks in real time
  ann.WaitUntilPlanning(0);
  ann.PlayToTheEnd();
  CHECK(ann.winners == std::vector<Name>{"player1"});
  ann.WaitForEndScreen();
}

TEST_CASE("an online match is played to its end, and its replay comes to the same") {
  PlayerInMatch ann;
  base::StoredSettings().SetInt("Quenvale.ResolutionSpeedIndex", 2);
  OtherPlayer& bob = ann.StartDuel();
  bob.playsByItself = true;
  // Noted while the match is running; the replay is asked for by this id after the end.
  std::string gameId = ann.network().CurrentGameId();
  ann.PlayToTheEnd();
  ann.WaitForEndScreen();
  REQUIRE(ann.winners.size() == 1);
  CHECK(ann.winners[0] == bob.state->WinnerId);
  // A copy, because the replay below winds the state of the running game back.
  GameState end = ann.State();

  ann.Match().Start(ann.Match().playback().ReplayLastTurn());
  ann.Run(ann.step);
  REQUIRE(ann.Match().isReplayingHistory);
  // The turn shown again was submitted long ago, so taking it back must not be offered.
  CHECK_FALSE(ann.Match().planning().CanCancelSubmit());

  // Connected before the request, so that the answer finds its listener.
  ann.network().profiles.OnReplayData.Connect([&](const auto& payload, const auto&) {
    ReplayController::Begin(std::make_shared<const ReplaySession>(*payload), ann.network().UserId(), "");
  });
  ann.network().profiles.RequestReplay(gameId);
  ann.RunUntil([&] { return ann.Match().IsReplay && ann.State().TurnNumber == 1; });
  // Jumps to one turn before the end, so that the last one is really played: with an end at turn 8
  // it lands on 7 and plays up to 8. Jumping to the end would only compare a stored state with
  // itself.
  ReplayController::Instance()->JumpTo(end.TurnNumber - 1);
  if (!ReplayController::Instance()->IsPlaying()) ReplayController::Instance()->TogglePlay();
  ann.RunUntil([&] { return ann.State().TurnNumber == end.TurnNumber; });
  for (const core::Pawn& pawn : end.LivingPawns()) CHECK(ann.State().RequirePawn(pawn.Id).Position == pawn.Position);
  // The replay reaches the same end, but must not announce a winner a second time.
  CHECK(ann.winners.size() == 1);
}

TEST_CASE("a turn waits for both players or for the clock, and is played at the slower speed") {
  PlayerInMatch ann;
  // Sets the clocks apart, so that the remaining time checked below comes out right only against
  // the server's clock.
  ann.standIn.Command("skew 3600000");
  OtherPlayer& bob = ann.StartDuel();
  std::string heard;
  bob.network.match.OnOpponentReady.Connect([&] { heard += "ready "; });
  bob.network.match.OnOpponentUnready.Connect([&] { heard += "unready "; });
  CHECK(ann.Shows("Bob"));

  core::GameAction step = ann.StepOf("shark");
  ann.Enter(step);
  ann.Submit();
  ann.Run(1);
  // Submitting again takes the turn back, which Bob hears as "unready".
  ann.Submit();
  ann.Run(0.5);
  CHECK(heard == "ready unready ");
  ann.ClickButton("ButtonSpeedResolution");
  ann.ClickButton("ButtonSpeedResolution");
  // Both sides have now chosen a speed. The 3 that Bob sends is the one at which the turn must be
  // played.
  bob.network.match.SendResolutionSpeed(3);
  bob.Submit();
  ann.Run(2);
  // Bob alone has submitted, so the turn has to wait for Ann.
  CHECK(ann.State().TurnNumber == 0);
  ann.Submit();
  ann.RunUntil([&] { return ann.Match().IsResolving; });
  CHECK(engine::TimeScale() == 3);
  ann.WaitUntilPlanning(1);
  CHECK(engine::TimeScale() == 1);
  CHECK(ann.Pawn("shark").Position == step.TargetPosition);
  // The same pawn is read from Bob's state, and its tile is turned into Ann's view before the two
  // are compared.
  CHECK(ann.Match().mirror.Apply(bob.state->RequirePawn(step.PawnId).Position) == step.TargetPosition);

  // The deadline may come a little later than the planning itself, and until then it is not above
  // 0.
  ann.RunUntil([&] { return ann.State().TurnDeadlineUtc > 0; }, 10);
  // The tolerance is relative: 0.05 of 45000 allows about 2250 either way, which covers the time
  // already gone since the turn began.
  CHECK(ann.State().TurnDeadlineUtc - ann.Match().clock().ServerNowUtc() == doctest::Approx(45'000).epsilon(0.05));
  step = ann.StepOf("shark");
  ann.Enter(step);
  ann.step = 0.5;
  // 40 of the 45 seconds pass and the turn is still open. Nobody submits from here on, so only the
  // clock can end it, and the step that was entered but not submitted must still be played.
  ann.Run(40);
  CHECK(ann.State().TurnNumber == 1);
  ann.WaitUntilPlanning(2);
  CHECK(ann.Pawn("shark").Position == step.TargetPosition);
}

TEST_CASE("the server hears when a revival is given up, and revives beside an exchanged king where the ghost stood") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  const PositionMirror& mirror = ann.Match().mirror;
  Name fallen = ann.Pawn("sakor").Id;
  core::Pawn thrower;
  // Looked up in Bob's state, so the thrower's position is in his view of the board. If several
  // pawns know the spell, the last one is taken.
  for (const core::Pawn& pawn : bob.state->GetPlayerPawns(bob.UserId()))
    if (pawn.FindAvailableSpellById("banana")) thrower = pawn;
  Position target = Position::None;
  // Seeks a tile that Ann's pawn can reach and Bob's can hit. The distance is measured in Bob's
  // view, hence the inverse mirror. If no tile qualifies, target stays None and the test stops
  // below.
  for (Position tile : core::PathFinder::GetMoveTiles(ann.State(), ann.Pawn("sakor")))
    if (mirror.ApplyInverse(tile).DistanceTo(thrower.Position) <= 5) target = tile;
  REQUIRE_FALSE(target.IsNone());
  ann.Enter({core::ActionType::Move, fallen, target});
  // The throw goes to the tile that the pawn is walking to, since that is where it will stand.
  bob.Submit({{core::ActionType::CastSpell, thrower.Id, mirror.ApplyInverse(target), "banana"}});
  ann.Submit();
  ann.WaitUntilPlanning(1);
  REQUIRE_FALSE(ann.Pawn("sakor").IsAlive);

  int acting = 0;  // of Ann's pawns, as Bob hears
  bob.network.match.OnOpponentActionCount.Connect([&](int pawns) { acting = pawns; });
  ann.Enter({core::ActionType::Resurrect, ann.Pawn("king").Id, Position::None, {}, fallen});
  ann.Run(0.5);
  CHECK(acting == 1);
  ann.Select(ann.Pawn("king").Id);
  // Choosing a new tile gives up the revival entered before. The server has to be told, or Bob
  // would still count one acting pawn.
  ann.Controller().EnterReviveTileTargeting(ann.Pawn("sakor"));
  ann.Run(0.5);
  CHECK(acting == 0);

  // The king's place is now changed by the plan itself, so the tiles for a revival must be
  // reckoned from where the exchange puts him.
  ann.Enter({core::ActionType::CastSpell, ann.Pawn("shark").Id, ann.Pawn("king").Position, "swap"});
  ann.Select(ann.Pawn("king").Id);
  ann.Controller().EnterReviveTileTargeting(ann.Pawn("sakor"));
  // at() throws if the plan offers no tile, which ends the test here rather than at the click.
  Position lit = OwnPlan(ann.Match()).Revivals(ann.Pawn("king"), fallen).at(0).tile;
  ann.Click(lit);
  ann.Run(0.5);
  REQUIRE(ann.Match().board->plans().Revives().size() == 1);
  CHECK(ann.Match().board->plans().Revives()[0].tile == lit);
  bob.Submit();
  ann.Submit();
  ann.WaitUntilPlanning(2);
  CHECK(ann.Pawn("sakor").IsAlive);
  // The server has to agree with the preview: the pawn stands on the very tile that was lit and
  // clicked.
  CHECK(ann.Pawn("sakor").Position == lit);
}

TEST_CASE("a program that is killed in the middle of a turn comes back with its plan and its clock") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  bob.Submit();
  ann.Submit();
  ann.WaitUntilPlanning(1);
  // The deadline must be known before the program is killed, to be compared with the one after the
  // return.
  ann.RunUntil([&] { return ann.State().TurnDeadlineUtc > 0; });
  core::GameAction step = ann.StepOf("shark");
  ann.Enter(step);
  ann.Submit();
  ann.Run(0.5);
  std::int64_t deadline = ann.State().TurnDeadlineUtc;

  ann.Kill();
  // Time goes on for the server and Bob while Ann's program is gone.
  ann.Run(5);
  ann.Launch({.scene = "SceneConnection", .player = ""});
  // An action server is the sign that the match has been taken up again.
  ann.RunUntil([] { return GameManager::Instance().actionServer != nullptr; });
  ann.Run(2);
  REQUIRE(ann.Match().PendingActions().size() == 1);
  CHECK(ann.Match().PendingActions()[0].TargetPosition == step.TargetPosition);
  CHECK(ann.Match().board->plans().Moves().size() == 1);
  CHECK(ann.Match().TurnSubmitted);
  // Being away buys no time: the turn keeps the deadline it had.
  CHECK(ann.State().TurnDeadlineUtc == deadline);

  ann.Submit();  // taken back
  ann.Enter(ann.StepOf("tioo"));
  ann.Run(0.5);
  // The step from before the kill and the new one. Both have to be in the plan, so the restored
  // action is a full part of it and not just a picture on the board.
  CHECK(ann.Match().PendingActions().size() == 2);
  bob.Submit();
  ann.Submit();
  ann.WaitUntilPlanning(2);
  CHECK(ann.Pawn("shark").Position == step.TargetPosition);
}

TEST_CASE("who comes back too late is told how his match ended") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  bob.Submit();
  ann.Submit();
  ann.WaitUntilPlanning(1);
  ann.Kill();
  // Long enough for the server to end the match without Ann, which the next check confirms.
  ann.Run(100);
  CHECK_FALSE(bob.isPlaying);
  ann.Launch({.scene = "SceneConnection", .player = ""});
  // With no match left to take up, the start has to lead to the menu, where the message is shown.
  ann.RunUntil([] { return engine::ActiveScene() == "MainMenu"; });
  ann.Run(1);
  CHECK(ann.Shows("tu as perdu ta partie par forfait"));
}

TEST_CASE("a connection that breaks in a match comes back by itself") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  for (int turn = 0; turn < 2; ++turn) {
    // The first turn runs undisturbed; only the result of the second is lost with the connection.
    // Ann can therefore reach turn 2 only by taking the match up again.
    if (turn == 1) ann.standIn.Command("fault Ann turnResult Reset");
    bob.Submit();
    ann.Submit();
    ann.WaitUntilPlanning(turn + 1);
  }
  CHECK(ann.Match().IsResumedGame);
  CHECK(ann.world().Find<TurnHistoryManager>()->History().size() == 1);  // of the second only the server knows
}

TEST_CASE("who takes his turn back as the line breaks goes on planning") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  ann.Submit();
  // Set between the two submits. The first has told the server that Ann is ready; the message that
  // takes it back is lost.
  ann.standIn.Command("fault Ann unready Unread");
  ann.Run(1);
  ann.Submit();
  ann.RunUntil([&] { return ann.Match().IsResumedGame; });
  bob.Submit();
  ann.Run(3);
  // Had the server kept the lost state, Bob's turn would have completed the pair and been played.
  // After the return Ann must count as still planning.
  CHECK(ann.State().TurnNumber == 0);
  CHECK(ann.IsPlanning());
}

TEST_CASE("where both kings fall, the end screen and the report tell who has won and why") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  SUBCASE("at once") {}
  SUBCASE("after a break of the connection") { ann.standIn.Command("fault Ann turnResult Reset"); }
  // Both ways are written in Bob's view and meet on {7, 5} in the third turn, which brings both
  // kings down together. Ann's tiles are turned into her own view before she enters them, Bob's go
  // as they are.
  const Position bobsWay[] = {{5, 2}, {7, 3}, {7, 5}}, annsWay[] = {{4, 7}, {6, 6}, {7, 5}};
  for (int turn = 0; turn < 3; ++turn) {
    ann.WaitUntilPlanning(turn);
    ann.Enter({core::ActionType::Move, ann.Pawn("king").Id, ann.Match().mirror.Apply(annsWay[turn])});
    bob.Submit({{core::ActionType::Move, bob.state->GetKing(bob.UserId())->Id, bobsWay[turn]}});
    ann.Submit();
  }
  ann.WaitForEndScreen();
  // The winner is drawn by lot, so the expected sentence is built for whoever it was.
  bool hasWon = ann.winners.at(0).Text() == ann.network().UserId();
  std::string why = "Les deux rois sont tombés. Tout était à égalité, le sort a désigné ";
  why += hasWon ? "Ann." : "Bob.";
  CHECK(MatchEndScreen::OpenView()->extraText->text == why);
  ann.RunUntil(&MatchEndScreen::IntroDone);
  ann.Do("click reportButton; wait 1");
  // The report has to give the same reason as the end screen, also when the result came only after
  // a reconnection.
  CHECK(ann.Shows("· " + why));
}

TEST_CASE("the king of who gives up falls, and the match is over once") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  // Holds for the first subcase, where Bob gives up; the second one swaps the two.
  Name loserId = bob.UserId(), winnerId = ann.network().UserId();
  SUBCASE("the opponent, while the player wonders about it") {
    // Leaves the question open without an answer. It has to survive the end of the match that
    // arrives meanwhile.
    ann.Do("key Escape; wait 0.5; click leaveButton");
    bob.network.match.ForfeitGame();
    ann.WaitForEndScreen();
    CHECK(ann.Shows("Quitter la partie"));
  }
  SUBCASE("the player") {
    std::swap(loserId, winnerId);
    ann.GiveUp();
  }
  ann.WaitForEndScreen();
  ann.Run(11);  // longer than the server is waited for
  // Exactly one entry: an end shown early and the server's own word must not add up to two.
  CHECK(ann.winners == std::vector{winnerId});
  CHECK_FALSE(ann.State().GetKing(loserId)->IsAlive);
}

TEST_CASE("who gives up without a connection has lost as soon as it is back, and stays in the menu") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  // Refused before the break, or the client might be back before Ann has given up.
  ann.standIn.Command("fault Ann * RefuseOpen 999");
  ann.network().connection.Break();
  // The first click on leaveButton opens the question and the second confirms it. Ann reaches the
  // menu without waiting for the server.
  ann.Do("key Escape; wait 0.5; click leaveButton; wait 0.6; click leaveButton; wait 5");
  CHECK(engine::ActiveScene() == "MainMenu");
  // The server has heard nothing yet, so for Bob the match goes on.
  CHECK(bob.isPlaying);
  ann.standIn.Command("nofaults");
  ann.RunUntil([&] { return !bob.isPlaying; }, 20);
  ann.Run(1);
  // The late news of the defeat must neither pull Ann back into the match nor lay an end screen
  // over the menu.
  CHECK(engine::ActiveScene() == "MainMenu");
  CHECK_FALSE(ann.Shows("PARTIE TERMINÉE"));
}

TEST_CASE("who gives up as the line breaks sees his defeat, whether the server has heard of it or not") {
  // Four matches, each with a player and a server of its own: two ways of starting one, times a
  // forfeit that the server hasn't read and one whose answer is lost.
  for (std::string match : {"duel", "versus"})
    for (std::string fault : {"Unread", "Unheard"}) {
      CAPTURE(match + " " + fault);
      PlayerInMatch ann;
      OtherPlayer& bob = ann.standIn.AddPlayer("Bob");
      ann.standIn.Command(match + " Ann Bob");
      ann.WaitUntilPlanning(0);
      ann.standIn.Command("fault Ann forfeitGame " + fault);
      ann.GiveUp();
      ann.WaitForEndScreen();
      CHECK(ann.winners.at(0) != Name(ann.network().UserId()));
      CHECK_FALSE(bob.isPlaying);
      // Leaves room for a late reconnection, which must not take the end screen away.
      ann.Run(11);
      CHECK(engine::ActiveScene() == "Game");
    }
}

TEST_CASE("from the end of a match the way leads to the menu, and from there into the next one") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  bob.network.match.ForfeitGame();
  ann.WaitForEndScreen();
  ann.RunUntil(&match::MatchEndScreen::IntroDone);
  ann.Do("click lobbyButton");
  ann.RunUntil([] { return engine::ActiveScene() == "MainMenu"; });
  ann.Run(1);
  // Emptied so that the last check speaks of the second match alone.
  ann.winners.clear();
  REQUIRE(ann.standIn.Command("duel Ann Bob") == "ok");
  ann.WaitUntilPlanning(0);
  CHECK(ann.Match().mirror.RotationSteps == 0);
  bob.Submit();
  ann.Submit();
  ann.WaitUntilPlanning(1);
  CHECK(ann.winners.empty());
}

TEST_CASE("others are watched live, or cast two turns late") {
  PlayerInMatch ann;
  OtherPlayer &bob = ann.standIn.AddPlayer("Bob"), &cleo = ann.standIn.AddPlayer("Cleo");
  // Neither side enters an action, so the turns go by without changing who could win.
  auto playTurn = [&] {  // nobody falls
    bob.Submit();
    cleo.Submit();
    ann.standIn.Settle();
  };
  bob.network.match.JoinGame();
  cleo.network.match.JoinGame();
  ann.standIn.Settle();
  for (int turn = 0; turn < 3; ++turn) playTurn();

  // Three turns are played before and one after Ann begins to watch, which makes 4. The caster
  // sees them two late, so 2.
  int shown = 4;
  SUBCASE("watched") {
    ann.standIn.Command("stands open");
    ann.network().spectating.SpectateGame(cleo.UserId());
  }
  SUBCASE("cast") {
    ann.standIn.Command("watch Ann Bob caster");
    shown = 2;
  }
  ann.standIn.Settle();
  playTurn();  // before the scene is there
  ann.RunUntil([&] { return ann.State().TurnNumber == shown; });
  ann.Run(3);
  // Checked again after three more seconds, so that a view running past its turn would be noticed.
  CHECK(ann.State().TurnNumber == shown);
  CHECK_FALSE(ann.Match().IsResolving);
  // The live number is 4 in both cases; only what is shown lags behind for the caster.
  CHECK(ann.Match().spectating().SpectatorLiveTurnNumber() == 4);
  CHECK((ann.Shows("Bob") && ann.Shows("Cleo")));

  if (shown == 4) {  // only he may come again by himself
    ann.network().connection.Break();
    ann.Run(5);
    CHECK(ann.world().Find<TurnHistoryManager>()->History().size() == 1);
  }

  cleo.network.match.ForfeitGame();
  ann.RunUntil([&] { return !ann.winners.empty(); });
  ann.Run(1);
  CHECK(ann.winners == std::vector<Name>{bob.UserId()});
  // With the match over there is nothing left to hold back, so the caster too arrives at turn 4.
  CHECK(ann.State().TurnNumber == 4);
  CHECK(ann.network().CurrentGameId().empty());
}

TEST_CASE("who comes to watch as the match ends sees its end") {
  PlayerInMatch ann;
  OtherPlayer &bob = ann.standIn.AddPlayer("Bob"), &cleo = ann.standIn.AddPlayer("Cleo");
  bob.network.match.JoinGame();
  cleo.network.match.JoinGame();
  ann.standIn.Command("stands open");
  ann.standIn.Settle();
  ann.network().spectating.SpectateGame(cleo.UserId());
  ann.standIn.Settle();
  // Comes right after the request to watch, so that the end falls together with Ann's arrival.
  cleo.network.match.ForfeitGame();
  ann.WaitForEndScreen();
  CHECK(ann.winners == std::vector<Name>{bob.UserId()});
}

TEST_CASE("an action that the server has not answered yet is submitted with the others") {
  PlayerInMatch ann;
  OtherPlayer& bob = ann.StartDuel();
  core::GameAction step = ann.StepOf("shark");
  ann.Select(step.PawnId);
  ann.Controller().SimulateBoardClick(step.TargetPosition);
  REQUIRE(ann.Match().PendingActions().size() == 1);  // shown at once
  // No time runs between the click and this, so the server can't have answered the action yet. The
  // move must still be part of the turn that is played.
  ann.Controller().SubmitTurn();
  bob.Submit();
  ann.WaitUntilPlanning(1);
  CHECK(ann.Pawn("shark").Position == step.TargetPosition);
}
