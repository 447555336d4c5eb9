// A bolt grows segment by segment: each goes on in about the same direction, and may have a branch at its end.
#include "title/effects/branching_bolts.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_list.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"

namespace title {

namespace {

// Grows a bolt as a tree of segments in a fixed array and draws it as crossed ribbons. When
// branching_bolt_is_due says so, a caller renews the bolt: the segments are freed, a first
// direction is chosen, and grow calls itself until its length is used up or the array is full.
// Segments are stored relative to the origin of the bolt, which drawing adds through the world
// matrix.
struct Direction {
    f64 yaw;
    f64 pitch;
};

struct Growth {
    BranchingBolt& bolt;
    const BoltMeasures& measures;
    const Vec3* way;  // from the origin to the target; null: the bolt goes anywhere
};

// Expects a unit vector, because the pitch is the arcsine of y alone. Yaw is 0 along z, and upward
// is negative pitch: (1, 0, 0) gives a yaw of a quarter turn, (0, 1, 0) a pitch of minus a quarter
// turn.
Direction direction_of(const Vec3& way) {
    return {math_arctangent_2(way.x, way.z), -math_arcsine(way.y)};
}

/// An aimed bolt heads for its target from wherever it is.
Direction jittered(const Growth& growth, const Vec3& begin, const Direction& direction) {
    constexpr Number aimed_jitter{0x1FAC2C, 0.8}, half_aimed_jitter{0x1FB5EC, 0.4}, free_jitter{0x20C1AC, 1.6},
        half_free_jitter{0x1FAC2C, 0.8};
    // Centres the random number on 0: 0.25 gives 0.25 * 0.8 - 0.4 = -0.2 when aimed and -0.4 when
    // free. Yaw and pitch each draw their own.
    const auto jitter = [&] {
        return growth.way ? random_f32() * aimed_jitter - half_aimed_jitter
                          : random_f32() * free_jitter - half_free_jitter;
    };
    const Direction straight = growth.way ? direction_of(normalised(*growth.way - begin)) : direction;
    const f64 yaw = straight.yaw + jitter();
    return {yaw, straight.pitch + jitter()};
}

// Undoes direction_of: the z axis is pitched first and then turned, so yaw 0 and pitch 0 give (0,
// 0, 1).
Vec3 unit_vector(const Direction& direction) {
    Mat4 pitched = identity, turned = identity;
    mat4_set_euler_angles(pitched, direction.pitch, 0, 0);
    mat4_set_euler_angles(turned, 0, direction.yaw, 0);
    return (pitched * turned).axis(2);
}

/// Goes on for so many segments, or until none is left.
void grow(const Growth& growth, const Vec3& begin, const Direction& direction, u32 length) {
    constexpr Number branch_chance{0x1FB5FC, 0.3};
    constexpr u32 longest_branch = 10;
    BranchingBolt& bolt = growth.bolt;
    // Takes the first free segment; when all ten are used, growth ends here quietly.
    BoltSegment* const segment = std::ranges::find(bolt.segments, 0, &BoltSegment::is_used);
    if (segment == std::end(bolt.segments)) {
        return;
    }
    const Direction taken = jittered(growth, begin, direction);
    const f64 shortest = growth.measures.shortest_segment, longest = growth.measures.longest_segment;
    const f32 reach = bolt.size * (shortest + random_f32() * (longest - shortest));
    // Must be set before the recursion, or the next segment would claim this same one.
    segment->is_used = true;
    segment->begin = begin;
    segment->end = begin + unit_vector(taken) * reach;
    // The cross product with a vertical vector has no y, so the side is level. Its length is the
    // level share of the direction: 1 for a level segment, 0.6 for one that climbs by 0.8.
    bolt.sides[segment - bolt.segments] = cross(normalised(segment->begin - segment->end), {0, -1, 0});
    if (length > 0) {
        if (random_f32() < branch_chance) {
            grow(growth, segment->end, taken, random_u32() % longest_branch);
        }
        // Passes on the direction without this segment's jitter, so that deviations do not add up.
        // The branch above follows the jittered one and, growing first, takes its segments before
        // the main line does.
        grow(growth, segment->end, direction, length - 1);
    }
}

}  // namespace

// The timer loses 20 a second, which makes a renewal due every 0.05 seconds. Adding 1 keeps the
// remainder: 0.2 less 0.3 is -0.1, and 0.9 is left.
bool branching_bolt_is_due(BranchingBolt& bolt) {
    constexpr Number renewals_in_second{0x1FBF9C, 20};
    bolt.timer -= *effect_frame_time * renewals_in_second;
    const bool is_due = bolt.timer < 0;
    if (is_due) {
        bolt.timer += 1;
    }
    return is_due;
}

void branching_bolt_renew(BranchingBolt& bolt, const BoltMeasures& measures, const Vec3& origin, const Vec3* target) {
    constexpr Number aiming_chance{0x1FB5F4, 0.25}, aimed_size{0x1FAC38, 0.1};
    constexpr u32 longest_way = 10;
    for (BoltSegment& segment : bolt.segments) {
        segment.is_used = false;
    }
    bolt.origin = origin;
    bolt.size = measures.strength;
    Vec3 way;
    Direction direction;
    const bool is_aimed = target && random_f32() < aiming_chance;
    if (is_aimed) {
        way = *target - origin;
        direction = direction_of(normalised(way));
        // Makes ten average segments span the way at strength 1: for a way of 20 and lengths from
        // 1 to 3, the size is 20 * 0.1 / 2 = 1, and ten segments of about 2 reach 20.
        bolt.size *= length(way) * aimed_size / ((measures.longest_segment + measures.shortest_segment) / 2);
    } else {
        direction.yaw = random_f32() * effect_full_turn;
        direction.pitch = random_f32() * effect_half_turn;
    }
    // A length of 10 would allow eleven segments in a row, so the array of ten is what ends an
    // unbranched bolt.
    grow({bolt, measures, is_aimed ? &way : nullptr}, {0, 0, 0}, direction, longest_way);
    bolt.is_live = true;
}

void branching_bolt_draw(const BranchingBolt& bolt, u32 colour) {
    constexpr Number half_width{0x1FB5A0, 1.2};
    Mat4 place = identity;
    place.translation() = bolt.origin;
    render_set_world(place);
    const PrimitiveRun run(PrimitiveKind::triangles);
    const auto add_ribbon = [&](const BoltSegment& segment, const Vec3& begin_side, const Vec3& end_side) {
        run.add_quad({segment.begin + begin_side, colour}, {segment.end + end_side, colour},
                     {segment.end - end_side, colour}, {segment.begin - begin_side, colour});
    };
    constexpr std::size_t last = std::size(BranchingBolt{}.segments) - 1;
    for (std::size_t i = 0; i <= last; ++i) {
        const BoltSegment& segment = bolt.segments[i];
        if (segment.is_used) {
            // The end borrows the side of the next slot, so that ribbons meet where that segment
            // carries on from here. The last slot has no next: min(10, 9) = 9.
            add_ribbon(segment, bolt.sides[i] * half_width, bolt.sides[std::min(i + 1, last)] * half_width);
            const Vec3 up{0, f32(half_width), 0};
            // The upright ribbon keeps the bolt visible from where the level one is seen edge on.
            add_ribbon(segment, up, up);
        }
    }
}

}  // namespace title
