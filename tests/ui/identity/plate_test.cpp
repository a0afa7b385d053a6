/*
 * Builds avatars, borders, plates and identity blocks from the game's assets and checks the
 * geometry, sprites and visibility that come out. Static functions such as ApplyRound,
 * AttachAround, Create and Build set the objects up; the tests then read them, running frames
 * first where an effect needs time. PlateView joins a still image with moving layers or a film,
 * and the identity block puts avatar and name at the same points that the plate reports.
 */
#include <doctest/doctest.h>

#include "base/files.h"
#include "engine/ui/layout_group.h"
#include "ui/game.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/plate_composite.h"
#include "ui/linters.h"

using namespace engine;
using namespace ui;
using doctest::Approx;

namespace {

// The Game base is built first, so its world is there when root asks for a canvas.
struct Page : Game {
  Object& root = AddCanvas().AddChild("Root");
};

bool Near(Vec2 a, Vec2 b) { return (a - b).Length() < 0.01f; }

}  // namespace

TEST_CASE_FIXTURE(Page, "a round avatar gets one mask, and its border stands outside of that and follows it") {
  Picture& face = root.AddChild("Face").Add<Picture>();
  // A sibling after the face shows the order: the mask takes the face's place and the border comes
  // right behind it.
  root.AddChild("Later");
  SetSize(face, {111.2f, 111.2f});
  SetPosition(face, {30, 40});
  for (int i = 0; i < 2; ++i) AvatarImageUtil::ApplyRound(&face, "no such avatar");
  CHECK(face.sprite == Load<Sprite>("avatars/avatar_234"));
  Object& mask = *face.object().Parent();
  REQUIRE(mask.Parent() == &root);

  Ref<AvatarBorderView> border = AvatarBorderView::AttachAround(face, "border_unknown", false);
  CHECK(AvatarBorderView::AttachAround(face, "", false) == border);
  CHECK(base::Join(root.Children(), " ", &Object::Name) == "AvatarCircleMask AvatarBorder_AvatarCircleMask Later");
  CHECK(border->borderId == "border_simple");
  CHECK(border->LocalBounds().width == Approx(126).epsilon(0.02));  // a thin ring around the avatar

  SetPosition(mask, {-50, 0});
  SetScale(mask, 2);
  // The border is a sibling of the mask and not its child, so it has to copy position, scale and
  // visibility while frames run. The scale of 2 turns 126 into 252.
  Run();
  CHECK(Near(border->transform().AnchoredPosition(), {-50, 0}));
  CHECK(border->LocalBounds().width == Approx(252).epsilon(0.02));
  SetActive(mask, false);
  Run();
  CHECK_FALSE(border->isVisible);
  CHECK_FALSE(AvatarBorderView::AttachAround(nullptr, "", true));
}

TEST_CASE_FIXTURE(Game, "layers stand where their steps and moves put them") {
  using content::LayerItem;
  struct Case {
    LayerItem group;
    double time;
    Vec2 place;  // y points up here
    float alpha = 1;
  };
  // The image set below is centred on (20, 0). Operations reach it from the last to the first:
  // scaling by 2 gives (40, 0), and the half turn around x = 10 then gives (-20, 0); the other
  // order would end at (0, 0). With alt the second round runs backwards, so second 5 of a 4 s spin
  // stands at three quarters of a turn. The loop copies each case, which lets it fill
  // group.children.
  for (auto [group, time, place, alpha] : {
           Case{{.ops = {{"translate", 10, 10}}}, 0, {30, -10}},
           {{.ops = {{.op = "rotate", .a = 90}}}, 0, {0, -20}},
           {{.ops = {{.op = "rotate", .a = 180, .cx = 10}, {"scale", 2, 2}, {"shear"}}}, 0, {-20, 0}},
           {{.anim = {{.type = "spin", .dur = 4, .alt = true}}}, 1, {0, -20}},
           {{.anim = {{.type = "spin", .dur = 4, .alt = true}}}, 5, {0, 20}},
           {{.anim = {{.type = "grow", .px = 10, .dur = 2, .delay = 3}}}, 0, {22.4f, 0}},
           {{.anim = {{.type = "rise"}}}, 0.5, {20, 28.5f}, 1 - 0.35f / 0.85f},
           {{.anim = {{.type = "heart"}}}, 0.06, {20, 0}, 0.625f},
           {{.anim = {{.type = "unheard of"}}}, 0.3, {20, 0}},
       }) {
    CAPTURE(time);
    group.children = {{.t = "img", .file = "round", .x = 15, .y = -5, .w = 10, .h = 10},
                      {.t = "img", .file = "missing"}};
    Mesh mesh;
    Layers({group}, "rewards").AddTo(mesh, {}, time);
    // One quad is four vertices: the child whose file is missing must add none.
    REQUIRE(mesh.vertices.size() == 4);
    CHECK(Near(mesh.Bounds().Center(), place));
    CHECK(mesh.vertices[0].color.a == Approx(alpha));
  }
}

