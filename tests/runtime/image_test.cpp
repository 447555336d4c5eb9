// Image files: what a sound one becomes in memory, and that no damaged one gets there.
#include "runtime/image.h"

#include <gtest/gtest.h>

#include <functional>
#include <random>

#include "runtime/sha1.h"
#include "support/kernel_test.h"
#include "support/test_image.h"

namespace {

using runtime::Image;
using runtime::ImageHeader;
using runtime::Section;

/// What is wrong with a file. Its bytes are copied to a block of their exact size, which the sanitizer watches.
std::string fault_of(const std::vector<u8>& bytes) {
    const std::vector<u8> exact(bytes.begin(), bytes.end());
    Image image;
    // An empty text means that no fault was found.
    return runtime::image_check(exact, image);
}

class ImageTest : public GuestTest {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        // Titles are loaded before there are threads, whose stacks have guarded pages.
        for (u32 page = 0; page < guest::ram_size; page += guest::page_size) {
            guest::memory_guard(page, false);
        }
    }
};

TEST_F(ImageTest, SectionsLieAtTheirAddresses) {
    TestImage file({0x40, 0xC3});
    *guest::host<u32>(0x21BB68) = 99;  // behind what the file has of the section

    Image image;
    // Asserted rather than expected, so that a refused file is not loaded below.
    ASSERT_EQ(runtime::image_check(file.bytes, image), "");
    EXPECT_EQ(image.entry_point, TestImage::code_address);
    EXPECT_EQ(image.import_table, TestImage::data_address);

    runtime::image_load(file.bytes);
    // The bytes 0x40, 0xC3 read as a little-endian 16-bit number give 0xC340.
    EXPECT_EQ(*guest::host<u16>(TestImage::code_address), 0xC340);
    EXPECT_EQ(*guest::host<u32>(0x1FA5B0), 0x80000000 + 291);
    EXPECT_EQ(runtime::image_header->sections[0].size, TestImage::section_size);
    // The 99 from above must be gone: the part of a section that the file does not hold is
    // cleared, not left as memory happened to be.
    EXPECT_EQ(*guest::host<u32>(0x21BB68), 0u);
    EXPECT_EQ(g_xbox_image_hi, TestImage::data_address + 0x30000);
}

TEST_F(ImageTest, SectionsAreFreshWhenTheyAreUsedAgain) {
    TestImage file({0x40, 0xC3});
    // Makes the loader itself count as the first user of the second section, which the unload
    // calls at the end depend on.
    file.section(1).flags |= Section::preload;
    runtime::image_load(file.bytes);
    const Ptr<Section> code = runtime::image_header->sections, data = code + 1;
    const Ptr<u16> first_code{TestImage::code_address};
    const auto load = [](Ptr<Section> section) { return call_kernel(327, section); };
    const auto unload = [](Ptr<Section> section) { return call_kernel(328, section); };

    EXPECT_EQ(load(code), kernel::STATUS_SUCCESS);
    *first_code = 7;
    // This raises the use count from 1 to 2 and must not copy the section again, or the 7 written
    // by its user would be lost.
    EXPECT_EQ(load(code), kernel::STATUS_SUCCESS);
    EXPECT_EQ(*first_code, 7) << "somebody uses it already";
    // Two loads need two unloads: the count goes from 2 to 0, and only then does the next load
    // bring back the file's bytes.
    unload(code), unload(code);
    EXPECT_EQ(load(code), kernel::STATUS_SUCCESS);
    EXPECT_EQ(*first_code, 0xC340);

    EXPECT_EQ(unload(data), kernel::STATUS_SUCCESS) << "the console has loaded it";
    // The one use that preloading gave was returned by the call before, so there is nothing left
    // to release.
    EXPECT_EQ(unload(data), kernel::STATUS_INVALID_PARAMETER);
    EXPECT_EQ(load(data + 1), kernel::STATUS_INVALID_PARAMETER);
}

TEST_F(ImageTest, DevelopersImagesHaveTheirOwnMasks) {
    TestImage file;
    // The two addresses are stored combined with a mask by exclusive or, so applying the same mask
    // again gives them back. The check has to accept this pair of masks besides the one that
    // TestImage uses by itself.
    file.header().entry_point = TestImage::code_address ^ 0x94859D4B;
    file.header().import_table = TestImage::data_address ^ 0xEFB1F152;
    EXPECT_EQ(fault_of(file.bytes), "");
}

