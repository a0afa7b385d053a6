/*
 * Tests what the client remembers of a player's account, purchases, belongings and looks, and what
 * it tells the server about them. Hear passes it a message from the server, Sent gives what it has
 * sent since the last call, and the tests then look at cached values and at the events raised. The
 * channels hang on one NetworkManager, so a single message can change several of them: an
 * inventory touches ownership, loadout and hidden champions. Where a test calls Sent and ignores
 * the answer, it empties the record before the step that matters.
 */
#include <unistd.h>

#include "client.h"
#include "net/account/account_channel.h"
#include "net/account/progress_channel.h"
#include "net/economy/economy_channel.h"
#include "net/economy/ranking_channel.h"
#include "net/lobby/lobby_channel.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

TEST_CASE("a profile tells its news in a fixed order") {
  Client client;
  net::NetworkManager& network = *client.network;
  std::string told;
  // Each handler notes its name with the level cached at that moment, which shows whether the
  // event came before or after the cache was filled.
  auto note = [&](std::string what) {
    return [&told, &network, what](const auto&...) {
      told += what + std::to_string(network.profile.Cached().Level) + " ";
    };
  };
  network.wardrobe.OnVoicesChanged.Connect(note("voices"));
  network.profile.OnGuestStatusChanged.Connect(note("guest"));
  network.account.OnProfileResult.Connect(note("profile"));
  network.wardrobe.OnBorderChanged.Connect(note("border"));
  network.wardrobe.OnNameStyleChanged.Connect(note("name"));
  network.wardrobe.OnPlateChanged.Connect(note("plate"));
  network.profile.OnCurrencyReceived.Connect(note("currency"));
  network.profile.OnXpUpdated.Connect(note("xp"));
  network.progress.OnProgressReceived.Connect(note("puzzles"));
  network.progress.OnTDProgressReceived.Connect(note("td"));
  client.Hear(R"({"type": "profileResult", "username": "Ann", "hasProfile": true, "level": 7, "eloRating": 0,
                  "gold": 5, "isGuest": true, "voiceLoadout": {"wakz": {"ban": "v1"}, "shark": {}},
                  "completedPuzzles": {"p": 3}})");
  // The first six events still find the old level 1, and only from "currency" on is the new level
  // 7 in the cache. A handler of the early ones therefore can't rely on the cached level.
  CHECK(told == "voices1 guest1 profile1 border1 name1 plate1 currency7 xp7 puzzles7 td7 ");
  // A reference, not a copy, so the checks after the next message see the new values through it.
  const auto& cached = network.profile.Cached();
  // A rating of 0 counts as not given and becomes 100; terms that the message doesn't mention
  // become -1.
  CHECK(cached.EloRating == 100);
  CHECK(cached.TermsVersion == -1);
  CHECK(cached.IsGuest);
  CHECK(network.progress.CachedCompletedPuzzles().at("p") == 3);
  // "shark" came without a voice in any slot and is not kept.
  CHECK(network.wardrobe.VoiceLoadout().size() == 1);

  // Fields that are left out are treated differently: the puzzles are emptied, the voices stay as
  // they were. A level of 0 is raised to 1.
  client.Hear(R"({"type": "profileResult", "level": 0, "termsVersion": 3})");
  CHECK(cached.Level == 1);
  CHECK_FALSE(cached.IsGuest);  // as the sign-in service says
  CHECK(network.progress.CachedCompletedPuzzles().empty());
  CHECK(network.wardrobe.VoiceLoadout().size() == 1);
  // The answer carries no version, so the 3 from the profile stays.
  client.Hear(R"({"type": "termsResult", "success": true})");
  CHECK(cached.TermsVersion == 3);
}

TEST_CASE("terms can't be accepted offline") {
  // Made without a connection. The refusal has to come at once, since no server will answer and a
  // screen might wait for it.
  Client client(false);
  std::string told;
  client.network->account.OnTermsResult.Connect([&](bool is) { told += is ? "yes" : "no"; });
  client.network->account.AcceptTerms(1, "15+");
  CHECK(told == "no");
}

