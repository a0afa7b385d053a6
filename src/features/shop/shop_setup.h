#pragma once

namespace features {

void RegisterShop();

}  // namespace features
