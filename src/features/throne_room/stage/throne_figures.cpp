/*
 * Makes the figures of champions, fits them into the sorting order of a marker, labels them and
 * colours their skeletons. A model from ModelOf goes to Spawn, and the figure from there to Sort.
 * The colour effects change a figure that already exists. An aura takes its order from its source,
 * and Sort would give both the same one, so Sort has to come before SetAura.
 */
#include "features/throne_room/stage/throne_figures.h"

#include "base/random.h"
#include "base/text.h"
#include "content/device/art.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/material.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/skeleton/skeleton_copy.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace features {
namespace {

using engine::SkeletonGraphic;

// Hidden skeletons are included, so they have the right colour when they appear. A null root gives
// an empty list, and the loops over it do nothing.
std::vector<SkeletonGraphic*> SkeletonsOf(Part root) {
  return root ? root->AllInChildren<SkeletonGraphic>(engine::Inactive::Include) : std::vector<SkeletonGraphic*>();
}

// One material serves all colours and pages: the colour is the graphic's own.
void Fill(Graphic& graphic, Color color) {
  graphic.material = engine::Load<engine::Material>(ThroneRigFx::FillPath);
  // The fill itself is opaque. Transparency comes from the graphic's own colour, which is why
  // SetAura sets that alpha separately.
  graphic.own.Set("_Color", color.WithAlpha(1));
}

}  // namespace

Ref<engine::Template> ThroneFigures::ModelOf(const ThroneGuest& guest, core::FacingDirection facing) {
  // Gives null for a guest without a champion, which Spawn accepts and answers with null.
  const content::PawnSO* champion = guest.Champion();
  if (!champion) return nullptr;
  return content::Load(champion->GetDirectionalPrefab(core::EvolutionLevel::Bronze, facing, guest.skinId));
}

// Without the boxes that it has on a board: here its anchor is what is pointed at.
Object* ThroneFigures::Spawn(Ref<engine::Template> model, Part parent, float scale) {
  Object* figure = model && parent ? engine::Spawn(model, parent) : nullptr;
  if (!figure) return nullptr;
  SetPosition(figure, {});
  SetScale(figure, scale);
  for (auto* box : figure->AllInChildren<engine::BoxCollider>(engine::Inactive::Include)) box->SetEnabled(false);
  auto* skeleton = figure->InChildren<engine::SkeletonGraphic>();
  if (skeleton) skeleton->Advance(base::SharedRandom().Between(0, 3));  // or the whole court blinks at once
  return figure;
}

bool ThroneFigures::IsShadow(const Graphic& graphic) {
  // Both tests must hold: a sprite named FloorShadow counts, a skeleton of that name doesn't.
  return graphic.object().Get<engine::SpriteRenderer>() &&
         base::Lower(graphic.object().Name()).find("shadow") != std::string::npos;
}

void ThroneFigures::Sort(Part figure, Part anchor, int above) {
  const auto* marker = anchor ? anchor->Get<engine::SpriteRenderer>() : nullptr;
  if (!figure || !marker) return;
  for (Graphic* graphic : figure->AllInChildren<Graphic>(engine::Inactive::Include)) {
    graphic->sortingLayer = marker->sortingLayer;
    // IsShadow counts as 0 or 1: with the marker at 10 and `above` at 1, a body gets 11 and its
    // shadow 10. Orders that the parts had among themselves are overwritten.
    graphic->sortingOrder = marker->sortingOrder + above - IsShadow(*graphic);
  }
}

match::PawnNameLabel* ThroneNameWriter::AttachChampionName(Part figure, const content::PawnSO* champion,
                                                           Object& hovered) const {
  if (!showChampionNames || !champion) return nullptr;
  auto* label = match::PawnNameLabel::Attach(
      figure, [champion] { return champion->LocalizedName(); },
      {championNameY, championNameY, championNameFontSize, championNameColor, championNameFont});
  if (!label) return nullptr;
  if (hovered.Get<engine::BoxCollider>()) hovered.GetOrAdd<match::PawnNameHoverTarget>().Bind(label);
  else label->SetVisible(true);
  return label;
}

void ThroneRigFx::SetFill(Part root, Color color) {
  for (SkeletonGraphic* skeleton : SkeletonsOf(root)) Fill(*skeleton, color);
}

void ThroneRigFx::SetTint(Part root, Color color) {
  for (SkeletonGraphic* skeleton : SkeletonsOf(root)) skeleton->color = color;
}

// A copy shows the pose of its source in the same frame, and goes with it.
void ThroneRigFx::SetAura(Part root, Color color, float width) {
  // An earlier aura goes first, so a second call replaces the outline instead of adding another.
  ClearAura(root);
  auto* source = root ? root->InChildren<SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  if (!source) return;
  auto& aura = source->object().AddChild(AuraName).Add<engine::SkeletonCopy>();
  aura.source = source;
  aura.sortingLayer = source->sortingLayer;
  // One order below its source, so that only the rim that sticks out is seen.
  aura.sortingOrder = source->sortingOrder - 1;
  aura.color.a = color.a;
  Fill(aura, color);
  // Each unit of width enlarges the copy by 2.2 percent: a width of 3 gives a scale of 1.066.
  SetScale(aura, 1 + 0.022f * width);
}

void ThroneRigFx::ClearAura(Part root) {
  if (root) Destroy(root->FindDeep(AuraName));
}

void ThroneRigFx::Clear(Part root) {
  ClearAura(root);
  // Takes off the fill material only; a tint from SetTint stays.
  for (SkeletonGraphic* skeleton : SkeletonsOf(root)) skeleton->material = nullptr;
}

}  // namespace features
