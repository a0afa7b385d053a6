// The figures that code plays by name: all there, and without a complaint.

#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/graphics/atlas.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "engine/skeleton/skeleton_asset.h"

using namespace engine;

namespace {

// Points the loaders at the real assets of the game. This must be done before the first figure is
// loaded.
struct AllAssets {
  AllAssets() {
    SetAssetRoots({"assets", "build/assets"});
    ProvideAtlases();
    RegisterSkeletons();
  }
};

}  // namespace

TEST_CASE("every figure loads without a complaint and has all animations of its kind") {
  AllAssets assets;
  // Captures from before the first load until the end, so that a single complaint about any figure
  // fails the last check.
  base::LogCapture log;
  struct Kind {
    const char* prefix;  // of its files
    int animations;
    std::vector<const char*> names;
    int figures = 0;
  };
  // The first matching prefix wins. "figures/" fits every path and must stay last, or it would
  // claim mascots and boats too. It also makes sure that the search finds a kind.
  Kind kinds[] = {
      {"figures/mascot_", 9, {"idle", "idle_hover", "emotes", "idle_special", "explication"}},
      {"figures/boat_", 6, {"south_idle", "north_idle", "south_arrive", "north_special"}},
      {"figures/", 7 * 4 * 2, {"pawn_south_IDLE", "pawn_north_WALK", "pawn_east_HIT_INV", "pawn_west_SPECIAL"}},
  };
  for (Ref<SkeletonAsset> figure : LoadAll<SkeletonAsset>("figures")) {
    CAPTURE(figure->Path());
    Kind& kind =
        *std::ranges::find_if(kinds, [&](const Kind& each) { return figure->Path().starts_with(each.prefix); });
    ++kind.figures;
    REQUIRE(figure->Data());
    CHECK(figure->Data()->animations.size() == kind.animations);
    for (const char* name : kind.names) CHECK_MESSAGE(figure->Data()->FindAnimation(name), name);
  }
  // These are lower bounds: new figures may be added freely, but a lost one is noticed.
  CHECK(kinds[0].figures >= 6);
  CHECK(kinds[1].figures >= 9);
  CHECK(kinds[2].figures >= 18 + 8 + 2 + 7);  // champions, kings, summons, enemies
  CHECK_MESSAGE(log.Text().empty(), log.Text());
}
