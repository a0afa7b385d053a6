// What turns add to achievements, told as events on one board.
#include <doctest/doctest.h>

#include "core/achievements/achievement_turn_analyzer.h"
#include "core/achievements/champion_challenges.h"
#include "core/told_turn.h"

using namespace core;

namespace {

// Capitals are one player's, each champion by a letter of its name; K and k are kings, C and D the cat and the dog.
const std::string board = R"(
N is p1_narkuss_0
W is p1_wakz_1
S is p1_sakor_2
T is p1_tioo_3
J is p1_jeel_4
H is p1_shark_5
Y is p1_kyria_6
G is p1_gobgg_7
R is p1_jiraya_8
O is p1_joel_9
L is p1_lyegaia_10
U is p1_huz_11
C is p1_kyria_cat
D is p1_kyria_dog
| K N W S T J H Y G R O |
| L U C D . . . . . . . |
| . . . . . . . . . . . |
| . . . . . . . . . . . |
| a b c d e f . . . . k |
C IsSummon=true SummonOwnerPawnId=Y
D IsSummon=true SummonOwnerPawnId=Y
)";

// Whether somebody reads what was counted.
bool IsKnown(std::string_view stat) {
  using Challenges = ChampionChallenges;
  // Counts under GamePrefix pass without a reader in the catalogue. They are running totals of a
  // match, from which feats over several turns are worked out.
  if (stat.starts_with(AchievementTally::GamePrefix) || !AchievementCatalog::ForStat(stat).empty()) return true;
  // These are counted under a champion's own key, as in ch.wakz.casts, so just the ending is
  // compared. The dot makes it a whole last part of the key. Whether that champion has a challenge
  // of this kind is not asked.
  for (std::string_view shared : {Challenges::Evolves, Challenges::Casts, Challenges::Energy, Challenges::Duels})
    if (stat.ends_with("." + std::string(shared))) return true;
  // Anything else must be the key of exactly one challenge; a key listed twice fails like one that
  // is missing.
  return std::ranges::count(Challenges::All, stat, &ChampionChallengeDef::Key) == 1;
}

// Writes one part per player, with a bar between them: first the added counts with their numbers,
// then the raised ones as bare names. Players stand in the container's own order, which is not
// that of their names: some rows below expect p2 first, others p1.
std::string Write(const AchievementTurnAnalyzer::Tallies& tallies) {
  std::string text;
  for (const auto& [player, tally] : tallies) {
    // A player can have a tally with nothing in it, as after the end of a match; it would leave a
    // bare name in the text.
    if (tally.IsEmpty()) continue;
    text += (text.empty() ? "" : " | ") + player.String();
    // Done while writing, so that the tables below also test whether their stats are known. An
    // unknown one fails with its name shown, and the writing goes on.
    for (const auto* counted : {&tally.Add, &tally.Max})
      for (const auto& [stat, count] : *counted) CHECK_MESSAGE(IsKnown(stat), stat);
    for (const auto& [stat, count] : tally.Add) text += " " + stat + "=" + std::to_string(count);
    // Cuts off the three characters of "ev.", which Flag puts before a name: ev.HUZ_BOMB_3 becomes
    // HUZ_BOMB_3. The value is not written, and a raised stat with another prefix would lose its
    // first three letters.
    for (const auto& [stat, value] : tally.Max) text += " " + stat.substr(3);
  }
  return text;
}

// Starts from empty tallies and records a single turn, so a row expects what that turn alone has
// earned.
std::string Earned(const std::string& told) {
  AchievementTurnAnalyzer::Tallies tallies;
  // Takes away exactly nine spaces after a line break. Deeper lines keep the rest: a spell
  // indented by eleven still has two and stays below its pawn. Rows with an escaped line break and
  // one space are not touched.
  ToldTurn turn(board + base::Replace(told, "\n         ", "\n"));  // as the tables below are indented
  AchievementTurnAnalyzer::RecordTurn(turn.before, turn.result, tallies);
  return Write(tallies);
}

// What was earned is compared as a whole, so a count too many fails like one that is missing. In
// what is told, the state before the turn stands above the arrow, and the events below it, along
// with changes to the pawns as the turn leaves them.
struct Case {
  std::string title, told, earned;
};

void Check(std::initializer_list<Case> cases) {
  for (const auto& [title, told, earned] : cases) {
    CAPTURE(title);
    CHECK(Earned(told) == earned);
  }
}

}  // namespace

