// What players do while the line is broken.

#include <unistd.h>

#include "base/date.h"
#include "client.h"
#include "net/account/account_channel.h"
#include "net/account/progress_channel.h"
#include "net/lobby/lobby_channel.h"
#include "net/social/friends_channel.h"
#include "net/social/profile_channel.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

using net::NetworkManager;

namespace {

// Substring search, so an expected part must match the client's JSON to the letter: no spaces,
// keys in their written order.
bool Has(const std::string& sent, std::string_view part) { return sent.find(part) != std::string::npos; }

}  // namespace

// Each row holds a deed, the JSON it must send and the answer that settles it. Done during the
// break, the deed must go out on two connections in a row, since sending alone doesn't settle it,
// and be gone from the third, after the answer.
TEST_CASE("what was done without a connection goes out with each new one, until the server answers") {
  struct Case {
    void (*act)(NetworkManager& to);
    std::string_view sent, answer;
  };
  for (
      const Case& deed : std::initializer_list<Case>{
          {[](auto& to) { to.wardrobe.SaveAvatar("avatar_3"); }, R"("saveCosmetics","avatarId":"avatar_3")",
           R"({"type": "cosmeticsSaved"})"},
          {[](auto& to) { to.loadout.SetBoat("ship"); }, R"("boatId":"ship")", R"({"type": "cosmeticsSaved"})"},
          {[](auto& to) {
             to.wardrobe.SaveVoiceSlots("wakz", {{"ban", "v1"}});
           },
           R"("saveVoiceLoadout","pawnId":"wakz","voiceSlots":{"ban":"v1"})",
           R"({"type": "voiceLoadoutSaved", "voicePawnId": "wakz", "voiceSlots": {"ban": "v1"}})"},
          {[](auto& to) { to.profiles.SetAchievementDisplay("QUEEN", {"DUELS"}); },
           R"("setAchievementDisplay","titleApi":"QUEEN","showcase":["DUELS"])",
           R"({"type": "achievementDisplay", "titleApi": "QUEEN", "showcase": ["DUELS"]})"},
          {[](auto& to) { to.profiles.ReportClientAchievement("SECRET_PEEK"); },
           R"("reportClientAchievement","id":"SECRET_PEEK")",
           R"({"type": "achievementsUnlocked", "unlocks": [{"id": "SECRET_PEEK", "api": "SECRET_PEEK", "level": 1}]})"},
          {[](auto& to) { to.account.MarkOnboardingSeen(); }, R"("markOnboardingSeen")",
           R"({"type": "onboardingMarked"})"},
          {[](auto& to) { to.progress.SubmitPuzzleProgress("p", 3); },
           R"("submitPuzzleProgress","puzzleId":"p","medal":3)",
           R"({"type": "puzzleProgressUpdated", "puzzleId": "p", "medal": 3})"},
          {[](auto& to) { to.progress.SubmitTDLevelProgress("l", 1); },
           R"("submitTDLevelProgress","levelId":"l","difficulty":1)",
           R"({"type": "tdProgressUpdated", "levelId": "l", "tdDifficulty": 1})"},
          {[](auto& to) { to.lobby.RespondLobbyInvite("L", true); },
           R"("respondLobbyInvite","lobbyId":"L","accept":true)",
           R"({"type": "lobbyJoined", "lobbyId": "L", "hostUserId": "bob"})"},
          {[](auto& to) { to.lobby.InviteToLobby("bob"); }, R"("inviteToLobby","targetUserId":"bob")",
           R"({"type": "inviteSent", "success": true, "targetUserId": "bob"})"},
          {[](auto& to) { to.lobby.CancelLobbyInvite("bob"); }, R"("cancelLobbyInvite","targetUserId":"bob")",
           R"({"type": "lobbyDisbanded"})"}}) {
    CAPTURE(deed.sent);
    Client client;
    // The invite rows name only bob, so the client hears of its own lobby while the line still
    // works.
    client.Hear(R"({"type": "lobbyCreated", "lobbyState": {"lobbyId": "mine"}})");
    client.Break();
    client.Sent();
    deed.act(*client.network);
    auto comeBack = [&client] {
      client.ComeBack();
      client.Hear(R"({"type": "profileResult"})");  // for which every client asks then
    };
    // Sent() empties the buffer, so the second match can only come from the second connection.
    for (int connection = 0; connection < 2; ++connection) {
      comeBack();
      CHECK(Has(client.Sent(), deed.sent));
    }
    client.Hear(deed.answer);
    comeBack();
    CHECK_FALSE(Has(client.Sent(), deed.sent));
  }
}

