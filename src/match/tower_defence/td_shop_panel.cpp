/*
 * Opens and closes the panel by switching its object's active state.
 */
#include "match/tower_defence/td_shop_panel.h"

namespace match {

void TDShopPanel::Show() { SetActive(object(), true); }
void TDShopPanel::Hide() { SetActive(object(), false); }

}  // namespace match
