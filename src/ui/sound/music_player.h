#pragma once
// Two pieces, one for the menu and one for matches, that fade into each other. The menu's goes on where it was left,
// the match's begins anew each time.

#include <string>

#include "base/event.h"
#include "base/ref.h"
#include "content/asset_ids.h"
#include "engine/objects/object.h"

namespace engine {
class AudioSource;
}

namespace ui {

// A piece of music as a scene names it.
struct MusicEntry : base::Tracked {
  content::ClipId clip;
  float volume = 0.5f;
  std::string title, author, authorUrl;
  FIELDS(MusicEntry, clip, volume, title, author, authorUrl)

  std::string DisplayTitle() const { return title.empty() ? ClipName() : title; }
  std::string ClipName() const { return clip.String().substr(clip.Text().rfind('/') + 1); }
};

class MusicPlayer {
 public:
  using Changed = base::Event<base::Ref<const MusicEntry>>;
  MusicPlayer(engine::Object& host, const MusicEntry& menu, const MusicEntry& game, const Changed& changed);

  void Play(base::Ref<const MusicEntry> entry);
  void Fade(float step);                         // towards it, by at most so much
  void Clear();                                  // no target: both fade out
  void Stop();                                   // at once

  base::Ref<const MusicEntry> Target() const { return _target; }
  bool IsPlaying() const;  // also while it fades out

 private:
  struct Track {
    const MusicEntry& entry;
    engine::AudioSource& source;
  };
  Track MakeTrack(engine::Object& host, const MusicEntry& entry) const;
  std::string_view LabelOf(base::Ref<const MusicEntry> entry) const;
  bool HasFadedOut(const Track& track) const;

  Track _menu, _game;
  const Changed& _changed;  // told of each new target
  base::Ref<const MusicEntry> _target;
};

}  // namespace ui
