#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// A grey strip along the left side of the display in which developers read figures. It goes with its owner.
class DebugPanel {
public:
    DebugPanel() = default;
    DebugPanel(DebugPanel&&) = default;
    DebugPanel& operator=(DebugPanel&&) = default;
    ~DebugPanel() { Hide(); }

    void Show(const std::vector<std::string>& in_lines);
    void Hide();
    // The text that these make.
    static std::string Join(const std::vector<std::string>& in_lines);

private:
    Ref<Label> text_;
};

}
