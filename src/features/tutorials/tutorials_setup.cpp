/*
 * Makes the tutorials' components and step lists known to the engine, and puts the template of the
 * menu tutorial into the menu's overlay slot.
 */
#include "features/features_setup.h"

#include "features/tutorials/click_hint.h"
#include "features/tutorials/onboarding/menu_tutorial_controller.h"
#include "features/tutorials/spotlight/spotlight_marks.h"
#include "features/tutorials/steps/tutorial_controller.h"
#include "features/tutorials/tutorial_skip_button.h"
#include "menu/shell/menu_slots.h"

namespace features {

void RegisterTutorials() {
  engine::Register<HintBubble, SpotlightArrows, SpotlightRings, TutorialHoleMask, TutorialOverlay>();
  engine::Register<ClickHint, TutorialHoverProxy, TutorialSkipButtonView>();
  engine::Register<MenuTutorialController, TutorialController>();
  // The folder has to be the one that FindStep loads from, hence the shared constant.
  engine::RegisterRecords<TutorialSteps>("tutorial", std::string(TutorialSteps::Folder));
  menu::MenuSlots::Add(menu::MenuSlot::Overlay, std::string(MenuTutorialController::TemplatePath));
}

}  // namespace features
