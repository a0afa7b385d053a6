// What is heard and told while a turn is played.

#include "base/log.h"
#include "engine/graphics/camera.h"
#include "engine/sound/audio_source.h"
#include "engine/ui/canvas.h"
#include "match/board/contents/energy_orbs.h"
#include "match/playback/cues/countdown_audio_manager.h"
#include "match/playback/duels/duel_animation_controller.h"
#include "match/playback/effects/aura_groups.h"
#include "match/playback/resolution_phase_feed.h"
#include "match/playback/surroundings.h"
#include "match/playback/theatre.h"
#include "ui/sound/sound_manager.h"

using namespace core;

namespace {

// Writes down what the interface hears.
struct Listener {
  // One transcript for all events. Tests compare it whole, so order and repetition count as much
  // as content.
  std::string told;
  // The feed's events belong to its class and outlive a listener, so each connection is kept to be
  // cut later.
  std::vector<base::Connection> connections;
  Listener() {
    using Feed = match::ResolutionPhaseFeed;
    auto listen = [this](auto& event, auto handler) { connections.push_back(event.Connect(handler)); };
    listen(Feed::PlanReady, [this](Feed::Phases phases) {
      told += "plan:";
      for (std::string_view phase : phases) told += " " + std::string(phase);
    });
    listen(Feed::PhaseStarted, [this](std::string_view phase, Feed::Chips chips) {
      // The number is how many chips the phase has; with none it is left out, so ", moves" means a
      // phase without chips.
      told += ", " + std::string(phase) + (chips.empty() ? "" : " " + std::to_string(chips.size()));
    });
    // Notes just the first key of a group, and relies on the group not being empty.
    listen(Feed::SpellsPlaying, [this](Feed::Keys keys) { told += " #" + std::to_string(keys.front()); });
    listen(Feed::Ended, [this] { told += ", end"; });
  }
  // The handlers hold a pointer to this listener. Left connected, they would write into a
  // destroyed object when the next turn is played.
  ~Listener() {
    for (base::Connection& connection : connections) connection.Disconnect();
  }
};

// Has a line for everything, and writes down who spoke.
struct Speaker : match::VoiceSpeaker {
  content::ChampionVoiceSO line;
  std::string said;
  // Gives everyone the same line, so the line can't tell who speaks. The champion and slot are
  // left in wanted for RequestVoice, which is right only while a request directly follows its own
  // Resolve.
  const content::ChampionVoiceSO* Resolve(base::Name, std::string_view champion, std::string_view slot) override {
    wanted = std::string(champion) + " " + std::string(slot);
    return &line;
  }
  // Accepts whatever is requested, so what is written down shows the choice made by the caller,
  // not one made here.
  bool RequestVoice(match::VoicePriority, const content::ChampionVoiceSO&, float) override {
    said += wanted + "; ";
    return true;
  }
  void ClearQueue() override {}
  std::string wanted;
};

// Adds up the energy that arrives and counts the floating texts apart from it, so a test can tell
// one text of 3 from three texts of 1.
struct Counter : match::EnergyCounter {
  int gained = 0, texts = 0;
  engine::Object* EnergyFlyTarget() override { return &object(); }
  void RegisterPendingEnergyOrbText(engine::Object&) override { ++texts; }
  void AnimateEnergyGain(int amount) override { gained += amount; }
};

}  // namespace

