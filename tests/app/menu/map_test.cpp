#include "app/menu/in_menu.h"
#include "base/storage.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
#include "menu/shell/bars/play_button_controller.h"
#include "menu/shell/destinations.h"
#include "menu/shell/map/map_zoom.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"
#include "menu/shell/slug.h"
#include "ui/notice/on_screen.h"
#include "ui/pips/notification_pip.h"

using menu::Destination, menu::Destinations;
using Hub = menu::MapNavigationHub;
using Panels = menu::PanelInfoZoneDispatcher;

TEST_CASE("a button opens its destination, or says that nobody is there") {
  InMenu game;
  menu::Entrance shop = Destinations::Clear(Destination::Shop);
  game.Do("click ButtonShop");
  CHECK(game.Shows("pas encore ouvert"));
  int opened = 0;
  Destinations::Fill(Destination::Shop, {.open = [&] { return ++opened; }});
  game.Do("click ButtonShop");
  Destinations::Fill(Destination::Shop, shop);
  CHECK(opened == 1);
}

TEST_CASE("a building's panel takes a side with room, and waits for the pointer") {
  InMenu game;
  Panels& panels = *Panels::Instance();
  game.Do("move Observatory; wait 0.3");
  CHECK(panels.CurrentPanel() == panels.bottomPanel.Get());
  game.Do("move Arena; wait 0.3");
  CHECK(panels.CurrentPanel() == panels.topPanel.Get());
  CHECK(panels.topPanel->FindChoice(menu::MapAction::OpenLobbyDuelBot));
  CHECK(!panels.topPanel->FindChoice(menu::MapAction::LoadTDSolo));

  engine::Object& zone = game.AddPanel("Zone");
  zone.transform().SetPosition(ui::OnScreen(panels.topPanel->object()).Center());
  Panels::RegisterAvoidZone(zone);
  game.Run(0.1);
  CHECK(panels.CurrentPanel() != panels.topPanel.Get());
  Destroy(zone);

  game.Do("wait 0.3; move 1000,1040; move OpenLobbyDuelBot; wait 1");
  CHECK(panels.CurrentTarget());
  game.Do("move 1000,1040; wait 0.4");
  CHECK(!panels.CurrentTarget());
}

TEST_CASE("a building's panel that was fading as a page came over the map is gone when the map is back") {
  InMenu game;
  game.AddPage("Page");
  game.Do("move Arena; wait 0.8; move 1000,1040; wait 0.35");
  const menu::PanelInfoZoneController& panel = *Panels::Instance()->topPanel;
  REQUIRE((panel.Alpha() > 0 && panel.Alpha() < 1));
  game.navigator().OpenPage("Page");
  game.Run(1);
  game.navigator().GoBack();
  game.Run(1);
  CHECK(panel.Alpha() == 0);
}

TEST_CASE("a choice is found by its words, though the hidden panels have the same") {
  InMenu game;
  game.Do("move Observatory; wait 0.3; click Kill the King; wait 1");
  CHECK(game.Shows("KILL THE KING"));
}

TEST_CASE("a locked choice stays where it is") {
  InMenu game;
  game.AddPage("Lobby");
  game.Do("move Fort; wait 0.3; click OpenLobbyTDMulti");
  CHECK(game.Shows("Ce mode arrive bientôt."));
  CHECK(Panels::Instance()->CurrentTarget());
  CHECK(!game.navigator().IsPageActive("Lobby"));
}

TEST_CASE("on a phone a tap opens the choices in the middle, and the veil closes them") {
  InMenu game({.isPhone = true});
  Panels& panels = *Panels::Instance();
  game.Do("click Arena; wait 1");
  REQUIRE(panels.CurrentPanel());
  CHECK(panels.CurrentPanel()->GetContentWorldBounds().Center().x == doctest::Approx(1170));
  CHECK(panels.CurrentPanel()->transform().LocalScale().x == doctest::Approx(1.6));
  game.Do("click 300,800");
  CHECK(!panels.CurrentPanel());
  CHECK(panels.topPanel->object().Parent()->Name() == "Map");
  CHECK(panels.topPanel->transform().LocalScale().x == 1);
}

TEST_CASE("the wheel zooms around the pointer, within limits") {
  InMenu game;
  auto& zoom = *game.world().Find<menu::MapZoomController>();
  base::Vec2 before = *ScreenToLocal(zoom, {600, 500});
  game.Do("scroll 600,580 5");
  CHECK(zoom.Zoom() == doctest::Approx(1.24));
  CHECK((*ScreenToLocal(zoom, {600, 500}) - before).Length() < 0.1f);
  for (int i = 0; i < 6; ++i) game.Do("scroll 600,580 2");
  CHECK(zoom.Zoom() == 2.5f);
}

