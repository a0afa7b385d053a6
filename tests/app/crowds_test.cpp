// The stands and the meadow in the running game.
#include "app/puzzles/at_puzzles.h"
#include "base/text.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/crowds/arena/arena_spectator_seats.h"
#include "match/crowds/meadow/prairie_animal_choir.h"
#include "match/end/match_end_screen.h"
#include "match/orchestration/game_manager.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/social/profile_channel.h"
#include "net/wire/achievement_records.h"
#include "running_game.h"

namespace {

using engine::SkeletonGraphic, match::PrairieAnimalChoir, match::RidozSpectateurManager;

// Bob plays a tournament game; Ann and Cleo watch.
struct InTheStands : RunningGame {
  app::OtherPlayer &bob = standIn.AddPlayer("Bob"), &cleo = standIn.AddPlayer("Cleo");
  std::string seats, emotes, refusals;  // what Bob sees, and what Cleo is told

  InTheStands() {
    step = 0.1;
    bob.network.spectating.OnSpectatorSeats.Connect([this](const std::vector<net::ArenaSeatOccupant>& all) {
      // A caster's name gets an asterisk, so Ann as a watcher and Cleo as a caster read "Ann
      // Cleo*".
      seats = base::Join(all, " ", [](const auto& one) { return one.Pseudo + (one.IsCaster ? "*" : ""); });
    });
    bob.network.spectating.OnSpectatorEmote.Connect([this](int, const net::Text& id) { emotes += *id + " "; });
    cleo.network.spectating.OnSpectatorSeatRefused.Connect([this](const net::Text& why) { refusals += *why + " "; });

    std::string id = standIn.Command("tournament cup");
    // Sent in this order as "tournament-enter <id> Bob", "tournament-start <id>" and
    // "tournament-advance <id> 1 Bob".
    for (std::string command : {"enter " + id + " Bob", "start " + id, "advance " + id + " 1 Bob"})
      standIn.Command("tournament-" + command);
    bob.network.tournaments.TournamentLobby(id, "U2-1", "ready");
    bob.network.tournaments.TournamentLobby(id, "U2-2", "ready");
    // Bob acts by himself only until his game has reached Preparation. Afterwards he is stopped,
    // so that the match moves on only when a test wants it to.
    bob.playsByItself = true;
    bob.watchesTurns = false;
    RunUntil([&] { return bob.isPlaying && bob.state->Phase == core::GamePhase::Preparation; });
    bob.playsByItself = false;

    match::GameManager::Instance().Choose(match::GameMode::Online);
    engine::LoadScene("Game");
    Run(0.5);
    // Ann is sent to watch once the Game scene has been loaded and has run for a moment. The log
    // line then tells that the stands are there, and only after it may a test look for creatures.
    standIn.Command("watch Ann Bob");
    RunUntil([&] { return logged.Has("[Arena] Tribunes : "); }, 60);
    Run(0.5);
  }
  RidozSpectateurManager& stands() { return *world().Find<RidozSpectateurManager>(); }
  std::string PixelOf(const match::ArenaSeatIdentifier& creature) {
    const engine::Camera& camera = *engine::Camera::Main(world());
    // The camera counts y from the bottom, while the click of a script counts it from the top:
    // with a target 720 high, y = 200 becomes 520. Poke below hands the camera's point to Click
    // unturned.
    base::Vec2 pixel = camera.WorldToScreen(creature.object().Get<engine::BoxCollider>()->WorldBounds().Center());
    return base::Format("{0},{1}", static_cast<int>(pixel.x), static_cast<int>(camera.TargetSize().y - pixel.y));
  }
  // The one nearest to the middle of a stand, which no panel covers.
  match::ArenaSeatIdentifier& SomeCreature() {
    // The absolute x folds the left and the right stand onto each other, with their middles at x =
    // -8 and x = 8, y = 3. A creature at (-6, 3) gives hypot(-2, 0) = 2, the same as one at (6,
    // 3).
    return *std::ranges::min(world().All<match::ArenaSeatIdentifier>(), {}, [](const auto* one) {
      base::Vec3 place = one->transform().Position();
      return std::hypot(std::abs(place.x) - 8, place.y - 3);
    });
  }
  // Waits after each request, so that the refusals are gathered in the order of the requests.
  void CleoAsksFor(int seat) {
    cleo.network.spectating.SendSpectatorSeat(seat);
    Run(0.3);
  }
};

struct BeforeTheCrowd : AtPuzzles {
  // Counts slots of the bubbles that show the picture, not spectators. A slot without an
  // attachment counts as nothing.
  int Saying(std::string_view picture) {
    int count = 0;
    for (auto* bubble : The<RidozSpectateurManager>().object().AllInChildren<match::EmoteAttachmentController>())
      for (const engine::Slot& slot : bubble->object().Get<SkeletonGraphic>()->Pose()->Slots())
        count += slot.attachment && slot.attachment->name == picture;
    return count;
  }
};

// Ann is in a duel, and plays with the animals instead.
struct InTheMeadow : AtMouse<RunningGame> {
  using State = PrairieAnimalChoir::State;
  app::OtherPlayer& bob = standIn.AddPlayer("Bob");

