#pragma once
// Which emote a mascot shows when: chosen ones, those that greet, those that comment by themselves, and those that
// others send.

#include "match/companions/mascots/mascot_cast.h"
#include "match/playback/surroundings.h"

namespace match {

struct EmoteTimes {
  float emoteDuration = 2;  // seconds of game time
  float emoteCooldown = 3;  // between two that are chosen
};

class MatchEmotes {
 public:
  static constexpr double AutoEmoteMinGap = 0.5;  // real seconds after any own emote
  static constexpr AutoEmoteTrigger AutoEmotePriority[] = {AutoEmoteTrigger::Kill, AutoEmoteTrigger::Death,
                                                           AutoEmoteTrigger::Duel};

  MatchEmotes(const MascotCast& cast, const EmoteTimes& times) : _cast(cast), _times(times) {}

  static std::vector<const content::EmoteSO*> Equipped();  // for the wheel, in the player's order
  void PlayChosen(const content::EmoteSO& emote, Name targetPlayerId);  // unless it comes too soon after the last one

  void PlayEmoteStart();
  void PlayOpponentEmoteStart() const;

  void Raise(AutoEmoteTrigger trigger) { _pendingAutoEmotes |= 1 << static_cast<int>(trigger); }
  void PlayAutoEmote();  // one at most of those that were raised

  // A spectator sees turns late, and their emotes as much later.
  void Receive(Name emoteId, Name senderPlayerId);
  void PumpSpectatorEmotes();

 private:
  struct PendingEmote {
    Name EmoteId, SenderId;
    double ArrivedAt = 0;  // real time
    int TurnsReceived = 0;
  };
  const content::EmoteSO* StartEmote(bool isLocal) const;
  bool TryFireAutoEmote(AutoEmoteTrigger trigger);
  void PlayOwn(const content::EmoteSO& emote);
  void PlayReceivedEmote(Name emoteId, Name senderPlayerId);

  const MascotCast& _cast;
  const EmoteTimes& _times;
  double _lastEmoteTime = -999;  // game time, of the last chosen one
  double _lastSentEmoteAt = -999;  // real time, of any own one
  int _pendingAutoEmotes = 0;
  std::vector<PendingEmote> _pendingSpectatorEmotes;
  const content::EmoteSO* _lastHeard = nullptr;  // the opponent's, perhaps before his mascot was there
};

// The other players see how the player's mascot is teased, and the player sees theirs.
class MascotRelay {
 public:
  static constexpr std::string_view RidozSpecialEmotePrefix = "__ridozSpecial:",
                                    RidozHoverEmotePrefix = "__ridozHover:";
  static constexpr double HoverSendGap = 0.25;  // real seconds

  explicit MascotRelay(const MascotCast& cast) : _cast(cast) {}

  void UpdateLocalHover(bool isHovering);  // each frame
  void TryPlayLocalSpecial() const;
  bool TryHandleRidozAnimation(std::string_view id, Name senderPlayerId) const;  // false: the id is something else

 private:
  const MascotCast& _cast;
  bool _hoverSent = false;
  double _nextHoverSendAt = 0;
};

}  // namespace match
