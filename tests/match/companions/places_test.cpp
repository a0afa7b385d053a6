/*
 * Checks which mascot and boat each player gets, where they stand, in which order they are drawn
 * and how they answer clicks and messages. Most tests resume a match in an Opening, change the
 * map, the players or the figure, and then read the skeleton, the animation or the sorting order
 * from the scene's objects. The last one starts a tower-defence match from server messages, where
 * the opponents' mascots stand on the map itself.
 */
#include "content/catalogues.h"
#include "core/model/multiboard_state.h"
#include "engine/graphics/box_collider.h"
#include "match/board/ground/map_manager.h"
#include "match/intro/opening.h"
#include "match/orchestration/tower_defence/versus_flow.h"

using namespace match;
using engine::SkeletonGraphic;

namespace {

std::string SkeletonOf(engine::Part figure) { return figure->InChildren<SkeletonGraphic>()->skeleton->Path(); }
int OrderOf(engine::Part figure) { return figure->InChildren<engine::Graphic>()->sortingOrder; }

}  // namespace

TEST_CASE("who has chosen nothing gets the first mascot and the first boat") {
  Opening scene;
  scene.Resume(1);
  CHECK(scene.game->OpponentRidozId + " " + scene.game->LocalBoatId == "classic radeau");
  CHECK(Opening::Playing(scene.mascots().ActiveLocalRidozZone()->Find("BackVortex")) == "spell_violet_fxvortex_front");
  scene.mascots().SwapLocalRidoz("seediow");
  CHECK(SkeletonOf(scene.Mascot(true)) == "figures/mascot_seediow");
  // The swap also changes the vortex of the zone, not only the figure.
  CHECK(Opening::Playing(scene.mascots().ActiveLocalRidozZone()) == "idle_green_fxvortex_down");
  // The mascot that was replaced must be gone, or three would be counted.
  CHECK(scene.world.All<Mascot>().size() == 2);
}

TEST_CASE("mascots and boats follow a map with other places and orders") {
  Opening scene;
  scene.Resume(1);
  Object& usual = *scene.mascots().ActiveLocalRidozZone();
  // A second zone for the desert, built by hand: loading a map with that environment must move the
  // own mascot to this anchor.
  Object& oasis = scene.mascots().object().AddChild("Oasis");
  auto& record = oasis.Add<EnvironmentRidozZone>();
  record.environment = content::MapEnvironment::Desert;
  record.localAnchor = oasis.AddChild("Anchor");
  scene.mascots().environmentZones.emplace_back(record);

  const content::MapData& prairie = *content::Get().FindMap("Map_1v1");
  content::MapData desert = prairie;
  desert.environment = content::MapEnvironment::Desert;
  desert.localRidozZonePosition = {3, 4};
  desert.overrideBoatSortingOrder = true;
  desert.localBoatSortingOrder = 120;
  // Loading the same map again must change nothing, such as adding an offset or an order twice.
  for (int twice = 0; twice < 2; ++twice) {
    scene.game->mapManager->LoadMap(desert);
    CHECK(scene.Mascot(true).transform().Position() == Vec3(3, 4));
    CHECK(OrderOf(scene.Mascot(true)) == 20);
    // The bubble is drawn ten above its mascot, so that the figure never hides it.
    CHECK(OrderOf(scene.Mascot(true).Find("parentEmoteTransform")) == 30);
    CHECK_FALSE(usual.IsActive());
    CHECK(scene.Mascot(false).IsActive());
    CHECK(OrderOf(scene.boats().localBoatAnchor) == 120);
  }
  scene.game->mapManager->LoadMap(prairie);
  // The way back matters too: the mascot returns below its usual zone, and the desert's is
  // switched off.
  CHECK(scene.Mascot(true).IsInside(usual));
  CHECK(usual.IsActive());
  CHECK_FALSE(oasis.IsActive());
}

TEST_CASE("on no map a click on a tile is one on the own mascot") {
  Opening scene;
  scene.Resume(1);
  MapManager& ground = *scene.game->mapManager;
  for (const content::MapData& map : content::Get().maps) {
    ground.LoadMap(map);
    const auto& mascot = *scene.Mascot(true).Get<engine::BoxCollider>();
    // Tiles are counted row by row: on a map eight wide, tile 10 is column 2 of row 1. The
    // mascot's collider must contain the position of none of them, or it would take clicks meant
    // for the ground.
    for (int tile = 0; tile < map.width * map.height; ++tile)
      CHECK_FALSE(mascot.Contains(ground.GetTileWorldPosition(tile % map.width, tile / map.width)));
  }
}

TEST_CASE("the own boat answers a click once in ten seconds, and tells the others") {
  Opening scene;
  scene.Resume(1);
  Object& boat = *scene.boats().localBoatAnchor->Child(0);
  scene.boats().PlayArrive(true);
  // A click during the arrival is not answered and does not start the ten seconds either.
  scene.Click(scene.PixelOf(boat));
  CHECK(Opening::Playing(boat) == "north_arrive");
  // The clicks fall at 3.4, 6.8, 10.2 and 13.6 seconds. The first is answered, the next two come
  // 3.4 and 6.8 seconds after it, and the last comes 10.2 seconds after it and is answered again.
  for (int expected : {1, 1, 1, 2}) {
    scene.Run(3.4f);
    scene.Click(scene.PixelOf(boat));
    CHECK(scene.Sent("__boatSpecial") == expected);
  }
  CHECK(Opening::Playing(boat) == "north_special");
}

