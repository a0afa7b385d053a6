#pragma once
// The plain choice of ridoz, emotes and boat, for a game without the wardrobe. Every pick counts at once.

#include "features/owned/cosmetic_entries.h"
#include "ui/escape/escape_router.h"

namespace features {

struct SelectionCardView : Component {
  Ref<Button> button;
  Ref<Graphic> outline;
  Ref<Picture> portrait;
  Ref<Text> label;
  Ref<Object> isLocked;
  FIELDS(SelectionCardView, button, outline, portrait, label, isLocked)
};

class RidozSelectionPanel : public ui::ClosableView {
 public:
  Ref<Object> cardGridParent, boatGridParent, emoteSection, emoteGridParent, startEmoteGridParent;
  Ref<Text> emoteCountText;
  Ref<SelectionCardView> cardTemplate;
  FIELDS_AFTER(ui::ClosableView, RidozSelectionPanel, cardGridParent, boatGridParent, emoteSection, emoteGridParent,
               startEmoteGridParent, emoteCountText, cardTemplate)

  static bool TryShow();
  void Show();
  void Hide() { SetActive(*this, false); }
  OPERATIONS(RidozSelectionPanel, Hide)

 private:
  using Pick = void (*)(const std::string& id);
  void Fill(Part grid, CosmeticType type, const std::vector<std::string>& chosen, Color mark, Pick pick);
};

}  // namespace features
