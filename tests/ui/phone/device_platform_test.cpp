#include "content/device/device_platform.h"

#include <doctest/doctest.h>

using content::DevicePlatform;

namespace {
struct Picture : engine::Asset {};
}  // namespace

TEST_CASE("a phone takes its own variant where there is one") {
  Picture desktop, phone;
  engine::Ref<Picture> none;
  CHECK(DevicePlatform::Pick<Picture>(desktop, phone) == &desktop);
  engine::SetPhone(true);
  CHECK(DevicePlatform::Pick<Picture>(desktop, phone) == &phone);
  CHECK(DevicePlatform::Pick<Picture>(desktop, none) == &desktop);
  engine::SetPhone(false);
}

TEST_CASE("a desktop can pretend to have a phone's notch") {
  CHECK(DevicePlatform::FakePhoneSafeArea(844, 390) == base::Rect{47, 21, 750, 369});
  CHECK(DevicePlatform::FakePhoneSafeArea(390, 844) == base::Rect{0, 34, 390, 763});
}
