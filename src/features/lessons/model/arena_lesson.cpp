/*
 * Holds the table of lessons and answers what the player may watch. Position in the table is the
 * index used everywhere, and also the order of unlocking. Texts are looked up by a key made from
 * the lesson's id, with the French of the table as fallback. Completion is read from the puzzle
 * progress at each call, so nothing here needs refreshing.
 */
#include "features/lessons/model/arena_lesson.h"

#include <algorithm>

#include "match/orchestration/progress/puzzle_progress.h"
#include "ui/loc/loc.h"

namespace features {

std::string LessonKey(std::string_view lessonId, std::string_view key) {
  return "lesson." + std::string(lessonId) + "." + std::string(key);
}

// Chapter "move" of lesson "select" has the key "lesson.select.ch.move". Changing an id therefore
// loses its translations.
std::string LessonChapter::Title() const { return ui::Loc::TOr(LessonKey(LessonId, "ch." + Id), TitleFr); }

void ArenaLesson::Chapter(std::string id, std::string titleFr, LessonScript run) {
  // Each chapter carries its own copy of the lesson's id, so it can find its title after the
  // lesson is gone.
  Chapters.push_back({std::string(Id()), std::move(id), std::move(titleFr), std::move(run)});
}

// --- all of them ---

std::string ArenaLessonDef::Title() const { return ui::Loc::TOr(LessonKey(Id, "title"), TitleFr); }
std::string ArenaLessonDef::Description() const { return ui::Loc::TOr(LessonKey(Id, "desc"), DescFr); }
std::string ArenaLessonDef::Duration() const { return ui::Loc::TOr(LessonKey(Id, "duration"), DurationFr); }
// Lesson "duel" is stored as "lesson-duel", so a changed id would also forget that it was seen.
bool ArenaLessonDef::Completed() const { return match::PuzzleProgress().IsPuzzleCompleted(PuzzleId()); }

std::span<const ArenaLessonDef> ArenaLessonCatalog::All() {
  // Built at the first call and kept until the program ends, so spans and pointers into it stay
  // valid. The Roman numbers are written by hand and must follow the order when a lesson is added
  // or moved.
  static const ArenaLessonDef lessons[] = {
      {"select", "I", "Donner ses ordres",
       "Sélectionner, déplacer, lancer un sort, changer d'avis : tout ce que tu fais pendant la préparation d'un tour, "
       "geste par geste.",
       "3 min", &MakeLessonSelection},
      {"revive", "II", "Ressusciter",
       "Une unité tombée peut revenir : c'est le roi qui la ramène, à côté de lui, contre de l'énergie. Et chaque "
       "unité a son propre prix.",
       "1 min", &MakeLessonRevive},
      {"duel", "III", "Le duel",
       "Deux unités finissent sur la même case : duel. Le plus haut score gagne, l'égalité tue les deux, et une montée "
       "de niveau en plein tour peut tout renverser.",
       "3 min", &MakeLessonDuel},
      {"orbs", "IV", "Les orbes d'énergie",
       "D'où vient l'énergie : les cases qui rapportent à chaque tour, les orbes qu'une unité lâche en mourant, ce qui "
       "se cumule sur une case, et les champions qui récoltent double.",
       "2 min", &MakeLessonOrbs},
      {"order", "V", "L'ordre des sorts",
       "Un seul tour, un roi et plusieurs champions de chaque côté, et chaque phase décortiquée : déplacements, sorts "
       "d'avant duel, duel 1, sorts offensifs, duel 2, auras de fin de tour.",
       "5 min", &MakeLessonSpellOrder},
      {"states", "VI", "Les états",
       "Immobile, gelé, silence, bouclier, invulnérable… Chaque état sur une unité : son icône, où le lire, et ce "
       "qu'il empêche vraiment. Un immobile se prévoit : c'est le moment de le punir.",
       "4 min", &MakeLessonStates},
      {"mirror", "VII", "Le même sort des deux côtés",
       "Quand les deux camps lancent le même sort dans le même tour : quand le moteur les joue un par un, quand il les "
       "joue ensemble pour que personne ne soit avantagé, ce que donnent deux crochets qui se croisent, et pourquoi le "
       "plus haut niveau passe devant.",
       "3 min", &MakeLessonMirror},
  };
  return lessons;
}

const ArenaLessonDef* ArenaLessonCatalog::Get(std::string_view id) {
  auto found = std::ranges::find(All(), id, &ArenaLessonDef::Id);
  return found != All().end() ? &*found : nullptr;
}

int ArenaLessonCatalog::IndexOf(std::string_view id) {
  const ArenaLessonDef* lesson = Get(id);
  // Get points into the table itself, so the distance from its start is the index: "duel" gives 2.
  return lesson ? static_cast<int>(lesson - All().data()) : -1;
}

// A lesson opens when the one before it has been seen, and stays open once seen itself. With only
// lesson 0 completed, 0 and 1 are open and 2 is locked. Past the end the answer is false, but a
// negative index gives true, so a -1 from IndexOf must be caught before this.
bool ArenaLessonCatalog::IsUnlocked(int index) {
  if (index <= 0) return true;
  auto at = static_cast<std::size_t>(index);
  return at < All().size() && (All()[at].Completed() || All()[at - 1].Completed());
}

int ArenaLessonCatalog::CompletedCount() {
  return static_cast<int>(std::ranges::count_if(All(), &ArenaLessonDef::Completed));
}

}  // namespace features
