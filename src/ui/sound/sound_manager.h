#pragma once
// All that the game plays: sounds, loops, music. One stands in the first scene and stays.
//
//   SoundManager::Sfx(&Sounds::rewardClaim);

#include <memory>

#include "content/game_sound_database.h"
#include "content/spells/spell_visual.h"
#include "engine/objects/object.h"
#include "ui/sound/music_player.h"
#include "ui/sound/volumes.h"

namespace ui {

using Sounds = content::GameSoundDatabase;
using SoundPicker = content::SoundEntry Sounds::*;
class SharedLoops;
class SoundPool;

class SoundManager : public engine::Component {
 public:
  MusicEntry menuMusic, gameMusic;
  float musicCrossfadeDuration = 1.5f;  // seconds from silence to full volume
  std::int32_t poolSize = 8;
  FIELDS(SoundManager, menuMusic, gameMusic, musicCrossfadeDuration, poolSize)

  SoundManager();
  ~SoundManager() override;
  static SoundManager& Instance();  // where no scene has brought one, as in some benches, one without music

  // --- sounds ---
  static void Sfx(SoundPicker picker);
  void PlaySound(const content::SoundEntry& entry);
  void PlaySound(content::ClipId clip, float volume = 1, bool isVoice = false);
  void PlayRandomSound(const std::vector<content::SoundEntry>& entries);  // each time a little different
  engine::SequenceHandle PlaySoundDelayed(content::ClipId clip, float delay, float volume = 1, bool isVoice = false);
  void PlayVisualSound(const content::SpellVisual& visual);
  void PlayEffectAppear(core::StatusEffectType type);
  void PlayEffectExpire(core::StatusEffectType type);

  // --- loops: one for each clip, for as long as somebody holds it ---
  void AcquireLoop(const content::SoundEntry& entry);
  void SetLoopVolume(const content::SoundEntry& entry, float volume);
  void ReleaseLoop(const content::SoundEntry& entry);
  // One of the object's own; none without an object or a clip.
  engine::AudioSource* AttachLoop(engine::Part host, content::ClipId clip, float volume, bool isVoice);

  // --- music ---
  void PlayMenuMusic() { PlayMusic(&menuMusic); }
  void PlayGameMusic() { PlayMusic(&gameMusic); }
  void PlayMusic(base::Ref<const MusicEntry> entry);
  void StopMusic();  // fades out
  bool IsMusicPlaying() const;
  base::Ref<const MusicEntry> CurrentMusic() const;
  base::Event<base::Ref<const MusicEntry>> MusicChanged;

  void StopAll(float youngest = 0);  // but the music; younger sounds, in seconds, live on
  void StopEverything();

  // --- volumes, from 0 to 1 ---
  float Volume(Volumes::Kind kind) const;
  void SetVolume(Volumes::Kind kind, float value);
  bool MusicMuted() const;
  void SetMusicMuted(bool isMuted);
  void ResetVolumesToDefault();
  base::Event<bool> MusicMutedChanged;

  void Created() override;
  void Started() override;
  void Frame() override;

 private:
  static inline engine::Ref<SoundManager> _instance;
  std::unique_ptr<Volumes> _volumes;
  std::unique_ptr<SoundPool> _pool;
  std::unique_ptr<SharedLoops> _loops;
  std::unique_ptr<MusicPlayer> _music;
};

}  // namespace ui
