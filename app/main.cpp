#include "engine/core/Log.h"
#include "engine/Engine.h"

using namespace engine;

int main() {
    Engine engine;
    engine.Step();
    return log::ErrorCount() ? 1 : 0;
}
