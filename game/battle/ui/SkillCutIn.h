#pragma once

#include "engine/animation/Sequence.h"

namespace engine {
class Camera;
}

namespace solvane {

class PawnObject;

// Shows a character with a camera of its own, and tells when that is over.
class SkillCutIn : public Behaviour {
public:
    // Set by the template; off until it plays.
    Ref<Camera> cinema_camera;
    // The object goes with the end.
    bool is_auto_destroy = true;
    // Whether the player's display stays.
    bool is_player_ui_canvas_enabled = false;

    virtual void Play(Callback<> in_end);
    // Stands where the character does from then on.
    virtual void SetLookAt(PawnObject& in_pawn);
    virtual float GetPlayEndTime() const { return 0; }
    // Only a camera that comes before the main one is seen.
    void SetCameraPriority(int in_priority);
    // It sees what the player's camera does, before the same sky.
    void SetCullingMask(const Camera& in_main_camera);
    // Also before its time; it is told once.
    void CutInEnd();

protected:
    virtual void OnCutInEnd() {}
    bool IsPlaying() const { return is_playing; }

private:
    void ShowCamera();

    Callback<> anim_end;
    int priority = 0;
    bool is_playing = false;
};

// Plays a sequence around the character, whose parts its tracks move.
class SkillCutInTimeLine final : public SkillCutIn {
public:
    enum class BindingType { Anim, Face, Voice, SpringBone, Pawn };
    struct BindingData {
        std::string track_name;
        BindingType binding_type{};
    };

    // Set by the template.
    Ref<SequencePlayer> director;
    std::vector<BindingData> binding_data_list;

    void Play(Callback<> in_end) override;
    void SetLookAt(PawnObject& in_pawn) override;
    float GetPlayEndTime() const override { return director ? director->Duration() : 0; }

protected:
    void OnCreate() override;
    void OnCutInEnd() override;
};

// Shows a character for some seconds with cameras that keep looking at it.
class SkillCutInVirtualCamera final : public SkillCutIn {
public:
    // Set by the template.
    std::vector<Ref<Camera>> look_at_camera_list;
    float cut_in_emd_time = 0;

    void SetLookAt(PawnObject& in_pawn) override;
    float GetPlayEndTime() const override { return cut_in_emd_time; }

protected:
    void OnLateFrame() override;

private:
    Ref<PawnObject> target;
};

}
