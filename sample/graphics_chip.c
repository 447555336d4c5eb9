// The graphics chip without the graphics library: commands for a picture of two crates behind a pane of glass, which
// the sample writes itself. It waits for the fence behind them, asks how much of the glass is seen, and saves the
// picture. tools/check-pictures looks at it.
#include "checks.h"
#include "files.h"

// Registers: where commands begin, and up to where they are written
enum { COMMANDS_BEGIN = 0xFD003244, COMMANDS_END = 0xFD800040 };

// The chip's own memory, with a table that gives objects handles
enum { HANDLES = 0xFD002210, CHIP_MEMORY = 0xFD700000, OBJECT = 0x2000, HANDLE = 7, HANDLE_IS_USED = 1u << 31 };

// Methods
enum {
    SHOW_NEXT = 0x12C,
    SHOW = 0x130,
    CHOOSE_FENCES = 0x1A4,  // and reports
    CLIP_X = 0x200,         // and y, format, pitches, colour, depth
    FINAL_COMBINER = 0x288,
    ALPHA_INPUTS = 0x260,
    BLEND = 0x304,
    CULL = 0x308,
    DEPTH_TEST = 0x30C,
    BLEND_FACTORS = 0x344,
    DEPTH_FUNCTION = 0x354,
    DEPTH_WRITE = 0x35C,
    VIEWPORT_OFFSET = 0xA20,
    CONSTANT_COLOURS = 0xA60,
    ALPHA_OUTPUTS = 0xAA0,
    COLOUR_INPUTS = 0xAC0,
    VIEWPORT_SCALE = 0xAF0,
    PROGRAM = 0xB00,
    CONSTANTS = 0xB80,
    ARRAY_OFFSETS = 0x1720,
    ARRAY_FORMATS = 0x1760,
    RESET_COUNT = 0x17C8,  // and begin counting
    REPORT_COUNT = 0x17D0,
    BEGIN = 0x17FC,  // 0 ends
    INDEX_PAIRS = 0x1800,
    INLINE_VERTICES = 0x1818,
    TEXTURES = 0x1B00,  // 64 bytes each
    FENCE_OFFSET = 0x1D6C,
    CLEAR_VALUES = 0x1D8C,
    CLEAR = 0x1D94,
    COLOUR_OUTPUTS = 0x1E40,
    COMBINERS = 0x1E60,
    TEXTURE_MODES = 0x1E70,
    VERTEX_MODE = 0x1E94,
    LOAD_PROGRAM = 0x1E9C,  // and its start
    LOAD_CONSTANTS = 0x1EA4,
};
enum { QUADS = 8, RUNS_PROGRAM = 2, ALL = 0xF3, LESS = 0x201, SOURCE_ALPHA = 0x302, REST_OF_ALPHA = 0x303 };

enum { PLANKS_SIZE = 32, GLOW_SIZE = 16, PANE_SIZE = 8 };
typedef struct {
    f32 x, y, z;
    u32 colour;
    f32 u, v;
} Vertex;

// Everything that the chip reads and writes lies in memory without gaps.
typedef struct {
    u32 pixels[PICTURE_HEIGHT][PICTURE_WIDTH], depth[PICTURE_HEIGHT][PICTURE_WIDTH];
    u32 planks[PLANKS_SIZE * PLANKS_SIZE], pane[PANE_SIZE][PANE_SIZE];
    u8 glow[GLOW_SIZE * GLOW_SIZE];
    Vertex crate[24];
    volatile u32 fence;
    volatile struct {
        u64 time;
        u32 pixels, status;
    } glass;
    u32 commands[4096];
} ChipMemory;

static ChipMemory* memory;
static u32* next;

static volatile u32* chip_word(u32 address) {
    return (volatile u32*)address;
}

static u32 physical(const volatile void* address) {
    return (u32)address & 0x3FFFFFF;
}

static u32 bits(f32 number) {
    return *(u32*)&number;
}

// Sends words to methods that follow each other.
#define SEND(method, ...) send(method, (u32[]){__VA_ARGS__}, sizeof((u32[]){__VA_ARGS__}) / 4, 0)
// Sends them all to the same one.
#define SEND_ALL(method, ...) send(method, (u32[]){__VA_ARGS__}, sizeof((u32[]){__VA_ARGS__}) / 4, 1u << 30)

static void send(u32 method, const u32* words, u32 count, u32 flags) {
    *next++ = method | count << 18 | flags;
    for (u32 i = 0; i < count; ++i) {
        *next++ = words[i];
    }
}

// ---- The program that places vertices ----

