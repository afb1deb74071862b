#pragma once

namespace solvane {

// Selects the main scene's next state. `None` keeps the state. `Next` builds a field, or begins to play in
// it.
enum class MainStateEvent { None, Next, Menu, Title, Download, MultiPlay };

}
