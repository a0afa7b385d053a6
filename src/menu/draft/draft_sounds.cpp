/*
 * Turns changes in a draft into one-shot effects, spoken names and one looping sound for the open
 * kind of phase. Phase changes are found by comparing with the phase last remembered, and choices
 * by comparing the sides before and after. Begin has to run first where the phase already open
 * should make no sound.
 */
#include "menu/draft/draft_sounds.h"

#include "content/catalogues.h"
#include "menu/lobby/surroundings.h"

namespace menu {

using ui::SoundManager, ui::Sounds;

void DraftSounds::Begin(const core::DraftState& draft) {
  _lastSoundPhase = draft.CurrentPhase;
  _lastTickSecond = -1;
}

void DraftSounds::Phase(const core::DraftState& draft) {
  if (draft.IsComplete) return SetPhaseLoop(nullptr);
  if (draft.CurrentPhase != _lastSoundPhase) {
    Begin(draft);
    SoundManager::Sfx(draft.IsBanPhase() ? &Sounds::draftPhaseBan : &Sounds::draftPhasePick);
  }
  SetPhaseLoop(draft.IsBanPhase() ? &Sounds::draftBanLoop : &Sounds::draftPickLoop);
}

void DraftSounds::SetPhaseLoop(ui::SoundPicker loop) {
  // The new loop is stored before the comparison, so asking again for the running loop neither
  // releases nor restarts it.
  ui::SoundPicker old = std::exchange(_phaseLoop, loop);
  if (old == loop) return;
  if (old) SoundManager::Instance().ReleaseLoop(content::Get().sounds.*old);
  if (loop) SoundManager::Instance().AcquireLoop(content::Get().sounds.*loop);
}

void DraftSounds::Result(const DraftSides& before, const DraftSides& after) {
  bool wasBan = before.State().IsBanPhase();
  base::Name mine = after.ChosenSince(before, false);
  // Speaking comes before the test for completion, so the last choice is still named although the
  // closing sound replaces its reveal.
  if (mine && LobbySurroundings::speakInDraft) LobbySurroundings::speakInDraft(mine.String(), wasBan ? "ban" : "pick");
  if (after.State().IsComplete && !before.State().IsComplete) return SoundManager::Sfx(&Sounds::draftComplete);
  if (mine) SoundManager::Sfx(wasBan ? &Sounds::draftMyBanRevealed : &Sounds::draftMyPickRevealed);
  if (after.ChosenSince(before, true))
    SoundManager::Sfx(wasBan ? &Sounds::draftOpponentBanRevealed : &Sounds::draftOpponentPickRevealed);
}

void DraftSounds::Tick(int secondsLeft) {
  // The second is remembered only inside the range 1 to 5: calls with 5, 5, 4 tick twice.
  if (secondsLeft >= 1 && secondsLeft <= 5 && std::exchange(_lastTickSecond, secondsLeft) != secondsLeft)
    SoundManager::Sfx(&Sounds::draftTimerTick);
}

}  // namespace menu
