// Loads the sample title once, and gives each test its memory as it was then.
#include "support/title_test.h"

#include <cstring>
#include <fstream>
#include <iterator>
#include <vector>

#include "guest/processor.h"
#include "kernel/exports.h"

namespace {

constexpr u32 image_begin = 0x10000;
constexpr u32 import_table = 0x1FA4C0;

// What title code can write to: the data of the image, some of which lies between the code, and the stack.
constexpr u32 data_begin = 0x1A0000;
constexpr u32 data_end = 0x3B0000;
constexpr u32 stack_size = 64 << 10;

std::vector<u8> load_title() {
    std::ifstream file(SAMPLE_TITLE, std::ios::binary);
    const std::vector<char> image(std::istreambuf_iterator<char>(file), {});
    if (image.empty()) {
        ADD_FAILURE() << "cannot read " SAMPLE_TITLE;
    }
    std::memset(guest::host(image_begin), 0, data_end - image_begin);
    std::memcpy(guest::host(image_begin), image.data(), image.size());
    kernel::link_imports(import_table);
    guest::code_loaded();
    return {guest::host(data_begin), guest::host(data_end)};
}

}  // namespace

void TitleTest::SetUp() {
    GuestTest::SetUp();
    static const std::vector<u8> data = load_title();
    std::memcpy(guest::host(data_begin), data.data(), data.size());
    std::memset(guest::host(stack_top - stack_size), 0, stack_size);
}
