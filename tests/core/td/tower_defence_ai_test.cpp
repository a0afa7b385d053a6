/*
 * Holds the tower defence planner to exact plans on small boards drawn as text. Plan reads a board
 * through Setup, hands the planner the state together with the orders p1 has written below it, and
 * writes p2's answer in the same notation. The random source has a fixed seed, so an answer can be
 * compared word for word. An empty string means that p2 does nothing.
 */
#include "core/td/tower_defence_ai.h"

#include <doctest/doctest.h>

#include "core/setup.h"

using namespace core;

namespace {

// What the small letters' player plans, against what stands planned below the board.
std::string Plan(const std::string& position) {
  Setup setup(position);
  CHECK(setup.run.Failures() == std::vector<std::string>());
  PlayerActions human = setup.PlanOf("p1");
  PlayerActions plan = TowerDefenseAI(base::Random(1)).GenerateActions(setup.State(), "p2", &human);
  return setup.Write(plan.Actions);
}

}  // namespace

TEST_CASE("enemies march on the king") {
  CHECK(Plan("| K . . . w |\nw  Mobility=2") == "w moves 2,0");
  CHECK(Plan("| K w |\nw  Mobility=2") == "w moves 0,0");
  CHECK(Plan("| K # w |\nw  Mobility=2\n  shot  Range=2") == "w casts shot 0,0");
  // w claims 2,0 first; v could reach it with two steps but stops at 3,0, the tile w leaves.
  CHECK(Plan("| K . . w v |\nw  Mobility=1\nv  Mobility=2") == "w moves 2,0; v moves 3,0");
  CHECK(Plan("| K . f w |\nf  Mobility=1 StatusEffects=Freeze:0:2\nw  Mobility=1") == "");
  CHECK(Plan("| A . w |\nw  Mobility=2") == "");
  CHECK(Plan("| K . W |\nW  Mobility=2") == "");
}

TEST_CASE("leapers leap only where that brings them nearer, and not when silenced") {
  const std::string dash = "\n  dash  CasterMovesToTarget=true Range=2 MinRange=2 Type=Support\n";
  CHECK(Plan("| K . . . d |\nd" + dash) == "d casts dash 2,0");
  CHECK(Plan("| K . . . d |\nd  StatusEffects=Silence:0:2" + dash) == "");
  CHECK(Plan("| K . # . d |\nd" + dash) == "");
  CHECK(Plan("| K . . . d . w |\nd  StatusEffects=Silence:0:2" + dash + "w  Mobility=2") == "w moves 5,0");
}

TEST_CASE("kamikazes go for the energy and light their fuse once") {
  const std::string board = R"(b is p2_td_kamikaze_1
| K . . . b |
| . . . . . |
| . . . ~ . |
map EnergySpawnLocations=3,2
b  Mobility=2
  blast  SelfTarget=true Delay=1 DestroysEnergyTiles=true KillsCasterOnImpact=true
)";
  CHECK(Plan(board) == "b moves 4,2; b casts blast 4,2");
  // Either a countdown on b or its blast among the pending spells means that the fuse burns: b
  // still walks, but casts no second blast.
  CHECK(Plan(board + "b  StatusEffects=KamikazeCountdown:1:2") == "b moves 4,2");
  CHECK(Plan(board + "state PendingDelayedSpells=b:blast:4,0:1:4,0") == "b moves 4,2");
  CHECK(Plan(board + "b  Position=3,2") == "b casts blast 3,2");
}

TEST_CASE("kamikazes light one fuse a turn, since two that explode at once live on") {
  const std::string board = R"(b is p2_td_kamikaze_1
c is p2_td_kamikaze_2
| K b c |
b  Mobility=1
  blast  SelfTarget=true Delay=1 DestroysEnergyTiles=true KillsCasterOnImpact=true
c  Mobility=1
  blast  SelfTarget=true Delay=1 DestroysEnergyTiles=true KillsCasterOnImpact=true
)";
  CHECK(Plan(board) == "b moves 0,0; b casts blast 0,0; c moves 1,0");
  CHECK(Plan(board + "b  StatusEffects=KamikazeCountdown:1:2") == "b moves 0,0; c moves 1,0; c casts blast 1,0");
}

