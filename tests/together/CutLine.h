#pragma once
#include <atomic>
#include <cstdint>
#include <mutex>
#include <thread>
#include <vector>

// A way to a relay that a test can cut, and make narrow.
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
    // So many bytes a second reach the guests, and no more.
    void SetWidth(int bytes) { _width = bytes; }
    // Bytes that have reached them.
    size_t Passed() const { return _passed; }

private:
    struct Pair {
        int Ends[2];
    };
    void Run();
    void Accept();
    void End(size_t pair);
    static size_t Pass(int from, int to, size_t most);

    const int _relay;
    int _port = 0, _listener = -1;
    std::mutex _lock;
    std::vector<Pair> _pairs;
    std::atomic<bool> _isSilent = false, _isStopping = false;
    std::atomic<int> _width = 0;  // 0: any
    std::atomic<size_t> _passed = 0;
    std::thread _thread;
};
