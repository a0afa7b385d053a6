/*
 * Lets two computer players play a whole match, then shows one part of the interface on top of it.
 * ExampleMatch makes the match once, and PlayedMatch wraps it in a session that knows the state
 * after each turn. PlayedMatch loads the scene, waits for a running game, swaps in the state
 * wanted, fills the history up to it and only then calls back to open a panel or play a turn. A
 * replay needs none of this: it hands a session straight to the replay controller.
 */
#include "app/benches/resolution.h"

#include "base/clock.h"
#include "base/files.h"
#include "content/catalogues.h"
#include "core/ai/simple_ai.h"
#include "core/planning/local_action_server.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn_resolver.h"
#include "engine/app/options.h"
#include "match/companions/intro_bench.h"
#include "match/hud/resolution/history_phases.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/hud/resolution/turn_history_panel.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/history/replay_controller.h"
#include "match/orchestration/history/turn_history_manager.h"
#include "match/orchestration/solo/game_bootstrapper.h"
#include "match/orchestration/solo/staged_match.h"
#include "match/orchestration/turns/turn_playback.h"

namespace app {
namespace {

using namespace match;

GameState ExampleStart() {
  const content::MapData& map = *content::Get().FindMap("Map_1v1");
  GameState state{.GameId = "example", .Phase = core::GamePhase::Preparation, .Map = map.ToMapDefinition()};
  for (int seat = 0; seat < 2; ++seat) {
    Name playerId = GameBootstrapper::PlayerIds[seat];
    state.Players.push_back({playerId, seat == 0 ? "Ann" : "Bob", 30, seat, seat});
    std::vector<Position> free = map.GetPawnSpawnPositions(seat);
    auto next = free.begin();
    for (Pawn& pawn : GameBootstrapper::CreateTeam(playerId)) {
      // Kings have a spawn of their own and don't use up a free one. The others take the free
      // positions in order, so the map needs at least as many as the team has pawns besides its
      // king.
      pawn.Position = pawn.IsKing ? map.GetKingSpawnPosition(seat) : *next++;
      state.Pawns.push_back(std::move(pawn));
    }
  }
  // Passive effects and energy pickups come last, once the pawns of both seats are in place.
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  core::SpawnEnergyPickups(state);
  return state;
}

// None unless it is won after a fair number of turns.
std::optional<net::ReplayPayload> PlayMatch(std::uint64_t seed) {
  // Play ends when the game is finished or after 30 turns. The match is kept only with a winner
  // and at least 12 turns: a win on turn 9 is dropped, and so is a draw.
  constexpr std::size_t fewestTurns = 12, mostTurns = 30;
  net::ReplayPayload match{"example", ExampleStart(), {}};
  core::SimpleAI players{base::Random(seed)};
  // Plays on a copy, because the payload must keep the state from which its recorded plans start.
  GameState state = match.StartState;
  while (state.Phase != core::GamePhase::Finished && match.Turns.size() < mostTurns) {
    std::vector<core::PlayerActions>& plans = match.Turns.emplace_back();
    // Both players plan from the same state; it changes only after both plans are in, as turns are
    // simultaneous.
    for (const core::Player& player : state.Players) {
      core::LocalActionServer planner;
      planner.Reset(player.Id);
      planner.SetGameState(&state);
      plans.push_back(players.GenerateActions(state, player.Id, planner));
    }
    state = core::TurnResolver().Resolve(state, plans).NewState;
  }
  if (!state.WinnerId || match.Turns.size() < fewestTurns) return std::nullopt;
  return match;
}

// Opens the scene "Game", and brings the example onto its board as if it had been played there.
class PlayedMatch : public Component {
 public:
  static PlayedMatch& Begin(engine::World& world) {
    Object& object = world.Create("PlayedMatch");
    object.SurviveScenes();
    IntroBench::IsSkipped = true;
    engine::LoadScene("Game");
    return object.Add<PlayedMatch>();
  }

  template <class Then>
  Sequence After(int turns, Then then) {
    co_await engine::Until([] { return GameManager::Instance().CurrentState(); });
    // Keeps the number within the states that the session has. States[n] is the board after n
    // turns: for 6, the board shows States[6], while the history gets turns 1 to 6 with States[0]
    // to States[5] as their starting points.
    turns = std::clamp(turns, 0, session.TurnCount() - 1);
    GameManager::Instance().staged().StartTrailerMatch(session.States[static_cast<std::size_t>(turns)], "player1");
    TurnHistoryManager& history = *world().Find<TurnHistoryManager>();
    for (int turn = 1; turn <= turns; ++turn) {
      // The state before the turn is captured first, then its result is recorded against it.
      history.CapturePreState(session.States[static_cast<std::size_t>(turn) - 1]);
      history.RecordTurnResult(session.ResultForDisplay(turn));
    }
    then();
  }

