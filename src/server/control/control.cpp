/*
 * Turns a line of words into an action on the running server and answers with text. The
 * constructor fills a table of commands, each with a name, a usage string and a function; Do looks
 * up the name, counts the words that the usage demands and runs the function on what follows.
 * Functions reach the server through the parts handed in, and through the desk pointers and
 * makePast, which the owner has to set before a command that uses them runs. A wrong word ends a
 * command by a Mistake, whose text becomes the answer. Changes to a player are made on a copy and
 * count only once it is saved.
 */
#include "server/control/control.h"

#include <stdexcept>

#include "base/json.h"
#include "base/text.h"
#include "server/achievements/achievement_book.h"
#include "server/actions.h"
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

// Thrown for input that a command cannot work with; Do catches it and answers with its text. Other
// exceptions pass through Do to its caller.
struct Mistake : std::runtime_error {
  using std::runtime_error::runtime_error;
};

}  // namespace

// The words behind a command's name, copied out of the line. Runs of spaces leave no empty words:
// "  ann   bot" gives two. Reading past the end is allowed and yields an empty word, which is how
// a command notices that an optional one was left out.
class Control::Words {
 public:
  explicit Words(std::string_view line) {
    for (std::string_view word : base::Split(line, " "))
      if (!word.empty()) _words.emplace_back(word);
  }
  std::size_t Count() const { return _words.size(); }
  const std::string& operator[](std::size_t index) const {
    // A reference is returned, so the empty word has to outlive the call.
    static const std::string none;
    return index < _words.size() ? _words[index] : none;
  }
  // Puts single spaces between the words, so wider gaps in a reason or a message are not kept. The
  // check keeps subspan within its range.
  std::string From(std::size_t index) const {
    return index < _words.size() ? base::Join(std::span(_words).subspan(index), " ") : "";
  }
  // Only a missing word gives `otherwise`; one that is there but is no number throws instead of
  // falling back.
  int Number(std::size_t index, int otherwise = 0) const {
    if (index >= _words.size()) return otherwise;
    auto number = base::ParseNumber<int>(_words[index]);
    if (!number) throw Mistake("\"" + _words[index] + "\" is no number");
    return *number;
  }

 private:
  std::vector<std::string> _words;
};

template <class Act>
void Control::On(std::string_view name, std::string_view usage, Act act) {
  // Gives all commands the same signature: one whose act returns nothing answers with "", which Do
  // turns into "ok". Name and usage are stored as views, so they must live as long as the table,
  // as string literals do.
  _commands.push_back({name, usage, [act](const Words& words) -> std::string {
                         if constexpr (std::is_void_v<decltype(act(words))>) return act(words), "";
                         else return act(words);
                       }});
}

// The commands capture `this`, so the Control has to stay at its address while they are in use.
// The table is read when "help" runs, so the list also has the commands added after it, in the
// order of these calls.
Control::Control(const Parts& parts) : _parts(parts) {
  On("help", "", [this](const Words&) {
    return base::Join(_commands, "\n", [](const Command& command) {
      return std::string(command.name) + " " + std::string(command.usage);
    });
  });
  On("actions", "", [this](const Words&) {
    return base::Join(_parts.actions.Count(), "\n",
                      [](const auto& action) { return base::Format("{0} {1}", action.first, action.second); });
  });
  AddTimeAndFaults();
  AddMatches();
  AddPlayers();
  AddTournaments();
}

std::string Control::Do(std::string_view line) {
  line = base::Trim(line);
  // Blank lines and those that begin with # answer with nothing at all, not with "ok".
  if (line.empty() || line.starts_with('#')) return "";
  std::string_view name = line.substr(0, line.find(' '));
  auto command = std::ranges::find(_commands, name, &Command::name);
  if (command == _commands.end()) return "there is no command \"" + std::string(name) + "\"; try help";
  Words words(line.substr(name.size()));
  std::size_t wanted = 0;  // words in brackets may be missing
  // The usage is a rule and not just help: each word of it without a leading bracket is demanded.
  // "PLAYER DATE|permanent [REASON...]" demands two. Alternatives must be written without spaces,
  // or they would count as several words. Commands rely on this and read the demanded words
  // unchecked.
  for (std::string_view word : base::Split(command->usage, " ")) wanted += !word.empty() && word[0] != '[';
  if (words.Count() < wanted) return "usage: " + std::string(name) + " " + std::string(command->usage);
  // Nothing is rolled back after a Mistake: what the command changed before it threw stays
  // changed. Commands therefore do their checks before they save or send, as far as they can.
  try {
    std::string answer = command->run(words);
    return answer.empty() ? "ok" : answer;
  } catch (const Mistake& mistake) { return mistake.what(); }
}

