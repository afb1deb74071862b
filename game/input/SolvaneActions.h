/*
 * Turns the named actions of an input asset into typed calls. ACTION_MAP expands one list of names
 * into an interface of handlers, an index and a view with getters, and the view's constructor ties
 * handler number i to action number i of its map. When an action changes, the view passes the
 * context on to its current receivers. Matching goes by position and not by name, so each list
 * here must keep the order of its map in the asset.
 */
#pragma once

#include "engine/input/InputActions.h"

namespace solvane {

// An action map (a group of input actions) and the receivers of the map's events. A receiver is called for
// every phase of every action: Started, Performed and Canceled.
template <class Receiver> class ActionMapView {
public:
    // The constructor registers lambdas that hold `this`. A copy would have no lambdas of its own,
    // and a moved view would leave them with a dangling pointer. Deleting the copy operations also
    // suppresses the implicit move operations.
    ActionMapView(const ActionMapView&) = delete;
    ActionMapView& operator=(const ActionMapView&) = delete;

    const std::vector<std::unique_ptr<InputAction>>& Get() const { return asset_.Map(name_); }
    void Enable() { asset_.SetMapEnabled(name_, true); }
    void Disable() { asset_.SetMapEnabled(name_, false); }
    bool enabled() const { return asset_.IsMapEnabled(name_); }

    void AddCallbacks(Ref<Receiver> receiver) {
        // Receivers that have become null are dropped here, even if the new one is null too, so
        // the list doesn't keep growing.
        std::erase_if(receivers_, [](auto& old) { return !old; });
        // A receiver that is added twice is kept once. Otherwise it would be called twice for each
        // event.
        if (receiver && std::ranges::find(receivers_, receiver) == receivers_.end())
            receivers_.push_back(std::move(receiver));
    }
    // A receiver that is removed while an event is being handed out may still get that event,
    // because the loop runs over a copy.
    void RemoveCallbacks(const Ref<Receiver>& receiver) { std::erase(receivers_, receiver); }
    // Replaces all receivers by this one, or by none if it is null.
    void SetCallbacks(Ref<Receiver> receiver) {
        receivers_.clear();
        AddCallbacks(std::move(receiver));
    }

protected:
    using Handler = void (Receiver::*)(const ActionContext&);
    using Hears = Receiver;

    ActionMapView(InputActions& asset, std::string name, std::initializer_list<Handler> handlers)
        : asset_(asset), name_(std::move(name)) {
        auto& actions = asset_.Map(name_);
        // Handler i hears action i: in the UI map, 0 is OnNavigate and 1 is OnSubmit. at() throws
        // if the map has fewer actions than the list. The lambda copies the pointer to the
        // handler, because the array behind `handlers` is gone once the constructor has returned.
        // The null test skips receivers that have gone since they were added.
        for (size_t i = 0; i < handlers.size(); ++i)
            actions.at(i)->changed.Add([this, handler = handlers.begin()[i]](const ActionContext& context) {
                // Loop over a copy, as a receiver may add or remove receivers.
                for (auto& receiver : std::vector(receivers_))
                    if (receiver) ((*receiver).*handler)(context);
            });
    }

private:
    InputActions& asset_;
    const std::string name_;
    std::vector<Ref<Receiver>> receivers_;
};

// The empty body lets a receiver override just the actions it needs, as SolvaneActionsAssessor
// does with OnNavigate and OnSubmit.
#define ACTION_HANDLER(Name)                                                                                 \
    virtual void On##Name(const ActionContext&) {}
// A pointer to a virtual function still calls the receiver's override. `Hears` stands for the
// receiver type because the macro gets nothing but the action's name.
#define ACTION_HANDLER_ADDRESS(Name) &Hears::On##Name,
// operator[] checks no bounds. This relies on the constructor, whose at() has already reached each
// index of the list.
#define ACTION_PROPERTY(Name)                                                                                \
    const InputAction& Name() const { return *Get()[size_t(Index::Name)]; }
// Numbers the actions from 0 in the order of the list, so Skill1 in MAIN_ACTIONS becomes 6.
#define ACTION_INDEX(Name) Name,
// Defines the receivers' interface, with a function On<Action> for each action, and the view, with one getter
// for each action.
#define ACTION_MAP(View, Receiver, mapName, ACTIONS)                                                         \
    struct Receiver {                                                                                        \
        ACTIONS(ACTION_HANDLER)                                                                              \
    };                                                                                                       \
    class View : public ActionMapView<Receiver> {                                                            \
        enum class Index { ACTIONS(ACTION_INDEX) };                                                          \
                                                                                                             \
    public:                                                                                                  \
        explicit View(InputActions& asset)                                                                   \
            : ActionMapView(asset, mapName, {ACTIONS(ACTION_HANDLER_ADDRESS)}) {}                            \
        ACTIONS(ACTION_PROPERTY)                                                                             \
    };

#define SYSTEM_ACTIONS(X) X(Enter)
// Change the order only together with the map in the asset. Swapping Skill1 and Skill2 here alone
// would raise no error, but OnSkill1 would then hear action 7 instead of 6.
#define MAIN_ACTIONS(X)                                                                                      \
    X(Take)                                                                                                  \
    X(Check)                                                                                                 \
    X(Defense)                                                                                               \
    X(Menu)                                                                                                  \
    X(Home)                                                                                                  \
    X(Arena)                                                                                                 \
    X(Skill1)                                                                                                \
    X(Skill2)                                                                                                \
    X(Special)                                                                                               \
    X(CharacterMove)                                                                                         \
    X(CameraMove)                                                                                            \
    X(MiniMap)                                                                                               \
    X(Information)                                                                                           \
    X(TeamAttack1)                                                                                           \
    X(TeamAttack2) X(AutoBattle) X(CharacterChangeUp) X(CharacterChangeDown) X(CursorMode) X(Menu2)
#define UI_ACTIONS(X)                                                                                        \
    X(Navigate)                                                                                              \
    X(Submit)                                                                                                \
    X(Cancel)                                                                                                \
    X(Point)                                                                                                 \
    X(Click) X(ScrollWheel) X(MiddleClick) X(RightClick) X(TrackedDevicePosition) X(TrackedDeviceOrientation)
// A name may recur in another list, such as Enter in SYSTEM_ACTIONS, because each list gets its
// own interface and view.
#define ADV_ACTIONS(X) X(Enter) X(Log) X(Skip) X(Pause)
// When the player switches to the keyboard while a screen has the input, SolvaneActionsAssessor
// calls AcceptHeld on each of these actions.
#define UI_COMMON_ACTIONS(X)                                                                                 \
    X(Decide)                                                                                                \
    X(Cancel)                                                                                                \
    X(ChangeTabLeft)                                                                                         \
    X(ChangeTabRight)                                                                                        \
    X(Move)                                                                                                  \
    X(Filter)                                                                                                \
    X(Sort) X(SortAscAndDes) X(North) X(West) X(Option) X(LeftStickPress) X(RightStickPress) X(CameraMove)

// Everything that the player can do by gamepad, keyboard, mouse and touch, in five action maps.
// SolvaneActionsAssessor owns the game's only instance.
class SolvaneActions {
    // Declared before the views, so that it is constructed before them and destroyed after them. A
    // view keeps a reference to its asset and doesn't own it.
    const Own<InputActions> asset_;

public:
    // The string must be the map's name in the asset, as the view finds its actions by it.
    ACTION_MAP(SystemActions, ISystemActions, "System", SYSTEM_ACTIONS)
    ACTION_MAP(MainActions, IMainActions, "Main", MAIN_ACTIONS)
    ACTION_MAP(UIActions, IUIActions, "UI", UI_ACTIONS)
    ACTION_MAP(ADVActions, IADVActions, "ADV", ADV_ACTIONS)
    ACTION_MAP(UICommonActions, IUICommonActions, "UICommon", UI_COMMON_ACTIONS)

    SolvaneActions();
    // All action maps with their default bindings. The players' saved assignments of keys and buttons refer
    // to the ids of these bindings.
    static const ActionAssetData& Definition();

    // The object that finds actions and bindings, and lets the player assign other keys and buttons.
    InputActions& asset() const { return *asset_; }
    void Enable();
    void Disable();

    SystemActions System;
    MainActions Main;
    UIActions UI;
    ADVActions ADV;
    UICommonActions UICommon;
};

#undef ACTION_HANDLER
#undef ACTION_HANDLER_ADDRESS
#undef ACTION_PROPERTY
#undef ACTION_INDEX
#undef ACTION_MAP
#undef SYSTEM_ACTIONS
#undef MAIN_ACTIONS
#undef UI_ACTIONS
#undef ADV_ACTIONS
#undef UI_COMMON_ACTIONS

}
