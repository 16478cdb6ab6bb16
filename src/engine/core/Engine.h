#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"

// The program's frame: start, steps, end.
namespace Engine {

enum class RunMode {
    Window,     // on the screen
    Offscreen,  // with pictures, without a display
    Headless,   // everything but pixels
};

struct Options {
    RunMode mode = RunMode::Headless;
    int width = 1280, height = 720;
    std::string title = "Ironholm";
    std::string assets;                  // the folder of resources; empty: beside the program
    std::string data;                    // overrides the persistent folder, and puts cache and preferences below it
    std::vector<std::string> arguments;  // the program's command line
    bool sound = false;
};

void Start(const Options& options);
// Frames until the game has ended; returns the exit code.
int Run();
// One frame on a clock that moves by exactly `seconds`.
void Step(float seconds);
// Frames of 0 seconds until every busy check says idle.
void Settle();
void AddBusyCheck(std::function<bool()> busy);
// Ends everything that Start made. A new Start may follow.
void Stop();

// Asks the game to end: pause, quitting, then frames until Exit.
void Quit();
// The game is done. Main thread.
void Exit(int code = 0);
bool Quitting();
bool Exited();

RunMode Mode();
bool OnMainThread();
void AssertMainThread();
// In the next frame on the main thread, from any thread.
void RunOnMain(std::function<void()> work);

// What the window tells; tests may say it too.
void SetPaused(bool paused);
void SetFocused(bool focused);

// A part of the engine that takes its turn in every frame; stands in the part's .cpp file.
enum class Phase {
    Events,     // the system's events become input state
    Pointer,    // interface and finger events
    Animation,  // after updates and routines
    Render,     // particles, layout, cameras
    Show,
};
struct System {
    Phase phase;
    int order;  // within the phase
    void (*start)(const Options& options) = nullptr;
    void (*step)() = nullptr;
    void (*stop)() = nullptr;
};
bool RegisterSystem(System system);

struct Application {
    Event<> quitting;
    Event<> lowMemory;
    Event<bool> paused;
    Event<bool> focused;
    Event<> stopping;  // Stop is about to destroy everything
};
Application& App();

// Constant within a frame.
namespace Clock {
float Now();    // game seconds at the frame's start
float Delta();  // duration of the last frame, at most a third of a second
float RealNow();
float RealDelta();
constexpr float FixedStep = 0.02f;
int Frame();
// -1: none; Run then keeps to 30 a second.
int TargetFrameRate();
void SetTargetFrameRate(int frames);
int VSyncCount();
void SetVSyncCount(int count);
// Of any thread: monotonic seconds, and dates in units of 100 ns since the year 1.
double Stopwatch();
int64_t UtcTicks();
int64_t LocalTicks();
}  // namespace Clock

}  // namespace Engine
