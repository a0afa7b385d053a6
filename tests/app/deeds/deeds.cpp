/*
 * Lists what a player can do that the server has to remember, and how to bring him to the point of
 * doing it. A row names the server message, the act that sends it, the steps that lead there and
 * the commands that prepare the server. Doer runs those parts in the order given, before, act, and
 * breaks the line between the last two. ChangesNothing is the counterpart of the table: a message
 * the server knows belongs either to a row or to it, not to both.
 */
#include "app/benches/puzzle_editor.h"
#include "app/deeds/doer.h"
#include "features/puzzle_editor/puzzle_post.h"
#include "features/social/moderation/username_change_window.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/progress/td_progress.h"
#include "match/orchestration/puzzles/sprint_post.h"
#include "menu/sign_in/terms_window.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/match_channel.h"
#include "net/social/friends_channel.h"
#include "net/social/profile_channel.h"

namespace {

using enum Deed::Ending;

// These scripts are joined as string literals at compile time, so the arguments of the macros must
// be literals too. PROFILE, IDENTITY and LIBRARY end in a separator and can be followed by the
// next step directly; the others don't, hence the leading "; " in rows such as CHAT "; click
// chatInput".
#define PROFILE "click AvatarEditHit; wait 0.7; "
#define IDENTITY PROFILE "click avatarEditButton; wait 0.5; "
#define WEAR(button) "click Play; wait 0.7; click " button "; wait 1"
#define ACHIEVEMENTS PROFILE "click ACHIEVEMENTS; wait 0.7; click EARNED; wait 0.5"
#define ADD_FRIEND(name) \
  "click Social; wait 0.3; click AddTab; wait 0.3; click addInput; type " name "; key Enter; wait 0.5"
#define CHAT "click Social; wait 0.3; click Bob; wait 0.3"
#define LIBRARY "move Observatory; wait 0.6; click PanelInfoZoneBottom/Choices/LoadPuzzleEditor; wait 1.5; "
#define MINE LIBRARY "click myPuzzlesButton; wait 0.7"
#define CUPS "click ButtonTournaments; wait 0.7; click TabUpcoming; wait 0.5"

// --- who leads there ------------------------------------------------------------------------------------------------

template <const char* name>
void AskForFriendship(Doer& game) {
  // The name is a template argument, so that each use is a plain function, which is what an Act
  // can hold; a lambda that captures the name would not convert.
  game.standIn.AddPlayer(name).network.friends.SendFriendRequest(game.network().UserId());
  game.Do("click Social; wait 0.3; click RequestsTab; wait 0.3");
}
// Two people, because the deeds share one running game: once Cleo's request is accepted she is a
// friend, and declining needs somebody else who asks. As template arguments the names need static
// storage, which a literal in the row could not offer.
constexpr char cleo[] = "Cleo", dora[] = "Dora";

void BobInvites(Doer& game) {
  game.bob.network.lobby.CreateLobby("Duel");
  // The lobby has to exist on the server before Bob can invite anyone into it.
  game.Run(0.2);
  game.bob.network.lobby.InviteToLobby(game.network().UserId());
  // Returns only when the invitation is on the screen, so that accepting or declining is the next
  // click.
  game.RunUntil([&] { return game.Shows("JOIN"); }, 5);
}
// Goes one step further than BobInvites: here Ann has accepted and sits in Bob's lobby, ready to
// leave it.
void AsGuest(Doer& game) {
  BobInvites(game);
  game.Do("click acceptButton; wait 1");
}
// The reverse of AsGuest: Ann invites by hand and Bob accepts in code, which makes her the one who
// can send a guest away.
void WithGuest(Doer& game) {
  game.Do(CHAT "; click chatInviteButton; wait 0.5");
  // value() throws if no invitation has reached Bob, so the script above waits half a second after
  // its last click.
  game.bob.network.lobby.RespondLobbyInvite(game.bob.network.lobby.LastInvite().value().lobbyId, true);
  game.Run(0.5);
}
// The message is given time to arrive before Social is opened. The chat itself stays closed, since
// opening it is what marks the message as read.
void BobWrites(Doer& game) {
  game.bob.network.friends.SendChatMessage(game.network().UserId(), "hello");
  game.Run(0.3);
  game.Do("click Social; wait 0.3");
}
// Stops with the reason chosen and the report not yet sent; submitting it is the deed.
void ReportBob(Doer& game) {
  BobWrites(game);
  game.Do("click Bob; wait 0.5; move Bubble; wait 0.1; click ReportButton; wait 0.3; click Spam");
}
// Waits for planning, because neither a move nor a submitted turn is possible before it.
void InDuel(Doer& game) {
  game.standIn.Command("duel Ann Bob");
  game.RunUntil([&] { return game.IsPlanning(); });
  game.Run(1);
}
// Goes past the hand and straight to the planning. The tile is looked up when the deed is done, so
// it is free on the board as it stands then.
void Move(Doer& game) {
  const core::Pawn& pawn = game.Pawn("narkuss");
  game.Match().planning().AddActionAsync({.PawnId = pawn.Id, .TargetPosition = game.FreeTileBeside(pawn.Id)});
}
void Submit(Doer& game) { game.Match().planning().SubmitTurn(); }

// TryAll runs the rows from top to bottom with one player on one server, so what a row leaves
// behind is there for the next. A row must still prepare all it needs, as DEED can pick it alone
// and an earlier row may have undone it: "friend left" ends the friendship with Bob, and the
// invitations after it ask for "friends Ann Bob" anew. A row without a script before its act
// starts from the freshly loaded menu.
const std::vector<Deed> deeds{
    // --- what is bought and won
    {"champion", "purchaseItem", "click Buy", "click ButtonShop; wait 0.7; click Card_jiraya; wait 0.3",
     "grant Ann gold 1000"},
    {"chest", "openChest", "click ChestAction", "wait 0.5", "grant Ann chest rare"},
    {"quest", "claimQuestReward", "click claimButton", "click ButtonQuests; wait 0.7", "quest Ann PLAY_GAMES 2",
     LeftToPlayer},
    {"season", "claimSeasonReward", "click ClaimSeason", "click ButtonLeaderboard; wait 1",
     "past Ann 12 bot; crowd 20; rating Ann 900; season-close", LeftToPlayer},

    // --- what is worn
    {"avatar", "saveCosmetics", "click Tile_avatar_3; wait 0.2; click EquipIdentity", IDENTITY,
     "grant Ann item avatar_3"},
    {"border", "saveCosmetics", "click Tile_border_jade; wait 0.2; click EquipIdentity",
     IDENTITY "click ModeBorders; wait 0.3", "grant Ann item border_jade"},
    {"king", "saveCosmetics", "click Thumb_roiFantome; wait 0.2; click EquipCosmetic", WEAR("buttonChangeRoi"),
     "grant Ann item roiFantome"},
    {"throne", "saveCosmetics", "click RemoveChampion", "click ButtonChateau; wait 1; click ThroneSlot1; wait 0.7"},
    {"voice", "saveVoiceLoadout", "click Slot_pick; click Voice_voice_narkuss_hello; wait 0.3; click CloseVoices",
     "click ButtonCollection; wait 1; click VoiceButton; wait 0.7"},
    {"title", "setAchievementDisplay", "move FIRST_GAME; wait 0.2; click titleButton", ACHIEVEMENTS,
     "achieve Ann WELCOME CROWNED FIRST_GAME FIRST_CHEST"},

    // --- steps and wins
    {"first steps", "markOnboardingSeen", [](Doer&) { match::PuzzleProgress().MarkOnboardingSeen(); }},
    {"puzzle", "submitPuzzleProgress",
     [](Doer&) { match::PuzzleProgress().SyncPuzzleProgress("tuto-base", match::PuzzleMedal::Gold); }},
    {"course", "submitTDLevelProgress",
     [](Doer&) { match::TDProgress().SyncTDProgress("td_desert_1", match::TDDifficulty::Normal); }},
    {"secret", "reportClientAchievement",
     [](Doer& game) { game.network().profiles.ReportClientAchievement("SECRET_FARM_CHOIR"); }},
    {"sprint", "submitSprintResult", [](Doer&) { match::SprintPost::Instance().Post({.Score = 3}); }},

    // --- friends
    {"friend asked", "sendFriendRequest", "click addSendButton", ADD_FRIEND("Bob"), "", LeftToPlayer},
    {"friend accepted", "respondFriendRequest", "click acceptButton", AskForFriendship<cleo>, "", LeftToPlayer},
    {"friend declined", "respondFriendRequest", "click declineButton", AskForFriendship<dora>, "", LeftToPlayer},
    {"message", "sendChatMessage", "key Enter", CHAT "; click chatInput; type hi", "friends Ann Bob"},
    {"message read", "markChatRead", "click Bob; wait 0.3", BobWrites, "friends Ann Bob"},
    {"report", "reportContent", "click submitButton", ReportBob, "friends Ann Bob", LeftToPlayer},
    {"friend left", "removeFriend", "click confirmYesButton", CHAT "; click chatRemoveButton; wait 0.3",
     "friends Ann Bob", LeftToPlayer},

    // --- puzzles
    {"draft", "submitPuzzle", [](Doer&) { features::PuzzlePost::Instance().Save(app::ExampleDraft()); }},
    {"duplicate", "duplicatePuzzle", "click DUPLICATE", MINE, "puzzles Ann 6", LeftToPlayer},
    {"deleted", "deletePuzzle", "click Row0/Actions/sideButton; wait 0.2; click Row0/Actions/sideButton",
     MINE "; click DraftsTab; wait 0.3", "puzzles Ann 6", LeftToPlayer},
    {"hidden", "hidePuzzle", "click Row0/Actions/sideButton", MINE "; click TestingTab; wait 0.3", "puzzles Ann 6",
     LeftToPlayer},
    {"notifications", "markPuzzleNotificationsRead", "click notificationsButton; wait 0.3", MINE, "puzzles Ann 6"},

    // --- lobbies
    {"invitation", "inviteToLobby", "click chatInviteButton", CHAT, "friends Ann Bob"},
    {"invitation accepted", "respondLobbyInvite", "click acceptButton", BobInvites, "friends Ann Bob"},
    {"invitation declined", "respondLobbyInvite", "click declineButton", BobInvites, "friends Ann Bob"},
    {"invitation cancelled", "cancelLobbyInvite", "click CancelInvite", CHAT "; click chatInviteButton; wait 0.5",
     "friends Ann Bob"},
    {"guest sent away", "kickFromLobby", "click Remove", WithGuest, "friends Ann Bob", LeftToPlayer},
    {"lobby left", "leaveLobby", "click Remove", AsGuest, "friends Ann Bob", LeftToPlayer},
    {"search", "lobbySearch", "click LobbyPlay", "click Play; wait 0.7", "", LeftToPlayer},

    // --- tournaments
    {"cup entered", "tournamentRegistration", "click TournamentMain", CUPS, "", LeftToPlayer},

    // --- matches
    {"plan", "planAction", Move, InDuel},
    {"turn", "ready", Submit, InDuel},
};

}  // namespace