TEST_CASE("the interface is told of the phases that have something to show, and once of the end") {
  base::LogCapture silence;
  Theatre theatre;
  base::Name pawn = theatre.Place("narkuss", {2, 2}).Id;
  // Events for three phases: a move, then a displacement with two aura ticks, then energy. Phases
  // without events must not appear in the plan.
  TurnEvents events{
      At(1, MoveEvent{.PawnId = pawn, .From = {2, 2}, .To = {2, 3}, .Path = {{2, 2}, {2, 3}}, .Mobility = 3}),
      At(2, DisplacementEvent{.TargetPawnId = pawn, .From = {2, 3}, .To = {2, 4}}),  // no spell: no chip
      At(3, PassiveAuraTickEvent{.SourcePawnId = pawn, .SourceSpellId = "unknown"}),
      At(4, PassiveAuraTickEvent{.SourcePawnId = pawn, .SourceSpellId = "slow_aura"}),
      At(5, EnergyCollectedEvent{.PlayerId = "player1", .PawnId = pawn, .Position = {2, 4}, .Amount = 2})};
  theatre.Render();
  {
    // The inner block ends this listener before the next one is made, so that each transcript
    // holds one playback.
    Listener listener;
    theatre.Play(events);
    theatre.RunToEnd();
    // The number after "auras" counts chips, while each # is a group that starts to play. Here one
    // chip goes with two groups, so the two counts need not agree.
    CHECK(listener.told == "plan: moves auras energy, moves, auras 1 #1000000 #1000001, energy, end");
  }
  // Breaks off after 0.2 seconds, while the moves still play, once by stopping and once by
  // cancelling. The plan has been told in full, the auras and energy never start, and the end must
  // still come exactly once.
  for (bool isStopped : {true, false}) {
    Listener listener;
    theatre.Play(events);
    theatre.Run(0.2f);
    if (isStopped) theatre.player->StopAllAnimations();
    else theatre.player->RequestCancel();
    theatre.RunToEnd();
    CHECK(listener.told == "plan: moves auras energy, moves, end");
  }
  {
    Listener listener;
    theatre.Play(
        {At(1, StatusEffectAppliedEvent{.TargetPawnId = pawn, .SourceSpellId = "dagger", .SourcePawnId = pawn}),
         At(2, EnergyStealEvent{.SourcePawnId = pawn, .SpellId = "steal"})});
    theatre.Run(1);
    CHECK(listener.told == "plan: auras, auras 2 #1000000");  // the dagger waits for what it follows from
    theatre.RunToEnd();
    CHECK(listener.told == "plan: auras, auras 2 #1000000 #1000001, end");
  }
  Listener listener;
  // With announcements off the same events play to their end, but the listener must hear nothing,
  // not even the plan or the end.
  theatre.player->AnnouncesResolution = false;
  theatre.Play(events);
  theatre.RunToEnd();
  CHECK(listener.told == "");
}

TEST_CASE("lessons hold a turn at its phases") {
  base::LogCapture silence;
  Theatre theatre;
  // Being static, it can be used by the gate without a capture. It also outlives the test case,
  // hence the clearing.
  static std::string asked;
  asked.clear();
  // The player asks the gate at each phase and waits for the sequence it returns. An empty
  // sequence holds nothing up; the one for duel1 takes 3 seconds, which is why the empty turn
  // below lasts more than 2.9.
  match::AnimationPlayer::PhaseGate = [](base::Name phase) {
    asked += phase.String() + " ";
    return phase == "duel1" ? engine::After(3, [] {}) : engine::Sequence();
  };
  theatre.Play(TurnEvents());
  CHECK(theatre.RunToEnd() > 2.9f);
  // The gate belongs to the class, not to this player, so leaving it set would hold up turns in
  // other tests.
  match::AnimationPlayer::PhaseGate = {};
  // Even a turn without events passes through all these phases in this order, unlike the plan told
  // to the interface, which leaves out the empty ones.
  CHECK(asked == "moves smokes evolutions spells_pre duel1 spells_post revive duel2 auras energy end ");
}

TEST_CASE("energy that the viewer's pawns pick up flies to the counter") {
  base::LogCapture silence;
  Theatre theatre;
  theatre.world.Create("Camera").Add<engine::Camera>();
  auto& counter = theatre.world.Create("Canvas").Add<engine::Canvas>().object().AddChild("Energy").Add<Counter>();
  theatre.state.EnergyPickups = {{.Position = {2, 4}, .Amount = 3}};
  theatre.Render();
  // Both players collect, but the viewer is player1, so the counter may gain 3 and not 3 + 4 = 7.
  theatre.Play({At(1, EnergyCollectedEvent{.PlayerId = "player1", .Position = {2, 4}, .Amount = 3}),
                At(2, EnergyCollectedEvent{.PlayerId = "player2", .Position = {5, 5}, .Amount = 4})});
  // The case runs once for each subcase. The first changes nothing and expects 3; the second
  // cancels after 0.2 seconds and expects 0. The orb must be gone both times.
  int counted = 3;
  SUBCASE("in a turn that is watched") {}
  SUBCASE("but not after a skipped one, when the number has it already") {
    theatre.Run(0.2f);
    theatre.player->RequestCancel();
    counted = 0;
  }
  theatre.RunToEnd();
  // The flight to the counter can go on after the turn's sequence has ended, so the world gets
  // three more seconds.
  theatre.Run(3);
  CHECK(counter.gained == counted);
  CHECK(!theatre.board->orbs().GetOrbControllerAt({2, 4}));
}

