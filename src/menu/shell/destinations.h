#pragma once
// The screens that buildings, bars and the player card lead to. The shell knows only their names; a feature fills its
// own in its `Register…`:
//
//   Destinations::Fill(Destination::Quests, {.open = &QuestWindow::TryShow, .isOpen = &QuestWindow::IsOpenNow,
//                                            .older = &ShowOlder<QuestPanel>});

#include <functional>

#include "base/descriptor.h"
#include "engine/objects/world.h"

namespace menu {

// clang-format off
enum class Destination {
  ThroneRoom, Shop, Quests, Collection, Ranking, Tournaments,  // the bottom bar
  Friends, FriendRequests, Profile, AvatarPicker, RidozSelection,
  ArenaLessons, ChampionTraining, KillTheKing, SprintLobby, TDCourses,
  Puzzles, PuzzleEditor,  // these begin in the scene "Game", which the shell loads: filling them only says that they do
};
// clang-format on
ENUM(Destination, ThroneRoom, Shop, Quests, Collection, Ranking, Tournaments, Friends, FriendRequests, Profile,
     AvatarPicker, RidozSelection, ArenaLessons, ChampionTraining, KillTheKing, SprintLobby, TDCourses, Puzzles,
     PuzzleEditor)

struct Entrance {
  std::function<bool()> open;    // false: it can't be shown
  std::function<bool()> isOpen;  // lights its button in the bottom bar
  std::function<bool()> older;   // a plainer screen, for where the first can't be shown
  std::function<void()> close;   // of a window as large as a page, which doesn't make room for one by itself
};

// One that lies in the scene.
template <class Panel>
bool ShowOlder() {
  Panel* panel = engine::World::Current().Find<Panel>(engine::Inactive::Include);
  if (panel) panel->Show();
  return panel;
}

struct Destinations {
  static void Fill(Destination destination, Entrance entrance = {});
  static Entrance Clear(Destination destination);  // gives what was there
  static bool IsFilled(Destination destination);
  static bool IsOpen(Destination destination);
  static void MakeRoom();  // for a page; what lies over the windows stays

  static bool TryOpen(Destination destination);
  static void Open(Destination destination);  // or tells the player that it is not there
  static void TellNotThere();
};

}  // namespace menu
