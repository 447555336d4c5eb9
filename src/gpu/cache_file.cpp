// Growing files are written through plain system calls: nothing must wait in a buffer when the program dies.
#include "gpu/cache_file.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <fstream>
#include <string>
#include <utility>

namespace gpu::cache {
namespace {

// Reads cache files whole, replaces them through a temporary file, and lets GrowingFile append
// records to one that it holds locked. Its calls run open, keep, append: open reads the content
// and notes the length in size_, keep cuts back to what the caller accepts, and append adds to the
// end. A failure closes the descriptor, after which keep and append leave the file alone.
constexpr std::streamoff largest_file = 1 << 30;  // bytes

// A call may take only a part of the bytes, so the rest is offered again. An interrupted call is
// repeated, while 0 written bytes count as failure, or the loop could go on for ever.
bool write_all(int file, std::span<const u8> bytes) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written > 0) {
            bytes = bytes.subspan(static_cast<u64>(written));
        } else if (written == 0 || errno != EINTR) {
            return false;
        }
    }
    return true;
}

}  // namespace

std::filesystem::path cache_folder() {
    std::error_code error;
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "shadercache";
}

std::optional<std::vector<u8>> read_all(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    const std::streamoff size = file.tellg();
    if (size < 0 || size > largest_file) {
        return {};
    }
    std::vector<u8> content(static_cast<u64>(size));
    if (!file.seekg(0).read(reinterpret_cast<char*>(content.data()), size)) {
        return {};
    }
    return content;
}

bool replace_file(const std::filesystem::path& path, std::span<const u8> content) {
    // The process number keeps two programs from writing the same temporary file, and the shared
    // folder lets the rename take effect in one step.
    const std::filesystem::path temporary = path.native() + "." + std::to_string(::getpid()) + ".tmp";
    std::ofstream file(temporary, std::ios::binary);
    file.write(reinterpret_cast<const char*>(content.data()), static_cast<std::streamsize>(content.size()));
    file.close();
    std::error_code error;
    if (file) {
        std::filesystem::rename(temporary, path, error);
    }
    if (file && !error) {
        return true;
    }
    std::filesystem::remove(temporary, error);
    return false;
}

std::vector<u8> GrowingFile::open(const std::filesystem::path& path) {
    close();
    path_ = path;
    file_ = ::open(path.c_str(), O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, 0666);
    // Of programs that run side by side, only the first one writes.
    const bool is_ours = file_ >= 0 && (::flock(file_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK);
    if (!is_ours) {
        give_up("opened");
    }
    size_ = is_ours ? static_cast<u64>(::lseek(file_, 0, SEEK_END)) : 0;
    // size_ stays at the real length here, so keep(0, head) sees a difference and empties the file
    // before it writes the head.
    if (size_ > largest) {
        return {};
    }
    std::optional<std::vector<u8>> content = read_all(path);
    // Left open with size_ at 0, the file would get a second head behind its old records from
    // keep(0, head).
    if (!content && is_ours) {
        give_up("read");  // there may be good records in it
    }
    size_ = content ? content->size() : 0;
    return std::move(content).value_or(std::vector<u8>());
}

void GrowingFile::keep(u64 size, std::span<const u8> head) {
    if (is_open() && size != size_) {
        std::fprintf(stderr, "[KDLX] %s: %zu of %zu bytes kept\n", name_, size, size_);
        if (::ftruncate(file_, static_cast<off_t>(size)) != 0) {
            give_up("written");
        }
    }
    size_ = size;
    if (size == 0) {
        append(head);
    }
}

void GrowingFile::append(std::span<const u8> bytes) {
    // Bytes that would pass the limit are dropped whole, and the file stays open for shorter ones.
    if (!is_open() || size_ + bytes.size() > largest) {
        return;
    }
    size_ += bytes.size();
    if (!write_all(file_, bytes)) {
        give_up("written");  // the next start cuts off what is not whole
    }
}

void GrowingFile::close() {
    if (file_ >= 0) {
        ::close(std::exchange(file_, -1));
    }
}

void GrowingFile::give_up(const char* what) {
    std::fprintf(stderr, "[KDLX] warning: %s: %s cannot be %s (%d)\n", name_, path_.c_str(), what, errno);
    close();
}

}  // namespace gpu::cache
