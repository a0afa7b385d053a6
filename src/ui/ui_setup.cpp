#include "ui/ui_setup.h"

#include "ui/escape/escape_router.h"
#include "ui/escape/modal_popup_guard.h"
#include "ui/identity/identity_setup.h"
#include "ui/loc/localized_dropdown_options.h"
#include "ui/loc/localized_text.h"
#include "ui/motion/motion_effects.h"
#include "ui/notice/error_toast.h"
#include "ui/phone/phone_setup.h"
#include "ui/pips/notification_pip.h"
#include "ui/rig/animator_speed_curve.h"
#include "ui/rig/hover_animations.h"
#include "ui/rig/logo_slot_color_fixer.h"
#include "ui/rig/skeleton_graphic_controller.h"
#include "ui/rig/skeleton_graphic_warmup.h"
#include "ui/settings/settings_setup.h"
#include "ui/sound/hover_sound.h"
#include "ui/sound/now_playing_view.h"
#include "ui/sound/now_playing_widget.h"
#include "ui/sound/ui_sfx.h"
#include "ui/style/neon_text.h"
#include "ui/style/ui_opacity_mask.h"
#include "ui/tooltip/rich_tooltip_config.h"
#include "ui/tooltip/rich_tooltip_view.h"
#include "ui/tooltip/tooltip_manager.h"
#include "ui/widgets/widgets_setup.h"

namespace ui {

void RegisterUi() {
  engine::Register<AnimatorSpeedCurve, ArcaneFrame, ButtonHoverSwap, ErrorToast, ErrorToastView, LiveDotPulse,
                   LocalizedDropdownOptions, LocalizedText, LogoSlotColorFixer, NeonText, NowPlayingView,
                   NowPlayingWidget, RichTooltipView, RigButtonHover, SimpleTooltip, SkeletonGraphicController,
                   SkeletonGraphicWarmup, SmokeScrollEffect, SmokeScrollEffectSprite, SoundManager, TooltipManager,
                   UIOpacityMask, UiBob, UiBreathe, UiChevrons, UiFloat, UiPulse, UiSfxOverride, UiShake, UiShine,
                   UiSpin, UiTwinkle>();
  engine::RegisterRecords<RichTooltipConfigSO>("tooltip look", "");
  engine::Register<EscapeBlocker, ModalPopup, NotificationBadge, NotificationPip>();
  RegisterSettings();
  RegisterWidgets();
  RegisterIdentity();
  RegisterPhone();
}

}  // namespace ui
