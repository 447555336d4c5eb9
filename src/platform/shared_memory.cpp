// A file in memory that only its owner can open. Each user has one of his own.
#include "platform/shared_memory.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace platform {

/// Whoever else could open the file would have the game do what he likes.
static bool belongs_to_user_alone(const struct stat& file) {
    return S_ISREG(file.st_mode) && file.st_uid == geteuid() && (file.st_mode & (S_IRWXG | S_IRWXO)) == 0;
}

SharedMemory offer_memory(const std::string& name, std::size_t size) {
    const std::string own_name = "/" + name + "." + std::to_string(geteuid());
    SharedMemory memory{"/dev/shm" + own_name, nullptr};
    const int file = shm_open(own_name.c_str(), O_RDWR | O_CREAT, S_IRUSR | S_IWUSR);
    if (file < 0) {
        return memory;
    }
    struct stat status;
    if (fstat(file, &status) == 0 && belongs_to_user_alone(status) && flock(file, LOCK_EX | LOCK_NB) == 0 &&
        posix_fallocate(file, 0, static_cast<off_t>(size)) == 0) {  // or the first use would fail for want of room
        void* const data = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED, file, 0);
        memory.data = data == MAP_FAILED ? nullptr : data;
    }
    if (!memory.data) {
        close(file);  // else it stays open, and with it the lock
    }
    return memory;
}

}  // namespace platform
