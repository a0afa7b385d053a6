/*
 * Shows one lesson of the catalog in the hall's panel. Show hands the same entry to the words, the
 * chapter rows and the watch button, so the three agree. The chapter step rebuilds _chapterRows,
 * and LightChapter later recolours those very rows, so it has nothing to light before a Show. Lock
 * and completion are asked of the catalog each time, not kept here.
 */
#include "features/lessons/hall/hall_info.h"

#include "base/text.h"
#include "features/parts.h"
#include "ui/loc/loc.h"
#include "ui/style/ui_text_size.h"

namespace features {
namespace {

using base::Upper, ui::Loc;
using Catalog = ArenaLessonCatalog;

// A seen lesson offers a second viewing before its lock is even asked about. The last line may
// read index - 1 because IsUnlocked is true for lesson 0, which has returned by then.
std::string WatchLabel(int index) {
  if (Catalog::All()[index].Completed()) return Loc::TOr("lesson.panel.rewatch", "Revoir");
  if (Catalog::IsUnlocked(index)) return Loc::TOr("lesson.panel.watch", "Regarder");
  return Loc::TOr("lesson.panel.locked", "Regarde d'abord la leçon {0}", Catalog::All()[index - 1].Roman);
}

std::string WatchHint(int index) {
  if (Catalog::All()[index].Completed())
    return Loc::TOr("lesson.panel.hint_done", "Déjà vue : tu pourras la quitter quand tu veux.");
  if (!Catalog::IsUnlocked(index)) return "";
  return Loc::TOr("lesson.panel.hint_next", "Chaque leçon vue ouvre un cadenas du coffre.");
}

}  // namespace

void HallInfo::Show(int index) {
  ShowWords(Catalog::All()[index]);
  ShowChapters(Catalog::All()[index]);
  ShowWatchButton(index);
}

void HallInfo::ShowWords(const ArenaLessonDef& lesson) {
  std::string number = Loc::TOr("lesson.panel.no", "Leçon {0}", lesson.Roman);
  if (lesson.Completed()) number += "  ·  " + Loc::TOr("lesson.panel.done", "déjà vue");
  SetText(_view.numberText, Upper(number));
  SetText(_view.lessonTitle, Upper(lesson.Title()));
  SetText(_view.description, lesson.Description());
  SetText(_view.durationText,
          Upper(Loc::TOr("lesson.panel.duration", "Durée {0}  ·  clique sur Continuer", lesson.Duration())));
}

void HallInfo::ShowChapters(const ArenaLessonDef& lesson) {
  // The old rows go before the early return, so a view without a template or list keeps no rows of
  // the lesson shown before.
  for (Ref<LessonChapterRowView> row : std::exchange(_chapterRows, {})) Destroy(row);
  if (!_view.chapterTemplate || !_view.chapterList) return;
  // The lesson made here dies at the end of the line, and scripts given as member functions are
  // bound to it. The copied chapters are thus good for their titles, not for running.
  std::vector<LessonChapter> chapters = lesson.Create()->Chapters;
  // Rows share the list's height up to a cap: 300 over 6 chapters gives 50, or chapterRowMax if
  // that is less. Counting at least one chapter avoids a division by zero.
  float height = std::min(_view.chapterRowMax, _view.chapterListHeight / std::max<std::size_t>(chapters.size(), 1));
  for (int i = 0; i < std::ssize(chapters); ++i) {
    LessonChapterRowView& row = *ShowCopy(_view.chapterTemplate, _view.chapterList);
    row.object().Rename(base::Format("Chapter {0}", i + 1));
    PinInHall(row, {0, height * i}, {row.transform().Size().x, height});
    SetText(row.number, std::to_string(i + 1));
    SetText(row.label, chapters[i].Title());
    _chapterRows.push_back(row);
  }
}

void HallInfo::ShowWatchButton(int index) {
  bool isUnlocked = Catalog::IsUnlocked(index);
  SetInteractable(_view.watchButton, isUnlocked);
  SetColor(_view.watchImage, isUnlocked ? HallColors::Gold : HallColors::LockedButton);
  SetColor(_view.watchText, isUnlocked ? HallColors::Brown : HallColors::Dim);
  ui::UiTextSize::Set(_view.watchText, isUnlocked ? _view.watchFontSize : _view.watchLockedFontSize);
  SetText(_view.watchText, Upper(WatchLabel(index)));
  SetText(_view.hintText, WatchHint(index));
}

// A number that matches no row, such as -1, puts out every light.
void HallInfo::LightChapter(int chapter) {
  for (int i = 0; i < std::ssize(_chapterRows); ++i) {
    bool isLit = i == chapter;
    SetColor(_chapterRows[i]->box, HallColors::Gold.WithAlpha(isLit ? 1 : 0));
    SetColor(_chapterRows[i]->number, isLit ? HallColors::Brown : HallColors::Gold);
    SetColor(_chapterRows[i]->label, isLit ? HallColors::TextLight : HallColors::Muted);
  }
}

}  // namespace features
