#pragma once
// A film in place of a plate's still picture. Films have no transparency: the picture beside it cuts out its shape.

#include "engine/graphics/video_player.h"
#include "engine/ui/picture.h"

namespace ui {

class PlateFilm : public engine::Component {
 public:
  engine::Ref<engine::RawPicture> screen;
  FIELDS(PlateFilm, screen)

  // Whether it plays. The still picture shows until the film has begun.
  bool Show(engine::Ref<engine::VideoClip> clip, engine::Ref<engine::Sprite> shape, const std::string& plateId);

  void Frame() override;

 private:
  engine::Ref<engine::VideoPlayer> _player;
  std::unique_ptr<engine::Texture> _texture;
};

}  // namespace ui
