/*
 * Plays the server's answers to the channels for profiles, titles, replays, puzzles, sprints, the
 * ladder and moderation, and checks what subscribers are told. Several cases append each event to
 * one string, so a single comparison settles content, number and order. Incomplete or unreadable
 * answers are mixed with good ones to show which events they raise.
 */
#include <unistd.h>

#include "base/json.h"
#include "client.h"
#include "core/model/puzzle_data.h"
#include "core/model/server_records.h"
#include "message_types.h"
#include "net/economy/ranking_channel.h"
#include "net/puzzles/puzzle_channel.h"
#include "net/puzzles/sprint_channel.h"
#include "net/social/friends_channel.h"
#include "net/social/moderation_channel.h"
#include "net/social/player_displays.h"
#include "net/social/profile_channel.h"
#include "net/wire/profile_records.h"
#include "net/wire/replay_payload.h"

// The third answer has a level that is not a number, so it reaches no subscriber and is logged
// with the path of the bad field. An answer without "found", like the last one, counts as not
// found, but still names its user.
TEST_CASE("profiles and achievements come with the question's user, found or not") {
  Client client;
  std::string told;
  client.network->profiles.OnPlayerProfile.Connect(
      [&](const std::string& user, const std::optional<net::PlayerProfileInfo>& profile) {
        told += user + (profile ? ":" + profile->createdAt : "?") + " ";
      });
  client.network->profiles.OnAchievements.Connect([&](const std::string& user, const auto& view) {
    told += user + (view ? std::to_string(view->achievements.size()) : "?") + " ";
  });
  client.Hear(
      R"({"type": "playerProfile", "found": true, "userId": "a", "profile": {"CreatedAt": "2024-05-01T10:00:00Z"}})");
  client.Hear(R"({"type": "playerProfile", "found": false, "userId": "b", "profile": {}})");
  client.Hear(R"({"type": "playerProfile", "found": true, "profile": {"level": "high"}})");
  client.Hear(R"({"type": "achievements", "found": true, "userId": "a", "data": {"achievements": [{"id": "KTK"}]}})");
  client.Hear(R"({"type": "achievements", "userId": "b"})");
  CHECK(told == "a:2024-05-01T10:00:00Z b? a1 b? ");
  CHECK(client.logged.Has("[NetworkManager] playerProfile illisible : profile.level"));
}

// Three messages arrive before one frame. The first raises the count to 1 and throws, the second
// has no unlocks and tells nobody, and the third brings the count to 2.
TEST_CASE("a subscriber's failure counts as an unreadable answer and stops nobody else") {
  Client client;
  int unlocked = 0;
  client.network->profiles.OnAchievementsUnlocked.Connect([&](const auto& unlocks) {
    if (++unlocked == 1) throw std::runtime_error("no icon");
    CHECK(unlocks.size() == 1);
  });
  client.Socket().Say(R"({"type": "achievementsUnlocked", "unlocks": [{"id": "A"}]})");
  client.Socket().Say(R"({"type": "achievementsUnlocked", "unlocks": []})");
  client.Hear(R"({"type": "achievementsUnlocked", "unlocks": [{"id": "B"}]})");
  CHECK(unlocked == 2);
  CHECK(client.logged.Has("achievementsUnlocked illisible : no icon"));
}

// Doubles and empty ids are dropped from the question. The answer's second entry has no userId, so
// "you" stays unanswered: it isn't asked for again at once, but is after 20.1 seconds, while "me"
// is already known.
TEST_CASE("titles are asked for once, and again when nobody answered") {
  Client client;
  net::PlayerDisplays& displays = client.network->displays;
  displays.Request({"me", "you", "you", ""});
  CHECK(client.Sent() == "{\"action\":\"getPlayerDisplays\",\"userIds\":[\"me\",\"you\"]}\n");
  client.Hear(R"({"type": "playerDisplays", "players": [{"userId": "me", "titleApi": "KING"}, {"titleApi": "x"}]})");
  displays.Request({"me", "you"});
  CHECK(client.Sent().empty());
  client.clock.Advance(20.1);
  displays.Request({"me", "you"});
  CHECK(client.Sent() == "{\"action\":\"getPlayerDisplays\",\"userIds\":[\"you\"]}\n");

  std::string title = "none";
  client.network->profiles.OnAchievementDisplay.Connect([&](const std::string& api, const auto&) { title = api; });
  // The error key is there, though null, and that is enough to make this a refusal: no event, and
  // the title held for "me" is forgotten.
  client.Hear(R"({"type": "achievementDisplay", "error": null, "titleApi": "QUEEN"})");
  CHECK(title == "none");
  CHECK_FALSE(displays.Find("me"));
  client.Hear(R"({"type": "achievementDisplay", "titleApi": "QUEEN"})");
  CHECK(title == "QUEEN");
}

