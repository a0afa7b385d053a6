// Champions and spells: lookups, fall-backs and the rules' records made from them.

#include <doctest/doctest.h>

#include <barrier>
#include <thread>

#include "base/log.h"
#include "content/catalogues.h"
#include "content/files/catalogue_reader.h"
#include "content/loc_keys.h"
#include "content/services.h"

using namespace content;
using core::EvolutionLevel, core::FacingDirection;

namespace {

// Id and name are filled in and the other fields keep their defaults. The databases below hold
// pointers to such champions, so a test must keep them alive, and in place, for as long as it
// searches.
PawnSO Champion(const char* id, const char* name = "") {
  PawnSO pawn;
  pawn.pawnId = id;
  pawn.displayName = name;
  return pawn;
}

}  // namespace

TEST_CASE("of two champions with one id the later is found, of two with one name the first") {
  // The first two are equal in content, so the checks compare addresses to tell which of them was
  // found.
  PawnSO first = Champion("a", "Ada"), second = Champion("a", "Ada"), nameless = Champion("");
  PawnDatabase pawns;
  pawns.allPawns = {&first, nullptr, &nameless, &second};
  CHECK(pawns.GetPawnById("a") == &second);
  CHECK(pawns.GetPawnByName("Ada") == &first);
  CHECK(pawns.GetPawnByName("ada") == nullptr);
  // A champion with an empty id does stand in the list, yet the empty id finds nothing. The count
  // below still includes it, and both champions with the same id; of the four entries just the
  // null one is left out.
  CHECK(pawns.GetPawnById("") == nullptr);
  CHECK(pawns.GetAllPawnTemplates().size() == 3);

  PawnSO late = Champion("late");
  pawns.allPawns.push_back(&late);
  // The searches above have already built the lookup, and a later change to the list doesn't reach
  // it. Whoever alters allPawns after a search has to call RefreshLookup before the new champion
  // can be found by id.
  CHECK(pawns.GetPawnById("late") == nullptr);
  pawns.RefreshLookup();
  CHECK(pawns.GetPawnById("late") == &late);

  // The capture must exist before the call, as it is to catch the line that CreatePawn logs while
  // it returns nothing.
  base::LogCapture log;
  CHECK(!pawns.CreatePawn("nobody", "player1", {}));
  CHECK(log.Has("Pawn not found: nobody"));
}

TEST_CASE("several threads may be the first to look for a champion") {
  std::vector<PawnSO> champions;
  for (int i = 0; i < 200; ++i) champions.push_back(Champion(("c" + std::to_string(i)).c_str()));
  PawnDatabase pawns;
  // The addresses are taken in a second loop, when the vector has its final size. Taken while it
  // still grew, they would dangle as soon as it moved its elements.
  for (const PawnSO& champion : champions) pawns.allPawns.push_back(&champion);

  constexpr int threads = 4, rounds = 200;
  std::atomic<int> missed = 0;
  // The barrier runs this function once per round, after the last thread has arrived and before
  // one is let go. So the lookup is refreshed while nobody reads it, and then four threads search
  // at the same moment, 200 times over. The barrier requires a function that can't throw, hence
  // noexcept.
  std::barrier together(threads, [&pawns]() noexcept { pawns.RefreshLookup(); });
  {
    // The threads join when this block ends, so the count of misses is final when it is checked
    // below.
    std::vector<std::jthread> seekers;
    for (int i = 0; i < threads; ++i)
      seekers.emplace_back([&] {
        for (int round = 0; round < rounds; ++round) {
          together.arrive_and_wait();
          // Misses are counted in an atomic and checked once at the end, instead of by a check in
          // each of the 800 searches.
          if (pawns.GetPawnById("c199") != &champions.back()) ++missed;
        }
      });
  }
  CHECK(missed == 0);
}

TEST_CASE("a spell is looked for among the king's by its id, but not by its creature") {
  PawnSO king = Champion("king"), champion = Champion("a");
  king.spells = {SpellSO{{.Id = "crown", .SummonPawnId = "page"}}};
  champion.spells = {SpellSO{{.Id = "call", .SummonPawnId = "cat"}}};
  PawnDatabase pawns;
  pawns.allPawns = {&champion};
  // The king stands beside the list, not in it. The search by spell id looks at him as well, while
  // the search by summoned creature passes him over, so "page" isn't found although his spell
  // names it.
  pawns.kingPawn = &king;
  CHECK(pawns.GetSpellSOById("crown") == &king.spells[0]);
  CHECK(pawns.GetSpellSOBySummonPawnId("cat") == &champion.spells[0]);
  CHECK(pawns.GetSpellSOBySummonPawnId("page") == nullptr);
}

