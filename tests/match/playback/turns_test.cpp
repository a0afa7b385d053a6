// Turns with every kind of event: those that demonstrate the spells, and some more.

#include "base/files.h"
#include "base/log.h"
#include "core/preview/spell_preview_scenarios.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/sound/audio_clip.h"
#include "match/board/board_grid.h"
#include "match/board/contents/aura_zones.h"
#include "match/playback/theatre.h"

namespace {

using namespace core;

struct Scene {
  std::string title;
  match::RecordedTurn turn;
};

// Gives the event the number after that of the last one, so the list must not be empty: after an
// event of order 7 the next gets 8.
template <class Event>
void Tell(TurnEvents& events, Event event) {
  event.Order = events.back()->Order + 1;
  events.push_back(std::make_shared<Event>(std::move(event)));
}

// Events that only longer matches have, and some that show nothing.
match::RecordedTurn WithRareEvents(match::RecordedTurn turn) {
  base::Name champion = turn.State.Pawns[0].Id;
  // The tile is where the champion stands after the turn, not before it, so the added move from
  // this tile to itself agrees with the resulting state.
  Position tile = turn.Result->NewState.RequirePawn(champion).Position;
  TurnEvents& events = turn.Result->Events;
  Tell(events, DelayedSpellTickEvent{.CasterId = champion, .SpellId = "boom", .NewTurnsRemaining = 1});
  Tell(events, EnergyTileDestroyedEvent{.Position = tile, .SourcePawnId = champion});
  Tell(events, SummonMoveEvent{.SummonPawnId = champion, .From = tile, .To = tile});
  Tell(events, EnergyIncomeEvent{.PlayerId = "player1", .Amount = 2, .Source = "passive"});
  Tell(events, ControlEffectEvent{.TargetPawnId = champion, .Duration = 1});
  Tell(events, EliminationEvent{.PlayerId = "player2", .Placement = 2});
  Tell(events, EnemySentEvent{.SenderPlayerId = "player1"});
  Tell(events, EnemyReceivedEvent{.ReceiverPlayerId = "player2"});
  Tell(events, TDIncomeEvent{.PlayerId = "player1"});
  return turn;
}

// Built on the first call and shared by the tests from then on, so a test that wants to change a
// turn copies it first.
const std::vector<Scene>& AllTurns() {
  static const std::vector<Scene> all = [] {
    std::vector<SpellPreviewScenarios::Fault> faults;
    static const SpellPreviewScenarios more(*base::ReadFile("tests/match/playback/turns.txt"), faults);
    for (const auto& fault : faults) FAIL(fault.line, ": ", fault.problem);
    std::vector<Scene> turns;
    // as_const gives both addresses the same pointer type, which a braced list in a range-for
    // needs.
    for (const SpellPreviewScenarios* scenes : {&std::as_const(content::Get()).demonstrations, &more})
      for (const SpellPreviewScenario* scene : scenes->All()) {
        int number = 0;
        for (match::RecordedTurn& turn : match::TurnsOf(*scene))
          turns.push_back({scene->Title + ", turn " + std::to_string(++number), std::move(turn)});
      }
    turns.push_back({"what few turns have", WithRareEvents(turns.front().turn)});
    return turns;
  }();
  return all;
}

// A spell with countdown states is expected to keep a sound looping while it is pending, so it
// explains sounds that outlast the turn.
bool IsBomb(const PendingDelayedSpell& spell) {
  return !content::Get().pawns.GetSpellSOById(spell.SpellId)->countdownStates.empty();
}

std::size_t AuraTiles(Theatre& theatre) {
  theatre.Run(0.5f);  // they fade
  return theatre.board->object().AllInChildren<match::TilePulse>().size();
}

}  // namespace

TEST_CASE("these turns have every kind of event") {
  // One bit for each kind: an event of kind 5 sets the bit worth 32. The 64 bits suffice for kinds
  // 0 to 63.
  std::uint64_t kinds = 0;
  for (const Scene& scene : AllTurns())
    for (const auto& event : scene.turn.Result->Events) kinds |= 1ull << event->kind;
  for (int kind = 0; kind < AllEvents::size; ++kind)
    CHECK_MESSAGE((kinds >> kind & 1), "number ", kind, " of them is missing");
}

TEST_CASE("a played turn leaves the board as the rules do") {
  base::LogCapture silence;
  engine::RegisterSounds();
  Theatre theatre;
  for (const Scene& scene : AllTurns()) {
    CAPTURE(scene.title);
    theatre.Show(scene.turn);
    theatre.Play();
    CHECK(theatre.RunToEnd() < 60);
    CHECK(theatre.DifferencesFrom(scene.turn.Result->NewState) == "");
    // Both sides are yes or no: without a bomb nothing may loop, and with at least one something
    // must.
    CHECK(theatre.Loops().empty() == std::ranges::none_of(scene.turn.Result->NewState.PendingDelayedSpells, IsBomb));
    std::size_t zones = AuraTiles(theatre);
    // Playing alone must have brought the aura zones up to date, so redrawing them from the
    // resulting state may not change their number of tiles.
    theatre.board->auras().RefreshAuraZoneIndicators(scene.turn.Result->NewState);
    CHECK(zones == AuraTiles(theatre));
  }
}