TEST_CASE("replays arrive, or the reason why not") {
  Client client;
  std::string told;
  client.network->profiles.OnReplayData.Connect(
      [&](const std::optional<net::ReplayPayload>& replay, const net::Text& error) {
        told += replay ? replay->GameId : error.value_or("no reason");
        told += "; ";
      });
  client.Hear(R"({"type": "replayData", "error": "expired"})");
  // The startState is JSON text inside a JSON string, hence the escaped quotes.
  client.Hear(
      R"({"type": "replayData", "replay": {"gameId": "g", "startState": "{\"Pawns\": [{\"Id\": \"a_king\"}]}"}})");
  CHECK(told == "expired; g; ");
}

// A missing list gives an empty page, not an error. The first page notes "-" because the sort
// isn't passed on for one's own puzzles, though the answer names it.
TEST_CASE("pages of puzzles say whether more follow") {
  Client client;
  std::string told;
  auto note = [&](const net::PuzzleListPage& page) {
    told += std::to_string(page.Puzzles.size()) + page.NextCursor.value_or("|") + page.AppliedSort.value_or("-") + " ";
  };
  client.network->puzzles.OnMyPuzzlesReceived.Connect(note);
  client.network->puzzles.OnPublicPuzzlesReceived.Connect(note);
  client.Hear(R"({"type": "myPuzzles", "puzzles": [{"PuzzleId": "a"}], "nextCursor": "c", "appliedSort": "new"})");
  client.Hear(R"({"type": "publicPuzzles", "appliedSort": "new"})");
  CHECK(told == "1c- 0|new ");
}

// A notification message without its object is ignored, while an empty object counts as pushed and
// changes no unread number. The read answer carries no number and means 0.
TEST_CASE("puzzle notifications: the list first, then how many are unread") {
  Client client;
  std::string told;
  net::PuzzleChannel& puzzles = client.network->puzzles;
  puzzles.OnPuzzleNotificationsReceived.Connect(
      [&](auto& list, int, auto&) { told += std::to_string(list.size()) + " "; });
  puzzles.OnPuzzleNotificationUnreadChanged.Connect(
      [&](int unread) { told += "unread" + std::to_string(unread) + " "; });
  puzzles.OnPuzzleNotificationPushed.Connect([&](auto&) { told += "pushed "; });
  client.Hear(R"({"type": "puzzleNotifications", "notifications": [{"id": "n"}], "unreadCount": 4})");
  client.Hear(R"({"type": "puzzleNotification"})");
  client.Hear(R"({"type": "puzzleNotification", "notification": {}})");
  client.Hear(R"({"type": "puzzleNotificationsRead"})");
  CHECK(told == "1 unread4 pushed unread0 ");
}

// The subscriber reads the run id from the channel itself, so it must be stored before the event.
// The exhausted answer has no runId: it still raises the event, and the earlier run's id is gone.
TEST_CASE("a sprint knows its run before the puzzle is shown") {
  Client client;
  std::string run;
  client.network->sprint.OnSprintPuzzleReceived.Connect(
      [&](const auto&, bool) { run += client.network->sprint.LastSprintRunId() + "; "; });
  client.Hear(R"({"type": "sprintPuzzle", "runId": "r", "puzzle": {"PuzzleId": "p"}, "sprintDifficulty": 12.5})");
  CHECK(client.network->sprint.LastSprintDifficulty() == 12.5f);
  client.Hear(R"({"type": "sprintPuzzle", "exhausted": true})");
  CHECK(run == "r; ; ");
  CHECK(client.logged.Has("[Sprint] Puzzle received: <none> (exhausted=True)"));
}

TEST_CASE("pages of the ladder bear the caller's number") {
  Client client;
  int number = 0;
  client.network->ranking.OnRankingPage.Connect([&](const net::RankingPageInfo& page) { number = page.requestId; });
  client.Hear(R"({"type": "rankingPage", "requestId": 7, "entries": [{"rank": 1}]})");
  CHECK(number == 7);
  int online = 0;
  client.network->ranking.OnOnlineCount.Connect([&](int count) { online = count; });
  // An answer without a count reports -1, which the starting 0 tells apart from no event at all.
  client.Hear(R"({"type": "rankingResult"})");
  CHECK(online == -1);
}

// Both results come inside the call, with no frame run, so a subscriber must be connected before
// sending.
TEST_CASE("reports and appeals fail at once while offline") {
  Client client(false);
  std::string told;
  auto note = [&](bool success, const std::string& error) { told += error + (success ? "! " : " "); };
  client.network->moderation.OnReportResult.Connect(note);
  client.network->moderation.OnAppealResult.Connect(note);
  client.network->moderation.SendReport({.kind = "player"});
  client.network->moderation.SendBanAppeal("", "");
  CHECK(told == "offline offline ");
}

// The messages carry nothing but their type, so handlers meet missing fields; the check asks only
// that no type is called unknown. newsList is heard by name besides the table.
TEST_CASE("every message that the client knows has a handler") {
  Client client;
  for (const MessageType& type : MessageTypes()) client.Hear(R"({"type": ")" + std::string(type.name) + "\"}");
  client.Hear(R"({"type": "newsList"})");
  CHECK_FALSE(client.logged.Has("Unknown message type"));
}