  // The one in which most lines of the history fall into this phase.
  int BusiestTurn(std::string_view phase) const {
    int best = 1;
    std::ptrdiff_t most = 0;
    for (int turn = 1; turn < session.TurnCount(); ++turn) {
      TurnHistoryEntry played{turn, session.States[static_cast<std::size_t>(turn) - 1], session.ResultForDisplay(turn)};
      const core::TurnEvents& events = played.Result.Events;
      auto count = std::ranges::count_if(CategorizeEvents(played, MatchInfo::None()), [&](const auto& line) {
        return PhaseOf(line, events, DuelOrders::Of(events)) == phase;
      });
      // exchange returns the old maximum while storing the new one, so a tie keeps the earlier
      // turn. Counts of 2, 5 and 5 give turn 2; if no turn has a line in the phase, turn 1 stays.
      if (count > std::exchange(most, std::max(most, count))) best = turn;
    }
    return best;
  }

  const ReplaySession session{ExampleMatch()};
};

template <class Panel>
void OpenAfter(engine::World& world, const std::string& turns, void (Panel::*open)()) {
  constexpr int usualTurns = 6;
  PlayedMatch& bench = PlayedMatch::Begin(world);
  // Text that isn't a number, such as an empty one, means 6 turns. The panel is looked up inside
  // the callback, since the scene may not be there yet.
  bench.Start(bench.After(base::ParseNumber<int>(turns).value_or(usualTurns),
                          [&world, open] { (world.Find<Panel>()->*open)(); }));
}

}  // namespace

// Hasty players often lose their king at once, or never find the other one.
net::ReplayPayload ExampleMatch() {
  // The static runs the search once and later calls copy its result. Seeds are tried upwards from
  // 7 until a match passes, so the result depends on the rules and the computer player alone.
  static const net::ReplayPayload example = [] {
    for (std::uint64_t seed = 7;; ++seed)
      if (auto match = PlayMatch(seed)) return *match;
  }();
  return example;
}

void ShowHistory(engine::World& world, const std::string& turns) { OpenAfter(world, turns, &TurnHistoryPanel::Toggle); }

void ShowSpellOrder(engine::World& world, const std::string& turns) {
  OpenAfter(world, turns, &SpellPhaseOrderPanel::Show);
}

void ShowPhaseBar(engine::World& world, const std::string& phase) {
  std::string wanted = phase.empty() ? "spells_post" : phase;
  PlayedMatch& bench = PlayedMatch::Begin(world);
  // Subscribed before the turn is played, so that the phase can't start unnoticed. Half a second
  // after it starts, time is stopped with the bar on it.
  bench.WhileAlive(ResolutionPhaseFeed::PhaseStarted, [&bench, wanted](std::string_view started, auto) {
    if (started == wanted) bench.Start(engine::After(0.5, [] { engine::SetTimeScale(0); }));
  });
  int turn = bench.BusiestTurn(wanted);
  // The board is brought to the state before the turn, and the turn itself is then played on it:
  // for turn 4, three turns go into the history and the fourth is played back.
  bench.Start(bench.After(turn - 1, [&bench, turn] {
    GameManager::Instance().playback().OnTurnResult(bench.session.ResultForDisplay(turn));
    // Hurries through the earlier phases; the listener above sets the scale to 0 when the wanted
    // one comes.
    engine::SetTimeScale(5);
  }));
}

void ShowReplay(engine::World&, const std::string& file) {
  std::optional<std::string> error;
  // A file that can't be read counts as empty text, so it is reported as a usage fault by the same
  // check as one that doesn't parse.
  auto payload = file.empty() ? ExampleMatch() : net::ReplayPayload::Parse(base::ReadFile(file).value_or(""), error);
  if (!payload) throw engine::UsageFault(file + ": " + error.value_or("no replay"));
  auto session = std::make_shared<const ReplaySession>(std::move(*payload));
  // The time is taken once, when the replay begins, so the context keeps the same moment however
  // often it is asked for.
  ReplayController::Begin(session, {}, "", [now = base::UtcMilliseconds(), turns = session->TurnCount()] {
    return ReplayController::Context("Duel", now, turns);
  });
}

}  // namespace app
