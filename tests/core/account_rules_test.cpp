/*
 * Checks the rules for accounts by tables of input and expected answer: user names with their
 * French error messages, experience points, and the cosmetics that need no purchase. The rules are
 * called directly, without an account or any state shared between the tests.
 */
#include <doctest/doctest.h>

#include "core/rules/cosmetic_defaults.h"
#include "core/rules/username_validator.h"
#include "core/rules/xp_rewards.h"

using namespace core;

TEST_CASE("user names") {
  const char* malformed =
      "Le pseudo doit commencer et finir par une lettre ou un chiffre, et ne peut contenir que des lettres, chiffres, "
      "tirets et underscores.";
  struct Case {
    const char* name;
    const char* error;
  };
  // Fifteen letters pass and sixteen do not. A line break at the end must be refused too, which a
  // pattern's end anchor can let through. Reserved names are compared whole, so "admin1" is free.
  for (auto [name, error] :
       {Case{"", "Le pseudo est requis."}, Case{"ab", "Le pseudo doit contenir au moins 3 caractères."},
        Case{"abcdefghijklmnop", "Le pseudo ne peut pas dépasser 15 caractères."}, Case{"_abc", malformed},
        Case{"abc-", malformed}, Case{"zoé3", malformed}, Case{"abc\n", malformed},
        Case{"Admin", "Ce pseudo est réservé."}, Case{"admin1", nullptr}, Case{"a_b", nullptr},
        Case{"abcdefghijklmno", nullptr}}) {
    CAPTURE(name);
    auto answer = UsernameValidator::Validate(name);
    CHECK(answer.IsValid == !error);
    CHECK(answer.ErrorMessage().value_or("") == (error ? error : ""));
  }
}

TEST_CASE("experience for matches and sprints") {
  struct Case {
    int turns;
    int points;
  };
  // Points grow more slowly as a match gets longer: 5 turns give 10, 10 give 15 and 40 give 20.
  // The flag adds a flat 5, even to the nothing that -3 turns are worth.
  for (auto [turns, points] : {Case{-3, 0}, Case{3, 6}, Case{5, 10}, Case{10, 15}, Case{40, 20}}) {
    CHECK(XpRewards::ComputeMatchXp(turns, false) == points);
    CHECK(XpRewards::ComputeMatchXp(turns, true) == points + 5);
  }
  CHECK(XpRewards::ComputeSprintXp(-1) == 0);
  CHECK(XpRewards::ComputeSprintXp(9) == 1);
}

TEST_CASE("everybody owns the basic cosmetics") {
  // The id is compared letter by letter, three s's included; the spelling with two is another
  // skin.
  CHECK(CosmeticDefaults::IsDefaultSkin("classsicTioo"));
  CHECK_FALSE(CosmeticDefaults::IsDefaultSkin("classicTioo"));
  CHECK(CosmeticDefaults::IsDefaultSkin(""));
  CHECK(CosmeticDefaults::IsDefaultBoat("radeau"));
  CHECK_FALSE(CosmeticDefaults::IsDefaultEmote(""));
}
