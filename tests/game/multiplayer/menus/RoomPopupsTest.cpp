#include "game/multiplayer/menus/RoomPopups.h"
#include "engine/ui/Build.h"
#include "game/core/LocalizeManager.h"
#include "game/data/SaveDataManager.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/CustomToggle.h"
#include "tests/support/Doctest.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("A room's conditions are there again the next time, when the player wants to keep them") {
    Game game;
    game.Run(LocalizeManager::instance()->LoadStringTableAsync("Multiplay"));
    const Ref<SceneObject> screen = &ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();
    const auto open = [&]() -> MultiplayConditionSetting& {
        auto popup = game.Run(CreatePopup<MultiplayConditionSetting>(MultiplayConditionSetting::address,
                                                                     screen, WindowInitDataBase()));
        popup->Open();
        return game.Opened<MultiplayConditionSetting>();
    };
    struct Case {
        const char* power;
        const char* password;
        bool keepsPower, keepsPassword, decides;
        int terms;
        MultiplayRoomSetting kept;
    };
    const MultiplayRoomSetting both = {true, 12000, true, "0417"};
    for (const Case& c : {Case{"", "", false, false, true, 0, {}},
                          {"12000", "0417", true, true, true, 12000, both},
                          {"500", "1", false, false, false, 500, both},
                          {"500", "", true, false, true, 500, {true, 500, false, ""}},
                          {"", "99", true, true, true, 0, {true, 0, true, "99"}}}) {
        CAPTURE(c.power);
        auto& popup = open();
        popup.terms_input_field->SetText("");
        popup.terms_input_field->Type(c.power);
        popup.passward_input_field->SetText(c.password);
        popup.terms_use_next->SetOn(c.keepsPower);
        popup.passward_use_next->SetOn(c.keepsPassword);
        CHECK(popup.GetInputTerms() == c.terms);
        CHECK(popup.GetInputPassward() == c.password);
        const auto answer = popup.Ask();
        game.fingers.Click(*(c.decides ? popup.GetButton2() : popup.GetButton1()));
        CHECK(game.Run(answer) == (c.decides ? Choice::Ok : Choice::Cancel));
        SaveDataManager::instance()->Load();
        const MultiplayRoomSetting& kept = PlayerData().multiplay_room_setting;
        CHECK(kept.recommend_combat_power_flag == c.kept.recommend_combat_power_flag);
        CHECK(kept.recommend_combat_power == c.kept.recommend_combat_power);
        CHECK(kept.passward_flag == c.kept.passward_flag);
        CHECK(kept.passward_text == c.kept.passward_text);
        game.Frames(2);
    }
}
