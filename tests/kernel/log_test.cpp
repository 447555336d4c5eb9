// The kernel's log: its format, its levels and its switch.
#include "kernel/log.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <regex>

using kernel::LogLevel;

static std::string log_with(const char* variable, const char* value) {
    char path[] = "/tmp/velkin-log-XXXXXX";
    close(mkstemp(path));
    setenv(variable, value, 1);
    kernel::log_open(path);
    kernel::log(LogLevel::error, "FILE", "no %s\n", "room");
    kernel::log(LogLevel::information, "AV", "mode %d", 5);
    kernel::log(LogLevel::trace, "SYNC", "wait");
    unsetenv(variable);
    kernel::log_open("/dev/null");
    std::ifstream file(path);
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    unlink(path);
    return std::regex_replace(text, std::regex("\\d\\d:\\d\\d:\\d\\d\\.\\d\\d\\d"), "TIME");
}

TEST(KernelLog, WritesLinesOfItsLevelInItsFormat) {
    EXPECT_EQ(log_with("XBOX_LOG_LEVEL", "2"), "[TIME] ERROR [FILE  ] no room?\n[TIME] INFO  [AV    ] mode 5\n");
    EXPECT_EQ(log_with("XBOX_LOG_LEVEL", "-3"), "[TIME] ERROR [FILE  ] no room?\n");
    EXPECT_EQ(log_with("XBOX_LOG_LEVEL", "9"),
              "[TIME] ERROR [FILE  ] no room?\n[TIME] INFO  [AV    ] mode 5\n[TIME] TRACE [SYNC  ] wait\n");
    EXPECT_EQ(log_with("RECOMP_DEBUG_LOGS", "0"), "");
}
