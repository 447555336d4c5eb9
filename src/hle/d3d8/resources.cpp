// Creates, locks, describes and frees textures, surfaces, vertex buffers and palettes in guest memory.
#include <algorithm>
#include <atomic>
#include <bit>
#include <cstdio>

#include "hle/d3d8/device.h"
#include "hle/system_calls.h"
#include "kernel/memory.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace hle {
namespace {

// The kind the title asks for. d3d_texture_create singles out the volume, which keeps its depth,
// and the cube; both describing calls report is_surface, because they describe one level and not
// the whole texture.
enum ResourceType : u32 { is_surface = 1, is_texture = 3, is_volume = 4, is_cube = 5 };

/// A number that no header has had before: a copied or rewritten header never looks like an unchanged one.
u32 next_version();
void prepare_for_title(Ptr<GraphicsResource> resource, u32 flags);
Ptr<void> lock_plain(Ptr<GraphicsResource> resource, u32 flags);

bool write_layout(gpu::SurfaceLayout layout, TextureHeader& header);
u32 linear_format(u32 format);
u64 data_size(const gpu::SurfaceLayout& layout);
gpu::SurfaceLayout layout_of(const TextureHeader& header);
SurfaceDescription describe(const gpu::SurfaceLayout& layout, u32 level, u32 type);

Ptr<void> allocate(u64 size);
template <class Header>
Ptr<Header> create(u32 type, Header content, u64 size);

u32 release(Ptr<GraphicsResource> resource);
void free_resource(Ptr<GraphicsResource> resource);

// Picks out the resources whose data the backend handles as an image. Textures and surfaces are
// synced and forgotten by the address of their data; the other types skip those steps. In
// free_resource this test also guards the cast to TextureHeader, whose format and size words must
// describe texels.
bool is_picture(const GraphicsResource& resource) {
    const u32 type = resource.common & GraphicsResource::type_mask;
    return type == GraphicsResource::type_texture || type == GraphicsResource::type_surface;
}

}  // namespace

// ---- Textures and surfaces ----

GUEST_STDCALL(sub_00193B80, d3d_texture_create);
// Returns a header with one reference and its own data, or null when the layout is refused or
// memory is short.
Ptr<TextureHeader> d3d_texture_create(u32 width, u32 height, u32 depth, u32 levels, u32, u32 format,
                                      u32 resource_type) {
    // Depth counts for a volume alone; for other types it becomes 1, so that a 0 or a stray number
    // there does not make write_layout refuse the texture.
    const gpu::SurfaceLayout layout{
        .format = format,
        .width = width,
        .height = height,
        .depth = resource_type == is_volume ? depth : 1,
        .levels = levels,
        .cube = resource_type == is_cube,
    };
    TextureHeader header{};
    if (!write_layout(layout, header)) {
        return nullptr;
    }
    // The size comes from the header and not from the local layout: write_layout works on a copy,
    // so the levels and pitch that it filled in are found only in the words it wrote.
    return create(GraphicsResource::type_texture, header, data_size(layout_of(header)));
}

GUEST_STDCALL(sub_00194DF0, d3d_surface_create);
Ptr<SurfaceHeader> d3d_surface_create(u32 width, u32 height, u32 format) {
    // Swizzled order needs sides that are powers of two. A 256x256 surface keeps its format, while
    // 640x480 is switched to the linear twin; without that, write_layout would refuse it.
    const bool is_swizzled = std::has_single_bit(width) && std::has_single_bit(height);
    SurfaceHeader header{};
    if (!write_layout({.format = is_swizzled ? format : linear_format(format),
                       .width = width,
                       .height = height,
                       .depth = 1,
                       .levels = 1},
                      header)) {
        return nullptr;
    }
    return create(GraphicsResource::type_surface, header, data_size(layout_of(header)));
}

