/*
 * Checks what players dress themselves with: borders, name styles, plates, avatars and voice
 * lines, and the colour arithmetic behind painted names. Some tests read the real catalogues
 * through Get(), others build small ones in place to reach the fallbacks. Ids are compared
 * exactly, and what a miss returns differs from one lookup to the next.
 */
#include <doctest/doctest.h>

#include "base/text.h"
#include "content/catalogues.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "content/cosmetics/identity_catalogue.h"
#include "content/cosmetics/name_style.h"
#include "content/cosmetics/ns_math.h"

using namespace content;

TEST_CASE("borders, name styles and plates are known by their exact ids") {
  struct Case {
    const IdentityCatalogue& catalogue;
    // A lower bound, so the catalogues can grow without a change here.
    std::size_t atLeast;
    std::string_view fallback;
    CosmeticRarity pixel;
  };
  for (auto [catalogue, atLeast, fallback, pixel] :
       {Case{AvatarBorderCatalog(), 49, "border_simple", CosmeticRarity::Common},
        {NameStyleCatalog(), 49, "name_classique", CosmeticRarity::Common},
        {PlateCatalog(), 47, "plate_nuit", CosmeticRarity::Rare}}) {
    CHECK(catalogue.All.size() >= atLeast);
    CHECK(catalogue.FallbackId() == fallback);
    std::string prefix(catalogue.Prefix);
    REQUIRE(catalogue.Get(prefix + "pixel"));
    CHECK(catalogue.Get(prefix + "pixel")->Rarity == pixel);
    CHECK_FALSE(catalogue.Get(prefix + "Pixel"));
    // HasForm looks at the shape of an id and not at whether the item exists: the bare prefix
    // passes, yet Get finds nothing for it.
    CHECK(catalogue.HasForm(prefix));
    CHECK_FALSE(catalogue.Get(prefix));
    CHECK(std::ranges::count(catalogue.All, true, &IdentityItem::Exclusive) >= 8);
  }
}

TEST_CASE("an avatar may show another cosmetic") {
  CHECK(SplitAvatarId("skin:roiApprenti")->id == "roiApprenti");
  // The first colon splits, and later ones belong to the id. Both halves must be filled, and the
  // kind must be a known one in its exact case.
  CHECK(SplitAvatarId("boat:a:b")->id == "a:b");
  for (std::string_view plain : {"", "skin", "skin:", ":skin", "Skin:x", "emote:x"}) CHECK_FALSE(SplitAvatarId(plain));
}

TEST_CASE("avatars are found by id, and an unknown one has a picture all the same") {
  // -1 means that the id has no number, but negative numbers are read as well: "avatar_-3" gives
  // -3.
  for (auto [id, number] :
       {std::pair("avatar_234", 234), {"avatar_-3", -3}, {"avatar_x1", -1}, {"boat:7", -1}, {"", -1}})
    CHECK(AvatarDatabase::NumberOf(id) == number);

  // Two entries share an id, and the first of them wins.
  AvatarDatabase few{.avatars = {{"avatar_1", "one"}, {"avatar_2", "two"}, {"avatar_2", "again"}}};
  CHECK(few.GetSprite("avatar_2") == "two");
  CHECK_FALSE(few.Contains(""));
  // Both names in one text: a known avatar is called by its number, an unknown one by its raw id.
  CHECK(few.NameOf("avatar_2") + few.NameOf("avatar_0") == "Avatar 2avatar_0");
  // The first avatar helps out until fallbackAvatarId names another. An empty database has just an
  // empty sprite to give.
  CHECK(few.GetSpriteOrFallback("gone") == "one");
  few.fallbackAvatarId = "avatar_2";
  CHECK(few.GetSpriteOrFallback("gone") == "two");
  CHECK(AvatarDatabase{}.GetSpriteOrFallback("gone").Empty());

  // Boats are listed as avatars too, and must share portrait and name with the boat itself.
  const AvatarEntry* raft = Get().avatars.Find(AvatarDatabase::IdFor("boat", "radeau"));
  REQUIRE(raft);
  CHECK(raft->FromCosmetic());
  CHECK(raft->sprite == Get().boats.GetById("radeau")->portrait);
  CHECK(raft->labelKey == "boat.radeau.name");
  CHECK(Get().avatars.NameOf(raft->id) == Get().boats.GetById("radeau")->displayName);
}

