#include <doctest/doctest.h>

#include "base/log.h"
#include "base/text.h"
#include "ui/notice/notice_turn.h"
#include "ui/phone/mobile_collapsing_header.h"
#include "ui/phone/mobile_hit_targets.h"
#include "ui/phone/mobile_prefab_swap.h"
#include "ui/phone/mobile_scroll_column.h"
#include "ui/phone/mobile_tabs.h"
#include "ui/phone/mobile_zooms.h"
#include "ui/phone/phone.h"
#include "ui/widgets/panel_buttons.h"

using namespace ui;
using doctest::Approx;
using engine::Object, engine::Rect, engine::Vec2;

TEST_CASE("a zoomed page fills exactly what notches and bars leave") {
  struct {
    std::string fields;
    Rect safe;
    float zoom;
    Vec2 room, place;
  } cases[] = {
      {"", {0, 0, 2000, 1000}, 1.2f, {1740, 926}, {0, 21}},
      {"", {200, 80, 1800, 920}, 1.2f, {1670, 904}, {35, 32}},
      {"belowMenuTopbar='yes'", {0, 0, 2000, 1000}, 1.2f, {1740, 864}, {0, 2}},
      {"belowMenuTopbar='yes' besideMenuBottomBar='no'", {0, 0, 2000, 1000}, 1.2f, {1740, 876}, {0, -4}},
      {"minWidth='3480'", {0, 0, 2000, 1000}, 0.5f, {1740, 926}, {0, 21}},
  };
  MenuBarGrowth::ExtraTop = 50;
  MenuBarGrowth::ExtraBottom = 70;
  for (const auto& [fields, safe, zoom, room, place] : cases) {
    INFO(fields);
    OnPhone phone("<rect name='Page' mobileSafeZoom='yes' " + fields + "/>");
    phone.Show(safe);
    const engine::Transform& page = phone["Page"].transform();
    CHECK(page.LocalScale().x == Approx(zoom));
    CHECK((page.Size() * zoom - room).Length() < 0.01f);
    CHECK(page.AnchoredPosition() == place);
  }
  MenuBarGrowth::ExtraTop = MenuBarGrowth::ExtraBottom = 0;
}

TEST_CASE("a page shrinks for a lower parent, and never grows") {
  OnPhone phone("<rect name='Tall' mobileFitHeight.designHeight='2000'/><rect name='Low' mobileFitHeight='yes'/>");
  CHECK(phone["Tall"].transform().LocalScale().x == 0.5f);
  CHECK(phone["Tall"].transform().Size() == Vec2{4000, 2000});
  CHECK(phone["Low"].transform().Size() == Vec2{2000, 1000});
}

TEST_CASE("a page of a longer phone shrinks to a shorter one's width, below what stays free") {
  OnPhone phone("<rect name='Wide' mobileFitHeight.designWidth='2500' mobileFitHeight.margin='0 0 0 100'/>");
  CHECK(phone["Wide"].transform().LocalScale().x == 0.8f);
  CHECK(phone["Wide"].transform().Size() == Vec2{2500, 1125});
  CHECK(phone.MiddleOf(phone["Wide"]).y == 450);
}

TEST_CASE("notices of a phone come one after the other, and one that leaves the line holds nobody up") {
  NoticeTurn first, last;
  CHECK(first.Take());
  CHECK(last.Take());  // a desktop has room for both
  OnPhone phone("<rect/>");
  CHECK(first.Take());
  {
    NoticeTurn gone;
    CHECK(!gone.Take());
    CHECK(!last.Take());
    first.Leave();
    CHECK(!last.Take());
  }
  CHECK(last.Take());
}

TEST_CASE("a wrapped column scrolls in its old place, and folds the header while it is down") {
  OnPhone phone(R"(
    <rect inset="0" mobileCollapsingHeader.scrollRoot="body">
      <rect id="fadeOut collapseHeight" name="Header" group="yes" preferred="-1 80"/>
      <rect id="body" inset="0"><column name="Rows" size="400 300"><repeat count="9"><rect layoutElement.min="-1 100"/></repeat></column></rect>
    </rect>)");
  engine::ScrollView* scroll = MobileScrollColumn::Wrap(phone["Rows"]);
  CHECK(MobileScrollColumn::Wrap(phone["Rows"]) == scroll);
  phone.Run(12);
  CHECK(phone["RowsScroll"].transform().Size() == Vec2{400, 300});
  CHECK(phone["Rows"].transform().Size() == Vec2{400, 900});

  auto& header = *phone["Header"].Get<engine::LayoutElement>();
  for (auto [notches, height] : {std::pair(-1.0f, 80), {-1, 0}, {2, 80}}) {
    phone.Wheel({1000, 500}, {0, notches * 120});
    phone.Run(4);
    CHECK(header.preferred.y == height);
    CHECK(header.min.y == -1);
    CHECK(phone["Header"].Get<engine::Group>()->blocksPointer == (height > 0));
  }
}