// A kill adds to kills.* for the killer's champion and to g.allied_deaths for the victim's side.
// Killing an ally gives the second but not the first, and the death of a shadow the first but not
// the second. A challenge of a champion also needs the right hands: a banana from W counts for
// kills.wakz and not for narkuss. The cat and the dog count as kyria, and a zombie's kill counts
// for its own champion and for lyegaia. A mark's kill comes as a death without a source, so the
// joel opposite the victim gets it.
TEST_CASE("kills are credited to the killer's champion") {
  // Multiple kills are counted per spell. Two bombs and one detonation give bomb_multi, but
  // neither HUZ_BOMB_3 nor HUZ_CHAIN_3, though kills.huz is 3; with three of each, both feats are
  // earned and bomb_multi is still 1. The winner of a duel is its killer, without any damage
  // event, whether the duel names two pawns or lists its participants. A king's duel counts for
  // duels_won and king_duel_kills, but for no champion.
  Check({
      {"nothing happened", "->", ""},
      {"one enemy by a banana", R"(->
         Damage SourcePawnId=N TargetPawnId=a SourceSpellId=banana Killed=true)",
       "p2 g.allied_deaths=1 | p1 ch.narkuss.banana_kills=1 kills.narkuss=1"},
      {"an ally", R"(->
         Damage SourcePawnId=N TargetPawnId=W SourceSpellId=banana Killed=true)",
       "p1 g.allied_deaths=1"},
      {"a banana in other hands", R"(->
         Damage SourcePawnId=W TargetPawnId=a SourceSpellId=banana Killed=true)",
       "p2 g.allied_deaths=1 | p1 kills.wakz=1"},
      {"a shadow is no loss", R"(
         a IsShadow=true
         ->
         Damage SourcePawnId=W TargetPawnId=a SourceSpellId=arrow Killed=true)",
       "p1 ch.wakz.arrow_kills=1 kills.wakz=1"},
      {"the dog's bites over a match", R"(->
         Damage SourcePawnId=D TargetPawnId=a SourceSpellId=summon_aura Killed=true
         Damage SourcePawnId=D TargetPawnId=b SourceSpellId=summon_aura Killed=true
         Damage SourcePawnId=D TargetPawnId=c SourceSpellId=summon_aura Killed=true)",
       "p2 g.allied_deaths=3 | p1 ch.kyria.dog_kills=3 g.kyria_dog_kills=3 kills.kyria=3 KYRIA_DOG_3"},
      {"a zombie", R"(
         W StatusEffects=Zombified
         ->
         Damage SourcePawnId=W TargetPawnId=a SourceSpellId=laser Killed=true)",
       "p2 g.allied_deaths=1 | p1 ch.lyegaia.zombie_kills=1 kills.wakz=1 lye_zombie_kills=1"},
      {"marks kill for the joel of the other side", R"(->
         Death PawnId=a IsPredatorMarkKill=true)",
       "p2 g.allied_deaths=1 | p1 ch.joel.mark_kills=1 kills.joel=1"},
      {"two bombs are many, three a feat", R"(->
         Damage SourcePawnId=U TargetPawnId=a SourceSpellId=huz_bomb Killed=true
         Damage SourcePawnId=U TargetPawnId=b SourceSpellId=huz_bomb Killed=true
         Damage SourcePawnId=U TargetPawnId=c SourceSpellId=huz_detonate Killed=true)",
       "p2 g.allied_deaths=3 | p1 ch.huz.bomb_multi=1 ch.huz.detonate_kills=1 kills.huz=3"},
      {"three bombs and three in a chain", R"(->
         Damage SourcePawnId=U TargetPawnId=a SourceSpellId=huz_bomb Killed=true
         Damage SourcePawnId=U TargetPawnId=b SourceSpellId=huz_bomb Killed=true
         Damage SourcePawnId=U TargetPawnId=c SourceSpellId=huz_bomb Killed=true
         Damage SourcePawnId=U TargetPawnId=d SourceSpellId=huz_detonate Killed=true
         Damage SourcePawnId=U TargetPawnId=e SourceSpellId=huz_detonate Killed=true
         Damage SourcePawnId=U TargetPawnId=f SourceSpellId=huz_detonate Killed=true)",
       "p2 g.allied_deaths=6 | p1 ch.huz.bomb_multi=1 ch.huz.detonate_kills=3 kills.huz=6 HUZ_BOMB_3 HUZ_CHAIN_3"},
      {"a laser through two, a slash through two", R"(->
         Damage SourcePawnId=W TargetPawnId=a SourceSpellId=laser Killed=true
         Damage SourcePawnId=W TargetPawnId=b SourceSpellId=laser Killed=true
         Damage SourcePawnId=S TargetPawnId=c SourceSpellId=slash Killed=true
         Damage SourcePawnId=S TargetPawnId=d SourceSpellId=slash Killed=true)",
       "p2 g.allied_deaths=4 | p1 ch.sakor.slash_kills=2 ch.wakz.laser_multi=1 kills.sakor=2 kills.wakz=2 "
       "SAKOR_SLASH_2 WAKZ_LASER_2"},
      {"three marked, one of them a king", R"(->
         Death PawnId=a IsPredatorMarkKill=true
         Death PawnId=b IsPredatorMarkKill=true
         Death PawnId=k IsPredatorMarkKill=true)",
       "p2 g.allied_deaths=3 | p1 ch.joel.mark_kills=3 kills.joel=3 JOEL_MARK_3 JOEL_MARK_KING"},
      {"three duels of a narkuss", R"(->
         Duel Pawn1Id=N Pawn2Id=a WinnerId=N
         Duel Pawn1Id=N Pawn2Id=b WinnerId=N
         Duel Pawn1Id=N Pawn2Id=c WinnerId=N)",
       "p2 g.allied_deaths=3 | p1 ch.narkuss.duels=3 duels_won=3 kills.narkuss=3 NARKUSS_CARNAGE NARKUSS_DOUBLE"},
      {"two duels in one turn", R"(->
         Duel Participants=S:p1:-1:12:false:true;a:p2:-1:2:true:false WinnerId=S
         Duel Participants=S:p1:-1:9:false:true;b:p2:-1:2:true:false WinnerId=S IsAdjacentDuel=true)",
       "p2 g.allied_deaths=2 | p1 ch.sakor.duels=2 duels_won=2 kills.sakor=2 SAKOR_DUELS_2 SAKOR_DUEL_10"},
      {"a king's own duel", R"(->
         Duel Pawn1Id=K Pawn2Id=a WinnerId=K)",
       "p2 g.allied_deaths=1 | p1 duels_won=1 king_duel_kills=1"},
  });
}

