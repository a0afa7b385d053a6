/*
 * Plays the planning phase by mouse and keys in a running match, then reads back the pending
 * actions, the selection and the views on the board. Tests that need a special position write it
 * into State and call DrawBoard, so that the figures stand where the rules see them before
 * anything is clicked. The longest test lets an AI choose the plans and enters them by clicks
 * until the match is over and the main menu is back.
 */
#include "core/ai/game_ai.h"
#include "core/planning/local_action_server.h"
#include "core/rules/path_finder.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/devices.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/bomb_marks.h"
#include "match/board/contents/planned_views.h"
#include "match/end/match_end_screen.h"
#include "match/input/player.h"
#include "match/input/spell_planning.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/solo/local_turns.h"

using namespace match;
using core::ActionType, core::GameAction;

namespace {

int Count(PlayerAtMouse& player, ActionType type) {
  int count = 0;
  for (const GameAction& action : player.game->PendingActions()) count += action.Type == type;
  return count;
}

}  // namespace

TEST_CASE("a click selects, the next one moves, and then the pawn may cast") {
  PlayerAtMouse player;
  const Pawn& shark = player.Pawn("shark");
  Position to{shark.Position.X, shark.Position.Y + 1};
  player.Click(shark.Position);
  CHECK(player.input->selectedPawnId == shark.Id);
  CHECK(player.input->CurrentState == InputState::PawnSelected);
  player.Click(Position{9, 9});  // out of reach
  CHECK(player.input->selectedPawnId == shark.Id);
  CHECK(player.game->PendingActions().empty());

  player.Click(to);
  REQUIRE(player.game->PendingActions().size() == 1);
  CHECK(player.game->PendingActions()[0].TargetPosition == to);
  CHECK(player.game->board->plans().Moves().size() == 1);
  CHECK(player.input->CurrentState == InputState::SpellTargeting);

  // Escape gives up the selection but keeps the planned move. It takes CancelPawnActions to remove
  // the action, and its view goes with it.
  player.Press(engine::Key::Escape);
  CHECK(player.input->CurrentState == InputState::Idle);
  CHECK(player.game->PendingActions().size() == 1);
  player.input->CancelPawnActions(shark.Id);
  CHECK(player.game->PendingActions().empty());
  CHECK(player.game->board->plans().Moves().empty());
}

TEST_CASE("a tile that an ally will hold selects the ally") {
  PlayerAtMouse player;
  const Pawn &shark = player.Pawn("shark"), &sakor = player.Pawn("sakor");
  const GameState& state = *player.game->CurrentState();
  Position shared = Position::None;
  // Looks for a free tile that both pawns could reach. Without the shark's plan, a click there
  // would be a proper move for the other pawn, so the test would prove nothing on a tile out of
  // his reach.
  for (Position tile : core::PathFinder::GetMoveTiles(state, shark))
    if (core::PathFinder::CanMoveTo(state, sakor, tile) && !state.GetPawnAt(tile)) shared = tile;
  REQUIRE_FALSE(shared.IsNone());
  player.Enter({.PawnId = shark.Id, .TargetPosition = shared});
  REQUIRE(player.game->PendingActions().size() == 1);
  player.Select(sakor.Id);
  // The ally's planned move wins over the own one: no second action appears, and the selection
  // passes to the shark.
  player.Click(shared);
  CHECK(player.game->PendingActions().size() == 1);
  CHECK(player.input->selectedPawnId == shark.Id);
}

TEST_CASE("a spell is cast where the pointer is released, if it reaches there") {
  PlayerAtMouse player;
  const Pawn& monkey = player.Pawn("narkuss");
  player.Select(monkey.Id);
  player.ClickSpell("banana");
  REQUIRE(player.input->SelectedSpell());
  // A target out of reach plans nothing and leaves the spell in hand, so the next click can still
  // aim it.
  player.Click(Position{9, 9});
  CHECK(player.game->PendingActions().empty());
  CHECK(player.input->SelectedSpell());
  Position target{monkey.Position.X, monkey.Position.Y + 2};
  player.Click(target);
  REQUIRE(Count(player, ActionType::CastSpell) == 1);
  CHECK(player.game->PendingActions()[0].TargetPosition == target);
  CHECK(player.game->board->plans().Spells().size() == 1);
  // After a cast the selection is gone, unlike after a move, which leads on to the spells.
  CHECK(player.input->CurrentState == InputState::Idle);
}

