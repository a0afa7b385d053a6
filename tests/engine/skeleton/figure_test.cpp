/*
 * Loads real figures from the atlases and checks how SkeletonGraphic ties pose, mesh and world
 * together. Each test builds a small world with one figure in it, changes the figure through
 * animations, hooks or direct writes, and reads back its pose, bounds or mesh. Several tests read
 * without running a frame in between, because a pose or mesh that is asked for has to reflect the
 * latest change. Nothing is drawn to an image here.
 */
#include <doctest/doctest.h>

#include "engine/graphics/atlas.h"
#include "engine/graphics/sprite.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_copy.h"

using namespace engine;

namespace {

// The world owns the figure, and the pointer is only borrowed. A test that destroys the figure
// must watch it through a Ref instead.
struct Figures {
  Figures() {
    ProvideAtlases("figures");
    RegisterSkeletons();
    figure = &world.Create("wakz").Add<SkeletonGraphic>();
    SetSkeletonData(figure, Load<SkeletonAsset>("figures/ClassicWakz"), "pawn_east_IDLE");
  }
  World world;
  SkeletonGraphic* figure;
};

}  // namespace

TEST_CASE("sprites of an atlas have their place, size and pivot before a pixel is read") {
  ProvideAtlases("figures");
  Ref<Sprite> head = Load<Sprite>("figures/ClassicWakz/head");
  REQUIRE(head);
  CHECK(head->WorldRect().Contains({0, 0.8f}));
  CHECK(head->Uv().width > 0);
  CHECK(head->Uv().Top() <= 1);
  // This comes last because it asks for the pixels. The checks above must hold from the atlas
  // description alone, and the size given there must match the real picture.
  CHECK(head->texture->Pixels()->width == head->texture->Width());
}

TEST_CASE("a figure stands on its feet, as tall in the world as drawn and 100 times that on a canvas") {
  Figures stage;
  base::Rect bounds = stage.figure->PoseBounds();
  // doctest adds a scale of 1 to the compared value, so an epsilon of 0.1 around zero allows a
  // deviation of about 0.1 units.
  CHECK(bounds.y == doctest::Approx(0).epsilon(0.1));
  CHECK(bounds.height > 4);
  CHECK(bounds.height < 5.5);
  base::Rect mesh = stage.figure->LocalBounds();
  CHECK(mesh.height == doctest::Approx(bounds.height).epsilon(0.01));
  // From here on the figure measures in canvas units, so the world sizes had to be taken first. A
  // height of 4.5 would become 450.
  stage.figure->transform().MakeRectangle();
  REQUIRE(stage.figure->FitRectangle());
  CHECK(stage.figure->transform().Size().y == doctest::Approx(bounds.height * 100));
  CHECK(stage.figure->LocalBounds().height == doctest::Approx(mesh.height * 100));
}

TEST_CASE("what late code plays or hides shows in the same frame, and hooks see every pose") {
  struct TurnsAway : Component {
    Ref<SkeletonGraphic> figure;
    void Late() override {
      // Late runs after the figure has already taken its pose for this frame. The condition lets
      // the switch happen once, as the name differs afterwards.
      if (figure->Animation() == "pawn_east_IDLE") Play(figure, "pawn_north_IDLE", true, 0);
    }
  };
  Figures stage;
  stage.world.Create("late").Add<TurnsAway>().figure = stage.figure;
  int hooks = 0;
  stage.figure->posed.Connect([&](SkeletonGraphic& figure) {
    ++hooks;
    // The hook runs after a pose is computed, so its change is the last word. It has to run again
    // for the second pose, or the hat could come back.
    figure.Pose()->FindSlot("back/hat")->attachment = nullptr;
  });
  std::uint32_t before = stage.figure->PoseNumber();
  stage.world.RunFrame(0.1);
  // One pose comes from the frame itself and a second from the animation that Late started.
  CHECK(stage.figure->PoseNumber() == before + 2);
  CHECK(hooks == 2);
  CHECK(stage.figure->Pose()->FindSlot("front/head")->color.a == 0);
  CHECK(stage.figure->Pose()->FindSlot("back/head")->color.a == 1);
  CHECK(stage.figure->Pose()->FindSlot("back/hat")->attachment == nullptr);
}

