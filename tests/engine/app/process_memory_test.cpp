/*
 * Writes one byte into a private file mapping made executable, then checks that GiveBackCode
 * leaves it alone.
 */
#ifdef __linux__
#include "engine/app/process_memory.h"

#include <doctest/doctest.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdio>

TEST_CASE("code that a debugger or an overlay has written into stays as it is") {
  std::FILE* file = std::tmpfile();
  long page = sysconf(_SC_PAGESIZE);
  REQUIRE(ftruncate(fileno(file), 2 * page) == 0);
  auto* code = static_cast<char*>(
      mmap(nullptr, static_cast<std::size_t>(2 * page), PROT_READ | PROT_WRITE, MAP_PRIVATE, fileno(file), 0));
  REQUIRE(code != MAP_FAILED);
  // Writing gives the second page a private copy; fetched from the file again, it would hold a
  // zero here.
  code[page] = 'x';
  mprotect(code, static_cast<std::size_t>(2 * page), PROT_READ | PROT_EXEC);

  engine::GiveBackCode();
  CHECK(code[page] == 'x');

  munmap(code, static_cast<std::size_t>(2 * page));
  std::fclose(file);
}
#endif
