/*
 * Answers questions about tournament records without changing them: which text to show, which side
 * a user is on, and whether a series goes on. Texts go through one picker that prefers the
 * player's language. The side helpers all test the first player's id, so that a user's data and
 * score come from the same side. A lobby record can also be put together from a tournament's
 * detail and one of its matches, for code that expects a lobby.
 */
#include "match/tournament/tournament_records.h"

#include <algorithm>

#include "match/tournament/tournament_client.h"
#include "ui/loc/loc.h"

namespace match {

std::string DisplayName(const TournamentSummaryInfo& summary) {
  return TournamentTexts::PickText(summary.name, summary.nameI18n);
}

std::string DisplayName(const TournamentLobbyInfo& lobby) {
  return TournamentTexts::PickText(lobby.tournamentName, lobby.tournamentNameI18n);
}

std::string DisplayName(const TournamentMatchResultInfo& result) {
  return TournamentTexts::PickText(result.tournamentName, result.tournamentNameI18n);
}

std::string DisplayName(const TournamentFinishedInfo& finished) {
  return TournamentTexts::PickText(finished.name, finished.nameI18n);
}

std::string DisplayDescription(const TournamentSummaryInfo& summary) {
  return TournamentTexts::PickText(summary.description, summary.descriptionI18n);
}

std::optional<std::string> HighlightText(const TournamentSummaryInfo& summary) {
  const net::Translations& texts = summary.highlightTextI18n;
  if (texts.empty()) return std::nullopt;
  // The highlight has no separate source text, so the French entry serves as the fallback. With
  // translations but neither French nor the player's language, the result is an empty string, not
  // nullopt.
  return TournamentTexts::PickText(texts.contains("fr") ? texts.at("fr") : "", texts);
}

bool RegistrationPending(const TournamentSummaryInfo& summary) {
  // Compared with the server's clock, so a wrong clock on the device does not shift the opening.
  return summary.status == "registration" && TournamentClient::ServerNowMs() < summary.registrationOpensAt;
}

std::string Pseudo(const TournamentDetailInfo& detail, const std::string& userId) {
  // "BYE" takes the place of an opponent's id and is looked up in no list. An empty id gives an
  // empty text, while an unknown player or one without a pseudo gives "?".
  if (userId == "BYE") return ui::Loc::TOr("tournament.bye", "exemption");
  if (userId.empty()) return {};
  auto player = std::ranges::find(detail.players, userId, &net::TournamentPlayerInfo::userId);
  return player == detail.players.end() || player->pseudo.empty() ? "?" : player->pseudo;
}

// --- sides ------------------------------------------------------------------------------------------------------

const TournamentLobbyPlayerInfo& Me(const TournamentLobbyInfo& lobby, const std::string& userId) {
  return lobby.p1.userId == userId ? lobby.p1 : lobby.p2;
}

const TournamentLobbyPlayerInfo& Opponent(const TournamentLobbyInfo& lobby, const std::string& userId) {
  return lobby.p1.userId == userId ? lobby.p2 : lobby.p1;
}

int MyScore(const TournamentLobbyInfo& lobby, const std::string& userId) {
  return lobby.p1.userId == userId ? lobby.match.score1 : lobby.match.score2;
}

int OpponentScore(const TournamentLobbyInfo& lobby, const std::string& userId) {
  return lobby.p1.userId == userId ? lobby.match.score2 : lobby.match.score1;
}

std::string StageLabel(const TournamentLobbyInfo& lobby) {
  const TournamentMatchInfo& match = lobby.match;
  return TournamentTexts::StageLabel(match.stage, match.round, match.group, lobby.upperRounds, lobby.lowerRounds);
}

bool SeriesContinues(const TournamentMatchResultInfo& result) {
  // These three outcomes end a game but not the match; every other outcome, an unknown one
  // included, counts as the end of the series.
  return result.outcome == "gameWon" || result.outcome == "gameLost" || result.outcome == "gameDraw";
}

int MyScore(const TournamentMatchResultInfo& result) {
  // The result itself says which side is the player's, so no user id is needed here, unlike with a
  // lobby.
  return result.youAreP1 ? result.match.score1 : result.match.score2;
}

int OpponentScore(const TournamentMatchResultInfo& result) {
  return result.youAreP1 ? result.match.score2 : result.match.score1;
}

TournamentLobbyInfo LobbyFromDetail(const TournamentDetailInfo& detail, const TournamentMatchInfo& match,
                                    const std::string& userId) {
  // Builds one side from its id and the match's flags. Wins and losses are filled in only if the
  // id is in the Swiss standings; elsewhere they keep their defaults.
  auto side = [&](const std::string& id, bool present, bool ready) {
    TournamentLobbyPlayerInfo player{.userId = id, .pseudo = Pseudo(detail, id), .present = present, .ready = ready};
    const auto& standings = net::OrEmpty(detail.swissStandings);
    if (auto own = std::ranges::find(standings, id, &net::SwissStandingInfo::userId); own != standings.end()) {
      player.wins = own->wins;
      player.losses = own->losses;
    }
    return player;
  };
  const TournamentSummaryInfo& summary = detail.summary;
  // Rounds of the bracket come from the detail, the other settings from its summary, and the match
  // is copied in whole.
  return {.tournamentId = summary.tournamentId,
          .tournamentName = summary.name,
          .tournamentNameI18n = summary.nameI18n,
          .format = summary.format,
          .match = match,
          .p1 = side(match.p1, match.present1, match.ready1),
          .p2 = side(match.p2, match.present2, match.ready2),
          .upperRounds = detail.upperRounds,
          .lowerRounds = detail.lowerRounds,
          .swissRounds = summary.swissRounds,
          .turnDurationSec = summary.turnDurationSec,
          .serverNow = summary.serverNow,
          .you = userId};
}

}  // namespace match
