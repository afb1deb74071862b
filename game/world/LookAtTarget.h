#pragma once

namespace solvane {

// Marks what others look at: a head, or an object that lies at the point.
class LookAtTarget final : public Behaviour {
protected:
    void OnStart() override;
};

}