// The manager already exists when the text is stored, so this passes only if the key is read
// afterwards.
TEST_CASE("wins of an earlier evening are read, and kept as they were") {
  constexpr std::string_view key = "quenvale.pending_puzzle_sync";
  constexpr std::string_view stored = R"({"entries":[{"puzzleId":"p","medal":3,"userId":"me"}]})";
  Client client(false);
  client.settings.SetText(key, stored);
  client.ComeBack();
  CHECK(Has(client.Sent(), R"("submitPuzzleProgress","puzzleId":"p","medal":3)"));
  // Medal 1 is below the stored 3, so the stored text must stay the same to the letter.
  client.network->progress.SubmitPuzzleProgress("p", 1);
  CHECK(client.settings.Text(key) == stored);
}

TEST_CASE("many wins travel in one message") {
  Client client;
  client.Break();
  for (int i = 0; i < 100; ++i) client.network->progress.SubmitPuzzleProgress("p" + std::to_string(i), 1);
  client.network->progress.SubmitPuzzleProgress("p7", 3);
  client.network->progress.SubmitPuzzleProgress("p7", 2);  // the best one counts
  client.Sent();
  client.ComeBack();
  std::string sent = client.Sent();
  CHECK(Has(sent, R"("submitPuzzleProgressBatch")"));
  CHECK(Has(sent, R"({"puzzleId":"p7","medal":3})"));
  // Each message is one line. A hundred separate wins would go far past 10; the bound leaves room
  // for what else a new connection sends.
  CHECK(std::ranges::count(sent, '\n') < 10);
}

// No cosmeticsSaved is heard, so the choices are still unconfirmed when the profiles arrive.
TEST_CASE(
    "what the player has just put on outlasts an older profile, and what he has put on elsewhere since an older "
    "choice") {
  Client client;
  net::WardrobeChannel& wardrobe = client.network->wardrobe;
  wardrobe.SaveAvatar("avatar_3");
  wardrobe.SaveVoiceSlots("wakz", {{"ban", "new"}});
  client.network->loadout.SetBoat("ship");
  // Without a chosenAt, this profile only fills in what wasn't chosen here: plate, ridoz and
  // joel's voice. Voices are merged pawn by pawn, so wakz keeps "new".
  client.Hear(R"({"type": "profileResult", "hasProfile": true, "avatarId": "old", "plateId": "plate_bois",
                  "boatId": "raft", "ridozId": "seediow",
                  "voiceLoadout": {"wakz": {"ban": "old"}, "joel": {"ban": "v"}}})");
  CHECK(wardrobe.CachedIdentity().avatarId == "avatar_3");
  CHECK(wardrobe.CachedIdentity().plateId == "plate_bois");
  CHECK(wardrobe.GetVoiceFor("wakz", "ban") == "new");
  CHECK(wardrobe.GetVoiceFor("joel", "ban") == "v");
  CHECK(client.network->loadout.GetPersistedBoatId() == "ship");
  CHECK(client.network->loadout.GetPersistedRidozId() == "seediow");

  // 9000000000000 lies after the fake clock's 1700000000000, so this avatar is the later choice
  // and wins. The boat has no time in chosenAt, so ship stays: fields are weighed one by one.
  client.Hear(R"({"type": "profileResult", "hasProfile": true, "avatarId": "new", "boatId": "raft",
                  "chosenAt": {"avatarId": 9000000000000}})");
  CHECK(wardrobe.CachedIdentity().avatarId == "new");
  CHECK(client.network->loadout.GetPersistedBoatId() == "ship");
}

