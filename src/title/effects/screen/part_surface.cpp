// The surface of a part is drawn from the triangles that the hero would bump into.
#include "title/effects/screen/part_surface.h"

#include <algorithm>
#include <cstring>

#include "title/collision/collision_query.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_material.h"
#include "title/effects/screen/screen_grab.h"
#include "title/effects/screen/surface_effect.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/models/model_collision_query.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Draws chosen room parts from their collision triangles instead of their models. Parts are
// registered by room and name, bound to a model when a room callback reports their room, and given
// triangles at the first drawing after the model is loaded. Two shared things follow the number of
// users: the picture is in demand while any part is bound, and the render targets exist while any
// part has triangles. part_surface_init must run before parts are registered, as it empties the
// table.
std::span<PartSurfaceRecord> all_surfaces() {
    return part_surfaces.first(*part_surface_count);
}

bool any_is_bound() {
    return std::ranges::any_of(all_surfaces(), [](const PartSurfaceRecord& surface) { return bool{surface.part}; });
}

/// The room's first model of that name.
Ptr<ModelInstance> find_part(const RoomRecord& room, Ptr<char> name) {
    for (const RoomInstance& instance : items(room.instances, room.instance_count)) {
        // Instances without a frame and nodes of other types are passed over, which makes the cast
        // below valid.
        if (instance.frame && instance.frame->type == *model_node_type && text_equals(instance.name, name)) {
            return instance.frame.as<ModelInstance>();
        }
    }
    return nullptr;
}

/// Parts with triangles; the render targets exist while there are any.
constexpr Ptr<u32> built_part_surface_count{0x34FCA0};

void release_triangles(PartSurfaceRecord& surface) {
    if (!surface.triangles) {
        return;
    }
    part_surface_release_triangles(surface.triangles);
    surface.triangles = nullptr;
    // The counterpart of the count in build_missing_triangles. With two built surfaces it goes
    // from 2 to 1 and then to 0, and only the last step releases the targets.
    if (--*built_part_surface_count == 0) {
        surface_effect_release();
    }
}

/// Builds the triangles as soon as the part's model is loaded.
void build_missing_triangles() {
    for (PartSurfaceRecord& surface : all_surfaces()) {
        // The temporary ResourceUse merely asks whether the model is there. A surface whose model
        // is missing is tried again at the next drawing.
        if (!surface.part || surface.triangles || !ResourceUse<ModelResource>(surface.part->file)) {
            continue;
        }
        surface.triangles = part_surface_build_triangles(surface.part);
        // The count is compared before it grows, so just the step from 0 to 1 creates the targets.
        // A failed build is not counted.
        if (surface.triangles && (*built_part_surface_count)++ == 0) {
            surface_effect_create();
        }
    }
}

bool is_shown(const PartSurfaceRecord& surface) {
    return surface.part && surface.triangles && surface.room->is_active && !surface.part->is(SceneFrame::hidden);
}

constexpr Ptr<u32> part_surfaces_use_targets{0x34FAB0};  // 1: drawn through the scrolling render targets

// With targets this only queues the triangles, and surface_effect_draw must follow; without them
// the part is drawn at once.
void draw(const PartSurfaceRecord& surface) {
    if (*part_surfaces_use_targets) {
        surface_effect_add_mesh(surface.part, surface.triangles);
    } else {
        part_surface_draw_direct(surface.part, surface.triangles);
    }
}

}  // namespace

GUEST_FUNCTION(sub_000F4CB0, part_surface_init);
void part_surface_init() {
    *part_surfaces_use_targets = 1;
    part_surface_load_resources();
    *part_surface_count = 0;
    *built_part_surface_count = 0;
    const FileFolder folder(empty_text);
    *part_surface_picture = resource_acquire_idle(Text{0x20BF2C, "surface.tga"});
    *part_surface_picture_data = nullptr;
}

GUEST_FUNCTION(sub_000F4D00, part_surface_shutdown);
void part_surface_shutdown() {
    // Must be asked before the loop below clears the parts. The picture was acquired idle and is
    // demanded from the first bound part on, so the kind of release depends on whether one is
    // still bound.
    if (any_is_bound()) {
        resource_release(*part_surface_picture);
    } else {
        resource_release_idle(*part_surface_picture);
    }
    *part_surface_picture = nullptr;
    for (PartSurfaceRecord& surface : all_surfaces()) {
        release_triangles(surface);
        surface.part = nullptr;
    }
    part_surface_release_resources();
}

