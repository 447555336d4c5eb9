// Reads vertex format codes.
#include "nv2a/vertex_formats.h"

#include <algorithm>

namespace nv2a {

VertexFormat vertex_format(u32 code) {
    constexpr u32 has_normal = 0x10, has_diffuse = 0x40, has_specular = 0x80;
    const u32 position = code & 0xE;
    VertexFormat format{};
    u32 end = 0;
    const auto take = [&end](bool present, u32 size) {
        const u32 start = end;
        end += present ? size : 0;
        return static_cast<u8>(present ? start : VertexFormat::absent);
    };

    // 2: x, y, z; 4: x, y, z, 1 / w; 6 to 14: x, y, z and one to five weights, which are not used.
    format.transformed = position == 4;
    take(position != 0, position == 2 ? 12 : position == 4 ? 16 : 2 * position + 4);
    format.normal = take(code & has_normal, 12);
    format.diffuse = take(code & has_diffuse, 4);
    format.specular = take(code & has_specular, 4);
    format.texcoord_count = static_cast<u8>(std::min(code >> 8 & 15, 4u));
    for (u32 i = 0; i < format.texcoord_count; ++i) {
        constexpr u8 floats[] = {2, 3, 4, 1};
        format.texcoord_floats[i] = floats[code >> (16 + 2 * i) & 3];
        format.texcoords[i] = take(true, format.texcoord_floats[i] * 4);
    }
    format.size = static_cast<u8>(end);
    return format;
}

}  // namespace nv2a
