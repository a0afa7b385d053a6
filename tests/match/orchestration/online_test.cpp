/*
 * Plays the server's side of an online match by hand: Duel feeds messages to the client, reads
 * what the game sends back, and keeps the server's own state, on which it resolves the turns. The
 * local player "me" has the second seat, so his board is turned half round: the server's tile (x,
 * y) is (9 - x, 9 - y) in his view. Plans and results cross between these two views. After a
 * result the cases run the arena for a moment, so that its frames can take the message in and show
 * the turn.
 */
#include "base/text.h"
#include "content/catalogues.h"
#include "core/rules/turn_resolver.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/arena.h"
#include "match/orchestration/ending/match_end.h"
#include "match/orchestration/hand_offs.h"
#include "match/orchestration/online/id_mapping.h"
#include "match/orchestration/online/match_clock.h"
#include "match/orchestration/online/online_match.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/planning/turn_planning.h"
#include "net/client.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"

using namespace match;

namespace {

// The server of a duel between "you", in the first seat, and "me".
struct Duel {
  // Declared before the arena, so it is built first and destroyed last, and the client exists as
  // long as the game that talks through it.
  Client server;
  // The order of playerIds gives the seats. The text ends in a comma so that the state can follow
  // it.
  const std::string sides = R"("playerIds":["you","me"],"player1Username":"You","player2Username":"Me",)";
  Arena arena;
  // The match as the server sees it, in the server's coordinates. Resolve moves it on turn by
  // turn.
  GameState state;

  Duel() {
    arena.Run(0.05f);  // the orchestrator listens
    const content::MapData& map = *content::Get().FindMap("Map_1v1");
    state.GameId = "g";
    state.TurnNumber = 1;
    state.Phase = core::GamePhase::Preparation;
    state.Map = map.ToMapDefinition();
    state.Players = {{.Id = "you", .Energy = 9, .TeamId = 0}, {.Id = "me", .Energy = 9, .TeamId = 1, .SlotIndex = 1}};
    for (const core::Player& player : state.Players) {
      const content::PawnDatabase& pawns = content::Get().pawns;
      state.Pawns.push_back(pawns.CreateKing(player.Id, map.GetKingSpawnPosition(player.SlotIndex)));
      state.Pawns.push_back(*pawns.CreatePawn("shark", player.Id, map.GetPawnSpawnPositions(player.SlotIndex)[0]));
    }
  }
  // Takes keys as raw JSON without the outer braces. The message itself carries the game id "g"
  // even when state.GameId has been changed.
  void Say(const std::string& type, const std::string& keys) {
    server.Hear("{\"type\":\"" + type + "\",\"gameId\":\"g\"," + keys + "}");
  }
  std::string State() const { return "\"state\":" + base::WriteJson(state); }
  void Start() {
    Say("gameStart", sides + State());
    arena.Run(0.2f);
    REQUIRE(arena.game->CurrentState());
    // Reading what was sent also empties it, so later checks see only what follows the start.
    server.Sent();
  }
  // Takes plans in the server's coordinates and keeps the new state, so the next call resolves the
  // following turn.
  void Resolve(const std::vector<core::PlayerActions>& plans) {
    core::TurnResult result = core::TurnResolver().Resolve(state, plans);
    state = result.NewState;
    Say("turnResult", "\"turnResult\":" + base::WriteJson(result));
  }
  GameManager& game() { return *arena.game; }
  // Uses up everything sent so far: a second question about the same messages would find nothing.
  bool Sends(std::string_view part) { return server.Sent().find(part) != std::string::npos; }
};

}  // namespace