GUEST_FUNCTION(sub_000F4D90, part_surface_register);
void part_surface_register(Ptr<char> room_name, Ptr<char> part_name) {
    const Ptr<RoomRecord> room =
        *part_surface_count < u32{part_surfaces.size()} ? room_find_by_name(room_name) : nullptr;
    if (room) {
        PartSurfaceRecord& surface = part_surfaces[(*part_surface_count)++];
        surface = {.room = room};
        // The assignment above has filled the name with zeros and the last byte is not copied
        // over, so a longer name is cut short but still ends in zero.
        std::strncpy(surface.part_name, &*part_name, sizeof(surface.part_name) - 1);
    }
}

GUEST_FUNCTION(sub_000F4E10, part_surface_register_callbacks);
void part_surface_register_callbacks() {
    room_callback_add(part_surface_bind, part_surface_unbind, 0);
}

GUEST_FUNCTION(sub_000F4AA0, part_surface_bind);
void part_surface_bind(Ptr<RoomRecord> room, u32) {
    for (PartSurfaceRecord& surface : all_surfaces()) {
        // Parts already bound are skipped, so a repeated call for the same room does not demand
        // the picture again.
        const Ptr<ModelInstance> part =
            surface.room == room && !surface.part ? find_part(*room, Ptr<char>::of(surface.part_name[0])) : nullptr;
        if (part) {
            // Has to be tested before surface.part is set, or the first part would count itself
            // and the picture would never be demanded.
            if (!any_is_bound()) {
                resource_demand(*part_surface_picture);
            }
            surface.part = part;
            part->set(SceneFrame::not_listed, true);
        }
    }
}

GUEST_FUNCTION(sub_000F4B80, part_surface_unbind);
void part_surface_unbind(Ptr<RoomRecord> room, u32) {
    constexpr u8 unload_delay = 3;
    for (PartSurfaceRecord& surface : all_surfaces()) {
        if (surface.room != room || !surface.part) {
            continue;
        }
        release_triangles(surface);
        surface.part = nullptr;
        // Asked after this part is cleared. With two bound parts in the room, the first pass finds
        // the other one and goes on; the second finds none and gives the picture up.
        if (any_is_bound()) {
            continue;
        }
        // During loading the demand ends at once; otherwise it is dropped with a delay.
        if (*game_state == GameState::loading) {
            resource_drop_demand(*part_surface_picture);
        } else {
            resource_drop_demand_later(*part_surface_picture, unload_delay);
        }
    }
}

GUEST_FUNCTION(sub_000F4E30, part_surface_draw);
void part_surface_draw() {
    // Must come before the test below, because a surface without triangles does not count as
    // shown.
    build_missing_triangles();
    if (std::ranges::none_of(all_surfaces(), is_shown)) {
        return;
    }
    render_reset_draw_state();
    // Keeps the picture in use until the function returns. The shared pointer to its data is valid
    // just as long, and is therefore cleared at the end.
    const ResourceUse<TextureRecord> picture(*part_surface_picture);
    *part_surface_picture_data = picture;
    if (!picture) {
        return;
    }
    // Once per drawing and before anything is queued, however many surfaces are shown.
    if (*part_surfaces_use_targets) {
        surface_effect_update();
    }
    for (const PartSurfaceRecord& surface : all_surfaces()) {
        if (is_shown(surface)) {
            draw(surface);
        }
    }
    if (*part_surfaces_use_targets) {
        surface_effect_draw();
    }
    *part_surface_picture_data = nullptr;
}

GUEST_FUNCTION(sub_000F4FB0, part_surface_build_triangles);
Ptr<PartTriangleList> part_surface_build_triangles(Ptr<ModelInstance> part) {
    // Half size of the box in which a part's triangles are gathered.
    constexpr Number part_surface_reach{0x20BF44, 1000};
    const Ptr<PartTriangleList> list = heap_new<PartTriangleList>();
    if (!list) {
        return nullptr;
    }
    const auto reach = static_cast<f32>(part_surface_reach);
    collision_query_begin();
    // With identity in place of the part's own matrix, the corners come out relative to the part,
    // so they stay right when it moves; drawing applies the matrix. The box reaches from -1000 to
    // 1000 on each axis.
    model_collision_query_box(part, identity, {reach, reach, reach}, identity);
    list->triangles = heap_new<Vec3[3]>(*collision_hit_count);
    // If there is no memory for the triangles the count is 0, yet the list is still returned. The
    // caller then takes the surface for built and does not try again.
    list->count = list->triangles ? *collision_hit_count : 0;
    for (u32 i = 0; i < list->count; ++i) {
        for (u32 corner = 0; corner < 3; ++corner) {
            // The hits belong to the running query, so they are copied before collision_query_end.
            list->triangles[i][corner] = (*collision_hits)[i].corners[corner].xyz();
        }
    }
    collision_query_end();
    return list;
}