TEST_CASE("a level without a look of its own wears that of the level below") {
  PawnSO pawn = Champion("a");
  // Without skins there is nothing to fall back on: the lookups give null or an empty portrait,
  // and the pawn made from the champion gets the skin id "classic".
  CHECK(pawn.GetSkin("any") == nullptr);
  CHECK(pawn.GetPortrait(EvolutionLevel::Gold).Empty());
  CHECK(pawn.GetDirectionalPrefabs(EvolutionLevel::Gold) == nullptr);
  CHECK(pawn.ToPawnModel("player1", {}).SkinId == "classic");

  pawn.skinAssets.resize(2);
  SkinSO& skin = pawn.skinAssets[1];
  skin.skinId = "fox";
  skin.portraitBronze = "bronze";
  skin.directionalPrefabsBronze.south = "south";
  skin.directionalPrefabsSilver.north = "silver north";
  // An offset alone doesn't make a set of templates. Gold therefore still counts as having none
  // and takes the silver set.
  skin.directionalPrefabsGold.offset = {1, 0};
  skin.invulnSurviveSoundsSilver = {{.clip = "phew"}};
  CHECK(pawn.GetSkin("fox") == &skin);
  // An unknown skin id gives the first skin, not null.
  CHECK(pawn.GetSkin("bear") == &pawn.skinAssets[0]);
  CHECK(pawn.GetPortrait(EvolutionLevel::Gold, "fox") == "bronze");
  CHECK(pawn.GetDirectionalPrefab(EvolutionLevel::Gold, FacingDirection::North, "fox") == "silver north");
  // The fall-back picks a whole set, not single directions. Gold goes to silver because silver has
  // a north template; silver has no south, and the bronze "south" isn't fetched to fill the gap.
  CHECK(pawn.GetDirectionalPrefab(EvolutionLevel::Gold, FacingDirection::South, "fox").Empty());
  // A direction outside the enum is served with the south template.
  CHECK(pawn.GetDirectionalPrefab(EvolutionLevel::Bronze, static_cast<FacingDirection>(9), "fox") == "south");
  CHECK(skin.GetInvulnSurviveSounds(EvolutionLevel::Gold).size() == 1);
  // The search goes down from the level asked for and never up, so the silver sounds serve gold
  // but not bronze.
  CHECK(skin.GetInvulnSurviveSounds(EvolutionLevel::Bronze).empty());
}

TEST_CASE("an animated splash is found by the picture that it replaces") {
  PawnSO pawn = Champion("a");
  pawn.skinAssets.resize(3);
  for (SkinSO& skin : pawn.skinAssets) skin.splashArt = "splash/a";
  pawn.skinAssets[0].animatedSplash = pawn.skinAssets[1].animatedSplash = "splash/a_moves";
  PawnDatabase pawns;
  pawns.allPawns = {&pawn};
  // Three skins share the picture and the first two have an animation. The later of those two is
  // found; the third, without one, doesn't hide it.
  CHECK(pawns.FindAnimatedBySplash("splash/a") == &pawn.skinAssets[1]);
  CHECK(pawns.FindAnimatedBySplash("splash/b") == nullptr);
  CHECK(pawns.FindAnimatedBySplash({}) == nullptr);
}

TEST_CASE("a pawn takes over its champion's values") {
  PawnSO champion = Champion("ada", "Ada");
  champion.skinAssets.resize(1);
  champion.skinAssets[0].skinId = "blue";
  champion.shieldPerTurn = 2;
  champion.mobility = 3;
  champion.isAllyTargetable = false;
  // The ids are out of alphabetical order on purpose: the pawn must keep the order of its
  // champion's spells, so index 1 is still "a".
  champion.spells = {SpellSO{{.Id = "b"}}, SpellSO{{.Id = "a"}}};
  core::Pawn pawn = champion.ToPawnModel("player2", {3, 4});
  CHECK(pawn.Id == "player2_ada");
  CHECK(pawn.PlayerId == "player2");
  // No skin was asked for, so the first one is worn. The last check asks for "red", which the
  // champion doesn't have, and the id is taken over as it is.
  CHECK(pawn.SkinId == "blue");
  CHECK(pawn.Position == core::Position{3, 4});
  CHECK(pawn.Shield == 2);
  CHECK(pawn.Mobility == 3);
  CHECK(!pawn.IsAllyTargetable);
  CHECK(pawn.Spells[1].Id == "a");
  CHECK(champion.ToPawnModel("player2", {}, "red").SkinId == "red");
}