TEST_CASE("an online turn is planned in the player's view and sent in the server's") {
  Duel duel;
  duel.Start();
  Position there = duel.state.RequirePawn("me_shark").Position,
           here = duel.game().CurrentState()->RequirePawn("me_shark").Position;
  CHECK(here == Position{9 - there.X, 9 - there.Y});
  CHECK_FALSE(duel.game().CurrentState()->RequirePawn("me_shark").Spells.empty());

  auto answer = duel.game().planning().AddActionAsync({.PawnId = "me_shark", .TargetPosition = {here.X, here.Y + 1}});
  CHECK(duel.game().PendingActions().size() == 1);  // shown at once
  std::string sent = duel.server.Sent();
  // One step up in the turned view is one step down for the server: 9 - (here.Y + 1) = there.Y -
  // 1, since here.Y = 9 - there.Y.
  CHECK(sent.find("\"Y\":" + std::to_string(there.Y - 1)) != std::string::npos);
  // 13 is the length of the text searched for, so the position is that of the id's first
  // character. The answer must carry the same id to be matched with its request.
  auto at = sent.find("\"requestId\":\"") + 13;
  duel.server.Hear("{\"type\":\"actionResult\",\"success\":true,\"requestId\":\"" +
                   sent.substr(at, sent.find('"', at) - at) + "\"}");
  REQUIRE(answer.IsDone());
  // The confirmation must not add the action a second time, nor leave it in the server's
  // coordinates.
  REQUIRE(duel.game().PendingActions().size() == 1);
  CHECK(duel.game().PendingActions()[0].TargetPosition == Position{here.X, here.Y + 1});

  REQUIRE(duel.game().planning().SubmitTurn());
  CHECK(duel.Sends("\"ready\""));
  duel.game().planning().CancelSubmit();
  CHECK(duel.Sends("\"unready\""));
  CHECK_FALSE(duel.game().TurnSubmitted);

  REQUIRE(duel.game().planning().SubmitTurn());
  duel.Resolve({{"me", {{.PawnId = "me_shark", .TargetPosition = {there.X, there.Y - 1}}}}, {"you", {}}});
  duel.arena.Run(0.2f);
  CHECK(duel.game().CurrentState()->TurnNumber == 2);
  CHECK(duel.game().CurrentState()->RequirePawn("me_shark").Position == Position{here.X, here.Y + 1});
  CHECK(duel.game().PendingActions().empty());
  CHECK(duel.Sends("\"animationDone\""));
}

TEST_CASE("without a connection a plan is not taken for sent") {
  Duel duel;
  duel.Start();
  duel.server.network->Disconnect();
  CHECK_FALSE(duel.game().planning().SubmitTurn());
  CHECK_FALSE(duel.game().TurnSubmitted);
}

TEST_CASE("results of another match are ignored") {
  Duel duel;
  duel.Start();
  // The message still says "g"; it is the state inside the result that belongs to another match.
  duel.state.GameId = "other";
  duel.Resolve({{"me", {}}, {"you", {}}});
  duel.arena.Run(0.2f);
  CHECK(duel.game().CurrentState()->TurnNumber == 1);
}

TEST_CASE("a match that goes on after a restart shows what was planned") {
  Duel duel;
  duel.state.TurnNumber = 3;
  // Read as milliseconds, this is 25 seconds after serverNowUtc below. The deadline must come
  // through the resume unchanged.
  duel.state.TurnDeadlineUtc = 1'700'000'030'000;
  Position there = duel.state.RequirePawn("me_shark").Position;
  net::GameResume message;
  message.gameId = "g";
  message.state = duel.state;
  message.myReady = true;
  message.serverNowUtc = 1'700'000'005'000;
  message.myActions = core::PlayerActions{"me", {{.PawnId = "me_shark", .TargetPosition = {there.X, there.Y - 1}}}};
  // No frame runs between this start and the resume, so the resume has to win over a start that
  // has just come in.
  duel.Say("gameStart", duel.sides + duel.State());
  duel.server.Sent();
  duel.game().online().ResumeOnlineGame(message);
  duel.arena.Run(0.2f);
  REQUIRE(duel.game().PendingActions().size() == 1);
  // The server's target (there.X, there.Y - 1) turns into (9 - there.X, 9 - (there.Y - 1)), which
  // is (9 - there.X, 10 - there.Y).
  CHECK(duel.game().PendingActions()[0].TargetPosition == Position{9 - there.X, 10 - there.Y});
  CHECK(duel.game().TurnSubmitted);
  CHECK(duel.game().CurrentState()->TurnDeadlineUtc == 1'700'000'030'000);
  CHECK(duel.Sends("\"animationDone\""));
}