TEST_CASE("archers stand where nobody comes and nothing lands, and shoot from there") {
  const std::string archer = "a is p2_td_archer_1\n";
  const std::string bow = "\na  Mobility=1\n  arrow  Range=3 MinRange=1\n";
  // On 4,0 the king is out of the arrow's range of 3, and a still prefers that tile to shooting
  // from 3,0. A king's spell aimed at 4,0, even one without damage, makes a stay and shoot
  // instead.
  CHECK(Plan(archer + "| K . . a . |" + bow) == "a moves 4,0");
  CHECK(Plan(archer + "| K . . a # |" + bow) == "a casts arrow 0,0");
  CHECK(Plan(archer + "| K . . a . |" + bow + "K\n  shot  Range=9\nK casts shot 4,0") == "a casts arrow 0,0");
  CHECK(Plan(archer + "| K . . a . |" + bow + "K\n  smoke  Range=9 NoDamage=true\nK casts smoke 4,0") ==
        "a casts arrow 0,0");
  // The king is ordered to 4,0, so a goes the other way. It aims at 0,0, where the king stands
  // before the orders are carried out.
  CHECK(Plan(archer + "| K . . a . |" + bow + "K  Mobility=9\nK moves 4,0") == "a moves 2,0; a casts arrow 0,0");
  CHECK(Plan(archer + "| K . . a . |" + bow + "K  StatusEffects=Invisibility:0:2") == "a casts arrow 0,0");
}

TEST_CASE("attackers spread over the defenders, then around the king") {
  // Both ranges are exact, counted in steps along rows and columns. A is 2 from b and 3 from c;
  // once b has taken it, c aims at 1,1, also 3 away and diagonal to the king.
  CHECK(Plan(R"(| K . A . . . |
| . . . . . . |
| # . b c . . |
b  StatusEffects=Freeze:0:2
  shot  Range=2 MinRange=2
c  StatusEffects=Freeze:0:2
  shot  Range=3 MinRange=3)") == "b casts shot 2,0; c casts shot 1,1");
}

TEST_CASE("swappers trade places with who is nearest to the king, everybody once") {
  // s aims at 2,0, where w will stand after its move, not at 3,0. Both have then traded, and t
  // finds no partner.
  CHECK(Plan(R"(| K . . w . . s t |
w  Mobility=1
s  StatusEffects=Freeze:0:2
  swap  Type=Swap Range=9
t  StatusEffects=Freeze:0:2
  swap  Type=Swap Range=9)") == "w moves 2,0; s casts swap 2,0");
}

TEST_CASE("hooks are thrown at a king in line, else at the nearest defender, else towards the king") {
  const std::string name = "h is p2_td_jiraya_1\n";
  const std::string hook = "\nh\n  hook  Type=Displacement Shape=Line AreaHeight=3 Range=1";
  // Three tiles down from 2,1 reach the king on 2,3, which counts for more than A right beside h.
  CHECK(Plan(name + "| . A h . |\n| . . . . |\n| . . . . |\n| . . K . |" + hook) == "h casts hook 2,1");
  CHECK(Plan(name + "| B . h A |\n| . . . . |\n| K . . . |" + hook) == "h casts hook 1,0");
  CHECK(Plan(name + "| . . h . |\n| . . . . |\n| K . . . |" + hook) == "h casts hook 2,1");
}

TEST_CASE("pawns that would end on one tile: the slowest keeps it, the others step aside") {
  const std::string board = R"(a is p2_td_archer_1
b is p2_td_kamikaze_2
| K . a b . |
map EnergySpawnLocations=3,0
a  Mobility=1
b  Mobility=2 StatusEffects=KamikazeCountdown:1:2
  blast  SelfTarget=true Delay=1 DestroysEnergyTiles=true KillsCasterOnImpact=true
)";
  // a has the lower Mobility, so it gets 3,0, and b has to leave the tile it stands on.
  CHECK(Plan(board) == "a moves 3,0; b moves 1,0");
  CHECK(Plan(board + "a  Mobility=3") == "a moves 4,0");
  CHECK(Plan(board + "a  Mobility=3\nb  Mobility=1\nmap Width=4") == "");
  // Two step back, and the last one has nowhere to go.
  CHECK(Plan("a is p2_td_archer_1\nb is p2_td_archer_2\nc is p2_td_archer_3\n| K . a b c |\n"
             "a  Mobility=1\nb  Mobility=1\nc  Mobility=1") == "a moves 3,0; b moves 2,0");
}
