// Each mover waits at one end until nobody is in its way and somebody waits at the other, and goes there.
#include "title/special_levels/moving_platforms.h"

#include <algorithm>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/collision/collision_geometry.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/special_levels/hub_rooms.h"
#include "title/system/game_state.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

using Mover = MovingPlatform;

namespace {

// Drives two sliding movers and one turning mover as small state machines. moving_platforms_set_up
// finds the room, its parts and the trigger boxes once; moving_platforms_update then lets each
// mover wait, travel and arrive, and writes its place into the scene frame and the room's
// instance. The boxes decide who blocks or calls a mover, and holds uses them to stop characters
// until it has come. All of it shares moving_platforms, platforms_room and the box slots, so
// nothing moves before set-up has filled them and set platforms_are_active.
constexpr u32 slider_count = 2;
constexpr f32 pause = 3;  // seconds at each end

// The sliding movers take the slots 0 and 1, so the first slot after them, 2, belongs to the
// turning one.
Mover& turning_mover() {
    return moving_platforms[slider_count];
}

}  // namespace

// Gathers the four box slots of one slider at one end. The results stand for the stored slots
// themselves, so moving_platforms_set_up also fills them through this function. The hold lists put
// both top entries before both bottom ones: slider 1 has entry 1 at the top and 2 + 1 = 3 at the
// bottom.
SliderBoxes moving_platform_slider_boxes(u32 slider, SliderEnd end) {
    using Boxes = Array<Ptr<VolumeDef>, slider_count>;
    constexpr Boxes top_clear{held<0x33F864>}, bottom_clear{held<0x33F724>};
    constexpr Boxes top_call{held<0x33F71C>}, bottom_call{held<0x33F854>};
    constexpr Array<Ptr<VolumeDef>, 2 * slider_count> first_hold{held<0x33F70C>}, second_hold{held<0x33F730>};
    const bool is_top = end == SliderEnd::top;
    const u32 hold = is_top ? slider : slider_count + slider;
    return {.clear = (is_top ? top_clear : bottom_clear)[slider],
            .call = (is_top ? top_call : bottom_call)[slider],
            .first_hold = first_hold[hold],
            .second_hold = second_hold[hold]};
}

/// Must also be empty before the turning mover leaves its start.
static Ptr<VolumeDef> second_turn_clear_box() {
    // Slider 0's second hold box at the top does double duty here, which is why holds does not
    // count it for the slider.
    return moving_platform_slider_boxes(0, SliderEnd::top).second_hold;
}

// The room must be found first, because moving_platforms_find_part searches in it. Resetting the
// slots follows for the same reason, and the active mark comes last, so that an update cannot run
// on half-filled slots.
GUEST_FUNCTION(sub_000C71D0, moving_platforms_set_up);
void moving_platforms_set_up() {
    const Ptr<NamedObject> root = named_object_find(level_root_name);
    const auto find_box = [&](Ptr<char> format, const FormatValues& values) {
        return named_object_find_volume(root, GuestText(format_message(format, values)));
    };
    *platforms_room = room_find_by_name(hub_floors_room_name);
    for (const Ptr<char> name :
         {Text{0x207BC8, "moving part 1"}, marked_part_2_name, Text{0x207B90, "moving part 3"}}) {
        // A part that the room lacks gives -1 and is passed over.
        if (const s32 index = moving_platforms_find_part(name); index >= 0) {
            (*platforms_room)->instances[index].frame_flags |= SceneFrame::hidden;
        }
    }
    const struct {
        SliderEnd end;
        Ptr<char> clear, call;
    } formats[] = {{SliderEnd::top, Text{0x207B78, "top clear %d"}, Text{0x207B0C, "top call %d"}},
                   {SliderEnd::bottom, Text{0x207B5C, "bottom clear %d"}, Text{0x207AF0, "bottom call %d"}}};
    for (u32 i = 0; i < slider_count; ++i) {
        for (const auto& [end, clear, call] : formats) {
            const SliderBoxes boxes = moving_platform_slider_boxes(i, end);
            // The clear and call names take only the slider, so slider 1 asks for \"top clear 1\".
            // The hold names take the end first and then the slider; swapping the two would find
            // the wrong boxes.
            const FormatValues numbers{static_cast<u32>(end), i};
            boxes.clear = find_box(clear, i);
            boxes.call = find_box(call, i);
            boxes.first_hold = find_box(Text{0x207B40, "hold one %d %d"}, numbers);
            boxes.second_hold = find_box(Text{0x207B24, "hold two %d %d"}, numbers);
        }
    }
    *turn_return_box = named_object_find_volume(root, Text{0x207AD8, "turn return"});
    *turn_call_box = named_object_find_volume(root, Text{0x207AC0, "turn call"});
    *turn_clear_box = named_object_find_volume(root, Text{0x207AA8, "turn clear"});
    moving_platforms_reset_slots();
    *platforms_are_active = true;
}

