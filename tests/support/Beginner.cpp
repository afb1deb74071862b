/*
 * Plays the part of someone who clicks through the title screen. `PlayUntil` alternates between
 * checking a condition, acting once, and running a few frames. By default an action is `Answer`,
 * which finds the foremost thing that waits for the player and clicks one button. `PublishMore`
 * changes the server's catalogue, so that there is something to download.
 */
#include "tests/support/Beginner.h"

#include "engine/assets/Catalogue.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "engine/ui/TextInput.h"
#include "game/title/DownloadWindows.h"
#include "game/title/TitlePopups.h"
#include "localserver/AssetFiles.h"

using namespace engine;
using namespace solvane;

// Windows in the middle of opening or closing are passed over, so `Answer` doesn't treat them as
// waiting pop-ups.
CommonWindow* Beginner::Popup() {
    for (auto& window : FindAll<CommonWindow>())
        if (!window->IsOpening() && !window->IsClosing()) return window.Get();
    return nullptr;
}

bool Beginner::Says(const CommonWindow& window, const std::string& key) {
    return std::ranges::any_of(std::array{window._titleLabel, window._bodyLabel},
                               [&](const auto& label) { return label && label->text == TitleText(key); });
}

std::string Beginner::Message() {
    if (auto* popup = Popup())
        return Says(*popup, "DATA_LINK_CONFIRM_ANDROID_BODY") || Says(*popup, "DOWNLOAD_CHECK_TITLE")
                   ? ""
                   : popup->_bodyLabel->text;
    auto* agreement = Find<TitleAgreementPopup>();
    return agreement && agreement->_errorLogLabel->IsActive() ? agreement->_errorLogLabel->text : "";
}

bool Beginner::Answer() {
    if (!CustomButton::InputEnabled()) return false;
    const auto use = [this](const CustomButton& button) {
        fingers.Click(button);
        return true;
    };
    if (auto* popup = Popup()) {
        // Declining means the first button. It is also pressed if the second one can't be used, as
        // in a pop-up that offers a single choice.
        bool declines = Says(*popup, "DOWNLOAD_CHECK_TITLE") ||
                        (!linksAccount && Says(*popup, "DATA_LINK_CONFIRM_ANDROID_BODY"));
        bool second = popup->_button2->IsActiveAndInteractable() && !declines;
        return use(second ? *popup->_button2 : *popup->_button1);
    }
    if (auto* agreement = Find<TitleAgreementPopup>()) {
        // The agreement is accepted only when its page has text or an error is shown. Until then
        // nothing is clicked and the result is false.
        bool read = !agreement->_webView->page->text.empty() || !Message().empty();
        return !read || use(*agreement->_button2);
    }
    if (auto* download = Find<UpdateDownloadPopup>()) return use(*download->okButton);
    if (auto* name = Find<InputUserNamePopup>()) {
        // With a gamepad the player keeps the suggested name.
        if (!fingers.clickOverride) name->_inputField->SetText("さくら");
        return use(*name->_okButton);
    }
    return IsAtTitle() && use(*Title().tap_screen);
}

// With the default values this gives up after 2000 looks of 4 frames of 0.05 s, which is 400
// seconds of game time.
bool Beginner::PlayUntil(const std::function<bool()>& done, int looks) {
    for (int look = 0; look < looks; ++look) {
        if (done()) return true;
        Act();
        for (int frame = 0; frame < 4; ++frame)
            engine.Step(frameSeconds);
    }
    return false;
}

void PublishMore(Game& game) {
    const std::string bytes = PackBundle({{"Test/Later", std::string(5000, 'x')}});
    auto catalogue = FromJson<CatalogueFile>(game.server.File("/assets/catalogue.json"));
    // The hash and size must describe exactly the bytes that are served below, and the asset names
    // its bundle by the same "later".
    catalogue.bundles.push_back({"later", ToHex(Md5(bytes)), int64_t(bytes.size()), "bundles/later.bundle"});
    catalogue.assets.push_back({"Test/Later", {"Download"}, {"later"}});
    const std::string text = ToJson(catalogue);
    game.server.SetFile("/assets/catalogue.json", text);
    // The hash is taken from the changed text, so it matches the catalogue that is now served.
    game.server.SetFile("/assets/catalogue.hash", ToHex(Md5(text)));
    game.server.SetFile("/assets/bundles/later.bundle", bytes);
}
