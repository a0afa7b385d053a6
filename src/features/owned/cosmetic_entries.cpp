/*
 * Turns the catalogues' skins, ridoz, boats and emotes into one kind of entry for the wardrobe,
 * and keeps the order of the emote wheel. EntriesOf picks the catalogue, and Listed converts each
 * item through the EntryOf overload for its type. The wheel is read with Stored, changed with
 * Place and Remove, and saved only when Store is called.
 */
#include "features/owned/cosmetic_entries.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "core/rules/cosmetic_defaults.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "features/owned/holdings.h"
#include "net/wardrobe/ownership.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using core::CosmeticDefaults, net::Ownership;

std::optional<content::CosmeticRarity> Unless(bool isDefault, content::CosmeticRarity rarity) {
  return isDefault ? std::nullopt : std::optional(rarity);
}

// As it stands on the board, seen from the front.
const engine::SkeletonGraphic* FigureOf(const content::SkinSO& skin) {
  // The figure is read from the template's prototype, so nothing is spawned to learn its skeleton
  // and animation.
  Ref<engine::Template> figure = Load(skin.directionalPrefabsBronze.south);
  return figure ? figure->Prototype()->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include) : nullptr;
}

CosmeticEntry EntryOf(const content::SkinSO& skin) {
  // Requires a king pawn; EntriesOf checks for one before it lists the skins.
  const content::PawnSO& king = *content::Get().pawns.kingPawn;
  // Either sign is enough: being the king's default skin, or having an id among the defaults.
  bool isDefault = &skin == king.DefaultSkin() || CosmeticDefaults::IsDefaultSkin(skin.skinId.Text());
  const engine::SkeletonGraphic* figure = FigureOf(skin);
  return {.id = skin.skinId.String(),
          .name = king.GetLocalizedSkinName(&skin),
          .portrait = Load(skin.portraitBronze),
          .splash = Load(skin.splashArt),
          .rig = figure ? figure->skeleton : nullptr,
          .anim = figure ? figure->animation : "",
          .rarity = Unless(isDefault, skin.rarity),
          .owned = Holdings::Owns(&Ownership::IsSkinOwned, skin.skinId)};
}

// The values go in by position, so they must follow the order of the fields in CosmeticEntry. The
// null is the splash, which these items don't have.
template <class Item>
CosmeticEntry ScenicEntry(const Item& item, base::Name id, bool isDefault, bool isOwned) {
  return {id.String(),
          item.LocalizedName(),
          Load(item.portrait),
          nullptr,
          Load(item.skeletonDataAsset),
          item.lobbyAnimation,
          Unless(isDefault, item.rarity),
          isOwned};
}

CosmeticEntry EntryOf(const content::RidozSO& ridoz) {
  base::Name id = ridoz.ridozId;
  return ScenicEntry(ridoz, id, CosmeticDefaults::IsDefaultRidoz(id.Text()),
                     Holdings::Owns(&Ownership::IsRidozOwned, id));
}

CosmeticEntry EntryOf(const content::BoatSO& boat) {
  base::Name id = boat.boatId;
  return ScenicEntry(boat, id, CosmeticDefaults::IsDefaultBoat(id.Text()), Holdings::Owns(&Ownership::IsBoatOwned, id));
}

CosmeticEntry EntryOf(const content::EmoteSO& emote) {
  return {.id = emote.emoteId.String(),
          .name = emote.emoteName.empty() ? emote.emoteId.String() : emote.emoteName,
          .portrait = Load(emote.icon),
          .rarity = Unless(CosmeticDefaults::IsDefaultEmote(emote.emoteId.Text()), emote.rarity),
          .owned = Holdings::Owns(&Ownership::IsEmoteOwned, emote.emoteId)};
}

template <class Item>
std::vector<CosmeticEntry> Listed(const std::vector<Item>& items) {
  std::vector<CosmeticEntry> entries;
  for (const Item& item : items) entries.push_back(EntryOf(item));
  return entries;
}

}  // namespace

std::vector<CosmeticEntry> EntriesOf(CosmeticType type) {
  const content::Catalogues& all = content::Get();
  if (type == CosmeticType::Ridoz) return Listed(all.ridoz.allReraze);
  if (type == CosmeticType::Boat) return Listed(all.boats.allBoats);
  if (type == CosmeticType::Emote) return Listed(all.emotes.allEmotes);
  return all.pawns.kingPawn ? Listed(all.pawns.kingPawn->skinAssets) : std::vector<CosmeticEntry>();
}

void PlayEmoteSound(const std::string& emoteId) {
  const content::EmoteSO* emote = content::Get().emotes.GetById(emoteId);
  if (emote && emote->sound) ui::SoundManager::Instance().PlaySound(emote->sound);
}

EmoteWheel EmoteWheel::Stored() {
  EmoteWheel wheel;
  // Repeated ids and those beyond Size are dropped, so that each id has one slot, as SlotOf and
  // Place expect.
  for (const std::string& id : Loadout().GetPersistedEmoteIds())
    if (!wheel.IsFull() && wheel.SlotOf(id) < 0) wheel.ids.push_back(id);
  return wheel;
}

int EmoteWheel::SlotOf(const std::string& id) const {
  auto found = std::ranges::find(ids, id);
  return found == ids.end() ? -1 : static_cast<int>(found - ids.begin());
}

void EmoteWheel::Place(const std::string& id, int slot) {
  int from = SlotOf(id);
  if (Holds(slot)) {
    // On a wheel of a, b, c, placing c on slot 0 swaps the two and gives c, b, a. Placing a new d
    // on slot 1 replaces b and gives a, d, c.
    if (Holds(from)) std::swap(ids[from], ids[slot]);
    else ids[slot] = id;
    return;
  }
  // The slot lies outside the filled ones, so the emote goes to the end: a, b, c with a placed on
  // slot 5 becomes b, c, a. Remove ignores the -1 of a new emote, and a full wheel doesn't take
  // one.
  Remove(from);
  if (!IsFull()) ids.push_back(id);
}

void EmoteWheel::Remove(int slot) {
  // Erasing moves the later emotes up, which keeps the wheel without gaps.
  if (Holds(slot)) ids.erase(ids.begin() + slot);
}

}  // namespace features