TEST_CASE("starter gold comes once, and guests are told what an account would bring") {
  Client client;
  std::string told;
  client.network->account.OnStarterGoldInfo.Connect([&](bool guest, int gold, int offer, int balance) {
    told += std::to_string(guest) + "," + std::to_string(gold) + "," + std::to_string(offer) + "," +
            std::to_string(balance) + " ";
  });
  client.Hear(R"({"type": "currencyResult", "gold": 10, "diamonds": 2})");
  client.Hear(R"({"type": "onboardingMarked", "isGuest": true, "starterGold": 0, "starterGoldOffer": 500})");
  client.Hear(R"({"type": "onboardingMarked", "starterGold": 500, "gold": 510})");
  client.Hear(R"({"type": "guestUpgradeResult", "success": true, "username": "Ann", "gold": 900})");
  // The guest's message has no balance, so the 10 cached before is told; the second brings its own
  // 510. The upgrade raises no such event, though its gold and name are taken over.
  CHECK(told == "1,0,500,10 0,500,0,510 ");
  CHECK(client.network->profile.Cached().Gold == 900);
  // None of the later messages mentions diamonds, so the first amount remains.
  CHECK(client.network->profile.Cached().Diamonds == 2);
  CHECK(client.signIn.username == "Ann");
}

TEST_CASE("before the server has spoken everybody owns the defaults") {
  Client client;
  const net::Ownership& ownership = client.network->ownership;
  CHECK(ownership.IsSkinOwned(""));
  CHECK(ownership.IsRidozOwned("classic"));
  CHECK(ownership.IsBoatOwned(""));
  CHECK(ownership.IsEmoteOwned("0"));
  // An empty id means the default for skins and boats, but for emotes it is no emote at all.
  CHECK_FALSE(ownership.IsEmoteOwned(""));
  CHECK(ownership.IsBorderOwned("border_simple"));
  // The default border may be worn by everybody but doesn't count as earned.
  CHECK_FALSE(ownership.IsBorderEarned("border_simple"));
  CHECK_FALSE(ownership.IsPawnPlayable("wakz"));
  // An avatar with the prefix "skin:" is owned along with the skin named after it, and the prefix
  // alone names none.
  CHECK(ownership.IsAvatarOwned("skin:roiApprenti"));
  CHECK_FALSE(ownership.IsAvatarOwned("skin:"));
  // An id that isn't known is replaced by the default instead of being passed on.
  CHECK(ownership.ResolveBorderId("border_unknown") == "border_simple");
  CHECK(ownership.EquippedPlateId() == "plate_nuit");
  CHECK(ownership.EquippedAvatarId().empty());
}