GUEST_FUNCTION(sub_000C6820, moving_platforms_switch_off);
void moving_platforms_switch_off() {
    *platforms_are_active = false;
}

/// Parts of the two sliding movers and of the turning one.
constexpr Array<const Ptr<char>, 3> moving_platform_part_names{0x218870};

// Empties each slot before it looks up the part, so nothing of an earlier level remains. A part
// that is not found leaves -1, which moving_platforms_are_ready later turns down. Only the height
// of the top is set here; the bottom keeps what the emptying gave it.
GUEST_FUNCTION(sub_000C6D70, moving_platforms_reset_slots);
void moving_platforms_reset_slots() {
    constexpr Number slide_height{0x204530, 4000};
    for (int i = 0; i < moving_platforms.size(); ++i) {
        moving_platforms[i] = {};
        moving_platforms[i].instance_index = moving_platforms_find_part(moving_platform_part_names[i]);
    }
    for (Mover& mover : moving_platforms.first(slider_count)) {
        mover.top.y = static_cast<f32>(slide_height);
    }
    moving_platforms_reset();
}

static void stop(Ptr<ObjectSound> sound) {
    if (sound) {
        object_sound_detach(sound);
    }
}

static Ptr<ObjectSound> turn_sound() {
    return named_object_find(Text{0x207A88, "turn sound"}).as<ObjectSound>();
}

// Puts the sliders at the top and the turning mover at its start angle. The wait ends now rather
// than after the pause, so a mover may leave as soon as the clock has moved on and its boxes allow
// it.
GUEST_FUNCTION(sub_000C6880, moving_platforms_reset);
void moving_platforms_reset() {
    for (Mover& mover : moving_platforms.first(slider_count)) {
        mover.progress = 0;
        mover.state = Mover::waiting_at_top;
        mover.position = mover.top;
        mover.wait_end = *game_clock;
    }
    Mover& turning = turning_mover();
    turning.angle = 0;
    turning.state = Mover::waiting_at_start_angle;
    turning.wait_end = *game_clock;
    moving_platforms_silence();
    stop(turn_sound());  // or it would go on until the mover turns again
}

// Gives the first instance with that name, or -1 if the room is null or has none.
GUEST_FUNCTION(sub_000C6830, moving_platforms_find_part);
s32 moving_platforms_find_part(Ptr<char> name) {
    constexpr s32 none = -1;
    const Ptr<RoomRecord> room = *platforms_room;
    for (u32 i = 0; room && i < room->instance_count; ++i) {
        if (text_equals(room->instances[i].name, name)) {
            return static_cast<s32>(i);
        }
    }
    return none;
}

// Does more than ask: it fetches each mover's frame anew from the room, and the code that places
// movers relies on that. It stops at the first mover without a part or frame, and later slots then
// keep their old frames, so callers must give up on false.
GUEST_FUNCTION(sub_000C6500, moving_platforms_are_ready);
bool moving_platforms_are_ready() {
    for (Mover& mover : moving_platforms) {
        const bool has_part = *platforms_room && mover.instance_index >= 0;
        mover.frame = has_part ? (*platforms_room)->instances[mover.instance_index].frame : nullptr;
        if (!mover.frame) {
            return false;
        }
    }
    return true;
}

// Who stands where

GUEST_FUNCTION(sub_000C6790, moving_platform_box_contains);
bool moving_platform_box_contains(Ptr<VolumeDef> box, Ptr<ActorRecord> actor) {
    // A missing box or actor counts as not inside, so an absent box neither blocks a mover nor
    // calls it.
    if (!box || !actor || !actor->frame) {
        return false;
    }
    const Vec3& place = scene_frame_world(actor->frame).translation();
    const Vec3 low = box->centre - box->half_extents, high = box->centre + box->half_extents;
    // The borders are outside: in a box with centre 0 and half extent 50, a place at 49 is in and
    // one at 50 is not. Only the actor's origin counts, not its size.
    return low.x < place.x && place.x < high.x && low.y < place.y && place.y < high.y && low.z < place.z &&
           place.z < high.z;
}

