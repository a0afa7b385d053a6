// Precompiled for the tests of what a player sees.
#include "screen.h"

#include <doctest/doctest.h>
