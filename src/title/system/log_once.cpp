// Keeps in mind what was written.
#include "title/system/log_once.h"

#include <cstdio>
#include <mutex>
#include <set>

namespace title {

void log_once(const std::string& line) {
    static std::mutex lock;
    static std::set<std::string> written;
    const std::lock_guard guard(lock);
    if (written.insert(line).second) {
        std::fprintf(stderr, "%s\n", line.c_str());
    }
}

}  // namespace title
