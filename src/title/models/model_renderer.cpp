// Draws the parts of a model one after the other, each with its material and moving textures.
#include "title/models/model_renderer.h"

#include <algorithm>
#include <span>

#include "title/drawing/render_transform.h"
#include "title/drawing/stage_list.h"
#include "title/drawing/texcoord_layer.h"
#include "title/files/resource_cache.h"
#include "title/maths/matrix.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/model_definition.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/models/model_mesh.h"
#include "title/models/model_system.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/frame_clock.h"

namespace title {

namespace {

/// The material of a part; null for one that has none.
ModelMaterial* find_material(const ModelInstance& instance, const ModelPart& part, u32 index) {
    // Overrides go before the part's own materials. Parts beyond the last override share it: with
    // 3 overrides, part 5 gets number 2.
    if (instance.override_count) {
        return &instance.overrides[std::min(index, instance.override_count - 1)];
    }
    if (!part.materials || part.material_count == 0) {
        return nullptr;
    }
    // The variant is cut to the last material in the same way, so a handler may choose a number
    // that some parts do not reach.
    return &part.materials[std::min<u32>(instance.material_variant, part.material_count - 1)];
}

void apply_material(ModelMaterial& material) {
    using Texture = ResourceUse<TextureRecord>;
    const auto& files = material.textures;
    // These uses live until the function returns, so the textures stay held while the block is
    // applied.
    const Texture textures[] = {Texture(files[0], true), Texture(files[1], true), Texture(files[2], true),
                                Texture(files[3], true)};
    for (u32 i = 0; i < std::size(textures); ++i) {
        // A slot without a file keeps the texture that the block already has.
        if (files[i]) {
            material.block.textures[i] = textures[i];
        }
    }
    material_block_apply(material.block);
}

constexpr Ptr<b8> scroll_clock_is_fixed{0x36D92C};
constexpr Ptr<f32> fixed_scroll_time{0x36D934};

f32 scroll_clock() {
    return *scroll_clock_is_fixed ? *fixed_scroll_time : *frame_clock_seconds - *scroll_start_time;
}

void scroll_textures(const ModelPart& part) {
    // Only the fraction is kept, from 0 up to 1. At time 2.5 a speed of 0.5 gives 1.25 and so
    // 0.25; a speed of -0.5 gives -1.25, whose floor is -2, and so 0.75.
    const auto place_after = [time = scroll_clock()](f32 speed) {
        const f32 place = time * speed;
        return place - static_cast<f32>(math_floor_to_int(place));
    };
    for (u32 i = 0; i < part.stages->count; ++i) {
        const auto& [across, down] = part.scroll_speeds[i];
        const Ptr<TexCoordLayer> stage = part.stages->stages[i];
        // A layer that does not move keeps its matrix, which something else may have set.
        if (stage && (across != 0 || down != 0)) {
            Mat4 place = identity;
            // Two texture coordinates are extended by a 1 in the third place, so the third row is
            // the one that shifts them.
            place.rows[2].x = place_after(across);
            place.rows[2].y = place_after(down);
            texcoord_layer_set_matrix(stage, place);
        }
    }
}

constexpr Ptr<const f32> ramp_distance_scale{0x31CE04};

/// The ramp shows contours, which depend on the distance, in a draw of its own.
void draw_ramp(const ModelPart& part, const Mat4& world) {
    // Measured from the origin of the model, so all points of the part share one distance.
    const f64 to_camera = distance(world.translation(), render_get_camera_matrix()->translation());
    *ramp_distance = static_cast<f32>(to_camera * *ramp_distance_scale);
    model_mesh_draw(part.mesh, 0);
    *ramp_distance = 0;
}

constexpr Ptr<u32> drawn_part{0x374660};  // number of the part that is drawn, for the handler of the model's parts

void draw_part(Ptr<ModelInstance> instance, const ModelPart& part, u32 index, const Mat4& world) {
    if (ModelMaterial* const material = find_material(*instance, part, index)) {
        apply_material(*material);
    }
    // A part handler takes the place of the scrolling. It gets the instance, not the part, and so
    // needs the part's number stored first.
    if (instance->part_handler) {
        *drawn_part = index;
        typed_object_evaluate(instance->part_handler, instance, &world);
    } else {
        scroll_textures(part);
    }
    const auto& stages = part.stages->stages;
    // The ramp layer is shared by all models, so its matrix is set again for this one before the
    // part is drawn. Only the first two stages are looked at, and the additional draw below
    // happens only for the first.
    if (stages[0] == *ramp_transform || stages[1] == *ramp_transform) {
        model_renderer_set_ramp_stage(instance);
    }
    for (u32 i = 0; i < *main_draw_count; ++i) {
        model_mesh_draw(part.mesh, 0);
    }
    if (stages[0] == *ramp_transform) {
        draw_ramp(part, world);
    }
}

void draw_parts(Ptr<ModelInstance> instance, const ModelResource& model, u32 first, u32 end, const Mat4& world) {
    render_set_world(world);
    // Reset for each pass, so that a variant chosen by the draw handler does not carry over into
    // the next one.
    instance->material_variant = 0;
    if (instance->draw_handler) {
        typed_object_evaluate(instance->draw_handler, instance, &world);
    }
    // Enables the lights stored in the instance. The sorted pass does not choose its own but uses
    // those of the first pass.
    light_node_enable_chosen(Ptr<Ptr<LightNode>>::of(instance->lights[0]), instance->light_count);
    // The pose has to be in the record before the first part is drawn. The call after the loop
    // clears it, or the meshes of the next caller would be bent by this skeleton.
    model_renderer_evaluate_pose(instance->pose, instance->morph_weights);
    for (u32 i = first; i < end; ++i) {
        draw_part(instance, model.parts[i], i, world);
    }
    model_renderer_evaluate_pose(nullptr, nullptr);
}

}  // namespace

constexpr Ptr<b8> models_are_hidden{0x36D93C};  // nothing in the title sets it

void model_renderer_draw_unhooked(Ptr<ModelInstance> instance, const Mat4& world, bool is_sorted_pass) {
    if (*models_are_hidden) {
        return;
    }
    const ResourceUse<ModelResource> model(instance->file);
    if (!model || (model->flags & ModelDef::no_drawing)) {
        return;
    }
    // Counts passes: a model with opaque and other parts is counted twice.
    ++*drawn_model_count;
    const bool has_overrides = instance->override_count != 0;
    if (is_sorted_pass) {
        // With overrides the pass begins at part 0, because the first pass leaves all parts to
        // this one when the override blends.
        draw_parts(instance, *model.operator->(), has_overrides ? 0 : model->opaque_count, model->part_count, world);
        return;
    }
    instance->light_count = static_cast<u16>(
        light_node_choose(instance, world, instance->excluded_lights, Ptr<Ptr<LightNode>>::of(instance->lights[0])));
    // The first override decides for the whole model: any destination blend but 0 puts all its
    // parts behind the sorting.
    const bool is_see_through = has_overrides && instance->overrides->block.destination_blend != 0;
    if (is_see_through || model->part_count != model->opaque_count) {
        draw_list_add(instance, world);
    }
    if (!is_see_through && model->opaque_count) {
        draw_parts(instance, *model.operator->(), 0, model->opaque_count, world);
    }
}

// Tests the bounding sphere against groups of planes that lie one after the other in a single
// array. Lying within all planes of one group is enough. Without groups the result is false; a
// group of no planes makes it true.
GUEST_FUNCTION(sub_0016F9B0, model_renderer_is_visible);
bool model_renderer_is_visible(Ptr<ModelInstance> instance, const Mat4& world, u32 group_count, const u32* plane_counts,
                               const Vec4* planes) {
    Vec3 centre = instance->centre.xyz();
    // The stored centre belongs to the rest pose, so the first bone moves it along with the body.
    // The radius stays as it is.
    if (instance->pose) {
        Mat4 body;
        pose_object_get_skinning_matrix(instance->pose, 0, body);
        centre = transform(centre, body);
    }
    // The planes are compared in the space of the camera, so the centre goes to the world first
    // and then back through the camera's matrix.
    const Vec3 seen = untransform(transform(centre, world), *scene_camera_world);
    const Vec4 point{seen.x, seen.y, seen.z, 1};
    for (const u32 count : std::span(plane_counts, group_count)) {
        // Plane normals point outwards: a sphere is rejected only when its centre is more than the
        // radius beyond a plane.
        if (std::all_of(planes, planes + count,
                        [&](const Vec4& plane) { return dot(plane, point) <= instance->radius; })) {
            return true;
        }
        // With counts of 4 and 6, the second group starts at plane 4.
        planes += count;
    }
    return false;
}

GUEST_FUNCTION(sub_0016F7E0, model_renderer_set_projection_stage);
void model_renderer_set_projection_stage(const Mat4& camera) {
    // Maps -1 to 1 onto 0 to 1 and turns the vertical axis round: the point (-1, 1) lands on (0,
    // 0).
    constexpr Mat4 onto_texture{{{0.5f, 0, 0, 0}, {0, -0.5f, 0, 0}, {0, 0, 1, 0}, {0.5f, 0.5f, 0, 1}}};
    Mat4 matrix = identity;
    mat4_relative_rotation_in_place(matrix, camera);
    matrix = matrix * onto_texture;
    // Together with the 1 set below, this makes the third coordinate 1 for every position,
    // whatever its depth.
    for (int i = 0; i < 3; ++i) {
        matrix.rows[i].z = 0;
    }
    matrix.rows[3].z = 1;
    texcoord_layer_set_matrix(*projected_transform, matrix);
}

/// The frame along which the light falls; null when no light has a direction.
static Ptr<SceneFrame> find_ramp_light(const ModelInstance& instance) {
    // The count is cut to the size of the array, so a larger one cannot lead past its end.
    const std::span lights =
        std::span(instance.lights).first(std::min<std::size_t>(instance.light_count, std::size(instance.lights)));
    const auto light =
        std::ranges::find_if(lights, [](Ptr<LightNode> each) { return each->params.kind == LightParams::directional; });
    // A light set in the instance goes before any that was chosen for it; otherwise the first
    // directional one counts.
    return instance.ramp_light || light == lights.end() ? instance.ramp_light : Ptr<SceneFrame>{*light};
}

GUEST_FUNCTION(sub_0016F890, model_renderer_set_ramp_stage);
void model_renderer_set_ramp_stage(Ptr<ModelInstance> instance) {
    const Ptr<SceneFrame> light = find_ramp_light(*instance);
    // Without a light the identity stands in, which gives the direction (0, 0, -1).
    const Vec3 direction = normalised(-(light ? scene_frame_world(light) : identity).axis(2));
    // The first coordinate becomes the dot product of the incoming vector with the direction, and
    // the others 0. For the direction (0, 0, -1), the vector (0, 0, -1) gives 1 and (0, 0, 1)
    // gives -1.
    const Mat4 matrix{{{direction.x, 0, 0, 0}, {direction.y, 0, 0, 0}, {direction.z, 0, 0, 0}, {0, 0, 0, 0}}};
    texcoord_layer_set_matrix(*ramp_transform, matrix);
}

constexpr Ptr<f32> last_pose_time{0x374E40};       // frame time of that pose
constexpr Ptr<f32> drawn_morph_weights{0x374DC0};  // 32 entries

GUEST_FUNCTION(sub_0018F9C0, model_renderer_evaluate_pose);
void model_renderer_evaluate_pose(Ptr<PoseObject> pose, Ptr<TypedObject> morph_weights) {
    pose_record->type = *model_node_type;
    // Set before the evaluation, because the pose object finds in the record where to write its
    // matrices.
    pose_record->bones = pose ? *bone_palette : nullptr;
    // The palette is computed again only for another object or another frame time, so two passes
    // in a row of one model share the work. When the evaluation fails, bones goes back to null and
    // the mesh is drawn unbent.
    if (pose && (*last_posed_object != pose || *last_pose_time != *frame_clock_seconds)) {
        if (typed_object_evaluate(pose, pose_record, nullptr)) {
            *last_posed_object = pose;
            *last_pose_time = *frame_clock_seconds;
        } else {
            pose_record->bones = nullptr;
        }
    }
    pose_record->morph_weights = morph_weights ? drawn_morph_weights : nullptr;
    // Morph weights are evaluated on every call, as nothing records whose weights the array holds.
    if (morph_weights && !typed_object_evaluate(morph_weights, pose_record, nullptr)) {
        pose_record->morph_weights = nullptr;
    }
}

}  // namespace title