TEST_CASE("each opponent has a boat, in the order of the seats") {
  Opening scene;
  // Put in front and in the wrong order on purpose, so that the place in the list can't pass for
  // the seat: "last" still gets the third anchor.
  scene.state.Players.insert(scene.state.Players.begin(),
                             {{.Id = "last", .SlotIndex = 3}, {.Id = "third", .SlotIndex = 2}});
  scene.Resume(1);
  BoatManager& boats = scene.boats();
  REQUIRE(boats.OpponentBoatCount() == 3);
  CHECK(boats.GetBoatAnchorForPlayer("last")->Name() == "OpponentBoatAnchor_3");
  // An unknown player falls back to the first opponent's anchor instead of null.
  CHECK(boats.GetBoatAnchorForPlayer("stranger") == boats.opponentBoatAnchor.Get());
  CHECK(boats.GetBoatAnchorForPlayer("me") == boats.localBoatAnchor.Get());

  // Messages that only resemble a special, or carry a useless number, leave the boat idle.
  for (auto id : {"__boatSpecials", "__boatClick:-1", "__boatClick:", "__boatClick:0"}) scene.HearEmote(id, "third");
  CHECK(Opening::Playing(boats.GetOpponentAnchor(1)) == "south_idle");
  scene.HearEmote("__boatSpecial", "third");
  CHECK(Opening::Playing(boats.GetOpponentAnchor(1)) == "south_special");
  CHECK(Opening::Playing(boats.GetOpponentAnchor(0)) == "south_idle");

  boats.RespawnForTrailer();
  // Counted after the respawn, so that anchors left over from before would show.
  CHECK(boats.opponentBoatAnchor->Parent()->ChildCount() == 3);
}

TEST_CASE("in tower-defence versus each opponent has a mascot to look at, to tease, and to see fade") {
  Opening scene;
  core::MultiboardGameState boards;
  boards.GameId = "g";
  boards.Players = {{.PlayerId = "me", .BoatId = "classic"},
                    {.PlayerId = "you", .DisplayName = "You", .RidozId = "rakiow", .BoatId = "royal"},
                    {.PlayerId = "they"}};
  // Each player needs a board in the map of boards; the same state serves for the three.
  for (const core::TDPlayerState& player : boards.Players) boards.Boards[player.PlayerId] = scene.state;
  scene.Say("tdMultiGameStart",
            R"("playerIds":["me","you","they"],"state":{},"multiboardState":)" + base::WriteJson(boards));
  scene.game->IsResumedGame = true;
  scene.Run(3);
  Object* stand = scene.game->mapManager->object().Find("TDMultiRidoz_you");
  REQUIRE(stand);
  Object& mascot = stand->InChildren<Mascot>()->object();
  CHECK(SkeletonOf(mascot) == "figures/mascot_rakiow");
  CHECK(OrderOf(scene.game->mapManager->object().Find("TDMultiRidoz_they")->InChildren<Mascot>()) == 120);
  // The usual place of a single opponent is empty here, since the mascots stand at TDMultiRidoz_
  // objects.
  CHECK_FALSE(scene.mascots().ActiveOpponentRidozZone()->IsActive());

  scene.HearEmote("10");
  scene.Click(scene.PixelOf(mascot));
  scene.Run(0.5f);
  CHECK(Opening::Bubble(mascot) == "emote_10");
  // The click before opened the wheel over the opponent's mascot, so slot 0, 90 pixels away,
  // teases him: the message names him as target, but the bubble shows over the own mascot.
  scene.Click(scene.PixelOf(mascot) + Vec2{0, 90});
  scene.Run(0.5f);
  CHECK(scene.Sent(R"("emoteId":"0","targetPlayerId":"you")") == 1);
  CHECK(Opening::Bubble(scene.Mascot(true)) == "emote_0");

  Vec2 button = scene.PixelOf(stand->Find("ViewBoardBtn"));
  scene.Click(button);
  CHECK(scene.game->viewedPlayerId == "you");
  // Looking at another board also borrows its owner's boat, and returning gives the own one back.
  CHECK(SkeletonOf(scene.boats().localBoatAnchor) == "figures/boat_royal");
  scene.game->versus().ReturnToOwnBoard();
  CHECK(SkeletonOf(scene.boats().localBoatAnchor) == "figures/boat_classic");

  // The elimination is written into the state first; the event then makes the scene read it.
  scene.game->MultiboardState.Edit().GetPlayerState("you")->IsEliminated = true;
  scene.game->OnTurnResolved.Raise();
  CHECK(mascot.InChildren<SkeletonGraphic>()->color.a == 0.4f);
  // The same button that worked above no longer leads to the board of an eliminated player.
  scene.Click(button);
  CHECK_FALSE(scene.game->IsSpectating());
}
