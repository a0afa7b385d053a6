/*
 * Gathers the entry points that put the game into a chosen state, to be looked at without playing
 * up to it. They share one shape, a world and a text, so that they can be called alike; a page
 * with nothing to choose leaves its text unnamed. Those that need a scene often return before it
 * stands: a component that survives the loading waits for it and then does the rest. The Register
 * functions at the end have to run before the pages whose templates use their components.
 */
#pragma once
// What the benches show; `of` says which of it, or in which state.

#include <string>

namespace engine {
class World;
}

namespace app {

// The first word is the folder, the others are lessons; without any, all are filmed.
void RecordLessonPreviews(engine::World& world, const std::string& folderAndLessons);
void ShowAchievements(engine::World& world, const std::string& of);
void ShowBoard(engine::World& world, const std::string& stateFile);  // an example without a file
void ShowCollection(engine::World& world, const std::string& of);
void ShowCourses(engine::World& world, const std::string& of);
void ShowCrowds(engine::World& world, const std::string& of);
// "versus" shows the screen before the match, without a draft.
void ShowDraft(engine::World& world, const std::string& of);
void ShowGallery(engine::World& world, const std::string&);
void ShowHud(engine::World& world, const std::string& moment);
void ShowIdentity(engine::World& world, const std::string& of);
void ShowIntro(engine::World& world, const std::string& of);
void ShowLadder(engine::World& world, const std::string& of);
void ShowLanguages(engine::World& world, const std::string&);
void ShowLesson(engine::World& world, const std::string& of);
void ShowLessonHall(engine::World& world, const std::string& of);
void ShowLobby(engine::World& world, const std::string& of);
// An unknown name throws a UsageFault that lists the valid ones; an empty one shows the first.
void ShowMatchEnd(engine::World& world, const std::string& of);  // over the board, after a recorded match
// A word that isn't a state of the menu is opened as a page.
void ShowMenu(engine::World& world, const std::string& of);
void ShowMotion(engine::World& world, const std::string&);
void ShowNewsItem(engine::World& world, const std::string& itemId);
// "local-versus" needs no server; "watch" and "cast" look on at another's match.
void ShowOnlineMatch(engine::World& world, const std::string& of);
void ShowPawnPanels(engine::World& world, const std::string& of);
void ShowProfile(engine::World& world, const std::string& of);
void ShowPuzzlePlay(engine::World& world, const std::string& of);
void ShowQuests(engine::World& world, const std::string& of);
void ShowShop(engine::World& world, const std::string& of);
void ShowSignIn(engine::World& world, const std::string& page);
void ShowSocial(engine::World& world, const std::string& of);
void ShowSounds(engine::World& world, const std::string&);
void ShowSpells(engine::World& world, const std::string&);
void ShowThroneRoom(engine::World& world, const std::string& of);
void ShowTooltips(engine::World& world, const std::string&);
void ShowTournaments(engine::World& world, const std::string& of);
void ShowTraining(engine::World& world, const std::string& of);
void ShowTutorial(engine::World& world, const std::string& of);
void ShowWardrobe(engine::World& world, const std::string& of);
void ShowWidgets(engine::World& world, const std::string&);

// What stands in the pages' own templates.
void RegisterGalleryPage();
void RegisterLanguagesPage();
void RegisterMotionPage();
void RegisterSoundsPage();
void RegisterTooltipsPage();

}  // namespace app
