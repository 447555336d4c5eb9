// Parts of a level that scripts show and hide, timers that end effects, and objects that fall.
#include "title/objects/timed_object_list.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/files/file_stream.h"
#include "title/hero/controller.h"
#include "title/lights/object_glow.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/obstacles/flight_obstacle.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"
#include "title/system/released.h"

namespace title {

// The list

static const Holder records{[] {
    // Goes by the count, so after a reset, when the count is 0, no record is visited. Records of
    // all three kinds are handed over whole.
    for (const Ptr<TimedObject> record : items(*timed_objects, *timed_object_count)) {
        forget_released(*record);
    }
}};

// On a list that still has records this drops the pointers to them, so timed_object_list_release
// calls it after freeing and not before.
GUEST_FUNCTION(sub_0007CCA0, timed_object_list_reset);
void timed_object_list_reset() {
    *timed_object_count = 0;
    *timed_objects = nullptr;
}

GUEST_FUNCTION(sub_0007CCB0, timed_object_list_release);
void timed_object_list_release() {
    // The records go first because their addresses stand in the array that is freed next. A second
    // call finds a count of 0 and a null array and frees nothing.
    std::ranges::for_each(items(*timed_objects, *timed_object_count), heap_free);
    if (*timed_objects) {
        heap_free(*timed_objects);
    }
    timed_object_list_reset();
}

GUEST_FUNCTION(sub_0007CC40, timed_object_list_add);
Ptr<TimedObject> timed_object_list_add() {
    // The array grows by one pointer of 4 bytes for each new record: with three records in the
    // list, 16 bytes are asked for.
    const u32 size = (*timed_object_count + 1) * sizeof(Ptr<TimedObject>);
    const auto list = heap_resize(*timed_objects, size).as<Ptr<TimedObject>>();
    if (!list) {
        return nullptr;
    }
    *timed_objects = list;
    // The array may have moved, so its new address is stored before this second allocation, which
    // can fail too. In that case the count stays as it was and the spare place at the end is
    // filled by a later call.
    const auto record = heap_new<TimedObject>();
    if (record) {
        record->level = *current_level_slot;
        list[(*timed_object_count)++] = record;
    }
    return record;
}

// The index must be below the count. Removing index 1 of four frees that record, copies places 2
// and 3 down to 1 and 2, clears place 3 and leaves a count of 3. The order of the others is kept,
// and since only pointers move, data returned earlier by find stays valid for every record but the
// freed one.
GUEST_FUNCTION(sub_0007CCF0, timed_object_list_remove_at);
void timed_object_list_remove_at(u32 index) {
    const auto list = items(*timed_objects, *timed_object_count);
    heap_free(list[index]);
    std::copy(list.begin() + index + 1, list.end(), list.begin() + index);
    list.back() = nullptr;
    --*timed_object_count;
}

GUEST_FUNCTION(sub_0007D1A0, timed_object_list_release_level);
void timed_object_list_release_level(Ptr<LevelSlot> level) {
    // Runs from the end, because a removal moves the records behind it down: those have been
    // looked at already, so none is skipped.
    for (u32 i = *timed_object_count; i-- > 0;) {
        if ((*timed_objects)[i]->level == level) {
            timed_object_list_remove_at(i);
        }
    }
}

/// Adds a record of a kind and returns its data; null when there is no memory.
template <class Data>
static Ptr<Data> add() {
    const Ptr<TimedObject> record = timed_object_list_add();
    if (!record) {
        return nullptr;
    }
    // Data::kind ties the tag to the type, so that find and timed_object_list_update later read
    // the bytes as what they are. The returned pointer leads into the record and ends with it.
    record->kind = Data::kind;
    return Ptr<Data>::of(record->as<Data>());
}

/// Returns the data of the first record of a kind for which a test is true, or null.
template <class Data, class Test>
static Ptr<Data> find(const Test& test) {
    for (const Ptr<TimedObject> record : items(*timed_objects, *timed_object_count)) {
        // The kind has to be tested first: the same 20 bytes hold any of three structures, and the
        // test would read another one's fields.
        if (record->kind == Data::kind && test(record->as<Data>())) {
            return Ptr<Data>::of(record->as<Data>());
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_0007D210, timed_object_list_update);
void timed_object_list_update() {
    for (u32 i = 0; i < *timed_object_count;) {
        const Ptr<TimedObject> record = (*timed_objects)[i];
        bool is_over = false;
        // A switch whose instance has no frame is passed over. Its requests stay set and are
        // carried out once there is a frame.
        if (record->kind == TimedObjectKind::instance_switch && record->as<InstanceSwitch>().instance->frame) {
            timed_object_apply_switch(record);
        } else if (record->kind == TimedObjectKind::effect_timer && !record->as<EffectTimer>().is_paused) {
            timed_object_step_effect_timer(Ptr<EffectTimer>::of(record->as<EffectTimer>()));
        } else if (record->kind == TimedObjectKind::timed_motion) {
            const auto motion = Ptr<TimedMotion>::of(record->as<TimedMotion>());
            // The null test comes first because the step reads the object's frame. A motion
            // without an object is removed like one that has landed; switches and timers stay in
            // the list.
            is_over = !motion->object || timed_object_step_motion(motion);
        }
        if (is_over) {
            // The next record moves to this index, so the index stays: after a removal at 2, the
            // former record 3 is handled as number 2.
            timed_object_list_remove_at(i);
        } else {
            ++i;
        }
    }
}

// Switched parts of rooms

GUEST_FUNCTION(sub_0007CB70, timed_object_find_instance);
Ptr<RoomInstance> timed_object_find_instance(Ptr<char> name) {
    return room_table_find_instance(name);
}

static void set_hidden(RoomInstance& instance, bool hidden) {
    constexpr u16 flag = SceneFrame::hidden;
    // The state is kept in the instance as well as in the frame, so it is not lost while the
    // instance has no frame. The cast is needed because the bit operations yield an int.
    instance.frame_flags = static_cast<u16>(hidden ? instance.frame_flags | flag : instance.frame_flags & ~flag);
    if (instance.frame) {
        instance.frame->set(SceneFrame::hidden, hidden);
    }
}

GUEST_FUNCTION(sub_0007CE80, timed_object_add_switch);
void timed_object_add_switch(Ptr<char>, Ptr<char>, Ptr<char> name) {
    const Ptr<RoomInstance> instance = timed_object_find_instance(name);
    // An unknown name or a lack of memory leaves the instance as it is: it is hidden only when
    // there is a record through which it can be shown again.
    const Ptr<InstanceSwitch> part = instance ? add<InstanceSwitch>() : nullptr;
    if (part) {
        part->instance = instance;
        set_hidden(*instance, true);
        part->glow = object_glow_add(instance);
    }
}

GUEST_FUNCTION(sub_0007CEC0, timed_object_is_switched);
bool timed_object_is_switched(Ptr<SceneFrame> frame) {
    return find<InstanceSwitch>([&](const InstanceSwitch& part) { return part.instance->frame == frame; }) != nullptr;
}

namespace {

/// A part is not hidden while the hero does something that it may take part in. When he stands on it, he catches hold
/// of something else.
bool hero_lets_go(Ptr<SceneFrame> frame) {
    constexpr f32 delay = 0.5f;
    const Ptr<HeroController> controller = hero_controller_get();
    if (!controller) {
        return true;
    }
    // In other states the answer is no, and timed_object_apply_switch keeps the request and asks
    // again in the next frame.
    if (controller->state != HeroState::aiming && controller->state != HeroState::on_foot &&
        controller->state != HeroState::idling) {
        return false;
    }
    // This happens before the caller hides the part. The hero is then in start_attached, which is
    // none of the three states above, so another part cannot be hidden until he has left it.
    if (frame == *hero_support) {
        controller->attach_request.frame = frame;
        controller->attach_request.delay = delay;
        controller->state = HeroState::start_attached;
    }
    return true;
}

/// The glows behind one that is removed move up in their list.
void update_glow(const InstanceSwitch& part) {
    const auto glows = object_glows.first(*glow_count);
    // The place is looked up by instance each time, as the index stored in part.glow may have
    // become another glow's.
    const auto glow = std::ranges::find(glows, part.instance, &GlowRecord::instance);
    if (glow != glows.end()) {
        object_glow_update_object(static_cast<u32>(glow - glows.begin()), part.is_shown);
    }
}

}  // namespace

// Carries out at most one request a call. With both bits set on a hidden part, requests is 3: this
// call shows it and leaves 2, and the next one hides it and leaves 0 if the hero lets go. A
// request to hide a part that is hidden already stays pending until it has been shown.
GUEST_FUNCTION(sub_0007CDA0, timed_object_apply_switch);
void timed_object_apply_switch(Ptr<TimedObject> record) {
    auto& part = record->as<InstanceSwitch>();
    if (!part.is_shown && part.requests & InstanceSwitch::show) {
        set_hidden(*part.instance, false);
        part.requests &= ~InstanceSwitch::show;
        part.is_shown = true;
    } else if (part.is_shown && part.requests & InstanceSwitch::hide) {
        if (!hero_lets_go(part.instance->frame)) {
            return;
        }
        set_hidden(*part.instance, true);
        part.requests &= ~InstanceSwitch::hide;
        part.is_shown = false;
    }
    update_glow(part);
}

// Effect timers

constexpr f32 time_at_rest = -0.5f;

GUEST_FUNCTION(sub_0007CF00, timed_object_add_effect_timer);
void timed_object_add_effect_timer(Ptr<NamedObject> object, u8 value) {
    if (const Ptr<EffectTimer> timer = add<EffectTimer>()) {
        // A new timer is at rest. It starts to count when someone gives it a time above zero.
        timer->time_left = time_at_rest;
        timer->object = object;
        timer->start_value = value;
    }
}

GUEST_FUNCTION(sub_0007CF30, timed_object_find_effect_timer);
Ptr<EffectTimer> timed_object_find_effect_timer(Ptr<NamedObject> object) {
    return find<EffectTimer>([&](const EffectTimer& timer) { return timer.object == object; });
}

// A time of 0.05 with frames of 0.02 goes to 0.03, 0.01 and -0.01 and ends in the third frame. A
// timer at rest comes here too: it falls to -0.52, is ended again and returns to -0.5. So a launch
// value set without a time is cleared in the next step, unless the timer is paused.
GUEST_FUNCTION(sub_0007D1E0, timed_object_step_effect_timer);
void timed_object_step_effect_timer(Ptr<EffectTimer> timer) {
    timer->time_left -= *frame_duration;
    if (timer->time_left < 0) {
        timed_object_end_effect_timer(timer);
    }
}

GUEST_FUNCTION(sub_0007CF70, timed_object_end_effect_timer);
void timed_object_end_effect_timer(Ptr<EffectTimer> timer) {
    timer->time_left = time_at_rest;
    timer->launch = 0;
    if (!timer->effect) {
        return;
    }
    const u32 state = effect_object_get_state(timer->effect);
    // Since a resting timer is ended in every frame, this test keeps the stop command from being
    // sent again to an effect that is idle or on its way there.
    if (state != EffectState::idle && state != EffectState::stopping) {
        effect_object_command(timer->effect, EffectCommand::stop, 1);
    }
}

// Falling objects

GUEST_FUNCTION(sub_0007CFC0, timed_object_add_motion);
void timed_object_add_motion(Ptr<NamedObject> object) {
    if (const Ptr<TimedMotion> motion = add<TimedMotion>()) {
        motion->object = object;
        // Half extents of 1, 2 and 2 give a length of 3.
        motion->length = static_cast<f32>(length(object->half_extents));
    }
}

/// The object falls, faster and faster, until its box stands on something. Only the game's own code knows where it
/// looks for that.
static bool fall(Ptr<TimedMotion> motion) {
    constexpr Number gravity{0x204E58, 800};
    constexpr f32 greatest_speed = 5000;  // what is as fast has left the world

    const Ptr<NamedObject> object = motion->object;
    // The speed grows before it is used: from rest, with frames of 0.02, it is 16 and the step
    // 0.32, then 32 and 0.64.
    motion->speed = static_cast<f32>(motion->speed + *frame_duration * gravity);
    Mat4 place = scene_frame_world(object->frame);
    const f32 step = static_cast<f32>(motion->speed * *frame_duration);
    const Vec3 centre = transform(object->centre, place);
    const Vec3 bottom = centre - Vec3{0, object->half_extents.y, 0};
    SegmentHit hit{};
    // The line starts at the centre and not at the bottom, so ground that already reaches into the
    // lower half of the box is found as well.
    const bool has_landed = flight_obstacle_find(object, centre, bottom - Vec3{0, step, 0}, hit);
    // On landing the object moves by just the gap: with its bottom at 10, ground at 9.8 lowers it
    // by 0.2 and ground at 10.1 lifts it by 0.1.
    place.translation().y += has_landed ? hit.point.y - bottom.y : -step;
    scene_frame_place(object->frame, place);
    // Starting from rest, the speed limit is passed after a little more than 6.25 seconds. Either
    // way true makes timed_object_list_update remove the record, while the object stays where it
    // was placed last.
    return has_landed || motion->speed > greatest_speed;
}
GUEST_SUBSTITUTE(sub_0007CFF0, fall);

}  // namespace title
