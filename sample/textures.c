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

static u32 spot_texel(u32 x, u32 y) {
    const s32 right = (s32)x * 2 - 63, down = (s32)y * 2 - 63;
    const s32 light = 255 - (right * right + down * down) / 20;
    return 0xFF000000 | (u32)(light > 60 ? light : 60) * 0x010101;
}

Texture* create_tiles(void) {
    return create_texture(64, 64, tile_texel);
}

Texture* create_spot(void) {
    return create_texture(64, 64, spot_texel);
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
