/*
 * Runs the achievements tab of a profile, from the server's answers to the drawn list, and sends
 * the player's changes of title and pins. Begin resets everything for a player; the profile and
 * the achievements then arrive separately, and each updates its part of the state and calls
 * Refresh. Refresh updates title and pins even while the tab is off, but draws the list only while
 * it is on. Clicks change the state first and then draw everything anew from it, so the views hold
 * nothing that must be kept.
 */
#include "features/achievements/tab/achievements_tab.h"

#include "engine/assets/template.h"
#include "engine/ui/layout_group.h"
#include "features/achievements/achievement_text.h"
#include "features/achievements/achievement_tooltip.h"
#include "features/achievements/secret_deeds.h"
#include "features/parts.h"
#include "features/profile/overview/profile_identity.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_style.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using net::AchievementEntry, net::NetworkManager, ui::Loc, ui::Sounds, ui::UiSfx;
using enum AchievementFilter;

// Both a category name and the switch for the extra choice of a champion, so it has to match the
// category in the entries.
constexpr std::string_view champions = "champion";

// Playable champions come first in their own order, then others that still have achievements.
std::vector<std::string> ChampionsIn(const AchievementSelection& all) {
  return all.InCategory(champions).ChampionOrder(ProfileChampions::PlayableChampionIds());
}

}  // namespace

// --- one player ---

void AchievementsTab::Begin(const ShownPlayer& player, Ref<ProfileIdentity> identity) {
  // Set before Wire, which reads it to place the shelf on the overview.
  _identity = identity;
  // The old pointer is null only at the first Begin, so handlers are connected once and not again
  // for each player. The tab keeps a pointer to the player, who therefore has to outlive its use.
  if (!std::exchange(_player, &player)) Wire();
  _ach.reset();
  // Empty choices make Render pick a category and champion that suit the new player.
  _achCategory = _achChampion = _titleApi = "";
  _achFilter = All;
  _showcase.clear();
  ClearAchievementRows();
  ScrollToTop(achScroll);
  // Clears the former player's title and pins at once, before any answer has come.
  RefreshTitleAndShowcase();
}

void AchievementsTab::AskServer() { NetworkManager::Instance().profiles.RequestAchievements(_player->IdToAskFor()); }

void AchievementsTab::Wire() {
  for (auto [view, filter] : {std::pair{achFilterAll, All}, {achFilterInProgress, InProgress}, {achFilterDone, Done}})
    if (view) WhenClicked(view->button, *this, [this, choice = filter] { Choose(_achFilter, choice); });
  // The overview's shelf is spawned here, while the tab has one of its own; both are filled
  // together later.
  if (_identity && _identity->showcaseRoot)
    _overviewShowcase = engine::Spawn<AchievementShelf>("achievements/shelf", _identity->showcaseRoot);
  NetworkManager& network = NetworkManager::Instance();
  WhileAlive(network.profiles.OnAchievements, &AchievementsTab::HandleAchievements);
  WhileAlive(network.profiles.OnAchievementDisplay, &AchievementsTab::HandleAchievementDisplay);
}

void AchievementsTab::TakeProfile() {
  _titleApi = _player->profile->titleId;
  _showcase = _player->profile->showcase;
  Refresh();
}

void AchievementsTab::HandleAchievements(const std::string&, const std::optional<net::AchievementsView>& view) {
  // Answers are broadcast, so one for another player is dropped. When both sides mean the player
  // themselves, the answer counts even if the ids differ.
  if (!view || (view->userId != _player->userId && !(view->isSelf && _player->IsSelfTarget()))) return;
  _ach = view;
  // Taken out before anything is counted, so hidden champions do not weigh on totals or shares
  // either.
  std::erase_if(_ach->achievements,
                [](const AchievementEntry& entry) { return ProfileChampions::IsHidden(entry.champion); });
  Refresh();
}

void AchievementsTab::HandleAchievementDisplay(const std::string& titleApi, const std::vector<std::string>& showcase) {
  // SendDisplay has already applied the change, so an answer that merely repeats it causes no
  // second redraw.
  if (!_player->IsSelfTarget() || (titleApi == _titleApi && showcase == _showcase)) return;
  _titleApi = titleApi;
  _showcase = showcase;
  Refresh();
}

void AchievementsTab::Refresh() {
  RefreshTitleAndShowcase();
  if (IsOn()) Render();
}

