#pragma once
// Fades or cuts out pictures by another one that lies over its rectangle on the screen.

#include <memory>
#include <vector>

#include "engine/graphics/graphic.h"

namespace ui {

class UIOpacityMask : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr std::string_view ShaderName = "UI/OpacityMaskChild";

  engine::Ref<engine::Texture> maskTexture;
  engine::Ref<engine::Material> maskMaterial;          // copied instead of the shader's plain one
  std::vector<engine::Ref<engine::Graphic>> targets;   // none: all pictures below
  bool useLuminance = false;                           // how bright the mask is counts, instead of its alpha
  bool clipOutside = true;
  bool updateEveryFrame = true;
  FIELDS(UIOpacityMask, maskTexture, maskMaterial, (targets, engine::MayMiss), useLuminance, clipOutside,
         updateEveryFrame)

  void Refresh();  // after children came or went

  void Enabled() override;
  void Late() override;
  void Disabled() override;

 private:
  struct Masked {
    engine::Ref<engine::Graphic> graphic;
    engine::Ref<engine::Material> before;
  };
  void MakeMaterial();
  void PlaceMask();
  void Mask();
  void Restore();
  void FindTargets();

  std::unique_ptr<engine::Material> _material;
  std::vector<Masked> _masked;
  std::vector<engine::Graphic*> _targets;
};

}  // namespace ui