TEST_CASE("two fingers zoom around their middle, and one that rests on a building doesn't open it") {
  using enum engine::DeviceEvent::Kind;
  InMenu game({.isPhone = true});
  auto& zoom = *game.world().Find<menu::MapZoomController>();
  auto fingers = [&](engine::DeviceEvent::Kind kind, base::Vec2 left, base::Vec2 right) {
    engine::Input().Add({.kind = kind, .pointer = 0, .position = left});
    engine::Input().Add({.kind = kind, .pointer = 1, .position = right});
    game.Run(0.05);
  };
  base::Vec2 palace{1200, 700}, before = *ScreenToLocal(zoom, palace);
  fingers(Down, palace, palace + base::Vec2{300, 0});
  fingers(Move, palace, palace + base::Vec2{260, 0});
  fingers(Up, palace, palace + base::Vec2{260, 0});
  game.Run(0.5);
  CHECK(!game.Shows("Salle du trône"));

  fingers(Down, palace - base::Vec2{100, 0}, palace + base::Vec2{100, 0});
  fingers(Move, palace - base::Vec2{150, 0}, palace + base::Vec2{150, 0});
  fingers(Up, palace - base::Vec2{150, 0}, palace + base::Vec2{150, 0});
  game.Run(1);
  CHECK(zoom.Zoom() == doctest::Approx(1.4));
  CHECK((*ScreenToLocal(zoom, palace) - before).Length() < 0.1f);

  zoom.ResetZoom();
  game.Run(0.5);
  engine::Object& name = *game.world().FindObject("Label_Observatoire");
  base::Vec2 place = name.transform().Position().Flat(), other = place + base::Vec2{0, -200};
  fingers(Down, place, other);
  fingers(Move, place, other + base::Vec2{60, 0});
  CHECK((name.transform().Position().Flat() - place).Length() < 20);  // with the island, which can't go further
  fingers(Up, place, other + base::Vec2{60, 0});
}

TEST_CASE("the map leaves word for the lobby and the puzzles") {
  InMenu game;
  base::Storage& stored = base::StoredSettings();
  game.AddPage("Lobby");
  game.Do("click ModeBot; click Play; wait 0.3");
  CHECK(game.navigator().IsPageActive("Lobby"));
  CHECK(stored.Text(Hub::PREF_PENDING_LOBBY_MODE) == "Duel");
  CHECK(stored.Text(Hub::PREF_PENDING_LOBBY_INTENT) == "bot");
  CHECK(stored.Int("quenvale.menu_play_mode") == 1);
  game.Do("move 5,5; key Escape; wait 0.3");
  using PlayButton = menu::PlayButtonController;
  CHECK(game.world().Find<PlayButton>()->CurrentState() == PlayButton::State::Active);
  game.hub().OpenLobbyDuel();
  CHECK(!stored.Has(Hub::PREF_PENDING_LOBBY_INTENT));

  game.hub().LoadPuzzleSprint();
  game.hub().LoadPuzzleTutoGeneral();
  CHECK(stored.Text(Hub::PREF_PUZZLE_LIST_ID) == "tuto_general");
  CHECK(!stored.Has(Hub::PREF_PUZZLE_SPRINT));
  CHECK(match::GameManager::Instance().gameMode == match::GameMode::Puzzle);
}

TEST_CASE("names of buildings become keys") {
  CHECK(menu::Slug("Palais Royal") == "palais_royal");
  CHECK(menu::Slug(" L'Arène d'été !") == "l_arene_d_ete");
}

TEST_CASE("the clock of a search is not disturbed") {
  InMenu game;
  auto& play = *game.world().Find<menu::PlayButtonController>();
  game.Run(6);
  play.SetLabelOverride("GO");
  play.StartSearchVisual(engine::Time().realTime - 5.2);
  play.SetActive();
  play.StartSearchVisual();
  game.Run(0.1);
  CHECK(play.playText->text == "0:05");
  play.CancelSearch();
  CHECK(play.playText->text == "GO");
}

TEST_CASE("pips follow their sources and make room for their numbers") {
  InMenu game;
  auto& pip = *ui::NotificationPip::Attach(game.navigator(), ui::PipSource::FriendRequests, 28);
  pip.style = ui::PipStyle::Number;
  CHECK(!IsActive(pip.body));
  ui::PipCounts::Publish(ui::PipSource::FriendRequests, 150);
  CHECK(pip.label->text == "99+");
  CHECK(pip.transform().Size().x == doctest::Approx(pip.label->PreferredSize().x + 14));
  game.Run(0.25);
  CHECK(pip.body->transform().LocalScale().x > 1.1f);
  pip.SetCount(-3);
  CHECK((pip.Count() == 0 && !IsActive(pip.body)));
}

TEST_CASE("balances follow the server, also on pages; the level's badge tells the experience") {
  InMenu game;
  game.Do("move Level");
  CHECK(game.world().FindObject("levelText")->Get<engine::Text>()->text == "0 / 40");
  game.hub().OpenObservatoire();
  game.standIn.Command("grant Ann gold 734");
  game.Run(0.5);
  CHECK(game.Shows("1234"));
}
