#pragma once
#include <atomic>
#include <cstdint>
#include <mutex>
#include <thread>
#include <vector>

// A way to a relay that a test can cut.
class CutLine {
public:
    explicit CutLine(int relay);
    ~CutLine();
    int Port() const { return _port; }

    // Every connection is reset, and new ones are refused.
    void Cut();
    // Connections stand, but nothing comes through.
    void Hush() { _isSilent = true; }
    void Mend();  // after Cut

private:
    struct Pair {
        int Ends[2];
    };
    void Run();
    void Accept();
    void End(size_t pair);
    bool Pass(int from, int to);

    const int _relay;
    int _port = 0, _listener = -1;
    std::mutex _lock;
    std::vector<Pair> _pairs;
    std::atomic<bool> _isSilent = false, _isStopping = false;
    std::thread _thread;
};
