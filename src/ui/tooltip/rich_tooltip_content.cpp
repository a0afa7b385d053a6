/*
 * Flattens rich content into text with one part to a line: big value, description, lines, then
 * rows. Title, subtitle, chips, note and footer are left out.
 */
#include "ui/tooltip/rich_tooltip_content.h"

#include "ui/loc/loc.h"

namespace ui {

std::string RichTooltipContent::PlainDescription() const {
  std::string all;
  auto add = [&](const std::string& text) {
    if (!all.empty()) all += "\n";
    all += text;
  };
  if (!BigValue.empty()) add(BigValue);
  if (!Description.empty()) add(Description);
  for (const Line& line : Lines) add(line.Text);
  for (const Row& row : Rows) add(Loc::TOr("common.labelled", "{0} : {1}", row.Label, row.Value));
  return all;
}

}  // namespace ui
