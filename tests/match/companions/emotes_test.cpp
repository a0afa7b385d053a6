/*
 * Plays emotes from end to end: clicks and server messages go in, and the tests read the bubble,
 * the animation and the sent messages that come out. Duel resumes a running match with an equipped
 * wheel, while the last tests use Opening directly for the greeting and for spectators. Wheel,
 * bubbles and pauses between emotes all depend on the world's clock, so the lengths of the Run
 * calls between the steps are part of what is tested.
 */
#include "core/rules/turn_resolver.h"
#include "engine/ui/canvas.h"
#include "match/intro/opening.h"
#include "match/orchestration/online/spectating.h"

using namespace match;

namespace {

struct Duel : Opening {
  explicit Duel(std::vector<std::string> equipped = {"13", "12", "unknown"}) {
    loadout.SetEmoteWheel(equipped);
    Resume(1);
    Run(1);  // the camera has come to rest
  }
  Vec2 Own() { return PixelOf(Mascot(true)); }
  // A pixel over a slot: 90 pixels from the mascot in the slot's direction. Slot 0 lies at 90
  // degrees, which gives Own() + {0, 90}.
  Vec2 Slot(int index) {
    float angle = SlotAngle(index) * 3.14159f / 180;
    return Own() + Vec2{std::cos(angle), std::sin(angle)} * 90;
  }
  void Open() {
    Click(Own());
    // The wheel needs this time to grow before a click on a slot counts.
    Run(0.4f);
  }
  void Choose(int slot) {
    Open();
    Click(Slot(slot));
    Run(0.3f);
  }
  // The closing quote belongs to the searched text, so that "1" does not also count "12".
  int SentEmote(const std::string& id) { return Sent("\"emoteId\":\"" + id + "\""); }
};

}  // namespace

TEST_CASE("a chosen emote shows over the own mascot and is sent") {
  Duel duel;
  // doctest runs the whole case once for each subcase, with a new Duel, so the checks at the end
  // hold for each of the four ways to choose.
  SUBCASE("by a second click") { duel.Choose(1); }
  SUBCASE("after a double click on the mascot") {
    duel.Click(duel.Own());
    // Choose begins with a click of its own, which makes this the second one on the mascot.
    duel.Choose(1);
  }
  SUBCASE("by letting go over it") {
    duel.Press(duel.Own());
    duel.Run(0.4f);
    duel.Point(duel.Slot(1));
    duel.Release(duel.Slot(1));
  }
  SUBCASE("on the flat wheel") {
    // A crown that cannot be loaded makes the panel fall back to the flat wheel.
    duel.mascots().ridozEmotePanel->crownPrefabPath = "UI/Missing";
    duel.Choose(1);
    CHECK(duel.server.logged.Has("[RidozEmotePanel] Send emote: Clap Clap"));
  }
  CHECK(duel.SentEmote("12") == 1);  // the second of those that he has chosen
  CHECK(duel.Sent("targetPlayerId") == 0);
  duel.Run(0.6f);
  CHECK_FALSE(duel.mascots().EmoteWheelOpen());
  CHECK(Opening::Bubble(duel.Mascot(true)) == "emote_12");
  CHECK(Opening::Playing(duel.Mascot(true)) == "emotes");
  // The emote was chosen 0.3 + 0.6 + 2.4 = 3.3 seconds ago, so its bubble has ended. The pointer
  // has not left since, which is why the button shows until it moves away.
  duel.Run(2.4f);
  CHECK(Opening::Bubble(duel.Mascot(true)) == "bouton_emotes");
  duel.Point({1270, 710});
  CHECK(Opening::Bubble(duel.Mascot(true)) == "");
}

TEST_CASE("the wheel says nothing") {
  // Six emotes fill the six slots, so that silence can't come from an empty one.
  Duel duel({"0", "10", "11", "12", "13", "14"});
  SUBCASE("for a click on its middle") {
    duel.Open();
    duel.Run(0.2f);
    duel.Click(duel.Own());
  }
  SUBCASE("for a click beside it") {
    duel.Open();
    duel.Click(duel.Own() + Vec2{400, 0});
  }
  SUBCASE("while it grows through under a click on the mascot's edge") {
    // This point belongs to the mascot, but the growing ring passes over it. A release after 0.1
    // seconds must open the wheel and not pick the slot that has arrived there.
    Vec2 edge = duel.Own() - Vec2{0, 45};
    duel.Press(edge);
    duel.Run(0.1f);
    duel.Release(edge);
    duel.Run(0.5f);
    REQUIRE(duel.mascots().EmoteWheelOpen());
    // The wheel is rightly open here; it is closed by hand because the common check below expects
    // it shut.
    duel.mascots().ridozEmotePanel->Hide();
  }
  SUBCASE("for a slow double click on the mascot's edge") {
    Vec2 edge = duel.Own() - Vec2{0, 45};
    duel.Click(edge);
    duel.Run(0.3f);
    duel.Click(edge);
    duel.Run(0.3f);
    REQUIRE(duel.mascots().EmoteWheelOpen());
    duel.mascots().ridozEmotePanel->Hide();
  }
  SUBCASE("for a click on what lies above it, such as the end of the match") {
    duel.Open();
    engine::Canvas& above = duel.world.Create("Above").Add<engine::Canvas>();
    // A picture on a higher canvas covers the whole view, so the click has to end there and not
    // reach slot 1.
    above.order = 300;
    engine::SetSize(above.object().AddChild("Picture").Add<engine::Picture>(), {8000, 8000});
    duel.Run(0.1f);
    duel.Click(duel.Slot(1));
  }
  SUBCASE("and does not open on the opponent's mascot") { duel.Click(duel.PixelOf(duel.Mascot(false))); }
  duel.Run(0.3f);
  CHECK_FALSE(duel.mascots().EmoteWheelOpen());
  // Hovering and tricks also travel as emotes, with ids that begin with two underscores. Equal
  // counts mean that nothing else was sent.
  CHECK(duel.Sent("\"emoteId\":\"") == duel.Sent("\"emoteId\":\"__"));
}