// --- time and faults -----------------------------------------------------------------------------

void Control::AddTimeAndFaults() {
  // A negative number counts as 0, so this command cannot turn the clock back; "skew" does take
  // negative ones.
  On("forward", "MILLISECONDS", [this](const Words& words) { _parts.clock.Move(std::max(words.Number(0), 0)); });
  On("skew", "MILLISECONDS", [this](const Words& words) { _parts.clock.skew = words.Number(0); });
  // The rest of the line is copied into the timer, since the words are gone when it fires. It is
  // checked only then, and its answer goes nowhere: "in 500 nonsense" says "ok" now and does
  // nothing later. The timers are kept in _later.
  On("in", "MILLISECONDS COMMAND...", [this](const Words& words) {
    _later.push_back(_parts.clock.In(words.Number(0), [this, line = words.From(1)] { Do(line); }));
  });
  // The optional words go by position, so a text needs both numbers before it: "fault * * Split 2
  // 3" has a count of 2 and an amount of 3. Without them the count is 1 and the amount 0. A star
  // becomes an empty string, which Fault::Meets takes for everybody or for all messages.
  On("fault", "PLAYER|* MESSAGE|* KIND [COUNT] [AMOUNT] [TEXT...]", [this](const Words& words) {
    auto kind = base::ValueOf(base::typeOf<FaultKind>, words[2]);
    if (!kind) throw Mistake("there is no fault \"" + words[2] + "\"");
    _parts.connections.faults.Add({.userId = words[0] == "*" ? "" : UserCalled(words[0]).id,
                                   .type = words[1] == "*" ? "" : words[1],
                                   .kind = static_cast<FaultKind>(*kind),
                                   .amount = words.Number(4),
                                   .text = words.From(5),
                                   .count = words.Number(3, 1)});
  });
  On("nofaults", "", [this](const Words&) {
    _parts.connections.faults.Clear();
    // The kind may stay as it was, since TakePoolFault doesn't look at it while the count is 0.
    _poolFaults = 0;
  });
  On("pool", "silent|empty|broken [COUNT]", [this](const Words& words) {
    // Whatever is neither "empty" nor "broken" means silent. A new command replaces the former
    // kind and what was left of its count.
    _poolFault = words[0] == "empty" ? PoolFault::Empty : words[0] == "broken" ? PoolFault::Broken : PoolFault::Silent;
    _poolFaults = words.Number(1, 1);
  });
  On("code", "EMAIL", [this](const Words& words) {
    auto found = _codes.find(words[0]);
    if (found == _codes.end()) throw Mistake("no code was sent there");
    return found->second;
  });
  On("tokens", "SECONDS", [this](const Words& words) { _parts.pool.tokenSeconds = words.Number(0); });
  On("push", "PLAYER MESSAGE...",
     [this](const Words& words) { _parts.connections.Send(UserCalled(words[0]).id, net::Letter("", words.From(1))); });
}

// Each call uses up one fault, so it should be asked once for each event that may fail. After
// "pool empty 2" two calls give Empty and the third gives None.
Control::PoolFault Control::TakePoolFault() {
  if (_poolFaults == 0) return PoolFault::None;
  --_poolFaults;
  return _poolFault;
}

// --- matches -------------------------------------------------------------------------------------

