// Every message with which a client changes something, while the line breaks: before the server has read it, before its
// answer arrives, and before it is sent. When the line is back the server has done it, by itself or when the player
// asks once more; and what his client holds is what another device of his gets at its first sign-in.

#include <functional>
#include <set>

#include "base/clock.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "core/model/server_records.h"
#include "device.h"
#include "net/account/account_channel.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/connection/connection.h"
#include "net/connection/correlated_requests.h"
#include "net/economy/economy_channel.h"
#include "net/economy/ranking_channel.h"
#include "net/lobby/draft_channel.h"
#include "net/lobby/lobby_channel.h"
#include "net/lobby/tournament_channel.h"
#include "net/puzzles/puzzle_channel.h"
#include "net/puzzles/sprint_channel.h"
#include "net/social/friends_channel.h"
#include "net/social/moderation_channel.h"
#include "net/social/profile_channel.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

using net::NetworkManager;

namespace {

// Cut hands Unread and Unheard to the server by name, as the kind of a fault, so their spelling
// must be the one that the server's fault command knows. Offline isn't sent to it.
enum class Break { Unread, Unheard, Offline };
ENUM(Break, Unread, Unheard, Offline)

struct World {
  // Members are built in this order: the accounts hold the server that lines needs, and the
  // devices need lines and the two accounts. None can move above what it takes.
  base::FakeClock clock{1'906'545'600'000};
  Clients accounts{{.isDev = true, .thinksAtOnce = true, .seed = 7, .passwordRounds = 1}};
  const TestClient &anns = Register("Ann"), &bobs = Register("Bob");
  server::Lines lines{accounts.server};
  Device ann{lines, anns, "phone"}, bob{lines, bobs, "desk"};
  // Null until Differences builds it; Run skips it up to then.
  std::unique_ptr<Device> tablet;
  std::string id;  // of what the deed is about

  // Only Ann asks for her profile and what she owns. Bob's device is kept going by the same Run,
  // to be invited, befriended or played against.
  World() { SignIn(ann); }

  // Enters a client to have an account and drops it again, because the Device made for that
  // account opens a line of its own. The reference stays in use afterwards, so the client must
  // outlive the Drop.
  const TestClient& Register(const std::string& name) {
    TestClient& client = accounts.Enter(name);
    accounts.Drop(client);
    return client;
  }
  // The first Run gives the device time to connect before it asks, the second gives the answers
  // time to arrive.
  void SignIn(Device& device) {
    Run(0.3);
    device.network.account.GetProfile();
    device.network.ownership.RefreshOwnership();
    Run(0.3);
  }
  // Time passes in tenths of a second, so Run(0.3) makes three steps. In each the clock moves
  // first, then the lines are exchanged, then the devices update and can work on what has just
  // come. Nothing reaches the server or a device unless this runs.
  void Run(double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.1) {
      clock.Advance(0.1);
      lines.Exchange();
      for (Device* device : {&ann, &bob, tablet.get()})
        if (device) device->network.Update();
    }
  }
  // Takes several commands parted by "; ". An answer other than "ok" is kept as the id of what was
  // made, the last one winning. Cut passes through here after the id has been found and before the
  // deed is sent, so its commands must answer just "ok", or the deed would be about the wrong
  // thing.
  void Command(std::string_view lines) {
    for (std::string_view line : base::Split(lines, "; ")) {
      CAPTURE(line);
      std::string answer = accounts.server.Command(line);
      // A command that the server can't follow is answered with words, not with an error. Without
      // this check a misspelt one would go unnoticed and its answer would become the id.
      bool isKnown = answer.find("there is no") == answer.npos && answer.find("usage") == answer.npos;
      CHECK_MESSAGE(isKnown, answer);
      if (answer != "ok") id = answer;
    }
  }
  // Looks up the server's own count in lines such as "ready 3". The whole text before the first
  // space has to be equal, so "submitPuzzle" doesn't take the count of "submitPuzzleProgress".
  int TimesDone(std::string_view message) {
    std::string counts = accounts.server.Command("actions");
    for (std::string_view line : base::Split(counts, "\n"))
      if (std::size_t gap = line.find(' '); line.substr(0, gap) == message)
        return base::ParseNumber<int>(line.substr(gap + 1)).value();
    // FAIL leaves the test by an exception; the return is only there for the compiler.
    FAIL("the server doesn't know " << message);
    return 0;
  }

