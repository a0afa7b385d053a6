/*
 * Reads a skeleton file on the first call of Data and keeps the result for later calls. While
 * parsing, SkeletonData gets its pictures through FindSprite, which loads them as sprites.
 * RegisterSkeletons ties the asset to its file ending and registers the components.
 */
#include "engine/skeleton/skeleton_asset.h"

#include "base/files.h"
#include "base/log.h"
#include "engine/graphics/sprite.h"
#include "engine/objects/component_type.h"
#include "engine/objects/object.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "engine/skeleton/skeleton_copy.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace engine {

namespace {

std::optional<SlotPicture> FindSprite(std::string_view path) {
  Ref<Sprite> sprite = Load<Sprite>(path);
  if (!sprite) return std::nullopt;
  // The box has the pivot at its origin: a 100 by 50 sprite with its pivot at 0.5, 0.5 starts at
  // -50, -25.
  return SlotPicture{
      {-sprite->pivot.x * sprite->size.x, -sprite->pivot.y * sprite->size.y, sprite->size.x, sprite->size.y}, sprite};
}

}  // namespace

const std::shared_ptr<const SkeletonData>& SkeletonAsset::Data() const {
  // Marked as read before trying, so a broken file is read and logged once, not on each call.
  if (std::exchange(_isRead, true)) return _data;
  std::string error;
  if (auto text = base::ReadFile(_file, &error)) _data = SkeletonData::Parse(*text, _file, &FindSprite);
  else base::LogError(_file + ": " + error);
  return _data;
}

// Each texture is listed once, in the order the skins first use it.
std::vector<Ref<Texture>> SkeletonAsset::Pages() const {
  std::vector<Ref<Texture>> pages;
  if (const SkeletonData* data = Data().get())
    for (const Skin& skin : data->skins)
      for (const Skin::Entry& entry : skin.entries)
        if (Ref<Sprite> sprite = entry.attachment->sprite;
            sprite && std::ranges::find(pages, sprite->texture) == pages.end())
          pages.push_back(sprite->texture);
  return pages;
}

void RegisterSkeletons() {
  RegisterAssets<SkeletonAsset>(
      {"skeleton", {".skeleton"}, [](const std::string& file) { return std::make_unique<SkeletonAsset>(file); }});
  Register<SkeletonGraphic, SkeletonCopy>();
}

}  // namespace engine
