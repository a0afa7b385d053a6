#include "ui/ui_setup.h"

#include "engine/objects/component_type.h"
#include "ui/loc/localized_dropdown_options.h"
#include "ui/loc/localized_text.h"

namespace ui {

void RegisterUi() { engine::Register<LocalizedDropdownOptions, LocalizedText>(); }

}  // namespace ui