  // For Unread and Unheard the line stays up until the deed's own message meets the fault. For
  // Offline it is broken here, before the deed is sent.
  void Cut(std::string_view message, Break kind) {
    if (kind != Break::Offline) Command(base::Format("fault Ann {0} {1}", message, base::NameOf(kind)));
    // Set before the line breaks, so that even the first attempt to reconnect is refused.
    // Otherwise the client could be back before Try looks whether it is cut off.
    Command("fault Ann * RefuseOpen 999");
    if (kind == Break::Offline) ann.network.connection.Break();
  }
  // The client reconnects at its own pace, so it gets up to twenty rounds of a second. The last
  // Run leaves time for what it sends again by itself to be done before Try counts.
  void Mend() {
    Command("nofaults");
    for (int second = 0; second < 20 && !ann.network.IsConnected(); ++second) Run(1);
    REQUIRE(ann.network.IsConnected());
    Run(1);
  }
  std::string Differences();
};

// --- what is held ---------------------------------------------------------------------------------------------------

std::map<std::string, std::string> HoldingsOf(NetworkManager& network) {
  using net::OrEmpty;
  // Lays out what the client holds at this moment as names and texts, so that two devices can be
  // compared entry by entry. No time passes here, so whatever should be in it must have arrived in
  // an earlier Run.
  const net::PlayerProfile::Values& profile = network.profile.Cached();
  const net::Identity& identity = network.wardrobe.CachedIdentity();
  const net::Cosmetics worn = network.loadout.Current();
  std::map<std::string, std::string> held{{"gold", std::to_string(profile.Gold)},
                                          {"diamonds", std::to_string(profile.Diamonds)},
                                          {"level", std::to_string(profile.Level)},
                                          {"experience", std::to_string(profile.Xp)},
                                          {"terms", std::to_string(profile.TermsVersion)},
                                          {"first steps", profile.HasSeenOnboarding ? "seen" : "new"},
                                          {"avatar", OrEmpty(identity.avatarId)},
                                          {"border", OrEmpty(identity.borderId)},
                                          {"name style", OrEmpty(identity.nameStyleId)},
                                          {"banner", OrEmpty(identity.plateId)},
                                          {"king", OrEmpty(worn.kingSkinId)},
                                          {"ridoz", OrEmpty(worn.ridozId)},
                                          {"boat", OrEmpty(worn.boatId)},
                                          {"emotes", base::Join(OrEmpty(worn.selectedEmoteIds), " ")},
                                          {"throne", base::Join(OrEmpty(worn.selectedChampions), " ")},
                                          {"skins", base::Join(OrEmpty(worn.selectedChampionSkins), " ")}};
  // One entry for each champion and slot, such as "voice of narkuss, pick".
  for (const auto& [champion, voices] : network.wardrobe.VoiceLoadout())
    for (const auto& [slot, voice] : voices) held["voice of " + champion + ", " + slot] = voice;
  // Puzzles, levels and champions stand under their own ids beside the fixed names above. Those
  // not won or not owned have no entry, which Differences reads as an empty text.
  for (const auto& [puzzle, medal] : network.progress.WonPuzzles()) held[puzzle] = std::to_string(medal);
  for (const auto& [level, difficulty] : network.progress.WonTDLevels()) held[level] = std::to_string(difficulty);
  for (const content::PawnSO* champion : content::Get().pawns.Champions())
    if (network.ownership.IsPawnOwned(champion->pawnId.String())) held[champion->pawnId.String()] = "owned";
  return held;
}