GUEST_FUNCTION(sub_000F52D0, part_surface_release_triangles);
// The list owns both arrays, and they must go first because their addresses are stored in it. The
// caller has to clear its own pointer, as release_triangles does.
void part_surface_release_triangles(Ptr<PartTriangleList> list) {
    heap_free(list->flags);
    heap_free(list->triangles);
    heap_free(list);
}

constexpr Ptr<EffectMaterial> part_surface_material{0x34FCA8};

GUEST_FUNCTION(sub_000F53E0, part_surface_draw_direct);
void part_surface_draw_direct(Ptr<ModelInstance> part, Ptr<PartTriangleList> list) {
    Mat4 place;
    scene_frame_interpolated_matrix(part, place);
    // The triangles are stored relative to the part, so its interpolated matrix brings them into
    // the world.
    render_set_world(place);
    const CurrentMaterial material(*part_surface_material);
    // Declared after the material and so destroyed before it, which ends the run while the
    // material is still set.
    const PrimitiveRun run(PrimitiveKind::triangles);
    const u32 colour = primitive_batch_pack_colour(0.1f, 0.1f, 0.5f, 0.75f);
    for (const auto& triangle : items(list->triangles, list->count)) {
        for (const Vec3& corner : triangle) {
            run.add({corner, colour});
        }
    }
}

GUEST_FUNCTION(sub_000F5300, part_surface_load_resources);
void part_surface_load_resources() {
    part_surface_load_material();
    surface_effect_reset();
}

GUEST_FUNCTION(sub_000F5310, part_surface_release_resources);
// The render targets are not released here: release_triangles does that with the last built
// surface, which is why the shutdown empties all surfaces first.
void part_surface_release_resources() {
    part_surface_release_material();
    screen_grab_release_first();
}

constexpr Ptr<Ptr<ResourceRecord>> part_surface_texture{0x34FD08};  // of the material
constexpr Ptr<Ptr<TextureRecord>> part_surface_texture_data{0x34FD0C};

GUEST_FUNCTION(sub_000F5370, part_surface_load_material);
// Acquires the same picture that part_surface_init does, but as a separate use with its own
// release in part_surface_release_material.
void part_surface_load_material() {
    effect_material_init(*part_surface_material, nullptr, BlendMode::blend);
    const FileFolder folder(empty_text);
    *part_surface_texture = resource_acquire(Text{0x20BF2C, "surface.tga"});
    *part_surface_texture_data = resource_fetch(*part_surface_texture).as<TextureRecord>();
}

GUEST_FUNCTION(sub_000F53C0, part_surface_release_material);
void part_surface_release_material() {
    if (*part_surface_texture_data) {
        // Takes back the use counted by resource_fetch. This applies only if the fetch gave data,
        // and must happen before the record is released below.
        --(*part_surface_texture)->fetch_count;
        *part_surface_texture_data = nullptr;
    }
    resource_release(*part_surface_texture);
    effect_material_release(*part_surface_material);
}

GUEST_FUNCTION(sub_000F5320, part_surface_create_targets);
// This function and the four after it just pass the call on to the surface effect, which the code
// above calls directly.
void part_surface_create_targets() {
    surface_effect_create();
}

GUEST_FUNCTION(sub_000F5330, part_surface_release_targets);
void part_surface_release_targets() {
    surface_effect_release();
}

GUEST_FUNCTION(sub_000F5340, part_surface_advance_scroll);
void part_surface_advance_scroll() {
    surface_effect_update();
}

GUEST_FUNCTION(sub_000F5350, part_surface_queue_part);
void part_surface_queue_part(Ptr<ModelInstance> part, Ptr<PartTriangleList> list) {
    surface_effect_add_mesh(part, list);
}

GUEST_FUNCTION(sub_000F5360, part_surface_draw_queue);
// Draws what part_surface_queue_part has collected. part_surface_draw shows the order to keep:
// advance the scroll, queue the parts, then draw.
void part_surface_draw_queue() {
    surface_effect_draw();
}

}  // namespace title
