/*
 * Works out what a finished tournament game tells its player or spectator, and where the menu
 * button leads afterwards. Each question first reads the tournament id from the game state, and an
 * empty id ends it there. A spectator's text comes from the score in the current lobby, a player's
 * from the last result, provided that it belongs to this match. The button then either goes to the
 * next lobby or leaves a pending tournament id behind.
 */
#include "match/tournament/tournament_outcome.h"

#include "engine/text/rich_text.h"
#include "match/orchestration/match_session.h"
#include "match/tournament/tournament_client.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using ui::Loc;

// A null state and a state without a tournament both give an empty name, so a non-empty id also
// proves that the state may be dereferenced.
Name TournamentIdOf(const GameState* state) { return state ? state->TournamentId.value_or(Name()) : Name(); }
std::string MatchIdOf(const GameState& state) { return state.TournamentMatchId.value_or(Name()).String(); }

TournamentOutcome OutcomeForSpectator() {
  TournamentOutcome outcome{.menuLabel = Loc::TOr("tournament.gameover.back_to_tournament", "Retour au tournoi")};
  // Without a lobby, or in a match of one game, there is no running score, and the text stays
  // empty.
  if (auto lobby = TournamentClient::CurrentGameMatch(); lobby && lobby->match.bo > 1)
    outcome.text = Loc::TOr("tournament.gameover.spectator_bo", "BO{0} : {1} - {2}", lobby->match.bo,
                            lobby->match.score1, lobby->match.score2);
  return outcome;
}

TournamentOutcome OutcomeForPlayer(const GameState& state) {
  TournamentClient::Result result = TournamentClient::LastResult();
  // The last result can belong to another match, which counts as having none. The waiting text
  // goes out without a menu label.
  if (!result || result->match.matchId != MatchIdOf(state))
    return {.text = Loc::TOr("tournament.gameover.waiting", "Résultat du tournoi en cours de calcul...")};
  return {TournamentClient::OutcomeText(*result),
          SeriesContinues(*result) ? Loc::TOr("tournament.gameover.back_to_lobby", "Lobby de la game suivante")
                                   : Loc::TOr("tournament.gameover.view_tournament", "Voir le tournoi")};
}

}  // namespace

std::string NameOfSide(const MatchSession& match, Name playerId) {
  if (playerId == match.LocalPlayerId())
    return match.LocalUsername.empty() ? Loc::T("code.gamehud.joueur_1") : match.LocalUsername;
  return match.OpponentUsername.empty() ? Loc::T("code.gamehud.joueur_2") : match.OpponentUsername;
}

std::string TournamentScoreSuffix(const GameState& state, Name playerId) {
  TournamentClient::Lobby lobby = TournamentClient::CurrentGameMatch();
  if (!lobby || lobby->match.bo <= 1 || !TournamentIdOf(&state)) return {};
  const TournamentMatchInfo& series = lobby->match;
  // Only a differing match id rules the series out; a state that carries no match id is accepted.
  if (std::string matchId = MatchIdOf(state); !matchId.empty() && matchId != series.matchId) return {};
  // -1 stands for a player on neither side, because 0 is a real score and is shown.
  int score = playerId.Text() == series.p1 ? series.score1 : playerId.Text() == series.p2 ? series.score2 : -1;
  return score < 0 ? "" : base::Format("  <color=#F5C765><b>{0}</b></color>", score);
}

std::optional<TournamentOutcome> TournamentOutcomeOf(const MatchSession& match) {
  if (!TournamentIdOf(match.CurrentState())) return std::nullopt;
  TournamentOutcome outcome = match.IsLiveSpectator() ? OutcomeForSpectator() : OutcomeForPlayer(*match.CurrentState());
  // Escaped once for both branches, since the texts can contain names that come from the server.
  outcome.text = engine::EscapeRich(outcome.text);
  return outcome;
}

bool HandleTournamentMenuClick(const MatchSession& match) {
  Name tournamentId = TournamentIdOf(match.CurrentState());
  if (!tournamentId) return false;
  TournamentClient::Result result = TournamentClient::LastResult();
  TournamentClient::Lobby next = TournamentClient::ActiveLobby();
  // The lobby must be of the match just played; an active lobby of another match does not count as
  // the next game.
  bool goesOn = !match.IsLiveSpectator() && result && SeriesContinues(*result) && next &&
                next->match.matchId == MatchIdOf(*match.CurrentState());
  // If going there fails, the click falls through to opening the tournament.
  if (goesOn && TournamentClient::GoToMatch(next)) return true;
  TournamentClient::PendingOpenTournamentId = tournamentId.String();
  return false;
}

}  // namespace match
