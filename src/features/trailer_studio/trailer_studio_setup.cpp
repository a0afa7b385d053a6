/*
 * Makes the studio's two components and its map catalogue known to the engine, so that scenes and
 * records can use them.
 */
#include "features/features_setup.h"

#include "features/trailer_studio/trailer_config.h"
#include "features/trailer_studio/trailer_mode_controller.h"
#include "features/trailer_studio/trailer_studio_entry.h"

namespace features {

void RegisterTrailerStudio() {
  engine::Register<TrailerModeController, TrailerStudioBoot>();
  engine::RegisterRecords<TrailerStudioCatalogSO>("the maps of the trailer studio", "");
}

}  // namespace features
