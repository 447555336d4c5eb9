// Switches rooms on and off while the hero walks, without waiting for their files.
//
// What is switched off leaves the scene at once, but its memory only frames later, when nothing draws it any more.
// Until then no other room is switched on. A room that is on loads in the background; when all is there, it is settled
// once.
#include "title/rooms/room_activation.h"

#include <vector>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/level_files/level_effect.h"
#include "title/lights/light_pool.h"
#include "title/lights/room_light_data.h"
#include "title/models/model_instance.h"
#include "title/objects/ground_shades.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_link.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/value_reading.h"
#include "title/sound/sound_emitter.h"
#include "title/system/game_state.h"
#include "title/system/list_records.h"
#include "title/system/released.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr Text companion_name{0x2085A0, "companion 1"};

constexpr u16 frames_until_destroyed = 3;
constexpr u8 ticks_until_unloaded = 3;

// The table has a fixed size; entries from *room_count on do not belong to this level, so walk the
// rooms through this span and not through level_rooms itself.
std::span<Ptr<RoomRecord>> rooms() {
    return level_rooms.first(*room_count);
}

bool is_only_room() {
    // room_activate and put_to_sleep both ask this. The two answers have to match: what the one
    // does not give up for a single room, the other does not request again.
    return *room_count == 1;
}

/// While a level loads, nobody sees the pauses: then files are loaded, and memory is freed, at once.
bool is_in_play() {
    return *game_state != GameState::loading;
}

// Models

std::span<RoomInstance> instances_of(const RoomRecord& room) {
    return items(room.instances, room.instance_count);
}

/// All but the first one, which stays in the scene.
std::span<RoomInstance> passing_instances_of(const RoomRecord& room) {
    // The minimum covers a room without instances, where a subspan from 1 would start behind the
    // end. 5 instances give the 4 from index 1, 1 gives none, 0 gives none.
    const auto all = instances_of(room);
    return all.subspan(std::min<std::size_t>(1, all.size()));
}

// The length is the number of characters compared, so a name may go on behind it and still match.
// It has to be kept in step with the text: "skipped 1 abcdefghijklm" is 23 long.
struct NamePrefix {
    Ptr<char> text;
    u32 length;
};

/// Models that may be left out when a room is loaded behind a door.
constexpr NamePrefix skipped_instances[] = {
    {released_part_1_name, 23},
    {released_part_13_name, 27},
    {Text{0x20E1E4, "skipped 3 abcdefghijklmnop"}, 26},
    {Text{0x20E1C4, "skipped 4 abcdefghijklmnopqr"}, 28},
    {Text{0x20E1A8, "skipped 5 abcdefghijklmnopq"}, 27},
    {Text{0x20E18C, "skipped 6 abcdefghijklmnopq"}, 27},
    {Text{0x20E170, "skipped 7 abcdefghijklmnopq"}, 27},
    {skipped_instance_8_prefix, 26},
};

/// Models that may be kept when a room is left through a door.
constexpr Ptr<char> kept_instances[] = {
    Text{0x20E130, "kept model 1"}, Text{0x20E11C, "kept model 2"}, Text{0x20E104, "kept model 3"},
    Text{0x209940, "kept model 4"}, Text{0x20E0E4, "kept model 5"}, Text{0x20E0CC, "kept model 6"},
    Text{0x20E0B4, "kept model 7"}, Text{0x20E088, "kept model 8"}, kept_instance_9_name,
};
constexpr NamePrefix kept_door{special_door_prefix, 34};

bool begins_with(Ptr<char> name, const NamePrefix& prefix) {
    return text_compare_start(name, prefix.text, prefix.length) == 0;
}

bool may_be_skipped(Ptr<char> name) {
    return std::ranges::any_of(skipped_instances, [&](const NamePrefix& prefix) { return begins_with(name, prefix); });
}

bool may_be_kept(Ptr<char> name) {
    // The door matches by its first 34 characters, whatever follows them; the other names have to
    // match as a whole.
    return begins_with(name, kept_door) ||
           std::ranges::any_of(kept_instances, [&](Ptr<char> kept) { return text_equals(name, kept); });
}

