#pragma once
// What the champions say in the running game.

#include "app/running_game.h"
#include "engine/objects/world.h"
#include "features/voices/voice_director.h"

// Notes each line when it begins, on both channels.
class VoiceListener : public engine::Component {
 public:
  static VoiceListener& Begin() { return features::VoiceDirector::Instance().object().Add<VoiceListener>(); }
  std::string Take() { return base::Join(std::exchange(_heard, {}), " "); }

  void Late() override {
    auto sources = object().AllInChildren<engine::AudioSource>();
    for (std::size_t i = 0; i < sources.size(); ++i) {
      std::string now(sources[i]->IsPlaying() ? sources[i]->clip->Name() : "");
      if (!now.empty() && now != _playing[i]) _heard.push_back(now);
      _playing[i] = now;
    }
  }

 private:
  std::vector<std::string> _heard;
  std::string _playing[2];
};