// A king's death is an ordinary kill with something on top, which depends on spell and champion: a
// bomb thrown by W gives kills.wakz and no huz_bomb_kings. For the cat, any charge is beside the
// point here, as its aura kills. The god is recognised by its effect before the turn. Its death
// names no killer, so the other side gets the flag and nobody a kill.
TEST_CASE("kings and gods fall") {
  Check({
      {"by an arrow", R"(->
         Damage SourcePawnId=W TargetPawnId=k SourceSpellId=arrow Killed=true)",
       "p2 g.allied_deaths=1 | p1 ch.wakz.arrow_kills=1 kills.wakz=1 WAKZ_ARROW_KING"},
      {"by a bomb", R"(->
         Damage SourcePawnId=U TargetPawnId=k SourceSpellId=huz_bomb Killed=true)",
       "p2 g.allied_deaths=1 | p1 huz_bomb_kings=1 kills.huz=1"},
      {"by a bomb in other hands", R"(->
         Damage SourcePawnId=W TargetPawnId=k SourceSpellId=huz_bomb Killed=true)",
       "p2 g.allied_deaths=1 | p1 kills.wakz=1"},
      {"by a cat", R"(->
         Damage SourcePawnId=C TargetPawnId=k SourceSpellId=summon_aura Killed=true)",
       "p2 g.allied_deaths=1 | p1 kills.kyria=1 KYRIA_CHARGE_KING"},
      {"a god, whoever killed it", R"(
         N StatusEffects=WinAllDuels
         ->
         Death PawnId=N)",
       "p1 g.allied_deaths=1 | p2 NARKUSS_GODSLAYER"},
  });
}

// The caster's own end is found in two ways, by a Death event that names the spell or by its lying
// dead after the turn. Both add to g.gob_self_booms, but only the event adds to g.allied_deaths:
// in the second row, the one allied death is the king's.
TEST_CASE("explosions") {
  // The feats count different victims. In the second row boom_kills is 3, for the enemies a, b and
  // k, which earns GOB_BOOM_3. GOB_BOOM_5 takes in the own king and the caster as well, 3 + 1 + 1.
  // The first row has three dead with the caster, but just two enemies, so it earns neither. A
  // delayed cast counts as a cast before anything has exploded.
  Check({
      {"two enemies and itself", R"(->
         SpellImpact CasterId=G SpellId=boom
         Damage SourcePawnId=G TargetPawnId=a SourceSpellId=boom Killed=true
         Damage SourcePawnId=G TargetPawnId=b SourceSpellId=boom Killed=true
         Death PawnId=G EndOfTurnSpellId=boom)",
       "p2 g.allied_deaths=2 | p1 ch.gobgg.boom_kills=2 ch.gobgg.boom_multi=1 g.allied_deaths=1 g.gob_self_booms=1 "
       "kills.gobgg=2"},
      {"four victims and a caster that just lies there", R"(->
         SpellImpact CasterId=G SpellId=boom
         SpellCast CasterId=G SpellId=boom
         Damage SourcePawnId=G TargetPawnId=a SourceSpellId=boom Killed=true
         Damage SourcePawnId=G TargetPawnId=b SourceSpellId=boom Killed=true
         Damage SourcePawnId=G TargetPawnId=k SourceSpellId=boom Killed=true
         Damage SourcePawnId=G TargetPawnId=K SourceSpellId=boom Killed=true
         G dies)",
       "p2 g.allied_deaths=3 | p1 ch.gobgg.boom_kills=3 ch.gobgg.boom_multi=1 ch.gobgg.casts=1 g.allied_deaths=1 "
       "g.gob_self_booms=1 g.own_king_by_own_boom=1 kills.gobgg=3 GOB_BOOM_3 GOB_BOOM_5 GOB_BOOM_KING"},
      {"one that is still to come", "->\n SpellCast CasterId=G SpellId=boom IsDelayed=true", "p1 ch.gobgg.casts=1"},
  });
}

