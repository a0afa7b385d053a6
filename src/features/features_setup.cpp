#include "features/features_setup.h"

namespace features {

void RegisterFeatures() {}

}  // namespace features