TEST_CASE("tabs show one page, and a tap beside a sheet closes it") {
  OnPhone phone(R"(
    <rect inset="0" mobileTabs.startPage="7">
      <rect id="pages"><picture id="tab" name="Tab" button="yes" offset="-500 0"/><rect id="content" name="First"/></rect>
      <rect id="pages"><picture id="tab" button="yes" offset="-300 0"/><rect id="content" name="Last"/></rect>
    </rect>
    <picture id="around" button="yes" inset="0"/><rect id="filters" name="Sheet"/>
    <picture button="yes" mobileToggleSheet="yes" sheet="filters" closeCatcher="around"/>)");
  auto alpha = [&](std::string_view page) { return phone[page].Get<engine::Group>()->alpha; };
  CHECK(Vec2{alpha("First"), alpha("Last")} == Vec2{0, 1});
  phone.Click({500, 500});
  CHECK(Vec2{alpha("First"), alpha("Last")} == Vec2{1, 0});

  phone.Click({1000, 500});
  CHECK(phone["Sheet"].IsActive());
  phone.Click({100, 100});
  CHECK(!phone["Sheet"].IsActive());
}

TEST_CASE("a small control takes taps around it, as far as its neighbours allow") {
  struct {
    std::string neighbour;
    float reachRight;
  } cases[] = {
      {"", 18.75f},
      {"<picture button='yes' offset='120 0'/>", 9.5f},                    // grows too
      {"<picture button='yes' offset='210 0' size='300 300'/>", 9.5f},     // is large enough, and nearer
      {"<picture button='yes' offset='220 0' size='300 300'/>", 18.75f},   // out of reach
      {"<picture button='yes' offset='60 0'/>", 18.75f},                   // lies over it
      {"<scrollbar offset='105 0' handle='h'><rect id='h'/></scrollbar>", 18.75f},
  };
  for (const auto& [neighbour, reachRight] : cases) {
    INFO(neighbour);
    OnPhone phone("<rect scale='0.8 0.8'><picture name='Small' button='yes'/>" + neighbour + "</rect>");
    MobileHitTargets::Boot();
    phone.Run();
    const engine::Transform& area = phone["Small"].Find("MobileHitArea")->transform();
    CHECK(area.OffsetMax().x == Approx(reachRight));
    CHECK(area.OffsetMin().x == Approx(-18.75f));

    int clicks = 0;
    phone["Small"].Get<engine::Button>()->clicked.Connect([&] { ++clicks; });
    phone.Click({1000 - 52, 500});
    CHECK(clicks == 1);

    SetSize(phone["Small"], {200, 200});
    phone.Run(12);
    CHECK(!phone["Small"].Find("MobileHitArea")->IsActive());
  }
}

TEST_CASE("a phone's variant takes a screen's place and its wiring") {
  base::LogCapture logged;
  OnPhone phone(R"(
    <rect id="shop" name="Shop"/>
    <rect name="Screen">
      <rect id="first" name="Open" button="yes" openPanelButton.targetPanel="shop"/><rect id="second" name="Extra"/>
    </rect>
    <rect name="ToFirst" closePanelButton.targetPanel="first"/><rect name="ToSecond" closePanelButton.targetPanel="second"/>)");
  base::WriteFile(phone.folder + "/ui/b.xml", "<rect><rect name='Larger' openPanelButton='yes'/></rect>");
  auto variant = engine::Load<engine::Template>("ui/b");
  auto target = [&](std::string_view name) { return phone[name].Get<ClosePanelButton>()->targetPanel; };

  MobilePrefabSwap::Unmapped report;
  CHECK(MobilePrefabSwap::CountUnmapped(phone["Screen"], variant, &report) == 3);
  CHECK(report == MobilePrefabSwap::Unmapped{"Screen : 2 enfants sur ordinateur, 1 dans la variante",
                                             "Screen/Open : composant Button absent de la variante",
                                             "ToSecond.ClosePanelButton.targetPanel -> Extra"});
  CHECK(target("ToFirst")->Name() == "Open");

  MobilePrefabSwap::Swap(phone["Screen"], variant, true);
  CHECK(phone.root->ChildCount() == 4);
  CHECK(phone.root->Child(1)->Name() == "Screen");
  CHECK(target("ToFirst")->Name() == "Larger");
  CHECK(phone["Larger"].IsActive());
  CHECK(phone["Larger"].Get<OpenPanelButton>()->targetPanel->Name() == "Shop");
  CHECK(logged.Text().find("Screen remplacé par sa variante mobile (ui/b).") != std::string::npos);
}