TEST_CASE("chosen emotes are three seconds apart") {
  Duel duel({});
  duel.Choose(0);
  // The second choice falls 0.3 + 1.8 + 0.4 = 2.5 seconds after the first and is refused. The
  // third comes another 0.7 seconds later, at 3.2, and passes; the refused one has not started the
  // wait anew.
  duel.Run(1.8f);
  duel.Choose(0);
  CHECK(duel.SentEmote("0") == 1);
  duel.Choose(0);
  CHECK(duel.SentEmote("0") == 2);
}

TEST_CASE("a received emote shows over the sender's mascot, in place of the one before") {
  Duel duel;
  duel.HearEmote("14");
  duel.Run(0.2f);
  CHECK(Opening::Bubble(duel.Mascot(false)) == "");
  duel.Run(1);
  CHECK(Opening::Bubble(duel.Mascot(false)) == "emote_14");
  // A positive determinant means that the bubble is not mirrored, whichever way the mascot faces.
  CHECK(duel.Mascot(false).Find("parentEmoteTransform")->transform().ToWorld().Flat().Determinant() > 0);
  // Neither an unknown id nor a trick may interrupt the emote that is playing; only another emote
  // replaces it.
  duel.HearEmote("unknown");
  duel.HearEmote("__ridozSpecial:0");
  duel.Run(0.1f);
  CHECK(Opening::Playing(duel.Mascot(false)) == "emotes");
  duel.HearEmote("16");
  duel.Run(2.2f);
  CHECK(Opening::Bubble(duel.Mascot(false)) == "emote_16");
  duel.Run(0.7f);
  // Joined into one check: the bubble is empty and the animation is back to idle, 2.9 seconds
  // after the last emote arrived.
  CHECK(Opening::Bubble(duel.Mascot(false)) + Opening::Playing(duel.Mascot(false)) == "idle");
  CHECK(Opening::Bubble(duel.Mascot(true)) == "");
}

TEST_CASE("what a mascot does travels like an emote") {
  // A number past the end still gives idle_special2, while a negative one or a text does nothing.
  // Hovering begins with exactly "1".
  const std::pair<std::string, std::string> heard[] = {
      {"__ridozSpecial:0", "idle_special"}, {"__ridozSpecial:99", "idle_special2"}, {"__ridozSpecial:-1", "idle"},
      {"__ridozSpecial:x", "idle"},         {"__ridozHover:1", "idle_hover"},       {"__ridozHover:true", "idle"}};
  Duel duel;
  for (const auto& [id, animation] : heard) {
    CAPTURE(id);
    duel.HearEmote(id);
    duel.Run(0.1f);
    CHECK(Opening::Playing(duel.Mascot(false)) == animation);
    // Back to idle before the next id, or an ignored one would seem to play the animation before
    // it.
    duel.Run(2);
  }

  duel.Point(duel.Own());
  duel.Point({1270, 710});
  CHECK(duel.SentEmote("__ridozHover:1") == 1);
  // The start of hovering is sent at once, its end a moment later, within 0.25 seconds.
  CHECK(duel.SentEmote("__ridozHover:0") == 0);
  duel.Run(0.25f);
  CHECK(duel.SentEmote("__ridozHover:0") == 1);

  // Three rounds give two tricks, one of each number: 3.3 seconds after the first round the next
  // trick is allowed, 1.3 seconds after the second it is not. The last pause has no round after
  // it.
  for (float pause : {3.0f, 1.0f, 0.0f}) {  // the second press comes too soon for a trick
    duel.Open();
    duel.Click(duel.Own());
    duel.Run(pause + 0.3f);
  }
  CHECK(duel.SentEmote("__ridozSpecial:0") == 1);
  CHECK(duel.SentEmote("__ridozSpecial:1") == 1);
}