// No refusal is spoken; the four choices just get no cosmeticsSaved for 25 seconds. Each then
// falls back to the last value known from the server: old and raft from the profile, no ridoz, and
// pirate, which had been confirmed.
TEST_CASE("a look that the server refuses is taken back, and the player is told") {
  Client client;
  net::WardrobeChannel& wardrobe = client.network->wardrobe;
  client.Hear(R"({"type": "profileResult", "hasProfile": true, "avatarId": "old", "boatId": "raft"})");
  client.network->loadout.SetChampionSkin("joel", "pirate");
  client.Hear(R"({"type": "cosmeticsSaved"})");
  client.log.clear();
  wardrobe.SaveAvatar("avatar_3");
  client.network->loadout.SetBoat("ship");
  client.network->loadout.SetRidoz("seediow");
  client.network->loadout.SetChampionSkin("joel", "ghost");
  // The unrelated message each second shows that the line is alive, so the missing answer can't be
  // blamed on a break.
  for (int second = 0; second < 25; ++second) {
    client.Wait(1);
    client.Hear(R"({"type": "currencyResult"})");
  }
  CHECK(wardrobe.CachedIdentity().avatarId == "old");
  CHECK(client.network->loadout.GetPersistedBoatId() == "raft");
  CHECK(client.network->loadout.GetPersistedRidozId().empty());
  CHECK(client.network->loadout.GetChampionSkin("joel") == "pirate");  // who doesn't stand by the throne
  std::string sent = client.Sent();
  for (const char* truth : {"getProfile", "getInventory"}) CHECK(Has(sent, truth));
  CHECK(Has(client.log, "error:"));
}

// Border and plate are chosen before the inventory is known. It lists only the plate, so the
// border goes back to the profile's border_simple and the plate is sent.
TEST_CASE("of what was put on before anybody knew, only what the player owns is sent") {
  Client client;
  client.Hear(R"({"type": "profileResult", "borderId": "border_simple"})");
  client.network->wardrobe.SaveBorder("border_jade");
  client.network->wardrobe.SavePlate("plate_bois");
  client.Sent();
  client.Hear(R"({"type": "inventoryResult", "unlockedItems": ["plate_bois"]})");
  CHECK(client.network->wardrobe.CachedIdentity().borderId == "border_simple");
  CHECK(client.network->wardrobe.CachedIdentity().plateId == "plate_bois");
  CHECK(Has(client.Sent(), R"("saveCosmetics","plateId":"plate_bois")"));
}

// Cancel and invite both concern bob, and only the invite is answered. That answer must settle it
// although the cancel before it got none.
TEST_CASE("an invitation that follows the end of an earlier one goes out once") {
  Client client;
  client.Hear(R"({"type": "lobbyCreated", "lobbyState": {"lobbyId": "mine"}})");
  client.network->lobby.CancelLobbyInvite("bob");
  client.network->lobby.InviteToLobby("bob");
  client.Hear(R"({"type": "inviteSent", "success": true, "targetUserId": "bob"})");
  // Throws away the first sending, so that the check below sees only repeats.
  client.Sent();
  for (int second = 0; second < 25; ++second) {
    client.Wait(1);
    client.Hear(R"({"type": "currencyResult"})");
  }
  CHECK_FALSE(Has(client.Sent(), "inviteToLobby"));
}

// The page holds the same text from the same sender, but dated more than a day before the fake
// clock's start, so it can't be the line just said, which still has to go out.
TEST_CASE("a chat line that was said before, too, is not taken for the earlier one") {
  Client client;
  client.network->friends.SendChatMessage("bob", "ok");  // before the chat has been loaded
  client.ComeBack();
  client.Sent();
  client.Hear(R"({"type": "chatHistory", "friendUserId": "bob", "messages": [
                  {"messageId": "1", "senderId": "me", "content": "ok", "sentAt": "2023-11-13T08:00:00.000Z"}]})");
  CHECK(Has(client.Sent(), R"("sendChatMessage","friendUserId":"bob","content":"ok")"));
}

