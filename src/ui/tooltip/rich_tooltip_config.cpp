/*
 * Asks the asset loader for the config at each call; the result may be null, so check it.
 */
#include "ui/tooltip/rich_tooltip_config.h"

namespace ui {

const RichTooltipConfigSO* RichTooltipConfigSO::Instance() {
  return engine::Load<RichTooltipConfigSO>(ResourcePath).Get();
}

bool RichTooltipConfigSO::IsAvailable() {
  const RichTooltipConfigSO* config = Instance();
  return config && config->view;
}

}  // namespace ui
