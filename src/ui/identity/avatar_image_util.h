#pragma once
// Puts a player's avatar on any picture. An unknown id shows the avatar that everybody starts with.

#include "engine/ui/picture.h"

namespace ui {

struct AvatarImageUtil {
  static constexpr std::string_view MaskName = "AvatarCircleMask";

  static engine::Ref<engine::Sprite> SpriteOf(std::string_view avatarId);
  static void Apply(engine::Ref<engine::Picture> image, std::string_view avatarId);
  static void ApplyRound(engine::Ref<engine::Picture> image, std::string_view avatarId);
  static void EnsureCircleMask(engine::Ref<engine::Picture> image);  // a round mask takes its place, and it goes inside
};

}  // namespace ui
