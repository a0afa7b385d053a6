/*
 * Plays single sounds on a set of audio sources that grows when needed and never shrinks. Play
 * first drops requests without a clip or too close to the same one, then takes an idle source,
 * sets all its properties anew and starts it.
 */
#include "ui/sound/sound_pool.h"

#include "base/random.h"
#include "engine/sound/audio_source.h"

namespace ui {
namespace {

constexpr float InstantSeconds = 0.05f;

engine::Ref<engine::AudioClip> OneOfItsKind(engine::Ref<engine::AudioClip> clip) {
  std::vector<engine::Ref<engine::AudioClip>> siblings{clip};
  // Numbers must follow without a gap: with step, step2 and step4 the search ends at step3 and
  // picks among two.
  while (auto next = engine::Load<engine::AudioClip>(std::string(clip->Path()) + std::to_string(siblings.size() + 1)))
    siblings.push_back(next);
  return siblings.size() == 1 ? clip : base::SharedRandom().Pick(siblings);
}

}  // namespace

SoundPool::SoundPool(engine::Object& host, int size) : _host(host) {
  while (size-- > 0) AddPlayer();
}

SoundPool::Player& SoundPool::AddPlayer() {
  return _players.emplace_back(Player{&_host.Add<engine::AudioSource>(), nullptr});
}

SoundPool::Player& SoundPool::NextPlayer() {
  // The search goes round from _next: of 8 players with _next at 6, it tries 6, 7, 0, 1 and so on.
  // With no players the loop is skipped, so there is no modulo by zero.
  for (std::size_t i = 0; i < _players.size(); ++i) {
    std::size_t index = (_next + i) % _players.size();
    if (_players[index].source->IsPlaying()) continue;
    _next = (index + 1) % _players.size();
    return _players[index];
  }
  _next = 0;
  return AddPlayer();
}

bool SoundPool::HasJustBegun(engine::Ref<engine::AudioClip> clip) const {
  return std::ranges::any_of(_players, [&](const Player& player) {
    return player.asked == clip && player.source->IsPlaying() && player.source->Position() < InstantSeconds;
  });
}

void SoundPool::Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch, bool isVoice) {
  if (!clip || HasJustBegun(clip)) return;
  Player& player = NextPlayer();
  player.asked = clip;
  player.source->clip = OneOfItsKind(clip);
  player.source->volume = volume;
  player.source->pitch = pitch;
  player.source->group = isVoice ? engine::SoundGroup::Voice : engine::SoundGroup::Effects;
  player.source->Play();
}

// A sound exactly as old as the limit stops too.
void SoundPool::Stop(float youngest) {
  for (Player& player : _players)
    if (player.source->Position() >= youngest) player.source->Stop();
}

}  // namespace ui
