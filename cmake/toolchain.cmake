# Clang everywhere: the sequences of the engine are coroutines, which older GCCs miscompile.
set(CMAKE_C_COMPILER clang-16)
set(CMAKE_CXX_COMPILER clang++-16)
