/*
 * Handles the two messages by which a player changes clothes or voice lines. Each handler loads a
 * copy of the user, lets a Dresser check and apply the wishes, merges the times of choosing, then
 * saves and confirms. Whatever is not owned or not known throws Ignored before the save, so a
 * message is taken as a whole or not at all. After an outfit, the callback is told last, with the
 * user as saved.
 */
#include "server/desks.h"

#include <algorithm>

#include "content/catalogues.h"
#include "content/cosmetics/identity_catalogue.h"
#include "content/cosmetics/voice_slots.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wire/account_records.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/data.h"
#include "server/players/ownership.h"
#include "server/players/users.h"
#include "server/puzzles/puzzle_bounds.h"
#include "server/shop/goods.h"

namespace server {
namespace {

using net::LoadoutStore;
using Id = const std::string&;

// What is absent stays as it is.
struct Outfit {
  net::Text avatarId, borderId, nameStyleId, plateId, kingSkinId, ridozId, boatId;
  net::Text startEmoteId, deathEmoteId, duelEmoteId, killEmoteId;
  net::Texts selectedEmoteIds, selectedChampions, selectedChampionSkins, selectedChampionSlotSkins;
  net::ChosenAt chosenAt;
  FIELDS(Outfit, avatarId, borderId, nameStyleId, plateId, kingSkinId, ridozId, boatId, startEmoteId, deathEmoteId,
         duelEmoteId, killEmoteId, selectedEmoteIds, selectedChampions, selectedChampionSkins,
         selectedChampionSlotSkins, chosenAt)
};

struct ChosenVoices {
  std::string pawnId;
  net::VoicesBySlot voiceSlots;
  net::ChosenAt chosenAt;
  FIELDS(ChosenVoices, pawnId, voiceSlots, chosenAt)
};

// A client whose clock runs ahead must not keep the others from choosing anew.
void Date(User& user, const net::ChosenAt& chosenAt, std::int64_t now) {
  constexpr std::size_t mostParts = 200;
  for (const auto& [part, at] : chosenAt) {
    // Tested before each part is entered, so the map cannot grow beyond 200 entries, however many
    // messages come.
    if (!IsId(part) || user.chosenAt.size() >= mostParts) throw Ignored("nobody wears so much");
    std::int64_t& last = user.chosenAt[part];
    // The inner minimum caps a time from the future, the outer maximum keeps an older message from
    // turning the time back. With 500 stored and now at 900, a claimed 2000 gives 900, and a
    // claimed 300 leaves 500. A new part starts from 0.
    last = std::max(last, std::min(at, now));
  }
}

// Changes the given user in place and field by field, so a throw halfway leaves that object partly
// changed. Use it on a copy and save only once it has returned. It holds references, so user and
// common items must outlive it.
class Dresser {
 public:
  Dresser(User& user, const CommonItems& common) : _user(user), _common(common) {}

  void PutOn(const Outfit& outfit) {
    Wear(_user.avatarId, outfit.avatarId, &Dresser::HasAvatar);
    Wear(_user.borderId, outfit.borderId, &Dresser::HasBorder);
    Wear(_user.nameStyleId, outfit.nameStyleId, &Dresser::HasNameStyle);
    Wear(_user.plateId, outfit.plateId, &Dresser::HasPlate);
    Wear(_user.kingSkinId, outfit.kingSkinId, &Dresser::HasSkin);
    Wear(_user.ridozId, outfit.ridozId, &Dresser::HasRidoz);
    Wear(_user.boatId, outfit.boatId, &Dresser::HasBoat);
    Wear(_user.startEmoteId, outfit.startEmoteId, &Dresser::HasEmote);
    Wear(_user.deathEmoteId, outfit.deathEmoteId, &Dresser::HasEmote);
    Wear(_user.duelEmoteId, outfit.duelEmoteId, &Dresser::HasEmote);
    Wear(_user.killEmoteId, outfit.killEmoteId, &Dresser::HasEmote);
    Wear(_user.selectedEmoteIds, outfit.selectedEmoteIds, &Dresser::HasEmote, LoadoutStore::MaxEmotes);
    constexpr int slots = LoadoutStore::ChampionSlotCount;
    // The three lists are cut to the same number of slots, because champion and skins belong
    // together by index. Each is replaced on its own: a list that the message leaves out keeps its
    // old content.
    Wear(_user.selectedChampions, outfit.selectedChampions, &Dresser::MayStandByThrone, slots);
    Wear(_user.selectedChampionSkins, outfit.selectedChampionSkins, &Dresser::HasSkin, slots);
    Wear(_user.selectedChampionSlotSkins, outfit.selectedChampionSlotSkins, &Dresser::HasSkin, slots);
  }

