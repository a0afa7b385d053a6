#include "server/server.h"

#include "base/encoding.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "net/wire/server_message.h"
#include "server/achievements/achievement_desk.h"
#include "server/achievements/achievement_sources.h"
#include "server/actions.h"
#include "server/campaigns/campaign_desk.h"
#include "server/connections/connections.h"
#include "server/control/control.h"
#include "server/ladder/ladder_desk.h"
#include "server/lobby/lobby_desk.h"
#include "server/match/match_desk.h"
#include "server/match/seat_desk.h"
#include "server/match/watch_desk.h"
#include "server/news/news_desk.h"
#include "server/players/account_desk.h"
#include "server/players/account_messages.h"
#include "server/players/telemetry.h"
#include "server/players/users.h"
#include "server/players/wardrobe_desk.h"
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
#include "server/tower_defence/course_desk.h"

namespace server {
namespace {

constexpr std::size_t longestMessage = 256 << 10, longestDevice = 128;
constexpr int deepestMessage = 32;

std::string ValueIn(std::string_view target, std::string_view key) {
  std::string_view query = target.substr(std::min(target.find('?'), target.size() - 1) + 1);
  for (std::string_view part : base::Split(query, "&"))
    if (part.starts_with(key) && part.substr(key.size()).starts_with('='))
      return base::PercentDecode(part.substr(key.size() + 1));
  return {};
}

bool IsDeeper(const base::Json& json, int than) {
  if (json.Size() == 0) return false;
  if (than == 0) return true;
  return std::ranges::any_of(json.Items(), [than](const base::Json& item) { return IsDeeper(item, than - 1); }) ||
         std::ranges::any_of(json.Members(), [than](const auto& member) { return IsDeeper(member.second, than - 1); });
}

// Clients' words may be in it.
std::string ForLog(std::string line) {
  std::ranges::replace_if(
      line, [](unsigned char c) { return c < ' ' || c == 127; }, ' ');
  return std::string(base::CutToUtf16(line, 300));
}

}  // namespace

// In the order in which they need each other.
struct Server::Parts {
  Parts(const Settings& settings, Bots::Post post)
      : data(ReadData(settings.data)),
        store(settings.store),
        clock(settings.startTime),
        random(settings.seed ? base::Random(*settings.seed) : base::Random()),
        pool(store, clock, {data.rules.guestDomain, settings.passwordRounds}),
        bots(settings.thinksAtOnce, std::move(post)),
        accountDesk({actions, connections, users, pool, data}),
        matchDesk({actions, store, connections, users, matches, waitingRoom, clock, settings.isDev}) {}

  const Data data;
  Store store;
  Clock clock;
  base::Random random;
  Connections connections{clock};
  Users users{store};
  UserPool pool;
  Bots bots;
  Matches matches{{store, clock, connections, users, bots, data, random}};
  WaitingRoom waitingRoom{{clock, users, matches, data.rules.waits}};

