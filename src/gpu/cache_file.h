// The files of the caches: read whole at the start, and then only appended to.
#pragma once

#include <cstring>
#include <filesystem>
#include <optional>
#include <span>
#include <type_traits>
#include <vector>

#include "guest/types.h"

namespace gpu::cache {

/// The folder "shadercache" beside the program.
std::filesystem::path cache_folder();

/// The whole content; nothing when it cannot be read or is larger than 1 GiB.
std::optional<std::vector<u8>> read_all(const std::filesystem::path& path);

/// Replaces the file in one step, so that a reader finds either the old or the new content. Unlike
/// runtime::replace_file it does not wait for the disk: who loses a cache only builds it again.
bool replace_file(const std::filesystem::path& path, std::span<const u8> content);

/// A file that begins with a head and grows by records. What goes wrong with it is logged once; then nothing more is
/// written to it, and the program goes on without.
class GrowingFile {
  public:
    static constexpr u64 largest = 256 << 20;  // bytes; a longer file is none of ours

    /// `name` begins its log lines.
    explicit GrowingFile(const char* name) : name_(name) {}
    ~GrowingFile() { close(); }
    GrowingFile(const GrowingFile&) = delete;
    GrowingFile& operator=(const GrowingFile&) = delete;

    /// Opens or creates the file and returns its content, also when it can only be read.
    std::vector<u8> open(const std::filesystem::path& path);
    /// To be called next: cuts off all but the first `size` bytes, and writes the head if nothing is left.
    void keep(u64 size, std::span<const u8> head);
    void append(std::span<const u8> bytes);
    void close();
    bool is_open() const { return file_ >= 0; }

  private:
    void give_up(const char* what);

    const char* name_;
    std::filesystem::path path_;
    int file_ = -1;
    u64 size_ = 0;
};

/// Reads a record from bytes that may be unaligned.
template <class T>
requires std::is_trivially_copyable_v<T> T read_record(std::span<const u8> bytes, u64 offset) {
    T record;
    std::memcpy(&record, bytes.data() + offset, sizeof(T));
    return record;
}

template <class T>
requires std::has_unique_object_representations_v<T> std::span<const u8> bytes_of(const T& record) {
    return {reinterpret_cast<const u8*>(&record), sizeof(T)};
}

}  // namespace gpu::cache