// Moves and casts of a turn are remembered until its duels are judged. The hook's credit goes to
// jiraya although W wins, and the king's hook on the same pawn adds nothing. Pulling an ally
// counts neither as hooked nor as a hook's duel. When both die, both sides have a loss and nobody
// has won.
TEST_CASE("duels after hooks, swaps, jetpacks and bonds") {
  // A swap saves an ally if that ally would have lost: W has 1 against 3, and the shark wins with
  // 5. With 4 against 3, W wins by itself, which is SHARK_SWAP_DUEL and no save. Being a god is
  // read from before the turn, so the win counts although the effect has gone by the end. A bond
  // is measured along both axes: from 0,0 to 7,0 is 7, to 7,1 is 8, and JOEL_BOND_DUEL needs the
  // 8.
  Check({
      {"whoever kills the hooked one, the hook gets the credit", R"(->
         Displacement CasterId=R TargetPawnId=a SpellId=hook
         Displacement CasterId=K TargetPawnId=a SpellId=hook_gold
         Duel Pawn1Id=W Pawn2Id=a WinnerId=W)",
       "p2 g.allied_deaths=1 | p1 ch.jiraya.hook_duel=1 ch.jiraya.hooked=1 ch.wakz.duels=1 duels_won=1 "
       "jiraya_hook_duel=1 kills.wakz=1"},
      {"an ally pulled by its own side", R"(->
         Displacement CasterId=R TargetPawnId=W SpellId=hook
         Duel Pawn1Id=W Pawn2Id=a WinnerId=a)",
       "p1 g.allied_deaths=1 | p2 duels_won=1"},
      {"nobody wins", R"(->
         Duel Pawn1Id=W Pawn2Id=a BothDied=true)",
       "p1 g.allied_deaths=1 | p2 g.allied_deaths=1"},
      {"a shark in the place of a weaker ally", R"(
         H DuelScore=5
         W DuelScore=1
         a DuelScore=3
         ->
         Swap CasterId=H TargetPawnId=W
         Duel Pawn1Id=H Pawn2Id=a WinnerId=H)",
       "p2 g.allied_deaths=1 | p1 ch.shark.duels=1 ch.shark.swap_saves=1 duels_won=1 kills.shark=1"},
      {"an ally that would have won itself", R"(
         W DuelScore=4
         a DuelScore=3
         ->
         Swap CasterId=H TargetPawnId=W
         Duel Pawn1Id=W Pawn2Id=a WinnerId=W)",
       "p2 g.allied_deaths=1 | p1 ch.wakz.duels=1 duels_won=1 kills.wakz=1 SHARK_SWAP_DUEL"},
      {"out of the sky, as a god that no longer is one", R"(
         N StatusEffects=WinAllDuels
         ->
         SpellCast CasterId=N SpellId=jetpack
         StatusEffectApplied SourcePawnId=N TargetPawnId=a SourceSpellId=jetpack EffectType=Stun
         Duel Pawn1Id=N Pawn2Id=b WinnerId=N
         N StatusEffects=none)",
       "p2 g.allied_deaths=1 | p1 ch.narkuss.casts=1 ch.narkuss.duels=1 ch.narkuss.god_duels=1 duels_won=1 "
       "kills.narkuss=1 "
       "NARKUSS_JETPACK"},
      {"a bond over seven tiles, and one over eight", R"(->
         SpellCast CasterId=O SpellId=joel_bond TargetPosition=7,0 DashFromPosition=0,0
         Duel Pawn1Id=O Pawn2Id=a WinnerId=O)",
       "p2 g.allied_deaths=1 | p1 ch.joel.bond_duels=1 ch.joel.casts=1 ch.joel.duels=1 duels_won=1 kills.joel=1"},
      {"", R"(->
         SpellCast CasterId=O SpellId=joel_bond TargetPosition=7,1 DashFromPosition=0,0
         Duel Pawn1Id=O Pawn2Id=a WinnerId=O)",
       "p2 g.allied_deaths=1 | p1 ch.joel.bond_duels=1 ch.joel.casts=1 ch.joel.duels=1 duels_won=1 kills.joel=1 "
       "JOEL_BOND_DUEL"},
  });
}

