// What it costs to follow the commands of a frame. The time of the processor is that of the chip's own thread, without
// those that help it and without the graphics card.
#include <benchmark/benchmark.h>

#include <bit>
#include <cstring>
#include <memory>

#include "kernel/memory.h"
#include "nv2a/chip/gpu_renderer.h"
#include "nv2a/chip/push_buffer_walker.h"
#include "nv2a/texture_formats.h"

namespace nv2a {
namespace {

/// A million words: states, constants and vertices, but nothing that is drawn. It must take less than 10 ms.
void walk_command_words(benchmark::State& state) {
    constexpr u32 word_count = 1'000'000;
    guest::memory_create();
    const Ptr<void> memory = kernel::MmAllocateContiguousMemoryEx(word_count * 4, 0, ~0u, guest::page_size, 4);
    u32* const words = guest::host<u32>(memory.address);
    u32 count = 0;
    const auto put = [&](Method method, u32 parameters) {
        // A command's header holds the method in its low bits and the number of parameters from
        // bit 18 on, so 4 parameters add 0x100000.
        words[count++] = static_cast<u32>(method) | parameters << 18;
        // Skips the parameters without writing them; the walker reads whatever the memory holds
        // there.
        count += parameters;
    };
    // One round takes 142 words, 8 headers and 134 parameters. A round that starts below the limit
    // therefore ends inside the buffer; a longer round needs a wider margin than 200.
    while (count < word_count - 200) {
        put(Method::blend_source, 4);
        put(Method::depth_test_enable, 1);
        put(Method::texture_offset, 8);
        put(Method::combiner_colour_inputs, 8);
        put(Method::program_constants_load, 1);
        put(Method::program_constants, 32);
        put(Method::immediate_floats_4, 64);
        put(Method::array_offsets, 16);
    }
    // The walker is given physical addresses, which are the guest address modulo the size of the
    // RAM.
    const u32 begin = memory.address % guest::ram_size;
    const auto chip = std::make_unique<GraphicsChip>();
    for (auto _ : state) {
        // New for each pass, so that every walk starts at the first word again. The chip and its
        // state are kept.
        PushBuffer buffer{.get = begin};
        DmaRegisters registers{.put = begin + count * 4, .get = begin};
        push_buffer_walk(buffer, *chip, registers);
    }
    state.SetItemsProcessed(state.iterations() * count);
    kernel::MmFreeContiguousMemory(memory);
}
BENCHMARK(walk_command_words)->Unit(benchmark::kMillisecond);

constexpr u32 width = 640, height = 480;
// 4 layers of 50 by 50 squares with two triangles each make 20,000; spread over 200 draws, that is
// 100 triangles a draw.
constexpr u32 layers = 4, columns = 50, rows = 50, draws = 200;

/// A scene of 20,000 textured triangles: hills behind hills, which a vertex program places. By the card it must take
/// less than 3 ms of the processor.
class SceneCommands {
  public:
    // Records the whole frame once; run can then play it as often as needed, since the commands
    // set all the states of the scene anew.
    SceneCommands() {
        guest::memory_create();
        memory_ = kernel::MmAllocateContiguousMemoryEx(size, 0, ~0u, guest::page_size, 4).address;
        put_frame();
        for (u32 number = 0; number < draws; ++number) {
            put_draw(number);
        }
        put(Method::flip, {0});
    }
    ~SceneCommands() { kernel::MmFreeContiguousMemory(Ptr<void>{memory_}); }

    void run(GraphicsChip& chip) const {
        PushBuffer buffer{.get = physical(0)};
        DmaRegisters registers{.put = physical(end_), .get = physical(0)};
        push_buffer_walk(buffer, chip, registers);
    }

  private:
    static constexpr u32 size = 8 << 20;
    // Offsets in the one block, whose start is left to the commands. They take about 260 KB, well
    // below the hills at 3 MB. The picture's 1,228,800 bytes end before the depth, and the depth
    // before the texels; nothing checks this, so larger sizes need new offsets.
    static constexpr u32 pixels = 4 << 20, depth = 5'500'000 / 64 * 64, texels = 7 << 20, hills = 3 << 20;

    u32 physical(u32 offset) const { return (memory_ + offset) % guest::ram_size; }
    u32& word(u32 offset) { return *guest::host<u32>(memory_ + offset); }
    void put_word(u32 value) {
        word(end_) = value;
        end_ += 4;
    }
    // Takes the count in the header from the list itself, so the two cannot disagree.
    void put(Method method, std::initializer_list<u32> words) {
        put_word(static_cast<u32>(method) | static_cast<u32>(words.size()) << 18);
        for (const u32 value : words) {
            put_word(value);
        }
    }

