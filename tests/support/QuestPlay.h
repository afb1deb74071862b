#pragma once

#include "tests/support/Game.h"

// How a player does whatever a quest asks for.

// One look at the field, and what comes next in this quest.
void PlayQuest(Game& game, int quest_id);
// What the server says, between two answers.
bool HasCleared(Game& game, int quest_id);
// A tap on whatever a story shows.
void ListenToStory(Game& game);
void PressKey(Game& game, const char* key);
// At once, without walking there.
void GoTo(glm::vec3 place);