/// The model of the room's root frame, which stays in the scene while its file comes and goes.
Ptr<ModelInstance> root_model(const RoomRecord& room) {
    // The type is checked before the cast, because a room's root may be another kind of frame.
    // Callers have to expect null then.
    return room.frame->type == *model_node_type ? room.frame.as<ModelInstance>() : nullptr;
}

void resume_root_model(const RoomRecord& room) {
    if (const Ptr<ModelInstance> model = root_model(room)) {
        // Resumes what suspend_root_model put away. The light mask below is set in either case,
        // also for a model that was not suspended.
        if (model->flags & ModelInstance::suspended) {
            model_instance_resume(model, is_in_play());
        }
        model_instance_set_light_mask(model, 1);
    }
}

void suspend_root_model(const RoomRecord& room, bool later) {
    const Ptr<ModelInstance> model = root_model(room);
    // A model that is suspended already is left alone, so putting a room away twice does not
    // suspend its root twice.
    if (!model || model->flags & ModelInstance::suspended) {
        return;
    }
    if (later) {
        model_instance_suspend_later(model, ticks_until_unloaded);
    } else {
        model_instance_suspend(model);
    }
}

// Files

/// Whether the loader is done with a file, be it that it could not be read. No file is no reason to wait.
bool is_loaded(Ptr<ResourceRecord> file) {
    if (!file) {
        return true;
    }
    // A fetch that succeeds raises the count, which is taken back at once: this is asked again
    // frame after frame and must not leave a hold on the file.
    if (!resource_count_fetch(file)) {
        return false;
    }
    --file->fetch_count;
    return true;
}

Ptr<ResourceRecord> file_of(Ptr<SceneFrame> frame) {
    if (frame->type == *model_node_type) {
        return frame.as<ModelInstance>()->file;
    }
    // Of a sound emitter the first slot alone is looked at. Other frame types give null, which
    // is_loaded takes as nothing to wait for.
    return frame->type == *sound_emitter_node_type ? frame.as<SoundEmitterObject>()->slots[0].file : nullptr;
}

void request_room_file(RoomRecord& room) {
    // The file goes by the name of the root frame: a frame named "hall" asks for "hall.rom".
    const std::string name = format_message(Text{0x20E200, "%s.rom"}, room.frame->name);
    // put_to_sleep does not release this resource, so a room that wakes again still holds it.
    // Giving it back before the new request keeps one hold per room, however often the room wakes.
    if (room.resource) {
        resource_release(room.resource);
    }
    room.resource = resource_acquire(GuestText(name), is_in_play());
}

// Objects

/// Calls `visit` with each object of the six lists. It may move the object to another one.
template <class Visit>
void for_each_object(RoomRecord& room, Visit visit) {
    // The lists are walked in this order. An object that a visit moves to a list further on may be
    // met a second time, so a visitor has to bear that.
    ListHead* const lists[] = {&room.updated_objects, &room.class_4_objects, &room.hidden_objects,
                               &room.idle_objects,    &room.sounds,          &room.switched_off_objects};
    for (ListHead* list : lists) {
        for (const Ptr<NamedObject> object : records<NamedObject>(*list)) {
            visit(object);
        }
    }
}

bool sleeps_with_room(const NamedObject& object) {
    // Tests two bits in one comparison: freezes_with_room has to be set and switched_off clear.
    // With both set, or with neither, the object is not the room's to freeze or resume.
    return (object.flags & (NamedObject::freezes_with_room | NamedObject::switched_off)) ==
           NamedObject::freezes_with_room;
}

bool is_companion(const NamedObject& object) {
    constexpr Text frozen_apart_name{0x20E148, "friend"};  // object that is frozen apart from the others of its room
    return text_equals(object.name, companion_name) || text_equals(object.name, frozen_apart_name);
}

