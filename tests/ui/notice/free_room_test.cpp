#include "ui/notice/free_room.h"

#include <doctest/doctest.h>

#include "engine/ui/desk.h"
#include "engine/ui/group.h"
#include "ui/ui_setup.h"

using ui::FreeRoom;

namespace {

// A screen of 1920 x 1080, with a clock and the banner of a search at its top.
struct Screen : Desk {
  explicit Screen(const std::string& tree)
      : Desk((ui::RegisterUi(),
              "<rect inset='0'><panel name='Banner' active='no' anchor='top' offset='0 -6' size='540 72'/>" + tree +
                  "</rect>"),
             {1920, 1080}) {
    FreeRoom::banner = At("Banner");
  }
  engine::Object& At(std::string_view name) { return *root->FindDeep(name); }
  float TopOf(std::string_view name) { return 1080 - At(name).transform().Corners()[1].y; }
};

}  // namespace

TEST_CASE("what floats stands where it covers nothing that is kept clear") {
  struct {
    std::string kept;
    float top;
  } cases[] = {
      {"", 120},
      {"<panel name='Clock' keptClear='yes' anchor='top' offset='0 -100' size='300 40'/>", 146},
      {"<panel name='Clock' keptClear='yes' anchor='top' offset='0 -180' size='300 40'/>", 84},
      {"<panel name='Clock' keptClear='yes' anchor='top-left' offset='0 -100' size='300 40'/>", 120},
      {"<group alpha='0'><panel name='Clock' keptClear='yes' anchor='top' offset='0 -100' size='300 40'/></group>",
       120},
      {"<panel name='Clock' keptClear='yes' inset='0'/>", 120},  // no room at all
  };
  for (const auto& [kept, top] : cases) {
    CAPTURE(kept);
    Screen screen("<panel name='Strip' floats='yes' anchor='top' offset='0 -120' size='1000 90'/>" + kept);
    screen.Run(3);
    CHECK(screen.TopOf("Strip") == doctest::Approx(top));
    if (kept.empty()) continue;
    screen.At("Clock").SetActive(false);
    screen.Run(3);
    CHECK(screen.TopOf("Strip") == doctest::Approx(120));
  }
}

TEST_CASE("on a full screen a strip that must be read takes the place of what gives way") {
  Screen screen(
      "<panel name='Strip' floats.mustBeRead='yes' anchor='top' offset='0 -120' size='1000 90'/>"
      "<rect name='Steps' givesWay='yes' anchor='top' offset='0 -300' size='700 80'/>");
  auto width = [&] { return screen.At("Strip").transform().Size().x; };
  screen.Run(3);
  CHECK(screen.TopOf("Strip") == doctest::Approx(300));
  CHECK(width() == doctest::Approx(700));
  CHECK(engine::GroupOf(screen.At("Steps")).alpha == 0);

  screen.At("Strip").SetActive(false);
  screen.Run();
  CHECK(engine::GroupOf(screen.At("Steps")).alpha == 1);

  screen.At("Strip").SetActive(true);
  screen.At("Steps").SetActive(false);
  screen.Run(3);
  CHECK(screen.TopOf("Strip") == doctest::Approx(120));
  CHECK(width() == doctest::Approx(1000));
}

TEST_CASE("what a search's banner would cover begins below it while it is shown") {
  Screen screen(
      "<panel name='Window' belowBanner='yes' inset='0 20 0 20'/>"
      "<panel name='Head' belowBanner='yes' anchor='top' offset='0 -50' size='400 60'/>"
      "<panel name='Corner' belowBanner='yes' anchor='top-left' size='400 60'/>"
      "<panel name='Large' belowBanner='yes' size='1000 1040'/>");
  screen.Run(40);
  CHECK(screen.TopOf("Window") == 20);
  screen.At("Banner").SetActive(true);
  screen.Run(40);
  CHECK(screen.TopOf("Window") == doctest::Approx(84));
  CHECK(screen.At("Window").transform().Corners()[0].y == doctest::Approx(20));
  CHECK(screen.TopOf("Head") == doctest::Approx(84));
  CHECK(screen.TopOf("Corner") == 0);
  CHECK(screen.TopOf("Large") == doctest::Approx(84));
  CHECK(screen.At("Large").transform().Corners()[0].y == doctest::Approx(10));
  screen.At("Banner").SetActive(false);
  screen.Run(40);
  CHECK(screen.TopOf("Window") == doctest::Approx(20));
  CHECK(screen.TopOf("Head") == doctest::Approx(50));
  CHECK(screen.At("Large").transform().LocalScale().x == 1);
}
