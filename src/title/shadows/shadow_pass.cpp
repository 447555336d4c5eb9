// A shadow is a picture of its caster as the light sees it, thrown from the light onto what lies behind the caster.
#include "title/shadows/shadow_pass.h"

#include <algorithm>

#include "title/collision/collision_query.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_state.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texcoord_layer.h"
#include "title/drawing/texture_record.h"
#include "title/maths/bounding_box.h"
#include "title/maths/matrix_builders.h"
#include "title/models/model_collision_query.h"
#include "title/models/model_instance.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_models.h"
#include "title/shadows/shadow_caster.h"
#include "title/shadows/shadow_record.h"

namespace title {

namespace {

constexpr Number shadow_reach{0x1FAB38, 300};  // how far behind its caster a shadow falls
constexpr f32 least_distance = 1;              // from a light that is no sun

// The edge of a picture goes on for ever, so there must be nothing.
constexpr f32 clear_texels = 2;
constexpr f32 border = 1.04f;

/// A light of its own picture, which makes what it falls on brighter.
bool has_own_picture(const ShadowInstance& shadow) {
    return shadow.params && shadow.params->texture_size <= 1;
}

bool is_parallel(const LightNode& light) {
    constexpr u32 further_parallel_kinds[] = {5, 6};
    const u32 kind = light.params.kind;
    return kind == LightParams::directional || std::ranges::count(further_parallel_kinds, kind);
}

std::optional<BoundingBox> measure(Ptr<SceneFrame> caster, const Mat4& view) {
    BoundingBox box;
    shadow_caster_measure(caster, box.low, box.high, view);
    return box.low.x <= box.high.x ? std::optional(box) : std::nullopt;
}

/// The light's place, turned to a point where the light shines in all directions.
Mat4 view_from(Ptr<LightNode> light, const Vec3& target) {
    Mat4 view = scene_frame_world(light);
    if (!is_parallel(*light)) {
        const Vec3 forward = normalised(target - view.translation());
        constexpr f32 nearly_along = 0.9f;
        if (std::fabs(dot(forward, view.axis(0))) > nearly_along) {
            view.axis(0) = view.axis(1);
        }
        view.axis(2) = forward;
    }
    mat4_orthonormalise(view);
    return view;
}

/// Measures the caster where it is drawn, between its places of two ticks: the picture of one who runs would be cut off
/// behind him.
std::optional<BoundingBox> measure_drawn(Ptr<SceneFrame> caster, Mat4 view) {
    Mat4 drawn;
    scene_frame_interpolated_matrix(caster, drawn);
    view.translation() += scene_frame_world(caster).translation() - drawn.translation();
    return measure(caster, view);
}

/// Lets the picture show all of the caster; false while that is not loaded.
bool aim(ShadowInstance& shadow) {
    shadow.half_size = {};
    const auto in_world = measure_drawn(shadow.caster, identity);
    if (!in_world) {
        return false;
    }
    shadow.view = view_from(shadow.light, in_world->centre());
    const BoundingBox box = *measure_drawn(shadow.caster, shadow.view);
    const Vec3 centre = box.centre(), half = box.half_extents();
    if (is_parallel(*shadow.light)) {
        shadow.view.translation() = transform({centre.x, centre.y, box.low.z}, shadow.view);
        shadow.half_size = {half.x * border, half.y * border};
        shadow.begin = 0;
        shadow.end = box.high.z - box.low.z;
    } else {
        shadow.begin = std::max(box.low.z, least_distance);
        shadow.end = std::max(box.high.z, shadow.begin + least_distance);
        const f32 scale = border / shadow.begin;
        shadow.half_size = {(std::fabs(centre.x) + half.x) * scale, (std::fabs(centre.y) + half.y) * scale};
    }
    if (shadow.params && shadow.params->flags & ShadowParams::has_square_picture) {
        shadow.half_size.x = shadow.half_size.y = std::max(shadow.half_size.x, shadow.half_size.y);
    }
    return true;
}

/// Sets the lens of the camera for the shadow's picture.
void set_lens(CameraLens& lens, const ShadowInstance& shadow) {
    lens.view_flags = is_parallel(*shadow.light) ? u32{CameraLens::is_parallel} : 0;
    lens.parallel_distance = 1;
    lens.x_scale = 1 / shadow.half_size.x;
    lens.y_scale = 1 / shadow.half_size.y;
    lens.near_plane = shadow.begin;
    lens.far_plane = shadow.end;
}

/// Takes points of the world to their places on the picture.
Mat4 picture_projection(const ShadowInstance& shadow) {
    const f32 x = 0.5f / shadow.half_size.x, y = -0.5f / shadow.half_size.y;
    const Vec4 middle{0.5f, 0.5f, 1, 0}, none{};
    const bool has_depth = !is_parallel(*shadow.light);
    return rigid_inverse(shadow.view) *
           Mat4{{{x, 0, 0, 0}, {0, y, 0, 0}, has_depth ? middle : none, has_depth ? none : middle}};
}

/// How much of a shadow can still be seen from where the camera is.
f32 fade_of(const ShadowInstance& shadow) {
    const Ptr<const ShadowParams> params = shadow.params;
    if (!params || params->flags & ShadowParams::at_any_distance || params->far_distance <= params->near_distance) {
        return 1;
    }
    return (params->far_distance - shadow.distance) / (params->far_distance - params->near_distance);
}

/// What the picture's white stands for.
u32 colour_of(const ShadowInstance& shadow) {
    const f32 intensity = shadow.params ? shadow.params->intensity : 1;
    const f32 strength = std::clamp(shadow.strength * intensity * *shadow_factor * fade_of(shadow), 0.0f, 1.0f);
    const Vec3 white{1, 1, 1}, colour = (has_own_picture(shadow) ? white : white - *shadow_colour) * strength;
    const auto limited = [](f32 channel) { return std::clamp(channel, 0.0f, 1.0f); };
    return primitive_batch_pack_colour(limited(colour.x), limited(colour.y), limited(colour.z), 1);
}

void apply_material(const ShadowInstance& shadow) {
    const bool shines = has_own_picture(shadow);
    material_block_apply({
        .colours = MaterialBlock::texture_by_colour,
        .alphas = MaterialBlock::texture_by_colour,
        .textures = {shadow.texture},
        .clamping = {MaterialBlock::clamped},
        .source_blend = shines ? MaterialBlock::in_full : MaterialBlock::not_at_all,
        .destination_blend = shines ? MaterialBlock::in_full : MaterialBlock::by_rest_of_colour,
        .culling = MaterialBlock::cull_nothing,
    });
}

/// The space behind the caster in which its shadow falls.
struct ShadowVolume {
    Mat4 box;
    Vec3 half_extents;
    f32 begin, end;  // distances from the light's view

