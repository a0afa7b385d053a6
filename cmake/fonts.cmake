# Fonts are baked once into build/assets, where all presets find them.

add_custom_command(
  OUTPUT ${CMAKE_SOURCE_DIR}/node_modules/.package-lock.json
  COMMAND ${CMAKE_SOURCE_DIR}/tools/fetch_packages
  DEPENDS ${CMAKE_SOURCE_DIR}/package-lock.json
  COMMENT "Fetching fonts")

# font(FOLDER/NAME file [--quick])
function(font path file)
  set(baked ${CMAKE_SOURCE_DIR}/build/assets/${path}.font)
  cmake_path(GET baked STEM name)
  cmake_path(GET baked PARENT_PATH folder)
  add_custom_command(
    OUTPUT ${baked}
    COMMAND bake_fonts ${file} ${name} ${folder} ${ARGN}
    DEPENDS ${CMAKE_SOURCE_DIR}/tools/bake_fonts/bake_fonts.cpp ${CMAKE_SOURCE_DIR}/node_modules/.package-lock.json
    COMMENT "Baking ${name}")
  set_property(GLOBAL APPEND PROPERTY BAKED_FONTS ${baked})
endfunction()

set(kanit ${CMAKE_SOURCE_DIR}/node_modules/@expo-google-fonts/kanit)
font(fonts/Kanit-Bold ${kanit}/700Bold/Kanit_700Bold.ttf)
font(fonts/Kanit-Medium ${kanit}/500Medium/Kanit_500Medium.ttf)
font(fonts/LiberationSans /usr/share/fonts/truetype/liberation/LiberationSans-Regular.ttf)
set(dejavu /usr/share/fonts/truetype/dejavu/DejaVuSans.ttf)
font(fonts/DejaVuSans ${dejavu})  # stars, checks and arrows
set(emoji ${CMAKE_SOURCE_DIR}/node_modules/@expo-google-fonts/noto-emoji)
font(fonts/NotoEmoji ${emoji}/700Bold/NotoEmoji_700Bold.ttf --quick)  # the other way loses eyes in a face
configure_file(${dejavu} ${CMAKE_SOURCE_DIR}/build/assets/fonts/developer.ttf COPYONLY)  # for Dear ImGui

# Those of name styles hold the letters of Western Europe; others come from the font of the label.
set(packages ${CMAKE_SOURCE_DIR}/node_modules/@fontsource)
function(name_font name package weight)
  font(NameStyles/Fonts/${name} ${packages}/${package}/files/${package}-latin-${weight}-normal.woff --quick)
endfunction()
name_font(Audiowide audiowide 400)
name_font(Bangers bangers 400)
name_font(BlackOpsOne black-ops-one 400)
name_font(Bungee bungee 400)
name_font(Cinzel cinzel 800)
name_font(CinzelDecorative cinzel-decorative 900)
name_font(Creepster creepster 400)
name_font(Ewert ewert 400)
name_font(Fascinate fascinate 400)
name_font(FasterOne faster-one 400)
name_font(KaushanScript kaushan-script 400)
name_font(Lobster lobster 400)
name_font(LuckiestGuy luckiest-guy 400)
name_font(MedievalSharp medievalsharp 400)
name_font(MetalMania metal-mania 400)
name_font(Monoton monoton 400)
name_font(Nosifer nosifer 400)
name_font(Orbitron orbitron 800)
name_font(Pacifico pacifico 400)
name_font(PermanentMarker permanent-marker 400)
name_font(PirataOne pirata-one 400)
name_font(PressStart2P press-start-2p 400)
name_font(Righteous righteous 400)
name_font(RubikGlitch rubik-glitch 400)
name_font(Rye rye 400)
name_font(Shojumaru shojumaru 400)
name_font(UncialAntiqua uncial-antiqua 400)
name_font(UnifrakturMaguntia unifrakturmaguntia 400)
font(NameStyles/Fonts/TiltNeon ${packages}-variable/tilt-neon/files/tilt-neon-latin-xrot-normal.woff2 --quick)

get_property(baked_fonts GLOBAL PROPERTY BAKED_FONTS)
