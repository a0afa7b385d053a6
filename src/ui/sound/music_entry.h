#pragma once
// A piece of music as a scene names it.

#include <string>

#include "base/ref.h"
#include "content/asset_ids.h"

namespace ui {

struct MusicEntry : base::Tracked {
  content::ClipId clip;
  float volume = 0.5f;
  std::string title, author, authorUrl;
  FIELDS(MusicEntry, clip, volume, title, author, authorUrl)

  std::string DisplayTitle() const { return title.empty() ? ClipName() : title; }
  std::string ClipName() const { return clip.String().substr(clip.Text().rfind('/') + 1); }
};

}  // namespace ui
