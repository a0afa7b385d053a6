#pragma once

namespace features {

// Makes templates know the components of this folder.
void RegisterFeatures();

}  // namespace features
