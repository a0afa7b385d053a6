#pragma once
// The lessons of the arena.

#include <functional>
#include <memory>
#include <span>

#include "features/common.h"

namespace features {

class ArenaLessonRunner;
using LessonScript = std::function<Sequence(Ref<ArenaLessonRunner> tutor)>;

struct LessonChapter {
  std::string LessonId, Id, TitleFr;
  LessonScript Run;

  std::string Title() const;
};

// A lesson that plays itself on a real board: its chapters, in order.
class ArenaLesson {
 public:
  virtual ~ArenaLesson() = default;
  virtual std::string_view Id() const = 0;

  std::vector<LessonChapter> Chapters;

 protected:
  ArenaLesson() = default;
  void Chapter(std::string id, std::string titleFr, LessonScript run);
  template <class Lesson>
  void Chapter(std::string id, std::string titleFr, Sequence (Lesson::*run)(Ref<ArenaLessonRunner>)) {
    Chapter(std::move(id), std::move(titleFr), std::bind_front(run, static_cast<Lesson*>(this)));
  }
};

// The text of this key among those of a lesson: "title", "ch.move", "move.first".
std::string LessonKey(std::string_view lessonId, std::string_view key);

struct ArenaLessonDef {
  std::string Id, Roman, TitleFr, DescFr, DurationFr;
  std::unique_ptr<ArenaLesson> (*Create)();

  std::string PuzzleId() const { return "lesson-" + Id; }  // a finished lesson is kept like a solved puzzle
  std::string Title() const;
  std::string Description() const;
  std::string Duration() const;
  bool Completed() const;
};

// All seven, and how far the player has come in them.
struct ArenaLessonCatalog {
  static constexpr std::string_view CampaignId = "lecons_arene";  // of the hall's chest

  static std::span<const ArenaLessonDef> All();
  static const ArenaLessonDef* Get(std::string_view id);
  static int IndexOf(std::string_view id);  // -1 for none
  static bool IsUnlocked(int index);
  static int CompletedCount();
};

// Each call makes a lesson anew.
std::unique_ptr<ArenaLesson> MakeLessonSelection();
std::unique_ptr<ArenaLesson> MakeLessonRevive();
std::unique_ptr<ArenaLesson> MakeLessonDuel();
std::unique_ptr<ArenaLesson> MakeLessonOrbs();
std::unique_ptr<ArenaLesson> MakeLessonSpellOrder();
std::unique_ptr<ArenaLesson> MakeLessonStates();
std::unique_ptr<ArenaLesson> MakeLessonMirror();

}  // namespace features
