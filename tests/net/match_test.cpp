/*
 * Feeds the client the server's messages about matches, drafts, lobbies and the stands and checks
 * what subscribers hear and in which order. The channels share state through the manager: the
 * start of a match sets the current game and the participants and empties the lobby, and its end
 * clears the game again. A saved game id lets a match be resumed later, so the cases also check
 * when it is erased. The last two cases are about the estimate of the server's time.
 */
#include <unistd.h>

#include "client.h"
#include "core/model/multiboard_state.h"
#include "net/connection/server_clock.h"
#include "net/lobby/draft_channel.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/match/participants.h"
#include "net/match/spectator_channel.h"

namespace {

// A lobby of the local player, whose user id is "me" throughout these cases.
constexpr auto lobby = R"({"type": "lobbyCreated", "lobbyState": {"lobbyId": "L", "hostUserId": "me"}})";

}  // namespace

TEST_CASE("a match from start to end") {
  Client client;
  net::MatchChannel& match = client.network->match;
  client.Hear(lobby);
  std::string told;
  match.OnGameStart.Connect([&](const std::string& id, const std::vector<std::string>& players, const auto& state) {
    // What a subscriber asks for is there already.
    CHECK(client.network->CurrentGameId() == id);
    CHECK(client.network->lobby.CurrentLobbyId().empty());
    // Two of the three entries are for "you"; the later one, with a rating of 120, wins.
    CHECK(client.network->stats.GetPlayerStats("you")->eloRating == 120);
    CHECK(client.log == "show:Me tournamentStart ");
    // Two players and turn 1 give "start21 ".
    told += "start" + std::to_string(players.size()) + std::to_string(state->TurnNumber) + " ";
  });
  // The speed in the message must be stored before the event is raised, because subscribers ask
  // the channel for it. Turn 2 at speed 3 gives "turn2x3 ".
  match.OnTurnResult.Connect([&](const auto& result) {
    told +=
        "turn" + std::to_string(result->NewState.TurnNumber) + "x" + std::to_string(match.LastResolutionSpeed()) + " ";
  });
  match.OnTimerStarted.Connect([&](int turn, std::int64_t deadline, std::int64_t) {
    told += "timer" + std::to_string(turn) + ":" + std::to_string(deadline) + " ";
  });
  match.OnGameReady.Connect([&] { told += "ready "; });
  match.OnOpponentReconnected.Connect([&](const std::string& player) { told += player + "Back "; });
  match.OnGameEnd.Connect(
      [&](const net::Text& winner) { told += "won:" + *winner + match.LastForfeitPlayerId() + " "; });

  // The local player is first in Players here, so the fields of player1 are his and the raft of
  // player2 belongs to the opponent.
  client.Hear(R"({"type": "gameStart", "gameId": "g", "playerIds": ["me", "you"], "vsBotOnDemand": true,
                  "state": {"TurnNumber": 1, "Players": [{"Id": "me"}, {"Id": "you"}]},
                  "playerStats": [{"userId": ""}, {"userId": "you"}, {"userId": "you", "eloRating": 120}],
                  "player1Username": "Me", "player2Username": "You", "player2BoatId": "raft"})");
  CHECK(match.VsBotOnDemand());
  CHECK(client.network->participants.Opponent.BoatId == "raft");
  CHECK_FALSE(client.network->participants.Local.BoatId);
  CHECK(client.settings.Text("Quenvale.ActiveGameId") == "g");

  // A deadline starts the timer before the match is told to be ready. The message names no turn,
  // hence "timer0:5"; without a deadline there is just "ready".
  client.Hear(R"({"type": "gameReady", "turnDeadlineUtc": 5})");
  client.Hear(R"({"type": "gameReady"})");
  client.Hear(R"({"type": "turnResult", "resolutionSpeed": 3, "turnResult": {"NewState": {"TurnNumber": 2}}})");
  // A message about another match must not bring back this one's opponent, so one "youBack" is
  // expected from the two.
  client.Hear(R"({"type": "opponentReconnected", "gameId": "other", "playerId": "you"})");
  client.Hear(R"({"type": "opponentReconnected", "gameId": "g", "playerId": "you"})");
  client.log.clear();
  // A draw outranks the winner named beside it in what the player is shown, while subscribers
  // still get the winner's id as sent.
  client.Hear(R"({"type": "gameEnd", "winnerId": "me", "isDraw": true, "forfeitPlayerId": "you"})");
  CHECK(told == "start21 timer0:5 ready ready turn2x3 youBack won:meyou ");
  CHECK(client.log == "draw ");
  CHECK(client.network->CurrentGameId().empty());
  CHECK_FALSE(client.settings.Has("Quenvale.ActiveGameId"));

  // Emotes reach the others for three more minutes.
  client.Sent();
  // The match is over and the current game id empty, so the channel has to remember g by itself.
  // At 179.9 seconds the emote still goes out, at the full 180 it is dropped.
  client.clock.Advance(179.9);
  match.SendEmote("0");
  CHECK(client.Sent() == "{\"action\":\"emote\",\"gameId\":\"g\",\"emoteId\":\"0\"}\n");
  client.clock.Advance(0.1);
  match.SendEmote("0");
  CHECK(client.Sent().empty());
}