TEST_CASE("the inventory replaces what was known, but for lists that may be left out") {
  Client client;
  const net::Ownership& ownership = client.network->ownership;
  client.Hear(R"({"type": "inventoryResult", "unlockedPawns": ["wakz", ""], "unlockedItems": ["border_jade", "v1"],
                  "freePlates": ["plate_bois"], "secretPlates": ["plate_bois", "plate_lave"],
                  "secretBorders": ["border_jade", "border_roi", "border_argent"], "defaultBorderId": "border_argent",
                  "defaultPlateId": "plate_unknown", "secretVoices": ["v1", "v2"]})");
  CHECK(ownership.InventoryLoaded());
  CHECK(ownership.IsPawnOwned("wakz"));
  CHECK_FALSE(ownership.IsPawnOwned(""));
  // This plate is listed both as free and as secret, and being free wins.
  CHECK_FALSE(ownership.IsPlateHidden("plate_bois"));
  CHECK(ownership.IsPlateHidden("plate_lave"));
  CHECK_FALSE(ownership.IsBorderHidden("border_jade"));    // owned
  CHECK_FALSE(ownership.IsBorderHidden("border_argent"));  // the default
  CHECK(ownership.IsBorderHidden("border_roi"));
  CHECK(ownership.EquippedBorderId() == "border_argent");
  // The default plate that the server named is unknown here, so the built-in one is used.
  CHECK(ownership.ResolvePlateId({}) == "plate_nuit");
  CHECK(ownership.IsVoiceHidden("v2"));
  CHECK_FALSE(ownership.IsVoiceHidden("v1"));

  // Of the lists left out, the unlocked pawns and secret plates become empty, while the free
  // plates, the secret voices and the default border stay.
  client.Hear(R"({"type": "inventoryResult"})");
  CHECK_FALSE(ownership.IsPawnOwned("wakz"));
  CHECK(ownership.IsPlateFree("plate_bois"));
  CHECK_FALSE(ownership.IsPlateHidden("plate_lave"));
  CHECK(ownership.IsVoiceHidden("v2"));
  CHECK(ownership.EquippedBorderId() == "border_argent");

  client.Hear(R"({"type": "shopResult", "freeRotation": {"freePawnIds": ["joel"]}})");
  // The free rotation lets a champion be played without making it owned, so the two questions must
  // be kept apart.
  CHECK(ownership.IsPawnPlayable("joel"));
  CHECK_FALSE(ownership.IsPawnOwned("joel"));
}

TEST_CASE("a new border doesn't undo what else was put on since the profile came") {
  Client client;
  client.Hear(R"({"type": "profileResult", "kingSkinId": "old", "ridozId": "old", "selectedEmoteIds": ["1"]})");
  net::LoadoutStore& loadout = client.network->loadout;
  loadout.SetKingSkin("new");
  loadout.SetAutoEmoteId(net::AutoEmoteTrigger::Duel, "5");
  client.Sent();
  int changes = 0;
  client.network->wardrobe.OnBorderChanged.Connect([&] { ++changes; });
  client.network->wardrobe.SaveBorder("");
  client.network->wardrobe.SaveBorder("border_jade");
  // An empty border id changes nothing and raises no event, so only the second call counts.
  CHECK(changes == 1);
  CHECK(client.network->ownership.EquippedBorderId() == "border_jade");
  // The message carries all that is worn now: "new" and "5", not the "old" that the profile
  // brought. What follows chosenAt is not compared.
  CHECK(client.Sent().starts_with(R"({"action":"saveCosmetics","borderId":"border_jade","kingSkinId":"new",)"
                                  R"("duelEmoteId":"5","chosenAt":{)"));
}