  // Both players join, and the constructor returns only when the duel is online and has its action
  // server. Tests can therefore use the choir at once.
  explicit InTheMeadow(bool isPhone) : AtMouse(Start{.scene = "Game", .isPhone = isPhone}) {
    bob.network.match.JoinGame();
    network().match.JoinGame();
    RunUntil([] { return Match().IsOnlineDuel() && Match().actionServer; });
    Run(2);
  }
  PrairieAnimalChoir& choir() { return *world().Find<PrairieAnimalChoir>(); }
  std::vector<SkeletonGraphic*> Animals() { return choir().object().AllInChildren<SkeletonGraphic>(); }
  // Clicks the middle of what is drawn of the animal, so a panel lying over that point would catch
  // the click instead.
  void Poke(SkeletonGraphic* animal) {
    Click(engine::Camera::Main(world())->WorldToScreen(animal->WorldBounds().Center()));
  }
  // Writes down the song by watching which animal runs faster than normal. Sampled once a step, a
  // held note is seen many times; comparing with the last entry makes A A B B A into A B A. If the
  // choir isn't singing after the first second, the song is empty.
  std::vector<SkeletonGraphic*> Listen() {
    std::vector<SkeletonGraphic*> song;
    for (Run(1); choir().CurrentState() == State::Singing; Run(step))
      for (SkeletonGraphic* animal : Animals())
        if (animal->timeScale > 1 && (song.empty() || song.back() != animal)) song.push_back(animal);
    return song;
  }
};

}  // namespace

TEST_CASE_FIXTURE(InTheStands, "a spectator takes a seat in the arena and sends emotes from it") {
  CHECK(Shows("CHOISIS TA PLACE"));
  // Seat and pixel are noted before the click, because the same spot is clicked again once Ann
  // sits there.
  int seat = SomeCreature().SeatIndex;
  std::string place = PixelOf(SomeCreature());
  Do("click " + place + "; wait 0.3");
  CHECK(seats == "Ann");
  REQUIRE(stands().IsSeatTaken(seat));
  CHECK_FALSE(Shows("CHOISIS TA PLACE"));

  // On her own seat the same click opens the emote wheel instead of asking for a place.
  Do("click " + place + "; wait 0.5");
  CHECK(world().Find<match::RidozManager>()->EmoteWheelOpen());
  // Both are sent, but only "0" may reach Bob; "16" has to be dropped on the way.
  for (const char* id : {"0", "16"}) {
    match::ArenaSpectatorSeats::Instance().SendEmote(id);
    Run(0.5);
  }
  CHECK(emotes == "0 ");
  auto isSaying = [&] {
    return stands().TryGetSeatRidoz(seat)->Get<SkeletonGraphic>()->Animation().ends_with("_emote");
  };
  CHECK(isSaying());

  standIn.Command("end Bob win");  // the watchers may still see its last turn
  Run(4);
  // The first emote must have run out, or the check after the next one would be met by the old
  // animation.
  REQUIRE_FALSE(isSaying());
  // Bob's match is over by now, and a seated watcher can still show an emote.
  match::ArenaSpectatorSeats::Instance().SendEmote("0");
  Run(0.5);
  CHECK(isSaying());

  engine::LoadScene("MainMenu");
  Run(0.5);
  // The singleton is asked again in the menu: nothing made for the arena may still hang below its
  // object.
  CHECK(match::ArenaSpectatorSeats::Instance().object().ChildCount() == 0);
}

