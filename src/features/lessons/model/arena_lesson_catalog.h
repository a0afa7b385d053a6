#pragma once
// The seven lessons of the arena, and how far the player has come in them.

#include <memory>
#include <span>

#include "features/lessons/model/arena_lesson.h"

namespace features {

struct ArenaLessonDef {
  std::string Id, Roman, TitleFr, DescFr, DurationFr;
  std::unique_ptr<ArenaLesson> (*Create)();

  std::string PuzzleId() const { return "lesson-" + Id; }  // a finished lesson is kept like a solved puzzle
  std::string Title() const;
  std::string Description() const;
  std::string Duration() const;
  bool Completed() const;
};

struct ArenaLessonCatalog {
  static constexpr std::string_view CampaignId = "lecons_arene";  // of the hall's chest

  static std::span<const ArenaLessonDef> All();
  static const ArenaLessonDef* Get(std::string_view id);
  static int IndexOf(std::string_view id);  // -1 for none
  static bool IsUnlocked(int index);
  static int CompletedCount();
};

}  // namespace features
