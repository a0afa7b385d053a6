#pragma once
// A tournament as somebody is told of it.

#include "server/tournaments/tournament.h"

namespace server {

class Clock;
class Matches;
class Users;

User UserOf(const Entrant& entrant, Users& users);  // bots have no account

class TournamentTelling {
 public:
  TournamentTelling(const Tournament& tournament, const UserId& reader, const Clock& clock)
      : _tournament(tournament), _reader(reader), _clock(clock) {}

  net::TournamentSummaryInfo Summary() const;
  net::TournamentDetailInfo Detail(Matches& games) const;
  net::TournamentLobbyInfo Lobby(const Pairing& match, Users& users) const;
  net::TournamentMatchResultInfo Result(const Pairing& match, const UserId& gameWinnerId, bool wasForfeit) const;
  net::TournamentFinishedInfo End() const;  // with what the reader has earned

 private:
  Pairing Told(Pairing match) const;
  const Pairing* NextMatch() const;
  std::string OutcomeOf(const Pairing& match, const UserId& gameWinnerId) const;

  const Tournament& _tournament;
  UserId _reader;
  const Clock& _clock;
};

}  // namespace server
