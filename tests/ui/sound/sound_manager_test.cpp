/*
 * Tests the sound manager: music that fades between menu and match, effects that share sources,
 * delayed sounds, loops with several holders, volumes and the single instance. Band owns a world
 * with a manager in it and advances it in steps of 0.05 s. Effects are mostly checked by taking
 * the names of what sounds, which also silences it, so each check starts from quiet.
 */
#include <doctest/doctest.h>

#include <set>

#include "base/storage.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "ui/linters.h"
#include "ui/sound/heard.h"

using namespace ui;
using doctest::Approx;

namespace {

// The order of the members matters: the manager is made in the world, and the references to the
// music sources can only be found once it exists.
struct Band {
  engine::World world;
  Heard heard{world};
  SoundManager& manager = heard.manager;
  engine::AudioSource &menu = heard.Find("music/menu"), &match = heard.Find("music/match");

  void Run(double seconds) {
    // The margin of 0.001 keeps rounding in the repeated subtraction from adding a frame: 0.3 s
    // has to be six.
    for (; seconds > 0.001; seconds -= 0.05) world.RunFrame(0.05);
  }
};

}  // namespace

TEST_CASE("the menu's music goes on where it was, the match's begins anew") {
  Band band;
  std::vector<std::string> told;
  band.manager.MusicChanged.Connect([&](auto entry) { told.push_back(entry ? entry->DisplayTitle() : "none"); });
  band.Run(3);
  CHECK(band.menu.volume == 0.5f);
  CHECK(band.menu.Position() == Approx(3).epsilon(0.05));

  band.manager.PlayGameMusic();
  band.Run(0.3);
  // In 0.3 s a volume moves by 0.3 / 1.5 = 0.2: the menu from 0.5 to 0.3, the match from 0 to 0.2.
  CHECK(band.menu.volume == Approx(0.3));   // both move at once, by a full swing in 1.5 s
  CHECK(band.match.volume == Approx(0.2));
  band.manager.PlayMenuMusic();             // still sounding: only the fade turns round
  CHECK(band.menu.volume == Approx(0.3));
  band.Run(0.3);
  CHECK(band.menu.volume == 0.5f);
  CHECK_FALSE(band.match.IsPlaying());

  band.manager.PlayGameMusic();
  band.Run(2);
  CHECK_FALSE(band.menu.IsPlaying());
  // The faded music keeps its place while silent and goes on from there, whereas the match returns
  // to 0.
  float left = band.menu.Position();
  band.Run(1);
  CHECK(band.menu.Position() == left);
  band.manager.PlayMenuMusic();
  CHECK(band.menu.Position() == left);
  band.Run(2);
  band.manager.PlayGameMusic();
  CHECK(band.match.Position() == 0);

  band.manager.StopMusic();
  // The second stop changes nothing and is not announced: the list ends in a single none.
  band.manager.StopMusic();
  band.Run(2);
  CHECK_FALSE(band.manager.IsMusicPlaying());
  CHECK(told == std::vector<std::string>{"menu", "Marche", "menu", "Marche", "menu", "Marche", "none"});
}

TEST_CASE("sounds take a silent source, or a new one when all are busy") {
  Band band;
  // No time passes between these eight, so none can take over another's source.
  for (const char* name : {"uiClick", "uiBack", "uiTab", "draw", "defeat", "uiToggle", "uiConfirm", "uiError"})
    band.manager.PlaySound("sounds/" + std::string(name));
  CHECK(band.heard.Sources().size() == 10);  // with the two for music
  // All ten sources are taken or kept for music, so an eleventh appears. The last value puts the
  // sound in the voice group.
  band.manager.PlaySound({"sounds/victory", 0.4f, true});
  REQUIRE(band.heard.Sources().size() == 11);
  CHECK(band.heard.Sources().back()->volume == 0.4f);
  CHECK(band.heard.Sources().back()->group == engine::SoundGroup::Voice);

  band.manager.StopAll();
  // Neither a clip that doesn't exist nor a missing entry may sound or fail.
  band.manager.PlaySound("sounds/nothing");
  SoundManager::Sfx(nullptr);
  CHECK(band.heard.Take() == "");
  SoundManager::Sfx(&Sounds::uiClick);
  CHECK(band.heard.Take() == "uiClick");
}

TEST_CASE("the same sound several times in one instant is heard once, whichever of its siblings plays") {
  Band band;
  for (int i = 0; i < 3; ++i) SoundManager::Sfx(&Sounds::damageGeneric);
  CHECK(band.heard.Take().starts_with("damageGeneric"));
  CHECK(band.heard.Take() == "");
  std::set<std::string> siblings;
  // Take stops each sound before the next, so every call is heard although no time passes. If the
  // three siblings are equally likely, 60 draws miss one of them less than once in a billion runs.
  for (int i = 0; i < 60; ++i) {
    SoundManager::Sfx(&Sounds::damageGeneric);
    siblings.insert(band.heard.Take());
  }
  CHECK(siblings == std::set<std::string>{"damageGeneric", "damageGeneric2", "damageGeneric3"});

  SoundManager::Sfx(&Sounds::victory);
  band.Run(0.1);
  SoundManager::Sfx(&Sounds::victory);
  // A tenth of a second apart is no longer the same instant, so both are heard.
  CHECK(band.heard.Take() == "victory victory");
}

