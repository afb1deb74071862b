#pragma once

namespace solvane {

// A message with its marks:
//
//     <WindowOn> <WindowOff> <WindowHide>   open the window, end the story, or hide the window meanwhile
//     <SoundOut>                            lets the music fade away
//     <MessageClear>                        what was typed before goes
//     <rubi=はる>春</rubi>                  a reading over a word
//
// All others, such as <color=red>, are the label's.
class AdventureMessageText {
public:
    AdventureMessageText() = default;
    // Elsewhere than in stories, those codes show nothing and do nothing.
    explicit AdventureMessageText(std::string_view text, bool is_of_story = true);

    // Typing adds a character or a whole mark at a time.
    int Steps() const { return int(steps.size()); }
    // What the window shows after so many.
    std::string Typed(int count) const;
    // All of it, for those who read it again.
    std::string ToRead() const;

    bool IsOpen() const { return codes.contains("<WindowOn>"); }
    bool IsClose() const { return codes.contains("<WindowOff>"); }
    bool IsWindowHide() const { return codes.contains("<WindowHide>"); }
    bool IsSoundOut() const { return codes.contains("<SoundOut>"); }

private:
    struct Step {
        std::string text;
        bool clears = false;
    };
    void AddMark(std::string mark);
    void AddReading(std::string_view reading, std::string_view base);
    void AddPlain(std::string_view text);

    std::vector<Step> steps;
    std::set<std::string, std::less<>> codes;
    bool has_reading = false, is_of_story = true;
};

}
