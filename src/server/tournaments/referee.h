#pragma once
// Runs tournaments: calls players to their matches, starts the games, counts them, and pays in the end.

#include "base/event.h"
#include "server/desk_parts.h"
#include "server/match/matches.h"
#include "server/tournaments/tournament.h"

namespace server {

class Referee {
 public:
  explicit Referee(const DeskParts& parts) : _parts(parts) {}

  void AddBot(Tournament& tournament) const;
  void Begin(Tournament& tournament);  // or calls it off, with fewer than two
  std::optional<std::int64_t> NextDue(const Tournament& tournament) const;
  void DoWhatIsDue(Tournament& tournament);

  // Where a player stands towards the lobby of his match.
  enum class Attendance { Absent, Present, Ready };
  void Attend(Tournament& tournament, Pairing& match, const UserId& userId, Attendance attendance);
  void TellLobby(const Tournament& tournament, const Pairing& match, const UserId& reader) const;
  void Follow(const UserId& watcher, const Tournament& tournament, const Pairing& match);  // to hear of its result

  void GameEnded(Tournament& tournament, const Duel& game, const Outcome& outcome);
  void SettleUnplayed(Tournament& tournament, const UserId& favoured);  // those of bots, and that player's as won
  void TellEnd(Tournament& tournament, Entrant& entrant) const;         // once, when he is there to hear it

  base::Event<const UserId&, int /*rank*/, int /*entrants*/> paid;

 private:
  void Call(Tournament& tournament, const std::vector<std::string>& matchIds);
  void StartGame(Tournament& tournament, Pairing& match);
  void CloseLobby(Tournament& tournament, Pairing& match);
  void TossCoin(Tournament& tournament, Pairing& match);
  void Count(Tournament& tournament, Pairing& match, const Outcome& outcome, int turns);
  void Conclude(Tournament& tournament, std::string matchId, const Outcome& outcome);
  template <class Message = net::TournamentLobbyState>
  void TellLobby(const Tournament& tournament, const Pairing& match) const;
  void Pay(const Tournament& tournament, const UserId& userId);

  DeskParts _parts;
  std::map<UserId, std::pair<std::string, std::string>> _followed;  // tournament and match
};

}  // namespace server