TEST_CASE_FIXTURE(InTheStands, "each watcher has one seat, until he leaves") {
  standIn.Command("watch Cleo Bob caster");
  network().spectating.SendSpectatorSeat(3);
  Run(0.3);
  // Sent before Cleo has a seat. That emotes is still empty further down proves that Bob never
  // heard it.
  cleo.network.spectating.SendSpectatorEmote("0");
  // Seat 3 is Ann's (seatTaken), -1 doesn't exist (invalidSeat), 4 is granted without a word, and
  // 5 comes when she already sits on 4 (alreadySeated). Four requests thus leave three refusals.
  for (int seat : {3, -1, 4, 5}) CleoAsksFor(seat);
  CHECK(refusals == "seatTaken invalidSeat alreadySeated ");
  CHECK(seats == "Ann Cleo*");
  CHECK(Shows("Cleo"));

  // Ann, already on 3, asks for Cleo's seat. The seats stay as they are, and she gets no message
  // about it on her screen.
  network().spectating.SendSpectatorSeat(4);
  cleo.network.spectating.SendSpectatorEmote("13");  // not hers
  Run(0.3);
  CHECK(emotes.empty());
  CHECK_FALSE(Shows("Place indisponible"));

  // Leaving the match has to free the seat as well, without a request of its own.
  cleo.network.spectating.LeaveSpectate();
  Run(0.3);
  CHECK(seats == "Ann");
  CHECK_FALSE(stands().IsSeatTaken(4));
}

TEST_CASE_FIXTURE(BeforeTheCrowd, "the crowd of a puzzle grows impatient, cheers its solution and mourns a failure") {
  constexpr std::string_view ticTac = "emote_15", rip = "emote_14";
  hub().LoadPuzzleKillTheKing();
  Do("wait 0.3; click Level1; click SolveLevel");
  WaitForBoard();
  // These pointers belong to the scene of the first attempt; the cheering is counted on them
  // before the level is replayed.
  auto crowd = world().All<match::ArenaSeatIdentifier>();
  REQUIRE(crowd.size() == 11);
  RunUntil([&] { return Saying(ticTac) > 0; }, 10);

  auto cheering = [&crowd] {
    return std::ranges::count_if(crowd, [](const match::ArenaSeatIdentifier* one) {
      return one->object().Get<SkeletonGraphic>()->Animation().ends_with("_emote");
    });
  };
  Solve();
  // The impatience has to end with the solution itself, before any more time has run.
  CHECK(Saying(ticTac) == 0);
  RunUntil([&] { return cheering() > 0; });
  // At least 10 of the 11 spectators, so one may be between two animations.
  CHECK(cheering() >= 10);  // for three stars

  RunUntil(&match::MatchEndScreen::IntroDone);
  // The same level is opened again and left unsolved, which is the failure that the crowd has to
  // mourn.
  Do("wait 3; click replayButton; wait 0.5; click CurrentLevel; click SolveLevel; wait 0.3");
  DoNothingUntil([&] { return logged.Has("Puzzle failed!"); });
  RunUntil([&] { return Saying(rip) > 0; }, 2);
}

TEST_CASE("who repeats the song of the meadow in a duel earns its secret") {
  bool isPhone = false;
  SUBCASE("on a desktop") {}
  SUBCASE("on a phone") { isPhone = true; }
  // Built only after the subcases, since doctest runs the whole case once for each of them and the
  // layout is fixed at the start.
  InTheMeadow game(isPhone);
  std::string unlocked;
  // Connected before the first poke, so that an unlock can't pass unheard.
  game.network().profiles.OnAchievementsUnlocked.Connect([&](const std::vector<net::AchievementUnlock>& unlocks) {
    for (const net::AchievementUnlock& unlock : unlocks) unlocked += unlock.id;
  });

  // Any of them may be asked for, so no panel may cover one.
  for (SkeletonGraphic* animal : game.Animals()) {
    CAPTURE(animal->object().Parent()->Name());
    game.Poke(animal);
    // A raised time scale shows that the click reached the animal. The choir is then stopped, so
    // that these trial pokes don't run into the ones that follow.
    CHECK(animal->timeScale > 1);
    game.choir().StopChoir();
  }
  // After four pokes on one animal the choir is expected to sing its five notes, which are then
  // poked in the order heard.
  for (int poke = 0; poke < 4; ++poke) game.Poke(game.Animals()[0]);
  std::vector<SkeletonGraphic*> song = game.Listen();
  REQUIRE(song.size() == 5);
  for (SkeletonGraphic* note : song) game.Poke(note);
  game.RunUntil([&] { return !unlocked.empty(); }, 5);
  CHECK(unlocked == PrairieAnimalChoir::AchievementId);
}
