// The graphics card draws the same pictures as the processor.
#include "nv2a/chip/gpu_renderer.h"

#include <bit>
#include <cstdlib>
#include <random>

#include "nv2a/texture_formats.h"
#include "support/graphics_chip_test.h"
#include "support/vertex_assembler.h"

namespace nv2a {
namespace {

// Builds random but repeatable command streams and has them drawn twice, by the processor and by
// the graphics card, to compare the pictures. A stream starts with begin_picture, the choose
// methods set its registers, put_triangles adds the drawing, and expect_equal_pictures closes it
// and plays it both ways. The methods share the stream and one random generator, so a changed or
// added random choice alters the pictures that follow. One test uses the card alone and checks
// what it writes back to guest memory.
constexpr u32 width = 256, height = 128;
constexpr u32 picture_place = 0x10'0000, depth_place = 0x18'0000, texture_place = 0x20'0000, report_place = 0x2F'0000;

class CardTest : public GraphicsChipTest {
  protected:
    void SetUp() override {
        GraphicsChipTest::SetUp();
        // The pictures are compared pixel by pixel, hence scale 1, set before the card starts.
        setenv("RECOMP_GPU_SCALE", "1", 1);
        // If the card does not start, the assertion ends SetUp and the body of the test is not
        // run.
        ASSERT_TRUE(nv2a_gpu_start());
    }

    // Gives 0 to count - 1, so count must not be 0.
    u32 any(u32 count) { return static_cast<u32>(random_()) % count; }
    // Both ends can occur: number(-1, 2) with 5000 drawn gives -1 + 3 * 5000 / 10000 = 0.5.
    f32 number(f32 low, f32 high) { return low + (high - low) * static_cast<f32>(any(10001)) / 10000; }
    // Takes the array by reference, so that a list in braces can be passed and its length is
    // deduced. A value listed twice is drawn twice as often.
    template <std::size_t count>
    u32 one_of(const u32 (&words)[count]) {
        return words[any(count)];
    }

    void begin_picture();
    void choose_textures();
    void choose_tests();
    void choose_combiners();
    void put_vertex(f32 x, f32 y, f32 u, f32 v);
    void put_triangles();
    void expect_equal_pictures(const std::string& what);

    // Plays the stream from its start on a new chip, so no register survives from the other
    // drawing, and on emptied surfaces. Since end_ stays, both ways see the same commands. The
    // result is a copy and outlasts the next call.
    std::vector<u32> draw(bool on_card) {
        chip_ = std::make_unique<GraphicsChip>();
        chip_->draws_on_card = on_card;
        std::fill_n(&word(picture_place), width * height, 0);
        std::fill_n(&word(depth_place), width * height, 0);
        buffer_ = {.get = physical(0)};
        registers_.get = physical(0);
        run();
        return {&word(picture_place), &word(picture_place) + width * height};
    }

