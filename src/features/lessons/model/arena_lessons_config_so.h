/*
 * Declares the record from which the hall and the HUD take their templates, sprites, fonts and
 * narrator. Per-lesson films and per-champion skeletons are lists searched by id, through
 * PreviewFor and SkeletonFor.
 */
#pragma once
// The look of the lessons and of their hall: assets/ArenaLessonsConfig.json.

#include "content/device/layouts.h"
#include "content/maps/map_data.h"
#include "engine/graphics/material.h"
#include "engine/graphics/video_clip.h"
#include "engine/skeleton/skeleton_asset.h"
#include "features/common.h"

namespace features {

struct ArenaLessonsConfigSO : content::ScreenAsset<ArenaLessonsConfigSO> {
  static constexpr std::string_view ResourcePath = "ArenaLessonsConfig";

  struct ChampionSkeleton {
    base::Name pawnId;
    Ref<engine::SkeletonAsset> skeleton;
    FIELDS(ChampionSkeleton, pawnId, skeleton)
  };
  struct LessonPreview {
    // Must equal the Id of a lesson in the catalog, or its preview is never found.
    std::string lessonId;
    // May be null: HallStage then gives its player no clip, and shows the drawn scene if Play
    // fails.
    Ref<engine::VideoClip> clip;
    Ref<engine::Texture> poster;
    FIELDS(LessonPreview, lessonId, (clip, MayMiss), (poster, MayMiss))
  };

  base::Name boardTheme;
  content::MapEnvironment environment = content::MapEnvironment::Prairie;
  // LessonHud lets DevicePlatform pick between hudPrefab and its mobile twin. Of these four only
  // hudPrefab is not marked MayMiss.
  Ref<engine::Template> panelPrefab, panelPrefabMobile, hudPrefab, hudPrefabMobile;
  Ref<engine::Font> titleFont, bodyFont;
  Ref<Sprite> cursorSprite, diamondSprite;  // of a click that is shown
  Ref<Sprite> backdrop, beamSprite, bannerSprite, bannerSelectedSprite, bannerLockedSprite, sealSprite, lockOpenSprite,
      lockClosedSprite, chainSprite, chestSprite, hexSprite, diamondFillSprite, plateSprite;
  Ref<Sprite> tileLight, tileDark, tileEnergy;
  // Without it the plain bubble shows its words with no figure beside them.
  Ref<engine::SkeletonAsset> narrator;
  Ref<engine::Template> tutorialOverlay;
  Ref<engine::Material> skeletonGraphicMaterial;
  std::vector<ChampionSkeleton> champions;
  std::vector<LessonPreview> previews;
  static std::span<const base::Field> DescribedFields();

  const LessonPreview* PreviewFor(std::string_view lessonId) const;
  Ref<engine::SkeletonAsset> SkeletonFor(base::Name pawnId) const;
};

}  // namespace features
