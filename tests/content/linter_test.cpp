#include "content/lint/content_linter.h"

#include <doctest/doctest.h>

#include "base/text.h"

TEST_CASE("the content has no faults") {
  auto faults = content::LintContent();
  INFO(base::Join(faults, "\n"));
  CHECK(faults.empty());
}
