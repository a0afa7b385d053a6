// What tooltips say, in French.
#include <doctest/doctest.h>

#include "content/catalogues.h"
#include "core/model/pawn.h"
#include "ui/game.h"
#include "ui/tooltip/rich_tooltip_builder.h"

using namespace ui;
using core::StatusEffectType, core::EvolutionLevel;
using Builder = RichTooltipBuilder;

namespace {

// Without colours; no-break spaces read as others.
std::string Plain(std::string text) {
  // Cuts from each '<' through the next '>', so "<b>Gel</b>" becomes "Gel". Every '<' counts as
  // the start of a tag and needs a '>' after it.
  for (std::size_t from; (from = text.find('<')) != text.npos;) text.erase(from, text.find('>') - from + 1);
  // The expected texts can then be typed with ordinary spaces, even before a colon, where French
  // puts a no-break space.
  return base::Replace(text, "\u00A0", " ");
}

// Puts all rows and the total into one string, such as "Base de Wakz 3; Ralenti -1 bad = 2 bad",
// so that a single comparison covers order, labels, values and colours. Only the labels are
// stripped of tags; a tag in a value would show up in the result.
std::string RowsOf(const RichTooltipContent& content) {
  auto sign = [](base::Color color) {
    // Colours are compared with the builder's own, not with fixed numbers. Any third colour adds
    // nothing and so reads like a neutral one.
    return color == Builder::Good() ? " good" : color == Builder::Bad() ? " bad" : "";
  };
  return base::Join(content.Rows, "; ",
                    [&](const auto& row) { return Plain(row.Label) + " " + row.Value + sign(row.ValueColor); }) +
         " = " + content.BigValue + sign(content.BigValueColor);
}
// Strips the values rather than the labels, the other way round from RowsOf.
std::string ChipsOf(const RichTooltipContent& content) {
  return base::Join(content.Chips, "; ", [](const auto& chip) { return chip.Label + " " + Plain(chip.Value); });
}
std::string LinesOf(const RichTooltipContent& content) {
  return base::Join(content.Lines, "; ", [](const auto& line) { return Plain(line.Text); });
}

// DuelScore is the score with the level's share already in it but without the status effects. The
// mobility of 3 is what the mobility case finds as its base.
core::Pawn Pawn(int level, int duelScore, core::StatusEffects effects = {}) {
  core::Pawn pawn;
  pawn.Level = static_cast<EvolutionLevel>(level);
  pawn.DuelScore = duelScore;
  pawn.Mobility = 3;
  pawn.StatusEffects = effects;
  return pawn;
}

}  // namespace

TEST_CASE("the duel score is told part by part") {
  Game game;
  using enum StatusEffectType;
  core::Spell swag;
  // Both flags are set: the spell is a passive one and doubles the score, which appears as a row
  // of its own.
  swag.IsPassive = swag.DoublesDuelScore = true;
  auto duel = [](const core::Pawn& pawn) {
    // Gives a spell's name for its id. An unknown id yields an empty name, and the row then has no
    // brackets.
    return RowsOf(Builder::Duel(pawn, "Wakz", [](base::Name id) { return id == "slash" ? "Slymourai" : ""; }));
  };
  // The base is worked out backwards: 7 less the 2 for level 3 leaves 5.
  CHECK(duel(Pawn(3, 7)) == "Base de Wakz 5; Niveau 3 +2 = 7");
  // Two bonuses from the same spell are added up in one row, 1 + 2 = 3, and raise the total from 2
  // to 5.
  CHECK(duel(Pawn(1, 2, {{DuelBonus, 1, 1, "slash"}, {DuelBonus, 2, 1, "slash"}})) ==
        "Base de Wakz 2; Bonus de duel (Slymourai) +3 good = 5 good");
  // A bonus and a malus keep separate rows even when they cancel out, and a total equal to the
  // base has no colour.
  CHECK(duel(Pawn(1, 2, {{DuelBonus, 2, 1, "a"}, {DuelMalus, 2, 1, "b"}})) ==
        "Base de Wakz 2; Bonus de duel +2 good; Malus de duel -2 bad = 2");
  // The -1 is the number of turns and means for good. Winning all duels turns the total into ∞,
  // whatever the doubled score would be.
  core::Pawn doubled = Pawn(1, 2, {{WinAllDuels, 0, -1, ""}});
  doubled.Spells.Edit().push_back(swag);
  CHECK(duel(doubled) == "Base de Wakz 2; Mode Swag ×2 good; Invaincu ∞ good = ∞ good");
}

