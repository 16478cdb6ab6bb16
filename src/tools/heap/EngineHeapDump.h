#pragma once
#include <cstddef>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// Tells which classes hold the game's memory.
class EngineHeapDump {
public:
    static constexpr size_t TYPETOTAL_MIN_SIZE_TO_PRINT = 1024;

    struct Result {
        std::string File;
        size_t Explained, Allocated;  // bytes: of the table's classes, and of the allocator's own count
    };

    // Writes the next free "_dumps/dump….txt" of the data folder. What fails to be counted is told at its end. Main
    // thread.
    static Result Dump();
    // "1`234`567"; marks stand also where digits are missing.
    static std::string Grouped(size_t number);

    // The developers' command: of a world.
    static void Run(const std::vector<std::string>& arguments);
};

}  // namespace Vantor::Cubora
