/*
 * Builds a scene with a menu that shows nothing, but starts its music and opens like a real one.
 * `BuildPlainMenu` supplies the canvas and the animation player that the menu's fields refer to.
 */
#pragma once

#include "engine/scene/SceneOverride.h"
#include "engine/ui/Canvas.h"
#include "game/core/MenuSceneBase.h"

// An empty menu, to replace another one:
//
//     const SceneOverride menu("Assets/Scenes/Menu/ARMenu", &BuildPlainMenu);
class PlainMenu final : public solvane::MenuSceneBase {
protected:
    engine::Task<> Begin() override {
        PlayMusic("sv_bgm_mission", "Sound/bgm_mission");
        Open();
        co_return;
    }
};

inline void BuildPlainMenu(engine::Scene& scene) {
    engine::SceneObject& root = scene.Add("Menu");
    auto& menu = root.Add<PlainMenu>();
    root.Add<engine::Rect>();
    menu._canvasList = {&root.Add<engine::Canvas>()};
    auto sheet = std::make_shared<engine::AnimationSheet>();
    // Keeps the opening and closing short: 0.05 seconds are 3 frames at 60 frames per second.
    sheet->seconds = 0.05f;
    root.Add<engine::StateAnimation>().AddInOut(sheet);
    menu._animationPlayer = &root.Add<solvane::UISimpleAnimationPlayer>();
}
