#pragma once
// Whether this is a phone, what its screen is like, and which variant of a screen belongs on it.

#include "engine/assets/asset.h"
#include "engine/graphics/screen.h"

namespace content {

struct DevicePlatform {
  static bool IsMobile() { return engine::IsPhone(); }
  static float Dpi() { return engine::CurrentScreen().dotsPerInch; }
  static int ScreenWidth() { return static_cast<int>(engine::CurrentScreen().size.x); }
  static int ScreenHeight() { return static_cast<int>(engine::CurrentScreen().size.y); }
  static base::Rect SafeArea() { return engine::CurrentScreen().safeArea; }

  // What a phone of 844 x 390 leaves free, on a screen of another size: to try phone layouts on a desktop.
  static base::Rect FakePhoneSafeArea(float width, float height);

  // On a phone its own variant, if there is one.
  template <class T>
  static engine::Ref<T> Pick(engine::Ref<T> desktop, engine::Ref<T> mobile) {
    return IsMobile() && mobile ? mobile : desktop;
  }
  template <class T>
  static engine::Ref<T> LoadResource(std::string_view path) {
    return engine::LoadForDevice<T>(path);
  }
};

}  // namespace content
