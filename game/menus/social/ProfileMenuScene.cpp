/*
 * Shows the player's own profile and lets the player change the name, comment, title and favourite
 * style. These four are kept in OptimisticValue objects, each made from a function that reads the
 * profile, one that sends a change to the server, and one that updates the display. The buttons
 * start coroutines that ask for a new value in a popup or on a page and pass it to Set. The
 * remaining buttons copy the player's id or open popups about the rank and the mastery bonuses.
 */
#include "game/menus/social/ProfileMenuScene.h"

#include "engine/device/LocalDevice.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/social/ProfileMenuFavoriteStyleChange.h"
#include "game/menus/social/ProfileMenuTitleChange.h"
#include "game/menus/social/ProfileMenuUserLankPopup.h"
#include "game/menus/styles/StylePreview.h"
#include "game/net/api/ProfileAPI.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/CharacterMasteryBounsPopup.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/InputWindow.h"
#include "game/ui/TitleIcon.h"

namespace solvane {
namespace {

// Returns a reference to the shared game data, not a copy, so each call sees the current values.
const UserParameter& Profile() { return GameDataAccessor::instance()->system->user; }

// Gives each API a plain function with the signature that MakeValues expects. The value is taken
// by value, so that the coroutine owns it while it waits for the server.
template <class Api, class T> Task<> Send(T value) { co_await Change<Api>(std::move(value)); }

// Asks for a new text, and returns it in full-width characters, which the server expects. Returns an empty
// text if the player keeps the old one.
Task<std::string> AskText(Ref<SceneObject> popups, InputWindowInitData change) {
    // Both parameters are taken by value, so they outlive the suspensions here even though the
    // callers pass temporaries.
    const auto popup = co_await CreatePopup<InputWindow>(InputWindow::address, popups, change);
    co_return SystemUtility::ConvertToFullWidth(co_await popup->AskText());
}

}

Task<> ProfileMenuScene::Begin() {
    co_await Prepare(KeyGuideType::Profile, {"Menu", "HonourName", "MissionName", "StyleName_Sort", "System"},
                     "PROFILE");
    // The values must exist before a button can work, because the methods behind the buttons start
    // from the current value.
    MakeValues();
    BindButtons();
    // The rank isn't read from the profile but derived from the experience points. If no rank
    // matches, the label stays empty.
    const auto rank = MasterDataAccessor::instance()->GetRankMasterFromExp(Profile().exp);
    _rank_label->text = rank ? std::to_string(rank->rank) : "";
    _id_label->text = std::to_string(Profile().friend_code);
    Open();
}

void ProfileMenuScene::MakeValues() {
    // Connects one value to its source, its API and its display. The callback gets a copy of
    // `show`, so `show` can still be called right after to display the initial value.
    const auto make = [this]<class T>(OptimisticValue<T>& made, T (*read)(), Task<> (*send)(T), auto show) {
        made = {read, send, Callback<const T&>(this, show)};
        show(made.Value());
    };
    // The plus sign turns the lambda into a function pointer. `make` deduces T from that parameter
    // as well, which fails for a plain lambda.
    make(
        name_, +[] { return Profile().user_name; }, &Send<ClientAPI::ProfileNameAPI, std::string>,
        [this](const std::string& name) { _name_label->text = name; });
    make(
        comment_, +[] { return Profile().comment; }, &Send<ClientAPI::ProfileCommentAPI, std::string>,
        [this](const std::string& comment) { _comment_label->text = comment; });
    make(
        title_, +[] { return Profile().title_id; }, &Send<ClientAPI::ProfileTitleAPI, int>,
        [this](int title) { _title_icon->SetDataMyTitle(title); });
    make(
        favorite_, +[] { return Profile().favorite_style_id; },
        &Send<ClientAPI::ProfileFavoriteStyleAPI, int>, [this](int style) { _preview->Show(style); });
}

void ProfileMenuScene::BindButtons() {
    using Work = Task<> (ProfileMenuScene::*)();
    // The first pair fixes the type of the list, so the others can be written in braces. The click
    // event copies `work`, because the pairs are gone by the time the player clicks.
    for (const auto& [button, work] : {std::pair(_name_button, Work(&ProfileMenuScene::ChangeName)),
                                       {_comment_button, &ProfileMenuScene::ChangeComment},
                                       {_title_button, &ProfileMenuScene::ChangeTitle},
                                       {_favorite_button, &ProfileMenuScene::ChangeFavorite},
                                       {_id_button, &ProfileMenuScene::CopyId},
                                       {_rank_button, &ProfileMenuScene::CheckRank},
                                       {_mastery_button, &ProfileMenuScene::CheckMastery}})
        button->AddClickEvent({this, [this, work] { RunExclusive([&] { return (this->*work)(); }); }});
}

Task<> ProfileMenuScene::ChangeName() {
    const std::string name = co_await AskText(_popups, {.title = "PROFILE_NAME_CHANGE",
                                                        .body = "PROFILE_NAME_CHANGE_TEXT",
                                                        .warning = "PROFILE_WARNING_TEXT",
                                                        .text = name_.Value(),
                                                        .allowsUnchanged = true});
    // An empty text means that nothing was changed, so it is never sent. As a result, the player
    // can't clear the name here, and the same holds for the comment.
    if (!name.empty()) name_.Set(name);
}

Task<> ProfileMenuScene::ChangeComment() {
    const std::string comment = co_await AskText(_popups, {.title = "PROFILE_COMMENT_CHANGE",
                                                           .body = "PROFILE_COMMENT_CHANGE_TEXT",
                                                           .warning = "PROFILE_COMMENT_WARNING_TEXT",
                                                           .text = comment_.Value(),
                                                           .limit = 30,
                                                           .allowsUnchanged = true});
    if (!comment.empty()) comment_.Set(comment);
}

Task<> ProfileMenuScene::ChangeTitle() {
    // This tests whether a title was confirmed, not whether its id is nonzero. Without a
    // confirmation, nothing is sent.
    if (const auto title = co_await _title_change->Choose(title_.Value())) title_.Set(*title);
}

// Lets the player choose a favourite style. If the player cancels, sets the old favourite again, because the
// preview may still show another style.
Task<> ProfileMenuScene::ChangeFavorite() {
    const auto style = co_await _favorite_style_change->Choose(favorite_.Value());
    favorite_.Set(style.value_or(favorite_.Value()));
}

Task<> ProfileMenuScene::CopyId() {
    LocalDevice::SetClipboard(std::to_string(Profile().friend_code));
    CommonWindowInitData news("Menu", "PROFILE_PLAYER_ID_COPY", "PROFILE_PLAYER_ID_COPY_TEXT");
    // The window only informs, so it has a single button for closing.
    news._button1Parameter._key = "CLOSE";
    news._button2Parameter._enable = false;
    news._key_guide_type = KeyGuideType::PopupCancel;
    co_await UIManager::instance()->Ask(std::move(news));
}

Task<> ProfileMenuScene::CheckRank() {
    const auto rank = MasterDataAccessor::instance()->GetRankMasterFromExp(Profile().exp);
    // Without a matching rank there is nothing to show, so the button does nothing, in line with
    // the empty label from Begin.
    if (!rank) co_return;
    const auto popup =
        co_await CreatePopup<ProfileMenuUserLankPopup>(ProfileMenuUserLankPopup::address, _popups, *rank);
    co_await popup->Ask();
}

Task<> ProfileMenuScene::CheckMastery() {
    const auto popup = co_await CreatePopup<CharacterMasteryBounsPopup>(CharacterMasteryBounsPopup::address,
                                                                        _popups, WindowInitDataBase());
    co_await popup->Ask();
}

}
