/*
 * Keeps the player's choices as texts in the settings, under one key for each choice or wheel. The
 * player's own changes pass through Change, which notes the old values, writes the new ones,
 * flushes and raises OnChanged. What comes from the server is written by ApplyServerCosmetics
 * without that event, so it isn't sent back. Current gathers the keys into one record for the
 * wire, and SanitizeUnownedCosmetics resets stored choices that fail the caller's ownership tests.
 */
#include "net/wardrobe/loadout_store.h"

#include "base/containers.h"
#include "content/catalogues.h"
#include "net/network_manager.h"

namespace net {
namespace {

// Lists from the server may be shorter than the number of slots; a missing entry reads as empty.
std::string EntryOf(const std::vector<std::string>& list, std::size_t index) {
  return index < list.size() ? list[index] : "";
}

// The first ones that are no gaps.
std::vector<std::string> WheelOf(const std::vector<std::string>& emotes) {
  std::vector<std::string> wheel;
  for (const std::string& id : emotes)
    if (!id.empty() && wheel.size() < LoadoutStore::MaxEmotes) wheel.push_back(id);
  return wheel;
}

}  // namespace

LoadoutStore& Loadout() { return NetworkManager::Instance().loadout; }

// Kill is served by the default branch, so a new trigger would share its key until it gets a case
// of its own.
std::string LoadoutStore::KeyOf(AutoEmoteTrigger trigger) {
  switch (trigger) {
    case AutoEmoteTrigger::Death: return "quenvale_auto_emote_death";
    case AutoEmoteTrigger::Duel: return "quenvale_auto_emote_duel";
    default: return "quenvale_auto_emote_kill";
  }
}

// The result has one entry per slot, empty ones included, so that an index in it is a slot number.
std::vector<std::string> LoadoutStore::OfAllSlots(std::string (LoadoutStore::*read)(int) const) const {
  std::vector<std::string> all;
  for (int slot = 0; slot < ChampionSlotCount; ++slot) all.push_back((this->*read)(slot));
  return all;
}

std::string LoadoutStore::DefaultChampionAt(int index) {
  return IsSlot(index) ? std::string(DefaultChampions[static_cast<std::size_t>(index)]) : "";
}

std::string LoadoutStore::GetChampionSlot(int index) const {
  if (!IsSlot(index)) return "";
  // A slot has three states. With nothing stored, slot 1 gives its default "narkuss"; with "none"
  // stored it gives an empty id; anything else is the champion itself.
  std::string stored = Stored(KeyOf(championSlot, index));
  if (stored == EmptyThroneSlot) return "";
  return stored.empty() ? DefaultChampionAt(index) : stored;
}

std::string LoadoutStore::GetThroneSlotSkin(int index) const {
  return IsSlot(index) ? Stored(KeyOf(throneSlotSkin, index)) : "";
}

void LoadoutStore::PutOn(const Choices& choices) {
  for (const auto& [key, id] : choices) Set(key, id);
  _settings.Flush();
}

void LoadoutStore::Change(const Choices& choices) {
  // Copied for its keys; the values are then overwritten with what is stored. This has to happen
  // before PutOn, or listeners would get the new values twice.
  Choices before = choices;
  for (auto& [key, id] : before) id = Stored(key);
  PutOn(choices);
  OnChanged.Raise(choices, before);
}

void LoadoutStore::SetEmoteWheel(const std::vector<std::string>& orderedEmoteIds) {
  // Doubles go before the wheel is cut to six. From a, a, b, c, d, e, f all six emotes stay, while
  // cutting first would lose f.
  base::OrderedSet<> distinct;
  for (const std::string& id : orderedEmoteIds) distinct.Add(id);
  Change({{emotes, base::Join(WheelOf({distinct.begin(), distinct.end()}), ",")}});
}

void LoadoutStore::SetChampionSkin(Id pawnId, Id skinId) {
  if (!pawnId.empty()) Change({{championSkin + pawnId, skinId}});
}

void LoadoutStore::SetThroneSlot(int index, Id pawnId, Id skinId) {
  if (!IsSlot(index)) return;
  // An empty text would bring the default champion back, so an emptied slot is stored as "none",
  // and its skin is cleared with it.
  Change({{KeyOf(championSlot, index), pawnId.empty() ? std::string(EmptyThroneSlot) : pawnId},
          {KeyOf(throneSlotSkin, index), pawnId.empty() ? "" : skinId}});
}

void LoadoutStore::SetChampionSlot(int index, Id pawnId, const std::optional<std::string>& skinId) {
  if (!IsSlot(index)) return;
  // Here an empty champion is stored as such, which means the default. The skin is kept by
  // champion, not by slot, so it shows wherever that champion stands; without a skin the stored
  // one stays.
  Choices chosen{{KeyOf(championSlot, index), pawnId}};
  if (skinId && !pawnId.empty()) chosen[championSkin + pawnId] = *skinId;
  Change(chosen);
}

Cosmetics LoadoutStore::Current() const {
  std::vector<std::string> champions = GetChampionSlots();
  // GetChampionSlot reads an empty slot as "", but on the wire it must be "none":
  // ApplyServerChampions skips "" as not told.
  std::ranges::replace(champions, "", std::string(EmptyThroneSlot));
  return {.kingSkinId = GetPersistedKingSkinId(),
          .ridozId = GetPersistedRidozId(),
          .boatId = GetPersistedBoatId(),
          .selectedEmoteIds = GetPersistedEmoteIds(),
          .startEmoteId = GetPersistedStartEmoteId(),
          .deathEmoteId = GetAutoEmoteId(AutoEmoteTrigger::Death),
          .duelEmoteId = GetAutoEmoteId(AutoEmoteTrigger::Duel),
          .killEmoteId = GetAutoEmoteId(AutoEmoteTrigger::Kill),
          .selectedChampions = std::move(champions),
          .selectedChampionSkins = GetChampionSkinSlots(),
          .selectedChampionSlotSkins = GetThroneSlotSkins()};
}

Cosmetics LoadoutStore::Current(const Choices& chosen) const {
  Cosmetics worn = Current();
  // Starts from the full set and drops each part whose key wasn't chosen. A choice of boat alone
  // leaves just boatId.
  auto leaveOut = [&chosen](auto& part, const std::string& key) {
    if (!chosen.contains(key)) part.reset();
  };
  leaveOut(worn.kingSkinId, kingSkin);
  leaveOut(worn.ridozId, ridoz);
  leaveOut(worn.boatId, boat);
  leaveOut(worn.selectedEmoteIds, emotes);
  leaveOut(worn.startEmoteId, startEmote);
  leaveOut(worn.deathEmoteId, KeyOf(AutoEmoteTrigger::Death));
  leaveOut(worn.duelEmoteId, KeyOf(AutoEmoteTrigger::Duel));
  leaveOut(worn.killEmoteId, KeyOf(AutoEmoteTrigger::Kill));
  auto isOfChampion = [](const auto& one) {
    return one.first.starts_with(championSlot) || one.first.starts_with(championSkin) ||
           one.first.starts_with(throneSlotSkin);
  };
  // The three champion lists go together or not at all, since their entries match by slot.
  // Changing one slot sends all five.
  if (std::ranges::none_of(chosen, isOfChampion))
    for (Texts* list : {&worn.selectedChampions, &worn.selectedChampionSkins, &worn.selectedChampionSlotSkins})
      list->reset();
  return worn;
}

void LoadoutStore::ApplyServerCosmetics(const Cosmetics& cosmetics) {
  // For king skin, ridoz and boat an empty id changes nothing. The emotes below use setSent, where
  // an empty id takes the emote off and only an absent one is passed over.
  auto setChosen = [&](std::string_view key, const Text& id) {
    if (!IsEmpty(id)) Set(key, *id);
  };
  auto setSent = [&](std::string_view key, const Text& id) {
    if (id) Set(key, *id);
  };
  setChosen(kingSkin, cosmetics.kingSkinId);
  setChosen(ridoz, cosmetics.ridozId);
  setChosen(boat, cosmetics.boatId);
  if (cosmetics.selectedEmoteIds) _settings.SetIds(emotes, WheelOf(*cosmetics.selectedEmoteIds));
  setSent(startEmote, cosmetics.startEmoteId);
  setSent(KeyOf(AutoEmoteTrigger::Death), cosmetics.deathEmoteId);
  setSent(KeyOf(AutoEmoteTrigger::Duel), cosmetics.duelEmoteId);
  setSent(KeyOf(AutoEmoteTrigger::Kill), cosmetics.killEmoteId);
  ApplyServerChampions(OrEmpty(cosmetics.selectedChampions), OrEmpty(cosmetics.selectedChampionSkins),
                       OrEmpty(cosmetics.selectedChampionSlotSkins));
  _settings.Flush();
}

void LoadoutStore::ApplyServerChampions(const std::vector<std::string>& champions,
                                        const std::vector<std::string>& skins,
                                        const std::vector<std::string>& slotSkins) {
  // Skins are matched to champions by index, so without champions the other two lists can't be
  // applied.
  if (champions.empty()) return;
  for (int slot = 0; slot < ChampionSlotCount; ++slot) {
    std::size_t index = static_cast<std::size_t>(slot);
    if (std::string champion = EntryOf(champions, index); !champion.empty()) Set(KeyOf(championSlot, slot), champion);
    // Written even when empty or missing, so a short list clears the slot skins beyond its end.
    Set(KeyOf(throneSlotSkin, slot), EntryOf(slotSkins, index));
  }
  // With champions "wakz", "none", "shark" and skins "s1", "", only wakz is written: "none" has no
  // skin key, and shark has no entry and keeps its stored skin.
  for (std::size_t i = 0; i < std::min(champions.size(), skins.size()); ++i)
    if (!champions[i].empty() && champions[i] != EmptyThroneSlot) Set(championSkin + champions[i], skins[i]);
}

// The server refuses a loadout for a single thing that the player doesn't own.
void LoadoutStore::SanitizeUnownedCosmetics(const Owns& owns, const Cosmetics& before) {
  struct Item {
    std::string key;
    std::function<bool(Id)> isOwned;
    std::string otherwise = {};
    Text before = {};
  };
  std::vector<Item> items{{kingSkin, owns.skin, "", before.kingSkinId},
                          {ridoz, owns.ridoz, "classic", before.ridozId},
                          {boat, owns.boat, "radeau", before.boatId},
                          {startEmote, owns.emote, "", before.startEmoteId}};
  // These, and the skins below, carry no earlier value and no substitute, so an unowned one is
  // simply emptied.
  for (auto trigger : {AutoEmoteTrigger::Death, AutoEmoteTrigger::Duel, AutoEmoteTrigger::Kill})
    items.push_back({KeyOf(trigger), owns.emote});
  for (int slot = 0; slot < ChampionSlotCount; ++slot) items.push_back({KeyOf(throneSlotSkin, slot), owns.skin});
  for (const content::PawnSO* champion : content::Get().pawns.allPawns)
    if (champion) items.push_back({championSkin + champion->pawnId.String(), owns.skin});
  // Leaves just the items whose stored id isn't owned. An empty choice needs no owner.
  std::erase_if(items, [this](const Item& item) {
    std::string id = Stored(item.key);
    return id.empty() || item.isOwned(id);
  });
  std::vector<std::string> wheel = GetPersistedEmoteIds();
  bool isWheelWhole = std::erase_if(wheel, [&](const std::string& id) { return !owns.emote(id); }) == 0;
  // Without this, each check would raise OnChanged even when all is owned.
  if (items.empty() && isWheelWhole) return;
  Choices owned;
  for (const Item& item : items) {
    // The earlier value must be owned as well. An unowned boat goes back to the earlier one if
    // that passes, else to "radeau".
    bool isBack = !IsEmpty(item.before) && item.isOwned(*item.before);
    owned[item.key] = isBack ? *item.before : item.otherwise;
  }
  if (!isWheelWhole) owned[emotes] = base::Join(WheelOf(wheel), ",");
  // All resets go in one change, so listeners never get a loadout that is only partly cleaned.
  Change(owned);
}

}  // namespace net
