// Whether the title has written into a surface itself is seen by comparing guest memory with what was there before.
#include "gpu/render_targets.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <utility>
#include <vector>

#include "gpu/guest_texels.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace gpu {
namespace {

// As f64, so that adding 0.5 for rounding stays exact. In f32, 16777215 + 0.5 would become
// 16777216, which no longer fits 24 bits.
constexpr f64 largest_depth = 0xFF'FFFF;

/// For texels that the title wrote into a finer picture: so it can read them back.
constexpr graphics::Filter from_title = graphics::Filter::point;

// Rounds to the nearest pixel, so 5 at 1.5 becomes 8, and gives at least 1 because a texture needs
// a side.
u32 scaled(u32 side, f32 scale) {
    return std::max(1u, static_cast<u32>(std::lround(static_cast<f32>(side) * scale)));
}

graphics::Rect whole(const graphics::Texture& texture) {
    const graphics::TextureOptions& options = graphics::texture_options(texture);
    return {0, 0, options.width, options.height};
}

graphics::Box box_of(const graphics::Rect& rect) {
    return {static_cast<u32>(rect.x), static_cast<u32>(rect.y), 0, rect.width, rect.height, 1};
}

// Colour formats count as alike here, since create makes the same kind of image for all of them.
// Only the step between colour and depth needs a new one.
bool same_size(const SurfaceLayout& a, const SurfaceLayout& b) {
    return a.width == b.width && a.height == b.height &&
           nv2a::texture_format_is_depth(a.format) == nv2a::texture_format_is_depth(b.format);
}

// Keeps the surface beside the hash, so that the same bytes can be hashed again later even if the
// target has changed its format or size by then.
GuestContent content_of(const Surface& surface) {
    const std::span<const u8> texels = guest_texels(surface);
    return {surface, hash_of(texels.data(), texels.size(), 0)};
}

/// First fewer samples, then fewer pixels, down to those of the console.
Quality next_lower(const Quality& quality) {
    // From scale 2 with 4 samples the steps are 2 samples, 1 sample and then scale 1 with 1
    // sample.
    if (quality.samples > 1) {
        return {quality.scale_x, quality.scale_y, quality.samples / 2};
    }
    return {std::max(quality.scale_x / 2, 1.0f), std::max(quality.scale_y / 2, 1.0f), 1};
}

/// One picture of a texture, as the title would draw into it.
Surface part_of(const Surface& texture, const graphics::Level& level) {
    // The result has a single level and is no cube, so it can be looked up like any surface that
    // was drawn into. Its address skips the faces before this one and then the larger levels of
    // its own face.
    SurfaceLayout layout = surface_layout(texture);
    Surface part = texture;
    part.data += static_cast<u32>(
        level.face * nv2a::texture_face_size(layout.format, layout.width, layout.height, layout.levels, layout.pitch) +
        nv2a::texture_levels_size(layout.format, layout.width, layout.height, level.level));
    layout.width = nv2a::texture_level_side(layout.width, level.level);
    layout.height = nv2a::texture_level_side(layout.height, level.level);
    layout.levels = 1;
    layout.cube = false;
    surface_layout_set(layout, part);
    return part;
}

}  // namespace

graphics::Rect scaled(const Rect& rect, f32 scale_x, f32 scale_y) {
    // Rounds edges instead of sizes, so that neighbours still meet. At 1.5, the spans 0 to 1 and 1
    // to 2 become 0 to 2 and 2 to 3, with neither gap nor overlap. A rectangle whose edges are
    // reversed gets size 0.
    const auto edge = [](s32 side, f32 scale) { return static_cast<s32>(std::lround(static_cast<f32>(side) * scale)); };
    const s32 left = edge(rect.left, scale_x), top = edge(rect.top, scale_y);
    const s32 right = edge(rect.right, scale_x), bottom = edge(rect.bottom, scale_y);
    return {left, top, static_cast<u32>(std::max(right - left, 0)), static_cast<u32>(std::max(bottom - top, 0))};
}

