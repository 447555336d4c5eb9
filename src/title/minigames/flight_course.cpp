// The hoops of a flight course. The level places them; the flight shows them one after the other.
#include "title/minigames/flight_course.h"

#include <algorithm>

#include "guest/format.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/ribbons/hoop_ribbons.h"
#include "title/effects/rings/coloured_shells.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/flight_score_panel.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/hoop_course.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

// Entry 0 of the table is left out, so hoop 1 is the first item of the span. Without a table the
// span is empty, and loops over it do nothing.
std::span<CourseEntry> course_hoops() {
    return items(*course_entries + 1, *course_entries ? hoop_limit : 0);
}

/// Null for an index without a hoop.
static CourseEntry* hoop_at(s32 index) {
    const auto hoops = course_hoops();
    // Hoops count from 1. Index 0 wraps to the greatest u32, so the single size test below refuses
    // indices that are too low as well as too high.
    const auto place = static_cast<u32>(index - 1);
    return place < hoops.size() && hoops[place].object ? &hoops[place] : nullptr;
}

static Ptr<NamedObject> find_hoop(Ptr<char> prefix, u32 number) {
    const u32 words[] = {prefix.address, number};
    // Prefix "ring" and number 3 give "ring3". The temporary text lives until the end of this
    // statement, long enough for the search.
    return named_object_find(GuestText(format_text(Text{0x204FFC, "%s%d"}, Arguments{words})));
}

/// Takes over how the level wants the hoop to look and to move.
static void read_properties(CourseEntry& hoop) {
    constexpr Text type_property{0x204FF4, "type"};
    // Types 1 to 5 select these flags, and type 3 sets the bits of types 1 and 2 together. A
    // missing type reads as 0, wraps below zero and sets no flag.
    constexpr u32 kinds[] = {0x2, 0x4, 0x6, 0x8, 0x10};
    const Ptr<NamedObject> object = hoop.object;
    hoop.colour = named_object_number(object, Text{0x1FBF0C, "colour"}, hoop.colour);
    const auto kind = static_cast<u32>(static_cast<s32>(named_object_number(object, type_property, 0)) - 1);
    if (kind < std::size(kinds)) {
        hoop.flags |= kinds[kind];
    }
    hoop_ribbons_set_trail(object->frame.as<HoopRibbons>(), true);
    // Multiplies the rate already there, so the default must be set before: a wobble of 2 turns
    // 0.02 into 0.04. The phase is given in half turns, so 0.5 means a quarter turn.
    hoop.wobble_rate *= named_object_number(object, Text{0x204FE8, "wobble"}, 1);
    hoop.wobble_phase = named_object_number(object, Text{0x204FE0, "phase"}, 0) * half_turn;
}

GUEST_FUNCTION(sub_0006A0C0, flight_course_build);
void flight_course_build(Ptr<char> prefix) {
    constexpr f32 small = 0.5f;
    constexpr Number wobble_size{0x1FABC0, 150}, wobble_rate{0x1FAA10, 0.02};
    *course_clock = 0;
    *hoop_count = 0;
    const auto hoops = course_hoops();
    std::ranges::fill(hoops, CourseEntry{});
    // A negative count becomes 0 and a large one stops at the table's size, which is 0 without a
    // table.
    const u32 wanted = static_cast<u32>(std::clamp(*wanted_hoop_count, 0, static_cast<s32>(hoops.size())));
    for (u32 i = 0; i < wanted; ++i) {
        CourseEntry& hoop = hoops[i];
        hoop.wobble_size = wobble_size;
        hoop.wobble_rate = wobble_rate;
        hoop.object = find_hoop(prefix, i + 1);
        // A missing number leaves a gap, not a shift: with hoops 1, 2 and 4 the count is 3, yet
        // hoop 4 keeps its own entry.
        if (hoop.object) {
            // Kept so that flight_course_stop can return the hoop to where the level placed it.
            hoop.placement = scene_frame_world(hoop.object->frame);
            hoop.scale = small;
            read_properties(hoop);
            named_object_switch_off(hoop.object);
            ++*hoop_count;
        }
    }
    *current_hoop = 1;
    *hoop_score = 0;
    *hoop_streak = 0;
    flight_score_panel_set_gauge(1);
}

GUEST_FUNCTION(sub_000699A0, flight_course_show_hoop);
void flight_course_show_hoop(s32 index) {
    const CourseEntry* const hoop = hoop_at(index);
    if (!hoop) {
        return;
    }
    const Ptr<SceneFrame> frame = hoop->object->frame;
    named_object_switch_on(hoop->object);
    effect_object_command(frame.as<EffectObject>(), EffectCommand::start, 1);
    coloured_shells_set_colour(frame.as<ColouredShells>(), *flight_difficulty);
    for (const Ptr<char> name :
         {Text{0x204FD0, "hoop part 1"}, Text{0x204FC0, "hoop part 2"}, Text{0x204FB0, "hoop part 3"}}) {
        // A hoop that lacks one of these parts is shown all the same.
        if (const Ptr<SceneFrame> part = scene_frame_find(frame, name, own_parts_only)) {
            scene_frame_set_visible(part, false);
        }
    }
}

GUEST_FUNCTION(sub_00069A50, flight_course_aim_at_hoop);
void flight_course_aim_at_hoop(s32 index) {
    // Without a hoop at this index, the plane of the last one stays in force.
    if (const CourseEntry* const hoop = hoop_at(index)) {
        named_object_switch_on(hoop->object);
        // The plane's normal is the hoop's z axis, brought to length 1 because scale may stretch
        // it. For a hoop at z = 100 facing +z the distance is 100; a point at z = 90 then lies 10
        // before the plane.
        const Mat4& world = scene_frame_world(hoop->object->frame);
        *hoop_plane_normal = normalised(world.axis(2));
        *hoop_plane_distance = static_cast<f32>(dot(*hoop_plane_normal, world.translation()));
    }
}

GUEST_FUNCTION(sub_00069AC0, flight_course_stop);
void flight_course_stop() {
    // Makes repeated calls harmless: hoops are moved back and switched off once until the flag is
    // cleared again.
    if (*course_is_idle) {
        return;
    }
    for (const CourseEntry& hoop : course_hoops()) {
        if (hoop.object) {
            scene_frame_move(hoop.object->frame, hoop.placement);
            named_object_switch_off(hoop.object);
        }
    }
    *course_is_idle = 1;
}

// Swings the place on an ellipse, 5 up and down and 2.5 along its own z axis; one round takes
// about 63 calls.
GUEST_FUNCTION(sub_0006A960, flight_bob_step);
void flight_bob_step(FlightRecord& flight, Mat4& matrix) {
    constexpr Number step{0x1FAC38, 0.1}, depth{0x204FAC, 2.5};
    constexpr f32 height = 5;
    flight.bob_phase += step;
    const Vec3 offset{0, static_cast<f32>(math_sine(flight.bob_phase) * height),
                      static_cast<f32>(math_cosine(flight.bob_phase) * depth)};
    // The last offset comes off before the new one goes on, or the offsets would pile up and carry
    // the flyer away. The matrix must therefore still contain the stored offset.
    matrix.translation() -= flight.air_offset;
    flight.air_offset = rotate(offset, matrix);
    matrix.translation() += flight.air_offset;
}

}  // namespace title