TEST_CASE("the king of a player who gives up falls, then the match is over") {
  Duel duel;
  duel.Start();
  REQUIRE(duel.game().ending().CanForfeit());
  duel.game().ending().RequestForfeit();
  CHECK(duel.Sends("\"forfeitGame\""));
  // The request alone closes the way to a second one, before the server has answered.
  CHECK_FALSE(duel.game().ending().CanForfeit());
  duel.Say("gameEnd", R"("winnerId":"you","forfeitPlayerId":"me")");
  duel.arena.Run(0.2f);
  CHECK(duel.arena.isOver);
  CHECK(duel.arena.winner == "you");
  CHECK_FALSE(duel.game().CurrentState()->GetKing("me")->IsAlive);
}

TEST_CASE("a caster sees each turn two turns late, and all of them before the end") {
  Duel duel;
  duel.server.network->spectating.OnSpectateStart.Raise("g", {"you", "me"}, duel.state, "you");
  duel.arena.Run(0.2f);
  REQUIRE(duel.game().IsLiveSpectator());
  Spectating& watching = duel.game().spectating();
  watching.ToggleSpectatorCatchUp();
  // Results 2 and 3 are held back while turn 1 stays on the board. Only result 4 lets turn 2 be
  // shown, which keeps the distance at two turns.
  for (int turn = 2; turn <= 4; ++turn) {
    CHECK(duel.game().CurrentState()->TurnNumber == 1);
    duel.Resolve({{"me", {}}, {"you", {}}});
    duel.arena.Run(0.2f);
  }
  CHECK(duel.game().CurrentState()->TurnNumber == 2);
  CHECK(watching.SpectatorLiveTurnNumber() == 4);
  CHECK(duel.game().planning().AddActionAsync({}).Result().ErrorMessage() == "Spectator mode");
  // The end releases the turns still held, so the board reaches turn 4 before the match is over.
  duel.server.network->spectating.OnSpectateEnded.Raise("gameEnded", "you");
  duel.arena.Run(1);
  CHECK(duel.game().CurrentState()->TurnNumber == 4);
  CHECK(duel.arena.winner == "you");
}

TEST_CASE("an energy tile that was destroyed before the player came stays so") {
  Duel duel;
  // A reference into the server's own state, so its size further down is the count after the
  // removal.
  std::vector<Position>& tiles = duel.state.Map.Edit().EnergySpawnLocations;
  tiles.pop_back();
  // Names the catalogue's map, which still has the full list of tiles. The shorter list in the
  // state must win over it.
  duel.state.MapId = "Map_1v1";
  duel.Start();
  CHECK(duel.game().CurrentState()->EnergyPickups.size() == tiles.size());
  // Compared without regard to order; only the same set of tiles matters here.
  CHECK(std::ranges::is_permutation(duel.game().mapManager->GetEnergySpawnPositions(),
                                    duel.game().CurrentState()->Map->EnergySpawnLocations));
}

TEST_CASE("what the server still says of a match that was left does nothing to the next one") {
  Duel duel;
  duel.Start();
  duel.game().ReturnToMainMenu();
  duel.arena.world.scenes().Load("Game");
  duel.arena.Run(0.1f);
  duel.arena.StartSolo();
  // Both messages carry the id of the duel that was left, so the solo match must keep its deadline
  // of 0 and go on.
  duel.Say("timerStarted", R"("turnNumber":1,"turnDeadlineUtc":5000)");
  duel.Say("gameEnd", R"("winnerId":"you","forfeitPlayerId":"me")");
  duel.arena.Run(0.5f);
  CHECK(duel.game().CurrentState()->TurnDeadlineUtc == 0);
  CHECK_FALSE(duel.arena.isOver);
}

