/*
 * Puts one shared run-time material on a set of graphics and tells it where the mask's rectangle
 * lies on the screen. Enabled makes the material, places the mask and then dresses the targets;
 * Late places it again while updateEveryFrame is on. _masked remembers what each target wore, so
 * that Restore can give it back. Without a material, placing and masking do nothing.
 */
#include "ui/style/ui_opacity_mask.h"

#include "base/log.h"
#include "base/maths.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/shader.h"
#include "engine/ui/picture.h"

namespace ui {

void UIOpacityMask::Enabled() {
  MakeMaterial();
  PlaceMask();
  Mask();
}

void UIOpacityMask::Late() {
  if (updateEveryFrame) PlaceMask();
}

void UIOpacityMask::Disabled() {
  // The targets must let go of the material before it is destroyed.
  Restore();
  _material.reset();
}

void UIOpacityMask::Refresh() {
  // Has to run first: otherwise Mask would note the mask material itself as the one worn before.
  Restore();
  PlaceMask();
  Mask();
}

void UIOpacityMask::MakeMaterial() {
  constexpr const char* name = "UIOpacityMask (runtime)";
  if (maskMaterial) _material = std::make_unique<engine::Material>(*maskMaterial, name);
  else if (engine::FindShader(ShaderName)) _material = std::make_unique<engine::Material>(ShaderName, name);
  else base::LogError("[UIOpacityMask] Shader 'UI/OpacityMaskChild' introuvable. (" + object().Path() + ")");
}

void UIOpacityMask::PlaceMask() {
  if (!_material) return;
  auto corners = transform().Corners();
  base::Vec2 screen = engine::CurrentScreen().size;
  screen = {std::max(screen.x, 1.0f), std::max(screen.y, 1.0f)};
  auto part = [](float length, float whole) {
    // A side of no length becomes 0.0001, so the rectangle never has a zero width or height.
    return base::Approximately(length / whole, 0) ? 0.0001f : length / whole;
  };
  base::Vec2 size = corners[2] - corners[0];
  // In parts of the screen: on one 1920 wide, a rectangle from 480 to 1440 gets x 0.25 and width
  // 0.5.
  _material->Set("_MaskRect", base::Rect{corners[0].x / screen.x, corners[0].y / screen.y, part(size.x, screen.x),
                                         part(size.y, screen.y)});
  _material->Set("_ClipOutside", clipOutside ? 1.0f : 0.0f);
  if (maskTexture) _material->Set("_MaskTex", maskTexture);
  _material->SetFeature("_USE_LUMINANCE", useLuminance);
}

void UIOpacityMask::FindTargets() {
  _targets.clear();
  for (const auto& target : targets)
    if (target) _targets.push_back(target.Get());
  // Asks the field, not the result: a list whose entries are all gone masks nothing instead of all
  // the children.
  if (!targets.empty()) return;
  object().CollectInChildren(_targets, engine::Inactive::Include);
  std::erase_if(_targets, [this](engine::Graphic* graphic) {
    bool isPicture = engine::As<engine::Picture>(graphic) || engine::As<engine::RawPicture>(graphic);
    return !isPicture || &graphic->object() == &object();
  });
}

void UIOpacityMask::Mask() {
  if (!_material) return;
  FindTargets();
  for (engine::Graphic* target : _targets) {
    _masked.push_back({target, target->material});
    target->material = _material.get();
  }
}

void UIOpacityMask::Restore() {
  for (const Masked& masked : _masked)
    if (masked.graphic) masked.graphic->material = masked.before;
  _masked.clear();
}

}  // namespace ui
