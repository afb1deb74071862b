#include "game/title/Title2Scene.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/MasterDataManager.h"
#include "game/data/SaveDataManager.h"

namespace solvane {

Task<> Title2Scene::Begin() {
    co_await SystemRootInitializeTask();
    SaveDataManager::instance()->Load();
    co_await LocalizeManager::instance()->LoadStringTableAsync("Title");
    message->text = LocalizeManager::instance()->GetLocalizedString("Title", "TAP_TO_START");
    tap->AddClickEvent({this, [this] { Update().Forget(); }});
    SoundManager::instance()->LoadCRI("Sound/bgm_title");
    SoundManager::instance()->PlayStreamCRI("sv_bgm_title", "Sound/bgm_title", true);
    UIManager::instance()->FadeIn(0);
}

Task<> Title2Scene::Update() {
    if (std::exchange(busy_, true)) co_return;
    auto master = MasterDataManager::instance();
    master->RequestMasterDataIndex();
    message->text = LocalizeManager::instance()->GetLocalizedString("Title", "CHECKING_DATA");
    co_await Until([master] { return !master->isConfirmingMaster(); });
    busy_ = false;
    if (master->isFailure()) {
        message->text = LocalizeManager::instance()->GetLocalizedString("Title", "TAP_TO_START");
        master->OpenErrorPopup({});
        co_return;
    }
    SaveDataManager::instance()->Save();
    auto data = MasterDataAccessor::instance();
    message->text = LocalizeManager::instance()->GetLocalizedString(
        "Title", "DATA_READY",
        {int64_t(data->GetCharacterMaster().size()), int64_t(data->GetStyleMasterDataList().size())});
}

}