TEST_CASE("who sits second is the second participant; a watcher never is") {
  Client client;
  // The second half of a message, closing brace included; each use puts its own type and fields in
  // front.
  constexpr std::string_view seats = R"("gameId": "g", "state": {"Players": [{"Id": "you"}, {"Id": "me"}]},
                                        "player1Username": "You", "player2Username": "Me"})";
  client.Hear(R"({"type": "gameStart", )" + std::string(seats));
  CHECK(client.network->participants.Local.Username == "Me");
  // The same seats, now watched. "me" sits second in them, yet the first seat is taken as the
  // local side, because a watcher has no seat of his own.
  client.Hear(R"({"type": "spectateStart", "caster": true, "turnNumber": 4, "serverNowUtc": 1700000001500, )" +
              std::string(seats));
  CHECK(client.network->participants.Local.Username == "You");
  // The message is 1500 ms ahead of the client's clock, which stands at 1700000000000.
  CHECK(client.network->spectating.Clock().ServerClockOffsetMs == 1500);
  CHECK(client.network->spectating.Clock().LiveTurnNumber == 4);
  // No time and no turn this time: the offset of the match watched before must not carry over.
  client.Hear(R"({"type": "spectateStart", )" + std::string(seats));
  CHECK(client.network->spectating.Clock().ServerClockOffsetMs == 0);
  client.Hear(R"({"type": "spectateEnded", "reason": "gameEnded"})");
  CHECK(client.network->CurrentGameId().empty());
}

TEST_CASE("a match is resumed only when the client asked for it, and once") {
  Client client;
  std::string told;
  client.network->match.OnGameResume.Connect([&](bool isResumed) { told += isResumed ? "yes " : "no "; });
  constexpr auto found = R"({"type": "gameResume", "found": true, "gameId": "g", "state": {}, "opponentSpeed": 5,
                             "player2Username": "Me"})";
  // Nobody asked for this answer, so it is ignored. Otherwise a stray message could pull the
  // player into a match.
  client.Hear(found);
  CHECK(told.empty());
  client.network->match.ResumeGame();
  client.Hear(found);
  // ResumeGame allows one answer. The first has used it up, and this repetition is not told.
  client.Hear(found);
  CHECK(told == "yes ");
  CHECK(client.network->match.OpponentResolutionSpeed() == 5);
  client.network->match.ResumeGame();
  // Found, but without an id there is nothing to go on with. It counts as a failure and erases the
  // saved match, so that it isn't asked for again.
  client.Hear(R"({"type": "gameResume", "found": true, "gameId": "", "state": {}})");
  CHECK(told == "yes no ");
  CHECK_FALSE(client.settings.Has("Quenvale.ActiveGameId"));
}

TEST_CASE("tower defence against others is not resumed like a duel") {
  Client client;
  constexpr auto start = R"({"type": "tdMultiGameStart", "gameId": "g", "state": {},
                             "multiboardState": {"BoardEntries": [{"playerId": "me", "board": {"TurnNumber": 1}}]}})";
  int boards = 0;
  client.network->match.OnTDMultiGameStart.Connect([&](const auto&, const auto&, const auto& state, const auto&) {
    // The wire carries a list of entries; the state keeps them by player, so one entry gives one
    // board.
    boards = static_cast<int>(state->Boards.size());
  });
  client.Hear(start);
  CHECK(boards == 1);
  client.network->match.OnMultiboardTurnResult.Connect([&](const core::MultiboardTurnResult& result) {
    // The message below has a single boardResult and doesn't say whose it is. It has to be filed
    // under the local player for subscribers to find it.
    REQUIRE(result.BoardResults.Find("me"));
    CHECK(result.BoardResults.Find("me")->Events.size() == 1);
    CHECK(result.GlobalEvents.size() == 1);
    // Shows that the handler ran at all, since the checks inside it would otherwise be skipped
    // unnoticed.
    boards = 9;
  });
  client.Hear(R"({"type": "tdMultiTurnResult", "boardResult": {"Events": [{"PawnId": "player1_wakz"}]},
                  "globalEvents": [{"EventType": "TDIncomeEvent", "PlayerId": "me"}]})");
  CHECK(boards == 9);
}

