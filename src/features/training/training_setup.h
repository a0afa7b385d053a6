#pragma once

namespace features {

void RegisterTraining();

}  // namespace features
