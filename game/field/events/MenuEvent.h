#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/field/events/TaskEvent.h"

namespace solvane {

enum class MenuScene;

// While the player looks at menus over the field. Whatever he begins there leads back to his place.
class MenusOverField {
public:
    MenusOverField();
    // The field takes up what he has changed. False when it comes anew for that.
    bool End() const;

private:
    std::string party;
    // Where he would have gone on.
    ContinuedGameData place;
    bool is_free;
};

// Opens a menu over the field, or leads home; which, says its data.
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
