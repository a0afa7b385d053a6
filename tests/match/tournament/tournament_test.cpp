/*
 * Feeds the tournament client messages as the server would send them and checks which events it
 * raises, in which order, and what it holds afterwards. Told listens to those events and writes
 * one word for each, so a whole sequence is compared as one string such as "active ready lobby ".
 * The client is used through its class, not through an object, so the tests set up a signed-in
 * server or a seat in a game before they speak to it. The last test compares labels in French.
 */
#include "match/hud/seat.h"
#include "match/orchestration/online/spectating.h"

using namespace match;

namespace {

using Tournaments = TournamentClient;

// Notes what the screens are told.
struct Told {
  Told() {
    auto note = [this](auto& event, const char* what) {
      // The handler takes any arguments, so one lambda serves events of different signatures. It
      // holds this, so the object must stay where it is while it is connected.
      _connections.push_back(event.Connect([this, what](const auto&...) { _heard += std::string(what) + " "; }));
    };
    note(Tournaments::OnListReceived, "list");
    note(Tournaments::OnDetailReceived, "detail");
    note(Tournaments::OnLobbyError, "error");
    note(Tournaments::OnLobbyState, "lobby");
    note(Tournaments::OnMatchReady, "ready");
    note(Tournaments::OnMatchResult, "result");
    note(Tournaments::OnActiveLobbyChanged, "active");
    note(Tournaments::OnCasterActions, "cast");
  }
  // The events belong to the class and outlive a test; a handler left connected would write into a
  // Told that is gone.
  ~Told() {
    for (base::Connection& connection : _connections) connection.Disconnect();
  }
  // The JSON must be valid, as the parsed value is used unchecked. Words noted earlier and not yet
  // fetched come first in the answer.
  std::string Of(const std::string& type, const std::string& json) {
    Tournaments::Hooks().HandleMessage(type, *base::Json::Parse(json));
    return Since();
  }
  std::string Since() { return std::exchange(_heard, ""); }

 private:
  std::string _heard;
  std::vector<base::Connection> _connections;
};

std::string Lobby(const std::string& first, const std::string& status) {
  return R"({"lobby":{"tournamentId":"t","p1":{"userId":")" + first + R"("},"match":{"matchId":"m","p1":")" + first +
         R"(","status":")" + status + R"("}}})";
}

}  // namespace

TEST_CASE("the player's own lobby is active while it waits") {
  SeatsServer signedIn;
  engine::World menu;
  Told told;
  CHECK(told.Of("tournamentMatchReady", Lobby("other", "lobby")) == "lobby ");
  CHECK(told.Of("tournamentMatchReady", Lobby("me", "lobby")) == "active ready lobby ");
  CHECK(Tournaments::ActiveLobby());
  // Once the match is in game the lobby stops being active, which is announced before the lobby's
  // own news.
  CHECK(told.Of("tournamentLobbyState", Lobby("me", "ingame")) == "active lobby ");
  CHECK_FALSE(Tournaments::ActiveLobby());
}

TEST_CASE("the list follows registrations and sets the clock; what can't be read counts as absent") {
  SeatsServer signedIn;
  engine::World menu;
  Told told;
  told.Of("tournamentList", R"({"tournaments":[{"tournamentId":"a","serverNow":5000}]})");
  told.Of("tournamentRegistration", R"({"summary":{"tournamentId":"a","registered":true}})");
  // An unknown tournament is added to the list, while the registration for "a" changed the entry
  // that was there.
  told.Of("tournamentRegistration", R"({"summary":{"tournamentId":"b"}})");
  REQUIRE(Tournaments::Tournaments().size() == 2);
  CHECK(Tournaments::Tournaments()[0].registered);
  CHECK(told.Of("tournamentDetail", R"({"detail":{"summary":{"serverNow":0}}})") == "detail ");
  // The detail's serverNow of 0 counts as no time at all, so the clock keeps the 5000 from the
  // list.
  CHECK(Tournaments::ServerNowMs() == 5000);
  // A detail that can't be read is an error, but a list that can't be read, as below, is taken for
  // an empty one.
  CHECK(told.Of("tournamentDetail", R"({"detail":{"players":7}})") == "error ");
  CHECK(told.Of("tournamentList", R"({"tournaments":3})") == "active list ");
  CHECK(Tournaments::Tournaments().empty());
}

TEST_CASE("what would tell a game's end waits in its order, until the view has rested for 75 s") {
  Seat seat;
  Told told;
  seat.GoOnline();
  // Ties the seat's game to the tournament whose messages follow.
  seat.State().TournamentId = "t";
  CHECK(told.Of("tournamentMatchResult", R"({"result":{}})") == "");
  // The detail passes although an earlier result is still held: only messages of the kinds that
  // could give the end away wait.
  CHECK(told.Of("tournamentDetail", R"({"detail":{}})") == "detail ");
  CHECK(told.Of("tournamentList", "{}") == "");
  auto after = [&](int seconds) {
    // Runs frames of one second until the real time has moved on far enough, and only then asks
    // for the held messages.
    for (double end = seat.world.clock().realTime + seconds; seat.world.clock().realTime < end;) seat.world.RunFrame(1);
    Tournaments::PumpHeldMessages();
    return told.Since();
  };
  seat.game->IsResolving = true;
  CHECK(after(80) == "");
  seat.game->IsResolving = false;
  CHECK(after(70) == "");
  // The rest is counted from the end of the resolving: 70 s are too few, 70 + 6 = 76 are enough.
  // The 80 s before didn't count.
  CHECK(after(6) == "result active list ");

  seat.game->isLiveSpectator = true;
  CHECK(told.Of("tournamentLobbyState", Lobby("other", "lobby")) == "lobby ");
  // player2 plays in the watched game, so news of his next lobby would tell that it is over; that
  // of "other" tells nothing.
  CHECK(told.Of("tournamentLobbyState", Lobby("player2", "lobby")) == "");
}