void call_activated(Ptr<RoomRecord> room) {
    for (const Ptr<RoomCallback> callback : records<RoomCallback>(*room_callbacks)) {
        // A registered record may have one function without the other, so both callers check for
        // null.
        if (callback->activated) {
            callback->activated(room, callback->user_word);
        }
    }
}

void call_deactivated(Ptr<RoomRecord> room) {
    for (const Ptr<RoomCallback> callback : records<RoomCallback>(*room_callbacks)) {
        if (callback->deactivated) {
            callback->deactivated(room, callback->user_word);
        }
    }
}

// Steps of the update

/// The frame below which the hero is, or the camera while it does not follow him: the root of a room, mostly.
Ptr<SceneFrame> watched_frame() {
    const auto parent_of = [](Ptr<SceneFrame> frame) -> Ptr<SceneFrame> {
        // Null goes through: no frame, or a frame without a parent, gives null instead of a read
        // through it.
        const Ptr<ParentLink> link = frame ? frame->parent_link() : nullptr;
        return link ? link->frame : nullptr;
    };
    // A held camera that hangs below nothing does not decide; the hero does then. Without a hero
    // the result is null, which enter_room takes as a frame of no room.
    if (*camera_hold) {
        if (const Ptr<SceneFrame> frame = parent_of(view_camera->as<SceneFrame>())) {
            return frame;
        }
    }
    const Ptr<NamedObject> hero = hero_actor->as<NamedObject>();
    return hero ? parent_of(hero->frame) : nullptr;
}

void enter_room(Ptr<SceneFrame> root) {
    const auto found = std::ranges::find_if(rooms(), [&](Ptr<RoomRecord> room) { return room->frame == root; });
    // For a frame that is no room's root, the first room becomes the current one, but the
    // visibility marks stay as they are. Rooms that are on therefore stay on.
    if (found == rooms().end()) {
        *current_room = rooms().empty() ? nullptr : rooms()[0];
        return;
    }
    // The marks are set anew from the neighbour list alone. The entered room is cleared too, so it
    // has to stand in its own list to stay on.
    for (const Ptr<RoomRecord> room : rooms()) {
        room->is_visible = false;
    }
    RoomRecord& entered = **found;
    // The place in the list becomes the order of waking: for neighbours B, A, C, room B gets 0 and
    // is requested first, then A with 1 and C with 2.
    for (u32 i = 0; i < entered.neighbour_count; ++i) {
        entered.neighbours[i].room->is_visible = true;
        entered.neighbours[i].room->order = i;
    }
    *current_room = *found;
}

void activate_visible_rooms() {
    // Collected into a list of its own, so that sorting leaves the room table as it is, and the
    // choice is made before room_activate changes the flags it depends on.
    std::vector<Ptr<RoomRecord>> asleep;
    std::ranges::copy_if(rooms(), std::back_inserter(asleep),
                         [](Ptr<RoomRecord> room) { return room->is_visible && !room->is_active; });
    // Stable, so rooms with equal order wake in the order of the table.
    std::ranges::stable_sort(asleep, {}, [](Ptr<RoomRecord> room) { return room->order; });
    std::ranges::for_each(asleep, room_activate);
}

void post_room_change(Ptr<char> old_name, Ptr<char> new_name) {
    // A binding hears of one direction between two rooms: its first parameter names the room that
    // is left, its second the one entered.
    post_to_bindings(*room_change_event, [&](const EventBinding& binding) {
        return text_equals(value_text(binding.first_parameter), old_name) &&
               text_equals(value_text(binding.second_parameter), new_name);
    });
}

