#pragma once

// The three parts of a test story that uses every kind of story command and clip. The story's files are in
// tests/game/adventure/content.
constexpr int clip_story = 91001, people_story = 91002, chorus_story = 91003;
// The story part that is played after `people_story`. In this part, the characters of `people_story` speak
// the script of `chorus_story`.
constexpr int joined_chorus = 91004;

// Makes the stories above playable like the game's own stories.
void UseClipStory();
