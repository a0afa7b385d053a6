#include "app/menu/in_menu.h"
#include "engine/ui/input_field.h"
#include "menu/shell/bars/exit_menu.h"
#include "menu/shell/menu_slots.h"
#include "menu/shell/navigation/menu_onboarding_chrome.h"
#include "menu/shell/navigation/menu_page_layout.h"
#include "ui/escape/modal_popup_guard.h"

using engine::Object, menu::ExternalSurface, menu::MenuNavigator;

namespace {

struct Window : engine::Component, ui::Closable {
  void CloseOnEscape() override { object().SetActive(false); }
};

ExternalSurface Surface(std::string name, std::string& story) {
  ExternalSurface surface;
  surface.Label = [name] { return name; };
  surface.OnEnter = [name, &story] { story += "+" + name + " "; };
  surface.OnExit = [name, &story] { story += "-" + name + " "; };
  return surface;
}

}  // namespace

TEST_CASE("pages replace the map, and the way back leads through them") {
  InMenu game;
  MenuNavigator& navigator = game.navigator();
  Object &first = game.AddPage("First"), &lobby = game.AddPage("Lobby");
  CHECK(!navigator.TryGoBack());

  navigator.OpenPage("First");
  game.Run(0.1);
  navigator.OpenPage("Lobby");  // in the middle of the fade
  game.Run(0.4);
  CHECK(!game.IsActive("Map"));
  CHECK(!first.IsActive());
  CHECK(lobby.Get<engine::Group>()->alpha == 1);
  CHECK(!game.IsActive("ProfilePartMap"));  // the lobby shows the player itself
  CHECK(!game.IsActive("MapPlayCluster"));

  game.Do("wait 0.5; click Back; wait 0.4");
  CHECK(navigator.IsPageActive("First"));
  CHECK(navigator.pageNameText->text == "First");
  CHECK(!game.IsActive("ProfilePartMap"));

  navigator.OpenPageAsRoot("Lobby");
  game.Do("key Escape; wait 0.4");
  CHECK(game.IsActive("Map"));
  CHECK(game.IsActive("MapPlayCluster"));
  CHECK(!game.IsActive("Back"));
  CHECK(!game.IsActive("SettingsPanel"));
}

TEST_CASE("back asks the newest handler, then the surface, then the history") {
  InMenu game;
  MenuNavigator& navigator = game.navigator();
  game.AddPage("Page");
  std::string story;

  engine::Ref<ExternalSurface> room = navigator.OpenExternalSurface(Surface("room", story));
  navigator.OpenPage("Page");
  navigator.GoBack();
  CHECK(std::exchange(story, {}) == "+room -room +room ");
  CHECK(navigator.pageNameText->text == "room");

  bool keepsBack = true;
  room->OnBack = [&] { return story += "asked ", std::exchange(keepsBack, false); };
  Window &older = game.AddPanel("Older").Add<Window>(), &newer = game.AddPanel("Newer").Add<Window>();
  for (Window* window : {&newer, &older, &newer})
    MenuNavigator::BackHandlers.Add(*window, [&, window] {
      story += std::string(window->object().Name()) + " ";
      Destroy(window);
      return true;
    });
  for (int i = 0; i < 4; ++i) navigator.GoBack();
  CHECK(std::exchange(story, {}) == "Newer Older asked asked -room ");
  CHECK(navigator.CurrentPage() == navigator.homePage.Get());

  navigator.GoBack();
  game.AddPage("Other");
  navigator.OpenPageAsRoot("Page");
  ExternalSurface caller = Surface("caller", story);
  caller.PassThroughOnBack = true;
  navigator.OpenExternalSurface(caller);
  navigator.OpenPage("Other");
  navigator.GoBack();
  CHECK(story == "+caller -caller +caller ");
  CHECK(navigator.IsPageActive("Page"));
}

TEST_CASE("the navigator forgets a surface once no way back leads through it") {
  InMenu game;
  MenuNavigator& navigator = game.navigator();
  std::string story;
  engine::Ref<ExternalSurface> first = navigator.OpenExternalSurface(Surface("first", story));
  engine::Ref<ExternalSurface> second = navigator.OpenExternalSurface(Surface("second", story));
  navigator.GoBack();
  CHECK(story == "+first -first +second -second +first ");
  engine::Ref<ExternalSurface> third = navigator.OpenExternalSurface(Surface("third", story));
  CHECK((first && !second && third));
}

TEST_CASE("one popup lies over the page at a time, and back closes it first") {
  RunningGame game;
  Object& root = game.world().Create("Menu");
  auto add = [&](const char* name, bool isPopup) -> Object& {
    Object& object = root.AddChild(name);
    object.Add<engine::Group>();
    auto& page = object.Add<menu::AuthoredPage>();
    page.page = name;
    page.isPopup = isPopup;
    return object;
  };
  Object &page = add("Page", false), &first = add("First", true), &second = add("Second", true);
  auto& navigator = root.Add<MenuNavigator>();
  navigator.homePage = root.AddChild("Home");
  game.Run(0.1);
  for (const char* name : {"Page", "First", "Second"}) navigator.OpenPage(name);
  game.Run(0.4);
  CHECK((page.IsActive() && !first.IsActive() && second.IsActive()));
  navigator.GoBack();
  navigator.OpenPage("First");  // while the other one still fades
  CHECK(!second.IsActive());
  navigator.GoBack();
  game.Run(0.4);
  CHECK((navigator.IsPageActive("Page") && !first.IsActive()));
}

