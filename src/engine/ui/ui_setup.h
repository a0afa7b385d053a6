#pragma once

namespace engine {

// Makes templates know canvases, layouts and controls.
void RegisterInterface();

}  // namespace engine
