#pragma once

namespace solvane {

// What this program has of the device's memory, in bytes: taken from the system, in use, and left of it; and
// what the system has in all.
struct Memory {
    int64_t reserved = 0, allocated = 0, unused = 0, system = 0;
    static Memory Now();
    // Gives back what nobody uses.
    static void Collect();
};

// Whole millions of bytes.
std::string Megabytes(int64_t bytes);

}