TEST_CASE("who is revived by an exchanged king comes where it was lit, and where his ghost stood") {
  PlayerAtMouse player;
  GameState& state = *player.game->State();
  Name fallen = player.Pawn("narkuss").Id;
  state.RequirePawn(fallen).IsAlive = false;
  state.RequirePawn(player.Pawn("shark").Id).Position = {1, 3};
  player.game->DrawBoard();
  // The swap is planned first, so the king will revive from 1,3, where the shark stands now, and
  // not from his present tile.
  player.Enter({ActionType::CastSpell, player.Pawn("shark").Id, state.GetKing("player1")->Position, "swap"});
  player.Select("player1_king");
  player.input->EnterReviveTileTargeting(state.RequirePawn(fallen));
  // The tile is read while the swap is pending, so it lies beside the king's new place. at(0) ends
  // the test if no tile is offered.
  Position lit = OwnPlan(*player.game).Revivals(*state.GetKing("player1"), fallen).at(0).tile;
  player.Click(lit);
  REQUIRE(player.game->board->plans().Revives().size() == 1);
  CHECK(player.game->board->plans().Revives()[0].tile == lit);
  // Without the AI no enemy action can disturb the revival during the turn.
  player.game->DisableAI = true;
  player.PlayTurn();
  CHECK(player.game->CurrentState()->RequirePawn(fallen).Position == lit);
  CHECK(player.game->CurrentState()->RequirePawn(fallen).IsAlive);
}

TEST_CASE("the selected champion doesn't cover the tile behind him") {
  PlayerAtMouse player;
  const Pawn& wakz = player.Pawn("wakz");
  player.Select(wakz.Id);
  Position behind = wakz.Position + Position{-1, 1};
  player.WaitForCamera(behind);
  Vec2 middle = player.PixelOf(behind), half = player.PixelOf({behind.X + 1, behind.Y}) - middle;
  // Samples the diamond where |x| + |y| is at most 0.8, in steps of 0.2: at x = 0.1 y runs from
  // -0.7 to 0.7, at x = 0.7 from -0.1 to 0.1. The limit of 0.81 keeps the last step in spite of
  // rounding.
  for (float x = -0.7f; x < 0.8f; x += 0.2f)
    for (float y = std::abs(x) - 0.8f; y < 0.81f - std::abs(x); y += 0.2f) {
      player.Point(middle + Vec2{half.x * x, half.y * y});
      CHECK(player.input->hoveredTile == behind);
    }
}

TEST_CASE("a tap on who has moved changes nothing where an enemy is hidden behind him") {
  PlayerAtMouse player;
  GameState& state = *player.game->State();
  state.RequirePawn("player1_king").Position = {4, 7};
  state.RequirePawn("player2_king").Position = {4, 8};
  player.game->DrawBoard();
  player.Enter({.PawnId = "player1_king", .TargetPosition = {5, 7}});
  player.WaitForCamera({5, 7});
  // One length of up leads from 5,7 to 4,8, where the enemy king stands, and two lead to 3,9. At
  // 1.6 the pixel is nearer to 3,9.
  Vec2 feet = player.PixelOf({5, 7}), up = player.PixelOf({4, 8}) - feet;
  player.Click(feet + up * 1.6f);  // where the free tile behind both would be
  REQUIRE(player.game->PendingActions().size() == 1);
  CHECK(player.game->PendingActions()[0].TargetPosition == Position{5, 7});
}

TEST_CASE("one step back drops the spell, the next one the pawn, and locks forbid both") {
  PlayerAtMouse player;
  player.Select(player.Pawn("shark").Id);
  // The spell is taken without its button, so that both a pawn and a spell are there to be dropped
  // one after the other.
  player.input->spells().SelectSpellById("swap");
  player.input->SelectionLocked = true;
  player.Press(engine::Key::Escape);
  CHECK(player.input->SelectedSpell());
  player.input->SelectionLocked = false;
  player.Press(engine::Key::Escape);
  CHECK_FALSE(player.input->SelectedSpell());
  CHECK(player.input->SelectedPawn());
  player.Press(engine::Key::Escape);
  CHECK_FALSE(player.input->SelectedPawn());
  // With the choice restricted to one pawn, a click on another must leave nothing selected.
  player.input->RestrictSelectionToPawnId = player.Pawn("wakz").Id;
  player.Click(player.Pawn("shark").Position);
  CHECK_FALSE(player.input->SelectedPawn());
}

