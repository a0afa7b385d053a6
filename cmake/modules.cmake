# One library for each folder of src, one test program for each folder of tests. Sources are found by themselves.

include(cmake/joined.cmake)

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1
      CCACHE_DEPEND=1  # or what is edited while it compiles would be kept under its old text, for all clones
      CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

add_compile_options(
  -Wall -Wextra -Werror -Wshadow-uncaptured-local -Wno-missing-field-initializers -Wno-sign-compare
  -fno-fast-math -ffp-contract=off  # the same floats on every device
  -pthread  # some packages ask for it, and precompiled headers have to agree
  -ffile-prefix-map=${CMAKE_SOURCE_DIR}/=
  $<$<CONFIG:Debug>:-O0> $<$<CONFIG:Debug>:-gline-tables-only> $<$<CONFIG:Release>:-O2>
  "$<$<COMPILE_LANGUAGE:CXX>:SHELL:-Xclang -fno-pch-timestamp>")
add_link_options(-fuse-ld=lld -Wl,--as-needed)  # a program loads only the libraries that it uses
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <LINK_FLAGS> <OBJECTS>")  # libraries only name their objects
if(QUENVALE_CHECKS)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined -no-pie)  # else each start relocates millions of places for reports
endif()

find_package(Threads REQUIRED)
find_package(PkgConfig REQUIRED)

# With checks, what all tests run through is optimized a little. The rest compiles in half the time without.
function(optimize target headers)
  if(headers MATCHES standard)
    target_compile_options(${target} PRIVATE $<$<CONFIG:Debug>:-O1>)
  endif()
endfunction()

# Headers that nearly every source reads are compiled once in each build folder. ccache can't compare the results, since
# they name the files of their clone. It compares the text beside them instead, and sources name the result by a path
# that is the same everywhere: so it finds what another clone has compiled.
foreach(headers standard standard_test screen screen_test)
  set(text ${CMAKE_SOURCE_DIR}/cmake/headers/${headers}.h)
  add_library(${headers}_headers OBJECT ${text})
  set_source_files_properties(${text} PROPERTIES LANGUAGE CXX)
  set_target_properties(${headers}_headers PROPERTIES CXX_COMPILER_LAUNCHER "")
  target_compile_options(${headers}_headers PRIVATE "SHELL:-x c++-header")
  optimize(${headers}_headers ${headers})
  target_include_directories(${headers}_headers PRIVATE ${CMAKE_SOURCE_DIR}/src)
  add_custom_command(
    OUTPUT headers/${headers}.pch
    COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 $<$<CONFIG:Release>:-DNDEBUG> -I${CMAKE_SOURCE_DIR}/src
            -x c++ ${text} -E -dD -P -o headers/${headers}.pch.sum
    COMMAND ${CMAKE_COMMAND} -E copy $<TARGET_OBJECTS:${headers}_headers> headers/${headers}.pch
    DEPENDS ${headers}_headers $<TARGET_OBJECTS:${headers}_headers>
    COMMENT "Compiling ${headers}.h" VERBATIM)
  add_custom_target(${headers}_compiled DEPENDS headers/${headers}.pch)
endforeach()

function(use_headers target headers)
  optimize(${target} ${headers})
  set(compiled headers/${headers}.pch)
  target_compile_options(${target} PRIVATE "$<$<COMPILE_LANGUAGE:CXX>:SHELL:-Xclang -include-pch -Xclang ${compiled}>")
  get_target_property(sources ${target} SOURCES)
  set_property(SOURCE ${sources} APPEND PROPERTY OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${compiled})
  add_dependencies(${target} ${headers}_compiled)
endfunction()
set(HEADERS standard)  # of the modules and programs that are declared next

add_library(test_main OBJECT tests/main.cpp tests/player.cpp)
target_include_directories(test_main PRIVATE ${CMAKE_SOURCE_DIR}/src)

# Sources below a folder, without those of a module declared earlier inside it.
function(sources_in folder result)
  file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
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
  add_library(${target} STATIC)
  compile(${target} ${sources})
  target_include_directories(${target} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  use_headers(${target} ${HEADERS})
  target_link_libraries(${target} PUBLIC ${ARG_NEEDS} ${ARG_LIBRARIES} Threads::Threads)
  link_packages(${target} PUBLIC ${ARG_PACKAGES})
  if(NOT name MATCHES /)  # those inside another are tested with it
    test_program(${target})
  endif()
endfunction()

# Each source is a run of its own, so that all cores have work.
function(test_each_source program)
  foreach(source ${ARGN})
    file(STRINGS ${source} cases REGEX "^TEST_CASE" LIMIT_COUNT 1)
    if(cases)
      string(REGEX REPLACE "^.*/tests/(.*)\\.cpp$" "\\1" name ${source})
      add_test(NAME ${name} COMMAND ${program} --source-file=*tests/${name}.cpp WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    endif()
  endforeach()
endfunction()

# Sounds, fonts and pictures are there when the program is. Its compilation doesn't wait for them.
function(looks_at_assets program)
  set_property(TARGET ${program} APPEND PROPERTY LINK_DEPENDS ${CMAKE_BINARY_DIR}/baked)
endfunction()

function(test_program module)
  sources_in(tests/${module} tests)
  if(tests)
    add_executable(${module}_test)
    compile(${module}_test ${tests})
    target_include_directories(${module}_test PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    use_headers(${module}_test ${HEADERS}_test)
    target_link_libraries(${module}_test PRIVATE ${module} test_main)
    test_each_source(${module}_test ${tests})
    if(HEADERS STREQUAL screen)
      looks_at_assets(${module}_test)
    endif()
  endif()
endfunction()

function(program name)
  cmake_parse_arguments(ARG "" "FROM" "NEEDS;PACKAGES" ${ARGN})
  sources_in(${ARG_FROM} sources)
  if(sources)
    add_executable(${name} ${sources})
    use_headers(${name} ${HEADERS})
    target_link_libraries(${name} PRIVATE ${ARG_NEEDS})
    link_packages(${name} PRIVATE ${ARG_PACKAGES})
  endif()
endfunction()