TEST_CASE("both players and those who watch are shown the same story") {
  base::LogCapture silence;
  Theatre theatre;
  for (const Scene& scene : AllTurns())
    for (base::Name viewer : {"player2", "somebody"}) {
      CAPTURE(scene.title);
      CAPTURE(viewer.Text());
      match::RecordedTurn seen = scene.turn;
      seen.State = GameStateFilter::FilterForObserver(seen.State, viewer);
      // Filtered against the full state before the turn, not against seen.State, which the line
      // above has already cut down for the viewer.
      seen.Result = seen.Result->FilterForPlayer(viewer, &scene.turn.State);
      theatre.isSpectator = viewer == "somebody";
      theatre.viewer = theatre.isSpectator ? "player1" : viewer;  // spectators sit behind the first
      theatre.Show(seen);
      theatre.Play();
      CHECK(theatre.RunToEnd() < 60);
      CHECK(theatre.DifferencesFrom(seen.Result->NewState) == "");
    }
}

TEST_CASE("an enemy that vanishes before it moves leaves its smoke where it was seen") {
  base::LogCapture silence;
  Theatre theatre;
  auto isPlume = [](const Scene& scene) { return scene.title.starts_with("La plume"); };
  match::RecordedTurn turn = std::ranges::find_if(AllTurns(), isPlume)->turn;
  base::Name joel = turn.State.Pawns[0].Id;
  // Both tiles are read before the result is filtered for player2, while the true destination is
  // still in it.
  Position seen = turn.State.Pawns[0].Position, secret = turn.Result->NewState.Pawns[0].Position;
  // Without a move, smoke at the old tile could not be told from smoke at the new one.
  REQUIRE(secret != seen);
  theatre.viewer = "player2";
  turn.Result = turn.Result->FilterForPlayer(theatre.viewer, &turn.State);
  theatre.Show(turn);
  theatre.Play();
  int smokes = 0;
  while (theatre.playing.IsRunning()) {
    theatre.Run(0.1f);
    for (auto* figure : theatre.world.All<engine::SkeletonGraphic>()) {
      if (figure->skeleton->Path() != "rigs/magic_joel") continue;
      CHECK(theatre.board->grid().WorldToGrid(figure->transform().Position()) == seen);
      // Counts sightings, not clouds: one that is there for five steps of 0.1 s adds five. The
      // count proves that the check above ran at all.
      ++smokes;
    }
  }
  CHECK(smokes > 0);
  CHECK_FALSE(theatre.board->pawns().GetPawnObject(joel));
}

// Each turn at another moment, so that together they meet all phases.
TEST_CASE("a turn may begin anywhere, be cancelled or stopped, and leaves nothing behind") {
  base::LogCapture silence;
  engine::RegisterSounds();
  Theatre theatre;
  int number = 0;
  for (const Scene& scene : AllTurns()) {
    const GameState& after = scene.turn.Result->NewState;
    // Brings the board to the same state however the turn ended, and gives leftovers a second to
    // go, so that the object counts can be compared.
    auto clearAway = [&] {
      theatre.player->StopAllAnimations();
      theatre.board->RenderBoard(after, true);
      theatre.Run(1);
    };
    theatre.Show(scene.turn);
    theatre.Play();
    // The third turn, if it lasts 4 s, is broken off at 4 * 3 / 8 = 1.5 s. Each eighth turn gets
    // 0, its very beginning.
    float length = theatre.RunToEnd(), moment = length * static_cast<float>(++number % 8) / 8;
    clearAway();
    std::size_t objects = theatre.ObjectCount();

    for (std::string way : {"skipped", "cancelled", "stopped"}) {
      CAPTURE(scene.title);
      CAPTURE(way);
      CAPTURE(moment);
      theatre.Show(scene.turn);
      // Only the skipped turn starts at the moment itself; the other two start at 0 and are
      // interrupted once it is reached.
      theatre.Play(way == "skipped" ? moment : 0);
      if (way != "skipped") theatre.Run(moment);
      if (way == "cancelled") theatre.player->RequestCancel();
      if (way == "stopped") theatre.player->StopAllAnimations();
      if (way == "stopped") CHECK_FALSE(theatre.playing.IsRunning());
      CHECK(theatre.RunToEnd() <= length + 1);
      // With a moment of 0 the skipped turn is simply played in full, and then a pending bomb may
      // go on sounding.
      if (moment > 0) CHECK(theatre.Loops() == "");
      clearAway();
      CHECK(theatre.DifferencesFrom(after) == "");
      CHECK(theatre.ObjectCount() == objects);
      CHECK(engine::TimeScale() == 1);
    }
  }
}

TEST_CASE("a turn that is broken off while something loops leaves silence") {
  base::LogCapture silence;
  engine::RegisterSounds();
  Theatre theatre;
  for (const Scene& scene : AllTurns()) {
    CAPTURE(scene.title);
    theatre.Show(scene.turn);
    theatre.Play();
    while (theatre.playing.IsRunning() && theatre.Loops().empty()) continue;
    theatre.player->RequestCancel();
    theatre.RunToEnd();
    CHECK(theatre.Loops() == "");
  }
}