GUEST_STDCALL(sub_00193C50, d3d_texture_get_surface);
// Makes a surface that looks into the texture's own data. It holds a reference on the texture,
// which free_resource gives back, so the texels outlive the title's last reference to the texture
// itself.
Ptr<SurfaceHeader> d3d_texture_get_surface(Ptr<TextureHeader> texture, u32 level) {
    const std::lock_guard lock(d3d::g_lock);
    if (level >= d3d_texture_get_level_count(texture)) {
        return nullptr;
    }
    gpu::SurfaceLayout layout = layout_of(*texture);
    // The size of the first `level` levels together is where the wanted one starts. This must be
    // worked out before layout is narrowed to a single level below.
    const u64 offset = nv2a::texture_levels_size(layout.format, layout.width, layout.height, level, layout.depth);
    SurfaceHeader header{};
    layout.width = nv2a::texture_level_side(layout.width, level);
    layout.height = nv2a::texture_level_side(layout.height, level);
    layout.depth = 1;
    layout.levels = 1;
    layout.cube = false;
    if (!write_layout(layout, header)) {
        return nullptr;
    }
    header.texture = texture;

    // Size 0 means no data of its own: create leaves the address null, and it is filled in here
    // once the header exists.
    const Ptr<SurfaceHeader> surface = create(GraphicsResource::type_surface, header, 0);
    if (surface) {
        surface->data = texture->data + static_cast<u32>(offset);
        // Both headers name the same texels, so they carry the same version; prepare_for_title
        // keeps them equal on later locks.
        surface->version = texture->version;
        // Counted only after the surface was made, so a failed creation leaves the texture's count
        // as it was.
        ++texture->common;
    }
    return surface;
}

GUEST_STDCALL(sub_00193C30, d3d_texture_get_level_count);
u32 d3d_texture_get_level_count(Ptr<TextureHeader> texture) {
    return texture ? layout_of(*texture).levels : 0;
}

GUEST_STDCALL(sub_00193C40, d3d_texture_describe_level);
void d3d_texture_describe_level(Ptr<TextureHeader> texture, u32 level, SurfaceDescription& description) {
    description = texture ? describe(layout_of(*texture), level, is_surface) : SurfaceDescription{};
}

GUEST_STDCALL(sub_00194E80, d3d_surface_get_description);
void d3d_surface_get_description(Ptr<SurfaceHeader> surface, SurfaceDescription& description) {
    description = surface ? describe(layout_of(*surface), 0, is_surface) : SurfaceDescription{};
}

GUEST_STDCALL(sub_00194EA0, d3d_surface_lock);
void d3d_surface_lock(Ptr<SurfaceHeader> surface, LockedRectangle& locked, Ptr<GraphicsRectangle> rectangle,
                      u32 flags) {
    const std::lock_guard lock(d3d::g_lock);
    locked = {};
    if (!surface) {
        return;
    }
    prepare_for_title(surface, flags);
    const gpu::SurfaceLayout layout = layout_of(*surface);
    // A swizzled layout has a pitch of 0, so the title is told the size of a tightly packed row
    // instead.
    locked.pitch = layout.pitch ? layout.pitch : static_cast<u32>(nv2a::texture_row_size(layout.format, layout.width));
    locked.texels = Ptr<u8>{gpu::contiguous_address(surface->data)};
    // Only a layout with a pitch has rows to step through; otherwise the rectangle is ignored and
    // the start of the data is returned. With 32-bit texels and a pitch of 2560, top 2 and left 10
    // give 5120 + 40 = 5160 bytes.
    if (rectangle && layout.pitch) {
        locked.texels += rectangle->top * static_cast<s32>(layout.pitch) +
                         rectangle->left * nv2a::texture_format(layout.format).bits / 8;
    }
}

// ---- Vertex buffers and palettes ----

GUEST_STDCALL(sub_00197B70, d3d_vertex_buffer_create);
Ptr<GraphicsResource> d3d_vertex_buffer_create(u32 length) {
    // create takes a size of 0 to mean that there is no data, so a length of 0 is raised to 1 and
    // the buffer still gets memory that can be locked.
    return create(GraphicsResource::type_vertex_buffer, GraphicsResource{}, std::max(length, 1u));
}

