#pragma once
// Room for a picture takes the driver a while. Other threads ask for it through a drawing context that shares its
// textures with the window's; not every driver has one to give. That is all they do there: llvmpipe crashes now and
// then when one context writes into a texture while another one draws.

#include "engine/graphics/texture_levels.h"

namespace engine {

void OpenSideContext();   // beside the window's, which is current
void CloseSideContext();  // before the window's goes

struct TextureRoom {
  unsigned handle = 0, context = 0;  // 0: not possible, so the main thread has to do it
};
TextureRoom TakeRoomAside(const std::vector<Image>& levels, const TextureOptions& options);

}  // namespace engine
