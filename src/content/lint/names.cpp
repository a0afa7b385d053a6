// Ids that code, the server or players' accounts know. They are never renamed.

#include "base/text.h"
#include "content/lint/checks.h"
#include "core/rules/cosmetic_defaults.h"

namespace content {
namespace {

using Ids = std::initializer_list<std::string_view>;

// Files one fault under `where` for each id that `has` turns down. `has` need not return a bool:
// whatever it returns is tested for truth, so a lookup can be passed on as it is.
template <class Record, class Has>
void Expect(const Record& where, std::string_view what, Ids ids, Faults& complain, Has has) {
  for (std::string_view id : ids)
    if (!has(id)) complain(where, "there is no " + std::string(what) + " \"" + std::string(id) + "\"");
}

}  // namespace

// Looks one way only: content may hold ids that are not listed here, and no fault tells of them,
// so an id that code comes to rely on has to be added by hand. Odd spellings such as
// "classsicTioo" are the ids themselves; mending one here would make the check ask for another id.
void CheckNames(const Catalogues& all, Faults& complain) {
  // `idOf` is a pointer to the member that holds the id, used as the projection of the search.
  // That lets one lambda serve skins, boats and mascots, whose ids have different member names.
  auto has = [](const auto& items, auto idOf, std::string_view id) {
    return std::ranges::find(items, base::Name(id), idOf) != items.end();
  };
  auto hasSkin = [&has](const PawnSO& pawn, std::string_view id) {
    return has(pawn.skinAssets, &PawnSkin::skinId, id);
  };

  Expect(all.pawns, "champion",
         {"narkuss", "jeel", "sakor", "tioo", "wakz", "shark", "kyria", "gobgg", "jiraya", "joel", "lyegaia", "huz"},
         complain, [&](std::string_view id) { return all.pawns.GetPawnById(id); });
  // clang-format off
  Expect(all.pawns, "spell",
         {"banana", "jetpack", "god", "crystal", "kingdom", "decristal", "slime", "slash", "swag", "steal", "shadow", "dagger", "arrow",
          "sound", "laser", "swap", "doubleHarvest", "shield", "kyria_minou", "kyria_toutou", "kyria_attaque", "dig", "rock",
          "boom", "hook", "slow_aura", "spell_boost", "hook_gold", "joel_marque", "joel_bond", "joel_plume",
          "lyegaia_cleanse", "lyegaia_shield", "lyegaia_resurrect", "huz_bomb", "huz_burrow", "huz_detonate"}, complain,
         [&](std::string_view id) { return all.pawns.GetSpellSOById(id); });
  // clang-format on
  Expect(all.pawns, "champion's skin",
         {"ClassicNarkuss", "primordialNarkuss", "classicJeel", "classicSakor", "classsicTioo", "evolved_Tioo",
          "ClassicWakz", "classicShark", "evolved_Shark", "kyria_classic", "kyria_evolved", "classicGob", "gob_evolved",
          "classicJiraya", "classic_joel", "evolved_joel", "lyeGaia_classic", "classicHuz"},
         complain, [&](std::string_view id) {
           // One pawn with the skin is enough. Which champion it belongs to is not checked.
           return std::ranges::any_of(all.pawnAssets, [&](const PawnSO& pawn) { return hasSkin(pawn, id); });
         });
  Expect(all.boats, "boat",
         {"classic", "radeau", "whalelord", "dragonfly", "griffon", "epave", "royal", "penichAsiat", "aeronef"},
         complain, [&](std::string_view id) { return has(all.boats.allBoats, &BoatSO::boatId, id); });
  Expect(all.ridoz, "mascot", {"classic", "gardiow", "seediow", "rakiow", "trollviow", "whaliow"}, complain,
         [&](std::string_view id) { return has(all.ridoz.allReraze, &RidozSO::ridozId, id); });
  // These ids are digits as text and leave a gap: "10" follows "0", and nothing is asked about the
  // numbers between.
  Expect(all.emotes, "emote", {"0", "10", "11", "12", "13", "14", "15", "16", "17"}, complain,
         [&](std::string_view id) { return all.emotes.GetById(id); });
  // Both the call and its lambda read through kingPawn, so without a king the whole list is
  // skipped.
  if (all.pawns.kingPawn)
    Expect(*all.pawns.kingPawn, "king's skin",
           {"roiApprenti", "princesseApprentie", "Kingclassic", "roiPredator", "reineInitiee", "roiFantome",
            "roiPrimordial", "reinePrimordiale"},
           complain, [&](std::string_view id) { return hasSkin(*all.pawns.kingPawn, id); });

  // What everybody owns comes first, since the first one stands in for what is missing.
  using core::CosmeticDefaults;
  // Without a default item there is no id to read, and the word "nothing" is compared in its
  // place.
  auto idOf = [](const auto* item, auto id) { return item ? (item->*id).Text() : "nothing"; };
  for (const PawnSO* pawn : all.pawns.allPawns)
    if (pawn->showInCollection && !CosmeticDefaults::IsDefaultSkin(idOf(pawn->DefaultSkin(), &PawnSkin::skinId)))
      complain(*pawn, "the first skin is not the one that everybody owns", "skinAssets");
  if (!CosmeticDefaults::IsDefaultBoat(idOf(all.boats.Default(), &BoatSO::boatId)))
    complain(all.boats, "the first boat is not everybody's");
  if (!CosmeticDefaults::IsDefaultRidoz(idOf(all.ridoz.Default(), &RidozSO::ridozId)))
    complain(all.ridoz, "the first mascot is not everybody's");

  // Goes through the values that the enum's type description lists, so a new effect type asks for
  // its entry without a change here. The name is measured only if there is an entry; 18 characters
  // pass, 19 do not.
  for (const base::EnumValue& type : base::typeOf<core::StatusEffectType>.values()) {
    const EffectIconEntry* entry = all.effects.GetEntry(static_cast<core::StatusEffectType>(type.value));
    if (!entry) complain(all.effects, "there is no effect " + std::string(type.name));
    else if (base::Characters(entry->displayName).size() > 18)
      complain(*entry, "the name is longer than 18 characters", "displayName");
  }
}

}  // namespace content
