#pragma once
#include "support/PlayTest.h"
#include "support/RemoteCall.h"

namespace Vantor::Cubora {

// Another game, in a program of its own, that the test steers.
class Companion {
public:
    Companion(std::string name, int number);
    // Closes the game, which must end cleanly.
    ~Companion();

    const std::string& Name() const { return _name; }

    // Runs it in that game, between two of its frames. What takes time there takes the same time in all games. The deed
    // captures nothing; it is given values, texts, or lists of them, and may return one. What fails there fails here;
    // after a fatal failure this throws.
    //
    //     const Vector3i place = ann.Do([](int ticks) {
    //         HoldKeys({'w'}, ticks);
    //         return Player().CurrentPosWorld();
    //     }, 20);
    template <class Deed, class... Values>
    auto Do(Deed deed, Values... values) {
        Begin(deed, values...);
        return Finish<std::invoke_result_t<Deed, Values...>>();
    }
    // The same in two steps, between which the others go on.
    template <class Deed, class... Values>
    void Begin(Deed, Values... values) {
        Tell(RemoteCall::Pack<Deed>(values...));
    }
    template <class Result = void>
    Result Finish() {
        const std::string answer = AwaitAnswer();
        if constexpr (!std::is_void_v<Result>) {
            std::string_view packed = answer;
            return packed.empty() ? Result() : RemoteCall::Parcel<Result>::Take(packed);
        }
    }
    // As the fixture's own.
    void ExpectErrors(size_t count);

    // At once, as by the system, also in the middle of a deed. What it left on the disk stays there, in the folder that
    // this returns.
    std::string Kill();

    // The program may have ended by itself.
    void LookAfter();

private:
    void Start(int clock);
    void Tell(const std::string& call);
    std::string AwaitAnswer();
    std::string Output() const;

    const std::string _name;
    const int _number;
    int _line = -1;
    int _output = -1;  // a file in memory
    pid_t _process = 0;
    bool _wasTold = false;
};

// Up to five games that play together, each with a data folder of its own; one time passes in all of them. This
// program's game stands in a small flat world, as in every test of play; the others begin in their menu.
//
//     TEST_F(TogetherTest, …) {
//         Companion& ann = Invite("Ann");
//         ann.Do([] { PlayNewWorld(GameType::Creative); });
class TogetherTest : public PlayTest {
protected:
    using PlayTest::PlayTest;
    ~TogetherTest() override;
    void SetUp() override;
    void TearDown() override;

    // Whether this program is one that was invited.
    static bool IsCompanion();
    // Returns at once: what the game is asked waits until it has started.
    Companion& Invite(const std::string& name);

    static inline TogetherTest* _current = nullptr;

private:
    friend class Companion;
    void Serve();

    int _clock = -1;
    std::vector<std::unique_ptr<Companion>> _companions;
};

}  // namespace Vantor::Cubora