// Operand A is an input or temporary register, B a constant: 0 to 3 the matrix, 58 and 59 the viewport.
enum { MOVE = 1, MULTIPLY = 2, MULTIPLY_ADD = 4, DOT_4 = 7, RECIPROCAL = 2 };
enum { X = 8, Y = 4, Z = 2, W = 1, XYZ = 14, XYZW = 15, POSITION = 12, LAST = 1 };
#define VECTOR(operation, input, constant) (u32)(operation) << 21 | (constant) << 13 | (input) << 9 | 0x1B
#define INPUT_AND_CONSTANT 2 << 26 | 0x1B << 17 | 3 << 11
#define POSITION_AND_CONSTANT (u32) POSITION << 28 | 1 << 26 | 0x1B << 17 | 3 << 11
#define POSITION_AND_TEMPORARY_1 (u32) POSITION << 28 | 1 << 26 | 1 << 13 | 1 << 11
#define OUTPUT(index, mask) (u32)(mask) << 12 | 1 << 11 | (index) << 3

static const u32 program[][4] = {
    {0, VECTOR(DOT_4, 0, 0), INPUT_AND_CONSTANT, OUTPUT(0, X)},
    {0, VECTOR(DOT_4, 0, 1), INPUT_AND_CONSTANT, OUTPUT(0, Y)},
    {0, VECTOR(DOT_4, 0, 2), INPUT_AND_CONSTANT, OUTPUT(0, Z)},
    {0, VECTOR(DOT_4, 0, 3), INPUT_AND_CONSTANT, OUTPUT(0, W)},
    // 1 / w goes to temporary 1, then position = position x scale x 1 / w + offset
    {0, RECIPROCAL << 25, 0xFF << 2 | POSITION >> 2, 1 << 28 | 1 << 20 | X << 16},
    {0, VECTOR(MULTIPLY, 0, 58), POSITION_AND_CONSTANT, OUTPUT(0, XYZ)},
    {0, VECTOR(MULTIPLY_ADD, 0, 59), POSITION_AND_TEMPORARY_1 | 0x1B << 2, 3 << 28 | OUTPUT(0, XYZ)},
    {0, VECTOR(MOVE, 3, 0), INPUT_AND_CONSTANT, OUTPUT(3, XYZW)},
    {0, VECTOR(MOVE, 9, 0), INPUT_AND_CONSTANT, OUTPUT(9, XYZW)},
    {0, VECTOR(MOVE, 9, 0), INPUT_AND_CONSTANT, OUTPUT(10, XYZW) | LAST},
};

static void load_program(void) {
    SEND(LOAD_PROGRAM, 0, 0);
    for (u32 i = 0; i < sizeof(program) / sizeof(program[0]); ++i) {
        send(PROGRAM, program[i], 4, 0);
    }
    SEND(VIEWPORT_SCALE, bits(PICTURE_WIDTH / 2), bits(-PICTURE_HEIGHT / 2), bits(0xFFFFFF), 0);
    SEND(VIEWPORT_OFFSET, bits(PICTURE_WIDTH / 2), bits(PICTURE_HEIGHT / 2), 0, 0);
}

// Turns what follows about the vertical axis, and puts it before the eye, which looks down a little.
static void place(f32 cosine, f32 sine, f32 x, f32 y, f32 z) {
    const f32 down = 0.342f, level = 0.94f, zoom = 1.8f, nearest = 1, farthest = 20;
    const f32 depth = farthest / (farthest - nearest);
    const f32 to_z[4] = {-level * sine, -down, level * cosine, z};
    SEND(LOAD_CONSTANTS, 0);
    SEND(CONSTANTS, bits(zoom * 0.75f * cosine), 0, bits(zoom * 0.75f * sine), bits(zoom * 0.75f * x),
         bits(-zoom * down * sine), bits(zoom * level), bits(zoom * down * cosine), bits(zoom * y),
         bits(depth * to_z[0]), bits(depth * to_z[1]), bits(depth * to_z[2]), bits(depth * (z - nearest)),
         bits(to_z[0]), bits(to_z[1]), bits(to_z[2]), bits(to_z[3]));
}

// ---- What is in the picture ----

// The texels of square textures lie in the order of their mixed bits: y1 x1 y0 x0.
static u32 texel_place(u32 x, u32 y) {
    u32 place = 0;
    for (u32 bit = 0; bit < 8; ++bit) {
        place |= (x >> bit & 1) << 2 * bit | (y >> bit & 1) << (2 * bit + 1);
    }
    return place;
}

