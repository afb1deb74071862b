#pragma once

#include "engine/cameras/VirtualCamera.h"
#include "engine/ui/Rect.h"
#include "game/battle/pawn/BattleCameraSettings.h"

// Small things that fields put on their objects.
namespace engine {
class CameraPath;
class Light;
}

namespace solvane {

class CameraController;

// Keeps a virtual camera at one height above whom it follows.
class LockCameraY final : public CameraStage {
public:
    float m_YPosition = 10;

    Turn GetTurn() const override { return Turn::Body; }
    void Apply(CameraState& state, float seconds) override;
};

// How characters are shaded while it is on, in menus over the field, where its light doesn't reach them.
class CharaShader_Controller final : public Behaviour {
public:
    float _Shaded_default = 0.6f, _LightPower_default = 0.8f;
    float _Shaded = 0, _LightPower = 1;

protected:
    void OnEnable() override;
    void OnDisable() override;
};

// A volume with a light of its own, for whoever goes in.
class AreaLightChanger final : public Behaviour {
public:
    Ref<Light> main_light, area_light;

protected:
    void OnTriggerEnter(Collider& other) override { Change(other, true); }
    void OnTriggerLeave(Collider& other) override { Change(other, false); }

private:
    void Change(const Collider& other, bool is_inside) const;
};

// A view of its own for whoever goes into the volume.
class OverrideCameraObject final : public Behaviour {
public:
    Ref<VirtualCamera> virtual_camera;

protected:
    void OnTriggerEnter(Collider& other) override { Change(other, true); }
    void OnTriggerLeave(Collider& other) override { Change(other, false); }

private:
    void Change(const Collider& other, bool is_inside) const;
};

// How a field is seen. The camera is told once it follows the player.
class FieldCameraSetting : public Behaviour {
protected:
    void OnStart() override { TellCamera().Forget(); }
    virtual void Apply(CameraController& camera) const = 0;

private:
    Task<> TellCamera();
};

class FieldMainCameraSettingComponent final : public FieldCameraSetting {
public:
    CameraParameters parameter;

private:
    void Apply(CameraController& camera) const override;
};

// From a path along which the camera rides.
class FieldDollyCameraSettingComponent final : public FieldCameraSetting {
public:
    Ref<CameraPath> path;

private:
    void Apply(CameraController& camera) const override;
};

// Belongs to the free field: it isn't there while the story is played.
class AbsentInStory final : public Behaviour {
protected:
    void OnCreate() override;
};

// Turns its picture to the viewer.
class Billboard final : public Behaviour {
public:
    float GetDistance() const;

protected:
    void OnLateFrame() override;
};

// Lays a picture of the field over the whole screen, under the display, for as long as the field is there.
class FlareImage final : public Behaviour {
public:
    Ref<Rect> rect_transform;

protected:
    void OnStart() override;
    void OnRemove() override;
};

}
