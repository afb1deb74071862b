#pragma once

#include "game/data/GameDataAccessor.h"
#include "game/field/events/TaskEvent.h"

namespace solvane {

enum class MenuScene : int;

// Keep an object of this class while menus are open over the field. It saves where the player stands, so that
// the player returns there after a battle that was started from a menu.
class MenusOverField {
public:
    MenusOverField();
    // Call this after the menus have closed, to apply changes of the party to the field. Returns false if the
    // field is now being loaded again with the changed party.
    bool End() const;

private:
    std::string party_fingerprint;
    // The value that `GameParameters::continued` had before the menus opened. `End` restores this value,
    // unless the field has to be loaded again.
    ContinuedGameData continued_before;
    bool is_free;
};

// Opens the menu that the event's data names, or takes the player home.
class MenuEvent final : public TaskEvent {
public:
    static void Create(std::string in_name, MenuScene in_menu);
    static void CreateToHome();
    static bool IsOnWayHome();

    // Opens a menu and waits until it begins to close. False if it couldn't open.
    static Task<bool> ShowMenuModal(MenuScene menu);
    static void RebuildScene();

private:
    Task<MainStateEvent> Run() override;
    static void ReturnToField();
};

}
