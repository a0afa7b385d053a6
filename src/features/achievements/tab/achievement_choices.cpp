/*
 * Fills the buttons that narrow the achievements tab: a category with its bar, a champion with its
 * ring, and a filter. The views keep no choice of their own, so the caller fills them again after
 * a change. Category and champion share one counting text and one colour rule, both taken from the
 * selection passed in.
 */
#include "features/achievements/tab/achievement_choices.h"

#include "features/achievements/achievement_parts.h"
#include "features/achievements/achievement_text.h"
#include "features/parts.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_style.h"

namespace features {
namespace {

std::string CountOf(const AchievementSelection& some) {
  return base::Format("{0} / {1}", some.Unlocked(), some.Count());
}

// With n of n unlocked the share is exactly 1, so the equality test works; 3 of 4 gives 0.75 and
// keeps the plain gold.
Color ProgressColorOf(const AchievementSelection& some) {
  return some.UnlockedShare() == 1 ? ProfileStyle::DoneGold : ProfileStyle::GoldText;
}

}  // namespace

void AchievementCategoryView::Fill(const std::string& category, const AchievementSelection& its, bool isSelected) {
  SetText(label, AchievementText::CategoryName(category));
  SetColor(label, isSelected ? Color{} : ui::Rgb(0xE6E9FF, 190));
  SetText(countText, CountOf(its));
  ProfileBarFill::Set(barFill, its.UnlockedShare());
  SetColor(barFill, ProgressColorOf(its));
  SetActive(selected, isSelected);
}

void ProfileChampionChipView::Fill(const std::string& championId, const AchievementSelection& its, bool isSelected) {
  const content::PawnSO* champion = ProfileChampions::Find(championId);
  // An id that finds no champion passes a null sprite, while the name is still looked up by id.
  ShowSprite(portrait, champion ? ProfileChampions::Portrait(*champion) : nullptr);
  // The portrait stays greyed until one achievement of the champion is unlocked.
  SetColor(portrait, its.Unlocked() > 0 ? Color{} : Color{0.55f, 0.55f, 0.6f, 1});
  SetFill(progressRing, its.UnlockedShare());
  SetColor(progressRing, ProgressColorOf(its));
  SetActive(selectedBackground, isSelected);
  SetText(nameText, ProfileChampions::NameOf(championId));
  SetColor(nameText, isSelected ? Color{} : ui::Rgb(0xE6E9FF, 180));
  SetText(countText, CountOf(its));
}

void AchievementFilterView::Show(bool isSelected) {
  SetActive(selected, isSelected);
  SetColor(label, isSelected ? Color{} : Cream(190));
}

}  // namespace features
