/*
 * Tries the deeds with a break between the server's work and its answer.
 */
#include "app/deeds/doer.h"

TEST_CASE("what the server has done when the line breaks, without a word to the player") { TryAll(Break::Unheard); }
