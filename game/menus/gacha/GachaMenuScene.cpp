#include "game/menus/gacha/GachaMenuScene.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/GachaAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/Names.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/BackButton.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

using ClientAPI::ClientAPIManager;
using Lessons = TutorialMaskOrganizer::Utility;

static bool Knows(TipsType tips) { return GameDataAccessor::instance()->IsEndTutorial(tips); }

Task<> GachaMenuScene::Begin() {
    const auto texts = LocalizeManager::instance();
    for (const char* table : {"GachaName", "GachaText", "GachaMenu", "StyleName", "CharacterName"})
        co_await texts->LoadStringTableAsync(table);
    const int gacha_id = GameDataAccessor::instance()->temp->gacha_menu_paramater.gacha_id;
    const auto gacha = MasterDataAccessor::instance()->GetGachaMaster(gacha_id);
    _name_label->text = gacha ? texts->GetLocalizedString("GachaName", gacha->name_id) : "";
    _text_label->text = gacha ? texts->GetLocalizedString("GachaText", gacha->description_id) : "";
    UIManager::instance()->SetButtonEnabled(true);
    Open();
    const auto lesson = MasterDataAccessor::instance()->GetTutorialGachaMasterData();
    const bool is_lesson = lesson && lesson->gacha_id == gacha_id && !Knows(TipsType::TutorialEnd) &&
                           !Knows(TipsType::TutorialGachaEnd);
    _draw_button->object().SetActive(is_lesson);
    _back_button->object().SetActive(!is_lesson);
    _back_button->Initialize(texts->GetLocalizedString("GachaMenu", "GACHA"), [] { Leave().Forget(); });
    if (!is_lesson) co_return SystemUtility::SetAndroidBackKeyEvent({this, [] { Leave().Forget(); }});
    co_await Teach(lesson);
    co_await Leave();
}

// It begins wherever the player has left it.
Task<> GachaMenuScene::Teach(MasterRow<GachaMasterData> gacha) {
    const auto mask = co_await UIManager::instance()->CreateTutorialMask(_tutorial_root);
    int style_id = MasterDataAccessor::instance()->GetGachaLineupMsater(gacha->gacha_id)->style_id;
    if (!co_await IsDrawn(gacha->gacha_id)) {
        co_await mask->Explain(nullptr, "GACHA_DRAW");
        co_await mask->Demand(_draw_button);
        mask->Hide();
        co_await Lessons::Tell("GACHA_CONFRIM", "GACHA_DRAW_ONCE");
        style_id = co_await Draw(gacha->gacha_id);
    }
    co_await Lessons::TutorialComplete(TipsType::TutorialGachaDraw);
    ShowResult(style_id);
    co_await mask->Explain(Rect::Of(*_result_ui), "GACHA_STYLE_GAIN");
    mask->Hide();
    co_await Lessons::Tell("CONFRIM", "GACHA_END");
    co_await Lessons::TutorialComplete(TipsType::TutorialGachaEnd);
}

// The server may know more than the player's data, when the game ended between the draw and its report.
Task<bool> GachaMenuScene::IsDrawn(int gacha_id) {
    if (Knows(TipsType::TutorialGachaDraw)) co_return true;
    auto api = std::make_shared<ClientAPI::GachaListAPI>();
    api->SetRequestParamData();
    co_await ClientAPIManager::instance()->Insist(this, api);
    const auto& open = api->response()->gachaList;
    const auto gacha = std::ranges::find(open, gacha_id, &GachaData::gachaId);
    co_return gacha == open.end() || gacha->remainCount == 0;
}

Task<int> GachaMenuScene::Draw(int gacha_id) {
    ClientAPI::RequestGachaDrawData request;
    request.gachaId = gacha_id;
    request.count = 1;
    auto api = std::make_shared<ClientAPI::GachaDrawAPI>(request);
    co_await ClientAPIManager::instance()->Insist(this, api);
    auto info = std::make_shared<ClientAPI::GetUserInfoAPI>();
    using enum ClientAPI::GetUserInfoAPI::UserInfo;
    info->SetRequestUserData(Character | Style | PossessionItem | Costume);
    co_await ClientAPIManager::instance()->Insist(this, info);
    co_return api->response()->gachaStyleList.at(0);
}

void GachaMenuScene::ShowResult(int style_id) const {
    const auto style = MasterDataAccessor::instance()->GetStyleMaster(style_id);
    _draw_button->object().SetActive(false);
    _result_ui->SetActive(true);
    _result_icon->SetData(nullptr, style);
    _result_label->text = SystemUtility::GetStyleCharacterName(style);
}

Task<> GachaMenuScene::Leave() {
    co_await UIManager::instance()->Cover();
    SceneManager::instance()->SetNextScene(
        GameDataAccessor::instance()->temp->gacha_menu_paramater.next_scene);
}

}
