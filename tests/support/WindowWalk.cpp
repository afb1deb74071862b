#include "tests/support/WindowWalk.h"

#include "engine/input/Input.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/TextInput.h"
#include "game/core/MenuSceneBase.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CustomScrollView.h"
#include "game/ui/ItemList.h"
#include "game/ui/SystemUI.h"
#include "tests/support/Pad.h"

using namespace engine;
using namespace solvane;

namespace {

// The inputs that all menus share, except for directions. Each is a gamepad button with the key that does the
// same.
constexpr std::pair<const char*, const char*> buttons[] = {
    {"buttonSouth", "enter"}, {"buttonWest", "k"},  {"buttonNorth", "u"},       {"leftShoulder", "j"},
    {"rightShoulder", "r"},   {"leftTrigger", "i"}, {"rightTrigger", "o"},      {"leftStickPress", "n"},
    {"rightStickPress", "m"}, {"start", "0"},       {"buttonEast", "backspace"}};
constexpr auto decide = buttons[0], cancel = buttons[10];
constexpr std::pair<const char*, const char*> up = {"dpad/up", "upArrow"}, down = {"dpad/down", "downArrow"},
                                              left = {"dpad/left", "leftArrow"},
                                              right = {"dpad/right", "rightArrow"};

std::shared_ptr<ControllerData> Current() {
    return SolvaneActionsAssessor::instance()->GetCurrentControllerData();
}

float StateOf(Control& control) {
    if (auto* toggle = dynamic_cast<Toggle*>(&control)) return toggle->IsOn();
    if (auto* slider = dynamic_cast<Slider*>(&control)) return slider->Value();
    return TextInput::Focused() == &control;
}

// Whether a mouse could use the control now. Controls that cover the screen don't count, because they only
// close the window.
bool IsInReach(Control& control) {
    auto* button = dynamic_cast<Button*>(&control);
    if (!control.Enabled() || !control.IsUsable() || Rect::Of(control.object())->ActualSize().x > 1900 ||
        (button && !dynamic_cast<Toggle*>(button) && button->clicked.Empty()))
        return false;
    // While a page waits for an answer in a window, gamepad and keyboard work only in that window. So skip
    // back buttons and controls outside the window, even if a mouse could click them.
    const auto page = control.object().GetInParents<MenuPage>();
    const auto window = control.object().GetInParents<WindowTransition>();
    if (page && page->IsBusy() && (!window || control.object().GetInParents<BackButton>())) return false;
    auto hits = HitsAt(Fingers::MiddleOf(control.object()));
    return !hits.empty() && hits.front()->object().GetInParents<Control>() == &control;
}

// Whether `other` counts as reached when the test has pressed `button`, because both controls have the same
// purpose. True for tabs of one bar, rows of one list, a list's `_decideButton` and the list's rows, and a
// button beside a slider.
bool CountsAsReached(const Control& other, const Control& button) {
    auto bar = button.object().GetInParents<CommonTabBar>();
    const auto list = button.object().GetInParents<ItemListBase>();
    const auto other_list = other.object().GetInParents<ItemListBase>();
    if (other_list && (other_list == list || other_list->_decideButton.Get() == &button)) return true;
    return (bar && other.object().GetInParents<CommonTabBar>() == bar) ||
           (dynamic_cast<const Slider*>(&other) && other.object().Parent() == button.object().Parent());
}

bool HasFrame(const Ref<PageCursor>& cursor) { return cursor->Focused(); }

// Returns the gamepad buttons whose icons are on the screen.
std::set<std::string> VisibleButtonIcons() {
    std::set<std::string> shown;
    auto guide = UIManager::instance()->SystemUI()->keyGuideController();
    for (auto& [button, key] : buttons) {
        Sprite icon = guide->GetKeyGuideIcon(fmt::format("<Gamepad>/{}", button));
        for (auto& image : FindAll<Image>())
            if (image->Enabled() && image->sprite.picture == icon.picture) shown.insert(button);
    }
    // Texts refer to the icons of gamepad buttons by number, such as <sprite=0>.
    const char* numbered[] = {"buttonEast", "buttonSouth", "buttonWest", "buttonNorth"};
    for (auto& label : FindAll<Label>())
        for (int i = 0; i < 4; ++i)
            if (label->text.find(fmt::format("<sprite={}>", i)) != std::string::npos)
                shown.insert(numbered[i]);
    return shown;
}

}

