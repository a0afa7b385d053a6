#pragma once

namespace match {

void RegisterPawnPanels();

}  // namespace match
