/*
 * Picks the sound for a mascot's animation, gives its name and portal colour as text, and finds
 * mascots by id, with the list's first entry as the fallback.
 */
#include "content/cosmetics/ridoz.h"

#include "base/text.h"
#include "content/loc_keys.h"
#include "content/services.h"

namespace content {

std::string RidozSO::LocalizedName() const { return Localized(LocKeys::RidozName(ridozId.Text()), displayName); }
std::string RidozSO::PortalColorName() const { return base::Lower(base::NameOf(portalColor)); }

const SoundEntry* RidozSO::SoundFor(std::string_view animation) const {
  if (animation == "emotes") return &emotesSound;
  if (!animation.starts_with("idle_special")) return nullptr;
  auto find = [this](std::string_view name) -> const SoundEntry* {
    auto found = std::ranges::find(specialSounds, name, &RidozAnimSound::animation);
    return found == specialSounds.end() ? nullptr : &found->sound;
  };
  const SoundEntry* own = find(animation);
  // An entry with an empty animation name stands in for special idles without their own:
  // "idle_special2" gets it if no entry has that name.
  return own ? own : find("");
}

const RidozSO* RidozDatabase::GetById(base::Name id) const {
  const RidozSO* ridoz = _lookup.Find(id, allReraze, &RidozSO::ridozId);
  return ridoz ? ridoz : Default();
}

}  // namespace content