TEST_CASE("a mascot comments on the most important thing of a frame that it has an owned emote for") {
  using Trigger = AutoEmoteTrigger;
  Duel duel;
  duel.loadout.SetAutoEmoteId(net::AutoEmoteTrigger::Kill, "13");
  duel.loadout.SetAutoEmoteId(net::AutoEmoteTrigger::Death, "0");
  auto raiseAll = [&] {
    // Raised with the most important last, so that the first one raised can't win by coming early.
    for (Trigger trigger : {Trigger::Duel, Trigger::Death, Trigger::Kill}) duel.mascots().PlayAutoEmote(trigger);
    duel.Run(0.4f);
  };
  // Kill has emote "13", which is not owned yet, so Death speaks with "0". Once the inventory
  // brings "13", the call 0.4 seconds after the first is too early and the one at 0.8 seconds
  // sends it.
  raiseAll();
  CHECK(duel.SentEmote("0") == 1);
  duel.Say("inventoryResult", R"("unlockedItems":["13"])");
  raiseAll();  // too soon
  CHECK(duel.Sent("emoteId") == 1);
  raiseAll();
  CHECK(duel.SentEmote("13") == 1);
  duel.Run(1);
  // While history is replayed the same triggers stay silent, so the count remains at two.
  duel.game->isReplayingHistory = true;
  raiseAll();
  CHECK(duel.Sent("emoteId") == 2);
}

TEST_CASE("both mascots greet three seconds after they appear; only the own greeting is sent") {
  Opening scene;
  scene.loadout.SetStartEmote("16");
  scene.StartOnline();
  scene.RunTo(16.4f);
  CHECK(scene.Sent("emoteId") == 0);
  std::string opponents = "emote_16";
  SUBCASE("the opponent with his own one, which comes before his mascot") {
    scene.HearEmote("14");
    opponents = "emote_14";
  }
  SUBCASE("the opponent with his own one, which comes just as his mascot appears") {
    while (!scene.Mascot(false).IsActive()) scene.Run(Opening::step);
    scene.HearEmote("14");
    opponents = "emote_14";
  }
  SUBCASE("the opponent with the same, if he says nothing") {}
  scene.RunTo(17.8f);
  CHECK(Opening::Bubble(scene.Mascot(true)) == "emote_16");
  scene.RunTo(22);
  CHECK(Opening::Bubble(scene.Mascot(false)) == opponents);
  CHECK(scene.Sent("emoteId") == 1);
}

TEST_CASE("a spectator sees an emote as much later as the turn that it followed") {
  Opening scene;
  scene.Watch(1);
  scene.HearEmote("10", "you");
  scene.Run(1);
  CHECK(Opening::Bubble(scene.Mascot(true)) == "emote_10");

  // Catching up is switched off while the turn and, 1.2 seconds later, the emote arrive. Both wait
  // through the five seconds. Once it is on again the emote keeps its distance to the turn: it is
  // missing after one second and there after two.
  scene.game->spectating().ToggleSpectatorCatchUp();
  scene.Say("turnResult", "\"turnResult\":" + base::WriteJson(core::TurnResolver().Resolve(scene.state, {})));
  scene.Run(1.2f);
  scene.HearEmote("17", "me");
  scene.Run(5);
  CHECK_FALSE(scene.mascots().MascotOf(false)->IsPlayingEmote());
  scene.game->spectating().ToggleSpectatorCatchUp();
  scene.Run(1);
  CHECK_FALSE(scene.mascots().MascotOf(false)->IsPlayingEmote());
  scene.Run(1);
  CHECK(Opening::Bubble(scene.Mascot(false)) == "emote_17");
}

TEST_CASE("a spectator in the stands chooses once, and sends it himself") {
  Opening scene;
  scene.Watch(1);
  scene.Run(1);
  Vec2 own = scene.PixelOf(scene.Mascot(true));
  scene.Click(own);
  CHECK_FALSE(scene.mascots().EmoteWheelOpen());

  std::string chosen;
  auto tell = [&](const content::EmoteSO& emote) { chosen += emote.emoteName; };
  REQUIRE(scene.mascots().OpenEmoteWheelForSeat(&scene.Mascot(true), tell));
  // An open wheel refuses to be opened again, so the first callback stays in charge.
  CHECK_FALSE(scene.mascots().OpenEmoteWheelForSeat(&scene.Mascot(true), tell));
  scene.Run(0.4f);
  scene.Point(own + Vec2{0, 90});
  scene.mascots().HandleEmoteWheelClick();
  // The second click must not choose again. The choice goes to the callback alone, and the match
  // itself sends nothing.
  scene.mascots().HandleEmoteWheelClick();
  CHECK(chosen == "WP");
  CHECK(scene.Sent("emoteId") == 0);
}
