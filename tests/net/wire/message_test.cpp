/*
 * Checks how typed messages turn into JSON and back: defaults for what is left out, tolerance for
 * parts that are wrong, errors that name a place, and the exact text written. Read parses a text
 * and fills a message of the wanted type, ErrorOf does the same but returns the error, and Written
 * lets a message convert to a Letter and takes its JSON. Replays go another way, through
 * ReplayPayload's own Write and Parse.
 */
#include "net/wire/message.h"

#include <doctest/doctest.h>

#include "base/log.h"
#include "core/model/multiboard_state.h"
#include "core/model/server_records.h"
#include "core/model/turn_events.h"
#include "net/wire/economy_records.h"
#include "net/wire/match_records.h"
#include "net/wire/puzzle_records.h"
#include "net/wire/ranking_records.h"
#include "net/wire/replay_payload.h"
#include "net/wire/social_records.h"

namespace {

template <net::Message M>
M Read(std::string_view json) {
  M message;
  auto error = net::ReadMessage(base::Json::Parse(json).value(), message);
  // CHECK_MESSAGE notes a failure and goes on, so the caller's checks still run on whatever was
  // filled in.
  CHECK_MESSAGE(!error, error.value_or(""));
  return message;
}

template <net::Message M>
std::string ErrorOf(std::string_view json) {
  M message;
  return net::ReadMessage(base::Json::Parse(json).value(), message).value_or("none");
}

std::string Written(const net::Letter& letter) { return letter.json; }

}  // namespace

TEST_CASE("what a message leaves out has its default") {
  // An unknown key is passed over, and null counts as left out, so seatIndex keeps its -1.
  auto emote = Read<net::SpectatorEmote>(R"({"type": "spectatorEmote", "extra": 1, "seatIndex": null})");
  CHECK(emote.seatIndex == -1);
  CHECK_FALSE(emote.emoteId);
  CHECK(Read<net::RankingResult>("{}").onlineCount == -1);
  CHECK(Read<net::AccountBanned>("{}").scope == "account");
  auto profile = Read<net::ProfileResult>(R"({"gold": 3})");
  CHECK((profile.gold == 3 && !profile.termsVersion && !profile.username));
  auto match = Read<net::GameStart>("{}");
  CHECK((!match.state && !match.playerIds));
}

TEST_CASE("nested records know their own defaults and take keys in any letter case") {
  auto players = Read<net::LobbyUpdated>(R"({"lobbyState":
      {"lobbyId": "L", "players": [{"userId": "a"}, {"userId": "b", "present": false}]}})")
                     .lobbyState->players;
  CHECK(players[0].present);
  CHECK_FALSE(players[1].present);
  CHECK(players[0].eloRating == 100);
  CHECK(Read<net::RankingResult>(R"({"season": {"tiers": null}})").season->myTierIndex == -1);
  CHECK(Read<net::QuestsResult>(R"({"quests": [{"questKey": "win", "target": 3}]})").quests[0].QuestKey == "win");
  auto shop = Read<net::ShopResult>(R"({"freeRotation": {"freePawnIds": ["wakz"]}})");
  CHECK(shop.freeRotation->FreePawnIds == std::vector<std::string>{"wakz"});
}

TEST_CASE("events of a turn are read by their names; unknown ones leave no hole") {
  base::LogCapture log;
  // The first event has no EventType and is recognised by its keys, which the log reports. The
  // second has one, but type names are matched by letter case, unlike keys, so it is dropped whole
  // and 3 events become 2.
  auto message = Read<net::TurnPlayed>(R"({"type": "turnResult", "turnResult": {"Events": [
    {"Order": 1, "PawnId": "a_king", "From": {"X": 1, "Y": 2}, "To": {"X": 2, "Y": 2}},
    {"EventType": "moveEvent", "Order": 2},
    {"EventType": "HealEvent", "Order": 3, "Color": "red"}]}})");
  const core::TurnEvents& events = message.turnResult->Events;
  REQUIRE(events.size() == 2);
  REQUIRE(events[0]->As<core::MoveEvent>());
  CHECK(events[0]->As<core::MoveEvent>()->To == core::Position{2, 2});
  CHECK(events[1]->As<core::HealEvent>());
  CHECK(log.Has("Unknown event type: moveEvent"));
  CHECK(log.Has("Type=MoveEvent, keys=[Order,PawnId,From,To], raw={\n"));
}

TEST_CASE("messages that can't be read name the place") {
  CHECK(ErrorOf<net::CurrencyResult>(R"({"gold": "much"})").find("gold: wants a whole number") == 0);
  std::string wide = R"({"BoardWidth": 100000})";
  // The same board, too wide at 100000, sits at several depths, and each error has to start with
  // the path to it. A board from the BoardEntries list is reported under Boards, the member that
  // it fills.
  for (const auto& [error, place] : {
           std::pair{ErrorOf<net::GameStart>(R"({"state": )" + wide + "}"), "state.BoardWidth: 100000"},
           {ErrorOf<net::TurnPlayed>(R"({"turnResult": {"NewState": )" + wide + "}}"),
            "turnResult.NewState.BoardWidth"},
           {ErrorOf<net::TDMultiGameStart>(R"({"multiboardState": {"BoardEntries": [{"playerId": "a", "board": )" +
                                           wide + "}]}}"),
            "multiboardState.Boards.BoardWidth"},
           {ErrorOf<net::CastBacklogTurn>(R"({"castActions": [{}, {"Actions": [{"TargetPosition": {"X": 99999}}]}]})"),
            "castActions."},
       })
    CHECK_MESSAGE(error.starts_with(place), error);
}

