/*
 * Lines up the pictures on one side of a name and draws them with their overlays, one after
 * another outwards. Width reserves the room that AddTo fills, so both must count the same gaps.
 * Poses are written for the left side and mirrored for the right. The ornaments are kept as
 * pointers, so the style's list must outlive this object and stay unchanged.
 */
#include "ui/identity/name/name_ornaments.h"

#include "content/cosmetics/ns_math.h"
#include "ui/identity/layers.h"
#include "ui/identity/name/name_style_assets.h"

namespace ui {
namespace {

using namespace content;
using namespace engine;

constexpr float pad = NameStyleData::OrnPad;

// As on the left side, in ems.
Affine PoseOf(NsOrnAnim anim, float k) {
  switch (anim) {
    case NsOrnAnim::Sway: return Placed({}, 12 * k - 6);
    case NsOrnAnim::Grow: return Placed({}, 0, Vec2{1, 1} * (1 + 0.28f * k));
    case NsOrnAnim::Flap: return Placed({}, -14 * k, {1, 1 - 0.1f * k});
    case NsOrnAnim::Pulse: return Placed({}, 0, Vec2{1, 1} * (1 + 0.1f * k));
    case NsOrnAnim::Bob: return Placed({0, 0.08f * k});
    case NsOrnAnim::Pen: return Placed({}, 0, {1 - 0.15f * k, 1});
    default: return {};
  }
}

void AddOrnament(Mesh& mesh, Ref<Sprite> sprite, const Affine& place, Vec2 origin, const Affine& pose) {
  if (!sprite) return;
  Vec2 size = NameStyleAssets::SpriteEm(sprite);
  // The origin counts from the upper left of the picture without its margins, the pivot from the
  // middle with y upwards: origin {1, 1} on 0.8 visible ems gives {0.4, -0.4}.
  Vec2 pivot = (size - Vec2{2 * pad, 2 * pad}) * Vec2{origin.x - 0.5f, 0.5f - origin.y};
  AddPlacedSprite(mesh, *sprite, {-size.x / 2, -size.y / 2, size.x, size.y},
                  place * Placed(pivot) * pose * Placed(-pivot));
}

}  // namespace

NameOrnaments::NameOrnaments(const std::vector<NsOrnament>& ornaments, Side side) : _side(side) {
  for (const NsOrnament& ornament : ornaments)
    if (Ref<Sprite> sprite = NameStyleAssets::GetSprite(ornament.Sprite))
      _shown.push_back({&ornament, sprite, NameStyleAssets::GetSprite(ornament.Overlay),
                        NameStyleAssets::SpriteEm(sprite).x - 2 * pad});
  // The last ornament in the list stands next to the name, on either side.
  std::ranges::reverse(_shown);
}

float NameOrnaments::Width() const {
  float width = 0;
  for (const Shown& shown : _shown) width += shown.width + (width > 0 ? NameStyleData::OrnGap : NameStyleData::SideGap);
  return width;
}

void NameOrnaments::AddTo(Mesh& mesh, const NameBox& name, double time) const {
  float outwards = static_cast<float>(_side) * name.em;
  float x = (_side == Left ? name.left : name.right) + outwards * NameStyleData::SideGap;
  for (const auto& [ornament, sprite, overlay, width] : _shown) {
    // The horizontal scale is positive on the left and negative on the right, which mirrors
    // picture, pivot and turn together.
    Affine place = Placed({x + outwards * width / 2, name.Center().y}, 0, {-outwards, name.em});
    // The lower bound keeps a period of 0 from dividing by zero.
    float swing = NsMath::Swing(time, std::max(0.05f, ornament->Period));
    AddOrnament(mesh, sprite, place, ornament->Origin, time < 0 ? Affine{} : PoseOf(ornament->Anim, swing));
    AddOrnament(mesh, overlay, place, ornament->OverlayOrigin,
                time < 0 ? Affine{} : PoseOf(ornament->OverlayAnim, swing));
    x += outwards * (width + NameStyleData::OrnGap);
  }
}

}  // namespace ui
