/*
 * Registers the component types of the draft and versus screens, tells the match code how to
 * create a versus screen, and adds two entries to the menu's Draft slot.
 */
#include "menu/menu_setup.h"

#include "menu/draft/draft_panel.h"
#include "menu/draft/versus_screen.h"
#include "menu/shell/menu_slots.h"

namespace menu {

void RegisterDraft() {
  using engine::Register;
  Register<DraftCircle, DraftEndCardView, DraftPanel, DraftScreenView, DraftStepView, OlderDraftView>();
  Register<TitleRarityBadge, VersusScreenView, VersusTrophyView>();
  match::VersusPresenter::Create = []() -> match::VersusPresenter* { return VersusScreen::Create(); };
  MenuSlots::Add(MenuSlot::Draft, "draft/page");
  MenuSlots::Add(MenuSlot::Draft, "menu/found_match");
}

}  // namespace menu