/// What every way of switching rooms off has in common.
void put_to_sleep(std::span<const Ptr<RoomRecord>> sleepers, bool later) {
    {
        const Release release;  // one for all lamps, since it looks through the whole level
        for (const Ptr<RoomRecord> room : sleepers) {
            room_freeze_objects(room, RoomObjects::all);
            ground_shade_reset_room(room);
            // A single room keeps its lights, because room_activate would not acquire them again.
            if (!is_only_room()) {
                room_light_data_release(room);
            }
        }
    }
    for (const Ptr<RoomRecord> room : sleepers) {  // behind the release, since it takes memory
        // Same rule for the models. The root is suspended and keeps its frame; the other instances
        // lose theirs.
        if (!is_only_room()) {
            suspend_root_model(*room, later);
            room_release_instances(room, false);
        }
        scene_frame_set_visible(room->frame, false);
        room->is_active = false;
        room->is_visible = false;
    }
}

/// Switches off those that are on and chosen.
template <class Choose>
void deactivate(std::span<const Ptr<RoomRecord>> among, Choose is_chosen) {
    // The choice is complete before anything changes, since put_to_sleep clears is_active, which
    // it depends on.
    std::vector<Ptr<RoomRecord>> sleepers;
    std::ranges::copy_if(among, std::back_inserter(sleepers),
                         [&](Ptr<RoomRecord> room) { return room->is_active && is_chosen(*room); });
    // The usual case when nothing changed. Leaving here spares the Release in put_to_sleep, which
    // would look through the level for no lamp at all.
    if (sleepers.empty()) {
        return;
    }
    // Called while the rooms are still active and their models still exist, so that callbacks can
    // use both.
    std::ranges::for_each(sleepers, call_deactivated);
    put_to_sleep(sleepers, is_in_play());
    for (const Ptr<RoomRecord> room : sleepers) {
        room->is_ready = false;
    }
}

bool is_any(const RoomRecord&) {
    return true;
}

}  // namespace

GUEST_FUNCTION(sub_0014C130, room_table_update);
void room_table_update(bool force) {
    const Ptr<SceneFrame> frame = watched_frame();
    // Read before enter_room replaces the current room; the event at the end needs the old name.
    const Ptr<SceneFrame> frame_before = *current_room ? (*current_room)->frame : nullptr;
    if (frame != frame_before || force) {
        enter_room(frame);
    }
    // Comes before the waking, so that what is put away now is already counted by the two waits
    // below.
    deactivate(rooms(), [](const RoomRecord& room) { return !room.is_visible; });
    // Both calls are made before their results are tested. Joined in one condition, the second
    // would be skipped whenever the first one still waits.
    const bool files_wait = resource_tick_unloads();
    const bool frames_wait = scene_link_release_deferred();
    if (!files_wait && !frames_wait) {
        // Rooms that have to wait keep is_visible, so a later frame picks them up without the hero
        // moving again.
        activate_visible_rooms();
    }
    for (const Ptr<RoomRecord> room : rooms()) {
        if (room->is_active && !room->is_finalised) {
            room_finish_loading(room);
        }
        // Tested behind room_finish_loading, which sets is_finalised: a room whose files have just
        // come in can be settled and have its objects placed in the same frame.
        if (room->is_active && room->is_finalised && !room->objects_are_placed) {
            room_place_objects(room);
        }
    }
    if (*current_room && (*current_room)->respawn_point) {
        *level_respawn_point = (*current_room)->respawn_point;
    }
    // A forced update within the same room posts nothing, nor does the first room of a level,
    // which has no room before it.
    if (frame && frame_before && frame != frame_before) {
        post_room_change(frame_before->name, frame->name);
    }
}

// Switching on and off

/// Requests what a sleeping room lacks, shows it and lets its objects run.
static void wake_up(Ptr<RoomRecord> room, bool skip_named) {
    // is_active is left to the callers. room_activate sets it right after this; on the way through
    // a door it is set in activate_for_door, and until then room_table_update does not settle the
    // room.
    request_room_file(*room);
    room_light_data_acquire(room);
    resume_root_model(*room);
    scene_frame_set_visible(room->frame, true);
    room_create_instances(room, skip_named);
    room_resume_objects(room);
    ground_shade_add_room(room);
}

