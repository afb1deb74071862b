#pragma once

// A story that uses what sequences can do, in tests/game/adventure/content. Its blocks, in their order:
enum class ClipStoryBlock { Morning, Surprise, Evening, Frame, Vanish, Remember, Film, Last };
constexpr int clip_story = 91001;

// It can be played from now on.
void UseClipStory();
