// A match's state on a board, to be looked at from all sides and changed.

#include "app/benches/board_states.h"
#include "app/benches/pages.h"
#include "base/files.h"
#include "base/json.h"
#include "content/catalogues.h"
#include "core/model/bounds.h"
#include "engine/app/options.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/coordinate_overlay.h"
#include "match/board/contents/planned_views.h"
#include "match/board/ground/map_manager.h"
#include "match/board/pawns/pawn_animations.h"
#include "match/board/pawns/pawn_effects.h"
#include "match/board/pawns/pawn_highlights.h"
#include "match/board/pawns/pawn_names.h"

namespace app {
namespace {

using engine::Key, match::PawnStateAnim;

// Lists by hand the keys of BoardViewer::actions; a change there has to be made here too.
constexpr char help[] =
    "Tab: next pawn   F: turn it   E: evolve   X: next effect   M: plan a move   R: reset\n"
    "W: walk   H: hit   A: act   V: victory   J: jump   T: turn the board   N: next scenery   C: names of tiles";

// Keeps the state twice: _server as it was given, and _state as the mirror turns it for the
// screen. Render makes the second from the first, and the keys work on _state or on the board's
// views, so a new Render drops what they changed, such as an evolved level.
class BoardViewer : public engine::Component, public match::MatchInfo {
 public:
  void Show(core::GameState state) {
    _server = std::move(state);
    _board = engine::Spawn<match::BoardRenderer>("match/board", object());
    engine::Spawn("match/camera", object());
    // The board gets this viewer as its MatchInfo before the first Render, so that mirror, state
    // and local player can be asked for while it draws.
    _board->SetMatch(*this);
    Render();
  }

  void Frame() override {
    for (const Action& action : actions)
      if (engine::Input()[action.key].wentDown) (this->*action.run)();
  }

  const match::PositionMirror& Mirror() const override { return _mirror; }
  const core::GameState* CurrentState() const override { return &_state; }
  // The first player of the file counts as the one at the screen; a state without players gives an
  // empty name.
  base::Name LocalPlayerId() const override { return _server.Players.empty() ? base::Name() : _server.Players[0].Id; }

 private:
  struct Action {
    Key key;
    void (BoardViewer::*run)();
  };
  static const Action actions[14];

  // The remainder lets _chosen grow without end: with 12 pawns, 13 stands for the pawn at index 1.
  // The count is the divisor, so the state must hold at least one pawn.
  core::Pawn& Chosen() { return _state.Pawns[_chosen % _state.Pawns.size()]; }

  // The file tells where its tiles are; their look comes from the map of its name, or from the meadow.
  void Render() {
    // Starts from the untouched state each time. The mirror works in place, so turning _state once
    // more would add to the turn it already has.
    _state = _server;
    _mirror.BoardWidth = _state.Width();
    _mirror.BoardHeight = _state.Height();
    _mirror.MirrorGameStateInPlace(_state);
    const content::MapData* map = content::Get().FindMap(_state.MapId);
    // A copy, because size, tiles, environment and theme may be replaced below and the catalogue's
    // own map must stay as it is.
    _map = map ? *map : *content::Get().FindMap("Map_1v1");
    if (_state.Map) {
      _map.width = _state.Map->Width;
      _map.height = _state.Map->Height;
      _map.tiles = _state.Map->Tiles;
      _map.energySpawnPositions = _state.Map->EnergySpawnLocations;
    }
    // Zero keeps the map's own look. From 1 on, the number picks both the environment and the
    // theme, so the order of the themes has to match content::MapEnvironment; the first theme is
    // there just to fill index 0.
    if (_scenery > 0) {
      constexpr std::string_view themes[] = {"prairie", "swamp", "desert", "prairie", "observatoire"};
      _map.environment = static_cast<content::MapEnvironment>(_scenery);
      _map.theme = content::Get().FindTheme(themes[_scenery]);
    }
    _board->mapManager->LoadMap(_map);
    _board->RenderBoard(_state, true);
  }

