#include "game/ui/Toast.h"

#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {
namespace {

// The template for each ToastType.
constexpr std::array TOAST_ASSET_PATH = {"UI/Toast/Toast", "UI/Toast/LevelUp"};
constexpr const char* kNotSupportedAlphaVersionKey = "NotSupportedAlphaVersion";

}

void ToastBase::Show(ToastType type, ToastDataRef data, Callback<ToastType> callback) {
    // Keep the toast invisible until RunSequence shows it. Despite its name, "In" is the animation that hides
    // a toast.
    _animationPlayer->SetLastFrame("In");
    object().SetActive(true);
    _type = type;
    _callback = std::move(callback);
    if (_verticalLayoutGroup) {
        _verticalLayoutGroup->along = Align(int(data->_position) / 3);
        _verticalLayoutGroup->across = Align(int(data->_position) % 3);
    }
    _data = std::move(data);
    RunSequence().Forget();
}

Task<> ToastBase::Play(std::string state) {
    TaskSource<> ended;
    // With `true`, the callback runs even if the interface is hidden meanwhile. Otherwise this task would
    // never end, and the next toasts wait for it.
    _animationPlayer->Play(state, {this, [ended] { ended.SetResult(); }}, true);
    co_await ended.task();
}

// Despite their names, the animation "Out" shows a toast, and "In" hides it.
Task<> ToastBase::RunSequence() {
    if (!co_await _showSequence.Await(NextFrame())) co_return;
    if (!co_await _showSequence.Await(Play("Out"))) co_return;
    if (!co_await _showSequence.Await(Delay(_data->_showTime, {}, TimeKind::Scaled))) co_return;
    if (co_await _showSequence.Await(Play("In"))) Hide();
}

void ToastBase::Hide() {
    _showSequence.Clear();
    object().SetActive(false);
    ToastDataRef data = std::exchange(_data, nullptr);
    Callback<ToastType> callback = std::exchange(_callback, {});
    if (data) data->_onEndcallback();
    callback(_type);
}

void Toast::Show(ToastType type, ToastDataRef data, Callback<ToastType> callback) {
    _label->text = dynamic_cast<const ToastData&>(*data)._text;
    ToastBase::Show(type, std::move(data), std::move(callback));
}

void ToastManager::Show(ToastType type, ToastDataRef data) {
    ToastLine& line = _toastLines[type];
    if (std::ranges::any_of(line._waiting, [&](auto& queued) { return queued->_key == data->_key; }))
        return log::Info("トーストデータ重複");
    line._waiting.push_back(std::move(data));
    if (!line._handle.IsValid()) return LoadToast(type).Forget();
    if (line._toast && !line._toast->IsBusy()) Next(type);
}

Task<> ToastManager::LoadToast(ToastType type) {
    ToastLine& line = _toastLines[type];
    line._handle = LoadAsset<Template>(TOAST_ASSET_PATH.at(size_t(type)));
    std::shared_ptr<const Template> made;
    try {
        made = co_await line._handle.WhenLoaded();
    } catch (const std::exception&) {
        // Forget the failed load, so that the next toast tries again.
        _toastLines.erase(type);
        throw;
    }
    SceneObject& toast = made->Instantiate(UIManager::instance()->SystemUI()->toastCanvas()->object());
    toast.SetActive(false);
    line._toast = &toast.GetRequired<ToastBase>();
    Next(type);
}

void ToastManager::Next(ToastType type) {
    ToastLine& line = _toastLines[type];
    if (!line._waiting.empty())
        line._toast->Show(type, line._waiting.front(), {this, &ToastManager::OnEndShow});
}

void ToastManager::OnEndShow(ToastType type) {
    _toastLines[type]._waiting.pop_front();
    Next(type);
}

void ToastManager::Hide(std::string_view key) {
    for (auto& [type, line] : _toastLines) {
        auto found =
            std::ranges::find(line._waiting, key, [](auto& data) { return std::string_view(data->_key); });
        if (found == line._waiting.end()) continue;
        if (found == line._waiting.begin() && line._toast && line._toast->IsBusy())
            return line._toast->Hide();
        line._waiting.erase(found);
        return;
    }
}

void ToastManager::ShowNotSupportedAlphaVersion() {
    Show(ToastType::Normal, std::make_shared<ToastData>("実装中です", kNotSupportedAlphaVersionKey));
}

}
