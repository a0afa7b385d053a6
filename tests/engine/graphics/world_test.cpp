/*
 * Draws small scenes into a 64 by 64 picture and compares single pixels, written as "red green
 * blue". Most cases build objects on a Stage, draw, change something and draw again, so they also
 * show that a change takes effect without any further call. Sorting layers, the screen and the
 * asset roots are set through free functions and not through the stage. The rest asks cameras,
 * bounds, colliders and mesh counters directly.
 */
#include <doctest/doctest.h>

#include "engine/graphics/box_collider.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/line_renderer.h"
#include "engine/graphics/painter.h"
#include "engine/stage.h"

using namespace engine;

namespace {

constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};

}  // namespace

TEST_CASE("orders decide what covers what, then age; layers come before orders") {
  Stage stage;
  SpriteRenderer& first = stage.Square({32, 32}, 20, red);
  SpriteRenderer& second = stage.Square({32, 32}, 20, green);
  // Both have the same order here, so the younger one, green, covers the older.
  CHECK(At(stage.Draw(), 32, 32) == "0 255 0");
  first.sortingOrder = 1;
  CHECK(At(stage.Draw(), 32, 32) == "255 0 0");
  SetSortingLayers({"Default", "Front"});
  // The layer outweighs the order: first still has order 1 and second 0, yet green comes out on
  // top.
  second.sortingLayer = "Front";
  CHECK(At(stage.Draw(), 32, 32) == "0 255 0");
  // The list of layers does not belong to the stage, so it is put back for the cases that follow.
  SetSortingLayers({"Default"});
}

TEST_CASE("a sorting group counts as one towards the rest") {
  Stage stage;
  SortingGroup& group = stage.Put("Pawn", {}).Add<SortingGroup>();
  // 500 and 501 count only inside the group. Towards the green square the group's own order
  // speaks, first 0 against 1, then 2 against 1.
  stage.Square({32, 32}, 30, red, group).sortingOrder = 500;
  stage.Square({32, 32}, 10, blue, group).sortingOrder = 501;
  SpriteRenderer& other = stage.Square({32, 32}, 20, green);
  other.sortingOrder = 1;
  CHECK(At(stage.Draw(), 32, 32) == "0 255 0");
  group.sortingOrder = 2;
  Image image = stage.Draw();
  CHECK(At(image, 32, 32) == "0 0 255");
  // Pixel 25 is inside red, which spans 17 to 47, but outside blue, which spans 27 to 37.
  CHECK(At(image, 25, 25) == "255 0 0");
}

TEST_CASE("a camera shows its layers, in a picture of its own if it has one") {
  Stage stage;
  RenderTexture picture("preview", 32, 16);
  Camera& preview = stage.Put("Preview", {100, 100}).Add<Camera>();
  preview.target = &picture;
  // Size is half the height in world units: 16 pixels show 8 units, so one unit is 2 pixels and x
  // runs from 92 to 108.
  preview.size = 4;
  preview.mask = 1 << 5;
  stage.Square({100, 100}, 4, red).object().SetLayer(5);
  // It would appear at pixel 16 + 3 * 2 = 22, but it stays off layer 5, the one layer in the
  // preview's mask.
  stage.Square({103, 100}, 4, green);
  stage.camera->mask = 1;
  stage.Draw();
  Image image = *picture.Pixels();
  CHECK(At(image, 16, 8) == "255 0 0");
  CHECK(At(image, 22, 8) == "0 0 0");
  CHECK(preview.Aspect() == 2);
  Vec2 pixel = preview.WorldToScreen({104, 98});
  // 4 units right of the centre and 2 below it: 16 + 4 * 2 = 24 and 8 - 2 * 2 = 4.
  CHECK(pixel == Vec2{24, 4});
  CHECK(preview.ScreenToWorld(pixel).x == doctest::Approx(104));
  CHECK(preview.ViewportToWorld({1, 1}).y == doctest::Approx(104));
}

TEST_CASE("the world can be drawn coarser than the screen") {
  Stage stage;
  stage.Square({32, 32}, 32, red);
  // The scale changes how finely the world is drawn, not where: the square still spans 16 to 48,
  // so pixel 20 is red and pixel 10 is not.
  SetScreen({.size = {64, 64}, .worldScale = 0.5f});
  Image image = stage.Draw();
  CHECK(At(image, 20, 40) == "255 0 0");
  CHECK(At(image, 10, 40) == "0 0 0");
}

