#pragma once

namespace solvane {

// Memory in bytes: what this process has reserved, how much of that is used and unused, and the device's
// total.
struct Memory {
    int64_t reserved = 0, allocated = 0, unused = 0, system = 0;
    static Memory Now();
    // Returns unused memory to the system.
    static void Collect();
};

// Formats a size in whole megabytes of 1,000,000 bytes.
std::string Megabytes(int64_t bytes);

}
