#pragma once
// Announces tournaments by the calendar, keeps them, and answers who asks for them, registers or comes to a match.

#include "server/desk_parts.h"
#include "server/tournaments/referee.h"

namespace server {

struct TournamentPlan;

class TournamentDesk {
 public:
  explicit TournamentDesk(const DeskParts& parts);

  void GoOn();                        // with what the store holds of the server's last run
  void Withdraw(const UserId& userId);  // from any lobby: he is gone, or plays elsewhere
  bool IsCaster(const UserId& userId, const std::string& tournamentId);

  // For developers. Whoever changes a tournament has it kept.
  Tournament* Find(const std::string& id);
  Tournament& Announce(const TournamentPlan& plan, std::int64_t opensAt, std::int64_t startAt);
  void Enter(Tournament& tournament, const User& user);
  void Keep(Tournament& tournament);  // after all that is due has happened
  Referee referee;

 private:
  struct Registration;
  struct LobbyRequest;
  struct Guesses {
    int wrong = 0;
    std::int64_t lockedUntil = 0;
  };

  void FollowCalendar();
  void ForgetOldOnes();
  void List(const UserId& sender);
  void Describe(const UserId& sender, const std::string& id);
  void Register(const UserId& sender, const Registration& ask);
  std::string ChangeRegistration(const UserId& sender, Tournament& tournament, const Registration& ask);  // why not
  std::string CheckPassword(const UserId& sender, const Tournament& tournament, const std::string& password);
  const Tournament* FindOverlap(const UserId& userId, const Tournament& wanted) const;
  std::string VisitLobby(const UserId& sender, const LobbyRequest& ask);  // why not

  DeskParts _parts;
  std::map<std::string, Tournament> _tournaments;  // by id
  std::map<std::string, Clock::Timer> _timers;
  std::map<UserId, Guesses> _guesses;
};

}  // namespace server
