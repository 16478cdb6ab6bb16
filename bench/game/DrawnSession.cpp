/*
 * Runs the program with its draw calls replaced by empty functions, and keeps a log of what the
 * frames cost. A frame is measured in CPU time of the calling thread, so neither sleep nor other
 * threads count. The log pairs that time with the calls and triangles the engine counted for the
 * same frame, and sorts copies of its lists when it is asked for figures.
 */
#include "DrawnSession.h"

#include <epoxy/gl.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <fstream>
#include <thread>

#include "engine/graphics/Graphics.h"
#include "engine/platform/Preferences.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {

namespace {

// The pointers are kept at the first call, before this function has replaced them, which is what
// makes switching back possible. RASTERISE counts as set with whatever value it has.
void SetRasterising(bool rasterises) {
    static const auto drawOne = epoxy_glDrawElements;
    static const auto drawCopies = epoxy_glDrawElementsInstanced;
    static const auto drawMany = epoxy_glMultiDrawElementsEXT;
    if (rasterises || std::getenv("RASTERISE")) {
        epoxy_glDrawElements = drawOne;
        epoxy_glDrawElementsInstanced = drawCopies;
        epoxy_glMultiDrawElementsEXT = drawMany;
    } else {
        epoxy_glDrawElements = [](GLenum, GLsizei, GLenum, const void*) {};
        epoxy_glDrawElementsInstanced = [](GLenum, GLsizei, GLenum, const void*, GLsizei) {};
        epoxy_glMultiDrawElementsEXT = [](GLenum, const GLsizei*, GLenum, const void* const*, GLsizei) {};
    }
}

// Runs while the argument for the base is made, so the draw calls are already replaced when
// GameSession is constructed.
Engine::Options WithUploads() {
    SetRasterising(false);
    return {.mode = Engine::RunMode::Offscreen};
}

double MainThreadMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

}  // namespace

void FrameLog::Add(double milliseconds) {
    _milliseconds.push_back(milliseconds);
    // The engine's counts are those of the latest frame, so this must be called before another one
    // is drawn.
    _calls.push_back(Engine::Graphics::Drawn().calls);
    _triangles.push_back(Engine::Graphics::Drawn().triangles);
}

// Needs at least one frame in the log. Of 600 sorted values the median is number 300 and the 99th
// percentile number 594, counted from 0, which leaves five above it.
void FrameLog::Report(benchmark::State& state) const {
    auto report = [&](const std::string& name, std::vector<double> values) {
        std::ranges::sort(values);
        state.counters[name + " median"] = values[values.size() / 2];
        state.counters[name + " 99th percentile"] = values[values.size() * 99 / 100];
        state.counters[name + " most"] = values.back();
    };
    report("ms", _milliseconds);
    constexpr double Stutter = 16;
    state.counters["stutters"] = double(std::ranges::count_if(_milliseconds, [](double ms) { return ms > Stutter; }));
    report("draw calls", _calls);
    report("triangles", _triangles);
}

// The percentage must be below 100, which would point past the end. Of 30 frames, 99 picks index
// 29, the slowest.
double FrameLog::Milliseconds(int percent) const {
    std::vector<double> values = _milliseconds;
    std::ranges::sort(values);
    return values[values.size() * size_t(percent) / 100];
}

DrawnSession::DrawnSession(int renderDistance) : GameSession(WithUploads()) {
    Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
    StartProgram(renderDistance);
    if (Locator().GameSettings()->GetPerformance() != DevicePerformance::High) throw std::logic_error("A weak device");
}

double DrawnSession::ResidentMegabytes() {
    long pages = 0;
    // The second number is the resident pages; the first, the whole size, is read into the same
    // variable and overwritten.
    std::ifstream("/proc/self/statm") >> pages >> pages;
    return double(pages * sysconf(_SC_PAGESIZE)) / (1 << 20);
}

void DrawnSession::Picture(const std::string& name) {
    if (!Pictures::Folder()) return;
    SetRasterising(true);
    Pictures::Take(name);
    SetRasterising(false);
}

double DrawnSession::FrameAtOnce() {
    const double before = MainThreadMilliseconds();
    Engine::Step(FrameTime);
    return MainThreadMilliseconds() - before;
}

double DrawnSession::Frame() {
    // The deadline is taken before the frame runs, as declarators are evaluated in order. A frame
    // that took longer than its time isn't followed by a sleep, and the delay isn't made up for
    // later.
    const double next = Engine::Clock::Stopwatch() + FrameTime, spent = FrameAtOnce();
    std::this_thread::sleep_for(std::chrono::duration<double>(next - Engine::Clock::Stopwatch()));
    return spent;
}

}  // namespace Vantor::Cubora
