/*
 * Keeps several programs at the same play time through a board in shared memory. Each program has
 * a slot for its time, and infinity there means that it takes no part. At the end of a frame a
 * program adds the frame's length to its slot, then sleeps until the slowest slot has caught up.
 * Begin makes the board and Enter opens it in another program; one of them has to come before the
 * calls that use the board, and TakePart before a program is waited for.
 */
#include "support/SharedTime.h"

#include <sys/mman.h>
#include <unistd.h>

#include <atomic>
#include <limits>
#include <thread>

#include "engine/core/Engine.h"
#include "support/Frames.h"

namespace {

constexpr double Absent = std::numeric_limits<double>::infinity();
// Times are sums of steps that may be cut differently in each program, so differences up to this
// count as none.
constexpr double Rounding = 0.001;
constexpr float LongestStep = 0.05f;
constexpr auto Nap = std::chrono::microseconds(50);
constexpr int NapsBetweenLooks = 1000;

// In memory that all programs share.
struct Board {
    std::atomic<double> Times[SharedTime::MaxPrograms];
    std::atomic<float> Pace;
    MeetingPorts Ports;
};
// An atomic with a lock would keep that lock outside the board, where the other programs don't see
// it.
static_assert(std::atomic<double>::is_always_lock_free);

Board* board = nullptr;
int self = 0;
double mayEnd = 0;  // the frame, on the stopwatch

// Infinity loses against each real time, so absent programs hold nobody up. If all are absent the
// result is infinity and nobody waits.
double Slowest() {
    double slowest = Absent;
    for (const auto& time : board->Times) slowest = std::min(slowest, time.load());
    return slowest;
}

double Furthest() {
    double furthest = 0;
    for (const auto& time : board->Times)
        if (time != Absent) furthest = std::max(furthest, time.load());
    return furthest;
}

// At pace 10 a frame of 0.05 seconds of play takes at least 0.005 real ones. A frame that is late
// counts from now, so lost time isn't made up by hurrying the next ones.
void KeepPace(double seconds) {
    const double now = Engine::Clock::Stopwatch();
    mayEnd = std::max(mayEnd, now) + seconds / board->Pace;
    std::this_thread::sleep_for(std::chrono::duration<double>(mayEnd - now));
}

void EndFrame() {
    if (!board || board->Times[self] == Absent || Engine::Clock::Delta() == 0) return;
    KeepPace(Engine::Clock::Delta());
    const double now = board->Times[self] = board->Times[self] + Engine::Clock::Delta();
    // With this program at 1.00 and another at 0.95, it naps until the other has reached 0.999.
    for (int naps = 1; Slowest() < now - Rounding; naps++) {
        std::this_thread::sleep_for(Nap);
        // Comes after at least 50 milliseconds of naps. It is the chance to Remove a program that
        // has ended, whose slot would otherwise stand still and keep this loop going.
        if (naps % NapsBetweenLooks == 0 && SharedTime::WhileWaiting) SharedTime::WhileWaiting();
    }
}
[[maybe_unused]] const bool registered =
    Engine::RegisterSystem({Engine::Phase::Show, 1000, nullptr, EndFrame, nullptr});

void Open(int descriptor) {
    void* memory = mmap(nullptr, sizeof(Board), PROT_READ | PROT_WRITE, MAP_SHARED, descriptor, 0);
    if (memory == MAP_FAILED) throw std::system_error(errno, std::generic_category(), "mmap");
    board = static_cast<Board*>(memory);
}

}  // namespace

int SharedTime::Begin(const MeetingPorts& ports) {
    const int descriptor = memfd_create("time", MFD_CLOEXEC);
    if (descriptor < 0 || ftruncate(descriptor, sizeof(Board)) != 0)
        throw std::system_error(errno, std::generic_category(), "memfd_create");
    Open(descriptor);
    // New memory is all zeros, and a zero here would be a program at the very start, for which the
    // others would wait.
    for (auto& time : board->Times) time = Absent;
    board->Ports = ports;
    SetPace(10);
    return descriptor;
}

void SharedTime::Enter(int descriptor, int program) {
    Open(descriptor);
    self = program;
}

void SharedTime::TakePart() {
    // Starting level with the furthest program spares the others a wait while this one catches up
    // from the beginning.
    board->Times[self] = Furthest();
}

void SharedTime::Leave() {
    Remove(self);
}

void SharedTime::Remove(int program) {
    board->Times[program] = Absent;
}

double SharedTime::Now() {
    return board->Times[self];
}

void SharedTime::Follow() {
    std::this_thread::sleep_for(Nap);
    // A lag of 0.12 is made up in frames of 0.05, 0.05 and 0.02. A program that takes no part
    // stands at infinity, so its lag is negative and no frame passes.
    for (double behind; (behind = Furthest() - board->Times[self]) > Rounding;)
        PassFrame(std::min(float(behind), LongestStep));
}

void SharedTime::SetPace(float pace) {
    board->Pace = pace;
}

const MeetingPorts& SharedTime::Ports() {
    return board->Ports;
}
