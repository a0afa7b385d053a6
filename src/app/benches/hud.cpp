// The scene "Game" at the moments of a match, and what its controls cost while nothing happens.
#include "app/benches/pages.h"

#include "app/benches/speed.h"
#include "app/benches/timing.h"
#include "app/quenvale.h"
#include "base/text.h"
#include "engine/app/program.h"
#include "engine/assets/template.h"
#include "engine/graphics/counters.h"
#include "match/board/board_renderer.h"
#include "match/companions/intro_bench.h"
#include "match/hud/game_hud.h"
#include "match/input/player_input_controller.h"
#include "match/input/spell_planning.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/tower_defence/tower_defence_flow.h"
#include "match/tournament/tournament_client.h"
#include "net/economy/economy_channel.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"

namespace app {
namespace {

using namespace match;
using core::ActionType;

net::NetworkManager& Network() { return net::NetworkManager::Instance(); }

// Queues a plan through the same controller that a player's clicks reach: one pawn moves and
// casts, another evolves and moves. The other moments build on it. It needs a live HUD and a match
// with these pawns.
void Plan(GameManager&) {
  PlayerInputController& input = *GameHUD::Live()->inputController;
  // Counts tiles from where the selected pawn stands: for a pawn at (4, 1), two ahead is (4, 3). A
  // pawn must be selected, as its position is read without a check.
  auto clickAhead = [&](int tiles) {
    Position tile = input.SelectedPawn()->Position;
    input.SimulateBoardClick({tile.X, tile.Y + tiles});
  };
  input.SelectPawnById("player1_narkuss_1");
  clickAhead(2);
  // Selected anew before the next order, so it doesn't matter whether the last click kept the
  // selection.
  input.SelectPawnById("player1_narkuss_1");
  input.spells().SelectSpellById("banana");
  clickAhead(4);
  input.SelectPawnById("player1_wakz_0");
  input.QueueEvolve(*input.SelectedPawn());
  input.SelectPawnById("player1_wakz_0");
  clickAhead(1);
  // Leaves the plan without a selection, which is what tells "planning" from "selected".
  input.DeselectCurrentPawn();
  Network().match.RaiseOpponentTurnState(false, 1);
}

// Plan ends with nothing selected, so the pawn is picked once more.
void Select(GameManager& game) {
  Plan(game);
  GameHUD::Live()->inputController->SelectPawnById("player1_narkuss_1");
}

// Sets the state of a submitted turn by hand instead of submitting, so the waiting look stays and
// nothing is resolved.
void Submit(GameManager& game) {
  Plan(game);
  game.gameMode = match::GameMode::Online;
  game.TurnSubmitted = true;
  // Counted from the match's idea of server time, so the deadline lies ahead even if the device's
  // clock is off.
  game.State()->TurnDeadlineUtc = game.clock().ServerNowUtc() + 9000;
  Network().match.RaiseOpponentTurnState(true, 3);
}

// Submits for real, unlike Submit. The AI has to be off before that, as the turn starts with the
// call.
void Resolve(GameManager& game) {
  Plan(game);
  game.DisableAI = true;
  GameHUD::Live()->inputController->SubmitTurn();
}

// Turns the running match into one that is watched, with a deadline for its present turn.
void Watch(GameManager& game) {
  game.spectating().EnterLiveSpectator(*game.CurrentState(), game.LocalPlayerId());
  game.clock().SetSpectatorDeadline(game.CurrentState()->TurnNumber, game.clock().ServerNowUtc() + 30000);
}

// The pending actions of Plan serve as one side's turn and the list here as the other's, so Plan
// has to run first.
void Cast(GameManager& game) {
  Plan(game);
  Watch(game);
  const core::GameAction red[] = {{ActionType::Move, "player2_shark_2", {4, 5}},
                                  {ActionType::Resurrect, "player2_king", {5, 8}, {}, "player2_tioo_3"}};
  GameHUD::Live()->ShowCasterTurnPanels(true, game.PendingActions(), red);
  GameHUD::Live()->SetCasterReady(true, false);
}

// Rewards and experience are announced before the end of the game, so they are known by the time
// the end is shown. The winner is the local player.
void Win(GameManager& game) {
  Network().economy.OnMatchRewards.Raise(120, 16, 1216, {});
  Network().economy.OnXpGained.Raise(80, "match");
  game.OnGameOverEvent.Raise(game.LocalPlayerId());
}

// The result with its tiebreak must be in place before the event, whose listeners may read it at
// once.
void LoseTie(GameManager& game) {
  game.LastTurnResult = {.Tiebreak = core::TiebreakInfo{"energy", "player2", "player1", 12, 7}};
  game.OnGameOverEvent.Raise("player2");
}

// Loses one game of a series of three: the other side has 1 win and needs 2, so the series goes
// on. The match id "final" is the same in the state and in the series, which ties the two
// together. The start is announced before the result, and the tie then ends the game.
void LoseSeries(GameManager& game) {
  game.State()->TournamentId = "cup";
  game.State()->TournamentMatchId = "final";
  const net::TournamentMatchInfo series{.matchId = "final", .p1 = "player1", .p2 = "player2", .bo = 3, .score2 = 1};
  const net::TournamentMatchResult result{{.match = series, .outcome = "gameLost", .youAreP1 = true}};
  net::TournamentHooks& server = TournamentClient::Hooks();
  server.OnGameStart(*game.CurrentState(), net::TournamentLobbyInfo{.match = series});
  // Goes through JSON and back, so the client takes it by the same way as a message from the
  // server.
  server.HandleMessage("tournamentMatchResult", *base::Json::Parse(base::WriteJson(result)));
  LoseTie(game);
}

// The outcome is set before the event, which names no winner here.
void LoseTower(GameManager& game) {
  game.towerDefense().LastTDOutcome = TDLevelOutcome::Lose;
  game.OnGameOverEvent.Raise({});
}

void Develop(GameManager&) { engine::Spawn("hud/developer_toggles", GameHUD::Live()); }

// A named state of the interface, the function that brings a running match there and the mode the
// match is started in.
struct Moment {
  std::string_view name;
  void (*reach)(GameManager& game);
  match::GameMode mode = match::GameMode::Solo;
};
// The first one is shown if no name is given. Moments with an empty function are reached by their
// mode alone.
constexpr Moment Moments[] = {{"planning", &Plan},
                              {"selected", &Select},
                              {"submitted", &Submit},
                              {"resolving", &Resolve},
                              {"spectator", &Watch},
                              {"caster", &Cast},
                              {"developer", &Develop},
                              {"game-over", &Win},
                              {"tie", &LoseTie},
                              {"tournament", &LoseSeries},
                              {"tower-defence", [](GameManager&) {}, match::GameMode::TowerDefense},
                              {"tower-lost", &LoseTower, match::GameMode::TowerDefense},
                              {"tower-versus", [](GameManager&) {}, match::GameMode::TDMultiplayer}};

// Carries the sequence across the change of scene.
struct HudBench : Component {
  // The moment is taken by value, because the sequence goes on after its caller has returned.
  Sequence Reach(Moment moment) {
    // Mode and skipped opening are set before the scene is loaded, so the match starts with them.
    GameManager::Instance().Choose(moment.mode);
    IntroBench::IsSkipped = true;
    engine::LoadScene("Game");
    // There is no state until the match has begun, and the lines below change it.
    co_await engine::Until([] { return GameManager::Instance().CurrentState(); });
    GameManager& game = GameManager::Instance();
    game.State()->GameId = "bench";  // for the HUD another match begins
    game.State()->Players[0].Name = "Ann";
    game.State()->Players[1].Name = "Bartholomäus";
    // Comes last, so the moment finds the names and the id already in place.
    moment.reach(game);
  }
};

// Runs 60 frames and gives the averages of one. Layouts and meshes are added up frame by frame,
// allocations taken as one difference over the whole loop. The prefix tells the runs apart in the
// names of the figures.
void MeasureFrames(engine::Program& program, engine::Figures& figures, const std::string& prefix, double seconds) {
  constexpr int frames = 60;
  engine::Counters sum;
  int before = engine::allocationCount;
  for (int i = 0; i < frames; ++i) {
    program.Frame(seconds);
    sum.layouts += engine::Count().layouts;
    sum.meshes += engine::Count().meshes;
  }
  int allocations = engine::allocationCount - before;
  figures.Add(prefix + "layouts", static_cast<double>(sum.layouts) / frames, "a frame");
  figures.Add(prefix + "meshes", static_cast<double>(sum.meshes) / frames, "a frame");
  figures.Add(prefix + "allocations", static_cast<double>(allocations) / frames, "a frame");
}

// With a plan and a selected pawn, without the board. While time runs, the clock and the pills move: their meshes are
// all that may be made then.
void MeasureOn(bool isPhone, engine::Figures& figures, const std::string& prefix) {
  auto program = engine::Program::Start(Quenvale(), {.bench = "hud-moments", .benchOf = "selected", .isPhone = isPhone},
                                        engine::Program::Kind::Hidden);
  if (!program) return;
  // 40 frames of 0.1 are four seconds of game time, for the scene to load and the plan to be made.
  // As many follow once the board is off, before counting starts.
  constexpr int warmUp = 40;
  for (int i = 0; i < warmUp; ++i) program->Frame(0.1);
  engine::SetActive(GameManager::Instance().board, false);
  for (int i = 0; i < warmUp; ++i) program->Frame(0.1);
  MeasureFrames(*program, figures, prefix + "ticking.", frame);
  // With time stopped the clock and the pills rest too, so the second set of figures is that of an
  // idle interface. One frame in between takes up what the stop itself changes.
  engine::SetTimeScale(0);
  program->Frame(frame);
  MeasureFrames(*program, figures, prefix, frame);
  // The scale is set without naming a program, so it is put back before another run starts.
  engine::SetTimeScale(1);
}

}  // namespace

// An unknown name ends in a fault that lists the known ones.
void ShowHud(engine::World& world, const std::string& name) {
  const Moment* moment = name.empty() ? Moments : std::ranges::find(Moments, name, &Moment::name);
  if (moment == std::end(Moments))
    throw engine::UsageFault("A moment is one of: " + base::Join(Moments, ", ", &Moment::name));
  auto& bench = world.Create("Bench").Add<HudBench>();
  // Must come before the sequence starts: loading the scene would otherwise take the bench and its
  // sequence away.
  bench.object().SurviveScenes();
  bench.Start(bench.Reach(*moment));
}

// Measures twice, each time with a program of its own, first in the usual layout and then in that
// of a phone.
void MeasureHud(engine::Figures& figures) {
  MeasureOn(false, figures, "hud.");
  MeasureOn(true, figures, "hud.phone.");
}

}  // namespace app
