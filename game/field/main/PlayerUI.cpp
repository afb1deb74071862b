#include "game/field/main/PlayerUI.h"

#include "game/core/UIManager.h"

namespace solvane {

void PlayerUI::OnCreate() {
    SingletonBehaviour::OnCreate();
    if (auto ui = UIManager::instance())
        ui->player_held.Add(this, [this](bool held) { IsPlayerMove = !held; });
}

}
