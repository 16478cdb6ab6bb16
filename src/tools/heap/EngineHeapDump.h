#pragma once
#include <cstddef>
#include <string>
#include <vector>

namespace Vantor::Cubora {

struct HeapDumpOptions {
    bool IncludeHierarchies = false;  // also what belongs to what
    bool UseHttpTransfer = false;     // to the machine of ServerAddresses::HttpDumpAdress, in place of a file
};

// Tells which classes hold the game's memory. Main thread.
class EngineHeapDump {
public:
    static constexpr size_t TYPETOTAL_MIN_SIZE_TO_PRINT = 1024;
    static constexpr size_t TYPE_MIN_SIZE_TO_PRINT = 32000;
    static constexpr size_t ROOT_MIN_SIZE = 30128;  // of what gets a file of its own

    struct Result {
        std::string File;
        size_t Explained, Allocated;  // bytes: of the table's classes, and of the allocator's own count
    };

    // Writes the next free "_dumps/dump….txt" of the data folder. What fails to be counted is told at its end.
    static Result Dump(HeapDumpOptions options = {});
    // Writes what belongs to what into the folder "dump" of the data folder, a file for each large object, and a log of
    // all. Of what stands there, only what an earlier run wrote goes.
    static std::string CreateHierarchies();
    // "1`234`567"; marks stand also where digits are missing.
    static std::string Grouped(size_t number);

    // The developers' commands: of a world.
    static void Run(const std::vector<std::string>& arguments);
    static void RunHierarchies(const std::vector<std::string>& arguments);
};

}  // namespace Vantor::Cubora
