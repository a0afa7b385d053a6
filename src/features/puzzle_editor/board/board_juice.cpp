/*
 * Compares the puzzle with a snapshot of the one drawn before and starts short animations on
 * whatever differs. BeforeMapReload has to run while the old tile objects still exist, and
 * AfterMapReload once the new ones do, as it also replaces the tile snapshot. AfterPawnRender
 * replaces the pawn snapshot, and until it has run once no tile moves either. The sequences run on
 * the owner and hold their object by Ref, so they end quietly when a later redraw destroys it.
 */
#include "features/puzzle_editor/board/board_juice.h"

#include <numbers>

#include "base/random.h"
#include "engine/graphics/sprite_renderer.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_manager.h"
#include "match/board/pawns/board_pawns.h"

namespace features {

using base::Format, base::Vec3, core::PuzzleData, core::TileType, engine::SpriteRenderer;

namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr int mostDrops = 24;

// Calls `pose` with 0 to 1 in real time, for as long as the object lasts.
template <class Pose>
Sequence Animate(Ref<Object> object, float seconds, Pose pose) {
  // The Ref is tested again after every frame, because the object may be gone by then. In the loop
  // k stays below 1; the call after it passes exactly 1, so the object reaches its final pose at
  // any frame rate.
  for (float time = 0; object && time < seconds; time += static_cast<float>(engine::Time().realDelta)) {
    pose(object->transform(), time / seconds);
    co_await engine::NextFrame();
  }
  if (object) pose(object->transform(), 1.0f);
}

Vec3 Stretched(Vec3 scale, float x, float y) { return {scale.x * x, scale.y * y, scale.z}; }

Sequence EraseTile(Ref<Object> tile) {
  Vec3 place = tile->transform().Position(), scale = tile->transform().LocalScale();
  float spin = base::SharedRandom().Between(-14, 14);
  std::vector<std::pair<Ref<Graphic>, float>> alphas;
  // Each sprite fades from its own alpha, so parts that were translucent before do not flash up.
  for (Graphic* sprite : tile->AllInChildren<SpriteRenderer>(engine::Inactive::Include))
    alphas.emplace_back(sprite, sprite->color.a);
  co_await Animate(tile, 0.38f, [&](engine::Transform& at, float k) {
    // The hop is over at k = 0.25, where 4k reaches 1 and the sine is back at 0. The fall grows
    // with the square of k, to 0.9 below the start.
    at.SetPosition(place + Vec3{0, std::sin(std::min(4 * k, 1.0f) * pi) * 0.12f - 0.9f * k * k});
    at.SetLocalScale(Stretched(scale, 1 - 0.6f * k * k, 1 - 0.6f * k * k));
    at.SetLocalAngle(k * spin);
    for (auto [sprite, alpha] : alphas) SetAlpha(sprite, alpha * (1 - k));
  });
  Destroy(tile);
}

Sequence DropTile(Ref<Object> tile, bool isFromEmpty) {
  Vec3 place = tile->transform().LocalPosition(), scale = tile->transform().LocalScale();
  Ref<Graphic> sprite = tile->Get<SpriteRenderer>();
  float alpha = sprite ? sprite->color.a : 1, height = isFromEmpty ? 0.9f : 0.25f,
        firstSize = isFromEmpty ? 0.7f : 0.92f;
  co_await Animate(tile, 0.32f, [&](engine::Transform& at, float k) {
    float size = base::Lerp(firstSize, 1.0f, k);
    // Squashes only near the end: at k = 0.85 the sine peaks and the tile is 12 percent wider and
    // flatter, and at k = 1 it has its own scale again.
    float squash = k > 0.7f && k < 1 ? std::sin((k - 0.7f) / 0.3f * pi) * 0.12f : 0;
    at.SetLocalPosition(place + Vec3{0, (1 - k * k) * height});
    at.SetLocalScale(Stretched(scale, size * (1 + squash), size * (1 - squash)));
    SetAlpha(sprite, base::Clamp01(2.5f * k) * alpha);
  });
}

Sequence LandPawn(Ref<Object> pawn) {
  Vec3 place = pawn->transform().LocalPosition(), scale = pawn->transform().LocalScale();
  co_await Animate(pawn, 0.18f, [&](engine::Transform& at, float k) {
    at.SetLocalPosition(place + Vec3{0, (1 - k * k) * 1.1f});
    at.SetLocalScale(Stretched(scale, 0.92f, 1.1f));
  });
  co_await Animate(pawn, 0.3f, [&](engine::Transform& at, float k) {
    // The negative sine flattens the pawn first: at k = 0.25 swell is -0.12, so height is 0.88 and
    // width 1.072. The factor 1 - k lets the wobble die out at the original scale.
    float swell = (1 - k) * std::sin(-2 * pi * k) * 0.16f;
    at.SetLocalScale(Stretched(scale, 1 - 0.6f * swell, 1 + swell));
  });
}

Sequence BouncePawn(Ref<Object> pawn) {
  Vec3 scale = pawn->transform().LocalScale();
  co_await Animate(pawn, 0.42f, [&](engine::Transform& at, float k) {
    // Starts upwards, unlike a landing: at k = 0.2 swell is 0.144, so the pawn is 1.144 high and
    // 0.928 wide.
    float swell = (1 - k) * std::sin(2.5f * pi * k) * 0.18f;
    at.SetLocalScale(Stretched(scale, 1 - 0.5f * swell, 1 + swell));
  });
}

}  // namespace

