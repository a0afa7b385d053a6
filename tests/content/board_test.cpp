// Icons of effects, marks on tiles, and what an aimed spell shows.

#include <doctest/doctest.h>

#include "content/board/spell_impact_icons.h"
#include "content/catalogues.h"
#include "core/rules/spell_executor.h"

using namespace content;
using core::Position, core::Spell, core::SpellType, core::StatusEffectType;

TEST_CASE("effects show in the order of their entries, unknown ones last") {
  // A lower displayPriority comes first: Shield with 1 stands before Stun with 5.
  EffectIconDatabase effects;
  effects.entries = {{.type = StatusEffectType::Stun, .displayPriority = 5, .showValue = true},
                     {.type = StatusEffectType::Shield, .displayPriority = 1, .displayName = "Bouclier"}};
  // The two Stuns have the same priority and must keep the order they came in, so the one with
  // Value 1 stays ahead of the one with Value 2.
  auto sorted = effects.SortByPriority({{.Type = StatusEffectType::Taunt},
                                        {.Type = StatusEffectType::Stun, .Value = 1},
                                        {.Type = StatusEffectType::Stun, .Value = 2},
                                        {.Type = StatusEffectType::Shield}});
  CHECK(sorted[0].Type == StatusEffectType::Shield);
  CHECK(sorted[1].Value == 1);
  CHECK(sorted[3].Type == StatusEffectType::Taunt);
  // A type without an entry gets 99, which puts it behind the listed ones, and shows the name of
  // its enum value.
  CHECK(effects.GetPriority(StatusEffectType::Taunt) == 99);
  CHECK(effects.GetDisplayName(StatusEffectType::Shield) == "Bouclier");
  CHECK(effects.GetDisplayName(StatusEffectType::Taunt) == "Taunt");
  CHECK(effects.ShouldShowValue(StatusEffectType::Stun));
  // With one stack its own remaining turns are shown; a group of two with no stacks listed gives
  // -1.
  CHECK(GroupedEffect{.StackCount = 1, .Stacks = {{.RemainingTurns = 3}}}.DisplayRemainingTurns() == 3);
  CHECK(GroupedEffect{.StackCount = 2}.DisplayRemainingTurns() == -1);
}

TEST_CASE("a tile's colour tells what a spell does there") {
  using enum SpellTileEffect;
  // The center is the aimed tile, around are the other tiles of the area. With DamageTargetOnly
  // the damage stays in the center and the others show the effect, so the second case is Damage
  // inside and Control outside.
  const struct {
    Spell spell;
    SpellTileEffect center, around;
  } cases[] = {
      {{}, Damage, Damage},
      {{.DamageTargetOnly = true, .AppliedEffect = StatusEffectType::Immobile}, Damage, Control},
      {{.NoDamage = true, .AppliedEffect = StatusEffectType::Invisibility, .EffectOnSelf = true}, Support, Neutral},
      {{.Type = SpellType::Support, .AppliedEffect = StatusEffectType::Taunt, .AppliedEffect2 = StatusEffectType::Stun},
       Control,
       Control},
      {{.Type = SpellType::Swap, .AllyTargetOnly = true}, Support, Support},
      {{.Type = SpellType::Displacement}, Displacement, Displacement},
      {{.Type = SpellType::Summon}, Support, Support},
  };
  for (const auto& [spell, center, around] : cases) {
    CHECK(SpellTileEffects::Classify(&spell, true) == center);
    CHECK(SpellTileEffects::Classify(&spell, false) == around);
  }
  CHECK(SpellTileEffects::Classify(nullptr, true) == Neutral);

  TileIndicatorBank bank;
  // The tint is optional: switching the tints off gives none, not a white one.
  CHECK(bank.SpellTint(Damage) == bank.spellEffectTints.damage);
  bank.spellEffectTints.enabled = false;
  CHECK(!bank.SpellTint(Damage));
  // The tint replaces red, green and blue, while the alpha of 0.3 stays that of the indicator.
  // Without a tint the colour is unchanged.
  CHECK(TileIndicatorBank::Tinted({1, 1, 1, 0.3f}, base::Color{0, 1, 0, 1}) == base::Color{0, 1, 0, 0.3f});
  CHECK(TileIndicatorBank::Tinted({1, 1, 1, 0.3f}, {}) == base::Color{1, 1, 1, 0.3f});
}

TEST_CASE("arrows point in eight directions, and a missing one is replaced by its neighbour") {
  SpellImpactIconSet icons{.empty = "dot", .arrowN = "N", .arrowNE = "NE", .arrowE = "E", .arrowW = "W"};
  CHECK(icons.Arrow({1, 0}) == "E");
  // The x is 1 + √2, so the angle is 22.5°, exactly the border between two sectors of 45°. The tie
  // goes to east.
  CHECK(icons.Arrow({2.41421356f, 1}) == "E");  // half way to north-east
  CHECK(icons.Arrow({-1, -0.1f}) == "W");
  CHECK(icons.Arrow({0, 0}) == "dot");
  // South is unset, and so are both its neighbours, so the empty icon is all that remains.
  CHECK(icons.Arrow({0, -1}) == "dot");
  icons.arrowE = {};
  // East is gone now, and the lean of the direction picks the neighbour: slightly up gives NE,
  // slightly down gives SE.
  CHECK(icons.Arrow({1, 0.1f}) == "NE");
  icons.arrowSE = "SE";
  CHECK(icons.Arrow({1, -0.1f}) == "SE");
}

