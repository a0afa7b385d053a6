// Within a subcase the signal handler of doctest 2.4.9 reads past its own memory, so that a time limit or an assert
// looked like a heap overflow of the test. The address checks report crashes instead, with the test on their stack.
#define DOCTEST_CONFIG_NO_POSIX_SIGNALS
#define DOCTEST_CONFIG_IMPLEMENT_WITH_MAIN
#include <doctest/doctest.h>

// What was freed stays forbidden for 32 MiB more: with the usual 256 a third of the time goes into fresh memory.
// The last one: the search for leaks guesses where a library that came late keeps its threads' data, and may crash
// there.
extern "C" const char* __asan_default_options() {
  return "handle_abort=1:handle_sigill=1:quarantine_size_mb=32:intercept_tls_get_addr=0";
}
