#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "game/core/SingletonBehaviour.h"
#include "game/ui/TextAnchor.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

enum class ToastType { Normal, LevelUp };

struct ToastBaseData {
    virtual ~ToastBaseData() = default;

    float _showTime = 1;
    TextAnchor _position = TextAnchor::MiddleCenter;
    // If a toast of the same type and key is shown or waiting, the new one is dropped.
    std::string _key;
    Callback<> _onEndcallback;
};

struct ToastData : ToastBaseData {
    ToastData() = default;
    ToastData(std::string text, std::string key) : _text(std::move(text)) { _key = std::move(key); }
    std::string _text;
};
using ToastDataRef = std::shared_ptr<const ToastBaseData>;

// A short message that disappears automatically.
class ToastBase : public Behaviour {
public:
    Ref<LayoutGroup> _verticalLayoutGroup;
    Ref<UISimpleAnimationPlayer> _animationPlayer;

    virtual void Show(ToastType type, ToastDataRef data, Callback<ToastType> callback);
    // Hides the toast at once, without an animation.
    void Hide();
    bool IsBusy() const { return _data != nullptr; }

private:
    Task<> RunSequence();
    Task<> Play(std::string state);

    ToastType _type = ToastType::Normal;
    ToastDataRef _data;
    Callback<ToastType> _callback;
    LatestRequest _showSequence;
};

class Toast final : public ToastBase {
public:
    Ref<Label> _label;
    void Show(ToastType type, ToastDataRef data, Callback<ToastType> callback) override;
};

// Shows toasts. Those of the same type are shown one after the other.
class ToastManager final : public SingletonBehaviour<ToastManager> {
public:
    void Show(ToastType type, ToastDataRef data);
    // Hides the toast with this key, or drops it if it is still waiting.
    void Hide(std::string_view key);
    void ShowNotSupportedAlphaVersion();

private:
    struct ToastLine {
        AssetHandle<Template> _handle;
        Ref<ToastBase> _toast;
        // The toast that is on the screen, and then those that wait.
        std::deque<ToastDataRef> _waiting;
    };
    Task<> LoadToast(ToastType type);
    void Next(ToastType type);
    void OnEndShow(ToastType type);

    std::map<ToastType, ToastLine> _toastLines;
};

}
