// Files through plain system calls: what is written must not wait in a buffer when the program dies.
#include "gpu/cache_file.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <string>
#include <utility>

namespace gpu::cache {
namespace {

constexpr u64 largest_file = 1 << 30;  // bytes

bool write_all(int file, std::span<const u8> bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written > 0)
            bytes = bytes.subspan(static_cast<u64>(written));
        else if (errno != EINTR)
            return false;
    }
    return true;
}

}  // namespace

std::filesystem::path Folder() {
    std::error_code error;
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "shadercache";
}

std::optional<std::vector<u8>> ReadAll(const std::filesystem::path& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat status;
    std::optional<std::vector<u8>> content;
    if (file >= 0 && ::fstat(file, &status) == 0 && static_cast<u64>(status.st_size) <= largest_file) {
        content.emplace(static_cast<u64>(status.st_size));
        for (u64 done = 0; done < content->size();) {
            const ssize_t count = ::read(file, content->data() + done, content->size() - done);
            if (count <= 0 && !(count < 0 && errno == EINTR)) {
                content.reset();
                break;
            }
            done += static_cast<u64>(std::max<ssize_t>(count, 0));
        }
    }
    if (file >= 0)
        ::close(file);
    return content;
}

bool Replace(const std::filesystem::path& path, std::span<const u8> content) {
    const std::filesystem::path temporary = path.native() + "." + std::to_string(::getpid()) + ".tmp";
    const int file = ::open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (file < 0)
        return false;
    const bool written = write_all(file, content);
    std::error_code error;
    if (::close(file) == 0 && written)
        std::filesystem::rename(temporary, path, error);
    else
        error = std::make_error_code(std::errc::io_error);
    if (!error)
        return true;
    ::unlink(temporary.c_str());
    return false;
}

bool GrowingFile::open(const std::filesystem::path& path) {
    close();
    file_ = ::open(path.c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0666);
    struct stat status;
    if (file_ >= 0 && (::flock(file_, LOCK_EX | LOCK_NB) != 0 || ::fstat(file_, &status) != 0)) {
        const int reason = errno;
        close();
        errno = reason;
    }
    if (file_ < 0)
        return false;
    size_ = static_cast<u64>(status.st_size);
    return true;
}

void GrowingFile::close() {
    if (file_ >= 0)
        ::close(std::exchange(file_, -1));
}

bool GrowingFile::cut(u64 size) {
    if (::ftruncate(file_, static_cast<off_t>(size)) != 0)
        return false;
    size_ = size;
    return true;
}

bool GrowingFile::append(std::span<const u8> bytes) {
    if (!write_all(file_, bytes)) {
        if (!cut(size_))
            close();
        return false;
    }
    size_ += bytes.size();
    return true;
}

}  // namespace gpu::cache
