/*
 * Turns achievement entries into the texts, colours and bars of the profile's rows and tiles, and
 * fills the buttons for categories, champions and filters. The helpers at the top each derive one
 * text or colour from an entry, and a hidden entry is tested first wherever its details would
 * otherwise show. A row or tile runs FillCommon, which also builds the track, and then adds what
 * its own shape needs. OfferActions has to come after Fill, because filling switches the hover
 * actions off.
 */
#include "features/achievements/tab/achievement_views.h"

#include "features/achievements/achievement_text.h"
#include "features/achievements/achievement_tooltip.h"
#include "features/parts.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_style.h"
#include "features/profile/profile_widgets.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"
#include "ui/style/ui_text_size.h"

namespace features {
namespace {

using net::AchievementEntry, ui::Loc;
using Style = ProfileStyle;
using Words = AchievementText;

constexpr Color white{};

// Empty as long as the entry has no level to show.
std::string_view TierOf(const AchievementEntry& entry) {
  return entry.Shown() ? std::string_view(entry.Shown()->tier) : "";
}

// One accent for ring, stripe, border, rarity and track, so that they agree on the tier.
Color AccentOf(const AchievementEntry& entry) {
  return entry.IsUnlocked() ? Words::TierColor(TierOf(entry)) : Style::NoTier;
}

// German sentences may begin with a noun.
std::string LowerFirst(const std::string& text) {
  return ui::CultureInUse().code == "de" ? text : base::LowerFirst(text);
}

std::string GoalTextOf(const AchievementEntry& entry) {
  // A secret passes no threshold, and the flag asks for the description of a hidden achievement.
  if (entry.hidden) return Words::Description(entry.id, 0, true);
  if (entry.Next()) {
    std::string goal = Words::Description(entry.id, entry.Next()->threshold, false);
    // Once a level is reached the goal stands inside a sentence about the next one, hence the
    // lower first letter; before that it stands alone.
    return entry.IsUnlocked() ? Loc::TOr("ach.ui.next", "Prochain : {0}", LowerFirst(goal)) : goal;
  }
  // No next level is left from here on; without a time of unlocking, a general text replaces the
  // date.
  if (entry.LastUnlockedAt() < 1) return Loc::TOr("ach.ui.all_done", "Tous les paliers obtenus");
  return Words::UnlockedOn(entry.LastUnlockedAt(), "d MMMM yyyy");
}

std::string RarityOf(const AchievementEntry& entry) {
  return entry.Shown() ? Loc::TOr("ach.ui.percent", "{0} % des joueurs", Words::Percent(entry.Shown()->percent)) : "";
}

// Empty for a feat that is still to do.
std::string ValueOf(const AchievementEntry& entry) {
  if (entry.Next()) return IsOneShot(entry) ? "" : Words::Progress(entry.value, entry.Next()->threshold);
  return IsOneShot(entry) ? Loc::TOr("ach.ui.obtained", "OBTENU") : Loc::TOr("ach.ui.max", "MAX");
}

std::string TileRarityOf(const AchievementEntry& entry) {
  // The rarity is placed inside another sentence here, whereas an open tile shows it alone and an
  // unlocked one puts its state in front.
  if (entry.hidden) return Loc::TOr("ach.ui.found_by", "Trouvé par {0}", RarityOf(entry));
  if (!entry.IsUnlocked()) return RarityOf(entry);
  std::string state = entry.Next() ? Loc::TOr("ach.ui.tier_level", "Palier {0}", Words::TierName(TierOf(entry)))
                                   : Loc::TOr("ach.ui.obtained_short", "Obtenu");
  return state + " · " + RarityOf(entry);
}

// Level 2 of 3 reads as the tier name followed by 2/3, and a locked entry as 0/3 alone. A single
// feat shows just its tier, since 0/1 would say nothing more, and a negative level is shown as 0.
std::string BadgeOf(const AchievementEntry& entry) {
  if (entry.hidden) return Words::TierName("secret");
  if (IsOneShot(entry)) return Words::TierName(TierOf(entry));
  std::string levels = base::Format("{0}/{1}", std::max(entry.level, 0), entry.levels.size());
  return entry.IsUnlocked() ? Words::TierName(TierOf(entry)) + " · " + levels : levels;
}

std::string CountOf(const AchievementSelection& some) {
  return base::Format("{0} / {1}", some.Unlocked(), some.Count());
}

Color ProgressColorOf(const AchievementSelection& some) {
  // Dividing a count by itself gives exactly 1, so comparing floats for equality works here.
  return some.UnlockedShare() == 1 ? ProfileStyle::DoneGold : ProfileStyle::GoldText;
}

}  // namespace

// --- rows and tiles alike ---

void AchievementItemView::FillCommon(const AchievementEntry& entry, int lockedNameAlpha, int goalAlpha) {
  ShowAchievementMedal(icon, entry);
  // The dark tint leaves little more than the outline of a secret's medal.
  SetColor(icon, entry.hidden ? Color{0.18f, 0.18f, 0.22f, 1} : white);
  SetText(nameText, GoalNameOf(entry));
  SetColor(nameText, entry.IsUnlocked() ? white : ui::Rgb(0xE6E9FF, lockedNameAlpha));
  SetText(goalText, GoalTextOf(entry));
  SetColor(goalText, entry.IsUnlocked() && entry.IsMaxed() ? Style::DoneGold : Cream(goalAlpha));
  SetColor(rarityText, entry.IsUnlocked() ? AccentOf(entry) : Cream(115));
  BuildTrack(entry);
  SetActive(actions, false);
  // Hovering reveals nothing until OfferActions allows it, so entries that never get that call
  // show no buttons.
  if (auto* reveal = object().Get<HoverReveal>()) reveal->revealEnabled = false;
}

// Ticks are added and none are removed, so an item is meant to be filled once; the tab makes a
// fresh copy for each entry.
void AchievementItemView::BuildTrack(const AchievementEntry& entry) {
  SetActive(track, !entry.hidden);
  if (!track || entry.hidden) return;
  ProfileBarFill::Set(trackFill, TrackShare(entry));
  SetColor(trackFill, entry.IsUnlocked() ? AccentOf(entry) : Style::GoldText);
  if (!tickTemplate) return;
  // The template itself stays hidden, and only its copies show.
  SetActive(tickTemplate, false);
  for (int count = 0; const net::AchievementLevelEntry& level : entry.levels) {
    // The count is raised before the comparison, so the first level is number 1 and is reached
    // from level 1 on.
    bool isReached = ++count <= entry.level;
    Color color = Words::TierColor(level.tier);
    // The second of four ticks stands at 0.5 and the last at 1, the same equal parts that
    // TrackShare uses, so the fill meets a tick just when its level is reached.
    Vec2 end{static_cast<float>(count) / static_cast<float>(entry.levels.size()), 1};
    AchievementMarkView& tick = *ShowCopy(tickTemplate, tickTemplate->object().Parent());
    tick.transform().SetAnchors(end, end);
    // The anchor alone decides the place along the track; the height is kept from the template.
    SetPosition(tick, {0, tick.transform().AnchoredPosition().y});
    tick.ShowMark(isReached, color, 0.65f);
    SetText(tick.label, IsOneShot(entry) ? "" : Words::Format(level.threshold));
    SetColor(tick.label, isReached ? color : Style::TrackLabelDim);
  }
}

// Only the active state sets a colour here; otherwise the button text keeps the colour it came
// with. This too relies on a fresh copy for each drawing.
void AchievementItemView::OfferActions(bool holdsTitle, bool isPinned) {
  if (auto* reveal = object().Get<HoverReveal>()) reveal->revealEnabled = true;
  SetText(titleButtonText,
          holdsTitle ? Loc::TOr("ach.ui.title_active", "TITRE ACTIF") : Loc::TOr("ach.ui.title", "TITRE"));
  SetText(showcaseButtonText,
          isPinned ? Loc::TOr("ach.ui.showcased", "EN VITRINE") : Loc::TOr("ach.ui.showcase", "VITRINE"));
  if (holdsTitle) SetColor(titleButtonText, Style::ChipOn);
  if (isPinned) SetColor(showcaseButtonText, Style::ChipOn);
}

// --- a row ---

void AchievementRowView::Fill(const AchievementEntry& entry) {
  FillCommon(entry, 200, 170);
  SetColor(iconRing, AccentOf(entry));
  SetColor(stripe, AccentOf(entry));
  SetText(valueText, entry.hidden ? "" : ValueOf(entry));
  SetColor(valueText, entry.IsMaxed() ? Style::DoneGold : white);
  // A secret's row leaves out value and rarity, while a tile shows question marks and how many
  // found it.
  std::string rarity = entry.hidden ? "" : RarityOf(entry);
  SetText(rarityText, entry.IsUnlocked() && !rarity.empty() ? Words::TierName(TierOf(entry)) + " · " + rarity : rarity);
}

// --- a tile ---

void AchievementTileView::Fill(const AchievementEntry& entry) {
  FillCommon(entry, 210, 180);
  // The border is fainter for a locked tile: alpha 0.08 against 0.4.
  SetBorder(border, entry.IsUnlocked() ? AccentOf(entry).WithAlpha(0.4f) : white.WithAlpha(0.08f));
  FillBadge(entry);
  FillValue(entry);
  SetText(rarityText, TileRarityOf(entry));
  // GetOrAdd keeps a single trigger on the tile, even if one is already there.
  object().GetOrAdd<AchievementTooltipTrigger>().entry = entry;
}

void AchievementTileView::FillBadge(const AchievementEntry& entry) {
  // Hidden is tested before unlocked, so a secret keeps its own colour whatever its level.
  Color color = entry.hidden ? Words::TierColor("secret") : entry.IsUnlocked() ? AccentOf(entry) : Cream(130);
  SetText(badgeText, BadgeOf(entry));
  SetColor(badgeText, color);
  SetBorder(badgeFrame, color.WithAlpha(0.8f));
}

void AchievementTileView::FillValue(const AchievementEntry& entry) {
  bool counts = !IsOneShot(entry) && !entry.hidden;
  std::string value = entry.hidden ? "???" : ValueOf(entry);
  // ValueOf is empty for a single feat still to do, and the tile fills that gap with words.
  SetText(valueText, value.empty() ? Loc::TOr("ach.ui.todo_caps", "À FAIRE") : value);
  SetColor(valueText, entry.IsMaxed() ? Style::DoneGold : counts ? white : Cream(120));
  // The large size is for a running count towards a next level; words and question marks take the
  // smaller one.
  ui::UiTextSize::Set(valueText, counts && entry.Next() ? 36 : 28);
}

// --- categories, champions and filters ---

void AchievementCategoryView::Fill(const std::string& category, const AchievementSelection& its, bool isSelected) {
  SetText(label, AchievementText::CategoryName(category));
  SetColor(label, isSelected ? Color{} : ui::Rgb(0xE6E9FF, 190));
  SetText(countText, CountOf(its));
  // The bar and the text above it are taken from the same selection, so they cannot disagree.
  ProfileBarFill::Set(barFill, its.UnlockedShare());
  SetColor(barFill, ProgressColorOf(its));
  SetActive(selected, isSelected);
}

void ProfileChampionChipView::Fill(const std::string& championId, const AchievementSelection& its, bool isSelected) {
  const content::PawnSO* champion = ProfileChampions::Find(championId);
  ShowSprite(portrait, champion ? ProfileChampions::Portrait(*champion) : nullptr);
  // One unlocked achievement is enough to show the portrait in full colour; the ring tells how
  // many.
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
