#include "tools/heap/EngineHeapDump.h"

#include <fmt/format.h>
#include <malloc.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "common/PathHelper.h"
#include "tools/commands/ToolWorld.h"
#include "tools/heap/HeapTable.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

static fs::path NextFile() {
    const fs::path folder = fs::path(PathHelper::ApplicationPersistentDataPath()) / "_dumps";
    fs::create_directories(folder);
    for (int number = 0;; number++)
        if (const fs::path file = folder / fmt::format("dump{}.txt", number); !fs::exists(file)) return file;
}

std::string EngineHeapDump::Grouped(size_t number) {
    const std::string digits = number ? std::to_string(number) : "";
    const size_t last = digits.size() - std::min<size_t>(3, digits.size());
    const size_t middle = digits.size() - std::min<size_t>(6, digits.size());
    return fmt::format("{}`{}`{}", digits.substr(0, middle), digits.substr(middle, last - middle), digits.substr(last));
}

EngineHeapDump::Result EngineHeapDump::Dump() {
    const auto heap = mallinfo2();  // before the report takes its own
    HeapTally tally;
    std::string errors;
    for (const HeapHolder& holder : HeapHolders) {
        try {
            holder.Count(tally);
        } catch (const std::exception& error) {
            errors += fmt::format("[{}, {}]\n", holder.Name, error.what());
        }
    }

    std::vector<std::pair<std::string, HeapTally::TypeStats>> types(tally.Types().begin(), tally.Types().end());
    std::ranges::stable_sort(types, std::greater(), [](const auto& type) { return type.second.TotalSize; });
    Result result{NextFile(), 0, heap.uordblks + heap.hblkhd};
    for (const auto& [name, stats] : types) result.Explained += stats.TotalSize;

    std::ofstream file(result.File);
    file << fmt::format("Types by size: \t (total checked size {:>10})\n", Grouped(result.Explained));
    for (const auto& [name, stats] : types)
        if (stats.TotalSize >= TYPETOTAL_MIN_SIZE_TO_PRINT)
            file << fmt::format("    {:>10} - {:>5}: \t {}\n", Grouped(stats.TotalSize), stats.Count, name);
    file << fmt::format("\nThe allocator has handed out {:>10}\n", Grouped(result.Allocated));
    if (!errors.empty()) file << "\n\nErrors:\n\n" << errors;
    if (!file.flush()) throw std::runtime_error("Can't write " + result.File);
    return result;
}

void EngineHeapDump::Run(const std::vector<std::string>& arguments) {
    const ToolWorld world(ToolWorld::IdFrom(arguments[0]));
    const Result result = Dump();
    std::printf("%s explains %zu of %zu bytes\n", result.File.c_str(), result.Explained, result.Allocated);
}

}  // namespace Vantor::Cubora
