#pragma once

namespace match {

void RegisterResolutionPanels();

}  // namespace match