// Looks for objects of class 2 or 25 among the updated objects of the rooms on the current room's
// neighbour list. The class test comes first, as the list can hold other kinds of object. Without
// a current room the box counts as empty.
GUEST_FUNCTION(sub_000C6990, moving_platform_box_is_occupied);
bool moving_platform_box_is_occupied(Ptr<VolumeDef> box) {
    const auto walks = [](const NamedObject& object) {
        return object.class_number == ObjectClass{2} || object.class_number == ObjectClass{25};
    };
    const Ptr<RoomRecord> here = *current_room;
    if (!here) {
        return false;
    }
    for (const RoomNeighbour& neighbour : std::span(here->neighbours, here->neighbour_count)) {
        for (const Ptr<ActorRecord> object : records<ActorRecord>(neighbour.room->updated_objects)) {
            if (walks(*object) && moving_platform_box_contains(box, object)) {
                return true;
            }
        }
    }
    return false;
}

/// Nobody is on the mover, the hero does not wait here, and somebody waits at the other end.
static bool may_leave(const SliderBoxes& here, const SliderBoxes& there) {
    // The hero is tested apart from the others. For the call box here only the hero matters, so
    // other characters waiting at this end do not keep the mover from a call at the far end.
    const Ptr<ActorRecord> hero = *hero_actor;
    return !moving_platform_box_contains(here.clear, hero) && !moving_platform_box_is_occupied(here.clear) &&
           !moving_platform_box_contains(here.call, hero) &&
           (moving_platform_box_contains(there.call, hero) || moving_platform_box_is_occupied(there.call));
}

// The slot picks the boxes without a range check, so it must be 0 or 1.
GUEST_FUNCTION(sub_000C6ED0, moving_platform_slide_may_leave_top);
bool moving_platform_slide_may_leave_top(u16 slot) {
    return may_leave(moving_platform_slider_boxes(slot, SliderEnd::top),
                     moving_platform_slider_boxes(slot, SliderEnd::bottom));
}

GUEST_FUNCTION(sub_000C7050, moving_platform_slide_may_leave_bottom);
bool moving_platform_slide_may_leave_bottom(u16 slot) {
    return may_leave(moving_platform_slider_boxes(slot, SliderEnd::bottom),
                     moving_platform_slider_boxes(slot, SliderEnd::top));
}

// Only the hero can call this mover, while other characters can block it by standing in either of
// the two clear boxes.
GUEST_FUNCTION(sub_000C6E10, moving_platform_turn_may_leave);
bool moving_platform_turn_may_leave(u32) {
    return !moving_platform_box_is_occupied(*turn_clear_box) &&
           !moving_platform_box_is_occupied(second_turn_clear_box()) &&
           moving_platform_box_contains(*turn_call_box, *hero_actor);
}

// Asks only for the hero in the return box; nobody's presence blocks the way back.
GUEST_FUNCTION(sub_000C68F0, moving_platform_turn_may_return);
bool moving_platform_turn_may_return(u32) {
    return moving_platform_box_contains(*turn_return_box, *hero_actor);
}

// Sounds

static Ptr<ObjectSound> find_sound(Ptr<char> format, u32 number) {
    return named_object_find(GuestText(format_message(format, number))).as<ObjectSound>();
}

static void start(Ptr<ObjectSound> sound, bool continuous) {
    if (sound) {
        object_sound_attach(sound, continuous);
    }
}

static void play_arrival() {
    // The lowest two bits pick one of the sounds 0 to 3, played once.
    start(find_sound(Text{0x207A48, "arrival sound %d"}, random_u32() & 3), false);
}

constexpr Text slide_sound_format{0x207A68, "slide sound %d"};  // takes 0 to 4

// Each slider has two sounds and chance picks one: slot 0 gives 0 or 1, slot 1 gives 2 or 3. The
// number is returned because it cannot be worked out again later, and
// moving_platform_slide_sound_stop needs it to end the right sound.
GUEST_FUNCTION(sub_000C6730, moving_platform_slide_sound_start);
u32 moving_platform_slide_sound_start(u32 slot) {
    const u32 sound = (slot & 1) << 1 | (random_u32() & 1);
    start(find_sound(slide_sound_format, sound), true);
    return sound;
}

GUEST_FUNCTION(sub_000C65D0, moving_platform_slide_sound_stop);
void moving_platform_slide_sound_stop(u32 sound) {
    stop(find_sound(slide_sound_format, sound));
    play_arrival();
}

GUEST_FUNCTION(sub_000C66A0, moving_platform_turn_sound_start);
void moving_platform_turn_sound_start() {
    start(turn_sound(), true);
}

GUEST_FUNCTION(sub_000C66C0, moving_platform_turn_sound_stop);
void moving_platform_turn_sound_stop() {
    stop(turn_sound());
    play_arrival();
}

