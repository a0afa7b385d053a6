/*
 * Prepares the place where a spell is shown. Points of interest from a scene are cut into a small
 * island, which is loaded as a map of holes with normal tiles only where the island is, and the
 * camera is then fitted either to the island or to a given span. _cells ties these together:
 * ApplyIsland sets it, FrameCameraOnIsland measures it and Shows uses it to keep marks off the
 * empty sky. ApplyIsland therefore has to come before framing the island.
 */
#include "features/spell_demo/preview_stage.h"

#include "content/catalogues.h"
#include "match/board/board_grid.h"
#include "match/board/contents/tile_indicators.h"
#include "match/board/ground/map_manager.h"
#include "match/input/spell_area.h"

namespace features {
namespace {

using core::Position, core::TileType;

bool Has(const Cells& cells, Position cell) { return std::ranges::find(cells, cell) != cells.end(); }

// Starts with holes everywhere; ApplyIsland then turns its own cells into ground. The map keeps
// only a pointer to the theme, so the theme must outlive it.
content::MapData VoidMap(int size, const content::TileTheme& theme) {
  content::MapData map;
  map.mapId = "PreviewIsland";
  map.displayName = "Apercu";
  map.theme = &theme;
  map.environment = content::MapEnvironment::Observatoire;
  map.width = map.height = size;
  map.team1KingPosition = map.team2KingPosition = Position::None;
  map.team1PawnPositions = map.team2PawnPositions = map.team3PawnPositions;
  map.tiles.assign(static_cast<std::size_t>(size * size), TileType::Hole);
  map.InitializeVisualOverrides();
  return map;
}

// Alternates the first two looks like a chessboard: cell 2,3 has the sum 5 and gets the second.
// With one look the remainder is always 0. The result points into looks, which must stay alive.
const content::TileTypeData* Chequered(const std::vector<content::TileTypeData>& looks, Position cell) {
  if (looks.empty()) return nullptr;
  return &looks[static_cast<std::size_t>(cell.X + cell.Y) % std::min<std::size_t>(looks.size(), 2)];
}

}  // namespace

Cells ScenarioFocus(const core::SpellPreviewScenario& scene) {
  Cells focus;
  for (const auto& unit : scene.Units) focus.push_back(unit.Position);
  for (const auto& turn : scene.Turns)
    for (const auto& action : turn)
      if (action.Target.X >= 0 && action.Target.Y >= 0) focus.push_back(action.Target);
  for (const auto& orb : scene.Orbs) focus.push_back(orb.Position);
  for (const auto& mark : scene.Marks) focus.push_back(mark.Position);
  focus.push_back(scene.FrameCenter);
  return focus;
}

Cells CutIsland(Cells points, const Cells& holes, int margin, int boardSize) {
  std::erase_if(points, [&](Position at) { return std::min(at.X, at.Y) < 0 || std::max(at.X, at.Y) >= boardSize; });
  // minmax needs at least one element, so an empty list has to leave here.
  if (points.empty()) return {};
  auto [leftmost, rightmost] = std::ranges::minmax(points, {}, &Position::X);
  auto [lowest, highest] = std::ranges::minmax(points, {}, &Position::Y);
  Position low{std::max(leftmost.X - margin, 0), std::max(lowest.Y - margin, 0)};
  Position high{std::min(rightmost.X + margin, boardSize - 1), std::min(highest.Y + margin, boardSize - 1)};
  // With fewer than three cells in one direction, rounding the corners would eat too much of the
  // island, so they stay.
  bool isThin = high.X - low.X < 2 || high.Y - low.Y < 2;

  Cells island;
  for (int y = low.Y; y <= high.Y; ++y)
    for (int x = low.X; x <= high.X; ++x) {
      bool isCorner = (x == low.X || x == high.X) && (y == low.Y || y == high.Y);
      // Corners are cut only where nothing of interest stands. Points 3,3 and 5,4 with margin 1 on
      // a board of 9 give columns 2 to 6 and rows 2 to 5: 20 cells, less 4 corners, make 16. Holes
      // are left out even where a point lies on them.
      bool isRoundedOff = isCorner && !isThin && !Has(points, {x, y});
      if (!isRoundedOff && !Has(holes, {x, y})) island.push_back({x, y});
    }
  return island;
}

core::MapDefinition PreviewStage::Map() const {
  core::MapDefinition map(BoardSize(), BoardSize());
  map.MapId = "preview";
  map.Name = "Preview";
  map.SpawnPoints = {{.Position = {BoardSize() / 2, 0}, .TeamIndex = 0},
                     {.Position = {BoardSize() / 2, BoardSize() - 1}, .TeamIndex = 1}};
  return map;
}

// An empty list means that no island was cut, so the whole board counts as shown.
bool PreviewStage::Shows(Position cell) const { return _cells.empty() || Has(_cells, cell); }

bool PreviewStage::ApplyIsland(const Cells& focus, const Cells& spawns, const Cells& holes) {
  const content::TileTheme* theme = content::Get().FindTheme(_settings.islandTheme);
  if (!theme || !board().mapManager) return false;
  Cells points = focus;
  points.insert(points.end(), spawns.begin(), spawns.end());
  _cells = CutIsland(std::move(points), holes, _settings.islandMargin, BoardSize());
  if (_cells.empty()) return false;

  // A copy held by the stage, because _island points to it. The tile looks below are taken from
  // the catalogue's theme, not from this copy.
  _theme = *theme;
  _theme.holeTiles.clear();  // the sky shows through
  _island = VoidMap(BoardSize(), _theme);
  for (Position cell : _cells) {
    _island.SetTileType(cell.X, cell.Y, TileType::Normal);
    const auto& looks = Has(spawns, cell) ? theme->pawnStartTiles : theme->normalTiles;
    _island.SetVisualOverride(cell.X, cell.Y, Chequered(looks, cell));
  }
  board().mapManager->LoadMap(_island);
  return true;
}

Vec2 PreviewStage::PlaceOf(Position cell) const { return board().grid().GridToWorld(cell).Flat(); }

void PreviewStage::FrameCameraOnIsland() const {
  constexpr float beside = 0.5f, above = 1.6f;  // champions stand tall
  if (!_settings.previewCamera || _cells.empty()) return;
  Vec2 half = board().grid().GetTileDiamondSize() / 2;
  Vec2 low = PlaceOf(_cells.front()), high = low;
  for (Position cell : _cells) {
    Vec2 place = PlaceOf(cell);
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  // The setting counts in tile widths: with 0.5 the padding is half a tile width.
  float padding = _settings.islandFramePadding * 2 * half.x;
  low -= half + Vec2{beside, beside} * padding;
  high += half + Vec2{beside, above} * padding;
  Vec2 reach = (high - low) / 2;
  // The size is half the visible height, so the half width is divided by the aspect. A reach of 8
  // by 3 at 16:9 needs 4.5 for the width, which wins over 3.
  LookAt(low + reach, std::max(reach.y, reach.x / _settings.previewCamera->Aspect()));
}

void PreviewStage::FrameCamera(Position centre, float halfWidth, float halfHeight) const {
  if (!_settings.previewCamera) return;
  float aspect = _settings.previewCamera->Aspect(), step = (PlaceOf({1, 0}) - PlaceOf({0, 0})).Length();
  if (step <= 0.0001f) step = 1;
  // One spare cell is added on each side, with at least 2 cells, in world units. Half width 1 and
  // half height 2 at aspect 2 and step 1 give the larger of 3 and 1, so 3.
  float wanted = std::max(std::max(halfHeight + 1, 2.0f), std::max(halfWidth + 1, 2.0f) / aspect) * step;
  Vec2 across = PlaceOf({BoardSize() - 1, BoardSize() - 1}) - PlaceOf({0, 0});
  float wholeBoard = std::max(std::abs(across.y), std::abs(across.x) / aspect) / 2 * 1.15f * 0.75f;
  // The cap applies before the zoom, so the zoom still changes a view that has reached the cap.
  LookAt(PlaceOf(centre), std::min(wanted, wholeBoard) * _settings.previewZoom);
}

// Callers must have checked that there is a camera. The galaxy is fitted last because it reads
// what the moved and resized camera sees.
void PreviewStage::LookAt(Vec2 centre, float size) const {
  _settings.previewCamera->size = size;
  _settings.previewCamera->transform().SetPosition(centre);
  FitGalaxy();
}

void PreviewStage::FitGalaxy() const {
  constexpr float overlap = 1.02f;
  engine::SpriteRenderer* galaxy = _settings.galaxyBackground.Get();
  if (!galaxy || !galaxy->sprite) return;
  Rect seen = _settings.previewCamera->Seen();
  Vec2 size = galaxy->sprite->WorldSize();
  galaxy->transform().SetPosition(seen.Center());
  // The larger ratio covers the view in both directions: 16 by 9 seen through a 10 by 10 sprite
  // gives 1.6, and the overlap makes it 1.632 so that no edge shows.
  SetScale(galaxy, std::max(seen.width / size.x, seen.height / size.y) * overlap);
}

void PreviewIndicators::Add(Position cell, const content::TileIndicator& look) {
  Object* mark = _stage.Shows(cell) ? _stage.board().tiles().SpawnTileIndicator(cell, look) : nullptr;
  if (!mark) return;
  mark->Rename("PreviewIndicator");
  _shown.push_back(mark);
}

void PreviewIndicators::Clear() {
  // The list is emptied before the marks are destroyed, so it never holds marks that are already
  // gone.
  for (Ref<Object> mark : std::exchange(_shown, {})) Destroy(mark);
}

void PreviewIndicators::ShowRange(const core::Spell& spell, Position caster) {
  if (spell.SelfTarget) return;
  for (int x = 0; x < _stage.BoardSize(); ++x)
    for (int y = 0; y < _stage.BoardSize(); ++y)
      if (int distance = caster.DistanceTo({x, y}); distance >= std::max(spell.MinRange, 1) && distance <= spell.Range)
        Add({x, y}, content::Get().indicators.spellHighlight);
}

void PreviewIndicators::ShowArea(const core::Spell& spell, const core::Pawn& caster, Position target,
                                 const core::GameState& state) {
  core::GameAction cast{
      .Type = core::ActionType::CastSpell, .PawnId = caster.Id, .TargetPosition = target, .SpellId = spell.Id};
  // The cast is put into a forecast as its single action, and the aim is derived from that
  // forecast rather than directly from the pawn and the target.
  core::Forecast forecast(state, caster.PlayerId, {cast});
  match::AimedSpell aimed = match::AimedSpell::In(forecast, spell, caster, target);
  for (match::AreaMark& mark : match::SpellAreaMarks(aimed, state, &_stage.board().grid())) {
    ++mark.look.sortingOrder;  // over the range
    Add(mark.tile, mark.look);
  }
}

Sequence PreviewIndicators::ShowMoveChoice(core::TileSet reachable, Position chosen) {
  const content::TileIndicatorBank& bank = content::Get().indicators;
  // Without a look for the moves, the sequence ends at once, with no waiting and no clearing.
  if (!bank.moveHighlight) co_return;
  for (Position cell : reachable) Add(cell, bank.moveHighlight);
  co_await engine::Seconds(0.9);
  Add(chosen, bank.selectedHighlight);
  co_await engine::Seconds(0.7);
  Clear();
}

}  // namespace features
