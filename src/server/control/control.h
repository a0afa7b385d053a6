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
  explicit Control(const Parts& parts) : _parts(parts) {}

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
    std::string_view name, usage;
    std::string (Control::*run)(const Words&);
  };
  static const Command commands[];

  std::string Help(const Words&);
  std::string Forward(const Words& words);
  std::string Skew(const Words& words);
  std::string Later(const Words& words);
  std::string AddFault(const Words& words);
  std::string ClearFaults(const Words&);
  std::string SpoilPool(const Words& words);
  std::string TellCode(const Words& words);
  std::string SetTokenLife(const Words& words);
  std::string Push(const Words& words);
  std::string CallBot(const Words& words);
  std::string EndMatch(const Words& words);
  std::string StartDuel(const Words& words);
  std::string StartVersus(const Words& words);
  std::string MakePast(const Words& words);
  std::string AddCrowd(const Words& words);
  std::string SetRating(const Words& words);
  std::string CloseSeason(const Words& words);
  std::string Watch(const Words& words);
  std::string OpenStands(const Words& words);
  std::string SetEcho(const Words& words);
  std::string BanPlayer(const Words& words);
  std::string UnbanPlayer(const Words& words);
  std::string BlockDevice(const Words& words);
  std::string UnblockDevices(const Words&);
  std::string Mute(const Words& words);
  std::string TellReports(const Words&);
  std::string TellAppeals(const Words&);
  std::string ModeratePuzzle(const Words& words);
  std::string GivePuzzles(const Words& words);
  std::string EnterSprint(const Words& words);
  std::string Achieve(const Words& words);
  std::string Befriend(const Words& words);
  std::string Rename(const Words& words);
  std::string AdvanceQuests(const Words& words);
  std::string Grant(const Words& words);
  std::string AnnounceTournament(const Words& words);
  std::string EnterTournament(const Words& words);
  std::string LockTournament(const Words& words);
  std::string NameCaster(const Words& words);
  std::string StartTournament(const Words& words);
  std::string AdvanceTournament(const Words& words);
  std::string CancelTournament(const Words& words);
  Tournament& TournamentCalled(const std::string& id, std::string_view status = {}) const;
  std::vector<User> TakePlayers(const Words& words);  // all but "bot"; none of them waits for a match any more
  User UserCalled(const std::string& name) const;

  Parts _parts;
  std::map<std::string, std::string> _codes;  // the last one by address
  std::vector<Clock::Timer> _later;
  PoolFault _poolFault = PoolFault::None;
  int _poolFaults = 0;
};

}  // namespace server
