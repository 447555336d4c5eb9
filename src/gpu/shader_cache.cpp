// Keeps both files in memory with an index over their entries.
#include "gpu/shader_cache.h"

#include <cstdio>
#include <cstring>
#include <mutex>
#include <unordered_map>

#include "gpu/cache_file.h"
#include "gpu/hash.h"

namespace gpu::cache {
namespace {

constexpr u64 check_seed = 0x1465'0FB0'739D'0383;

struct FileHead {
    char magic[4] = {'K', 'D', 'S', 'H'};
    u32 version = 1;
    bool operator==(const FileHead&) const = default;
};

struct EntryHead {
    u64 key, source_hash;
    u32 size;
    u32 check;
};

struct Entry {
    u64 source_hash;
    u64 offset;  // of the code in the image
    u32 size;
    bool from_base;
};

struct Shaders {
    std::mutex lock;
    std::vector<u8> image;  // shaders.bin as it was at the start, then base_shaders.bin
    std::unordered_map<u64, Entry> index;
    GrowingFile file{"shader cache"};
};

// Never destroyed: other threads may still build shaders when the program ends.
Shaders& shaders = *new Shaders;

u64 index_entries(u64 start, bool from_base);
void open_own(const std::filesystem::path& path);
void open_base(const std::filesystem::path& path);

u32 check_of(const void* code, u64 size) {
    return static_cast<u32>(hash_of(code, size, check_seed));
}

}  // namespace

void open_shaders(const std::filesystem::path& folder) {
    const std::scoped_lock guard(shaders.lock);
    shaders.image.clear();
    shaders.index.clear();
    std::error_code error;  // a missing folder shows when the files are opened
    std::filesystem::create_directories(folder, error);
    open_own(folder / "shaders.bin");
    open_base(folder / "base_shaders.bin");
}

void close_shaders() {
    const std::scoped_lock guard(shaders.lock);
    shaders.file.close();
}

std::vector<u32> find_shader(u64 key, u64 source_hash, bool* from_base) {
    const std::scoped_lock guard(shaders.lock);
    const auto found = shaders.index.find(key);
    if (found == shaders.index.end() || found->second.source_hash != source_hash) {
        return {};
    }
    const Entry& entry = found->second;
    std::vector<u32> code(entry.size / sizeof(u32));
    std::memcpy(code.data(), shaders.image.data() + entry.offset, code.size() * sizeof(u32));
    if (from_base) {
        *from_base = entry.from_base;
    }
    return code;
}

void add_shader(u64 key, u64 source_hash, std::span<const u32> code) {
    if (code.empty()) {
        return;
    }
    const u32 size = static_cast<u32>(code.size_bytes());
    const EntryHead head{key, source_hash, size, check_of(code.data(), size)};
    std::vector<u8> entry(sizeof(head) + size);
    std::memcpy(entry.data(), &head, sizeof(head));
    std::memcpy(entry.data() + sizeof(head), code.data(), size);

    const std::scoped_lock guard(shaders.lock);
    shaders.file.append(entry);
}

namespace {

void open_own(const std::filesystem::path& path) {
    shaders.image = shaders.file.open(path);
    const u64 kept = index_entries(0, false);
    shaders.image.resize(kept);
    shaders.file.keep(kept, bytes_of(FileHead{}));
    std::fprintf(stderr, "[KDLX] shader cache: %zu shaders, %.1f MB\n", shaders.index.size(), kept / 1048576.0);
}

void open_base(const std::filesystem::path& path) {
    const std::optional<std::vector<u8>> content = read_all(path);
    if (!content || content->size() > GrowingFile::largest) {
        return;
    }
    const u64 start = shaders.image.size(), own = shaders.index.size();
    shaders.image.insert(shaders.image.end(), content->begin(), content->end());
    index_entries(start, true);
    std::fprintf(stderr, "[KDLX] shader cache: %zu more from %s\n", shaders.index.size() - own,
                 path.filename().c_str());
}

/// Indexes the file that begins at `start` and reaches to the end of the image. Returns where its first damage is: the
/// start when it is no file of ours, the end when it is whole.
u64 index_entries(u64 start, bool from_base) {
    const std::vector<u8>& image = shaders.image;
    if (image.size() - start < sizeof(FileHead) || read_record<FileHead>(image, start) != FileHead{}) {
        return start;
    }
    u64 position = start + sizeof(FileHead);
    while (image.size() - position >= sizeof(EntryHead)) {
        const EntryHead head = read_record<EntryHead>(image, position);
        const u64 code = position + sizeof(EntryHead);
        if (head.size > image.size() - code || check_of(image.data() + code, head.size) != head.check) {
            break;
        }
        const Entry entry{head.source_hash, code, head.size, from_base};
        if (from_base) {
            shaders.index.try_emplace(head.key, entry);
        } else {
            shaders.index.insert_or_assign(head.key, entry);  // the latest of a key holds
        }
        position = code + head.size;
    }
    return position;
}

}  // namespace
}  // namespace gpu::cache
