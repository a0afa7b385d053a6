#include "ui/ui_setup.h"

#include "engine/objects/component_type.h"
#include "ui/loc/localized_dropdown_options.h"
#include "ui/loc/localized_text.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/hover_sound.h"
#include "ui/sound/ui_sfx.h"

namespace ui {

void RegisterUi() {
  engine::Register<ButtonHoverSwap, ErrorToast, ErrorToastView, LocalizedDropdownOptions, LocalizedText, SoundManager,
                   UiSfxOverride>();
}

}  // namespace ui
