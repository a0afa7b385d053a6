/*
 * Answers what the sprint's tower looks like at a given floor, and how a puzzle's difficulty and
 * objective are shown. Biome lookups rest on BiomeIndexAt, and SkyAt blends from its biome into
 * the next. Difficulties first become a band through BandOf, which then picks a color or a name.
 */
#include "features/puzzles/sprint/sprint_ascension_screen_so.h"

#include "base/maths.h"
#include "ui/loc/loc.h"

namespace features {

using base::Lerp, ui::Loc;

std::string AscensionBiome::LocalizedName() const { return Loc::TOr("sprintasc.biome." + key, displayName); }

// Takes the last biome that begins at or below the floor, which fits only if biomes ascend by
// fromFloor. A floor below them all gives 0, and so does an empty list, so callers check for that
// first.
std::size_t SprintAscensionScreenSO::BiomeIndexAt(float floor) const {
  std::size_t index = 0;
  for (std::size_t i = 0; i < biomes.size(); ++i)
    if (static_cast<float>(biomes[i].fromFloor) <= floor) index = i;
  return index;
}

const AscensionBiome* SprintAscensionScreenSO::BiomeAt(float floor) const {
  return biomes.empty() ? nullptr : &biomes[BiomeIndexAt(floor)];
}

// Null means that the puzzles keep their own look. Otherwise the pointer leads into the asset's
// own list and is good only as long as that is.
const AscensionBiome* SprintAscensionScreenSO::PuzzleBiomeAt(int floor) {
  Ref<SprintAscensionScreenSO> screen = Load();
  return screen && screen->applyBiomeToPuzzles ? screen->BiomeAt(static_cast<float>(floor)) : nullptr;
}

const AscensionBiome* SprintAscensionScreenSO::NextBiomeAbove(int floor) const {
  auto found = std::ranges::find_if(biomes, [floor](const AscensionBiome& biome) { return biome.fromFloor > floor; });
  return found == biomes.end() ? nullptr : &*found;
}

AscensionSky SprintAscensionScreenSO::SkyAt(float floor) const {
  constexpr Color night = ui::Rgb(0x0B1233);
  // Without biomes the sky is a plain night with full stars.
  if (biomes.empty()) return {night, night, night, Color(), Color(), 1};
  std::size_t index = BiomeIndexAt(floor);
  const AscensionBiome& here = biomes[index];
  // The top biome has nothing to blend into. Only the sky part of the biome is copied into the
  // result.
  if (index + 1 == biomes.size() || skyBlendFloors <= 0) return here;
  const AscensionBiome& next = biomes[index + 1];
  // Runs from 0 to 1 over the last skyBlendFloors floors below the next biome: if that begins at
  // 20 and the blend takes 5, floor 17.5 gives (17.5 - 15) / 5 = 0.5.
  float t = (floor - (static_cast<float>(next.fromFloor) - skyBlendFloors)) / skyBlendFloors;
  return {Lerp(here.skyTop, next.skyTop, t),       Lerp(here.skyMid, next.skyMid, t),
          Lerp(here.skyBottom, next.skyBottom, t), Lerp(here.cloudColor, next.cloudColor, t),
          Lerp(here.sunColor, next.sunColor, t),   Lerp(here.starAlpha, next.starAlpha, t)};
}

// Counts the limits up to the first one above the difficulty. With 15, 30, 45, a difficulty of 14
// is in band 0, 15 already in band 1, and 45 in band 3, past the last limit.
int SprintAscensionScreenSO::BandOf(int difficulty) const {
  auto limit = std::ranges::find_if(difficultyBandLimits, [difficulty](int upper) { return upper > difficulty; });
  return static_cast<int>(limit - difficultyBandLimits.begin());
}

std::string SprintAscensionScreenSO::BandName(int band) {
  switch (band) {
    case 0: return Loc::TOr("sprintasc.band.easy", "Facile");
    case 1: return Loc::TOr("sprintasc.band.medium", "Moyen");
    case 2: return Loc::TOr("sprintasc.band.hard", "Difficile");
    default: return Loc::TOr("sprintasc.band.expert", "Expert");
  }
}

Color SprintAscensionScreenSO::DifficultyColor(int difficulty) const {
  if (difficultyColors.empty()) return {};
  // Bands beyond the last color share it.
  return difficultyColors[std::min<std::size_t>(BandOf(difficulty), difficultyColors.size() - 1)];
}

Ref<Sprite> SprintAscensionScreenSO::ObjectiveIcon(int objective) const {
  // A number without an icon gives null, which callers take as "draw none".
  return objective >= 0 && objective < std::ssize(objectiveIcons) ? objectiveIcons[objective] : nullptr;
}

std::string SprintAscensionScreenSO::ObjectiveName(int objective) {
  using enum content::PuzzleWinCondition;
  switch (objective) {
    case int(KillEnemyKing): return Loc::TOr("sprintasc.obj.king", "Tue le roi");
    case int(SurviveNTurns): return Loc::TOr("sprintasc.obj.survive", "Survis");
    case int(DontLoseAnyPawn): return Loc::TOr("sprintasc.obj.noloss", "Ne perds aucun pion");
    case int(KillAllEnemyChampions): return Loc::TOr("sprintasc.obj.champions", "Élimine les champions");
    case int(CollectNOrbs): return Loc::TOr("sprintasc.obj.orbs", "Récolte l'énergie des orbes");
    case int(ReachTileWithPawn): return Loc::TOr("sprintasc.obj.reach", "Atteins le drapeau");
    default: return Loc::TOr("sprintasc.obj.unknown", "Puzzle");
  }
}

}  // namespace features
