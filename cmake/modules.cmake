# One library for each folder of src, one test program for each folder of tests. Sources are found by themselves.

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

add_compile_options(
  -Wall -Wextra -Werror -Wshadow-uncaptured-local -Wno-missing-field-initializers -Wno-sign-compare
  -fno-fast-math -ffp-contract=off  # the same floats on every device
  -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=
  $<$<CONFIG:Debug>:-O0> $<$<CONFIG:Debug>:-gline-tables-only> $<$<CONFIG:Release>:-O2>
  "$<$<COMPILE_LANGUAGE:CXX>:SHELL:-Xclang -fno-pch-timestamp>")
add_link_options(-fuse-ld=lld -Wl,--as-needed)  # a program loads only the libraries that it uses
if(QUENVALE_CHECKS)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

find_package(Threads REQUIRED)
find_package(PkgConfig REQUIRED)

# Worktrees share what ccache keeps. Precompiled headers hold their checkout's path, so they would keep them apart.
if(CCACHE AND NOT IS_DIRECTORY ${CMAKE_SOURCE_DIR}/.git)
  set(SHARES_CACHE ON)
endif()

function(standard_headers target)
  if(SHARES_CACHE)
    target_compile_options(${target} PRIVATE "SHELL:-include ${CMAKE_SOURCE_DIR}/cmake/standard.h")
  else()
    target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/cmake/standard.h ${ARGN})
  endif()
endfunction()

add_library(test_main OBJECT tests/main.cpp)

# Sources below a folder, without those of a module declared earlier inside it.
function(sources_in folder result)
  file(GLOB_RECURSE found CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.c)
  get_property(inner GLOBAL PROPERTY MODULE_FOLDERS)
  foreach(module_folder ${inner})
    list(FILTER found EXCLUDE REGEX "/${module_folder}/")
  endforeach()
  set_property(GLOBAL APPEND PROPERTY MODULE_FOLDERS ${folder})
  set(${result} ${found} PARENT_SCOPE)
endfunction()

function(link_packages target scope)
  foreach(package ${ARGN})
    pkg_check_modules(${package} REQUIRED IMPORTED_TARGET ${package})
    target_link_libraries(${target} ${scope} PkgConfig::${package})
  endforeach()
endfunction()

# module(NAME [FROM folder] [NEEDS modules...] [PACKAGES pkg-config names...] [LIBRARIES names...])
function(module name)
  cmake_parse_arguments(ARG "" "FROM" "NEEDS;PACKAGES;LIBRARIES" ${ARGN})
  if(NOT ARG_FROM)
    set(ARG_FROM src/${name})
  endif()
  sources_in(${ARG_FROM} sources)
  string(REPLACE "/" "_" target ${name})
  add_library(${target} STATIC ${sources})
  target_include_directories(${target} PUBLIC src)
  standard_headers(${target})
  target_link_libraries(${target} PUBLIC ${ARG_NEEDS} ${ARG_LIBRARIES} Threads::Threads)
  link_packages(${target} PUBLIC ${ARG_PACKAGES})
  test_program(${target} ${name})
endfunction()

function(test_program target name)
  sources_in(tests/${name} tests)
  if(tests)
    add_executable(${target}_test ${tests})
    target_include_directories(${target}_test PRIVATE tests)
    standard_headers(${target}_test <doctest/doctest.h>)
    target_link_libraries(${target}_test PRIVATE ${target} test_main)
    add_test(NAME ${name} COMMAND ${target}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  endif()
endfunction()

function(program name)
  cmake_parse_arguments(ARG "" "FROM" "NEEDS;PACKAGES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${ARG_FROM}/*.cpp)
  if(sources)
    add_executable(${name} ${sources})
    standard_headers(${name})
    target_link_libraries(${name} PRIVATE ${ARG_NEEDS})
    link_packages(${name} PRIVATE ${ARG_PACKAGES})
  endif()
endfunction()
