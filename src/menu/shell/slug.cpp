/*
 * Makes a lower-case key of letters and digits, in which each run of other characters between them
 * becomes one underscore.
 */
#include "menu/shell/slug.h"

#include "base/text.h"

namespace menu {

std::string Slug(std::string_view text) {
  std::string slug;
  for (char32_t character : base::Characters(base::WithoutAccents(text))) {
    if (base::IsLetter(character) || base::IsDigit(character)) base::AppendCharacter(slug, base::Lower(character));
    else if (!slug.empty() && slug.back() != '_') slug += '_';
  }
  // One removal is enough, as the loop never adds two in a row.
  if (slug.ends_with('_')) slug.pop_back();
  return slug;
}

}  // namespace menu