// Compares Ann's device with a second one that signs in to the same account only now, and so knows
// what the server tells it. An empty result means that they agree; otherwise there is a line for
// each difference, such as: gold: "500" here, "400" there.
std::string World::Differences() {
  auto here = HoldingsOf(ann.network);
  tablet = std::make_unique<Device>(lines, anns, "tablet");
  SignIn(*tablet);
  auto there = HoldingsOf(tablet->network), both = here;
  // Adds the names that only the tablet has, so that a loss on either side is seen. Looking up a
  // missing name below inserts it into here or there, which is harmless to the loop because both
  // is a separate map.
  both.insert(there.begin(), there.end());
  std::string differences;
  for (const auto& [what, value] : both)
    if (here[what] != there[what])
      differences += base::Format("{0}: \"{1}\" here, \"{2}\" there\n", what, here[what], there[what]);
  return differences;
}

// --- the deeds ------------------------------------------------------------------------------------------------------

enum class Ending {
  SentAgain,  // by itself
  Repeated,  // by the player, whose button is there again, or by the layers above, which keep it for him
  Over  // what it was about has ended with the break
};
using enum Ending;

// Try runs the given commands first, then before, then send. A row that names no ending is
// Repeated.
struct Deed {
  std::string_view message;
  // May be called twice, before and after the line is mended, so it must leave all.id and whatever
  // else it needs as they were.
  std::function<void(World&, NetworkManager&)> send;
  Ending ending = Repeated;
  std::string_view given = {};  // commands to the server
  std::function<void(World&)> before = {};
};

template <class Event, class Take>
void Hear(World& all, Event& event, Take take) {
  // The question has already been sent when this connects, which is early enough because the
  // answer can only come during Run. Disconnecting keeps a later event from changing the id once
  // the deed is under way.
  base::Connection listening = event.Connect(take);
  all.Run(0.5);
  listening.Disconnect();
}
// Takes a quest whose target is reached, the last one if there are several. The row's quest
// command has to come first, or there may be none to claim.
void FindQuest(World& all) {
  all.ann.network.economy.GetQuests();
  Hear(all, all.ann.network.economy.OnQuestsReceived, [&all](const auto& quests) {
    for (const core::QuestInfo& quest : quests)
      if (quest.Progress >= quest.Target) all.id = quest.QuestKey;
  });
}
void FindChest(World& all) {
  all.ann.network.economy.GetChests();
  Hear(all, all.ann.network.economy.OnChestsReceived, [&all](const auto& chests) { all.id = chests.at(0).chestUid; });
}
void FindSeason(World& all) {
  all.ann.network.ranking.GetRanking();
  Hear(all, all.ann.network.ranking.OnSeasonInfoReceived,
       [&all](const auto&, const auto& rewards) { all.id = rewards.at(0).seasonId; });
}
// Wins the first two puzzles of the list whose milestone is claimed afterwards. The iterator isn't
// checked, so the list must hold at least two.
void WinPuzzles(World& all) {
  auto puzzle = content::Get().FindPuzzleList(base::Name("kill_the_king"))->puzzles.begin();
  for (int i = 0; i < 2; ++i) all.ann.network.progress.SubmitPuzzleProgress((*puzzle++)->puzzleId.String(), 3);
}
void WinCourse(World& all) { all.ann.network.progress.SubmitTDLevelProgress("td-level-1", 0); }

// Leaves the last of Ann's puzzles with this status in all.id. If none has it, the id stays what
// it was.
void FindPuzzle(World& all, core::PuzzleStatus status) {
  all.ann.network.puzzles.SendGetMyPuzzles();
  Hear(all, all.ann.network.puzzles.OnMyPuzzlesReceived, [&](const auto& page) {
    for (const core::PuzzleData& puzzle : page.Puzzles)
      if (puzzle.Status == status) all.id = puzzle.PuzzleId;
  });
}
void FindDraft(World& all) { FindPuzzle(all, core::PuzzleStatus::Draft); }
void FindPublished(World& all) { FindPuzzle(all, core::PuzzleStatus::Published); }

// Bob only sends here; the half second that Try waits after the preparation brings it to Ann. The
// same holds for BeGreeted.
void BeAsked(World& all) { all.bob.network.friends.SendFriendRequest(all.ann.UserIdHere()); }
void BeGreeted(World& all) { all.bob.network.friends.SendChatMessage(all.ann.UserIdHere(), "hello"); }

