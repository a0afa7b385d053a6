/*
 * Ties the catalogue's tabs, dropdowns and switches to the query behind its list. A click writes
 * one field of the query and goes on to Changed, which repaints the tabs and switches and asks for
 * the list again. Refresh works the other way: it rebuilds the options and sets the controls from
 * the query, without asking for the list. Dropdown entries and tabs are matched to their meaning
 * by index alone, so the order of the tables matters.
 */
#include "features/community/catalogue/catalog_filters.h"

#include "content/pawns/pawn_database.h"
#include "content/tower_defence/td_pawns.h"
#include "features/community/community_screens.h"
#include "net/network_manager.h"
#include "net/wardrobe/champion_access.h"

namespace features {
namespace {

using ui::Loc;
using Util = PuzzleSocialUtil;
using SortTab = CatalogQuery::SortTab;

struct SortWords {
  std::string_view nameKey, name, hintKey, hint;
};
// The order has to match the values of SortTab and the order of the view's tabs, because the code
// casts between index and value. A new sort needs its entry at the same place here.
constexpr SortWords sortWords[] = {
    {"communitypz.tab.popular", "POPULAIRES",  //
     "communitypz.hint.popular", "Les mieux notés, pondérés par le nombre de votes"},
    {"communitypz.tab.trending", "TENDANCES", "communitypz.hint.trending", "Ce qui se joue et se note en ce moment"},
    {"communitypz.tab.new", "NOUVEAUX", "communitypz.hint.new", "Les derniers publiés"},
    {"communitypz.tab.hard", "LES PLUS DURS",  //
     "communitypz.hint.hard", "Difficulté votée la plus haute (3 votes minimum)"},
    {"communitypz.tab.gems", "PÉPITES", "communitypz.hint.gems",
     "Très bien notés mais peu de votes : aide-les à monter"},
    {"communitypz.tab.express", "DÉFIS EXPRESS", "communitypz.hint.express", "Record en 1 ou 2 tours"}};

// An index past the table gives the last sort: with six entries, a seventh tab would act like the
// sixth.
SortTab SortOfTab(std::size_t index) { return static_cast<SortTab>(std::min(index, std::size(sortWords) - 1)); }
const SortWords& WordsOf(SortTab sort) { return sortWords[static_cast<int>(sort)]; }
std::string TabName(SortTab sort) { return Loc::TOr(WordsOf(sort).nameKey, WordsOf(sort).name); }
std::string TabHint(SortTab sort) { return Loc::TOr(WordsOf(sort).hintKey, WordsOf(sort).hint); }

}  // namespace

// Leaves out empty entries, pawns without an id, kings, tower defence pawns, pawns summoned by a
// spell and hidden champions. The rest are sorted by the name the player reads.
std::vector<const content::PawnSO*> CatalogFilters::ChampionsToFilterBy(const content::PawnDatabase& pawns) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  std::vector<const content::PawnSO*> champions;
  for (const content::PawnSO* pawn : pawns.allPawns) {
    if (!pawn || !pawn->pawnId || pawn->isKing || pawn->pawnId.Text().starts_with(content::TdPawnPrefix)) continue;
    if (pawns.GetSpellSOBySummonPawnId(pawn->pawnId) || network.champions.IsHidden(pawn->pawnId.Text())) continue;
    // Of several entries with the same id only the first is kept, so a champion is offered once.
    if (!std::ranges::count(champions, pawn->pawnId, &content::PawnSO::pawnId)) champions.push_back(pawn);
  }
  // Stable, so champions with equal names keep their order from the database.
  std::ranges::stable_sort(champions, [](const content::PawnSO* one, const content::PawnSO* other) {
    return base::CompareAlphabetically(one->LocalizedName(), other->LocalizedName()) < 0;
  });
  return champions;
}

CatalogFilters::CatalogFilters(CommunityCatalogView& view, CatalogPages& pages, std::function<void()> askAgain)
    : _view(view), _pages(pages), _query(pages.query), _askAgain(std::move(askAgain)) {
  // The handlers set up from here on capture this, so the object has to stay where it is for as
  // long as they can fire.
  WireTabs();
  if (view.pawnDropdown)
    view.WhileAlive(view.pawnDropdown->changed, [this](int index) {
      // A negative index turns into a huge number here, fails the bound below and so selects no
      // champion, like an index past the end.
      auto at = static_cast<std::size_t>(index);
      _query.pawnFilter = at < _pawnFilterIds.size() ? _pawnFilterIds[at] : "";
      Changed();
    });
  if (view.recordDropdown)
    view.WhileAlive(view.recordDropdown->changed, [this](int index) {
      // The index itself is the number of turns: entry 0 sets no limit, entry 2 means at most 2
      // turns.
      _query.maxTurns = std::clamp(index, 0, MaxRecordOption);
      Changed();
    });
  // Both switches share one handler, which holds a copy of the pointer to its own flag and flips
  // that.
  for (auto [button, flag] :
       {std::pair(view.validatedChip, &_query.onlyValidated), std::pair(view.hideSolvedSwitch, &_query.hideSolved)})
    WhenClicked(button, view, [this, flag = flag] {
      *flag = !*flag;
      Changed();
    });
}