TEST_F(ImageTest, DamagedFilesAreRefused) {
    // Each case damages one thing in an otherwise sound file, and the fault is a part of the
    // message expected for it. Offsets and sizes such as 0xFFFFFFFF and 0xFFFFF000 are near the
    // 32-bit limit, where adding offset and size in 32 bits would wrap to a small number and pass
    // a careless comparison.
    const struct {
        const char* fault;
        std::function<void(TestImage&)> damage;
    } cases[] = {
        {"missing", [](TestImage& file) { file.bytes.clear(); }},
        {"not a program", [](TestImage& file) { file.bytes[0] = 'x'; }},
        {"missing", [](TestImage& file) { file.bytes.resize(100); }},
        {"missing", [](TestImage& file) { file.bytes.resize(0x800); }},
        {"missing", [](TestImage& file) { file.bytes.pop_back(); }},
        {"missing", [](TestImage& file) { file.section(0).file_offset = 0xFFFFFFFF; }},
        {"missing", [](TestImage& file) { file.section(1).file_size = 0xFFFFF000; }},
        {"not the supported", [](TestImage& file) { file.header().base = 0x400000; }},
        {"headers", [](TestImage& file) { file.header().headers_size = 16; }},
        {"headers", [](TestImage& file) { file.header().headers_size = 0x1004; }},
        {"certificate", [](TestImage& file) { file.header().certificate.address = 0x10FFC; }},
        {"sections", [](TestImage& file) { file.header().section_count = 0x04924925; }},  // times 56: 56, as 32 bits
        {"sections", [](TestImage& file) { file.header().section_count = 0; }},
        {"sections", [](TestImage& file) { file.header().sections.address = 0xFFFFFFF0; }},
        {"does not fit", [](TestImage& file) { file.section(1).address = 0x3FFFFFF; }},
        {"does not fit", [](TestImage& file) { file.section(1).size = 0xFFFFFFFF; }},
        {"does not fit", [](TestImage& file) { file.section(0).address = 0x10800; }},
        {"name", [](TestImage& file) { file.section(0).name.address = 0x11000; }},
        {"name",
         [](TestImage& file) {
             // Fills the last byte of the headers and lets the name start right there, so the name
             // has no terminating zero before the headers end.
             file.bytes[0xFFF] = 'x';
             file.section(0).name.address = 0x10FFF;
         }},
        {"two sections", [](TestImage& file) { file.section(0).address = TestImage::data_address - 4; }},
        {"thread-local", [](TestImage& file) { file.header().thread_locals.address = 0x3000000; }},
        {"thread-local",
         [](TestImage& file) {
             // This address lies within the image, unlike the one in the case before, so it is the
             // record's second word that has to be found out of range.
             file.header().thread_locals.address = 0x1FA800;
             file.word(0x1FA804) = 0x7FFFFFFF;
         }},
        {"not the supported", [](TestImage& file) { file.header().entry_point ^= 0x100000; }},
        {"not the supported", [](TestImage& file) { file.section(0).flags = 0; }},
        {"not the supported", [](TestImage& file) { file.word(0x1FA4C4) = 0x80000000 + 278; }},
        {"not the supported", [](TestImage& file) { file.word(0x1FA5A0) = 0; }},
        {"not the supported", [](TestImage& file) { file.header().import_table ^= 0x80000000; }},
    };
    // Tells which case failed, since several cases expect the same text.
    int index = 0;
    for (const auto& [fault, damage] : cases) {
        TestImage file;
        damage(file);
        // If the damage goes unnoticed, fault_of gives an empty text, in which nothing is found,
        // and the case fails.
        EXPECT_NE(fault_of(file.bytes).find(fault), std::string::npos) << index << ": " << fault_of(file.bytes);
        ++index;
    }
}

