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
std::filesystem::path Folder();

/// The whole content; nothing when it cannot be read or is larger than 1 GiB.
std::optional<std::vector<u8>> ReadAll(const std::filesystem::path& path);

/// Replaces the file in one step, so that a reader finds either the old or the new content.
bool Replace(const std::filesystem::path& path, std::span<const u8> content);

class GrowingFile {
  public:
    GrowingFile() = default;
    ~GrowingFile() { close(); }
    GrowingFile(const GrowingFile&) = delete;
    GrowingFile& operator=(const GrowingFile&) = delete;

    /// Opens or creates the file, and locks it: a second program that runs beside this one gets false.
    bool open(const std::filesystem::path& path);
    void close();
    bool is_open() const { return file_ >= 0; }
    u64 size() const { return size_; }

    bool cut(u64 size);
    /// All of it or nothing, so that what follows can be found again.
    bool append(std::span<const u8> bytes);

  private:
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
