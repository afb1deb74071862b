#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/input/ControllerData.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsType.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Beginner.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// Plays from the title on, does what the lessons say, and wins every fight.
struct FirstPlay : Beginner {
    using Beginner::Beginner;

    // Where he is: the place, the step of his quest, and how many lessons he knows.
    static std::string Point() {
        const int quest = QuestUtility::GetCurrentMainQuest();
        return fmt::format("{} {}-{} {}", int(Place()), quest, quest ? QuestUtility::GetStep(quest) : 0,
                           PlayerData().tutorial.size());
    }
    void Act() override {
        Beginner::Act();
        if (IsAtTitle() || !CustomButton::InputEnabled()) return;
        if (auto* party = Find<PartyMenuScene>()) return FormParty(*party);
        const auto hud = PlayerUI::instance();
        const auto battle = BattleManager::instance();
        if (hud && battle && hud->GetPlayerController() && !battle->IsBattle() &&
            !EventManager::instance()->CheckEvent())
            if (const auto* place = Find<QuestEventObject>())
                hud->GetPlayerController()->GetOwner()->SetPos(place->transform().Position());
        if (battle) GameDataAccessor::instance()->temp->debug_parameter.battle_end = battle->IsBattleState();
        if (auto* home = Find<HomeScene>()) {
            fmt::print("home: usable {} text {} current {} latest {} ctrl {}\n", home->_mainStoryButton->IsUsable(), home->_mainStoryLabel->text, QuestUtility::GetCurrentMainQuest(), QuestUtility::GetLatestMainQuest(), SolvaneActionsAssessor::instance()->GetCurrentControllerData() ? SolvaneActionsAssessor::instance()->GetCurrentControllerData()->GetKey() : "none");
            for (auto& q : PlayerData().quest_status) fmt::print("{} {} {}\n", q.questId, q.questType, q.status);
        }
        Press("<Keyboard>/enter");
        Press("<Keyboard>/2");
    }
    void FormParty(PartyMenuScene& menu) {
        const auto& party = PlayerData().party.at(0).party_style_parameters;
        for (const auto& style : menu._styles) {
            int id = 0;
            style->TryGetStyleId(id);
            if (party.at(1).style_id == 0 && id != party.at(0).style_id) return fingers.Click(*style->Button());
        }
        fingers.Click(*menu._backButton->_button);
    }
};

}

TEST_CASE("a newcomer plays through all lessons to the way home") {
    FirstPlay game;
    std::string last;
    const auto is_there = [&] {
        const std::string now = FirstPlay::Point();
        if (now != last) fmt::print("{}\n", last = now);
        return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialHome) && Game::Find<HomeScene>();
    };
    CHECK(game.PlayUntil(is_there, 1500));
}