TEST_CASE("the loadout is kept on the device") {
  Client client;
  net::LoadoutStore& loadout = client.network->loadout;
  loadout.SetEmoteWheel({"a", "", "b", "a", "c", "d", "e", "f", "g"});
  // The empty entry and the second "a" are dropped, then the wheel is cut to six: a, b, c, d, e, f
  // remain and g is lost.
  CHECK(client.settings.Text("quenvale_selected_emotes") == "a,b,c,d,e,f");
  loadout.SetThroneSlot(2, "", "skin");
  CHECK(loadout.GetChampionSlot(2).empty());
  // A slot emptied on purpose is stored as "none" but read as empty. That keeps it apart from a
  // slot without a choice, which falls back to its default champion, as "shark" does below.
  CHECK(loadout.Current().selectedChampions->at(2) == "none");
  CHECK(loadout.GetThroneSlotSkin(2).empty());
  loadout.SetChampionSlot(2, "");
  CHECK(loadout.GetChampionSlot(2) == "shark");
  client.Sent();
  loadout.SetThroneSlot(7, "joel", "");
  // Slot 7 doesn't exist, so the call changes nothing and sends nothing.
  CHECK(client.Sent().empty());
  CHECK(loadout.GetChampionSlot(-1).empty());

  loadout.SetStartEmote("9");
  // What is given replaces the choice, even when it is empty, as with the start emote; what is not
  // given, here the wheel, stays.
  loadout.ApplyServerCosmetics({.kingSkinId = "",
                                .boatId = "ship",
                                .startEmoteId = "",
                                .selectedChampions = std::vector<std::string>{"joel", "none", ""},
                                .selectedChampionSkins = std::vector<std::string>{"hat"}});
  CHECK(loadout.GetPersistedBoatId() == "ship");
  CHECK(loadout.GetPersistedStartEmoteId().empty());
  CHECK(loadout.GetPersistedEmoteIds().size() == 6);
  // "none" reads as an empty slot, the empty text gives the default "shark", and the two slots
  // beyond the server's list of three keep their defaults.
  CHECK(loadout.GetChampionSlots() == std::vector<std::string>{"joel", "", "shark", "sakor", "tioo"});
  CHECK(loadout.GetChampionSkin("joel") == "hat");

  client.Sent();
  client.Hear(R"({"type": "inventoryResult"})");  // the ship is not in it
  CHECK(loadout.GetPersistedBoatId() == "radeau");
  // A boat that isn't owned is exchanged for the default, and the server is told so. The second
  // inventory finds nothing left to correct, so no message follows it.
  CHECK(client.Sent().find("\"boatId\":\"radeau\"") != std::string::npos);
  client.Hear(R"({"type": "inventoryResult"})");
  CHECK(client.Sent().empty());

  client.Hear(R"({"type": "profileResult", "hasProfile": true, "kingSkinId": "princesseApprentie"})");
  loadout.SetKingSkin("roiFantome");  // as if the server were away: then nothing is locked
  client.Hear(R"({"type": "inventoryResult"})");
  // The chosen skin isn't in the inventory, so the choice goes back to the one that the profile
  // had named.
  CHECK(loadout.GetPersistedKingSkinId() == "princesseApprentie");
}

TEST_CASE("voices are saved by champion") {
  Client client;
  net::WardrobeChannel& wardrobe = client.network->wardrobe;
  wardrobe.SaveVoiceSlots("wakz", {{"ban", "v1"}, {"pick", ""}});
  // Slots without a voice are not sent: of "ban" and "pick" only "ban" remains.
  CHECK(client.Sent().starts_with(R"({"action":"saveVoiceLoadout","pawnId":"wakz","voiceSlots":{"ban":"v1"},)"));
  CHECK(wardrobe.GetVoiceFor("wakz", "ban") == "v1");
  CHECK_FALSE(wardrobe.GetVoiceFor("wakz", "pick"));
  wardrobe.SaveVoiceSlots("wakz", {{"ban", ""}});
  CHECK(client.Sent().starts_with(R"({"action":"saveVoiceLoadout","pawnId":"wakz","voiceSlots":{},)"));
  // With its last voice gone the champion itself leaves the loadout, so no empty entry remains.
  CHECK(wardrobe.VoiceLoadout().empty());
  client.Hear(R"({"type": "voiceLoadoutSaved", "voicePawnId": "joel", "voiceSlots": {"pick": "v2"}})");
  // A reply without voiceSlots leaves the voices alone, whereas an empty object, as in the last
  // message, clears them.
  client.Hear(R"({"type": "voiceLoadoutSaved", "voicePawnId": "joel"})");
  CHECK(wardrobe.GetVoiceSlots("joel").size() == 1);
  client.Hear(R"({"type": "voiceLoadoutSaved", "voicePawnId": "joel", "voiceSlots": {}})");
  CHECK(wardrobe.VoiceLoadout().empty());
}

