#pragma once

#include "tests/support/Game.h"

// Moving the player through the field of the main scene, with the keyboard

glm::vec3 PlayersPlace();
void WaitForField(Game& game);
// Runs towards `place` for two frames. The player stops if `place` is empty or already reached.
void RunTo(Game& game, std::optional<glm::vec3> place);
void RunUntil(Game& game, engine::FunctionRef<std::optional<glm::vec3>()> goal,
              engine::FunctionRef<bool()> is_there);
