/*
 * Builds one fixed position from text and measures how fast the resolver plays it. MakeMiddleGame
 * sends the text through the scenario reader and hands out the state with the plans of both sides.
 * MeasureTurnsPerSecond then resolves that same state over and over. The match never advances, so
 * every round does the same work.
 */
#include "core/scenario/middle_game.h"

#include <ctime>
#include <stdexcept>

#include "core/rules/turn_resolver.h"
#include "core/scenario/scenario.h"

namespace core {
namespace {

// The text is data down to its last line, so a note written inside it would become part of the
// scenario. Tiles are column, then row, counted from 0 at the top left: K is in the first row,
// fifth column, which is the spawn point 4,0. The parts of an effect are separated by colons and
// the effects of a list by semicolons; b carries the same bonus twice on purpose of its list, as
// two entries. Any edit changes the work of a turn, so speeds measured before and after it cannot
// be compared.
constexpr std::string_view position = R"(=== two kings, ten champions of all levels, three summons, effects and marks
| . . . . K . . . . . |
| . A . . . . . . B . |
| . . . # . I # . . . |
| . C . . ~ . . . D . |
| . . . . . E . c . . |
| . . . . e . . . . 3 |
| . b . . . ~ i . . . |
| . . . # . . # . . . |
| . . d . . j . . a . |
| . . . . . k . . . . |
I is p1_imp
i is p2_imp
j is p2_golem
K  Mobility=1 DuelScore=5 Health=1
k  Mobility=1 DuelScore=5 Health=1
A  Mobility=3 DuelScore=3 Level=Gold StatusEffects=DuelBonus:1:-1:claw:A;MobilityBuff:1:2:run:A
  claw  Type=Damage Range=2 AreaWidth=1
  leap  Type=Damage Range=4 MinRange=2 CasterMovesToTarget=true Shape=Cross AreaWidth=1 RequiredLevel=Silver
  fury  IsPassive=true DoublesDuelScore=true RequiredLevel=Gold
B  Mobility=3 DuelScore=2 Level=Silver
  shot  Type=Damage Range=5 MinRange=2 Shape=Line AreaHeight=3
  smoke  Type=Support SelfTarget=true EffectOnSelf=true AppliedEffect=Invisibility AppliedEffectDuration=1 RequiredLevel=Silver
  eye  IsPassive=true GrantsPassiveEffect=DuelBonus GrantsPassiveEffectValue=1 RequiredLevel=Gold
C  Mobility=2 DuelScore=4 Level=Silver ShieldPerTurn=1
  hook  Type=Displacement Range=4 Shape=Line AreaHeight=4
  roar  Type=Control Range=0 SelfTarget=true AreaWidth=3 AreaHeight=3 AppliedEffect=Taunt AppliedEffectDuration=1 RequiredLevel=Silver
  wall  IsPassive=true GrantsAllyShield=true Range=1 RequiredLevel=Gold
D  Mobility=3 DuelScore=2
  call  Type=Summon Range=3 SummonPawnId=imp SummonDuelScore=2 SummonAuraType=Paralyze SummonEnergyDrop=1
  charge  IsPassive=true IsSummonCharge=true RequiredLevel=Silver
  swarm  IsPassive=true GrantsExtraSummon=true RequiredLevel=Gold
E  Mobility=2 DuelScore=3 Level=Gold StatusEffects=PredatorMark:0:2:mark:c
  frost  Type=Control Range=3 Shape=Diamond AreaWidth=1 AppliedEffect=Freeze AppliedEffectDuration=1
  swap  Type=Swap Range=4 AllyTargetOnly=true RequiredLevel=Silver
  chill  IsPassive=true MobilityModifier=-1 Range=2 RequiredLevel=Gold
I  IsSummon=true SummonOwnerPawnId=D DuelScore=2 SummonAuraType=Paralyze EnergyDropOverride=1
a  Mobility=3 DuelScore=2 Level=Silver
  bomb  Type=Damage Range=3 LeavesBombMark=true
  boom  Type=Damage SelfTarget=true ReactivatesBombMarks=true RequiredLevel=Silver
  fuse  IsPassive=true MovesToBombMarks=true RequiredLevel=Gold
b  Mobility=3 DuelScore=3 Level=Gold StatusEffects=DuelBonus:1:-1:siphon:b;DuelBonus:1:-1:siphon:b
  siphon  IsPassive=true EnergyStealPerEnemy=1 Range=1 DuelBonusOnEnergySteal=true RequiredLevel=Gold
  shade  IsPassive=true LeavesShadowOnMove=true RequiredLevel=Silver
  dart  Type=Damage Range=3
c  Mobility=4 DuelScore=2
  mark  Type=Damage Range=4 NoDamage=true AppliedEffect=PredatorMark AppliedEffectDuration=2
  sprint  Type=Support SelfTarget=true EffectOnSelf=true AppliedEffect=MobilityBuff AppliedEffectValue=2 AppliedEffectDuration=1 AppliesEffectPreMovement=true RequiredLevel=Silver
d  Mobility=2 DuelScore=3 Level=Silver
  cleanse  IsPassive=true CleansesControlEffects=true RequiredLevel=Silver
  heal  Type=Support Range=3 AllyTargetOnly=true
  rain  Type=Damage Range=5 Delay=2 Shape=Diamond AreaWidth=1 RequiredLevel=Silver
e  Mobility=2 DuelScore=4 Level=Silver StatusEffects=DuelMalus:1:2:frost:E
  slam  Type=Damage Range=1 Shape=Cone AreaWidth=1 AreaHeight=2 EnergyCost=1
  raise  Type=Summon Range=2 SummonPawnId=golem SummonDuelScore=3 SummonAuraType=Kill RequiredLevel=Silver
i  IsSummon=true SummonOwnerPawnId=e DuelScore=2
j  IsSummon=true SummonOwnerPawnId=e DuelScore=3 SummonAuraType=Kill
p1  Energy=12
p2  Energy=9
state TurnNumber=14 BombMarks=a:7,6;a:8,7 PendingDelayedSpells=d:rain:3,3:1:2,8
map SpawnPoints=4,0:0:true;1,1:0;8,1:0;1,3:0;8,3:0;5,4:0;5,9:1:true;8,8:1;1,6:1;7,4:1;2,8:1;4,5:1
A moves 2,3
A casts claw 4,3
C moves 2,4
C casts hook e
E moves 6,4
E casts frost c
b moves 1,4
b casts dart C
c moves 7,3
c casts mark D
e moves 4,4
e casts slam 5,4
)";

}  // namespace

