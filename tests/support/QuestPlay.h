#pragma once

#include "tests/support/Game.h"

// Plays quests of any kind as a player would.

// Does the next thing that the quest needs, such as a fight or a talk. Call this repeatedly.
void PlayQuest(Game& game, int quest_id);
// Whether the quest is cleared according to the server.
bool HasCleared(Game& game, int quest_id);
// Continues a story by a tap, or by choosing one of the answers if the story offers a choice.
void ListenToStory(Game& game);
void PressKey(Game& game, const char* key);
// Moves the player to the place at once, without walking.
void GoTo(glm::vec3 place);
