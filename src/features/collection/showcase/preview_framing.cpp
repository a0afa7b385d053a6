/*
 * Looks up a skeleton by its path, first among the ridoz and then among the boats, to get its
 * scale and offset; without a match the defaults stay.
 */
#include "features/collection/showcase/preview_framing.h"

#include "content/catalogues.h"

namespace features {

PreviewFraming PreviewFraming::For(Ref<engine::SkeletonAsset> skeletonData) {
  if (!skeletonData) return {};
  // A scale of zero or less counts as 1, so an unset ridoz ends at 0.9 and one set to 2 at 1.8.
  auto of = [](const content::ScenicItem& item, float factor) {
    return PreviewFraming{(item.uiPreviewScale > 0 ? item.uiPreviewScale : 1) * factor, item.uiPreviewOffset};
  };
  if (const auto* ridoz = content::Get().ridoz.FindBySkeleton(skeletonData->Path())) return of(*ridoz, RidozScale);
  if (const auto* boat = content::Get().boats.FindBySkeleton(skeletonData->Path())) return of(*boat, 1);
  return {};
}

}  // namespace features
