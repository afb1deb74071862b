#include "game/field/events/GachaTutorialEvent.h"

#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/MenuEvent.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

static bool HasCompanion() {
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    return system.party.at(size_t(system.user.party_index)).party_style_parameters.at(1).style_id != 0;
}

Task<> GachaTutorialEvent::StartEvent() {
    const auto data = GameDataAccessor::instance();
    // TutorialEnd is set if the player has finished or skipped all tutorials. Do nothing then.
    if (data->IsEndTutorial(TipsType::TutorialEnd)) co_return;
    if (!data->IsEndTutorial(TipsType::TutorialGachaEnd))
        co_await Draw();
    else if (!HasCompanion() || !data->IsEndTutorial(TipsType::EquipMenu))
        co_await FormParty();
}

Task<> GachaTutorialEvent::Draw() {
    const auto gacha = MasterDataAccessor::instance()->GetTutorialGachaMasterData();
    if (!gacha) {
        log::Error("チュートリアルのマスターデータが見つかりませんでした。");
        // Without ForgetQuest, the quest would count this tutorial as done.
        co_return ForgetQuest();
    }
    SystemUtility::SetAndroidBackKeyEvent({});
    if (!GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialGachaDraw))
        co_await TutorialMaskOrganizer::Utility::ShowMessage("TITLE", "GACHA_START");
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    temp.gacha_menu_paramater = {.next_scene = SceneManager::Scene::MAIN, .gacha_id = gacha->gacha_id};
    temp.map_start_parameter.start_index = event_data->start_index;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
    co_await WaitForSceneChange();
}

Task<> GachaTutorialEvent::FormParty() {
    SystemUtility::SetAndroidBackKeyEvent({});
    if (co_await MenuEvent::ShowMenuModal(MenuScene::Party)) {
        MenuEvent::RebuildScene();
        co_await WaitForSceneChange();
    }
    // The party menu couldn't open. Remove the quest object, so that the game builds the field again for the
    // next step. That also restores the back key, which was disabled above.
    SetQuestObject(nullptr);
}

Task<> GachaTutorialEvent::WaitForSceneChange() {
    co_await Until([this] { return IsDestroyed(); });
    throw Cancelled();
}

}
