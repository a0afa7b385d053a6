/*
 * Fills challenge rows from the player's career with one champion. FillAll fetches the champion's
 * challenge definitions, pairs them with the rows by position and passes each row its counter and
 * icon. Fill then turns the counter into tier, progress and texts, with the colours looked up by
 * tier in one table.
 */
#include "features/profile/champions/profile_challenge_row_view.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/parts.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_style.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using core::ChampionChallenges, ui::Loc, ui::Rgb;

struct TierLook {
  int from;
  Color background, ink;
};
// Searched from the top, so higher tiers must come first, and the entry from 0 must stay: with it
// the search below is sure to find something. Tier 8 fails 10 and takes 7; a negative tier counts
// as 0.
constexpr TierLook tierLooks[] = {{10, Rgb(0x6EE4FF), Rgb(0x06223A)},
                                  {7, Rgb(0xF0C460), Rgb(0x3A2303)},
                                  {1, Rgb(0xFFD17A, 41), Rgb(0xFFD27A)},
                                  {0, Rgb(0xFFFFFF, 15), Rgb(0x8A7F96)}};

const TierLook& LookOfTier(int tier) {
  return *std::ranges::find_if(tierLooks, [tier](const TierLook& look) { return std::max(tier, 0) >= look.from; });
}

Ref<Sprite> SpellIconOf(const content::PawnSO* champion, std::string_view spellId) {
  if (!champion) return nullptr;
  auto found = std::ranges::find(champion->spells, base::Name(spellId), &content::SpellSO::Id);
  return found == champion->spells.end() ? nullptr : content::Load(found->icon);
}

}  // namespace

void ProfileChallengeRowView::Fill(const core::ChampionChallengeDef& def, std::int64_t value, Ref<Sprite> spellIcon) {
  int tier = ChampionChallenges::TierOf(value, def.Base);
  // Below zero is taken to mean that no higher threshold is left; the bar is then full.
  std::int64_t next = ChampionChallenges::NextThreshold(value, def.Base);
  std::int64_t current = ChampionChallenges::CurrentThreshold(value, def.Base);
  ShowSprite(icon, spellIcon);
  SetText(nameText, Loc::TOr(def.LocKey() + ".name", def.Stat));
  SetText(descText, Loc::TOr(def.LocKey() + ".desc", ""));
  // At least 1, against dividing by zero. Between 100 and 250, a value of 160 fills 60 / 150 = 0.4
  // of the bar.
  auto step = static_cast<float>(std::max<std::int64_t>(1, next - current));
  ProfileBarFill::Set(barFill, next < 0 ? 1 : static_cast<float>(value - current) / step);
  SetText(progressText, next < 0 ? Loc::TOr("profile.eternals.max", "{0} · palier maximum", value)
                                 : base::Format("{0} / {1}", value, next));
  SetColor(tierBackground, TierColor(tier));
  // Tier 1 reads Roman[0]; the table ends at tier 10, so TierOf must not go higher.
  SetText(tierText, tier < 1 ? "-" : Roman[tier - 1]);
  SetColor(tierText, TierTextColor(tier));
}

void ProfileChallengeRowView::FillAll(std::span<const Ref<ProfileChallengeRowView>> rows,
                                      const net::ChampionCareer& career) {
  std::vector<core::ChampionChallengeDef> challenges = ChampionChallenges::For(career.id);
  for (std::size_t i = 0; i < rows.size(); ++i) {
    // Rows left over are hidden; challenges beyond the last row are not shown.
    SetActive(rows[i], i < challenges.size());
    if (!rows[i] || i >= challenges.size()) continue;
    const core::ChampionChallengeDef& def = challenges[i];
    rows[i]->Fill(def, EternalOf(career, def.Stat), ChampionChallengeIcons::Find(career.id, def.Icon));
  }
}

Color ProfileChallengeRowView::TierColor(int tier) { return LookOfTier(tier).background; }

Color ProfileChallengeRowView::TierTextColor(int tier) { return LookOfTier(tier).ink; }

// Falls back to the first pawn that has the spell with an icon that loads, else gives null, for
// which ShowSprite draws nothing.
Ref<Sprite> ChampionChallengeIcons::Find(std::string_view championId, std::string_view spellId) {
  if (Ref<Sprite> own = SpellIconOf(ProfileChampions::Find(championId), spellId)) return own;
  for (const content::PawnSO* other : content::Get().pawns.allPawns)
    if (Ref<Sprite> found = SpellIconOf(other, spellId)) return found;
  return nullptr;
}

std::int64_t EternalOf(const net::ChampionCareer& career, std::string_view counter) {
  auto found = career.eternals.find(std::string(counter));
  // A counter that the career does not hold counts as 0.
  return found == career.eternals.end() ? 0 : found->second;
}

}  // namespace features
