// What every request puts on the wire, and when it stays silent.

#include <unistd.h>

#include "base/text.h"
#include "client.h"
#include "core/model/server_records.h"
#include "net/account/account_channel.h"
#include "net/account/progress_channel.h"
#include "net/economy/economy_channel.h"
#include "net/economy/ranking_channel.h"
#include "net/lobby/draft_channel.h"
#include "net/lobby/lobby_channel.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/puzzles/puzzle_channel.h"
#include "net/puzzles/sprint_channel.h"
#include "net/social/friends_channel.h"
#include "net/social/moderation_channel.h"
#include "net/social/player_displays.h"
#include "net/social/profile_channel.h"
#include "net/social/telemetry.h"
#include "net/wardrobe/ownership.h"

using net::NetworkManager;

namespace {

// One request and the text it must produce. The function is a plain pointer, so the lambdas in the
// tables can't capture anything: whatever a request needs is written inside its lambda or is a
// constant of this file.
struct Case {
  void (*send)(NetworkManager& to);
  std::string_view expected;  // in single quotes, without the outer braces; empty: nothing is sent
};

// Runs the cases twice, first on an open connection, where each must write exactly its text, then
// on a closed one, where none may write anything. The cases run in order on the same client, so a
// request that changes the client's state affects those after it.
void Check(Client& client, std::span<const Case> cases) {
  for (const Case& request : cases) {
    // Names the case when a check fails, since all the cases share the same CHECK line. A case
    // that expects silence shows up as an empty text.
    CAPTURE(request.expected);
    request.send(*client.network);
    // Every single quote becomes a double one, so an expected text can't contain an apostrophe.
    // With the wrapping below, 'getShop' turns into {"action":"getShop"} and a line break.
    std::string expected = base::Replace(request.expected, "'", "\"");
    // Compares the whole output, so the order of the keys, the spacing and the closing line break
    // count, and a second message would fail too. This works case by case only because Sent()
    // hands out what was written since it was last asked.
    CHECK(client.Sent() == (expected.empty() ? "" : "{\"action\":" + expected + "}\n"));
  }
  // The socket stays closed afterwards, so anything a test wants to send must come before Check,
  // or use another client.
  client.Socket().isOpen = false;
  for (const Case& request : cases) request.send(*client.network);
  // Asked once after the whole pass: a single request that wrote to the closed socket is enough to
  // fail.
  CHECK(client.Sent().empty());
}

// A text that was never given, as opposed to "", which is given but empty. What becomes of it
// depends on the request: SetUsername leaves the key out, while AcceptTerms and SearchRanking
// write an empty string. The tables hold both forms, because a change from one to the other alters
// what the server receives.
const net::Text none;

}  // namespace

