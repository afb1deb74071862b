/*
 * Drives the gacha animation by polling: each wait runs the game through `Game::Until` and looks
 * the scene up again, because the scene disappears when the animation closes. An instance exists
 * only once a shot is playing; the static methods also work without one.
 */
#include "tests/support/GachaAnimation.h"

#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/ui/CustomButton.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

GachaAnimation::GachaAnimation(Game& game) : game_(game) {
    if (!game.Until([] { return !Shot().empty(); })) throw Error("the gacha's draw sequence did not begin");
}

static Game& Open(Game& game, const std::vector<int>& styles) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "CharacterCostumeMaster",
                      "CostumeModelMaster", "PartyStyleActionMaster", "SystemVoiceMaster",
                      "GachaStyleActionMaster"});
    GachaResultData result;
    for (int style : styles)
        result.gacha_style_result_data_list.push_back({style, true, {11, style, 10}, {}});
    MenuManager::instance()->Open(MenuScene::GachaPerformance, {},
                                  std::make_shared<GachaPerformanceMenuScene::InitParameter>(result));
    return game;
}

// `Open` runs as the argument of the other constructor, so the menu is requested before the wait
// for the first shot begins.
GachaAnimation::GachaAnimation(Game& game, const std::vector<int>& styles)
    : GachaAnimation(Open(game, styles)) {}

std::string GachaAnimation::Shot() {
    if (!Menu()) return "";
    // The shots are children of one root, and the first active child counts as the one that is
    // playing.
    for (const auto& shot : Menu()->_sequence_root->Children())
        if (shot->IsActive()) return shot->name;
    return "";
}

bool GachaAnimation::Skip(Game& game) {
    if (!game.Until([] { return !Shot().empty() && Menu()->_skip_button->IsActiveAndInteractable(); }))
        return false;
    // Clicks again on each round until the scene is gone, so a click without effect does no harm.
    return game.Until([&] {
        if (Menu()) game.fingers.Click(*Menu()->_skip_button);
        return !Menu();
    });
}

void GachaAnimation::Tap() { game_.fingers.Click(*Menu()->_any_input_button); }

// The wait also ends when the animation closes, because `Tap` needs an open scene. The final
// `Menu()` turns that case into false.
bool GachaAnimation::TapTo(std::string_view shot) {
    return game_.Until([&] {
        if (!Menu() || Shot() == shot) return true;
        Tap();
        return false;
    }) && Menu();
}

bool GachaAnimation::PressSkipUnlessClosed(Game& game) {
    if (!Menu()) return true;
    if (Menu()->_skip_button->IsActiveAndInteractable()) game.fingers.Click(*Menu()->_skip_button);
    return false;
}