TEST_CASE("the draft's last state waits for screens that open late") {
  Client client;
  client.Hear(R"({"type": "gameStart", "gameId": "g", "player2Username": "Me"})");
  client.Hear(R"({"type": "draftPhaseResult", "draftState": {"CurrentPhase": 2}})");
  CHECK(client.network->draft.GetCachedDraftPhaseResult("g")->CurrentPhase == 2);
  // The kept state belongs to the current match. An older or an empty id gets nothing, so a late
  // screen can't show the draft of another match.
  CHECK_FALSE(client.network->draft.GetCachedDraftPhaseResult("older"));
  CHECK_FALSE(client.network->draft.GetCachedDraftPhaseResult(""));
  // A forfeit in the draft ends the match like a gameEnd: the current and the saved id both go.
  client.Hear(R"({"type": "draftForfeit", "forfeitPlayerId": "you"})");
  CHECK(client.network->CurrentGameId().empty());
  CHECK_FALSE(client.settings.Has("Quenvale.ActiveGameId"));
}

TEST_CASE("the current lobby follows the server") {
  Client client;
  net::LobbyChannel& channel = client.network->lobby;
  std::string told;
  channel.OnInviteSent.Connect([&](bool, const std::string&, const std::string& id) { told += "sent:" + id + " "; });
  channel.OnLobbyUpdated.Connect([&](const net::LobbyState& state) { told += "updated:" + state.lobbyId + " "; });
  channel.OnLobbyJoined.Connect(
      [&](const std::string& user, auto&, bool guest) { told += user + (guest ? "! " : " "); });
  channel.OnMatchDeclined.Connect([&] { told += "declined "; });

  // Without a state there is no lobby to enter.
  client.Hear(R"({"type": "lobbyCreated"})");
  CHECK(channel.CurrentLobbyId().empty());
  // A failed invitation is told with its id but doesn't make X the current lobby. The first
  // success does so with L, and M can't replace it. The last message has no id, so L is told
  // instead.
  client.Hear(R"({"type": "inviteSent", "success": false, "lobbyId": "X"})");
  client.Hear(R"({"type": "inviteSent", "success": true, "lobbyId": "L"})");
  client.Hear(R"({"type": "inviteSent", "success": true, "lobbyId": "M"})");
  client.Hear(R"({"type": "inviteSent", "success": true})");
  CHECK(channel.CurrentLobbyId() == "L");
  CHECK(told == "sent:X sent:L sent:M sent:L ");
  told.clear();

  client.Hear(lobby);
  // Without a state the refusal is simply passed on. The next one brings a state, which is taken
  // over and told first: "updated:N declined ".
  client.Hear(R"({"type": "matchDeclined"})");
  client.Hear(R"({"type": "matchDeclined", "lobbyId": "N", "lobbyState": {"lobbyId": "N"}})");
  // With both ids the host is told. Without a host it is the guest, marked by an exclamation mark,
  // and with neither the event isn't raised.
  client.Hear(R"({"type": "lobbyJoined", "hostUserId": "a", "guestUserId": "b"})");
  client.Hear(R"({"type": "lobbyJoined", "guestUserId": "b"})");
  client.Hear(R"({"type": "lobbyJoined"})");
  CHECK(told == "declined updated:N declined a b! ");
  // The declined invitation frees the lobby id but keeps the state, so the two can differ until
  // the lobby is disbanded.
  client.Hear(R"({"type": "inviteDeclined"})");
  CHECK(channel.CurrentLobbyId().empty());
  CHECK(channel.CurrentLobbyState()->lobbyId == "N");
  client.Hear(R"({"type": "lobbyDisbanded"})");
  CHECK_FALSE(channel.CurrentLobbyState());
}