// Most of these count pawns and not events. Slime comes in four events but on three pawns, so
// slimed is 3. The king is frozen by two spells and counts once, for the kingdom. The jetpack puts
// two effects on a and one on b, which is one landing on two. The swag bonus is a sum over what
// the sakor receives, also from others, where a value of 0 is worth 1: 1 + 4 = 5.
TEST_CASE("effects on others") {
  // The cat's list holds a, b, W and a again: cat_paralyzed takes the two different enemies, while
  // KYRIA_CAT_3 takes the ally too. Cleansing counts effects in states_cleansed and pawns in
  // lye_cleansed, and LYE_CLEANSE_3 goes by pawns, as three effects on two pawns do not earn it.
  // The last row has no events; its bonuses are read from the board after the turn and added up, 2
  // + 3 for the dagger and 10 + 1 for the crystals.
  Check({
      {"slime on three, one of them twice", R"(->
         StatusEffectApplied SourcePawnId=S TargetPawnId=a SourceSpellId=slime EffectType=MobilityDebuff
         StatusEffectApplied SourcePawnId=S TargetPawnId=b SourceSpellId=slime EffectType=MobilityDebuff
         StatusEffectApplied SourcePawnId=S TargetPawnId=b SourceSpellId=slime EffectType=DuelMalus
         StatusEffectApplied SourcePawnId=S TargetPawnId=c SourceSpellId=slime EffectType=MobilityDebuff)",
       "p1 ch.sakor.slimed=3 SAKOR_SLIME_2"},
      {"a kingdom freezes a king and one that was frozen already", R"(
         a StatusEffects=Freeze
         ->
         StatusEffectApplied SourcePawnId=J TargetPawnId=k SourceSpellId=kingdom EffectType=Freeze
         StatusEffectApplied SourcePawnId=J TargetPawnId=k SourceSpellId=decristal EffectType=Freeze
         StatusEffectApplied SourcePawnId=J TargetPawnId=a SourceSpellId=kingdom EffectType=Freeze)",
       "p1 ch.jeel.king_frozen=1 JEEL_FREEZE_KING"},
      {"a kingdom freezes three", R"(->
         StatusEffectApplied SourcePawnId=J TargetPawnId=a SourceSpellId=kingdom EffectType=Freeze
         StatusEffectApplied SourcePawnId=J TargetPawnId=b SourceSpellId=kingdom EffectType=Freeze
         StatusEffectApplied SourcePawnId=J TargetPawnId=c SourceSpellId=kingdom EffectType=Freeze)",
       "p1 ch.jeel.kingdom_multi=1 JEEL_FREEZE_3"},
      {"three slip on bananas", R"(->
         StatusEffectApplied SourcePawnId=N TargetPawnId=a SourceSpellId=banana EffectType=Immobile
         StatusEffectApplied SourcePawnId=N TargetPawnId=b SourceSpellId=banana EffectType=Immobile
         StatusEffectApplied SourcePawnId=N TargetPawnId=c SourceSpellId=banana EffectType=Immobile)",
       "p1 NARKUSS_BANANA_3"},
      {"a jetpack lands on two", R"(->
         StatusEffectApplied SourcePawnId=N TargetPawnId=a SourceSpellId=jetpack EffectType=Stun
         StatusEffectApplied SourcePawnId=N TargetPawnId=a SourceSpellId=jetpack EffectType=Freeze
         StatusEffectApplied SourcePawnId=N TargetPawnId=b SourceSpellId=jetpack EffectType=Freeze)",
       "p1 ch.narkuss.jetpack_multi=1"},
      {"a bonus of nothing counts one", R"(->
         StatusEffectApplied SourcePawnId=S TargetPawnId=S EffectType=DuelBonus Value=0
         StatusEffectApplied SourcePawnId=L TargetPawnId=S EffectType=DuelBonus Value=4)",
       "p1 ch.sakor.swag_bonus=5"},
      {"a cat among friend and foe", R"(->
         SummonAura SummonPawnId=C AuraType=Paralyze AffectedPawnIds=a;b;W;a)",
       "p1 ch.kyria.cat_paralyzed=2 KYRIA_CAT_3"},
      {"cleansed of three effects, on two pawns", R"(->
         StatusEffectExpired SourcePawnId=L TargetPawnId=W SourceSpellId=lyegaia_cleanse
         StatusEffectExpired SourcePawnId=L TargetPawnId=W SourceSpellId=lyegaia_cleanse EffectType=Stun
         StatusEffectExpired SourcePawnId=L TargetPawnId=N SourceSpellId=lyegaia_cleanse)",
       "p1 ch.lyegaia.states_cleansed=3 lye_cleansed=2"},
      {"three pawns cleansed", R"(->
         StatusEffectExpired SourcePawnId=L TargetPawnId=W SourceSpellId=lyegaia_cleanse
         StatusEffectExpired SourcePawnId=L TargetPawnId=N SourceSpellId=lyegaia_cleanse
         StatusEffectExpired SourcePawnId=L TargetPawnId=S SourceSpellId=lyegaia_cleanse)",
       "p1 ch.lyegaia.states_cleansed=3 lye_cleansed=3 LYE_CLEANSE_3"},
      {"carried after the turn", R"(->
         T StatusEffects=DuelBonus:2;DuelBonus:3
         J StatusEffects=Cristallisation:10;Cristallisation:1)",
       "p1 ch.jeel.crystal8=1 g.jeel_crystal8=1 JEEL_CRYSTAL_10 TIOO_DAGGER_5"},
  });
}

