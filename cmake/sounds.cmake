# Recipes become sounds in build/assets, where all presets find them.

file(GLOB player CONFIGURE_DEPENDS tools/sounds/*)
set(instruments ${CMAKE_SOURCE_DIR}/assets/sounds/instruments.txt)

# play_scripts(FOLDER into): a mark for each script, since one holds many sounds
function(play_scripts folder into)
  file(GLOB scripts CONFIGURE_DEPENDS ${folder}/*.txt)
  list(REMOVE_ITEM scripts ${instruments})
  foreach(script ${scripts})
    cmake_path(GET script STEM name)
    set(mark ${CMAKE_SOURCE_DIR}/build/${into}/${name}.done)
    add_custom_command(
      OUTPUT ${mark}
      COMMAND sounds ${script} ${CMAKE_SOURCE_DIR}/build/${into}
      COMMAND ${CMAKE_COMMAND} -E touch ${mark}
      DEPENDS ${player} ${script} ${instruments}
      WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
      COMMENT "Playing ${name}")
    set_property(GLOBAL APPEND PROPERTY PLAYED_SCRIPTS ${mark})
  endforeach()
endfunction()

play_scripts(assets/sounds assets/sounds)
play_scripts(assets/music assets/music)
play_scripts(tests/engine/sound tests/sounds)
get_property(played GLOBAL PROPERTY PLAYED_SCRIPTS)
