/*
 * Turns one tally of the game's memory into two kinds of report. Both run each entry of
 * HeapHolders over a fresh HeapTally. Dump then lists the types by size, sets their sum beside the
 * allocator's own figure, and saves or sends the text. CreateHierarchies writes the tally's tree
 * instead, as a log and a file for each large object. The two Run methods open a world first and
 * print where the result went.
 */
#include "tools/heap/EngineHeapDump.h"

#include <fmt/format.h>
#include <malloc.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "common/PathHelper.h"
#include "engine/platform/Web.h"
#include "frame/DebugVantor.h"
#include "network/webapi/ServerAddresses.h"
#include "tools/commands/ToolCommands.h"
#include "tools/commands/ToolWorld.h"
#include "tools/heap/HeapTable.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

// Takes the first number without a file, so gaps are filled: beside dump0.txt and dump2.txt the
// next is dump1.txt. Only the folder is made here; the file comes with the writing.
static fs::path NextFile() {
    const fs::path folder = fs::path(PathHelper::ApplicationPersistentDataPath()) / "_dumps";
    fs::create_directories(folder);
    for (int number = 0;; number++)
        if (const fs::path file = folder / fmt::format("dump{}.txt", number); !fs::exists(file)) return file;
}

std::string EngineHeapDump::Grouped(size_t number) {
    const std::string digits = number ? std::to_string(number) : "";
    // For 1234567, `last` is 4 and `middle` is 1, which cuts "1", "234" and "567". The min keeps
    // short numbers from running below zero: 1234 gives "`1`234", and 0, taken as no digits, gives
    // "``". From ten digits on, the first part simply grows.
    const size_t last = digits.size() - std::min<size_t>(3, digits.size());
    const size_t middle = digits.size() - std::min<size_t>(6, digits.size());
    return fmt::format("{}`{}`{}", digits.substr(0, middle), digits.substr(middle, last - middle), digits.substr(last));
}

// The failures, each with what was being counted.
static std::string CountAll(HeapTally& tally) {
    std::string errors;
    for (const HeapHolder& holder : HeapHolders) {
        // Caught for each holder, so that one failure doesn't cost the others' figures. What the
        // failed one had added until then stays in the tally.
        try {
            tally.Within(holder.Name, typeid(holder), [&] { holder.Count(tally); });
        } catch (const std::exception& error) {
            errors += fmt::format("[{}, {}]\n", holder.Name, error.what());
        }
    }
    return errors;
}

static void Send(const std::string& text) {
    const std::string& address = ServerAddresses::Get().HttpDumpAdress;
    // Stands as the error unless a request is made, whose own error then replaces it. Empty means
    // success.
    std::string error = "No address is set";
    if (!address.empty()) {
        const auto request = Engine::WebRequest::Post(address, {text.begin(), text.end()}, "text/plain");
        request->headers["DumpLength"] = std::to_string(text.size());
        error = request->SendAndWait().error;
    }
    if (error.empty())
        DebugVantor::Log("Dump Http OK");
    else
        DebugVantor::LogWarning("Dump Http Fail: " + error);
}

EngineHeapDump::Result EngineHeapDump::Dump(HeapDumpOptions options) {
    const auto heap = mallinfo2();  // before the report takes its own
    HeapTally tally;
    const std::string errors = CountAll(tally);

    std::vector<std::pair<std::string, HeapTally::TypeStats>> types(tally.Types().begin(), tally.Types().end());
    // Stable, so types of equal size keep the map's order by name.
    std::ranges::stable_sort(types, std::greater(), [](const auto& type) { return type.second.TotalSize; });
    // `uordblks` counts the bytes in use within the allocator's arenas and `hblkhd` those of
    // blocks mapped on their own, as large ones are; neither includes the other. File stays empty
    // when the text is sent over HTTP.
    Result result{"", tally.Tree().Size, heap.uordblks + heap.hblkhd};

    std::string text = fmt::format("Types by size: \t (total checked size {:>10})\n", Grouped(result.Explained));
    for (const auto& [name, stats] : types)
        if (stats.TotalSize >= TYPETOTAL_MIN_SIZE_TO_PRINT)
            text += fmt::format("    {:>10} - {:>5}: \t {}\n", Grouped(stats.TotalSize), stats.Count, name);
    text += fmt::format("\nThe allocator has handed out {:>10}\n", Grouped(result.Allocated));
    if (options.IncludeHierarchies) text += "\n" + tally.Tree().ChildrensText("");
    if (!errors.empty()) text += "\n\nErrors:\n\n" + errors;
    if (options.UseHttpTransfer) {
        Send(text);
    } else {
        result.File = NextFile();
        ToolCommands::WriteFile(result.File, text);
    }
    return result;
}

