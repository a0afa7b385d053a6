/*
 * Plays a video clip in place of a plate's still picture. Show decodes the first frame as a test,
 * clears what played before and starts the film on a hidden screen; Frame reveals the screen once
 * the player has passed frame 0.
 */
#include "ui/identity/plate_film.h"

#include "base/log.h"

namespace ui {
namespace {

using namespace engine;

bool CanBeShown(const VideoClip& clip, const std::string& plateId) {
  VideoDecoder decoder;
  decoder.Take(clip.frames.front());
  if (decoder.Picture()) return true;
  base::LogWarning("[PlateView] video illisible pour " + plateId + " : its first picture is broken (image fixe)");
  return false;
}

}  // namespace

bool PlateFilm::Show(Ref<VideoClip> clip, Ref<Sprite> shape, const std::string& plateId) {
  bool plays = screen && clip && CanBeShown(*clip, plateId);
  SetActive(this, plays);
  SetActive(screen, false);
  // The player stops before the texture it draws into is freed.
  if (_player) _player->Stop();
  _texture.reset();
  if (!plays) return false;

  SetSprite(object().Get<Picture>(), shape);
  _texture = std::make_unique<Texture>("PlateVideo_" + plateId, Image(clip->width, clip->height));
  _player = object().GetOrAdd<VideoPlayer>();
  _player->clip = clip;
  _player->target = screen->texture = _texture.get();
  _player->Play();
  return true;
}

void PlateFilm::Frame() {
  if (_player && _player->FrameNumber() > 0) SetActive(screen, true);
}

}  // namespace ui
