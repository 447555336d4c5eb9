// Makes textures from functions that tell the colour of a texel.
#include "textures.h"

#include "checks.h"

typedef u32 Texel(u32 x, u32 y);

static Texture* create_texture(u32 width, u32 height, Texel* texel);
static u32 place_of_texel(u32 x, u32 y, u32 width, u32 height);

// The floor lets some of what is below it through.
static u32 tile_texel(u32 x, u32 y) {
    const int is_gap = x % 32 < 2 || y % 32 < 2;
    return is_gap ? 0xFF303038 : (x ^ y) & 32 ? 0xA0D8D0C0 : 0xA0506078;
}

static u32 stripe_texel(u32 x, u32 y) {
    return (x + y) & 16 ? 0xFFF0F0F0 : 0xFFD03020;
}

static u32 spot_texel(u32 x, u32 y) {
    const s32 right = (s32)x * 2 - 63, down = (s32)y * 2 - 63;
    const s32 light = 255 - (right * right + down * down) / 20;
    return 0xFF000000 | (u32)(light > 60 ? light : 60) * 0x010101;
}

static u32 letter_texel(u32 x, u32 y) {
    // Five columns for each letter, with the highest texel in the lowest bit.
    static const u8 letters[LETTERS][5] = {
        ['!' - ' '] = {0x00, 0x00, 0x5F, 0x00, 0x00}, [',' - ' '] = {0x00, 0x50, 0x30, 0x00, 0x00},
        ['-' - ' '] = {0x08, 0x08, 0x08, 0x08, 0x08}, ['.' - ' '] = {0x00, 0x60, 0x60, 0x00, 0x00},
        [':' - ' '] = {0x00, 0x36, 0x36, 0x00, 0x00}, ['A' - ' '] = {0x7E, 0x11, 0x11, 0x11, 0x7E},
        ['B' - ' '] = {0x7F, 0x49, 0x49, 0x49, 0x36}, ['C' - ' '] = {0x3E, 0x41, 0x41, 0x41, 0x22},
        ['D' - ' '] = {0x7F, 0x41, 0x41, 0x41, 0x3E}, ['E' - ' '] = {0x7F, 0x49, 0x49, 0x49, 0x41},
        ['F' - ' '] = {0x7F, 0x09, 0x09, 0x09, 0x01}, ['G' - ' '] = {0x3E, 0x41, 0x49, 0x49, 0x3A},
        ['H' - ' '] = {0x7F, 0x08, 0x08, 0x08, 0x7F}, ['I' - ' '] = {0x00, 0x41, 0x7F, 0x41, 0x00},
        ['J' - ' '] = {0x20, 0x40, 0x40, 0x40, 0x3F}, ['K' - ' '] = {0x7F, 0x08, 0x14, 0x22, 0x41},
        ['L' - ' '] = {0x7F, 0x40, 0x40, 0x40, 0x40}, ['M' - ' '] = {0x7F, 0x02, 0x0C, 0x02, 0x7F},
        ['N' - ' '] = {0x7F, 0x04, 0x08, 0x10, 0x7F}, ['O' - ' '] = {0x3E, 0x41, 0x41, 0x41, 0x3E},
        ['P' - ' '] = {0x7F, 0x09, 0x09, 0x09, 0x06}, ['Q' - ' '] = {0x3E, 0x41, 0x51, 0x21, 0x5E},
        ['R' - ' '] = {0x7F, 0x09, 0x19, 0x29, 0x46}, ['S' - ' '] = {0x26, 0x49, 0x49, 0x49, 0x32},
        ['T' - ' '] = {0x01, 0x01, 0x7F, 0x01, 0x01}, ['U' - ' '] = {0x3F, 0x40, 0x40, 0x40, 0x3F},
        ['V' - ' '] = {0x1F, 0x20, 0x40, 0x20, 0x1F}, ['W' - ' '] = {0x3F, 0x40, 0x38, 0x40, 0x3F},
        ['X' - ' '] = {0x63, 0x14, 0x08, 0x14, 0x63}, ['Y' - ' '] = {0x07, 0x08, 0x70, 0x08, 0x07},
        ['Z' - ' '] = {0x61, 0x51, 0x49, 0x45, 0x43},
    };
    const u32 column = x % 8;
    return column < 5 && letters[x / 8][column] >> y & 1 ? 0xFFFFFFFF : 0x00FFFFFF;
}

Texture* create_tiles(void) {
    return create_texture(64, 64, tile_texel);
}

Texture* create_stripes(void) {
    return create_texture(64, 64, stripe_texel);
}

Texture* create_spot(void) {
    return create_texture(64, 64, spot_texel);
}

Texture* create_letters(void) {
    return create_texture(8 * LETTERS, 8, letter_texel);
}

static Texture* create_texture(u32 width, u32 height, Texel* texel) {
    Texture* const texture = d3d_texture_create(width, height, 1, 1, 0, FORMAT_A8R8G8B8, FLAT_TEXTURE);
    CHECK(texture != 0);
    Surface* const surface = d3d_texture_get_surface(texture, 0);
    LockedRectangle locked;
    d3d_surface_lock(surface, &locked, 0, 0);
    for (u32 y = 0; y < height; ++y) {
        for (u32 x = 0; x < width; ++x) {
            ((u32*)locked.texels)[place_of_texel(x, y, width, height)] = texel(x, y);
        }
    }
    d3d_resource_release(surface);
    return texture;
}

// The bits of x and y take turns in a texel's place, as long as both sides have some.
static u32 place_of_texel(u32 x, u32 y, u32 width, u32 height) {
    u32 place = 0, bit = 1;
    for (u32 side = 1; side < width || side < height; side <<= 1) {
        if (side < width) {
            place |= x & side ? bit : 0;
            bit <<= 1;
        }
        if (side < height) {
            place |= y & side ? bit : 0;
            bit <<= 1;
        }
    }
    return place;
}
