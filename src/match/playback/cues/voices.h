#pragma once
// Who speaks at each moment of a turn. Of all who have something to say the most important one is asked; each thing is
// said once.

#include "match/playback/stage.h"
#include "match/playback/surroundings.h"

namespace match::playback {

class Voices {
 public:
  explicit Voices(const Stage& stage) : _stage(stage) {}
  void VoicePrescan(const TurnEvents& ordered);  // before anything is shown
  void ClearQueue() const;

  void VoiceOnCast(const core::SpellCastEvent& cast);
  void VoiceOnAura(Name casterId, Name spellId);
  void VoiceOnDuelOutcome(const core::DuelEvent& duel);
  void VoiceOnKillDeath(Name victimId);
  void VoiceOnRevive(Name pawnId);
  void VoiceOnEvolve(Name pawnId);
  void PlayInvulnSurviveVoice(Name pawnId, EvolutionLevel level) const;

 private:
  [[maybe_unused]] const Stage& _stage;
};

// The champion that speaks for a pawn and stands on its cards: shadows are their owner.
std::string_view ExtractBasePawnName(Name pawnId);

}  // namespace match::playback
