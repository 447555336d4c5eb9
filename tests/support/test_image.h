// A small title image, made in memory: code at its entry point, and the imports that every title has.
#pragma once

#include <cstring>
#include <vector>

#include "runtime/image.h"

// Builds an image of three parts in bytes: the headers, a code section at 0x1000 and a data
// section at 0x2000. The constructor fills them in, and header, section and word return references
// into the same bytes, so a test can change a field before it loads the image.
struct TestImage {
    static constexpr u32 code_address = 0x1EC000;
    static constexpr u32 data_address = 0x1FA4C0;
    static constexpr u32 headers_size = 0x1000;
    static constexpr u32 section_size = 0x1000;

    std::vector<u8> bytes = std::vector<u8>(headers_size + 2 * section_size);

    explicit TestImage(std::initializer_list<int> code = {0xC3}) {
        header() = {};
        std::memcpy(header().magic, "XBEH", 4);
        header().base = runtime::image_base;
        header().headers_size = headers_size;
        header().header_size = sizeof(runtime::ImageHeader);
        header().certificate = Ptr<runtime::Certificate>{runtime::image_base + 0x200};
        header().section_count = 2;
        // This offset has to agree with the one that section() uses.
        header().sections = Ptr<runtime::Section>{runtime::image_base + 0x400};
        header().entry_point = code_address ^ 0xA8FC57AB;
        header().import_table = data_address ^ 0x5B6D40B6;
        std::strcpy(reinterpret_cast<char*>(&bytes[0x600]), ".text");
        section(0) = {runtime::Section::executable, code_address, section_size, headers_size, section_size};
        section(0).name = Ptr<const char>{runtime::image_base + 0x600};
        // Takes 0x30000 bytes in memory but only section_size in the file.
        section(1) = {runtime::Section::writable, data_address, 0x30000, headers_size + section_size, section_size};

        u8* out = &bytes[headers_size];
        for (const int byte : code) {
            *out++ = static_cast<u8>(byte);
        }
        // Fills 61 words with import 1; the three below then replace some of them, so the loop has
        // to come first.
        for (u32 address = data_address; address <= 0x1FA5B0; address += 4) {
            word(address) = 0x80000000 + 1;
        }
        word(0x1FA4C0) = 0x80000000 + 294;
        word(0x1FA4C4) = 0x80000000 + 277;
        word(0x1FA5B0) = 0x80000000 + 291;
    }

    runtime::ImageHeader& header() { return *reinterpret_cast<runtime::ImageHeader*>(bytes.data()); }
    runtime::Section& section(u32 index) { return reinterpret_cast<runtime::Section*>(&bytes[0x400])[index]; }
    u32& word(u32 address) {
        // Address 0x1FA4C4, for example, is at offset 0x2004.
        return *reinterpret_cast<u32*>(&bytes[headers_size + section_size + address - data_address]);
    }
};