// Meant to be called again and again with the same wish. Each call after a failed create goes down
// one step, until the quality is the default one; a new wish starts from the top. Existing images
// are not touched here: draw_into makes them anew when their quality differs.
void RenderTargets::set_quality(const Quality& wanted) {
    const bool is_new = !(std::exchange(wanted_quality_, wanted) == wanted);
    if (is_new) {
        quality_ = wanted;
    } else if (lacks_room_ && !(quality_ == Quality{})) {
        quality_ = next_lower(quality_);
        std::fprintf(stderr, "[KDLX] the card has no room for such fine pictures: drawing %.2fx, %u samples\n",
                     quality_.scale_y, quality_.samples);
    }
    lacks_room_ = false;
}

// Gives the image to draw into, made or remade if needed, and with what the title wrote into its
// memory already in it. Null when the surface has no address or the image cannot be made.
RenderTarget* RenderTargets::draw_into(const Surface& surface) {
    if (!surface.data) {
        return nullptr;
    }
    // This adds an entry without an image when the address is new. It stays when create fails,
    // which is why the other methods test `image`.
    RenderTarget& target = targets_[contiguous_address(surface.data)];
    const SurfaceLayout layout = surface_layout(surface);
    const bool fits = target.image && same_size(target.layout, layout);
    if ((!fits || !(target.quality == quality_)) && !create(surface, target)) {
        return nullptr;
    }
    // By now the memory may belong to a texture with other texels.
    target.layout = layout;
    // title_wrote hashes the memory as target.surface describes it, so format and size must be
    // current. The version is left old on purpose: title_wrote compares it with the one in
    // `surface`.
    target.surface.format = surface.format;
    target.surface.size = surface.size;
    // title_wrote comes first so that it runs even if the target is already marked as replaced; it
    // brings the record of guest memory up to date.
    if (title_wrote(surface, target) || target.is_replaced) {
        take_over(target);
    }
    target.surface = surface;
    // Spares further looks at the memory in this frame unless the surface's version changes.
    target.compared = frame_;
    target.used = second_;
    return &target;
}

// Gives the picture only while it is newer than guest memory. Once the title has written there,
// is_replaced stays set and this returns null until draw_into takes the new texels over. Callers
// such as copy then read the texture from guest memory.
RenderTarget* RenderTargets::find(const Surface& surface) {
    const auto found = targets_.find(contiguous_address(surface.data));
    if (found == targets_.end() || !found->second.image || !same_size(found->second.layout, surface_layout(surface))) {
        return nullptr;
    }
    RenderTarget& target = found->second;
    target.used = second_;
    target.is_replaced |= title_wrote(surface, target);
    return target.is_replaced ? nullptr : &target;
}

void RenderTargets::next_frame() {
    // Must come before the loop below: title_wrote gets the target's own surface there, with an
    // equal version, and would not look at the memory if the frame were still the same.
    ++frame_;
    const u32 second = present_second();
    // The rest runs only when the second has changed, since title_wrote may hash whole surfaces.
    if (std::exchange(second_, second) == second) {
        return;
    }
    for (auto item = targets_.begin(); item != targets_.end();) {
        RenderTarget& target = item->second;
        // The title may still come back to a picture as long as its memory is not used for something else.
        const bool is_over =
            second - target.used > kept_seconds && (nv2a::texture_format_is_depth(target.layout.format) ||
                                                    target.is_replaced || title_wrote(target.surface, target));
        item = is_over ? targets_.erase(item) : std::next(item);
    }
}

