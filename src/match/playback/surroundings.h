#pragma once
// Who takes part when a turn is played, beside the board. They are found in the world; each may be missing.

#include "content/cosmetics/champion_voice_catalog.h"
#include "match/common.h"

namespace match {

enum class AutoEmoteTrigger { Death, Duel, Kill };
ENUM(AutoEmoteTrigger, Death, Duel, Kill)

struct MascotsInMatch : Component {
  virtual void PlayAutoEmote(AutoEmoteTrigger trigger) = 0;
};

struct BoatsInMatch : Component {
  virtual Object* GetBoatAnchorForPlayer(Name playerId) = 0;
};

// The local player's energy on the interface.
struct EnergyCounter : Component {
  virtual Object* EnergyFlyTarget() = 0;
  virtual void RegisterPendingEnergyOrbText(Object& text) = 0;
  virtual void AnimateEnergyGain(int amount) = 0;
};

// More important ones first.
// clang-format off
enum class VoicePriority {
  RegicideLocal, RegicideOpponent, DuelWinLocal, DuelDeathLocal, DuelWinOpponent, DuelDeathOpponent, SpellKillLocal,
  SpellDeathLocal, ReviveLocal, SpellKillOpponent, SpellDeathOpponent, ReviveOpponent, EvolveLocal, EvolveOpponent,
  SpellLocal, SpellOpponent, SelectLocal, Draft
};
// clang-format on
ENUM(VoicePriority, RegicideLocal, RegicideOpponent, DuelWinLocal, DuelDeathLocal, DuelWinOpponent, DuelDeathOpponent,
     SpellKillLocal, SpellDeathLocal, ReviveLocal, SpellKillOpponent, SpellDeathOpponent, ReviveOpponent, EvolveLocal,
     EvolveOpponent, SpellLocal, SpellOpponent, SelectLocal, Draft)

// Lets champions speak, one at a time.
struct VoiceSpeaker : Component {
  // The line that the player chose for this occasion; none without one.
  virtual const content::ChampionVoiceSO* Resolve(Name playerId, std::string_view championId,
                                                  std::string_view slot) = 0;
  virtual bool RequestVoice(VoicePriority priority, const content::ChampionVoiceSO& voice, float maxDuration) = 0;
  virtual void ClearQueue() = 0;
};

}  // namespace match