TEST_CASE_FIXTURE(Page, "a plate tells where name and avatar go, mirrored for red") {
  Ref<PlateView> plate = PlateView::Create(root, "plate_unknown", true, true);
  CHECK(plate->image->sprite == Load<Sprite>("Plates/nuit/plate_red"));
  CHECK(plate->AvatarCenterLocal() == Vec2{830, 150});
  CHECK(plate->NameRectLocal() == Rect{190, 72, 468, 100});
  plate->SetPlate("plate_sakura");
  CHECK(plate->image->sprite == Load<Sprite>("Plates/sakura/plate"));
  // Both name places end at 658, as 190 + 468 and 305 + 353 do: sakura takes its room from the
  // left and leaves the right edge alone.
  CHECK(plate->NameRectLocal() == Rect{305, 72, 353, 100});
  CHECK(plate->Clip({700, 0, 100, 1}).width == 10);
  CHECK_FALSE(plate->motion->CurrentMesh().Empty());
  CHECK(PlateView::Create(root, "plate_sakura", false, false)->motion->CurrentMesh().Empty());

  PlateArt art;
  // Pixels become units through ppu: 2000 / 2 = 1000 wide and 800 / 2 = 400 high, of which the fit
  // of 0.9 leaves 360. Half of the lost 40 comes off the corner's height, 100 / 2 - 20 = 30.
  art.Place({.ppu = 2, .width = 2000, .height = 800, .blockX = 40, .blockY = 100}, 0.9f);
  CHECK(Near(art.size, {1000, 360}));
  CHECK(Near(art.corner, {-20, 30}));
  CHECK(PlateArt::Of("", false).fit == 0.91f);
}

TEST_CASE_FIXTURE(Page, "a plate with a film shows it once it has begun; a broken film leaves the layers") {
  VideoEncoder encoder(64, 32, 10);
  for (int frame = 0; frame < 5; ++frame) encoder.Add(Image(64, 32));
  // Registers the clip under the name of the plate's art, where PlateView finds it. The file is
  // written first, as the clip is given just its path.
  auto provide = [](const Film& film) {
    constexpr char file[] = "build/tests/plate.ivf";
    base::WriteFile(file, film.File());
    Provide("Plates/lave/plate", std::make_unique<VideoClip>(file));
  };
  provide(encoder.Result());
  Ref<PlateView> plate = PlateView::Create(root, "plate_lave", false, true);
  CHECK_FALSE(plate->film->screen->object().IsActive());
  // The film's screen stays off until frames have run; from then on the film stands in for the
  // layers, whose mesh is empty.
  Run(0.3);
  CHECK(plate->film->screen->object().IsActive());
  CHECK(plate->film->screen->transform().Size() == plate->image->transform().Size());
  CHECK(plate->motion->CurrentMesh().Empty());
  CHECK_FALSE(IsActive(PlateView::Create(root, "plate_lave", false, false)->film));

  provide({64, 32, 10, {"no picture"}});
  // Setting the same id once more makes the view take up the newly provided clip.
  plate->SetPlate("plate_lave");
  Run(0.3);
  CHECK_FALSE(IsActive(plate->film));
  CHECK_FALSE(plate->motion->CurrentMesh().Empty());
}

