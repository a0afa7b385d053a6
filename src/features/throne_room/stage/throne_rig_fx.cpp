#include "features/throne_room/stage/throne_rig_fx.h"

#include "engine/graphics/material.h"
#include "engine/skeleton/skeleton_copy.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace features {
namespace {

using engine::SkeletonGraphic;

std::vector<SkeletonGraphic*> SkeletonsOf(Part root) {
  return root ? root->AllInChildren<SkeletonGraphic>(engine::Inactive::Include) : std::vector<SkeletonGraphic*>();
}

// One material serves all colours and pages: the colour is the graphic's own.
void Fill(Graphic& graphic, Color color) {
  graphic.material = engine::Load<engine::Material>(ThroneRigFx::FillPath);
  graphic.own.Set("_Color", color.WithAlpha(1));
}

}  // namespace

void ThroneRigFx::SetFill(Part root, Color color) {
  for (SkeletonGraphic* skeleton : SkeletonsOf(root)) Fill(*skeleton, color);
}

void ThroneRigFx::SetTint(Part root, Color color) {
  for (SkeletonGraphic* skeleton : SkeletonsOf(root)) skeleton->color = color;
}

// A copy shows the pose of its source in the same frame, and goes with it.
void ThroneRigFx::SetAura(Part root, Color color, float width) {
  ClearAura(root);
  auto* source = root ? root->InChildren<SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  if (!source) return;
  auto& aura = source->object().AddChild(AuraName).Add<engine::SkeletonCopy>();
  aura.source = source;
  aura.sortingLayer = source->sortingLayer;
  aura.sortingOrder = source->sortingOrder - 1;
  aura.color.a = color.a;
  Fill(aura, color);
  SetScale(aura, 1 + 0.022f * width);
}

void ThroneRigFx::ClearAura(Part root) {
  if (root) Destroy(root->FindDeep(AuraName));
}

void ThroneRigFx::Clear(Part root) {
  ClearAura(root);
  for (SkeletonGraphic* skeleton : SkeletonsOf(root)) skeleton->material = nullptr;
}

}  // namespace features
