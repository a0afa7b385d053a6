#include "ui/widgets/widgets_setup.h"

#include "engine/objects/component_type.h"
#include "ui/widgets/line_graph.h"
#include "ui/widgets/screen_fit.h"
#include "ui/widgets/tournament_screen.h"

namespace ui {

void RegisterWidgets() {
  engine::Register<MobileCanvasScale, MobileWindowFit, RectSizeWatcher, SafeAreaHandler, UILineGraph>();
  engine::RegisterRecords<TournamentScreenSO>("tournament screen", "");
}

}  // namespace ui
