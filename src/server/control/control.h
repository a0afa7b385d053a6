#pragma once
// Makes things happen on demand, for developers and tests. A command is a line of words; "help" lists them. What it
// does goes the way of the real event.

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "server/clock.h"
#include "server/players/user.h"

namespace server {

class AchievementBook;
class Actions;
class CommunityDesk;
class SprintBoard;
class Connections;
class FriendsDesk;
class LadderDesk;
class MatchDesk;
class Matches;
class ModerationDesk;
class TournamentDesk;
class UserPool;
class Users;
class WaitingRoom;
class WatchDesk;
struct Data;
struct Tournament;

class Control {
 public:
  struct Parts {
    const Actions& actions;
    Clock& clock;
    Connections& connections;
    Users& users;
    UserPool& pool;
    Matches& matches;
    MatchDesk& matchDesk;
    WatchDesk& watchDesk;
    WaitingRoom& waitingRoom;
    FriendsDesk& friendsDesk;
    ModerationDesk& moderationDesk;
    TournamentDesk& tournamentDesk;
    const Data& data;
  };
  explicit Control(const Parts& parts);

  std::string Do(std::string_view line);  // "ok", what was asked for, or what is wrong

  SprintBoard* sprintBoard = nullptr;
  AchievementBook* achievements = nullptr;
  LadderDesk* ladderDesk = nullptr;
  CommunityDesk* communityDesk = nullptr;

  void KeepCode(const std::string& email, const std::string& code) { _codes[email] = code; }
  std::function<void(const UserId& player, int duels, const std::vector<UserId>& rivals)> makePast;
  enum class PoolFault { None, Silent, Empty, Broken };
  PoolFault TakePoolFault();

 private:
  // The words behind the command; those that may be missing are empty then.
  class Words;
  struct Command {
    std::string_view name, usage;  // words in brackets may be missing
    std::function<std::string(const Words&)> run;
  };
  template <class Act>
  void On(std::string_view name, std::string_view usage, Act act);  // which may have an answer
  void AddTimeAndFaults();
  void AddMatches();
  void AddPlayers();
  void AddTournaments();

  Tournament& TournamentCalled(const std::string& id, std::string_view status = {}) const;
  std::vector<User> TakePlayers(const Words& words);  // all but "bot"; none of them waits for a match any more
  User UserCalled(const std::string& name) const;

  Parts _parts;
  std::vector<Command> _commands;
  std::map<std::string, std::string> _codes;  // the last one by address
  std::vector<Clock::Timer> _later;
  PoolFault _poolFault = PoolFault::None;
  int _poolFaults = 0;
};

}  // namespace server
