#pragma once

// A story in parts that uses all that records and sequences can do, in tests/game/adventure/content.
constexpr int clip_story = 91001, people_story = 91002, chorus_story = 91003;
// The chorus, sung by those of the part before.
constexpr int joined_chorus = 91004;

// It can be played from now on, as those of the game.
void UseClipStory();
