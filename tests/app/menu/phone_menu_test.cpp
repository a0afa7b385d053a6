/*
 * Builds the menu as a phone shows it and measures where its parts end up. A test starts a phone
 * menu, lets it run for a while so that the layout can settle, changes something, runs it again
 * and compares rectangles in pixels, with y growing upwards. The layout follows in the frames
 * after a change, so a check without such a run would see the old places. Two tests go without a
 * running layout: one asks for free spots directly, and one fits a canvas built by hand.
 */
#include <doctest/doctest.h>

#include "app/menu/in_menu.h"
#include "content/device/device_platform.h"
#include "engine/ui/pointers.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"
#include "menu/shell/phone/building_labels.h"
#include "menu/shell/phone/mobile_menu_chrome.h"
#include "menu/shell/phone/phone_pages.h"
#include "ui/loc/loc.h"
#include "ui/notice/free_room.h"
#include "ui/settings/settings_panel_view.h"

using namespace menu;
using doctest::Approx;

namespace {

struct PhoneMenu : InMenu {
  PhoneMenu() : InMenu({.isPhone = true}) { Run(0.6); }
  Object& At(std::string_view path) { return *navigator().object().Find(path); }
  // Corner 0 is the lower left one and corner 2 the one across from it, so their difference is the
  // size with the part's scale already in it.
  static Rect Pixels(const Object& part) {
    auto corners = part.transform().Corners();
    return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
  }
};

}  // namespace

// The phone is destroyed at the end of the inner block, before the desktop's menu begins. What it
// left in the static members of the chrome would show up in the second half.
TEST_CASE("a desktop's menu stays as authored, also after a phone's") {
  {
    PhoneMenu phone;
    CHECK(MobileMenuChrome::ExtraTop > 0);
    // The bar is 124 high at scale 1, and only its growth counts as extra: a scale of 1.5 would
    // give 62.
    CHECK(MobileMenuChrome::ExtraBottom == Approx(124 * (MobileMenuChromeSO::Load().bottomBarScale - 1)));
  }
  InMenu desktop;
  CHECK(!MobileMenuChrome::Instance);
  CHECK(MobileMenuChrome::ExtraTop + MobileMenuChrome::ExtraBottom == 0);
}

TEST_CASE("bars, card and the buildings' names lie in the safe width, and none over another") {
  PhoneMenu phone;
  std::vector<Object*> parts;
  for (auto path : {"BottomBar", "MapPlayCluster", "ProfilePartMap", "TopbarParentSafeScreen/Topbar"})
    parts.push_back(&phone.At(path));
  for (Object* label : phone.At("Map/MobileBuildingLabels").Children()) parts.push_back(label->Find("Plate"));
  // Four bars and seven names. Without the count, a missing label would pass unnoticed, as the
  // loop below would just have less to compare.
  CHECK(parts.size() == 4 + 7);

  Rect safe = content::DevicePlatform::SafeArea();
  // The room is as wide as the safe area but reaches down to the screen's lower edge, so a part
  // may lie in the strip below the safe area.
  LabelRoom room{{safe.x, 0, safe.width, safe.Top()}};
  for (Object* part : parts) {
    INFO(part->Name());
    Rect box = phone.Pixels(*part);
    CHECK(part->IsActive());
    // One pixel less in each direction, so that parts which merely touch, or are rounded over an
    // edge, don't count as overlapping.
    CHECK(!room.Blocked(box.Center(), box.Size() - Vec2{1, 1}));
    // Added only after its own check, or the part would block itself. This way each pair is
    // compared once.
    room.avoid.push_back(box);
  }

  Rect card = phone.Pixels(phone.At("ProfilePartMap"));
  // Other code may scale these two as well. The bar has to return to its own scale, while a
  // cluster that was scaled to 0 must stay hidden, and the card may not move because of either.
  SetScale(phone.At("BottomBar"), 1);
  SetScale(phone.At("MapPlayCluster"), 0);
  phone.Run(1);
  CHECK(phone.At("BottomBar").transform().LocalScale().x == MobileMenuChromeSO::Load().bottomBarScale);
  CHECK(phone.At("MapPlayCluster").transform().LocalScale().x == 0);
  CHECK(phone.Pixels(phone.At("ProfilePartMap")) == card);
}

TEST_CASE("a page has the bar's room, and the lobby's players keep clear of its settings") {
  PhoneMenu phone;
  phone.navigator().OpenPage("Lobby");
  phone.Run(1);
  CHECK(!phone.At("BottomBar").IsActive());
  Object& lobby = phone.At("Lobby");
  Rect settings = phone.Pixels(*lobby.FindDeep("LobbyMatchSettings")),
       rail = phone.Pixels(*lobby.FindDeep("LobbyModeRail"));
  // Here the room is the whole safe area, and the settings and the rail are obstacles in it from
  // the start. The slots are not compared with each other.
  LabelRoom room{content::DevicePlatform::SafeArea(), {settings, rail}};
  for (Object* slot : lobby.FindDeep("Slots")->Children())
    if (Rect box = phone.Pixels(*slot); slot->IsActive()) CHECK(!room.Blocked(box.Center(), box.Size()));
  phone.navigator().GoBack();
  phone.Run(0.5);
  CHECK(phone.At("BottomBar").IsActive());
}

