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
  struct Priorities {
    VoicePriority local, opponent;
  };
  struct VoiceCandidate {
    VoicePriority priority;
    Name playerId;
    std::string champion, slot;
    Name visiblePawnId;  // an opponent speaks only where the viewer sees it
    bool isLocal;
  };
  using Candidates = std::vector<VoiceCandidate>;
  struct Cast {
    Name casterId, spellId;
    bool operator==(const Cast&) const = default;
  };
  struct CastTime {
    Cast cast;
    double start;  // in real time
  };

  bool VoicesAllowed() const;
  bool IsLocal(Name playerId) const;
  Name ActorSpeakerId(Name actingId) const;
  bool AreVoiceEnemies(Name actorId, const Pawn& victim) const;
  void AddVoiceCandidate(Candidates& candidates, Name speakerId, Name visibleId, Priorities priorities,
                         std::string slot) const;
  Candidates DeathCandidates(Name victimId, Name killerId) const;
  bool KillIsVoiced(const Cast& cast) const;
  void RequestFirstVoice(Candidates candidates, float maxDuration) const;
  void Say(Name pawnId, Priorities priorities, std::string slot, float maxDuration) const;
  float CastKillGap(Name spellId) const;

  const Stage& _stage;
  base::OrderedMap<Cast, Name> _voiceKillers;  // of each victim
  std::vector<Cast> _voicedCasts, _voiceKillingCasts;
  std::vector<CastTime> _voiceCastStart;
  base::OrderedSet<Name> _voicedDeaths, _voicedRevivals, _voicedEvolutions;
  std::vector<int> _voicedDuels;  // by their orders
};

// The champion that speaks for a pawn and stands on its cards: shadows are their owner.
std::string_view ExtractBasePawnName(Name pawnId);

}  // namespace match::playback