// None of these needs a game or a lobby. Many requests stay silent when their id is empty, such as
// OpenChest and GetTournament, and TournamentLobby does so when just the match id is empty. Zero
// is not treated as empty: a medal of 0 is sent. Two requests share an action: GetOnlineCount is a
// getRanking with onlineOnly set. The idToken of the upgrade is no argument of the call but comes
// from the client's own sign-in.
TEST_CASE("requests outside of matches") {
  Client client;
  Check(
      client,
      std::vector<Case>{
          {[](auto& to) { to.account.GetProfile(); }, "'getProfile'"},
          {[](auto& to) { to.account.UpgradeGuestAccount(none); },
           "'upgradeGuestAccount','idToken':'token','username':''"},
          {[](auto& to) { to.account.SetUsername("Ann"); }, "'setUsername','username':'Ann'"},
          {[](auto& to) { to.account.SetUsername(none); }, "'setUsername'"},
          {[](auto& to) { to.account.CheckUsername(none); }, "'checkUsername'"},
          {[](auto& to) { to.account.AcceptTerms(1, "15+"); }, "'acceptTerms','version':1,'ageBracket':'15+'"},
          {[](auto& to) { to.account.AcceptTerms(1, none); }, "'acceptTerms','version':1,'ageBracket':''"},
          {[](auto& to) { to.account.MarkOnboardingSeen(); }, "'markOnboardingSeen'"},

          {[](auto& to) { to.progress.SubmitPuzzleProgress("tuto-base", 0); },
           "'submitPuzzleProgress','puzzleId':'tuto-base','medal':0"},
          {[](auto& to) { to.progress.SubmitPuzzleProgress("", 3); }, ""},
          {[](auto& to) { to.progress.SubmitTDLevelProgress("l1", 2); },
           "'submitTDLevelProgress','levelId':'l1','difficulty':2"},
          {[](auto& to) { to.progress.SubmitTDLevelProgress("", 2); }, ""},
          {[](auto& to) {
             // The entry without an id is dropped and the others keep their order, so three
             // entries go in and two come out.
             to.progress.SubmitPuzzleProgressBatch({{"a", 1}, {"", 2}, {"b", 3}});
           },
           "'submitPuzzleProgressBatch','entries':[{'puzzleId':'a','medal':1},{'puzzleId':'b','medal':3}]"},
          {[](auto& to) {
             // Here the filter leaves nothing, and then no request is made, rather than one with
             // an empty list.
             to.progress.SubmitPuzzleProgressBatch({{"", 1}});
           },
           ""},
          {[](auto& to) {
             // This batch doesn't filter as the one for puzzles does: an entry with an empty id
             // travels as it is. Only a batch without entries is silent, as the next case shows.
             to.progress.SubmitTDLevelProgressBatch({{"", 1}});
           },
           "'submitTDLevelProgressBatch','entries':[{'levelId':'','difficulty':1}]"},
          {[](auto& to) { to.progress.SubmitTDLevelProgressBatch({}); }, ""},

          {[](auto& to) { to.ownership.GetInventory(); }, "'getInventory'"},
          {[](auto& to) { to.ownership.GetShop(); }, "'getShop'"},
          {[](auto& to) { to.economy.GetCurrency(); }, "'getCurrency'"},
          {[](auto& to) { to.economy.GetQuests(); }, "'getQuests'"},
          {[](auto& to) { to.economy.ClaimQuestReward(none); }, "'claimQuestReward'"},
          {[](auto& to) { to.economy.PurchaseItem("boat"); }, "'purchaseItem','itemId':'boat'"},
          {[](auto& to) { to.economy.PurchaseItem("boat", "GOLD"); },
           "'purchaseItem','itemId':'boat','currency':'GOLD'"},
          {[](auto& to) { to.economy.GetChests(); }, "'getChests'"},
          {[](auto& to) { to.economy.OpenChest("c1"); }, "'openChest','chestUid':'c1'"},
          {[](auto& to) { to.economy.OpenChest(""); }, ""},
          {[](auto& to) { to.economy.GetTDRewards(); }, "'getTDRewards'"},
          {[](auto& to) { to.economy.ClaimTDReward("l1", 3); }, "'claimTDReward','levelId':'l1','tier':3"},
          {[](auto& to) { to.economy.ClaimTDReward("", 3); }, ""},

          {[](auto& to) { to.ranking.GetRanking(); }, "'getRanking'"},
          {[](auto& to) { to.ranking.GetOnlineCount(); }, "'getRanking','onlineOnly':true"},
          {[](auto& to) { to.ranking.GetRankingPage(50, 25, 6); }, "'getRanking','offset':50,'count':25,'requestId':6"},
          {[](auto& to) { to.ranking.SearchRanking(none, 7); }, "'getRanking','search':'','requestId':7"},
          {[](auto& to) { to.ranking.GetRankingAround(none, 8); }, "'getRanking','requestId':8"},
          {[](auto& to) { to.ranking.ClaimSeasonReward("s"); }, "'claimSeasonReward','seasonId':'s'"},
          {[](auto& to) { to.ranking.ClaimSeasonReward(""); }, ""},

          {[](auto& to) { to.tournaments.GetTournaments(); }, "'getTournaments'"},
          {[](auto& to) { to.tournaments.GetTournament("t"); }, "'getTournament','tournamentId':'t'"},
          {[](auto& to) { to.tournaments.GetTournament(""); }, ""},
          {[](auto& to) { to.tournaments.SetTournamentRegistration("t", false, ""); },
           "'tournamentRegistration','tournamentId':'t','register':false"},
          {[](auto& to) { to.tournaments.TournamentLobby("t", "", "join"); }, ""},
          {[](auto& to) { to.tournaments.TournamentLobby("t", "m", none); },
           "'tournamentLobby','tournamentId':'t','matchId':'m'"},
          {[](auto& to) { to.tournaments.SpectateTournamentGame("g"); }, "'spectateGame','gameId':'g'"},
      });
}

