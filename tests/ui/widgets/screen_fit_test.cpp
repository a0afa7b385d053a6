/*
 * Checks how widgets fit themselves to the screen: windows scaled between notches, panels laid
 * over the safe area, grid cells, canvas sizes on phones, and a watcher that logs size changes.
 * The tests build a small tree from text, set the screen or the phone flag, run the desk and then
 * read the transforms. Screen and phone flag are global, so Phone sets the screen on construction
 * and clears the flag when it goes.
 */
#include "ui/widgets/screen_fit.h"

#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/ui/desk.h"
#include "ui/ui_setup.h"
#include "ui/widgets/grid_auto_cell.h"

using namespace ui;
using doctest::Approx;
using engine::Rect, engine::Vec2;

namespace {

struct Phone : Desk {
  // The comma registers the widget types before the base class gets the tree, which names them as
  // attributes.
  explicit Phone(const std::string& tree, Rect safe = {0, 0, 1920, 1080}) : Desk((RegisterUi(), tree), {1920, 1080}) {
    Notch(safe);
  }
  ~Phone() { engine::SetPhone(false); }
  void Notch(Rect safe) {
    engine::SetScreen({.size = {1920, 1080}, .safeArea = safe});
    Run();
  }
};

}  // namespace

TEST_CASE("a window fills what the notches leave free") {
  struct {
    Vec2 size;
    Rect safe;
    float scale;
    Vec2 place;
  } cases[] = {
      {{1000, 600}, {0, 0, 1920, 1080}, 1.6f, {0, 29}},
      {{1628, 600}, {0, 0, 1920, 1080}, 1, {0, 29}},
      {{1628, 600}, {260, 0, 1660, 1080}, (1920 - 276 - 146) / 1628.0f, {65, 29}},
      {{5000, 600}, {0, 0, 1920, 1080}, 0.5f, {0, 29}},  // too large, yet still readable
      {{400, 990}, {0, 0, 1920, 980}, 890 / 990.0f, {0, -21}},
  };
  // Without notches 1628 x 990 stay free, so a width of 1000 would give 1.628 and is held at 1.6,
  // while 5000 would give 0.33 and is held at 0.5. With 260 cut off on the left, the window moves
  // by half the difference of its margins, (276 - 146) / 2 = 65.
  for (const auto& [size, safe, scale, place] : cases) {
    Phone phone("<rect mobileWindowFit='yes'/>");
    auto& fit = phone.Get<MobileWindowFit>();
    SetSize(fit, size);
    phone.Notch(safe);
    CAPTURE(size.x);
    CHECK(fit.Scale() == Approx(scale));
    CHECK(fit.transform().LocalScale().x == Approx(scale));
    CHECK(fit.transform().AnchoredPosition() == place);
  }
}

TEST_CASE("a panel covers the safe area, on both sides as far in as the notch") {
  Phone phone("<rect safeAreaHandler='yes' extraTop='10' mobileExtraTop='30'/>", {90, 20, 1830, 1060});
  auto& handler = phone.Get<SafeAreaHandler>();
  auto edges = [&] {
    auto corners = handler.transform().Corners();
    return Rect{corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
  };
  CHECK(edges().x == Approx(90));
  // The notch takes 90 on the left only, yet the right edge moves in as well, to 1920 - 90. The
  // top isn't mirrored and loses just extraTop, 1080 - 10.
  CHECK(edges().Right() == Approx(1830));
  CHECK(edges().y == Approx(20));
  CHECK(edges().Top() == Approx(1070));

  engine::SetPhone(true);
  handler.mirrorHorizontal = false;
  handler.mirrorVertical = true;
  phone.Notch({90, 21, 1830, 1059});
  CHECK(edges().Right() == Approx(1920));
  // The vertical mirror repeats the 21 from the bottom, and on a phone both extras add up to 40.
  CHECK(edges().Top() == Approx(1080 - 21 - 40));

  engine::SetScreen({.size = {0, 0}, .safeArea = {}});
  phone.Run();
  // A screen without height must not lead to a division by zero: -39 is 1 - 40 / 1, as if it were
  // one unit high.
  CHECK(handler.transform().AnchorMax() == Vec2{1, -39});
}

TEST_CASE("cells share the width of their grid, however wide it was before") {
  Phone phone(
      "<column size='1000 400' expandWidth='yes'>"
      "<grid gridAutoCell.columns='3' gridAutoCell.cellShape='0.5' spacing='10 0'>"
      "<rect/><rect/><rect/></grid></column>");
  // Goes down and then up, so that cells sized for an earlier width can't hold the grid open. At
  // 620 a cell gets (620 - 20) / 3 = 200, and half of that as its height.
  for (float width : {1010.0f, 620.0f, 1400.0f}) {
    SetSize(*phone.root->Child(0), {width, 400});
    phone.Run();
    const engine::Object& grid = phone.Get<GridAutoCell>().object();
    CHECK(grid.transform().Size().x == width);
    CHECK(grid.Child(2)->transform().Size() == Vec2{(width - 20) / 3, (width - 20) / 6});
  }
}

TEST_CASE("phones may give a canvas another reference size") {
  for (bool isPhone : {false, true}) {
    // Set anew in each round, since the destructor of Phone clears it.
    engine::SetPhone(isPhone);
    Phone phone(
        "<canvas mobileCanvasScale='yes' mobileReferenceResolution='1600 900'/>"
        "<canvas scaling='pixels' mobileCanvasScale='yes' mobileReferenceResolution='1600 900'/>");
    CHECK(phone.root->Child(0)->Get<engine::Canvas>()->reference.x == (isPhone ? 1600 : 1920));
    CHECK(phone.root->Child(1)->Get<engine::Canvas>()->reference.x == 1920);
  }
}

TEST_CASE("whoever changes a watched rectangle is named") {
  Phone phone("<rect name='Slot' size='10 20' rectSizeWatcher='yes'/>");
  base::LogCapture log;
  phone.Run();
  CHECK(log.Text() == "");
  SetSize(phone.Get<RectSizeWatcher>(), {30, 20});
  phone.Run();
  CHECK(log.Has("[RectSizeWatcher:Slot] sizeDelta CHANGED (10.00, 20.00) -> (30.00, 20.00) frame="));
  CHECK(log.Has("resized"));
}
