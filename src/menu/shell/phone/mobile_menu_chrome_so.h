/*
 * Holds the numbers and object paths that the phone layout works with, each with a default in
 * code. Load hands out the authored asset or, where none is found, one shared instance of the
 * defaults, so callers needn't check for null. A new value needs both its member and its entry in
 * FIELDS.
 */
#pragma once
// How the main menu is laid out on phones: assets/MobileMenuChrome.json. Lengths are units of its canvas.

#include "engine/assets/asset.h"
#include "menu/common.h"

namespace menu {

struct MobileMenuChromeSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "MobileMenuChrome";
  using Paths = std::vector<std::string>;  // below the canvas

  float topbarScale = 1.8f;         // at most
  // The scale is the safe width divided by this, kept between 1 and topbarScale: 1440 units give
  // about 1.35, while 2200 would give 2.06 and are held at 1.8.
  float topbarContentWidth = 1070;  // which has to fit the safe width
  bool hideMusicWhileSearching = true, hideMusicOverPageTitle = true;
  // The bar and the play cluster multiply their authored scale by these, and values below 1 count
  // as 1.
  float searchBannerScale = 1.5f, bottomBarScale = 1.45f, playClusterScale = 1.35f;
  // A least height: a choice that was authored taller keeps its own.
  float playModeChoiceHeight = 78;
  float profileScale = 1.3f, profileFullWidth = 2200, profileMinWidthFactor = 0.72f;  // less on narrower canvases
  float newsScale = 1.2f;
  float profileGapBelowTopbar = 8;
  base::Vec3 minSafeInset{20, 20, 10};  // left, right, bottom
  float logoExtraDrop = 24, logoScale = 0.8f;
  // Values outside 0 to 1 are clamped when the map is scrolled.
  float mapStartVertical = 0.15f;  // 0 bottom, 1 top
  float newsGapAboveBottomBar = 16;
  // This is read once, when the menu starts; if it is off then, no labels are made.
  bool alwaysShowBuildingNames = true;
  float buildingLabelScale = 0.8f;
  Vec2 buildingLabelOffset{0, 10};
  bool centerBuildingChoices = true;
  float buildingChoiceScale = 1.6f, buildingChoiceVeilAlpha = 0.6f;
  float lobbyPlayScale = 1.25f, lobbySettingsScale = 1.25f, lobbyRailScale = 1.2f, lobbyProfileScale = 1.1f;
  float lobbyRailGap = 24;
  // Lobby/Lobby stands in this list, in the next one and in fittedInsideSafeWidth, so renaming
  // that object means changing all three.
  Paths pushedBelowTopbar{"PageCollection", "ShopPanel/Panel", "Lobby/Lobby"};
  Paths pushedAboveBottomBar{"Lobby/Lobby", "PageCollection/SkinColumn", "ShopPanel/Panel"};
  float gapAboveBottomBar = 8;
  Paths keptInsideSafeArea{"PageCollection/DescriptifChampion"};  // only moved
  Paths fittedInsideSafeWidth{"Lobby/Lobby"};                     // shrunk, too
  float safeAreaMargin = 16;
  Ref<Sprite> puzzleChevron;
  FIELDS(MobileMenuChromeSO, topbarScale, topbarContentWidth, hideMusicWhileSearching, hideMusicOverPageTitle,
         searchBannerScale, bottomBarScale, playClusterScale, playModeChoiceHeight, profileScale, profileFullWidth,
         profileMinWidthFactor, newsScale, profileGapBelowTopbar, minSafeInset, logoExtraDrop, logoScale,
         mapStartVertical, newsGapAboveBottomBar, alwaysShowBuildingNames, buildingLabelScale, buildingLabelOffset,
         centerBuildingChoices, buildingChoiceScale, buildingChoiceVeilAlpha, lobbyPlayScale, lobbySettingsScale,
         lobbyRailScale, lobbyProfileScale, lobbyRailGap, pushedBelowTopbar, pushedAboveBottomBar, gapAboveBottomBar,
         keptInsideSafeArea, fittedInsideSafeWidth, safeAreaMargin, (puzzleChevron, MayMiss))

  static const MobileMenuChromeSO& Load() {
    // Being static, it outlives the reference that is returned.
    static const MobileMenuChromeSO defaults;
    Ref<MobileMenuChromeSO> authored = engine::Load<MobileMenuChromeSO>(ResourcePath);
    return authored ? *authored : defaults;
  }
};

}  // namespace menu
