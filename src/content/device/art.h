#pragma once
// What the catalogues name, out of the asset store. None for an id that is not set.

#include "content/asset_ids.h"
#include "engine/assets/asset.h"

namespace engine {
class AudioClip;
struct Sprite;
class SkeletonAsset;
class Template;
}  // namespace engine

namespace content {

engine::Ref<engine::Sprite> Load(SpriteId id);
engine::Ref<engine::Template> Load(TemplateId id);
engine::Ref<engine::SkeletonAsset> Load(SkeletonId id);
engine::Ref<engine::AudioClip> Load(ClipId id);

}  // namespace content
