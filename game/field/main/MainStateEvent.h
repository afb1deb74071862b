#pragma once

namespace solvane {

// Where the main scene goes next: it rebuilds the field, or leaves it.
enum class MainStateEvent { None, Next, Menu, Title, Download, MultiPlay };

}