void CreateLobby(World& all) { all.ann.network.lobby.CreateLobby("Duel"); }
// The lobby must exist before anyone can be invited to it, hence the Run between the two.
void InviteBob(World& all) {
  CreateLobby(all);
  all.Run(0.3);
  all.ann.network.lobby.InviteToLobby(all.bob.UserIdHere());
  all.Run(0.3);
}
void Gather(World& all) {
  InviteBob(all);
  // Answers for the lobby that Ann's client knows as its current one, which it has learnt during
  // the Runs in InviteBob.
  all.bob.network.lobby.RespondLobbyInvite(all.ann.network.lobby.CurrentLobbyId(), true);
}
void BeInvited(World& all) {
  all.bob.network.lobby.CreateLobby("Duel");
  all.Run(0.3);
  all.bob.network.lobby.InviteToLobby(all.ann.UserIdHere());
}

// Puts Ann and Bob in lobbies of their own and lets both search, so that the server can match
// them. It stops where the match waits to be accepted, which is where respondMatchAcceptance is
// tried.
void FindOpponent(World& all) {
  for (Device* device : {&all.ann, &all.bob}) {
    device->network.lobby.CreateLobby("Duel");
    all.Run(0.3);
    device->network.lobby.LobbySearch();
  }
  all.Run(3);
}
// Both must accept, since a draft needs its two players. After the three seconds Ann's client has
// the game id that draftAction sends along.
void BeginDraft(World& all) {
  FindOpponent(all);
  for (Device* device : {&all.ann, &all.bob}) device->network.lobby.RespondMatchAcceptance(true);
  all.Run(3);
}