static void paint_textures(void) {
    for (u32 y = 0; y < PLANKS_SIZE; ++y) {
        for (u32 x = 0; x < PLANKS_SIZE; ++x) {
            const int is_frame = x < 4 || y < 4 || x >= PLANKS_SIZE - 4 || y >= PLANKS_SIZE - 4;
            const int is_gap = y % 8 == 0;
            memory->planks[texel_place(x, y)] = is_frame ? 0xFFE0B070 : is_gap ? 0xFF402010 : 0xFFB07840;
        }
    }
    for (s32 y = 0; y < GLOW_SIZE; ++y) {
        for (s32 x = 0; x < GLOW_SIZE; ++x) {
            const s32 from_middle = (2 * x - 15) * (2 * x - 15) + (2 * y - 15) * (2 * y - 15);
            memory->glow[texel_place((u32)x, (u32)y)] = (u8)(from_middle < 255 ? 255 - from_middle : 0);
        }
    }
    for (u32 y = 0; y < PANE_SIZE; ++y) {
        for (u32 x = 0; x < PANE_SIZE; ++x) {
            memory->pane[y][x] = (x + y) % 2 ? 0x6080C0FF : 0xA0FFFFFF;
        }
    }
}

static void make_crate(void) {
    static const u32 light[6] = {0xFFFFFFFF, 0xFF808080, 0xFFC0C0C0, 0xFF606060, 0xFFA0A0A0, 0xFF707070};
    for (u32 side = 0; side < 6; ++side) {
        const u32 axis = side / 2;
        for (u32 corner = 0; corner < 4; ++corner) {
            const f32 u = corner == 1 || corner == 2, v = corner >= 2;
            f32 at[3];
            at[(axis + 1) % 3] = side % 2 ? 1 : -1;
            at[(axis + 2) % 3] = 2 * u - 1;
            at[axis] = 2 * v - 1;
            memory->crate[4 * side + corner] = (Vertex){at[0], at[1], at[2], light[side], u, v};
        }
    }
}

static void use_crate_vertices(void) {
    enum { FLOATS = 2, COLOUR = 0 };
    const u32 stride = sizeof(Vertex) << 8;
    SEND(ARRAY_OFFSETS, physical(&memory->crate->x));
    SEND(ARRAY_FORMATS, stride | 3 << 4 | FLOATS);
    SEND(ARRAY_OFFSETS + 4 * 3, physical(&memory->crate->colour));
    SEND(ARRAY_FORMATS + 4 * 3, stride | 4 << 4 | COLOUR);
    SEND(ARRAY_OFFSETS + 4 * 9, physical(&memory->crate->u));
    SEND(ARRAY_FORMATS + 4 * 9, stride | 2 << 4 | FLOATS);
}

// The planks in the light of the vertices, and a warm glow on top
static void use_crate_colours(void) {
    enum { SWIZZLED_COLOUR = 6, SWIZZLED_GREY = 0, REPEATED = 0x10101, SMOOTH = 2 << 24 | 2 << 16 };
    SEND(TEXTURES, physical(memory->planks), 5 << 24 | 5 << 20 | 1 << 16 | SWIZZLED_COLOUR << 8, REPEATED);
    SEND(TEXTURES + 0x14, SMOOTH);
    SEND(TEXTURES + 0x40, physical(memory->glow), 4 << 24 | 4 << 20 | 1 << 16 | SWIZZLED_GREY << 8, REPEATED);
    SEND(TEXTURES + 0x54, SMOOTH);
    SEND(TEXTURE_MODES, 1 | 1 << 5);

    // First texture 0 x diffuse, then that x 1 + texture 1 x constant; all results go to R0.
    SEND(COLOUR_INPUTS, 0x08040000, 0x0C200901);
    SEND(ALPHA_INPUTS, 0x18140000, 0x1C300000);
    SEND(COLOUR_OUTPUTS, 0xC0, 0xC00);
    SEND(ALPHA_OUTPUTS, 0xC0, 0xC00);
    SEND(CONSTANT_COLOURS, 0, 0xFF806000);
    SEND(FINAL_COMBINER, 0x0000000C, 0x00001C00);
    SEND(COMBINERS, 2 | 1 << 12);
}

static void draw_crate(void) {
    SEND(BEGIN, QUADS);
    for (u32 i = 0; i < 24; i += 2) {
        SEND(INDEX_PAIRS, i | (i + 1) << 16);
    }
    SEND(BEGIN, 0);
}