void Control::AddMatches() {
  On("bot", "PLAYER", [this](const Words& words) {
    if (!_parts.waitingRoom.CallBot(UserCalled(words[0]).id)) throw Mistake("the player isn't waiting for a match");
  });
  On("end", "PLAYER win|loss|draw", [this](const Words& words) {
    auto place = _parts.matches.FindRunning(UserCalled(words[0]).id);
    if (!place) throw Mistake("the player is in no match");
    place.match->Decide(*place.seat, words[1]);
  });
  // The usage sets only the least number of words, so the most is checked here. TakePlayers leaves
  // out "bot": Start gets one player for "duel ann bot" and two for "duel ann bob".
  On("duel", "PLAYER PLAYER|bot", [this](const Words& words) {
    if (words.Count() > 2) throw Mistake("a duel is for two");
    _parts.matches.Start(TakePlayers(words), {});
  });
  On("versus", "PLAYER PLAYER|bot [PLAYER|bot] [PLAYER|bot]", [this](const Words& words) {
    if (words.Count() > 4) throw Mistake("four can play at most");
    std::vector<User> players = TakePlayers(words);
    // The words that aren't players are the bots: "versus ann bot bot" has three words and one
    // player, which makes two bots.
    _parts.matches.StartVersus(players, static_cast<int>(words.Count() - players.size()),
                               _parts.data.rules.turnSeconds);
  });
  On("past", "PLAYER DUELS RIVAL|bot...", [this](const Words& words) {
    UserId player = UserCalled(words[0]).id;
    std::vector<UserId> rivals;
    // An empty id stands for a bot among the rivals.
    for (std::size_t i = 2; i < words.Count(); ++i) rivals.push_back(words[i] == "bot" ? "" : UserCalled(words[i]).id);
    if (std::ranges::count(rivals, player)) throw Mistake("nobody is their own rival");
    makePast(player, words.Number(1), rivals);
  });
  On("crowd", "COUNT", [this](const Words& words) { ladderDesk->AddCrowd(words.Number(0)); });
  // With one win for who has no ranked match: that puts him on the ladder.
  On("rating", "PLAYER RATING", [this](const Words& words) {
    User user = UserCalled(words[0]);
    // The rating is kept at 1 or above.
    user.eloRating = std::max(words.Number(1), 1);
    if (user.rankedWins + user.rankedDraws + user.rankedLosses == 0) CountRanked(user, 1);
    _parts.users.Save(user);
  });
  // Seconds become milliseconds in 64 bits, because an int would overflow: 28 days are
  // 2,419,200,000 ms. Without a number the wait is 0.
  On("season-close", "[SECONDS_TO_THE_NEXT]",
     [this](const Words& words) { ladderDesk->seasons.Close(std::int64_t{1000} * std::max(words.Number(0), 0)); });
  On("watch", "WATCHER PLAYER [caster]", [this](const Words& words) {
    // Any other third word, or none, admits a plain watcher.
    Audience::Role role = words[2] == "caster" ? Audience::Role::Caster : Audience::Role::Watcher;
    return _parts.watchDesk.Admit(UserCalled(words[0]).id, UserCalled(words[1]).id, role);
  });
  On("stands", "open|closed", [this](const Words& words) { _parts.watchDesk.isOpenToAll = words[0] == "open"; });
  On("echo", "on|off", [this](const Words& words) { _parts.matchDesk.botsEcho = words[0] == "on"; });
}

// --- players -------------------------------------------------------------------------------------

