#pragma once
// Whose creature is whose: a report credits what summons and shadows did to the champion that called them.

#include <span>

#include "core/report/match_report.h"

namespace core {

struct MatchReportSummons {
  using Owners = base::OrderedMap<base::Name, base::Name>;  // summon or shadow -> pawn that called it
  using Catalogue = std::span<const PawnTemplate>;          // all champions; may be empty

  static void Note(MatchReport& report, const GameState& state);  // what the state says of its summons
  static Owners ResolveOwners(const MatchReport& report, Catalogue db);

  struct AttributedMoment : MatchMoment {
    base::Name ViaSummon;  // the template of the summon whose kill this was
  };
  static std::vector<AttributedMoment> AttributeMoments(const MatchReport& report, const Owners& owners);
  // A player's champions and king, each with what its summons did.
  static std::vector<MatchChampionStats> TeamRows(const MatchReport& report, base::Name playerId, const Owners& owners,
                                                  Catalogue db);

  static bool IsSummon(const MatchChampionStats& c, const Owners& owners, Catalogue db);
  static bool IsSummonTemplate(std::string_view pawnTemplate, Catalogue db);
  static bool Summons(std::string_view ownerTemplate, std::string_view summonTemplate, Catalogue db);
  // The pawn that casts a shadow, from either's id or template; none for any other.
  static base::Name CasterOfShadow(base::Name pawn);
  static std::string_view BaseTemplate(std::string_view pawnTemplate);  // "narkuss" for "narkuss_0"
};

}  // namespace core
