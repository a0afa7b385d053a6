/*
 * Holds the rules of all achievements as one block of text, apart from the code that does the
 * counting. The two sides meet only through strings: a recorder adds to a stat such as
 * "duels_won", and the line that names this stat sets the numbers to reach. For a "flag" line the
 * link is the achievement's own id, which AchievementTally::Flag stores with "ev." in front, as in
 * "ev.WAKZ_LASER_2". The compiler checks none of these names, so renaming one side alone leaves an
 * achievement that nothing advances.
 */
#include "core/achievements/achievement_table.h"

// A heading is a category; behind "champion" stand the champions that its lines are for, "@" in each being their name.
// Then the achievement, the stat that it counts, and its levels. "flag" is a stat of its own, set once; "reported" the
// same, set by the client's word. A star marks what is also an achievement of the Steam store. A level with "all" is
// called so whatever its number is.
namespace core {

// The raw string begins and ends with a line break, so its first line is empty. Headings start at
// the margin and achievements are indented. In every line the numbers rise from left to right. For
// wakz, "kills.@" stands for "kills.wakz", the key that CreditKills builds from the champion's id,
// so a champion left out of the first champion heading would be counted under a stat that no line
// reads. Several lines may share one stat: td_won gives TD_FIRST at 1 and TD_ALL at 3.
const std::string_view achievementTable = R"(
first_steps
  WELCOME             tuto_base              1 bronze*
  FIRST_GAME          games                  1 bronze*
  CROWNED             crowned                1 bronze
  FIRST_CHEST         chests_opened          1 bronze
  LEVEL               level                  10 bronze, 25 argent, 50 argent, 75 or, 100 legende
lessons
  LESSONS_ALL         lessons_done           7 argent*
  TUTO_KING           tuto_king              1 bronze
  TUTO_CHAMP          tuto_champ_done        1 bronze, 3 argent, 7 or, 12 legende* all
ktk
  KTK_PUZZLES         ktk_puzzles            1 bronze, 5 bronze, 10 argent*, 15 argent, 25 argent, 35 or, 50 or*, 75 legende, 100 legende
  KTK_STARS           ktk_stars              5 bronze, 15 bronze, 30 argent, 45 argent, 75 argent, 105 or, 150 or*, 225 legende, 300 legende
td
  TD_FIRST            td_won                 1 bronze*
  TD_ALL              td_won                 3 argent
  TD_HELL             td_hell                1 enfer*
  TD_IMPOSSIBLE_1     td_impossible          1 legende
  TD_IMPOSSIBLE_ALL   td_impossible          3 legende*
sprint
  SPRINT              sprint_best            5 bronze, 10 bronze, 15 bronze, 20 argent, 25 argent, 30 or*, 35 or, 40 or, 45 legende, 50 legende
ranked
  RANKED_WIN          ranked_wins            1 bronze*, 10 bronze, 50 argent, 100 argent*, 250 or, 500 or, 1000 legende
  RANKED_GAMES        ranked_games           10 bronze, 50 bronze, 100 argent, 250 or, 500 or, 1000 legende
  STREAK              ranked_best_streak     3 bronze, 5 argent, 7 argent*, 10 or, 15 legende
  ELO                 elo_max                150 bronze, 200 argent, 300 argent*, 400 or, 500 legende
  SEASON_GAMES_50     season_games_max       50 argent*
  SEASON_WINS_30      season_wins_max        30 or
  SEASON_TOP100       season_top100          1 argent*
  SEASON_TOP10        season_top10           1 or
  SEASON_TOP1         season_top1            1 legende*
  GOLD_EVOLVE         gold_evolves           1 bronze*, 3 bronze, 5 bronze, 10 argent, 25 argent, 50 or, 100 or, 250 or, 500 legende, 1000 legende
mastery
  DUELS               duels_won              10 bronze, 25 bronze, 50 argent, 100 argent*, 250 or, 500 or, 1000 legende
  REVIVE              revives                1 bronze, 5 bronze, 10 argent, 25 argent*, 50 or, 100 or, 250 legende
  EVOLVE              evolves                5 bronze, 25 bronze, 50 argent, 100 argent, 250 or, 500 or, 1000 legende
  ORBS                orbs                   100 bronze, 500 argent, 1000 argent*, 5000 or, 10000 legende
  KING_DUELS          king_duel_kills        1 bronze*, 5 bronze, 10 argent, 25 or, 50 or, 100 legende
  POLYVALENT          distinct_champion_wins 12 or*
tournaments
  TOURNEY_PLAY        tourney_matches        1 bronze*
  TOURNEY_WIN_MATCH   tourney_match_wins     1 bronze
  TOURNEY_PODIUM      tourney_podiums        1 argent
  TOURNEY_WINS        tourney_wins           1 bronze*, 3 bronze, 5 argent, 10 argent, 25 or, 50 or, 100 legende
champion narkuss wakz sakor tioo jeel shark kyria gobgg jiraya joel lyegaia huz
  @_KILLS             kills.@                1 bronze, 5 bronze, 10 argent, 25 argent, 50 argent, 100 or*, 250 or, 500 legende, 1000 legende
  @_WINS              wins.@                 1 bronze, 5 bronze, 10 argent, 25 argent, 50 or, 100 or, 250 legende, 500 legende
champion narkuss
  NARKUSS_DOUBLE      flag                   1 argent*
  NARKUSS_BANANA_3    flag                   1 or*
  NARKUSS_JETPACK     flag                   1 or*
  NARKUSS_GODSLAYER   flag                   1 legende*
  NARKUSS_CARNAGE     flag                   1 legende*
champion wakz
  WAKZ_ARROW_KING     flag                   1 or*
  WAKZ_LASER_2        flag                   1 legende*
  WAKZ_SOUND_3        flag                   1 or*
champion sakor
  SAKOR_SLASH_2       flag                   1 or*
  SAKOR_DUEL_10       flag                   1 legende*
  SAKOR_SLIME_2       flag                   1 argent*
  SAKOR_DUELS_2       flag                   1 or*
champion tioo
  TIOO_STEAL_3        flag                   1 argent*
  TIOO_SHADOW_DUEL    flag                   1 or*
  TIOO_DAGGER_5       flag                   1 legende*
  TIOO_STOLEN         tioo_stolen            25 bronze, 50 argent, 100 argent*, 250 or, 500 legende
champion jeel
  JEEL_FREEZE_3       flag                   1 or*
  JEEL_FREEZE_KING    flag                   1 argent*
  JEEL_CRYSTAL_10     flag                   1 legende*
champion shark
  SHARK_SWAP_DUEL     flag                   1 or*
  SHARK_HARVEST_20    flag                   1 or*
  SHARK_SAVES         shark_saves            1 bronze, 5 bronze, 25 argent*, 50 or, 100 or, 250 legende
  SHARK_SACRIFICE     shark_sacrifice        1 bronze, 5 bronze*, 25 argent, 50 or, 100 or, 250 legende
champion kyria
  KYRIA_DOG_3         flag                   1 or*
  KYRIA_CAT_3         flag                   1 argent*
  KYRIA_CHARGE_KING   flag                   1 legende*
champion gobgg
  GOB_BOOM_3          flag                   1 or*
  GOB_BOOM_5          flag                   1 legende*
  GOB_BOOM_KING       flag                   1 legende*
  GOB_SELF_3          flag                   1 or*
  GOB_ROCK_SAVE_2     flag                   1 or*
  GOB_HARVEST_30      flag                   1 argent
champion jiraya
  JIRAYA_HOOK_KING    flag                   1 or*
  JIRAYA_HOOK_3       flag                   1 legende*
  JIRAYA_HOOK_DUEL    jiraya_hook_duel       1 bronze, 3 bronze, 5 argent, 10 argent, 25 or*, 50 or, 100 legende, 250 legende
champion joel
  JOEL_MARK_3         flag                   1 or*
  JOEL_MARK_KING      flag                   1 legende*
  JOEL_BOND_DUEL      flag                   1 argent*
champion lyegaia
  LYE_RESURRECT       flag                   1 argent*
  LYE_CLEANSE_3       flag                   1 argent
  LYE_ZOMBIE_KILLS    lye_zombie_kills       1 bronze, 5 bronze, 25 argent*, 50 or, 100 or, 250 legende
  LYE_CLEANSED        lye_cleansed           5 bronze, 25 bronze, 50 argent*, 100 or, 250 or, 500 legende
  LYE_SHIELDS         lye_shields            1 bronze, 5 bronze, 25 argent*, 50 or, 100 or, 250 legende
champion huz
  HUZ_BOMB_3          flag                   1 legende*
  HUZ_CHAIN_3         flag                   1 or*
  HUZ_BURROW_3        flag                   1 argent*
  HUZ_BURROW_10       flag                   1 argent*
  HUZ_MARKS_5         flag                   1 or*
  HUZ_BOMB_KING       huz_bomb_kings         1 argent*, 5 or*, 25 legende*
collection
  STABLE              champions_owned        5 bronze, 8 argent, 11 or*, 12 legende all
  SKINS               skins_owned            5 bronze, 15 argent*, 30 legende
  AVATARS             avatars_owned          15 bronze, 25 bronze, 40 argent, 60 or, 80 or, 100 legende
  BOATS               boats_owned            3 bronze, 5 argent, 9 legende all
  RERAZE              reraze_owned           3 bronze, 6 legende all
  EMOTES              emotes_owned           3 bronze, 6 argent, 9 legende all
  MECENE              purchases              1 or*
creation
  PUZZLES_CREATED     puzzles_created        1 bronze*, 3 bronze, 5 argent, 10 argent, 25 argent, 50 or, 100 or, 250 legende, 500 legende
  PUZZLES_SOLVED      puzzles_solved         1 bronze, 3 bronze, 5 argent, 10 argent, 25 argent*, 50 or, 100 or, 250 legende, 500 legende
  PUZZLES_RATED       puzzles_rated          1 bronze, 3 bronze, 5 argent, 10 argent*, 25 argent, 50 or, 100 or, 250 legende, 500 legende
  PUZZLES_VALIDATED   puzzles_validated      1 bronze*, 3 bronze, 5 argent, 10 argent, 25 or, 50 or, 100 legende
secrets
  SECRET_TICKLE       reported               1 secret*
  SECRET_PEEK         reported               1 secret*
  SECRET_GOLDEN_RIDOZ reported               1 secret*
  SECRET_STOWAWAY     reported               1 secret*
  SECRET_FARM_CHOIR   reported               1 secret*
  SECRET_LAST_KING    flag                   1 secret*
  SECRET_MUTUAL       mutual_draws           1 secret*
  SECRET_FLAWLESS     flag                   1 secret*
  SECRET_BLITZ        blitz_wins             1 secret*
  SECRET_MARATHON     marathon_games         1 secret*
  SECRET_HOOK_CLASH   flag                   1 secret*
  SECRET_GOB_DRAW     flag                   1 secret*
)";

}  // namespace core
