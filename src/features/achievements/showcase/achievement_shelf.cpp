/*
 * Fills the shelf with one slot for each pinned id, in the order of the ids. An id without a known
 * entry still gets its slot, left blank, so the shelf has its full length before the entries
 * arrive.
 */
#include "features/achievements/showcase/achievement_shelf.h"

#include "features/achievements/achievement_text.h"
#include "features/achievements/achievement_tooltip.h"
#include "features/parts.h"
#include "ui/loc/loc.h"

namespace features {

void AchievementSlotView::Fill(const net::AchievementEntry* entry) {
  // An entry without a shown level keeps its name but gets neither medal nor tier.
  const net::AchievementLevelEntry* level = entry ? entry->Shown() : nullptr;
  ShowSprite(icon, level ? AchievementText::Icon(level->api, false) : nullptr);
  SetText(nameText, entry ? AchievementText::Name(entry->id, level ? level->threshold : 0, false, false) : "");
  SetText(tierText,
          level ? ui::Loc::TOr("ach.ui.tier_level", "Palier {0}", AchievementText::TierName(level->tier)) : "");
  if (level) SetColor(tierText, AchievementText::TierColor(level->tier));
  // Filling again reuses the trigger, which holds a copy and so doesn't depend on the caller's
  // list.
  if (entry) object().GetOrAdd<AchievementTooltipTrigger>().entry = *entry;
}

void AchievementShelf::FillShowcase(const std::vector<std::string>& ids, std::span<const net::AchievementEntry> known) {
  SetActive(showcaseEmptyText, ids.empty());
  if (!showcaseContainer || !showcaseSlotTemplate) return;
  ClearBut(showcaseContainer, showcaseSlotTemplate);
  for (const std::string& id : ids) {
    auto entry = std::ranges::find(known, id, &net::AchievementEntry::id);
    ShowCopy(showcaseSlotTemplate, showcaseContainer)->Fill(entry == known.end() ? nullptr : &*entry);
  }
}

}  // namespace features
