// What shadows need to know of the scene.
#include "title/shadows/shadow_caster.h"

#include <algorithm>

#include "title/files/resource_cache.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/bounding_box.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_models.h"
#include "title/shadows/shadow_record.h"

namespace title {

namespace {

// Four recursive walks over a scene tree serve the shadows: one flags the nodes that can be drawn,
// one grows a box around models, one draws the flagged models into the current picture, and one
// collects models near a segment. The last three stop at a frame that is hidden or not listed, so
// nothing below it counts either. Drawing lends the one shared table of materials to each instance
// in turn and takes it back at once. That table has to be set up before the first caster is drawn.
bool is_left_out(Ptr<SceneFrame> frame) {
    return frame->flags & (SceneFrame::hidden | SceneFrame::not_listed);
}

constexpr Ptr<ModelMaterial> shadow_materials{0x36EF40};

/// What the drawing of a caster changes in the instance and its model, which others show too.
class CasterMaterials {
  public:
    // Swaps the new values in and keeps the old ones. The count of overrides is capped because the
    // loop below indexes the shared table with it. With opaque_count raised to part_count, a model
    // of 12 parts, 5 of them opaque, counts as opaque throughout.
    CasterMaterials(ModelInstance& instance, ModelResource& model)
        : instance_(instance),
          model_(model),
          part_handler_(std::exchange(instance.part_handler, nullptr)),
          override_count_(
              std::exchange(instance.override_count, std::min<u32>(model.part_count, shadow_material_count))),
          overrides_(std::exchange(instance.overrides, shadow_materials)),
          opaque_count_(std::exchange(model.opaque_count, model.part_count)) {
        constexpr u32 light_only = 0;
        for (u32 i = 0; i < instance.override_count; ++i) {
            const ModelPart& part = model.parts[i];
            MaterialBlock& block = shadow_materials[i].block;
            // These writes stay in the table after the draw; the next caster overwrites the
            // entries that it uses.
            block.colours = block.alphas = light_only;
            // Culling is the one thing taken from the part itself, so the outline has the same
            // faces as the model.
            block.culling = part.materials ? part.materials->block.culling : u32{MaterialBlock::cull_normal};
        }
    }
    ~CasterMaterials() {
        instance_.part_handler = part_handler_;
        instance_.override_count = override_count_;
        instance_.overrides = overrides_;
        model_.opaque_count = opaque_count_;
    }
    // A copy would put the saved values back a second time, perhaps over newer ones.
    CasterMaterials(const CasterMaterials&) = delete;
    CasterMaterials& operator=(const CasterMaterials&) = delete;

