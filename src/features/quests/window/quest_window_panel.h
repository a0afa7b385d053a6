#pragma once
// Opens and closes the quest window: a page of the main menu, and anywhere else a window over the scene.

#include "features/common.h"

namespace features {

class QuestTable;

class QuestWindowPanel : public Component {
 public:
  static constexpr std::string_view PageName = "menu.page.quests";

  static QuestWindowPanel& Instance();
  static bool IsAvailable();
  static bool TryShow();  // false: the older panel has to do
  static bool IsOpenNow() { return _instance && _instance->IsOpen(); }

  void Show();
  void Hide();
  bool IsOpen() const;

  void Created() override;
  void Frame() override;

 private:
  bool Build();

  static inline Ref<QuestWindowPanel> _instance;
  Ref<QuestTable> _table;  // on the view's object
  bool _isPage = false, _wasOpen = false;
};

}  // namespace features
