// Loads the sample title once, and gives each test its memory as it was then.
#include "support/title_test.h"

#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <vector>

#include "guest/processor.h"
#include "kernel/exports.h"
#include "runtime/image.h"

namespace {

// What title code and tests can write to: the image, which has tables also between the code, and the stack.
constexpr u32 data_begin = runtime::image_base;
constexpr u32 data_end = 0x3B0000;
constexpr u32 used_stack_size = 64 << 10;

/// Returns the title's data as it is at the start.
std::vector<u8> load_title() {
    std::ifstream stream(SAMPLE_TITLE, std::ios::binary);
    const std::vector<char> text(std::istreambuf_iterator<char>(stream), {});
    const std::vector<u8> file(text.begin(), text.end());
    runtime::Image image{};
    if (const std::string fault = runtime::image_check(file, image); !fault.empty()) {
        ADD_FAILURE() << SAMPLE_TITLE << " " << fault;
        return {};
    }
    std::memset(guest::host(runtime::image_base), 0, data_end - runtime::image_base);
    runtime::image_load(file);
    kernel::link_imports(image.import_table);
    guest::code_loaded();
    return {guest::host(data_begin), guest::host(data_end)};
}

}  // namespace

void TitleTest::SetUp() {
    GuestTest::SetUp();
    static const std::vector<u8> data = load_title();
    std::memcpy(guest::host(data_begin), data.data(), data.size());
    std::memset(guest::host(stack_top - used_stack_size), 0, used_stack_size);
    guest::choose_substitutes();  // where the last test had others stand in
}

std::string TitleTest::read_sample(const std::string& name) {
    const auto game = std::filesystem::path(SAMPLE_TITLE).parent_path();
    std::ifstream file(game.parent_path() / "archive" / name, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}
