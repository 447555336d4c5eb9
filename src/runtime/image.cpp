// Tests image files, which may hold anything, and copies them into guest memory.
#include "runtime/image.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "guest/dispatch.h"
#include "guest/memory.h"
#include "runtime/sha1.h"

namespace runtime {

namespace {

// The entry point and the import table are masked, apart for images sold and images of developers.
struct Masks {
    u32 entry_point;
    u32 import_table;
};
constexpr Masks masks[] = {{0xA8FC'57AB, 0x5B6D'40B6}, {0x9485'9D4B, 0xEFB1'F152}};

// The C++ functions know the title's code and data by their addresses. These imports prove an image to have them there.
struct KnownImport {
    u32 slot;
    u32 ordinal;
};
constexpr KnownImport known_imports[] = {
    {0x1FA4C0, 294},  // leaves a critical section
    {0x1FA4C4, 277},  // enters one
    {0x1FA5B0, 291},  // initialises one
};

constexpr char cut_off[] = "is damaged: a part is missing";
constexpr char other_layout[] = "is not the supported edition of the game, which is the European one";

std::vector<u8> loaded_file;

bool is_within(u32 address, u64 size, u32 begin, u32 end) {
    return address >= begin && address <= end && size <= end - address;
}

/// The image as its file has it, before anything of it is trusted.
struct File {
    std::span<const u8> bytes;
    std::span<const u8> headers;
    std::span<const Section> sections;

    const ImageHeader& header() const { return *reinterpret_cast<const ImageHeader*>(bytes.data()); }

    /// Records in the headers, by their guest address; null when they do not lie there.
    template <class T>
    const T* in_headers(u32 address, u64 count = 1) const {
        const u32 end = image_base + static_cast<u32>(headers.size());
        return is_within(address, count * sizeof(T), image_base, end)
                   ? reinterpret_cast<const T*>(headers.data() + (address - image_base))
                   : nullptr;
    }

    bool has_text(u32 address) const {
        const char* text = in_headers<char>(address);
        return text && std::memchr(text, 0, headers.size() - (address - image_base));
    }

    const Section* section_of(u32 address, u32 size) const {
        const auto found = std::find_if(sections.begin(), sections.end(), [&](const Section& section) {
            return is_within(address, size, section.address, section.address + section.size);
        });
        return found == sections.end() ? nullptr : &*found;
    }

