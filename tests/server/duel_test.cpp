/*
 * Plays duels by sending the server what clients would send and checking what the players hear
 * back, from matchmaking through turns, replay and rewards to a restart on the same store. A turn
 * goes round in a fixed order: plans, then ready from both or the clock, then turnResult, then
 * animationDone with the next turn's number. Wait moves time in milliseconds, so limits can be
 * tested one millisecond before the mark and at it. Types empties what it reports, which is why
 * some calls ignore its answer: the next check then sees just the news.
 */
#include "server/match/duel.h"

#include "core/ai/simple_ai.h"
#include "core/model/bounds.h"
#include "core/planning/local_action_server.h"
#include "core/rules/turn_resolver.h"
#include "duel_clients.h"
#include "net/wire/message.h"
#include "net/wire/replay_payload.h"
#include "server/store.h"
#include "store_file.h"

namespace {

// Plans from the player's own view, as a client would, so the AI knows no more than the messages
// told. The planner is new for each call, which keeps plans of an earlier turn out of this one.
core::PlayerActions Think(core::SimpleAI& player, const core::GameState& view, base::Name playerId) {
  core::LocalActionServer planner;
  planner.Reset(playerId);
  planner.SetGameState(&view);
  return player.GenerateActions(view, playerId, planner);
}

}  // namespace

