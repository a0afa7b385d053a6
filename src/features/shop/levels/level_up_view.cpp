#include "features/shop/levels/level_up_view.h"

namespace features {

void LevelUpView::ArrangeCards(std::size_t count) {
  constexpr std::size_t mostColumns = 5;
  SetActive(rewardGrid, count > 0);
  SetActive(emptyBox, count == 0);
  if (!rewardGrid || count == 0) return;
  bool isOneRow = count <= mostColumns;
  rewardGrid->columns = static_cast<int>(std::min(count, mostColumns));
  rewardGrid->padding.top = isOneRow ? 28 : 6;
  rewardGrid->cell = isOneRow ? oneRowCell : manyRowsCell;
}

}  // namespace features