Object* EditorTileObject(const match::MapManager& map, std::size_t index) {
  auto width = static_cast<std::size_t>(map.Width());
  // The name holds column, then row: on a map 8 wide, index 19 is Tile_3_2.
  return map.tilesParent ? map.tilesParent->Find(Format("Tile_{0}_{1}", index % width, index / width)) : nullptr;
}

void EditorBoardJuice::Reset() {
  _previousTiles.clear();
  _previousPawns.reset();
}

bool EditorBoardJuice::CanCompare(const PuzzleData& puzzle) const {
  // With another width or tile count the same index would mean another place, so such a puzzle
  // counts as new and nothing moves.
  return _previousPawns && puzzle.GridWidth == _previousWidth && puzzle.Tiles.size() == _previousTiles.size();
}

// An erased tile leaves the others, which the next map takes with it.
void EditorBoardJuice::BeforeMapReload(const PuzzleData& puzzle, match::MapManager& map) {
  if (!CanCompare(puzzle)) return;
  for (std::size_t i = 0; i < puzzle.Tiles.size(); ++i) {
    bool isErased = _previousTiles[i] != TileType::Hole && puzzle.Tiles[i] == TileType::Hole;
    Object* tile = isErased ? EditorTileObject(map, i) : nullptr;
    if (!tile) continue;
    tile->SetParent(&map.object(), Object::Keep::World);
    tile->Rename(base::Replace(tile->Name(), "Tile_", "Erased_"));
    _owner.Start(EraseTile(tile));
  }
}

void EditorBoardJuice::AfterMapReload(const PuzzleData& puzzle, const match::MapManager& map) {
  int drops = 0;
  // Only tiles whose object was found count towards the limit; changed tiles beyond it simply
  // appear in place.
  for (std::size_t i = 0; CanCompare(puzzle) && i < puzzle.Tiles.size() && drops < mostDrops; ++i) {
    bool isNew = puzzle.Tiles[i] != TileType::Hole && puzzle.Tiles[i] != _previousTiles[i];
    Object* tile = isNew ? EditorTileObject(map, i) : nullptr;
    if (!tile) continue;
    ++drops;
    _owner.Start(DropTile(tile, _previousTiles[i] == TileType::Hole));
  }
  // Stored after the loop, which still needs the old types, and also when nothing could be
  // compared, so that the next edit can be.
  _previousTiles = puzzle.Tiles;
  _previousWidth = puzzle.GridWidth;
}

auto EditorBoardJuice::SignaturesOf(const PuzzleData& puzzle) -> std::map<Slot, Signature> {
  std::map<Slot, Signature> signatures;
  for (bool isPlayer : {true, false})
    for (const core::PuzzlePawnData& pawn : isPlayer ? puzzle.PlayerPawns : puzzle.EnemyPawns) {
      // Level and states become one string, such as "2|3:1:2;" for level 2 with a state of type 3,
      // value 1 and 2 turns left. A mere change in the order of states therefore counts as a
      // difference.
      std::string rest = Format("{0}|", static_cast<int>(pawn.Level));
      for (const core::PuzzleStatusEffectData& state : pawn.StatusEffects)
        rest += Format("{0}:{1}:{2};", static_cast<int>(state.Type), state.Value, state.RemainingTurns);
      signatures[{isPlayer, pawn.Position.X, pawn.Position.Y}] = {pawn.PawnId, rest};
    }
  return signatures;
}

void EditorBoardJuice::AfterPawnRender(const PuzzleData& puzzle, const core::GameState& state,
                                       match::BoardRenderer& board) {
  // Exchanged before the early return, so the first render only records the pawns.
  std::optional<std::map<Slot, Signature>> before = std::exchange(_previousPawns, SignaturesOf(puzzle));
  if (!before) return;
  for (const core::Pawn& pawn : state.Pawns) {
    Slot slot{pawn.PlayerId == "player1", pawn.Position.X, pawn.Position.Y};
    Object* figure = board.pawns().GetPawnObject(pawn.Id);
    if (!figure || !_previousPawns->contains(slot)) continue;
    // For a slot that was vacant, operator[] adds an empty signature. A new pawn, or one moved
    // here, thus differs in champion and lands, while a change of level or states alone makes it
    // bounce.
    const Signature &now = (*_previousPawns)[slot], &was = (*before)[slot];
    if (now.champion != was.champion) _owner.Start(LandPawn(figure));
    else if (now.levelAndStates != was.levelAndStates) _owner.Start(BouncePawn(figure));
  }
}

}  // namespace features