TEST_CASE("the linter names pages whose title has no text") {
  RunningGame game;
  CHECK(menu::LintPageTitles().empty());
  auto* shop = engine::Load<engine::Template>("shop/page")->Prototype()->Get<menu::AuthoredPage>();
  REQUIRE(shop);
  std::string name = std::exchange(shop->page, "Crowd");
  CHECK(base::Join(menu::LintPageTitles(), "\n").find("wants the text \"menu.title.crowd\"") != std::string::npos);
  shop->page = name;
}

TEST_CASE("what a feature adds to the slots is in the scene, as a page or with the map") {
  menu::MenuSlots::Add(menu::MenuSlot::Map, "elements/menu_tab");
  InMenu game;
  menu::MenuSlots::Remove("elements/menu_tab");
  Object& widget = *game.navigator().mapOnlyObjects.back();
  CHECK(widget.Name() == "menu-tab");
  CHECK(widget.SiblingIndex() < game.navigator().SharedProfile()->SiblingIndex());
  game.hub().OpenArenaEntrainement();
  CHECK(!widget.IsActive());
  CHECK(game.navigator().pageNameText->text == "Camp d'entraînement");
}

TEST_CASE("a mounted window fills the room between the bars") {
  InMenu game;
  Object& view = game.world().Create("View");
  auto& layout = view.Add<menu::MenuPageLayout>();
  layout.window = view.AddChild("Frame");
  layout.windowOnly = {view.AddChild("Dimmer")};
  REQUIRE(menu::MenuPageLayout::TryMount(view, "Mounted"));
  CHECK(view.Parent()->Child(view.SiblingIndex() + 1)->Name() == "BottomBar");
  CHECK(!view.IsActive());
  CHECK(!layout.windowOnly[0]->IsActiveSelf());
  CHECK(layout.window->transform().Size() == base::Vec2{1824, 862});
  layout.minWindowWidth = 3648;
  layout.FitWindow();
  CHECK(layout.window->transform().Size() == base::Vec2{3648, 1724});
  CHECK(layout.window->transform().AnchoredPosition().y == 17);
}

TEST_CASE("Escape closes the topmost window, then the page, then opens the settings") {
  InMenu game;
  game.AddPage("Page");
  game.navigator().OpenPage("Page");
  Object &low = game.AddPanel("Low"), &high = game.world().Create("High");
  low.Add<Window>();
  high.Add<engine::Canvas>().order = 1;
  high.Add<Window>();
  Object& blocker = game.AddPanel("Blocker");
  blocker.Add<ui::EscapeBlocker>();
  auto& raised = blocker.Add<engine::Canvas>();
  raised.order = 2;
  game.Do("key Escape");
  CHECK(high.IsActive());

  raised.ownOrder = false;  // now it is drawn below that window, and above the other one
  game.Do("key Escape");
  CHECK((!high.IsActive() && low.IsActive()));
  game.Do("key Escape");
  CHECK(low.IsActive());
  Destroy(blocker);

  game.Do("click Options; key Escape");
  CHECK((!game.IsActive("SettingsPanel") && low.IsActive()));
  game.Do("key Escape");
  CHECK((!low.IsActive() && game.navigator().IsPageActive("Page")));
  game.Do("key Escape");
  CHECK((!game.navigator().IsPageActive("Page") && !game.IsActive("SettingsPanel")));
  game.Do("key Escape");
  CHECK(game.IsActive("SettingsPanel"));
  game.Do("key Escape");
  CHECK(!game.IsActive("SettingsPanel"));
}

TEST_CASE("Escape that closes the exit menu or leaves a text field does nothing else") {
  InMenu game;
  game.Do("click Exit");
  CHECK(menu::ExitMenu::IsOpen());
  game.Do("key Escape");
  CHECK(!menu::ExitMenu::IsOpen());
  game.controller().OnFriendInviteClicked();
  game.Do("click searchInput; key D+T+B; key Escape");
  CHECK(!game.IsActive("SettingsPanel"));
  CHECK(!game.logged.Has("[DebugCheatKeys]"));
}

TEST_CASE("nothing below a modal popup can be reached") {
  InMenu game;
  Object& popup = game.AddPanel("Popup");
  popup.Add<ui::ModalPopup>();
  game.world().scenes().loaded.Raise("MainMenu", engine::Scenes::Mode::Additive);
  game.Do("click Options; key Escape");
  CHECK(!game.IsActive("SettingsPanel"));
  CHECK(popup.Parent()->Child(popup.SiblingIndex() - 1)->Name() == ui::ModalPopupGuard::BlockerName);
  popup.Get<engine::Group>()->alpha = 0;
  game.Do("click Options");
  CHECK(game.IsActive("SettingsPanel"));
}

TEST_CASE("the onboarding takes the bars away and gives them back as they were") {
  InMenu game;
  engine::Transform &bar = game.world().FindObject("BottomBar")->transform(),
                    &music = game.world().FindObject("NowPlaying")->transform();
  bar.SetLocalScale(1.5f);
  base::Vec2 place = music.AnchoredPosition();
  menu::MenuOnboardingChrome::Set(true);
  menu::MenuOnboardingChrome::Set(true);
  CHECK(bar.LocalScale().x == 0);
  CHECK(!game.IsActive("Social"));
  CHECK(music.AnchoredPosition().x == -150);
  game.Do("click Options");
  CHECK(game.world().FindObject("SettingsPanel")->Get<engine::Canvas>()->order == 4900);
  menu::MenuOnboardingChrome::Set(false);
  CHECK(bar.LocalScale().x == 1.5f);
  CHECK(music.AnchoredPosition() == place);
}

TEST_CASE("the logo leads to the sign-in") {
  RunningGame game({.scene = "", .player = ""});
  game.Run(2.8);
  CHECK(engine::ActiveScene() == "Logo");
  game.Run(0.4);
  CHECK(engine::ActiveScene() == "SceneConnection");
}
