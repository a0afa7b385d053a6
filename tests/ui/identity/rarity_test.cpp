/*
 * Follows a cosmetic from its bare id to what the player sees. CosmeticIconResolver turns ids,
 * reward types and chest names into a name, type, icon and rarity, and the badge, gem, reveal and
 * unlock popup show more or less according to that rarity. Resolver and popup are reached through
 * static functions, so the shop's catalogue and the popup's instance are shared state, and the
 * order of calls within a test matters.
 */
#include <doctest/doctest.h>

#include "engine/ui/layout_group.h"
#include "net/client.h"
#include "ui/game.h"
#include "ui/identity/rarity_badge.h"
#include "ui/identity/rarity_icon.h"
#include "ui/identity/rarity_unlock_popup.h"

using namespace engine;
using namespace ui;
using doctest::Approx;
using Resolver = CosmeticIconResolver;
using enum CosmeticRarity;

namespace {

struct BadgePage : Game {
  Object& root = AddCanvas().AddChild("Root");
  // The names expected below are French, and Game() has loaded the texts by the time this body
  // runs.
  BadgePage() { LocalizationManager::SetLanguage(GameLanguage::French); }
};

}  // namespace

TEST_CASE_FIXTURE(BadgePage, "an id alone tells what an item is") {
  struct Case {
    std::string_view id, name, type;
    // Empty for an item that is known but has no rarity, such as avatar_234.
    std::optional<CosmeticRarity> rarity;
  };
  for (auto [id, name, type, rarity] : {Case{"border_simple", "Liseré royal", "Bordure", Common},
                                        {"plate_pixel", "8 bits", "Bandeau", Rare},
                                        {"roiPredator", "Roi prédateur", "Skin", Epic},
                                        {"primordialNarkuss", "Primordial", "Skin", Legendary},
                                        {"classic", "Ridoz", "Ridoz", Common},  // also a boat
                                        {"griffon", "Griffon", "Bateau", Epic},
                                        {"avatar_234", "Écuyer", "Avatar", {}}}) {
    CAPTURE(id);
    CosmeticInfo item = Resolver::Resolve(id);
    CHECK(item.Known);
    CHECK(item.Icon);
    CHECK(item.Name == name);
    CHECK(item.TypeLabel == type);
    CHECK(item.Rarity == rarity);
  }
  // An unknown id comes back as its own name. "narkuss" counts as unknown here, yet resolves once
  // a reward type says PAWN_UNLOCK.
  for (std::string_view id : {"", "border_unknown", "avatar_9999", "no such mascot", "narkuss"}) {
    CHECK_FALSE(Resolver::Resolve(id).Known);
    CHECK(Resolver::Resolve(id).Name == id);
  }
  CHECK(Resolver::Resolve("name_stencil").Name == "Commando");
  CHECK(Resolver::Resolve("primordialNarkuss").Owner == "Narkuss");
  CHECK(Resolver::Resolve("griffon").SkeletonAnimation == "south_idle");
}

TEST_CASE_FIXTURE(BadgePage, "a reward's type decides where it fits, else its id does") {
  // "classic" is both a Ridoz and a boat: alone it means the Ridoz, and BOAT turns it into the
  // boat.
  CHECK(Resolver::ResolveReward("classic", "BOAT").Name == "Voilier");
  CHECK(Resolver::ResolveReward("narkuss", "PAWN_UNLOCK").TypeLabel == "Champion");
  // The id says nothing by itself; the third argument names the pawn.
  CHECK(Resolver::ResolveReward("unlock_7", "PAWN_UNLOCK", "narkuss").Name == "Narkuss");
  // No Ridoz has this id, so the type is passed over and the id leads to the boat.
  CHECK(Resolver::ResolveReward("griffon", "RIDOZ").TypeLabel == "Bateau");
  CHECK(Resolver::TypeLabel("boat") == "");
  CHECK(Resolver::ResolveChest("").Name == "Coffre");
  CHECK(Resolver::ResolveChest("rare").Name == "Coffre rare");
  // An unknown kind of chest keeps its word as the name and borrows the plain chest's icon.
  CHECK(Resolver::ResolveChest("odd").Name == "odd");
  CHECK(Resolver::ResolveChest("odd").Icon == Resolver::ResolveChest("").Icon);
}

