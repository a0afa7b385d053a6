// The skeletons that code plays by name: all there, with every name, and without a complaint.

#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/graphics/atlas.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "engine/skeleton/skeleton_asset.h"

using namespace engine;

namespace {

struct AllAssets {
  AllAssets() {
    SetAssetRoots({"assets", "build/assets"});
    ProvideAtlases();
    RegisterSkeletons();
  }
};

}  // namespace

TEST_CASE("every rig has the animations, slots and events that code names") {
  AllAssets assets;
  struct Rig {
    const char* path;
    std::vector<const char*> animations, slots, events;
  };
  const Rig rigs[] = {
      {"orb", {"orb_spawn", "idle_orb2", "orb_collecte_up", "orb_collecte_down",
               "dead_orb_spawn", "dead_orb_idle", "dead_orb_collecte_up", "dead_orb_collecte_down"}, {}, {}},
      {"duel", {"duel_blue", "duel_red", "duel_draw"},
       {"blue card/background card2", "red card/background card", "blue card/13", "red card/5"}, {"désintégration"}},
      {"pill", {"VALIDED_BLUE", "PILLS_BLUE", "FULL_VALIDED_BLUE", "VALIDED_RED", "PILLS_RED", "FULL_VALIDED_RED"}, {}, {}},
      {"ready", {"READY_UX_BLUE", "READY_BLUE", "READY_UX_red", "READY_RED"}, {}, {}},
      {"clock", {"horloge_main", "horloge_colo", "horloge_front"}, {}, {}},
      {"crest", {"victory_main start", "victory_main idle", "defeat_main start", "defeat_main idle", "draw_main start",
                 "draw_main idle"}, {}, {}},
      {"king_panel", {"FX_FERMETURE_UI ROI"}, {}, {}},
      {"revive_vine", {"LIANE_ACTIVE", "Liane_STOP"}, {}, {}},
      {"revive_branches", {"DREAD_ACTIVE", "DREAD_IDLE"}, {"aura_fx01", "aura_fx02", "aura_fx03", "aura_fx04", "aura_fx05"}, {}},
      {"revive_orb", {"ORBE_REVIVE", "ORBE_IDLE"}, {}, {}},
      {"revive_flower", {"FLOWER_ACTIVE", "FLOWER_IDLE"}, {}, {}},
      {"arrival", {"animation2"}, {}, {}},
      {"banner", {"animation"}, {}, {}},
      {"bomb_mark", {"blue", "red", "duo colo", "surbrillance", "base marque"}, {}, {}},
      {"countdown", {"0", "1", "2", "3"}, {}, {}},
      {"tunnel", {"out", "in"}, {}, {}},
      {"mill", {"idle"}, {}, {}},
      {"emotes", {"idle", "emotes"}, {}, {}},
      {"title", {"Up_title", "Idle_title"}, {}, {}},
      {"play_button", {"INACTIVE", "ACTIVE", "ACTIVE_TO_HOVERED", "HOVERED", "HOVERED_TO_SELECTED", "SELECTED"}, {}, {}},
      {"found", {"depart_cercle", "idle_cercle", "fin_cercle", "depart_wings", "idle_wings", "fin_wings"}, {}, {}},
      {"answer", {"accepted_active", "accepted_hovered", "accepted_selected", "accepted_inactive", "quitter_active",
                  "quitter_hovered", "quitter_selected", "quitter_active2"}, {}, {}},
      {"effect", {"ring", "burst", "slash", "beam", "puff", "shard", "leaf", "note", "feather", "link", "spark", "skull",
                  "paw", "bubble"}, {}, {}},
  };
  for (const Rig& rig : rigs) {
    CAPTURE(rig.path);
    base::LogCapture log;
    Ref<SkeletonAsset> asset = Load<SkeletonAsset>("rigs/" + std::string(rig.path));
    REQUIRE(asset);
    auto data = asset->Data();
    CHECK_MESSAGE(log.Text().empty(), log.Text());
    REQUIRE(data);
    CHECK(data->animations.size() == rig.animations.size());
    for (const char* name : rig.animations) {
      const Animation* animation = data->FindAnimation(name);
      REQUIRE_MESSAGE(animation, name);
      for (const char* event : rig.events) CHECK_MESSAGE(animation->FindEvent(event), name);
    }
    for (const char* slot : rig.slots) CHECK_MESSAGE(data->FindSlot(slot) >= 0, slot);
  }
}

TEST_CASE("every figure loads without a complaint and has all animations of its kind") {
  AllAssets assets;
  base::LogCapture log;
  struct Kind {
    const char* prefix;  // of its files
    int animations;
    std::vector<const char*> names;
    int figures = 0;
  };
  Kind kinds[] = {
      {"figures/mascot_", 4, {"idle", "idle_hover", "emotes", "idle_special"}},
      {"figures/boat_", 6, {"south_idle", "north_idle", "south_arrive", "north_special"}},
      {"figures/", 7 * 4 * 2, {"pawn_south_IDLE", "pawn_north_WALK", "pawn_east_HIT_INV", "pawn_west_SPECIAL"}},
  };
  for (Ref<SkeletonAsset> figure : LoadAll<SkeletonAsset>("figures")) {
    CAPTURE(figure->Path());
    Kind& kind = *std::ranges::find_if(kinds, [&](const Kind& each) { return figure->Path().starts_with(each.prefix); });
    ++kind.figures;
    REQUIRE(figure->Data());
    CHECK(figure->Data()->animations.size() == kind.animations);
    for (const char* name : kind.names) CHECK_MESSAGE(figure->Data()->FindAnimation(name), name);
  }
  CHECK(kinds[0].figures >= 6);
  CHECK(kinds[1].figures >= 9);
  CHECK(kinds[2].figures >= 18 + 8 + 2 + 7);  // champions, kings, summons, enemies
  CHECK_MESSAGE(log.Text().empty(), log.Text());
}