/// Makes the images. What an equally large surface showed before stays.
bool RenderTargets::create(const Surface& surface, RenderTarget& target) {
    const SurfaceLayout layout = surface_layout(surface);
    const bool is_depth = nv2a::texture_format_is_depth(layout.format);
    graphics::Owned<graphics::Texture> image = graphics::texture_create(
        device_, {
                     .format = is_depth ? graphics::Format::depth24_stencil8 : graphics::Format::bgra8,
                     .width = scaled(layout.width, quality_.scale_x),
                     .height = scaled(layout.height, quality_.scale_y),
                     .samples = quality_.samples,
                     .target = true,
                 });
    // Nothing in the target has changed yet, so its old image survives. The flag makes the next
    // set_quality ask for less.
    if (!image) {
        lacks_room_ = true;
        return false;
    }
    const bool keeps_picture = target.image && same_size(target.layout, layout);
    // The old picture is stretched to the new size, through its resolved copy if it has several
    // samples. Depths are not carried over.
    if (graphics::Texture* const before = keeps_picture && !is_depth ? readable(target) : nullptr) {
        painter_.copy(*image, {}, *before, whole(*before));
    }
    // For another size or kind, the old record of guest memory no longer applies. Without a record
    // title_wrote reports the memory as written, and draw_into then starts from the title's own
    // texels. For depths the present content is recorded, so that write_to_guest can still tell
    // whether the title has changed it.
    if (!keeps_picture) {
        const std::scoped_lock guard(guest_lock_);
        guest_contents_.erase(contiguous_address(surface.data));
        if (is_depth) {  // title_wrote does not look at these
            guest_contents_.emplace(contiguous_address(surface.data), content_of(surface));
        }
        target.compared = 0;
        target.is_replaced = target.is_shown = false;
    }
    target.surface = surface;
    target.layout = layout;
    target.quality = quality_;
    target.image = std::move(image);
    // These two were made for the old image's size and samples. They are made again when first
    // needed.
    target.readable = nullptr;
    target.small = nullptr;
    target.readable_is_old = true;
    return true;
}

/// Whether the title has written into the surface's memory since that was last looked at. Looks when the title has
/// asked for access, and once in each frame while nothing is drawn.
bool RenderTargets::title_wrote(const Surface& surface, RenderTarget& target) {
    // Depths are not compared here, so this is false for them. For colours, a second look in the
    // same frame needs a new version.
    if (nv2a::texture_format_is_depth(target.layout.format) ||
        (target.compared == frame_ && target.surface.version == surface.version)) {
        return false;
    }
    target.compared = frame_;
    target.surface.version = surface.version;
    if (guest_texels(target.surface).empty()) {
        return false;
    }
    const std::scoped_lock guard(guest_lock_);  // the title's thread may be putting a late copy there
    // Without a record the memory counts as written, so the first look at an address is true.
    const auto [known, is_new] = guest_contents_.try_emplace(contiguous_address(target.surface.data));
    // Hashes the memory as it was described when recorded. Otherwise a mere change of format or
    // size would look like writing by the title.
    if (!is_new && known->second == content_of(known->second.surface)) {
        return false;
    }
    known->second = content_of(target.surface);
    // Guest memory now holds the newer picture, so sync must not write the old one over it.
    target.guest_is_old = false;
    return true;
}

/// Makes what the title has written the picture.
void RenderTargets::take_over(RenderTarget& target) {
    target.is_replaced = false;
    // Without a texture for this memory the image keeps what it had.
    if (graphics::Texture* const picture = textures_.find({.surface = target.surface})) {
        painter_.copy(*target.image, {}, *picture, whole(*picture), from_title);
        target.readable_is_old = true;
    }
}

// Gives a picture with one sample that can be sampled or copied from. That is the image itself if
// it has one sample and is not bound, else a separate copy. Null when the copy cannot be made.
graphics::Texture* RenderTargets::readable(RenderTarget& target, bool is_bound) {
    const graphics::TextureOptions& options = graphics::texture_options(*target.image);
    if (options.samples == 1 && !is_bound) {
        return target.image.get();
    }
    if (!target.readable) {
        graphics::TextureOptions single = options;
        single.samples = 1;
        target.readable = graphics::texture_create(device_, single);
        target.readable_is_old = true;
    }
    // The copy is refreshed only when marked as old. The flag is left alone if there is no
    // texture, so the refresh is not lost.
    if (target.readable && std::exchange(target.readable_is_old, false)) {
        if (options.samples > 1) {
            graphics::texture_resolve(commands_, *target.readable, *target.image);
        } else {
            graphics::texture_copy(commands_, *target.readable, {}, {}, *target.image, {}, {});
        }
    }
    return target.readable.get();
}