GUEST_FUNCTION(sub_0014BDA0, room_activate);
void room_activate(Ptr<RoomRecord> room) {
    // Without this a second call would request the files again and run the callbacks twice.
    if (room->is_active) {
        return;
    }
    if (is_only_room()) {
        scene_frame_set_visible(room->frame, true);
        room_resume_objects(room);
    } else {
        wake_up(room, false);
    }
    // Both flags are set before the callbacks, which thus see an active room. Without is_visible,
    // the next room_table_update would put a room activated from elsewhere straight back to sleep.
    room->is_active = true;
    room->is_visible = true;
    call_activated(room);
    light_pool_mark_all();
}

GUEST_FUNCTION(sub_0014B8B0, room_deactivate);
void room_deactivate(Ptr<RoomRecord> room) {
    // The span covers the parameter itself and is good for this call. A room that is not active is
    // filtered out, so nothing happens to it.
    deactivate({&room, 1}, is_any);
}

GUEST_FUNCTION(sub_0014B960, room_table_deactivate_all);
void room_table_deactivate_all() {
    deactivate(rooms(), is_any);
}

GUEST_FUNCTION(sub_0014BEF0, room_unload_for_door);
void room_unload_for_door(Ptr<RoomRecord> room) {
    room->is_ready = false;
    if (room->is_active) {
        call_deactivated(room);
        // The room stays active with the kept models. They go later, when room_force_deactivate
        // releases the instances without regard to names.
        room_release_instances(room, true);
    }
}

GUEST_FUNCTION(sub_0014BF40, room_force_deactivate);
void room_force_deactivate(Ptr<RoomRecord> room) {
    // Passes true whatever the game state, so the root model is suspended with a delay even while
    // a level loads. The other models still follow is_in_play.
    put_to_sleep({&room, 1}, true);
}

static void load_for_door(Ptr<RoomRecord> room) {
    // Leaves out the models of skipped_instances; activate_for_door makes them up.
    wake_up(room, true);
}
GUEST_SUBSTITUTE(sub_0014CB40, load_for_door);

static void activate_for_door(Ptr<RoomRecord> room) {
    // Makes what is still missing. If 2 of 10 models were skipped by load_for_door, 8 have a frame
    // and are passed over, and the 2 are created here.
    room_create_instances(room);
    room->is_active = true;
    call_activated(room);
}
GUEST_SUBSTITUTE(sub_0014CCC0, activate_for_door);

// Models

Mat4 room_instance_placement(const RoomInstance& part) {
    // The identity supplies what the four stored rows do not cover.
    Mat4 world = identity;
    for (int row = 0; row < 4; ++row) {
        world.axis(row) = part.placement[row];
    }
    return world;
}

Mat4 room_instance_world(const RoomInstance& part) {
    return part.frame ? scene_frame_world(part.frame) : room_instance_placement(part);
}

GUEST_FUNCTION(sub_0014BBC0, room_create_instances);
void room_create_instances(Ptr<RoomRecord> room, bool skip_named) {
    for (RoomInstance& instance : passing_instances_of(*room)) {
        // A frame means that the model exists, so calling this again for a room creates no
        // duplicates.
        if (!instance.frame && !(skip_named && may_be_skipped(instance.name))) {
            room_create_instance(room, instance);
        }
    }
}

