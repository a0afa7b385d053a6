#pragma once
// The layouts of one screen, which an asset names. A phone takes its own, if there is one; that one alone makes no
// screen.
//
//   Layouts look = Layouts::Of(&QuestScreenSO::panelPrefab, &QuestScreenSO::panelPrefabMobile);
//   if (look) engine::Spawn(look.ForDevice(), parent);

#include "content/device/device_platform.h"
#include "engine/assets/template.h"

namespace content {

// The asset of a screen, of which there is one.
template <class Self>
struct ScreenAsset : engine::Asset {
  static engine::Ref<Self> Load() { return engine::Load<Self>(Self::ResourcePath); }  // none without its file
};

struct Layouts {
  using Layout = engine::Ref<engine::Template>;
  Layout desktop, phone;

  explicit operator bool() const { return static_cast<bool>(desktop); }
  Layout ForDevice() const { return DevicePlatform::Pick(desktop, phone); }

  // None without the asset.
  template <class Screen>
  static Layouts Of(Layout Screen::*desktop, Layout Screen::*phone = nullptr) {
    engine::Ref<Screen> screen = Screen::Load();
    if (!screen) return {};
    return {(*screen).*desktop, phone ? (*screen).*phone : nullptr};
  }
};

}  // namespace content
