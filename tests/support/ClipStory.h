#pragma once

// A story in three parts that uses every kind of script record and clip. Its files are in
// tests/game/adventure/content.
constexpr int clip_story = 91001, people_story = 91002, chorus_story = 91003;
// A story with the script of `chorus_story`, but without a preset. Its lines are spoken by the characters of
// the story part that was played before.
constexpr int joined_chorus = 91004;

// Registers this story, so that it can be played like the game's own stories.
void UseClipStory();
