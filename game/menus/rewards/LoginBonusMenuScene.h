#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/net/api/PlayerRecords.h"

namespace solvane {

// Shows what the day's first login has brought; the server has given it already.
class LoginBonusMenuScene final : public MenuSceneBase {
public:
    struct InitParameter final : MenuSceneInitParameter {
        explicit InitParameter(std::vector<ClientAPI::LoginBonusData> rewards)
            : login_bonus_reward_list(std::move(rewards)) {}
        std::vector<ClientAPI::LoginBonusData> login_bonus_reward_list;
    };
};

}