TEST_CASE("a duel against a bot, to its end") {
  DuelClients clients;
  TestClient& ann = clients.Enter("Ann");
  clients.Say(ann, R"({"action":"joinGame","ridozId":"whaliow","boatId":"radeau","kingSkinId":""})");
  CHECK(clients.Types(ann) == "matchmaking ");
  // The search for a human lasts 10 s: at 9,999 ms nothing has come, and one millisecond later the
  // bot's match begins.
  clients.Wait(9'999);
  CHECK(clients.Types(ann) == "");
  clients.Wait(1);
  Json start = ann.heard.front();
  CHECK(start["vsBotOnDemand"].Bool());
  CHECK(start["player1Username"].Text() == "Ann");
  CHECK(start["player1RidozId"].Text() == "classic");  // the other one isn't hers
  CHECK(start["player2Username"].Text() != "");
  core::GameState state = clients.Start(ann);
  CHECK(state.Pawns.size() == 12);
  CHECK(state.FindPawn(ann.userId + "_wakz") != nullptr);

  clients.Do(ann, "introComplete");
  // The clock began at 1,700,000,000,000 and 10,000 ms went into matchmaking; the first turn then
  // gets 45,000 ms, counted from gameReady.
  CHECK(clients.Hear(ann, "gameReady")["turnDeadlineUtc"].Int() == 1'700'000'010'000 + 45'000);
  clients.Do(ann, "setResolutionSpeed", ",\"speed\":3");
  CHECK(clients.Hear(ann, "opponentSpeed")["speed"].Int() == 3);  // the bot follows
  core::SimpleAI player(base::Random(3));
  while (state.Phase != core::GamePhase::Finished && state.TurnNumber < 100) {
    core::PlayerActions plan = Think(player, state, ann.userId);
    clients.Do(ann, "submitAction", ",\"playerActions\":" + base::WriteJson(plan));
    CHECK(clients.Hear(ann, "actionsReceived")["actionCount"].Int() == plan.Actions.size());
    clients.Ready(ann, state.TurnNumber);
    clients.Wait(6'000);  // the bot takes its time
    Json result = clients.Hear(ann, "turnResult");
    REQUIRE(result.Exists());
    CHECK(result["resolutionSpeed"].Int() == 3);
    state = StateIn(result["turnResult"]["NewState"]);
    // state is already the new one here, so its TurnNumber names the turn to come, not the one
    // just shown.
    if (state.Phase != core::GamePhase::Finished) clients.Watched(ann, state.TurnNumber);
  }

  Json end = clients.Hear(ann, "gameEnd");
  bool hasWon = end["winnerId"].Text() == ann.userId;
  // No player has the id "nobody", so a match that ends without a winner fails this check.
  CHECK(end["winnerId"].Text() == state.WinnerId.value_or("nobody").Text());
  Json rewards = clients.Hear(ann, "matchRewards");
  CHECK(rewards["goldEarned"].Int() == (hasWon ? 30 : 10));
  CHECK(rewards["newElo"].Int() == 100);
  CHECK(clients.Hear(ann, "xpGained")["xpEarned"].Int() > 0);
  clients.Say(ann, R"({"action":"getProfile"})");
  CHECK(clients.Hear(ann, "profileResult")["gold"].Int() == (hasWon ? 30 : 10));

  // The replay comes to the same end.
  clients.Do(ann, "getReplay");
  std::optional<std::string> error;
  auto replay = net::ReplayPayload::Parse(clients.Hear(ann, "replayData").Write(), error);
  REQUIRE_MESSAGE(replay, error.value_or(""));
  core::GameState again = replay->StartState;
  // The replay holds a start state and the plans of the turns, not their results. Resolving them
  // again reaches the same end just as long as TurnResolver gives the same result for the same
  // input.
  for (const auto& plans : replay->Turns) again = core::TurnResolver().Resolve(again, plans).NewState;
  CHECK(again.TurnNumber == state.TurnNumber);
  CHECK(again.GetKing(ann.userId)->IsAlive == state.GetKing(ann.userId)->IsAlive);
  clients.Say(ann, R"({"action":"getReplay","gameId":"none"})");
  CHECK(clients.Hear(ann, "replayData")["error"].Text() == "not_found");
}

TEST_CASE("a developer ends the duel as he likes, without naming it") {
  for (std::string outcome : {"win", "loss", "draw"}) {
    CAPTURE(outcome);
    DuelClients clients;
    auto [ann, bob] = clients.Pair();
    clients.Types(*bob);
    clients.Say(*ann, R"({"action":"debugForceResult","outcome":")" + outcome + "\"}");
    Json end = clients.Hear(*bob, "gameEnd");
    REQUIRE(end.Exists());
    // The outcome is told from the asker's side: "win" names Ann, "loss" names Bob, and a draw
    // leaves winnerId empty.
    CHECK(end["winnerId"].Text() == (outcome == "win" ? ann->userId : outcome == "loss" ? bob->userId : ""));
  }
}

TEST_CASE("two players to the end: both see the same match, but for what is hidden") {
  DuelClients clients;
  auto [ann, bob] = clients.Pair();
  clients.Say(*ann, R"({"action":"resumeGame"})");
  clients.Say(*bob, R"({"action":"resumeGame"})");
  struct Side {
    TestClient& client;
    core::GameState view;
    core::SimpleAI player;
  } sides[] = {{*ann, StateIn(clients.Hear(*ann, "gameResume")["state"]), core::SimpleAI(base::Random(5))},
               {*bob, StateIn(clients.Hear(*bob, "gameResume")["state"]), core::SimpleAI(base::Random(6))}};
  while (sides[0].view.Phase != core::GamePhase::Finished && sides[0].view.TurnNumber < 100) {
    int turn = sides[0].view.TurnNumber;
    for (Side& side : sides) {
      core::PlayerActions plan = Think(side.player, side.view, side.client.userId);
      clients.Do(side.client, "submitAction", ",\"playerActions\":" + base::WriteJson(plan));
    }
    for (Side& side : sides) clients.Ready(side.client, turn);
    for (Side& side : sides) side.view = StateIn(clients.Hear(side.client, "turnResult")["turnResult"]["NewState"]);
    core::GameState& mine = sides[0].view;
    for (const core::Pawn& pawn : sides[1].view.Pawns) {
      core::Pawn& seen = mine.RequirePawn(pawn.Id);
      bool isHidden = pawn.HasEffect(core::StatusEffectType::Invisibility);
      // Goes through the pawns as Bob sees them. An invisible pawn has its place in its owner's
      // view alone, so the two positions must differ exactly for those, whether the pawn is Ann's
      // or Bob's.
      CHECK((seen.Position == pawn.Position) == !isHidden);
      seen.Position = pawn.Position;
    }
    CHECK(base::WriteJson(mine.Pawns) == base::WriteJson(sides[1].view.Pawns));
    for (Side& side : sides) clients.Watched(side.client, turn + 1);
  }
  Json end = clients.Hear(*ann, "gameEnd");
  CHECK(end["winnerId"].Text() == clients.Hear(*bob, "gameEnd")["winnerId"].Text());
  int annsElo = static_cast<int>(clients.Hear(*ann, "matchRewards")["newElo"].Int());
  CHECK(annsElo == (end["winnerId"].Text() == ann->userId ? 116 : 84));
}

TEST_CASE("where both kings fall, both players hear what decided, and so does who asks for the replay") {
  DuelClients clients;
  auto [ann, bob] = clients.Pair();
  // Two turns bring the kings near each other, and in the third both head for (7,5), where they
  // fall together and a tiebreak has to name the winner.
  const core::Position annsWay[] = {{5, 2}, {7, 3}, {7, 5}}, bobsWay[] = {{4, 7}, {6, 6}, {7, 5}};
  Json last;
  for (int turn = 0; turn < 3; ++turn) {
    CHECK(clients.Step(*ann, turn, "king", annsWay[turn])["success"].Bool());
    CHECK(clients.Step(*bob, turn, "king", bobsWay[turn])["success"].Bool());
    for (TestClient* player : {ann, bob}) clients.Ready(*player, turn);
    // Overwritten for each player in each turn, so after the loop it holds what Bob heard of the
    // third turn. The check against Ann's gameEnd then ties both sides together.
    for (TestClient* player : {ann, bob}) last = clients.Hear(*player, "turnResult")["turnResult"]["Tiebreak"];
    for (TestClient* player : {ann, bob}) clients.Watched(*player, turn + 1);
  }
  CHECK(last["Rule"].Text() == "seed");  // all was equal
  CHECK(last["WinnerId"].Text() == clients.Hear(*ann, "gameEnd")["winnerId"].Text());
  clients.Do(*ann, "getReplay");
  std::optional<std::string> error;
  auto replay = net::ReplayPayload::Parse(clients.Hear(*ann, "replayData").Write(), error);
  // The second pair of parentheses hands doctest one finished bool, as it can't take && apart. The
  // order keeps an empty replay from being looked into.
  REQUIRE((replay && replay->Tiebreak));
  CHECK(replay->Tiebreak->WinnerId->Text() == last["WinnerId"].Text());
}

TEST_CASE("two players plan, take back, get ready, and hear little of each other") {
  DuelClients clients;
  auto [ann, bob] = clients.Pair();
  CHECK(clients.Types(*ann) == "gameReady ");
  CHECK(clients.Types(*bob) == "gameReady ");

  CHECK(clients.Step(*ann, 0, "wakz", {2, 2})["success"].Bool());
  Json refused = clients.Step(*ann, 0, "wakz", {9, 9});
  CHECK_FALSE(refused["success"].Bool());
  CHECK(refused["requestId"].Text() == "req_1");
  CHECK(refused["message"].Text() != "");
  CHECK_FALSE(clients.Step(*ann, 1, "tioo", {4, 2})["success"].Bool());  // of another turn
  CHECK_FALSE(clients.Step(*bob, 0, "wakz", {2, 2})["success"].Bool());  // it would have to cross the board
  CHECK(clients.Types(*bob) == "");
  clients.Do(*ann, "cancelPawnActions", ",\"requestId\":\"req_2\",\"pawnId\":\"" + ann->userId + "_wakz\"");
  CHECK(clients.Hear(*ann, "cancelResult")["success"].Bool());
  CHECK(clients.Types(*bob) == "opponentActionCount ");

  // A ready for turn 1 doesn't count while turn 0 runs: Bob hears opponentReady once below, for
  // the second call. From then on Ann's plans are refused until she takes it back.
  clients.Ready(*ann, 1);
  clients.Ready(*ann, 0);
  CHECK_FALSE(clients.Step(*ann, 0, "wakz", {2, 2})["success"].Bool());
  clients.Do(*ann, "unready");
  clients.Do(*ann, "setResolutionSpeed", ",\"speed\":5");
  clients.Do(*bob, "setResolutionSpeed", ",\"speed\":3");
  clients.Do(*bob, "setResolutionSpeed", ",\"speed\":1000");
  CHECK(clients.Types(*bob) == "opponentReady opponentUnready opponentSpeed ");
  CHECK(clients.Step(*ann, 0, "wakz", {2, 2})["success"].Bool());

  // Nobody is ready: the clock decides, with a moment for plans that are under way.
  clients.Wait(45'999);
  // The turn's 45,000 ms are followed by 1,000 ms of grace, so nothing is resolved at 45,999 ms
  // and one more brings the result.
  CHECK_FALSE(clients.Hear(*bob, "turnResult").Exists());
  clients.Wait(1);
  Json result = clients.Hear(*bob, "turnResult");
  CHECK(result["resolutionSpeed"].Int() == 3);
  core::GameState state = StateIn(result["turnResult"]["NewState"]);
  CHECK(state.FindPawn(ann->userId + "_wakz")->Position == core::Position{2, 2});

  // A plan that comes too late does not count for the next turn.
  core::PlayerActions late{ann->userId, {{.PawnId = ann->userId + "_wakz", .TargetPosition = {2, 3}}}};
  // This arrives after the result of turn 0 and before Ann's animationDone for turn 1. The last
  // check shows that it was dropped: the pawn is still on (2,2), not on (2,3).
  clients.Do(*ann, "submitAction", ",\"playerActions\":" + base::WriteJson(late));
  clients.Ready(*ann, 0);
  clients.Watched(*ann, 1);
  clients.Types(*bob);
  // Ann has watched the animation, but Bob hasn't said so. The clock of turn 1 waits for him for
  // 30,000 ms at most, counted here from the result, as no time has passed since.
  clients.Wait(29'999);
  CHECK(clients.Types(*bob) == "");
  clients.Wait(1);  // nobody waits longer for somebody who still watches
  CHECK(clients.Types(*bob) == "timerStarted ");
  clients.Ready(*ann, 1);
  clients.Ready(*bob, 1);
  state = StateIn(clients.Hear(*ann, "turnResult")["turnResult"]["NewState"]);
  CHECK(state.FindPawn(ann->userId + "_wakz")->Position == core::Position{2, 2});
}

TEST_CASE("plans that name what isn't there, or isn't theirs, are refused and never harm the match") {
  DuelClients clients;
  auto [ann, bob] = clients.Pair();
  base::Random luck(1);
  std::vector<std::string> ids = {"",
                                  "nobody",
                                  "_",
                                  ann->userId,
                                  ann->userId + "_nobody",
                                  ann->userId + "_king",
                                  ann->userId + "_wakz",
                                  bob->userId + "_king",
                                  bob->userId + "_wakz",
                                  "hook",
                                  "king"};
  auto any = [&] { return base::Name(luck.Pick(ids)); };
  for (int i = 0; i < 400; ++i) {
    // Below(7) - 1 gives types from -1 to 5, and Below(14) - 2 gives coordinates from -2 to 11, so
    // negative values are drawn too.
    core::GameAction action{.Type = static_cast<core::ActionType>(luck.Below(7) - 1),
                            .PawnId = any(),
                            .TargetPosition = {luck.Below(14) - 2, luck.Below(14) - 2}};
    if (luck.Below(2)) action.SpellId = any();
    if (luck.Below(2)) action.TargetPawnId = any();
    // 400 rounds of 100 ms make 40,000 ms, which stays within the first turn's 45,000, so turn 0
    // is still open when both get ready.
    clients.Wait(100);
    clients.Say(*bob, R"({"action":"ping"})");
    clients.Do(*ann, "planAction", ",\"requestId\":\"r\",\"turnNumber\":0,\"gameAction\":" + base::WriteJson(action));
    Json answer = clients.Hear(*ann, "actionResult");
    REQUIRE_MESSAGE(answer.Exists(), base::WriteJson(action));
    if (answer["success"].Bool()) CHECK_MESSAGE(core::OwnerOf(action.PawnId) == ann->userId, base::WriteJson(action));
    // The player's id is drawn too, so a plan may claim to come from somebody else. It still has
    // to be acknowledged.
    clients.Do(*ann, "submitAction", ",\"playerActions\":" + base::WriteJson(core::PlayerActions{any(), {action}}));
    CHECK(clients.Hear(*ann, "actionsReceived").Exists());
  }
  clients.Ready(*ann, 0);
  clients.Ready(*bob, 0);
  CHECK(clients.Hear(*bob, "turnResult").Exists());
}

TEST_CASE("a lost player comes back in the middle of a turn, or forfeits") {
  DuelClients clients;
  auto [ann, bob] = clients.Pair();
  clients.Step(*ann, 0, "wakz", {2, 2});
  clients.Wait(10'000);
  clients.Drop(*ann);
  Json lost = clients.Hear(*bob, "opponentDisconnected");
  CHECK(lost["playerId"].Text() == ann->userId);
  CHECK(lost["reconnectDeadlineUtc"].Int() - lost["serverNowUtc"].Int() == 90'000);
  clients.Wait(5'000);
  clients.Connect(*ann);
  CHECK(clients.Types(*bob) == "");  // she may be in the menu
  clients.Say(*ann, R"({"action":"resumeGame","gameId":""})");
  CHECK(clients.Types(*bob) == "opponentReconnected ");
  Json resumed = clients.Hear(*ann, "gameResume");
  CHECK(resumed["found"].Bool());
  CHECK(resumed["gameId"].Text() == clients.gameId);
  // The turn's clock ran on while she was away: 45,000 ms less the 10,000 before the loss and the
  // 5,000 after it.
  CHECK(resumed["state"]["TurnDeadlineUtc"].Int() - resumed["serverNowUtc"].Int() == 30'000);
  CHECK(resumed["myActions"]["Actions"].Size() == 1);
  CHECK(resumed["opponentId"].Text() == bob->userId);
  CHECK(resumed["player2Username"].Text() == "Bob");

  // A newer connection takes the place of one that still seems open, which is told so; nobody else notices.
  server::ConnectionId old = ann->id;
  clients.Connect(*ann);
  REQUIRE(clients.odd.size() == 1);
  CHECK(clients.odd[0].to == old);
  CHECK(clients.odd[0].code == net::SignedInElsewhere);
  clients.odd.clear();
  // Goes in by the old connection's id, past Ann's client, which has the new one. Neither this
  // forfeit nor the close after it may touch the match, or a late message from a replaced
  // connection would end it.
  clients.server.Receive(old, R"({"action":"forfeitGame","gameId":")" + clients.gameId + "\"}");
  clients.server.Closed(old);
  clients.Wait(0);
  CHECK(clients.Types(*bob) == "");

  // Silence is a lost connection, too.
  ann->pings = false;
  clients.Wait(30'000);
  REQUIRE(clients.odd.size() == 1);
  CHECK(clients.odd[0].kind == server::Packet::Kind::BreakOff);
  CHECK(clients.odd[0].to == ann->id);
  CHECK(clients.Hear(*bob, "opponentDisconnected").Exists());
  clients.Drop(*bob);
  clients.Wait(89'999);
  // Ann's 90,000 ms began with the break-off, and no time passed before Bob's drop. At 89,999 ms
  // the match therefore still runs, and Bob is back to hear it end one millisecond later, with
  // Ann, who went first, as the loser.
  clients.Connect(*bob);
  clients.Types(*bob);
  clients.Wait(1);
  Json end = clients.Hear(*bob, "gameEnd");
  CHECK(end["forfeitPlayerId"].Text() == ann->userId);
  CHECK(end["winnerId"].Text() == bob->userId);
  CHECK(clients.Hear(*bob, "matchRewards")["newElo"].Int() == 116);
  clients.Connect(*ann);
  clients.Say(*ann, R"({"action":"resumeGame","gameId":")" + clients.gameId + "\"}");
  CHECK_FALSE(clients.Hear(*ann, "gameResume")["found"].Bool());
  clients.Say(*ann, R"({"action":"getProfile"})");
  CHECK(clients.Hear(*ann, "profileResult")["eloRating"].Int() == 84);
}

TEST_CASE("emotes reach the other player for three minutes after the end, but never a new match") {
  DuelClients clients;
  auto [ann, bob] = clients.Pair();
  clients.Types(*bob);
  clients.Do(*ann, "forfeitGame");
  CHECK(clients.Types(*bob) == "gameEnd matchRewards xpGained achievementsUnlocked ");
  auto emote = [&](std::string_view id) {
    // Four emotes a second get through, so 250 ms between them keep this limit out of the other
    // checks.
    clients.Wait(250);
    clients.Do(*ann, "emote", ",\"emoteId\":\"" + std::string(id) + "\"");
    return clients.Types(*bob);
  };
  CHECK(emote("0") == "opponentEmote ");
  CHECK(emote("__ridozHover:1") == "opponentEmote ");
  CHECK(emote("13") == "");  // not hers
  clients.Wait(1000);
  for (int i = 0; i < 5; ++i) clients.Do(*ann, "emote", ",\"emoteId\":\"0\"");
  CHECK(clients.Types(*bob) == "opponentEmote opponentEmote opponentEmote opponentEmote ");  // four a second
  clients.Wait(1000);
  clients.Enter("Cleo");
  clients.server.Command("duel Cleo bot");
  REQUIRE(clients.server.Command("watch Bob Cleo") == "ok");
  clients.Wait(1000);
  clients.Types(*bob);
  CHECK(emote("0") == "");
  clients.Say(*bob, R"({"action":"joinGame"})");
  clients.Wait(10'000);
  clients.Types(*bob);
  CHECK(emote("0") == "");
  clients.server.Command("end Bob win");
  // The waits before this add up to 14,250 ms since the forfeit. With these 170,000 and the 250 in
  // emote it makes 184,500, past the 180,000 of the three minutes.
  clients.Wait(170'000);
  clients.Types(*bob);
  CHECK(emote("0") == "");
}

TEST_CASE("who never heard of the beginning is told again, or forfeits") {
  DuelClients clients;
  TestClient &ann = clients.Enter("Ann"), &bob = clients.Enter("Bob");
  // The fault breaks Ann's connection on gameStart, so she has no state and Bob's Start alone
  // supplies the gameId. That is why Pair can't be used here.
  clients.server.Command("fault Ann gameStart Reset");
  clients.Say(ann, R"({"action":"joinGame"})");
  clients.Say(bob, R"({"action":"joinGame"})");
  clients.Start(bob);
  clients.Connect(ann);
  clients.Types(ann);
  clients.Do(bob, "introComplete");
  clients.Ready(bob, 0);
  // Ann hasn't said introComplete, and still turn 0 is over after 46,000 ms: her absence can't
  // hold up Bob.
  clients.Wait(46'000);
  // joinGame from somebody whose duel is running repeats gameStart with the present state instead
  // of searching for a new match.
  clients.Say(ann, R"({"action":"joinGame"})");
  CHECK(clients.Start(ann).TurnNumber == 1);
  clients.Types(bob);
  clients.Do(ann, "introComplete");
  clients.Watched(bob, 1);
  CHECK(clients.Types(ann) == "gameReady timerStarted ");

  clients.Drop(ann);
  clients.Connect(ann);
  // Connecting alone doesn't stop the 90,000 ms; she has to ask for the duel as well.
  clients.Wait(90'000);  // in the menu
  CHECK(clients.Hear(bob, "gameEnd")["forfeitPlayerId"].Text() == ann.userId);
}

TEST_CASE("rewards that are late still come before a new match") {
  DuelClients clients;
  auto [ann, bob] = clients.Pair();
  clients.server.Command("fault Ann matchRewards Hold 1 60000");
  clients.Do(*bob, "forfeitGame");
  clients.Say(*ann, R"({"action":"joinGame"})");
  clients.Types(*ann);
  clients.server.Command("bot Ann");
  clients.Wait(0);
  // No time has passed since the rewards were held back, so it is the coming match that brings
  // them out, ahead of its gameStart.
  CHECK(clients.Types(*ann) == "matchRewards gameStart ");
}

TEST_CASE("what was planned and confirmed outlives the server") {
  StoreFile file;
  std::optional<DuelClients> running(std::in_place, file.Settings());
  auto [firstAnn, firstBob] = running->Pair();
  core::GameState state =
      StateIn((running->Do(*firstAnn, "resumeGame"), running->Hear(*firstAnn, "gameResume"))["state"]);
  core::Position from = state.RequirePawn(firstAnn->userId + "_wakz").Position;
  bool isPlanned = false;
  // Tries the four neighbouring squares until one is accepted. The || then skips the remaining
  // Steps, so exactly one plan is stored, as the count after the restart demands.
  for (core::Position step : {core::Position{0, 1}, {1, 0}, {-1, 0}, {0, -1}})
    isPlanned = isPlanned || running->Step(*firstAnn, 0, "wakz", {from.X + step.X, from.Y + step.Y})["success"].Bool();
  REQUIRE(isPlanned);
  running->Ready(*firstAnn, 0);
  // Copied out first, because firstAnn and firstBob point to clients of running and are gone once
  // it is reset.
  std::string annsToken = firstAnn->idToken, bobsToken = firstBob->idToken, gameId = running->gameId;
  running.reset();

  DuelClients clients(file.Settings());
  clients.gameId = gameId;
  TestClient &ann = clients.Return(annsToken), &bob = clients.Return(bobsToken);
  clients.Say(ann, R"({"action":"resumeGame"})");
  Json resumed = clients.Hear(ann, "gameResume");
  CHECK(resumed["myActions"]["Actions"].Size() == 1);
  CHECK(resumed["myReady"].Bool());
  clients.Say(bob, R"({"action":"resumeGame"})");
  CHECK(clients.Hear(bob, "gameResume")["opponentReady"].Bool());
  clients.Ready(bob, 0);
  CHECK(clients.Hear(ann, "turnResult").Exists());
}

TEST_CASE("a running duel outlives the server, and hidden pawns stay hidden") {
  StoreFile file;
  std::optional<DuelClients> running(std::in_place, file.Settings());
  auto [firstAnn, firstBob] = running->Pair();
  running->Ready(*firstAnn, 0);
  running->Ready(*firstBob, 0);
  std::string annsToken = firstAnn->idToken, bobsToken = firstBob->idToken, gameId = running->gameId;
  base::Name hidden = firstBob->userId + "_wakz";
  running.reset();
  {
    // Changes the saved duel while no server runs on the file. The block closes the store again
    // before the next server opens it.
    server::Store store(file.path);
    server::Duel duel = store.Load<server::Duel>("duel", gameId).value();
    // Invisibility for 5 turns outlasts the one that is resolved below, so the pawn is hidden both
    // before and after it.
    duel.state.RequirePawn(hidden).StatusEffects.push_back(
        {.Type = core::StatusEffectType::Invisibility, .RemainingTurns = 5});
    store.Save("duel", gameId, duel);
  }

  DuelClients clients(file.Settings());
  clients.gameId = gameId;
  TestClient& ann = clients.Return(annsToken);
  clients.Say(ann, R"({"action":"resumeGame"})");
  Json resumed = clients.Hear(ann, "gameResume");
  // The clock starts over at the same moment, and the restarted server gives Bob 90,000 ms from
  // there, as if he had just lost his connection.
  CHECK(resumed["opponentReconnectDeadlineUtc"].Int() == 1'700'000'000'000 + 90'000);
  CHECK(StateIn(resumed["state"]).TurnNumber == 1);
  CHECK(StateIn(resumed["state"]).RequirePawn(hidden).Position.IsNone());
  clients.Watched(ann, 1);
  CHECK(clients.Types(ann) == "timerStarted ");
  TestClient& bob = clients.Return(bobsToken);
  clients.Say(bob, R"({"action":"resumeGame"})");
  CHECK(clients.Types(ann) == "opponentReconnected ");
  clients.Ready(ann, 1);
  clients.Ready(bob, 1);
  CHECK(StateIn(clients.Hear(ann, "turnResult")["turnResult"]["NewState"]).RequirePawn(hidden).Position.IsNone());
  CHECK_FALSE(StateIn(clients.Hear(bob, "turnResult")["turnResult"]["NewState"]).RequirePawn(hidden).Position.IsNone());
}
