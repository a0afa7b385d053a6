# Joined sources: a dozen neighbours are compiled as one and read their headers once, which takes a third of the time.
# Who edits a source wants it back in seconds: from its first change on it is compiled alone.

option(QUENVALE_JOINED "Compile neighbouring sources together until they are edited" OFF)

set(joined ${CMAKE_BINARY_DIR}/joined)
if(NOT EXISTS ${joined}/begun)
  file(WRITE ${joined}/begun "")
endif()

# Sources that were not edited since this build folder was made, and have no options of their own.
function(can_be_joined source result)
  get_source_file_property(options ${source} COMPILE_OPTIONS)
  if(options OR ${source} IS_NEWER_THAN ${joined}/begun)
    set(${result} NO PARENT_SCOPE)
  else()
    set(${result} YES PARENT_SCOPE)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${source})  # to notice its first change
  endif()
endfunction()

# compile(TARGET SOURCES...): twelve together at most. From six on, the next folder begins anew.
function(compile target)
  if(NOT QUENVALE_JOINED)
    target_sources(${target} PRIVATE ${ARGN})
    return()
  endif()
  target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR})
  set(number 0)
  set(count 12)
  foreach(source ${ARGN})
    string(REGEX MATCH "^${CMAKE_SOURCE_DIR}/[^/]+/[^/]+/[^/]+/" folder ${source})
    if(count EQUAL 12 OR (count GREATER 5 AND NOT folder STREQUAL last))
      math(EXPR number "${number} + 1")
      set(count 0)
    endif()
    math(EXPR count "${count} + 1")
    set(last "${folder}")
    can_be_joined(${source} is_joined)
    if(is_joined)  # by a path that is the same in every clone, so that they share what they have compiled
      string(REPLACE "${CMAKE_SOURCE_DIR}/" "" path ${source})
      string(APPEND text_${number} "#include \"${path}\"\n")
    else()
      target_sources(${target} PRIVATE ${source})
    endif()
  endforeach()
  foreach(unit RANGE 1 ${number})
    if(text_${unit})
      file(CONFIGURE OUTPUT ${joined}/${target}_${unit}.cpp CONTENT "${text_${unit}}" @ONLY)
      target_sources(${target} PRIVATE ${joined}/${target}_${unit}.cpp)
    endif()
  endforeach()
endfunction()
