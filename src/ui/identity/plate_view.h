#pragma once
// The banner behind a player's avatar and name: <plate red="yes"/>. It fills a block of 960 x 300 and tells where the
// rest goes. Places in the block count from its upper left corner, downwards.

#include "engine/graphics/video_player.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"
#include "ui/identity/plate_art.h"

namespace ui {

// A film in place of a plate's still picture. Films have no transparency: the picture beside it cuts out its shape.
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

class PlateView : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr base::Vec2 BlockSize{960, 300}, AvatarCenter{130, 150};
  static constexpr float AvatarDiameter = 176.80798f;
  static constexpr base::Rect NameRect{302, 72, 468, 100}, NameRectSolo{302, 100, 468, 100}, SubRect{304, 176, 466, 40};
  static constexpr float NameFontSize = 66, SubFontSize = 30;
  static constexpr float DeployDuration = 0.66f, ShineDuration = 0.6f;
  static constexpr float DeployFromScale = 0.15f, ShineFromX = -480, ShineToX = 1440;
  static constexpr std::string_view FallbackKind = "nuit";
  static constexpr float DefaultVerticalFit = 0.93f;

  std::string plateId;
  bool red = false;  // mirrored
  bool animated = true;
  engine::Ref<engine::Object> mirror, avatarBacking, avatarAnchor;
  engine::Ref<engine::Group> deploy;
  engine::Ref<engine::Picture> image, shine;
  engine::Ref<PlateMotion> motion;
  engine::Ref<PlateFilm> film;
  engine::Ref<engine::RawPicture> band;
  FIELDS(PlateView, plateId, red, animated, mirror, avatarBacking, avatarAnchor, deploy, image, shine, motion, film,
         band)

  static engine::Ref<PlateView> Create(engine::Part parent, std::string_view plateId, bool red, bool animated);
  void SetPlate(std::string_view id);

  base::Vec2 AvatarCenterLocal() const { return {red ? BlockSize.x - AvatarCenter.x : AvatarCenter.x, AvatarCenter.y}; }
  base::Rect NameRectLocal() const { return Local(Clip(NameRect)); }
  base::Rect NameRectSoloLocal() const { return Local(Clip(NameRectSolo)); }
  base::Rect SubRectLocal() const { return Local(Clip(SubRect)); }
  base::Rect Clip(base::Rect rect) const;  // before the drawing at the plate's end
  base::Rect Local(base::Rect rect) const { return Mirror(red, rect); }
  static base::Rect Mirror(bool red, base::Rect rect);
  static float NameRightFor(std::string_view plateId);
  static base::Vec2 BlockToAnchored(base::Vec2 point) { return {point.x, -point.y}; }

  void PlayDeploy(float delay);  // it unrolls from the avatar, then a light runs over it
  void SetDeploy(float k);       // the same by hand, each from 0 to 1
  void SetShine(float u);
  static float CubicBezier(float x1, float y1, float x2, float y2, float x);

  void Created() override { SetPlate(plateId); }
  void Frame() override;

 private:
  void ShowDeploy(float k);
  void ShowShine(float u);

  std::optional<float> _clock;  // while it deploys by itself
};

}  // namespace ui
