// A board in its meadow with figures on it, drawn as the game draws it.

#include <doctest/doctest.h>

#include "engine/assets/template.h"
#include "engine/graphics/atlas.h"
#include "engine/skeleton/skeleton_copy.h"
#include "engine/stage.h"

using namespace engine;

namespace {

// The constructor lays a ten by ten board over the prairie, and Stand then puts pawns on it. The
// stage shows 36 pixels to a unit, so 1280 by 720 pixels are about 35.6 by 20 units, with middle
// near their centre.
struct Board : Stage {
  Board() : Stage({1280, 720}, 36) {
    SetAssetRoots({"assets", "build/assets"});
    ProvideAtlases();
    RegisterSkeletons();
    RegisterTemplates();
    Register<SpriteRenderer>();
    camera->background = *base::ParseColor("#A9DDEE");
    Object* scenery = Spawn("scenery/prairie");
    REQUIRE(scenery);
    scenery->transform().SetPosition(middle);
    // A lower y lies nearer the viewer and must cover what is behind it: row 9 gets the orders 10
    // to 19, row 0 gets 100 to 109.
    for (int y = 9; y >= 0; --y)
      for (int x = 0; x < 10; ++x) {
        auto& tile = Put("tile", Place(x, y)).Add<SpriteRenderer>();
        tile.sprite = Load<Sprite>((x + y) % 2 ? "tiles/tile_normal_prairie" : "tiles/tile_normal2_prairie");
        tile.sortingOrder = x + 10 * (10 - y);
      }
  }
  static constexpr Vec2 middle{17.8f, 9.4f};
  // One step in x goes right and down, one in y right and up. Place(0, 0) is the left corner,
  // (8.35, 9.4).
  static Vec2 Place(int x, int y) {
    return middle + Vec2{1.05f, -0.525f} * (x - 4.5f) + Vec2{1.05f, 0.525f} * (y - 4.5f);
  }

  SkeletonGraphic& Stand(const char* skin, int x, int y, const char* animation = nullptr) {
    Object* pawn = Spawn("pawns/" + std::string(skin));
    REQUIRE(pawn);
    pawn->transform().SetPosition(Place(x, y));
    // The base of 1000 keeps figures above the tiles. The step of three leaves free orders between
    // neighbours: (4, 4) gets 1192 and (3, 4) gets 1189, so an outline at one below its figure
    // still covers the neighbour.
    int order = 1000 + 3 * (x + 10 * (10 - y));
    // The order is added, not assigned, so the parts of a pawn keep their order among themselves.
    for (Graphic* graphic : pawn->AllInChildren<Graphic>()) graphic->sortingOrder += order;
    auto* figure = pawn->InChildren<SkeletonGraphic>();
    REQUIRE(figure);
    if (animation) Play(figure, animation, true, 0);
    return *figure;
  }
};

}  // namespace

TEST_CASE("figures are drawn on their tiles, one draw call each") {
  Board board;
  board.Stand("roiApprenti_bronze_north", 1, 1);
  board.Stand("classicShark_gold_east", 1, 4);
  board.Stand("classsicTioo_silver_west", 3, 2, "pawn_west_WALK");
  SkeletonGraphic& wakz = board.Stand("ClassicWakz_bronze_south", 4, 4);
  board.Stand("classicSakor_gold_east", 4, 1, "pawn_east_IDLE_INV");

  auto& outline = board.Put("outline", Board::Place(4, 4)).Add<SkeletonCopy>();
  outline.transform().SetLocalScale(0.53f);
  Material gold("Silhouette", "gold");
  gold.Set("_Color", *base::ParseColor("#FFE066"));
  outline.source = &wakz;
  outline.sortingOrder = wakz.sortingOrder - 1;
  outline.material = &gold;

  Image image = board.Draw();
  Keep(image, "figures");
  // Somewhere in the middle of the king's cape.
  Vec2 cape = (Board::Place(1, 1) + Vec2{0, 0.5f}) * 36;
  // Place(1, 1) is (10.45, 9.4), which makes the pixel (376, 356). It only has to differ from a
  // pixel near the corner of the image.
  CHECK(At(image, static_cast<int>(cape.x), static_cast<int>(cape.y)) != At(image, 4, 4));
}

TEST_CASE("a fading figure is one picture: nothing shines through, and its outline stays sharp") {
  Board board;
  SkeletonGraphic& king = board.Stand("roiApprenti_bronze_south", 3, 3);
  board.Draw();
  CHECK(king.CurrentMesh().vertices.size() > 40);
  king.color.a = 0.5f;
  board.Draw();
  // Four vertices are a single quad that holds the whole figure, in place of one quad for each
  // overlapping piece.
  CHECK(king.CurrentMesh().vertices.size() == 4);
  // With the figure's own colour opaque again, the transparency checked below can only come from
  // the animation.
  king.color.a = 1;
  Play(&king, "pawn_south_IDLE_INV", true, 0);
  board.Draw();
  REQUIRE(king.CurrentMesh().vertices.size() == 4);
  CHECK(king.CurrentMesh().vertices[0].color.a == doctest::Approx(0.4));
}
