/*
 * Fills a cell with another player's data and lets the tab decide what its buttons offer.
 * Initialize copies the data into `_data`, and the click handlers from OnCreate read that copy at
 * the moment of the press, so a cell that is filled again acts on its new player. ShowButton
 * derives the visibility, text and state of the buttons from the same copy.
 */
#include "game/ui/FriendUserInfoCell.h"

#include "engine/core/Text.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TitleIcon.h"

namespace solvane {
namespace {

std::string FriendText(const char* key, TextArguments arguments = {}) {
    return LocalizeManager::instance()->GetLocalizedString(LocalizeManager::FriendMenu, key,
                                                           std::move(arguments));
}

std::string TimeSince(int64_t login) {
    // The times are in milliseconds, so 60000 is one minute. A login that lies ahead of the local
    // clock counts as no time at all.
    const int64_t minutes = std::max<int64_t>(SystemUtility::GetUnixTime() - login, 0) / 60000;
    // Less than a minute is shown as 1 minute, never as 0.
    if (minutes < 60) return FriendText("LOGIN_MINUTES", {std::max<int64_t>(minutes, 1)});
    // Divisions round down: 90 minutes give 1 hour, 1439 give 23 hours, and 1440 are the first to
    // give 1 day.
    if (minutes < 24 * 60) return FriendText("LOGIN_HOURS", {minutes / 60});
    return FriendText("LOGIN_DAYS", {minutes / (24 * 60)});
}

const char* ActionOf(const FriendInfoInitData& data) {
    switch (data.tab) {
    case FriendTab::List:
        // A received greeting takes precedence, even if the player has already sent one.
        if (data.infoData.receiveGreeting) return "GREETING_RECEIVE";
        return data.infoData.sendGreeting ? "GREETING_DONE" : "GREETING_SEND";
    case FriendTab::AwaitApproval:
        return "APPROVAL";
    case FriendTab::Request:
        return "CANCEL_REQUEST";
    case FriendTab::Search:
    case FriendTab::Recommend:
        return "FRIEND_REQUEST";
    case FriendTab::Block:
        return "BLOCK_RELEASE";
    case FriendTab::None:
        break;
    }
    return "";
}

}

void FriendUserInfoCell::OnCreate() {
    _button->AddClickEvent({this, [this] { _data.callback(*this); }});
    _refuse_button->AddClickEvent({this, [this] { _data.refused(_data.infoData); }});
    _style_icon->AddClickEvent({this, [this](int) { _data.on_icon_pressed(_data.infoData); }});
}

void FriendUserInfoCell::Initialize(const FriendInfoInitData& data) {
    _data = data;
    const FriendUserInfoData& user = _data.infoData;
    const auto texts = LocalizeManager::instance();
    _style_icon->SetData(nullptr, MasterDataAccessor::instance()->GetStyleMaster(StyleOf(user)));
    _title_icon->SetData(user.titleId);
    _name_label->text = user.name;
    _rank_num_label->text = std::to_string(user.rank);
    _strength_num_label->text = texts->ToStringInteger(user.combatPower);
    _comment_label->text = CommentOf(user);
    // Without a known login time the label is emptied, so that a reused cell doesn't keep the time
    // of its previous player.
    _last_login_label->text = user.lastLoginedAt > 0 ? TimeSince(user.lastLoginedAt) : "";
    ShowButton();
}

void FriendUserInfoCell::ShowButton() {
    _button->object().SetActive(_data.tab != FriendTab::None);
    _refuse_button->object().SetActive(_data.tab == FriendTab::AwaitApproval);
    if (_data.tab != FriendTab::None) _button_label->text = FriendText(ActionOf(_data));
    const FriendUserInfoData& user = _data.infoData;
    // In the friend list the button is disabled only in the state "GREETING_DONE", that is, when a
    // greeting was sent and none received. This condition must stay in step with ActionOf.
    _button->interactable = _data.tab != FriendTab::List || user.receiveGreeting || !user.sendGreeting;
}

void FriendUserInfoCell::SetStyleIconButtonEnabled(bool enabled) { _style_icon->SetButtonEnabled(enabled); }

int FriendUserInfoCell::StyleOf(const FriendUserInfoData& user) {
    const auto& own = GameDataAccessor::instance()->system->style;
    // The condition covers both tests before the question mark. If the user has no favourite and
    // the local player owns no style, the result is the user's own value, such as 0, and front()
    // isn't called on an empty list.
    return user.favoriteStyleId > 0 || own.empty() ? user.favoriteStyleId : own.front().style_id;
}

std::string FriendUserInfoCell::CommentOf(const FriendUserInfoData& user) {
    return IsBlank(user.comment) ? FriendText("FRIEND_DEFAULT_COMMENT") : user.comment;
}

}