// Throws the first failure of the run, so that a position which no longer fits the rules stops the
// measurement instead of yielding a number for something else.
MiddleGame MakeMiddleGame() {
  ScenarioRun run(ReadScenarios(position).at(0));
  for (const std::string& failure : run.Failures()) throw std::logic_error(failure);
  return {run.State(), run.Plans()};
}

// The seconds must be above zero. With zero the loop would not run, and 0 turns would be divided
// by 0 ticks.
double MeasureTurnsPerSecond(double seconds) {
  // The position is built before the clock starts, so reading the text does not count.
  MiddleGame game = MakeMiddleGame();
  TurnResolver resolver;
  resolver.Wanted = EventKinds::None();
  // One result serves all rounds, so that its memory can be used again and allocation weighs
  // little in the figure.
  TurnResult result;
  int turns = 0;
  std::clock_t start = std::clock(), passed = 0;  // the core's own time, however busy the machine is
  for (; passed < seconds * CLOCKS_PER_SEC; passed = std::clock() - start)
    for (int i = 0; i < 100; ++i, ++turns) resolver.Resolve(game.state, game.plans, result);
  // Divides by the time that really passed, not by the time asked for. With a million ticks a
  // second, 25,000 turns in 500,000 ticks give 50,000 turns a second.
  return turns * double{CLOCKS_PER_SEC} / static_cast<double>(passed);
}

}  // namespace core