// Optional arguments that are not given leave their key out, but an empty string given on purpose
// is written: compare the two calls of GetChatHistory, with and without beforeMessageId. An empty
// id isn't refused everywhere either: RequestPlayerProfile sends it, RequestReplay does not. In
// the chat message the quotes must arrive escaped and the accented letter unescaped. A tutorial
// step without a phase is dropped. The two debug requests at the end are silent because this
// client is in neither a game nor a lobby.
TEST_CASE("requests to friends, moderators and about players") {
  Client client;
  Check(client,
        std::vector<Case>{
            {[](auto& to) { to.friends.SearchPlayer(none); }, "'searchPlayer'"},
            {[](auto& to) { to.friends.SendInvite("a"); }, "'sendInvite','targetUserId':'a'"},
            {[](auto& to) { to.friends.RespondInvite("L", "a", true); },
             "'respondInvite','lobbyId':'L','fromUserId':'a','accept':true"},
            {[](auto& to) { to.friends.SendFriendRequest("a"); }, "'sendFriendRequest','targetUserId':'a'"},
            {[](auto& to) { to.friends.RespondFriendRequest("a", false); },
             "'respondFriendRequest','fromUserId':'a','accept':false"},
            {[](auto& to) { to.friends.RemoveFriend("a"); }, "'removeFriend','friendUserId':'a'"},
            {[](auto& to) { to.friends.GetFriendsList(); }, "'getFriendsList'"},
            {[](auto& to) { to.friends.SendChatMessage("a", "hé \"you\""); },
             "'sendChatMessage','friendUserId':'a','content':'hé \\'you\\''"},
            {[](auto& to) { to.friends.GetChatHistory("a"); }, "'getChatHistory','friendUserId':'a','limit':30"},
            {[](auto& to) { to.friends.GetChatHistory("a", 30, ""); },
             "'getChatHistory','friendUserId':'a','limit':30,'beforeMessageId':''"},
            {[](auto& to) { to.friends.MarkChatRead("a"); }, "'markChatRead','friendUserId':'a'"},

            {[](auto& to) { to.moderation.SendReport({.reason = "cheat", .targetUserId = "a"}); },
             "'reportContent','reason':'cheat','note':'','targetUserId':'a','puzzleId':'','messageId':''"},
            {[](auto& to) { to.moderation.SendBanAppeal("sorry", ""); }, "'banAppeal','message':'sorry','contact':''"},

            {[](auto& to) { to.profiles.RequestPlayerProfile(""); }, "'getPlayerProfile','userId':''"},
            {[](auto& to) { to.profiles.RequestAchievements("a"); }, "'getAchievements','userId':'a'"},
            {[](auto& to) { to.profiles.SetAchievementDisplay("", {}); },
             "'setAchievementDisplay','titleApi':'','showcase':[]"},
            {[](auto& to) {
               // All the ids travel in one request, in the order given. An empty list sends
               // nothing.
               to.displays.RequestPlayerDisplays({"a", "b"});
             },
             "'getPlayerDisplays','userIds':['a','b']"},
            {[](auto& to) { to.displays.RequestPlayerDisplays({}); }, ""},
            {[](auto& to) { to.profiles.RequestReplay("g"); }, "'getReplay','gameId':'g'"},
            {[](auto& to) { to.profiles.RequestReplay(""); }, ""},
            {[](auto& to) { to.profiles.ReportClientAchievement("SECRET_FARM_CHOIR"); },
             "'reportClientAchievement','id':'SECRET_FARM_CHOIR'"},
            {[](auto& to) { to.profiles.RequestMatchHistory(""); },
             "'getMatchHistory','userId':'','filter':'all','limit':20"},
            {[](auto& to) { to.profiles.RequestMatchHistory("a", "", "k", 5); },
             "'getMatchHistory','userId':'a','filter':'','lastKey':'k','limit':5"},
            {[](auto& to) { to.profiles.GetNews(); }, "'getNews'"},

            {[](auto& to) { to.telemetry.SendTrackEvent("td_solo"); }, "'trackEvent','event':'td_solo'"},
            {[](auto& to) { to.telemetry.SendTrackEvent(""); }, ""},
            {[](auto& to) { to.telemetry.SendTutorialStep({.tutorialId = "t", .phase = "start", .stepCount = 9}); },
             "'trackTutorialStep','tutorialId':'t','version':'','phase':'start','stepId':'','stepIndex':0,'stepMs':0,"
             "'nextStepId':'','nextStepIndex':0,'stepCount':9,'wallMs':0"},
            {[](auto& to) { to.telemetry.SendTutorialStep({.tutorialId = "t"}); }, ""},
            {[](auto& to) { to.telemetry.SendDebugForceResult("win"); }, ""},
            {[](auto& to) { to.telemetry.SendDebugBotNow(); }, ""},
        });
}

