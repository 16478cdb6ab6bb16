/*
 * Runs the relay as a real process and judges it by its output and exit status, first with
 * arguments it refuses, then while it serves two players and a second relay wants its port.
 */
#include "transport/RelayProgram.h"

#include <gtest/gtest.h>
#include <sys/wait.h>

#include "transport/RelayTester.h"

TEST(RelayProgram, ExplainsItselfWithoutAPort) {
    for (const char* arguments : {"", "--help", "7777x", "7777 7778"}) {
        SCOPED_TRACE(arguments);
        int process = 0;
        char said[100] = "";
        FILE* relay = RelayProgram::Run(arguments);
        EXPECT_EQ(std::fscanf(relay, "%d %99[^\n]", &process, said), 2);
        EXPECT_STREQ(said, "relay PORT");
        // A relay that did accept the arguments would serve on, and pclose would wait for it
        // without end.
        if (std::string(said).starts_with("Listening")) kill(process, SIGTERM);
        EXPECT_EQ(WEXITSTATUS(pclose(relay)), 2);
    }
}

TEST(RelayProgram, ServesGamesUntilItIsStopped) {
    RelayProgram relay;
    RelayTester host(relay.Port, 1, RelayTester::Role::Host);
    host.SayHello().HeardUntil("hello 1 host");
    RelayTester guest(relay.Port, 2, RelayTester::Role::Guest);
    guest.SayHello().HeardUntil("hello 1 host");

    FILE* second = RelayProgram::Run(std::to_string(relay.Port));
    char reason[100] = "";
    EXPECT_EQ(std::fscanf(second, "%*d %99[^\n]", reason), 1);
    EXPECT_STREQ(reason, "Address already in use");
    // Read to the end, so that the program isn't still writing when pclose closes the pipe.
    while (std::fgetc(second) != EOF) {
    }
    EXPECT_EQ(WEXITSTATUS(pclose(second)), 1);

    EXPECT_EQ(relay.Stop(), 0);
    EXPECT_EQ(guest.HeardUntil("cut").back(), "cut");
}
