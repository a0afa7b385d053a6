#pragma once
// The small pictures through which the faces of letters are drawn. They never change: letters move over them.

#include "content/cosmetics/name_style.h"
#include "engine/graphics/texture.h"

namespace ui {

enum class NsTexMode { Vertical, Sweep, Horizontal, Fire, Nebula, Scales, HueCols };
ENUM(NsTexMode, Vertical, Sweep, Horizontal, Fire, Nebula, Scales, HueCols)

struct FaceTextures {
  using Fill = std::optional<content::NsFill>;  // none: nearly white
  static constexpr int HueColumns = 32;

  static NsTexMode TexMode(const Fill& fill, content::NsFaceAnim anim);
  static engine::Texture& GetTexture(const Fill& fill, NsTexMode mode, content::NsFaceAnim anim);  // made once
  static float WrapDist(float d) { return d - std::nearbyint(d); }
};

}  // namespace ui
