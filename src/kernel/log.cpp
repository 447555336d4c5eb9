// Writes the kernel's log.
#include "kernel/log.h"

#include <algorithm>
#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>

namespace kernel {

namespace {

// Writes log lines to one file, which log_open replaces. The file and the highest level are atomic
// because threads may log at the same time; without a file, or above that level, a line is dropped
// before its text is formatted. The words stand in the order of LogLevel, whose value is their
// index.
constexpr const char* level_words[] = {"ERROR", "WARN ", "INFO ", "DEBUG", "TRACE"};

std::atomic<std::FILE*> log_file = nullptr;
constexpr int default_level = static_cast<int>(LogLevel::information);
std::atomic<int> highest_level = default_level;

}  // namespace

void log_open(const char* path) {
    const char* const level = std::getenv("XBOX_LOG_LEVEL");
    // atoi gives 0 for text that is no number, which leaves only errors; 9 is cut to 4.
    highest_level = level ? std::clamp(std::atoi(level), 0, static_cast<int>(LogLevel::trace)) : default_level;
    std::FILE* const file = std::fopen(path, "we");
    if (file) {
        std::setvbuf(file, nullptr, _IOLBF, BUFSIZ);  // nothing is lost in a crash
    }
    if (std::FILE* const previous = log_file.exchange(file)) {
        std::fclose(previous);
    }
}

void log(LogLevel level, const char* tag, const char* format, ...) {
    std::FILE* const file = log_file;
    if (!file || static_cast<int>(level) > highest_level) {
        return;
    }
    timespec now;
    clock_gettime(CLOCK_REALTIME, &now);
    tm local;
    localtime_r(&now.tv_sec, &local);

    char message[1024];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(message, sizeof(message), format, arguments);
    va_end(arguments);
    // Line breaks and other control characters become '?', so each call stays one line. Bytes
    // above 0x7F, as in UTF-8 text, pass.
    std::replace_if(
        message, message + std::strlen(message), [](char c) { return c > 0 && c < ' '; }, '?');
    std::fprintf(file, "[%02d:%02d:%02d.%03d] %s [%-6s] %s\n", local.tm_hour, local.tm_min, local.tm_sec,
                 static_cast<int>(now.tv_nsec / 1'000'000), level_words[static_cast<int>(level)], tag, message);
}

}  // namespace kernel