TEST_F(ImageTest, ChangedSectionsAreNamed) {
    TestImage file;
    for (u32 i = 0; i < 2; ++i) {
        Section& section = file.section(i);
        runtime::Sha1 sha;
        // The digest covers the section's size in the file, as 4 bytes, before its contents; the
        // order matters for the result.
        sha.add({reinterpret_cast<const u8*>(&section.file_size), 4});
        sha.add({&file.bytes[section.file_offset], section.file_size});
        std::ranges::copy(sha.digest(), section.digest);
    }
    Image image;
    EXPECT_EQ(runtime::image_check(file.bytes, image), "");
    EXPECT_EQ(image.changed_section, "");
    file.bytes[file.section(0).file_offset + 100] ^= 1;
    // A changed section is reported beside the result and is not a fault: the file still passes.
    // The same Image is used again, so the check must set the name anew.
    EXPECT_EQ(runtime::image_check(file.bytes, image), "");
    EXPECT_EQ(image.changed_section, ".text");
}

TEST_F(ImageTest, ChangedHeadersAreRefused) {
    TestImage file;
    runtime::Sha1 sha;
    // The digest starts at base, behind the signature field, since a digest cannot cover the place
    // where it is stored itself.
    sha.add({&file.bytes[offsetof(ImageHeader, base)], TestImage::headers_size - offsetof(ImageHeader, base)});
    std::ranges::copy(sha.digest(), file.header().signature);
    EXPECT_EQ(fault_of(file.bytes), "");
    // Flips one bit under the digest without renewing it. The entry point is still acceptable by
    // itself, as the last check shows.
    file.header().entry_point ^= 1;
    EXPECT_NE(fault_of(file.bytes).find("headers do not match"), std::string::npos);
    // A digest fills only the first 20 bytes of the field. With its last byte set the field no
    // longer counts as a bare digest, so the header passes although the entry point is still
    // changed.
    file.header().signature[255] = 1;  // as one of the console's maker, which cannot be tested
    EXPECT_EQ(fault_of(file.bytes), "");
}

TEST_F(ImageTest, WhatPassesTheTestCanBeLoaded) {
    // The fixed seed gives the same files in every run, so a failure can be repeated.
    std::mt19937 random(1);
    int loaded = 0;
    for (int round = 0; round < 3000; ++round) {
        TestImage file;
        // Gives a number from 0 to count - 1; count must not be 0.
        const auto any = [&](u64 count) { return static_cast<u32>(random() % count); };
        // Changes 1 to 3 bytes in each file.
        for (u32 changes = 1 + any(3); changes > 0; --changes) {
            // mostly in the records, where it matters
            const u32 places[] = {any(sizeof(ImageHeader)), 0x400 + any(2 * sizeof(Section)), any(file.bytes.size())};
            // Prefers 0, 0xFF and 0x7F, which turn sizes and addresses into extreme values more
            // often than random bytes would.
            const u32 values[] = {0, 0xFF, 0x7F, any(256)};
            file.bytes[places[any(3)]] = static_cast<u8>(values[any(4)]);
        }
        // One file in eight is also cut to a random shorter length, which may be 0.
        if (any(8) == 0) {
            file.bytes.resize(any(file.bytes.size()));
        }
        const std::vector<u8> exact(file.bytes.begin(), file.bytes.end());
        Image image;
        // Nothing is compared after loading. The test is that no accepted file makes image_load
        // crash or reach outside the exact copy.
        if (runtime::image_check(exact, image).empty()) {
            runtime::image_load(exact);
            ++loaded;
        }
    }
    // Both limits keep the test meaningful: with too few files loaded the loader is hardly tried,
    // and with too many the damage is hardly noticed.
    EXPECT_GT(loaded, 500);
    EXPECT_LT(loaded, 2500);
}

TEST(Sha1, GivesTheKnownDigests) {
    const auto digest = [](std::string_view text) {
        runtime::Sha1 sha;
        sha.add({reinterpret_cast<const u8*>(text.data()), text.size()});
        const auto bytes = sha.digest();
        // Packs the first two and the last two of the 20 bytes into one number, enough to tell a
        // wrong digest.
        return u32{bytes[0]} << 24 | u32{bytes[1]} << 16 | u32{bytes[18]} << 8 | bytes[19];
    };
    EXPECT_EQ(digest("abc"), 0xA999D89Du);
    // This text has 56 bytes. With the padding byte and the 8 bytes of length it needs 65, one
    // more than a block of 64, so it tests the step to a second block.
    EXPECT_EQ(digest("abcdbcdecdefdefgefghfghighijhijkijkljklmklmnlmnomnopnopq"), 0x849870F1u);
}

}  // namespace
