#include "features/features_setup.h"

#include "features/collection/collection_setup.h"
#include "features/shop/shop_setup.h"
#include "features/social/social_setup.h"
#include "features/tower_defence/tower_defence_setup.h"
#include "features/tutorials/tutorials_setup.h"
#include "features/wardrobe/wardrobe_setup.h"

namespace features {

void RegisterFeatures() {
  RegisterCollection();
  RegisterShop();
  RegisterWardrobe();
  RegisterTowerDefence();
  RegisterSocial();
  RegisterTutorials();
}

}  // namespace features
