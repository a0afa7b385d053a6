# Drawings become pictures in build/assets, where all presets find them. A changed drawing repaints its own page.

set(art_out ${CMAKE_SOURCE_DIR}/build/assets)
# The painter's sources, not the program: it is linked anew with every change of the base library.
file(GLOB painter CONFIGURE_DEPENDS tools/art/* src/engine/skeleton/rig/*)
file(GLOB_RECURSE shared_parts CONFIGURE_DEPENDS assets/figures/shared/*)
file(GLOB rigs CONFIGURE_DEPENDS assets/figures/rigs/*)
file(GLOB figures CONFIGURE_DEPENDS assets/figures/*/figure.json)
foreach(figure ${figures})
  cmake_path(GET figure PARENT_PATH folder)
  cmake_path(GET folder FILENAME id)
  file(GLOB parts CONFIGURE_DEPENDS ${folder}/*)
  add_custom_command(
    OUTPUT ${art_out}/portraits/${id}.atlas
    COMMAND art --figure ${id} ${art_out}
    DEPENDS ${painter} ${parts} ${shared_parts} ${rigs} ${CMAKE_SOURCE_DIR}/assets/art/colors.json
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    COMMENT "Painting ${id}")
  list(APPEND pictures ${art_out}/portraits/${id}.atlas)
endforeach()

# Those of the set's own folder, and of the folders that it takes parts from.
function(drawings_of id result)
  set(file ${CMAKE_SOURCE_DIR}/assets/art/${id}/pictures.json)
  file(STRINGS ${file} parts REGEX "\"parts\":")
  string(REGEX MATCHALL "[A-Za-z0-9_]+" folders "${id} ${parts}")
  list(TRANSFORM folders REPLACE ".+" "assets/art/\\0/*")
  file(GLOB found CONFIGURE_DEPENDS ${folders} assets/art/colors.json)
  set(${result} ${found} PARENT_SCOPE)
endfunction()

file(GLOB sets CONFIGURE_DEPENDS assets/art/*/pictures.json)
foreach(set ${sets})
  cmake_path(GET set PARENT_PATH folder)
  cmake_path(GET folder FILENAME id)
  drawings_of(${id} drawings)
  add_custom_command(
    OUTPUT ${art_out}/${id}.atlas
    COMMAND art --pictures ${id} ${art_out}
    DEPENDS ${painter} ${drawings}
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    COMMENT "Painting ${id}")
  list(APPEND pictures ${art_out}/${id}.atlas)
endforeach()