TEST_CASE("the logo stays in the corner above the card, and gives way where it would lie on it") {
  PhoneMenu phone;
  Object &logo = phone.At("Map/TitleParent"), &card = phone.At("ProfilePartMap");
  CHECK(phone.Pixels(logo).y >= phone.Pixels(card).Top());
  CHECK(phone.Pixels(logo).Center().x < phone.Pixels(card).Right());

  // At a height of 400 the logo would reach down onto the card, so it has to go to the right of
  // it.
  SetSize(logo, {380, 400});
  phone.Run(0.1);
  CHECK(phone.Pixels(logo).x >= phone.Pixels(card).Right());
}

TEST_CASE("the news make room for a guest's button below the card") {
  PhoneMenu phone;
  phone.At("ProfilePartMap/CreateAccountButton").SetActive(true);
  phone.Run(1);
  // The upper edge of the news may at most touch the lower edge of the button.
  CHECK(phone.Pixels(*MobileMenuChrome::News).Top() <= phone.Pixels(phone.At("ProfilePartMap/CreateAccountButton")).y);
}

TEST_CASE("a building's name follows the language, and gives way to its panel") {
  PhoneMenu phone;
  // The object is found by its French name, which stays the same in each language; only the text
  // inside it is translated.
  Object& label = phone.At("Map/MobileBuildingLabels/Label_Fort des Ridoz");
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::German);
  phone.Run(0.1);
  CHECK(label.InChildren<Text>()->text != "Fort des Ridoz");
  phone.Do("click Fort; wait 0.5");
  CHECK(!label.IsActive());
  PanelInfoZoneDispatcher::Instance()->HideImmediate();
  phone.Run(0.1);
  CHECK(label.IsActive());
}

TEST_CASE("the back key closes a building's choices, and nothing else") {
  PhoneMenu phone;
  // A popup that isn't there at all counts as closed.
  auto areChoicesOpen = [&phone] {
    Object* choices = phone.world().FindObject("MobileChoicePopup");
    return choices && choices->IsActive();
  };
  phone.Do("click Fort; wait 0.5");
  CHECK(areChoicesOpen());
  phone.Do("key Escape; wait 0.5");
  CHECK(!areChoicesOpen());
  // Escape also opens the settings, so one key press must not do both.
  CHECK(!phone.world().Find<ui::SettingsPanelView>());
}

TEST_CASE("all of a building's name can be tapped, in every language") {
  PhoneMenu phone;
  for (ui::GameLanguage language : ui::LocalizationManager::AllLanguages) {
    ui::LocalizationManager::SetLanguage(language);
    phone.Run(1);
    for (Object* label : phone.At("Map/MobileBuildingLabels").Children()) {
      // A name that found no room is hidden and can't be tapped.
      if (!label->IsActive()) continue;
      CAPTURE(label->InChildren<Text>()->text);
      // Six points for each plate: left, middle and right, each near the lower and the upper edge.
      // The 4 pixels keep them off the border itself.
      constexpr float inside = 4;
      Rect plate = phone.Pixels(*label->Find("Plate"));
      for (float x : {plate.x + inside, plate.Center().x, plate.Right() - inside})
        for (float y : {plate.y + inside, plate.Top() - inside}) {
          Object* hit = phone.world().System<engine::Pointers>().Find({x, y});
          // The second pair of brackets hands doctest a single bool, since it can't take an
          // expression with && apart.
          CHECK((hit && hit->IsInside(*label)));
        }
    }
  }
}

TEST_CASE("a tap on a building's name means that building, also where another one stands behind it") {
  PhoneMenu phone;
  std::string tapped;
  // All the buildings report into the same string. If the tap reached a wrong building last, its
  // name would stand there instead.
  for (auto* building : phone.At("Map").AllInChildren<BuildingHoverGlow>())
    building->WhileAlive(building->onClick, [&tapped, building] { tapped = building->displayName; });
  phone.Do("click Label_Tour du sprint; wait 0.1");
  CHECK(tapped == "Tour du sprint");
}

