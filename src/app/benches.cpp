/*
 * Gives the program its table of benches, small set-ups that put one part of the game on the
 * screen or time it. Each entry holds a name, a line of help and one of two functions. Those in
 * the third place take a world and a text and build something to look at; those in the fourth,
 * after a nullptr, take engine::Figures and add measured numbers. The functions themselves live
 * with their benches and are merely pointed to here, so a new bench needs a declaration in an
 * included header as well as a row in the table.
 */
#include "app/benches/community.h"
#include "app/benches/pages.h"
#include "app/benches/puzzle_editor.h"
#include "app/benches/resolution.h"
#include "app/benches/speed.h"
#include "app/benches/turn.h"
#include "app/quenvale.h"

namespace app {

// Hands out a view of the table, not a copy. What a show function makes of its text is its own
// affair. With "achievements", for instance, the word friend reaches ShowAchievements as its state
// and opens Bob's profile, while tab is compared with nothing there and lands in the last branch,
// the player's own achievements.
std::span<const engine::Bench> Benches() {
  // The second column is written by hand. Nothing ties its words to the strings that the functions
  // compare with, so a state that is renamed or added must be changed in both places. Each row
  // sets one of the two function pointers: "board" has ShowBoard in the third place and leaves the
  // fourth at its default, while "board-speed" gives nullptr and then MeasureBoard.
  static constexpr engine::Bench benches[] = {
      {"board", "a match's state, with keys to turn and change it", &ShowBoard},
      {"board-speed", "a board full of pawns", nullptr, &MeasureBoard},
      {"history", "the history of a match, after so many turns", &ShowHistory},
      {"spell-order", "the order of a match's spells, after so many turns", &ShowSpellOrder},
      {"phase-bar", "a turn that stands still in a phase (\"duel1\")", &ShowPhaseBar},
      {"replay", "a recorded match with its bar: REPLAY.json, or an example", &ShowReplay},
      {"pawn-panels", "the pawns' panels late in a match: \"battle\", \"specials\" or \"waves\"", &ShowPawnPanels},
      {"hud", "the controls of a match while nothing happens", nullptr, &MeasureHud},
      {"hud-moments", "the controls of a match: planning, submitted, caster, game-over...", &ShowHud},
      {"match-end", "the end screen: victory, defeat, draw, kill-the-king, tower-won, report...", &ShowMatchEnd},
      {"sign-in", "a page of the sign-in (\"Register\"), or Terms, Update, Older, Name", &ShowSignIn},
      {"social",
       "friends, empty, requests, add, older, invite, invitation, toast, report, long-report, "
       "rename, banned, blocked",
       &ShowSocial},
      {"community", "players' puzzles: catalogue, cells, comments, older, mine, empty", &ShowCommunity},
      {"ladder", "around, top, unranked, empty, older, reward, first, plain-reward", &ShowLadder},
      {"profile", "own, seasons, history, friend, card, new, missing", &ShowProfile},
      {"achievements", "tab, overview, friend, toast, showcase", &ShowAchievements},
      {"lobby", "the lobby page: bot, host, guest, four, search, found, tournament", &ShowLobby},
      {"tournaments",
       "express|cup|swiss|double|groups, and open|private|registered|called|running|watch|cast|finished|reward",
       &ShowTournaments},
      {"draft", "a draft on a stand-in: versus, auto, left, watch, older", &ShowDraft},
      {"online", "a match on a stand-in: duel, watch, cast, versus; or local-versus", &ShowOnlineMatch},
      {"menu", "the main menu: news, invite, waiting, onboarding, rail, or a page", &ShowMenu},
      {"shop", "a category (\"Boat\"), buy ITEM, confirm, too-dear, bought, level XP, chests common|rare|epic|pack...",
       &ShowShop},
      {"wardrobe", "king, ridoz, boat, emotes; or identity, plain", &ShowWardrobe},
      {"editor",
       "the puzzle editor: lists, new, tiles, pawns, states, picker, test, community, solved, older, flat, vote, "
       "notifications, older-own, older-public, older-vote, older-notifications",
       &ShowPuzzleEditor},
      {"courses", "solo tower defence in the menu: won, new, locked, older", &ShowCourses},
      {"lesson", "a lesson of the arena: LESSON [CHAPTER [LINE]], as \"duel 3 tie.pause\"", &ShowLesson},
      {"lesson-hall", "the hall of the lessons: SEEN [LESSON] [drawn] [back], as \"3 duel\"", &ShowLessonHall},
      {"lesson-films", "films its previews: FOLDER [LESSON...]", &RecordLessonPreviews},
      {"tutorial", "what a new player is shown: menu, puzzle, tour, arrow", &ShowTutorial},
      {"training", "the champions' training: new, ready", &ShowTraining},
      {"puzzles",
       "a puzzle by its id, a list being played, or medals, failed, plain, lists, campaign, level, tower, sprint, "
       "summit, leaderboard",
       &ShowPuzzlePlay},
      {"news", "an item of assets/bench/news.json by its id, or the widget", &ShowNewsItem},
      {"quests", "the quest window: mixed, fresh, done; or older, toasts, overlay", &ShowQuests},
      {"crowds", "who watches: arena, seated, won, lost, meadow, choir [start|fail]", &ShowCrowds},
      {"gallery", "the theme at work: champions, controls, texts", &ShowGallery},
      {"languages", "texts in six languages", &ShowLanguages},
      {"sounds", "controls that sound, music, messages", &ShowSounds},
      {"tooltips", "spells in words, all over the screen", &ShowTooltips},
      {"motion", "movements, glowing texts, golden buttons, splash art", &ShowMotion},
      {"collection", "the champions' page: [CHAMPION [SKIN]], throne, kings, voices [CHAMPION]", &ShowCollection},
      {"throne-room", "the throne room: [fresh|visit]; the carousel: king, ridoz, boat, emotes", &ShowThroneRoom},
      {"identity", "what players wear: avatars, [small-]borders, [small-]names NAME, plates[-1 to -3], unlock ITEM",
       &ShowIdentity},
      {"engine", "frames, layouts, drawing, start", nullptr, &MeasureEngine},
      {"memory", "a walk through all of the game: what it holds, and the longest frames", nullptr, &MeasureMemory},
      {"names-speed", "a moving name in every style", nullptr, &MeasureNames},
      {"rules", "turns that the rules resolve", nullptr, &MeasureRules},
      {"opponents", "plans that the computer tries", nullptr, &MeasureOpponents},
      {"widgets", "widgets that code builds and draws", &ShowWidgets},
      {"turn", "plays a turn: TURN.json, scenes in a .txt, or a demonstration (\"narkuss banana\")", &ShowTurn},
      {"intro", "the opening of a duel; or wheel, plain-wheel, found, \"band 0.3\"", &ShowIntro},
      {"spells", "every spell, played by the rules on a board", &ShowSpells},
  };
  // The array is static, so the span still points at living storage after the return; a plain
  // local array would be gone by then. The elements are const, so callers can read the rows but
  // not change them.
  return benches;
}

}  // namespace app
