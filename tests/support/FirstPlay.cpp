#include "tests/support/FirstPlay.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/InfoCheckWindow.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/TutorialMask.h"
#include "tests/support/Player.h"

using namespace engine;
using namespace solvane;

std::string FirstPlay::Point() {
    const int quest = QuestUtility::GetCurrentMainQuest();
    return fmt::format("{} {}-{} {}", int(Place()), quest, quest ? QuestUtility::GetStep(quest) : 0,
                       PlayerData().tutorial.size());
}

void FirstPlay::Act() {
    frameSeconds = 0.1;
    // Nobody is there who would take time.
    if (auto* crowd = Find<BackgroundNpcManager>()) crowd->SetCreateEnables(false);
    Beginner::Act();
    if (IsAtTitle() || !CustomButton::InputEnabled()) return;
    if (const auto* tips = Find<TipsWindow>(); tips && !tips->IsOpening())
        return fingers.Click(tips->_close_button->IsActive() ? *tips->_close_button : *tips->_next_button);
    if (const auto* notices = Find<InfoCheckWindow>(); notices && !notices->IsOpening())
        return fingers.Click(*notices->_button);
    if (auto* party = Find<PartyMenuScene>()) return FormParty(*party);
    const auto hud = PlayerUI::instance();
    const auto battle = BattleManager::instance();
    if (hud && battle && hud->GetPlayerController() && !battle->IsBattle() &&
        !EventManager::instance()->CheckEvent())
        if (const auto* place = Find<QuestEventObject>())
            hud->GetPlayerController()->GetOwner()->SetPos(place->transform().Position());
    if (battle) GameDataAccessor::instance()->temp->debug_parameter.battle_end = battle->IsBattleState();
    Tap("<Keyboard>/enter");
    if (const auto* mask = Find<TutorialMask>(); mask && !mask->_button->IsActive()) Tap("<Keyboard>/2");
}

void FirstPlay::Tap(const char* key) {
    for (bool pressed : {true, false}) {
        Input::Set(key, pressed);
        Wait(frameSeconds);
    }
}

void FirstPlay::FormParty(PartyMenuScene& menu) {
    const auto& party = PlayerData().party.at(0).party_style_parameters;
    for (const auto& style : menu._styles) {
        int id = 0;
        style->TryGetStyleId(id);
        if (party.at(1).style_id == 0 && id != party.at(0).style_id) return fingers.Click(*style->Button());
    }
    const auto& start = menu._dailyQuestStartButton;
    fingers.Click(start->IsActive() ? *start : *menu._backButton->_button);
}
