// Precompiled for the tests of what has no picture.
#include "standard.h"

#include <doctest/doctest.h>
