#pragma once
// Hands pictures to the graphics processor from other threads, through a drawing context that shares its textures with the
// window's. Not every driver has one to give.

#include "engine/graphics/texture_levels.h"

namespace engine {

void OpenUploadContext();   // beside the window's, which is current
void CloseUploadContext();  // before the window's goes

struct UploadedTexture {
  unsigned handle = 0, context = 0;  // 0: not possible, so the main thread has to do it
};
UploadedTexture UploadAside(const std::vector<Image>& levels, const TextureOptions& options);

}  // namespace engine
