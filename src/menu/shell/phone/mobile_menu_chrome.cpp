/*
 * Owns the parts that lay out one phone menu and runs them in a fixed order. Created measures the
 * bars, Started does what needs the navigator and the bar's row, and Late puts the layout in place
 * again and again, after the others have moved things. A changed screen goes through FitBars,
 * which measures anew and makes the next Late fit the pages again. ExtraTop and ExtraBottom are
 * shared with layouts elsewhere, such as the margins of MenuPageLayout.
 */
#include "menu/shell/phone/mobile_menu_chrome.h"

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/graphics/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/phone/building_labels.h"
#include "menu/shell/phone/phone_bars.h"
#include "menu/shell/phone/phone_lobby.h"
#include "menu/shell/phone/phone_pages.h"
#include "menu/shell/phone/phone_widgets.h"

namespace menu {

// Members are built in this order and refer to those before them, so canvas has to stay first and
// bars second. The struct is held by pointer and never moved, which keeps these references valid.
struct MobileMenuChrome::Parts {
  PhoneCanvas canvas;
  PhoneBars bars{canvas};
  PhoneLobby lobby{canvas, bars};
  PhonePages pages{canvas, bars};
  PhoneCard card{canvas, bars};
  PhoneWidgets widgets{canvas};
  BuildingLabels labels{canvas};
};

// Both are defined here because the unique_ptr needs the complete Parts to delete it.
MobileMenuChrome::MobileMenuChrome() = default;
MobileMenuChrome::~MobileMenuChrome() = default;

void MobileMenuChrome::Install(Part canvasRoot) {
  if (canvasRoot && canvasRoot->Get<MobileMenuChrome>()) return;
  ExtraTop = ExtraBottom = 0;
  if (canvasRoot && content::DevicePlatform::IsMobile()) canvasRoot->Add<MobileMenuChrome>();
}

void MobileMenuChrome::Created() {
  Instance = this;
  if (auto* canvas = object().Get<engine::Canvas>()) canvas->Fit();
  _parts.reset(new Parts{PhoneCanvas(object())});
  FitBars();
  WhileAlive(engine::ScreenChanged(), &MobileMenuChrome::FitBars);
}

void MobileMenuChrome::FitBars() {
  // The growth read next follows from this measurement.
  _parts->bars.Measure();
  ExtraTop = _parts->bars.ExtraTop();
  ExtraBottom = _parts->bars.ExtraBottom();
  _parts->bars.Place();
  _parts->card.Place();
  _parts->widgets.RestoreBanner();  // it is enlarged again as far as there is room now
  _arePagesFitted = false;
}

void MobileMenuChrome::Started() {
  _parts->bars.MeasureIconLift();
  if (_parts->canvas.cfg.alwaysShowBuildingNames) _parts->labels.Build();
  MenuNavigator* navigator = MenuNavigator::Instance();  // pages need the bar's room, and their arrow leads back
  if (Object* bar = _parts->canvas.Find("BottomBar"); bar && navigator) navigator->AddMapOnlyObject(bar);
}

void MobileMenuChrome::Late() {
  Parts& parts = *_parts;
  // Leaving before the flags are touched means that fitting and scrolling are tried again once the
  // canvas has a size.
  if (!parts.canvas.HasSize()) return;
  parts.bars.Place();
  if (!std::exchange(_arePagesFitted, true)) parts.pages.Fit();
  if (!_mapScrollDone) ScrollMapToStart();
  parts.card.Place();
  parts.card.KeepLogoClear();
  parts.bars.Bleed();
  parts.widgets.Place(News);
  parts.lobby.Place();
  // Names come last, as they keep clear of the rectangles that the steps above have just set.
  parts.labels.Place(News);
}

void MobileMenuChrome::Destroyed() {
  _parts->widgets.RestoreBanner();
  if (!Instance) ExtraTop = ExtraBottom = 0;  // else they are those of the next menu already
}

void MobileMenuChrome::ScrollMapToStart() {
  Object* view = object().Find("Map/Scroll View");
  auto* scroll = view ? view->Get<engine::ScrollView>() : nullptr;
  if (scroll && scroll->content) {
    const engine::Transform& map = scroll->content->transform();
    // Until the map is taller than its view there is nothing to scroll, so this returns with the
    // flag unset and Late asks again. Where the view or its content is missing, it is marked done
    // at once.
    if (!scroll->IsOn() || map.Size().y * map.LocalScale().y <= view->transform().Size().y + 1) return;
    scroll->SetPosition({scroll->Position().x, base::Clamp01(_parts->canvas.cfg.mapStartVertical)});
  }
  _mapScrollDone = true;
}

}  // namespace menu
