/*
 * Declares the comments panel and the row it fills. Other code reaches the panel through Instance,
 * which gives null when there is none, and calls Open with a puzzle's id; the rows then follow
 * from the server's answer.
 */
#pragma once
// A plain list of a puzzle's comments, for an editor that has no comments window: "community/comments_panel".

#include "engine/assets/template.h"
#include "engine/text/font.h"
#include "features/common.h"
#include "net/wire/puzzle_records.h"
#include "ui/escape/escape_router.h"

namespace features {

struct PuzzleCommentRowUI : Component {
  Ref<Text> usernameText, dateText, commentText;
  FIELDS(PuzzleCommentRowUI, usernameText, dateText, commentText)

  void Bind(const std::string& username, const std::string& date, const std::string& comment);
};

class PuzzleCommentsPanel : public ui::ClosableView {
 public:
  // The template that rows are spawned from when no rowPrefab is set.
  static constexpr std::string_view PlainRow = "community/comments_panel_row";

  Ref<Object> panelRoot, content;
  Ref<Text> emptyLabel, titleText;
  Ref<engine::Template> rowPrefab;  // none: the plain one
  Ref<engine::Font> font;           // of plain rows
  FIELDS_AFTER(ui::ClosableView, PuzzleCommentsPanel, panelRoot, content, emptyLabel, titleText, rowPrefab, font)

  static PuzzleCommentsPanel* Instance() { return _instance.Get(); }
  // Needs no panel, so other code can use it for its own dates.
  static std::string FormatWhen(std::string_view date, const std::string& justNow);
  void Open(const std::string& puzzleId, const std::string& title);
  void Close();

  void Created() override;

 private:
  void HandleComments(const std::string& puzzleId, const std::vector<net::PuzzleCommentInfo>& comments);
  void ShowOnly(const std::string& message);
  void BuildRow(const net::PuzzleCommentInfo& comment);

  // Set in Created by the first panel.
  static inline Ref<PuzzleCommentsPanel> _instance;
  // The rows now shown, kept so that ShowOnly can destroy them before others are built.
  std::vector<Ref<Object>> _rows;
  // The puzzle opened last; answers for any other are dropped.
  std::string _puzzleId;
};

}  // namespace features
