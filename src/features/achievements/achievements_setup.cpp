/*
 * Connects the achievement views to the engine, the menu and the match. It registers their
 * component types, then sets static hooks through which the other parts reach titles, medals,
 * tooltips and the showcase without naming these classes. A hook is only stored here; its work is
 * done when its holder calls it.
 */
#include "features/features_setup.h"

#include "features/achievements/achievement_text.h"
#include "features/achievements/secret_deeds.h"
#include "features/achievements/showcase/player_showcase.h"
#include "features/achievements/tab/achievements_tab.h"
#include "features/achievements/toast/achievement_toast.h"
#include "features/owned/showcase/cosmetic_showcase.h"
#include "menu/lobby/surroundings.h"

namespace features {
namespace {

struct LooksForVersus : menu::AchievementLooks {
  std::string Title(const std::string& api) const override { return AchievementText::Title(api); }
  // Never the locked medal: what such a card shows counts as won.
  Ref<Sprite> Icon(const std::string& api) const override { return AchievementText::Icon(api, false); }
  void AddTooltip(Object& card, const net::PlayerShowcasePin& pin) const override {
    PlayerShowcaseHover::Attach(card, pin);
  }
};

}  // namespace

void RegisterAchievements() {
  using engine::Register;
  // A view that a template names has to be in one of these lists.
  Register<AchievementToastView, AchievementTooltipView, AchievementTierRowView, AchievementMarkView>();
  Register<PlayerShowcaseView, PlayerShowcasePinView, AchievementShelf, AchievementSlotView>();
  Register<AchievementsTab, AchievementRowView, AchievementTileView>();
  Register<AchievementCategoryView, ProfileChampionChipView, AchievementFilterView>();

  // Static, as the menu keeps its address after this function has returned.
  static LooksForVersus looks;
  menu::LobbySurroundings::achievements = &looks;
  match::ShowcasePresenter::Create = &PlayerShowcase::Create;
  ProfileAchievements::Template = "achievements/tab";
  ProfileAchievements::PhoneTemplate = "achievements/tab_in_rows";
  CosmeticShowcase::clicked = &NoteExhibitClicks;
}

}  // namespace features