// The span looks into a table that lives as long as the program, so the names taken from it may be
// kept.
std::span<const Deed> AllDeeds() { return deeds; }

bool ChangesNothing(std::string_view message) {
  // Has to stand before the test of the prefixes, where "get" would count it among the questions.
  if (message == "getSprintPuzzle") return false;  // it tells how the last one ended
  auto begins = [message](std::string_view with) { return message.starts_with(with); };
  // Compared with the beginning of the message only. "lobbySearch" contains a question word but
  // doesn't begin with one, so it counts as a change and has its row in the table.
  constexpr std::array questions{"get", "check", "search", "request", "sync", "resume", "debug", "track"};
  // Of the moment: after a break it is over, or said anew with all the rest (src/net/liveness/standing.cpp).
  constexpr std::array moments{"animationDone",  "draftReady",         "draftSoftSelect",      "emote",
                               "introComplete",  "leaveSpectate",      "lobbyMatchmakingTick", "lobbyPresent",
                               "spectateGame",   "setResolutionSpeed", "spectatorEmote",       "spectatorSeat"};
  // Questions match by prefix, moments by their whole name. A new message that fits neither counts
  // as a change, and the table test then asks for a row.
  return std::ranges::any_of(questions, begins) || std::ranges::count(moments, message);
}
