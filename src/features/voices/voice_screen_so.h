/*
 * Declares the record through which the voice features reach their window template, entrance
 * button and slot icons.
 */
#pragma once
// The templates and icons of the voice window: assets/VoiceScreen.json.

#include "content/device/layouts.h"
#include "features/common.h"

namespace features {

struct VoiceScreenSO : content::ScreenAsset<VoiceScreenSO> {
  static constexpr std::string_view ResourcePath = "VoiceScreen";
  Ref<engine::Template> windowTemplate, collectionButton;
  Ref<Sprite> selectIcon, duelIcon, deathIcon, reviveIcon, evolveIcon, regicideIcon, killIcon, banIcon, pickIcon;
  // Names every reference declared above; a new one has to be added here too.
  FIELDS(VoiceScreenSO, windowTemplate, collectionButton, selectIcon, duelIcon, deathIcon, reviveIcon, evolveIcon,
         regicideIcon, killIcon, banIcon, pickIcon)
};

}  // namespace features
