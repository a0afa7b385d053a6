#pragma once
// Keeps the page's columns clear of a phone's bars and notches, and of each other.

#include "features/common.h"

namespace features {

class CollectionPhoneColumns : public Component {
 public:
  static constexpr float ColumnInset = 60, Gap = 12, SkinBottom = 22;

  Ref<Object> skinColumn, rightColumn, picture;
  FIELDS(CollectionPhoneColumns, skinColumn, rightColumn, picture)

  void Created() override;
  void Frame() override;

 private:
  void KeepSkinColumnLeftOfRightColumn(float leftRim, float bottom);

  float _top = 0, _skinX = 0;  // as authored
};

}  // namespace features
