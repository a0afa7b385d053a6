#pragma once
// Fits a camera to the shape of the screen: a narrow one shows more height.

#include "match/common.h"

namespace match {

struct RatioZPair {
  float aspectRatio = 1;  // width by height
  float cameraZ = 0;
  float orthoSize = 5;    // half the height that is shown
  FIELDS(RatioZPair, aspectRatio, cameraZ, orthoSize)
};

class CameraAdaptateurSpriteWorld : public Component {
 public:
  std::vector<RatioZPair> ratioPoints{{0.5625f, -30, 12}, {1.7778f, -10, 8}, {3, -5, 5}};
  float lerpSpeed = 5;  // a second
  FIELDS(CameraAdaptateurSpriteWorld, ratioPoints, lerpSpeed)

  void Started() override;
  void Frame() override;

  float TargetOrthoSize() const;
  // Between the points, and on in the same line beyond them.
  float EvaluateZ(float aspect) const;
  float EvaluateOrthoSize(float aspect) const;

 private:
  void Aim();

  float _targetZ = 0, _targetOrthoSize = 0, _lastAspect = 0;
};

}  // namespace match