GUEST_FUNCTION(sub_0014B9E0, room_create_instance);
void room_create_instance(Ptr<RoomRecord> room, RoomInstance& instance) {
    // Counted before the model is made, so one that cannot be made counts too.
    ++*loaded_instance_count;
    // All models of a room lie in one folder.
    const Ptr<ModelInstance> root = root_model(*room);
    // Has to be alive while model_instance_create looks for the file by name. Without a root
    // model, or while that has no file, the folder is empty.
    const FileFolder folder(root && root->file ? root->file->folder : empty_text);
    const Ptr<ModelInstance> frame =
        model_instance_create(nullptr, instance.model_name, is_in_play() ? ModelLoading::queued : ModelLoading::now);
    // The instance keeps its null frame: a later room_create_instances tries again, and until then
    // room_finish_loading does not settle the room.
    if (!frame) {
        return;
    }
    const Mat4 world = room_instance_placement(instance);
    scene_frame_place(frame, world);
    // The parent is an index into the same table. If that model was skipped or comes later in the
    // table, it has no frame yet, and the new one hangs directly under the room.
    const Ptr<SceneFrame> parent = room->instances[instance.parent].frame;
    scene_frame_attach(parent ? parent : room->frame, frame, 0);
    scene_frame_skip_blend(frame);

    // Whether the new frame is up to date and demands its file, it knows better than the one before it.
    constexpr u16 own_flags = SceneFrame::stale | ModelInstance::suspended;
    // Example with made-up bits: own_flags 0x0006, new frame 0x0012, stored 0x0105. The new frame
    // gives 0x0002, the stored word 0x0101, together 0x0103.
    frame->flags = static_cast<u16>((frame->flags & own_flags) | (instance.frame_flags & ~own_flags));
    frame->movement_marks = instance.frame_word_2;
    frame->name = instance.name;
    // The bounds kept from the last time stand in until the model's file is there;
    // room_finish_loading then reads the real ones back.
    frame->centre.xyz() = instance.centre;
    frame->half_extents.xyz() = instance.half_extents;
    std::memcpy(frame->extra, &instance.pivot, sizeof(instance.pivot));
    frame->radius = instance.radius;
    model_instance_set_light_mask(frame, 1);
    instance.frame = frame;
    instance.world_centre = transform(instance.centre, world);
}

GUEST_FUNCTION(sub_0014B660, room_release_instances);
void room_release_instances(Ptr<RoomRecord> room, bool keep_named) {
    for (RoomInstance& instance : passing_instances_of(*room)) {
        if (!(keep_named && may_be_kept(instance.name))) {
            room_instance_release(Ptr<RoomInstance>::of(instance));
        }
    }
}

GUEST_FUNCTION(sub_0014B5D0, room_instance_release);
void room_instance_release(Ptr<RoomInstance> instance) {
    const Ptr<SceneFrame> frame = instance->frame;
    // Makes a second release harmless, as when room_force_deactivate follows room_unload_for_door:
    // the values kept by the first one stay.
    if (!frame) {
        return;
    }
    // The placement is not among the values kept, so a model that was moved stands at its stored
    // place again when the room wakes.
    instance->centre = frame->centre.xyz();
    instance->half_extents = frame->half_extents.xyz();
    instance->radius = frame->radius;
    // Stored whole; room_create_instance masks out the bits that belong to the new frame.
    instance->frame_flags = frame->flags;
    // Cleared before the frame goes, so that nothing reaches a frame through the room that is
    // about to be destroyed.
    instance->frame = nullptr;
    if (is_in_play()) {
        scene_frame_destroy_later(frame, frames_until_destroyed);
    } else {
        scene_frame_destroy(frame);
    }
}

// Objects

GUEST_FUNCTION(sub_0014B7C0, room_freeze_objects);
void room_freeze_objects(Ptr<RoomRecord> room, RoomObjects which) {
    for_each_object(*room, [&](Ptr<NamedObject> object) {
        // For companions the right side is true, so an object has to be one; for
        // all_but_companions it is false, so it must not be one. The value all skips the name
        // comparison.
        const bool is_meant = which == RoomObjects::all || is_companion(*object) == (which == RoomObjects::companions);
        if (!is_meant || !sleeps_with_room(*object)) {
            return;
        }
        named_object_freeze(object);
        // The class number decides about the cast to LevelEffectObject, so the kind has to be
        // checked first.
        if (object->kind != NamedObject::level_effect) {
            return;
        }
        // Particles are given up here and started again in room_resume_objects. The two branches
        // there have to name the same classes, each with its counterpart.
        if (object->class_number == ObjectClass::particles) {
            level_effect_free_particles(object.as<LevelEffectObject>());
        } else if (object->class_number == ObjectClass::freed_particles) {
            level_effect_free_particles_always(object.as<LevelEffectObject>());
        }
    });
}

