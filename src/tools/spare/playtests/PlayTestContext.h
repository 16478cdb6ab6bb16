#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <memory>
#include <source_location>
#include <stdexcept>
#include <string>
#include <vector>

namespace Vantor::Cubora::PlayTests {

// The chain of steps that led to where a scenario stands; failures quote it.
class PlayTestContext {
public:
    static inline int DebugCounter = 0;

    explicit PlayTestContext(bool debug) : _debug(debug) {}

    PlayTestContext& Add(std::source_location caller = std::source_location::current());
    std::string ToString() const;

private:
    std::vector<std::string> _stackTraces;
    bool _debug;
};
using Context = std::shared_ptr<PlayTestContext>;

// Ends a scenario. What caused it may be nested inside.
struct PlayTestFailure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace Vantor::Cubora::PlayTests
