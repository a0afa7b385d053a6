/*
 * Builds the web address of a legal document from the base address, a name for the document and
 * the language, and opens it.
 */
#include "menu/sign_in/legal_links.h"

#include "base/storage.h"
#include "engine/app/device.h"
#include "ui/loc/localization_manager.h"

namespace menu {
namespace {

const char* SlugOf(LegalDoc doc) {
  switch (doc) {
    case LegalDoc::Privacy: return "confidentialite";
    case LegalDoc::Sales: return "cgv";
    case LegalDoc::Notice: return "mentions-legales";
    default: return "cgu";
  }
}

}  // namespace

std::string LegalLinks::BaseUrl() {
  return base::StoredSettings().Text("Legal.BaseUrl", "https://quenvale.example/legal/");
}

std::string LegalLinks::Url(LegalDoc doc) {
  std::string code(ui::GameLanguageExtensions::Code(ui::LocalizationManager::Language()));
  // French has no suffix: the sales terms are "cgv.html" in French and "cgv.en.html" for the code
  // "en".
  return BaseUrl() + SlugOf(doc) + (code == "fr" ? "" : "." + code) + ".html";
}

void LegalLinks::Open(LegalDoc doc) { engine::OpenAddress(Url(doc)); }

}  // namespace menu