WindowWalk::WindowWalk(Game& game, bool gamepad) : game_(game), gamepad_(gamepad) {
    Input::ConnectGamepad(gamepad);
    Wait();
}

size_t WindowWalk::CountOpenWindows() {
    size_t windows = 0;
    for (auto& window : FindAll<WindowTransition>())
        windows += !window->IsClosing();
    return windows + FindAll<MenuSceneBase>().size();
}

void WindowWalk::UseEverything() {
    Press(up);
    Press(down);
    auto screen = Current();
    CHECK_MESSAGE((screen && screen->IsOn()), "no active screen handles the navigation keys");
    if (!screen) return;
    CheckCursor();
    FindControls();
    std::set<std::string> told, useful;
    // First move the focus without pressing a button, because a press would close a list of options.
    Sweep(down, 1, {});
    Sweep(up, 1, {});
    for (auto& button : buttons) {
        if (Current() != screen) break;
        // Some icons of gamepad buttons belong to banners that change by themselves. So collect the visible
        // icons before each press.
        if (gamepad_) told.merge(VisibleButtonIcons());
        int before = events_;
        Press(button);
        if (events_ > before || Current() != screen) useful.insert(button.first);
    }
    Sweep(up, 6, {decide, buttons[1]});
    Sweep(down, 6, {decide, buttons[1]});
    // The sweeps above miss controls in columns that are longer than the first column. So go down and up each
    // column, too, from left to right.
    Sweep(right, 14, {decide, buttons[1]});
    for (Used& used : controls_)
        if (!used.reached && used.control && Current() == screen) Seek(*used.control);
    for (auto& control : controls_) {
        const auto* list = dynamic_cast<const ItemListBase*>(control.control.Get());
        const auto* cell = list ? list->CellAt(0) : nullptr;
        CHECK_MESSAGE(control.reached, control.name, " can't be reached",
                      cell && !cell->_button ? ", as its cells have no _button" : "");
    }
    if (!gamepad_) return;
    // If the cursor marks the focused control, the key guide needn't show the button for Decide.
    if (std::ranges::any_of(FindAll<PageCursor>(), &HasFrame)) useful.erase(decide.first);
    for (const std::string& button : useful)
        CHECK_MESSAGE(told.contains(button), "the key guide doesn't show the button ", button);
}

void WindowWalk::CheckCursor() {
    const auto screen = Current();
    const auto& decide_button = screen->DecideButton();
    // A button that covers the screen needs no cursor around it, and some lists have a cursor of their own.
    const bool covers = decide_button && Rect::Of(decide_button->object())->ActualSize().x > 1900;
    if (covers || !screen->IsListeningTo("Decide") || screen->HasCursor() || Game::Find<CustomScrollView>())
        return;
    const auto cursors = FindAll<PageCursor>();
    const auto cursor = std::ranges::find_if(cursors, &HasFrame);
    CHECK_MESSAGE(cursor != cursors.end(), "no cursor frame is shown");
    if (cursor == cursors.end()) return;
    const SceneObject& focused = *(*cursor)->Focused();
    const glm::vec2 middle = Fingers::MiddleOf(focused);
    CHECK_MESSAGE(Box({0, 0}, glm::vec2(GraphicsDevice::Size())).Contains(middle),
                  "the cursor frame is off the screen");
}