// Each row gives the message as the server counts it, how a client sends it, how it ends, and what
// has to be there first. A message may have several rows, as saveCosmetics has for avatar, king
// and throne; each is tried in a world of its own.
const std::vector<Deed> deeds{
    // --- the account
    {"acceptTerms", [](auto&, auto& to) { to.account.AcceptTerms(1, "15+"); }},
    {"setUsername", [](auto&, auto& to) { to.account.SetUsername("Zoe"); }},
    {"guestSetup", [](auto&, auto& to) { to.account.GuestSetup(); }},
    {"upgradeGuestAccount", [](auto&, auto& to) { to.account.UpgradeGuestAccount("Zoe"); }},
    {"setLanguage", [](auto&, auto& to) { to.ReportLanguage(); }, SentAgain},
    {"markOnboardingSeen", [](auto&, auto& to) { to.account.MarkOnboardingSeen(); }, SentAgain},
    {
        "banAppeal",
        [](auto&, auto& to) { to.moderation.SendBanAppeal("I am sorry", ""); },
    },
    {"reportContent",
     [](auto& all, auto& to) { to.moderation.SendReport({.reason = "spam", .targetUserId = all.bob.UserIdHere()}); }},

    // --- what is worn
    {"saveCosmetics", [](auto&, auto& to) { to.wardrobe.SaveAvatar("avatar_3"); }, SentAgain,
     "grant Ann item avatar_3"},
    {"saveCosmetics", [](auto&, auto& to) { to.loadout.SetKingSkin("roiFantome"); }, SentAgain,
     "grant Ann item roiFantome"},
    {"saveCosmetics", [](auto&, auto& to) { to.loadout.SetThroneSlot(1, "", ""); }, SentAgain},
    {"saveVoiceLoadout",
     [](auto&, auto& to) {
       to.wardrobe.SaveVoiceSlots("narkuss", {{"pick", "voice_narkuss_hello"}});
     },
     SentAgain},
    {"setAchievementDisplay", [](auto&, auto& to) { to.profiles.SetAchievementDisplay("FIRST_GAME", {}); }, SentAgain,
     "achieve Ann FIRST_GAME"},

    // --- what is won
    {"submitPuzzleProgress", [](auto&, auto& to) { to.progress.SubmitPuzzleProgress("tuto-base", 3); }, SentAgain},
    {"submitTDLevelProgress", [](auto&, auto& to) { to.progress.SubmitTDLevelProgress("td-level-1", 1); }, SentAgain},
    {"reportClientAchievement", [](auto&, auto& to) { to.profiles.ReportClientAchievement("SECRET_FARM_CHOIR"); },
     SentAgain},
    {"submitPuzzleProgressBatch",
     [](auto&, auto& to) {
       to.progress.SubmitPuzzleProgressBatch({{"tuto-base", 1}, {"lesson-duel", 3}});
     }},
    {"submitTDLevelProgressBatch",
     [](auto&, auto& to) {
       to.progress.SubmitTDLevelProgressBatch({{"td-level-1", 1}});
     }},

    // --- what is bought and claimed
    {"purchaseItem", [](auto&, auto& to) { to.economy.PurchaseItem("jiraya", "GOLD"); }, Repeated,
     "grant Ann gold 1000"},
    {"openChest", [](auto& all, auto& to) { to.economy.OpenChest(all.id); }, Repeated, "grant Ann chest rare",
     FindChest},
    {"claimQuestReward", [](auto& all, auto& to) { to.economy.ClaimQuestReward(all.id); }, Repeated,
     "quest Ann PLAY_GAMES 9", FindQuest},
    {"claimSeasonReward", [](auto& all, auto& to) { to.ranking.ClaimSeasonReward(all.id); }, Repeated,
     "past Ann 12 bot; crowd 20; rating Ann 900; season-close", FindSeason},
    {"claimPuzzleMilestone",
     [](auto&, auto& to) {
       to.puzzles.ClaimPuzzleMilestone("kill_the_king", 3);
       // Differences compares gold and diamonds, so the purse is asked for again after the claim.
       to.economy.GetCurrency();
     },
     Repeated,
     {},
     WinPuzzles},
    {"claimTDReward", [](auto&, auto& to) { to.economy.ClaimTDReward("td-level-1", 0); }, Repeated, {}, WinCourse},

    // --- friends
    {"sendFriendRequest", [](auto& all, auto& to) { to.friends.SendFriendRequest(all.bob.UserIdHere()); }},
    {"respondFriendRequest",
     [](auto& all, auto& to) { to.friends.RespondFriendRequest(all.bob.UserIdHere(), true); },
     SentAgain,
     {},
     BeAsked},
    {"removeFriend", [](auto& all, auto& to) { to.friends.RemoveFriend(all.bob.UserIdHere()); }, Repeated,
     "friends Ann Bob"},
    {"sendChatMessage", [](auto& all, auto& to) { to.friends.SendChatMessage(all.bob.UserIdHere(), "hello"); },
     SentAgain, "friends Ann Bob"},
    {"markChatRead", [](auto& all, auto& to) { to.friends.MarkChatRead(all.bob.UserIdHere()); }, Repeated,
     "friends Ann Bob", BeGreeted},

    // --- players' puzzles
    {"submitPuzzle", [](auto&, auto& to) { to.puzzles.SendSubmitPuzzle({.PuzzleId = "p", .DisplayName = "Hop"}); }},
    {"duplicatePuzzle", [](auto& all, auto& to) { to.puzzles.SendDuplicatePuzzle(all.id); }, Repeated, "puzzles Ann 6",
     FindDraft},
    {"deletePuzzle", [](auto& all, auto& to) { to.puzzles.SendDeletePuzzle(all.id); }, Repeated, "puzzles Ann 6",
     FindDraft},
    {"publishPuzzle", [](auto& all, auto& to) { to.puzzles.SendPublishPuzzle(all.id); }, Repeated, "puzzles Ann 6",
     FindDraft},
    {"hidePuzzle", [](auto& all, auto& to) { to.puzzles.SendHidePuzzle(all.id); }, Repeated, "puzzles Ann 6",
     FindPublished},
    {"submitPuzzleCompletion", [](auto& all, auto& to) { to.puzzles.SendPuzzleCompletion(all.id, 1); }, Repeated,
     "puzzles Ann 6", FindPublished},
    {"submitPuzzleRating", [](auto& all, auto& to) { to.puzzles.SendPuzzleRating(all.id, 50, 50, {}); }, Repeated,
     "puzzles Ann 6", FindPublished},
    {"markPuzzleNotificationsRead", [](auto&, auto& to) { to.puzzles.SendMarkPuzzleNotificationsRead(); }},
    {"getSprintPuzzle", [](auto&, auto& to) { to.sprint.SendGetSprintPuzzle("", nullptr); }},
    {"submitSprintResult", [](auto&, auto& to) { to.sprint.SendSubmitSprintResult(0, 300, {}); }},

    // --- lobbies and tournaments
    {"createLobby", [](auto&, auto& to) { to.lobby.CreateLobby("Duel"); }},
    {"inviteToLobby",
     [](auto& all, auto& to) { to.lobby.InviteToLobby(all.bob.UserIdHere()); },
     SentAgain,
     {},
     CreateLobby},
    {"cancelLobbyInvite",
     [](auto& all, auto& to) { to.lobby.CancelLobbyInvite(all.bob.UserIdHere()); },
     SentAgain,
     {},
     InviteBob},
    {"respondLobbyInvite",
     [](auto&, auto& to) { to.lobby.RespondLobbyInvite(to.lobby.LastInvite().value().lobbyId, true); },
     SentAgain,
     {},
     BeInvited},
    {"kickFromLobby", [](auto& all, auto& to) { to.lobby.KickFromLobby(all.bob.UserIdHere()); }, Repeated, {}, Gather},
    {"leaveLobby", [](auto&, auto& to) { to.lobby.LeaveLobby(); }, Repeated, {}, CreateLobby},
    {"changeGameMode", [](auto&, auto& to) { to.lobby.ChangeGameMode("TDMultiplayer"); }, Repeated, {}, CreateLobby},
    {"changeTurnDuration",
     [](auto&, auto& to) { to.lobby.ChangeTurnDuration(30, false, true, 2); },
     Repeated,
     {},
     CreateLobby},
    {"lobbyReady", [](auto&, auto& to) { to.lobby.LobbyReady(); }, Repeated, {}, CreateLobby},
    {"lobbySearch", [](auto&, auto& to) { to.lobby.LobbySearch(); }, Repeated, {}, CreateLobby},
    {"startLobbyGame", [](auto&, auto& to) { to.lobby.StartLobbyGame(); }, Repeated, {}, Gather},
    {"startBotMatch", [](auto&, auto& to) { to.lobby.StartBotMatch(); }, Repeated, {}, CreateLobby},
    {"tournamentRegistration", [](auto& all, auto& to) { to.tournaments.SetTournamentRegistration(all.id, true); },
     SentAgain, "tournament cup 600"},

    {"tournamentLobby", [](auto& all, auto& to) { to.tournaments.TournamentLobby(all.id, "1", "join"); }, Repeated,
     "tournament cup 600"},
    {"respondMatchAcceptance", [](auto&, auto& to) { to.lobby.RespondMatchAcceptance(true); }, Over, {}, FindOpponent},
    {"draftAction",
     [](auto&, auto& to) { to.draft.SendDraftAction(to.CurrentGameId(), {}); },
     Repeated,
     {},
     BeginDraft},

    // --- a duel; what is planned there is said again by its player (src/match/orchestration)
    {"joinGame", [](auto&, auto& to) { to.match.JoinGame(); }},
    {"planAction",
     [](auto& all, auto& to) {
       // The answer can be ignored, because Try goes by the server's count and not by what the
       // callback hears.
       to.requests.PlanActionAsync(to.CurrentGameId(), all.ann.Step(), 0, [](const auto&) {});
     },
     Repeated, "duel Ann Bob"},
    {"cancelPawnActions",
     [](auto& all, auto& to) {
       to.requests.CancelPawnActionsAsync(to.CurrentGameId(), all.ann.Step().PawnId.String(), [](const auto&) {});
     },
     Repeated, "duel Ann Bob"},
    {"cancelSendEnemy",
     [](auto&, auto& to) { to.requests.CancelSendEnemyAsync(to.CurrentGameId(), "td_walker", [](const auto&) {}); },
     Repeated, "duel Ann Bob"},
    {"submitAction", [](auto&, auto& to) { to.match.SubmitActions({.PlayerId = to.UserId()}); }, Repeated,
     "duel Ann Bob"},
    {"ready", [](auto&, auto& to) { to.match.Ready(); }, Repeated, "duel Ann Bob"},
    {"unready", [](auto&, auto& to) { to.match.Unready(); }, Repeated, "duel Ann Bob"},
    {"forfeitGame", [](auto&, auto& to) { to.match.ForfeitGame(); }, SentAgain, "duel Ann Bob"},
};