  private:
    ModelInstance& instance_;
    ModelResource& model_;
    Ptr<TypedObject> part_handler_;
    u32 override_count_;
    Ptr<ModelMaterial> overrides_;
    u16 opaque_count_;
};

constexpr Ptr<u32> shadow_caster_count{0x36EEA8};   // models drawn into shadow textures
constexpr Ptr<u32> shadow_texture_draws{0x370D00};  // counts on without end

void draw_caster(Ptr<ModelInstance> instance) {
    // Counted before the checks, so a model that is not loaded raises this too, but not
    // shadow_texture_draws.
    ++*shadow_caster_count;
    const ResourceUse<ModelResource> model(instance->file);
    const auto draw = node_types[instance->type].draw.as<NodeDraw>();
    if (!model || !draw) {
        return;
    }
    // Declared after the hold on the model, so it is destroyed first and restores opaque_count
    // while the model is still held.
    const CasterMaterials materials(*instance, *model.operator->());
    Mat4 world;
    // The pass measures the caster at this same place between two ticks, so the picture is cut to
    // fit it.
    scene_frame_interpolated_matrix(instance, world);
    draw(instance, world, false);
    ++*shadow_texture_draws;
}

}  // namespace

// Fills the first entry and then copies it to the rest, so the copying must stay last. Depth is
// neither tested nor written: parts of one colour give the same outline in whatever order they
// come.
void shadow_caster_set_up_materials() {
    MaterialBlock& block = shadow_materials->block;
    shadow_materials->textures[0] = nullptr;
    block.colours = block.alphas = MaterialBlock::texture_alone;
    block.source_blend = MaterialBlock::in_full;
    block.destination_blend = block.has_alpha_test = block.writes_depth = 0;
    block.depth_comparison = MaterialBlock::always_visible;
    block.culling = MaterialBlock::cull_normal;
    std::fill_n((shadow_materials + 1).get(), shadow_material_count - 1, *shadow_materials);
}

GUEST_FUNCTION(sub_001799D0, shadow_caster_mark);
void shadow_caster_mark(Ptr<SceneFrame> frame, bool on) {
    if (node_types[frame->type].draw) {
        frame->set(SceneFrame::casts_shadow, on);
    }
    // Children are visited even if the frame itself has nothing to draw, since a plain node may
    // carry models.
    scene_frame_for_each_child(frame, 0, [&](Ptr<SceneFrame> child) { shadow_caster_mark(child, on); });
}

GUEST_FUNCTION(sub_00179FE0, shadow_caster_measure);
// The corners are both input and result, so one box can grow over the whole tree. A caller that
// starts with low above high can tell afterwards whether a model was found.
void shadow_caster_measure(Ptr<SceneFrame> frame, Vec3& minimum, Vec3& maximum, const Mat4& view) {
    if (is_left_out(frame)) {
        return;
    }
    const ResourceUse<ModelResource> model(frame->type == *model_node_type ? frame.as<ModelInstance>()->file : nullptr);
    if (model) {
        // The model goes to the world first and then into the view. With no turn, a centre at x =
        // 12 seen from x = 10 lies at 2. The inverse is a rigid one, so the view must have no
        // scale.
        const Mat4 in_view = model_body_place(frame, scene_frame_world(frame)) * rigid_inverse(view);
        BoundingBox box{minimum, maximum};
        box.add(model->centre, model->half_extents, in_view);
        minimum = box.low;
        maximum = box.high;
    }
    scene_frame_for_each_child(frame, own_parts_only,
                               [&](Ptr<SceneFrame> child) { shadow_caster_measure(child, minimum, maximum, view); });
}

GUEST_FUNCTION(sub_0017A1C0, shadow_caster_draw);
void shadow_caster_draw(Ptr<SceneFrame> frame) {
    if (!*shadow_picture || is_left_out(frame)) {
        return;
    }
    // An unmarked model is passed over alone; marked ones below it are still drawn.
    if (frame->type == *model_node_type && frame->is(SceneFrame::casts_shadow)) {
        draw_caster(frame.as<ModelInstance>());
    }
    scene_frame_for_each_child(frame, SceneLink::hidden, shadow_caster_draw);
}

GUEST_FUNCTION(sub_00179A20, shadow_receiver_gather);
// The count goes in and comes back, so the trees of several sectors can fill one array. The array
// needs room for receiver_limit entries; once it is full, further models are left out.
u32 shadow_receiver_gather(Ptr<SceneFrame> frame, Ptr<Ptr<SceneFrame>> found, u32 count, const Vec3& start,
                           const Vec3& extent, f32 radius) {
    if (is_left_out(frame)) {
        return count;
    }
    if (frame->type == *model_node_type && count < receiver_limit) {
        Mat4 world;
        scene_frame_interpolated_matrix(frame, world);
        const f64 distance = vec3_segment_distance_squared(start, extent, transform(frame->centre.xyz(), world));
        // Squares are compared, which needs no root. A radius of 3 and half extents of length 4
        // give 9 + 16 = 25, so the centre must be nearer than 5 to the segment.
        if (f64{radius} * radius + length_squared(frame->half_extents.xyz()) > distance) {
            found[count++] = frame;
        }
    }
    scene_frame_for_each_child(frame, own_parts_only, [&](Ptr<SceneFrame> child) {
        count = shadow_receiver_gather(child, found, count, start, extent, radius);
    });
    return count;
}

}  // namespace title