// Casts are counted once per caster and spell in a turn: two arrows and a laser make 2. Shields do
// not spoil a laser through two, since pawns hit are counted there, dead or not. The golden hook's
// multi takes allies, whereas hooked takes enemies. The shark that swaps and dies has both a Death
// event and its absence afterwards, and still makes one allied death.
TEST_CASE("spells and moves") {
  // Distances are again sums of both axes: 5 + 4 is no HUZ_BURROW_10, 6 + 4 is one. The enemy king
  // is at 10,4, so the cat at 9,4 stands beside him and the dog at 9,3 does not; without the cast
  // of kyria_attaque the same move counts nothing. Bombs are found lying on the board, without an
  // event. A dodge needs an arrow on the tile that the joel left, here 10,0, and a pawn that it
  // would have hurt, so a shield rules it out.
  Check({
      {"the same spell twice is one cast", R"(->
         SpellCast CasterId=W SpellId=arrow
         SpellCast CasterId=W SpellId=arrow IsDelayed=true
         SpellCast CasterId=W SpellId=laser)",
       "p1 ch.wakz.casts=2"},
      {"laughed away from the own king", R"(->
         Displacement CasterId=W TargetPawnId=a SpellId=sound From=0,0 To=5,4
         Displacement CasterId=W TargetPawnId=b SpellId=sound From=1,0 To=5,4)",
       "p1 ch.wakz.sound_king=1"},
      {"three laughed away", R"(->
         Displacement CasterId=W TargetPawnId=a SpellId=sound From=1,1
         Displacement CasterId=W TargetPawnId=b SpellId=sound From=1,1
         Displacement CasterId=W TargetPawnId=c SpellId=sound From=1,1)",
       "p1 WAKZ_SOUND_3"},
      {"the golden hook takes allies, too", R"(->
         Displacement CasterId=R TargetPawnId=W SpellId=hook_gold
         Displacement CasterId=R TargetPawnId=N SpellId=hook_gold)",
       "p1 ch.jiraya.hook_gold_multi=1"},
      {"three hooked, a king among them", R"(->
         Displacement CasterId=R TargetPawnId=k SpellId=hook_gold
         Displacement CasterId=R TargetPawnId=a SpellId=hook_gold
         Displacement CasterId=R TargetPawnId=b SpellId=hook_gold
         HookClash CasterId=R OtherCasterId=a)",
       "p1 ch.jiraya.hook_gold_multi=1 ch.jiraya.hooked=3 JIRAYA_HOOK_3 JIRAYA_HOOK_KING SECRET_HOOK_CLASH"},
      {"evolved to gold, revived by a flower", R"(->
         Evolve PawnId=W NewLevel=3
         Resurrect KingId=L RevivedPawnId=N)",
       "p1 ch.wakz.evolves=1 evolves=1 gold_evolves=1 revives=1 LYE_RESURRECT"},
      {"swapped into death", R"(->
         Swap CasterId=H TargetPawnId=W
         Death PawnId=H
         H dies)",
       "p1 g.allied_deaths=1 shark_sacrifice=1"},
      {"a laser through two", R"(->
         Damage SourcePawnId=W TargetPawnId=a SourceSpellId=laser ShieldAbsorbed=true
         Damage SourcePawnId=W TargetPawnId=b SourceSpellId=laser ShieldAbsorbed=true)",
       "p1 ch.wakz.laser_multi=1"},
      {"burrowed nine tiles", "->\n Move PawnId=U From=0,0 To=5,4 IsBombMarkTeleport=true",
       "p1 ch.huz.burrow_jumps=1 g.huz_jumps=1"},
      {"burrowed ten", "->\n Move PawnId=U From=0,0 To=6,4 IsBombMarkTeleport=true",
       "p1 ch.huz.burrow_jumps=1 g.huz_jumps=1 HUZ_BURROW_10"},
      {"five bombs lie there", R"(
         state BombMarks=U:0,2;U:1,2;U:2,2;U:3,2;U:4,2
         ->)",
       "p1 HUZ_MARKS_5"},
      {"a cat and a dog charge, one gets beside the king", R"(->
         SpellCast CasterId=Y SpellId=kyria_attaque
         Move PawnId=C From=2,1 To=9,4
         Move PawnId=D From=3,1 To=9,3)",
       "p1 ch.kyria.casts=1 ch.kyria.charge_king=1"},
      {"a creature that moves without a charge", "->\n Move PawnId=C From=2,1 To=9,4", ""},
      {"bonded away from an arrow", R"(
         a
           arrow
         ->
         SpellCast CasterId=O SpellId=joel_bond TargetPosition=4,2 DashFromPosition=10,0
         SpellCast CasterId=a SpellId=arrow TargetPosition=10,0 AffectedTiles=10,0)",
       "p1 ch.joel.bond_dodges=1 ch.joel.casts=1"},
      {"a shield would have done as well", R"(
         O Shield=1
         a
           arrow
         ->
         SpellCast CasterId=O SpellId=joel_bond TargetPosition=4,2 DashFromPosition=10,0
         SpellCast CasterId=a SpellId=arrow TargetPosition=10,0 AffectedTiles=10,0)",
       "p1 ch.joel.casts=1"},
  });
}

