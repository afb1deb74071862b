#pragma once

#include "tests/support/Game.h"

// How a player gets about in the field of the main scene, with the keys of a keyboard.
glm::vec3 PlayersPlace();
void WaitForField(Game& game);
// Without a place he stands still.
void RunTo(Game& game, std::optional<glm::vec3> place);
void RunUntil(Game& game, engine::FunctionRef<std::optional<glm::vec3>()> goal,
              engine::FunctionRef<bool()> is_there);
