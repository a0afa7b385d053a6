#pragma once
// The living enemies of tower defence by their kind: first a place for the boss, then the others from strong to weak.

#include "match/common.h"

namespace match {

Name GetTDTypeKey(const Pawn& pawn);
int GetEnergyDropAmount(const Pawn& pawn);
Pawn CreateTemplatePawn(const Pawn& pawn);                      // as the catalogue has it, without what befell it
std::vector<StatusEffect> IntrinsicEffects(const Pawn& pawn);  // those that all of its kind have

class EnemyGroups {
 public:
  static constexpr int BossDuelScore = 50;
  struct Group {
    Name key;  // none: there is no boss
    Name representativeId;
    int duelScore = 0, count = 0;
  };

  void Gather(const GameState& state, Name enemyPlayerId);
  bool IsGathered() const { return !_groups.empty(); }
  const Group* At(std::size_t slot) const;  // none for an empty place
  const Group* Find(Name key) const;
  std::vector<Name> MembersOf(Name key, const GameState& state) const;

 private:
  std::vector<Group> _groups;
  Name _playerId;
};

}  // namespace match