TEST_CASE("the stands keep whoever could be read") {
  Client client;
  std::string seen;
  client.network->spectating.OnSpectatorSeats.Connect([&](const std::vector<net::ArenaSeatOccupant>& seats) {
    for (const auto& seat : seats) seen += seat.UserId + std::to_string(seat.SeatIndex) + (seat.IsCaster ? "c " : " ");
    seen += "; ";
  });
  // A missing seatIndex becomes -1 and a caster of null counts as false, which gives "b-1 ". The
  // number as userId can't be read, but it must not cost the seats before it.
  client.Hear(R"({"type": "spectatorSeats", "seats": [{"userId": "a", "seatIndex": 3, "caster": true},
                  {"userId": "b", "caster": null}, {"userId": 5}, {"userId": "c"}]})");
  // No list at all is told as an empty one, so that a subscriber clears the seats he shows.
  client.Hear(R"({"type": "spectatorSeats"})");
  CHECK(seen == "a3c b-1 ; ; ");
}

TEST_CASE("whatever the opponent does shows that he is back") {
  Client client;
  client.Hear(R"({"type": "gameStart", "gameId": "g"})");
  int returns = 0;
  client.network->match.OnOpponentReconnected.Connect([&](const std::string& who) {
    CHECK(who == "you");
    ++returns;
  });
  // The opponent wasn't away, so his being ready is no return.
  client.Hear(R"({"type": "opponentReady"})");
  CHECK(returns == 0);
  client.network->match.ResumeGame();
  // The reconnect deadline is what tells that the opponent is away. The count of his actions comes
  // along, because this client wasn't there to count them.
  client.Hear(R"({"type": "gameResume", "found": true, "gameId": "g", "state": {}, "opponentId": "you",
                  "opponentReconnectDeadlineUtc": 1700000090000, "opponentActionCount": 2})");
  CHECK(client.network->match.CurrentOpponent().awayId == "you");
  CHECK(client.network->match.CurrentOpponent().actionCount == 2);
  // No message says that he has reconnected; being ready is proof enough. It raises the event once
  // and empties awayId.
  client.Hear(R"({"type": "opponentReady"})");
  CHECK(returns == 1);
  CHECK(client.network->match.CurrentOpponent().awayId.empty());
  CHECK(client.network->match.CurrentOpponent().isReady);

  client.Hear(R"({"type": "opponentDisconnected", "gameId": "g", "playerId": "you"})");
  client.network->match.ResumeGame();  // meanwhile he has returned, and this player wasn't there to hear it
  // No deadline this time, so he is back. The client still had him as away and has to tell his
  // return itself.
  client.Hear(R"({"type": "gameResume", "found": true, "gameId": "g", "state": {}, "opponentId": "you"})");
  CHECK(returns == 2);
}

TEST_CASE("a time that no clock can show is not the server's") {
  Client client;
  client.Hear(R"({"type": "pong", "serverNowUtc": 1700000005000})");
  // The largest 64-bit number would overflow once an offset is added to it, so neither message may
  // touch the 5000 ms learnt from the pong.
  client.Hear(R"({"type": "gameReady", "turnDeadlineUtc": 9223372036854775807, "serverNowUtc": 9223372036854775807})");
  client.Hear(R"({"type": "spectateStart", "gameId": "g", "serverNowUtc": 9223372036854775807})");
  CHECK(client.network->spectating.Clock().ServerClockOffsetMs == 5000);
  CHECK(net::ServerClock::NowUtc() == 1'700'000'005'000);
}

TEST_CASE("a message that lay there while the device slept doesn't set the server's clock back") {
  Client client;
  client.Hear(R"({"type": "pong", "serverNowUtc": 1700000005000})");
  // The server's time should now be 95 seconds past the first pong, thus 1700000100000.
  client.clock.Advance(95);
  // Just one second later than the first pong, so 94 seconds behind the estimate. It must have
  // been waiting all that time and is ignored.
  client.Hear(R"({"type": "pong", "serverNowUtc": 1700000006000})");
  CHECK(net::ServerClock::NowUtc() == 1'700'000'100'000);
  client.ComeBack();
  // Ten seconds behind the estimate, yet accepted: after coming back the old estimate no longer
  // counts, or a server with a slower clock would never be believed.
  client.Hear(R"({"type": "pong", "serverNowUtc": 1700000090000})");  // of a server whose clock is behind
  CHECK(net::ServerClock::NowUtc() == 1'700'000'090'000);
}