// Puts a cube or a texture with levels together when the title has drawn at least one of its
// pictures. Null means that there is nothing to assemble, or that a texture for it is lacking.
graphics::Texture* RenderTargets::assembled(const Texture& texture) {
    const SurfaceLayout layout = surface_layout(texture.surface);
    const u32 faces = layout.cube ? 6 : 1;
    if (faces * layout.levels == 1 || layout.depth > 1 || nv2a::texture_format_is_depth(layout.format)) {
        return nullptr;
    }
    // Whoever draws levels draws the second one. The first alone is shown in all sizes.
    if (!layout.cube && !find(part_of(texture.surface, {.level = 1}))) {
        return nullptr;
    }

    // Ordered by face and then by level, with null for pictures that were not drawn. The loop
    // below relies on this: with 3 levels, entry 7 is level 7 % 3 = 1 of face 7 / 3 = 2.
    std::vector<RenderTarget*> parts;
    for (u32 face = 0; face < faces; ++face) {
        for (u32 level = 0; level < layout.levels; ++level) {
            parts.push_back(find(part_of(texture.surface, {level, face})));
        }
    }
    const auto drawn = std::ranges::find_if(parts, [](const RenderTarget* part) { return part != nullptr; });
    // Supplies the pictures that were not drawn, as guest memory has them.
    graphics::Texture* const rest = drawn == parts.end() ? nullptr : textures_.find(texture);
    if (!rest) {
        return nullptr;
    }

    const graphics::TextureOptions options{
        .kind = layout.cube ? graphics::TextureKind::cube : graphics::TextureKind::flat,
        .width = scaled(layout.width, layout.cube ? quality_.scale_y : quality_.scale_x),
        .height = scaled(layout.height, quality_.scale_y),
        .levels = layout.levels,
    };
    // Kept with the first target that was drawn, so that the next call can use it again if size,
    // kind and levels still match.
    graphics::Owned<graphics::Texture>& whole = (*drawn)->whole;
    if (!whole || !(graphics::texture_options(*whole) == options)) {
        whole = graphics::texture_create(device_, options);
    }
    for (u32 i = 0; whole && i < parts.size(); ++i) {
        const graphics::Level place{i % layout.levels, i / layout.levels};
        // The `true` asks for a copy even with one sample, so the image that draws go into is not
        // read directly.
        graphics::Texture* const picture = parts[i] ? readable(*parts[i], true) : rest;
        if (picture) {
            graphics::texture_copy(commands_, *whole, place, {}, *picture, parts[i] ? graphics::Level{} : place, {});
        }
    }
    return whole.get();
}

// Copies rectangles between surfaces, given in the title's pixels. Without rectangles the whole
// source is copied, and a rectangle without a point keeps its position.
void RenderTargets::copy(const Surface& source, const Surface& destination, std::span<const Rect> rects,
                         std::span<const Point> points) {
    // The destination goes first. If both surfaces are the same memory, the title's texels have
    // been taken over by the time find looks, so it does not refuse the target as replaced. The
    // image is then source and destination at once, and readable makes a separate copy.
    RenderTarget* const to = draw_into(destination);
    RenderTarget* const from = find(source);
    graphics::Texture* const picture = from ? readable(*from, from == to) : textures_.find({.surface = source});
    if (!to || !picture) {
        return;
    }
    const SurfaceLayout layout = surface_layout(source);
    const graphics::TextureOptions& options = graphics::texture_options(*picture);
    if (graphics::format_is_depth(options.format) != nv2a::texture_format_is_depth(to->layout.format)) {
        return;  // colours are no depths
    }
    // Taken from the picture's real size, since it may be a guest texture or a target of another
    // quality. A picture 1280 wide for a surface of 640 gives 2.
    const f32 scale_x = static_cast<f32>(options.width) / static_cast<f32>(layout.width);
    const f32 scale_y = static_cast<f32>(options.height) / static_cast<f32>(layout.height);
    const Rect all{0, 0, static_cast<s32>(layout.width), static_cast<s32>(layout.height)};
    bool is_changed = false;
    for (size_t i = 0; i < std::max<size_t>(rects.size(), 1); ++i) {
        const Rect& rect = rects.empty() ? all : rects[i];
        const Point point = i < points.size() ? points[i] : Point{rect.left, rect.top};
        // The rectangle moved to its point: 10, 10 to 50, 30 with the point 100, 200 becomes 100,
        // 200 to 140, 220.
        const Rect place{point.x, point.y, point.x + rect.right - rect.left, point.y + rect.bottom - rect.top};
        const graphics::Rect part = scaled(rect, scale_x, scale_y);
        const graphics::Rect area = scaled(place, to->quality.scale_x, to->quality.scale_y);
        if (!part.width || !part.height) {
            continue;
        }
        if (!graphics::format_is_depth(options.format)) {
            is_changed |= painter_.copy(*to->image, area, *picture, part, from ? graphics::Filter::linear : from_title);
        } else {
            is_changed |= graphics::texture_copy(commands_, *to->image, {}, box_of(area), *picture, {}, box_of(part));
        }
    }
    if (is_changed) {
        to->changed();
    }
}

