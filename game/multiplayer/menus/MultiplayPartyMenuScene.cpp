/*
 * Runs the co-op character menu from loading to closing. Begin prepares the event's effects, the
 * character model and the list of owned styles, then opens the menu. OnOpened starts ChooseMember,
 * which shows the selection page and closes the menu when that page ends. Pending changes live in
 * shared data outside the menu, so they are dropped both before the list is built and after the
 * page closes.
 */
#include "game/multiplayer/menus/MultiplayPartyMenuScene.h"

#include "game/core/CoveredMenu.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/party/PartyMenuCharacterController.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/multiplayer/menus/MultiplayPartyMemberSelect.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

Task<> MultiplayPartyMenuScene::Begin() {
    PlayMusic("sv_bgm_hensei", "Sound/bgm_hensei");
    if (const auto opened = MenuManager::instance()->GetSceneInitParameter<PartyMenuSceneInitParameter>();
        opened && opened->value2 != 0) {
        multiplay_party_member_select->_quest_group_id = opened->value2;
        _eventSpecialEffects = EventSpecialEffectData::Find(EventSpecialEffectData::Target::Style,
                                                            opened->value2, QuestTypes::Multi);
    }
    co_await LocalizeManager::instance()->LoadStringTableAsync("StyleName_Sort");
    // Must come before Initialize, whose cell callback uses GetPower: leftover changes would
    // otherwise count towards the battle power in the list.
    MultiplayPartyMemberSelect::ForgetChanges();
    const auto& now = GameDataAccessor::instance()->temp->multicoop_style_data;
    multiplay_party_member_select->_partyMenuCharacterController->CreateModel(0, now.styleId,
                                                                              now.costumeList);
    co_await multiplay_party_member_select->Initialize(
        0, 0, [menu = Ref(this)] { return menu->SetupPrtyMemberSelectCellData(); },
        {this, &MultiplayPartyMenuScene::SetShown});
    co_await ShowPicture({}, "Assets/2D/Texture/PartyMenu/PartyMenu_Bg", _background);
    Open();
}

void MultiplayPartyMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    // OnOpened can't wait, so the selection runs on as a separate task.
    ChooseMember().Forget();
}

Task<> MultiplayPartyMenuScene::ChooseMember() {
    co_await multiplay_party_member_select->ShowModal();
    MultiplayPartyMemberSelect::ForgetChanges();
    Close();
}

PartyMemberSelect::Styles MultiplayPartyMenuScene::SetupPrtyMemberSelectCellData() const {
    PartyMemberSelect::Styles styles;
    for (const StyleParameter& owned : GameDataAccessor::instance()->system->style) {
        const auto master = MasterDataAccessor::instance()->GetStyleMaster(owned.style_id);
        // An owned style without master data is left out of the list.
        if (!master) continue;
        PartyMemberSelectCellData& style = styles.emplace_back(owned, master);
        style.sortPower = MultiplayPartyMemberSelect::GetPower(owned.style_id);
        // Without an event the map is empty, so no style gets effects.
        const auto effects = _eventSpecialEffects.find(owned.style_id);
        if (effects != _eventSpecialEffects.end()) style.eventSpecialEffectDatas = effects->second;
    }
    return styles;
}

void MultiplayPartyMenuScene::SetShown(bool is_shown) { SetMenuShown(*this, is_shown); }

}
