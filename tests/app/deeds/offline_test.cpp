/*
 * Tries the deeds with the connection already gone when they are done.
 */
#include "app/deeds/doer.h"

TEST_CASE("what is done without a connection") { TryAll(Break::Offline); }
