#pragma once

#include "engine/physics/Physics.h"
#include "game/world/ModelStage.h"

namespace solvane {

// Shows a character in front of the picture of the phone's camera. The character stands on this object's
// ModelStage, and is moved, turned and scaled together with this object.
class ARObjectController final : public Behaviour {
public:
    static constexpr float _MIN_SIZE = 1, _MAX_SIZE = 25;
    // The character's initial scale.
    static constexpr float size = 5;

    // Receives touches on the character.
    Ref<Collider> _body;
    // Raised when the character has loaded.
    Event<> created;

    // Shows the character with its middle at `middle`, facing `heading` degrees. Does nothing if there is a
    // character already, or one is loading.
    void CreateChara(const struct ARCharacterData& character, glm::vec3 middle, float heading);
    void DeleteCharacter();
    bool IsCreated() const { return is_created_; }
    // Shows one of the character's four poses with its facial expression. -1 ends the pose.
    void ChangePose(int pose);

    void MoveObject(glm::vec3 position) { transform().SetPosition(position); }
    void Rotate(float degrees) { transform().SetLocalRotation(FromDegrees({0, degrees, 0})); }
    // Makes the character larger than `scale` if `now` is greater than `base`, and otherwise smaller. During
    // a pinch, `now` is the distance between the two fingers in pixels, and `base` was that distance when the
    // pinch began. `scale` is the character's present scale, so the changes of repeated calls add up.
    void Scaling(float scale, float now, float base);
    glm::vec3 GetPosition() const { return transform().Position(); }
    float GetScall() const { return transform().LocalScale().x; }

protected:
    void OnCreate() override;

private:
    struct Pose {
        std::string motion, face;
    };
    void OnModel();
    void SetFace(const std::string& face) const;
    void HangSprings() const;

    Ref<ModelStage> stage_;
    std::vector<Pose> poses_;
    bool is_created_ = false;
};

}
