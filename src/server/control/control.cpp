#include "server/control/control.h"

#include <stdexcept>

#include "base/json.h"
#include "base/text.h"
#include "server/achievements/achievement_book.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/ladder/ladder_desk.h"
#include "server/match/match_desk.h"
#include "server/match/watch_desk.h"
#include "server/players/account_messages.h"
#include "server/players/growth.h"
#include "server/players/users.h"
#include "server/pool/user_pool.h"
#include "server/puzzles/community_desk.h"
#include "server/quests/quest_book.h"
#include "server/shop/goods.h"
#include "server/social/friends_desk.h"
#include "server/social/moderation_desk.h"
#include "server/sprint/sprint_board.h"
#include "server/tournaments/tournament_desk.h"

namespace server {
namespace {

struct Mistake : std::runtime_error {
  using std::runtime_error::runtime_error;
};

}  // namespace

class Control::Words {
 public:
  explicit Words(std::string_view line) {
    for (std::string_view word : base::Split(line, " "))
      if (!word.empty()) _words.emplace_back(word);
  }
  std::size_t Count() const { return _words.size(); }
  const std::string& operator[](std::size_t index) const {
    static const std::string none;
    return index < _words.size() ? _words[index] : none;
  }
  std::string From(std::size_t index) const {
    return index < _words.size() ? base::Join(std::span(_words).subspan(index), " ") : "";
  }
  int Number(std::size_t index, int otherwise = 0) const {
    if (index >= _words.size()) return otherwise;
    auto number = base::ParseNumber<int>(_words[index]);
    if (!number) throw Mistake("\"" + _words[index] + "\" is no number");
    return *number;
  }

