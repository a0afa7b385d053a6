#pragma once

namespace features {

void RegisterSocial();

}  // namespace features
