#pragma once
// Tournaments in the player's words. None of these is rich text: names in them come from the server.

#include <functional>

#include "match/tournament/tournament_records.h"

namespace core {
struct TiebreakInfo;
}

namespace match {

struct TournamentTexts {
  static std::string PickText(const std::string& source, const net::Translations& i18n);

  static std::string StageLabel(const std::string& stage, int round, const std::string& group, int upperRounds,
                                int lowerRounds);
  static std::string FormatLabel(const TournamentSummaryInfo& summary);
  static std::string BoLabel(const TournamentSummaryInfo& summary);
  static std::string RankLabel(int rank, int rankTo);
  static std::string OutcomeText(const TournamentMatchResultInfo& result);
  static std::string TiebreakText(const core::TiebreakInfo& tiebreak,
                                  const std::function<std::string(base::Name userId)>& nameOf,
                                  bool isTournament = true);  // other duels are decided the same way
  static std::string TiebreakRulesText();
  static std::string FormatCountdown(std::int64_t ms);
};

}  // namespace match