TEST_CASE("what a server pays for an energy tile is picked up there, but not by who appears later") {
  base::LogCapture silence;
  Theatre theatre;
  theatre.world.Create("Camera").Add<engine::Camera>();
  auto& counter = theatre.world.Create("Canvas").Add<engine::Canvas>().object().AddChild("Energy").Add<Counter>();
  base::Name own = theatre.Place("narkuss", {2, 4}).Id, enemy = theatre.Place("shark", {5, 5}, "player2").Id;
  theatre.state.EnergyPickups = {{.Position = {2, 4}, .Amount = 7}, {.Position = {5, 5}, .Amount = 4}};
  // The turn is put together by hand because its state must still have the enemy on 5,5.
  // Play(events) would copy the state later, after the enemy's position has been cleared for
  // rendering.
  theatre.turn = {theatre.state, {}, TurnResult{.NewState = theatre.state}};
  theatre.turn.Result->Events = {
      At(1, EnergyCollectedEvent{.PlayerId = "player1", .PawnId = own, .Position = {2, 4}, .Amount = 3}),
      At(2, EnergyIncomeEvent{.PlayerId = "player1", .Amount = 4, .PawnId = own, .Source = "tile"}),
      At(3, EnergyIncomeEvent{.PlayerId = "player2", .Amount = 4, .PawnId = enemy, .Source = "tile"})};
  // From here the board shows no enemy, while the turn still knows where it ends up. Its tile
  // income must therefore leave the orb on 5,5 alone.
  theatre.state.RequirePawn(enemy).Position = Position::None;
  theatre.Render();
  theatre.Play();
  theatre.RunToEnd();
  theatre.Run(3);
  // The 3 collected and the 4 paid for the same tile make 7, the amount of the orb, and share one
  // text. The enemy's 4 is not counted.
  CHECK(counter.gained == 7);
  CHECK(counter.texts == 1);
  CHECK(!theatre.board->orbs().GetOrbControllerAt({2, 4}));
  CHECK(theatre.board->orbs().GetOrbControllerAt({5, 5}));
}

TEST_CASE("what a thief takes from several enemies flies to the counter as one number") {
  base::LogCapture silence;
  Theatre theatre;
  theatre.world.Create("Camera").Add<engine::Camera>();
  auto& counter = theatre.world.Create("Canvas").Add<engine::Canvas>().object().AddChild("Energy").Add<Counter>();
  base::Name thief = theatre.Place("tioo", {2, 2}).Id;
  theatre.Render();
  EnergyStealEvent theft{.SourcePawnId = thief, .SpellId = "steal", .Amount = 1, .SourcePosition = {2, 2}};
  // Three thefts of 1 by the same pawn with the same spell: the counter must gain 3, but with a
  // single text.
  theatre.Play({At(1, theft), At(2, theft), At(3, theft)});
  // Comes after Play, which has copied the state into the turn. The thief is thus missing from the
  // theatre's state but still present in the turn.
  theatre.state.Pawns.clear();  // as if it was a shadow of this turn
  theatre.RunToEnd();
  CHECK(counter.gained == 3);
  CHECK(counter.texts == 1);
}

TEST_CASE("further summons of a kind belong to the same spell") {
  for (const char* id : {"player1_kyria_cat", "player1_kyria_cat_2"}) {
    // Stops the case if no spell is found, before the next line follows the result.
    REQUIRE(match::playback::SpellOfSummon(id));
    CHECK(match::playback::SpellOfSummon(id)->Id == "kyria_minou");
  }
  CHECK(!match::playback::SpellOfSummon("king"));
}

