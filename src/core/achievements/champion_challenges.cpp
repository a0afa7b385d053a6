/*
 * Defines the challenges of each champion and works out how far a count has climbed their tiers. A
 * recorder adds to the key that Key builds, and the same key finds the total again later. Both
 * threshold functions start from TierOf, so all three agree on where a tier begins. Nothing here
 * keeps state: totals come in as arguments.
 */
#include "core/achievements/champion_challenges.h"

#include <algorithm>

namespace core {
namespace {

// The second column must be spelled as the recorders spell it, for instance "slash_kills" in the
// kill rules. The last is the first tier's threshold: with 5, "slimed" has tiers at 5, 15, 30 and
// so on up to 750. Icons may repeat within a champion, so they do not identify a challenge;
// champion and stat together do.
constexpr ChampionChallengeDef challenges[] = {
    {"narkuss", "banana_kills", "banana", 3},
    {"narkuss", "jetpack_multi", "jetpack", 1},
    {"narkuss", "god_duels", "god", 2},
    {"jeel", "crystal8", "crystal", 1},
    {"jeel", "kingdom_multi", "kingdom", 1},
    {"jeel", "king_frozen", "decristal", 2},
    {"sakor", "slash_kills", "slash", 3},
    {"sakor", "slimed", "slime", 5},
    {"sakor", "swag_bonus", "swag", 3},
    {"tioo", "stolen", "steal", 25},
    {"tioo", "shadows", "shadow", 5},
    {"tioo", "duels_won", "dagger", 3},
    {"wakz", "arrow_kills", "arrow", 3},
    {"wakz", "sound_king", "sound", 3},
    {"wakz", "laser_multi", "laser", 1},
    {"shark", "swap_saves", "swap", 2},
    {"shark", "shield_saves", "shield", 3},
    {"shark", "harvest_extra", "doubleHarvest", 25},
    {"kyria", "cat_paralyzed", "kyria_minou", 5},
    {"kyria", "dog_kills", "kyria_toutou", 3},
    {"kyria", "charge_king", "kyria_attaque", 1},
    {"gobgg", "boom_kills", "boom", 3},
    {"gobgg", "boom_multi", "boom", 1},
    {"gobgg", "rock_saves", "rock", 3},
    {"jiraya", "hooked", "hook", 5},
    {"jiraya", "hook_duel", "hook", 2},
    {"jiraya", "hook_gold_multi", "hook_gold", 1},
    {"joel", "mark_kills", "joel_marque", 3},
    {"joel", "bond_duels", "joel_bond", 2},
    {"joel", "bond_dodges", "joel_bond", 2},
    {"lyegaia", "states_cleansed", "lyegaia_cleanse", 5},
    {"lyegaia", "flower_saves", "lyegaia_shield", 3},
    {"lyegaia", "zombie_kills", "lyegaia_resurrect", 2},
    {"huz", "bomb_multi", "huz_bomb", 1},
    {"huz", "burrow_jumps", "huz_burrow", 2},
    {"huz", "detonate_kills", "huz_detonate", 3},
};

}  // namespace

const std::span<const ChampionChallengeDef> ChampionChallenges::All = challenges;

std::string ChampionChallengeDef::Key() const { return ChampionChallenges::Key(Champion, Stat); }
std::string ChampionChallengeDef::LocKey() const {
  return "eternal." + std::string(Champion) + "." + std::string(Stat);
}

// Gives "ch.tioo.duels_won" for tioo and "duels_won". The prefix keeps it apart from the player's
// plain "duels_won" stat, and the champion from the same stat of others.
std::string ChampionChallenges::Key(std::string_view champion, std::string_view stat) {
  return std::string(Prefix) + std::string(champion) + "." + std::string(stat);
}

// Keeps the order of the table and returns an empty list for an unknown champion. The copies hold
// views of string literals, so they may outlive the call.
std::vector<ChampionChallengeDef> ChampionChallenges::For(std::string_view champion) {
  std::vector<ChampionChallengeDef> own;
  std::ranges::copy_if(All, std::back_inserter(own), [champion](const auto& def) { return def.Champion == champion; });
  return own;
}

// Goes through all tiers and keeps the last one reached, which is the highest because the
// multipliers rise. With value 20 and base 3 the thresholds are 3, 9, 18, 30, so the tier is 3.
// The base must be positive: with 0, even a value of 0 would reach the top tier.
int ChampionChallenges::TierOf(std::int64_t value, std::int64_t baseValue) {
  int tier = 0;
  for (int i = 0; i < static_cast<int>(TierMultipliers.size()); ++i)
    if (value >= baseValue * TierMultipliers[i]) tier = i + 1;
  return tier;
}

// Tiers count from 1 and the array from 0, so the tier reached is also the index of the next one.
// For value 20 and base 3, index 3 holds 10 and the result is 30. At tier 10 that index would lie
// past the end.
std::int64_t ChampionChallenges::NextThreshold(std::int64_t value, std::int64_t baseValue) {
  auto tier = static_cast<std::size_t>(TierOf(value, baseValue));
  return tier < TierMultipliers.size() ? baseValue * TierMultipliers[tier] : -1;
}

// Steps back one index to the tier already reached: value 20 and base 3 give 6 times 3, or 18.
// Tier 0 is handled first because 0 - 1 would become a huge unsigned index.
std::int64_t ChampionChallenges::CurrentThreshold(std::int64_t value, std::int64_t baseValue) {
  int tier = TierOf(value, baseValue);
  return tier == 0 ? 0 : baseValue * TierMultipliers[static_cast<std::size_t>(tier - 1)];
}

}  // namespace core
