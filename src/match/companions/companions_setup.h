#pragma once

namespace match {

void RegisterCompanions();  // mascots, their wheel of emotes, and boats

}  // namespace match
