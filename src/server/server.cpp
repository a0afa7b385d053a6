/*
 * Runs the game as one object: Parts builds and owns the desks and the state they share, the
 * constructor ties them together with callbacks, and the public calls feed them. Messages, timers,
 * commands and questions to the pool go through Carry, which wraps the work in one store
 * transaction and then moves the packets it caused to _outgoing, from where Take fetches them.
 * Receive, Closed, Command and an Open that lets somebody in end with Advance(0), so timers that
 * are due and posted tasks follow at once. _isAtTasks keeps a task from starting others inside
 * itself.
 */
#include "server/server.h"

#include <set>

#include "base/encoding.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "server/achievements/achievement_desk.h"
#include "server/achievements/achievement_sources.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/control/control.h"
#include "server/desks.h"
#include "server/ladder/ladder_desk.h"
#include "server/ladder/standings.h"
#include "server/lobby/lobby_desk.h"
#include "server/match/match_desk.h"
#include "server/match/seat_desk.h"
#include "server/match/watch_desk.h"
#include "server/players/account_desk.h"
#include "server/players/account_messages.h"
#include "server/players/users.h"
#include "server/pool/hashing.h"
#include "server/pool/user_pool.h"
#include "server/profiles/careers.h"
#include "server/profiles/made_up_past.h"
#include "server/profiles/profile_desk.h"
#include "server/puzzles/community_desk.h"
#include "server/quests/quest_desk.h"
#include "server/shop/shop_desk.h"
#include "server/social/chat_desk.h"
#include "server/social/friends_desk.h"
#include "server/social/moderation_desk.h"
#include "server/sprint/sprint_desk.h"
#include "server/store.h"
#include "server/tournaments/tournament_desk.h"
#include "server/upgrade.h"

namespace server {
namespace {

// Each limit is the largest value that still passes: Open lets in a device of 128 bytes and
// refuses one of 129. The other two are for Receive, which counts values before it parses a
// message and measures the depth afterwards.
constexpr std::size_t longestDevice = 128;
constexpr int deepestMessage = 32, mostValues = 20'000;

// Gives the decoded value of the first parameter with this key, or an empty text. From
// "/?token=ab&device=test" the query starts behind the '?', and "token" finds "ab". The '=' must
// follow the key directly, so "tokens=1" is no match for "token".
std::string ValueIn(std::string_view target, std::string_view key) {
  // Without a '?' the search gives npos, which min turns into the last index, so the query begins
  // at the end and is empty. For an empty target size() - 1 wraps around to npos, and adding 1
  // gives 0, which is still a valid start.
  std::string_view query = target.substr(std::min(target.find('?'), target.size() - 1) + 1);
  for (std::string_view part : base::Split(query, "&"))
    if (part.starts_with(key) && part.substr(key.size()).starts_with('='))
      return base::PercentDecode(part.substr(key.size() + 1));
  return {};
}

// Tells whether containers that hold something are nested more than this many levels deep. With 1,
// {"a":[1]} is too deep: the object uses up the level, and the array inside is asked with 0 and
// isn't empty. The recursion stops there, so it never goes further down than the limit.
bool IsDeeper(const base::Json& json, int than) {
  if (json.Size() == 0) return false;
  if (than == 0) return true;
  return std::ranges::any_of(json.Items(), [than](const base::Json& item) { return IsDeeper(item, than - 1); }) ||
         std::ranges::any_of(json.Members(), [than](const auto& member) { return IsDeeper(member.second, than - 1); });
}

// As many as the text has room for: reading each takes time, however short it is.
bool HasTooManyValues(std::string_view text) {
  // Commas and opening brackets inside strings count too, so the estimate may be too high but
  // never too low by more than one: [1,2] has three values and counts 2. It needs no parsing,
  // which is what it is there to spare.
  return std::ranges::count_if(text, [](char c) { return c == ',' || c == '[' || c == '{'; }) > mostValues;
}

// Without a dot, find gives npos and adding 1 makes it 0, so the whole target is the operation.
std::string OperationIn(std::string_view target) { return std::string(target.substr(target.find('.') + 1)); }

// Clients' words may be in it.
std::string ForLog(std::string line) {
  // Line breaks become spaces, so a client's text can't start a log line of its own. The bytes are
  // compared as unsigned, since those of letters beyond ASCII could otherwise be negative and
  // count as control characters.
  std::ranges::replace_if(
      line, [](unsigned char c) { return c < ' ' || c == 127; }, ' ');
  return std::string(base::CutToUtf16(line, 300));
}

}  // namespace

// In the order in which they need each other.
struct Server::Parts {
  // Members are built in the order of their declaration below, whatever the order in this list,
  // and destroyed in reverse. The ones not named here take the initializers at their declarations.
  // So a new member must stand below all that it is given: desks come after shared, and shared
  // after actions, where a desk registers its answers while it is built.
  Parts(const Settings& settings, const Bots::Post& carry, Hashing::Post post)
      : data(ReadData(settings.data)),
        store(OpenStore(settings.store)),
        clock(settings.startTime),
        random(settings.seed ? base::Random(*settings.seed) : base::Random()),
        pool(store, clock, {data.rules.guestDomain, settings.passwordRounds, settings.isDev}),
        hashing(std::move(post)),
        bots(settings.thinksAtOnce, carry),
        accountDesk({shared, pool}),
        matchDesk({shared, waitingRoom, settings.isDev}),
        lobbyDesk({store, clock, connections, users, matches, data.rules.waits}, actions, settings.isDev) {}