GUEST_FUNCTION(sub_0014BD30, room_resume_objects);
void room_resume_objects(Ptr<RoomRecord> room) {
    for_each_object(*room, [](Ptr<NamedObject> object) {
        // The same test as for freezing, but made now: an object switched off while the room slept
        // is not resumed with it.
        if (!sleeps_with_room(*object)) {
            return;
        }
        ++*loaded_instance_count;
        named_object_resume(object);
        if (object->kind != NamedObject::level_effect) {
            return;
        }
        if (object->class_number == ObjectClass::particles) {
            level_effect_restart_particles(object.as<LevelEffectObject>());
        } else if (object->class_number == ObjectClass::freed_particles) {
            level_effect_restart_particles_always(object.as<LevelEffectObject>());
        }
    });
}

// Loading

GUEST_FUNCTION(sub_0014BF90, room_finish_loading);
void room_finish_loading(Ptr<RoomRecord> room) {
    const auto instances = instances_of(*room);
    // Includes the first instance, which room_create_instances does not make. It also guards the
    // loop below, which reads through each frame. A room without instances passes.
    const bool all_are_there = std::ranges::find(instances, nullptr, &RoomInstance::frame) == instances.end();
    if (!all_are_there || !room_frame_tree_is_loaded(room->frame)) {
        return;
    }
    // Before the loop, so that the values copied there are the updated ones.
    scene_frame_update_bounds(room->frame);
    for (RoomInstance& instance : instances) {
        instance.centre = instance.frame->centre.xyz();  // which was not known before the model was there
        instance.half_extents = instance.frame->half_extents.xyz();
        instance.world_centre = transform(instance.centre, scene_frame_world(instance.frame));
        instance.radius = instance.frame->radius;
    }
    light_pool_mark_room(room);
    // Set last, so after an early return the next frame tries again, and once set the update does
    // not come back here.
    room->is_finalised = true;
}

GUEST_FUNCTION(sub_0014C0A0, room_place_objects);
void room_place_objects(Ptr<RoomRecord> room) {
    // Assumed until an object proves otherwise; a room without objects is done at once.
    room->objects_are_placed = true;
    for_each_object(*room, [&](Ptr<NamedObject> object) {
        if (sleeps_with_room(*object) && !(object->flags & NamedObject::placed)) {
            named_object_place(object);
        }
        // Looked at again after named_object_place, which may not have managed it yet. Objects
        // that do not sleep with the room count here as well, though they are not placed here.
        if (!(object->flags & NamedObject::placed)) {
            room->objects_are_placed = false;
        }
    });
    // The lights are marked once, in the pass that finds the last object placed.
    if (room->objects_are_placed) {
        light_pool_mark_room(room);
    }
}

GUEST_FUNCTION(sub_0014B4E0, room_frame_tree_is_loaded);
bool room_frame_tree_is_loaded(Ptr<SceneFrame> frame) {
    if (!is_loaded(file_of(frame))) {
        return false;
    }
    for (Ptr<SceneLink> link = frame->links[SceneLink::to_child]; link; link = link->next) {
        // Visitors are left out with everything below them, so a file of theirs does not hold the
        // room back. The rest is searched depth first, up to the first file still missing.
        if (!(link->flags & SceneLink::is_visitor) && !room_frame_tree_is_loaded(link->frame)) {
            return false;
        }
    }
    return true;
}

GUEST_FUNCTION(sub_0014B450, room_is_ready);
bool room_is_ready(Ptr<RoomRecord> room) {
    // The label holds the resource with the room's lights. The answer is kept once it is true,
    // until deactivate or room_unload_for_door clears it.
    if (!room->is_ready && room->is_active && room->label) {
        room->is_ready = std::ranges::all_of(instances_of(*room), [](const RoomInstance& instance) {
            // A missing model makes the room not ready, and the check keeps the read of its file
            // from going through null.
            return instance.frame && is_loaded(instance.frame.as<ModelInstance>()->file);
        });
    }
    return room->is_ready;
}

}  // namespace title
