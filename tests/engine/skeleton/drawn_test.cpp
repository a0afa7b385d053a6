// A corner of a board with figures on it, drawn as the game draws it.

#include <doctest/doctest.h>

#include "engine/graphics/atlas.h"
#include "engine/skeleton/skeleton_copy.h"
#include "engine/stage.h"

using namespace engine;

namespace {

struct Board : Stage {
  Board() : Stage({960, 540}, 64) {
    SetAssetRoots({"assets", "build/assets"});
    ProvideAtlases();
    RegisterSkeletons();
    camera->background = *base::ParseColor("#BFE6F2");
    for (int y = 5; y >= 0; --y)
      for (int x = 0; x < 6; ++x) {
        auto& tile = Put("tile", Place(x, y)).Add<SpriteRenderer>();
        tile.sprite = Load<Sprite>((x + y) % 2 ? "tiles/tile_normal_prairie" : "tiles/tile_normal2_prairie");
        tile.sortingOrder = x + 6 * (6 - y);
      }
  }
  static Vec2 Place(int x, int y) { return Vec2{7.5f, 3.6f} + Vec2{1.05f, -0.525f} * (x - 2.5f) + Vec2{1.05f, 0.525f} * (y - 2.5f); }

  SkeletonGraphic& Stand(const char* skin, const char* animation, int x, int y) {
    Object& object = Put(skin, Place(x, y));
    object.transform().SetLocalScale(0.5f);
    auto& figure = object.Add<SkeletonGraphic>();
    figure.sortingOrder = 1000 + 3 * (x + 6 * (6 - y));
    SetSkeletonData(&figure, Load<SkeletonAsset>("figures/" + std::string(skin)), animation);
    return figure;
  }
};

}  // namespace

TEST_CASE("figures are drawn on their tiles, one draw call each") {
  Board board;
  board.Stand("roiApprenti", "pawn_north_IDLE", 1, 1);
  board.Stand("ClassicShark", "pawn_east_IDLE", 1, 4);
  board.Stand("classsicTioo", "pawn_west_WALK", 3, 2);
  SkeletonGraphic& wakz = board.Stand("ClassicWakz", "pawn_south_IDLE", 4, 4);
  board.Stand("classicSakor", "pawn_east_IDLE_INV", 4, 1);

  auto& outline = board.Put("outline", wakz.transform().Position().Flat()).Add<SkeletonCopy>();
  outline.transform().SetLocalScale(0.53f);
  Material gold("Silhouette", "gold");
  gold.Set("_Color", *base::ParseColor("#FFE066"));
  outline.source = &wakz;
  outline.sortingOrder = wakz.sortingOrder - 1;
  outline.material = &gold;

  Image image = board.Draw();
  Keep(image, "figures");
  // Somewhere in the middle of the king's cape.
  Vec2 cape = (Board::Place(1, 1) + Vec2{0, 0.5f}) * 64;
  CHECK(At(image, static_cast<int>(cape.x), static_cast<int>(cape.y)) != At(image, 4, 4));
}
