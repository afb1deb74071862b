#pragma once

namespace solvane {

// The text of a message. It can have these marks:
//
//     <WindowOn>             has no effect, because every message opens the window
//     <WindowOff>            closes the window and ends the story
//     <WindowHide>           hides the window during this message
//     <SoundOut>             fades the music out
//     <MessageClear>         removes the text before it
//     <rubi=はる>春</rubi>   shows small text over a word, which tells how the word is read
//
// Marks that contain SELECT have no effect. All other marks, such as <color=red>, are left to the label.
class AdventureMessageText {
public:
    AdventureMessageText() = default;
    // With `is_of_story` false, `<MessageClear>` does nothing.
    explicit AdventureMessageText(std::string_view text, bool is_of_story = true);

    // The number of steps to type the text. Each step adds a character or processes a whole tag, such as
    // `<MessageClear>`.
    int Steps() const { return int(steps.size()); }
    // Returns the text that the window shows after `count` steps of typing.
    std::string Typed(int count) const;
    // Returns the whole text for the log, including what `<MessageClear>` removes.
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
