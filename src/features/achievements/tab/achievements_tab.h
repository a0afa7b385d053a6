/*
 * Turns one player's achievements into a page: the view held in _ach is narrowed by the chosen
 * category, champion and filter, and separate steps draw the totals, categories, champions and
 * list from selections. The title and showcase are kept beside that view, with a handler and a
 * sending step of their own. The public overrides are the points where the profile drives the tab;
 * the choices are made through the private methods.
 */
#pragma once
// The third tab of the profile: a player's achievements by category and, on the own profile, the choice of title and
// showcase. It fills those two on the overview, too.

#include "engine/ui/scroll_view.h"
#include "features/achievements/showcase/player_showcase.h"
#include "features/achievements/tab/achievement_views.h"
#include "features/profile/profile_achievements.h"

namespace features {

class AchievementsTab : public ProfileAchievements {
 public:
  static constexpr std::size_t MostPins = 3;

  Ref<Text> achTotalValue, achTotalSub, achCategoryTitle, achCategorySub, achTitleValue;
  Ref<Picture> achTotalRing;
  Ref<Object> achCategoryContainer, achList, achEmptyText;
  Ref<AchievementCategoryView> achCategoryTemplate;
  Ref<ProfileChampionChipView> achChampionTemplate;
  Ref<AchievementFilterView> achFilterAll, achFilterInProgress, achFilterDone;
  Ref<engine::ScrollView> achScroll;
  Ref<AchievementShelf> achShowcase;
  // With tiles, champions are a grid among the categories; with rows, a strip above the list.
  Ref<AchievementTileView> achTileTemplate;
  Ref<Object> achChampionGridTemplate;
  Ref<AchievementRowView> achRowTemplate;
  Ref<Object> achChampionStrip, achChampionContainer;
  // The five fields marked MayMiss belong to one layout or the other, so finding them null is
  // normal and they need a check before use.
  FIELDS(AchievementsTab, achTotalValue, achTotalSub, achCategoryTitle, achCategorySub, achTitleValue, achTotalRing,
         achCategoryContainer, achList, achEmptyText, achCategoryTemplate, achChampionTemplate, achFilterAll,
         achFilterInProgress, achFilterDone, achScroll, achShowcase, (achTileTemplate, MayMiss),
         (achChampionGridTemplate, MayMiss), (achRowTemplate, MayMiss), (achChampionStrip, MayMiss),
         (achChampionContainer, MayMiss))

  void Begin(const ShownPlayer& player, Ref<ProfileIdentity> identity) override;
  void AskServer() override;
  void TakeProfile() override;
  void Refresh() override;
  void Render() override;

 private:
  // The template alone decides the layout: if achTileTemplate is set it is tiles, otherwise rows.
  bool TileMode() const { return static_cast<bool>(achTileTemplate); }
  void Wire();
  void HandleAchievements(const std::string& userId, const std::optional<net::AchievementsView>& view);
  void HandleAchievementDisplay(const std::string& titleApi, const std::vector<std::string>& showcase);
  void RefreshTitleAndShowcase();

  void RenderLoading();
  void RenderTotals(const AchievementSelection& all);
  void RenderCategories(const AchievementSelection& all);
  // The container is handed in because champions have no fixed place: it differs between the two
  // layouts.
  void RenderChampions(const AchievementSelection& all, Part container);
  void RenderList(const AchievementSelection& chosen);
  void AddItem(const net::AchievementEntry& entry);
  void ClearAchievementRows();

  // A template because the choices differ in type: category and champion are strings, the filter
  // is an enum.
  template <class Choice>
  void Choose(Choice& current, Choice choice);
  void ChooseCategory(std::string category);
  void ToggleTitle(const std::string& api);
  void ToggleShowcase(const std::string& id);
  void SendDisplay();

  // Null at first, and it doesn't keep the player alive: the object it points to must outlast its
  // use here.
  const ShownPlayer* _player = nullptr;
  Ref<ProfileIdentity> _identity;
  Ref<AchievementShelf> _overviewShowcase;
  // Empty means that no view is held, which differs from a view without entries.
  std::optional<net::AchievementsView> _ach;
  std::string _achCategory, _achChampion, _titleApi;
  AchievementFilter _achFilter = AchievementFilter::All;
  std::vector<std::string> _showcase;  // the oldest first
};

}  // namespace features
