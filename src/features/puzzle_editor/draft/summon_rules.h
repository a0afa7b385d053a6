#pragma once
// Who may stand in a puzzle. A summoned creature stands only where the game could have put it: beside a living champion
// who has its spell.

#include <functional>

#include "content/pawns/pawn_database.h"
#include "core/model/puzzle_data.h"

namespace features {

using PuzzleTeam = std::vector<core::PuzzlePawnData>;

class SummonRules {
 public:
  explicit SummonRules(const content::PawnDatabase& pawns);

  std::function<bool(std::string_view pawnId)> isHidden;  // by the server; none: nobody is

  bool IsSummon(std::string_view pawnId) const { return Find(pawnId); }
  bool IsPawnAvailable(std::string_view pawnId, const PuzzleTeam& team) const;
  std::vector<std::string> AllAvailablePawnIds(const PuzzleTeam& team) const;  // the king first
  int GetSummonMaxCount(std::string_view summonId, const PuzzleTeam& team) const;
  void RemoveOrphansInList(PuzzleTeam& team) const;
  static void KeepNewest(PuzzleTeam& team, std::string_view pawnId, int count);

  const content::PawnSO* ResolvePawnSO(std::string_view pawnId) const;  // the king too
  bool IsKing(std::string_view pawnId) const;
  std::string PawnDisplayName(std::string_view pawnId) const;
  static std::string SummonShortLabel(std::string_view pawnId);

 private:
  struct Requirement {
    std::string summonId, parentId;
    core::EvolutionLevel level;
  };
  std::vector<const content::PawnSO*> Everybody() const;
  void Require(const content::PawnSO& parent, const content::SpellSO& spell);
  const Requirement* Find(std::string_view summonId) const;
  static bool IsSummonParentSatisfied(const Requirement& requirement, const PuzzleTeam& team);

  const content::PawnDatabase& _pawns;
  std::vector<Requirement> _summonRequirements;
};

}  // namespace features