TEST_CASE("sprites know their bounds at once, and whether somebody saw them") {
  Stage stage;
  SpriteRenderer& near = stage.Square({32, 32}, 10, red);
  SpriteRenderer& far = stage.Square({500, 32}, 10, red);
  near.transform().SetLocalScale({-10, 4, 1});
  // Asked before any drawing. The negative scale mirrors the sprite but must not give a negative
  // width: 32 - 5 = 27, 10 wide.
  CHECK(near.WorldBounds() == Rect{27, 30, 10, 4});
  stage.Draw();
  CHECK(near.IsSeen());
  CHECK_FALSE(far.IsSeen());
}

TEST_CASE("colliders under a point, the topmost drawn first, turned and mirrored with their objects") {
  Stage stage;
  BoxCollider& below = stage.Square({32, 32}, 20, red).object().Add<BoxCollider>();
  SpriteRenderer& top = stage.Square({32, 32}, 10, green);
  BoxCollider& above = top.object().Add<BoxCollider>();
  std::vector<BoxCollider*> found;
  FindColliders(stage.world, {33, 33}, found);
  // With equal orders the younger sprite is drawn on top, so its collider comes first.
  CHECK(found == std::vector{&above, &below});
  top.sortingOrder = -1;
  FindColliders(stage.world, {33, 33}, found);
  // Exactly two again: a search replaces what the vector held before.
  CHECK(found == std::vector{&below, &above});
  above.offset = {1, 0};
  above.transform().SetLocalScale({-10, 10, 1});
  // The offset is scaled and mirrored too: 1 * -10 moves the centre from 32 to 22, so the box
  // spans 17 to 27. Unmirrored it would span 37 to 47 and contain 43.
  CHECK(above.Contains({20, 32}));
  CHECK_FALSE(above.Contains({43, 32}));
  above.SetEnabled(false);
  FindColliders(stage.world, {20, 32}, found);
  // The lower box starts at 22, so at 20 nothing but the disabled one could have answered.
  CHECK(found.empty());
}

TEST_CASE("see-through lines are as bright in their corners as elsewhere") {
  Stage stage;
  LineRenderer& line = stage.Put("Line", {}).Add<LineRenderer>();
  line.points = {{10, 10}, {50, 10}, {50, 50}};
  line.SetWidth(8, 8);
  line.startColor = line.endColor = {1, 1, 1, 0.5f};
  Image image = stage.Draw();
  // {48, 12} lies within 4 of both segments. Half-transparent white over black gives 128; painted
  // twice, it would give about 192.
  for (Vec2 at : {Vec2{30, 10}, Vec2{50, 10}, Vec2{51, 9}, Vec2{50, 30}, Vec2{48, 12}})
    CHECK(At(image, static_cast<int>(at.x), static_cast<int>(at.y)) == "128 128 128");
  CHECK(At(image, 30, 16) == "0 0 0");
  CHECK(At(image, 56, 4) == "0 0 0");  // the outer corner is round
}

TEST_CASE("a world where nothing changes fills no mesh and allocates no vertices") {
  Stage stage;
  SpriteRenderer& square = stage.Square({32, 32}, 20, red);
  Text& text = stage.Put("Text", {5, 5}).Add<Text>();
  text.text = "Roi";
  text.size = 80;
  stage.Draw();
  // Cleared after the first drawing, which had to fill the meshes.
  Count() = {};
  square.color.a = text.color.a = 0.5f;
  square.transform().SetLocalAngle(30);
  // Assigning an equal text must not count as a change, nor do the new colours and the new angle
  // call for a refill.
  text.text = "Roi";
  stage.Draw();
  CHECK(Count().meshes == 0);
  text.text = "Reine";
  stage.Draw();
  CHECK(Count().meshes == 1);
}

TEST_CASE("what is drawn may vanish: sprites show nothing, texts take another font or material") {
  Stage stage;
  auto texture = std::make_unique<Texture>("short-lived", Image(1, 1));
  auto sprite = std::make_unique<Sprite>(texture.get(), Vec2{0.5f, 0.5f}, 1);
  auto material = std::make_unique<Material>("Text", "short-lived");
  // The sprite stays owned by this function, so resetting it below pulls it from under the
  // renderers that point at it.
  stage.Square({32, 32}, 64, red).sprite = sprite.get();
  SpriteRenderer& other = stage.Square({32, 32}, 64, red);
  other.sprite = sprite.get();
  Text& text = stage.Put("Text", {2, 60}).Add<Text>();
  text.text = "Roi";
  text.size = 300;
  text.material = material.get();
  stage.Draw();
  sprite.reset();
  texture.reset();
  material.reset();
  SetAssetRoots(AssetRoots());  // forgets the fonts
  Image image = stage.Draw();
  // Both squares covered the whole picture, so a black corner means that neither was drawn.
  CHECK(At(image, 1, 1) == "0 0 0");
  // The text's material is gone as well, and its mesh must have found another one.
  CHECK(text.CurrentMesh().parts[0].material);
}
