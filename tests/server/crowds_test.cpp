// What nobody may do to the others: fill the server, or keep it busy.

#include <cmath>

#include "base/name.h"
#include "base/random.h"
#include "duel_clients.h"
#include "server/host/speakers.h"
#include "server/pool/user_pool.h"

namespace {

// A server that doesn't trust its callers, and hears where they call from.
struct Town : Clients {
  // Suspicious is static because it runs before the base class exists.
  Town() : Clients(Suspicious()) {}
  static server::Settings Suspicious() {
    server::Settings settings = Defaults();
    settings.isDev = false;
    // The code and the count are static, so this needs no capture. They outlast a Town, and a test
    // that counts mails has to reset them.
    settings.mail = [](const std::string&, const std::string& code) { lastCode = code, ++mails; };
    return settings;
  }
  std::string AskFrom(const std::string& caller, std::string_view operation, std::vector<Json::Member> keys) {
    std::optional<Json> answer;
    server.AskPool("Pool." + std::string(operation), Json::Object(std::move(keys)).Write(), caller,
                   [&](const server::Server::Answer& came) { answer = Json::Parse(came.body); });
    // The answer comes through the callback, perhaps not before the server has been given time to
    // work. The limit on rounds makes a lost answer fail the test instead of hanging it.
    for (int i = 0; i < 1000 && !answer; ++i) server.Work(std::chrono::milliseconds(20));
    REQUIRE(answer);
    // The type of the error, or an empty string when the request succeeded.
    return std::string((*answer)["__type"].Text());
  }
  std::string SignUpFrom(const std::string& caller, const std::string& name) {
    return AskFrom(caller, "SignUp", {{"Username", name}, {"Password", "Passw0rd!"}});
  }
  std::string SignInFrom(const std::string& caller, const std::string& name, const std::string& password) {
    return AskFrom(caller, "InitiateAuth",
                   {{"AuthFlow", "USER_PASSWORD_AUTH"},
                    {"AuthParameters", Json::Object({{"USERNAME", name}, {"PASSWORD", password}})}});
  }
  static inline std::string lastCode;
  static inline int mails = 0;
};

// Accounts with this ending can sign in without a code, which saves the tests a step.
const std::string guest = "@guest.quenvale.example";

}  // namespace