void CatalogFilters::WireTabs() {
  const auto& icons = CommunityCatalogScreenSO::Load()->tabIcons;
  for (std::size_t i = 0; i < _view.tabs.size(); ++i) {
    WhenClicked(Util::ButtonOf(_view.tabs[i]), _view, [this, i] { SelectSort(SortOfTab(i)); });
    // Tabs without an icon in the settings keep the one they have.
    if (i < icons.size() && icons[i]) SetSprite(_view.tabs[i]->icon, icons[i]);
  }
}

void CatalogFilters::SelectSort(SortTab sort) {
  // A click on the current tab is ignored, unless the first page is still awaited or the list
  // failed; then it works as another try.
  if (sort == _query.sort && !_pages.AwaitsFirst() && _pages.State() != CatalogPages::ListState::Error) return;
  _query.sort = sort;
  Changed();
}

void CatalogFilters::Changed() {
  PaintTabs();
  PaintSwitches();
  _askAgain();
}

void CatalogFilters::Refresh(const content::PawnDatabase* pawns) {
  // Runs first, since it may drop a champion from the query that is no longer on offer.
  RefreshPawnOptions(pawns);
  RefreshRecordOptions();
  PaintTabs();
  PaintSwitches();
}

void CatalogFilters::CloseLists() {
  for (Ref<engine::Dropdown> dropdown : {_view.pawnDropdown, _view.recordDropdown})
    if (dropdown) dropdown->Close();
}

void CatalogFilters::RefreshPawnOptions(const content::PawnDatabase* pawns) {
  std::vector<std::string> names{Loc::TOr("communitypz.filter.unit_all", "UNITÉ : TOUTES")};
  // Kept in step with the names: the id at an index belongs to the name at that index, and the
  // first entry of both stands for all units.
  _pawnFilterIds = {""};
  if (pawns)
    for (const content::PawnSO* champion : ChampionsToFilterBy(*pawns)) {
      names.push_back(champion->LocalizedName());
      _pawnFilterIds.push_back(champion->pawnId.String());
    }
  // A chosen champion that is not in the new list, or any champion while there is no database, is
  // cleared. The search below then finds an entry to select.
  if (!std::ranges::count(_pawnFilterIds, _query.pawnFilter)) _query.pawnFilter.clear();
  if (_view.pawnDropdown) _view.pawnDropdown->options = std::move(names);
  SetValue(_view.pawnDropdown,
           static_cast<int>(std::ranges::find(_pawnFilterIds, _query.pawnFilter) - _pawnFilterIds.begin()));
}

void CatalogFilters::RefreshRecordOptions() {
  if (!_view.recordDropdown) return;
  auto& options = _view.recordDropdown->options;
  options = {Loc::TOr("communitypz.filter.record_all", "RECORD : TOUS")};
  // Entry n has to offer n turns, because both the handler and SetValue below use maxTurns as the
  // index.
  for (int turns = 1; turns <= MaxRecordOption; ++turns)
    options.push_back(
        Util::PluralOr(turns, "communitypz.filter.record_max", "Record : {0} tour max", "Record : {0} tours max"));
  SetValue(_view.recordDropdown, _query.maxTurns);
}

void CatalogFilters::PaintTabs() {
  for (std::size_t i = 0; i < _view.tabs.size(); ++i) {
    CommunityCatalogTabView& tab = *_view.tabs[i];
    // Exactly the tab whose index equals the query's sort gets the selected colours; the others
    // are painted back.
    PuzzleBoxColors colors = _view.TabColors(i == static_cast<std::size_t>(_query.sort));
    SetText(tab.label, TabName(SortOfTab(i)));
    Util::PaintBox(tab, tab.label, colors);
    SetColor(tab.icon, colors.text);
  }
  SetText(_view.listTitleText, TabName(_query.sort));
  SetText(_view.listHintText, TabHint(_query.sort));
}

void CatalogFilters::PaintSwitches() {
  const CommunityCatalogView& view = _view;
  // Paints one switch and slides its knob sideways only; its height is read back and kept as it
  // was laid out.
  auto paint = [&](Part track, Ref<Graphic> knob, bool isOn) {
    Util::PaintBox(track, knob,
                   isOn ? PuzzleBoxColors{view.switchOnTrack, view.switchOnBorder, view.switchOnKnob}
                        : PuzzleBoxColors{view.switchOffTrack, view.switchOffBorder, view.switchOffKnob});
    if (knob)
      SetPosition(knob, {isOn ? view.switchKnobOnX : view.switchKnobOffX, knob->transform().AnchoredPosition().y});
  };
  paint(view.validatedTrack, view.validatedKnob, _query.onlyValidated);
  paint(view.hideSolvedTrack, view.hideSolvedKnob, _query.hideSolved);
}

}  // namespace features
