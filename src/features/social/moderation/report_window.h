/*
 * Splits the dialog in two: a view that holds widgets and colours, and a component that holds the
 * target, the picked reason and the pending reply. Callers come in through the static Open, which
 * keeps at most one window by way of a static reference.
 */
#pragma once
// Asks why something is reported, and sends the report.

#include "engine/ui/panel.h"
#include "features/social/moderation/dialogs.h"
#include "features/social/moderation/report_target.h"
#include "features/social/social_ui.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"

namespace features {

struct ReportWindowView : ui::ClosableView {
  Ref<Text> subjectText, previewText, errorText, submitLabel;
  std::vector<Ref<Button>> reasonButtons;  // in the order of `ReportWindow::Reasons`
  // Lit by the index of the picked reason, so they need the same order as the buttons.
  std::vector<Ref<engine::Panel>> reasonBorders;
  Ref<InputField> noteField;
  Ref<Button> cancelButton, submitButton;
  Ref<Group> submitGroup;
  Color reasonIdle = ui::Rgb(0x37427A), reasonOn = ui::Rgb(0xF0CF7A);
  FIELDS_AFTER(ui::ClosableView, ReportWindowView, subjectText, previewText, reasonButtons, reasonBorders, noteField,
               errorText, cancelButton, submitButton, submitLabel, submitGroup, reasonIdle, reasonOn)
};

class ReportWindow : public Component {
 public:
  static constexpr std::string_view ResourcePath = "UI/ReportWindow";
  static constexpr double ReplyTimeout = 8;
  // These codes go to the server as they stand. A reason is stored as an index into this array, so
  // a new order here needs the same new order in the view.
  static constexpr std::array Reasons{"name", "insult", "cheat", "spam", "other"};

  static void Open(const ReportTarget& target);
  static bool IsOpen() { return static_cast<bool>(_open); }
  static std::string Shorten(std::string_view text, std::size_t max);

  void Frame() override;

 private:
  void Init(const ReportTarget& target);
  void WriteSubject();
  std::string SubjectText() const;
  void PickReason(std::optional<std::size_t> index);
  void ShowError(const std::string& text);
  void Submit();
  void OnReportResult(bool success, const std::string& error);
  void Close();

  // Close only destroys the window and doesn't reset this, so IsOpen relies on the reference
  // turning false by itself.
  static inline Ref<ReportWindow> _open;
  Ref<ReportWindowView> _view;
  ReportTarget _target;
  // Empty until the first pick; Submit sends nothing while it is.
  std::optional<std::size_t> _reason;
  ReplyWait _reply;
};

}  // namespace features
