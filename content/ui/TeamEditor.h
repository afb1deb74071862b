#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class FormationRow;
class TeamEditor;
}

namespace solvane::parts {

// A team's formation. Its two rows lie one above the other, or before a battle upright beside each other,
// with those who fight in front on the right, or on the left.
enum class Facing : uint8_t { Up, Right, Left };
FormationRow& Formation(ui::Parent parent, Facing facing = Facing::Up, float scale = 1);

// The pages on which the player edits a team, over the parts of the menu that they hide meanwhile.
void TeamEditorPages(TeamEditor& editor, const std::vector<Ref<SceneObject>>& covered);
template <class Editor> Editor& EditorOf(ui::Parent screen, const std::vector<Ref<SceneObject>>& covered) {
    auto& editor = ui::Area(screen, "TeamEditor").object().template Add<Editor>();
    TeamEditorPages(editor, covered);
    return editor;
}

}
