#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

enum class ActionType : int32_t { None = 0, Move = 1, Look = 2, Jump = 3 };

struct RecordedAction {
    // At the present game time.
    explicit RecordedAction(Cubora::ActionType type, std::optional<Engine::Vector3> direction = {}, float time = 0);

    Cubora::ActionType ActionType;
    float Time;  // in game seconds; tells when, and paces nothing
    // Where a move leads to, or how many pixels a look drags.
    std::optional<Engine::Vector3> Direction;
};

// A walk, as a world keeps it in its folder.
struct WalkRecording {
    static constexpr const char* FileName = "Benchmark.data";

    Engine::Vector3 StartPos, StartRot;
    std::vector<RecordedAction> Actions;

    // Throws on anything but a whole recording.
    static WalkRecording Load(const std::string& path);
    void Save(const std::string& path) const;
};

}  // namespace Vantor::Cubora
