// A presentation is a book before the camera: the first model is its cover, the second one the leaf that turns.
#include "title/menus/collectibles/presentation_scene.h"

#include <utility>

#include "guest/format.h"
#include "title/actors/prop_object.h"
#include "title/characters/patrols/patrol.h"
#include "title/drawing/render_light.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/level_files/level_object_creators.h"
#include "title/maths/matrix_builders.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/models/animation/pose_object.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_object_trees.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/speech.h"
#include "title/system/case_table.h"
#include "title/system/heap.h"
#include "title/system/name_string_pool.h"

namespace title {

namespace {

/// Names of new objects go into the presentation's own pool for the length of a scope, since they go with it.
class PresentationNames {
  public:
    // Reads *presentation_names once, so the pool must exist before the object does;
    // presentation_scene_build creates it just above.
    PresentationNames() : before_(std::exchange(*level_names_pool, *presentation_names)) {}
    // Puts the former pool back on every way out of the scope; otherwise later objects of the
    // level would put their names into a pool that goes with the presentation.
    ~PresentationNames() { *level_names_pool = before_; }
    // A copy would put the old pool back a second time, so there is none.
    PresentationNames(const PresentationNames&) = delete;
    PresentationNames& operator=(const PresentationNames&) = delete;

  private:
    Ptr<NameStringPool> before_;
};

void place(Ptr<SceneFrame> frame, const Mat4& world) {
    if (frame) {
        scene_frame_place(frame, world);
        // Makes the frame stand at its place at once instead of moving there from where it was.
        scene_frame_skip_blend(frame);
    }
}

void create_camera() {
    *presentation_camera_distance = static_cast<f32>(closed_presentation_distance);
    *presentation_camera = camera_node_create(Text{0x2010AC, "show camera"});
    camera_node_set_scale(*presentation_camera, 2.4f, 3.2f);
    Mat4 world = identity;
    // Starts at the closed distance, from which presentation_camera_come counts up.
    world.translation() = {0, 0, *presentation_camera_distance};
    place(*presentation_camera, world);
}

/// Both models stand upright with their backs to the origin.
void place_models() {
    Mat4 world = identity;
    // The angles are in radians, close to minus a quarter turn and minus half a turn.
    mat4_set_euler_angles(world, -1.57075f, -3.1415f, 0);
    for (const Ptr<SceneFrame> frame : {first_presentation_model->frame, second_presentation_model->frame}) {
        if (frame) {
            place(frame, world);
            // page_draw_scene draws from the camera alone, so a model has to hang on it to be
            // seen.
            scene_frame_attach(*presentation_camera, frame, SceneLink::is_visitor);
            scene_frame_sync(frame);  // from now on the camera moves without it
        }
    }
}

// Both lights belong to this file: create_lights makes them and presentation_scene_release
// destroys them.
constexpr Ptr<Ptr<LightNode>> presentation_ambient_light{held<0x32E92C>};
constexpr Ptr<Ptr<LightNode>> presentation_direction_light{held<0x32E930>};

void create_lights() {
    constexpr Number ambience{0x20102C, 1.2}, ambient_strength{0x1FAC2C, 0.8};
    constexpr Number brightness{0x201028, 0.5};
    // Uses one number for all three channels, so the light has no tint: 1.2 gives the colour 1.2,
    // 1.2, 1.2.
    const auto grey = [](Ptr<const f32> value) {
        const f32 level = static_cast<f32>(*value);
        return Vec3{level, level, level};
    };
    *presentation_ambient_light = light_node_create(light_frame_name, {.kind = LightParams::ambient,
                                                                       .colour = grey(ambience),
                                                                       .alpha = 1,
                                                                       .strength = static_cast<f32>(ambient_strength)});
    *presentation_direction_light =
        light_node_create(Text{0x201020, "light 2"},
                          {.kind = LightParams::directional, .colour = grey(brightness), .alpha = 1, .strength = 1});
    Mat4 direction = identity;
    // The directional light gets its direction from the rotation of its frame, here about 6 and 74
    // degrees.
    mat4_set_euler_angles(direction, 0.1f, 1.3f, 0);
    scene_frame_place(*presentation_direction_light, direction);

    // Links each light to each model, so the models must have been created before this runs. A
    // frame that is missing is left out.
    for (const Ptr<SceneFrame> frame : {first_presentation_model->frame, second_presentation_model->frame}) {
        if (frame) {
            scene_frame_link_add(frame, *presentation_ambient_light, SceneLink::to_light);
            scene_frame_link_add(frame, *presentation_direction_light, SceneLink::to_light);
        }
    }
}

// Resets what the presentations run by presentation_run share. The grid has a step and page of its
// own and does not come through here.
void begin(CollectiblesState state) {
    *collectibles_state = state;
    *selected_entry = 0;
    *presentation_step = PresentationStep::opening;
    *album_slot = 0;
}

// Clears the pointer with the release, since both opening and ending the cards come here and the
// same picture must not be released twice.
void release_card_picture() {
    resource_release(*card_picture);
    *card_picture = nullptr;
}

}  // namespace

void presentation_scene_build(Ptr<char> first_model_name, bool queued) {
    constexpr Text second_presentation_model_name{0x2010A0, "leaf"};  // model whose pages turn
    // Another presentation may still be built. Its models, lights, camera and names go first,
    // because the pointers to them are overwritten below.
    presentation_scene_release();
    constexpr u32 bytes_for_names = 256;
    *presentation_names = name_string_pool_create(bytes_for_names);
    // Lives to the end of the function, so the names of camera, models and lights all go into the
    // new pool.
    const PresentationNames names;
    create_camera();
    // The leaf is made for every presentation, the first model only if it has a name. Without one
    // its record stays empty, as the release left it, and the loops below pass over its null
    // frame.
    presentation_scene_create_second_model(second_presentation_model_name, queued);
    if (first_model_name) {
        presentation_scene_create_first_model(first_model_name, queued);
    }
    // Needs the camera and the models, and the lights need the models, so the order of these calls
    // is fixed.
    place_models();
    create_lights();
    for (const Ptr<SceneFrame> frame : {first_presentation_model->frame, second_presentation_model->frame}) {
        if (frame) {
            // Both wait unseen: presentation_open shows the first model once its files are ready,
            // and presentation_camera_come the second one when the cover has opened.
            scene_frame_set_visible(frame, false);
        }
    }
}

// ---- The two models ----

namespace {

constexpr Text presentation_page_file_format{0x2004D4, "%s page.mdl"};  // with the name of the model, like all of them

/// Pivots of the two models' parts
constexpr Number presentation_page_y{0x2004C0, 0};
constexpr Number presentation_page_x{0x2004C4, 0};
constexpr Number presentation_cover_y{0x200534, 0};
constexpr Number presentation_cover_x{0x200538, 0};

/// Part of a model that shows a file.
struct Part {
    Ptr<char> name, file_format;
    Ptr<const f32> pivot_x, pivot_y;
};
constexpr Part cover{Text{0x20053C, "cover"}, Text{0x200548, "%s cover.mdl"}, presentation_cover_x,
                     presentation_cover_y};
// Has the same pivot as the leaf, unlike the cover, which has its own.
constexpr Part inside{Text{0x200510, "inside"}, Text{0x20051C, "%s inside.mdl"}, presentation_page_x,
                      presentation_page_y};
constexpr Part page{Text{0x2004C8, "page"}, presentation_page_file_format, presentation_page_x, presentation_page_y};

// Fills in the model's name to get the file: a model named "book" with the format "%s cover.mdl"
// gives "book cover.mdl". The result is null if the instance cannot be made, and callers have to
// expect that.
Ptr<ModelInstance> create_part(const Part& part, Ptr<char> model_name, Ptr<PoseObject> pose, ModelLoading loading) {
    const GuestText file(format_message(part.file_format, {model_name}));
    const Ptr<ModelInstance> instance = model_instance_create(part.name, file, loading);
    if (instance) {
        instance->flags = SceneFrame::culled_by_sphere | SceneFrame::culled_by_box;
        instance->movement_marks = 2;
        const Vec4 pivot{static_cast<f32>(*part.pivot_x), static_cast<f32>(*part.pivot_y), 0, 1};
        // The pivot goes into the instance's extra bytes as four floats, with a w of 1 because it
        // is a point.
        std::memcpy(instance->extra, &pivot, sizeof(pivot));
        instance->centre.w = instance->half_extents.w = 1;
        // Ties the part to the pose of the model's skeleton, through which the animations move it.
        model_instance_set_pose(instance, pose);
    }
    return instance;
}

/// The files of a model lie in a folder of its name. `make_frame` makes what they move.
template <class MakeFrame>
void create_model(PresentationModel& model, Ptr<char> name, bool queued, Ptr<char> forward_name,
                  Ptr<char> backward_name, const MakeFrame& make_frame) {
    const auto loading = queued ? ModelLoading::queued : ModelLoading::now;
    const GuestText folder_name(format_message(model_folder_format, {name}));
    // Stays in force until the function returns, so all the loads below run within the model's
    // folder.
    const FileFolder folder(folder_name);
    const GuestText skeleton(format_message(Text{0x2004EC, "%s.skl"}, {name}));

    // Overwrites the whole record, so anything it held must have been released before. If the
    // allocation fails, the early return leaves only is_created set and the pointers null.
    model = {.definition = heap_allocate(sizeof(MultiPartModelDef)).as<MultiPartModelDef>(), .is_created = true};
    if (!model.definition) {
        return;
    }
    // The folder name lies in the presentation's pool, so the pool has to outlive the definition.
    model.definition->folder = name_string_pool_add(*presentation_names, name);
    // The skeleton entry comes before the frame, because make_frame hands the definition's pose to
    // the parts.
    multi_part_def_add_entry(model.definition, skeleton, nullptr, MultiPartEntry::skeleton, loading);
    model.frame = make_frame(model.definition->pose, loading);
    multi_part_def_create_models(model.definition, loading);
    model.forward_animation = multi_part_model_create(model.definition, forward_name, loading);
    model.backward_animation = multi_part_model_create(model.definition, backward_name, loading);
}

// Takes down in reverse: the two animations were made from the definition and go before it, and
// its contents go before its memory.
void release_model(PresentationModel& model) {
    multi_part_model_release(model.forward_animation);
    multi_part_model_release(model.backward_animation);
    if (model.definition) {
        multi_part_def_release(*model.definition);
        heap_free(model.definition);
    }
    if (model.frame) {
        named_object_release_frames(model.frame);
    }
    // Empties the record, so that nothing points to freed memory and has_files and show find no
    // model.
    model = {};
}

// Clears the pointer after destroying the node. page_draw_scene and presentation_camera_place test
// the camera's pointer before they use it.
template <class Node>
void release_node(Ptr<Ptr<Node>> node) {
    if (*node) {
        scene_frame_destroy(*node);
        *node = nullptr;
    }
}

}  // namespace

// A plain frame without a mesh carries both cover and inside, so the two are placed, lit and
// hidden as one. The same pose goes to both.
GUEST_FUNCTION(sub_000337D0, presentation_scene_create_first_model);
void presentation_scene_create_first_model(Ptr<char> name, bool queued) {
    constexpr Text plain_frame_name{0x1FC1D4, "frame"};
    create_model(*first_presentation_model, name, queued, Text{0x200508, "open"}, Text{0x200500, "close"},
                 [&](Ptr<PoseObject> pose, ModelLoading loading) {
                     const Ptr<SceneFrame> frame =
                         scene_frame_create(plain_frame_name, *plain_node_type, sizeof(SceneFrame));
                     for (const Part& part : {cover, inside}) {
                         const Ptr<ModelInstance> instance = create_part(part, name, pose, loading);
                         // A part that could not be made is left out, and the frame is returned
                         // with whatever it carries.
                         if (frame && instance) {
                             scene_frame_attach(frame, instance, 0);
                             scene_frame_skip_blend(instance);
                         }
                     }
                     return frame;
                 });
}

// The leaf is a single part, so its instance serves as the model's frame and no plain frame is
// needed.
GUEST_FUNCTION(sub_00033610, presentation_scene_create_second_model);
void presentation_scene_create_second_model(Ptr<char> name, bool queued) {
    create_model(*second_presentation_model, name, queued, Text{0x2004B4, "forward"}, Text{0x2004A8, "back"},
                 [&](Ptr<PoseObject> pose, ModelLoading loading) -> Ptr<SceneFrame> {
                     return create_part(page, name, pose, loading);
                 });
}

// The models go before the camera they hang on, and the pool goes last, since the names of all of
// them lie in it.
GUEST_FUNCTION(sub_00033C50, presentation_scene_release);
void presentation_scene_release() {
    release_model(*first_presentation_model);
    release_model(*second_presentation_model);
    release_node(presentation_ambient_light);
    release_node(presentation_direction_light);
    release_node(presentation_camera);
    if (*presentation_names) {
        name_string_pool_destroy(*presentation_names);
        *presentation_names = nullptr;
    }
}

// ---- The presentations ----

constexpr Text spell_presentation_model_name{0x20107C, "book"};
constexpr Text item_presentation_model_name{0x20106C, "book"};
constexpr Text marked_presentation_model_name{0x20105C, "book"};
constexpr Text card_presentation_model_name{0x20104C, "book"};
constexpr Text grid_presentation_model_name{0x20103C, "book"};

GUEST_FUNCTION(sub_00037C80, presentation_scene_open_kind);
void presentation_scene_open_kind(u32 kind, bool queued) {
    constexpr Ptr<const u32> kind_cases{0x37FB4};
    constexpr Text plain_presentation_model_name{0x201090, "book"};
    constexpr Ptr<char> names[] = {
        plain_presentation_model_name,  spell_presentation_model_name, item_presentation_model_name,
        marked_presentation_model_name, card_presentation_model_name,  grid_presentation_model_name,
        task_book_model_name,
    };
    // A kind that is not among the cases gives null, and the scene is then built with the leaf
    // alone.
    const Ptr<char>* const name = find_ranked(names, kind_cases, kind);
    presentation_scene_build(name ? *name : nullptr, queued);
}

GUEST_FUNCTION(sub_000380B0, presentation_scene_open_cards);
void presentation_scene_open_cards(CollectiblesState state) {
    begin(state);
    release_card_picture();  // a script may open the album while it is open
    presentation_scene_build(card_presentation_model_name);
    // presentation_scene_end_cards drops the same four pictures; a picture added to one list has
    // to be added to the other, or its demand is not given back.
    for (const Ptr<ResourceRecord> picture :
         {*unknown_card_picture, *missing_card_thumbnail, *owned_card_thumbnail, *fourth_album_picture}) {
        resource_demand(picture);
    }
}

// True means that speech was running and now fades out; without speech, or with paused speech, it
// is false. The models stay until the next build or release.
GUEST_FUNCTION(sub_00033B60, presentation_scene_end_cards);
bool presentation_scene_end_cards() {
    release_card_picture();
    for (const Ptr<ResourceRecord> picture :
         {*unknown_card_picture, *missing_card_thumbnail, *owned_card_thumbnail, *fourth_album_picture}) {
        resource_drop_demand(picture);
    }
    *collectibles_state = CollectiblesState::inventory;
    if (!speech_is_active() || speech_is_paused()) {
        return false;
    }
    speech_fade_out();
    return true;
}

GUEST_FUNCTION(sub_00039AE0, presentation_scene_open_marked);
void presentation_scene_open_marked() {
    // Has to run before begin, which then sets state, entry and step afresh.
    collectible_picture_end_marked();  // it may be open already
    begin(CollectiblesState::marked);
    presentation_scene_build(marked_presentation_model_name);
}

GUEST_FUNCTION(sub_0003A640, presentation_scene_open_item_detail);
void presentation_scene_open_item_detail() {
    begin(CollectiblesState::item_detail);
    presentation_scene_build(item_presentation_model_name);
    collectible_picture_demand_items();
}

GUEST_FUNCTION(sub_0003AE40, presentation_scene_open_row);
void presentation_scene_open_row() {
    *saved_collectibles_state = *collectibles_state;
    // Overwrites the state, which is why the old one is saved in the line above.
    begin(CollectiblesState::spell_book);
    presentation_scene_build(spell_presentation_model_name);
    collectible_picture_demand_items();
}

// Sets the grid's own step and page in place of begin. No picture is asked for yet:
// presentation_player_step_grid does that once the camera has arrived, and the null pointer keeps
// an old picture from being dropped again.
GUEST_FUNCTION(sub_0003B1B0, presentation_scene_open_grid);
void presentation_scene_open_grid() {
    *collectibles_state = CollectiblesState::grid;
    *grid_page = 0;
    *grid_step = GridStep::opening;
    *grid_picture = nullptr;
    presentation_scene_build(grid_presentation_model_name);
}

}  // namespace title
