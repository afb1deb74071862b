#include "game/field/events/MenuEvent.h"

#include "engine/files/Json.h"
#include "game/battle/flow/BattleManager.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/FieldTutorials.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/BattlePower.h"

namespace solvane {

// A fingerprint of the party. If a menu has changed the party, the field is loaded again with the new models
// and skills.
static std::string ChosenParty() {
    const auto data = GameDataAccessor::instance();
    const SystemParameters& system = *data->system;
    std::string party;
    const auto add = [&](const std::vector<SkillParameter>& skills) {
        for (const SkillParameter& skill : skills)
            party += fmt::format(" {}:{}", skill.skill_id, skill.level);
    };
    for (const PartyStyleParameter& member :
         system.party.at(size_t(system.user.party_index)).party_style_parameters) {
        party += ToJson(member.ToData(0));
        if (const StyleParameter* style = data->GetStyleParameter(member.style_id)) {
            add(style->active_skill);
            add(SystemUtility::GetPartyStyleAbility(
                member.ability_ids, MasterDataAccessor::instance()->GetStyleMaster(member.style_id)));
        }
        for (const int64_t id : member.equip_instance_ids)
            if (const EquipParameter* piece = data->GetEquipParameter(id))
                party += fmt::format(" {}:{}", piece->level, piece->extra_ability_release_num);
    }
    return party;
}

MenusOverField::MenusOverField()
    : party_fingerprint(ChosenParty()), continued_before(GameDataAccessor::instance()->game->continued),
      is_free(GameDataAccessor::instance()->IsFreeMode()) {
    const auto hud = PlayerUI::instance();
    hud->TemporarySave();
    if (is_free) hud->TemporarySaveFreemode();
}

bool MenusOverField::End() const {
    const auto data = GameDataAccessor::instance();
    GameParameters& game = *data->game;
    // If the party has changed, load the field again. That isn't possible during a battle, nor in quests in
    // which the player's place isn't saved, such as daily quests.
    if (party_fingerprint != ChosenParty() && game.save_valid && !BattleManager::IsAnyBattle()) {
        game.valid = false;
        SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
        return false;
    }
    MainUtility::UpdateParty();
    if (is_free) {
        data->CurrentQuestClearWithFreeMode();
        game.continued_freemode.valid = false;
    }
    game.continued = continued_before;
    return true;
}

static constexpr int home = 0;
static constexpr const char* to_home = "to Home";

void MenuEvent::Create(std::string in_name, MenuScene in_menu) {
    EventData data(std::move(in_name));
    data.menu_id = int(in_menu);
    EventManager::instance()->CreateEvent<MenuEvent>(std::move(data));
}

void MenuEvent::CreateToHome() { Create(to_home, MenuScene(home)); }
bool MenuEvent::IsOnWayHome() { return EventManager::instance()->SearchEvent(to_home); }

Task<MainStateEvent> MenuEvent::Run() {
    if (event_data->menu_id == home) {
        co_await Until([] { return !HomeTutorialEvent::IsRunning(); });
        // If the quest has ended meanwhile, do nothing: the event that shows the quest's result takes the
        // player home.
        for (const char* end : {"quest end", "quest result"})
            if (EventManager::instance()->SearchEvent(end)) co_return MainStateEvent::None;
        co_await UIManager::instance()->Cover();
        co_return MainStateEvent::Menu;
    }
    const auto menu = MenuScene(event_data->menu_id);
    BlockButtons();
    const MenusOverField menus;
    const bool is_visited = co_await ShowMenuModal(menu);
    // The menu EnemyCooldown sets `valid` to false if the player has revived enemies or chosen another field.
    // The field must then be built again.
    if (menu == MenuScene::EnemyCooldown && is_visited && !GameDataAccessor::instance()->game->valid)
        RebuildScene();
    else if (menus.End())
        ReturnToField();
    co_return MainStateEvent::None;
}

Task<bool> MenuEvent::ShowMenuModal(MenuScene menu) {
    TaskSource<bool> left;
    MenuSceneCallbacks callbacks;
    callbacks._onCloseEvent = [left] { left.SetResult(true); };
    // This result counts only if the menu couldn't open. Otherwise `_onCloseEvent` has already set the
    // result.
    callbacks._onEndEvent = [left](MenuScene, const MenuSceneResultParameterPtr&) { left.SetResult(false); };
    MenuManager::instance()->Open(menu, std::move(callbacks));
    // Characters in menus need the same light as on the home screen.
    const auto hud = PlayerUI::instance();
    if (hud) hud->SetCharaShaderActive(true);
    const bool is_visited = co_await left.task();
    if (hud) hud->SetCharaShaderActive(false);
    co_return is_visited;
}

void MenuEvent::RebuildScene() {
    GameParameters& game = *GameDataAccessor::instance()->game;
    game.valid = game.continued.valid = false;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
}

void MenuEvent::ReturnToField() {
    SoundManager::instance()->StopBGM(true, 1);
    EventManager::instance()->PlayFieldEventBgm();
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
}

}
