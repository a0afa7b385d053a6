/*
 * Follows references from an asset to further assets and gets their data under way. Read acts on
 * what kind of asset it has; for a template, ReadAssetsOf walks the prototype's objects and
 * ReadFrom searches their components' fields by reflection, and what that finds goes back to Read.
 * The set of known ids is what ends this recursion.
 */
#include "engine/app/preloader.h"

#include <algorithm>

#include "engine/assets/template.h"
#include "engine/graphics/material.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/streamed_texture.h"
#include "engine/skeleton/skeleton_asset.h"

namespace engine {

// The order of the tests matters: while isOff is set an asset isn't noted as known, so it can
// still be read later by the same Preloader.
void Preloader::Read(Ref<Asset> asset) {
  if (isOff || !asset || !_known.insert(asset.Id()).second) return;
  if (auto* texture = dynamic_cast<Texture*>(asset.Get())) Fetch(*texture);
  if (auto* sprite = dynamic_cast<Sprite*>(asset.Get())) Read(sprite->texture);
  if (auto* material = dynamic_cast<Material*>(asset.Get())) material->Prepare();
  if (auto* skeleton = dynamic_cast<SkeletonAsset*>(asset.Get()))
    for (Ref<Texture> page : skeleton->Pages()) Read(page);
  if (auto* source = dynamic_cast<Template*>(asset.Get()); source && source->Prototype())
    ReadAssetsOf(*source->Prototype());
}

// Most art is drawn at half its size at most. What needs more asks for it when it is drawn.
void Preloader::Fetch(const Texture& texture) {
  const StreamedTexture* streamed = AsStreamed(&texture);
  if (!streamed) return texture.Load();
  streamed->Want(StreamedTexture::half);
  streamed->KeepInScene();
  streamed->Fetch();
}

// Leaving out an object leaves out its children too, as the walk doesn't go below it.
void Preloader::ReadAssetsOf(const Object& root) {
  if (std::ranges::count(_leftOut, &root)) return;
  for (const auto& component : root.Components()) ReadFrom(*component->type().record, component.get());
  for (const Object* child : root.Children()) ReadAssetsOf(*child);
}

void Preloader::ReadFrom(const base::Type& type, const void* value) {
  const RefType* reference = AsRefType(type);
  if (reference && reference->target == RefType::ToAsset) Read(Ref<Asset>::FromId(reference->id(value)));
  // Fields with a getter are passed over; the others have an address inside the value from which
  // the search can go on.
  for (const base::Field& field : type.Fields())
    if (!field.get) ReadFrom(*field.type, field.In(value));
  for (std::size_t i = 0; type.container && i < type.container->size(value); ++i)
    ReadFrom(*type.element, type.container->at(const_cast<void*>(value), i));
}

}  // namespace engine
