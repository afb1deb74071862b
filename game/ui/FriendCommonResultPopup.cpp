/*
 * Sends requests about other players and turns their outcome into a pop-up with one button. When a
 * request fails, AskFriendship builds the texts from the error code and waits in Open until the
 * window has been answered, so the caller of ChangeFriendship gets its null result only after
 * that.
 */
#include "game/ui/FriendCommonResultPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/FriendAPI.h"

namespace solvane {

static std::string FriendText(const std::string& key) {
    return LocalizeManager::instance()->GetLocalizedString(LocalizeManager::FriendMenu, key);
}

FriendCommonResultPopup::InitData FriendCommonResultPopup::CreateErrorInitData(int code,
                                                                               const std::string& titleKey) {
    // Code 1203 looks up "ERROR_1203". If that text is empty, the general text of "ERROR" is shown
    // instead.
    const std::string reason = FriendText(fmt::format("ERROR_{}", code));
    return {.title_text = FriendText(titleKey), .body_text = reason.empty() ? FriendText("ERROR") : reason};
}

Task<> FriendCommonResultPopup::Open(InitData data) {
    CommonWindowInitData window;
    window._titleText = data.title_text;
    window._bodyText = data.body_text;
    if (!data.warning_key.empty()) window._bodyText += "\n\n" + FriendText(data.warning_key);
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    window._key_guide_type = KeyGuideType::PopupCancel;
    co_await UIManager::instance()->Ask(std::move(window));
    data.finish_close_event();
}

Task<bool> detail::AskFriendship(ClientAPI::EndpointPtr api, std::string titleKey) {
    const auto answer = co_await ClientAPI::ClientAPIManager::instance()->SendRequest(std::move(api));
    // If the player has already been informed, no second pop-up appears, but the result is still
    // false. An error code that isn't a number becomes 0 in atoi and so leads to the key
    // "ERROR_0".
    if (!answer && !answer.playerInformed)
        co_await FriendCommonResultPopup::Open(
            FriendCommonResultPopup::CreateErrorInitData(std::atoi(answer.error->code.c_str()), titleKey));
    co_return bool(answer);
}

Task<> ApplyToFriend(int64_t code) {
    if (co_await ChangeFriendship<ClientAPI::FriendApplyAPI>("FRIEND_REQUEST", code))
        co_await FriendCommonResultPopup::Open(
            {.title_text = FriendText("FRIEND_REQUEST"), .body_text = FriendText("REQUESTED_FRIEND")});
}

}
