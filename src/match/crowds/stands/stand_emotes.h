#pragma once
// What the creatures of a stand say in their bubbles: the crowd of a puzzle's course, spectators what they choose.

#include "content/cosmetics/emotes.h"
#include "match/crowds/stands/stand_seating.h"

namespace match {

struct StandTimes {
  float emoteDurationMin = 1.5f, emoteDurationMax = 3, emoteStaggerMax = 0.75f;
  float idleTicTacDelay = 8, idleTicTacInterval = 12;
};

class StandEmotes {
 public:
  StandEmotes(Component& stand, StandSeating& seating, const StandTimes& times);

  const content::EmoteDatabase* emoteDatabase;  // the game's

  void PlayWinEmotes(float percentRidozHappy);  // 0 to 1
  void PlayLoseEmotes(int turnsRemaining, int turnLimit);
  void StartIdleTicTac();
  void StopIdleTicTac();
  void PlaySeatEmote(int seatIndex, Name emoteId);
  void ClearAllEmotes();  // of the crowd
  std::string EmoteDisplayName(Name emoteId) const;

 private:
  Sequence IdleLoop();
  void Say(const SpawnedRidoz& ridoz, const content::EmoteSO* emote, float latestStart);
  int CountOf(float share) const;
  std::vector<SpawnedRidoz> SomeOfCrowd(int count) const;
  const content::EmoteSO* FindEmoteById(Name id) const;
  const content::EmoteSO* FindEmoteByName(std::string_view name) const;

  Component& _stand;
  StandSeating& _seating;
  const StandTimes& _times;
  engine::SequenceHandle _idleLoop;
  std::vector<engine::SequenceHandle> _bubbles;
};

}  // namespace match
