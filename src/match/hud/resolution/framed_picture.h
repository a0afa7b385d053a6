#pragma once

#include "content/device/art.h"
#include "engine/ui/picture.h"
#include "match/common.h"

namespace match {

// Into the first picture on or below the part, which is only there while it has something to show.
inline void ShowPicture(engine::Part part, Ref<engine::Sprite> sprite) {
  if (!part) return;
  SetSprite(part->InChildren<engine::Picture>(engine::Inactive::Include), sprite);
  part->SetActive(static_cast<bool>(sprite));
}
inline void ShowPicture(engine::Part part, content::SpriteId id) { ShowPicture(part, content::Load(id)); }

}  // namespace match