TEST_CASE("voice lines stand by champion, the rarest first, then by kind") {
  using enum CosmeticRarity;
  // Two of the six are dropped, the one without a pawnId and the one without a kind. Of huz's
  // lines the Legendary taunt comes first, then move and win by the alphabet.
  std::deque<ChampionVoiceSO> voices{{.pawnId = "wakz", .kind = "death"},
                                     {.pawnId = "huz", .kind = "win"},
                                     {.pawnId = "huz"},
                                     {.kind = "stray"},
                                     {.pawnId = "huz", .kind = "move"},
                                     {.pawnId = "huz", .kind = "taunt", .frenchName = "Nargue", .rarity = Legendary}};
  auto listed = ChampionVoiceCatalog::InDisplayOrder(voices);
  CHECK(base::Join(listed, " ", &ChampionVoiceSO::Id) ==
        "voice_huz_taunt voice_huz_move voice_huz_win voice_wakz_death");
  CHECK(ChampionVoiceCatalog::NameOf(listed.front()) == "Nargue");
  CHECK(ChampionVoiceCatalog::NameOf("voice_nobody_hello") == "");
  CHECK(ChampionVoiceCatalog::ForPawn("nobody").empty());
}

TEST_CASE("the colours of a fill get their places") {
  struct Case {
    std::string_view text;
    std::vector<float> stops;
  };
  // Two numbers after a colour give it two stops. Colours without a number are spread evenly
  // between their neighbours: between 0 and 75 two of them land on 0.25 and 0.5. A stop can't lie
  // before the previous one, so 40 after 60 becomes 0.6.
  for (auto [text, stops] : {Case{"#ffffff 0 50, #9cc0ff 50", {0, 0.5f, 0.5f}},
                             {"#ffffff, #f3c556 45%, #b47a22 60, #000000", {0, 0.45f, 0.6f, 1}},
                             {"#ffffff, #111111, #222222, #333333 75, #000000", {0, 0.25f, 0.5f, 0.75f, 1}},
                             {"#000000 60, #ffffff 40", {0.6f, 0.6f}},
                             {"#123456", {0}},
                             {" , ,", {0}}}) {
    CAPTURE(text);
    CHECK(NsFill::Parse(text).Stops == stops);
  }
  constexpr base::Color white, black{0, 0, 0};
  // Both colours have a stop at 0.5, which makes a hard edge; the edge itself belongs to the first
  // colour.
  NsFill bands = NsFill::Parse("#ffffff 0 50, #000000 50 100");
  CHECK(bands.Eval(0.5f) == white);
  CHECK(bands.Eval(0.51f) == black);
  CHECK(NsFill::Parse("#000000, #ffffff").Eval(0.25f).g == 0.25f);
  // No text gives white, while text that can't be read gives a glaring magenta.
  CHECK(NsFill::Parse("").Eval(0.7f) == white);
  CHECK(NsFill::Parse("nonsense").Eval(0) == base::Color{1, 0, 1});
  CHECK(NsFill::Parse("#ffffff", NsFillKind::Fire).Key == "Fire:#ffffff");
}

TEST_CASE("every listed name style has its look, and only the classic one leaves a name plain") {
  REQUIRE(NameStyleData::All().size() == NameStyleCatalog().All.size());
  for (const IdentityItem& item : NameStyleCatalog().All) {
    const NameStyleDef* style = NameStyleData::ForId(item.Id);
    CAPTURE(item.Id);
    // Compares two truths: each style but the classic one needs a look of the same kind with a
    // cap, and the classic one must lack at least one of these.
    CHECK((style && style->Kind == item.Kind && style->HasCap()) == (item.Id != "name_classique"));
  }
  // ForId wants the full id with its prefix and exact case, while Get below takes the bare name.
  for (std::string_view id : {"", "romain", "name_", "name_Romain"}) CHECK_FALSE(NameStyleData::ForId(id));
  CHECK(NameStyleData::Get("dragon")->CapFaceAnimResolved() == NsFaceAnim::None);
  CHECK(NameStyleData::Get("royal")->CapFaceAnimResolved() == NsFaceAnim::Sweep);
}

TEST_CASE("hues turn as in SVG") {
  // By the SVG matrix, red at 90° becomes 0.213 - 0.213 = 0, green 0.213 + 0.143 = 0.356 and blue
  // 0.213 - 0.787, which is negative and cut to 0. Alpha isn't turned.
  base::Color turned = NsMath::HueRotate({1, 0, 0, 0.5f}, 90);
  CHECK(turned.r == doctest::Approx(0));
  CHECK(turned.g == doctest::Approx(0.356));
  CHECK(turned.b == 0);
  CHECK(turned.a == 0.5f);
}
