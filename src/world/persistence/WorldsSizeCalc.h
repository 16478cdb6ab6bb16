#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

namespace Vantor::Cubora {

// Knows how much room the downloaded worlds take on the disk. Any thread.
class WorldsSizeCalc {
public:
    WorldsSizeCalc();

    // Measures them again, on a worker.
    void RecalculateSizes();
    // In bytes; none for a world that wasn't measured.
    std::optional<uint64_t> TryGetSize(const std::string& worldName) const;

private:
    struct Sizes {
        std::mutex lock;
        std::map<std::string, uint64_t> byName;
    };
    static void QueueCalculation(std::shared_ptr<Sizes> sizes);
    static void CalculateSizes(Sizes& sizes);

    std::shared_ptr<Sizes> _sizes = std::make_shared<Sizes>();
};

}  // namespace Vantor::Cubora
