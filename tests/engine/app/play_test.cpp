// A small game, started from the command line as players and developers do.
#include <doctest/doctest.h>

#include "base/files.h"
#include "base/log.h"
#include "base/storage.h"
#include "engine/app/device.h"
#include "engine/app/game.h"
#include "engine/authored_files.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/graphics/image.h"
#include "engine/objects/scenes.h"
#include "engine/objects/world.h"
#include "engine/stage.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"
#include "engine/ui/ui_setup.h"

using namespace engine;

namespace {

// The hooks, Lamp and UseLanguage each append a word and a space here, so that a test can check
// their order by comparing one string. Play empties it before a run.
std::string steps;

struct Lamp : Component {
  Ref<Button> button;
  Ref<Picture> light;
  FIELDS(Lamp, button, light)
  void Created() override {
    steps += "created ";
    // Turns the light from the blue of lamp.xml to green. It covers the middle of the picture, so
    // a click that arrived shows as "0 255 0".
    WhenClicked(button, *this, [this] { SetColor(light, {0, 1, 0, 1}); });
  }
  void Started() override { steps += "started "; }
};

// For a code other than "de" the answer is false; the run then logs "the game doesn't speak it"
// and returns 1.
bool UseLanguage(std::string_view code) {
  if (code != "de") return false;
  steps += "language ";
  return true;
}
void AddScenes(Scenes& scenes) {
  AddScene(scenes, "Dark", "dark");
  AddScene(scenes, "Lamp", "lamp");
}
void RegisterAll() {
  RegisterGraphics();
  RegisterInterface();
  Register<Lamp>();
}
// Play has to write ::before for this array, because inside SmallGame the plain name finds the
// vector that AuthoredFiles calls before.
constexpr void (*before[])() = {[] { steps += "before "; }};
constexpr void (*after[])() = {[] { steps += "after "; }};
constexpr Bench benches[] = {{"red", "all red", [](World& world, const std::string&) {
                                world.Create("Eye").Add<Camera>().background = {1, 0, 0, 1};
                              }}};

// In lamp.xml the ids light and button are the names of Lamp's two fields. At 100x60 the button
// fills x 80 to 100 and y 0 to 20, so 95,5 and 90,10 hit it, while the middle at 50,30 shows the
// light alone.
struct SmallGame : AuthoredFiles {
  SmallGame()
      : AuthoredFiles({{"theme.xml", "<theme/>"},
                       {"dark.xml", "<scene><camera/></scene>"},
                       {"lamp.xml",
                        "<scene><canvas view='Lamp' scaling='pixels'><picture id='light' color='#0000FF' inset='0'/>"
                        "<picture id='button' button='yes' color='#000000' anchor='top-right' size='20 20'><text "
                        "inset='0'>An</text></picture></canvas></scene>"}}) {}

  // What the program returns; its picture's middle is in `middle`, and its log in `log`.
  int Play(std::vector<std::string> arguments) {
    static const Game game{.title = "small",
                           .registerAll = &RegisterAll,
                           .useLanguage = &UseLanguage,
                           .beforeFirstScene = ::before,
                           .addScenes = &AddScenes,
                           .afterFirstScene = after,
                           .benches = benches};
    std::string shot = folder + "/shot.png";
    arguments.insert(arguments.begin(), {"small", "--size", "100x60", "--shot", shot});
    // These pointers lead into the strings of arguments, which must not change any more once they
    // are taken.
    std::vector<char*> words;
    for (std::string& argument : arguments) words.push_back(argument.data());
    steps.clear();
    middle.clear();
    base::LogCapture capture;
    int result = engine::Play(game, static_cast<int>(words.size()), words.data());
    log = capture.Text();
    // A run that refuses its arguments takes no picture; middle stays empty then, while size still
    // tells of the run before.
    if (!base::FileExists(shot)) return result;
    auto picture = ReadImage(shot);
    REQUIRE(picture);
    size = {static_cast<float>(picture->width), static_cast<float>(picture->height)};
    middle = At(*picture, picture->width / 2, picture->height / 2);
    // Otherwise a later run without a picture would find this one.
    base::RemoveFile(shot);
    return result;
  }
  std::string middle, log;
  base::Vec2 size;
};

}  // namespace

TEST_CASE("a picture shows the scene, template or bench that was asked for") {
  SmallGame game;
  CHECK(game.Play({}) == 0);
  CHECK(game.middle == "0 0 0");
  CHECK(game.Play({"--scene", "Lamp"}) == 0);
  CHECK(game.middle == "0 0 255");
  CHECK(game.Play({"--window", "lamp"}) == 0);
  CHECK(game.middle == "0 0 255");
  CHECK(game.Play({"--bench", "red"}) == 0);
  CHECK(game.middle == "255 0 0");
  CHECK(game.Play({"--scene", "Lemp"}) == 2);
  CHECK(game.middle == "");
  CHECK(game.log == "");
}

TEST_CASE("hooks run before and after the first scene is built, and components start behind them") {
  SmallGame game;
  game.Play({"--scene", "Lamp"});
  // Created runs while the scene is built, between the two hooks; Started waits until both are
  // done.
  CHECK(steps == "before created after started ");
}

TEST_CASE("a script of input is carried out before the picture is taken") {
  SmallGame game;
  // "click an" finds the button by its text An, whatever the case of the letters. Only the last
  // script fails: the run returns 1, yet still takes its picture, with the light left blue.
  for (const char* actions : {"click button", "click an", "click 95,5", "wait 0.1; press button; release 90,10",
                              "key Escape; type a b; click Lamp/button"}) {
    CAPTURE(actions);
    CHECK(game.Play({"--scene", "Lamp", "--do", actions}) ==
          (std::string_view(actions).ends_with("Lamp/button") ? 1 : 0));
    CHECK(game.log == (std::string_view(actions).ends_with("Lamp/button")
                           ? "\"click Lamp/button\": there is no object of this name or text; what can be clicked: An\n"
                           : ""));
    CHECK(game.middle == (game.log.empty() ? "0 255 0" : "0 0 255"));
  }
}

TEST_CASE("a script may give the window another size and the game another language") {
  SmallGame game;
  // At 300 pixels wide the button spans x 280 to 300, so 295,5 only hits it after the new size has
  // been applied.
  CHECK(game.Play({"--scene", "Lamp", "--do", "size 300x40; click 295,5; language de"}) == 0);
  CHECK(game.size == base::Vec2{300, 40});
  CHECK(game.middle == "0 255 0");  // the button in the corner went along
  CHECK(steps.ends_with("language "));
  CHECK(game.Play({"--scene", "Lamp", "--do", "language xx"}) == 1);
  CHECK(game.log == "\"language xx\": the game doesn't speak it\n");
}

TEST_CASE("whoever looks at a screen leaves the player's settings alone") {
  SmallGame game;
  // Play moves the data folder elsewhere and leaves it there, so the test has to put the old one
  // back.
  std::string before = base::DataFolder();
  game.Play({});
  CHECK(base::DataFolder() != before);
  CHECK(!base::FileExists(base::DataFolder() + "/preferences.json"));
  CHECK(MainWindow() == nullptr);
  base::SetDataFolder(before);
}
