#pragma once

#include "localserver/GameServer.h"

namespace localserver {

// What missions count; the `conditionsType` of their rows.
enum class MissionCondition {
    Login = 1,
    QuestClear,
    StyleDraw,
    LevelUp,
    SkillUp,
    ArPicture,
    Gallery,
    Greeting
};

// Counts towards the player's missions, and tells the client in the reply which of them are done.
void Achieve(GameServer& server, PlayerAccount& player, ApiResponseStructBase& reply,
             MissionCondition condition, int count = 1);
// Daily missions begin anew.
void ResetDailyMissions(GameServer& server, PlayerAccount& player);

}
