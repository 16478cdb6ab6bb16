/*
 * Connects two buttons to the benchmarks of CPUAnalyzer and shows what they return; the sorting
 * test takes its size and cycles from two text fields.
 */
#include "tools/debug/CPUAnalyzerPanel.h"

#include "common/WholeNumber.h"
#include "frame/CPUAnalyzer.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CPUAnalyzerPanel);

void CPUAnalyzerPanel::Fields(Engine::FieldList& fields) {
    fields("runMathTest", _runMathTest)("mathTestResult", _mathTestResult);
    fields("runSortingTest", _runSortingTest)("sortingTestResult", _sortingTestResult);
    fields("sortingTestArraySize", _sortingTestArraySize)("sortingTestCyclesCount", _sortingTestCyclesCount);
}

void CPUAnalyzerPanel::OnCreate() {
    _runMathTest->clicked.Add(
        this, [this] { _mathTestResult->SetText(CPUAnalyzer::CPUMathTest(MathTestCycles).ToString()); });
    // The numbers are read at the click, so the latest edits count; before any edit both are 0.
    _runSortingTest->clicked.Add(this, [this] {
        _sortingTestResult->SetText(CPUAnalyzer::CPUSortingTest(_cyclesCount, _arraySize).ToString());
    });
    Bind(*_sortingTestArraySize, _arraySize);
    Bind(*_sortingTestCyclesCount, _cyclesCount);
    _mathTestResult->SetText("");
    _sortingTestResult->SetText("");
}

// The handler keeps a reference to the number, which therefore has to outlive it; both callers
// pass fields of this panel. A text that is no whole number is logged and leaves the old value.
void CPUAnalyzerPanel::Bind(Engine::TextField& field, int32_t& number) {
    field.endEdit.Add(this, [&number](const std::string& text) {
        const auto typed = ParseWholeNumber(text);
        if (!typed) return DebugVantor::LogError("Not a whole number: " + text);
        number = *typed;
    });
}

}  // namespace Vantor::Cubora
