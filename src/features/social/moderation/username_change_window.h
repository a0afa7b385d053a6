/*
 * Keeps the widgets and colours in a view and the state in a component: the name at opening, the
 * check that is pending, the awaited reply and whether an error shows. The static Open is the way
 * in and replaces a window that already stands.
 */
#pragma once
// Where the player takes another name. It is checked here while it is typed, and by the server once the typing stops.

#include "engine/ui/panel.h"
#include "features/social/moderation/dialogs.h"
#include "features/social/social_ui.h"
#include "net/wire/absent.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"

namespace features {

struct UsernameChangeWindowView : ui::ClosableView {
  Ref<Text> currentText, hintText, errorText, submitLabel;
  Ref<InputField> nameField;
  Ref<engine::Panel> fieldBorder;
  Ref<Button> cancelButton, submitButton;
  Ref<Group> submitGroup;
  Color fieldIdle = ui::Rgb(0x37427A), fieldFocus = ui::Rgb(0xF0CF7A), fieldError = ui::Rgb(0xFF5D73);
  Color hintColor = ui::Rgb(0xB9C3EE), availableColor = ui::Rgb(0xF0CF7A);
  FIELDS_AFTER(ui::ClosableView, UsernameChangeWindowView, currentText, nameField, fieldBorder, hintText, errorText,
               cancelButton, submitButton, submitLabel, submitGroup, fieldIdle, fieldFocus, fieldError, hintColor,
               availableColor)
};

class UsernameChangeWindow : public Component {
 public:
  static constexpr std::string_view ResourcePath = "UI/UsernameChangeWindow";
  // CheckDelay is in real seconds and counts from the last change of the text. ReplyTimeout covers
  // only the change of name itself; an availability check that gets no answer is simply not
  // reported.
  static constexpr double CheckDelay = 0.45, ReplyTimeout = 8;

  static void Open();
  static bool IsOpen() { return static_cast<bool>(_open); }
  static std::string LocalProblem(std::string_view name);  // empty: none

  void Frame() override;

 private:
  void Init();
  // Read anew from the field at each use, so that a delayed check or a late answer is measured
  // against the present text.
  std::string Typed() const { return SocialUi::Typed(_view->nameField); }
  void OnTyped();
  Sequence CheckSoon();
  void OnCheckResult(const net::Text& username, bool available);
  void Submit();
  void OnUsernameResult(bool success, const net::Text& username, const net::Text& error);
  void ShowError(const std::string& text);
  void RefreshSubmit();
  void PaintField();
  void Close();

  // Never reset by hand: IsOpen depends on the reference turning false when its window is
  // destroyed.
  static inline Ref<UsernameChangeWindow> _open;
  Ref<UsernameChangeWindowView> _view;
  // The name when the window opened. A typed name equal to it is neither checked nor sent.
  std::string _current;
  // Kept so that the next change of the text can stop the check before it asks.
  engine::SequenceHandle _pendingCheck;
  ReplyWait _reply;
  // Written by ShowError alone, and read by PaintField in every frame.
  bool _hasError = false;
};

}  // namespace features
