#pragma once

#include "engine/physics/Physics.h"
#include "game/world/ModelStage.h"

namespace solvane {

// Somebody who stands before the camera's picture: on his stage, which is moved, turned and made larger with
// him.
class ARObjectController final : public Behaviour {
public:
    static constexpr float _MIN_SIZE = 1, _MAX_SIZE = 25;
    // As large as he is at first.
    static constexpr float size = 5;

    // What fingers touch of him.
    Ref<Collider> _body;
    // He has come.
    Event<> created;

    // With him in the middle of that place, facing that way. Nothing happens while somebody is there, or is
    // on his way.
    void CreateChara(const struct ARCharacterData& character, glm::vec3 middle, float heading);
    void DeleteCharacter();
    bool IsCreated() const { return is_created_; }
    // One of his four poses with its face; without one he stands there calmly.
    void ChangePose(int pose);

    void MoveObject(glm::vec3 position) { transform().SetPosition(position); }
    void Rotate(float degrees) { transform().SetLocalRotation(FromDegrees({0, degrees, 0})); }
    // Two fingers that are farther apart than at first make him grow, the faster the farther.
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
