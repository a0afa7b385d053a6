#pragma once
// What the player takes into matches, as kept on this device. The server hears of every change, and tells with each
// profile what was put on elsewhere.

#include <array>
#include <functional>
#include <map>

#include "base/event.h"
#include "base/storage.h"
#include "net/wire/absent.h"

namespace net {

enum class AutoEmoteTrigger { Death, Duel, Kill };

// A whole set of cosmetics, as it travels. What is absent stays as it is.
struct Cosmetics {
  Text kingSkinId;
  Text ridozId;
  Text boatId;
  Texts selectedEmoteIds;
  Text startEmoteId;
  Text deathEmoteId;
  Text duelEmoteId;
  Text killEmoteId;
  Texts selectedChampions;  // in the throne room, by slot; "none" for an empty one
  Texts selectedChampionSkins;
  Texts selectedChampionSlotSkins;
};

class LoadoutStore {
 public:
  static constexpr int MaxEmotes = 6;
  static constexpr int ChampionSlotCount = 5;
  static constexpr std::string_view EmptyThroneSlot = "none";
  static constexpr std::array<std::string_view, ChampionSlotCount> DefaultChampions{"wakz", "narkuss", "shark", "sakor",
                                                                                    "tioo"};
  static constexpr const char* kingSkin = "quenvale_selected_king_skin";  // where it is stored
  static constexpr const char* emotes = "quenvale_selected_emotes";
  using Id = const std::string&;

  explicit LoadoutStore(base::Storage& settings) : _settings(settings) {}

  // Empty where nothing is chosen.
  std::string GetPersistedKingSkinId() const { return Stored(kingSkin); }
  std::string GetPersistedRidozId() const { return Stored(ridoz); }
  std::string GetPersistedBoatId() const { return Stored(boat); }
  std::string GetPersistedStartEmoteId() const { return Stored(startEmote); }
  std::vector<std::string> GetPersistedEmoteIds() const { return _settings.Ids(emotes); }
  std::string GetAutoEmoteId(AutoEmoteTrigger trigger) const { return Stored(KeyOf(trigger)); }
  std::string GetChampionSlot(int index) const;
  std::string GetChampionSkin(Id pawnId) const { return pawnId.empty() ? "" : Stored(championSkin + pawnId); }
  std::string GetThroneSlotSkin(int index) const;
  static std::string DefaultChampionAt(int index);
  std::vector<std::string> GetChampionSlots() const { return OfAllSlots(&LoadoutStore::GetChampionSlot); }
  std::vector<std::string> GetChampionSkinSlots() const { return OfAllSlots(&LoadoutStore::GetChampionSkinSlot); }
  std::vector<std::string> GetThroneSlotSkins() const { return OfAllSlots(&LoadoutStore::GetThroneSlotSkin); }
  std::string GetChampionSkinSlot(int index) const { return GetChampionSkin(GetChampionSlot(index)); }

  void SetKingSkin(Id skinId) { Change({{kingSkin, skinId}}); }
  void SetRidoz(Id ridozId) { Change({{ridoz, ridozId}}); }
  void SetBoat(Id boatId) { Change({{boat, boatId}}); }
  void SetStartEmote(Id emoteId) { Change({{startEmote, emoteId}}); }
  void SetEmoteWheel(const std::vector<std::string>& orderedEmoteIds);
  void SetAutoEmoteId(AutoEmoteTrigger trigger, Id emoteId) { Change({{KeyOf(trigger), emoteId}}); }
  void SetChampionSkin(Id pawnId, Id skinId);
  void SetThroneSlot(int index, Id pawnId, Id skinId);                  // without a champion the slot stays empty
  void SetChampionSlot(int index, Id pawnId, const Text& skinId = {});  // without one it gets its default one back

  using Choices = std::map<std::string, std::string>;  // by where they are stored

  Cosmetics Current() const;
  Cosmetics Current(const Choices& chosen) const;  // only the parts to which these belong
  // These two are not sent back.
  void ApplyServerCosmetics(const Cosmetics& cosmetics);
  void PutOn(const Choices& choices);

  // Resets what the player doesn't own: to what he wore before, if that is his.
  struct Owns {
    std::function<bool(Id)> skin, ridoz, boat, emote;
  };
  void SanitizeUnownedCosmetics(const Owns& owns, const Cosmetics& before);

  base::Event<const Choices& /*chosen*/, const Choices& /*before*/> OnChanged;  // by the player

 private:
  static constexpr const char* ridoz = "quenvale_selected_ridoz";
  static constexpr const char* boat = "quenvale_selected_boat";
  static constexpr const char* startEmote = "quenvale_start_emote";
  static constexpr const char* championSlot = "quenvale_champion_slot_";
  static constexpr const char* championSkin = "quenvale_champion_skin_";
  static constexpr const char* throneSlotSkin = "quenvale_throne_slot_skin_";
  static std::string KeyOf(AutoEmoteTrigger trigger);
  static std::string KeyOf(const char* prefix, int slot) { return prefix + std::to_string(slot); }
  static bool IsSlot(int index) { return index >= 0 && index < ChampionSlotCount; }

  std::string Stored(std::string_view key) const { return _settings.Text(key); }
  void Set(std::string_view key, std::string_view value) { _settings.SetText(key, value); }
  void Change(const Choices& choices);
  void ApplyServerChampions(const std::vector<std::string>& champions, const std::vector<std::string>& skins,
                            const std::vector<std::string>& slotSkins);
  std::vector<std::string> OfAllSlots(std::string (LoadoutStore::*read)(int) const) const;

  base::Storage& _settings;
};

LoadoutStore& Loadout();  // of the player here

}  // namespace net