  const Data data;
  Store store;
  Clock clock;
  base::Random random;
  Connections connections{clock};
  Users users{store};
  LadderStandings standings{store, users};
  UserPool pool;
  Hashing hashing;
  Bots bots;
  Matches matches{{store, clock, connections, users, bots, data, random}};
  WaitingRoom waitingRoom{{clock, users, matches, data.rules.waits}};

  Actions actions;
  const DeskParts shared{actions, connections, store, clock, users, matches, data, random};
  AccountDesk accountDesk;
  ShopDesk shopDesk{shared};
  QuestDesk questDesk{shared};
  MatchDesk matchDesk;
  WatchDesk watchDesk{shared};
  SeatDesk seatDesk{shared};
  LobbyDesk lobbyDesk;
  CommunityDesk communityDesk{shared};
  Careers careers{store, users};
  ProfileDesk profileDesk{{shared, careers, standings}};
  MadeUpPast madeUpPast{{shared, careers}};
  SprintDesk sprintDesk{shared};
  LadderDesk ladderDesk{{shared, careers, standings}};
  Circles circles{store};
  FriendsDesk friendsDesk{{shared, circles}};
  ChatDesk chatDesk{{shared, circles, friendsDesk}};
  ModerationDesk moderationDesk{{shared, chatDesk}};
  TournamentDesk tournamentDesk{shared};
  AchievementBook achievements{{store, clock, connections, users, careers, data}};
  AchievementDesk achievementDesk{{shared, achievements}};
  Control control{{actions, clock, connections, users, pool, matches, matchDesk, watchDesk, waitingRoom, friendsDesk,
                   moderationDesk, tournamentDesk, data}};
};

// Builds the parts first, then sets the hooks between those that couldn't be given each other when
// they were built, and only then goes on with what the store has kept, so that the hooks are in
// place for whatever this sets off.
Server::Server(Settings settings) : _isDev(settings.isDev) {
  // Somebody may still think when the server is gone.
  _parts = std::make_unique<Parts>(
      settings,
      [this, tasks = tasks](std::function<void()> task) {
        // The lambda holds its own pointer to the tasks, so a bot that is done late still has a
        // queue to post to. The plan itself waits there for the server's thread, and Carry makes
        // it one transaction.
        tasks->Post([this, task = std::move(task)] { Carry("a bot's plan", task); });
      },
      [tasks = tasks](std::function<void()> task) { tasks->Post(std::move(task)); });
  // Hashing posts without Carry, because its callback leads to AnswerLater, and TryToAnswer opens
  // a transaction itself.
  Parts& parts = *_parts;
  AnswerCampaigns(parts.shared);
  AnswerCourses(parts.shared);
  AnswerNews(parts.shared);
  AnswerWardrobe(parts.shared, [&parts](const User& user) { parts.lobbyDesk.lobbies.TellLook(user); });
  KeepTelemetry(parts.shared);
  // Control keeps each code whether or not it is mailed, since the settings may come without a way
  // to deliver mail.
  parts.pool.mail = [&parts, mail = settings.mail](const std::string& email, const std::string& code) {
    parts.control.KeepCode(email, code);
    if (mail) mail(email, code);
  };
  parts.control.ladderDesk = &parts.ladderDesk;
  FeedAchievements(parts.achievements, {parts.users, parts.careers, parts.shopDesk, parts.communityDesk.Shelf(),
                                        parts.sprintDesk.board, parts.tournamentDesk.referee});
  // Achievements are built after the profile desk, so the desk raises a signal and the title and
  // showcase are filled in here.
  parts.profileDesk.telling.Connect([&parts](net::PlayerProfileInfo& profile) {
    AchievementPage page = parts.achievements.PageOf(profile.userId);
    profile.titleId = page.titleApi;
    profile.showcase = page.showcase;
  });
  parts.control.achievements = &parts.achievements;
  // The made-up duels are settled with Telling::Quietly right here, before the Carry around the
  // command settles with its usual telling.
  parts.control.makePast = [&parts](const UserId& player, int duels, const std::vector<UserId>& rivals) {
    parts.madeUpPast.Play(player, duels, rivals);
    parts.achievements.Settle(AchievementBook::Telling::Quietly);
  };
  // The number of games played so far serves as the number of the latest match.
  parts.matchDesk.lastPlayed = [&parts](const UserId& userId) {
    return parts.careers.Match(userId, parts.careers.Get(userId).games);
  };
  parts.matches.duelPaid.Connect([&parts](const DuelSummary& summary) { parts.careers.Keep(summary); });
  // A seat ends all other waiting: the player leaves the queue, the lobby and the tournament, so
  // that none of them can seat him a second time. Whoever adds another way to wait for a match has
  // to add it here and in onLoss.
  parts.matches.onSeated = [&parts](const UserId& userId) {
    parts.waitingRoom.Leave(userId);
    parts.lobbyDesk.lobbies.Leave(userId);
    parts.tournamentDesk.Withdraw(userId);
    parts.friendsDesk.MatchesChanged();
  };
  parts.matches.ended.Connect([&parts](const std::string&, bool) { parts.friendsDesk.MatchesChanged(); });
  parts.sprintDesk.playersPuzzles = &parts.communityDesk.Shelf();
  parts.control.sprintBoard = &parts.sprintDesk.board;
  parts.control.communityDesk = &parts.communityDesk;
  parts.moderationDesk.findPuzzleText = std::bind_front(&CommunityDesk::FindText, &parts.communityDesk);
  parts.watchDesk.areFriends = [&parts](const UserId& one, const UserId& other) {
    return parts.circles.Are(Tie::Kind::Friend, one, other);
  };
  parts.watchDesk.isCaster = [&parts](const UserId& userId, base::Name tournamentId) {
    return parts.tournamentDesk.IsCaster(userId, tournamentId.String());
  };
  // A banned player is let in all the same and told of the ban, as he may still appeal; Hear turns
  // down nearly everything else he asks for.
  parts.connections.onArrival = [&parts](const UserId& userId) {
    User user = parts.users.Get(userId);
    if (auto ban = parts.moderationDesk.BanOf(userId)) parts.connections.Send(userId, *ban);
    parts.careers.Begin(userId, parts.clock.Now());
    parts.friendsDesk.Arrived(userId);
    parts.lobbyDesk.lobbies.Arrived(userId);
    // The flag is cleared in this copy and saved below, so the new name is told once. If the
    // arrival fails, Carry takes back both the message and the saved flag, and the next arrival
    // tells it again.
    if (!std::exchange(user.wasRenamed, false)) return;
    parts.connections.Send(userId, net::UsernameChanged{user.username});
    parts.users.Save(user);
  };
  // The counterpart of onSeated for a connection that is gone: waiting ends, but a seat in a match
  // is kept, and the match is only told that its player is lost.
  parts.connections.onLoss = [&parts](const UserId& userId) {
    parts.waitingRoom.Leave(userId);
    parts.lobbyDesk.lobbies.Lost(userId);
    parts.tournamentDesk.Withdraw(userId);
    parts.friendsDesk.Lost(userId);
    if (auto place = parts.matches.FindRunning(userId)) place.match->Lost(*place.seat);
    if (auto place = parts.matches.FindVersus(userId)) place.match->Lost(*place.seat);
    parts.matches.StopWatching(userId);
  };
  // Each Carry from here on stands alone: if one fails, its work is rolled back and logged, and
  // the server still starts with the others. Matches and lobbies share one, so they go on together
  // or not at all.
  Carry("the first puzzles", [&] { parts.communityDesk.StockOnce(); });
  Carry("going on with the season", [&] { parts.ladderDesk.seasons.GoOn(); });
  Carry("going on", [&] {
    parts.matches.GoOn();
    parts.lobbyDesk.lobbies.GoOn();
  });
  Carry("going on with tournaments", [&] { parts.tournamentDesk.GoOn(); });
}
// Defined here because unique_ptr needs the whole of Parts to destroy it, and the header only
// declares it.
Server::~Server() = default;

// What one message, timer or command brings about is kept and told whole, or not at all.
template <class What>
Server::Outcome Server::Carry(const std::string& subject, What what) {
  Parts& parts = *_parts;
  Outcome outcome = Outcome::Done;
  try {
    parts.store.Begin();
    what();
    // Achievements are settled before the commit, so they are kept together with what earned them.
    // The shelf settles after it, when the store can no longer refuse.
    parts.achievements.Settle();
    parts.store.Commit();
    parts.communityDesk.Shelf().Settle();
  } catch (const std::exception& error) {
    // Ignored means that the request was turned down on purpose: its packets are dropped and
    // nobody is disconnected. Any other exception is a failure, after which seated players may
    // have missed something.
    outcome = dynamic_cast<const Ignored*>(&error) ? Outcome::Ignored : Outcome::Failed;
    parts.store.Rollback();
    outcome == Outcome::Failed ? ResumeThoseBehind() : parts.connections.Unsay();
    parts.achievements.Forget();
    parts.communityDesk.Shelf().Forget();
    base::Log(outcome == Outcome::Ignored ? base::LogLevel::Info : base::LogLevel::Error,
              ForLog("nothing comes of " + subject + ": " + error.what()));
  }
  parts.standings.Settle();
  // This is the one place that fills _outgoing. After an error the packets of the undone work are
  // gone by now, and what is left comes from the cleaning up, such as hanging up on somebody.
  for (Packet& packet : parts.connections.Take()) _outgoing.push_back(std::move(packet));
  return outcome;
}

// Matches go on in memory when the store fails. Players who should have heard of it come back, and see how things
// stand.
void Server::ResumeThoseBehind() {
  // Take empties the queue, so the unsaid packets don't go out after all. The ids are copied into
  // a set, so a player with several packets is hung up on once, and no pointer into the
  // connections is in use while they change. Players without a seat merely miss the packets.
  std::set<UserId> behind;
  for (const Packet& unsaid : _parts->connections.Take())
    if (const UserId* player = _parts->connections.SpeakerOf(unsaid.to); player && _parts->matches.HasSeat(*player))
      behind.insert(*player);
  for (const UserId& player : behind) _parts->connections.HangUp(player);
}

std::string Server::AccountIn(std::string_view target) const { return _parts->pool.SignedId(ValueIn(target, "token")); }

// Checks what costs least first: the device's length, then the probe, then the token, then a
// refusal ordered for this account. Only after these is the connection admitted.
int Server::Open(ConnectionId id, std::string_view target) {
  constexpr int welcome = 101, unauthorized = 401, forbidden = 403, broken = 503;
  std::string device = ValueIn(target, "device");
  if (device.size() > longestDevice) return forbidden;
  if (ValueIn(target, "probe") == "1") {
    // A probe gets in just when it is found blocked, so here welcome goes with the block and
    // forbidden with its absence. If the check fails, isBlocked stays false and the probe is
    // refused.
    bool isBlocked = false;
    Carry("a probe", [&] { isBlocked = _parts->moderationDesk.AdmitProbe(id, device); });
    return isBlocked ? welcome : forbidden;
  }
  std::optional<Claims> claims;
  auto read = [&] { claims = _parts->pool.ReadIdToken(ValueIn(target, "token")); };
  // A failure while reading is told apart from a bad token: 503 says that the server is at fault,
  // 401 that the token is.
  if (Carry("a token", read) != Outcome::Done) return broken;
  if (!claims) return unauthorized;
  if (_parts->connections.faults.TakeRefuseOpen(claims->sub)) return broken;
  auto admit = [&] { _parts->connections.Admit(id, claims->sub, device); };
  if (Carry("an arrival", admit) != Outcome::Done) return broken;
  Advance(0);
  return welcome;
}

// Parses a text and hears it within one Carry. A connection that may not speak is passed over
// silently, while a text that is too long, too full, too deep or no object is ignored with a line
// in the log.
void Server::Receive(ConnectionId id, std::string_view text) {
  std::string subject = "a message";
  std::optional<base::Json> message;
  Outcome outcome = Carry(subject, [&] {
    if (!_parts->connections.MaySpeak(id)) return;
    // Both checks come before Parse, so an oversized text costs no more than a scan. The longest
    // message has 256 << 10 = 262,144 bytes.
    if (text.size() <= longestMessage && !HasTooManyValues(text)) message = base::Json::Parse(text);
    if (!message || !message->IsObject() || IsDeeper(*message, deepestMessage)) throw Ignored("no message of ours");
    std::string action((*message)["action"].Text());
    // Carry holds a reference to this string, so from here on an error is logged under the name of
    // the action.
    subject = "\"" + action + "\"";
    Hear(id, action, *message);
  });
  // The apology needs a Carry of its own, since the first has dropped its packets with the rest.
  // Ignored messages get none. The message is declared outside the lambda so that it is still
  // there.
  if (outcome == Outcome::Failed && message) Carry("an apology", [&] { Apologize(id, *message); });
  Advance(0);
}

// The order matters: probes are dealt with apart from players, a ping is answered even before the
// speaker is known, and bans are checked last, so a banned player still gets his pong.
void Server::Hear(ConnectionId id, const std::string& action, const base::Json& message) {
  Parts& parts = *_parts;
  if (auto* device = parts.connections.DeviceOfProbe(id)) return parts.moderationDesk.HearProbe(id, *device, message);
  if (action == "ping") parts.connections.Answer(id, R"({"type":"pong"})");
  const UserId* speaker = parts.connections.SpeakerOf(id);
  if (!speaker) return;
  // A copy, because hanging up below may remove what the pointer shows.
  UserId sender = *speaker;
  // A fault cuts the connection in any case. If it is Unread the request is lost as well;
  // otherwise it is carried out below, though the player is already hung up on.
  if (auto fault = parts.connections.faults.TakeOfRequest(sender, action)) {
    parts.connections.HangUp(sender);
    if (fault == FaultKind::Unread) return;
  }
  // Comes before the return for pings, so a ping also shows the match that its player is there.
  if (auto place = parts.matches.FindRunning(sender)) place.match->Heard(*place.seat);
  if (action == "ping") return;
  if (action != "checkVersion" && action != "banAppeal" && parts.moderationDesk.BanOf(sender))
    throw Ignored("the player is banned");
  parts.actions.Answer(sender, message);
}

// The player's screen waits for an answer, and gets a refusal with all that it may know its question by.
void Server::Apologize(ConnectionId id, const base::Json& message) {
  constexpr std::size_t longestKey = 128;
  const Apologies& apologies = _parts->data.apologies;
  const UserId* speaker = _parts->connections.SpeakerOf(id);
  auto type = apologies.answers.find(std::string(message["action"].Text()));
  if (!speaker || type == apologies.answers.end()) return;
  std::string language = _parts->users.Get(*speaker).language;
  const std::string& text = apologies.text.at(apologies.text.contains(language) ? language : "fr");
  base::Json answer = base::Json::Object({{"type", type->second}});
  // Short texts of the question are copied first and the fixed fields set afterwards, so a
  // question with its own "type", "error" or "message" can't replace those of the refusal. That is
  // why the type is set again.
  for (const auto& [key, value] : message.Members())
    if (value.IsText() && value.Text().size() <= longestKey) answer.Set(key, value);
  for (const char* key : {"error", "message"}) answer.Set(key, text);
  answer.Set("type", type->second);
  answer.Set("success", false);
  answer.Set("mayTryAgain", true);
  _parts->connections.Send(*speaker, net::Letter(type->second, answer.Write()));
}

void Server::Closed(ConnectionId id) {
  Carry("a departure", [&] { _parts->connections.Leave(id); });
  Advance(0);
}

// Asks the same question again and again on the calling thread. Each round either gives the answer
// or names a missing hash, which is computed and put into the question for the next round.
Server::Answer Server::AskPool(std::string_view target, std::string_view body) {
  PoolQuestion question{OperationIn(target), std::string(body)};
  Answer answer;
  while (auto wanted = TryToAnswer(question, answer))
    question.hashes[wanted->Key()] = Stretch(wanted->password, wanted->salt, wanted->rounds);
  return answer;
}

void Server::AskPool(std::string_view target, std::string_view body, std::string caller,
                     std::function<void(const Answer&)> reply) {
  AnswerLater(std::make_shared<PoolQuestion>(OperationIn(target), std::string(body), std::move(caller)),
              std::move(reply));
}

// The same rounds without blocking: a missing hash is started elsewhere, and its callback comes
// back here with the question, which the shared pointer keeps alive until then. The reply is
// called at once when nothing is missing or hashing is full.
void Server::AnswerLater(std::shared_ptr<PoolQuestion> question, std::function<void(const Answer&)> reply) {
  Answer answer;
  auto wanted = TryToAnswer(*question, answer);
  if (!wanted) return reply(answer);
  if (_parts->hashing.IsFull())
    return reply({400, R"({"__type":"TooManyRequestsException","message":"Too many requests"})"});
  _parts->hashing.Start(*wanted, [this, key = wanted->Key(), question, reply](std::string hash) {
    question->hashes[key] = std::move(hash);
    AnswerLater(question, reply);
  });
}

// Returns the missing hash, or nothing once the answer is filled in. HashWanted is caught within
// the work, so for Carry it is no error and nothing is logged.
std::optional<HashWanted> Server::TryToAnswer(const PoolQuestion& question, Answer& answer) {
  std::optional<HashWanted> wanted;
  Outcome outcome = Carry("a question to the pool", [&] {
    try {
      UserPool::Answer said = _parts->pool.Ask(question);
      answer = {said.status, std::move(said.body)};
    } catch (HashWanted& hash) { wanted = std::move(hash); }
  });
  if (wanted) return wanted;
  if (outcome != Outcome::Done) answer = {500, R"({"__type":"InternalErrorException","message":"Internal error"})"};
  // Reached only with a final answer, so a fault that was ordered isn't used up by a round that
  // still lacks a hash. Silent sets the status 0, Empty keeps the status and drops the body.
  switch (_parts->control.TakePoolFault()) {
    case Control::PoolFault::Silent: answer = {0, ""}; break;
    case Control::PoolFault::Empty: answer.body.clear(); break;
    case Control::PoolFault::Broken: answer = {500, "<html><body>Internal Server Error</body></html>"}; break;
    case Control::PoolFault::None: break;
  }
  return std::nullopt;
}

std::string Server::Command(std::string_view line) {
  if (!_isDev) return "this server takes no commands";
  std::string answer;
  Outcome outcome = Carry("a command", [&] { answer = _parts->control.Do(line); });
  Advance(0);
  return outcome == Outcome::Done ? answer : "it failed; the log tells why";
}

// Moves the clock from timer to timer, so each rings at its own time. From 1000 with 500 to go and
// timers at 1200 and 1700, it stops at 1200, rings, and ends at 1500. The next timer is looked up
// anew each time, so one set by another still rings if it is due by then.
void Server::Advance(std::int64_t milliseconds) {
  Clock& clock = _parts->clock;
  DoTasks();
  std::int64_t until = clock.Now() + milliseconds;
  for (auto due = clock.NextDue(); due && *due <= until; due = clock.NextDue()) {
    // A timer that is overdue rings without moving the clock, which never goes back.
    if (*due > clock.Now()) clock.Move(*due - clock.Now());
    Carry("a timer", [&] { clock.RingNext(); });
    DoTasks();
  }
  if (clock.Now() < until) clock.Move(until - clock.Now());
}

// Waits for a task no longer than until the next timer: one due in 300 ms shortens a wait of 1000
// to 300, and an overdue one to 0. atMost must not be negative, as clamp needs its bounds in
// order.
void Server::Work(std::chrono::milliseconds atMost) {
  if (auto due = _parts->clock.NextDue())
    atMost = std::clamp(std::chrono::milliseconds(*due - _parts->clock.Now()), std::chrono::milliseconds(0), atMost);
  _isAtTasks = true;  // one, so that whoever runs the server can do something else in between, or end
  if (auto task = tasks->Take(atMost)) task();
  Advance(0);
  _isAtTasks = false;
}

// A task may call Receive or the like, which ends up here again. Then the flag is already set and
// the inner call returns, leaving the rest to the loop outside. Take({}) doesn't wait, so the loop
// ends once the queue is empty.
void Server::DoTasks() {
  if (std::exchange(_isAtTasks, true)) return;  // they go one after another
  while (auto task = tasks->Take({})) task();
  _isAtTasks = false;
}

}  // namespace server
