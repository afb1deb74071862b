#include "game/menus/party/PartyMenuCamera.h"

namespace solvane {

void PartyMenuCamera::OnStart() {
    fieldOfView_ = _camera->fieldOfView;
    place_ = _mainVirtualCamera;
    time_ = _blendTime;
}

void PartyMenuCamera::Go(const Ref<SceneObject>& place) {
    place_ = place;
    from_ = _camera->transform().LocalPosition();
    time_ = 0;
}

void PartyMenuCamera::OnFrame() {
    FitToScreen();
    time_ = std::min(time_ + Time::Delta(), _blendTime);
    const float part = glm::smoothstep(0.0f, _blendTime, time_);
    _camera->transform().SetLocalPosition(glm::mix(from_, place_->transform.LocalPosition(), part));
}

// Adapts the field of view to the height of the picture, so that characters keep their size and place.
void PartyMenuCamera::FitToScreen() {
    constexpr float usual = 1080;
    const float half = std::tan(glm::radians(fieldOfView_) / 2) * _rawImage->rect().ActualSize().y / usual;
    _camera->fieldOfView = glm::degrees(2 * std::atan(half));
}

}