    // The fixed seed gives the same pictures in every run, so a failing one can be found again by
    // its number.
    std::mt19937 random_{7};
    // Both choose_textures and choose_combiners read this, so it must be set before them and not
    // change in between. Otherwise the texture's format and the way it is read would disagree.
    bool reads_cube_ = false;  // the second texture
};

/// Vertices bring pixels and w along; the program only hands them on.
void CardTest::begin_picture() {
    end_ = 0;
    put(Method::clip_x, {width << 16, height << 16, 1 << 8 | 2 << 4 | 8, width * 4 << 16 | width * 4,
                         physical(picture_place), physical(depth_place)});
    put(Method::clear_depth_stencil, {0x8000'0000, 0xFF40'5060, 0xF3});
    put(Method::program_load, {0, 0});
    // Attribute 10 comes last because is_last ends the program with its instruction. Another last
    // entry needs another comparison there.
    constexpr u32 passed_on[] = {0, 3, 4, 5, 9, 10};
    for (const u32 attribute : passed_on) {
        const auto words = vertex_instruction_encode({.vector = VectorOperation::mov,
                                                      .a = input(attribute),
                                                      .output = static_cast<u8>(attribute),
                                                      .output_mask = 15,
                                                      .is_last = attribute == 10});
        put(Method::program_words, {words[0], words[1], words[2], words[3]});
    }
    put(Method::vertex_mode, {2});
}

void CardTest::choose_textures() {
    constexpr u32 formats[] = {format_a8r8g8b8, format_r5g6b5, format_a4r4g4b4, format_l8,      format_dxt1,
                               format_dxt5,     format_a8,     format_p8,       format_a1r5g5b5};
    for (u32 stage = 0; stage < 2; ++stage) {
        // The registers of the second stage lie 64 bytes after those of the first.
        const u32 first = static_cast<u32>(Method::texture_offset) + 64 * stage;
        // The side is a power of two: 3 to 5 stand for 8 to 32 texels. Up to side + 1 levels fit,
        // as 8, 4, 2 and 1 for side 3.
        const u32 side = 3 + any(3), levels = 1 + any(side + 1), wraps = one_of({1, 2, 3}) | one_of({1, 2, 3}) << 8;
        const u32 is_cube = stage == 1 && reads_cube_ ? 4 : 0;
        // The four places lie 0x1'0000 bytes apart. The largest choice, a cube of 32 by 32 texels
        // with 4 bytes each and all levels, takes about 33,000 bytes and so stays within the
        // random memory.
        put(static_cast<Method>(first),
            {physical(texture_place) + 0x1'0000 * any(4),
             side << 24 | side << 20 | levels << 16 | one_of(formats) << 8 | is_cube, wraps});
        // Cards also mix texels across the edges of a cube.
        const u32 magnify = is_cube ? 1 : 1 + any(2), minify = is_cube ? one_of({1, 3}) : 1 + any(6);
        // For a cube the choice is limited to filters that take single texels within a level.
        put(static_cast<Method>(first + 0x14), {magnify << 24 | minify << 16});
        // The colour table for format_p8, read from the same random memory.
        put(static_cast<Method>(first + 0x20), {physical(texture_place)});
    }
}

void CardTest::choose_tests() {
    // 0x200 to 0x207 are the eight comparisons as OpenGL numbers them.
    const auto compare = [this] { return 0x200 + any(8); };
    constexpr u32 factors[] = {0, 1, 0x300, 0x301, 0x302, 0x303, 0x304, 0x305, 0x306, 0x307, 0x8001, 0x8003};
    constexpr u32 equations[] = {0x8006, 0x8007, 0x8008, 0x800A, 0x800B};
    constexpr u32 actions[] = {0, 0x150A, 0x1E00, 0x1E01, 0x1E02, 0x1E03, 0x8507, 0x8508};
    // The alpha test is on in one case of four and the stencil test in one of three, so enough
    // triangles remain to be compared.
    put(Method::alpha_test_enable, {any(4) == 0, any(2), any(3) == 0, any(2)});
    put(Method::stencil_test_enable, {any(3) == 0});
    // The depth comparison leaves out 0x202 and 0x205, equal and not equal, whose result would
    // hang on the last bit of a depth. The full colour mask is listed twice and thus comes up in
    // two cases of three.
    put(Method::alpha_function,
        {compare(), any(256), one_of(factors), one_of(factors), static_cast<u32>(random_()), one_of(equations),
         one_of({0x201, 0x203, 0x204, 0x206, 0x207}), one_of({0x0101'0101, 0x0101'0101, 0x0001'0100}), any(2)});
    // The stencil is cleared to 0 and the reference is 0 to 2, so equal and different values both
    // occur.
    put(Method::stencil_mask, {0xFF, compare(), any(3), 0xFF, one_of(actions), one_of(actions), one_of(actions)});
    put(Method::cull_face, {one_of({0x404, 0x405}), one_of({0x900, 0x901})});
}

/// Texture 0 times the vertices' colour, plus texture 1 in a constant colour; then fog.
void CardTest::choose_combiners() {
    // Each stage has five bits: 1 reads a flat texture and 3 a cube, so 1 | 3 << 5 is a flat one
    // followed by a cube.
    put(Method::texture_modes, {reads_cube_ ? 1 | 3 << 5 : 1 | 1 << 5});
    put(Method::combiner_colour_inputs, {0x0804'0000, 0x0C20'0901});
    put(Method::combiner_alpha_inputs, {0x1814'0000, 0x1C30'0000});
    put(Method::combiner_colour_outputs, {0xC0, 0xC00});
    put(Method::combiner_alpha_outputs, {0xC0, 0xC00});
    put(Method::combiner_constants0, {0, static_cast<u32>(random_())});
    put(Method::combiner_final_abcd, {0x130C'0300, 0x0000'1C00});
    put(Method::combiner_control, {2 | 1 << 12});
    put(Method::fog_mode, {one_of({0x800, 0x801, 0x2601})});
    put(Method::fog_enable, {any(2), static_cast<u32>(random_())});
    put(Method::fog_parameters, {std::bit_cast<u32>(1.5f), std::bit_cast<u32>(-0.1f)});
}

void CardTest::put_vertex(f32 x, f32 y, f32 u, f32 v) {
    const auto bits = [](f32 value) { return std::bit_cast<u32>(value); };
    const auto attribute = [](u32 index) {
        return static_cast<Method>(static_cast<u32>(Method::immediate_floats_4) + 16 * index);
    };
    put(attribute(3), {bits(number(0, 1)), bits(number(0, 1)), bits(number(0, 1)), bits(number(0, 1))});
    put(attribute(5), {bits(number(0, 5)), 0, 0, 0});
    put(attribute(9), {bits(u), bits(v), 0, bits(1)});
    put(attribute(10), {bits(number(-1, 1)), bits(number(-1, 1)), bits(number(-1, 1)), bits(1)});
    // The position must come last, since writing attribute 0 completes the vertex with the values
    // set before. The depth spans 24 bits, and w from 1 to 3 brings perspective into the textures.
    put(attribute(0), {bits(x), bits(y), bits(number(0, 0xFF'FFFF)), bits(number(1, 3))});
}

void CardTest::put_triangles() {
    // Triangles, a strip, a fan or quads. Eight vertices make two triangles with two vertices left
    // over, six in a strip or fan, or two quads.
    put(Method::begin_end, {one_of({5, 6, 7, 8})});
    for (u32 i = 0; i < 8; ++i) {
        // Corners up to 50 pixels outside make the clip work, and coordinates from -1 to 2 make
        // the textures wrap.
        put_vertex(number(-50, width + 50), number(-50, height + 50), number(-1, 2), number(-1, 2));
    }
    put(Method::begin_end, {0});
}

// Compares byte by byte, signed so that the order does not matter: 0xFF102030 and 0xFF183030
// differ by 0, 8, 16 and 0, which gives 16. That is still not above the limit used below.
u32 worst_channel(u32 a, u32 b) {
    u32 worst = 0;
    for (u32 bit = 0; bit < 32; bit += 8) {
        const s32 difference = static_cast<s32>(a >> bit & 0xFF) - static_cast<s32>(b >> bit & 0xFF);
        worst = std::max(worst, static_cast<u32>(std::abs(difference)));
    }
    return worst;
}

/// Cards round edges and places in textures in their own way. They may also take a twentieth more or less of the next
/// level, which shows in textures of random colours.
void CardTest::expect_equal_pictures(const std::string& what) {
    constexpr u32 unseen = 16;
    put(Method::semaphore_offset, {physical(report_place), 1});
    // Drawing may change memory that the stream also reads as a texture, so the second drawing
    // needs the state before the first. The copy also holds the stream and must be taken after its
    // last command.
    const std::vector<u32> memory(&word(0), &word(0) + memory_size / 4);
    const std::vector<u32> processor = draw(false);
    std::ranges::copy(memory, &word(0));
    const std::vector<u32> card = draw(true);
    u32 different = 0;
    for (u32 i = 0; i < processor.size(); ++i) {
        different += worst_channel(processor[i], card[i]) > unseen;
    }
    // 256 * 128 / 50 is 655, so up to 654 pixels, about 2 percent, may differ visibly.
    EXPECT_LT(different, width * height / 50) << what;
}

TEST_F(CardTest, DrawsWhatTheProcessorDraws) {
    for (u32 i = 0; i < 0x4'0000; i += 4) {
        word(texture_place + i) = static_cast<u32>(random_());
    }
    for (u32 picture = 0; picture < 40; ++picture) {
        begin_picture();
        for (u32 draws = 0; draws < 3; ++draws) {
            reads_cube_ = any(4) == 0;
            choose_textures();
            choose_tests();
            choose_combiners();
            put_triangles();
        }
        expect_equal_pictures("picture " + std::to_string(picture));
    }
}

TEST_F(CardTest, MovesATextureByTheTexelBefore) {
    constexpr u32 mover_place = texture_place + 0x8'0000, mover_size = 4 * 4, blue_and_green = 0x0000'40C0;
    // The 4 by 4 texels are all alike, so the shift is the same over the whole drawing, whatever
    // filter or wrap the first stage has.
    std::fill_n(&word(mover_place), mover_size, blue_and_green);
    for (u32 i = 0; i < 0x4'0000; i += 4) {
        word(texture_place + i) = static_cast<u32>(random_());
    }
    for (u32 picture = 0; picture < 4; ++picture) {
        begin_picture();
        choose_textures();
        // Replaces the place and format that choose_textures has just put for the first stage, so
        // it has to come after it. The same holds for the texture modes after choose_combiners.
        put(Method::texture_offset, {physical(mover_place), 2 << 24 | 2 << 20 | 1 << 16 | format_a8r8g8b8 << 8});
        choose_combiners();
        constexpr u32 moved = 6, second_stage = 64;
        put(Method::texture_modes, {1 | moved << 5});
        const auto shift = [this] { return std::bit_cast<u32>(number(-1, 1)); };
        put(static_cast<Method>(static_cast<u32>(Method::texture_offset_matrix) + second_stage),
            {shift(), shift(), shift(), shift()});
        put_triangles();
        expect_equal_pictures("picture " + std::to_string(picture));
    }
}

TEST_F(CardTest, BringsBackSurfacesThatItHasNoRoomFor) {
    begin_picture();
    constexpr u32 surfaces = 100, rows = 4, size = width * 4 * rows;
    // Each surface takes 256 * 4 * 4 = 4096 bytes and follows the one before, so none overlap. The
    // number in the colour tells them apart.
    for (u32 i = 0; i < surfaces; ++i) {
        put(Method::clip_y, {rows << 16, 1 << 8 | 2 << 4 | 8, width * 4 << 16 | width * 4,
                             physical(texture_place + i * size), physical(depth_place)});
        put(Method::clear_colour, {0xFF00'0000 | i, 0xF0});
    }
    put(Method::semaphore_offset, {physical(report_place), 1});
    draw(true);
    for (u32 i = 0; i < surfaces; ++i) {
        // The last pixel of the surface, at its size less 4 bytes.
        EXPECT_EQ(word(texture_place + i * size + size - 4), 0xFF00'0000 | i);
    }
}

TEST_F(CardTest, ReadsAndEnlargesWhatItHasDrawn) {
    begin_picture();
    const auto draw_into = [this](u32 place, u32 rows) {
        put(Method::clip_x, {width << 16, rows << 16, 1 << 8 | 2 << 4 | 8, width * 4 << 16 | width * 4, physical(place),
                             physical(depth_place)});
    };
    draw_into(texture_place, 32);
    put(Method::clear_colour, {0xFF80'2000, 0xF0});
    put_triangles();
    // The same place again with twice the rows: what was drawn in the first 32 must survive the
    // growth.
    draw_into(texture_place, 64);  // the upper rows stay
    put_triangles();
    draw_into(picture_place, height);
    constexpr u32 rows_and_pitch = width * 4;
    put(Method::texture_offset, {physical(texture_place), 1 << 16 | format_lin_a8r8g8b8 << 8, 0x303});
    put(Method::texture_pitch, {rows_and_pitch << 16, 0x0101'0000});
    put(Method::texture_size, {width << 16 | 64});
    put(Method::begin_end, {5});
    // Coordinates of this linear format count texels, one for each pixel. They reach 128 - 40 = 88
    // and thus go beyond the 64 rows, where the wrap mode decides.
    for (const Vec2 corner : {Vec2{0, 40}, Vec2{width, 40}, Vec2{0, height}}) {
        put_vertex(corner.x, corner.y, corner.x, corner.y - 40);
    }
    put(Method::begin_end, {0});
    expect_equal_pictures("texture");
}

}  // namespace
}  // namespace nv2a