TEST_CASE("a name that has no room moves straight up, else around, else hides") {
  Rect area{-1000, -1000, 2000, 2000};
  // The obstacle ends at 50 and half of the label is 10, so the nearest free centre straight up is
  // 60.
  CHECK(LabelRoom{area, {{-50, -50, 100, 100}}}.TryFreeSpot({}, {20, 20}) == Vec2{0, 60});
  // A column as high as the area leaves no way up. It ends 10 from the middle, so the label's
  // centre must be at least 20 to one side, and the spot found may not be much farther than
  // needed.
  Vec2 beside = LabelRoom{area, {{-10, -1000, 20, 2000}}}.TryFreeSpot({}, {20, 20}).value();
  CHECK(std::abs(beside.x) >= Approx(20));
  CHECK(beside.Length() <= Approx(30));
  // There is free space in the area, from 510 upwards, but that is too far from the building for a
  // name to still belong to it.
  CHECK(!LabelRoom{area, {{-500, -500, 1000, 1000}}}.TryFreeSpot({}, {20, 20}));
}

TEST_CASE("the music gives way to a long title and to the banner of a search, which grows") {
  PhoneMenu phone;
  Group& music = *phone.At("TopbarParentSafeScreen/Topbar/NowPlaying").Get<Group>();
  CHECK(music.alpha == 1);
  phone.navigator().OpenPage("ArenaEntrainement");
  phone.Run(0.5);
  SetText(phone.navigator().pageNameText, std::string(60, 'W'));
  phone.Run(0.1);
  CHECK(music.alpha == 0);
  phone.navigator().GoBack();

  Object& banner = phone.AddPanel("Banner");
  // The banner is a static that outlives this menu, so the earlier one is put back before the
  // panel goes.
  auto before = std::exchange(ui::FreeRoom::banner, banner);
  phone.Run(0.5);
  ui::FreeRoom::banner = before;
  CHECK(music.alpha == 0);
  CHECK(banner.transform().LocalScale().x == MobileMenuChromeSO::Load().searchBannerScale);
}

TEST_CASE("a page that is too large shrinks into the room between the bars and the notches") {
  PhoneMenu phone;
  Object& root = phone.AddPanel("Canvas");  // of its own: the menu's pages were fitted already
  root.transform().SetSize(phone.navigator().transform().Size());
  for (auto bar : {"BottomBar", "TopbarParentSafeScreen"}) Clone(phone.At(bar), root);
  Object& page = root.AddChild("Lobby").AddChild("View").AddChild("Slots");
  SetSize(page, {100, 1000});
  // The slot is far wider than its page, so a fit that measured only the page's own rectangle
  // would miss the overhang.
  SetSize(page.AddChild("Slot"), {2600, 100});
  // The page is fitted while its parent is hidden, so measuring has to work on inactive objects
  // too.
  page.Parent()->SetActive(false);

  auto layout = engine::Load<MobileMenuChromeSO>(MobileMenuChromeSO::ResourcePath);
  // The lists in the loaded layout are swapped for this one page and put back right after the fit,
  // so that the change doesn't stay in the asset.
  std::vector<std::string> pages{"Lobby/View/Slots"}, lifted = std::exchange(layout->pushedAboveBottomBar, pages),
                                                      fitted = std::exchange(layout->fittedInsideSafeWidth, pages);
  PhoneCanvas canvas(root);
  PhoneBars bars(canvas);
  PhonePages(canvas, bars).Fit();
  layout->pushedAboveBottomBar = lifted;
  layout->fittedInsideSafeWidth = fitted;
  page.Parent()->SetActive(true);
  CHECK(canvas.RectOf(page)->y >= *bars.BottomBarTop());
  CHECK(canvas.RectOf(page)->Top() <= canvas.Bounds().Top() - bars.TopHeight());
  // Measured over the children, because the slot sticks out of the page. At least 15.5 must stay
  // free beside the notch on either side.
  CHECK(canvas.ChildrenRect(page)->x >= canvas.Bounds().x + canvas.Insets().left + 15.5f);
  CHECK(canvas.ChildrenRect(page)->Right() <= canvas.Bounds().Right() - canvas.Insets().right - 15.5f);
}

TEST_CASE("a folding phone that was opened, and closed again, is laid out like one that began so") {
  PhoneMenu phone;
  // Writes the places of four parts as one text, so that two layouts can be compared at once. A
  // part that isn't found is left out.
  auto places = [&] {
    std::string all;
    for (auto path : {"TopbarParentSafeScreen/Topbar", "ProfilePartMap", "Lobby/Lobby", "ShopPanel/Panel"})
      if (Object* part = phone.navigator().object().Find(path)) {
        Rect box = phone.Pixels(*part);
        all += base::Format("{0} {1:0} {2:0} {3:0} {4:0}\n", path, box.x, box.y, box.width, box.height);
      }
    return all;
  };
  std::string closed = places();
  phone.Do("size 2048x1536; wait 0.3");
  // Makes sure that the other size moved something; otherwise the last comparison would prove
  // nothing.
  CHECK(places() != closed);
  phone.Do("size 2340x1080; wait 0.3");
  CHECK(places() == closed);
}