  Actions actions;
  AccountDesk accountDesk;
  ShopDesk shopDesk{{actions, connections, users, data, random}};
  WardrobeDesk wardrobeDesk{{actions, connections, users, data.shop.commonItems}};
  CourseDesk courseDesk{{actions, connections, users, data}};
  NewsDesk newsDesk{{actions, clock, connections, data.folder}};
  QuestDesk questDesk{{actions, clock, connections, users, data}};
  MatchDesk matchDesk;
  WatchDesk watchDesk{{actions, connections, matches}};
  SeatDesk seatDesk{{actions, connections, clock, users, matches}};
  LobbyDesk lobbyDesk{{clock, connections, users, matches, data.rules.waits}, actions};
  CommunityDesk communityDesk{{actions, connections, store, clock, users, data}};
  Careers careers{store, users};
  ProfileDesk profileDesk{{actions, connections, store, users, careers, data}};
  MadeUpPast madeUpPast{{store, clock, users, careers, data, random}};
  CampaignDesk campaignDesk{{actions, connections, store, users, data}};
  SprintDesk sprintDesk{{actions, connections, store, clock, users, data, random}};
  LadderDesk ladderDesk{{actions, connections, store, clock, users, careers, data}};
  Circles circles{store};
  FriendsDesk friendsDesk{{actions, connections, clock, users, circles, matches, data}};
  ChatDesk chatDesk{{actions, connections, store, clock, users, circles, friendsDesk}};
  ModerationDesk moderationDesk{{actions, connections, store, clock, users, chatDesk}};
  TournamentDesk tournamentDesk{{actions, connections, store, clock, users, matches, data}};
  AchievementBook achievements{{store, clock, connections, users, careers, data}};
  AchievementDesk achievementDesk{{actions, connections, users, achievements}};
  Control control{{clock, connections, users, pool, matches, matchDesk, watchDesk, waitingRoom, friendsDesk,
                   moderationDesk, tournamentDesk, data}};
};

Server::Server(Settings settings) : _isDev(settings.isDev) {
  // Somebody may still think when the server is gone.
  _parts = std::make_unique<Parts>(settings, [this, tasks = tasks](std::function<void()> task) {
    tasks->Post([this, task = std::move(task)] { Carry("a bot's plan", task); });
  });
  Parts& parts = *_parts;
  KeepTelemetry(parts.actions, parts.store, parts.clock);
  parts.pool.mail = [&parts, mail = settings.mail](const std::string& email, const std::string& code) {
    parts.control.KeepCode(email, code);
    if (mail) mail(email, code);
  };
  parts.control.ladderDesk = &parts.ladderDesk;
  FeedAchievements(parts.achievements, {parts.users, parts.careers, parts.shopDesk, parts.communityDesk.Shelf(),
                                        parts.sprintDesk.board, parts.tournamentDesk.referee});
  parts.profileDesk.telling.Connect([&parts](net::PlayerProfileInfo& profile) {
    AchievementPage page = parts.achievements.PageOf(profile.userId);
    profile.titleId = page.titleApi;
    profile.showcase = page.showcase;
  });
  parts.control.achievements = &parts.achievements;
  parts.control.makePast = [&parts](const UserId& player, int duels, const std::vector<UserId>& rivals) {
    parts.madeUpPast.Play(player, duels, rivals);
    parts.achievements.Settle(AchievementBook::Telling::Quietly);
  };
  parts.matches.duelPaid.Connect([&parts](const DuelSummary& summary) { parts.careers.Keep(summary); });
  parts.wardrobeDesk.onDressed = [&parts](const User& user) { parts.lobbyDesk.lobbies.TellLook(user); };
  parts.matches.onSeated = [&parts](const UserId& userId) {
    parts.waitingRoom.Leave(userId);
    parts.lobbyDesk.lobbies.Leave(userId);
    parts.tournamentDesk.Withdraw(userId);
    parts.friendsDesk.MatchesChanged();
  };
  parts.matches.ended.Connect([&parts](const std::string&, bool) { parts.friendsDesk.MatchesChanged(); });
  parts.sprintDesk.playersPuzzles = [&parts] { return parts.communityDesk.Shelf().Catalogue(); };
  parts.control.sprintBoard = &parts.sprintDesk.board;
  parts.control.communityDesk = &parts.communityDesk;
  parts.moderationDesk.findPuzzleText = std::bind_front(&CommunityDesk::FindText, &parts.communityDesk);
  parts.watchDesk.areFriends = [&parts](const UserId& one, const UserId& other) {
    return parts.circles.Are(Tie::Kind::Friend, one, other);
  };
  parts.watchDesk.isCaster = [&parts](const UserId& userId, base::Name tournamentId) {
    return parts.tournamentDesk.IsCaster(userId, tournamentId.String());
  };
  parts.connections.onArrival = [&parts](const UserId& userId) {
    User user = parts.users.Get(userId);
    if (auto ban = parts.moderationDesk.BanOf(userId)) parts.connections.Send(userId, *ban);
    parts.careers.Begin(userId, parts.clock.Now());
    parts.friendsDesk.Arrived(userId);
    parts.lobbyDesk.lobbies.Arrived(userId);
    if (!std::exchange(user.wasRenamed, false)) return;
    parts.connections.Send(userId, RenameMessage(user));
    parts.users.Save(user);
  };
  parts.connections.onLoss = [&parts](const UserId& userId) {
    parts.waitingRoom.Leave(userId);
    parts.lobbyDesk.lobbies.Lost(userId);
    parts.tournamentDesk.Withdraw(userId);
    parts.friendsDesk.Lost(userId);
    if (auto place = parts.matches.FindRunning(userId)) place.match->Lost(*place.seat);
    if (auto place = parts.matches.FindVersus(userId)) place.match->Lost();
    parts.matches.StopWatching(userId);
  };
  Carry("the first puzzles", [&] { parts.communityDesk.StockOnce(); });
  Carry("going on with the season", [&] { parts.ladderDesk.seasons.GoOn(); });
  Carry("going on", [&] { parts.matches.GoOn(); });
  Carry("going on with tournaments", [&] { parts.tournamentDesk.GoOn(); });
}
Server::~Server() = default;

// What one message, timer or command brings about is kept and told whole, or not at all.
template <class What>
bool Server::Carry(std::string_view subject, What what) {
  Parts& parts = *_parts;
  bool isDone = false;
  parts.store.Begin();
  try {
    what();
    parts.achievements.Settle();
    parts.store.Commit();
    isDone = true;
  } catch (const std::exception& error) {
    parts.store.Rollback();
    parts.connections.Unsay();
    parts.achievements.Forget();
    bool isOrdinary = dynamic_cast<const Ignored*>(&error);
    base::Log(isOrdinary ? base::LogLevel::Info : base::LogLevel::Error,
              ForLog("nothing comes of " + std::string(subject) + ": " + error.what()));
  }
  for (Packet& packet : parts.connections.Take()) _outgoing.push_back(std::move(packet));
  return isDone;
}

int Server::Open(ConnectionId id, std::string_view target) {
  constexpr int welcome = 101, unauthorized = 401, forbidden = 403, broken = 503;
  std::string device = ValueIn(target, "device");
  if (device.size() > longestDevice) return forbidden;
  if (ValueIn(target, "probe") == "1") {
    bool isBlocked = false;
    Carry("a probe", [&] { isBlocked = _parts->moderationDesk.AdmitProbe(id, device); });
    return isBlocked ? welcome : forbidden;
  }
  auto claims = _parts->pool.ReadIdToken(ValueIn(target, "token"));
  if (!claims) return unauthorized;
  if (_parts->connections.faults.TakeRefuseOpen(claims->sub)) return broken;
  if (!Carry("an arrival", [&] { _parts->connections.Admit(id, claims->sub, device); })) return broken;
  Advance(0);
  return welcome;
}

void Server::Receive(ConnectionId id, std::string_view text) {
  auto message = text.size() <= longestMessage ? base::Json::Parse(text) : std::nullopt;
  std::string action(message ? (*message)["action"].Text() : "");
  Carry("\"" + action + "\"", [&] {
    if (!_parts->connections.MaySpeak(id)) return;
    if (!message || !message->IsObject() || IsDeeper(*message, deepestMessage)) throw Ignored("no message of ours");
    Hear(id, action, *message);
  });
  Advance(0);
}

void Server::Hear(ConnectionId id, const std::string& action, const base::Json& message) {
  Parts& parts = *_parts;
  if (auto* device = parts.connections.DeviceOfProbe(id)) return parts.moderationDesk.HearProbe(id, *device, message);
  if (action == "ping") parts.connections.Answer(id, R"({"type":"pong"})");
  const UserId* speaker = parts.connections.SpeakerOf(id);
  if (!speaker) return;
  UserId sender = *speaker;
  if (auto place = parts.matches.FindRunning(sender)) place.match->Heard(*place.seat);
  if (action == "ping") return;
  if (action != "checkVersion" && action != "banAppeal" && parts.moderationDesk.BanOf(sender))
    throw Ignored("the player is banned");
  parts.actions.Answer(sender, message);
}

void Server::Closed(ConnectionId id) {
  Carry("a departure", [&] { _parts->connections.Leave(id); });
  Advance(0);
}

Server::Answer Server::AskPool(std::string_view target, std::string_view body) {
  UserPool::Answer answer;
  std::string_view operation = target.substr(target.find('.') + 1);
  if (!Carry("a question to the pool", [&] { answer = _parts->pool.Ask(operation, body); }))
    return {500, R"({"__type":"InternalErrorException","message":"Internal error"})"};
  switch (_parts->control.TakePoolFault()) {
    case Control::PoolFault::Silent:
      return {0, ""};
    case Control::PoolFault::Empty:
      return {answer.status, ""};
    case Control::PoolFault::Broken:
      return {500, "<html><body>Internal Server Error</body></html>"};
    case Control::PoolFault::None:
      break;
  }
  return {answer.status, answer.body};
}

std::string Server::Command(std::string_view line) {
  if (!_isDev) return "this server takes no commands";
  std::string answer;
  bool isDone = Carry("a command", [&] { answer = _parts->control.Do(line); });
  Advance(0);
  return isDone ? answer : "it failed; the log tells why";
}

void Server::Advance(std::int64_t milliseconds) {
  Clock& clock = _parts->clock;
  DoTasks({});
  std::int64_t until = clock.Now() + milliseconds;
  for (auto due = clock.NextDue(); due && *due <= until; due = clock.NextDue()) {
    if (*due > clock.Now()) clock.Move(*due - clock.Now());
    Carry("a timer", [&] { clock.RingNext(); });
    DoTasks({});
  }
  if (clock.Now() < until) clock.Move(until - clock.Now());
}

void Server::Work(std::chrono::milliseconds atMost) {
  if (auto due = _parts->clock.NextDue())
    atMost = std::clamp(std::chrono::milliseconds(*due - _parts->clock.Now()), std::chrono::milliseconds(0), atMost);
  DoTasks(atMost);
  Advance(0);
}

void Server::DoTasks(std::chrono::milliseconds wait) {
  if (_isAtTasks) return;  // they go one after another
  _isAtTasks = true;
  for (const auto& task : tasks->Take(wait)) task();
  _isAtTasks = false;
}

}  // namespace server
