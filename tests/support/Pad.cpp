/*
 * Plays the game with a gamepad by turning each click on a control into button presses. A control
 * that shows a button's picture gets that button; otherwise the cursor is led to the control, if
 * need be, and the south button presses it. Two kinds of cursor are served: a `PageCursor` is
 * steered by positions on the screen, and the cursor of a controller list by a search through the
 * links between its cells.
 */
#include "tests/support/Pad.h"

#include "engine/input/Input.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/input/PageCursor.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/SystemUI.h"

using namespace engine;
using namespace solvane;

std::string KeyGuideTexts() {
    std::string texts;
    for (const auto& cell : FindAll<KeyGuideCell>())
        texts += cell->_label->text + " ";
    return texts;
}

Pad::Pad(Game& game) : game_(game) {
    Input::ConnectGamepad(true);
    // From here on the fingers hand their clicks to `Use`, so that a test written for clicks runs
    // on the gamepad unchanged. The override holds `this`, so the pad has to exist for as long as
    // clicks are made.
    game.fingers.clickOverride = [this](const SceneObject& control) { Use(control); };
}

void Pad::Press(const std::string& button) {
    // Both the press and the release get two frames, so that the game can notice each before the
    // next button.
    for (bool pressed : {true, false}) {
        Input::Set("<Gamepad>/" + button, pressed);
        game_.StepFrames(2);
    }
}

void Pad::Use(const SceneObject& control) {
    const std::string picture = PictureOn(control);
    // A control that covers the screen can be pressed without moving the cursor to it.
    const Rect* area = Rect::Of(control);
    if (picture.empty() && !(area && area->ActualSize().x > 1900)) LeadCursorTo(control);
    Press(picture.empty() ? "buttonSouth" : picture);
}

// Goes backwards from the picture: asks for the icon of each button in turn and compares it with
// the one on the control. The result is empty if no guide is shown or no button matches, and `Use`
// then relies on the cursor.
std::string Pad::PictureOn(const SceneObject& control) {
    const auto glyph = control.GetInChildren<KeyGuideImage>();
    const auto ui = UIManager::instance();
    if (!glyph || !glyph->IsActive() || !glyph->_image->Enabled() || !ui) return "";
    for (const char* button : {"buttonSouth", "buttonEast", "buttonWest", "buttonNorth", "select", "start",
                               "leftShoulder", "rightShoulder", "leftTrigger", "rightTrigger",
                               "leftStickPress", "rightStickPress", "dpad/right"}) {
        const Sprite icon =
            ui->SystemUI()->keyGuideController()->GetKeyGuideIcon(fmt::format("<Gamepad>/{}", button));
        if (icon && icon.picture == glyph->_image->sprite.picture) return button;
    }
    return "";
}

using Way = std::pair<const char*, const Ref<ControllerBase>& (ListControllerDataCell::*)() const>;
static constexpr std::array<Way, 4> ways = {{{"dpad/up", &ListControllerDataCell::UpObject},
                                             {"dpad/down", &ListControllerDataCell::DownObject},
                                             {"dpad/left", &ListControllerDataCell::LeftObject},
                                             {"dpad/right", &ListControllerDataCell::RightObject}}};

// The directions to press, so that the list's cursor takes the shortest way to the goal.
static std::vector<const char*> WayTo(const ListControllerData& list, const ControllerBase* goal) {
    // A breadth-first search. Each control is entered once, together with the presses that lead to
    // it, and nearer ones come first, so the way to the goal is a shortest one. If the cursor is
    // already there, the way is empty.
    std::map<const ControllerBase*, std::vector<const char*>> reached = {{list.GetCurrentBase().Get(), {}}};
    std::deque<const ControllerBase*> next = {list.GetCurrentBase().Get()};
    while (!next.empty() && !reached.contains(goal)) {
        const ControllerBase* from = next.front();
        next.pop_front();
        for (int i = 0; i < list.GetCellCount(); ++i) {
            const ListControllerDataCell& cell = *list.GetCell(i);
            // The links lead to controllers and not to cells, so the cell that belongs to `from`
            // has to be looked up.
            if (cell.Object().Get() != from) continue;
            for (const auto& [press, neighbour] : ways) {
                const ControllerBase* to = (cell.*neighbour)().Get();
                if (!to || reached.contains(to)) continue;
                reached[to] = reached[from];
                reached[to].push_back(press);
                next.push_back(to);
            }
        }
    }
    if (!reached.contains(goal)) throw Error("the gamepad can't move the cursor to the target");
    return reached[goal];
}