TEST_CASE("after somebody else's draft the match is watched, if the menu still shows that draft") {
  // Names the player in slot 0 whatever it returns; isWatching alone says whether the draft is
  // still shown.
  struct Menu : Component, DraftSpectator {
    bool isWatching = true;
    bool TryGetDraftSpectate(const std::string&, std::string& slot0PlayerId) const override {
      slot0PlayerId = "you";
      return isWatching;
    }
  };
  Duel duel;
  // Now neither seat belongs to "me", so the finished draft is somebody else's.
  duel.state.Players[1].Id = "other";
  Menu& menu = duel.arena.world.Create("Menu").Add<Menu>();
  duel.Say("draftComplete", duel.State());
  // The match must not be there after 4.5 seconds, and the matter is settled one second later. The
  // flag is changed in between, so the menu's answer has to be asked for late, not when the
  // message arrives.
  duel.arena.Run(4.5f);
  CHECK_FALSE(duel.game().CurrentState());
  SUBCASE("it does") {}
  SUBCASE("it has stopped") { menu.isWatching = false; }
  bool isWatched = menu.isWatching;
  duel.arena.Run(1);
  CHECK(duel.game().IsLiveSpectator() == isWatched);
  CHECK(duel.game().IsCurrentGame("g") == isWatched);
  CHECK_FALSE(duel.game().online().HasPending());
}

TEST_CASE("a caster's backlog comes before the live turns, and none of them twice") {
  Duel duel;
  duel.Say("spectateStart", duel.sides + duel.State() + R"(,"caster":true)");
  duel.arena.Run(0.2f);
  core::TurnResult missed = core::TurnResolver().Resolve(duel.state, std::vector<core::PlayerActions>());
  duel.state = missed.NewState;
  duel.Resolve({});
  // The live result already led to turn 3, and this entry holds the same state. The backlog is
  // also given in the wrong order, 2 before 1. Turns 2 and 3 must remain, each once, which makes
  // two buffered turns.
  CastBacklog::Keep("g", 2, {.NewState = duel.state});
  CastBacklog::Keep("g", 1, missed);
  duel.arena.Run(0.2f);
  CHECK(duel.game().spectating().SpectatorBufferedTurns() == 2);
  duel.Resolve({});
  duel.arena.Run(0.2f);
  // With turn 4 in hand as well, the delay of two turns allows turn 2 to be shown.
  CHECK(duel.game().CurrentState()->TurnNumber == 2);
}

TEST_CASE("ids of a board are renamed whole") {
  CHECK(RemapId("player1_wakz", "player1", "u17") == "u17_wakz");
  CHECK(RemapId("player1", "player1", "u17") == "u17");
  // The old id must match whole, up to the underscore or the end: "player10" merely begins like
  // "player1" and stays.
  CHECK(RemapId("player10_wakz", "player1", "u17") == "player10_wakz");
  core::TurnResult result;
  auto move = std::make_shared<core::MoveEvent>();
  move->PawnId = "player1_wakz";
  result.Events = {move};
  result.NewState.PendingDelayedSpells = {{.CasterId = "player1_wakz"}};
  // The copy shares its event with the first result through the pointer, so the renaming has to
  // give the result an event of its own instead of writing into the shared one.
  core::TurnResult other = result;
  RemapTurnResultPlayerIds(result, "player1", "u17");
  CHECK(result.Events[0]->As<core::MoveEvent>()->PawnId == "u17_wakz");
  CHECK(other.Events[0]->As<core::MoveEvent>()->PawnId == "player1_wakz");
  CHECK(result.NewState.PendingDelayedSpells[0].CasterId == "u17_wakz");
}