    /// Each number of the position is the place times a row of the matrix; colour and texture coordinates stay.
    void put_program() {
        constexpr u32 dot = 7 << 21, move = 1 << 21, unchanged = 0x1B;
        constexpr u32 input_and_constant = 2 << 26 | unchanged << 17 | 3 << 11, output = 1 << 11, is_last = 1;
        put(Method::program_load, {0, 0});
        for (u32 row = 0; row < 4; ++row) {
            // Each instruction multiplies the position by one constant row and writes one
            // component: the mask 8 >> row is 8, 4, 2, 1 for x, y, z, w.
            put(Method::program_words, {0, dot | row << 13 | unchanged, input_and_constant, (8 >> row) << 12 | output});
        }
        // Attributes 3 and 9, colour and texture coordinates, go to the outputs of the same
        // number. The last instruction must carry the end mark, so 9 has to stay last in the list.
        for (const u32 attribute : {3, 9}) {
            put(Method::program_words, {0, move | attribute << 9 | unchanged, input_and_constant,
                                        15 << 12 | output | attribute << 3 | (attribute == 9 ? is_last : 0)});
        }
        put(Method::vertex_mode, {2});
    }

    void put_frame() {
        put(Method::clip_x,
            {width << 16, height << 16, 0x128, width * 4 << 16 | width * 4, physical(pixels), physical(depth)});
        put(Method::clear_depth_stencil, {0xFFFF'FF00, 0, 0xF3});
        put_program();
        put(Method::depth_test_enable, {1});
        put(Method::depth_function, {0x203, 0x0101'0101, 1});
        // The texture's sides are given as powers of two: 2 to the 8th is 256.
        constexpr u32 side_of_256 = 8;
        put(Method::texture_offset,
            {physical(texels), side_of_256 << 24 | side_of_256 << 20 | 1 << 16 | format_a8r8g8b8 << 8, 0x10101});
        put(Method::texture_filter, {0x0202'0000});
        // The registers of the arrays follow each other every 4 bytes, so attribute 9 is 36 beyond
        // the first. Offset and format of an attribute belong together.
        const auto array = [this](u32 attribute, u32 offset, u32 type, u32 components) {
            put(Method{static_cast<u16>(static_cast<u32>(Method::array_offsets) + 4 * attribute)},
                {physical(hills + offset)});
            put(Method{static_cast<u16>(static_cast<u32>(Method::array_formats) + 4 * attribute)},
                {24 << 8 | components << 4 | type});
        };
        // A vertex has 24 bytes: three floats of position at 0, four bytes of colour at 12, two
        // floats of texture coordinates at 16.
        array(0, 0, 2, 3);
        array(3, 12, 0, 4);
        array(9, 16, 2, 2);
        // 50 by 50 squares need 51 by 51 corners. Corner 52 is the second of the second row, with
        // x and y both 1/50.
        for (u32 i = 0; i < (columns + 1) * (rows + 1); ++i) {
            const f32 x = static_cast<f32>(i % (columns + 1)) / columns, y = static_cast<f32>(i / (columns + 1)) / rows;
            // The fourth number only keeps the place of the colour, which is written over it
            // afterwards; the copy must therefore come first.
            const f32 numbers[] = {x, y, 0.5f, 0, x * 8, y * 8};
            std::memcpy(&word(hills + 24 * i), numbers, sizeof(numbers));
            word(hills + 24 * i + 12) = 0xFFC0'D0E0;
        }
    }

    /// A row of hills, after the matrix and some states that titles set for each object.
    void put_draw(u32 number) {
        // Falls from 800,000 for draw 0 to 601,000 for draw 199, so every later draw lies nearer
        // than those before it.
        const f32 deeper = static_cast<f32>(layers * draws - number) * 1000;
        const auto bits = [](f32 value) { return std::bit_cast<u32>(value); };
        put(Method::program_constants_load, {0});
        // A diagonal matrix, row by row: it stretches x and y from 0..1 to the picture's size,
        // scales the depth, and makes w 2.
        put(Method::program_constants,
            {bits(width), 0, 0, 0, 0, bits(height), 0, 0, 0, 0, bits(deeper), 0, 0, 0, 0, bits(2)});
        put(Method::blend_source, {1, 0});
        put(Method::begin_end, {5});
        // squares is 50, exactly one row of the grid. The row repeats every 50 draws, which gives
        // the four layers.
        const u32 row = number % rows, squares = layers * columns * rows / draws;
        for (u32 i = 0; i < squares; ++i) {
            // a is the square's corner in this row, b the one below it in the next: row 1, column
            // 0 gives 51 and 102.
            const u32 a = row * (columns + 1) + i % columns, b = a + columns + 1;
            // Each word carries two indices, the first in the low half. Three words hold the two
            // triangles a, a+1, b and a+1, b+1, b.
            put(Method::indices_16, {a | (a + 1) << 16});
            put(Method::indices_16, {b | (a + 1) << 16});
            put(Method::indices_16, {(b + 1) | b << 16});
        }
        put(Method::begin_end, {0});
    }

    u32 memory_ = 0, end_ = 0;
};

void draw_commands(benchmark::State& state) {
    const SceneCommands scene;
    const auto chip = std::make_unique<GraphicsChip>();
    // The card is only started when the argument asks for it. If the start fails, this stays false
    // and the run is made without the card.
    chip->draws_on_card = state.range(0) != 0 && nv2a_gpu_start();
    for (auto _ : state) {
        scene.run(*chip);
    }
    // The chip counts over all iterations, so the sum is divided to give the triangles of one
    // frame.
    state.counters["triangles"] =
        static_cast<f64>(chip->statistics.raster.drawn) / static_cast<f64>(state.iterations());
}
BENCHMARK(draw_commands)->ArgName("on card")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace nv2a
