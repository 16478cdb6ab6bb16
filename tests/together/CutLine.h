#pragma once
#include <atomic>
#include <cstdint>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

// A way to a relay that a test can cut, and make narrow or long.
class CutLine {
public:
    // What enters takes so many seconds of play to the other end, either way.
    explicit CutLine(int relay, double delay = 0);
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
    struct Parcel {
        double Due;
        std::string Bytes;  // none: that end was closed
    };
    struct Way {
        int From, To;
        std::deque<Parcel> Parcels = {};
    };
    struct Pair {
        Way Ways[2];  // from the guest, and to him
    };
    void Run();
    void Accept();
    void End(size_t pair);
    bool Load(Way& way, size_t most) const;
    static std::optional<size_t> Deliver(Way& way);
    bool PassAll();

    const int _relay;
    const double _delay;
    int _port = 0, _listener = -1;
    std::mutex _lock;
    std::vector<Pair> _pairs;
    std::atomic<bool> _isSilent = false, _isStopping = false;
    std::atomic<int> _width = 0;  // 0: any
    std::atomic<size_t> _passed = 0;
    std::thread _thread;
};
