# The champions' lines become sounds in build/assets/speech.

target_sources(babble PRIVATE tools/sounds/master.cpp tools/sounds/mix.cpp tools/sounds/room.cpp tools/sounds/script.cpp)

file(GLOB throat CONFIGURE_DEPENDS tools/babble/*)
set(lines ${CMAKE_SOURCE_DIR}/assets/speech/champions.txt)
set(spoken ${CMAKE_SOURCE_DIR}/build/assets/speech)
add_custom_command(
  OUTPUT ${spoken}/champions.done
  COMMAND babble ${lines} ${spoken}
  COMMAND ${CMAKE_COMMAND} -E touch ${spoken}/champions.done
  DEPENDS ${throat} ${player} ${lines}
  COMMENT "Speaking the champions' lines")
