#include "game/menus/party/PartyMenuScene.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/menus/daily/DailyQuestStartConfirmationPopup.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/PartyAPI.h"
#include "game/platform/SceneHelpers.h"
#include "game/quest/PlayStory.h"
#include "game/ui/BackButton.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMask.h"

namespace solvane {

static constexpr const char* TOP_CONTROLLER_NAME = "PartyMenuTop";

static std::vector<PartyStyleParameter>& Members() {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    return system.party.at(size_t(system.user.party_index)).party_style_parameters;
}

// The same in all of his styles.
static int CharacterOf(int style_id) {
    const auto master = MasterDataAccessor::instance();
    const auto style = master->GetStyleMaster(style_id);
    const auto form = style ? master->GetAnotherCharacterMaster(style->another_character_id()) : nullptr;
    return form ? form->character_id : 0;
}

Task<> PartyMenuScene::Begin() {
    const auto texts = LocalizeManager::instance();
    co_await texts->LoadStringTableAsync("Menu");
    _backButton->SetText(texts->GetLocalizedString("Menu", "PARTY"));
    LeadBack(_backButton);
    if (const auto quest = MenuManager::instance()->GetSceneInitParameter<PartyMenuSceneInitParameter>()) {
        _sceneType = quest->sceneType;
        _sceneInitValue1 = quest->value1;
    }
    _dailyQuestStartButton->object().SetActive(_sceneType != SceneType::Party);
    _dailyQuestStartButton->AddClickEvent({this, &PartyMenuScene::OnClickStart});
    for (int i = 0; i < int(_places.size()); ++i)
        _places.at(size_t(i)).button->AddClickEvent({this, [this, i] { SelectPlace(i); }});
    co_await ShowStyles();
    ShowParty();
    SetMainController();
    Open();
    const auto data = GameDataAccessor::instance();
    const bool is_alone = Members().at(1).style_id == 0;
    if (!is_alone || data->IsEndTutorial(TipsType::TutorialEnd)) co_return;
    const auto mask = co_await UIManager::instance()->CreateTutorialMask(_tutorialRoot);
    co_await mask->Explain(Rect::Of(*_styleList), "PARTY_START");
    UIManager::instance()->ReleaseTutorialMask(mask);
}

Task<> PartyMenuScene::ShowStyles() {
    // News of the player may replace them meanwhile.
    const auto styles = GameDataAccessor::instance()->system->style;
    for (const StyleParameter& style : styles) {
        const auto made = co_await SystemUtility::CreateAssetObject("UI/Common/StyleIcon", _styleList);
        auto& icon = made->Need<StyleIcon>();
        icon.SetData(&style, MasterDataAccessor::instance()->GetStyleMaster(style.style_id));
        icon.AddClickEvent({this, [this](int id) {
                                if (!IsAsking()) _changing = Change(id);
                            }});
        _styles.push_back(&icon);
    }
}

void PartyMenuScene::ShowParty() {
    const auto& members = Members();
    for (size_t i = 0; i < _places.size(); ++i) {
        const auto style = MasterDataAccessor::instance()->GetStyleMaster(members.at(i).style_id);
        _places[i].style->object().SetActive(bool(style));
        if (style) _places[i].style->SetData(nullptr, style);
    }
    const auto empty = std::ranges::find(members, 0, &PartyStyleParameter::style_id);
    SelectPlace(empty == members.end() ? 0 : int(empty - members.begin()));
}

void PartyMenuScene::SelectPlace(int place) {
    _selectPartyMember = place;
    for (int i = 0; i < int(_places.size()); ++i)
        _places[size_t(i)].select->SetActive(i == place);
}

// Whoever is in the party already changes places, as nobody is there twice.
Task<> PartyMenuScene::Change(int style_id) {
    const auto& members = Members();
    const int before = members.at(size_t(_selectPartyMember)).style_id;
    std::vector<ClientAPI::PartyIndexData> changes = {{_selectPartyMember, style_id}};
    for (int i = 0; i < int(members.size()); ++i) {
        const int other = members[size_t(i)].style_id;
        if (i == _selectPartyMember || other == 0 || CharacterOf(other) != CharacterOf(style_id)) continue;
        // He would leave a gap, or the party without a leader.
        if (before == 0) co_return;
        changes.push_back({i, before});
    }
    auto api = std::make_shared<ClientAPI::PartyChangeMemberAPI>();
    api->SetRequestParam(GameDataAccessor::instance()->system->user.party_index, std::move(changes));
    if (co_await ClientAPI::ClientAPIManager::instance()->Ask(api)) ShowParty();
}

void PartyMenuScene::OnClickStart() {
    if (!IsAsking()) _changing = StartQuest();
}

// When that fails, the player has been told, and is still here.
Task<> PartyMenuScene::StartQuest() {
    switch (_sceneType) {
    case SceneType::MainStory:
        co_await PlayStory(_sceneInitValue1);
        break;
    case SceneType::DailyQuest: {
        const auto question = co_await CreatePopup<DailyQuestStartConfirmationPopup>(
            DailyQuestStartConfirmationPopup::address, _tutorialRoot, _sceneInitValue1);
        if (co_await question->Ask() == Choice::Ok) co_await BeginDailyQuest(_sceneInitValue1);
        break;
    }
    default:
        throw Error("the party menu starts no quests of the kind {}", int(_sceneType));
    }
}

void PartyMenuScene::SetMainController() const {
    ObjectGrid rows(3);
    for (const Place& place : _places)
        rows[0].push_back(&place.button->object());
    for (const auto& style : _styles)
        rows[1].push_back(&style->Button()->object());
    rows[2].push_back(&_dailyQuestStartButton->object());
    auto list = std::make_shared<ListControllerData>();
    list->SetGrid(rows);
    auto data = ControllerData::New(KeyGuideType::PartyTopDetail, TOP_CONTROLLER_NAME);
    data->SetListControllerData(list);
    data->SetUICommonButton(ControllerData::UICommonType::Cancel, _backButton->GetButton(),
                            &_backButton->object());
    data->SetFinished();
}

void PartyMenuScene::OnRemove() {
    if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(TOP_CONTROLLER_NAME);
}

}
