#pragma once

#include "game/field/events/TaskEvent.h"

namespace solvane {

enum class MenuScene;

// Opens a menu over the field, or leads home; which, says its data. What the player may have changed there
// needs a new field.
class MenuEvent final : public TaskEvent {
public:
    static void Create(std::string in_name, MenuScene in_menu);
    static void CreateToHome();
    static bool IsOnWayHome();

    // For events that open one of those menus themselves. False when there is nothing to see.
    static Task<bool> Visit(MenuScene menu);
    static void RebuildScene();

private:
    Task<MainStateEvent> Run() override;
    static void ReturnToField();
};

}
