// What it costs to make a texture's picture, with all its smaller copies, from a file.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "kernel/volumes.h"
#include "start_title.h"
#include "title/drawing/bmp_decoder.h"
#include "title/drawing/texture_preparation.h"
#include "title/drawing/tga_decoder.h"

using namespace title;

namespace {

constexpr u32 side = 512;

// Appends each number as it lies in memory, without padding, so the argument's type sets the width
// of the field: u16{1} takes two bytes, a plain 0 four.
template <class... Numbers>
std::string bytes(Numbers... numbers) {
    std::string result;
    (result.append(reinterpret_cast<const char*>(&numbers), sizeof(numbers)), ...);
    return result;
}

std::string tga(u8 type, u8 bits, u32 size) {
    return bytes(u16{0}, type, u32{0}, u8{0}, u32{0}, u16{side}, u16{side}, bits, u8{0}) + std::string(size, '\x83');
}

void decode(benchmark::State& state, const std::string& file, Ptr<ImageRecord> (*decoder)(Ptr<char> name)) {
    start_title();
    const auto folder = std::filesystem::temp_directory_path() / "velkin-bench";
    std::filesystem::create_directories(folder);
    kernel::set_volume_folders(folder, folder);
    // The temporary stream closes at the end of the statement, so the file is whole before the
    // first decode.
    std::ofstream(folder / "picture", std::ios::binary) << file;
    *tga_gamma = 1;
    const GuestText name("picture");
    for (auto _ : state) {
        const Ptr<ImageRecord> image = decoder(name);
        if (!image) {
            state.SkipWithError("the picture does not decode");
            break;
        }
        image_record_prepare(image);
        image_record_destroy(image);
    }
    std::filesystem::remove_all(folder);
}

void TgaOf512x512(benchmark::State& state) {
    decode(state, tga(2, 32, 4 * side * side), tga_decode);
}
BENCHMARK(TgaOf512x512)->Unit(benchmark::kMillisecond);

void EncodedTgaOf512x512(benchmark::State& state) {
    // In 0x83 the top bit marks a run and the low bits, 3, mean four pixels. With three colour
    // bytes a packet is four bytes long, so the next one starts on 0x83 again.
    decode(state, tga(10, 24, 4 * side * side), tga_decode);  // packets of four equal pixels
}
BENCHMARK(EncodedTgaOf512x512)->Unit(benchmark::kMillisecond);

void BmpOf512x512(benchmark::State& state) {
    // 30 bytes of fields and 24 zeros make the 54 that the header gives as the start of the
    // pixels. Rows of 3 * 512 bytes divide by 4 and need no padding.
    const std::string header = "BM" + bytes(0, 0, 54, 40, side, side, u16{1}, u16{24}) + std::string(24, '\0');
    decode(state, header + std::string(3 * side * side, 'x'), bmp_decode);
}
BENCHMARK(BmpOf512x512)->Unit(benchmark::kMillisecond);

}  // namespace
