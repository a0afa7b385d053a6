/*
 * Registers the phone layout, input bar and keyboard component types with the engine in a single
 * call.
 */
#include "ui/phone/phone_setup.h"

#include "ui/phone/keyboard_lifts.h"
#include "ui/phone/mobile_collapsing_header.h"
#include "ui/phone/mobile_input_bar.h"
#include "ui/phone/mobile_prefab_swap.h"
#include "ui/phone/mobile_scroll_column.h"
#include "ui/phone/mobile_tabs.h"
#include "ui/phone/mobile_zooms.h"

namespace ui {

void RegisterPhone() {
  // This list holds the layout, zoom and tab types, the next one those of the input bar and
  // keyboard.
  engine::Register<MobileCollapsingHeader, MobileFitHeight, MobilePrefabSwap, MobileSafeZoom, MobileTabs,
                   MobileToggleSheet, ScrollColumnLayout>();
  engine::Register<InputFieldLift, MobileInputBar, MobileInputBarButton, MobileInputBarView, MobileKeyboardAdjuster>();
}

}  // namespace ui