// A quad that needs no program: its corners are pixels. They stand in the commands.
static void draw_flat(s32 left, s32 top, s32 right, s32 bottom, u32 upper_colour, u32 lower_colour, f32 texels) {
    const u32 l = bits(left), t = bits(top), r = bits(right), b = bits(bottom), size = bits(texels);
    SEND(VERTEX_MODE, 0);
    SEND(BEGIN, QUADS);
    SEND_ALL(INLINE_VERTICES, l, t, 0, upper_colour, 0, 0, r, t, 0, upper_colour, size, 0);
    SEND_ALL(INLINE_VERTICES, r, b, 0, lower_colour, size, size, l, b, 0, lower_colour, 0, size);
    SEND(BEGIN, 0);
}

static void draw_glass(void) {
    enum { LINEAR_COLOUR = 0x12, CLAMPED = 0x30303 };
    SEND(TEXTURES, physical(memory->pane), 1 << 16 | LINEAR_COLOUR << 8, CLAMPED);
    SEND(TEXTURES + 0x10, sizeof(memory->pane[0]) << 16, 1 << 24 | 1 << 16);
    SEND(TEXTURES + 0x1C, PANE_SIZE << 16 | PANE_SIZE);
    SEND(TEXTURE_MODES, 1);
    SEND(COMBINERS, 1);
    SEND(BLEND, 1);
    SEND(BLEND_FACTORS, SOURCE_ALPHA, REST_OF_ALPHA);
    SEND(RESET_COUNT, 1, 1);
    draw_flat(340, 60, 580, 300, 0xFFFFFFFF, 0xFFFFFFFF, PANE_SIZE);
    SEND(REPORT_COUNT, 1 << 24 | (physical(&memory->glass) - physical(memory)));
}

static void write_commands(void) {
    SEND(CLIP_X, PICTURE_WIDTH << 16, PICTURE_HEIGHT << 16, 1 << 8 | 2 << 4 | 8,
         PICTURE_WIDTH * 4 << 16 | PICTURE_WIDTH * 4, physical(memory->pixels), physical(memory->depth));
    SEND(CLEAR_VALUES, 0xFFFFFF00, 0xFF204060);
    SEND(CLEAR, ALL);
    load_program();
    use_crate_vertices();

    draw_flat(0, 0, PICTURE_WIDTH, 280, 0xFF102040, 0xFFE08050, 0);  // the sky
    use_crate_colours();
    SEND(VERTEX_MODE, RUNS_PROGRAM);
    SEND(DEPTH_TEST, 1);
    SEND(DEPTH_FUNCTION, LESS);
    SEND(DEPTH_WRITE, 1);
    place(0.866f, 0.5f, -0.8f, 0, 6);
    draw_crate();
    place(0.5f, -0.866f, 0.7f, -0.2f, 6.5f);  // reaches into the first one
    draw_crate();
    SEND(DEPTH_TEST, 0);
    SEND(DEPTH_WRITE, 0);
    draw_glass();
    SEND(SHOW_NEXT, 0);
    SEND(SHOW, 0);
}

// Fences and reports are offsets into an object, which begins where the sample's memory does.
static void describe_memory(void) {
    volatile u32* const object = chip_word(CHIP_MEMORY + OBJECT);
    const u32 base = physical(memory);
    object[0] = base << 20 | 0x3D;
    object[1] = sizeof(ChipMemory) - 1;
    object[2] = base & ~0xFFFu;
    *chip_word(HANDLES) = 0;
    *chip_word(CHIP_MEMORY) = HANDLE;
    *chip_word(CHIP_MEMORY + 4) = HANDLE_IS_USED | OBJECT / 16;
}

void check_graphics_chip(void) {
    enum { DONE = 1234 };
    memory = MmAllocateContiguousMemory(sizeof(ChipMemory));
    paint_textures();
    make_crate();
    describe_memory();

    next = memory->commands;
    SEND(CHOOSE_FENCES, HANDLE, HANDLE);
    write_commands();
    SEND(FENCE_OFFSET, physical(&memory->fence) - physical(memory), DONE);
    *chip_word(COMMANDS_BEGIN) = physical(memory->commands);
    *chip_word(COMMANDS_END) = physical(next);

    const s64 moment = -10000;  // 1 ms from now
    for (s32 patience = 5000; memory->fence != DONE && patience > 0; --patience) {
        KeDelayExecutionThread(0, 0, &moment);
    }
    CHECK(memory->fence == DONE);
    CHECK(memory->glass.pixels == 240 * 240);
    save_pixels(OWN_DATA "chip.bmp", memory->pixels);
    MmFreeContiguousMemory(memory);
}