TEST_CASE("of all who have something to say, the most important one speaks, once") {
  base::LogCapture silence;
  struct Case {
    const char *killer, *victim;
    const char* said;
  };
  // Of the viewer's side and the enemy's, the viewer's champion is the one heard: as killer, as
  // victim, and with "regicide" instead of "kill" when the victim is a king. When the enemy brings
  // down its own king, nobody speaks.
  const Case cases[] = {{"player1_narkuss_0", "player2_shark_0", "narkuss kill; "},
                        {"player2_shark_0", "player1_narkuss_0", "narkuss death; "},
                        {"player1_narkuss_0", "player2_king", "narkuss regicide; "},
                        {"player2_shark_0", "player2_king", ""}};
  for (const Case& wanted : cases) {
    CAPTURE(wanted.killer);
    CAPTURE(wanted.victim);
    Theatre theatre;
    theatre.Place("narkuss", {2, 2});
    theatre.Place("shark", {4, 2}, "player2");
    theatre.Place("king", {6, 2}, "player2");
    auto& speaker = theatre.world.Create("Speaker").Add<Speaker>();
    auto hit = At(
        1,
        DamageEvent{
            .TargetPawnId = wanted.victim, .SourceSpellId = "banana", .SourcePawnId = wanted.killer, .Killed = true});
    theatre.Render();
    // The hit with Killed set and the death event report the same death, yet just one line may be
    // spoken.
    theatre.Play({hit, At(2, DeathEvent{.PawnId = wanted.victim})});
    theatre.RunToEnd();
    CHECK(speaker.said == wanted.said);
  }
}

TEST_CASE("a bomb ticks in the loop of its stage") {
  base::LogCapture silence;
  engine::RegisterSounds();
  Theatre theatre;
  auto& sounds = theatre.world.Create("Sounds").Add<ui::SoundManager>();
  auto& ticking = theatre.world.Create("Bombs").Add<match::CountdownAudioManager>();
  const content::SpellSO* boom = content::Get().pawns.GetSpellSOById("boom");
  auto enter = [&](base::Name pawn, int stage) {
    ticking.EnterState(pawn, *boom, StatusEffectType::BoomCountdown, stage);
  };
  // Stages 3 and 2 share the slow loop, stage 1 has the fast one and stage 0 has none.
  enter("a", 3);
  enter("b", 2);
  CHECK(theatre.Loops() == "sounds/bombSlow ");  // both share it
  enter("a", 1);
  CHECK(theatre.Loops() == "sounds/bombSlow sounds/bombFast ");
  // With b gone nobody needs the slow loop any more, while a keeps the fast one.
  ticking.StopAllLoops("b");
  CHECK(theatre.Loops() == "sounds/bombFast ");
  // Takes the last audio source, that of the fast loop, and expects it to be quieter after four
  // seconds of ticking.
  float loud = sounds.object().AllInChildren<engine::AudioSource>().back()->volume;
  theatre.Run(4);
  CHECK(sounds.object().AllInChildren<engine::AudioSource>().back()->volume < loud);
  enter("a", 0);
  CHECK(theatre.Loops() == "");
  // Starts a loop again, so that destroying the manager has something to silence.
  enter("a", 1);
  engine::Destroy(ticking);
  CHECK(theatre.Loops() == "");
}

TEST_CASE("a king dies when the cards are gone; drawn into a duel, as soon as his own falls") {
  base::LogCapture silence;
  for (bool isTaunted : {false, true}) {
    CAPTURE(isTaunted);
    Theatre theatre;
    base::Name winner = theatre.Place("narkuss", {2, 2}).Id, king = theatre.Place("king", {3, 2}, "player2").Id;
    auto& speaker = theatre.world.Create("Speaker").Add<Speaker>();
    DuelEvent duel;
    duel.Pawn1Id = winner, duel.Pawn1PlayerId = "player1", duel.Pawn1Position = {2, 2}, duel.Pawn1Score = 2;
    duel.Pawn2Id = king, duel.Pawn2PlayerId = "player2", duel.Position = duel.Pawn2Position = {3, 2};
    duel.WinnerId = winner, duel.IsAdjacentDuel = isTaunted;
    theatre.Render();
    theatre.Play({At(0, DuelPhaseMarkerEvent{.Phase = 1}), At(1, duel), At(2, DuelPhaseMarkerEvent{.Phase = 2})});
    // Goes in small steps and stops at the first words, because the check below is about that very
    // moment. A thousand steps of 0.02 seconds bound the wait at 20.
    for (int i = 0; i < 1000 && speaker.said.empty(); ++i) theatre.Run(0.02f);
    REQUIRE(speaker.said == "narkuss regicide; ");
    auto* card = theatre.world.Find<match::DuelAnimationController>();
    // Taunted into the duel, the king dies while the score is still on show; otherwise the card
    // must be gone or its score inactive by then.
    CHECK((card && engine::IsActive(card->blue.score)) == isTaunted);
  }
}