TEST_CASE("one address signs up a few, and another one as well") {
  Town town;
  for (int i = 0; i < 30; ++i) CHECK(town.SignUpFrom("10.0.0.1", "guest-" + std::to_string(i) + guest) == "");
  CHECK(town.SignUpFrom("10.0.0.1", "guest-30" + guest) == "LimitExceededException");
  CHECK(town.SignUpFrom("10.0.0.2", "guest-30" + guest) == "");
  // Ten minutes later the first caller has room again.
  town.Wait(600'000);
  CHECK(town.SignUpFrom("10.0.0.1", "guest-31" + guest) == "");
}

TEST_CASE("who guesses a password keeps nobody else out") {
  Town town;
  town.SignUpFrom("10.0.0.1", "ann" + guest);
  for (int i = 0; i < 5; ++i) CHECK(town.SignInFrom("10.0.0.9", "ann" + guest, "Wr0ng!") == "NotAuthorizedException");
  // Even the right password is refused after five errors, but only for the caller who made them:
  // the next line signs in from elsewhere.
  CHECK(town.SignInFrom("10.0.0.9", "ann" + guest, "Passw0rd!") == "LimitExceededException");
  CHECK(town.SignInFrom("10.0.0.1", "ann" + guest, "Passw0rd!") == "");
  CHECK(town.SignInFrom("10.0.0.9", std::string(300, 'x'), "Passw0rd!") == "InvalidParameterException");
}

TEST_CASE("codes come one at a time, ten a day, and are worth nothing after five errors; strangers use up their own") {
  Town town;
  town.SignUpFrom("10.0.0.1", "ann@example.org");
  auto ask = [&] { return town.AskFrom("10.0.0.1", "ForgotPassword", {{"Username", "ann@example.org"}}); };
  auto confirm = [&](const std::string& caller, const std::string& code) {
    return town.AskFrom(caller, "ConfirmForgotPassword",
                        {{"Username", "ann@example.org"}, {"Password", "An0ther!"}, {"ConfirmationCode", code}});
  };
  // Signing up may have sent mail already, and only what follows is to be counted.
  Town::mails = 0;
  // Every request is answered as a success, though a single mail goes out.
  for (int i = 0; i < 30; ++i) CHECK(ask() == "");
  CHECK(Town::mails == 1);
  auto err = [&](const std::string& caller) {
    for (int i = 0; i < 5; ++i) CHECK(confirm(caller, "wrong") == "CodeMismatchException");
    // The right code no longer helps this caller. After a minute the limit has passed, but the
    // code remains worthless to them.
    CHECK(confirm(caller, Town::lastCode) == "LimitExceededException");
    town.Wait(60'000);
    CHECK(confirm(caller, Town::lastCode) == "ExpiredCodeException");
  };
  err("10.0.0.9");
  // The same code still works for another caller: errors are counted for each one apart.
  CHECK(confirm("10.0.0.1", Town::lastCode) == "");

  auto askTillRefused = [&](const std::string& caller) {
    int sent = 0;
    // A minute between requests, since asking again at once sends no further mail.
    for (; town.AskFrom(caller, "ForgotPassword", {{"Username", "ann@example.org"}}) == ""; ++sent) town.Wait(60'000);
    return sent;
  };
  CHECK(askTillRefused("10.0.0.9") == 10);
  CHECK(askTillRefused("10.0.0.1") == 8);  // beside one for the account itself, and the first
  CHECK(confirm("10.0.0.1", Town::lastCode) == "");
  town.Wait(24 * 3'600'000);
  CHECK(ask() == "");
  int mails = Town::mails;
  // Five errors use up the code for this caller, so unlike the thirty requests above the next one
  // does send a mail.
  for (int i = 0; i < 5; ++i) confirm("10.0.0.1", "wrong");
  CHECK(ask() == "");  // who has used up one gets the next at once
  CHECK(Town::mails == mails + 1);
  // Ten callers with five errors each: the code then expires even for one who hasn't tried it.
  for (int i = 10; i < 20; ++i) err("10.0.0." + std::to_string(i));
  CHECK(confirm("10.0.0.1", Town::lastCode) == "ExpiredCodeException");  // too many have guessed
  CHECK(ask() == "");
  CHECK(confirm("10.0.0.1", Town::lastCode) == "");
}

TEST_CASE("made-up ids don't become names, which stay for ever") {
  DuelClients clients;
  auto [ann, bob] = clients.Pair();
  clients.Types(*ann);
  // Makes a name itself and returns its index, so two calls differ by exactly 1 if nothing else
  // was named in between. The counter gives each probe a new text, as a known one would return its
  // old index.
  auto namesSoFar = [count = 0]() mutable { return base::Name("probe " + std::to_string(++count)).Index(); };
  auto before = namesSoFar();
  int made = 0;
  auto id = [&made] { return "\"made up " + std::to_string(++made) + "\""; };
  for (const char* action :
       {"submitAction",          "planAction",        "cancelPawnActions",     "cancelSendEnemy",
        "requestBoardView",      "draftAction",       "draftSoftSelect",       "emote",
        "spectateGame",          "saveCosmetics",     "saveVoiceLoadout",      "joinGame",
        "purchaseItem",          "openChest",         "getPuzzleCampaign",     "submitPuzzleProgress",
        "submitTDLevelProgress", "claimTDReward",     "getTournament",         "tournamentRegistration",
        "tournamentLobby",       "getPlayerDisplays", "submitPuzzle",          "getReplay",
        "getPublicPuzzles",      "getSprintPuzzle",   "setAchievementDisplay", "searchPlayer",
        "spectatorEmote"}) {
    clients.Wait(1'000);
    std::string keys;
    // All keys go along with every action, whether it reads them or not, and each value is new.
    for (const char* key : {"pawnId",   "enemyId",     "emoteId",  "targetPlayerId", "targetUserId", "avatarId",
                            "borderId", "nameStyleId", "plateId",  "kingSkinId",     "ridozId",      "boatId",
                            "itemId",   "chestUid",    "levelId",  "campaignId",     "puzzleId",     "tournamentId",
                            "matchId",  "runId",       "titleApi", "username"})
      keys += ",\"" + std::string(key) + "\":" + id();
    for (const char* key : {"selectedChampions", "selectedEmoteIds", "selectedChampionSkins", "pawnIds"})
      keys += ",\"" + std::string(key) + "\":[" + id() + "]";
    std::string deed = R"({"PawnId":)" + id() + R"(,"SpellId":)" + id() + R"(,"TargetPawnId":)" + id() + "}";
    clients.Do(
        *ann, action,
        keys + ",\"gameAction\":" + deed + R"(,"playerActions":{"PlayerId":)" + id() + ",\"Actions\":[" + deed + "]}");
  }
  CHECK(namesSoFar() == before + 1);
}

// In simulated time: requests take as long as they say.
struct Rush {
  server::Speakers speakers;
  base::Random luck{1};
  // A multimap, as several may have planned the same moment.
  std::multimap<double, std::function<void()>> plans;  // of all who are silent, by their moment
  double now = 0, longestWait = 0;

  void Ask(
      const std::string& who, double seconds, std::function<void()> then = [] {}) {
    // The clock moves on before the follow-up runs, so that it sees the moment at which the
    // request was done.
    speakers.Add(who, [this, seconds, then = std::move(then)] { now += seconds, then(); });
  }
  void Play(const std::string& player) {
    constexpr double turn = 0.005, other = 0.0007;
    double asked = now;
    // One message in five is a turn, so they take 1.56 ms on average. With about 2 seconds between
    // them, 300 players need roughly a quarter of the server's time.
    Ask(player, luck.Below(5) ? other : turn, [this, player, asked] {
      // Counts from asking to the end of the answer, the request's own time included.
      longestWait = std::max(longestWait, now - asked);
      plans.emplace(now + luck.Below(4'000) / 1e3, [this, player] { Play(player); });
    });
  }
  void Attack(const std::string& guest, double pause) {
    constexpr double arrival = 0.0005, dearest = 0.05, departure = 0.0003;
    Ask(guest, arrival);
    Ask(guest, dearest);
    Ask(guest, departure, [this, guest, pause] {  // all of them again at the same moment, if they pause
      // With a pause of 30, a guest who is done at 41 comes back at 60, and so do the others. Ten
      // of them bring 10 × 50.8 ms, half a second of work at once.
      double next = pause > 0 ? (std::floor(now / pause) + 1) * pause : now;
      plans.emplace(next, [this, guest, pause] { Attack(guest, pause); });
    });
  }
  void Run(double until) {
    while (now < until) {
      // The plan is erased by position after it has run, so it must not add an earlier one. Plans
      // here add requests only; new plans are made when those are served.
      for (; !plans.empty() && plans.begin()->first <= now; plans.erase(plans.begin())) plans.begin()->second();
      double before = now;
      if (auto next = speakers.TakeNext()) {
        next->second();
        // Charged with the time that the request really took, which is known only afterwards.
        speakers.Charge(next->first, now - before);
      } else {
        // With nobody to serve, the clock jumps to the next plan, or to the end.
        now = plans.empty() ? until : plans.begin()->first;
      }
    }
  }
};

TEST_CASE("ten guests who come anew for each costly message keep none of 300 players waiting") {
  for (double pause : {0.0, 1.0, 30.0}) {
    CAPTURE(pause);
    Rush rush;
    // The players begin spread over four seconds, and have ten to themselves before the guests
    // arrive.
    for (int i = 0; i < 300; ++i)
      rush.plans.emplace(i / 75.0, [&rush, i] { rush.Play("player " + std::to_string(i)); });
    rush.Run(10);
    for (int i = 0; i < 10; ++i) rush.Attack("guest " + std::to_string(i), pause);
    rush.Run(120);
    // Half of what one burst of all guests would take, so the players must be served in between.
    CHECK(rush.longestWait < 0.25);
  }
}

TEST_CASE("a hundred who never pause keep nobody out who is new") {
  Rush rush;
  // Each request asks for the next as soon as it is done, so there is always somebody waiting. The
  // function refers to itself and must outlive the runs.
  std::function<void(const std::string&)> goOn = [&](const std::string& who) {
    rush.Ask(who, 0.001, [&goOn, who] { goOn(who); });
  };
  for (int i = 0; i < 100; ++i) goOn("guest " + std::to_string(i));
  rush.Run(10);
  std::optional<double> heardAt;
  rush.Ask("newcomer", 0.001, [&] { heardAt = rush.now; });
  // The hundred need 0.1 seconds for a round, so two seconds leave ample time for the newcomer.
  rush.Run(12);
  CHECK(heardAt);
}

TEST_CASE("who owes the others nothing any more is forgotten") {
  Rush rush;
  for (int i = 0; i < 3'000; ++i) {
    rush.Ask("visitor " + std::to_string(i), 0.05);
    // Ends after one request, which overshoots it: each visitor is served before the next one
    // comes, and the clock moves on by 0.05 seconds.
    rush.Run(rush.now + 0.01);
  }
  CHECK(rush.speakers.Count() < 500);
}

TEST_CASE("who has kept the server busy is heard after the others") {
  server::Speakers speakers;
  std::string heard;
  auto say = [&](const char* who, const char* words) { speakers.Add(who, [&heard, words] { heard += words; }); };
  auto hear = [&](double seconds) {
    auto [who, request] = speakers.TakeNext().value();
    request();
    speakers.Charge(who, seconds);
  };
  say("10.0.0.1", "long ");
  // Three seconds are charged to the first speaker. The second one's two requests, at one second
  // each, stay below that, so "d" and "e" go before "a", "b" and "c", which were there earlier.
  hear(3);
  for (const char* words : {"a ", "b ", "c "}) say("10.0.0.1", words);
  for (const char* words : {"d ", "e "}) say("2", words);
  for (int i = 0; i < 5; ++i) hear(1);
  CHECK(heard == "long d e a b c ");
}
