#pragma once
// The menu's canvas as all parts of its layout for phones see it.

#include "engine/assets/asset.h"
#include "menu/common.h"
#include "ui/phone/root_space.h"

namespace menu {

// How the main menu is laid out on phones: assets/MobileMenuChrome.json. Lengths are units of its canvas.
struct MobileMenuChromeSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "MobileMenuChrome";
  using Paths = std::vector<std::string>;  // below the canvas

  float topbarScale = 1.8f;         // at most
  float topbarContentWidth = 1070;  // which has to fit the safe width
  bool hideMusicWhileSearching = true, hideMusicOverPageTitle = true;
  float searchBannerScale = 1.5f, bottomBarScale = 1.45f, playClusterScale = 1.35f;
  float playModeChoiceHeight = 78;
  float profileScale = 1.3f, profileFullWidth = 2200, profileMinWidthFactor = 0.72f;  // less on narrower canvases
  float newsScale = 1.2f;
  float profileGapBelowTopbar = 8;
  base::Vec3 minSafeInset{20, 20, 10};  // left, right, bottom
  float logoExtraDrop = 24, logoScale = 0.8f;
  float mapStartVertical = 0.15f;  // 0 bottom, 1 top
  float newsGapAboveBottomBar = 16;
  bool alwaysShowBuildingNames = true;
  float buildingLabelScale = 0.8f;
  Vec2 buildingLabelOffset{0, 10};
  bool centerBuildingChoices = true;
  float buildingChoiceScale = 1.6f, buildingChoiceVeilAlpha = 0.6f;
  float lobbyPlayScale = 1.25f, lobbySettingsScale = 1.25f, lobbyRailScale = 1.2f, lobbyProfileScale = 1.1f;
  float lobbyRailGap = 24;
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
    static const MobileMenuChromeSO defaults;
    Ref<MobileMenuChromeSO> authored = engine::Load<MobileMenuChromeSO>(ResourcePath);
    return authored ? *authored : defaults;
  }
};

class PhoneCanvas : public ui::RootSpace {
 public:
  explicit PhoneCanvas(Object& root) : RootSpace(root), root(root), cfg(MobileMenuChromeSO::Load()) {}

  Object& root;
  const MobileMenuChromeSO& cfg;

  bool HasSize() const { return Bounds().width > 1 && Bounds().height > 1; }
  Object* Find(std::string_view path) const { return path.empty() ? nullptr : root.Find(path); }
  Object* InLobby(std::string_view name) const { return Find("Lobby") ? Find("Lobby")->FindDeep(name) : nullptr; }
  engine::Edges Unsafe() const;
  engine::Edges Insets() const;                 // what controls keep clear of; nothing at the top
  std::optional<Rect> SeenRect(Part element) const;  // none also for one that is scaled to nothing
};

bool IsZeroScaled(const Object& element);  // which is how other code hides it
void Zoom(Part element, float zoom);
void ZoomBy(Object& element, float factor);

}  // namespace menu
