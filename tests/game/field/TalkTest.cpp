#include "content/field/Field.h"
#include "game/battle/control/PlayerController.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/field/free/FreeTalkObject.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/TipsType.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

namespace {

enum class Who { Acquaintance, Resident, Chatters };

// The player stands some steps away from somebody who can be talked to.
struct Street : FieldGame {
    explicit Street(Who who) {

        FixGameClock(FromJapanTime({2026, 6, 1}));
        auto& tutorial = GameDataAccessor::instance()->system->tutorial;
        for (TipsType known : {TipsType::FreeNpc, TipsType::TutorialEnd, TipsType::TutorialQuestNotice})
            tutorial.push_back(int(known));
        SceneObject& people = Scene::FindOpen("Field")->Add("People");
        const parts::Spot spot = {{0, 12}, 180};
        if (who == Who::Acquaintance) parts::Acquaintance(people, 5, spot);
        if (who == Who::Resident) parts::Resident(people, 1, 507, spot);
        if (who == Who::Chatters) parts::Chatters(people, 1, spot);
        if (!PlayUntil([&] { return speaker() && speaker()->reach->IsActive(); }))
            throw Error("nobody comes");
    }
    static SeamlessObjectBase* speaker() { return Find<SeamlessObjectBase>(); }
    static SeamlessFieldMessageTouchPanel* panel() { return Find<SeamlessFieldMessageTouchPanel>(); }

    void PlayerAt(float z, int frames = 30) {
        hud.GetPlayerController()->GetOwner()->SetPos({0, 0, z});
        Play(frames);
    }
    bool IsOffered() const { return hud.buttons->attack_button_text->text != ""; }
    void Begin() {
        PlayerAt(10);
        REQUIRE(IsOffered());
        events.Reaction(ButtonActionMapping::Check);
        REQUIRE(PlayUntil([&] { return Said() != "" && panel(); }));
    }
    // In the window or a balloon.
    std::string Said() const {
        if (hud.talk->story_message->IsActive()) return hud.talk->talk_message_text->text;
        const auto balloon = speaker() ? speaker()->GetSeamlessFieldMessage() : nullptr;
        return balloon ? balloon->_message->text : "";
    }
    void Touch() {
        fingers.Click(*panel()->_button);
        Play(3);
    }
    bool HasMenus() const { return hud.buttons->menu->object().IsActive(); }
};

}

TEST_CASE("people say one line after the other, and can be talked to again") {
    for (Who who : {Who::Acquaintance, Who::Resident, Who::Chatters}) {
        CAPTURE(int(who));
        Street game(who);
        LoggedErrors errors;
        CHECK(game.HasMenus());
        game.Begin();
        CHECK_FALSE(game.HasMenus());
        CHECK_FALSE(game.IsOffered());
        std::set<std::string> said;
        for (int touches = 0; game.events.CheckEvent() && touches < 40; ++touches) {
            if (game.hud.talk->choices_manager->object().IsActive())
                game.fingers.Click(*game.hud.talk->choices_manager->rows.at(1).button), game.Play(3);
            if (!game.panel() || !game.panel()->object().IsActive()) continue;
            said.insert(game.Said());
            game.Touch();
        }
        CHECK(said.size() >= 2);
        CHECK_FALSE(game.events.CheckEvent());
        CHECK_FALSE(game.panel());
        CHECK_FALSE(game.hud.talk->story_message->IsActive());
        CHECK(game.HasMenus());
        CHECK(game.PlayUntil([&] { return game.IsOffered(); }, 2));
        CHECK(errors.texts.empty());
    }
}

TEST_CASE("a talk ends when somebody breaks it off") {
    const auto skip = [](Street& game) {
        game.fingers.Click(*game.panel()->skip_button);
        game.Play(30);
        game.fingers.Click(*game.Opened<CommonWindow>().GetButton2());
    };
    const auto they_go = [](Street& game) { game.objects.DeleteObject(ObjectGroup::Neutral); };
    const auto the_place_goes = [](Street& game) {
        SceneObject::Remove(Scene::FindOpen("Field")->Find("People"));
        game.objects.DeleteObject(ObjectGroup::Neutral);
    };
    for (Who who : {Who::Acquaintance, Who::Resident, Who::Chatters})
        for (const auto& breaks_off :
             std::vector<std::function<void(Street&)>>{skip, they_go, the_place_goes}) {
            CAPTURE(int(who));
            Street game(who);
            LoggedErrors errors;
            game.Begin();
            breaks_off(game);
            CHECK(game.PlayUntil([&] { return !game.events.CheckEvent(); }, 3));
            game.Play(3);
            CHECK_FALSE(game.panel());
            CHECK_FALSE(game.hud.talk->story_message->IsActive());
            CHECK(game.HasMenus());
            CHECK(errors.texts.empty());
        }
}
