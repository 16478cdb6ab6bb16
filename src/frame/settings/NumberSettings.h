#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// How a large number is shown shortly: 1.23k, 12.3MB.
struct NumberSettings {
    struct Element {
        std::string Symbol;
        uint64_t IntBase;
    };

    std::vector<Element> BaseStages;  // largest first
    int32_t NumberLength;             // significant digits

    static const NumberSettings Default;
    static const NumberSettings SizeInBytes;
};

inline const NumberSettings NumberSettings::Default{{{"M", 1'000'000}, {"k", 1'000}}, 3};
inline const NumberSettings NumberSettings::SizeInBytes{{{"MB", 1 << 20}, {"KB", 1 << 10}, {"B", 1}}, 2};

}  // namespace Vantor::Cubora
