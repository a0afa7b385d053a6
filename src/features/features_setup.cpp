#include "features/features_setup.h"

#include "features/shop/shop_setup.h"

namespace features {

void RegisterFeatures() {
  RegisterShop();
}

}  // namespace features
