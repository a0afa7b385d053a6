/*
 * Decides which quest sections show and which part of the window each one takes. The authored
 * places of the daily and weekly sections are recorded at construction, and later placements are
 * worked out from them, so repeated layouts don't drift. The caller asks MobileColumns first, then
 * uses either the tabs or the columns, and fits the last column above the button at the end.
 */
#include "features/quests/window/quest_window_layout.h"

#include "content/device/device_platform.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

QuestWindowLayout::QuestWindowLayout(QuestWindowView& view)
    : _view(view), _daily(AreaOf(view.daily)), _weekly(AreaOf(view.weekly)) {}

QuestWindowLayout::Area QuestWindowLayout::AreaOf(Part part) {
  if (!part) return {};
  const engine::Transform& place = part->transform();
  return {place.AnchorMin(), place.AnchorMax(), place.OffsetMin(), place.OffsetMax()};
}

void QuestWindowLayout::Place(Part part, const Area& area) {
  if (!part) return;
  part->transform().SetAnchors(area.anchorMin, area.anchorMax);
  part->transform().SetOffsets(area.offsetMin, area.offsetMax);
}

bool QuestWindowLayout::AreSideBySide() const {
  // Sections one above the other share their right anchor. Right anchors such as 0.5 and 1 mean
  // columns.
  return _view.daily && _view.weekly && !base::Approximately(_daily.anchorMax.x, _weekly.anchorMax.x);
}

QuestWindowLayout::Area QuestWindowLayout::Both() const {
  Area both = _daily;
  both.anchorMin.x = std::min(_daily.anchorMin.x, _weekly.anchorMin.x);
  both.anchorMax.x = std::max(_daily.anchorMax.x, _weekly.anchorMax.x);
  // The right offset belongs to the right anchor, and so comes from the weekly section; height and
  // left margin stay those of the daily one.
  both.offsetMax.x = _weekly.offsetMax.x;
  return both;
}

QuestWindowLayout::Area QuestWindowLayout::Third(int index) const {
  float left = _daily.anchorMin.x, width = (_weekly.anchorMax.x - left) / 3;
  // With a right offset of -10 for daily and a left offset of 10 for weekly, this is (10 + 10) / 2
  // = 10, and the inner gaps stay as wide as authored. The outer edges keep their margins from
  // Both.
  float halfGap = (_weekly.offsetMin.x - _daily.offsetMax.x) / 2;
  Area third = Both();
  third.anchorMin.x = left + width * static_cast<float>(index);
  third.anchorMax.x = third.anchorMin.x + width;
  if (index > 0) third.offsetMin.x = halfGap;
  if (index < 2) third.offsetMax.x = -halfGap;
  return third;
}

void QuestWindowLayout::RefreshTabs(QuestTab selected, const QuestList& claimable) {
  // The entries must follow the order of QuestTab, as the index is compared with it below. A
  // tournament quest counts in its own tab and also under daily or weekly.
  const std::pair<std::string, std::size_t> tabs[] = {
      {Loc::TOr("quests.tab.all", "TOUTES"), claimable.size()},
      {Loc::TOr("quests.tab.daily", "DU JOUR"), Without(claimable, IsWeekly).size()},
      {Loc::TOr("quests.tab.weekly", "SEMAINE"), Only(claimable, IsWeekly).size()},
      {Loc::TOr("quests.tab.tournament", "TOURNOI"), Only(claimable, IsTournamentQuest).size()}};
  for (std::size_t i = 0; i < std::min(std::size(tabs), _view.tabs.size()); ++i) {
    Ref<ui::MenuTab> tab = _view.tabs[i];
    if (!tab) continue;
    tab->SetLabel(tabs[i].first);
    tab->SetCount(static_cast<int>(tabs[i].second));
    tab->SetSelected(static_cast<QuestTab>(i) == selected);
  }
}

void QuestWindowLayout::LayoutSections(QuestTab tab, bool hasDaily, bool hasWeekly) {
  if (!_view.daily || !_view.weekly) return;
  bool isTournament = tab == QuestTab::Tournament;
  // With no tournament quests the daily section still shows, to carry the empty text set below.
  bool showsDaily = isTournament ? hasDaily || !hasWeekly : tab != QuestTab::Weekly;
  bool showsWeekly = isTournament ? hasWeekly : tab != QuestTab::Daily;
  SetActive(_view.daily, showsDaily);
  SetActive(_view.weekly, showsWeekly);

  // A section left alone spans both columns, or takes the daily one's place if they are stacked.
  Area alone = AreSideBySide() ? Both() : _daily;
  Place(_view.daily, showsWeekly ? _daily : alone);
  Place(_view.weekly, showsDaily ? _weekly : alone);
  if (isTournament && !hasDaily && !hasWeekly)
    SetText(_view.daily->emptyText, Loc::TOr("quests.empty_tournament", "Aucune quête de tournoi en ce moment."));
}

bool QuestWindowLayout::MobileColumns() const {
  // Once a tournament section exists the columns stay, since the tabs have no place for it.
  return _tournamentSection || (content::DevicePlatform::IsMobile() && AreSideBySide());
}

Ref<QuestSectionView> QuestWindowLayout::EnsureTournamentSection() {
  if (_tournamentSection) return _tournamentSection;
  Object* copy = Clone(_view.weekly, _view.weekly->object().Parent(), "Tournament");
  copy->MoveAfter(_view.weekly->object());
  _tournamentSection = copy->Get<QuestSectionView>();
  // The copy brings the weekly timers along, but the table updates only the daily and weekly ones,
  // so these would stand still.
  for (Ref<Text> timer :
       {_tournamentSection->timerText, _tournamentSection->doneNextText, _tournamentSection->doneTimerText})
    SetActive(timer, false);
  return _tournamentSection;
}

void QuestWindowLayout::LayoutMobileColumns(bool withTournament) {
  for (Ref<ui::MenuTab> tab : _view.tabs) SetActive(tab, false);
  SetActive(_view.daily, true);
  SetActive(_view.weekly, true);
  SetActive(_tournamentSection, withTournament);
  Place(_view.daily, withTournament ? Third(0) : _daily);
  Place(_view.weekly, withTournament ? Third(1) : _weekly);
  // Does nothing while no tournament section has been made.
  Place(_tournamentSection, Third(2));
}

void QuestWindowLayout::EndLastColumnAboveButton() {
  if (!MobileColumns() || !IsActive(_view.claimAllButton)) return;
  const engine::Transform& button = _view.claimAllButton->transform();
  // The button's top is used as an offset from the bottom edge, which fits only a button anchored
  // there.
  if (button.AnchorMax().y > 0) return;
  Ref<QuestSectionView> last = IsActive(_tournamentSection) ? _tournamentSection : _view.weekly;
  Area area = AreaOf(last);
  // Only the lower edge moves: a button whose top offset is 96 gives the column a bottom offset of
  // 96.
  area.offsetMin.y = button.OffsetMax().y;
  Place(last, area);
}

}  // namespace features