TEST_CASE("what members of a lobby wear is remembered") {
  Client client;
  std::string told;
  client.network->wardrobe.OnLobbyCosmeticsUpdated.Connect([&](const net::LobbyCosmeticsUpdated& member) {
    // Asked from within the handler, so this also shows that the border is stored before the event
    // is raised.
    told = client.network->wardrobe.LobbyBorderOf(*member.userId).value_or("none");
  });
  client.Hear(
      R"({"type": "lobbyCosmeticsUpdated", "userId": "a", "borderId": "border_jade", "plateId": "plate_bois"})");
  CHECK(told == "border_jade");
  CHECK(client.network->wardrobe.LobbyPlateOf("a") == "plate_bois");
  // A member is known but his name style was not in the message, which reads the same as for a
  // member never heard of.
  CHECK_FALSE(client.network->wardrobe.LobbyNameStyleOf("a"));
  CHECK_FALSE(client.network->wardrobe.LobbyBorderOf("b"));
}

TEST_CASE("balances follow successful purchases and chests only") {
  Client client;
  const auto& cached = client.network->profile.Cached();
  client.Hear(R"({"type": "purchaseResult", "success": false, "gold": 1, "error": "notEnough"})");
  // The gold of a failed purchase is ignored, and no new inventory is asked for.
  CHECK(cached.Gold == 0);
  CHECK(client.Sent().empty());
  client.Hear(R"({"type": "purchaseResult", "success": true, "gold": 1})");
  client.Hear(R"({"type": "chestOpened", "success": true, "gold": 2, "diamonds": 3})");
  CHECK(cached.Gold == 2);
  CHECK(cached.Diamonds == 3);
  // One request follows the purchase and one the chest, since both may have changed what the
  // player owns.
  CHECK(client.Sent() == "{\"action\":\"getInventory\"}\n{\"action\":\"getInventory\"}\n");
  client.Hear(R"({"type": "chestOpened", "success": false, "chestUid": "c", "error": "gone"})");
  CHECK(client.logged.Has("[Chest] Open failed (c): gone"));
  CHECK(cached.Gold == 2);

  client.Hear(R"({"type": "xpGained", "level": 4, "xp": 10})");
  client.Hear(R"({"type": "levelUp", "newLevel": 0})");
  client.Hear(R"({"type": "matchRewards", "newElo": 0})");
  // The new level of 0 and the new rating of 0 count as not given, so 4 and 100 stay.
  CHECK(cached.Level == 4);
  CHECK(cached.EloRating == 100);
}