// Stops all slide sounds without asking which one plays. The turn sound is not among them, so
// moving_platforms_reset stops it separately.
GUEST_FUNCTION(sub_000C6650, moving_platforms_silence);
void moving_platforms_silence() {
    constexpr u32 sound_count = 5;
    for (u32 sound = 0; sound < sound_count; ++sound) {
        stop(find_sound(slide_sound_format, sound));
    }
}

// Motion

GUEST_FUNCTION(sub_000C6550, moving_platform_slide_advance);
void moving_platform_slide_advance(u16 slot) {
    constexpr Ptr<const f64> braking_start{0x207A40};  // progress
    constexpr Number top_speed{0x1FABC8, 0.01}, least_speed{0x205480, 0.001};
    constexpr Number slide_acceleration{0x207A38, 0.0002};  // gain of speed in a frame
    constexpr Number slide_braking{0x207A3C, 0.0002};       // loss of speed in a frame
    Mover& mover = moving_platforms[slot];
    // Speeds up until progress reaches the braking point and slows down after it. From 0.001 a
    // gain of 0.0002 takes 45 frames to reach 0.01, unless braking starts sooner. The lower limit
    // matters: without it the speed could fall to zero and the mover would stop short of its end.
    mover.speed =
        static_cast<f32>(mover.progress < *braking_start ? std::min<f64>(mover.speed + slide_acceleration, top_speed)
                                                         : std::max<f64>(mover.speed - slide_braking, least_speed));
    // The speed is a share of the way per frame, so progress can pass 1 here; slide brings it back
    // to 1.
    mover.progress += mover.speed;
}

namespace {

/// Puts a mover's part of the room in its place.
void place(const Mover& mover, const Mat4& world) {
    // The room's instance keeps its own centre in the world, which has to follow the frame
    // whenever the mover is placed.
    scene_frame_place(mover.frame, world);
    (*platforms_room)->instances[mover.instance_index].world_centre = transform(mover.frame->centre.xyz(), world);
}

// Holds the mover exactly at its end until the pause is over and the boxes allow a departure.
// Leaving sets start, destination, progress and speed together, as slide works from all four.
void wait(Mover& mover, u16 slot) {
    constexpr Number start_speed{0x205480, 0.001};
    const bool is_at_top = mover.state == Mover::waiting_at_top;
    mover.position = is_at_top ? mover.top : mover.bottom;
    const auto may_leave = is_at_top ? moving_platform_slide_may_leave_top : moving_platform_slide_may_leave_bottom;
    if (*game_clock > mover.wait_end && may_leave(slot)) {
        mover.start = mover.position;
        mover.destination = is_at_top ? mover.bottom : mover.top;
        mover.progress = 0;
        mover.speed = static_cast<f32>(start_speed);
        mover.state = is_at_top ? Mover::sliding_to_bottom : Mover::sliding_to_top;
        // Kept until arrival, because the choice of sound was random.
        mover.sound = moving_platform_slide_sound_start(slot);
    }
}

// Advances first and then derives the place from progress alone. Progress is cut to 1 before that,
// so the mover lands on its destination and not beyond it.
void slide(Mover& mover, u16 slot) {
    moving_platform_slide_advance(slot);
    if (mover.progress >= 1) {
        mover.progress = 1;
        mover.wait_end = *game_clock + pause;
        // The direction is read from the old state, so it must be judged before the state is
        // replaced. With an arrival at clock 100 the wait ends at 103.
        mover.state = mover.state == Mover::sliding_to_top ? Mover::waiting_at_top : Mover::waiting_at_bottom;
        moving_platform_slide_sound_stop(mover.sound);
    }
    mover.position = interpolate(mover.start, mover.destination, mover.progress);
}

}  // namespace

GUEST_FUNCTION(sub_000C7600, moving_platforms_update);
void moving_platforms_update() {
    // The ready test has to run in each update, as it also renews the frames used below.
    if (!*platforms_are_active || !moving_platforms_are_ready()) {
        return;
    }
    for (u16 slot = 0; slot < slider_count; ++slot) {
        Mover& mover = moving_platforms[slot];
        if (mover.state == Mover::waiting_at_top || mover.state == Mover::waiting_at_bottom) {
            wait(mover, slot);
        } else {
            slide(mover, slot);
        }
        // Only the translation is replaced, so the part keeps its rotation and scale.
        Mat4 world = scene_frame_world(mover.frame);
        world.translation() = mover.position;
        place(mover, world);
    }
    moving_platform_turn_update();
}

