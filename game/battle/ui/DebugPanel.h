#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// A grey strip along the left side of the HUD that shows values for debugging. It's removed when this object
// is destroyed.
class DebugPanel {
public:
    DebugPanel() = default;
    DebugPanel(DebugPanel&&) = default;
    DebugPanel& operator=(DebugPanel&&) = default;
    ~DebugPanel() { Hide(); }

    void Show(const std::vector<std::string>& in_lines);
    void Hide();
    // Joins the lines into the text that `Show` displays.
    static std::string Join(const std::vector<std::string>& in_lines);

private:
    Ref<Label> text_;
};

}
