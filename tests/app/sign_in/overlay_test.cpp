/*
 * Tests the sign-in pages that lie over the main menu: the upgrade of a guest to a full player,
 * and the news of starter gold. Upgrading takes its tests to the empty form as a guest, and Ask
 * goes on from there to the code page. The last test has no need of an account and opens its pages
 * by static calls.
 */
#include "app/sign_in/front_door.h"
#include "menu/shell/destinations.h"
#include "net/account/player_profile.h"

namespace {

struct Upgrading : FrontDoor {
  Upgrading() {
    // Makes "Ann" a taken name, on which the test of the refused upgrade relies.
    standIn.AccountOf("Ann");
    EnterAsGuest();
    Do("click CreateAccountButton");
    Reach(Page::Upgrade);
  }
  // Plays a pause: what is open is closed, and the upgrade opened afresh. The page is the one on
  // which it should resume, which is Code while a code is awaited.
  void Open(Page page) {
    if (LoginFlowPanel::Overlay()) LoginFlowPanel::Overlay()->Close();
    LoginFlowPanel::OpenGuestUpgrade();
    Reach(page);
  }
  void Ask(const std::string& name) {
    Do("type " + name + "; key Tab; type " + email + "; key Tab; type " + password + "; key Enter");
    Reach(Page::Code);
  }
};

}  // namespace

TEST_CASE_FIXTURE(Upgrading, "a guest becomes a player, also with a pause before the code") {
  std::string userId = Auth::UserId();
  Ask("Zoe");
  CHECK(!IsActive(view().backButton));
  Open(Page::Code);
  CHECK(Shows(email));
  std::string code = Code();
  // For the code 123456 this types "123 456" with blanks around it, which must not spoil it. The
  // Escape has left the text field by then, and the typing must still get there.
  Do("key Escape; wait 0.1; type  " + code.substr(0, 3) + " " + code.substr(3) + " ; wait 0.1; key Enter");
  Reach(Page::Crowned);
  CHECK(Shows("+500"));
  CHECK(!network().profile.Cached().IsGuest);
  // The id stays while the name changes: the guest's account becomes the player's and isn't
  // replaced by a second one.
  CHECK(Auth::UserId() == userId);
  CHECK(Auth::Username() == "Zoe");
  Do("click crownedLaterButton");
  CHECK(!LoginFlowPanel::Overlay());
}

TEST_CASE_FIXTURE(Upgrading, "Escape leaves the text field, then puts the upgrade off, on any of its pages") {
  SUBCASE("the form") {}
  SUBCASE("the code") { Ask(""); }
  Do("key Escape; wait 0.1");
  CHECK(LoginFlowPanel::Overlay());
  Do("key Escape; wait 0.1");
  CHECK(!LoginFlowPanel::Overlay());
  // The Escape that closes the overlay must not count for the menu beneath as well and open its
  // settings.
  CHECK(!IsActive(world().FindObject("SettingsPanel")));
}

TEST_CASE_FIXTURE(Upgrading, "an upgrade that the server didn't take is finished later, without the pool") {
  Ask("Ann");
  SUBCASE("the name is taken") {}
  SUBCASE("no answer") { standIn.Command("fault * guestUpgradeResult Swallow"); }
  Do("type " + Code() + "; key Enter");
  Reach(Page::Upgrade);
  CHECK(view().statusText->text != "");
  Open(Page::Upgrade);
  // The address is settled by now and its field locked, so the name is typed at once, without a
  // Tab.
  CHECK(!view().upgradeEmail->isInteractable);
  Do("type Zoe; key Enter");
  Reach(Page::Crowned);
  CHECK(Auth::Username() == "Zoe");
}

TEST_CASE("the starter gold is announced to who gets some, and the crown falls on the king") {
  FrontDoor game({.scene = "Empty"});
  // With true the last amount decides: 0 opens nothing in spite of the 500, and 300 brings the
  // page on which one waits for the crown. With false, 500 is enough for the crowned page.
  LoginFlowPanel::ShowStarterGold(true, 500, 0);
  CHECK(!LoginFlowPanel::Overlay());
  LoginFlowPanel::ShowStarterGold(true, 0, 300);
  game.Reach(Page::CrownWait);
  CHECK(game.view().crownWaitAmountText->text == "300");

  LoginFlowPanel::ShowStarterGold(false, 500, 0);
  engine::Object& crown = *game.view().crownedCrown;
  // The crown hangs 170 above its place when the page opens, so its rest is worked out from there.
  // After 0.45 seconds it is still up and transparent, a second later it is down and opaque.
  float rest = crown.transform().AnchoredPosition().y - 170;
  CHECK(rest > 150);
  game.Run(0.45);
  CHECK(crown.transform().AnchoredPosition().y == doctest::Approx(rest + 170));
  CHECK(crown.Get<engine::Graphic>()->color.a == 0);
  game.Run(1);
  CHECK(crown.transform().AnchoredPosition().y == doctest::Approx(rest));
  CHECK(crown.Get<engine::Graphic>()->color.a == 1);

  bool isShopOpen = false;
  // The real entrance is kept and put back straight after the click, because the table of
  // destinations outlives the test and the lambda refers to a local variable.
  menu::Entrance shop = menu::Destinations::Clear(menu::Destination::Shop);
  menu::Destinations::Fill(menu::Destination::Shop, {.open = [&] { return isShopOpen = true; }});
  game.Do("click crownedShopButton");
  menu::Destinations::Fill(menu::Destination::Shop, shop);
  CHECK(isShopOpen);
  CHECK(!LoginFlowPanel::Overlay());
}