void Control::AddPlayers() {
  On("ban", "PLAYER DATE|permanent [REASON...]", [this](const Words& words) {
    User user = UserCalled(words[0]);
    user.ban = {.reason = words.From(2), .until = words[1]};
    _parts.users.Save(user);
    _parts.connections.Send(user.id, net::AccountBanned{user.ban->reason, user.ban->until});
  });
  On("unban", "PLAYER", [this](const Words& words) {
    User user = UserCalled(words[0]);
    user.ban.reset();
    _parts.users.Save(user);
  });
  // This aims at the player's device, so it needs one that is known. The desk is asked for the ban
  // after the block is in place, and the player is told only if it has one for him.
  On("block", "PLAYER DATE|permanent [REASON...]", [this](const Words& words) {
    UserId userId = UserCalled(words[0]).id;
    std::string device = _parts.connections.DeviceOf(userId);
    if (device.empty()) throw Mistake("the player is on no device that is known");
    _parts.moderationDesk.Block(device, {.reason = words.From(2), .until = words[1]});
    if (auto ban = _parts.moderationDesk.BanOf(userId)) _parts.connections.Send(userId, *ban);
  });
  On("unblock", "", [this](const Words&) { _parts.moderationDesk.UnblockAll(); });
  On("mute", "PLAYER on|off", [this](const Words& words) {
    User user = UserCalled(words[0]);
    user.isMuted = words[1] == "on";
    _parts.users.Save(user);
  });
  On("puzzle", "ID reject|withdraw|restore|reset [REASON...]", [this](const Words& words) {
    return communityDesk->Moderate(words[0], words[1], words.From(2)) ? "" : "that cannot be done with this puzzle";
  });
  On("puzzles", "PLAYER COUNT",
     [this](const Words& words) { communityDesk->GivePuzzles(UserCalled(words[0]), words.Number(1)); });
  On("achieve", "PLAYER ACHIEVEMENT[=TOTAL]...", [this](const Words& words) {
    UserId player = UserCalled(words[0]).id;
    for (std::size_t i = 1; i < words.Count(); ++i) {
      std::vector<std::string_view> sides = base::Split(words[i], "=");
      const core::AchievementDef* def = core::AchievementCatalog::Find(sides[0]);
      if (!def) throw Mistake("there is no achievement \"" + std::string(sides[0]) + "\"");
      // Without "=" the split has one side, so back() is the name itself, which doesn't parse, and
      // the first level's threshold is used. "X=5" raises to 5, "X" to that threshold. An unknown
      // name ends the command, but the achievements before it stay raised.
      achievements->Raise(player, def->Stat, base::ParseNumber<int>(sides.back()).value_or(def->Levels[0].Threshold));
    }
  });
  On("reports", "", [this](const Words&) { return _parts.moderationDesk.Reports(); });
  On("appeals", "", [this](const Words&) { return _parts.moderationDesk.Appeals(); });
  On("sprint", "PLAYER SCORE",
     [this](const Words& words) { sprintBoard->Enter(UserCalled(words[0]).id, words.Number(1), _parts.clock.Now()); });
  On("friends", "PLAYER PLAYER", [this](const Words& words) {
    UserId one = UserCalled(words[0]).id, other = UserCalled(words[1]).id;
    if (one == other) throw Mistake("that takes two players");
    _parts.friendsDesk.Befriend(one, other);
  });
  On("rename", "PLAYER NAME", [this](const Words& words) {
    User user = UserCalled(words[0]);
    if (!_parts.users.IsFree(words[1], user.id)) throw Mistake("the name is taken");
    _parts.users.Rename(user, words[1]);
    // The flag is set for a player who is offline at this moment and cleared for one who is
    // online. It has to be decided before the save, or it would not be stored.
    user.wasRenamed = !_parts.connections.IsOnline(user.id);
    _parts.users.Save(user);
    _parts.connections.Send(user.id, net::UsernameChanged{user.username});
  });
  On("quest", "PLAYER CONDITION TIMES", [this](const Words& words) {
    User user = UserCalled(words[0]);
    QuestBook book(user, _parts.data.quests, _parts.clock.Now());
    book.Advance({{words[1], words.Number(2)}});
    _parts.users.Save(user);
    _parts.connections.Send(user.id, net::QuestsResult{book.List()});
  });
  // The third word is an amount or an id, depending on the second. An unknown kind or a bad number
  // throws before the save, so then nothing is stored. The messages come after the save and show
  // the new state; for experience, the gain is sent before the levels it brought.
  On("grant", "PLAYER gold|diamonds|xp|champion|item|chest AMOUNT|ID", [this](const Words& words) {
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
  });
}

// --- tournaments ---------------------------------------------------------------------------------