// ---- To guest memory ----

void RenderTargets::sync(u32 data) {
    {
        const std::scoped_lock guard(guest_lock_);
        late_copies_.erase(contiguous_address(data));  // older than what follows
    }
    const auto found = targets_.find(contiguous_address(data));
    if (found == targets_.end() || !found->second.image || !found->second.guest_is_old) {
        return;
    }
    RenderTarget& target = found->second;
    // read only records commands. The buffer holds the picture after they were submitted and the
    // fence has passed.
    if (!read(target, synced_) || !graphics::fence_wait(device_, graphics::submit(commands_))) {
        return;
    }
    if (!write_to_guest(target.surface, synced_)) {
        target.compared = 0;  // the next draw looks at what is there
    }
    target.guest_is_old = false;
}

// Starts what sync does, but leaves the waiting and writing to deliver_late. Each copy has its own
// buffer, since several may be under way, while sync can use synced_ again each time.
void RenderTargets::record_late(u32 data) {
    LateCopy copy;
    const auto found = targets_.find(contiguous_address(data));
    if (found != targets_.end() && found->second.image && found->second.guest_is_old) {
        RenderTarget& target = found->second;
        copy.surface = target.surface;
        if (!read(target, copy.picture)) {
            return;
        }
        copy.fence = graphics::submit(commands_);
    }
    // Stored even if there was nothing to read. Such an entry has no buffer, and deliver_late
    // removes it without writing.
    const std::scoped_lock guard(guest_lock_);
    late_copies_.insert_or_assign(contiguous_address(data), std::move(copy));
}

// Asks for the fence instead of waiting for it. False means that no copy is recorded or that the
// card is not done, and the entry then stays for another try. Does not touch targets_, which has
// no lock here.
bool RenderTargets::deliver_late(u32 data) {
    LateCopy copy;
    {
        const std::scoped_lock guard(guest_lock_);
        const auto found = late_copies_.find(contiguous_address(data));
        if (found == late_copies_.end() || !graphics::fence_done(device_, found->second.fence)) {
            return false;
        }
        // Moved out so that the lock can be released: write_to_guest takes it itself.
        copy = std::move(found->second);
        late_copies_.erase(found);
    }
    if (copy.picture.buffer) {
        write_to_guest(copy.surface, copy.picture);
    }
    return true;
}

void RenderTargets::forget(u32 data, u32 size) {
    // Relies on unsigned wrapping to test both ends at once. With a start of 0x1000 and a size of
    // 0x100, 0x10FF gives 0xFF and matches, while 0xFFF wraps to a huge number and does not.
    const auto lies_there = [&](const auto& item) { return item.first - contiguous_address(data) < size; };
    std::erase_if(targets_, lies_there);
    const std::scoped_lock guard(guest_lock_);
    std::erase_if(late_copies_, lies_there);
    std::erase_if(guest_contents_, lies_there);
}

