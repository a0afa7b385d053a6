# Sounds, fonts and pictures are made once for all presets, by tools without checks: those with checks are slow.

if(QUENVALE_CHECKS)
  add_custom_command(
    OUTPUT baked asked  # the second never exists, so that the other folder is asked each time
    COMMAND tools/build release baked_assets -- --quiet
    COMMAND ${CMAKE_COMMAND} -E copy_if_different build/release/baked ${CMAKE_BINARY_DIR}/baked
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    COMMENT "Looking for new sounds, fonts and pictures")
  set_source_files_properties(${CMAKE_BINARY_DIR}/asked PROPERTIES SYMBOLIC YES)
  return()
endif()

program(sounds FROM tools/sounds NEEDS base PACKAGES libebur128 vorbisenc vorbis ogg)
program(babble FROM tools/babble NEEDS base PACKAGES libebur128 vorbisenc vorbis ogg)
program(bake_fonts FROM tools/bake_fonts NEEDS engine_text_baked PACKAGES freetype2)
program(art FROM tools/art NEEDS engine_skeleton_rig PACKAGES librsvg-2.0 pugixml zlib)
include(cmake/sounds.cmake)
include(cmake/speech.cmake)
include(cmake/fonts.cmake)
include(cmake/art.cmake)
add_custom_command(
  OUTPUT baked
  COMMAND ${CMAKE_COMMAND} -E touch baked
  DEPENDS ${played} ${spoken}/champions.done ${baked_fonts} ${pictures}
  COMMENT "Sounds, fonts and pictures are there")