GUEST_STDCALL(sub_00197BC0, d3d_vertex_buffer_lock);
Ptr<void> d3d_vertex_buffer_lock(Ptr<GraphicsResource> buffer, u32 flags) {
    return lock_plain(buffer, flags);
}

GUEST_STDCALL(sub_00197C10, d3d_palette_lock);
Ptr<u32> d3d_palette_lock(Ptr<GraphicsResource> palette, u32 flags) {
    return lock_plain(palette, flags).as<u32>();
}

// ---- All resources ----

GUEST_STDCALL(sub_00194BD0, d3d_resource_release);
u32 d3d_resource_release(Ptr<GraphicsResource> resource) {
    const std::lock_guard lock(d3d::g_lock);
    return resource ? release(resource) : 0;
}

GUEST_STDCALL(sub_00194CB0, d3d_resource_set_data);
// Puts other data behind an existing header without copying or freeing anything. The new version
// is what shows that the contents differ, even if the address is the same as before.
void d3d_resource_set_data(Ptr<GraphicsResource> header, Ptr<void> data) {
    if (!header) {
        return;
    }
    header->data = data.address;
    header->version = next_version();
}

GUEST_STDCALL(sub_00194CE0, d3d_resource_wait);
void d3d_resource_wait(Ptr<GraphicsResource> resource) {
    const std::lock_guard lock(d3d::g_lock);
    if (!d3d::g_device.backend || !resource) {
        return;
    }
    // Two separate waits: images are synced by the address of their data, while use by the card is
    // tracked by the address of the header.
    if (is_picture(*resource)) {
        d3d::g_device.backend->sync(gpu::contiguous_address(resource->data));
    }
    d3d::g_device.backend->wait_for_resource(resource.address);
}

// ---- Headers made by the title ----

GUEST_STDCALL(sub_001A5C4A, d3d_texture_set_header);
s32 d3d_texture_set_header(u32 width, u32 height, u32 levels, u32, u32 format, u32, Ptr<TextureHeader> header, u32 data,
                           u32 pitch) {
    TextureHeader content{};
    write_layout({.format = format,
                  .width = width,
                  .height = height,
                  .depth = 1,
                  .levels = levels,
                  .pitch = pitch,
                  .cube = false},
                 content);
    // One reference but no is_created: the title owns this memory, so release counts it down to 0
    // without freeing the header or its data.
    content.common = 1 | GraphicsResource::type_texture;
    content.data = data;
    content.version = next_version();
    *header = content;
    return 0;
}

GUEST_STDCALL(sub_001A5C74, d3d_palette_set_header);
void d3d_palette_set_header(Ptr<GraphicsResource> header, u32 size_code, Ptr<void> memory) {
    // The size code takes the top two bits of the word, so it must lie in 0 to 3. Code 3, for
    // instance, becomes 0xC0000000.
    constexpr u32 largest_size_code = 3, size_code_shift = 30;
    if (header.address <= largest_size_code) {
        // Code of the title may name the size first.
        const u32 first = header.address;
        // An address of 3 or less is taken for the size code, and the two arguments change places.
        // With 2 and 0x10000, the header is at 0x10000 and the code is 2.
        header = Ptr<GraphicsResource>{size_code};
        size_code = first;
    }
    *header = {1 | GraphicsResource::type_palette | size_code << size_code_shift, memory.address, next_version()};
}

