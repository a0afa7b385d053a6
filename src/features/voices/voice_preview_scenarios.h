#pragma once
// A short scene on the little board for each occasion in a match, and when the champion speaks in it.

#include <optional>

#include "content/cosmetics/voice_slots.h"
#include "core/preview/spell_preview_scenario.h"

namespace features {

struct VoicePreviewScenarios {
  struct Scene {
    core::SpellPreviewScenario Scenario;
    float VoiceAt = 0;        // seconds into each round of it
    std::string CastSlotKey;  // of a line that comes earlier: the spell's own, before its kill
    float CastVoiceAt = 0;
  };

  static std::optional<Scene> For(const content::PawnSO* champion, const content::VoiceSlot* slot);
};

}  // namespace features
