#include <doctest/doctest.h>

#include "content/cosmetics/identity_catalogue.h"

using namespace content;

TEST_CASE("borders, name styles and plates are known by their exact ids") {
  struct Case {
    const IdentityCatalogue& catalogue;
    std::size_t size;
    std::string_view fallback;
    CosmeticRarity pixel;
  };
  for (auto [catalogue, size, fallback, pixel] :
       {Case{AvatarBorderCatalog(), 49, "border_simple", CosmeticRarity::Common},
        {NameStyleCatalog(), 49, "name_classique", CosmeticRarity::Common},
        {PlateCatalog(), 47, "plate_nuit", CosmeticRarity::Rare}}) {
    CHECK(catalogue.All.size() == size);
    CHECK(catalogue.FallbackId() == fallback);
    std::string prefix(catalogue.Prefix);
    REQUIRE(catalogue.Get(prefix + "pixel"));
    CHECK(catalogue.Get(prefix + "pixel")->Rarity == pixel);
    CHECK_FALSE(catalogue.Get(prefix + "Pixel"));
    CHECK(catalogue.HasForm(prefix));
    CHECK_FALSE(catalogue.Get(prefix));
    CHECK(std::ranges::count(catalogue.All, true, &IdentityItem::Exclusive) == 8);
  }
}

TEST_CASE("an avatar may show another cosmetic") {
  CHECK(SplitAvatarId("skin:roiApprenti")->id == "roiApprenti");
  CHECK(SplitAvatarId("boat:a:b")->id == "a:b");
  for (std::string_view plain : {"", "skin", "skin:", ":skin", "Skin:x", "emote:x"}) CHECK_FALSE(SplitAvatarId(plain));
}