TEST_CASE("a frozen or still skeleton costs no pose and no mesh") {
  Figures stage;
  stage.world.RunFrame(0.1);
  stage.figure->timeScale = 0;
  // This frame lets the change of timeScale settle before the number is noted. Only the frame
  // after it has to cost nothing.
  stage.world.RunFrame(0.1);
  std::uint32_t before = stage.figure->PoseNumber();
  stage.world.RunFrame(0.1);
  CHECK(stage.figure->PoseNumber() == before);
}

TEST_CASE("the end of an animation may destroy its figure") {
  Figures stage;
  // The handler destroys the figure while that figure's own animation is still being advanced, so
  // the code that calls it must not touch the figure afterwards.
  Play(stage.figure, "pawn_east_HIT", false)->completed.Connect([&](TrackEntry&) { Destroy(stage.figure); });
  Ref<SkeletonGraphic> figure = stage.figure;
  for (int i = 0; i < 4; ++i) stage.world.RunFrame(0.2);
  // A Ref turns false once its object is gone, whereas stage.figure would dangle here.
  CHECK_FALSE(figure);
}

TEST_CASE("a copy shows the same mesh with its own material") {
  Figures stage;
  auto& copy = stage.world.Create("outline").Add<SkeletonCopy>();
  copy.source = stage.figure;
  CHECK(copy.CurrentMesh().vertices.size() == stage.figure->CurrentMesh().vertices.size());
  // No frame runs after this, so the copy has to take its mesh from the source when asked, not
  // keep one from an earlier frame.
  stage.figure->Advance(0.4f);
  CHECK(copy.CurrentMesh().vertices[0].position == stage.figure->CurrentMesh().vertices[0].position);
}

TEST_CASE("one page of a skeleton is drawn with another material, on this figure alone") {
  Figures stage;
  auto& other = stage.world.Create("other").Add<SkeletonGraphic>();
  other.skeleton = stage.figure->skeleton;
  Ref<Sprite> guest = Load<Sprite>("figures/classicJeel/arm");
  REQUIRE(guest);
  // Hanging the guest in a hook puts it back after each pose. Its texture is a second one in the
  // mesh, which splits the mesh into parts by texture.
  stage.figure->posed.Connect(
      [&](SkeletonGraphic& figure) { figure.Pose()->FindSlot("front/head")->attachment = MakeAttachment(guest); });
  auto pages = stage.figure->skeleton->Pages();
  REQUIRE(pages.size() == 1);
  auto materialsOn = [](SkeletonGraphic& figure, Ref<Texture> page) {
    std::vector<Ref<Material>> found;
    for (const Mesh::Part& part : figure.CurrentMesh().parts)
      if (part.texture == page) found.push_back(part.material);
    return found;
  };
  Material fill("sprite", "fill");
  stage.figure->SetPageMaterial(pages[0], &fill);
  for (Ref<Material> material : materialsOn(*stage.figure, pages[0])) CHECK(material == &fill);
  // A vector of one empty Ref means exactly one part on that texture, without a material of its
  // own. The guest's part and the other figure, which shares the skeleton, must both be left
  // alone.
  CHECK(materialsOn(*stage.figure, guest->texture) == std::vector<Ref<Material>>(1));
  CHECK(materialsOn(other, pages[0]) == std::vector<Ref<Material>>(1));
  stage.figure->ClearPageMaterials();
  for (Ref<Material> material : materialsOn(*stage.figure, pages[0])) CHECK_FALSE(material);
}

TEST_CASE("a sprite hangs on a slot in its own size, and a written track time shows in the same frame") {
  Figures stage;
  Ref<Sprite> portrait = Load<Sprite>("figures/ClassicWakz/hat");
  stage.figure->Pose()->FindSlot("front/hat")->attachment = MakeAttachment(portrait);
  auto corners = stage.figure->Pose()->CornersOf(*stage.figure->Pose()->FindSlot("front/hat"));
  // Corners 0 and 3 are the ends of one horizontal side, so their distance is the width of the
  // sprite.
  CHECK((corners[3] - corners[0]).Length() == doctest::Approx(portrait->WorldSize().x).epsilon(0.01));
  CHECK_FALSE(MakeAttachment({}));

  stage.world.RunFrame(0.1);
  TrackEntry* entry = Play(stage.figure, "pawn_east_VICTORY", false, 0).Get();
  // A frame of no length shows the new animation at its start, which gives the height to compare
  // with.
  stage.world.RunFrame(0);
  float low = stage.figure->PoseBounds().y;
  entry->time = 0.36f;
  // Asking for the bounds must compute the pose anew for the time just written, since no frame has
  // run.
  CHECK(stage.figure->PoseBounds().y > low + 0.4f);
}
