#include "features/tutorials/tutorials_setup.h"

#include "features/tutorials/click_hint.h"
#include "features/tutorials/spotlight/tutorial_hover_proxy.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"
#include "features/tutorials/tutorial_skip_button.h"

namespace features {

void RegisterTutorials() {
  engine::Register<HintBubble, SpotlightArrows, SpotlightRings, TutorialHoleMask, TutorialOverlay>();
  engine::Register<ClickHint, TutorialHoverProxy, TutorialSkipButtonView>();
  engine::RegisterRecords<TutorialSteps>("tutorial", std::string(TutorialSteps::Folder));
}

}  // namespace features
