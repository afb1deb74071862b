/*
 * Builds the address of the notices from the player's locale: "ja" gives "/info/" after the site,
 * "en" gives "/info/en/".
 */
#include "game/menus/home/InfoCheckWindow.h"

#include "engine/localisation/Localisation.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

std::string InfoCheckWindow::GetInfoUrl() {
    std::string language = Localisation::SelectedLocale();
    std::ranges::transform(language, language.begin(), [](char c) { return char(tolower(c)); });
    return WebSettings::Get().productSite + "/info/" + (language == "ja" ? "" : language + "/");
}

}
