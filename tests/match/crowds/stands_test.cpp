/*
 * Tests the stands around the arena: how seats are read from the names of children, how a seeded
 * crowd fills them, and how creatures and spectators show emotes. SomeStands adds the seats before
 * the first frame, and its helpers look through the world for creatures by seat and for bubbles by
 * picture. Crowd and spectators share the same seats, so most tests fill the crowd first, then
 * seat people and count both. The last tests check the numbers that decide how full the arena is.
 */
#include "base/json.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/assets/template.h"
#include "engine/text/text.h"
#include "match/board/table.h"
#include "match/crowds/arena/arena_crowd.h"
#include "match/crowds/stands/ridoz_spectateur_manager.h"

using namespace match;
using doctest::Approx, engine::SkeletonGraphic;

namespace {

struct SomeStands {
  engine::World world;
  RidozSpectateurManager* stands;

  explicit SomeStands(int seats, std::initializer_list<std::string_view> more = {}) {
    SetUpMatchAssets();
    stands = engine::Spawn<RidozSpectateurManager>("crowds/stands");
    for (int seat = 0; seat < seats; ++seat)
      stands->object().AddChild("5_se").transform().SetLocalPosition({static_cast<float>(seat), 0, 0});
    for (std::string_view name : more) stands->object().AddChild(name);
  }
  void Run(double seconds) {
    for (; seconds > 0.001; seconds -= 0.05) world.RunFrame(0.05);
  }
  // By seat: what each creature plays.
  std::map<int, std::string> Creatures() {
    std::map<int, std::string> all;
    for (auto* one : world.All<ArenaSeatIdentifier>())
      REQUIRE(all.emplace(one->SeatIndex, one->object().Get<SkeletonGraphic>()->Animation()).second);
    return all;
  }
  int Bubbles(std::string_view picture = "emote_") {
    int count = 0;
    for (auto* bubble : world.All<EmoteAttachmentController>())
      for (const engine::Slot& slot : bubble->object().Get<SkeletonGraphic>()->Pose()->Slots())
        count += slot.attachment && slot.attachment->name.starts_with(picture);
    return count;
  }
  void Seat(std::vector<ArenaSeatOccupant> occupants) { stands->SetSeatOccupants(occupants); }
};

}  // namespace

TEST_CASE("badly named seats take no number, and mirrored ones keep their bubble readable") {
  base::LogCapture log;
  SomeStands arena(0, {"seat", "x_n", "3_up", "-7_S_more"});
  // Only the last name is a seat: the direction is read in any case and the word after it does not
  // matter. The rejected ones before it leave no gap, so it has number 0.
  REQUIRE(arena.stands->SeatCount() == 1);
  CHECK(log.Has("Skipping child 'x_n' — expected format 'sortingOrder_direction'"));
  CHECK(log.Has("Unknown direction 'up' on slot '3_up', skipping"));
  CHECK(arena.stands->SeatDirection(0) == "s");
  CHECK(arena.stands->SeatSortingOrder(0) == -7);
  CHECK_FALSE(arena.stands->TryGetSeatPosition(1));

  // More creatures than seats fill the seats there are; a negative number below empties them.
  arena.stands->ApplyCrowdFill(1000, 1);
  CHECK(arena.Creatures().at(0).ends_with("_e_idle"));
  // The creature is mirrored by a negative scale. The bubble has to undo this, so its x axis still
  // points to the right.
  CHECK(arena.world.Find<ArenaSeatIdentifier>()->transform().Scale().x < 0);
  CHECK(arena.world.Find<EmoteAttachmentController>()->transform().ToWorld(Vec3{1, 0, 0}).x > 0);
  arena.stands->ApplyCrowdFill(-3, 1);
  CHECK(arena.Creatures().empty());
}

TEST_CASE("a seed gives everybody the same crowd, whoever sat there before") {
  auto crowdOf = [](int seed, bool hasStarted) {
    SomeStands arena(40);
    // Frames before the filling give the stands time to start; the crowd must not depend on it.
    if (hasStarted) arena.Run(0.1);
    arena.stands->ApplyCrowdFill(30, seed);
    arena.Run(0.1);
    return arena.Creatures();
  };
  CHECK(crowdOf(7, false).size() == 30);
  CHECK(crowdOf(7, false) == crowdOf(7, true));
  CHECK(crowdOf(7, false) != crowdOf(8, false));
}

TEST_CASE("a spectator becomes the creature whose seat he takes, and the crowd moves up") {
  SomeStands arena(10);
  arena.stands->ApplyCrowdFill(4, 3);
  auto before = arena.Creatures();
  int seat = before.begin()->first;
  CHECK_FALSE(arena.stands->TryGetSeatRidoz(seat));

  // Seats -1 and 10 lie outside 0 to 9 and are ignored. Bob and Ann want the same seat, and the
  // later one gets it. The creature that sat there moves on, which makes four of the crowd and one
  // spectator.
  arena.Seat({{-1}, {10}, {seat, "1", "Bob"}, {seat, "2", "<b>Ann"}});
  CHECK(arena.Creatures().size() == 5);
  CHECK(arena.Creatures().at(seat) == before.at(seat));
  CHECK(arena.stands->TryGetSeatRidoz(seat)->Name() == "Spectateur_<b>Ann");
  CHECK(arena.world.Find<engine::Text>()->text == "<b>Ann");
  // A name is written by a player, so its tags must appear as plain text.
  CHECK_FALSE(arena.world.Find<engine::Text>()->rich);

  arena.Seat({});
  CHECK(arena.Creatures().size() == 4);
  CHECK_FALSE(arena.stands->IsSeatTaken(seat));
  CHECK_FALSE(arena.world.Find<engine::Text>());
}