TEST_CASE("a caster is told the plans of the turns that went before, of the watched game only") {
  SeatsServer signedIn;
  engine::World menu;
  Told told;
  net::TournamentHooks& server = Tournaments::Hooks();
  server.OnSpectateStart("g", true, "t", "m");
  CHECK(signedIn.server.Sent().find(R"("op":"info")") != std::string::npos);
  // The server hasn't answered the request for details yet, and until then the match counts as a
  // single game.
  CHECK(Tournaments::CurrentGameMatch()->match.bo == 1);
  for (const char* gameId : {"g", "other"}) server.OnCastBacklogTurn(gameId, 1, core::TurnResult(), {{"a"}, {""}});
  // Two games sent a turn, but only the one for "g" is announced and kept.
  CHECK(told.Since() == "cast ");
  CHECK(CastBacklog::Take("g").size() == 1);
}

TEST_CASE("nobody leaves for a tournament's lobby in the middle of a game") {
  Seat seat;
  TournamentLobbyInfo lobby{.tournamentId = "t", .match = {.matchId = "m"}};
  CHECK_FALSE(Tournaments::GoToMatch(lobby));
  CHECK_FALSE(Tournaments::LobbyModeActive());
  // The end of the seat's own game is what makes the same call succeed.
  seat.server.Hear(R"({"type":"gameEnd","gameId":"g"})");
  CHECK(Tournaments::GoToMatch(lobby));
  CHECK(Tournaments::Hooks().WaitingLobby()->matchId == "m");
  Tournaments::ExitLobbyMode(true);
  CHECK(seat.server.Sent().find(R"("op":"leave")") != std::string::npos);
}

TEST_CASE("tournaments in words") {
  InFrench french;
  TournamentDetailInfo detail{.players = {{.userId = "BYE", .pseudo = "Bye"}, {.userId = "a", .pseudo = "Ann"}},
                              .swissStandings = {{{.userId = "a", .wins = 2}}}};
  // Of four upper rounds the second is two before the last, hence the quarter-final. A countdown
  // drops what is smaller than its last unit: 90,061,000 ms are 1 day, 1 hour, 1 minute and 1
  // second, shown as "1 j 1 h". A blank translation gives way to the first argument, not to the
  // English text.
  const std::pair<std::string, std::string> texts[] = {
      {Tournaments::StageLabel("upper", 1, "", 4, 3), "Tour 1"},
      {Tournaments::StageLabel("upper", 2, "", 4, 3), "Quart de finale"},
      {Tournaments::StageLabel("upper", 4, "", 4, 3), "Finale haute"},
      {Tournaments::StageLabel("upper", 4, "", 4, 0), "Finale"},
      {Tournaments::StageLabel("odd", 4, "", 4, 0), "odd"},
      {Tournaments::FormatLabel({.loserBracket = true, .groupStage = true}), "Groupes puis double élimination"},
      {Tournaments::BoLabel({.format = "swiss", .bo = {.swiss = 3, .swissLastRound = 5}}), "BO3, dernière ronde BO5"},
      {Tournaments::BoLabel({.bo = {.upper = 1, .grandFinal = 1}}), "BO1"},
      {Tournaments::RankLabel(3, 4), "3e-4e"},
      {Tournaments::RankLabel(0, 5), ""},
      {Tournaments::OutcomeText({.outcome = "advanced", .nextStage = "final"}),
       "Bravo, tu passes au tour suivant : Grande finale !"},
      {Tournaments::FormatCountdown(-5), "0:00"},
      {Tournaments::FormatCountdown(3'599'999), "59:59"},
      {Tournaments::FormatCountdown(3'600'000), "1 h 0 min"},
      {Tournaments::FormatCountdown(90'061'000), "1 j 1 h"},
      {Tournaments::PickText("Coupe", {{"fr", "  "}, {"en", "Cup"}}), "Coupe"},
      {Pseudo(detail, "BYE"), "exemption"},
      {Pseudo(detail, "z"), "?"}};
  // The expected texts are written with ordinary spaces, so special ones in the labels are evened
  // out first.
  for (const auto& [text, expected] : texts) CHECK(WithPlainSpaces(text) == expected);
  // "a" sits second, so his score has to come from score2, and his 2 wins from the Swiss
  // standings.
  TournamentLobbyInfo lobby = LobbyFromDetail(detail, {.p1 = "z", .p2 = "a", .score2 = 1}, "a");
  CHECK((Me(lobby, "a").pseudo == "Ann" && Me(lobby, "a").wins == 2 && MyScore(lobby, "a") == 1));
}