TEST_CASE_FIXTURE(BadgePage, "the shop is asked once, and names what the game does not know") {
  Client client;
  int changes = 0;
  base::Connection listens = Resolver::OnCatalogChanged().Connect([&] { ++changes; });
  Resolver::EnsureCatalog();
  Resolver::EnsureCatalog();
  // Split gives one piece more than there are matches, so 2 means a single request for two calls.
  CHECK(base::Split(client.Sent(), "getShop").size() == 2);
  client.Hear(R"({"type": "shopResult", "shopItems": [
      {"ItemId": "ark", "ItemType": "BOAT", "DisplayName": "Arche", "Description": "Vaste"},
      {"ItemId": "classic", "ItemType": "BOAT", "DisplayName": "?", "Description": "Sobre"}]})");
  CHECK(changes == 1);
  // For "classic" the game's own name wins over the shop's "?", while the description comes from
  // the shop. The shop lists it as BOAT, which also turns the bare id from the Ridoz to the boat.
  CosmeticInfo ark = Resolver::Resolve("ark"), known = Resolver::Resolve("classic");
  // The second pair of parentheses is needed: doctest's CHECK cannot take an expression with &&
  // apart.
  CHECK((ark.Known && !ark.Icon && !ark.Rarity));
  CHECK(ark.Name + ark.TypeLabel + ark.Description == "ArcheBateauVaste");
  CHECK(known.Name + known.Description == "VoilierSobre");
  // A new reply replaces the catalogue instead of adding to it, so an empty one removes "ark".
  client.Hear(R"({"type": "shopResult", "shopItems": []})");
  CHECK_FALSE(Resolver::Resolve("ark").Known);
  // The callback refers to the local counter, so it must not be called once the test has ended.
  listens.Disconnect();
}

TEST_CASE_FIXTURE(BadgePage, "a badge is as high as its size says, and the rarer the more it shows") {
  struct Case {
    CosmeticRarity rarity;
    BadgeSize size;
    float height, body;
    int layers;
  };
  for (auto [rarity, size, height, body, layers] : {Case{Common, BadgeSize::Small, 22, 18, 0},
                                                    {Rare, BadgeSize::Large, 40, 36, 1},
                                                    {Epic, BadgeSize::Medium, 30, 26, 3},
                                                    {Legendary, BadgeSize::Small, 22, 18, 4},
                                                    {Legendary, BadgeSize::Medium, 30, 24, 4}}) {
    Ref<RarityBadge> badge = RarityBadge::Create(root, rarity, size);
    Run();
    CHECK(badge->label->text == CosmeticRarityInfo::Name(rarity));
    CHECK(badge->transform().Size().y == height);
    CHECK(badge->body->transform().Size().y == body);
    // Adding the flags counts the extras that are on; it checks how many there are, not which.
    CHECK(IsActive(badge->gloss) + IsActive(badge->shine) + IsActive(badge->glow) + IsActive(badge->conic) == layers);
  }
  CHECK(RarityIcon::ScaleAt(Epic, 3 * 0.72f).x == Approx(0.12));
  CHECK(RarityIcon::ScaleAt(Epic, 1).x == 1);
}

TEST_CASE_FIXTURE(BadgePage, "attached badges and gems are used again, and hide without a rarity") {
  Text& name = root.AddChild("Name").Add<Text>();
  name.align = Align::TopRight;
  SetSize(name, {200, 40});
  Ref<RarityBadge> below = RarityBadge::AttachBelow(name, Rare, BadgeSize::Small);
  CHECK(RarityBadge::AttachBelow(name, Epic, BadgeSize::Small, "SKIN") == below);
  CHECK(below->label->text == "SKIN");
  // The name is 200 x 40, so 100 is its right edge, where its text is aligned, and -20 its lower
  // edge; the badge hangs below that.
  CHECK(LocalToLocal(below, {}, root) == Vec2{100, -20 - 6 - 13});
  Ref<RarityBadge> corner = RarityBadge::AttachCorner(root, Rare, BadgeSize::Small, {6, -6});
  // Greater-than on two flags holds in one case: the word below is shown and the corner's is not.
  CHECK(IsActive(below->label) > IsActive(corner->label));  // a word would cover what the corner belongs to
  Ref<RarityIcon> gem = RarityIcon::AttachCorner(root, Legendary, 20);
  CHECK(gem->transform().AnchoredPosition() == Vec2{-13, 13});

  // No rarity gives null and turns the attached object off, but keeps it. A later call with a
  // rarity finds the same gem, and root still has its four children: the name, two badges and the
  // gem.
  CHECK_FALSE(RarityBadge::AttachBelow(name, {}, BadgeSize::Small));
  CHECK_FALSE(RarityBadge::AttachCorner(root, {}, BadgeSize::Small, {}));
  CHECK_FALSE(RarityIcon::AttachCorner(root, {}, 20));
  CHECK(IsActive(below) + IsActive(corner) + IsActive(gem) == 0);
  CHECK(RarityIcon::AttachCorner(root, Rare, 20) == gem);
  CHECK(root.ChildCount() == 4);
}

