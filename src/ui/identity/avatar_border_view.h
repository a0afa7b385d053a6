#pragma once
// The frame around an avatar. Its rectangle is the avatar's; the drawing reaches up to two thirds of that beyond it.
// Templates have it in <avatar>; around any other picture:
//
//   AvatarBorderView::AttachAround(picture, borderId, true);

#include "engine/graphics/graphic.h"
#include "engine/objects/object.h"
#include "engine/ui/picture.h"
#include "ui/identity/layers.h"

namespace ui {

struct BorderLayout : engine::Asset, content::LayerFile {
  Layers layers;
  void Loaded() override { layers = {tree, Path()}; }
};

class AvatarBorderView : public engine::Graphic {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr int stepOrder = 100;  // follows its avatar after screens have moved that
  static constexpr float AvatarDiameterUnits = 111.2f, ThumbUnits = 260;

  std::string borderId = "border_simple";
  bool animated = true;  // else one still picture
  engine::Ref<engine::Object> follow;
  FIELDS_AFTER(Graphic, AvatarBorderView, borderId, animated, (follow, engine::MayMiss))

  // Beside the avatar, or beside its mask, and from then on wherever that is. None for one without a parent.
  static engine::Ref<AvatarBorderView> AttachAround(engine::Part avatar, std::string_view id, bool animated);
  static engine::Ref<AvatarBorderView> Attach(engine::Part avatarRect, std::string_view id,
                                              bool animated);  // inside it

  AvatarBorderView() { isPointerTarget = false; }
  void Set(std::string_view id, std::optional<bool> isAnimated = {});
  float Size() const;

  void Created() override { Set(borderId); }
  void Late() override;

 protected:
  bool HasChanged() override;
  void Fill(engine::Mesh& mesh) override;

 private:
  void SyncToTarget();

  engine::Ref<BorderLayout> _layout;  // one of the two
  engine::Ref<engine::Sprite> _thumb;
  base::Rect _filledRect;
};

// A round avatar in its border, which reaches beyond the rectangle:
//
//   <avatar id="rival" size="96 96"/>          rival->Show(avatarId, borderId);
struct AvatarView : engine::Component {
  static constexpr bool needsRectangle = true;
  engine::Ref<engine::Picture> picture;
  engine::Ref<AvatarBorderView> border;
  std::string avatarId;
  std::string borderId;
  bool animated = true;  // not in long lists
  FIELDS(AvatarView, picture, border, avatarId, borderId, animated)

  void Show(std::string_view avatar, std::string_view frame);
  void Created() override { Show(avatarId, borderId); }
};

}  // namespace ui
