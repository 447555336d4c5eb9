// When one thing is handed to another, it hangs on the receiver and follows a node of his model for a while.
#include "title/script/commands/script_models.h"

#include "title/actors/prop_object.h"
#include "title/files/file_path.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_activation.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_places.h"
#include "title/sound/object_sound.h"
#include "title/sound/sound_emitter.h"

namespace title {

// Runs the hand-over of a prop and loads, releases and waits for object models on behalf of
// scripts. The hand-over is polled: its command is called again until it returns true, and it
// keeps its progress in the object's last played model, the animation frame and the prop's hidden
// flag rather than in variables of its own. Within a window of frames each call places the prop
// anew at the carrier's node.
constexpr Ptr<b8> carry_skips_blend{0x211F24};  // lets the first step of a carried prop jump to its place

/// Holds the prop at the carrying node, with the grip that the animation is made for.
static void carry(Ptr<NamedObject> carrier, Ptr<NamedObject> prop) {
    multi_part_def_swap_and_play(prop->models, PlayMode::once, 0, 0, 30, 0);

    const Ptr<PoseObject> pose = carrier->models.pose;
    Mat4 hand;
    pose_object_get_node_matrix(pose, pose_object_find_node(pose, carry_node_name), hand);
    Mat4 place = scene_frame_world(carrier->frame);
    // The node matrix is relative to the carrier's model; multiplying by the carrier's world
    // matrix brings it into the world.
    hand = hand * place;
    // Only the translation is replaced, so the prop keeps the carrier's rotation. Subtracting the
    // rotated volume centre puts the prop's middle, not its origin, at the node; the three offsets
    // then shift it along the hand's own axes.
    place.translation() = hand.translation() - rotate(prop->volume.centre, hand) + hand.axis(2) * 7 +
                          hand.axis(1) * -46 + hand.axis(0) * -18;
    scene_frame_move(prop->frame, place);
    // The flag is cleared after use, so one jump is made and later steps blend again.
    if (*carry_skips_blend) {
        scene_frame_skip_blend(prop->frame);
        *carry_skips_blend = false;
    }
}

SCRIPT_COMMAND(sub_0004A260, script_prop_hand_over);
bool script_prop_hand_over(Ptr<NamedObject> object) {
    constexpr Number taking_frame{0x1FABB4, 15};
    const Ptr<MultiPartModel> model = multi_part_def_find_model(object->models, hand_over_model_name);
    // A missing model makes the script wait just like one that is still loading, so the object
    // needs a model of this name for the command to end.
    if (!model || !multi_part_model_is_ready(model)) {
        return false;
    }
    // This is true on the first pass only: playing the model makes it the last played one, and
    // later calls go on to the steps below.
    if (object->models.last_played != model) {
        multi_part_model_play_whole(model, PlayMode::once, 30, 0.2f);
        return false;
    }
    const Ptr<NamedObject> prop = named_object_find_part(object, carried_prop_suffix);
    const f64 frame = multi_part_model_get_frame(model);
    if (prop && prop->frame && object->frame && object->models.pose && frame > taking_frame) {
        constexpr Number carry_end_frame{0x201B70, 25};  // frame up to which the handed-over prop is carried
        // Showing the prop clears the condition, so it is hung on the receiver once and not on
        // each call.
        if (prop->frame->is(SceneFrame::hidden)) {
            script_frame_hang(prop->frame, object->frame, SceneLink::is_visitor);
            scene_frame_set_visible(prop->frame, true);
        }
        // With the limits 15 and 25, frame 15 does nothing yet, frame 20 carries the prop, and
        // from above 25 it is no longer moved but stays hung on the receiver.
        if (frame <= carry_end_frame) {
            carry(object, prop);
        }
    }
    return !multi_part_model_is_playing(model);
}

SCRIPT_COMMAND(sub_0004A950, script_object_ignore_value);
void script_object_ignore_value(Ptr<NamedObject>, f32) {}

SCRIPT_COMMAND(sub_0004AD60, script_model_set_light_mask);
void script_model_set_light_mask(Ptr<NamedObject> object, s32 mask) {
    if (object->frame) {
        named_object_set_light_mask(object->frame, static_cast<u32>(mask));
    }
}

SCRIPT_COMMAND(sub_0004AD90, script_object_resources_wait);
bool script_object_resources_wait(Ptr<NamedObject> object) {
    if (!object->frame) {
        return true;
    }
    // The type decides whether the object may be read as an ObjectSound; for other types the whole
    // frame tree is asked.
    return object->frame->type == *sound_emitter_node_type ? !object_sound_is_loading(object.as<ObjectSound>())
                                                           : room_frame_tree_is_loaded(object->frame);
}

SCRIPT_COMMAND(sub_0004B000, script_model_load);
void script_model_load(Ptr<NamedObject> object, Ptr<char> name) {
    const Ptr<char> own_folder = named_object_text(object, model_property);
    if (!own_folder) {
        return;
    }
    const std::string path = std::string(model_folder.get()) + own_folder.get() + folder_separator.get();
    const GuestText text(path);
    // This object works through its lifetime, so it must stay a named local until the model has
    // been created, and the text it is built from must outlive it.
    const FileFolder folder(text);
    if (const Ptr<MultiPartModel> model = multi_part_model_create_for_object(object, name)) {
        // The mark tells script-loaded models from the object's others, so that the release
        // command can pick them out.
        model->is_script_loaded = true;
    }
}

SCRIPT_COMMAND(sub_0004B0E0, script_model_release);
void script_model_release(Ptr<NamedObject> object, Ptr<char> name) {
    if (const Ptr<MultiPartModel> model = multi_part_def_find_script_model(object->models, name)) {
        multi_part_model_release(model);
    }
}

}  // namespace title
