#pragma once
// What all social screens do alike.

#include "engine/ui/input_field.h"
#include "features/parts.h"

namespace features {

using engine::InputField;

struct SocialUi {
  static void Avatar(Ref<Picture> image, std::string_view avatarId);
  static std::string Typed(Ref<InputField> field);  // without the white space around it

  static std::string ModeLine(std::string_view gameMode, int turnSeconds, bool noLimit);
  static bool Matches(std::string_view name, std::string_view query);  // neither case nor accents matter
  static std::string Highlight(std::string_view name, std::string_view query, std::string_view hex = "#46DCFF");
  static std::string Ago(std::string_view iso);
};

// Turns clockwise, also while the game is paused.
struct SocialSpinner : Component {
  float degreesPerSecond = 300;
  FIELDS(SocialSpinner, degreesPerSecond)
  void Frame() override;
};

}  // namespace features
