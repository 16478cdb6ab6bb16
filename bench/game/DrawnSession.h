#pragma once
#include <benchmark/benchmark.h>

#include <vector>

#include "support/GameSession.h"

namespace Vantor::Cubora {

// What frames cost.
class FrameLog {
public:
    // Of the frame that was just drawn.
    void Add(double milliseconds);
    void Report(benchmark::State& state) const;
    double Median() const { return Milliseconds(50); }
    // So many of a hundred frames took no longer.
    double Milliseconds(int percent) const;

private:
    std::vector<double> _milliseconds, _calls, _triangles;
};

// The program in its menu, on a device of the highest class. The driver takes all buffers, textures and states but
// draws no triangle, as a graphics card's cost the main thread none. With RASTERISE set it does.
class DrawnSession : public GameSession {
public:
    explicit DrawnSession(int renderDistance);
    ~DrawnSession() override { Close(); }
    void TestBody() override {}

    static double ResidentMegabytes();

protected:
    static constexpr float FrameTime = 1 / 30.0f;

    // Returns the milliseconds of the main thread's CPU time.
    static double FrameAtOnce();
    // The same in real time.
    static double Frame();
    // Only with PICTURES set.
    static void Picture(const std::string& name);
};

}  // namespace Vantor::Cubora
