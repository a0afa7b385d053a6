/*
 * Turns clip ids and catalogue entries into clips and hands them to the pool for single sounds, to
 * the shared loops or to the music player. These parts are made in Created, so it must have run
 * before anything is played. Frame then drives the music's crossfade and the fading of released
 * loops. Volumes go their own way, through an object that stores them and sets the mixer.
 */
#include "ui/sound/sound_manager.h"

#include "base/log.h"
#include "base/random.h"
#include "base/storage.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "engine/sound/audio_source.h"
#include "ui/sound/shared_loops.h"
#include "ui/sound/sound_pool.h"

namespace ui {
namespace {

// An empty id gives no clip, which the pool and SharedLoops::Acquire take as nothing to play.
engine::Ref<engine::AudioClip> ClipOf(content::ClipId clip) {
  return clip ? engine::Load<engine::AudioClip>(clip.Text()) : nullptr;
}

}  // namespace

// Both are defined here because the header only declares SoundPool and SharedLoops, and a
// unique_ptr must know the whole type to delete it.
SoundManager::SoundManager() = default;
SoundManager::~SoundManager() = default;

SoundManager& SoundManager::Instance() {
  // Created has to set _instance before Add returns, as the next line already uses it.
  if (!_instance) engine::World::Current().Create("SoundManager").Add<SoundManager>();
  return *_instance;
}

void SoundManager::Created() {
  // An instance with menu music keeps its place and the newcomer goes. One without gives way, even
  // if the newcomer has no music either.
  if (_instance && _instance->menuMusic.clip) return Destroy(object());
  if (_instance) Destroy(_instance->object());  // it only stood in for this one
  _instance = this;
  object().SurviveScenes();
  _pool = std::make_unique<SoundPool>(object(), poolSize);
  _loops = std::make_unique<SharedLoops>(object());
  _music = std::make_unique<MusicPlayer>(object(), menuMusic, gameMusic, MusicChanged);
  _volumes = std::make_unique<Volumes>(world().System<engine::SoundSystem>());
  auto nameOf = [](const MusicEntry& entry) { return entry.clip ? entry.ClipName() : "NULL"; };
  base::LogInfo(base::Format("[SoundManager] menu={0} ({1}), game={2} ({3}), crossfade={4}s", nameOf(menuMusic),
                             menuMusic.volume, nameOf(gameMusic), gameMusic.volume, musicCrossfadeDuration));
}

void SoundManager::Started() {
  base::LogInfo(base::Format("[SoundManager] IsMusicPlaying={0}", IsMusicPlaying()));
  // Music that something has already started is left alone.
  if (menuMusic.clip && !IsMusicPlaying()) PlayMenuMusic();
}

void SoundManager::Frame() {
  float seconds = static_cast<float>(world().clock().realDelta);
  // The step is a share of the whole crossfade: a frame of 0.015 s with 1.5 s set gives 0.01. The
  // lower bound keeps a duration of 0 from dividing by zero.
  _music->Fade(seconds / std::max(musicCrossfadeDuration, 0.01f));
  _loops->Fade(seconds);
}

// --- sounds ---

void SoundManager::Sfx(SoundPicker picker) {
  if (picker) Instance().PlaySound(content::Get().sounds.*picker);
}

void SoundManager::PlaySound(const content::SoundEntry& entry) { PlaySound(entry.clip, entry.volume, entry.isVoice); }

void SoundManager::PlaySound(content::ClipId clip, float volume, bool isVoice) {
  _pool->Play(ClipOf(clip), volume, 1, isVoice);
}

void SoundManager::PlayRandomSound(const std::vector<content::SoundEntry>& entries) {
  if (entries.empty()) return;
  base::Random& random = base::SharedRandom();
  const content::SoundEntry& entry = random.Pick(entries);
  // Volume varies by 15 percent either way, so 0.8 becomes 0.68 to 0.92, and pitch only goes up,
  // by a third at most.
  _pool->Play(ClipOf(entry.clip), entry.volume * random.Between(0.85f, 1.15f), random.Between(1, 1.33f), entry.isVoice);
}

engine::SequenceHandle SoundManager::PlaySoundDelayed(content::ClipId clip, float delay, float volume, bool isVoice) {
  if (!ClipOf(clip)) return {};
  // The lambda copies clip, volume and group, so the caller's values needn't outlive the delay. A
  // sound without delay plays at once and returns an empty handle.
  if (delay > 0) return Start(engine::After(delay, [=, this] { PlaySound(clip, volume, isVoice); }));
  PlaySound(clip, volume, isVoice);
  return {};
}

void SoundManager::PlayVisualSound(const content::SpellVisual& visual) {
  PlaySoundDelayed(visual.sound, visual.soundDelay, visual.soundVolume, visual.soundIsVoice);
}

void SoundManager::PlayEffectAppear(core::StatusEffectType type) {
  // An effect without an entry, or whose entry has no sound, gets the generic one.
  const content::EffectIconEntry* entry = content::Get().effects.GetEntry(type);
  if (entry && entry->appearSound) PlaySound(entry->appearSound, 1, entry->appearSoundIsVoice);
  else Sfx(&Sounds::effectApplyGeneric);
}

void SoundManager::PlayEffectExpire(core::StatusEffectType type) {
  const content::EffectIconEntry* entry = content::Get().effects.GetEntry(type);
  if (entry && entry->expireSound) PlaySound(entry->expireSound, 1, entry->expireSoundIsVoice);
  else Sfx(&Sounds::effectExpireGeneric);
}

// --- loops ---

void SoundManager::AcquireLoop(const content::SoundEntry& entry) {
  _loops->Acquire(ClipOf(entry.clip), entry.volume, entry.isVoice);
}
void SoundManager::SetLoopVolume(const content::SoundEntry& entry, float volume) {
  _loops->SetVolume(ClipOf(entry.clip), volume);
}
void SoundManager::ReleaseLoop(const content::SoundEntry& entry) { _loops->Release(ClipOf(entry.clip)); }

engine::AudioSource* SoundManager::AttachLoop(engine::Part host, content::ClipId clip, float volume, bool isVoice) {
  auto found = ClipOf(clip);
  // This source is not in _loops, so neither ReleaseLoop nor StopAll reaches it; whoever asked for
  // it has to stop it through the pointer.
  return host && found ? &AddLoop(*host.Get(), found, volume, isVoice) : nullptr;
}

// --- music ---

void SoundManager::PlayMusic(base::Ref<const MusicEntry> entry) { _music->Play(entry); }
bool SoundManager::IsMusicPlaying() const { return _music->IsPlaying(); }
base::Ref<const MusicEntry> SoundManager::CurrentMusic() const { return _music->Target(); }
void SoundManager::StopMusic() { _music->Clear(); }

void SoundManager::StopAll(float youngest) {
  // Delayed sounds go first, so that none of them starts after the pool has been stopped. The age
  // limit holds for the pool alone: loops end whatever their age, and their counts with them.
  StopSequences();
  _pool->Stop(youngest);
  _loops->Stop();
}

void SoundManager::StopEverything() {
  StopAll();
  _music->Stop();
  _music->Clear();
}

// --- volumes ---

float SoundManager::Volume(Volumes::Kind kind) const { return _volumes->Get(kind); }
void SoundManager::SetVolume(Volumes::Kind kind, float value) { _volumes->Set(kind, value); }
bool SoundManager::MusicMuted() const { return _volumes->IsMusicMuted(); }

void SoundManager::SetMusicMuted(bool isMuted) {
  // Without a change nothing is stored and no listener is called.
  if (isMuted == MusicMuted()) return;
  _volumes->SetMusicMuted(isMuted);
  MusicMutedChanged.Raise(isMuted);
}

void SoundManager::ResetVolumesToDefault() {
  for (Volumes::Kind kind : {Volumes::Master, Volumes::Music, Volumes::Sfx, Volumes::Voice})
    SetVolume(kind, Volumes::Initial(kind));
  SetMusicMuted(false);
  // SetVolume doesn't flush, and SetMusicMuted returns early when the music wasn't muted, so the
  // defaults are flushed here.
  base::StoredSettings().Flush();
}

}  // namespace ui