TEST_CASE("a part that can't be read leaves the rest alone") {
  // A wrong type costs the part it is in, not the message. In the list, the 7 ends the reading:
  // "l#0" before it is kept, "l#1" behind it is lost.
  auto config = Read<net::TDRewardConfig>(R"({"tdRewards": 5, "pendingTDRewards": ["l#0", 7, "l#1"]})");
  CHECK(net::OrEmpty(config.tdRewards).empty());
  CHECK(config.pendingTDRewards == std::vector<std::string>{"l#0"});
  auto match = Read<net::GameStart>(R"({"gameId": "g", "tournament": {"match": 1}})");
  CHECK((match.gameId == "g" && !match.tournament));
}

TEST_CASE("the server writes only what it sets, and both sides agree on it") {
  // Whole texts are compared, so the order of the keys counts too, with type in front.
  CHECK(Written(net::FriendOnline{{"a", ""}}) == R"({"type":"friendOnline","friendUserId":"a","friendUsername":""})");
  CHECK(Written(net::Pong{}) == R"({"type":"pong"})");
  CHECK(Written(net::PurchaseResult{.error = "no", .gold = 5, .itemId = "hat"}) ==
        R"({"type":"purchaseResult","error":"no","gold":5,"itemId":"hat"})");
  // A field that isn't set here can still go out: tier is written as 0.
  CHECK(
      Written(net::TDRewardClaimed{.levelId = "l"}) ==
      R"({"type":"tdRewardClaimed","levelId":"l","tier":0,"claimed":false,"goldEarned":0,"xpEarned":0,"chestCount":0})");
  CHECK(Written(net::MyPuzzles{{.NextCursor = "9"}}) == R"({"type":"myPuzzles","puzzles":[],"nextCursor":"9"})");

  core::GameState state;
  state.TurnNumber = 4;
  // playerIds is set but empty, which differs from not being set: it has to travel as [] for the
  // message read back to equal this one.
  net::GameStart start{{.gameId = "g", .state = state, .playerIds = std::vector<std::string>{}}};
  start.player1Username = "Ann";
  std::string json = Written(start);
  CHECK(json.find(R"({"type":"gameStart","player1Username":"Ann","gameId":"g","state":{)") == 0);
  CHECK(json.ends_with(R"("playerIds":[]})"));
  CHECK(base::Same(start, Read<net::GameStart>(json)));
}

TEST_CASE("boards of several players travel as a list") {
  core::MultiboardGameState state;
  state.Boards["a"].TurnNumber = 1;
  state.Boards["b"].TurnNumber = 2;
  std::string json = Written(net::TDMultiGameStart{.multiboardState = state});
  CHECK(json.find("\"Boards\"") == std::string::npos);
  CHECK(Read<net::TDMultiGameStart>(json).multiboardState->Boards.Find("b")->TurnNumber == 2);
  // BoardEntries is what counts, so "x" under Boards is ignored, as is the entry without a
  // playerId. "a" comes twice and the later board wins, with turn 7. The last entry of "b" has no
  // board, and "b" is gone, which leaves 1 board.
  auto odd = Read<net::TDMultiGameStart>(R"({"multiboardState": {"Boards": {"x": {}}, "BoardEntries":
      [{"board": {}}, {"playerId": "a", "board": {"TurnNumber": 1}}, {"playerId": "a", "board": {"TurnNumber": 7}},
       {"playerId": "b", "board": {}}, {"playerId": "b"}]}})");
  CHECK(odd.multiboardState->Boards.size() == 1);
  CHECK(odd.multiboardState->Boards.Find("a")->TurnNumber == 7);
}

TEST_CASE("replays come back as they were sent, or tell why not") {
  net::ReplayPayload replay{.GameId = "g"};
  replay.StartState.Pawns.push_back({.Id = "a_king"});
  // The second turn is empty and must still be there after the trip, or turns behind such a one
  // would move up.
  replay.Turns = {{{.PlayerId = "a"}}, {}};
  std::optional<std::string> error;
  auto back = net::ReplayPayload::Parse(replay.Write(), error);
  REQUIRE(back);
  CHECK(back->GameId == "g");
  CHECK(back->StartState.FindPawn("a_king"));
  CHECK(back->Turns.size() == 2);
  CHECK(back->Turns[0][0].PlayerId == "a");
  CHECK_FALSE(back->Tiebreak);
  replay.Tiebreak = core::TiebreakInfo{.Rule = "energy"};
  CHECK(net::ReplayPayload::Parse(replay.Write(), error)->Tiebreak->Rule == "energy");

  struct Case {
    std::string_view json, error;
  };
  // None of these gives a replay, but the reasons differ. An error from the server wins over a
  // replay beside it. startState has to be a text that holds JSON, so an object is a wrong type,
  // while the text {} has the right type but counts as no start state.
  for (auto [json, expected] : {Case{R"({"error": "expired", "replay": {}})", "expired"},
                                {R"({"error": null})", "none"},
                                {"", "Replay vide"},
                                {R"({"replay": {"gameId": "g"}})", "no_start_state"},
                                {R"({"replay": {"startState": "{}"}})", "no_start_state"},
                                {R"({"replay": {"startState": {}}})", "startState: wants a text"}}) {
    // The rounds share error, and the second expects none after the first left "expired" there, so
    // Parse has to clear it.
    CHECK_FALSE(net::ReplayPayload::Parse(json, error));
    CHECK(error.value_or("none") == expected);
  }
}
