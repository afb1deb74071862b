/*
 * Opens the stamina purchase popup once for each table row, presses a single count button, and
 * compares the displayed amount and the toast with the row. The popup gets a maximum of 5 and a
 * price of 20 gems, so the rows cover full, overfull and affordable stamina as well as too few
 * gems.
 */
#include "engine/ui/Build.h"
#include "game/modes/union/StaminaPurchasePopup.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/Toast.h"
#include "tests/support/Player.h"

using namespace solvane;

TEST_CASE("a message says why the chosen amount of stamina can't be raised or lowered further") {
    struct Case {
        int stamina, gems;
        // A pointer to a member lets a row name its button before any popup exists.
        Ref<CustomButton> CountChangeButtons::* pressed;
        int shown;
        // Null means that the press succeeds and no toast may appear.
        const char* told;
    } cases[] = {
        {5, 100, &CountChangeButtons::_addButton, 5, "これ以上回復できません"},
        {7, 100, &CountChangeButtons::_addButton, 7, "これ以上回復できません"},
        {7, 100, &CountChangeButtons::_subButton, 7, "これ以上減らせません"},
        {3, 100, &CountChangeButtons::_subButton, 3, "これ以上減らせません"},
        {3, 19, &CountChangeButtons::_minButton, 3, "これ以上減らせません"},
        {3, 19, &CountChangeButtons::_maxButton, 3, "ダイヤが足りません"},
        {3, 100, &CountChangeButtons::_addButton, 4, nullptr},
    };
    for (const Case& at : cases) {
        CAPTURE(at.stamina);
        CAPTURE(at.gems);
        Game game;
        auto& player = NewPlayer(game);
        player.info.stone = {.paidStone = at.gems, .freeStone = 0};
        Refresh(game);
        SceneObject& room = ui::Screen(Scene::Open("Shop", nullptr), "Screen", 900).object();
        StaminaPurchasePopup::AskPoints(&room, {.stamina = at.stamina, .maximum = 5, .price = 20}).Forget();
        const auto& popup = game.WaitForWindow<StaminaPurchasePopup>();
        REQUIRE(game.Until([] { return CustomButton::InputEnabled(); }));
        game.StepFrames(20);
        ((*popup._countChangeButtons).*at.pressed)->ClickEventController();
        const auto says = [&] { return Game::Find<Toast>() && Game::Find<Toast>()->_label->text == at.told; };
        if (at.told)
            CHECK(game.Until(says));
        else
            game.StepFrames(60);
        CHECK(popup._staminaText->text == std::to_string(at.shown));
        CHECK(bool(Game::Find<Toast>()) == bool(at.told));
    }
}