 private:
  std::vector<std::string> _words;
};

const Control::Command Control::commands[] = {
    {"help", "", &Control::Help},
    {"forward", "MILLISECONDS", &Control::Forward},
    {"skew", "MILLISECONDS", &Control::Skew},
    {"in", "MILLISECONDS COMMAND...", &Control::Later},
    {"fault", "PLAYER|* MESSAGE|* KIND [COUNT] [AMOUNT] [TEXT...]", &Control::AddFault},
    {"nofaults", "", &Control::ClearFaults},
    {"pool", "silent|empty|broken [COUNT]", &Control::SpoilPool},
    {"code", "EMAIL", &Control::TellCode},
    {"tokens", "SECONDS", &Control::SetTokenLife},
    {"push", "PLAYER MESSAGE...", &Control::Push},
    {"bot", "PLAYER", &Control::CallBot},
    {"end", "PLAYER win|loss|draw", &Control::EndMatch},
    {"duel", "PLAYER PLAYER|bot", &Control::StartDuel},
    {"versus", "PLAYER PLAYER|bot [PLAYER|bot] [PLAYER|bot]", &Control::StartVersus},
    {"past", "PLAYER DUELS RIVAL|bot...", &Control::MakePast},
    {"crowd", "COUNT", &Control::AddCrowd},
    {"rating", "PLAYER RATING", &Control::SetRating},
    {"season-close", "[SECONDS_TO_THE_NEXT]", &Control::CloseSeason},
    {"watch", "WATCHER PLAYER [caster]", &Control::Watch},
    {"stands", "open|closed", &Control::OpenStands},
    {"tournament", "PLAN [SECONDS_TO_START]", &Control::AnnounceTournament},
    {"tournament-enter", "TOURNAMENT PLAYER|bot [COUNT]", &Control::EnterTournament},
    {"tournament-password", "TOURNAMENT PASSWORD...", &Control::LockTournament},
    {"tournament-caster", "TOURNAMENT PLAYER", &Control::NameCaster},
    {"tournament-start", "TOURNAMENT", &Control::StartTournament},
    {"tournament-advance", "TOURNAMENT [ROUNDS] [WINNER]", &Control::AdvanceTournament},
    {"tournament-cancel", "TOURNAMENT", &Control::CancelTournament},
    {"echo", "on|off", &Control::SetEcho},
    {"ban", "PLAYER DATE|permanent [REASON...]", &Control::BanPlayer},
    {"unban", "PLAYER", &Control::UnbanPlayer},
    {"block", "PLAYER DATE|permanent [REASON...]", &Control::BlockDevice},
    {"unblock", "", &Control::UnblockDevices},
    {"mute", "PLAYER on|off", &Control::Mute},
    {"reports", "", &Control::TellReports},
    {"appeals", "", &Control::TellAppeals},
    {"puzzle", "ID reject|withdraw|restore|reset [REASON...]", &Control::ModeratePuzzle},
    {"puzzles", "PLAYER COUNT", &Control::GivePuzzles},
    {"sprint", "PLAYER SCORE", &Control::EnterSprint},
    {"achieve", "PLAYER ACHIEVEMENT[=TOTAL]...", &Control::Achieve},
    {"friends", "PLAYER PLAYER", &Control::Befriend},
    {"rename", "PLAYER NAME", &Control::Rename},
    {"grant", "PLAYER gold|diamonds|xp|champion|item|chest AMOUNT|ID", &Control::Grant},
    {"quest", "PLAYER CONDITION TIMES", &Control::AdvanceQuests},
};

std::string Control::Do(std::string_view line) {
  line = base::Trim(line);
  if (line.empty() || line.starts_with('#')) return "";
  std::string_view name = line.substr(0, line.find(' '));
  auto command = std::ranges::find(commands, name, &Command::name);
  if (command == std::end(commands)) return "there is no command \"" + std::string(name) + "\"; try help";
  Words words(line.substr(name.size()));
  std::size_t wanted = 0;  // words in brackets may be missing
  for (std::string_view word : base::Split(command->usage, " ")) wanted += !word.empty() && word[0] != '[';
  if (words.Count() < wanted) return "usage: " + std::string(name) + " " + std::string(command->usage);
  try {
    std::string answer = (this->*command->run)(words);
    return answer.empty() ? "ok" : answer;
  } catch (const Mistake& mistake) {
    return mistake.what();
  }
}

std::string Control::Help(const Words&) {
  return base::Join(commands, "\n", [](const Command& command) {
    return std::string(command.name) + " " + std::string(command.usage);
  });
}

// --- time and faults --------------------------------------------------------------------------------

std::string Control::Forward(const Words& words) {
  _parts.clock.Move(std::max(words.Number(0), 0));
  return "";
}

std::string Control::Skew(const Words& words) {
  _parts.clock.skew = words.Number(0);
  return "";
}

std::string Control::Later(const Words& words) {
  _later.push_back(_parts.clock.In(words.Number(0), [this, line = words.From(1)] { Do(line); }));
  return "";
}

std::string Control::AddFault(const Words& words) {
  auto kind = base::ValueOf(base::typeOf<FaultKind>, words[2]);
  if (!kind) throw Mistake("there is no fault \"" + words[2] + "\"");
  _parts.connections.faults.Add({.userId = words[0] == "*" ? "" : UserCalled(words[0]).id,
                                 .type = words[1] == "*" ? "" : words[1],
                                 .kind = static_cast<FaultKind>(*kind),
                                 .amount = words.Number(4),
                                 .text = words.From(5),
                                 .count = words.Number(3, 1)});
  return "";
}

std::string Control::ClearFaults(const Words&) {
  _parts.connections.faults.Clear();
  _poolFaults = 0;
  return "";
}

std::string Control::SpoilPool(const Words& words) {
  _poolFault = words[0] == "empty" ? PoolFault::Empty : words[0] == "broken" ? PoolFault::Broken : PoolFault::Silent;
  _poolFaults = words.Number(1, 1);
  return "";
}

Control::PoolFault Control::TakePoolFault() {
  if (_poolFaults == 0) return PoolFault::None;
  --_poolFaults;
  return _poolFault;
}

std::string Control::TellCode(const Words& words) {
  auto found = _codes.find(words[0]);
  if (found == _codes.end()) throw Mistake("no code was sent there");
  return found->second;
}

std::string Control::SetTokenLife(const Words& words) {
  _parts.pool.tokenSeconds = words.Number(0);
  return "";
}

std::string Control::Push(const Words& words) {
  _parts.connections.Send(UserCalled(words[0]).id, net::Letter("", words.From(1)));
  return "";
}

// --- matches ----------------------------------------------------------------------------------------

std::string Control::CallBot(const Words& words) {
  if (!_parts.waitingRoom.CallBot(UserCalled(words[0]).id)) throw Mistake("the player isn't waiting for a match");
  return "";
}

std::string Control::EndMatch(const Words& words) {
  auto place = _parts.matches.FindRunning(UserCalled(words[0]).id);
  if (!place) throw Mistake("the player is in no match");
  place.match->Decide(*place.seat, words[1]);
  return "";
}

std::vector<User> Control::TakePlayers(const Words& words) {
  std::vector<User> players;
  for (std::size_t i = 0; i < words.Count(); ++i) {
    if (i > 0 && words[i] == "bot") continue;
    User player = UserCalled(words[i]);
    bool isSeated = std::ranges::find(players, player.id, &User::id) != players.end();
    if (isSeated || _parts.matches.IsPlaying(player.id)) throw Mistake(words[i] + " is in a match");
    players.push_back(std::move(player));
  }
  return players;
}

std::string Control::StartDuel(const Words& words) {
  if (words.Count() > 2) throw Mistake("a duel is for two");
  _parts.matches.Start(TakePlayers(words), {});
  return "";
}

std::string Control::StartVersus(const Words& words) {
  if (words.Count() > 4) throw Mistake("four can play at most");
  std::vector<User> players = TakePlayers(words);
  _parts.matches.StartVersus(players, static_cast<int>(words.Count() - players.size()), _parts.data.rules.turnSeconds);
  return "";
}

std::string Control::MakePast(const Words& words) {
  UserId player = UserCalled(words[0]).id;
  std::vector<UserId> rivals;
  for (std::size_t i = 2; i < words.Count(); ++i) rivals.push_back(words[i] == "bot" ? "" : UserCalled(words[i]).id);
  if (std::ranges::count(rivals, player)) throw Mistake("nobody is their own rival");
  makePast(player, words.Number(1), rivals);
  return "";
}

std::string Control::AddCrowd(const Words& words) {
  ladderDesk->AddCrowd(words.Number(0));
  return "";
}

// With one win for who has no ranked match: that puts him on the ladder.
std::string Control::SetRating(const Words& words) {
  User user = UserCalled(words[0]);
  user.eloRating = std::max(words.Number(1), 1);
  if (user.rankedWins + user.rankedDraws + user.rankedLosses == 0) CountRanked(user, 1);
  _parts.users.Save(user);
  return "";
}

std::string Control::CloseSeason(const Words& words) {
  ladderDesk->seasons.Close(std::int64_t{1000} * std::max(words.Number(0), 0));
  return "";
}

std::string Control::Watch(const Words& words) {
  Audience::Role role = words[2] == "caster" ? Audience::Role::Caster : Audience::Role::Watcher;
  return _parts.watchDesk.Admit(UserCalled(words[0]).id, UserCalled(words[1]).id, role);
}

std::string Control::OpenStands(const Words& words) {
  _parts.watchDesk.isOpenToAll = words[0] == "open";
  return "";
}

std::string Control::SetEcho(const Words& words) {
  _parts.matchDesk.botsEcho = words[0] == "on";
  return "";
}

// --- players ----------------------------------------------------------------------------------------

std::string Control::BanPlayer(const Words& words) {
  User user = UserCalled(words[0]);
  user.ban = {.reason = words.From(2), .until = words[1]};
  _parts.users.Save(user);
  _parts.connections.Send(user.id, net::AccountBanned{user.ban->reason, user.ban->until});
  return "";
}

std::string Control::UnbanPlayer(const Words& words) {
  User user = UserCalled(words[0]);
  user.ban.reset();
  _parts.users.Save(user);
  return "";
}

std::string Control::BlockDevice(const Words& words) {
  UserId userId = UserCalled(words[0]).id;
  std::string device = _parts.connections.DeviceOf(userId);
  if (device.empty()) throw Mistake("the player is on no device that is known");
  _parts.moderationDesk.Block(device, {.reason = words.From(2), .until = words[1]});
  if (auto ban = _parts.moderationDesk.BanOf(userId)) _parts.connections.Send(userId, *ban);
  return "";
}

std::string Control::UnblockDevices(const Words&) {
  _parts.moderationDesk.UnblockAll();
  return "";
}

std::string Control::Mute(const Words& words) {
  User user = UserCalled(words[0]);
  user.isMuted = words[1] == "on";
  _parts.users.Save(user);
  return "";
}

std::string Control::ModeratePuzzle(const Words& words) {
  return communityDesk->Moderate(words[0], words[1], words.From(2)) ? "" : "that cannot be done with this puzzle";
}

std::string Control::GivePuzzles(const Words& words) {
  communityDesk->GivePuzzles(UserCalled(words[0]), words.Number(1));
  return "";
}

std::string Control::Achieve(const Words& words) {
  UserId player = UserCalled(words[0]).id;
  for (std::size_t i = 1; i < words.Count(); ++i) {
    std::vector<std::string_view> sides = base::Split(words[i], "=");
    const core::AchievementDef* def = core::AchievementCatalog::Find(sides[0]);
    if (!def) throw Mistake("there is no achievement \"" + std::string(sides[0]) + "\"");
    achievements->Raise(player, def->Stat, base::ParseNumber<int>(sides.back()).value_or(def->Levels[0].Threshold));
  }
  return "";
}

std::string Control::TellReports(const Words&) { return _parts.moderationDesk.Reports(); }

std::string Control::TellAppeals(const Words&) { return _parts.moderationDesk.Appeals(); }

std::string Control::EnterSprint(const Words& words) {
  sprintBoard->Enter(UserCalled(words[0]).id, words.Number(1), _parts.clock.Now());
  return "";
}

std::string Control::Befriend(const Words& words) {
  UserId one = UserCalled(words[0]).id, other = UserCalled(words[1]).id;
  if (one == other) throw Mistake("that takes two players");
  _parts.friendsDesk.Befriend(one, other);
  return "";
}

std::string Control::Rename(const Words& words) {
  User user = UserCalled(words[0]);
  if (!_parts.users.IsFree(words[1], user.id)) throw Mistake("the name is taken");
  _parts.users.Rename(user, words[1]);
  user.wasRenamed = !_parts.connections.IsOnline(user.id);
  _parts.users.Save(user);
  _parts.connections.Send(user.id, net::UsernameChanged{user.username});
  return "";
}

std::string Control::AdvanceQuests(const Words& words) {
  User user = UserCalled(words[0]);
  QuestBook book(user, _parts.data.quests, _parts.clock.Now());
  book.Advance({{words[1], words.Number(2)}});
  _parts.users.Save(user);
  _parts.connections.Send(user.id, net::QuestsResult{book.List()});
  return "";
}

std::string Control::Grant(const Words& words) {
  User user = UserCalled(words[0]);
  const std::string& what = words[1];
  const Economy& economy = _parts.data.economy;
  std::vector<net::LevelRewardInfo> levels;
  if (what == "gold") user.gold += words.Number(2);
  else if (what == "diamonds") user.diamonds += words.Number(2);
  else if (what == "champion") user.unlockedPawns.push_back(words[2]);
  else if (what == "item") user.unlockedItems.push_back(words[2]);
  else if (what == "chest") GiveChest(user, words[2], "admin");
  else if (what == "xp") levels = GainXp(user, words.Number(2), economy);
  else throw Mistake("\"" + what + "\" cannot be granted");
  _parts.users.Save(user);

  if (what == "xp") _parts.connections.Send(user.id, XpMessage(user, words.Number(2), "control", economy));
  if (!levels.empty()) _parts.connections.Send(user.id, LevelUpMessage(user, levels));
  if (what == "gold" || what == "diamonds")
    _parts.connections.Send(user.id, net::CurrencyResult{user.gold, user.diamonds});
  if (what == "chest") _parts.connections.Send(user.id, net::ChestList{user.chests});
  if (what == "champion" || what == "item")
    _parts.connections.Send(user.id, InventoryOf(user, _parts.data.shop.commonItems));
  return "";
}

// --- tournaments ------------------------------------------------------------------------------------

std::string Control::AnnounceTournament(const Words& words) {
  const std::vector<TournamentPlan>& plans = _parts.data.tournaments.plans;
  auto plan = std::ranges::find(plans, words[0], &TournamentPlan::id);
  if (plan == plans.end()) throw Mistake("the plans are " + base::Join(plans, ", ", &TournamentPlan::id));
  std::int64_t now = _parts.clock.Now();
  return _parts.tournamentDesk.Announce(*plan, now, now + std::int64_t{words.Number(1, 600)} * 1000).Id();
}

std::string Control::EnterTournament(const Words& words) {
  TournamentDesk& desk = _parts.tournamentDesk;
  Tournament& tournament = TournamentCalled(words[0], "registration");
  if (tournament.IsFull()) throw Mistake("it is full");
  if (words[1] == "bot") {
    for (int left = words.Number(2, 1); left > 0 && !tournament.IsFull(); --left) desk.referee.AddBot(tournament);
  } else if (User user = UserCalled(words[1]); !tournament.Find(user.id)) {
    desk.Enter(tournament, user);
  }
  desk.Keep(tournament);
  return "";
}

std::string Control::LockTournament(const Words& words) {
  constexpr int rounds = 10'000;  // it is shared by many and lasts for hours; checking it must not stall the server
  Tournament& tournament = TournamentCalled(words[0], "registration");
  tournament.password = PasswordHash::Of(words.From(1), rounds);
  _parts.tournamentDesk.Keep(tournament);
  return "";
}

std::string Control::NameCaster(const Words& words) {
  Tournament& tournament = TournamentCalled(words[0]);
  tournament.casters.push_back(UserCalled(words[1]).id);
  _parts.tournamentDesk.Keep(tournament);
  return "";
}

std::string Control::StartTournament(const Words& words) {
  Tournament& tournament = TournamentCalled(words[0], "registration");
  tournament.terms.startAt = _parts.clock.Now();
  _parts.tournamentDesk.Keep(tournament);
  return "";
}

// Matches between bots end at once; so do those of the winner, unless he has begun to play.
std::string Control::AdvanceTournament(const Words& words) {
  Tournament& tournament = TournamentCalled(words[0], "running");
  UserId winner = words[2].empty() ? "" : UserCalled(words[2]).id;
  for (int left = words.Number(1, 1); left > 0 && tournament.IsRunning(); --left)
    _parts.tournamentDesk.referee.SettleUnplayed(tournament, winner);
  _parts.tournamentDesk.Keep(tournament);
  return "";
}

std::string Control::CancelTournament(const Words& words) {
  Tournament& tournament = TournamentCalled(words[0], "registration");
  tournament.terms.status = "cancelled";
  _parts.tournamentDesk.Keep(tournament);
  return "";
}

Tournament& Control::TournamentCalled(const std::string& id, std::string_view status) const {
  Tournament* found = _parts.tournamentDesk.Find(id);
  if (!found) throw Mistake("there is no tournament \"" + id + "\"");
  if (!status.empty() && found->terms.status != status) throw Mistake("its status is " + found->terms.status);
  return *found;
}

User Control::UserCalled(const std::string& name) const {
  auto userId = _parts.users.FindByName(name);
  if (!userId) throw Mistake("there is no player \"" + name + "\"");
  return _parts.users.Get(*userId);
}

}  // namespace server
