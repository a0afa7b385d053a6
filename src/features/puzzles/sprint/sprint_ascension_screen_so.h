/*
 * Holds the settings of the sprint's tower, loaded as one screen asset, with lookups by floor and
 * by difficulty. Biomes extend a sky with a starting floor, tiles and the look of the puzzles
 * played there. The lookups expect biomes and band limits in ascending order.
 */
#pragma once
// What the sprint's tower looks like, floor by floor: assets/SprintAscensionScreen.json.

#include "content/device/layouts.h"
#include "content/puzzles/puzzle_so.h"
#include "engine/graphics/sprite.h"
#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

struct AscensionSky {
  Color skyTop = ui::Rgb(0x5C8CDE), skyMid = ui::Rgb(0xF8B0C4), skyBottom = ui::Rgb(0xFFD696);
  Color cloudColor = ui::Rgb(0xFFF6F0), sunColor = ui::Rgb(0xFFECAA);
  float starAlpha = 0;  // 1 at night
  FIELDS(AscensionSky, skyTop, skyMid, skyBottom, cloudColor, sunColor, starAlpha)
};

struct AscensionBiome : AscensionSky {
  // The key completes the translation key "sprintasc.biome."; displayName is the fallback text.
  std::string key = "prairie", displayName = "Prairie";
  // The first floor that belongs to the biome; it ends where the next one begins.
  int fromFloor = 0;
  Ref<Sprite> tile, orbTile;
  float numberOffset = 0.14f;  // of the tile's height
  base::Name gameTheme;        // of the puzzles on its floors
  content::MapEnvironment gameEnvironment = content::MapEnvironment::None;
  FIELDS_AFTER(AscensionSky, AscensionBiome, key, displayName, fromFloor, tile, orbTile, numberOffset, gameTheme,
               gameEnvironment)

  std::string LocalizedName() const;
};

struct SprintAscensionScreenSO : content::ScreenAsset<SprintAscensionScreenSO> {
  static constexpr std::string_view ResourcePath = "SprintAscensionScreen";
  Ref<engine::Template> panelPrefab, panelPrefabMobile, hudPrefab, hudPrefabMobile;
  std::vector<AscensionBiome> biomes;  // from the ground up
  // How many floors below the next biome the sky starts to change; 0 or less makes it change at
  // once.
  float skyBlendFloors = 5;
  bool applyBiomeToPuzzles = true;
  int orbEvery = 10, minFloors = 30, floorsAboveTop = 4, altitudeMarkEvery = 5;
  std::vector<Ref<Sprite>> objectiveIcons;            // by the number of the win condition
  std::vector<int> difficultyBandLimits{15, 30, 45};  // where the next band begins
  // One for each band: three limits make four bands. The two lists should change together, and
  // BandName knows four names.
  std::vector<Color> difficultyColors{ui::Rgb(0xF0CF7A), ui::Rgb(0x7FB8FF), ui::Rgb(0xC08BFF), ui::Rgb(0xFF7A6A)};
  FIELDS(SprintAscensionScreenSO, panelPrefab, (panelPrefabMobile, MayMiss), hudPrefab, (hudPrefabMobile, MayMiss),
         biomes, skyBlendFloors, applyBiomeToPuzzles, orbEvery, minFloors, floorsAboveTop, altitudeMarkEvery,
         objectiveIcons, difficultyBandLimits, difficultyColors)

  static bool HasHud() { return Load() && Load()->hudPrefab; }

  std::size_t BiomeIndexAt(float floor) const;
  const AscensionBiome* BiomeAt(float floor) const;
  static const AscensionBiome* PuzzleBiomeAt(int floor);
  const AscensionBiome* NextBiomeAbove(int floor) const;
  AscensionSky SkyAt(float floor) const;
  // With 10 these are floors 10, 20, 30 and so on, never the ground. An orbEvery below 1 turns
  // them off and is tested first, which also keeps the remainder from dividing by zero.
  bool IsOrbFloor(int floor) const { return orbEvery >= 1 && floor >= 1 && floor % orbEvery == 0; }

  int BandOf(int difficulty) const;
  static std::string BandName(int band);
  Color DifficultyColor(int difficulty) const;
  Ref<Sprite> ObjectiveIcon(int objective) const;
  static std::string ObjectiveName(int objective);
};

}  // namespace features
