/*
 * Checks how cosmetics are shown: which animation an exhibit plays on arrival, on a click and
 * under the pointer, how large it is framed, and how the kings' viewer moves and closes. OnShow
 * puts one skeleton on a canvas and starts it through CosmeticShowcase. Its tests then compare
 * animation names after clicks, while the viewer's test drives a whole menu and collects the ids
 * reported on closing.
 */
#include "app/menu/in_menu.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/owned/showcase/cosmetic_showcase.h"
#include "features/owned/showcase/king_splash_viewer.h"
#include "ui/loc/localization_manager.h"

using namespace features;

namespace {

struct OnShow : RunningGame {
  engine::SkeletonGraphic* graphic;

  OnShow(const content::ScenicItem& item, std::string_view idle) {
    Object& canvas = world().Create("Canvas");
    canvas.Add<engine::Canvas>();
    graphic = &canvas.AddChild("Exhibit").Add<engine::SkeletonGraphic>();
    // Switched off first, so that a test can tell from this flag whether Play has made the exhibit
    // clickable.
    graphic->isPointerTarget = false;
    SetSkeletonData(graphic, content::Load(item.skeletonDataAsset), idle);
    CosmeticShowcase::Play(graphic, idle, true);
  }
  std::string Plays() { return std::string(graphic->Animation()); }
  std::string Click() {
    engine::PointerEvent event;
    engine::Click(graphic, event);
    return Plays();
  }
  // Specials and emotes must run out first, because a click during one changes nothing. Matching
  // the ending covers both "idle" and "south_idle", but not "idle_special".
  std::string ClickWhenIdle() {
    RunUntil([&] { return Plays().ends_with("idle"); }, 10);
    return Click();
  }
};

}  // namespace

TEST_CASE("a mascot arrives with a special, and clicks take turns between its emote and its specials") {
  OnShow game(*content::Get().ridoz.Default(), "idle");
  std::string first = game.Plays();
  CHECK(first.starts_with("idle_special"));
  // The special of the arrival is still running, so this click is ignored.
  CHECK(game.Click() == first);
  CHECK(game.ClickWhenIdle() == "emotes");
  std::string second = game.ClickWhenIdle();
  CHECK((second.starts_with("idle_special") && second != first));

  engine::PointerEvent event;
  game.graphic->object().Get<CosmeticShowcase>()->PointerEnter(event);
  game.RunUntil([&] { return game.Plays() == "idle_hover"; }, 10);
  CHECK(game.graphic->isPointerTarget);
  CosmeticShowcase::SetInteractive(game.graphic, false);
  // Once it isn't interactive, even a click in the idle animation starts nothing.
  CHECK(game.ClickWhenIdle() == "idle");
  CHECK(!game.graphic->isPointerTarget);
}

TEST_CASE("a boat shows the special of its facing, and nothing under an unknown name") {
  OnShow game(*content::Get().boats.Default(), "south_idle");
  CHECK(game.Plays() == "south_special");
  // The boat repeats its one special, found by the facing in the name: "south_idle" leads to
  // "south_special".
  CHECK(game.ClickWhenIdle() == "south_special");
  // No exhibit starts under this name, so the graphic must stop taking clicks.
  CosmeticShowcase::Play(game.graphic, "west_idle", true);
  CHECK(!game.graphic->isPointerTarget);
}

TEST_CASE("mascots are framed a little smaller than boats") {
  RunningGame game;
  CHECK(PreviewFraming::For(content::Load(content::Get().ridoz.Default()->skeletonDataAsset)).scale == 0.9f);
  CHECK(PreviewFraming::For(content::Load(content::Get().boats.Default()->skeletonDataAsset)).scale == 1);
  CHECK(PreviewFraming::For(nullptr).scale == 1);
}

TEST_CASE("the kings' viewer goes round, and tells once where it was closed") {
  InMenu game;
  std::string closedOn;
  // Each report is appended with a space, so a viewer that reported twice would show in the
  // string.
  auto open = [&](std::string_view startId) {
    KingSplashViewer::Open(game.navigator(), engine::Load<engine::Template>(KingSplashViewer::ResourcePath),
                           {{.id = "roiFantome", .owned = true}, {.id = "reineInitiee"}, {.id = "roiPredator"}},
                           startId, [&](const std::string& id) { closedOn += id + " "; });
    game.Run(0.3);
  };
  open("roiPredator");
  CHECK(game.Shows("À DÉBLOQUER"));
  // The viewer opened on the last of three kings, so one step to the right comes round to the
  // first, which is owned.
  game.Do("key Right; wait 0.1");
  CHECK(game.Shows("ROI FANTÔME"));
  CHECK(!game.Shows("À DÉBLOQUER"));
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::English);
  CHECK(game.Shows("GHOST KING"));
  // Opening again replaces the viewer that is still open, which reports roiFantome, the king it
  // had reached. An unknown start id must still give a usable viewer.
  open("unknown");
  game.Do("click reineInitiee; key Escape; wait 0.1");
  CHECK(closedOn == "roiFantome reineInitiee ");
  CHECK(!KingSplashViewer::IsOpen());

  open("roiPredator");
  // Going back through the navigator closes the viewer with the same report as Escape.
  CHECK(game.navigator().TryGoBack());
  CHECK(closedOn.ends_with("roiPredator "));
}