TEST_CASE("a plan that is refused can be changed") {
  PlayerAtMouse player;
  // Clicks can't plan a move out of reach, so the bad plan goes straight to the action server.
  // Submitting it must leave the turn open and the input idle, ready for changes.
  core::PlayerActions broken{"player1", {{.PawnId = player.Pawn("shark").Id, .TargetPosition = {9, 9}}}};
  player.game->actionServer->RestorePendingActions(broken);
  player.ClickButton("submitTurnButton");
  CHECK_FALSE(player.game->TurnSubmitted);
  CHECK(player.input->CurrentState == InputState::Idle);
}

TEST_CASE("a whole match is played by clicks") {
  PlayerAtMouse player;
  const GameState& state = *player.game->CurrentState();
  player.game->localTurns().opponents.maxEvaluations = 1;  // so that it ends soon
  // A minute is ample time, so the search is meant to end by its 400 evaluations and not by the
  // clock of a slow machine.
  core::GameAI thinker({.timeLimitMs = 60000, .maxEvaluations = 400, .humanPlayerId = "player2"});
  for (int turn = 0; turn < 80 && !player.isOver; ++turn) {
    // The thinker plans on a sheet of its own, so the match's pending actions stay empty until the
    // clicks fill them.
    core::LocalActionServer sheet;
    sheet.Reset("player1");
    sheet.SetGameState(&state);
    core::PlayerActions plan = thinker.GenerateActions(state, "player1", sheet);
    for (const GameAction& action : plan.Actions) {
      CAPTURE(turn);
      CAPTURE(action.PawnId.String());
      CAPTURE(static_cast<int>(action.Type));
      player.Enter(action);
    }
    // A click that missed or was refused shows here as a missing action.
    CHECK(player.game->PendingActions().size() == plan.Actions.size());
    // The number is copied because state refers to the live match, whose turn number moves on
    // after the submission.
    int number = state.TurnNumber;
    player.ClickButton("submitTurnButton");
    REQUIRE(player.input->CurrentState == InputState::WaitingForTurn);
    // The next plan may start once the turn has advanced and the submission is over. If the match
    // has ended, no further turn is awaited.
    player.RunUntil([&] { return player.isOver || (state.TurnNumber > number && !player.game->TurnSubmitted); });
  }
  // The loop stops after 80 turns at the latest, so a match that doesn't end fails here instead of
  // running on.
  REQUIRE(player.isOver);
  player.RunUntil(&MatchEndScreen::IntroDone);
  player.ClickOn(MatchEndScreen::RootObject()->FindDeep("lobbyButton"));
  player.RunUntil([] { return engine::ActiveScene() == "MainMenu"; });
}

TEST_CASE("the marks of one's bombs light up for who is chosen by his portrait, also after a finger has gone") {
  PlayerAtMouse player;
  // Without a mouse no pointer rests on the board, so the light must follow from the selection
  // alone.
  engine::Input().hasMouse = false;
  base::Name shark = player.Pawn("shark").Id;
  player.game->State()->BombMarks = {{shark, {5, 5}}};
  player.game->DrawBoard();
  // Asks for the mark anew each time and reads the animation it plays at that moment.
  auto look = [&] {
    engine::Object* mark = player.game->board->bombMarks().ShowBombMark(shark, {5, 5}, 0);
    return mark->InChildren<engine::SkeletonGraphic>()->Animation();
  };
  CHECK(look() == "blue");
  player.input->SelectPawnById(shark);
  player.Run(0.1f);
  CHECK(look() == "surbrillance");
  player.input->DeselectCurrentPawn();
  // The mark changes while the match runs, so each change of selection gets a moment before the
  // next look.
  player.Run(0.1f);
  CHECK(look() == "blue");
}

TEST_CASE("the plan shows again after a replay") {
  PlayerAtMouse player;
  const Pawn& shark = player.Pawn("shark");
  player.Enter({.PawnId = shark.Id, .TargetPosition = {shark.Position.X, shark.Position.Y + 1}});
  // Sets up what a replay does: the flag is on and the views are hidden. Running on must not bring
  // them back while the flag is set, though the action is still pending.
  player.game->isReplayingHistory = true;
  player.game->HidePlans();
  player.Run(0.1f);
  CHECK(player.game->board->plans().Moves().empty());
  player.game->isReplayingHistory = false;
  // The plan was not entered again, so the view that returns comes from the pending action.
  player.game->DrawBoard();
  player.Run(0.1f);
  CHECK(player.game->board->plans().Moves().size() == 1);
}
