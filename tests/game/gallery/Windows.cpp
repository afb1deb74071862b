/*
 * Registers two gallery exhibits that open real windows, bring each into a state worth a picture
 * and take a named picture of it. One shows a common pop-up in three sizes, the other a web page
 * and then the error for a missing page.
 */
#include "game/ui/CommonWindow.h"
#include "game/ui/WebViewPopup.h"
#include "tests/support/Gallery.h"

using namespace solvane;

static const Exhibit popups("popup", [](Gallery& gallery) {
    const std::pair<const char*, const char*> sizes[] = {
        {"UI/CommonPopup_Small", "small"}, {"UI/CommonPopup", "middle"}, {"UI/CommonPopup_Large", "large"}};
    for (auto [key, size] : sizes) {
        CommonWindowInitData data;
        data._titleText = "アイテムの交換";
        data._bodyText =
            "特別なおくりもの×10を使って「桜町の思い出」と交換しますか？\nこの操作は取り消せません。";
        // `size` is a `const char*`, so it becomes a string_view to compare characters and not
        // addresses.
        data._button3Parameter._enable = std::string_view(size) != "small";
        data._button3Parameter._text = "詳細";
        auto& window = gallery.AddWindow<CommonWindow>(key);
        window.Initialize(data);
        window.Open();
        gallery.Take(size);
        // Without this, the pop-up would still be open when the next size is photographed.
        SceneObject::Remove(&window.object());
    }
});

static const Exhibit webPages("web-page", [](Gallery& gallery) {
    auto& window = gallery.AddWindow<WebViewPopup>("UI/WebViewPopup");
    window.Open(WebViewPopup::WebID::TermsOfUse);
    gallery.game.Until([&] { return !window._web_view->page->text.empty(); });
    gallery.Take("terms");
    window.Open(WebViewPopup::WebID::Web);
    gallery.game.server.SetFile("/site/news.html", {});
    gallery.game.Until([&] { return window._error_log_label->IsActive(); });
    gallery.Take("missing");
});
