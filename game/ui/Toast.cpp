#include "game/ui/Toast.h"

#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {
namespace {

const std::map<ToastType, std::string> TOAST_ASSET_PATH = {{ToastType::Normal, "UI/Toast/Toast"}};
constexpr const char* kNotSupportedAlphaVersionKey = "NotSupportedAlphaVersion";

}

void ToastBase::Show(ToastType type, ToastDataRef data, Callback<ToastType> callback) {
    object().SetActive(true);
    _type = type;
    _callback = std::move(callback);
    if (_verticalLayoutGroup) {
        _verticalLayoutGroup->along = Align(int(data->_position) / 3);
        _verticalLayoutGroup->across = Align(int(data->_position) % 3);
    }
    _data = std::move(data);
    RunSequence(++_showSequence).Forget();
}

Task<> ToastBase::Play(std::string state) {
    TaskSource<> ended;
    // Also when the interface is hidden meanwhile: others wait for their turn.
    _animationPlayer->Play(state, {this, [ended] { ended.SetResult(); }}, true);
    co_await ended.task();
}

// "Out" brings a toast out, "In" takes it back in.
Task<> ToastBase::RunSequence(int number) {
    co_await NextFrame();
    if (number != _showSequence) co_return;
    co_await Play("Out");
    if (number != _showSequence) co_return;
    co_await Delay(_data->_showTime, {}, TimeKind::Scaled);
    if (number != _showSequence) co_return;
    co_await Play("In");
    if (number == _showSequence) Hide();
}

void ToastBase::Hide() {
    ++_showSequence;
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
    auto& queue = _toastDataList[type];
    if (std::ranges::any_of(queue, [&](auto& queued) { return queued->_key == data->_key; }))
        return log::Info("トーストデータ重複");
    queue.push_back(std::move(data));
    auto shown = _toastObjectList.find(type);
    if (shown == _toastObjectList.end()) return LoadToast(type).Forget();
    if (shown->second._toast && !shown->second._toast->IsBusy()) Next(type);
}

Task<> ToastManager::LoadToast(ToastType type) {
    ToastObjectData& entry = _toastObjectList[type];
    entry._handle = LoadAsset<Template>(TOAST_ASSET_PATH.at(type));
    std::shared_ptr<const Template> made;
    try {
        made = co_await entry._handle.Loaded();
    } catch (const std::exception&) {
        // The next toast tries again.
        _toastObjectList.erase(type);
        _toastDataList[type].clear();
        throw;
    }
    SceneObject& toast = made->Instantiate(UIManager::instance()->SystemUI()->toastCanvas()->object());
    toast.SetActive(false);
    entry._toast = &toast.Need<ToastBase>();
    Next(type);
}

void ToastManager::Next(ToastType type) {
    auto& queue = _toastDataList[type];
    if (!queue.empty())
        _toastObjectList[type]._toast->Show(type, queue.front(), {this, &ToastManager::OnEndShow});
}

void ToastManager::OnEndShow(ToastType type) {
    _toastDataList[type].pop_front();
    Next(type);
}

void ToastManager::Hide(std::string_view key) {
    for (auto& [type, queue] : _toastDataList) {
        auto found = std::ranges::find(queue, key, [](auto& data) { return std::string_view(data->_key); });
        if (found == queue.end()) continue;
        Ref<ToastBase> toast = _toastObjectList[type]._toast;
        if (found == queue.begin() && toast && toast->IsBusy()) return toast->Hide();
        queue.erase(found);
        return;
    }
}

void ToastManager::ShowNotSupportedAlphaVersion() {
    Show(ToastType::Normal, std::make_shared<ToastData>("実装中です", kNotSupportedAlphaVersionKey));
}

}
