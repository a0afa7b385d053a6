#include <doctest/doctest.h>

#include <cmath>
#include <thread>

#include "base/files.h"
#include "base/log.h"
#include "engine/objects/world.h"
#include "engine/sound/audio_source.h"

using namespace engine;

namespace {

struct Stage {
  World world;
  AudioClip shortClip{"build/tests/sounds/short.ogg"}, longClip{"build/tests/sounds/long.ogg"};
  SoundSystem& system = world.System<SoundSystem>();
  AudioSource& source = world.Create("speaker").Add<AudioSource>();

  // How loud the next moment is: the mean of the squares, as a root.
  float Hear(double seconds = 0.1) {
    world.RunFrame(0);
    auto samples = system.Listen(seconds);
    float sum = 0;
    for (float sample : samples) sum += sample * sample;
    return std::sqrt(sum / static_cast<float>(samples.size()));
  }
  void Run(double seconds) {
    for (; seconds > 0.001; seconds -= 0.05) world.RunFrame(std::min(seconds, 0.05));
  }
};

}  // namespace

TEST_CASE("how loud a sound is follows its volume, its group and the master") {
  Stage stage;
  CHECK(stage.Hear() == 0);
  stage.source.clip = &stage.shortClip;
  stage.source.loops = true;
  stage.source.Play();
  float usual = stage.Hear();
  REQUIRE(usual > 0.01f);

  auto ratio = [&] { return stage.Hear(0.05), stage.Hear() / usual; };  // the mixer glides to new levels
  stage.source.volume = 0.5f;
  CHECK(ratio() == doctest::Approx(0.5).epsilon(0.02));
  stage.system.SetLevel("SFXVolume", 6.02f);
  CHECK(ratio() == doctest::Approx(1).epsilon(0.02));
  stage.system.SetLevel("MusicVolume", -80);
  stage.system.SetLevel("MasterVolume", -20);
  CHECK(ratio() == doctest::Approx(0.1).epsilon(0.02));
  stage.source.group = SoundGroup::Music;
  CHECK(ratio() == 0);
}

TEST_CASE("a sound pauses in place, starts anew after a stop, and ends by itself or begins again") {
  Stage stage;
  for (AudioClip* clip : {&stage.shortClip, &stage.longClip}) {
    AudioSource& source = stage.source;
    double length = clip->Length();
    CAPTURE(length);
    source.clip = clip;
    source.Play();
    stage.Run(0.2);
    CHECK(source.Position() == doctest::Approx(0.2).epsilon(0.05));
    source.Pause();
    CHECK_FALSE(source.IsPlaying());
    stage.Run(1);
    CHECK(stage.Hear() == 0);
    source.Play();
    CHECK(source.Position() == doctest::Approx(0.2).epsilon(0.05));
    source.SetPosition(static_cast<float>(length) - 0.1f);
    CHECK(source.IsPlaying());
    stage.Run(0.2);
    CHECK_FALSE(source.IsPlaying());
    CHECK(source.Position() == 0);

    source.loops = true;
    source.Play();
    for (double heard = 0; heard < length + 0.3; heard += 0.1) CHECK(stage.Hear() > 0.05f);  // no gap
    CHECK(source.Position() == doctest::Approx(0.3).epsilon(0.4));
    source.Stop();
    CHECK(source.Position() == 0);
    source.loops = false;
  }
}

TEST_CASE("a sound falls silent with its object, and never starts on one that is switched off") {
  Stage stage;
  stage.source.clip = &stage.longClip;
  stage.source.Play();
  CHECK(stage.Hear() > 0);
  stage.source.object().SetActive(false);
  CHECK(stage.Hear(0.2) < 0.05f);
  stage.source.Play();
  CHECK_FALSE(stage.source.IsPlaying());
  stage.source.object().SetActive(true);
  stage.source.Play();
  Destroy(stage.source.object());
  stage.Run(0.1);
  CHECK(stage.Hear() == 0);
}

TEST_CASE("a clip knows its name and length; a broken one says so once and plays nothing") {
  Stage stage;
  CHECK(stage.longClip.Name() == "long");
  CHECK(stage.longClip.Length() == doctest::Approx(3));

  base::WriteFile("build/tests/sounds/broken.ogg", "OggS and then nothing");
  AudioClip broken("build/tests/sounds/broken.ogg");
  base::LogCapture log;
  CHECK(broken.Length() == 0);
  stage.source.clip = &broken;
  stage.source.Play();
  stage.Run(0.1);
  CHECK_FALSE(stage.source.IsPlaying());
  CHECK(log.Text() == "build/tests/sounds/broken.ogg: not an Ogg Vorbis sound with one or two channels\n");
}

TEST_CASE("a device takes over without a break") {
  setenv("SDL_AUDIODRIVER", "dummy", 1);  // plays in real time, to nobody
  Stage stage;
  stage.source.clip = &stage.longClip;
  stage.source.Play();
  stage.Run(1);
  stage.system.UseSpeaker();
  for (int i = 0; i < 5000 && stage.source.Position() < 1.1f; ++i) {
    stage.world.RunFrame(0);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  CHECK(stage.source.Position() == doctest::Approx(1.1).epsilon(0.1));
}