// The paged requests carry a default limit, 25 for puzzles and 30 for comments' notifications, and
// leave out a cursor that isn't given. A rating leaves out an empty comment, yet keeps one that is
// a single space, so the text is not trimmed before that test. A completion has the key 'solution'
// only when a solution is passed.
TEST_CASE("requests about puzzles") {
  Client client;
  Check(
      client,
      std::vector<Case>{
          {[](auto& to) { to.puzzles.SendGetMyPuzzles(); }, "'getMyPuzzles','limit':25"},
          {[](auto& to) { to.puzzles.SendGetMyPuzzles(25, "c", ""); },
           "'getMyPuzzles','limit':25,'cursor':'c','search':''"},
          {[](auto& to) { to.puzzles.SendGetPuzzle("p"); }, "'getPuzzle','puzzleId':'p'"},
          {[](auto& to) { to.puzzles.SendDeletePuzzle("p"); }, "'deletePuzzle','puzzleId':'p'"},
          {[](auto& to) { to.puzzles.SendDeletePuzzle(""); }, ""},
          {[](auto& to) { to.puzzles.SendDuplicatePuzzle("p"); }, "'duplicatePuzzle','puzzleId':'p'"},
          {[](auto& to) { to.puzzles.SendPublishPuzzle("p"); }, "'publishPuzzle','puzzleId':'p'"},
          {[](auto& to) { to.puzzles.SendHidePuzzle("p"); }, "'hidePuzzle','puzzleId':'p'"},
          {[](auto& to) { to.puzzles.SendGetPublicPuzzles({}); },
           "'getPublicPuzzles','limit':25,'maxTurns':0,'hideSolved':false"},
          {[](auto& to) {
             // Filled by position, in the order search, limit, cursor, statusFilter, maxTurns,
             // pawnIds, sort, hideSolved. A new member in the middle of the struct would shift
             // these values. The empty status filter is written because it was given, whereas the
             // default query above leaves that key out.
             to.puzzles.SendGetPublicPuzzles({"x", 25, "c", "", 3, std::vector<std::string>{"wakz"}, "new", true});
           },
           "'getPublicPuzzles','search':'x','limit':25,'cursor':'c','statusFilter':'','maxTurns':3,'pawnIds':['wakz'],"
           "'sort':'new','hideSolved':true"},
          {[](auto& to) { to.puzzles.SendPuzzleCompletion("p", 2); },
           "'submitPuzzleCompletion','puzzleId':'p','turns':2"},
          {[](auto& to) {
             // The nested braces make a solution of one entry with one action. Only PawnId is set,
             // so the expected text also pins the defaults that travel with it: type 0, a target
             // position of -1,-1 and empty ids.
             to.puzzles.SendPuzzleCompletion("p", 2, {{{{core::PuzzleSolutionActionData{.PawnId = "w"}}}}});
           },
           "'submitPuzzleCompletion','puzzleId':'p','turns':2,'solution':[{'Actions':[{'Type':0,'PawnId':'w',"
           "'TargetPosition':{'X':-1,'Y':-1},'SpellId':'','TargetPawnId':''}]}]"},
          {[](auto& to) { to.puzzles.SendPuzzleRating("p", 20, 100, ""); },
           "'submitPuzzleRating','puzzleId':'p','difficulty':20,'interest':100"},
          {[](auto& to) { to.puzzles.SendPuzzleRating("p", 20, 100, " "); },
           "'submitPuzzleRating','puzzleId':'p','difficulty':20,'interest':100,'comment':' '"},
          {[](auto& to) { to.puzzles.SendGetPuzzleComments("p"); }, "'getPuzzleComments','puzzleId':'p'"},
          {[](auto& to) { to.puzzles.SendGetPuzzleNotifications(); }, "'getPuzzleNotifications','limit':30"},
          {[](auto& to) { to.puzzles.SendGetPuzzleNotifications(30, ""); },
           "'getPuzzleNotifications','limit':30,'beforeNotifId':''"},
          {[](auto& to) { to.puzzles.SendMarkPuzzleNotificationsRead(); }, "'markPuzzleNotificationsRead'"},
          {[](auto& to) { to.puzzles.GetPuzzleCampaign(none); }, "'getPuzzleCampaign'"},
          {[](auto& to) { to.puzzles.ClaimPuzzleMilestone("kill_the_king", 10); },
           "'claimPuzzleMilestone','campaignId':'kill_the_king','stars':10"},
          {[](auto& to) { to.puzzles.ClaimPuzzleMilestone("", 10); }, ""},

          {[](auto& to) { to.sprint.SendGetSprintPuzzle("", nullptr); }, "'getSprintPuzzle','runId':''"},
          {[](auto& to) {
             // The attempt goes in by pointer, and the null pointer in the case above leaves the
             // key 'result' out. Attempts isn't set here and goes out as its default of 1. These
             // keys begin with a small letter, while the list in submitSprintResult below uses
             // capitals, so the two forms can't be exchanged. The 12.5 has an exact binary form
             // and is therefore printed without stray digits.
             core::SprintPuzzleAttempt attempt{.PuzzleId = "p", .Success = true, .SolveSeconds = 12.5f};
             to.sprint.SendGetSprintPuzzle("r", &attempt);
           },
           "'getSprintPuzzle','runId':'r','result':{'puzzleId':'p','success':true,'attempts':1,'solveSeconds':12.5}"},
          {[](auto& to) { to.sprint.SendGetSprintPuzzle(40, {}); },
           "'getSprintPuzzle','currentDifficulty':40,'alreadyPlayed':[]"},
          {[](auto& to) { to.sprint.SendSubmitSprintResult(3, 300, {{.PuzzleId = "p", .Difficulty = 9}}); },
           "'submitSprintResult','score':3,'durationSeconds':300,'attempts':[{'PuzzleId':'p','Difficulty':9,"
           "'Success':false,'Attempts':1,'Title':'','Author':'','Objective':-1,'Turns':0,'TargetDifficulty':0,"
           "'SolveSeconds':0}],'runId':''"},
          {[](auto& to) { to.sprint.SendGetSprintLeaderboard(); }, "'getSprintLeaderboard'"},
      });
}

