// BMP files of 24 bits, which everything can show.
#include "gpu/picture_file.h"

#include <cstdio>
#include <cstring>
#include <vector>

namespace gpu {

// Turns four-byte pixels into a BMP with a head of 54 bytes and rows from the lowest up. The bytes
// go to a draft beside the target, which is renamed over it once writing and closing have
// succeeded. After a failure the draft is removed.
bool picture_file_write(const std::string& path, const Picture& picture) {
    // Rows are padded to a multiple of four bytes: 5 pixels take 15, stored as 16.
    const u32 row_size = (picture.width * 3 + 3) & ~3u;
    struct __attribute__((packed)) Head {
        char magic[2] = {'B', 'M'};
        u32 file_size, unused = 0, start = sizeof(Head);
        u32 information_size = 40;
        u32 width, height;  // the last row comes first
        u16 planes = 1, bits = 24;
        u32 compression = 0, size;
        u32 unused_more[4] = {};
    };
    static_assert(sizeof(Head) == 54);
    const u32 size = row_size * picture.height;
    const Head head{.file_size = sizeof(Head) + size, .width = picture.width, .height = picture.height, .size = size};

    const std::string draft = path + ".new";  // who looks at the file sees whole pictures
    std::FILE* const file = std::fopen(draft.c_str(), "wb");
    if (!file) {
        return false;
    }
    bool written = std::fwrite(&head, sizeof(head), 1, file) == 1;
    std::vector<u8> row(row_size);
    for (u32 y = picture.height; y-- > 0;) {
        const u8* const from = static_cast<const u8*>(picture.pixels) + u64{y} * picture.pitch;
        for (u32 x = 0; x < picture.width; ++x) {
            // In little-endian memory the word lies as B, G, R, A, and BMP wants the first three.
            std::memcpy(&row[x * 3], &from[x * 4], 3);
        }
        written &= std::fwrite(row.data(), row.size(), 1, file) == 1;
    }
    // Closing flushes the buffer, so a full disk may show only here.
    written &= std::fclose(file) == 0;
    if (!written || std::rename(draft.c_str(), path.c_str()) != 0) {
        std::remove(draft.c_str());
        return false;
    }
    return true;
}

}  // namespace gpu
