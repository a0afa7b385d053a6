#pragma once
// Which sections of the quest window are shown, and where: by tabs, or on phones as columns.

#include "features/quests/window/quest_window_view.h"

namespace features {

enum class QuestTab { All, Daily, Weekly, Tournament };

class QuestWindowLayout {
 public:
  explicit QuestWindowLayout(QuestWindowView& view);

  void RefreshTabs(QuestTab selected, const QuestList& claimable);
  void LayoutSections(QuestTab tab, bool hasDaily, bool hasWeekly);

  bool MobileColumns() const;
  Ref<QuestSectionView> EnsureTournamentSection();
  void LayoutMobileColumns(bool withTournament);
  void EndLastColumnAboveButton();  // that claims all; a page has it in its lower corner

 private:
  struct Area {
    Vec2 anchorMin, anchorMax, offsetMin, offsetMax;
  };
  static Area AreaOf(Part part);
  static void Place(Part part, const Area& area);
  bool AreSideBySide() const;
  Area Both() const;
  Area Third(int index) const;

  QuestWindowView& _view;
  Area _daily, _weekly;  // as they were authored
  Ref<QuestSectionView> _tournamentSection;
};

}  // namespace features
