#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class FormationRow;
class TeamEditor;
}

namespace solvane::parts {

// The side of a formation on which its front row is. With `Right` and `Left` the rows are vertical, as on the
// page before a battle.
enum class Facing : uint8_t { Up, Right, Left };
FormationRow& Formation(ui::Parent parent, Facing facing = Facing::Up, float scale = 1);

// Adds the pages on which the player edits a team. While one is open, it hides the `covered` parts of the
// menu.
void TeamEditorPages(TeamEditor& editor, const std::vector<Ref<SceneObject>>& covered);
template <class Editor> Editor& EditorOf(ui::Parent screen, const std::vector<Ref<SceneObject>>& covered) {
    auto& editor = ui::Area(screen, "TeamEditor").object().template Add<Editor>();
    TeamEditorPages(editor, covered);
    return editor;
}

}
