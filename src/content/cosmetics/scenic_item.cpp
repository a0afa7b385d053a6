/*
 * Gives an item's unset portrait, skeleton and prefab paths made from its kind and id; set ones
 * stay.
 */
#include "content/cosmetics/scenic_item.h"

namespace content {

void ScenicItem::UseDrawnArt(const std::string& kind, base::Name id) {
  std::string name = kind + "_" + id.String();
  if (!portrait) portrait = "portraits/" + name;
  if (!skeletonDataAsset) skeletonDataAsset = "figures/" + name;
  if (!prefab) prefab = "scenery/" + name;
}

}  // namespace content
