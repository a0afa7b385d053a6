#pragma once

namespace features {

void RegisterTrailerStudio();

}  // namespace features
