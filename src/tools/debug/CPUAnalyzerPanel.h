#pragma once
#include <cstdint>

#include "engine/core/Component.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"

namespace Vantor::Cubora {

// Runs the processor's benchmarks by hand; the frame waits for them. Its template is "UI/Debug/CPUAnalyzerPanel".
class CPUAnalyzerPanel : public Engine::Component {
public:
    static constexpr int32_t MathTestCycles = 52000;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

private:
    void Bind(Engine::TextField& field, int32_t& number);

    Engine::Ref<Engine::Button> _runMathTest, _runSortingTest;
    Engine::Ref<Engine::Text> _mathTestResult, _sortingTestResult;
    Engine::Ref<Engine::TextField> _sortingTestArraySize, _sortingTestCyclesCount;
    int32_t _arraySize = 0, _cyclesCount = 0;
};

}  // namespace Vantor::Cubora