// Steers by position, one press at a time, and looks again after each. It also returns true when
// the cursor, its focus or the goal has disappeared, and false only if 150 presses didn't suffice.
bool MoveFocusTo(Ref<PageCursor> cursor, const SceneObject& control,
                 FunctionRef<void(const char* direction)> press) {
    const Ref<SceneObject> goal = const_cast<SceneObject*>(&control);
    // Whether the cursor or the goal has disappeared. A pressed direction may open another screen.
    const auto is_gone = [&] { return !cursor || !goal || !cursor->Focused(); };
    // The focus may be on the goal itself or on one of its parents.
    const auto is_there = [&] {
        const SceneObject* at = goal.Get();
        while (at && at != cursor->Focused())
            at = at->Parent();
        return at != nullptr;
    };
    std::map<const SceneObject*, std::set<std::string_view>> tried;
    for (int steps = 0; steps < 150 && !is_gone() && !is_there(); ++steps) {
        const SceneObject* here = cursor->Focused();
        const glm::vec2 way = Fingers::MiddleOf(*goal) - Fingers::MiddleOf(*here);
        // Rates each direction by how far it leads away from the goal, so the best has the lowest
        // number. For a goal 300 to the right and 100 below, the order is right (-300), down
        // (-100), up (100), left (300).
        std::vector<std::pair<float, const char*>> ways = {
            {-way.x, "right"}, {way.x, "left"}, {-way.y, "down"}, {way.y, "up"}};
        std::ranges::sort(ways, {}, &std::pair<float, const char*>::first);
        // Remembers the directions tried from this control, so that one which leads nowhere gives
        // way to the next best. After all four the set is cleared, so there is always a direction
        // to find below.
        std::set<std::string_view>& known = tried[here];
        if (known.size() == ways.size()) known.clear();
        const auto next =
            std::ranges::find_if(ways, [&](const auto& each) { return !known.contains(each.second); });
        known.insert(next->second);
        press(next->second);
    }
    return is_gone() || is_there();
}

void Pad::LeadCursorTo(const SceneObject& control) {
    for (const auto& cursor : FindAll<PageCursor>()) {
        // The first cursor with a focus decides, and the function returns after it. The list below
        // is for screens without such a cursor.
        if (!cursor->Focused()) continue;
        // A control outside the cursor's page is behind an open window, and can't be reached yet.
        const SceneObject* page = &control;
        while (page && page != &cursor->object())
            page = page->Parent();
        const auto press = [this](const char* direction) { Press(fmt::format("dpad/{}", direction)); };
        if (page && !MoveFocusTo(cursor, control, press))
            throw Error("the gamepad can't move the focus to {}", control.DebugName());
        return;
    }
    const auto screen = SolvaneActionsAssessor::instance()->GetCurrentControllerData();
    const auto list = screen ? screen->ListControllData() : nullptr;
    const auto element = control.Get<ControllerBase>();
    // Without a list, or for a control that has no `ControllerBase`, there is nothing to steer, so
    // no direction is pressed.
    if (!list || !element) return;
    // The whole way is worked out before the first press, so the moving cursor doesn't change it.
    for (int i = 0; i < list->GetCellCount(); ++i)
        if (list->GetCell(i)->Object().Get() == element.Get())
            for (const char* press : WayTo(*list, element.Get()))
                Press(press);
}