    /// A word of the image as it will be in memory.
    u32 word(u32 address) const {
        const Section* section = section_of(address, 4);
        u32 value = 0;
        if (section && address - section->address + 4 <= section->file_size) {
            std::memcpy(&value, bytes.data() + section->file_offset + (address - section->address), 4);
        }
        return value;
    }
};

const char* check_headers(File& file) {
    if (file.bytes.size() >= 4 && std::memcmp(file.bytes.data(), "XBEH", 4) != 0) {
        return "is not a program of the console";
    }
    if (file.bytes.size() < sizeof(ImageHeader) || file.header().headers_size > file.bytes.size()) {
        return cut_off;
    }
    const ImageHeader& header = file.header();
    if (header.base != image_base) {
        return other_layout;
    }
    if (header.headers_size < sizeof(ImageHeader) || header.headers_size > title_code_begin - image_base) {
        return "is damaged: its headers have no sound size";
    }
    file.headers = file.bytes.first(header.headers_size);
    if (header.certificate && !file.in_headers<Certificate>(header.certificate.address)) {
        return "is damaged: its certificate lies outside its headers";
    }
    const Section* sections = file.in_headers<Section>(header.sections.address, header.section_count);
    if (!sections || header.section_count == 0) {
        return "is damaged: its list of sections lies outside its headers";
    }
    file.sections = {sections, header.section_count};
    return nullptr;
}

/// The console's maker signs headers with a key that nobody else has. An image of our own has a digest in the place of
/// the signature, and zeros behind it.
const char* check_header_digest(const File& file) {
    const std::span<const u8> signature(file.header().signature);
    constexpr std::size_t digest_size = 20;
    const auto is_zero = [](u8 byte) { return byte == 0; };
    if (std::ranges::all_of(signature.first(digest_size), is_zero) ||
        !std::ranges::all_of(signature.subspan(digest_size), is_zero)) {
        return nullptr;
    }
    Sha1 sha;
    sha.add(file.headers.subspan(offsetof(ImageHeader, base)));
    return std::ranges::equal(sha.digest(), signature.first(digest_size))
               ? nullptr
               : "is damaged: its headers do not match their digest";
}

const char* check_sections(const File& file) {
    for (const Section& section : file.sections) {
        if (!is_within(section.address, section.size, title_code_begin, guest::ram_size)) {
            return "is damaged: a section does not fit into the console's memory";
        }
        if (section.file_offset > file.bytes.size() || section.file_size > file.bytes.size() - section.file_offset) {
            return cut_off;
        }
        if (section.name && !file.has_text(section.name.address)) {
            return "is damaged: a section has no sound name";
        }
    }
    std::vector<const Section*> in_order;
    for (const Section& section : file.sections) {
        in_order.push_back(&section);
    }
    std::sort(in_order.begin(), in_order.end(), [](auto a, auto b) { return a->address < b->address; });
    const auto overlap = [](const Section* a, const Section* b) { return a->address + a->size > b->address; };
    if (std::adjacent_find(in_order.begin(), in_order.end(), overlap) != in_order.end()) {
        return "is damaged: two sections lie at one address";
    }
    return nullptr;
}

/// A digest of zeros comes from a tool that does not make them, and matches everything.
bool matches_digest(const File& file, const Section& section) {
    if (std::ranges::all_of(section.digest, [](u8 byte) { return byte == 0; })) {
        return true;
    }
    Sha1 sha;
    sha.add({reinterpret_cast<const u8*>(&section.file_size), sizeof(section.file_size)});
    sha.add(file.bytes.subspan(section.file_offset, section.file_size));
    return std::ranges::equal(sha.digest(), section.digest);
}

/// A changed section is no reason to refuse the file: people translate and repair their games.
std::string find_changed_section(const File& file) {
    const auto changed =
        std::ranges::find_if_not(file.sections, [&](const Section& s) { return matches_digest(file, s); });
    if (changed == file.sections.end()) {
        return "";
    }
    return changed->name ? file.in_headers<char>(changed->name.address) : "without a name";
}

const char* check_thread_locals(const File& file) {
    const u32 address = file.header().thread_locals.address;
    if (!address) {
        return nullptr;
    }
    ThreadLocals locals{};
    u32* const words = reinterpret_cast<u32*>(&locals);
    for (u32 i = 0; i < sizeof(locals) / 4; ++i) {
        words[i] = file.word(address + 4 * i);
    }
    const bool has_values = locals.begin != locals.end;
    if (!file.section_of(address, sizeof(locals)) || locals.end < locals.begin ||
        (has_values && !file.section_of(locals.begin, locals.end - locals.begin)) ||
        (locals.index && !file.section_of(locals.index.address, 4)) || locals.zero_size > guest::ram_size / 64) {
        return "is damaged: its thread-local variables lie outside its sections";
    }
    return nullptr;
}

/// Whether code can begin at an address: in an executable section within the title's code.
bool is_code(const File& file, u32 address) {
    const Section* section = file.section_of(address, 1);
    return section && section->flags & Section::executable && is_within(address, 1, title_code_begin, title_code_end);
}

bool is_import(u32 word) {
    return (word ^ import_flag) - 1 < guest::kernel_slot_count;
}

bool has_known_imports(const File& file, u32 import_table) {
    u32 end = import_table;
    while (is_import(file.word(end)) && (end - import_table) / 4 < guest::kernel_slot_count) {
        end += 4;
    }
    return file.word(end) == 0 &&
           std::all_of(std::begin(known_imports), std::end(known_imports), [&](KnownImport known) {
               return is_within(known.slot, 4, import_table, end) &&
                      file.word(known.slot) == import_flag + known.ordinal;
           });
}

/// Finds the masks of the image: with the right ones, the title's code and imports are where they belong.
const char* check_layout(const File& file, Image& image) {
    for (const Masks& mask : masks) {
        image.entry_point = file.header().entry_point ^ mask.entry_point;
        image.import_table = file.header().import_table ^ mask.import_table;
        if (is_code(file, image.entry_point) && has_known_imports(file, image.import_table)) {
            return nullptr;
        }
    }
    return other_layout;
}

}  // namespace

std::string image_check(std::span<const u8> bytes, Image& image) {
    File file{bytes, {}, {}};
    const char* fault = check_headers(file);
    for (const auto check : {check_header_digest, check_sections, check_thread_locals}) {
        fault = fault ? fault : check(file);
    }
    fault = fault ? fault : check_layout(file, image);
    if (fault) {
        return fault;
    }
    image.changed_section = find_changed_section(file);
    return "";
}

void image_load(std::vector<u8> file) {
    loaded_file = std::move(file);
    const ImageHeader& header = *reinterpret_cast<const ImageHeader*>(loaded_file.data());
    std::memcpy(image_header.get(), loaded_file.data(), header.headers_size);

    g_xbox_image_lo = image_base;
    g_xbox_image_hi = image_base + header.headers_size;
    for (u32 i = 0; i < header.section_count; ++i) {
        image_load_section(i);
        Section& section = image_header->sections[i];
        section.use_count = (section.flags & Section::preload) != 0;
        g_xbox_image_hi = std::max(g_xbox_image_hi, section.address + section.size);
    }
    g_xbox_code_lo = title_code_begin;
    g_xbox_code_hi = title_code_end;
}

void image_load_section(u32 index) {
    const File file{loaded_file, loaded_file, {}};
    const Section& section = *file.in_headers<Section>(file.header().sections.address + index * sizeof(Section));
    const u32 size = std::min(section.size, section.file_size);
    std::memcpy(guest::host(section.address), loaded_file.data() + section.file_offset, size);
    std::memset(guest::host(section.address + size), 0, section.size - size);
}

}  // namespace runtime