// Members that were never set must travel as well: OwnerId follows as an empty string although
// only PuzzleId is filled in.
TEST_CASE("a puzzle is sent whole") {
  Client client;
  client.network->puzzles.SendSubmitPuzzle({.PuzzleId = "p"});
  // Being found at position 0 means that the output begins with this text. The rest of the puzzle
  // is not compared, so new members after OwnerId don't disturb the test.
  CHECK(client.Sent().find(R"({"action":"submitPuzzle","puzzle":{"PuzzleId":"p","OwnerId":"")") == 0);
}

// These requests belong to a running game. Most carry its id, which no call passes: the client
// fills in the one it learned from gameStart.
TEST_CASE("requests of a match") {
  Client client;
  // Kept in a variable because the same cases run twice, first without a game and then within one.
  std::vector<Case> cases{
      {[](auto& to) { to.match.SubmitActions({.PlayerId = "me"}); },
       "'submitAction','gameId':'g','playerActions':{'PlayerId':'me','Actions':[],'Movements':[],'Spells':[],'"
       "KingActions':[]}"},
      {[](auto& to) { to.match.Ready(); }, "'ready','gameId':'g','turnNumber':-1"},
      {[](auto& to) { to.match.Unready(); }, "'unready','gameId':'g'"},
      {[](auto& to) { to.match.ForfeitGame(); }, "'forfeitGame','gameId':'g'"},
      {[](auto& to) { to.match.SendAnimationDone(4); }, "'animationDone','gameId':'g','turnNumber':4"},
      {[](auto& to) { to.match.SendSyncTimer(); }, "'syncTimer','gameId':'g'"},
      {[](auto& to) { to.match.SendIntroComplete(); }, "'introComplete','gameId':'g'"},
      {[](auto& to) { to.match.SendResolutionSpeed(3); }, "'setResolutionSpeed','gameId':'g','speed':3"},
      {[](auto& to) { to.match.SendEmote("0", ""); }, "'emote','gameId':'g','emoteId':'0'"},
      {[](auto& to) { to.match.SendEmote("0", "you"); }, "'emote','gameId':'g','emoteId':'0','targetPlayerId':'you'"},
      {[](auto& to) { to.match.RequestBoardView(none); }, "'requestBoardView','gameId':'g'"},
      {[](auto& to) { to.spectating.RequestSpectatorSeats(); }, "'getSpectatorSeats','gameId':'g'"},
      {[](auto& to) { to.spectating.SendSpectatorSeat(12); }, "'spectatorSeat','gameId':'g','seatIndex':12"},
      {[](auto& to) { to.spectating.SendSpectatorEmote("7"); }, "'spectatorEmote','gameId':'g','emoteId':'7'"},
      {[](auto& to) { to.spectating.SendSpectatorEmote(""); }, ""},
      {[](auto& to) { to.telemetry.SendDebugForceResult("draw"); }, "'debugForceResult','outcome':'draw'"},
  };
  // Sent before any game has begun. The connection is open, so it can only be the lack of a game
  // that keeps them silent.
  for (const Case& request : cases) request.send(*client.network);
  CHECK(client.Sent().empty());  // not in a game yet
  // From here on the current game is "g", the id in the expected texts. Ready still sends
  // turnNumber -1, as this message brings no turn number.
  client.Hear(R"({"type": "gameStart", "gameId": "g", "player2Username": "Me"})");
  Check(client, cases);
}

