#pragma once
#include <cstdint>

// Where the games of one test meet.
struct MeetingPorts {
    int32_t Relay = 0, Announcements = 0;
};

// One time for the games of a test that runs in several programs: a frame ends in all of them before the next begins in
// any. A game whose test does nothing follows the others.
class SharedTime {
public:
    static constexpr int MaxPrograms = 5;

    // The first program begins; the descriptor leads the others to the same time.
    static int Begin(const MeetingPorts& ports);
    static void Enter(int descriptor, int program);
    // From now on the others wait for this game, and no longer.
    static void TakePart();
    static void Leave();
    static void Remove(int program);  // one that ended by itself

    // Of play since the first program began, in seconds; the same in all of them.
    static double Now();
    // A short rest, and the frames that the other games are ahead.
    static void Follow();
    // Called now and then while this game waits for another.
    static inline void (*WhileWaiting)() = nullptr;

    // The line between the games runs in real time. So many seconds of play take one of these, at least.
    static void SetPace(float pace);
    static const MeetingPorts& Ports();
};