TEST_CASE_FIXTURE(Page, "a plate unrolls after its delay, then a light runs over it") {
  Ref<PlateView> plate = PlateView::Create(root, "plate_nuit", false, true);
  plate->PlayDeploy(0.15f);
  // Two frames, 0.1 s, are still inside the delay of 0.15 s.
  Run(0.1);
  CHECK(plate->deploy->alpha == 0);
  CHECK(plate->deploy->transform().LocalScale().x == Approx(0.15));
  Run(0.9);
  CHECK(plate->deploy->alpha == 1);
  CHECK(IsActive(plate->shine));
  Run(0.5);
  CHECK_FALSE(IsActive(plate->shine));

  // A delay below zero starts no unrolling by time: a full second later alpha is still 0.
  plate->PlayDeploy(-1);
  plate->SetShine(0.5f);
  Run(1);
  CHECK(plate->deploy->alpha == 0);  // by hand it stands still
  plate->SetDeploy(7);
  CHECK(Near(LocalToLocal(plate->band, {}, plate), {480, -150}));
}

TEST_CASE_FIXTURE(Page, "an identity block fits its place and replaces the one before") {
  // The last room shows the lower bound: even 1 x 1 leaves the block at half its size. The child
  // count shows that Build takes away the block it finds.
  for (auto [room, scale] : {std::pair(Vec2{600, 480}, 0.5f), {{2400, 480}, 1}, {{1, 1}, 0.5f}}) {
    SetSize(root, room);
    CHECK(PlateComposite::Build(root, {}, false, true)->transform().LocalScale().x == scale);
    CHECK(root.ChildCount() == 1);
  }
  Ref<PlateComposite> block = PlateComposite::Build(root, {.username = "Zoé", .sub = "NIV. 3"}, true, true);
  // These are the places PlateView reports for a red plate, (830, 150) and (190, 72), with y
  // negated because anchored positions grow upwards.
  CHECK(block->avatar->transform().AnchoredPosition() == Vec2{830, -150});
  CHECK(block->nameText->align == Align::Right);
  CHECK(block->nameText->transform().AnchoredPosition() == Vec2{190, -72});
  CHECK(IsActive(block->subText));
  block->Show({.username = "Zoé"});
  CHECK_FALSE(IsActive(block->subText));
  CHECK(LocalToLocal(block->nameText, block->nameText->transform().Rect().Center(), block).y ==
        Approx(0).epsilon(0.001));
}

TEST_CASE_FIXTURE(Game, "without the built art there is a plain banner, and the linter names what lacks") {
  CHECK(LintIdentity().empty());
  // Takes away the root with the built art; ~Game brings the old roots back.
  SetAssetRoots({"assets"});
  base::LogCapture quiet;
  PlateArt art = PlateArt::Of("plate_roi", true);
  CHECK(art.still->texture->Name() == "PlateFallback");
  CHECK(art.corner == Vec2{60, -45});
  // Pixels are indexed by channel: 0 is red, 2 is blue and 3 is alpha.
  Image banner = *art.still->texture->Pixels();
  CHECK(banner.At(440, 105)[2] == 69);   // navy
  CHECK(banner.At(440, 197)[0] == 240);  // the rim
  CHECK(banner.At(20, 195)[3] == 0);     // beside the slanted edge

  std::string faults = base::Join(LintIdentity(), "\n");
  for (const char* lacking :
       {"AvatarBorders/lune/thumb", "Plates/roi/plate", "Fonts/Ewert", "cb_eclipse_rays", "fx_comet", "orn_flag_red"})
    CHECK(faults.find(lacking) != faults.npos);
}
