// The title's executable image: what its file holds, and how it comes into guest memory.
//
// The headers stay in guest memory at image_base, where the title and the kernel read them:
//   image_header->certificate->title_id
#pragma once

#include <span>
#include <string>
#include <vector>

#include "guest/pointer.h"
#include "guest/types.h"

namespace runtime {

inline constexpr u32 image_base = 0x10000;

/// Marks an ordinal of the kernel in an import table that has not been linked yet.
inline constexpr u32 import_flag = 0x8000'0000;

struct Certificate {
    u32 size;
    u32 time;  // seconds since 1970
    u32 title_id;
    char16_t title_name[40];
    u32 other_title_ids[16];
    u32 media;        // bits: what it may be played from
    u32 region;       // bits: where it was sold
    u32 age_ratings;  // by region
    u32 disc;
    u32 version;
    u8 network_key[16];
    u8 signature_key[16];  // of its saves
    u8 other_signature_keys[16][16];
};
static_assert(sizeof(Certificate) == 0x1D0);

struct Section {
    static constexpr u32 writable = 1, preload = 2, executable = 4;

    u32 flags;
    u32 address;
    u32 size;
    u32 file_offset;
    u32 file_size;  // what follows it in memory is zero
    Ptr<const char> name;
    u32 use_count;
    Ptr<u16> first_page_use_count;
    Ptr<u16> last_page_use_count;
    u8 digest[20];  // SHA-1 of the size in the file, as a word, and of the bytes
};
static_assert(sizeof(Section) == 56);

/// What a new thread finds in its own copy of the thread-local variables.
struct ThreadLocals {
    u32 begin;  // of their first values
    u32 end;
    Ptr<u32> index;
    u32 callbacks;
    u32 zero_size;  // further bytes behind the first values
    u32 flags;
};
static_assert(sizeof(ThreadLocals) == 24);

struct ImageHeader {
    char magic[4];
    u8 signature[256];
    u32 base;
    u32 headers_size;  // all headers, which begin the file and the image
    u32 image_size;
    u32 header_size;  // this record
    u32 time;
    Ptr<Certificate> certificate;
    u32 section_count;
    Ptr<Section> sections;
    u32 flags;
    u32 entry_point;  // masked, see image_check
    Ptr<ThreadLocals> thread_locals;
    u32 stack_size;
    u32 heap_reserve;
    u32 heap_commit;
    u32 linked_base;
    u32 linked_size;
    u32 linked_checksum;
    u32 linked_time;
    Ptr<const char> path;
    Ptr<const char> name;
    Ptr<const char16_t> wide_name;
    u32 import_table;  // masked too
    u32 other_imports;
    u32 library_count;
    u32 libraries;
    u32 kernel_library;
    u32 system_library;
    u32 logo;
    u32 logo_size;
};
static_assert(sizeof(ImageHeader) == 0x178);

inline constexpr Ptr<ImageHeader> image_header{image_base};

/// Where the title begins, and where it finds the kernel.
struct Image {
    u32 entry_point;
    u32 import_table;             // words import_flag + ordinal, and a 0 behind them
    std::string changed_section;  // the first that is not as its maker left it; empty: none
};

/// Tests a whole image file: each length and offset, and the layout that this program plays.
/// Returns what is wrong, to follow "it ", or an empty text.
std::string image_check(std::span<const u8> file, Image& image);

/// Copies a file that passed the test into guest memory. It is kept, since titles load sections again.
void image_load(std::vector<u8> file);

/// Makes a section in guest memory what the file has for it.
void image_load_section(u32 index);

}  // namespace runtime
