#include "engine/input/Typing.h"

#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Text.h"
#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/TextInput.h"

#include <SDL.h>

namespace engine {
namespace {

// The longest text that can be pasted, in UTF-16 units. No text field needs more, and pasting a whole
// document would block the game for a while.
constexpr int longestPaste = 1000;

struct Typing {
    // The field for which SDL's text input was started.
    Ref<TextInput> field;
    // Whether the player still holds a key that was pressed while no field had the focus. That key may have
    // selected the field, so the key must not type a character there.
    bool keyFromBefore = false;
};

RunLocal<Typing> typing;

void PressKey(TextInput& field, const SDL_Keysym& key) {
    static const std::map<SDL_Keycode, EditKey> keys = {
        {SDLK_LEFT, EditKey::Left},    {SDLK_RIGHT, EditKey::Right},   {SDLK_HOME, EditKey::Home},
        {SDLK_END, EditKey::End},      {SDLK_DELETE, EditKey::Delete}, {SDLK_BACKSPACE, EditKey::Backspace},
        {SDLK_RETURN, EditKey::Enter}, {SDLK_TAB, EditKey::NextField}};
    // Some systems report AltGr as Ctrl+Alt. AltGr types letters, so Ctrl+Alt isn't treated as a shortcut.
    bool command = (key.mod & (KMOD_CTRL | KMOD_GUI)) && !(key.mod & KMOD_ALT);
    if (command && key.sym == SDLK_a)
        field.Press(EditKey::SelectAll);
    else if (command && key.sym == SDLK_v)
        field.Type(Cut(LocalDevice::Clipboard(), longestPaste));
    else if (auto at = keys.find(key.sym); at != keys.end())
        field.Press(at->second);
}

// Whether a text field with a single line ignores the key. The menu around the text field handles such keys.
bool IsIgnoredByField(SDL_Keycode key) {
    return key == SDLK_ESCAPE || key == SDLK_AC_BACK || key == SDLK_UP || key == SDLK_DOWN;
}

// Shows the text that an input method is composing. `start` and `length`, in characters, mark the part that
// is being converted; the caret is shown at its end.
void ShowComposed(const char* text, int start, int length) {
    if (TextInput* field = TextInput::Focused()) field->Compose(text, start + length);
}

// Converts a text field's area to window coordinates, so that input methods can show their suggestions beside
// the text field.
SDL_Rect InWindow(const Rect& rect) {
    glm::ivec2 window;
    SDL_GetWindowSize(GraphicsDevice::Window(), &window.x, &window.y);
    glm::vec2 scale = glm::vec2(window) / glm::vec2(GraphicsDevice::Size());
    glm::ivec2 from(rect.ToScreen() * glm::vec3(0, 0, 1) * scale);
    glm::ivec2 to(rect.ToScreen() * glm::vec3(rect.ActualSize(), 1) * scale);
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

const PhaseStep allowComposing(Phase::Start, [] {
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
});

}

bool ReadTyping(const SDL_Event& event) {
    TextInput* field = TextInput::Focused();
    switch (event.type) {
    case SDL_KEYUP:
        typing->keyFromBefore = false;
        return false;
    case SDL_KEYDOWN:
        if (!event.key.repeat) typing->keyFromBefore = !field;
        if (field && !typing->keyFromBefore) PressKey(*field, event.key.keysym);
        return field && (field->IsComposing() || !IsIgnoredByField(event.key.keysym.sym));
    case SDL_TEXTINPUT:
        Input::TypeText(event.text.text);
        return true;
    case SDL_TEXTEDITING:
        ShowComposed(event.edit.text, event.edit.start, event.edit.length);
        return true;
    case SDL_TEXTEDITING_EXT:
        ShowComposed(event.editExt.text, event.editExt.start, event.editExt.length);
        SDL_free(event.editExt.text);
        return true;
    default:
        return false;
    }
}

void StartOrStopTyping() {
    TextInput* field = typing->keyFromBefore ? nullptr : TextInput::Focused();
    if (typing->field.Get() == field && SDL_IsTextInputActive() == (field ? SDL_TRUE : SDL_FALSE)) return;
    // This also ends what an input method was composing for the previous field.
    SDL_StopTextInput();
    typing->field = field;
    if (!field) return;
    SDL_Rect place = InWindow(field->object().GetRequired<Rect>());
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

}
