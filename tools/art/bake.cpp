#include "bake.h"

#include "atlas.h"
#include "files.h"
#include "portraits.h"

namespace art {

void BakeFigure(const std::filesystem::path& figures, const std::string& id, const std::string& out) {
  FigureSource source = FigureSource::Read(figures, id);
  Atlas portraits;
  for (const auto& [skin, file] : source.file.skins) {
    Palette colors = source.Colors(skin);
    Figure figure = source.Paint(skin);
    Atlas parts;
    for (const auto& [name, raster] : figure.pictures) parts.Add(name, raster);
    parts.Write(out + "/figures/" + skin);
    std::string json = base::WriteJson(figure.skeleton);
    if (!base::WriteFile(out + "/figures/" + skin + ".skeleton", json)) throw std::runtime_error("cannot write " + skin);

    Figure large = source.Paint(skin, 2);
    portraits.Add("portraits/" + skin + "_bronze", Portrait(large, colors, Level::Bronze));
    portraits.Add("portraits/" + skin + "_silver", Portrait(large, colors, Level::Silver));
    portraits.Add("portraits/" + skin + "_gold", Portrait(large, colors, Level::Gold));
    portraits.Add("cards/" + skin, Card(large, colors));
    Atlas splash;
    splash.Add("splash/" + skin, Splash(large, colors));
    splash.Write(out + "/splash/" + skin);
  }
  portraits.Write(out + "/portraits/" + id);
}

}  // namespace art
