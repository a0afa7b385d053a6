#pragma once
// A champion's whole story, over everything else. One is made on first use and kept as long as the scene.

#include "engine/ui/scroll_view.h"
#include "features/common.h"
#include "ui/escape/escape_router.h"

namespace features {

struct LorePopupView : ui::ClosableView {
  Ref<Text> title, body;
  Ref<engine::ScrollView> scroll;
  FIELDS_AFTER(ui::ClosableView, LorePopupView, title, body, scroll)

  void Close() { object().SetActive(false); }
  OPERATIONS(LorePopupView, Close)
};

class LorePopup {
 public:
  static constexpr std::string_view ResourcePath = "UI/LorePopup";

  static void Open(std::string_view title, std::string_view body);
  static void Close() { SetActive(_view, false); }
  static bool CloseIfOpen();
  static bool IsOpen() { return IsActive(_view); }

 private:
  static inline Ref<LorePopupView> _view;
};

void ScrollToTop(Ref<engine::ScrollView> scroll);  // of what it holds now

}  // namespace features