// Names come from templates and from players.
static std::string FileNameOf(const StructOrClass& object) {
    // An object "Map<a, b>" of 40000 bytes becomes "40000-Map(a_ b)". Slashes and dots turn into
    // "_" too, so the result is one plain file name, which the clearing in CreateHierarchies
    // relies on.
    std::string name = object.Identifier;
    for (char& letter : name)
        if (letter == '<')
            letter = '(';
        else if (letter == '>')
            letter = ')';
        else if (!std::isalnum(static_cast<unsigned char>(letter)) && letter != ' ' && letter != '-')
            letter = '_';
    constexpr size_t Longest = 100;
    return fmt::format("{}-{}", object.Size, name.substr(0, Longest));
}

std::string EngineHeapDump::CreateHierarchies() {
    const fs::path folder = fs::path(PathHelper::ApplicationPersistentDataPath()) / "dump";
    const fs::path list = folder / "files.txt";  // what a run wrote
    std::string line;
    // An entry that contains a folder differs from its own filename and is skipped. Without a
    // list, as on a first run, the loop does nothing.
    for (std::ifstream old(list); std::getline(old, line);)
        if (!line.empty() && fs::path(line).filename() == line) fs::remove(folder / line);
    fs::create_directories(folder);

    HeapTally tally;
    const std::string errors = CountAll(tally);
    // Sorts a copy, as the tally gives out its tree as const.
    const auto largestFirst = [](std::vector<StructOrClass> all) {
        std::ranges::stable_sort(all, std::greater(), &StructOrClass::Size);
        return all;
    };
    // The log is listed as well, so that the next run clears it with the rest.
    std::string files = "log.txt\n";
    std::string log = fmt::format("Total tracked memory (including duplicates, so too high) = {}\n", tally.Tree().Size);
    for (const StructOrClass& holder : largestFirst(tally.Tree().Children)) {
        log += fmt::format("Assembly: {} of total size: {}\n", holder.Identifier, holder.Size);
        for (const StructOrClass& root : largestFirst(holder.Children)) {
            if (root.Size >= TYPE_MIN_SIZE_TO_PRINT)
                log += fmt::format("    Type: {} of size {}\n", root.Identifier, root.Size);
            // This limit is apart from the one for the log and lower: a root of 31000 bytes gets a
            // file but no line in the log.
            if (root.Size < ROOT_MIN_SIZE) continue;
            const std::string name = FileNameOf(root);
            const std::string head = fmt::format("Static ({}): {} bytes\n", root.ParsedType, root.Size);
            // The head tells the full size, while ChildrensText leaves out small children, so the
            // lines below may add up to less.
            ToolCommands::WriteFile(folder / name, head + root.ChildrensText("    "));
            files += name + "\n";
        }
    }
    ToolCommands::WriteFile(folder / "log.txt", log + errors);
    ToolCommands::WriteFile(list, files);
    return folder;
}

// Needs the world's id as the first argument, as RunHierarchies does.
void EngineHeapDump::Run(const std::vector<std::string>& arguments) {
    const ToolWorld world(ToolWorld::IdFrom(arguments[0]));
    const Result result = Dump({.IncludeHierarchies = true});
    std::printf("%s explains %zu of %zu bytes\n", result.File.c_str(), result.Explained, result.Allocated);
}

void EngineHeapDump::RunHierarchies(const std::vector<std::string>& arguments) {
    const ToolWorld world(ToolWorld::IdFrom(arguments[0]));
    std::printf("%s\n", CreateHierarchies().c_str());
}

}  // namespace Vantor::Cubora