void Control::AddTournaments() {
  On("tournament", "PLAN [SECONDS_TO_START]", [this](const Words& words) {
    const std::vector<TournamentPlan>& plans = _parts.data.tournaments.plans;
    auto plan = std::ranges::find(plans, words[0], &TournamentPlan::id);
    if (plan == plans.end()) throw Mistake("the plans are " + base::Join(plans, ", ", &TournamentPlan::id));
    std::int64_t now = _parts.clock.Now();
    // Without a second word it starts in 600 seconds, which is 600,000 ms after `now`. The answer
    // is the new tournament's id, which the other tournament commands take as their first word.
    return _parts.tournamentDesk.Announce(*plan, now, now + std::int64_t{words.Number(1, 600)} * 1000).Id();
  });
  On("tournament-enter", "TOURNAMENT PLAYER|bot [COUNT]", [this](const Words& words) {
    TournamentDesk& desk = _parts.tournamentDesk;
    Tournament& tournament = TournamentCalled(words[0], "registration");
    if (tournament.IsFull()) throw Mistake("it is full");
    if (words[1] == "bot") {
      // Stops at the last free place: with three left, a count of 5 adds three bots and still
      // answers "ok".
      for (int left = words.Number(2, 1); left > 0 && !tournament.IsFull(); --left) desk.referee.AddBot(tournament);
    } else if (User user = UserCalled(words[1]); !tournament.Find(user.id)) {
      // Reached only by a player who isn't entered yet; for one who is, the command changes
      // nothing and is no mistake.
      desk.Enter(tournament, user);
    }
    desk.Keep(tournament);
  });
  On("tournament-password", "TOURNAMENT PASSWORD...", [this](const Words& words) {
    constexpr int rounds = 10'000;  // it is shared by many and lasts for hours; checking it must not stall the server
    Tournament& tournament = TournamentCalled(words[0], "registration");
    tournament.password = PasswordHash::Of(words.From(1), rounds);
    _parts.tournamentDesk.Keep(tournament);
  });
  // No status is demanded here, unlike in the other commands on an existing tournament.
  On("tournament-caster", "TOURNAMENT PLAYER", [this](const Words& words) {
    Tournament& tournament = TournamentCalled(words[0]);
    tournament.casters.push_back(UserCalled(words[1]).id);
    _parts.tournamentDesk.Keep(tournament);
  });
  // Moves only the start time to now; the status is left as it is.
  On("tournament-start", "TOURNAMENT", [this](const Words& words) {
    Tournament& tournament = TournamentCalled(words[0], "registration");
    tournament.terms.startAt = _parts.clock.Now();
    _parts.tournamentDesk.Keep(tournament);
  });
  // Matches between bots end at once; so do those of the winner, unless he has begun to play.
  On("tournament-advance", "TOURNAMENT [ROUNDS] [WINNER]", [this](const Words& words) {
    Tournament& tournament = TournamentCalled(words[0], "running");
    // The winner is the third word, so the number of rounds has to be given with him. An empty id
    // means that nobody is favoured by name.
    UserId winner = words[2].empty() ? "" : UserCalled(words[2]).id;
    // Ends early when the tournament is no longer running, so a large number plays it to its end.
    for (int left = words.Number(1, 1); left > 0 && tournament.IsRunning(); --left)
      _parts.tournamentDesk.referee.SettleUnplayed(tournament, winner);
    _parts.tournamentDesk.Keep(tournament);
  });
  On("tournament-cancel", "TOURNAMENT", [this](const Words& words) {
    Tournament& tournament = TournamentCalled(words[0], "registration");
    tournament.terms.status = "cancelled";
    _parts.tournamentDesk.Keep(tournament);
  });
}

// --- who is meant --------------------------------------------------------------------------------

std::vector<User> Control::TakePlayers(const Words& words) {
  std::vector<User> players;
  for (std::size_t i = 0; i < words.Count(); ++i) {
    // The first word is always taken for a player's name, so there is at least one player in the
    // result.
    if (i > 0 && words[i] == "bot") continue;
    User player = UserCalled(words[i]);
    // A name given twice is refused like a player who is in a match, since nobody can have two
    // seats.
    bool isSeated = std::ranges::find(players, player.id, &User::id) != players.end();
    if (isSeated || _parts.matches.IsPlaying(player.id)) throw Mistake(words[i] + " is in a match");
    players.push_back(std::move(player));
  }
  return players;
}

// Returns the desk's own tournament and not a copy, so changes take hold at once; callers pass it
// to Keep when they are done. An empty status accepts any.
Tournament& Control::TournamentCalled(const std::string& id, std::string_view status) const {
  Tournament* found = _parts.tournamentDesk.Find(id);
  if (!found) throw Mistake("there is no tournament \"" + id + "\"");
  if (!status.empty() && found->terms.status != status) throw Mistake("its status is " + found->terms.status);
  return *found;
}

// Returns a copy: whoever changes it has to call Save, or the change is lost.
User Control::UserCalled(const std::string& name) const {
  auto userId = _parts.users.FindByName(name);
  if (!userId) throw Mistake("there is no player \"" + name + "\"");
  return _parts.users.Get(*userId);
}

}  // namespace server