// These work without a current game or lobby, so the client hears nothing beforehand. ResumeGame
// then sends an empty gameId instead of staying silent. The draft requests and the answer to an
// invitation take their id as an argument. CreateLobby is given just the mode, so its text pins
// the defaults: 45 seconds a turn, a turn limit, bans allowed and bot difficulty 0.
TEST_CASE("requests around a match") {
  Client client;
  Check(client, std::vector<Case>{
                    {[](auto& to) { to.match.JoinGame(); }, "'joinGame','ridozId':'','boatId':'','kingSkinId':''"},
                    {[](auto& to) { to.match.ResumeGame(); }, "'resumeGame','gameId':''"},
                    {[](auto& to) { to.spectating.SpectateGame(none); }, "'spectateGame'"},
                    {[](auto& to) { to.spectating.LeaveSpectate(); }, "'leaveSpectate'"},
                    {[](auto& to) { to.draft.SendDraftReady("g"); }, "'draftReady','gameId':'g'"},
                    {[](auto& to) { to.draft.SendDraftReady(""); }, ""},
                    {[](auto& to) { to.draft.SendDraftSoftSelect("g", "wakz"); },
                     "'draftSoftSelect','gameId':'g','pawnId':'wakz'"},
                    {[](auto& to) { to.draft.SendDraftAction("g", none); }, "'draftAction','gameId':'g'"},
                    {[](auto& to) { to.lobby.CreateLobby("Duel"); },
                     "'createLobby','gameMode':'Duel','turnDurationSeconds':45,'noTurnLimit':false,'noBans':false,'"
                     "botDifficulty':0"},
                    {[](auto& to) { to.lobby.CancelLobbyInvite("a"); }, "'cancelLobbyInvite','targetUserId':'a'"},
                    {[](auto& to) { to.lobby.RespondLobbyInvite("L", false); },
                     "'respondLobbyInvite','lobbyId':'L','accept':false"},
                    {[](auto& to) { to.lobby.RespondMatchAcceptance(true); }, "'respondMatchAcceptance','accept':true"},
                });
}

