// The headers of textures, and their end.
#include "title/drawing/texture_record.h"

#include "hle/d3d8_calls.h"
#include "hle/system_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_state.h"
#include "title/system/heap.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Fills the Direct3D headers inside a texture record and takes the record apart again. Setting a
// header or a palette without data allocates contiguous memory and notes it in own_memory, while
// data from the caller is only pointed to. Release therefore frees just the noted memory, after
// the stages are unbound and the resources are no longer busy.
constexpr u32 stage_count = 4, palette_size = 1024;
constexpr u32 format_lin_d24s8 = 46, format_lin_d16 = 48;
constexpr s32 out_of_memory = static_cast<s32>(0x8007000E);

// Indices into TextureRecord::own_memory.
enum OwnMemory { own_texels, own_depths, own_palette };

Ptr<void> allocate(u32 size) {
    constexpr u32 anywhere = 0xFFFFFFFF, alignment = 4096, write_combined = 0x404;
    return hle::sdk_contiguous_allocate(size, anywhere, alignment, write_combined);
}

}  // namespace

GUEST_FUNCTION(sub_0015CA70, texture_record_set_header);
s32 texture_record_set_header(u32 width, u32 height, u32 levels, u32 format, Ptr<TextureRecord> record,
                              Ptr<void> data) {
    // Depth formats fill a separate header and memory slot, so one record can hold colours and
    // depths together: format 46 goes to `depths` and own_memory[1].
    const bool is_depth = format == format_lin_d24s8 || format == format_lin_d16;
    const auto header = Ptr<hle::TextureHeader>::of(is_depth ? record->depths : record->colours);
    const s32 result = hle::d3d_texture_set_header(width, height, levels, 0, format, 0, header, 0, 0);
    if (!data) {
        // The size is computed from the header's levels, so the header must be filled before this.
        data = record->own_memory[is_depth ? own_depths : own_texels] = allocate(texture_header_data_size(header));
    }
    hle::d3d_resource_set_data(header, data);
    return data ? result : out_of_memory;
}

s32 texture_record_set_palette(Ptr<TextureRecord> record, Ptr<u32> colours) {
    if (!colours) {
        // 256 colours of 4 bytes are the 1024 bytes of palette_size.
        colours = (record->own_memory[own_palette] = allocate(palette_size)).as<u32>();
    }
    const auto header = Ptr<hle::GraphicsResource>::of(record->palette);
    hle::d3d_palette_set_header(header, 0, colours);
    hle::d3d_resource_set_data(header, colours);
    return colours ? 0 : out_of_memory;
}

u32 texture_header_data_size(Ptr<hle::TextureHeader> header) {
    u32 size = 0;
    for (u32 level = 0; level < hle::d3d_texture_get_level_count(header); ++level) {
        hle::SurfaceDescription description;
        hle::d3d_texture_describe_level(header, level, description);
        size += description.size;
    }
    return size;
}

GUEST_FUNCTION(sub_0015C910, texture_record_release);
void texture_record_release(Ptr<TextureRecord> record) {
    if (!record) {
        return;
    }
    const TitleLockScope lock(render_lock);
    --*texture_count;
    // All four stages are unbound, whichever texture they hold, and their cached entries are
    // cleared with them so that cache and device agree.
    for (u8 stage = 0; stage < stage_count; ++stage) {
        cached_stage_textures[stage] = 0;
        hle::d3d_set_palette(stage, nullptr);
        hle::d3d_set_texture(stage, nullptr);
    }
    // Waiting has to come before the freeing below, or memory still being drawn from would be
    // given back.
    hle::d3d_resource_wait(Ptr<hle::GraphicsResource>::of(record->palette));
    hle::d3d_resource_wait(Ptr<hle::TextureHeader>::of(record->colours));
    if (record->extra_resource) {
        hle::d3d_resource_release(record->extra_resource);
    }
    for (const Ptr<void> memory : record->own_memory) {
        if (memory) {
            hle::sdk_contiguous_free(memory);
        }
    }
    // This comes last because the headers and the list of own memory lie inside the record.
    heap_free(record);
}

}  // namespace title