// The shark's energy is what it gathers and what its duel brings, 12 + 8 = 20, and half of that is
// owed to the double harvest. The orbs take just the 12 gathered, and the loss of 3 is not
// subtracted from them.
TEST_CASE("energy") {
  // Income counts for a champion if the event names its pawn; the 5 without one are credited to
  // nobody, and neither goes into the orbs. TIOO_STEAL_3 asks for three with the same spell: 1 + 2
  // by steal earns it, 2 and 2 by two spells do not, though stolen adds up to 4. The theft of -1
  // is left out of that sum.
  Check({
      {"a shark gathers twelve and wins eight", R"(
         H StatusEffects=DoubleHarvest
         ->
         EnergyCollected PlayerId=p1 PawnId=H Amount=12
         EnergyCollected PlayerId=p1 PawnId=W Amount=-3
         Duel Pawn1Id=H Pawn2Id=a WinnerId=H EnergyCollectedAmount=8)",
       "p2 g.allied_deaths=1 | p1 ch.shark.duels=1 ch.shark.energy=20 ch.shark.harvest_extra=10 duels_won=1 "
       "kills.shark=1 orbs=12 "
       "SHARK_HARVEST_20"},
      {"a miner has thirty in a match", R"(->
         EnergyIncome PlayerId=p1 PawnId=G Amount=30
         EnergyIncome PlayerId=p1 Amount=5)",
       "p1 ch.gobgg.energy=30 g.gob_energy=30 GOB_HARVEST_30"},
      {"three stolen with one spell", R"(->
         EnergySteal SourcePawnId=T TargetPawnId=a SpellId=steal Amount=1
         EnergySteal SourcePawnId=T TargetPawnId=b SpellId=steal Amount=2)",
       "p1 ch.tioo.stolen=3 tioo_stolen=3 TIOO_STEAL_3"},
      {"two thefts of two by different spells", R"(->
         EnergySteal SourcePawnId=T TargetPawnId=a SpellId=steal Amount=2
         EnergySteal SourcePawnId=T TargetPawnId=a SpellId=dagger Amount=2
         EnergySteal SourcePawnId=T TargetPawnId=b SpellId=dagger Amount=-1)",
       "p1 ch.tioo.stolen=4 tioo_stolen=4"},
  });
}

// The order of events matters here. The first two hits find the rock that W has from before the
// turn, and only then does the shark's shield arrive and take the credit for the third. A shield
// without a known giver is credited to a flower beside the pawn, as L is right below K.
TEST_CASE("a stopped hit is credited to whoever gave the newest shield") {
  // No save is credited if the pawn is invulnerable anyway, if the hit comes from its own side, or
  // if the shield has no giver and no flower stands by.
  Check({
      {"a rock twice, then a shark's", R"(
         W StatusEffects=Shield:1:2:rock:G
         ->
         Damage SourcePawnId=a TargetPawnId=W ShieldAbsorbed=true
         Damage SourcePawnId=b TargetPawnId=W ShieldAbsorbed=true
         StatusEffectApplied TargetPawnId=W EffectType=Shield SourceSpellId=shield SourcePawnId=H
         Damage SourcePawnId=c TargetPawnId=W ShieldAbsorbed=true)",
       "p1 ch.gobgg.rock_saves=2 ch.shark.shield_saves=1 shark_saves=1 GOB_ROCK_SAVE_2"},
      {"a flower beside the pawn", R"(
         L Level=Silver
         K Shield=1
         ->
         Damage SourcePawnId=a TargetPawnId=K ShieldAbsorbed=true)",
       "p1 ch.lyegaia.flower_saves=1 lye_shields=1"},
      {"invulnerable, hit by a friend, or shielded by nobody", R"(
         W StatusEffects=Shield:1:2:rock:G;Invulnerability
         N StatusEffects=Shield:1:2:rock:G
         S Shield=1
         ->
         Damage SourcePawnId=a TargetPawnId=W ShieldAbsorbed=true
         Damage SourcePawnId=T TargetPawnId=N ShieldAbsorbed=true
         Damage SourcePawnId=a TargetPawnId=S ShieldAbsorbed=true)",
       ""},
  });
}