namespace {

// The icons as a picture: one word a tile, "." for none.
std::string Preview(const Spell& spell, Position caster, Position target, core::GameState state = {}) {
  static const TileIndicatorBank& bank = Get().indicators;
  // The viewer is "a", and "b" sits in the other slot. A state that brings its own players or map
  // keeps them.
  if (state.Players.empty()) state.Players = {{.Id = "a"}, {.Id = "b", .SlotIndex = 1}};
  if (!state.Map) state.Map = core::MapDefinition(5, 5);
  // The tiles come from the rules themselves, so a change in how a spell spreads changes the
  // pictures too.
  core::Tiles tiles = core::SpellExecutor::GetAffectedTiles(spell, caster, target);
  auto icons = SpellImpactIcons::Build(&bank, &spell, caster, target, &tiles, &state, "a");
  std::string picture;
  // Row 0 is printed first, so y grows downwards here, while the arrows call growing y north. Read
  // the pictures upside down to match the compass.
  for (int y = 0; y < 5; ++y) {
    for (int x = 0; x < 5; ++x) {
      auto icon = std::ranges::find(*icons, Position{x, y}, &SpellImpactTile::Tile);
      // Drops the first eight characters of the sprite's name; substr throws if a name is shorter
      // than that.
      picture += (x ? " " : "\n") + (icon == icons->end() ? "." : icon->Sprite.String().substr(8));
    }
  }
  return picture;
}

}  // namespace

TEST_CASE("an aimed spell shows what will happen on each tile") {
  CHECK(
      Preview({.AreaWidth = 3, .AreaHeight = 3, .DamageTargetOnly = true, .AppliedEffect = StatusEffectType::Immobile},
              {0, 0}, {2, 2}) == R"(
. . . . .
. Immobile Immobile Immobile .
. Immobile kill Immobile .
. Immobile Immobile Immobile .
. . . . .)");
  // The caster goes from x = 4 to x = 2, which is west. The rest of the picture doesn't matter
  // here.
  CHECK(Preview({.Shape = core::SpellShape::Ring, .AreaWidth = 1, .CasterMovesToTarget = true}, {4, 2}, {2, 2})
            .find("jumpW") != std::string::npos);
  CHECK(Preview({.Type = SpellType::Swap}, {0, 0}, {3, 0}) == R"(
arrowE . . arrowW .
. . . . .
. . . . .
. . . . .
. . . . .)");
  // The aura reaches the eight neighbours of the summoned unit; at (0, 1) five of them are on the
  // board.
  CHECK(Preview({.Type = SpellType::Summon, .SummonAuraType = core::SummonAuraType::Kill}, {2, 2}, {0, 1}) == R"(
kill kill . . .
summon kill . . .
kill kill . . .
. . . . .
. . . . .)");
  // The arrows point south, to lower y, where the caster stands at y = 0: without a
  // DisplacementMode the spell pulls.
  CHECK(Preview({.Type = SpellType::Displacement, .Shape = core::SpellShape::Line, .AreaHeight = 3}, {2, 0}, {2, 1}) ==
        R"(
. . . . .
. . arrowS . .
. . arrowS . .
. . arrowS . .
. . . . .)");
}

TEST_CASE("a laugh shows the way home, but not on the tile that is home") {
  core::GameState state;
  state.Map = core::MapDefinition(5, 5);
  // The arrows lead to (2, 4), though (0, 0) is a spawn of the same team. From (1, 2) the way is
  // (1, 2), about 63° and so still NE; from (2, 2) it is (0, 2), straight N.
  state.Map.Edit().SpawnPoints = {{.Position = {2, 4}, .TeamIndex = 1}, {.Position = {0, 0}, .TeamIndex = 1}};
  CHECK(Preview({.Type = SpellType::Displacement,
                 .AreaWidth = 3,
                 .AreaHeight = 3,
                 .DisplacementMode = core::DisplacementMode::SendToSpawn},
                {2, 3}, {2, 3}, state) == R"(
. . . . .
. . . . .
. arrowNE arrowN arrowNW .
. arrowNE arrowN arrowNW .
. arrowE empty arrowW .)");
}

TEST_CASE("icons far outside the board are left out") {
  Spell laser{.Shape = core::SpellShape::Line, .AreaHeight = 50};
  core::Tiles tiles = core::SpellExecutor::GetAffectedTiles(laser, {0, 0}, {0, 1});
  core::GameState state;
  state.Map = core::MapDefinition(5, 5);
  auto icons = SpellImpactIcons::Build(&Get().indicators, &laser, {0, 0}, {0, 1}, &tiles, &state, "a");
  REQUIRE(icons);
  // The line covers 50 tiles from y = 1 on. The board ends at y = 4, and icons go three tiles
  // further, so y = 1 to 7 remain.
  CHECK(icons->size() == 7);
  CHECK(icons->back().Tile == Position{0, 7});
  TileIndicatorBank none;
  // A bank without icons gives no list at all, which callers must tell from an empty one.
  CHECK(!SpellImpactIcons::Build(&none, &laser, {0, 0}, {0, 1}, &tiles, &state, "a"));
}
