/*
 * Tests the view of the emote wheel alone, on a canvas in an empty world. Crown fills four of the
 * six slots and leaves the third empty; the tests then ask which slot a point picks, how the slots
 * are drawn once opened, and what the tag says about the hovered emote.
 */
#include "engine/ui/canvas.h"
#include "match/board/table.h"
#include "match/companions/wheel/emote_wheel_view.h"

using namespace match;
using doctest::Approx;

namespace {

struct Crown {
  Crown() {
    SetUpMatchAssets();
    view = engine::Spawn<EmoteWheelView>("UI/EmoteWheelCrown", world.Create("Canvas").Add<engine::Canvas>());
    const content::EmoteSO* emotes[] = {Emote("0"), Emote("13"), nullptr, Emote("16")};
    view->SetEmotes(emotes);
  }
  static const content::EmoteSO* Emote(Name id) { return content::Get().emotes.GetById(id); }
  void Run(int frames) {
    while (frames-- > 0) world.RunFrame(0.05);
  }
  engine::World world;
  EmoteWheelView* view;
};

}  // namespace

TEST_CASE("the crown picks on the flat ring what it shows leaning back") {
  struct Case {
    float radius, angle;
    int index;
    bool inZone;
  };
  Crown crown;
  // Slots lie 60 degrees apart from 90 downwards, so 61 still belongs to slot 0 and 59 to slot 1.
  // At -30 lies the empty slot: inside the ring, but no index. Radii 30 and 260 miss the ring,
  // though the angle is still told.
  for (Case one : {Case{30, 90, -1, false},
                   {260, 90, -1, false},
                   {240, 90, 0, true},
                   {100, 61, 0, true},
                   {100, 59, 1, true},
                   {100, -30, -1, true},
                   {240, -115, 3, true},
                   {100, 125, -1, true}}) {
    CAPTURE(one.angle);
    float radians = one.angle * 3.14159265f / 180;
    // Project leans the flat point back and Pick must undo it, so the angle has to come out as it
    // went in.
    auto picked = crown.view->Pick(crown.view->Project(Vec2{std::cos(radians), std::sin(radians)} * one.radius).point);
    CHECK(picked.index == one.index);
    CHECK(picked.inZone == one.inZone);
    CHECK(picked.angle == Approx(one.angle));
  }
  // 60 degrees is equally far from both slots; the lower index wins.
  CHECK(NearestSlot(0b11, 60) == 0);
}

TEST_CASE("the far slot of the crown is smaller than the near one, and a crown at rest is left alone") {
  Crown crown;
  crown.view->BeginOpen();
  crown.Run(20);
  engine::Picture &far = *crown.view->slots[0].body, &near = *crown.view->slots[3].body;
  CHECK(far.CurrentMesh().vertices.size() == 81);
  CHECK(far.WorldBounds().width < 0.9f * near.WorldBounds().width);
  std::uint32_t meshes = far.MeshNumber();
  crown.Run(5);
  far.CurrentMesh();
  // The number changes with a rebuilt mesh, so a resting crown must keep it.
  CHECK(far.MeshNumber() == meshes);
}

TEST_CASE("the tag names the emote, and the rarity of those that not everybody has") {
  Crown crown;
  crown.view->SetHovered(0, Crown::Emote("0"));
  CHECK_FALSE(crown.view->badge->IsActive());
  float plain = crown.view->tag->transform().Size().x;
  // The tag is as wide as its text plus 28.
  CHECK(plain == Approx(crown.view->tagName->PreferredSize().x + 28));
  crown.view->SetHovered(3, Crown::Emote("16"));
  CHECK(crown.view->tagName->text == "HOP");
  CHECK(crown.view->badge->IsActive());
  CHECK(crown.view->tag->transform().Size().x > plain + crown.view->badge->transform().Size().x);
}