// The end is judged from the final state and from the running counts of the match: one allied
// death is enough to lose SECRET_FLAWLESS, and a draw earns SECRET_GOB_DRAW if the own boom took
// the own king.
TEST_CASE("the end of a match") {
  struct {
    const char *told, *before, *earned;
  } cases[] = {
      {"state WinnerId=p1", "", "p1 SECRET_FLAWLESS"},
      {"state WinnerId=p1", "g.allied_deaths", "p1 g.allied_deaths=1"},
      {"state IsDraw=true", "g.own_king_by_own_boom", "p1 g.own_king_by_own_boom=1 SECRET_GOB_DRAW"},
  };
  for (const auto& [told, before, earned] : cases) {
    AchievementTurnAnalyzer::Tallies tallies;
    // Stands for what earlier turns have counted, and so must be in the tally before the end is
    // recorded.
    if (*before) tallies["p1"].Inc(before, 1);
    AchievementTurnAnalyzer::RecordGameEnd(ToldTurn(board + told).before, tallies);
    CHECK(Write(tallies) == earned);
    // Both players get a tally, although the text shows p1 alone, because Write leaves out empty
    // ones.
    CHECK(tallies.size() == 2);
  }
  AchievementTurnAnalyzer::Tallies tallies;
  // A board of its own, where p1 has nobody left but the king, which the large one cannot show.
  AchievementTurnAnalyzer::RecordGameEnd(ToldTurn("| K . k a |\nstate WinnerId=p1").before, tallies);
  CHECK(Write(tallies) == "p1 SECRET_FLAWLESS SECRET_LAST_KING");
}

TEST_CASE("a tioo's shadow counts when it appears, and when it wins") {
  ToldTurn turn(board +
                "->\n Duel Pawn1Id=T Pawn2Id=a WinnerId=T\n Duel Pawn1Id=p1_tioo_3_shadow_1 Pawn2Id=b "
                "WinnerId=p1_tioo_3_shadow_1");
  // The shadow is on the board after the turn and not before, which is how its appearance is
  // noticed. Its duel then counts for the tioo like the tioo's own, so duels and kills.tioo are 2.
  // The pawn is added by hand, as the told board has no letter for it.
  turn.result.NewState.Pawns.push_back({.Id = "p1_tioo_3_shadow_1", .PlayerId = "p1", .IsShadow = true});
  AchievementTurnAnalyzer::Tallies tallies;
  AchievementTurnAnalyzer::RecordTurn(turn.before, turn.result, tallies);
  CHECK(Write(tallies) ==
        "p2 g.allied_deaths=2 | p1 ch.tioo.duels=2 ch.tioo.duels_won=2 ch.tioo.shadows=1 duels_won=2 kills.tioo=2 "
        "TIOO_SHADOW_DUEL");
}

// Tallies are kept from turn to turn, and the g. counts in them carry a feat across a match.
// Recording the same told turn again stands for another turn, since neither state is changed by
// it.
TEST_CASE("feats of a whole match are counted over its turns") {
  AchievementTurnAnalyzer::Tallies tallies;
  ToldTurn turn(board + "->\n Move PawnId=U From=0,0 To=1,1 IsBombMarkTeleport=true");
  for (int i = 0; i < 2; ++i) AchievementTurnAnalyzer::RecordTurn(turn.before, turn.result, tallies);
  // The jump of 1 + 1 tiles is too short for burrow_jumps, so the running count is all there is
  // until the third jump earns HUZ_BURROW_3.
  CHECK(Write(tallies) == "p1 g.huz_jumps=2");
  AchievementTurnAnalyzer::RecordTurn(turn.before, turn.result, tallies);
  CHECK(Write(tallies) == "p1 g.huz_jumps=3 HUZ_BURROW_3");

  // Cleared, or the jumps of the first half would show up in the text expected below.
  tallies.clear();
  ToldTurn boom(board + "->\n SpellImpact CasterId=G SpellId=boom\n Death PawnId=G EndOfTurnSpellId=boom");
  // The miner is alive again in each state before the turn, so three rounds give three deaths and
  // three own booms, and the third earns GOB_SELF_3.
  for (int i = 0; i < 3; ++i) AchievementTurnAnalyzer::RecordTurn(boom.before, boom.result, tallies);
  CHECK(Write(tallies) == "p1 g.allied_deaths=3 g.gob_self_booms=3 GOB_SELF_3");
}