TEST_CASE("mobility is told part by part") {
  Game game;
  using enum StatusEffectType;
  // Takes the pawn by value, so the bonus can be set on a copy.
  auto mobility = [](core::Pawn pawn, int bonus = 0) {
    pawn.MobilityBonus = bonus;
    return RowsOf(Builder::Mobility(pawn, "Wakz"));
  };
  CHECK(mobility(Pawn(1, 0)) == "Base de Wakz 3 = 3");
  // The bonus in the pawn's own field is told like a status effect: below zero it reads as a
  // slowdown.
  CHECK(mobility(Pawn(1, 0), -1) == "Base de Wakz 3; Ralenti -1 bad = 2 bad");
  CHECK(mobility(Pawn(1, 0, {{MobilityBuff, 2, 1, ""}, {MobilityDebuff, 2, 1, ""}})) ==
        "Base de Wakz 3; Élan +2 good; Ralenti -2 bad = 3");
  // Freeze comes first in the list of effects but last in the rows, and makes the total 0 in spite
  // of 3 + 2.
  CHECK(mobility(Pawn(1, 0, {{Freeze, 0, 1, ""}, {MobilityBuff, 2, 1, ""}})) ==
        "Base de Wakz 3; Élan +2 good; Gel 0 bad = 0 bad");
}

TEST_CASE("a status effect says how long it stays") {
  Game game;
  // The number of turns chooses the words: singular for 1, none for 0, and "Permanent" for -1.
  auto subtitle = [](int turns) { return Builder::State(StatusEffectType::Stun, turns, "").Subtitle; };
  CHECK(Builder::State(StatusEffectType::Stun, 1, "").Title == "ÉTOURDI");
  CHECK(subtitle(2) == "2 tours restants");
  CHECK(subtitle(1) == "1 tour restant");
  CHECK(subtitle(0) == "");
  CHECK(subtitle(-1) == "Permanent");
}

TEST_CASE("spells say whom they hit and what happens to them") {
  Game game;
  // What is expected of one spell, with tags removed. An empty string means that this part must be
  // missing, as the chips are for passive spells.
  struct Case {
    const char *spell, *subtitle, *chips, *lines, *footer;
  };
  // The ids are looked up in the real catalogue, so a change to a spell's range, area or level
  // there also needs a change here.
  const Case cases[] = {
      {"banana", "SECONDS SORTS", "PORTÉE 5; ZONE 3 × 3; EFFET Immédiat",
       "Centre : tue l'ennemi touché; Autour : immobilise pendant 1 tour", ""},
      {"arrow", "IMPACT : SECONDS SORTS", "PORTÉE 8; ZONE 1 case; EFFET Dans 1 tour",
       "Case ciblée : tue l'ennemi touché", ""},
      {"hook", "PREMIERS SORTS", "ZONE Ligne de 4; EFFET Immédiat", "Attire le premier ennemi touché", ""},
      {"sound", "PREMIERS SORTS", "ZONE 3 × 3; EFFET Immédiat", "Renvoie les ennemis touchés à leur point de départ",
       "Débloqué au niveau 2"},
      {"laser", "SECONDS SORTS", "PORTÉE 1; ZONE Ligne infinie; EFFET Immédiat", "Ligne : tue les ennemis touchés",
       "Débloqué au niveau 3"},
      {"slash", "SECONDS SORTS", "PORTÉE 2; ZONE Croix de 1; EFFET Immédiat",
       "Le lanceur se déplace sur la case visée; Zone : tue les ennemis touchés; S'il tue : Bonus de duel +1 "
       "(permanent)",
       "Débloqué au niveau 2"},
      {"god", "PASSIF", "", "Effet passif : Invulnérable; Effet passif : Invaincu; Effet passif : Provocation",
       "Débloqué au niveau 3"},
      {"slime", "SECONDS SORTS", "PORTÉE 1; ZONE Ligne de 3; EFFET Immédiat", "Ligne : immobilise pendant 1 tour",
       "Niveau 3 : zone 5"},
      {"lyegaia_resurrect", "SECONDS SORTS", "PORTÉE 1; ZONE 1 case; EFFET Immédiat", "Allié ressuscité : Zombifié",
       "Débloqué au niveau 3"},
      {"huz_detonate", "SECONDS SORTS", "ZONE Croix de 1 par marque; EFFET Immédiat", "Zone : tue les ennemis touchés",
       "Débloqué au niveau 3"},
      {"kyria_minou", "SECONDS SORTS", "PORTÉE 3; ZONE 1 case; EFFET Immédiat",
       "Appelle un chat, qui immobilise les ennemis autour de lui", ""},
      {"dagger", "PASSIF", "", "S'il vole de l'énergie : Bonus de duel +1 (permanent)", "Débloqué au niveau 3"},
  };
  for (const Case& one : cases) {
    CAPTURE(one.spell);
    const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(one.spell);
    // Stops the case here, since the pointer is used right below.
    REQUIRE(spell);
    // Without a pawn the spell is described at its starting strength, and later levels appear only
    // in the footer: "slime" has a line of 3 and the note that level 3 makes it 5.
    RichTooltipContent content = Builder::Spell(*spell, nullptr);
    CHECK(Plain(content.Subtitle) == one.subtitle);
    CHECK(ChipsOf(content) == one.chips);
    CHECK(LinesOf(content) == one.lines);
    CHECK(Plain(base::Join(content.Footer, "; ")) == one.footer);
  }
}

