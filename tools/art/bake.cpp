/*
 * Turns the source of one figure into files for the game. Each skin gets an atlas of its parts, a
 * skeleton and templates; pawns also get a card and a splash, while other rigs get an emblem and
 * one scenery template. Portraits are collected over all skins and written at the end.
 */
#include "bake.h"

#include "atlas.h"
#include "files.h"
#include "portraits.h"

namespace art {

namespace {

void Write(const std::string& file, std::string_view text) {
  if (!base::WriteFile(file, text)) throw std::runtime_error("cannot write " + file);
}

// On a page of its own, so that one of them doesn't bring all others.
void WriteAlone(const std::string& path, const Raster& raster, const std::string& out) {
  Atlas page;
  page.perPage = 1;
  page.Add(path, raster);
  page.Write(out + "/" + path);
}

// One template for each level and facing, named "pawns/SKIN_gold_south".
void WritePawns(const std::string& skin, const std::string& out) {
  // Three levels by four facings make twelve files for each skin. They differ only in the skin and
  // the idle animation they name; body and skeleton are shared.
  for (Level level : {Level::Bronze, Level::Silver, Level::Gold})
    for (std::string facing : {"north", "south", "east", "west"})
      Write(out + "/pawns/" + skin + "_" + std::string(NameOf(level)) + "_" + facing + ".xml",
            "<use template=\"pawns/body\" skeleton=\"figures/" + skin + "\" skin=\"" + std::string(SkinOf(level)) +
                "\" idle=\"pawn_" + facing + "_IDLE\"/>\n");
}

}  // namespace

void BakeFigure(const std::filesystem::path& figures, const std::string& id, const std::string& out) {
  FigureSource source = FigureSource::Read(figures, id);
  // Lives outside the loop, because the portraits of all skins share one index, though each has a
  // page of its own.
  Atlas portraits;
  portraits.perPage = 1;
  for (const auto& [skin, file] : source.file.skins) {
    Palette colors = source.Colors(skin);
    Figure figure = source.Paint(skin);
    Atlas parts;
    for (const auto& [name, raster] : figure.pictures) parts.Add(name, raster);
    parts.Write(out + "/figures/" + skin);
    Write(out + "/figures/" + skin + ".skeleton", base::WriteJson(figure.skeleton));
    if (source.file.rig != "pawn") {
      portraits.Add("portraits/" + skin, Emblem(source.Paint(skin, 2), colors));
      Write(out + "/scenery/" + skin + ".xml",
            "<use template=\"scenery/" + source.file.rig + "\" skeleton=\"figures/" + skin + "\"/>\n");
      continue;
    }
    WritePawns(skin, out);

    // One painting serves the portraits of all levels, the card and the splash; the parts above
    // came from a separate one.
    Figure large = source.Paint(skin, 2);
    for (Level level : {Level::Bronze, Level::Silver, Level::Gold})
      portraits.Add("portraits/" + skin + "_" + std::string(NameOf(level)), Portrait(large, colors, level));
    Raster scene = source.PaintScene(skin, 2);
    WriteAlone("cards/" + skin, Card(large, scene), out);
    WriteAlone("splash/" + skin, Splash(large, scene, source.HomeOf(skin)), out);
  }
  // The file is named after the figure, the sprites in it after the skins.
  portraits.Write(out + "/portraits/" + id);
}

}  // namespace art