  void ChooseNext() {
    _board->names().HideAllPawnNames();
    // Steps on at least once, then passes over pawns that have no view on the board. The limit
    // ends the search if none has one.
    do ++_chosen;
    while (!_board->pawns().Find(Chosen().Id) && _chosen < 1000);
    _board->highlights().SetPawnOutline(Chosen().Id);
    _board->names().SetPawnNameVisible(Chosen().Id, true);
  }
  void TurnPawn() {
    // Indexed by the number of the present facing, so the order hangs on that of
    // core::FacingDirection: number 0 turns to East, 1 to West, 2 to South and 3 to North.
    constexpr core::FacingDirection next[] = {core::FacingDirection::East, core::FacingDirection::West,
                                              core::FacingDirection::South, core::FacingDirection::North};
    _board->pawns().UpdatePawnFacing(Chosen().Id, next[static_cast<int>(_board->pawns().GetPawnFacing(Chosen().Id))]);
  }
  void Evolve() {
    // Goes round the levels 1 to 3: 1 % 3 + 1 is 2, and 3 % 3 + 1 is 1 again.
    Chosen().Level = static_cast<core::EvolutionLevel>(static_cast<int>(Chosen().Level) % 3 + 1);
    _board->pawns().RefreshPawnVisual(Chosen().Id, Chosen().Level);
  }
  void AddEffect() {
    constexpr int types = 24;
    // Each press shows the next effect type, from 0 to 23 and then from 0 again. It goes to the
    // board's view and is not entered in _state.
    _board->effects().ShowStatusEffectOnPawn(Chosen().Id, static_cast<core::StatusEffectType>(_effect++ % types), 1, 2,
                                             {});
    _board->effects().RefreshEffectDisplay(Chosen().Id);
  }
  void PlanMove() {
    core::Position from = Chosen().Position;
    // Plans two tiles sideways, towards the half with more room: from X = 4 to 6, from X = 5 to 3.
    _board->plans().CreateGhostPawn(Chosen(), {from.X + (from.X < 5 ? 2 : -2), from.Y});
  }
  void Reset() { _board->ResetForResolution(); }
  // The state is a template argument, not a parameter, so that each animation has a function
  // without parameters that fits Action::run.
  template <PawnStateAnim state>
  void Play() {
    _board->animations().PlayPawnStateAnimation(Chosen().Id, state);
  }
  void TurnBoard() {
    ++_mirror.RotationSteps;
    Render();
  }
  void ChangeScenery() {
    // Runs 1, 2, 3, 4 and back to 1, since 4 % 4 + 1 is 1. The map's own look, 0, does not come
    // back after the first press.
    _scenery = _scenery % 4 + 1;
    Render();
  }
  void NameTiles() { _board->coordinates().ToggleCoordinateOverlay(); }

  core::GameState _server, _state;
  match::PositionMirror _mirror;
  content::MapData _map;
  engine::Ref<match::BoardRenderer> _board;
  std::size_t _chosen = 0;
  int _effect = 0, _scenery = 0;
};

// Must have as many rows as the declared size. A row too few would leave an entry whose run is
// null, and Frame calls run without asking.
const BoardViewer::Action BoardViewer::actions[14] = {
    {Key::Tab, &BoardViewer::ChooseNext},
    {Key::F, &BoardViewer::TurnPawn},
    {Key::E, &BoardViewer::Evolve},
    {Key::X, &BoardViewer::AddEffect},
    {Key::M, &BoardViewer::PlanMove},
    {Key::R, &BoardViewer::Reset},
    {Key::W, &BoardViewer::Play<PawnStateAnim::Walk>},
    {Key::H, &BoardViewer::Play<PawnStateAnim::Hit>},
    {Key::A, &BoardViewer::Play<PawnStateAnim::Action>},
    {Key::V, &BoardViewer::Play<PawnStateAnim::Victory>},
    {Key::J, &BoardViewer::Play<PawnStateAnim::Jump>},
    {Key::T, &BoardViewer::TurnBoard},
    {Key::N, &BoardViewer::ChangeScenery},
    {Key::C, &BoardViewer::NameTiles},
};

// Reading, parsing and checking share one error text, and a step runs if the one before it gave a
// result. Whichever fails, the fault names the file and the reason.
core::GameState ReadState(const std::string& file) {
  std::string error;
  std::optional<std::string> text = base::ReadFile(file, &error);
  std::optional<base::Json> json = text ? base::Json::Parse(*text, &error) : std::nullopt;
  core::GameState state;
  if (json) error = core::ReadChecked(*json, state).value_or("");
  if (!error.empty()) throw engine::UsageFault(file + ": " + error);
  return state;
}

}  // namespace

void ShowBoard(engine::World& world, const std::string& stateFile) {
  world.Create("Board").Add<BoardViewer>().Show(stateFile.empty() ? BoardExample() : ReadState(stateFile));
  engine::Text& text = world.Create("Canvas").Add<engine::Canvas>().object().AddChild("Help").Add<engine::Text>();
  text.text = help;
  text.size = 22;
  text.align = engine::Align::BottomLeft;
  // Stretches the text over the whole canvas, with margins of 20 at the sides and 16 above and
  // below.
  text.transform().SetAnchors({0, 0}, {1, 1});
  text.transform().SetOffsets({20, 16}, {-20, -16});
  text.outlineWidth = 0.2f;
}

}  // namespace app