TEST_CASE("a pawn's own spell counts, with its level") {
  Game game;
  const content::SpellSO& slime = *content::Get().pawns.GetSpellSOById("slime");
  core::Pawn sakor = *content::Get().pawns.CreatePawn("sakor", "me", {});
  // Must come before the description is built. At this level the line is already 5 long, so the
  // note about it disappears from the footer.
  sakor.SetStartingLevel(EvolutionLevel::Gold);
  RichTooltipContent content = Builder::Spell(slime, &sakor);
  CHECK(ChipsOf(content) == "PORTÉE 1; ZONE Ligne de 5; EFFET Immédiat");
  CHECK(content.Footer.empty());
}

TEST_CASE("ranges and areas in words") {
  Game game;
  // The farthest distance comes first, the nearest second. From 50 on the range reads as the whole
  // board, and a nearest distance is only mentioned from 2 on, not for 1.
  CHECK(Builder::Range(50, 0) == "Tout le plateau");
  CHECK(Builder::Range(4, 1) == "4");
  CHECK(Builder::Range(4, 2) == "2 à 4");
  content::SpellSO spell;
  // Reuses one spell and changes only its shape, so each text depends on the shape and the two
  // sizes given.
  auto zone = [&](core::SpellShape shape, int width, int height) {
    spell.Shape = shape;
    return Builder::Zone(spell, width, height);
  };
  using enum core::SpellShape;
  CHECK(zone(Rectangle, 1, 1) == "1 case");
  // A line takes its length from the height and becomes endless at 50. A star takes its from the
  // width and does so at 13.
  CHECK(zone(Line, 1, 49) == "Ligne de 49");
  CHECK(zone(Line, 1, 50) == "Ligne infinie");
  CHECK(zone(Star, 12, 1) == "Étoile de 12");
  CHECK(zone(Star, 13, 1) == "Étoile infinie");
  CHECK(zone(Ring, 3, 2) == "Anneau 3 × 2");
}

TEST_CASE("without its settings a tooltip still has words and colours") {
  engine::World world;
  engine::SetAssetRoots({"/nowhere"});
  // Comes after the change of roots, so that the texts are sought where there are none and the
  // builder has to use its own words.
  LocalizationManager::Reload();
  CHECK_FALSE(RichTooltipConfigSO::IsAvailable());
  CHECK(Builder::Who("Zone") == "<color=#C9CFED>Zone</color>");
  // With no translation to be had, the title is "STUN" where the case above reads "ÉTOURDI".
  CHECK(Builder::State(StatusEffectType::Stun, 0, "").Title == "STUN");
  CHECK(Builder::NameColor(nullptr) == base::Color{});
  content::EffectIconEntry red{.tintColor = {1, 0, 0, 1}};
  // The tint is lightened for reading, as by mixing in 0.4 of white: 0 becomes 0.4, while 1 stays
  // 1.
  CHECK(Builder::NameColor(&red) == base::Color{1, 0.4f, 0.4f, 1});

  RichTooltipContent content;
  content.Rows = {{"Base", "2", {}}, {"Niveau", "+1", {}}};
  // One row to a line, with a no-break space before the colon. A big value, once there is one,
  // goes on a line of its own before the rows.
  CHECK(content.PlainDescription() == "Base\u00a0: 2\nNiveau\u00a0: +1");
  content.BigValue = "3";
  CHECK(content.PlainDescription() == "3\nBase\u00a0: 2\nNiveau\u00a0: +1");
}