// The pong shows the server's clock 600000 ms, ten minutes, behind the device's, and the page
// dates the line by the server. Measured by the device's clock the entry would look ten minutes
// older than the line and, as in the case above, the line would be sent again.
TEST_CASE("a device whose clock runs ahead says a first line once") {
  Client client;
  std::int64_t server = base::UtcMilliseconds() - 600'000;
  client.Hear(R"({"type": "pong", "serverNowUtc": )" + std::to_string(server) + "}");
  client.network->friends.SendChatMessage("bob", "hello");
  client.ComeBack();
  client.Sent();
  client.Hear(R"({"type": "chatHistory", "friendUserId": "bob", "messages": [
                  {"messageId": "1", "senderId": "me", "content": "hello", "sentAt": ")" +
              base::IsoText(server) + "\"}]}");
  CHECK_FALSE(Has(client.Sent(), "sendChatMessage"));
}

// The page is the same both times, with one "ok" of id 1. It accounts for the first line; in the
// second round it is used up, so the new line goes out.
TEST_CASE("the same chat line in two breaks is said twice") {
  Client client;
  constexpr std::string_view page = R"({"type": "chatHistory", "friendUserId": "bob",
                                        "messages": [{"messageId": "1", "senderId": "me", "content": "ok"}]})";
  for (bool isKnown : {true, false}) {
    client.network->friends.SendChatMessage("bob", "ok");
    client.ComeBack();
    client.Sent();
    client.Hear(page);
    CHECK(Has(client.Sent(), "sendChatMessage") != isKnown);
  }
}

// Id 1 is known before the lines are said, so it stands for none of them. The new connection asks
// for the history first and holds the lines back. Id 2 covers one "ok"; the other "ok" and "bye"
// go out, in that order.
TEST_CASE("chat lines whose answer was lost are not said twice") {
  Client client;
  net::FriendsChannel& friends = client.network->friends;
  client.Hear(R"({"type": "chatHistory", "friendUserId": "bob",
                  "messages": [{"messageId": "1", "senderId": "me", "content": "ok"}]})");
  for (const char* line : {"ok", "ok", "bye"}) friends.SendChatMessage("bob", line);
  client.Break();
  client.Sent();
  client.ComeBack();
  std::string sent = client.Sent();
  CHECK(Has(sent, R"("getChatHistory","friendUserId":"bob")"));
  CHECK_FALSE(Has(sent, "sendChatMessage"));
  client.Hear(R"({"type": "chatHistory", "friendUserId": "bob",
                  "messages": [{"messageId": "2", "senderId": "me", "content": "ok"},
                               {"messageId": "1", "senderId": "me", "content": "ok"}]})");
  CHECK(client.Sent() ==
        "{\"action\":\"sendChatMessage\",\"friendUserId\":\"bob\",\"content\":\"ok\"}\n"
        "{\"action\":\"sendChatMessage\",\"friendUserId\":\"bob\",\"content\":\"bye\"}\n");
  std::string told;
  friends.OnChatMessageSent.Connect(
      [&](auto&, const net::ChatMessageInfo& one) { told += one.messageId + one.content; });
  // The answers carry no text, so each goes to the oldest line still waiting: id 3 to "ok", the
  // error to "bye".
  client.Hear(R"({"type": "chatMessageSent", "success": true, "messageId": "3"})");
  CHECK(told == "3ok");
  friends.OnChatMessageRefused.Connect([&](const auto& line, auto& error) { told += " " + line.content + error; });
  client.Hear(R"({"type": "chatMessageSent", "error": "notFriends"})");
  CHECK(told == "3ok byenotFriends");
  CHECK(friends.UnsentTo("bob").empty());
}