TEST_CASE("rewards of tower defence come even when half of them can't be read") {
  Client client;
  std::string told;
  client.network->economy.OnTDRewardConfig.Connect([&](const auto& rewards, const auto& pending) {
    // Writes the two sizes side by side: one reward with one pending claim gives "11".
    told += std::to_string(rewards.size()) + std::to_string(pending.size()) + " ";
  });
  client.network->economy.OnTDRewardClaimed.Connect(
      [&](const net::TDRewardClaimed& claim) { told += claim.claimed ? "claimed " : "refused "; });
  client.Hear(R"({"type": "tdRewardConfig", "tdRewards": [{"levelId": "l"}], "pendingTDRewards": ["l#0"]})");
  client.Hear(R"({"type": "tdRewardConfig", "tdRewards": [{"levelId": "l"}], "pendingTDRewards": [5]})");
  client.Hear(R"({"type": "tdRewardConfig"})");
  client.Hear(R"({"type": "tdRewardClaimed", "claimed": false})");
  // A refused claim leaves no entry here, a granted one does.
  CHECK(client.log.empty());
  client.Hear(R"({"type": "tdRewardClaimed", "claimed": true})");
  CHECK(client.log == "claim ");
  // In the second message the pending list holds a number where a text is wanted; that list is
  // emptied but the reward is kept, hence "10".
  CHECK(told == "11 10 00 refused claimed ");
}

TEST_CASE("hidden champions stay hidden after a restart, but for those who may play them") {
  Client client;
  net::ChampionAccess& champions = client.network->champions;
  // Upper and lower case make no difference, and this champion is hidden even before the server
  // has spoken.
  CHECK(champions.IsHidden("HUZ"));
  CHECK(champions.IsVisible("wakz"));
  int changes = 0;
  champions.Changed.Connect([&] { ++changes; });
  client.Hear(R"({"type": "shopResult", "hiddenChampions": ["Huz"]})");
  // The list names the champion that was hidden anyway, so nobody is told of a change.
  CHECK(changes == 0);
  client.Hear(R"({"type": "inventoryResult", "hiddenChampions": ["joel", ""], "allowedHiddenChampions": ["joel"]})");
  // The hidden champions and the permissions both changed, and each is told on its own. The new
  // list replaces the old, so "huz" becomes visible.
  CHECK(changes == 2);
  CHECK(champions.IsVisible("huz"));
  CHECK(champions.IsHidden("joel"));
  CHECK(champions.CanPlay("joel"));
  CHECK_FALSE(champions.IsHiddenInCollection("joel"));

  // A second object on the same settings stands for the restart: what it knows can only come from
  // what the first has stored.
  net::ChampionAccess later(client.settings, client.signIn);
  CHECK(later.IsHidden("joel"));
  CHECK(later.CanPlay("joel"));
  client.signIn.user = "somebody else";
  // The permission belongs to the user it was given to, so after a change of user the champion is
  // hidden again.
  CHECK(later.IsHiddenInCollection("joel"));
}

TEST_CASE("of one player nothing is left for the next, and everything for himself") {
  Client client;
  int left = 0;
  client.network->OnPlayerLeft.Connect([&] {
    // When the event is raised the inventory must already be gone, so a listener can't read what
    // belonged to the one who left.
    CHECK_FALSE(client.network->ownership.InventoryLoaded());
    ++left;
  });
  // The user changes while the connection is down, and a frame passes before the new one is
  // opened.
  auto enter = [&](const std::string& user) {
    client.network->Disconnect();
    client.signIn.user = user;
    client.Frame();
    client.network->Connect("token");
    client.Socket().Open();
    client.Frame();
  };
  client.Hear(
      R"({"type": "profileResult", "username": "Me", "gold": 50, "completedPuzzles": {"a": 1}, "avatarId": "x"})");
  client.Hear(R"({"type": "inventoryResult", "unlockedItems": ["roiFantome", "13"]})");
  client.Hear(R"({"type": "lobbyCreated", "lobbyState": {"lobbyId": "L"}})");
  client.network->loadout.SetKingSkin("roiFantome");
  client.network->loadout.SetEmoteWheel({"13"});
  client.Socket().Say(R"({"type": "inventoryResult", "unlockedItems": ["late"]})");  // nobody has looked yet

  enter("");
  // Signing out counts as leaving, even though nobody has taken the player's place yet.
  CHECK(left == 1);
  enter("you");
  CHECK(client.network->profile.Cached().Gold == 0);
  CHECK(client.network->progress.CachedCompletedPuzzles().empty());
  CHECK_FALSE(client.network->wardrobe.CachedIdentity().avatarId);
  CHECK(client.network->lobby.CurrentLobbyId().empty());
  CHECK(client.network->loadout.GetPersistedKingSkinId().empty());
  // The message was waiting when its player left, and it must not be credited to the next one.
  CHECK_FALSE(client.network->ownership.IsSkinOwned("late"));
  client.Sent();
  client.Hear(R"({"type": "inventoryResult"})");
  // The new player has no choices to correct, so his empty inventory must not make the client save
  // looks in his name.
  CHECK(client.Sent().find("saveCosmetics") == std::string::npos);

  enter("me");
  // Of the two entries since the last count only one is a leaving, as nobody was signed in before
  // "you".
  CHECK(left == 2);
  // The looks were kept for this user and come back before any message from the server.
  CHECK(client.network->loadout.GetPersistedKingSkinId() == "roiFantome");
  client.Hear(R"({"type": "inventoryResult", "unlockedItems": ["roiFantome"]})");
  CHECK(client.network->loadout.GetPersistedKingSkinId() == "roiFantome");
  CHECK(
      client.network->loadout.GetPersistedEmoteIds().empty());  // it is no longer his, and the server would refuse all
}
