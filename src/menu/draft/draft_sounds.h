#pragma once
// What is heard of a draft's course.

#include "menu/draft/draft_sides.h"
#include "ui/sound/sound_manager.h"

namespace menu {

class DraftSounds {
 public:
  void Begin(const core::DraftState& draft);  // the phase that is open then begins without a sound
  void Phase(const core::DraftState& draft);
  void Result(const DraftSides& before, const DraftSides& after);
  void Tick(int secondsLeft);
  void SetPhaseLoop(ui::SoundPicker loop);

 private:
  int _lastSoundPhase = 0, _lastTickSecond = -1;
  ui::SoundPicker _phaseLoop = nullptr;
};

}  // namespace menu
