#pragma once

namespace features {

void RegisterLessons();

}  // namespace features
