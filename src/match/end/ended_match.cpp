/*
 * Turns a match into the words and choices shown once it is over: its kind, the names, the reason
 * it ended and the lobby to go back to. The functions keep nothing themselves and read the session
 * at each call. Those that ask it for its state also have an answer for a session without one.
 */
#include "match/end/ended_match.h"

#include "core/report/match_report_recorder.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/shown_name.h"
#include "match/tournament/tournament_client.h"
#include "match/tournament/tournament_outcome.h"
#include "ui/loc/loc.h"

namespace match {

using ui::Loc;

// The first test that holds decides, so their order counts: a tournament game is called that even
// if it is a bot duel too. An online match without a state is a bot duel or else ranked.
std::string MatchTypeLabel(const MatchSession& match) {
  if (!match.IsOnlineMode()) return Loc::TOr("matchend.type.solo", "Partie solo");
  const GameState* state = match.CurrentState();
  if (state && state->TournamentId.value_or(Name())) return Loc::TOr("matchend.type.tournament", "Tournoi");
  if (match.IsOnDemandBotDuel()) return Loc::TOr("matchend.type.bot", "Contre un bot");
  if (state && state->MatchType == core::MatchType::Friendly)
    return Loc::TOr("matchend.type.friendly", "Partie amicale");
  return Loc::TOr("matchend.type.ranked", "Classé 1v1");
}

std::string PlayerName(const MatchSession& match, Name playerId) {
  if (const GameState* state = match.CurrentState())
    for (const core::Player& player : state->Players)
      if (player.Id == playerId && player.Name) return ShownName(match, player.Name);
  // Reached without a state, for an unknown id and for a player without a name.
  return NameOfSide(match, playerId);
}

// Takes the first player with a different id, and gives an empty name if there is none.
Name OtherPlayer(const GameState& state, Name playerId) {
  for (const core::Player& player : state.Players)
    if (player.Id != playerId) return player.Id;
  return {};
}

std::string MatchSubtitle(const MatchSession& match) {
  const GameState* state = match.CurrentState();
  if (!state) return {};
  std::string turns = ui::LocFormat::Plural(state->TurnNumber, "matchend.turns");
  std::string other = PlayerName(match, OtherPlayer(*state, match.LocalPlayerId()));
  if (!match.IsLiveSpectator())
    return Loc::TOr("matchend.subtitle", "{0} · contre {1} · {2}", turns, other, MatchTypeLabel(match));
  // A spectator is neither side, so both names appear instead of just the opponent's.
  return Loc::TOr("matchend.subtitle_spectator", "{0} · {1} contre {2}", turns,
                  PlayerName(match, match.LocalPlayerId()), other);
}

std::string ForfeitText(const std::string& loser) {
  return loser.empty() ? Loc::TOr("matchend.forfeit_own", "Tu as perdu par forfait")
                       : Loc::TOr("matchend.forfeit", "{0} a perdu par forfait", loser);
}

std::string TieText(const GameState& end, const std::optional<core::TiebreakInfo>& tiebreak,
                    const std::function<std::string(Name)>& nameOf) {
  bool isTournament = !end.TournamentId.value_or(Name()).Empty();
  if (tiebreak) return TournamentClient::TiebreakText(*tiebreak, nameOf, isTournament);
  return Loc::TOr("matchend.both_kings", "Les deux rois sont tombés au tour {0}", end.TurnNumber);
}

std::string WhyItEnded(GameManager& game) {
  const GameState* state = game.CurrentState();
  if (!state) return {};
  // A forfeit is told before any tie. The empty name picks the text in the second person; a
  // spectator never gets that one, even where the loser has the local id.
  if (Name loser = game.ending().ForfeiterId())
    return ForfeitText(!game.IsLiveSpectator() && loser == game.LocalPlayerId() ? "" : PlayerName(game, loser));
  std::optional<core::TiebreakInfo> tiebreak;
  if (game.LastTurnResult) tiebreak = game.LastTurnResult->Tiebreak;
  if (!tiebreak && !state->IsDraw) return {};
  return TieText(*state, tiebreak, [&](Name playerId) { return PlayerName(game, playerId); });
}

// A bot duel can carry the type Ranked as well, so the type alone does not make a match rated.
bool IsRatedMatch(const MatchSession& match) {
  return match.CurrentState() && match.CurrentState()->MatchType == core::MatchType::Ranked && match.IsOnlineMode() &&
         !match.IsOnDemandBotDuel();
}

std::string_view LobbyAfter(const MatchSession& match) {
  if (match.IsTDMultiplayerMode()) return "td_multi";
  const GameState* state = match.CurrentState();
  bool wasSearched = state && state->MatchType == core::MatchType::Ranked;  // a bot comes to the lonely
  // A bot duel of type Ranked passes this line, so IsOnlineDuel decides about its lobby.
  if (match.IsOnDemandBotDuel() && !wasSearched) return "duel_bot";
  return match.IsOnlineDuel() ? "duel" : "";
}

std::string WayBackLabel(const MatchSession& match) {
  return LobbyAfter(match).empty() ? Loc::TOr("gameover.back_to_menu", "RETOUR AU MENU")
                                   : Loc::TOr("matchend.back_to_lobby", "RETOUR AU LOBBY");
}

// The report stays the recorder's own; null means that it has none or that its report is of
// another game.
const core::MatchReport* RecordedReport(const MatchSession& match) {
  const core::MatchReport* report = core::MatchReportRecorder::Current();
  return report && match.IsCurrentGame(report->GameId) ? report : nullptr;
}

}  // namespace match