void AchievementsTab::RefreshTitleAndShowcase() {
  std::string title = _titleApi.empty() ? "" : AchievementText::Title(_titleApi);
  SetText(achTitleValue, title.empty() ? Loc::TOr("ach.ui.no_title", "Aucun") : title);
  for (Ref<AchievementShelf> shelf : {_overviewShowcase, achShowcase})
    if (shelf) shelf->FillShowcase(_showcase, _ach ? _ach->achievements : std::span<const AchievementEntry>());
  if (!_identity) return;
  // Without a title the line is hidden on the identity, whereas the tab says in words that there
  // is none.
  SetActive(_identity->titleText, !title.empty());
  SetText(_identity->titleText, base::Upper(title));
  SetColor(_identity->titleText, ProfileStyle::TitleColor);
  SetActive(_identity->showcaseRoot, true);
}

// --- drawing ---

void AchievementsTab::Render() {
  if (!achList) return;
  if (!_ach) return RenderLoading();
  AchievementSelection all = AchievementSelection::Of(*_ach);
  std::vector<std::string> categories = all.Categories();
  // The choice is settled before anything is drawn, because the buttons below mark it. A category
  // that is gone falls back to the first, or to none if the list is empty.
  if (!std::ranges::count(categories, _achCategory)) _achCategory = categories.empty() ? "" : categories.front();
  AchievementSelection chosen = all.InCategory(_achCategory);
  bool isOfChampion = _achCategory == champions;
  if (isOfChampion) {
    // A champion still in the list is kept; otherwise the one nearest to a next level is chosen.
    if (!std::ranges::count(ChampionsIn(all), _achChampion)) _achChampion = chosen.ClosestChampion(ChampionsIn(all));
    chosen = chosen.OfChampion(_achChampion);
  }

  RenderTotals(all);
  RenderCategories(all);
  // In tile mode the champions unfold among the categories instead, so the strip stays hidden.
  SetActive(achChampionStrip, isOfChampion && !TileMode());
  if (isOfChampion && !TileMode()) RenderChampions(all, achChampionContainer);
  SetText(achCategoryTitle, base::Upper(isOfChampion ? ProfileChampions::NameOf(_achChampion)
                                                     : AchievementText::CategoryName(_achCategory)));
  // These counts ignore the filter, which narrows only the list itself.
  SetText(achCategorySub, Loc::TOr("ach.ui.category_sub", "Succès : {0} sur {1} · Paliers : {2} sur {3}",
                                   chosen.Unlocked(), chosen.Count(), chosen.LevelsReached(), chosen.Levels()));
  RenderList(chosen.Passing(_achFilter).SortClosest());
}

// Nothing of the player before stays, nor any button that would lead to it.
void AchievementsTab::RenderLoading() {
  ClearAchievementRows();
  // An empty selection gives zeros and an empty ring.
  RenderTotals({});
  // No achievements means no categories, so this only clears the old buttons.
  RenderCategories({});
  SetText(achCategoryTitle, Loc::TOr("profile.loading", "Chargement..."));
  SetText(achCategorySub, "");
  SetActive(achEmptyText, false);
  SetActive(achChampionStrip, false);
}

void AchievementsTab::RenderTotals(const AchievementSelection& all) {
  AchievementSelection secrets = all.InCategory("secrets");
  SetText(achTotalValue, std::to_string(all.Unlocked()));
  SetFill(achTotalRing, all.UnlockedShare());
  SetText(achTotalSub, Loc::TOr("ach.ui.total_sub", "sur {0}\nPaliers obtenus : {1}\nSecrets : {2} sur {3}",
                                all.Count(), all.LevelsReached(), secrets.Unlocked(), secrets.Count()));
}

void AchievementsTab::RenderCategories(const AchievementSelection& all) {
  if (!achCategoryContainer || !achCategoryTemplate) return;
  achCategoryContainer->ClearChildren();
  for (const std::string& category : all.Categories()) {
    bool isSelected = category == _achCategory;
    AchievementCategoryView& view = *ShowCopy(achCategoryTemplate, achCategoryContainer);
    view.Fill(category, all.InCategory(category), isSelected);
    // The handler is tied to the view, which is replaced at the next drawing, and it carries its
    // own copy of the category.
    WhenClicked(view.button, view, [this, category] { ChooseCategory(category); });
    // Copied right after its category's button, so the grid lies directly beneath it.
    if (isSelected && category == champions && TileMode() && achChampionGridTemplate)
      RenderChampions(all, *ShowCopy(achChampionGridTemplate, achCategoryContainer));
  }
}

void AchievementsTab::RenderChampions(const AchievementSelection& all, Part container) {
  if (!container || !achChampionTemplate) return;
  container->ClearChildren();
  for (const std::string& id : ChampionsIn(all)) {
    ProfileChampionChipView& chip = *ShowCopy(achChampionTemplate, container);
    chip.Fill(id, all.InCategory(champions).OfChampion(id), id == _achChampion);
    // A click draws these chips anew, hence the id is captured by value.
    WhenClicked(chip.button, chip, [this, id] { Choose(_achChampion, id); });
  }
}