// The counterpart of the match test for a lobby. Only startLobbyGame and startBotMatch write the
// lobby's id; the others need the client to be in a lobby but don't name it. The allowBot of true
// comes from the player's settings, which this test leaves untouched.
TEST_CASE("requests of a lobby") {
  Client client;
  std::vector<Case> cases{
      {[](auto& to) { to.lobby.InviteToLobby("a"); }, "'inviteToLobby','targetUserId':'a'"},
      {[](auto& to) { to.lobby.KickFromLobby("a"); }, "'kickFromLobby','targetUserId':'a'"},
      {[](auto& to) { to.lobby.KickFromLobby(""); }, ""},
      {[](auto& to) { to.lobby.LobbyReady(); }, "'lobbyReady'"},
      {[](auto& to) { to.lobby.LobbyMarkPresent(); }, "'lobbyPresent'"},
      {[](auto& to) { to.lobby.ChangeGameMode("TDMultiplayer"); }, "'changeGameMode','gameMode':'TDMultiplayer'"},
      {[](auto& to) { to.lobby.ChangeTurnDuration(30, false, true, 2); },
       "'changeTurnDuration','turnDurationSeconds':30,'noTurnLimit':false,'noBans':true,'botDifficulty':2"},
      {[](auto& to) { to.lobby.LobbySearch(); }, "'lobbySearch','allowBot':true"},
      {[](auto& to) { to.lobby.LobbyMatchmakingTick(true); },
       "'lobbyMatchmakingTick','activity':'busy','allowBot':true"},
      {[](auto& to) { to.lobby.StartLobbyGame(); }, "'startLobbyGame','lobbyId':'L'"},
      {[](auto& to) { to.lobby.StartBotMatch(); }, "'startBotMatch','lobbyId':'L'"},
      {[](auto& to) { to.telemetry.SendDebugBotNow(); }, "'debugBotNow'"},
  };
  // The same requests on an open connection but outside a lobby, so that silence can only come
  // from the missing lobby.
  for (const Case& request : cases) request.send(*client.network);
  CHECK(client.Sent().empty());  // in no lobby yet
  // Puts the client into lobby "L", as the server's answer to createLobby would, and thereby opens
  // the way for every request above.
  client.Hear(R"({"type": "lobbyCreated", "lobbyState": {"lobbyId": "L"}})");
  Check(client, cases);
}

TEST_CASE("players may do without bots, and leave") {
  Client picky;
  picky.Hear(R"({"type": "lobbyCreated", "lobbyState": {"lobbyId": "L"}})");
  // Changed after the client was made and the lobby joined, so the setting has to be read when the
  // request is sent, not once at the start.
  picky.settings.SetInt("Quenvale.AllowBotMatch", 0);
  // Without an argument the activity is "idle"; the lobby test passes true and gets "busy".
  picky.network->lobby.LobbyMatchmakingTick();
  CHECK(picky.Sent() == "{\"action\":\"lobbyMatchmakingTick\",\"activity\":\"idle\",\"allowBot\":false}\n");
  picky.network->lobby.LeaveLobby();
  CHECK(picky.Sent() == "{\"action\":\"leaveLobby\"}\n");
  // No answer was heard in between, so LeaveLobby forgets the id by itself, at once.
  CHECK(picky.network->lobby.CurrentLobbyId().empty());
}
