#include "engine/ui/TextInput.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/title/DownloadWindows.h"
#include "game/title/TitlePopups.h"
#include "game/ui/CommonWindow.h"
#include "game/world/ObjectGenerator.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

namespace {

// Somebody who plays for the first time, with a keyboard.
struct Newcomer : TitlePlayer {
    Newcomer() { WaitForTitle(); }

    void Begin() {
        fingers.Click(*Title().tap_screen);
        Until([] {
            auto terms = Find<TitleAgreementPopup>();
            return terms && !terms->_webView->page->text.empty();
        });
        for (int agreement = 0; agreement < 2; ++agreement) {
            fingers.Click(*Opened<TitleAgreementPopup>()._button2);
            Frames(30);
        }
        fingers.Click(*Opened<CommonWindow>()._button1);
        fingers.Click(*Opened<UpdateDownloadPopup>().okButton);
        auto& name = Opened<InputUserNamePopup>();
        name._inputField->SetText("さくら");
        fingers.Click(*name._okButton);
        fingers.Click(*Opened<CommonWindow>()._button1);
        WaitForField();
    }
    void WaitForField() {
        const auto is_there = [] {
            const auto hud = PlayerUI::instance();
            return hud && hud->visibility->IsWaiting() && !hud->visibility->is_dont_fade_ui;
        };
        if (!Until(is_there)) throw Error("the field did not come");
        Frames(10);
    }
    static glm::vec3 Place() { return PlayerUI::instance()->GetPlayerTransform()->transform.Position(); }
    // Along the street, whose direction is the camera's.
    void Walk(const char* key, FunctionRef<bool()> until) {
        Input::Set(key, 1);
        const bool is_there = Until(until);
        Input::Set(key, 0);
        if (!is_there) throw Error("{} leads nowhere from {}", key, Place().z);
        Frames(1);
    }
    // The nearest who lives.
    static Ref<BattleController> Enemy() {
        auto enemies =
            ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy);
        std::erase_if(enemies, [](const auto& enemy) { return enemy->GetBattleParameter()->IsDead(); });
        const auto distance = [](const auto& enemy) {
            return glm::distance(enemy->GetOwner()->transform().Position(), Place());
        };
        return enemies.empty() ? nullptr : *std::ranges::min_element(enemies, {}, distance);
    }
    // Towards him by the four keys, as the camera stands now.
    void RunTo(const Ref<BattleController>& enemy) {
        const Transform& eye = PlayerUI::instance()->camera_controller->main_camera->transform();
        glm::vec3 way = enemy ? enemy->GetOwner()->transform().Position() - Place() : glm::vec3(0);
        way.y = 0;
        if (glm::length(way) > 1.5f)
            way = glm::normalize(way);
        else
            way = glm::vec3(0);
        const float ahead = glm::dot(way, glm::normalize(eye.Forward() * glm::vec3(1, 0, 1)));
        const float aside = glm::dot(way, eye.Right());
        for (auto [key, part] : {std::pair("w", ahead), {"s", -ahead}, {"d", aside}, {"a", -aside}})
            Input::Set(std::string("<Keyboard>/") + key, part > 0.35f ? 1 : 0);
        Frames(2);
    }
    void Stop() { RunTo(nullptr); }
};

}

TEST_CASE("from the title the player walks into a fight, wins it, walks on and leaves") {
    LoggedErrors errors;
    Newcomer game;
    const size_t scenes = Scene::All().size();
    game.Begin();
    const glm::vec3 start = Newcomer::Place();
    CHECK(glm::distance(start, glm::vec3(0, 0, 0)) < 0.5f);
    game.Walk("<Keyboard>/w", [] { return Newcomer::Place().z > 26; });
    const auto battle = BattleManager::instance();
    REQUIRE(game.Until([&] { return game.RunTo(Newcomer::Enemy()), battle->IsBattleState(); }));
    for (int blow = 0; blow < 1000 && battle->IsBattle(); ++blow) {
        game.RunTo(Newcomer::Enemy());
        game.Press("<Keyboard>/enter");
    }
    game.Stop();
    CHECK_FALSE(battle->IsBattle());
    REQUIRE(game.Until([&] { return game.server.api.CountAsked("/quest/endBatle") == 1; }));
    CHECK(ObjectManager::instance()->object_generator->GetCreatedObject<PawnObject>(1001).empty());
    const float won_at = Newcomer::Place().z;
    game.Walk("<Keyboard>/s", [&] { return Newcomer::Place().z < won_at - 3; });

    game.Press("<Keyboard>/escape");
    game.fingers.Click(*game.Opened<CommonWindow>()._button2);
    game.WaitForTitle();
    CHECK(Scene::All().size() == scenes);
    CHECK_FALSE(ObjectManager::instance());
    CHECK(errors.texts == std::vector<std::string>());
}