void AchievementsTab::RenderList(const AchievementSelection& chosen) {
  ClearAchievementRows();
  for (auto [view, filter] : {std::pair{achFilterAll, All}, {achFilterInProgress, InProgress}, {achFilterDone, Done}})
    if (view) view->Show(filter == _achFilter);
  if (achTileTemplate || achRowTemplate)
    for (const AchievementEntry* entry : chosen.entries) AddItem(*entry);
  // Also shown when the category has achievements but the filter lets none through.
  SetActive(achEmptyText, chosen.entries.empty());
}

void AchievementsTab::AddItem(const AchievementEntry& entry) {
  auto& item = TileMode() ? static_cast<AchievementItemView&>(*ShowCopy(achTileTemplate, achList))
                          : *ShowCopy(achRowTemplate, achList);
  item.object().Rename(entry.id);
  // Has to precede OfferActions, as filling disables the hover reveal.
  item.Fill(entry);
  if (entry.hidden) item.object().Add<SecretPeephole>();
  // Only the player's own, unlocked and no longer hidden achievements may be worn or pinned.
  if (!entry.IsUnlocked() || !entry.Shown() || !_ach->isSelf || entry.hidden) return;

  // The title may belong to any level of the entry, not just the one shown, and still counts as
  // held.
  bool holdsTitle = std::ranges::count(entry.levels, _titleApi, &net::AchievementLevelEntry::api) > 0;
  item.OfferActions(holdsTitle, std::ranges::count(_showcase, entry.id) > 0);
  // An empty api takes the title off; otherwise the click sets that of the level shown. It is
  // fixed at drawing time, which suffices because each change draws the rows anew.
  WhenClicked(item.titleButton, item, [this, api = holdsTitle ? "" : entry.Shown()->api] { ToggleTitle(api); });
  WhenClicked(item.showcaseButton, item, [this, id = entry.id] { ToggleShowcase(id); });
}

void AchievementsTab::ClearAchievementRows() {
  // Tooltips are hidden first, since the tiles they belong to are about to go.
  AchievementTooltip::HideAll();
  if (achList) achList->ClearChildren();
}

// --- choosing ---

template <class Choice>
void AchievementsTab::Choose(Choice& current, Choice choice) {
  // The sound plays only if the choice really changes, but a repeated click still redraws and
  // scrolls to the top.
  if (std::exchange(current, choice) != choice) UiSfx::Replace(&Sounds::uiTab);
  Render();
  ScrollToTop(achScroll);
}

// The grid of champions unfolds near the foot of the categories, where it would stay out of sight.
void AchievementsTab::ChooseCategory(std::string category) {
  // The grid is looked for only after this, as Render makes it anew and leaves it out for other
  // categories.
  Choose(_achCategory, std::move(category));
  auto* scroll = achCategoryContainer->InParents<engine::ScrollView>();
  auto* grid = achCategoryContainer->InChildren<engine::Grid>();
  if (!scroll || !grid) return;
  // The grid was only just copied in, so its place has to be laid out before scrolling to it.
  engine::RebuildLayout(achCategoryContainer);
  scroll->ScrollTo(grid);
}

void AchievementsTab::ToggleTitle(const std::string& api) {
  _titleApi = api;
  UiSfx::Replace(api.empty() ? &Sounds::achievementTitleRemove : &Sounds::achievementTitleSet);
  // Comes last, because it clears the rows and with them the handler that api was passed from.
  SendDisplay();
}

void AchievementsTab::ToggleShowcase(const std::string& id) {
  // Erasing first tells whether it was pinned, so one pass both unpins and decides what follows.
  bool wasPinned = std::erase(_showcase, id) > 0;
  UiSfx::Replace(wasPinned ? &Sounds::achievementShowcaseRemove : &Sounds::achievementShowcaseAdd);
  // A full showcase gives up its oldest pin: if MostPins were 3, adding d to a, b, c would leave
  // b, c, d.
  if (!wasPinned && _showcase.size() >= MostPins) _showcase.erase(_showcase.begin());
  if (!wasPinned) _showcase.push_back(id);
  SendDisplay();
}

void AchievementsTab::SendDisplay() {
  // Title and pins are sent together, so changing one repeats the other as it stands. The screen
  // is then updated without waiting for the answer.
  NetworkManager::Instance().profiles.SetAchievementDisplay(_titleApi, _showcase);
  Refresh();
}

}  // namespace features