/// Has the card write the picture where the processor can read it.
bool RenderTargets::read(RenderTarget& target, ReadPicture& result) {
    graphics::Texture* const picture = guest_sized(target);
    if (!picture) {
        return false;
    }
    result.width = graphics::texture_options(*picture).width;
    result.height = graphics::texture_options(*picture).height;
    const u32 size = result.width * result.height * static_cast<u32>(sizeof(u32));
    // A buffer that is large enough is used again, so it may be larger than the picture. Width and
    // height are kept in the result for that reason.
    if (!result.buffer || graphics::buffer_size(*result.buffer) < size) {
        result.buffer = graphics::buffer_create(device_, size, graphics::BufferUse::readback);
    }
    return result.buffer && graphics::texture_read(commands_, *picture, {}, {}, *result.buffer);
}

/// Depths stay as large as they are, since not every card can scale them.
graphics::Texture* RenderTargets::guest_sized(RenderTarget& target) {
    graphics::Texture* const picture = readable(target);
    const graphics::TextureOptions& options = graphics::texture_options(*target.image);
    const SurfaceLayout& layout = target.layout;
    if (!picture || graphics::format_is_depth(options.format) ||
        (options.width == layout.width && options.height == layout.height)) {
        return picture;
    }
    // Made once for each image and filled anew with each call.
    if (!target.small) {
        target.small = graphics::texture_create(
            device_, {.format = options.format, .width = layout.width, .height = layout.height, .target = true});
    }
    return target.small && painter_.copy(*target.small, {}, *picture, whole(*picture)) ? target.small.get() : nullptr;
}

/// The depths that the title would have: those in the middle of its own pixels, from 0 to 2^24 - 1.
std::vector<u32> RenderTargets::guest_depths(const SurfaceLayout& layout, const ReadPicture& picture) const {
    const u32* const pixels = reinterpret_cast<const u32*>(graphics::buffer_data(*picture.buffer));
    const bool is_float = graphics::limits(device_).depth24_is_float;
    std::vector<u32> depths;
    depths.reserve(layout.width * layout.height);
    for (u32 y = 0; y < layout.height; ++y) {
        // The division comes before the last factor, so that whole rows are skipped. With 960 rows
        // for 480, row 0 reads 960 / 960 = 1 and row 1 reads 2880 / 960 = 3. At equal heights each
        // row reads itself.
        const u32* const row = pixels + (2 * y + 1) * picture.height / (2 * layout.height) * picture.width;
        for (u32 x = 0; x < layout.width; ++x) {
            const u32 pixel = row[(2 * x + 1) * picture.width / (2 * layout.width)];
            // A float depth of 0.5 gives 8388607.5 + 0.5 = 8388608, and 1.0 gives 16777215.
            // Otherwise the depth is in the low 24 bits, and the mask drops what lies above.
            depths.push_back(is_float ? static_cast<u32>(std::bit_cast<f32>(pixel) * largest_depth + 0.5)
                                      : pixel & 0xFF'FFFF);
        }
    }
    return depths;
}

/// Leaves alone what the title has written since the memory was last looked at: it may be something else altogether.
bool RenderTargets::write_to_guest(const Surface& surface, const ReadPicture& picture) {
    const SurfaceLayout layout = surface_layout(surface);
    std::span pixels(reinterpret_cast<const u32*>(graphics::buffer_data(*picture.buffer)),
                     size_t{picture.width} * picture.height);
    // Declared out here because `pixels` may point into it until the texels are written. Colours
    // need no such step, as guest_sized has already brought them to the surface's size.
    std::vector<u32> depths;
    if (nv2a::texture_format_is_depth(layout.format)) {
        depths = guest_depths(layout, picture);
        pixels = depths;
    }
    const std::scoped_lock guard(guest_lock_);
    const auto known = guest_contents_.find(contiguous_address(surface.data));
    // Without a record there is nothing to compare with, and the picture is written.
    if (known != guest_contents_.end() && !(known->second == content_of(known->second.surface))) {
        return false;
    }
    guest_texels_write(surface, pixels);
    // Recorded under the same lock as the write, so that title_wrote does not take these texels
    // for the title's own.
    guest_contents_.insert_or_assign(contiguous_address(surface.data), content_of(surface));
    return true;
}

}  // namespace gpu