TEST_CASE_FIXTURE(BadgePage, "a reveal grows with the rarity, and gives the shaken card its place back") {
  SetSize(root, {1000, 1000});
  auto* fx = Spawn<RarityRevealFx>("UI/RarityRevealFx", root);
  Object& card = root.AddChild("Card");
  SetPosition(card, {10, 20});
  auto active = [](const auto& parts) {
    return std::ranges::count_if(parts, [](auto part) { return IsActive(part); });
  };
  // Legendary comes twice to show that a new Play starts over: 28 sparks again, not 56.
  for (auto [rarity, rays, rings, sparks] :
       {std::tuple(Common, 0, 0, 0), {Rare, 1, 0, 0}, {Epic, 2, 2, 18}, {Legendary, 3, 3, 28}, {Legendary, 3, 3, 28}}) {
    fx->Play(rarity, card);
    CHECK(active(fx->rays) == rays);
    CHECK(active(fx->rings) == rings);
    CHECK(fx->particles->Live().size() == sparks);
  }
  fx->Tick(0.5f);
  CHECK(fx->particles->Live().size() == 28 + 8 + 3);
  CHECK(card.transform().AnchoredPosition() == Vec2{10, 20});
  fx->Tick(2.08f);
  CHECK(fx->flash->color.a == Approx(0.5));
  CHECK(card.transform().AnchoredPosition() != Vec2{10, 20});
  // Called while the card is shaken out of its place, so the return to (10, 20) is the work of
  // Stop and not of an effect that has run out.
  fx->Stop();
  CHECK(card.transform().AnchoredPosition() == Vec2{10, 20});
  CHECK(fx->particles->Live().empty());
}

TEST_CASE_FIXTURE(BadgePage, "the unlock popup shows one item at a time, and tells once that it was closed") {
  // The avatar is known but has no rarity, and gets no popup.
  CHECK_FALSE(RarityUnlockPopup::Show(Resolver::Resolve("avatar_234")));
  std::string closed;
  REQUIRE(RarityUnlockPopup::ShowPreview(Resolver::Resolve("roiPredator"), "OFFRE", [&] { closed += "preview"; }));
  RarityUnlockPopup& popup = *RarityUnlockPopup::Instance();
  Text& button = *popup.continueButton->object().InChildren<Text>();
  Run();
  CHECK(popup.titleText->text + button.text == "OFFREFERMER");
  CHECK(popup.cardImage->sprite == Resolver::Resolve("roiPredator").Splash);

  std::string shown;
  base::Connection listens = RarityUnlockPopup::OnSkeletonShown().Connect([&](auto&, auto& name) { shown += name; });
  // The preview is still open. The new item takes its place, and the preview's callback is
  // dropped: closed ends as "boat" alone.
  REQUIRE(RarityUnlockPopup::Show(Resolver::Resolve("griffon"), [&] { closed += "boat"; }));
  CHECK(popup.group->alpha == 0);
  // The check runs before each of ten frames, so the card may not overshoot its full height while
  // it opens.
  for (int frame = 0; frame < 10; ++frame, Run()) CHECK(popup.card->transform().LocalScale().y <= 1);
  CHECK(popup.nameText->text + button.text == "GRIFFONCONTINUER");
  CHECK(popup.badgeSlot->InChildren<Text>()->text == "BATEAU ÉPIQUE");
  // The boat is shown by its skeleton, so the picture is off and the signal carries the
  // animation's name.
  CHECK_FALSE(IsActive(popup.cardImage));
  CHECK(shown == "south_idle");
  listens.Disconnect();

  Point(DeviceEvent::Down, {50, 50});
  Point(DeviceEvent::Up, {50, 50});
  CHECK_FALSE(IsActive(popup));
  // The popup is closed already; closing it again must not run the callback a second time.
  popup.Close();
  CHECK(closed == "boat");
}
