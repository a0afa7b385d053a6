/*
 * Tries the deeds with a break before the server reads their message.
 */
#include "app/deeds/doer.h"

TEST_CASE("what the server has not read when the line breaks") { TryAll(Break::Unread); }