void WindowWalk::Leave() {
    for (auto& control : controls_)
        if (control.button) control.button->clicked = control.clicked;
    for (int tries = 0; tries < 12 && CountOpenWindows(); ++tries) {
        size_t before = CountOpenWindows();
        auto screen = Current();
        // If Cancel fails, try Decide on different controls: some controls open the same screen again.
        const std::vector<Key> ways[] = {
            {cancel, cancel, decide}, {cancel, right, decide}, {cancel, down, decide}};
        for (auto& button : ways[tries % 3]) {
            Press(button);
            Wait();
            if (CountOpenWindows() != before || Current() != screen) break;
        }
    }
    // `Current` still returns the window's screen while the window is closing. Wait until the window has
    // disappeared.
    if (Current()) Wait();
    CHECK_MESSAGE(CountOpenWindows() == 0, "the window can't be closed with the buttons");
    CHECK_MESSAGE(!Current(), "the closed screen is still on the navigation stack: ",
                  Current() ? Current()->GetKey() : "");
    CHECK(CustomButton::InputEnabled());
}

void WindowWalk::Wait() {
    for (int i = 0; i < 12; ++i)
        game_.engine.Step(1.0 / 8);
}

void WindowWalk::Press(Key key) {
    std::string control =
        gamepad_ ? fmt::format("<Gamepad>/{}", key.first) : fmt::format("<Keyboard>/{}", key.second);
    activated_ = nullptr;
    Input::Set(control, 1);
    game_.StepFrames(1);
    const auto* button = activated_ ? dynamic_cast<CustomButton*>(activated_->button.Get()) : nullptr;
    // Check the sound only for Decide, which presses the button itself. Other keys may run the button's
    // action without pressing the button, and then no sound plays.
    if (button && !button->_isSilent && key == decide)
        CHECK_MESSAGE(SoundManager::instance()->HasPlayedMenuSound(), activated_->name,
                      " plays no sound when pressed");
    Input::Set(control, 0);
    game_.StepFrames(1);
    for (Used& used : controls_)
        if (used.control && StateOf(*used.control) != std::exchange(used.state, StateOf(*used.control)))
            Reach(used);
    // Leave the text field. With the keyboard, remove the focus directly, because Enter would press the
    // button that accepts the text.
    if (TextInput::Focused()) gamepad_ ? Press(decide) : Selection::Select(nullptr);
}

void WindowWalk::Reach(Used& used) {
    used.reached = true;
    ++events_;
}

void WindowWalk::Sweep(Key way, int columns, std::vector<Key> actions) {
    auto screen = Current();
    auto step = [&](Key direction) {
        Press(direction);
        for (auto& action : actions)
            if (Current() == screen) Press(action);
    };
    auto isDone = [&](const Used& used) { return used.reached || (used.button && actions.empty()); };
    const auto [there, back] = way == right ? std::pair(down, up) : std::pair(right, left);
    for (int row = 0; row < 14; ++row) {
        if (std::ranges::all_of(controls_, isDone) || Current() != screen) return;
        for (int i = 0; i < columns; ++i)
            step(there);
        for (int i = 0; i < columns; ++i)
            step(back);
        step(way);
    }
}

// Moves the cursor to a control that `Sweep` has missed, and presses Decide.
void WindowWalk::Seek(const Control& control) {
    const auto cursors = FindAll<PageCursor>();
    const auto cursor = std::ranges::find_if(cursors, &HasFrame);
    if (cursor == cursors.end()) return;
    MoveFocusTo(*cursor, control.object(), [this](const char* direction) {
        const std::string_view way = direction;
        Press(way == "up" ? up : way == "down" ? down : way == "left" ? left : right);
    });
    Press(decide);
}

void WindowWalk::FindControls() {
    for (auto& control : FindAll<Control>())
        controls_.push_back({.name = control->object().DebugName(),
                             .control = control,
                             .state = StateOf(*control),
                             .reached = !IsInReach(*control)});
    for (Used& used : controls_) {
        auto* button = dynamic_cast<Button*>(used.control.Get());
        if (!button || dynamic_cast<Toggle*>(button)) continue;
        used.button = button;
        used.clicked = std::exchange(button->clicked, {});
        button->clicked.Add([this, &used] {
            Reach(used);
            activated_ = &used;
            for (Used& other : controls_)
                other.reached |= other.control && CountsAsReached(*other.control, *used.control);
        });
    }
}
