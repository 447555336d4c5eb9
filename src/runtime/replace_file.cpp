// The new file grows beside the old one, and takes its name once it is safely on the disk.
#include "runtime/replace_file.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>

namespace runtime {

static bool write_file(const char* path, std::string_view content) {
    const int file = open(path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (file < 0) {
        return false;
    }
    errno = ENOSPC;  // when only a part finds room
    const bool is_written =
        write(file, content.data(), content.size()) == static_cast<ssize_t>(content.size()) && fdatasync(file) == 0;
    const int error = errno;
    close(file);
    errno = error;
    return is_written;
}

bool replace_file(const std::filesystem::path& path, std::string_view content) {
    const std::string draft = path.string() + ".tmp";
    if (write_file(draft.c_str(), content) && std::rename(draft.c_str(), path.c_str()) == 0) {
        return true;
    }
    const int error = errno;
    unlink(draft.c_str());
    errno = error;
    return false;
}

}  // namespace runtime