  // Replaces all lines of one champion at once: a slot that is not in the message loses its line.
  // Everything is checked before the loadout is touched.
  void Teach(const ChosenVoices& chosen) {
    const content::PawnSO* champion = content::Get().pawns.GetPawnById(base::Name::Find(chosen.pawnId));
    if (!champion) throw Ignored("there is no such champion");
    std::vector<content::VoiceSlot> slots = content::VoiceSlots::For(champion);
    for (const auto& [key, lineId] : chosen.voiceSlots) {
      auto slot = std::ranges::find(slots, key, &content::VoiceSlot::Key);
      // A disabled slot is refused just like one that does not exist.
      if (slot == slots.end() || slot->Disabled) throw Ignored("the champion has no such slot");
      // Owning the line is not enough, it must also belong to this champion; otherwise one could
      // speak with another's voice.
      if (!HasVoice(lineId) || LookUp("VOICE", lineId).pawnId != chosen.pawnId)
        throw Ignored("the player owns no such line of this champion");
    }
    // No slots means no entry, so the loadout does not fill up with empty maps.
    if (chosen.voiceSlots.empty()) _user.voiceLoadout.erase(chosen.pawnId);
    else _user.voiceLoadout[chosen.pawnId] = chosen.voiceSlots;
  }

 private:
  using Check = bool (Dresser::*)(Id) const;

  void Wear(std::string& worn, const net::Text& id, Check has) const {
    // Absent and empty differ: absent leaves what is worn, while an empty id takes it off and
    // needs no ownership.
    if (!id) return;
    if (!id->empty() && !(this->*has)(*id)) throw Ignored("the player does not own \"" + *id + "\"");
    worn = *id;
  }
  void Wear(std::vector<std::string>& worn, const net::Texts& ids, Check has, std::size_t most) const {
    if (!ids) return;
    // Ids beyond the limit are dropped unchecked rather than refused: of seven with a limit of
    // five, the first five count.
    worn.resize(std::min(ids->size(), most));
    for (std::size_t i = 0; i < worn.size(); ++i) Wear(worn[i], (*ids)[i], has);
  }

  bool Has(std::string_view type, Id id, const std::vector<std::string>& free, Id byDefault) const {
    // The default and the free items pass without a look at the catalogue; everything else must be
    // both known there and owned.
    if (id == byDefault || std::ranges::count(free, id) > 0) return true;
    return LookUp(type, id).isKnown && Owns(_user, type, id);
  }
  bool HasAvatar(Id id) const {
    // Some avatars are derived from a skin, a ridoz or a boat. Those belong to whoever owns the
    // source, so ownership is asked for the source's id and not for the avatar's. An id that does
    // not split is treated like any other item.
    auto source = content::SplitAvatarId(id);
    if (!source) return Has("AVATAR", id, _common.freeAvatars, _common.defaultAvatarId);
    // Every kind besides the first two is taken for a boat, so a new kind of source needs its own
    // branch here.
    auto owns = source->kind == "skin" ? &OwnsSkin : source->kind == "ridoz" ? &OwnsRidoz : &OwnsBoat;
    return LookUp("AVATAR", id).isKnown && owns(_user, source->id);
  }
  bool HasBorder(Id id) const { return Has("BORDER", id, _common.freeBorders, _common.defaultBorderId); }
  bool HasNameStyle(Id id) const { return Has("NAMESTYLE", id, _common.freeNameStyles, _common.defaultNameStyleId); }
  bool HasPlate(Id id) const { return Has("PLATE", id, _common.freePlates, _common.defaultPlateId); }
  bool HasVoice(Id id) const { return Has("VOICE", id, _common.freeVoices, {}); }
  bool HasSkin(Id id) const { return OwnsSkin(_user, id); }
  bool HasRidoz(Id id) const { return OwnsRidoz(_user, id); }
  bool HasBoat(Id id) const { return OwnsBoat(_user, id); }
  bool HasEmote(Id id) const { return OwnsEmote(_user, id); }
  // Any champion: one that was only lent must not block every later change.
  bool MayStandByThrone(Id id) const { return id == LoadoutStore::EmptyThroneSlot || LookUp(championType, id).isKnown; }

  User& _user;
  const CommonItems& _common;
};

}  // namespace

// The handlers keep a reference to the parts, which must live as long as the actions may call
// them, but a copy of the callback. That one must not be empty, since it is called after each
// saved outfit without a test.
void AnswerWardrobe(const DeskParts& parts, const std::function<void(const User&)>& onDressed) {
  parts.actions.On<Outfit>("saveCosmetics", [&parts, onDressed](const UserId& sender, const Outfit& outfit) {
    User user = parts.users.Get(sender);
    Dresser(user, parts.data.shop.commonItems).PutOn(outfit);
    Date(user, outfit.chosenAt, parts.clock.Told(parts.clock.Now()));
    parts.users.Save(user);
    // Sent only after the save, so a client that hears this can rely on the outfit being stored.
    parts.connections.Send(sender, net::CosmeticsSaved{});
    onDressed(user);
  });
  parts.actions.On<ChosenVoices>("saveVoiceLoadout", [&parts](const UserId& sender, const ChosenVoices& chosen) {
    User user = parts.users.Get(sender);
    Dresser(user, parts.data.shop.commonItems).Teach(chosen);
    Date(user, chosen.chosenAt, parts.clock.Told(parts.clock.Now()));
    parts.users.Save(user);
    // Repeats the slots and the champion, so that the client can tell which of its choices was
    // accepted.
    parts.connections.Send(sender, net::VoiceLoadoutSaved{chosen.voiceSlots, chosen.pawnId});
  });
}

}  // namespace server
