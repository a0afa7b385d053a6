/*
 * Plays sounds in a world and listens to what the mixer makes of them, mostly without a sound
 * device. Sources are set up first, a frame then carries their state to the SoundSystem, and
 * Listen returns the next stretch of mixed samples. Time passes for a sound through either frames
 * or listening, which lets the tests compare positions and loudness exactly. Only the last test
 * hands the clock to a device.
 */
#include <doctest/doctest.h>

#include <cmath>
#include <thread>

#include "base/files.h"
#include "base/log.h"
#include "engine/objects/world.h"
#include "engine/sound/audio_source.h"

using namespace engine;

namespace {

// The world comes first because the system and the source are references into it.
struct Hall {
  World world;
  AudioClip shortClip{"build/tests/sounds/short.ogg"}, longClip{"build/tests/sounds/long.ogg"};
  SoundSystem& system = world.System<SoundSystem>();
  AudioSource& source = world.Create("speaker").Add<AudioSource>();

  // How loud the next moment is: the mean of the squares, as a root.
  float Hear(double seconds = 0.1) {
    // A frame of no length passes on changes to the sources without moving the sound.
    world.RunFrame(0);
    auto samples = system.Listen(seconds);
    float sum = 0;
    for (float sample : samples) sum += sample * sample;
    return std::sqrt(sum / static_cast<float>(samples.size()));
  }
  void Run(double seconds) {
    // Advances in frames of at most 0.05 seconds. The limit of 0.001 keeps a rounding remainder
    // from adding a tiny extra frame.
    for (; seconds > 0.001; seconds -= 0.05) world.RunFrame(std::min(seconds, 0.05));
  }
};

}  // namespace

TEST_CASE("how loud a sound is follows its volume, its group and the master") {
  Hall hall;
  CHECK(hall.Hear() == 0);
  hall.source.clip = &hall.shortClip;
  hall.source.loops = true;
  hall.source.Play();
  float usual = hall.Hear();
  REQUIRE(usual > 0.01f);

  // The comma throws away the first 0.05 seconds, and only what follows is measured against the
  // usual level.
  auto ratio = [&] { return hall.Hear(0.05), hall.Hear() / usual; };  // the mixer glides to new levels
  hall.source.volume = 0.5f;
  CHECK(ratio() == doctest::Approx(0.5).epsilon(0.02));
  // Levels are in decibels: 6.02 doubles the amplitude and makes up for the volume of 0.5, while
  // -20 below leaves a tenth.
  hall.system.SetLevel("SFXVolume", 6.02f);
  CHECK(ratio() == doctest::Approx(1).epsilon(0.02));
  hall.system.SetLevel("MusicVolume", -80);
  hall.system.SetLevel("MasterVolume", -20);
  CHECK(ratio() == doctest::Approx(0.1).epsilon(0.02));
  hall.source.group = SoundGroup::Music;
  // The music group at -80 must be wholly silent, although plain arithmetic would leave a
  // ten-thousandth.
  CHECK(ratio() == 0);
}

TEST_CASE("however much sounds at once, it stays within what a loudspeaker takes") {
  Hall hall;
  for (int i = 0; i < 8; ++i) {
    AudioSource& source = hall.world.Create("one of many").Add<AudioSource>();
    source.clip = &hall.shortClip;
    source.loops = true;
    source.Play();
  }
  hall.system.SetLevel("SFXVolume", 6);
  // Lets the levels settle before the peak is taken.
  hall.Hear(0.5);
  hall.world.RunFrame(0);
  float peak = 0;
  for (float sample : hall.system.Listen(0.5)) peak = std::max(peak, std::abs(sample));
  // The lower bound makes sure that the mix is held at the limit and not just turned far down.
  CHECK(peak > 0.7f);
  CHECK(peak <= 1.01f);
}

TEST_CASE("a sound pauses in place, starts anew after a stop, and ends by itself or begins again") {
  Hall hall;
  for (AudioClip* clip : {&hall.shortClip, &hall.longClip}) {
    AudioSource& source = hall.source;
    double length = clip->Length();
    CAPTURE(length);
    source.clip = clip;
    source.Play();
    hall.Run(0.2);
    CHECK(source.Position() == doctest::Approx(0.2).epsilon(0.05));
    source.Pause();
    CHECK_FALSE(source.IsPlaying());
    hall.Run(1);
    CHECK(hall.Hear() == 0);
    source.Play();
    CHECK(source.Position() == doctest::Approx(0.2).epsilon(0.05));
    // A tenth of a second is left and 0.2 are run, so the sound must end by itself and go back to
    // the start.
    source.SetPosition(static_cast<float>(length) - 0.1f);
    CHECK(source.IsPlaying());
    hall.Run(0.2);
    CHECK_FALSE(source.IsPlaying());
    CHECK(source.Position() == 0);

    source.loops = true;
    source.Play();
    // Listening itself moves the sound on. A gap at the seam would show as a quiet window, and 0.3
    // seconds of the second round remain at the end.
    for (double heard = 0; heard < length + 0.3; heard += 0.1) CHECK(hall.Hear() > 0.05f);  // no gap
    CHECK(source.Position() == doctest::Approx(0.3).epsilon(0.4));
    source.Stop();
    CHECK(source.Position() == 0);
    // Both clips share the source, so the next one must begin without looping.
    source.loops = false;
  }
}

TEST_CASE("a sound falls silent with its object, and never starts on one that is switched off") {
  Hall hall;
  hall.source.clip = &hall.longClip;
  hall.source.Play();
  CHECK(hall.Hear() > 0);
  hall.source.object().SetActive(false);
  CHECK(hall.Hear(0.2) < 0.05f);
  hall.source.Play();
  CHECK_FALSE(hall.source.IsPlaying());
  hall.source.object().SetActive(true);
  hall.source.Play();
  Destroy(hall.source.object());
  hall.Run(0.1);
  CHECK(hall.Hear() == 0);
}

TEST_CASE("a clip knows its name and length; a broken one says so once and plays nothing") {
  Hall hall;
  CHECK(hall.longClip.Name() == "long");
  CHECK(hall.longClip.Length() == doctest::Approx(3));

  base::WriteFile("build/tests/sounds/broken.ogg", "OggS and then nothing");
  AudioClip broken("build/tests/sounds/broken.ogg");
  base::LogCapture log;
  CHECK(broken.Length() == 0);
  hall.source.clip = &broken;
  hall.source.Play();
  hall.Run(0.1);
  CHECK_FALSE(hall.source.IsPlaying());
  // The whole log is compared, so asking for the length and then playing may complain only once
  // between them.
  CHECK(log.Text() == "build/tests/sounds/broken.ogg: not an Ogg Vorbis sound with one or two channels\n");
}

TEST_CASE("a device takes over without a break") {
  // Must be set before UseSpeaker opens the device, as SDL chooses its driver from it.
  setenv("SDL_AUDIODRIVER", "dummy", 1);  // plays in real time, to nobody
  Hall hall;
  hall.source.clip = &hall.longClip;
  hall.source.Play();
  hall.Run(1);
  hall.system.UseSpeaker();
  // The frames have no length, so only the device can move the position from 1 to 1.1. The count
  // ends the wait after some ten seconds if it never does.
  for (int i = 0; i < 5000 && hall.source.Position() < 1.1f; ++i) {
    hall.world.RunFrame(0);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  CHECK(hall.source.Position() == doctest::Approx(1.1).epsilon(0.1));
}
