/*
 * Loads the asset that a catalogue id names; the id's type chooses the overload, and so the kind
 * of asset.
 */
#include "content/device/art.h"

#include "engine/assets/template.h"
#include "engine/graphics/sprite.h"
#include "engine/skeleton/skeleton_asset.h"
#include "engine/sound/audio_clip.h"

namespace content {
namespace {

template <class T>
engine::Ref<T> Find(base::Name id) {
  // An unset id gives an empty reference here, without a request to the asset store.
  return id ? engine::Load<T>(id.Text()) : nullptr;
}

}  // namespace

engine::Ref<engine::Sprite> Load(SpriteId id) { return Find<engine::Sprite>(id); }
engine::Ref<engine::Template> Load(TemplateId id) { return Find<engine::Template>(id); }
engine::Ref<engine::SkeletonAsset> Load(SkeletonId id) { return Find<engine::SkeletonAsset>(id); }
engine::Ref<engine::AudioClip> Load(ClipId id) { return Find<engine::AudioClip>(id); }

}  // namespace content
