#pragma once

namespace features {

// The windows around players' puzzles. The editor opens them.
void RegisterCommunity();

}  // namespace features
