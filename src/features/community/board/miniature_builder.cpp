/*
 * Turns a puzzle into a flat picture of its board. Build lays down the tiles and goals first, then
 * the units with ring, figure and aura, and last the effect badges and stars. Collect joins the
 * puzzle's pawn entries to the pawns of a game state, which are needed only for the badges.
 * AddUnit fills in `root` and `figureScale`, which the later steps read, so it must run before
 * BakeEtat and AddStars.
 */
#include "features/community/board/miniature_builder.h"

#include "base/log.h"
#include "base/maths.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/board/parts/pawn_effect_display.h"
#include "match/board/parts/status_effect_grouper.h"
#include "match/orchestration/match_session.h"

namespace features {
namespace {

using core::EvolutionLevel, core::Position;

// A puzzle whose state cannot be built is logged and gives nullopt; the board is then still drawn,
// but without effect badges.
std::optional<core::GameState> StateOf(const content::PuzzleSO& puzzle, base::Name kingSkin) {
  try {
    return puzzle.ToGameState(kingSkin);
  } catch (const std::exception& error) {
    base::LogWarning(std::string("[Aperçu plateau] états non lus : ") + error.what());
    return std::nullopt;
  }
}

}  // namespace

std::vector<Ref<Picture>> MiniatureBuilder::Build() {
  const content::MapData& map = *_puzzle.mapData;
  if (map.width < 1 || map.height < 1) return {};
  // Rows run from the highest y down, so pieces of lower rows are added later and lie in front.
  for (int y = map.height - 1; y >= 0; --y)
    for (int x = 0; x < map.width; ++x) AddTile({x, y});
  for (const content::PuzzleWinRule& rule : _puzzle.winConditions)
    if (rule.Condition == content::PuzzleWinCondition::ReachTileWithPawn) AddGoal(rule.TargetTile);

  base::Name kingSkin = match::SavedKingSkinId();
  // The units hold pointers to pawns inside this state, so it has to live until the last badge is
  // baked.
  std::optional<core::GameState> state = StateOf(_puzzle, kingSkin);
  std::vector<UnitSpec> units = Collect(state ? &*state : nullptr, kingSkin);
  std::erase_if(units, [this](const UnitSpec& unit) { return unit.Dead && !_look.showDeadUnits; });
  // The order matches the tiles: a unit at (0, 3) comes before one at (0, 1), and within a row the
  // smaller X comes first.
  std::ranges::stable_sort(units, {}, [](const UnitSpec& unit) { return std::pair(-unit.Pos.Y, unit.Pos.X); });
  for (UnitSpec& unit : units) AddUnit(unit);
  // A second pass puts badges and stars over all figures, including those of units further in
  // front.
  for (const UnitSpec& unit : units) {
    if (unit.figureScale == 0) continue;
    if (unit.Model && !unit.Dead) BakeEtat(unit);
    AddStars(unit);
  }
  return _auras;
}

std::vector<MiniatureBuilder::UnitSpec> MiniatureBuilder::Collect(const core::GameState* state,
                                                                  base::Name kingSkin) const {
  std::vector<UnitSpec> units;
  for (bool isPlayer : {true, false}) {
    const auto& entries = isPlayer ? _puzzle.playerPawns : _puzzle.enemyPawns;
    for (std::size_t i = 0; i < entries.size(); ++i) {
      const content::PawnSO* champion = entries[i].pawnSO;
      if (!champion) continue;
      // The id must equal the one the game state gives the pawn, or no model is found. The index
      // counts skipped entries too: with an empty entry 0, the next player pawn still ends in
      // "_1".
      base::Name id = base::Format("{0}_{1}_{2}", isPlayer ? "player1" : "player2", champion->pawnId, i);
      // A king is not treated as dead, even if its entry says so. The saved skin goes to the
      // player's king alone; the others get an empty name.
      units.push_back({champion, entries[i].position, entries[i].level, isPlayer,
                       entries[i].startsDead && !champion->isKing,
                       isPlayer && champion->isKing ? kingSkin : base::Name(), state ? state->FindPawn(id) : nullptr});
    }
  }
  std::erase_if(units, [](const UnitSpec& unit) { return unit.Pos.IsNone(); });  // fallen, and nowhere
  return units;
}

const content::TileTypeData* LookOfTile(const content::TileTheme& theme, core::TileType type) {
  using enum core::TileType;
  // The red starts share the look of the other starts, and types without a case of their own look
  // like normal ground.
  switch (type) {
    case Hole: return nullptr;
    case Energy: return theme.GetEnergyTile(0);
    case KingStart:
    case KingStartRed: return theme.GetKingStartTile(0);
    case PawnStart:
    case PawnStartRed: return theme.GetPawnStartTile(0);
    default: return theme.GetNormalTile(0);
  }
}

void MiniatureBuilder::AddTile(Position tile) {
  const content::TileTypeData* data = TileData(tile);
  Ref<Sprite> sprite = data ? content::Load(data->GetSprite(tile.X, tile.Y)) : nullptr;
  if (!sprite) return;
  Rect drawn = sprite->WorldRect();
  // The sprite's centre is scaled with its sign, so a scale of -1 moves a centre at 0.2 to -0.2,
  // while the size below is made positive.
  Vec2 center = _theme.GetTilePosition(tile) + data->positionOffset + data->sizeScale * drawn.Center();
  Vec2 size = Vec2{std::abs(data->sizeScale.x), std::abs(data->sizeScale.y)} * drawn.Size();
  _pieces.AddImage(base::Format("Tile_{0}_{1}", tile.X, tile.Y), sprite, data->tintColor, center, size);
  // AddImage leaves the bounds alone; Grow is what makes the tile count towards them.
  _pieces.Grow(center, size);
}

void MiniatureBuilder::AddGoal(Position tile) {
  const content::TileIndicator& goal = content::Get().indicators.goalHighlight;
  const content::TileTypeData* ground = TileData(tile);
  Ref<Sprite> sprite = ground ? content::Load(goal.sprite) : nullptr;
  // A goal on a hole is left out, as there is no ground to take the content offset from.
  if (!sprite) return;
  Rect drawn = sprite->WorldRect();
  Vec2 center = _theme.GetTilePosition(tile) + ground->contentOffset + goal.offset + goal.scale * drawn.Center();
  _pieces.AddImage("Goal", sprite, goal.color, center, goal.scale * drawn.Size());
}

void MiniatureBuilder::AddUnit(UnitSpec& unit) {
  const content::DirectionalPrefabs* figures = unit.So->GetDirectionalPrefabs(unit.Level, unit.SkinId);
  // Without figures for this skin, the lookup is repeated for the level alone.
  if (!figures) figures = unit.So->GetDirectionalPrefabs(unit.Level);
  const content::TileTypeData* ground = TileData(unit.Pos);
  // The root must be set before AddRing, which reads it.
  unit.root = _theme.GetTilePosition(unit.Pos) + (ground ? ground->contentOffset : Vec2{}) +
              (figures ? figures->offset.Flat() : Vec2{});
  // The ring goes in before the figure and so lies beneath it; a unit without a figure still gets
  // one.
  AddRing(unit);

  auto facing = unit.Player ? core::FacingDirection::North : core::FacingDirection::South;
  Ref<engine::Template> figure = figures ? content::Load(figures->Get(facing)) : nullptr;
  if (!figure) return;
  // Returning earlier leaves the scale at 0, by which Build knows to skip badges and stars. Aura
  // and badges are baked at this same scale.
  unit.figureScale = figure->Prototype()->transform().LocalScale().x;
  // The name given here restricts the bake to skeletons, so other graphics of the figure are not
  // copied.
  _pieces.BakeWorld({.root = unit.root, .tint = TintOf(unit), .skeletonName = "Unit_" + unit.So->pawnId.String()},
                    [&](Object& holder) { SetPosition(engine::Spawn(figure, holder), {}); });
  AddAura(unit);
}

void MiniatureBuilder::AddRing(const UnitSpec& unit) {
  constexpr float deadAlpha = 0.4f, coreWhiteness = 0.75f;
  Color color = unit.Player ? _look.playerColor : _look.enemyColor;
  if (unit.Dead) color.a *= deadAlpha;
  Color coreColor = base::Lerp(color, Color{}, coreWhiteness);
  // Multiplying by the ring's alpha makes the core of a fallen unit fade along with its ring.
  coreColor.a *= color.a;
  auto add = [&](std::string_view name, Ref<Sprite> solid, Ref<Sprite> dashed, Color tint) {
    // An enemy gets the dashed sprite if there is one and otherwise the solid one; with neither,
    // nothing is drawn.
    if (Ref<Sprite> sprite = !unit.Player && dashed ? dashed : solid)
      _pieces.AddImage(name, sprite, tint, unit.root + Vec2{0, _look.ringWorldLift}, Vec2{1, 1} * _look.ringWorldSize)
          .keepsAspect = true;
  };
  add("Ring", _look.ringSolid, _look.ringDashed, color);
  add("Core", _look.coreSolid, _look.coreDashed, coreColor);
}

void MiniatureBuilder::AddAura(const UnitSpec& unit) {
  // A gold unit falls back to the silver aura when no gold one is set.
  bool isGold = unit.Level == EvolutionLevel::Gold && _look.auraGoldPrefab;
  Ref<engine::Template> aura = isGold ? _look.auraGoldPrefab : _look.auraSilverPrefab;
  if (unit.Level < EvolutionLevel::Silver || !aura) return;
  auto pictures = _pieces.BakeWorld({unit.root, unit.figureScale, TintOf(unit)},
                                    [&](Object& holder) { SetPosition(engine::Spawn(aura, holder), {}); });
  _auras.insert(_auras.end(), pictures.begin(), pictures.end());
}

void MiniatureBuilder::BakeEtat(const UnitSpec& unit) {
  // With no effect to display, nothing needs to be spawned.
  if (!_look.etatPrefab || match::StatusEffectGrouper::BuildDisplayEffects(*unit.Model).empty()) return;
  _pieces.BakeWorld({unit.root, unit.figureScale}, [&](Object& holder) {
    Object& strip = engine::SpawnNeeded(_look.etatPrefab, holder);
    SetPosition(strip, _look.etatLocalOffset);
    auto& display = holder.Add<match::PawnEffectDisplay>();
    display.Initialize(content::Get().effects, strip,
                       {_look.overflowCircleSprite, _look.hourglassSprite, _look.circleBadgeSprite, _look.badgeFont,
                        _look.badgeScale, _look.badgeTextScale, _look.badgeFontSize});
    display.SetSortingOrder(0);
    // The badges have to exist when this callback returns, because BakeWorld collects the graphics
    // right after it.
    display.Refresh(unit.Model);
  });
}

void MiniatureBuilder::AddStars(const UnitSpec& unit) {
  constexpr float overlap = 0.82f;
  if (unit.Level < EvolutionLevel::Silver || !_look.levelStar) return;
  auto level = static_cast<float>(unit.Level);
  Vec2 size = Vec2{1, 1} * _look.starWorldSize;
  for (float i = 0; i < level; ++i) {
    // The row is centred on the unit: a level value of 3 gives offsets of -0.82, 0 and 0.82 star
    // widths, a value of 2 gives -0.41 and 0.41.
    Vec2 center = unit.root + Vec2{size.x * overlap * (i - (level - 1) / 2), _look.starWorldLift};
    _pieces.AddImage("LevelStar", _look.levelStar, TintOf(unit), center, size).keepsAspect = true;
    _pieces.Grow(center, size);
  }
}

}  // namespace features
