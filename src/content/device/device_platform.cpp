/*
 * Scales fixed phone margins to a given screen: 390 x 844 gives {0, 34, 390, 763}, and 844 x 390
 * gives {47, 21, 750, 369}.
 */
#include "content/device/device_platform.h"

namespace content {

base::Rect DevicePlatform::FakePhoneSafeArea(float width, float height) {
  if (width < height) {
    float top = 47 * height / 844, bottom = 34 * height / 844;
    return {0, bottom, width, height - top - bottom};
  }
  float side = 47 * width / 844, bottom = 21 * height / 390;
  return {side, bottom, width - 2 * side, height - bottom};
}

}  // namespace content
