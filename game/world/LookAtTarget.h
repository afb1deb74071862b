#pragma once

namespace solvane {

// Marks the point of a character or thing at which other characters look.
class LookAtTarget final : public Behaviour {
protected:
    void OnStart() override;
};

}