TEST_CASE("as many cheer or mourn as the outcome deserves") {
  SomeStands arena(20);
  auto bubblesAfter = [&](int crowd, auto react, std::string_view picture = "emote_") {
    arena.stands->ApplyCrowdFill(crowd, 1);
    react();
    arena.Run(1.3);
    int bubbles = arena.Bubbles(picture);
    // After 1.3 + 3.5 seconds the bubbles have to be gone, or they would be counted for the next
    // reaction.
    arena.Run(3.5);
    CHECK(arena.Bubbles() == 0);
    return bubbles;
  };
  // The share is multiplied by four creatures and rounded, halves to the even number: 2.5 gives 2
  // and 3.5 gives 4. At least one cheers, and a share above 1 counts as 1.
  for (auto [share, happy] : {std::pair{0.0f, 1}, {0.625f, 2}, {0.875f, 4}, {3.0f, 4}})
    CHECK(bubblesAfter(4, [&] { arena.stands->Cheer(share); }) == happy);
  // Of 20 creatures, 3 / 4 gives 15. With nothing left of 4 a tenth still mourns, 2, and without a
  // limit it is half, 10.
  for (auto [left, limit, sad] : {std::tuple{0, 0, 10}, {0, 4, 2}, {3, 4, 15}})
    CHECK(bubblesAfter(
              20, [&] { arena.stands->Mourn(left, limit); }, "emote_14") == sad);
  CHECK(bubblesAfter(0, [&] { arena.stands->Cheer(1); }) == 0);
}

TEST_CASE("the crowd grows impatient until the player moves; spectators go on with their emotes") {
  SomeStands arena(6);
  arena.stands->ApplyCrowdFill(5, 1);
  arena.Seat({{2, "1", "Ann"}});
  arena.stands->SetSeatInteractable(2, true);
  arena.stands->StartIdling();
  arena.Run(7.9);
  CHECK(arena.Bubbles() == 0);
  // Only seat 2 has a spectator, so one of the two emotes shows.
  for (int seat : {1, 2}) arena.stands->emotes().PlaySeatEmote(seat, "13");
  arena.Run(1);
  CHECK(arena.Bubbles("emote_13") == 1);
  CHECK(arena.Bubbles("emote_15") > 0);
  arena.stands->StopIdling();
  arena.Run(0.1);
  // The impatient bubbles vanish at once, but the spectator's emote plays on.
  CHECK(arena.Bubbles() == 1);
  arena.Run(12);
  CHECK(arena.Bubbles() == 0);
  CHECK(arena.Bubbles("bouton_emotes") == 1);  // the player can say more
}

TEST_CASE("the stands fill with a tournament's prestige and progress") {
  // The three brackets get the same number of rounds, so only the stage decides which rule
  // applies.
  auto lobbyOf = [](std::string stage, int round, int rounds, int prestige = 0) {
    return net::TournamentLobbyInfo{.match = {.stage = stage, .round = round},
                                    .upperRounds = rounds,
                                    .lowerRounds = rounds,
                                    .swissRounds = rounds,
                                    .prestige = prestige};
  };
  struct Case {
    const char* stage;
    int round, rounds;
    float progress;
  };
  // A stage only has to begin with "final" to count as full progress. Upper round 2 of 4 is
  // halfway, 0.5, and a bracket with zero rounds still gives a usable value.
  for (Case one : {Case{"final2", 1, 3, 1},
                   {"upper", 2, 4, 0.5f},
                   {"upper", 1, 0, 1},
                   {"lower", 1, 0, 0.5f},
                   {"lower", 2, 4, 0.45f},
                   {"swiss", 1, 1, 1},
                   {"swiss", 2, 5, 0.25f},
                   {"group", 5, 0, 0.3f},
                   {"", 2, 2, 0}}) {
    auto lobby = lobbyOf(one.stage, one.round, one.rounds);
    CHECK_MESSAGE(ArenaCrowd::Progression(&lobby) == Approx(one.progress), one.stage);
  }

  // The seed is the 32-bit FNV-1a hash, so equal ids give equal crowds on each machine.
  CHECK(static_cast<std::uint32_t>(ArenaCrowd::Seed("a")) == 0xE40C292C);
  // One step with 0xE9, the code of the character, and not two steps with its UTF-8 bytes.
  CHECK(static_cast<std::uint32_t>(ArenaCrowd::Seed("é")) == (2166136261u ^ 0xE9) * 16777619u);
  float luck = ArenaCrowd::Rand01("game");
  auto final = lobbyOf("final", 1, 3, 9), half = lobbyOf("upper", 2, 4, 3);
  // The ratio is a base from prestige and progress plus a little luck drawn from the game's id.
  CHECK(ArenaCrowd::FillRatio(nullptr, "game") == Approx(0.09 + 0.12 * luck));
  CHECK(ArenaCrowd::FillRatio(&final, "game") == Approx(0.79 + 0.06 * luck));
  CHECK(ArenaCrowd::FillRatio(&half, "game") == Approx(0.3646 + 0.12 * luck).epsilon(0.001));
  // Between 0.79 and 0.85 of two seats is more than one and a half, but the result is rounded
  // down.
  CHECK(ArenaCrowd::SeatsToFill(&final, "game", 2) == 1);
}

TEST_CASE("the arena is the duel's board in other surroundings") {
  SetUpMatchAssets();
  auto rulesOf = [](base::Name id) { return base::WriteJson(content::Get().FindMap(id)->ToMapDefinition()); };
  std::string arena = rulesOf("Map_Arena"), duel = rulesOf("Map_1v1");
  // Compared from the width onwards, since what is written before it may differ between the maps.
  CHECK(arena.substr(arena.find("\"Width\"")) == duel.substr(duel.find("\"Width\"")));
}
