/*
 * Plays recorded turns in a loop on a match board, without a running match. FindTurns makes turns
 * from a text, and ShowTurns hands them to a TurnBench, which spawns board and player, lays the
 * ground, aims the camera and starts the loop. The bench is itself the MatchInfo given to the
 * board, so its current state has to be set before each turn is drawn. Input that can't be used
 * ends in an engine::UsageFault before any object is created.
 */
#include "app/benches/turn.h"

#include <stdexcept>

#include "base/files.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "core/preview/spell_preview_scenarios.h"
#include "engine/app/options.h"
#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_manager.h"
#include "match/playback/animation_player.h"
#include "match/playback/recorded_turn.h"

namespace app {
namespace {

using namespace match;
using engine::Seconds;

class TurnBench : public engine::Component, public MatchInfo {
 public:
  // Needs at least one turn, since the ground and the local player come from the first. The turns
  // are stored before anything reads them, and the board is spawned before LayGround, which uses
  // its map manager and its grid.
  void Begin(std::vector<RecordedTurn> turns) {
    _turns = std::move(turns);
    _board = engine::Spawn<BoardRenderer>("match/board", object());
    _player = engine::Spawn<AnimationPlayer>("match/playback", object());
    _player->boardRenderer = _board;
    AddCounter();
    _board->SetMatch(*this);
    LayGround(*_turns.front().State.Map);
    Start(Play());
  }

  const GameState* CurrentState() const override { return &_state; }
  // Hands out a state that may be changed, from a const method, which is why _state is mutable. It
  // is a copy, so the recording in _turns stays as it was for the next round.
  GameState* StateBeforeTurn() const override { return &_state; }
  const GameState* StateAfterTurn() const override { return _after; }
  Name LocalPlayerId() const override { return _turns.front().State.Players.front().Id; }

 private:
  // The first turn's map is laid once and serves for all turns.
  void LayGround(const core::MapDefinition& map) {
    _ground.theme = content::Get().FindTheme("prairie");
    _ground.width = map.Width;
    _ground.height = map.Height;
    _ground.tiles = map.Tiles;
    _board->mapManager->LoadMap(_ground);
    LookAtPawns();
  }

  // Where energy flies to.
  void AddCounter() {
    // The first child of the template has to be the target of the energy, as it is found by its
    // place and not by name.
    engine::Object* canvas = engine::Spawn("bench/turn", object());
    _player->hudCanvas = canvas;
    _player->energyPanelTarget = canvas->Child(0);
  }

  // Fits the camera around the pawns of all turns, before and after each, so that it can stand
  // still while they move.
  void LookAtPawns() {
    constexpr float around = 5;  // units
    // Starts inside out, so that the first pawn sets both corners.
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const RecordedTurn& turn : _turns)
      for (const GameState* state : {&turn.State, static_cast<const GameState*>(&turn.Result->NewState)})
        for (const Pawn& pawn : state->Pawns) {
          // A pawn without a position has no place on the grid and must not stretch the picture.
          if (pawn.Position.IsNone()) continue;
          Vec3 place = _board->grid().GridToWorld(pawn.Position);
          low = {std::min(low.x, place.x), std::min(low.y, place.y)};
          high = {std::max(high.x, place.x), std::max(high.y, place.y)};
        }
    high.y += 1.5f;  // pawns, and what rises over them
    auto& camera = object().AddChild("Camera").Add<engine::Camera>();
    Vec2 size = high - low + Vec2{around, around} * 2;
    // The size is half the height seen. Pawns 6 apart across and 2 up need 16 by 13.5 with the
    // margins; at 16:9 the width asks for a height of 9, so 13.5 wins and the size is 6.75.
    camera.size = std::max(size.y, size.x / camera.Aspect()) / 2;
    camera.transform().SetPosition({(low + high) / 2, -10});
  }

  // Never finishes by itself: after the last turn the index wraps to 0, and a single turn simply
  // repeats.
  Sequence Play() {
    constexpr float pause = 1;
    for (std::size_t i = 0;; i = (i + 1) % _turns.size()) {
      // Both states are set before RenderBoard, because the board can ask for them through
      // MatchInfo.
      _state = _turns[i].State;
      _after = &_turns[i].Result->NewState;
      _board->RenderBoard(_state, true);
      co_await Seconds(pause);
      co_await _player->PlayEvents(_turns[i].Result->Events);
      // Draws the recorded result, so the round ends on the right state wherever the animations
      // left the pieces.
      _board->RenderBoard(*_after, true);
      co_await Seconds(pause);
    }
  }

  std::vector<RecordedTurn> _turns;
  mutable GameState _state;
  // Points into _turns, which must not change once Play has begun. Null until then.
  const GameState* _after = nullptr;
  content::MapData _ground;
  Ref<BoardRenderer> _board;
  Ref<AnimationPlayer> _player;
};

// Scenes written like the demonstrations, one after the other.
std::vector<RecordedTurn> TurnsOfScenes(const std::string& file) {
  std::vector<core::SpellPreviewScenarios::Fault> faults;
  core::SpellPreviewScenarios scenes(base::ReadFile(file).value_or(""), faults);
  // The first fault stops everything and is reported as file, line and problem.
  for (const auto& fault : faults)
    throw engine::UsageFault(base::Format("{0}:{1}: {2}", file, fault.line, fault.problem));
  std::vector<RecordedTurn> turns;
  // A scene can give several turns; they are strung together in the order of the file.
  for (const core::SpellPreviewScenario* scene : scenes.All())
    for (RecordedTurn& turn : TurnsOf(*scene)) turns.push_back(std::move(turn));
  if (turns.empty()) throw engine::UsageFault("There is no scene in " + file);
  return turns;
}

// Tries a spell's demonstration first, then a .txt of scenes, then a single recorded turn.
// "narkuss banana" takes the first variant found, and a third word picks a particular one.
std::vector<RecordedTurn> FindTurns(const std::string& of) {
  std::vector<std::string_view> words = base::Split(of, " ");
  const core::SpellPreviewScenario* scene = nullptr;
  for (const core::SpellPreviewScenario* each : content::Get().demonstrations.All())
    if (words.size() > 1 && each->PawnId == words[0] && each->SpellId == words[1] &&
        (words.size() < 3 || each->Variant == words[2]))
      if (!scene) scene = each;
  if (scene) return TurnsOf(*scene);
  if (of.ends_with(".txt")) return TurnsOfScenes(of);
  try {
    return {ReadTurn(of)};
  } catch (const std::runtime_error& fault) {
    // Adds to the reader's own words what could have been given, since a mistyped spell also ends
    // up here as a file name.
    throw engine::UsageFault(std::string(fault.what()) +
                             "\nA turn is a file, or a spell's demonstration: \"narkuss banana\"");
  }
}

}  // namespace

// Returns the object that carries the bench, so that a caller can destroy it to stop the loop.
engine::Object& ShowTurns(engine::World& world, std::vector<RecordedTurn> turns) {
  auto& bench = world.Create("Turns").Add<TurnBench>();
  bench.Begin(std::move(turns));
  return bench.object();
}

void ShowTurn(engine::World& world, const std::string& of) { ShowTurns(world, FindTurns(of)); }

}  // namespace app