TEST_CASE("a free match starts with the king and five champions; who is missing leaves his number free") {
  const PawnDatabase& all = Get().pawns;
  auto starters = all.GetStarterPawnsForPlayer("player2", false);
  REQUIRE(starters.size() == 6);
  CHECK(starters[0].Id == "player2_king");
  CHECK(starters[0].Position == core::Position{8, 4});
  // The king has no number and the others count from 0, so the fourth starter ends in 2.
  CHECK(starters[3].Id == "player2_shark_2");
  CHECK(starters[3].Position == core::Position{7, 3});

  // Erasing from a copy of the database leaves the shared catalogues as they are for the other
  // tests.
  PawnDatabase withoutShark = all;
  std::erase_if(withoutShark.allPawns, [](const PawnSO* pawn) { return pawn->pawnId == "shark"; });
  starters = withoutShark.GetStarterPawnsForPlayer("player1", true);
  REQUIRE(starters.size() == 5);
  // Without the shark the next champion moves up to index 3 of the result but keeps the 3 at the
  // end of his id. Ids thus don't depend on who is missing.
  CHECK(starters[3].Id == "player1_tioo_3");

  // This database is empty and has no king of its own, so health and strike come from built-in
  // values.
  core::Pawn king = PawnDatabase().CreateKing("player1", {1, 4}, "roiFantome");
  CHECK(king.Id == "player1_king");
  CHECK(king.IsKing);
  CHECK(king.Health == 3);
  REQUIRE(king.Spells.size() == 1);
  CHECK(king.Spells[0].Id == "king_strike");
  CHECK(king.Spells[0].Range == 2);
}

TEST_CASE("a spell is written with its rule's fields beside those of its look") {
  SpellSO spell;
  auto read = [&spell](std::string_view text) {
    // ParseJson returns a problem or nothing, so an empty string means success. Both readings go
    // into the same spell.
    return base::ParseJson(text, spell, {.refuseUnknown = true}).value_or("");
  };
  CHECK(read(R"({"id": "hook", "range": 3, "appliedEffect2": "Stun", "isProjectile": true})") == "");
  const core::Spell& rule = spell.ToSpellModel();
  CHECK(rule.Id == base::Name("hook"));
  CHECK(rule.Range == 3);
  CHECK(!rule.AppliedEffect);
  CHECK(rule.AppliedEffect2 == core::StatusEffectType::Stun);
  CHECK(spell.isProjectile);
  // With refuseUnknown a misspelt field is an error that begins with the field's name, rather than
  // a value silently lost.
  CHECK(read(R"({"range": 3, "appliedEfect": "Stun"})").starts_with("appliedEfect: is unknown"));

  spell.FromSpellModel({.Id = "pull"});
  // The rule's fields are replaced as a whole: the range of 3 falls back to the default 0 because
  // the new rule doesn't give one. The fields of the look stay.
  CHECK(spell.Range == 0);
  CHECK(spell.isProjectile);
}

TEST_CASE("a visual step serves the directions that it has no template for with its own") {
  SpellVisual visual{
      .planeWest = SpellVisualPlane::Background, .prefab = "any", .prefabSouth = "south", .animationWest = "west"};
  CHECK(visual.Get(FacingDirection::North) == "any");
  CHECK(visual.Get(FacingDirection::South) == "south");
  // The plane for the west is set but doesn't count until overridePlanePerDirection is on. The
  // templates per direction, checked above, work without that switch.
  CHECK(visual.GetPlane(FacingDirection::West) == SpellVisualPlane::Foreground);
  visual.overridePlanePerDirection = true;
  CHECK(visual.GetPlane(FacingDirection::West) == SpellVisualPlane::Background);
  CHECK(visual.GetAnimationName(FacingDirection::West) == "west");
  CHECK(visual.GetAnimationName(static_cast<FacingDirection>(7)) == "");
}

