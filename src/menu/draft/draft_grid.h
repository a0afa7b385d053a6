#pragma once
// The circles of all champions that can be drafted, and the slots of those that were.

#include "engine/assets/template.h"
#include "menu/draft/champions.h"
#include "menu/draft/draft_sides.h"

namespace menu {

// "draft/circle"
struct DraftCircle : Component {
  Ref<Button> button;
  Ref<Picture> portrait;
  Ref<Object> currentSelected, bannedPictoBlue, bannedPictoRed, alreadySelectedBlue, freeRotation, lockedChampion;
  FIELDS(DraftCircle, button, portrait, currentSelected, bannedPictoBlue, bannedPictoRed, alreadySelectedBlue,
         freeRotation, lockedChampion)

  base::Name pawnId;
};

class DraftGrid {
 public:
  static constexpr float AlreadySelectedPortraitAlpha = 0.35f;

  // A copy of `nameTemplate`, if there is one, names each circle.
  void Build(Part parent, Ref<engine::Template> circle, Ref<Text> nameTemplate, const DraftSides& draft,
             const std::function<void(base::Name)>& clicked);
  void Refresh(const DraftSides& draft, bool isReadOnly);
  void Select(base::Name pawnId);
  void Close();
  DraftSides::Ids Choices() const;  // what may be clicked now

  static void UpdateSlotList(Part parent, const DraftSides::Ids& ids, const std::function<void(Object&)>& filled);

 private:
  std::vector<Ref<DraftCircle>> _circles;
};

}  // namespace menu