// Only the game's own code knows about which axis a mover turns, and who has to wait for one.

namespace {

// Setting the angle again makes each turn begin exactly at its end position.
void set_off(Mover& mover, Mover::State state, f32 angle) {
    mover.angle = angle;
    mover.state = state;
    mover.progress = 0;
    moving_platform_turn_sound_start();
}

// Sets the exact end angle, starts the pause and changes from the turn sound to an arrival sound.
void arrive(Mover& mover, Mover::State state, f32 angle) {
    mover.angle = angle;
    mover.state = state;
    mover.wait_end = *game_clock + pause;
    moving_platform_turn_sound_stop();
}

// Moves through four states: waiting at 0 degrees, turning out to -90, waiting there and turning
// back to 0. Leaving either end needs a finished pause as well as the hero in the right box. The
// angle changes by a fixed step per call, so the turn has no speeding up or braking as the sliders
// have.
void turn() {
    // Read from the same place as braking_start in moving_platform_slide_advance, so a change to
    // that value alters both motions.
    constexpr Ptr<const f64> step{0x207A40};                     // degrees in a frame
    constexpr Number turning_platform_far_angle{0x207BE4, -90};  // degrees
    Mover& mover = turning_mover();
    const f32 far_angle = static_cast<f32>(turning_platform_far_angle);
    const bool is_rested = *game_clock > mover.wait_end;
    switch (mover.state) {
        case Mover::waiting_at_start_angle:
            if (is_rested && moving_platform_turn_may_leave(slider_count)) {
                set_off(mover, Mover::turning_out, 0);
            }
            break;
        case Mover::waiting_at_far_angle:
            if (is_rested && moving_platform_turn_may_return(slider_count)) {
                set_off(mover, Mover::turning_back, far_angle);
            }
            break;
        case Mover::turning_out:
            mover.angle = static_cast<f32>(mover.angle - *step);
            // The angle falls on the way out, hence the test for less or equal. A step that passes
            // the end, say to -90.5, is put back to -90 by arrive.
            if (mover.angle <= far_angle) {
                arrive(mover, Mover::waiting_at_far_angle, far_angle);
            }
            break;
        case Mover::turning_back:
            mover.angle = static_cast<f32>(mover.angle + *step);
            if (mover.angle >= 0) {
                arrive(mover, Mover::waiting_at_start_angle, 0);
            }
            break;
        default:
            break;
    }
    // The matrix is built anew from the whole angle in each call, so rounding errors do not add
    // up. It turns about the vertical axis through the instance's pivot, and a waiting mover is
    // placed in this way too.
    Mat4 world = identity;
    const Vec3& pivot = (*platforms_room)->instances[mover.instance_index].pivot;
    collision_geometry_turn_matrix(world, {0, 1, 0, static_cast<f32>(mover.angle * radians_per_degree)}, &pivot);
    place(mover, world);
}
GUEST_SUBSTITUTE(sub_000C73C0, turn);

/// A character waits at either end of a sliding mover until it is there, and stands still on one that turns.
bool holds(Ptr<ActorRecord> character) {
    // Nobody is held while the platforms are off or incomplete, or characters could wait for a
    // mover that does not come.
    if (!*platforms_are_active || !moving_platforms_are_ready()) {
        return false;
    }
    const auto is_in = [&](Ptr<VolumeDef> box) { return moving_platform_box_contains(box, character); };
    for (u32 i = 0; i < slider_count; ++i) {
        for (const SliderEnd end : {SliderEnd::top, SliderEnd::bottom}) {
            const SliderBoxes boxes = moving_platform_slider_boxes(i, end);
            // False only for slider 0 at the top, whose second hold box belongs to the turning
            // mover and is tested at the end.
            const bool has_second = i > 0 || end != SliderEnd::top;
            const bool waits = is_in(boxes.first_hold) || (has_second && is_in(boxes.second_hold));
            const auto has_come = end == SliderEnd::top ? Mover::waiting_at_top : Mover::waiting_at_bottom;
            // A character in a top hold box is held while the slider is at the bottom or on its
            // way, and released once it waits at the top.
            if (waits && moving_platforms[i].state != has_come) {
                return true;
            }
        }
    }
    // In the turning mover's boxes a character stands still from the moment it sets off until it
    // is back at its start angle, which includes the wait at the far angle.
    return (is_in(second_turn_clear_box()) || is_in(*turn_clear_box)) &&
           turning_mover().state != Mover::waiting_at_start_angle;
}
GUEST_SUBSTITUTE(sub_000C6A90, holds);

}  // namespace

}  // namespace title