    explicit ShadowVolume(const ShadowInstance& shadow)
        : box(shadow.view), begin((shadow.begin + shadow.end) / 2), end(shadow.end + shadow_reach) {
        const f32 scale = is_parallel(*shadow.light) ? 1 : end;
        half_extents = {shadow.half_size.x * scale, shadow.half_size.y * scale, (end - begin) / 2};
        box.translation() += box.axis(2) * ((begin + end) / 2);
    }
};

/// Calls `visit` with the caster's sector and those that it sees.
template <class Visit>
void for_each_sector(Ptr<SceneFrame> caster, const Visit& visit) {
    const Ptr<SceneFrame> own = scene_frame_sector(caster);
    visit(own);
    for (Ptr<SceneLink> link = own->links[SceneLink::to_neighbour]; link; link = link->next) {
        if (!(link->flags & SceneLink::hidden) && link->frame->type == *portal_node_type) {
            const Ptr<SceneFrame> sector = portal_node_get_attached(link->frame);
            if (sector && sector != own) {
                visit(sector);
            }
        }
    }
}

/// Each of two rooms has the door between them. On both, a shadow would be twice as dark as beside the door. Parts of a
/// building may share their file and their middle as well, but each is turned another way.
bool are_twins(Ptr<SceneFrame> a, Ptr<SceneFrame> b) {
    constexpr f32 same_way = 0.01f;
    const Mat4 &first = scene_frame_world(a), &second = scene_frame_world(b);
    const auto change = [&](int axis) { return distance_squared(first.axis(axis), second.axis(axis)); };
    return a.as<ModelInstance>()->file == b.as<ModelInstance>()->file &&
           distance_squared(first.translation(), second.translation()) == 0 &&
           change(0) + change(1) + change(2) < same_way;
}

Ptr<ShadowInstance> find_shadow(Ptr<LightNode> light, Ptr<SceneFrame> caster) {
    for (const Ptr<ShadowInstance> shadow : live_shadows.first(*shadow_count)) {
        if (shadow->light == light && shadow->caster == caster) {
            return shadow;
        }
    }
    return nullptr;
}

Ptr<ShadowInstance> add_shadow(Ptr<ShadowParams> params, Ptr<LightNode> light, Ptr<SceneFrame> caster) {
    const Ptr<ShadowInstance> shadow =
        *shadow_count < live_shadow_limit ? shadow_instance_create(params, light, caster) : nullptr;
    if (shadow) {
        live_shadows[(*shadow_count)++] = shadow;
    }
    return shadow;
}

void drop_forgotten_shadows() {
    const auto live = live_shadows.first(*shadow_count);
    const auto kept_end = std::stable_partition(live.begin(), live.end(), [](Ptr<ShadowInstance> shadow) {
        return shadow->light && shadow->caster && *shadow_frame - shadow->last_request <= 1;
    });
    std::for_each(kept_end, live.end(), shadow_instance_destroy);
    *shadow_count = static_cast<u32>(kept_end - live.begin());
}

}  // namespace

GUEST_FUNCTION(sub_0017B7A0, shadow_pass_request);
void shadow_pass_request(Ptr<LightNode> light, Ptr<SceneFrame> caster) {
    constexpr Number out_of_sight{0x1FBE6C, 10000};
    const auto is_left_out = [](Ptr<SceneFrame> frame) {
        return !frame || frame->flags & (SceneFrame::hidden | SceneFrame::not_listed);
    };
    if (is_left_out(light) || is_left_out(caster) || light->params.kind == LightParams::ambient ||
        (*shadow_filter && !(*shadow_filter)(light, caster))) {
        return;
    }
    const Ptr<ShadowParams> params = shadow_params_find(caster);
    f32 from_camera = out_of_sight;
    if (const auto box = measure(caster, identity)) {
        from_camera = static_cast<f32>(distance(box->centre(), scene_camera_world->translation()));
    }
    if (params && !(params->flags & ShadowParams::at_any_distance) && from_camera > params->far_distance) {
        return;
    }
    Ptr<ShadowInstance> shadow = find_shadow(light, caster);
    if (!shadow) {
        shadow = add_shadow(params, light, caster);
    }
    if (shadow) {
        shadow->params = params;
        shadow->last_request = *shadow_frame;
        shadow->distance = shadow->sort_key = from_camera;
    }
}

GUEST_FUNCTION(sub_0017B9C0, shadow_pass_render_chosen);
void shadow_pass_render_chosen() {
    drop_forgotten_shadows();
    const auto live = live_shadows.first(*shadow_count);
    std::ranges::stable_sort(live, {}, [](Ptr<ShadowInstance> shadow) { return shadow->sort_key; });
    *chosen_shadow_count = 0;
    for (const Ptr<ShadowInstance> shadow : live) {
        const bool is_wanted = !has_own_picture(*shadow) || !(shadow->params->flags & ShadowParams::has_no_picture);
        if (is_wanted && *chosen_shadow_count < std::min(*shadow_limit, chosen_shadow_limit)) {
            chosen_shadows[(*chosen_shadow_count)++] = shadow;
        } else if (*return_shadow_texture) {
            shadow_instance_release_texture(shadow);
        }
    }
    for (const Ptr<ShadowInstance> shadow : chosen_shadows.first(*chosen_shadow_count)) {
        if (!shadow->texture && *take_shadow_texture) {
            shadow->texture = (*take_shadow_texture)(shadow);
        }
        shadow_pass_render_texture(shadow);
    }
}

GUEST_FUNCTION(sub_0017A450, shadow_pass_render_texture);
void shadow_pass_render_texture(Ptr<ShadowInstance> shadow) {
    if (!aim(*shadow) || !shadow->texture || has_own_picture(*shadow)) {
        return;
    }
    constexpr Vec4 black{};
    render_frame_begin(&black, shadow->texture);
    set_lens(**shadow_camera, *shadow);
    render_set_view(*shadow_camera, shadow->view);
    const f32 edge = 1 - 2 * clear_texels / static_cast<f32>(shadow->texture->width);
    render_set_viewport(-edge, edge, -edge, edge);
    active_lights[0] = *shadow_light;
    *active_light_count = 1;
    shadow_caster_draw(shadow->caster);
    draw_list_flush();
    light_node_clear_active();
    render_frame_end();
}

constexpr Ptr<u32> drawn_shadow_count{0x370D0C};  // in the last frame with shadows

/// The greatest distance of a live shadow from the camera when shadows were drawn last; nobody is known to read it.
constexpr Ptr<f32> farthest_shadow{0x370CF8};

GUEST_FUNCTION(sub_0017BCF0, shadow_pass_draw);
void shadow_pass_draw() {
    if (*chosen_shadow_count) {
        render_reset_draw_state();
        render_enable_lighting(false);
        render_enable_fog(false);
        render_set_world(identity);
        *drawn_shadow_count = *chosen_shadow_count;
        *farthest_shadow = 0;
        for (const Ptr<ShadowInstance> shadow : live_shadows.first(*shadow_count)) {
            *farthest_shadow = std::max(*farthest_shadow, shadow->distance);
        }
        std::ranges::for_each(chosen_shadows.first(*chosen_shadow_count), shadow_pass_project);
    }
    ++*shadow_frame;
}

GUEST_FUNCTION(sub_0017B040, shadow_pass_project);
void shadow_pass_project(Ptr<ShadowInstance> shadow) {
    if (!shadow->texture || shadow->half_size.x == 0) {
        return;
    }
    const ShadowVolume volume(*shadow);
    const Vec3 &forward = shadow->view.axis(2), start = shadow->view.translation() + forward * volume.begin;
    const f32 radius = static_cast<f32>(length(Vec2{volume.half_extents.x, volume.half_extents.y}));
    const GuestLocal<Ptr<SceneFrame>[receiver_limit]> receivers;
    const auto found = receivers.ptr().as<Ptr<SceneFrame>>();
    u32 count = 0;
    for_each_sector(shadow->caster, [&](Ptr<SceneFrame> sector) {
        count = shadow_receiver_gather(sector, found, count, start, forward * (volume.end - volume.begin), radius);
    });

    apply_material(*shadow);
    texcoord_layer_set_matrix(*shadow_projection, picture_projection(*shadow));
    texcoord_layers_apply(1, shadow_projection);
    constexpr u32 one_step = 100;
    render_set_depth_bias(one_step);
    for (u32 i = 0; i < count; ++i) {
        const auto is_twin = [&](Ptr<SceneFrame> other) { return are_twins(other, found[i]); };
        if (std::ranges::none_of(items(found, i), is_twin)) {
            shadow_pass_draw_receiver(found[i], shadow);
        }
    }
    render_clear_depth_bias();
    texcoord_layers_undo();
}

GUEST_FUNCTION(sub_0017A890, shadow_pass_draw_receiver);
void shadow_pass_draw_receiver(Ptr<SceneFrame> receiver, Ptr<ShadowInstance> shadow) {
    if (receiver->is(SceneFrame::casts_shadow)) {
        return;  // such models have no mesh that fits them, and would be dark by their own shadow
    }
    const ShadowVolume volume(*shadow);
    const u32 colour = colour_of(*shadow);
    const Vec3& light = shadow->view.translation();
    Mat4 drawn;  // where it moves between two ticks: it would hide a shadow at its place of a tick
    scene_frame_interpolated_matrix(receiver, drawn);
    collision_query_begin();
    model_collision_query_box(receiver.as<ModelInstance>(), volume.box, volume.half_extents, drawn);
    {
        const PrimitiveRun run(PrimitiveKind::triangles);
        for (const CollisionHit& hit : items(*collision_hits, *collision_hit_count)) {
            const Vec3 &a = hit.corners[0].xyz(), &b = hit.corners[1].xyz(), &c = hit.corners[2].xyz();
            const Vec3 ray = is_parallel(*shadow->light) ? shadow->view.axis(2) : a - light;
            if (dot(cross(b - a, c - a), ray) < 0) {
                run.add({a, colour});
                run.add({b, colour});
                run.add({c, colour});
            }
        }
    }
    collision_query_end();
}

}  // namespace title