TEST_CASE("one list tells when each spell resolves") {
  SpellSO a, b{{.Delay = 2}}, c;
  SpellResolutionOrderSO order{.preDuelSeparatorIndex = 2, .orderedSpells = {&a, nullptr, &b, &c}};
  order.ApplyOrderToSpells();
  // The order is the index times 100, and indexes below the separator come before the duel. The
  // null entry is skipped but keeps its place: b has index 2, hence 200 and after the duel.
  CHECK(a.ResolutionOrder == 0);
  CHECK(a.DuelPhase == core::SpellDuelPhase::PreDuel);
  CHECK(b.ResolutionOrder == 200);
  CHECK(b.DuelPhase == core::SpellDuelPhase::PostDuel);

  order.MigrateFromOldList();
  // The null entry is dropped, and b, the one spell with a delay, gets a second entry for its
  // impact behind the three casts. So b moves up to index 1 for its cast, hence 100 before the
  // duel, and has index 3 for its impact, hence 300 after it.
  REQUIRE(order.orderedEntries.size() == 4);
  CHECK(order.orderedEntries[3].spell == &b);
  CHECK(order.orderedEntries[3].isImpact);
  order.ApplyOrderToSpells();
  CHECK(b.ResolutionOrder == 100);
  CHECK(b.DuelPhase == core::SpellDuelPhase::PreDuel);
  CHECK(b.ImpactResolutionOrder == 300);
  CHECK(b.ImpactDuelPhase == core::SpellDuelPhase::PostDuel);
}

TEST_CASE("the files hold the whole roster") {
  CatalogueReader reader("assets/content");
  auto read = ReadCatalogues(reader);
  // The faults are joined to one text so that a failure prints them in full. The path is relative,
  // so the test depends on the directory it is run from.
  CHECK(base::Join(reader.faults.found, "\n") == "");
  const Catalogues& all = *read;
  CHECK(all.pawns.allPawns.size() >= 14);
  CHECK(all.pawns.kingPawn->pawnId == "king");
  const SpellSO* cat = all.pawns.GetSpellSOBySummonPawnId("kyria_cat");
  REQUIRE(cat);
  // A summoning spell points at the very pawn in the database, and its name, score and energy drop
  // agree with that pawn's.
  CHECK(cat->summonPawnSO == all.pawns.GetPawnById("kyria_cat"));
  CHECK(cat->SummonPawnName == base::Name("Chat"));
  CHECK(cat->SummonDuelScore == cat->summonPawnSO->duelScore);
  CHECK(cat->SummonEnergyDrop == cat->summonPawnSO->energyDropOverride);
  CHECK(all.pawns.GetSpellSOById("td_arrow") == nullptr);  // not before its level
  CHECK(all.FindPawnAsset("td_archer"));
  CHECK(all.pawns.GetPawnById("narkuss")->GetPortrait(EvolutionLevel::Silver) == "portraits/ClassicNarkuss_silver");
  CHECK(all.pawns.GetSpellSOById("sound")->DuelPhase == core::SpellDuelPhase::PreDuel);
}

TEST_CASE("shown names come from the player's language, or else from the file") {
  PawnSO pawn = Champion("ada", "Ada");
  CHECK(pawn.LocalizedName() == "Ada");
  // The services are global. This text function returns the key and the name from the file, so
  // both can be checked at once.
  GetServices().text = [](std::string_view key, std::string_view french) {
    return std::string(key) + "|" + std::string(french);
  };
  SkinSO skin;
  skin.skinId = "my.fox";
  CHECK(pawn.LocalizedName() == "pawn.ada.name|Ada");
  // The dot within the skin's id goes into the key unchanged. The skin has been given no name, so
  // "Classic" is handed over as the French text.
  CHECK(pawn.GetLocalizedSkinName(&skin) == "skin.ada.my.fox.name|Classic");
  CHECK(pawn.GetLocalizedSkinName(nullptr) == "");
  // Without this reset the tests that run later would get their names from the function above.
  GetServices() = {};
  CHECK(LocKeys::SpellName("") == "spell..name");
  CHECK(LocKeys::TDLevelMalus("td-level-1", 2) == "td.level.td-level-1.malus2");
}
