#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

class BattleController;

// Stands for a character in a co-op session.
class NetworkPawn final : public Behaviour {
public:
    std::string user_id;
    Ref<BattleController> battle_contoroller;

    // For characters that the host owns.
    void SetNetworkParameter(Ref<BattleController> in_controller) {
        battle_contoroller = std::move(in_controller);
    }
};

// The room of a co-op session.
class MultiRoom final : public Behaviour {
public:
    std::vector<Ref<NetworkPawn>> Pawns;

    bool CheckCreatedNetworkPawn(const std::string& in_user_id) const;
    Task<Ref<NetworkPawn>> CreateNetworkPawn(std::string in_user_id);
};

// Holds the co-op session.
class MultiManager final : public SingletonBehaviour<MultiManager> {
public:
    // None outside a session.
    Ref<MultiRoom> room;
    const Ref<MultiRoom>& GetRoom() const { return room; }
};

}
