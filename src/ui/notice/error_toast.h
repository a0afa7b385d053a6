#pragma once
// A short message over everything else, for four seconds in which the screen isn't black: what went wrong, or good
// news.
//
//   ErrorToast::ShowMessage(Loc::TOr("toast.title.shop", "Boutique"), reason);
//   ErrorToast::ShowMessage(title, message, false);     without the sound of an error
//
// A scene may hold a toast of its own; else one is made, and stays.

#include "engine/objects/component.h"
#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "engine/ui/picture.h"

namespace ui {

// How it looks.
struct ErrorToastView : engine::Component {
  static constexpr std::string_view ResourcePath = "UI/ErrorToastPanel";
  engine::Ref<engine::Text> titleText, messageText;
  engine::Ref<engine::Picture> icon;
  FIELDS(ErrorToastView, titleText, messageText, icon)
};

class ErrorToast : public engine::Component {
 public:
  static constexpr std::string_view ResourcePath = "ErrorToast";
  engine::Ref<engine::Text> messageText;  // until a view brings its own
  engine::Ref<engine::Group> canvasGroup;
  float holdDuration = 2.5f, fadeDuration = 0.5f;  // game time
  FIELDS(ErrorToast, messageText, canvasGroup, holdDuration, fadeDuration)

  static void ShowMessage(std::string_view message) { ShowMessage({}, message); }
  static void ShowMessage(std::string_view title, std::string_view message, bool errorSound = true);
  static void Hide();  // what no longer holds
  static ErrorToast* Instance() { return _instance.Get(); }

  void Show(std::string_view message, std::string_view title = {}, bool errorSound = true);

  void Created() override;

 private:
  static void CreateOverlay();
  bool TakePlace();
  void AdoptView();
  engine::Sequence Fade();

  static inline engine::Ref<ErrorToast> _instance;
  engine::Ref<ErrorToastView> _view;
  engine::SequenceHandle _showing;
  bool _autoCreated = false;
};

}  // namespace ui
