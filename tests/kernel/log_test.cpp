// The kernel's log: its format, its levels and its switch.
#include "kernel/log.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>

using kernel::LogLevel;

/// The lines of a file, with the time in each (12:34:56.789) replaced.
static std::string read_lines(const char* path) {
    std::ifstream file(path);
    std::string text;
    for (std::string line; std::getline(file, line);) {
        // In "[12:34:56.789] ERROR" the marks stand at indexes 3, 6, 9 and 13, and the twelve
        // characters from index 1 are the time. The size is tested first, so that shorter lines
        // are not read past their end.
        const bool has_time = line.size() > 13 && line[3] == ':' && line[6] == ':' && line[9] == '.' && line[13] == ']';
        text += (has_time ? line.replace(1, 12, "TIME") : line) + "\n";
    }
    return text;
}

static std::string log_with(const char* variable, const char* value) {
    char path[] = "/tmp/velkin-log-XXXXXX";
    // mkstemp creates the file and fills in its name; only the name is needed.
    close(mkstemp(path));
    setenv(variable, value, 1);
    kernel::log_open(path);
    kernel::log(LogLevel::error, "FILE", "no %s\n", "room");
    kernel::log(LogLevel::information, "AV", "mode %d", 5);
    kernel::log(LogLevel::trace, "SYNC", "wait");
    unsetenv(variable);
    // Turns the log away from the file before it is read and deleted.
    kernel::log_open("/dev/null");
    const std::string text = read_lines(path);
    unlink(path);
    return text;
}

// Level 2 lets errors and information through, -3 still lets errors through, and 9 adds traces.
// The newline inside the first message becomes a question mark, so one message stays one line.
TEST(KernelLog, WritesLinesOfItsLevelInItsFormat) {
    EXPECT_EQ(log_with("XBOX_LOG_LEVEL", "2"), "[TIME] ERROR [FILE  ] no room?\n[TIME] INFO  [AV    ] mode 5\n");
    EXPECT_EQ(log_with("XBOX_LOG_LEVEL", "-3"), "[TIME] ERROR [FILE  ] no room?\n");
    EXPECT_EQ(log_with("XBOX_LOG_LEVEL", "9"),
              "[TIME] ERROR [FILE  ] no room?\n[TIME] INFO  [AV    ] mode 5\n[TIME] TRACE [SYNC  ] wait\n");
}
