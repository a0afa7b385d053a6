#pragma once
// Plays sounds once. A source that fell silent is used again; when all are busy there is one more. Asked for the same
// sound several times in one instant, it plays one: together they would be a blow.
//
// What is heard often has siblings, `hit2` and `hit3` beside `hit`: one of them plays in its place.

#include <vector>

#include "engine/objects/object.h"

namespace engine {
class AudioClip;
class AudioSource;
}// namespace engine

namespace ui {

class SoundPool {
 public:
  SoundPool(engine::Object& host, int size);

  void Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch, bool isVoice);
  void Stop(float youngest);  // younger ones, in seconds, live on

 private:
  struct Player {
    engine::AudioSource* source;
    engine::Ref<engine::AudioClip> asked;  // it may play a sibling
  };
  bool HasJustBegun(engine::Ref<engine::AudioClip> clip) const;
  Player& NextPlayer();
  Player& AddPlayer();

  engine::Object& _host;
  std::vector<Player> _players;
  std::size_t _next = 0;
};

}  // namespace ui
