/*
 * Finds the shown texts of a spell by keys made from its inherited Id, with the authored text as
 * the fallback, and draws its hit sounds.
 */
#include "content/spells/spell_so.h"

#include "base/random.h"
#include "content/loc_keys.h"
#include "content/pawns/pawn_so.h"
#include "content/services.h"

namespace content {

std::string SpellSO::LocalizedName() const { return Localized(LocKeys::SpellName(Id.Text()), Name); }
std::string SpellSO::LocalizedDescription() const {
  return Localized(LocKeys::SpellDescription(Id.Text()), Description);
}
std::string SpellSO::LocalizedCastDescription() const {
  return Localized(LocKeys::SpellCast(Id.Text()), CastDescription);
}
std::string SpellSO::LocalizedImpactDescription() const {
  return Localized(LocKeys::SpellImpact(Id.Text()), ImpactDescription);
}
std::string SpellSO::LocalizedAuraDescription() const {
  return Localized(LocKeys::SpellAura(Id.Text()), AuraDescription);
}

std::optional<HitSoundEntry> SpellSO::GetRandomHitSound() const {
  if (hitSounds.empty()) return std::nullopt;
  // Draws from the shared generator, so repeated calls may differ and each one advances it. The
  // empty list is turned away first, as it has nothing to pick.
  return base::SharedRandom().Pick(hitSounds);
}

}  // namespace content
