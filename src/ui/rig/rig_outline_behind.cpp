/*
 * Keeps a copy of a skeleton in step with its source, one place lower in the sorting order and
 * with an outline material. Attach builds the copy on a child object and refreshes it once, and
 * Late repeats that in later frames.
 */
#include "ui/rig/rig_outline_behind.h"

#include "engine/objects/object.h"

namespace ui {

RigOutlineBehind* RigOutlineBehind::Attach(engine::Ref<engine::SkeletonGraphic> skeleton, MakeOutline makeOutline) {
  if (!skeleton) return nullptr;
  engine::Object& object = skeleton->object().AddChild("RigOutlineBehind");
  auto& copy = object.Add<engine::SkeletonCopy>();
  copy.source = skeleton;
  auto& self = object.Add<RigOutlineBehind>();
  self._source = skeleton;
  self._copy = copy;
  // Must be set before the first Refresh, which already asks for an outline.
  self._makeOutline = std::move(makeOutline);
  self.Refresh();
  return &self;
}

void RigOutlineBehind::Refresh() {
  if (!_source || !_copy) return;
  _copy->isVisible = _source->IsOn() && _source->isVisible;
  _copy->sortingLayer = _source->sortingLayer;
  _copy->sortingOrder = _source->sortingOrder - 1;
  _copy->material = OutlineOf(_source->material ? *_source->material : engine::Material::Plain());
}

engine::Material* RigOutlineBehind::OutlineOf(const engine::Material& material) {
  // The outline is made anew only when the source's material has another id. This object owns it,
  // and Refresh hands the copy the new pointer right after the old outline is destroyed.
  if (std::exchange(_outlined, material.TrackedId()) != material.TrackedId())
    _outline = _makeOutline ? _makeOutline(material) : nullptr;
  return _outline.get();
}

}  // namespace ui
