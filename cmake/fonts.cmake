# Fonts are baked once into build/assets/fonts, where all presets find them.

add_custom_command(
  OUTPUT ${CMAKE_SOURCE_DIR}/node_modules/.package-lock.json
  COMMAND ${CMAKE_SOURCE_DIR}/tools/fetch_packages
  DEPENDS ${CMAKE_SOURCE_DIR}/package-lock.json
  COMMENT "Fetching fonts")

# font(NAME file)
function(font name file)
  set(baked ${CMAKE_SOURCE_DIR}/build/assets/fonts/${name}.font)
  add_custom_command(
    OUTPUT ${baked}
    COMMAND bake_fonts ${file} ${name} ${CMAKE_SOURCE_DIR}/build/assets/fonts
    DEPENDS ${CMAKE_SOURCE_DIR}/tools/bake_fonts/bake_fonts.cpp ${CMAKE_SOURCE_DIR}/node_modules/.package-lock.json
    COMMENT "Baking ${name}")
  set_property(GLOBAL APPEND PROPERTY BAKED_FONTS ${baked})
endfunction()

set(kanit ${CMAKE_SOURCE_DIR}/node_modules/@expo-google-fonts/kanit)
font(Kanit-Bold ${kanit}/700Bold/Kanit_700Bold.ttf)
font(Kanit-Medium ${kanit}/500Medium/Kanit_500Medium.ttf)
font(LiberationSans /usr/share/fonts/truetype/liberation/LiberationSans-Regular.ttf)
font(DejaVuSans /usr/share/fonts/truetype/dejavu/DejaVuSans.ttf)  # stars, checks and arrows

get_property(baked_fonts GLOBAL PROPERTY BAKED_FONTS)
add_custom_target(fonts DEPENDS ${baked_fonts})
