/*
 * Lists the configuration's fields for loading and finds entries in its two lists. Both searches
 * go from the front, so the first of two entries with the same id wins, and both give null when
 * there is none.
 */
#include "features/lessons/model/arena_lessons_config_so.h"

#include <algorithm>

namespace features {

// Fields marked MayMiss can be absent, so their users check for null, as HallStage does with
// narrator and tutorialOverlay.
FIELDS_OF(ArenaLessonsConfigSO, boardTheme, environment, (panelPrefab, MayMiss), (panelPrefabMobile, MayMiss),
          hudPrefab, (hudPrefabMobile, MayMiss), titleFont, bodyFont, cursorSprite, diamondSprite, (backdrop, MayMiss),
          (beamSprite, MayMiss), (bannerSprite, MayMiss), (bannerSelectedSprite, MayMiss),
          (bannerLockedSprite, MayMiss), (sealSprite, MayMiss), (lockOpenSprite, MayMiss), (lockClosedSprite, MayMiss),
          (chainSprite, MayMiss), (chestSprite, MayMiss), (hexSprite, MayMiss), (diamondFillSprite, MayMiss),
          (plateSprite, MayMiss), tileLight, tileDark, tileEnergy, (narrator, MayMiss), (tutorialOverlay, MayMiss),
          (skeletonGraphicMaterial, MayMiss), champions, previews)

const ArenaLessonsConfigSO::LessonPreview* ArenaLessonsConfigSO::PreviewFor(std::string_view lessonId) const {
  // The result points into previews and holds only while that list is unchanged.
  auto found = std::ranges::find(previews, lessonId, &LessonPreview::lessonId);
  return found != previews.end() ? &*found : nullptr;
}

Ref<engine::SkeletonAsset> ArenaLessonsConfigSO::SkeletonFor(base::Name pawnId) const {
  auto found = std::ranges::find(champions, pawnId, &ChampionSkeleton::pawnId);
  return found != champions.end() ? found->skeleton : nullptr;
}

}  // namespace features