// Tells which messages need no row among the deeds. The exception comes first because
// "getSprintPuzzle" would otherwise pass as a question by its "get".
bool ChangesNothing(std::string_view message) {
  if (message == "getSprintPuzzle") return false;  // it tells how the last one ended
  auto begins = [message](std::string_view with) { return message.starts_with(with); };
  // These are beginnings, while the moments below are whole names. A new message that starts like
  // a question but changes something needs an exception above; without one, and without a row, no
  // test would miss it.
  constexpr std::array questions{"get", "check", "search", "request", "sync", "resume", "debug", "track"};
  // Of the moment: after a break it is over, or said anew with all the rest (src/net/liveness/standing.cpp).
  constexpr std::array moments{"animationDone", "draftReady",         "draftSoftSelect",      "emote",
                               "introComplete", "leaveSpectate",      "lobbyMatchmakingTick", "lobbyPresent",
                               "spectateGame",  "setResolutionSpeed", "spectatorEmote",       "spectatorSeat"};
  return std::ranges::any_of(questions, begins) || std::ranges::count(moments, message);
}

// Plays one deed through one kind of break in a fresh world, so that no deed leans on another.
// Take purchaseItem with Unread: the count is 0 before and still 0 after Mend, so it is sent once
// more and must then be 1. With Unheard it is 1 at once and isn't sent again.
void Try(const Deed& deed, Break kind) {
  CAPTURE(deed.message);
  World all;
  if (!deed.given.empty()) all.Command(deed.given);
  if (deed.before) deed.before(all);
  all.Run(0.5);
  // Counted after the preparation, so that only what happens from here on is taken for the deed.
  int before = all.TimesDone(deed.message);
  all.Cut(deed.message, kind);
  all.Run(0.5);
  deed.send(all, all.ann.network);
  all.Run(2);
  // With Unread and Unheard this also shows that the message really went out: nothing else breaks
  // the line, so it would still be up if the client had sent nothing.
  CHECK_FALSE(all.ann.network.IsConnected());
  all.Mend();
  bool isDone = all.TimesDone(deed.message) > before;
  // An unheard deed was done before the line broke, and one that is SentAgain must arrive without
  // the player. The others may still be undone here.
  if (kind == Break::Unheard || deed.ending == SentAgain) CHECK(isDone);
  // What is done isn't asked for twice, or a purchase would be tried a second time. A deed that is
  // Over may stay undone, since there is nothing left to ask for.
  if (!isDone && deed.ending != Over) {
    deed.send(all, all.ann.network);
    all.Run(2);
    CHECK(all.TimesDone(deed.message) > before);
  }
  // Checked for every ending, so that a deed which was done without Ann hearing of it must still
  // show on her own device.
  CHECK(all.Differences() == "");
}

}  // namespace

// Every action that the server knows must be on exactly one side. "ready" is tried and isn't
// excepted, "emote" is excepted and isn't tried; a message on both sides or on neither fails. So a
// new action on the server needs a row among the deeds or a place in ChangesNothing.
TEST_CASE("every message that changes something is among those that are tried") {
  Clients clients;
  std::set<std::string_view> tried;
  for (const Deed& deed : deeds) tried.insert(deed.message);
  for (const std::string& message : clients.KnownActions())
    CHECK_MESSAGE(tried.contains(message) != ChangesNothing(message), message, ": how does a client come to send it?");
}

TEST_CASE("a deed that the server hasn't read when the line breaks") {
  for (const Deed& deed : deeds) Try(deed, Break::Unread);
}
TEST_CASE("a deed that the server has done when the line breaks, unheard by the player") {
  for (const Deed& deed : deeds) Try(deed, Break::Unheard);
}
// The connection is already gone when the deed is sent. Those marked SentAgain must be kept by the
// client until it is back; the rest may be lost and are then sent anew by Try.
TEST_CASE("a deed without a connection") {
  for (const Deed& deed : deeds) Try(deed, Break::Offline);
}
