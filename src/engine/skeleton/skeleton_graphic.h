#pragma once
// A skeleton that moves, in the world or on a canvas; there one of its units is as long as 100 of the canvas.
//
//   Play(figure, "pawn_south_HIT", false);
//   Queue(figure, "pawn_south_IDLE", true);
//
// The frame advances it, raises its events and poses it. What code changes about it afterwards still shows in the
// same frame. Its colour multiplies all slots; a translucent one fades as a whole.

#include <memory>

#include "engine/graphics/graphic.h"
#include "engine/skeleton/flattened.h"
#include "engine/skeleton/rig/animation_state.h"
#include "engine/skeleton/skeleton_asset.h"

namespace engine {

struct Sprite;

class SkeletonGraphic : public Graphic {
 public:
  Ref<SkeletonAsset> skeleton;
  std::string skin;        // none: the first
  std::string animation;   // to begin with
  bool loops = true;
  float timeScale = 1;     // 0 freezes
  bool flipX = false, flipY = false;
  FIELDS_AFTER(Graphic, SkeletonGraphic, skeleton, skin, animation, loops, timeScale, flipX, flipY)

  void Enabled() override;
  void Disabled() override;

  // None without a skeleton. Both are made on first use, also on inactive objects; `Restart` makes them anew.
  AnimationState* State();
  Skeleton* Pose();                        // whoever takes it may change it: it is posed again before drawing
  void Restart();

  std::string_view Animation();            // the name of what plays, empty for nothing

  // Draws what lies on one of the skeleton's pages with a material of its own; none: as the others again.
  void SetPageMaterial(Ref<Texture> page, Ref<Material> with);
  void ClearPageMaterials();

  base::Event<SkeletonGraphic&> posed;     // after each pose, before the mesh: hide or swap slots here

  void Advance(float seconds);             // now, beside what the frame does by itself
  base::Rect PoseBounds();                 // of everything shown, in local units
  bool FitRectangle();                     // size and pivot so that it covers them; false when nothing is shown
  // Where a slot's bone is in the world, its angle there in degrees, and how much larger it is than drawn.
  struct Place {
    Vec2 position;
    float degrees = 0;
    float scale = 1;
  };
  std::optional<Place> PlaceOf(std::string_view slot);

  std::uint32_t PoseNumber() const { return _poseNumber; }  // grows with each pose

 protected:
  bool HasChanged() override;
  void Fill(Mesh& mesh) override;

 private:
  friend class SkeletonSystem;
  struct Playing {
    AnimationState state;
    Skeleton skeleton;
  };
  Playing* Get();
  void Apply();
  void Step(float seconds);
  bool IsBehind() const;  // whether something changed since the last pose
  void FillParts(Mesh& mesh, Ref<Material> with, float opacity) const;
  Ref<Material> MaterialOf(Ref<Texture> page, Ref<Material> usual) const;
  base::Affine ToLocal() const;  // from the skeleton's units

  std::unique_ptr<Playing> _playing;
  Ref<SkeletonAsset> _playingOf;
  std::vector<std::pair<Ref<Texture>, Ref<Material>>> _pageMaterials;
  base::Affine _shown;
  Flattened _flattened;
  Mesh _parts;
  bool _isFaded = false;
  std::uint32_t _poseNumber = 0;
  float _posedTime = 0;
  bool _isTouched = false;
};

// On none these do nothing. An unknown animation is a warning and changes nothing.
Ref<TrackEntry> Play(Ref<SkeletonGraphic> graphic, std::string_view animation, bool loops,
                     float mix = AnimationState::usualMix);
Ref<TrackEntry> Queue(Ref<SkeletonGraphic> graphic, std::string_view animation, bool loops, float delay = 0,
                      float mix = AnimationState::usualMix);
// A picture to hang on a slot, as large as the sprite and around its pivot. None for none.
AttachmentRef MakeAttachment(Ref<Sprite> sprite);
// Another skeleton in its first skin and set-up pose, looping the animation if one is given.
void SetSkeletonData(Ref<SkeletonGraphic> graphic, Ref<SkeletonAsset> skeleton, std::string_view animation);

}  // namespace engine
