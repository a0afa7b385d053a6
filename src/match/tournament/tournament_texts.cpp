/*
 * Puts tournament records into words for the player. Strings such as the stage, the outcome and
 * the tiebreak rule choose a localized text, whose French default is given beside its key. Outcome
 * texts reuse the stage and rank labels, so a round is called the same wherever it appears.
 * Strings that are not recognised have a fallback: a stage is shown as it is, an outcome gives an
 * empty text, and a tiebreak rule gets the closing explanation.
 */
#include "match/tournament/tournament_texts.h"

#include "core/model/turn_result.h"
#include "ui/loc/loc.h"

namespace match {

using ui::Loc;

namespace {

// Rounds are named by their distance from the last one. With upperRounds 4 and no lower bracket,
// round 4 is the final, 3 the semi-final, 2 the quarter-final and 1 "Tour 1". With a lower
// bracket, round 4 becomes the upper final, as the grand final is a stage of its own.
std::string UpperStage(int round, int upperRounds, int lowerRounds) {
  if (round == upperRounds && lowerRounds < 1) return Loc::TOr("tournament.stage.final", "Finale");
  if (round == upperRounds) return Loc::TOr("tournament.stage.upper_final", "Finale haute");
  if (round + 1 == upperRounds) return Loc::TOr("tournament.stage.semi", "Demi-finale");
  if (round + 2 == upperRounds) return Loc::TOr("tournament.stage.quarter", "Quart de finale");
  return Loc::TOr("tournament.stage.upper_round", "Tour {0}", round);
}

std::string Advanced(const TournamentMatchResultInfo& result) {
  // The group is left empty because the result names none for the next stage. An empty nextStage
  // comes back as an empty label and selects the sentence without a stage.
  std::string next =
      TournamentTexts::StageLabel(result.nextStage, result.nextRound, {}, result.upperRounds, result.lowerRounds);
  if (next.empty()) return Loc::TOr("tournament.outcome.advanced", "Bravo, tu passes au tour suivant !");
  return Loc::TOr("tournament.outcome.advanced_to", "Bravo, tu passes au tour suivant : {0} !", next);
}

// Explains the rule that decided. The first four rules compare two values, and the winner's is
// quoted first even where the smaller one wins, as with the distance to the king.
std::string TiebreakReason(const core::TiebreakInfo& tiebreak, const std::string& winner, const std::string& loser,
                           bool isTournament) {
  int more = tiebreak.WinnerValue, less = tiebreak.LoserValue;
  if (tiebreak.Rule == "pawnsAlive")
    return Loc::TOr("tournament.tiebreak.pawns", "{0} a plus de pions en vie ({1} contre {2}).", winner, more, less);
  if (tiebreak.Rule == "energy")
    return Loc::TOr("tournament.tiebreak.energy", "{0} a plus d'énergie ({1} contre {2}).", winner, more, less);
  if (tiebreak.Rule == "pawnLevels")
    return Loc::TOr("tournament.tiebreak.levels", "{0} a des pions de plus haut niveau (total {1} contre {2}).", winner,
                    more, less);
  if (tiebreak.Rule == "closestToKing")
    return Loc::TOr("tournament.tiebreak.closest", "{0} a un pion plus proche du roi adverse ({1} cases contre {2}).",
                    winner, more, less);
  // The only rule told from the loser's side: it is the loser's king that fell first.
  if (tiebreak.Rule == "resolutionOrder")
    return Loc::TOr("tournament.tiebreak.order", "Le roi de {0} est tombé en premier dans l'ordre de résolution.",
                    loser);
  // Reached by any rule not named above. Outside tournaments there is no seeding to appeal to, so
  // the text speaks of a draw by lot.
  if (!isTournament) return Loc::TOr("matchend.tiebreak.lot", "Tout était à égalité, le sort a désigné {0}.", winner);
  return Loc::TOr("tournament.tiebreak.seed",
                  "Les deux rois sont tombés au même instant : {0}, mieux classé du tournoi, l'emporte.", winner);
}

}  // namespace

// Looks up the entry for the current game language. A missing entry, or one of nothing but blanks,
// gives the source text; a usable one is returned untrimmed.
std::string TournamentTexts::PickText(const std::string& source, const net::Translations& i18n) {
  auto own = i18n.find(std::string(ui::GameLanguageExtensions::Code(ui::LocalizationManager::Language())));
  return own == i18n.end() || base::Trim(own->second).empty() ? source : own->second;
}

std::string TournamentTexts::StageLabel(const std::string& stage, int round, const std::string& group, int upperRounds,
                                        int lowerRounds) {
  if (stage == "swiss") return Loc::TOr("tournament.stage.swiss", "Ronde {0}", round);
  if (stage == "group") return Loc::TOr("tournament.stage.group", "Groupe {0}, ronde {1}", group, round);
  if (stage == "upper") return UpperStage(round, upperRounds, lowerRounds);
  // The last lower round must be tested before the general case below, which would otherwise
  // number it like the rest.
  if (stage == "lower" && round == lowerRounds) return Loc::TOr("tournament.stage.lower_final", "Finale basse");
  if (stage == "lower") return Loc::TOr("tournament.stage.lower_round", "Loser ronde {0}", round);
  if (stage == "final") return Loc::TOr("tournament.stage.grand_final", "Grande finale");
  if (stage == "final2") return Loc::TOr("tournament.stage.grand_final_reset", "Grande finale, revanche");
  return stage;
}

std::string TournamentTexts::FormatLabel(const TournamentSummaryInfo& summary) {
  if (summary.format == "swiss") return Loc::TOr("tournament.format.swiss", "Ronde suisse");
  std::string bracket = summary.loserBracket ? Loc::TOr("tournament.format.double", "Double élimination")
                                             : Loc::TOr("tournament.format.single", "Élimination directe");
  if (!summary.groupStage) return bracket;
  // The bracket's name lands in the middle of a sentence and is lowercased there, except in
  // German, where nouns keep their capital.
  bool keepsCapitals = ui::LocalizationManager::Language() == ui::GameLanguage::German;
  return Loc::TOr("tournament.format.groups_then", "Groupes puis {0}", keepsCapitals ? bracket : base::Lower(bracket));
}

std::string TournamentTexts::BoLabel(const TournamentSummaryInfo& summary) {
  const net::TournamentBoInfo& bo = summary.bo;
  bool isSwiss = summary.format == "swiss";
  // The series length at the start depends on the format: Swiss, then groups if there are any,
  // else the upper bracket. With upper 1 and grandFinal 3 the label is "BO1, finale BO3"; with 3
  // and 3 it is just "BO3".
  int first = isSwiss ? bo.swiss : summary.groupStage ? bo.group : bo.upper;
  int last = isSwiss ? bo.swissLastRound : bo.grandFinal;
  if (first == last) return base::Format("BO{0}", first);
  return isSwiss ? Loc::TOr("tournament.bo.swiss_last", "BO{0}, dernière ronde BO{1}", first, last)
                 : Loc::TOr("tournament.bo.final", "BO{0}, finale BO{1}", first, last);
}

std::string TournamentTexts::RankLabel(int rank, int rankTo) {
  // Ranks start at 1, so anything lower means no rank and gives an empty text. Rank 5 with rankTo
  // 8 gives both ordinals joined by a hyphen; a rankTo of 5 or less gives the first alone.
  if (rank < 1) return {};
  return ui::LocFormat::Ordinal(rank) + (rank < rankTo ? "-" + ui::LocFormat::Ordinal(rankTo) : "");
}

std::string TournamentTexts::OutcomeText(const TournamentMatchResultInfo& result) {
  const std::string& outcome = result.outcome;
  const TournamentMatchInfo& match = result.match;
  // The player's own games come first, whichever side they were on: 1 - 2 in the match reads "2 -
  // 1" for the second player.
  std::string score = base::Format("{0} - {1}", MyScore(result), OpponentScore(result));
  if (outcome == "gameWon")
    return Loc::TOr("tournament.outcome.game_won",
                    "Game gagnée ! BO{0} : {1}. Retourne au lobby pour la game suivante.", match.bo, score);
  if (outcome == "gameLost")
    return Loc::TOr("tournament.outcome.game_lost",
                    "Game perdue, rien n'est joué. BO{0} : {1}. Retourne au lobby pour la game suivante.", match.bo,
                    score);
  if (outcome == "gameDraw")
    return Loc::TOr("tournament.outcome.game_draw", "Égalité : la game est rejouée. Retourne au lobby.");
  if (outcome == "advanced") return Advanced(result);
  if (outcome == "droppedToLower")
    return Loc::TOr("tournament.outcome.dropped", "Perdu, mais rien n'est fini : tu passes dans l'arbre loser.");
  if (outcome == "eliminated")
    return Loc::TOr("tournament.outcome.eliminated", "Désolé, tu es éliminé en {0}.",
                    StageLabel(match.stage, match.round, match.group, result.upperRounds, result.lowerRounds));
  if (outcome == "champion") return Loc::TOr("tournament.outcome.champion", "Tu remportes {0} !", DisplayName(result));
  if (outcome == "groupRecord")
    return Loc::TOr("tournament.outcome.group", "Bilan en groupe : {0} - {1}.", result.wins, result.losses);
  if (outcome == "swissRecord")
    return Loc::TOr("tournament.outcome.swiss", "Tu es à {0} - {1} dans la ronde suisse.", result.wins, result.losses);
  if (outcome == "tournamentFinished")
    return Loc::TOr("tournament.outcome.finished", "Tournoi terminé : tu finis {0} sur {1}.",
                    RankLabel(result.rank, result.rankTo), result.totalPlayers);
  return {};
}

std::string TournamentTexts::TiebreakText(const core::TiebreakInfo& tiebreak,
                                          const std::function<std::string(base::Name)>& nameOf, bool isTournament) {
  // A missing id reaches nameOf as an empty name, so the callback has to cope with one.
  std::string winner = nameOf(tiebreak.WinnerId.value_or("")), loser = nameOf(tiebreak.LoserId.value_or(""));
  std::string reason = TiebreakReason(tiebreak, winner, loser, isTournament);
  return isTournament ? Loc::TOr("tournament.tiebreak.title", "Égalité départagée. {0}", reason)
                      : Loc::TOr("matchend.tiebreak", "Les deux rois sont tombés. {0}", reason);
}

std::string TournamentTexts::TiebreakRulesText() { return Loc::T("tournament.tiebreak.rules"); }

std::string TournamentTexts::FormatCountdown(std::int64_t ms) {
  // Negative times count as zero, and fractions of a second are dropped. 65000 ms gives "1:05",
  // 3660000 ms gives 1 h 1 min, and 90000000 ms, which is 25 hours, gives 1 j 1 h.
  std::int64_t seconds = std::max<std::int64_t>(ms, 0) / 1000, minutes = seconds / 60, hours = minutes / 60;
  if (hours < 1) return base::Format("{0}:{1:D2}", minutes, seconds % 60);
  if (hours < 24) return Loc::TOr("time.h_m", "{0} h {1} min", hours, minutes % 60);
  return Loc::TOr("time.d_h", "{0} j {1} h", hours / 24, hours % 24);
}

}  // namespace match