TEST_CASE("a stop may spare what has just begun") {
  Band band;
  SoundManager::Sfx(&Sounds::defeat);
  band.Run(0.6);
  SoundManager::Sfx(&Sounds::victory);
  band.Run(0.3);
  SoundManager::Sfx(&Sounds::draw);
  // The ages are now 0.9, 0.3 and 0 s; only the first is beyond the half second that is spared.
  band.manager.StopAll(0.5f);
  CHECK(band.heard.Take() == "victory draw");
}

TEST_CASE("delayed sounds wait in game time and can be called off") {
  Band band;
  engine::SetTimeScale(0.5f);
  band.manager.PlaySoundDelayed("sounds/uiClick", 0.2f);
  // At half speed a delay of 0.2 s takes 0.4 s: silence after 0.3 s, the sound by 0.5 s.
  band.Run(0.3);
  CHECK(band.heard.Take() == "");
  band.Run(0.2);
  CHECK(band.heard.Take() == "uiClick");
  // The time scale is global and would slow down the tests that follow.
  engine::SetTimeScale(1);
  // Without a delay the sound plays at once, and there is nothing left to call off.
  CHECK_FALSE(band.manager.PlaySoundDelayed("sounds/uiClick", 0).IsRunning());
  CHECK(band.heard.Take() == "uiClick");
  band.manager.PlaySoundDelayed("sounds/uiClick", 0.1f);
  band.manager.StopAll();
  band.Run(0.3);
  CHECK(band.heard.Take() == "");
}

TEST_CASE("a loop sounds once for all who hold it") {
  Band band;
  content::SoundEntry smoke{"sounds/duelSmoke", 0.6f};
  // A release without a holder must not count. If it did, the first release after the two holds
  // below would already end the loop.
  band.manager.ReleaseLoop(smoke);
  band.manager.AcquireLoop(smoke);
  // Holders are matched by clip. The second one asks for volume 1, but the loop keeps the 0.6 of
  // the first.
  band.manager.AcquireLoop({smoke.clip, 1});
  // The reference becomes empty when the source is destroyed, which the last check relies on.
  engine::Ref<engine::AudioSource> loop = band.heard.Find("sounds/duelSmoke");
  CHECK(loop->volume == 0.6f);
  CHECK(loop->loops);
  band.manager.SetLoopVolume(smoke, 0.1f);
  band.manager.ReleaseLoop(smoke);
  CHECK(loop->IsPlaying());
  CHECK(loop->volume == 0.1f);
  band.manager.ReleaseLoop(smoke);
  band.world.RunFrame(0.02);
  CHECK((loop && loop->volume < 0.1f));  // it fades: an end in the middle of a wave clicks
  band.world.RunFrame(0.1);
  CHECK_FALSE(loop);
}

TEST_CASE("volumes are kept and reach the mixer; a mute leaves the music's own") {
  Band band;
  auto gain = [&](engine::SoundGroup group) { return band.world.System<engine::SoundSystem>().Gain(group); };
  std::vector<bool> told;
  band.manager.MusicMutedChanged.Connect([&](bool muted) { told.push_back(muted); });
  band.manager.ResetVolumesToDefault();
  CHECK(gain(engine::SoundGroup::Music) == Approx(0.25));
  CHECK(gain(engine::SoundGroup::Effects) == Approx(0.5625));
  band.manager.SetMusicMuted(true);
  // The 3 is cut to 1 and stored even while muted; the mixer hears of it only when the mute ends.
  band.manager.SetVolume(Volumes::Music, 3);
  CHECK(gain(engine::SoundGroup::Music) == 0);
  CHECK(band.manager.Volume(Volumes::Music) == 1);
  CHECK(base::StoredSettings().Float("Volume_Music") == 1);
  CHECK(base::StoredSettings().Int("Music_Muted") == 1);
  band.manager.SetMusicMuted(false);
  CHECK(gain(engine::SoundGroup::Music) == Approx(1));
  band.manager.SetVolume(Volumes::Voice, 0.0001f);
  // A tiny volume counts as complete silence.
  CHECK(gain(engine::SoundGroup::Voice) == 0);
  // The settings are stored outside the band, so later tests would otherwise start from these
  // values.
  band.manager.ResetVolumesToDefault();
  CHECK(told == std::vector<bool>{true, false});
}

TEST_CASE("a status effect without a sound of its own has the usual one") {
  Band band;
  band.manager.PlayEffectAppear(core::StatusEffectType::Stun);
  CHECK(band.heard.Take() == "effectApplyGeneric");
  band.manager.PlayEffectExpire(core::StatusEffectType::Stun);
  CHECK(band.heard.Take() == "effectExpireGeneric");
}

TEST_CASE("a second manager leaves") {
  Band band;
  // The second manager takes its whole object with it, so the object is held by a reference that
  // can turn empty.
  engine::Ref<engine::Object> second = band.world.Create("Second");
  second->Add<SoundManager>();
  CHECK_FALSE(second);
  CHECK(&SoundManager::Instance() == &band.manager);
}

TEST_CASE("where no scene has brought a manager, a silent one stands in until it comes") {
  engine::World world;
  engine::Ref<SoundManager> standIn = SoundManager::Instance();
  CHECK(&SoundManager::Instance() == standIn.Get());
  CHECK_FALSE(standIn->IsMusicPlaying());
  Heard heard(world);
  CHECK_FALSE(standIn);
  CHECK(&SoundManager::Instance() == &heard.manager);
}

TEST_CASE("every sound of the interface is there, and heard on small speakers") {
  Band band;
  auto faults = LintSounds();
  INFO(base::Join(faults, "\n"));
  CHECK(faults.empty());
}