namespace {

u32 next_version() {
    // Atomic because several callers, such as d3d_resource_set_data and create, may get here
    // without holding g_lock. The first number given out is 1, which sets it apart from the 0 in a
    // zeroed header.
    static std::atomic<u32> latest = 0;
    return ++latest;
}

/// Lets the title read or write the data: waits for the card as far as the flags allow, and notes that it may change.
void prepare_for_title(Ptr<GraphicsResource> resource, u32 flags) {
    // The caller must hold g_lock and pass a resource that is not null.
    gpu::Backend* const backend = d3d::g_device.backend.get();
    const bool is_surface_header = (resource->common & GraphicsResource::type_mask) == GraphicsResource::type_surface;
    // Set only for a surface taken from a texture. Its texels belong to the texture, so waits and
    // versions have to cover both headers.
    const Ptr<TextureHeader> texture = is_surface_header ? resource.as<SurfaceHeader>()->texture : nullptr;
    if (backend && is_picture(*resource)) {
        const u32 key = gpu::contiguous_address(resource->data);
        // A title that promises not to overwrite what is in use gets the late form of the sync. A
        // read-only lock still syncs, since the title wants to see what was drawn.
        if (flags & lock_no_overwrite) {
            backend->sync_late(key);
        } else {
            backend->sync(key);
        }
    }
    // Any one of these three flags is enough to skip the wait for the card's use of the resource.
    if (backend && !(flags & (lock_without_flush | lock_no_overwrite | lock_read_only))) {
        backend->wait_for_resource(resource.address);
        if (texture) {
            backend->wait_for_resource(texture.address);
        }
    }
    // A read-only lock keeps the version, so the data still counts as unchanged. Any other lock
    // counts as a change at once, whether or not the title then writes.
    if (!(flags & lock_read_only)) {
        resource->version = next_version();
        if (texture) {
            texture->version = resource->version;
        }
    }
}

/// For resources that are nothing but data.
Ptr<void> lock_plain(Ptr<GraphicsResource> resource, u32 flags) {
    const std::lock_guard lock(d3d::g_lock);
    if (!resource) {
        return nullptr;
    }
    prepare_for_title(resource, flags);
    return Ptr<void>{gpu::contiguous_address(resource->data)};
}

// ---- Layouts ----

gpu::SurfaceLayout layout_of(const TextureHeader& header) {
    return gpu::surface_layout({.format = header.format, .size = header.size});
}

/// Fills in levels and pitch where they are 0, and writes the words that describe the texels. False when no texture
/// can be like that.
bool write_layout(gpu::SurfaceLayout layout, TextureHeader& header) {
    // Sides go up to 4096, and the pitch goes in steps of 64 bytes up to 16384.
    constexpr u32 largest_side = 4096, pitch_unit = 64, largest_pitch = 256 * pitch_unit;
    if (std::min({layout.width, layout.height, layout.depth}) == 0 ||
        std::max({layout.width, layout.height, layout.depth}) > largest_side) {
        return false;
    }

    const nv2a::TextureLayout order = nv2a::texture_format(layout.format).layout;
    const bool is_block_format = order == nv2a::TextureLayout::blocks;
    // "Even" here means that every side is a power of two, 1 included.
    const bool is_even =
        std::has_single_bit(layout.width) && std::has_single_bit(layout.height) && std::has_single_bit(layout.depth);
    // Block formats take either path: with power-of-two sides they can have levels, otherwise they
    // are stored as plain rows with a pitch.
    if (order == nv2a::TextureLayout::linear || (is_block_format && !is_even)) {
        const u32 row_size = static_cast<u32>(nv2a::texture_row_size(layout.format, layout.width));
        if (!layout.pitch) {
            // Rounds up to the next multiple of 64: a row of 100 bytes gets (100 + 63) / 64 * 64 =
            // 128.
            layout.pitch = (row_size + pitch_unit - 1) / pitch_unit * pitch_unit;
        }
        layout.levels = 1;
        // Rows of blocks must follow each other without padding. A block row of 96 bytes is
        // therefore refused even when the pitch was left at 0, because rounding makes it 128.
        const bool has_gaps = is_block_format && layout.pitch != row_size;
        if (layout.pitch < row_size || layout.pitch % pitch_unit || layout.pitch > largest_pitch || has_gaps ||
            layout.depth > 1 || layout.cube) {
            return false;
        }
    } else {
        if (!is_even) {
            return false;
        }
        const u32 most = nv2a::texture_level_count(layout.width, layout.height, layout.depth);
        // 0 asks for the full chain; a number beyond the full chain is cut down to it.
        layout.levels = layout.levels ? std::min(layout.levels, most) : most;
        layout.pitch = 0;
    }
    // The header is touched only from here on, so a refused layout leaves its words as the caller
    // set them.
    gpu::Surface words;
    gpu::surface_layout_set(layout, words);
    header.format = words.format;
    header.size = words.size;
    return true;
}

/// The format with the same texels in rows; the format itself when it has none, or is it.
u32 linear_format(u32 format) {
    using namespace nv2a;
    constexpr u32 twins[][2] = {
        {format_l8, format_lin_l8},
        {format_al8, format_lin_al8},
        {format_a1r5g5b5, format_lin_a1r5g5b5},
        {format_x1r5g5b5, format_lin_x1r5g5b5},
        {format_a4r4g4b4, format_lin_a4r4g4b4},
        {format_r5g6b5, format_lin_r5g6b5},
        {format_a8r8g8b8, format_lin_a8r8g8b8},
        {format_x8r8g8b8, format_lin_x8r8g8b8},
        {format_a8, format_lin_a8},
        {format_a8l8, format_lin_a8l8},
        {format_d24s8, format_lin_d24s8},
        {format_f24s8, format_lin_f24s8},
        {format_d16, format_lin_d16},
        {format_f16, format_lin_f16},
    };
    for (const auto& [swizzled, linear] : twins) {
        if (swizzled == format) {
            return linear;
        }
    }
    return format;
}

u64 data_size(const gpu::SurfaceLayout& layout) {
    // A pitch marks the row layout, which write_layout limits to one level, one slice and no cube,
    // so pitch times rows is the whole size.
    if (layout.pitch) {
        return u64{layout.pitch} * nv2a::texture_row_count(layout.format, layout.height);
    }
    if (layout.cube) {
        return 6 * nv2a::texture_face_size(layout.format, layout.width, layout.height, layout.levels);
    }
    return nv2a::texture_levels_size(layout.format, layout.width, layout.height, layout.levels, layout.depth);
}

SurfaceDescription describe(const gpu::SurfaceLayout& layout, u32 level, u32 type) {
    constexpr u32 no_multisampling = 0x11;
    // Narrows the layout to one level of one face and one slice, so data_size gives the bytes of
    // that part alone. The pitch is kept: linear rows of 2560 bytes at height 480 give 1,228,800.
    gpu::SurfaceLayout one = layout;
    one.width = nv2a::texture_level_side(layout.width, level);
    one.height = nv2a::texture_level_side(layout.height, level);
    one.depth = one.levels = 1;
    one.cube = false;
    return {layout.format, type, 0, static_cast<u32>(data_size(one)), no_multisampling, one.width, one.height};
}

// ---- Lives ----

/// Makes a header with one reference and, when there is a size, with data of its own; null when memory is short.
template <class Header>
Ptr<Header> create(u32 type, Header content, u64 size) {
    const Ptr<void> data = size ? allocate(size) : nullptr;
    // When the data could not be had, the header is not even asked for. When only the header
    // fails, the data is given back below, so nothing leaks.
    const Ptr<Header> header{size && !data ? 0 : kernel::heap_allocate(sizeof(Header), 16)};
    if (!header) {
        if (data) {
            sdk_contiguous_free(data);
        }
        std::fprintf(stderr, "[D3D] no memory for a resource of %llu bytes\n", static_cast<unsigned long long>(size));
        return nullptr;
    }
    // is_created is what later allows release to free the header and its data.
    content.common = 1 | type | GraphicsResource::is_created;
    content.data = data.address;
    content.version = next_version();
    *header = content;
    return header;
}

Ptr<void> allocate(u64 size) {
    constexpr u32 anywhere = 0xFFFF'FFFF, alignment = 4096, write_combined = 0x404;
    // Compared as 64 bits before the cast: a large volume can need more than 32 bits can hold, and
    // cutting the size short would yield a block far too small.
    return size <= guest::ram_size
               ? sdk_contiguous_allocate(static_cast<u32>(size), anywhere, alignment, write_combined)
               : nullptr;
}

bool is_bound(Ptr<GraphicsResource> resource) {
    using Addresses = std::array<u32, sizeof(d3d::Bindings) / 4>;
    // Reads the bindings as a plain row of addresses, which holds only while Bindings consists of
    // 4-byte guest pointers. A member of another kind would be compared as if it were an address.
    const Addresses bound = std::bit_cast<Addresses>(d3d::g_device.bound);
    return std::find(bound.begin(), bound.end(), resource.address) != bound.end();
}

u32 release(Ptr<GraphicsResource> resource) {
    // Counting down from 0 would borrow from the type and flag bits that share this word.
    if ((resource->common & GraphicsResource::reference_mask) == 0) {
        return 0;  // released too often
    }
    const u32 left = --resource->common & GraphicsResource::reference_mask;
    if (left == 0 && resource->common & GraphicsResource::is_created) {
        std::vector<Ptr<GraphicsResource>>& released = d3d::g_device.released;
        // A resource the device still uses must outlive its last reference. It waits in the
        // released list until free_when_unbound finds it in no binding.
        if (!is_bound(resource)) {
            // Its memory may be gone after this, so the count was read into left beforehand.
            free_resource(resource);
        } else if (std::find(released.begin(), released.end(), resource) == released.end()) {
            // The search keeps a resource in the list once, even if the title takes a new
            // reference while it is bound and releases it again.
            released.push_back(resource);
        }
    }
    return left;
}

void free_resource(Ptr<GraphicsResource> resource) {
    gpu::Backend* const backend = d3d::g_device.backend.get();
    const bool is_surface_header = (resource->common & GraphicsResource::type_mask) == GraphicsResource::type_surface;
    if (const Ptr<TextureHeader> texture = is_surface_header ? resource.as<SurfaceHeader>()->texture : nullptr) {
        // The data belongs to the texture, so only the reference taken by d3d_texture_get_surface
        // is given back. If it was the last one, the texture may be freed in turn.
        release(texture);
    } else {
        if (backend) {
            // The card must be done with the data before its memory goes back, or it could read
            // what the next owner writes there.
            backend->wait_for_resource(resource.address);
            if (is_picture(*resource)) {
                backend->forget(resource->data, static_cast<u32>(data_size(layout_of(*resource.as<TextureHeader>()))));
            }
        }
        sdk_contiguous_free(Ptr<void>{resource->data});
    }
    if (backend) {
        // Done before the header is freed, since the heap may hand out the same address for
        // another resource.
        backend->forget_resource(resource.address);
    }
    kernel::heap_free(resource.address);
}

}  // namespace

}  // namespace hle

namespace d3d {

void free_when_unbound(Ptr<hle::GraphicsResource> resource) {
    // The order matters: erase takes the resource off the list, so it may run only once no binding
    // is left. A resource that was not waiting is left alone.
    if (g_device.released.empty() || hle::is_bound(resource) || !std::erase(g_device.released, resource)) {
        return;
    }
    // With a reference again it stays alive but is off the list; its next release to 0 decides
    // anew.
    if ((resource->common & hle::GraphicsResource::reference_mask) == 0) {  // the title may have asked for it again
        hle::free_resource(resource);
    }
}

gpu::Surface surface_of(Ptr<hle::TextureHeader> header) {
    return header ? gpu::Surface{header.address, header->data, header->format, header->size, header->version}
                  : gpu::Surface{};
}

}  // namespace d3d
