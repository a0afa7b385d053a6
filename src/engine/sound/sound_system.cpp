/*
 * Mixes all sounds of a world in an OpenAL loopback device and lets the speaker fetch the result
 * through a callback. Frame tends the speaker and, while it isn't heard, renders the sound itself
 * so that playback still moves on. Decoded clips are kept in `_buffers` by their id until a new
 * single scene is loaded. OpenAL calls act on the current context, so Enter has to come before
 * them.
 */
#define AL_ALEXT_PROTOTYPES
#include "engine/sound/sound_system.h"

#include <AL/alext.h>

#include "base/log.h"
#include "engine/objects/application.h"
#include "engine/objects/world.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/ogg_reader.h"

namespace engine {
namespace {

// The mixer refuses to delete what it plays.
bool DeleteIfSilent(const std::pair<const std::uint64_t, std::uint32_t>& entry) {
  // Clears an older error, so that the check below speaks of this deletion only.
  alGetError();
  alDeleteBuffers(1, &entry.second);
  return alGetError() == AL_NO_ERROR;
}

}  // namespace

// OpenAL as a mixer only: it never touches a device, so losing one loses nothing.
struct SoundSystem::Mixer {
  ALCdevice* device = alcLoopbackOpenDeviceSOFT(nullptr);
  ALCcontext* context = nullptr;

  Mixer() {
    const ALCint format[] = {ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,
                             Speaker::Rate,
                             ALC_MAX_AUXILIARY_SENDS,
                             0,
                             ALC_HRTF_SOFT,
                             ALC_FALSE,
                             ALC_OUTPUT_LIMITER_SOFT,
                             ALC_TRUE,
                             0};
    context = alcCreateContext(device, format);
    if (!context) base::LogError("There is no sound: OpenAL gives no mixer.");
  }
  ~Mixer() {
    // A context must not be current when it is destroyed.
    if (alcGetCurrentContext() == context) alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
  }
  void Render(std::span<float> samples) {
    // OpenAL counts frames here, and each has two floats.
    alcRenderSamplesSOFT(device, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
  }
};

SoundSystem::SoundSystem(World& world)
    : _mixer(std::make_unique<Mixer>()), _speaker([this](std::span<float> samples) { _mixer->Render(samples); }) {
  SetLevel("MasterVolume", 0);
  world.frame().At(Step::Devices, [this, &world] { Frame(world.clock().realDelta); });
  world.scenes().loaded.Connect([this](const std::string&, Scenes::Mode mode) {
    if (mode != Scenes::Mode::Single) return;
    Enter();
    // Buffers still in use stay for a later scene change. Entries of broken clips hold 0, which
    // OpenAL ignores without an error, so they go too.
    std::erase_if(_buffers, &DeleteIfSilent);  // the last scene's sounds
  });
  _paused = Application().paused.Connect([this](bool isAway) { _speaker.Pause(isAway); });
}

SoundSystem::~SoundSystem() {
  _paused.Disconnect();
  // The speaker's callback renders with the mixer, so it is turned off before anything is taken
  // down.
  _speaker.SetOn(false);
  Enter();
  for (auto& [clip, buffer] : _buffers) alDeleteBuffers(1, &buffer);
}

void SoundSystem::Frame(double seconds) {
  _speaker.Tend(seconds);
  // At most one second is rendered, so a long stall doesn't cause an even longer one.
  if (!_speaker.IsHeard()) Listen(std::min(seconds, 1.0));
}

std::span<const float> SoundSystem::Listen(double seconds) {
  double frames = seconds * Speaker::Rate + _unheard;
  // The fraction is carried over, so rounding doesn't add up: 800.4 frames each time render 800,
  // 800 and then 801.
  _unheard = frames - std::floor(frames);
  _heard.resize(static_cast<std::size_t>(frames) * 2);
  _mixer->Render(_heard);
  return _heard;
}

void SoundSystem::SetLevel(std::string_view name, float decibels) {
  static constexpr std::string_view groups[] = {"SFXVolume", "VoiceVolume", "MusicVolume"};  // as SoundGroup has them
  // Decibels to a factor: 0 gives 1 and -20 gives 0.1, while -80 and below is full silence.
  float gain = decibels <= -80 ? 0 : std::pow(10.f, decibels / 20);
  if (name == "MasterVolume") {
    Enter();
    // The master level sits on the listener and so reaches all sources at once; the groups' gains
    // are only stored here and come in through each source's volume.
    alListenerf(AL_GAIN, Boost * gain / Headroom);
    return;
  }
  auto group = std::ranges::find(groups, name);
  if (group == std::end(groups)) return base::LogWarning("No volume is called " + std::string(name));
  _gains[group - groups] = gain;
}

void SoundSystem::Enter() {
  if (alcGetCurrentContext() != _mixer->context) alcMakeContextCurrent(_mixer->context);
}

std::uint32_t SoundSystem::BufferOf(AudioClip& clip) {
  // The entry is made with 0 before opening, so a broken clip isn't opened again on each request.
  auto [entry, isNew] = _buffers.try_emplace(clip.TrackedId(), 0);
  if (!isNew) return entry->second;
  auto reader = clip.Open();
  if (!reader) return 0;
  std::vector<std::int16_t> samples(static_cast<std::size_t>(reader->Frames()) * 2);
  // Cut to what was really decoded, which may be less than the file announced.
  samples.resize(reader->Read(samples));
  alGenBuffers(1, &entry->second);
  alBufferData(entry->second, AL_FORMAT_STEREO16, samples.data(),
               static_cast<ALsizei>(samples.size() * sizeof(std::int16_t)), reader->Rate());
  return entry->second;
}

}  // namespace engine
